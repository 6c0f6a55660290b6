// Companies, the accounts that log in, and their members.
import { type DeviceType } from '@/domain/people/device'
import { accountType, working, type AccountType, type WorkingStatus } from '@/domain/people/login'
import { memberKind, userStatus, type User } from '@/domain/people/user'
import { Records } from '../records'
import { idOfRole, type DemoRole } from './demoRoles/demoRoles'
import { departments, posts } from './departments'

/**
 * A company. Members point to it by tenantId, while accounts do not know it.
 */
export interface StoredTenant {
  id: number
  name: string
  /** Whether only allowed devices may log in: PCs, phones. */
  deviceControl: Record<DeviceType, boolean>
}

/**
 * Device kind 1 is PCs and 2 is phones, so the second company restricts phones only. The entries'
 * order matters: members are tied to companies 1 and 2 by number.
 */
export const tenants = new Records<StoredTenant>(() => [
  { name: '锦云服饰有限公司', deviceControl: { 1: false, 2: false } },
  { name: '远山制衣厂', deviceControl: { 1: false, 2: true } },
  { name: '宏达裁剪厂', deviceControl: { 1: false, 2: false } },
  { name: '锦绣绣花厂', deviceControl: { 1: false, 2: false } },
])

/**
 * Only what is needed to log in. Where somebody works, and with which roles, is said by the Member
 * that carries the account's id.
 */
export interface Account {
  id: number
  loginName: string
  password: string
  username: string
  type: AccountType
  /**
   * Belongs to the login as a whole and is separate from a member's status, which concerns one
   * company.
   */
  cancelled: boolean
  /** Login rules, 1 yes: on several devices at once, on several of one kind, on a further one by SMS code only. */
  isMultiDevice: number
  isSameType: number
  isCaptcha: number
  pushClient?: string
  /** The system may send him SMS. */
  smsAllow?: boolean
}

/**
 * Shared by all accounts made with newAccount, unless one brings its own.
 */
export const demoPassword = 'demo1234'

/**
 * Defaults are the most lenient login rules: several devices, also of one kind, and no SMS code.
 * What is given in more comes last and wins, as for the cancelled account below. No id is set,
 * since Records gives it.
 */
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

/**
 * New accounts belong at the end. member() builds phone numbers from the account's id, and they
 * equal the login names only while the account ending in 20 has id 20. The fourth account has no
 * member, so it is an example of a login without a company.
 */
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

/**
 * The fields that a member has in common with User, taken from there so that their types cannot
 * drift apart.
 */
type Kept = 'orgaId' | 'position' | 'status' | 'userType' | 'phonenum' | 'email' | 'description' | 'payAccountName'

/** An account's place in a company. */
export interface Member extends Pick<User, Kept | 'identifer'> {
  id: number
  /**
   * Not the same number as id: since the fourth account has no member, member 4 belongs to account
   * 5, and so on to member 19 with account 20.
   */
  accountId: number
  tenantId: number
  roleIds: number[]
  /** The roles that he may give to others. */
  manageRoleIds: number[]
  /**
   * Kept beside status, which says whether he belongs to the company at all.
   */
  workingStatus: WorkingStatus
  idNo: string
}

/**
 * Somebody present and at work, of the ordinary kind, without roles or post. Whatever more holds
 * replaces these values.
 */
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

/** The roles that the office gives to others. */
const givenRoles = (['worker', 'factory', 'keeper', 'inspector', 'merchandiser'] as const).map(idOfRole)

/**
 * Builds a member of company 1 from readable names; another company has to be given in more. One
 * role or a list of them is accepted, as [roles].flat() makes a list of either.
 */
function member(name: string, department: string, post: string, roles: DemoRole | DemoRole[], more?: Partial<Member>) {
  // A name, department or post that does not exist throws while the members are being built, so a
  // misspelling shows up at once. Of two equal names the first would be taken.
  const { id } = accounts.find(({ username }) => username === name)!
  // The id is padded with zeros: account 2 gets the phone number 13800000002 and the staff number
  // JY0002.
  return newMember(id, 1, departments.find(({ text }) => text === department)!.id, {
    position: posts.find((each) => each.name === post)!.id,
    roleIds: [roles].flat().map(idOfRole),
    phonenum: `138${String(id).padStart(8, '0')}`,
    identifer: `JY${String(id).padStart(4, '0')}`,
    ...more,
  })
}

/**
 * memberIds below repeats the positions in this list by hand, so an entry put in between would
 * make its numbers point to other people. Add at the end, or change both.
 */
export const members = new Records<Member>(() => [
  member('周敏', '锦云服饰有限公司', '总经理', 'administrator', {
    userType: memberKind.tenant,
    manageRoleIds: [idOfRole('administrator'), ...givenRoles],
  }),
  member('李秀英', '生产车间', '车工', ['worker', 'sampleSewer'], {
    idNo: '440106199003070028',
    description: '平车、锁边，可支援尾部',
  }),
  member('陈国强', '远山对接组', '总经理', 'factory'),
  member('赵磊', '生产车间', '车工', 'worker', { status: userStatus.left }),
  member('孙远山', '远山制衣厂', '总经理', 'factoryAdministrator', {
    tenantId: 2,
    userType: memberKind.tenant,
    identifer: 'YS0001',
  }),
  member('何静', '人事行政部', '行政主管', 'administrator', { manageRoleIds: [...givenRoles] }),
  member('王建军', '裁床组', '裁剪工', 'cutter'),
  member('刘芳', '生产车间', '车工', 'worker', { status: userStatus.left }),
  member('黄丽', '仓储部', '仓管员', 'keeper'),
  member('郑伟', '质检部', '质检员', 'inspector'),
  member('林晓梅', '跟单部', '跟单员', 'merchandiser', { email: 'linxiaomei@example.com' }),
  member('梁志强', '版房', '纸样师', ['designer', 'patternMaker']),
  member('欧阳建国', '尾部组', '尾部工', 'finisher'),
  member('马超', '仓储部', '仓管员', 'keeper', { status: userStatus.blocked }),
  member('平台管理员', '人事行政部', '行政主管', 'administrator', { userType: memberKind.administrator }),
  member('许文静', '采购部', '采购员', 'purchaser'),
  member('唐雨欣', '设计部', '设计师', 'designer'),
  member('沈佳', '财务部', '财务会计', 'accountant'),
  member('周大勇', '生产车间', '车间组长', 'foreman'),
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

/**
 * Somebody blocked has not left, so this is false for him, though memberOf does not find him
 * either.
 */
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

/**
 * Finds cancelled accounts too, so a caller that lets somebody in has to look at cancelled
 * himself. An unknown login name gives undefined.
 */
export const accountNamed = (loginName: string) => accounts.find((each) => each.loginName === loginName)
