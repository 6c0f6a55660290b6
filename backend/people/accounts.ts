// Companies, the accounts that log in, and their members.
import { type DeviceType } from '@/domain/people/device'
import { accountType, working, type AccountType, type WorkingStatus } from '@/domain/people/login'
import { memberKind, userStatus, type User } from '@/domain/people/user'
import { Records } from '../records'

export interface StoredTenant {
  id: number
  name: string
  /** Whether only allowed devices may log in: PCs, phones. */
  deviceControl: Record<DeviceType, boolean>
}

export const tenants = new Records<StoredTenant>(() => [
  { name: '锦云服饰有限公司', deviceControl: { 1: false, 2: false } },
  { name: '远山制衣厂', deviceControl: { 1: false, 2: true } },
  { name: '宏达裁剪厂', deviceControl: { 1: false, 2: false } },
  { name: '锦绣绣花厂', deviceControl: { 1: false, 2: false } },
])

export interface Account {
  id: number
  loginName: string
  password: string
  username: string
  type: AccountType
  cancelled: boolean
  /** Login rules, 1 yes: on several devices at once, on several of one kind, on a further one by SMS code only. */
  isMultiDevice: number
  isSameType: number
  isCaptcha: number
  pushClient?: string
  /** The system may send him SMS. */
  smsAllow?: boolean
}

export const demoPassword = 'demo1234'

export const newAccount = (
  loginName: string,
  username: string,
  type: Account['type'],
  more: Partial<Account> = {},
) => ({
  loginName,
  username,
  type,
  password: demoPassword,
  cancelled: false,
  isMultiDevice: 1,
  isSameType: 1,
  isCaptcha: 0,
  ...more,
})

export const accounts = new Records<Account>(() => [
  newAccount('13800000001', '周敏', accountType.company),
  newAccount('13800000002', '李秀英', accountType.user),
  newAccount('13800000003', '陈国强', accountType.factory),
  newAccount('13800000004', '吴小雨', accountType.user),
  newAccount('13800000005', '赵磊', accountType.user, { cancelled: true }),
  newAccount('13800000006', '孙远山', accountType.company),
  newAccount('13800000007', '何静', accountType.user),
  newAccount('13800000008', '王建军', accountType.user),
  newAccount('13800000009', '刘芳', accountType.user),
  newAccount('13800000010', '黄丽', accountType.user),
  newAccount('13800000011', '郑伟', accountType.user),
  newAccount('13800000012', '林晓梅', accountType.user),
  newAccount('13800000013', '梁志强', accountType.user),
  newAccount('13800000014', '欧阳建国', accountType.user),
  newAccount('13800000015', '马超', accountType.user),
  newAccount('13800000016', '平台管理员', accountType.platform),
  newAccount('13800000017', '许文静', accountType.user),
  newAccount('13800000018', '唐雨欣', accountType.user),
  newAccount('13800000019', '沈佳', accountType.user),
  newAccount('13800000020', '周大勇', accountType.user),
])

type Kept = 'orgaId' | 'position' | 'status' | 'userType' | 'phonenum' | 'email' | 'description' | 'payAccountName'

/** An account's place in a company. */
export interface Member extends Pick<User, Kept | 'identifer'> {
  id: number
  accountId: number
  tenantId: number
  roleIds: number[]
  /** The roles that he may give to others. */
  manageRoleIds: number[]
  workingStatus: WorkingStatus
  idNo: string
}

export const newMember = (
  accountId: number,
  tenantId: number,
  orgaId: number,
  more: Partial<Member> = {},
): Omit<Member, 'id'> => ({
  accountId,
  tenantId,
  orgaId,
  position: '',
  roleIds: [],
  manageRoleIds: [],
  status: userStatus.present,
  userType: memberKind.ordinary,
  workingStatus: working.atWork,
  phonenum: '',
  email: '',
  description: '',
  payAccountName: '',
  identifer: '',
  idNo: '',
  ...more,
})

const member = (accountId: number, orgaId: number, position: number, roleId: number, more?: Partial<Member>) =>
  newMember(accountId, 1, orgaId, {
    position,
    roleIds: [roleId],
    phonenum: `138${String(accountId).padStart(8, '0')}`,
    identifer: `JY${String(accountId).padStart(4, '0')}`,
    ...more,
  })

export const members = new Records<Member>(() => [
  member(1, 1, 1, 1, { userType: memberKind.tenant, manageRoleIds: [1, 2, 3, 4, 5, 6] }),
  member(2, 4, 2, 2, { roleIds: [2, 14], idNo: '440106199003070028', description: '平车、锁边，可支援尾部' }),
  member(3, 15, 1, 3),
  member(5, 4, 2, 2, { status: userStatus.left }),
  member(6, 12, 1, 7, { tenantId: 2, userType: memberKind.tenant, identifer: 'YS0001' }),
  member(7, 2, 8, 1, { manageRoleIds: [2, 3, 4, 5, 6] }),
  member(8, 6, 3, 8),
  member(9, 4, 2, 2, { status: userStatus.left }),
  member(10, 3, 4, 4),
  member(11, 7, 5, 5),
  member(12, 8, 6, 6, { email: 'linxiaomei@example.com' }),
  member(13, 10, 7, 11, { roleIds: [11, 15] }),
  member(14, 11, 9, 9),
  member(15, 3, 4, 4, { status: userStatus.blocked }),
  member(16, 2, 8, 1, { userType: memberKind.administrator }),
  member(17, 13, 10, 10),
  member(18, 9, 11, 11),
  member(19, 14, 12, 12),
  member(20, 4, 13, 13),
])

/** The members by what they are. */
export const memberIds = {
  administrator: 1,
  worker: 2,
  factory: 3,
  cancelled: 4,
  otherAdministrator: 5,
  office: 6,
  cutter: 7,
  keeper: 9,
  inspector: 10,
  merchandiser: 11,
  patternMaker: 12,
  finisher: 13,
  platform: 15,
  purchaser: 16,
  designer: 17,
  accountant: 18,
  foreman: 19,
}

export const hasLeft = (memberId: number) => members.get(memberId).status === userStatus.left

/** Whoever has left, or is kept out, is an account without a company. */
export const memberOf = (accountId: number) =>
  members.find((each) => each.accountId === accountId && each.status === userStatus.present)

/** Whether his company looks after his login: not once he has left, or works for another. */
export const keepsLogin = (member: Member) =>
  member.status !== userStatus.left && [undefined, member].includes(memberOf(member.accountId))

/** '' for nobody. */
export const nameOf = (memberId?: number | '') =>
  memberId ? accounts.get(members.get(memberId).accountId).username : ''

export const accountNamed = (loginName: string) => accounts.find((each) => each.loginName === loginName)
