// The people of a company.
import { isSameCode, optionTable, type Choice, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { AccountType } from './login'

export const userStatus = { present: 0, left: 1, blocked: 2 } as const
type UserStatus = CodeOf<typeof userStatus>

/** The server's code for somebody who can't leave yet. */
export const assetsOnLoan = 500005

export const userStatuses: Record<UserStatus, StateLabel> = {
  [userStatus.present]: stateLabel('正常'),
  [userStatus.left]: stateLabel('离职'),
  [userStatus.blocked]: stateLabel('封禁'),
}

/** The picker for those who work for the company itself, or for the user's factory. */
export const staffPicker = '本单位人员'

/** What a member may do in his company. */
export const memberKind = { administrator: 0, tenant: 1, ordinary: 2 } as const

export const userTypes = optionTable(
  [
    { value: memberKind.administrator, label: '超管' },
    { value: memberKind.tenant, label: '租户' },
  ],
  isSameCode,
  '普通用户',
)

/** A member with the account that he logs in with, as administrators keep him. */
export interface User {
  /** The login account. */
  id: number
  /** The member; every action on him names this one. */
  userId: number
  loginName: string
  username: string
  type: AccountType
  userType: CodeOf<typeof memberKind>
  status: UserStatus
  orgaId: number
  orgAbr: string
  /** His job post. */
  position: number | ''
  phonenum: string
  email: string
  description: string
  /** Their ids, as stored for him. */
  roles: string
  roleName: string
  /** The roles that he may give to others: ids, joined by ",". */
  manageRoleIds: string
  /** The company's account that he is paid from. */
  payAccountName: string
  /** His number in the company. */
  identifer: string
  /** The text of his QR code. */
  num: string
}

/** What administrators search their people by. */
export const anyUser = {
  userName: '',
  loginName: '',
  roleName: '',
  position: '' as number | '',
  orgAbr: '',
  identifer: '',
  /** Several at once. */
  statusStr: [`${userStatus.present}`],
  orgaId: '' as number | string,
}

export type UserSearch = Omit<typeof anyUser, 'orgaId'> & { orgaId?: number | string }

type OnlyNew = 'password' | 'password2' | 'selectType' | 'orgaUserRelId' | 'userBlngOrgaDsplSeq'

export const blankUser = {
  loginName: '',
  username: '',
  password: '',
  password2: '',
  orgAbr: '',
  orgaId: '',
  selectType: '' as Choice,
  orgaUserRelId: '',
  id: '',
  position: '',
  phonenum: '',
  email: '',
  userBlngOrgaDsplSeq: '',
  description: '',
  roles: '',
  userId: '',
  payAccountName: '',
  identifer: '',
} satisfies { [Name in keyof User | OnlyNew]?: unknown }

/** A user as he is typed in. */
export type UserFields = Record<keyof typeof blankUser, string | number>

/** What is still to be mended in a user; only a new one gets a password here. */
export function faultsInUser(user: UserFields) {
  const { loginName, password, password2 } = user
  const isPhone = /^[1-9]\d{10}$/.test(String(loginName))
  return {
    loginName: loginName ? !isPhone && '请填写正确的登录账号' : '请输入账号',
    ...(!user.id && faultsInPassword(String(password), String(password2), newUserTexts)),
    username: !user.username && '请输入用户名',
    orgaId: !user.orgaId && '请选择机构',
  }
}

const newUserTexts = ['请输入密码', '请再次输入密码', '两次密码不相同，请重新输入!'] as const

export function faultsInPassword(
  password: string,
  password2: string,
  [missing, notRepeated, different]: readonly string[],
) {
  const hasLength = password.length >= 6 && password.length <= 18
  return {
    password: password ? !hasLength && '请输入6-18位数字和字母组成的密码' : missing,
    password2: password2 ? password2 !== password && different : notRepeated,
  }
}

/** A member as all his colleagues see him, to choose or to name him. */
export interface TenantUser {
  id: number
  name: string
  status: UserStatus
  organization: string
  orgaId: number
  positionName: string
  /** The names of his roles. */
  role: string
  /** These two only for whoever settles wages. */
  phone?: string
  idNo?: string
}

/** Which colleagues are asked for; job posts by their ids, joined by ",". */
export interface TenantUserSearch {
  name?: string
  orgaId?: number | ''
  position?: string
  currentPage?: number
  pageSize?: number
}

export interface TenantUsers {
  commonUserVoList: TenantUser[]
}

/** A department with those below it. */
export interface Organization {
  id: number
  text: string
  children: Organization[]
}
