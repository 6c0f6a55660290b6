import type { PayeeAccount } from '@/domain/people/payeeAccount'
import { told } from '@/domain/told'

/** As entries name the account that they belong to. */
export const accountLabel = ({ shortName, payUserName, payAccount, isEnable }: PayeeAccount) =>
  told`${shortName}(${payUserName}-${payAccount}${Number(isEnable) ? '' : '(已禁用)'})`
