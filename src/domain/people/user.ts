// The people of a company.

/** 0 present, 1 left, 2 blocked. */
export type UserStatus = 0 | 1 | 2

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
  /** Ids, joined by ",". */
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
