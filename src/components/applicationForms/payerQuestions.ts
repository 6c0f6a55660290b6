// Money should leave from an account of the brand that it was spent for, and of the body that pays the payee.
import type { PayerAccount } from '@/domain/finance/payerAccount'
import { isSameCode, type Code } from '@/domain/options'
import { ask } from '@/utils/messages'

/** What is paid, as far as the choice of an account goes. */
export interface Paid {
  payee?: string
  /** Who usually pays him. */
  payAccountName?: string
  /** Wages have none: any account can pay them. */
  brandId?: Code
}

/** False when the user does not want an account of another brand after all. */
export const mayBeOtherBrand = async (accountName: string, accountBrandId: Code, brandName: string, brandId: Code) =>
  !accountBrandId ||
  brandId === undefined ||
  isSameCode(accountBrandId, brandId) ||
  ask(
    `当前修改后的付款账号【${accountName}】对应的品牌/店铺为【${brandName}】，跟当前的品牌/店铺不匹配，请同步修改品牌/店铺，如果一定要修改可以点击强制修改。`,
    '',
    { yes: '强制修改' },
  )

/** The same for an account of another body. */
export const mayBeOtherBody = async ({ payee, payAccountName }: Paid, { storeName }: PayerAccount) =>
  !payAccountName ||
  !storeName ||
  payAccountName === storeName ||
  ask(
    `用户【${payee}】付款主体为【${payAccountName}】，您选择的付款账户为【${storeName}】，请二次确认是否继续选择？`,
    '',
  )
