// The bank accounts into which suppliers and factories are paid. Each owner has exactly one default account.
import { accountAccountList, accountDel, accountSave, accountSetDefault } from '@/api/partners/supplierApi'
import type { PermissionCode } from '@/config/functions'
import { isSameCode } from '@/domain/options'
import { noAccount, type FirstAccount } from '@/domain/partners/factory'
import { invoices } from '@/domain/partners/options'
import { type PartnerAccount, type PartnerKind } from '@/domain/partners/partnerAccount'
import { termsOf, termsOwner } from '@/domain/partners/taxRecipe'
import { accountOwner, byDefault, type PayeeAccount } from '@/domain/people/payeeAccount'
import { coded } from '../formFields'
import {
  account,
  accountsOf,
  accountsOfPerson,
  makeDefault,
  payeeAccounts,
  type BankAccount,
} from '../people/payeeAccounts'
import type { Caller } from '../people/sessions'
import { Page, story } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord, demand } from '../server'
import { now } from '../time'
import { namesOf } from './provinces'
import { forgetRecipe, recipeOf, saveRecipe } from './taxRecipes'

/**
 * The rights for accounts that exist already, by the kind of their owner. Its keys also decide in
 * isPartner which kinds are handled here, so a new kind of partner begins with an entry in this
 * table.
 */
const rights: Record<PartnerKind, Record<'read' | 'save' | 'makeDefault' | 'remove', PermissionCode>> = {
  [accountOwner.supplier]: {
    read: 'supplier',
    save: 'updateSupplierCollection',
    makeDefault: 'setDefault',
    remove: 'supplierAccountDelete',
  },
  [accountOwner.factory]: {
    read: 'processingFactory',
    save: 'processingFactoryUpdate',
    makeDefault: 'factorySetDefault',
    remove: 'factoryAccountDelete',
  },
}

/**
 * Tax terms number their owners by codes of their own, so the kind is translated before a recipe
 * is touched.
 */
const ownerOfTerms = { [accountOwner.supplier]: termsOwner.supplier, [accountOwner.factory]: termsOwner.factory }

/** What payments take from an owner's record. */
export function bankDataOf(type: PartnerKind, refId: number): FirstAccount {
  // Other accounts are never used in its place: an owner without a default gets noAccount, even if
  // accounts exist.
  const found = accountsOf(type, refId).find(({ isDefault }) => isDefault === byDefault.yes)
  return found ? { bank: found.bank, accountName: found.payUserName, bankAccount: found.payAccount } : noAccount
}

/** The account that was typed with a new partner. */
export function addFirstAccount(type: PartnerKind, refId: number, { bank, accountName, bankAccount }: FirstAccount) {
  // A partner may be added without an account; one filled field is enough to make one.
  if (!bank && !accountName && !bankAccount) return
  // The names go in the order holder, an empty second place, bank, account number. The account
  // starts as not default and leaves the switch to makeDefault.
  const added = payeeAccounts.add(
    account(type, refId, [accountName, '', bank, bankAccount], { isDefault: byDefault.no }),
  )
  if (accountsOf(type, refId).length === 1) makeDefault(added)
}

/** Who comes again begins anew. */
export function forgetAccounts(type: PartnerKind, refId: number) {
  accountsOf(type, refId).forEach(({ id }) => payeeAccounts.remove(id))
  // The terms belong to the owner as the accounts do and would otherwise greet the same owner on
  // its return.
  forgetRecipe(ownerOfTerms[type], refId)
}

function asListed(each: BankAccount): PayeeAccount & PartnerAccount {
  // The terms are kept once for the owner, so all its accounts show the same ones. Without a
  // recipe subId is undefined and the last spread below adds nothing.
  const { subId, refId, ...recipe } = recipeOf(ownerOfTerms[each.type as PartnerKind], each.refId) ?? {}
  return {
    ...each,
    ...namesOf(each),
    ...(subId && { ...termsOf(recipe), taxRecipeParam: { subId, refId: refId! } }),
  }
}

/**
 * Shuts out the accounts of persons. A type that isn't a number becomes NaN, which is no key
 * either.
 */
const isPartner = (type: number): type is PartnerKind => type in rights

/**
 * Goes by the kind in the stored account and not by one that was sent, so the right asked for is
 * that of the real owner's kind. A person's account gets the answer that the data doesn't exist.
 */
function ofPartner(id: string, act: keyof (typeof rights)[PartnerKind], caller: Caller) {
  const found = payeeAccounts.get(id)
  if (!isPartner(found.type)) throw new Refusal('数据不存在')
  demand(caller, rights[found.type][act])
  return found
}

