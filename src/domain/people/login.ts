// The account that is logged in, and what it may do.
import { isSameCode, type CodeOf } from '../options'

export const accountType = { platform: 0, company: 1, user: 2, factory: 3 } as const
export type AccountType = CodeOf<typeof accountType>

/** A company's or the platform's own account: whoever has its telephone is that company. */
export const isOwnAccount = ({ type }: { type?: AccountType }) =>
  [accountType.company, accountType.platform].some((each) => isSameCode(each, type ?? ''))

export interface LoginRecord {
  token: string
  /** The login account. */
  id: number
  /** The member within the company; empty while the account has joined none. */
  userId: number | ''
  username: string
  loginName: string
  type: AccountType
  tenantId: number | ''
  organId: number | ''
  head_portrait?: string
  department?: { title: string }
  role?: { title: string }
  merchant?: { company_name: string }
}

/** The server's code for a login on a device that is not let in. */
export const deviceRefused = 10003

/** What the page for passwords is opened for. */
export const passwordTask = { find: 0, change: 1, restore: 2 } as const

/** The account's status that ends a login. */
export const cancelledStatus = 3

/** A function that the user holds, with those below it. */
export interface MenuEntry {
  name: string
  /** The function's code: a page, a tab, a panel or a button. */
  proUrl: string
  child: MenuEntry[]
}

export const working = { resting: 0, atWork: 1, locked: 2 } as const
export type WorkingStatus = CodeOf<typeof working>
