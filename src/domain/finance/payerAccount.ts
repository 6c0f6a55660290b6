import type { PayeeAccount } from '../people/payeeAccount'

/** An account that the company pays from. */
export interface PayerAccount extends PayeeAccount {
  id: number
  purpose?: string
  /** The brand or shop that it belongs to. */
  brandId?: number
  storeName?: string
}

/** Accounts with what they are for behind their names. */
export const withPurpose = (accounts: PayerAccount[]) =>
  accounts.map((account) => ({
    ...account,
    shortName: account.purpose ? `${account.shortName}--------【${account.purpose}】` : account.shortName,
  }))

/** As a factory's record names the account that pays it. */
export const fullNameOf = ({ payUserName, payAccount, bank }: PayerAccount) => `${payUserName}-${payAccount}(${bank})`
