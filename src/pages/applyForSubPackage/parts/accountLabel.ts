import type { PayeeAccount } from '@/domain/people/payeeAccount'

/** As entries name the account that they belong to. */
export const accountLabel = ({ shortName, payUserName, payAccount, isEnable }: PayeeAccount) =>
  `${shortName}(${payUserName}-${payAccount}${Number(isEnable) ? '' : '(已禁用)'})`
