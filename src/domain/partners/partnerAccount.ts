import type { Choice } from '../options'
import { byDefault, type accountOwner, type PayeeAccount } from '../people/payeeAccount'
import { invoices } from './options'
import { termsOf, type InvoiceTerms } from './taxRecipe'

export type PartnerKind = typeof accountOwner.supplier | typeof accountOwner.factory

/** A bank account into which the company pays a supplier or a factory. */
export interface PartnerAccount extends Omit<PayeeAccount, 'shortName' | 'isEnable'>, Partial<InvoiceTerms> {
  bankProvinceId?: number | ''
  bankProvinceName?: string
  bankCityId?: number | ''
  bankCityName?: string
  receiverAccount?: string
  receiverName?: string
  /** The terms on which its owner writes invoices. */
  taxRecipeParam?: { subId: number; refId: number }
}

/** As it is saved: what is empty is left out. */
export type SavedAccount = Partial<Omit<PartnerAccount, 'id' | 'taxRecipeParam'>> & {
  id?: number | ''
  type: number | string
  refId: number | string
  isTaxable?: Choice
  subId?: number
  subRefId?: number
}

export interface Province {
  id: number
  provinceName: string
}

export interface City {
  id: number
  cityName: string
}

export const blankPartnerAccount: PartnerAccount = {
  id: '',
  payUserName: '',
  payAccount: '',
  bank: '',
  bankProvinceId: '',
  bankCityId: '',
  isDefault: byDefault.no,
}

/** A longer name is a company's, whose bank wants to know where the account was opened. */
export const needsPlace = ({ payUserName }: PartnerAccount) => payUserName.length > 5

/** What is still to be typed in; a city unless its province is known to have none. */
export const missingInPartnerAccount = (account: PartnerAccount, cities?: City[]) => ({
  payUserName: !account.payUserName && '请输入名称',
  payAccount: !account.payAccount && '请输入账户',
  bank: !account.bank && '请输入银行',
  bankProvinceId: needsPlace(account) && !account.bankProvinceId && '请选择开户省',
  bankCityId: needsPlace(account) && !account.bankCityId && cities?.length !== 0 && '请选择开户市',
})

/** Pasted names bring signs that nobody sees. */
const visible = (name: string) => name.replace(/\u200b/g, '')

/** The terms go along only where the user has seen them. */
export function sentAccount({ taxRecipeParam, ...account }: PartnerAccount, invoice?: Choice) {
  const { id, isDefault, payAccount, receiverAccount, receiverName, bank, bankProvinceId, bankCityId } = account
  return {
    id,
    isDefault,
    payAccount,
    receiverAccount,
    receiverName,
    bank,
    bankProvinceId,
    bankCityId,
    payUserName: visible(account.payUserName),
    isTaxable: invoice,
    ...(invoice === invoices.written && termsOf(account)),
    ...(id && taxRecipeParam && { subId: taxRecipeParam.subId, subRefId: taxRecipeParam.refId }),
  }
}