answer(
  accountAccountList,
  ({ type, refId, currentPage, pageSize }, caller) => {
    const paging = { currentPage, pageSize }
    const kind = Number(type)
    // Accounts of persons go their own way before the partner rules, with the caller passed along.
    if (kind === accountOwner.person) return accountsOfPerson(refId, paging, caller)
    if (!isPartner(kind)) throw new Refusal('数据不存在')
    demand(caller, rights[kind].read)
    const { rows, total } = payeeAccounts.page(paging, (each) => each.type === kind && each.refId === Number(refId))
    // The rows are those of one page, while total still counts all accounts of the owner.
    return new Page(rows.map(asListed), total)
  },
  byRecord,
)

answer(
  accountSave,
  (sent, caller) => {
    const { id, type, refId, payUserName = '', payAccount = '', bank = '', isDefault } = sent
    const kind = Number(type)
    if (!isPartner(kind)) throw new Refusal('数据不存在')
    if (!payUserName || !payAccount || !bank) throw new Refusal('请填写完整的账户信息')
    // Neither the owner nor isDefault is among these, so an edit can't move an account to somebody
    // else or change the default by the way.
    const fields = {
      payUserName,
      payAccount,
      bank,
      bankProvinceId: Number(sent.bankProvinceId) || undefined,
      bankCityId: Number(sent.bankCityId) || undefined,
      updateTime: now(),
    }
    let saved: BankAccount
    if (id) {
      saved = ofPartner(id, 'save', caller)
      // Taking the mark off would leave the owner without a default. It moves only when another
      // account is given it.
      if (saved.isDefault === byDefault.yes && isSameCode(isDefault, byDefault.no))
        throw new Refusal('必须有一个默认账户，请将其他账户设为默认')
      Object.assign(saved, fields)
    } else {
      demand(caller, 'supplierAccountSave')
      saved = payeeAccounts.add({ ...account(kind, Number(refId), []), ...fields, isDefault: byDefault.no })
    }
    // Runs once the account is stored, so the count includes it: an owner's first account becomes
    // the default whatever was sent.
    if (isSameCode(isDefault, byDefault.yes) || accountsOf(kind, saved.refId).length === 1) makeDefault(saved)
    // Without a taxPointType the owner's terms stay untouched, so a bank account can be corrected
    // alone.
    if (sent.taxPointType)
      saveRecipe(ownerOfTerms[kind], saved.refId, Number(sent.isTaxable ?? invoices.written), termsOf(coded(sent)))
  },
  byRecord,
)

answer(accountSetDefault, ({ id }, caller) => makeDefault(ofPartner(id, 'makeDefault', caller)), byRecord)

answer(
  accountDel,
  ({ id }, caller) => {
    // Keeps hold of the record, whose owner and default mark are still needed once it is removed.
    const gone = ofPartner(id, 'remove', caller)
    payeeAccounts.remove(id)
    // Asked for after the removal, so the deleted account can't be chosen again. If it was the
    // last one, next is undefined and the owner is left with no account and no default.
    const [next] = accountsOf(gone.type, gone.refId)
    if (gone.isDefault === byDefault.yes && next) makeDefault(next)
  },
  byRecord,
)

story([], () => {
  // Adds directly, without accountSave, so the list below has to keep to one default per owner
  // itself. A place is a province id and a city id as provinces.ts numbers them: [1, 102] is 佛山市
  // in 广东省, [2, 202] is 绍兴市 in 浙江省.
  const open = (
    type: PartnerKind,
    refId: number,
    names: string[],
    isDefault: number = byDefault.yes,
    place = [1, 100],
  ) => payeeAccounts.add(account(type, refId, names, { isDefault, bankProvinceId: place[0], bankCityId: place[1] }))
  const { supplier, factory } = accountOwner
  open(supplier, 1, ['广州恒润针织有限公司', '', '农业银行广州海珠支行', '4401000200300401'])
  open(supplier, 1, ['罗润', '', '招商银行广州分行', '6225880200300402'], byDefault.no)
  open(supplier, 2, ['佛山广源牛仔有限公司', '', '工商银行佛山西樵支行', '4403000200300403'], byDefault.yes, [1, 102])
  open(supplier, 3, ['许帆', '', '建设银行绍兴柯桥支行', '6217000200300404'], byDefault.yes, [2, 202])
  open(supplier, 4, ['方顺', '', '工商银行广州海珠支行', '6222000200300405'])
  open(factory, 2, ['佛山远山制衣有限公司', '', '农业银行佛山大沥支行', '4404000200300406'], byDefault.yes, [1, 102])
  open(factory, 2, ['陈国强', '', '建设银行佛山分行', '6217000200300407'], byDefault.no)
  open(factory, 4, ['苏锦绣', '', '农业银行中山沙溪支行', '6228000200300408'], byDefault.yes, [1, 104])
})
