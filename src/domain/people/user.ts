// The people of a company.
import { isSameCode, optionTable } from '../options'
import type { StateLabel } from '../states'

/** 0 present, 1 left, 2 blocked. */
type UserStatus = 0 | 1 | 2

export const userStatuses: Record<UserStatus, StateLabel> = {
  0: ['正常', 'done'],
  1: ['离职', 'refused'],
  2: ['封禁', 'attention'],
}

export const userTypes = optionTable(
  [
    { value: 0, label: '超管' },
    { value: 1, label: '租户' },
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
  /** The account's type; 1 is the company's own. */
  type: 0 | 1 | 2 | 3
  /** 0 "超管", 1 "租户", 2 "普通用户". */
  userType: 0 | 1 | 2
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
  statusStr: ['0'],
  orgaId: '' as number | string,
}

export type UserSearch = Omit<typeof anyUser, 'orgaId'> & { orgaId?: number | string }

export const blankUser = {
  loginName: '',
  username: '',
  password: '',
  password2: '',
  orgAbr: '',
  orgaId: '',
  selectType: '',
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
}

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
  phone: string
  idNo: string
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
