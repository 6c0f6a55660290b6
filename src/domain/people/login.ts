// The account that is logged in, and what it may do.

export interface LoginRecord {
  token: string
  /** The login account. */
  id: number
  /** The member within the company; empty while the account has joined none. */
  userId: number | ''
  username: string
  loginName: string
  /** 0 the platform, 1 a company, 2 an ordinary user, 3 a factory. */
  type: 0 | 1 | 2 | 3
  tenantId: number | ''
  organId: number | ''
  head_portrait?: string
  department?: { title: string }
  role?: { title: string }
  merchant?: { company_name: string }
}

/** The account's status that ends a login. */
export const cancelledStatus = 3

/** A function that the user holds, with those below it. */
export interface MenuEntry {
  name: string
  /** The function's code: a page, a tab, a panel or a button. */
  proUrl: string
  child: MenuEntry[]
}

/** 0 resting, 1 at work, 2 locked. */
export type WorkingStatus = 0 | 1 | 2
