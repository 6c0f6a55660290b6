// The bank accounts that the company pays from, and those that its people are paid into.
import { accountCommonList } from '@/api/approvals/reviewApi'
import { personalAccount, personalDelete, personalSave } from '@/api/finance/reimbursementApi'
import { accountAddForUser } from '@/api/people/userApi'
import type { PayerAccount } from '@/domain/finance/payerAccount'
import { isAmong, isSameCode, type CodeOf } from '@/domain/options'
import { accountOwner, blankPayeeAccount, byDefault, usable, type PayeeAccount } from '@/domain/people/payeeAccount'
import { coded } from '../formFields'
import { factoryOf } from '../partners/factories'
import { Records, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, byRecord, demand, type Sent, toAll } from '../server'
import { now } from '../time'
import type { Caller } from './sessions'
import { colleagueOf } from './users'

/**
 * One shape for all owners. `type` says what `refId` points to, so neither identifies an owner
 * without the other.
 */
export interface BankAccount extends PayerAccount {
  type: CodeOf<typeof accountOwner>
  /** The company, the supplier, the factory's company, or the member. */
  refId: number
  /** Where it was opened. */
  bankProvinceId?: number
  bankCityId?: number
}

/**
 * `names` is read by position: holder, short name, bank, account number. The blank account lies
 * underneath and `more` on top, so an entry can turn off `isDefault`, which is otherwise set to
 * yes.
 */
export const account = (type: BankAccount['type'], refId: number, names: string[], more: Partial<BankAccount> = {}) => {
  const [payUserName, shortName, bank, payAccount] = names
  const times = { createTime: now(), updateTime: now() }
  return {
    ...blankPayeeAccount,
    type,
    refId,
    payUserName,
    shortName,
    bank,
    payAccount,
    isDefault: byDefault.yes,
    ...times,
    ...more,
  }
}

export const payeeAccounts = new Records<BankAccount>(() => [
  account(accountOwner.company, 1, ['锦云服饰有限公司', '基本户', '工商银行广州海珠支行', '3602000100200300401'], {
    brandId: 1,
    storeName: '锦云',
  }),
  account(accountOwner.company, 1, ['锦云电子商务有限公司', '电商户', '招商银行广州分行', '1209000200300400'], {
    brandId: 2,
    storeName: '云裳',
    purpose: '平台货款',
  }),
  account(accountOwner.person, 2, ['李秀英', '工资卡', '建设银行广州番禺支行', '6217000100020003001']),
  account(accountOwner.person, 2, ['李秀英', '邮储卡', '邮政储蓄银行', '6217990100020003002'], {
    isDefault: byDefault.no,
    isEnable: usable.no,
  }),
])

/** Whoever only chooses one learns its name, not its number. */
const withNumber = ['supplier', 'processingFactory', 'systemUser', 'financeBillList'] as const

// One of the rights in `withNumber` is enough to see the bank and number. For others each row is
// copied before both are emptied; emptying the row itself would wipe the stored account.
answerAccounts(
  accountCommonList,
  ({ isDefault, isEnable, ...paging }, caller) =>
    payeeAccounts
      .page(
        paging,
        (each) =>
          each.type === accountOwner.company &&
          each.refId === factoryOf(caller) && // a factory's people pay from its own
          isAmong(isDefault, each.isDefault) &&
          isAmong(isEnable, each.isEnable),
      )
      .map((each) => (withNumber.some(caller.may) ? each : { ...each, payAccount: '', bank: '' })),
  toAll,
)

/**
 * Compares the type too, since company 2 and member 2 have the same `refId`.
 */
export const accountsOf = (type: number, refId: number) =>
  payeeAccounts.inOrder((each) => each.type === type && each.refId === refId)

/** The company's own account with this number. */
export const payerWith = (payAccount: string) =>
  payeeAccounts.find((each) => each.type === accountOwner.company && each.payAccount === payAccount)

/** Nobody has two default accounts. */
export function makeDefault(chosen: BankAccount) {
  // Goes by identity, so `chosen` must be the stored record. With a copy, every account of the
  // owner would end up as not default.
  for (const each of accountsOf(chosen.type, chosen.refId))
    each.isDefault = each === chosen ? byDefault.yes : byDefault.no
}

/**
 * Without a member id nothing matches, so a caller who has no company sees an empty list.
 */
const isOf = (memberId?: number) => (each: BankAccount) => each.type === accountOwner.person && each.refId === memberId

/** Somebody's accounts are kept by himself, and by whoever keeps the company's people. */
function ownerOf(refId: string | number, caller: Caller) {
  // Compared as numbers, because the id may arrive as text. One's own accounts need no right; for
  // those of others `demand` asks for 'userUpdate'.
  if (Number(refId) !== caller.member?.id) demand(caller, 'userUpdate')
  return colleagueOf(refId, caller).id
}

/**
 * Changes the account if an id is sent, or else adds one. Callers have to settle beforehand
 * whether `refId` may be written to.
 */
export function saveAccount(refId: number, sent: Sent<PayeeAccount>) {
  const { id, payUserName, shortName, payAccount, bank, isDefault, isEnable } = coded(sent)
  // Only these fields are taken from what was sent, so nobody can move an account to another owner
  // or type.
  const fields = { payUserName, shortName, payAccount, bank, isDefault, isEnable, updateTime: now() }
  const known = id && payeeAccounts.get(id)
  // An id alone isn't enough: the record must be a personal account of this very member. Company
  // accounts fail here as well.
  if (known && !isOf(refId)(known)) throw new Refusal('数据不存在')
  const saved = known
    ? Object.assign(known, fields)
    : payeeAccounts.add({ ...fields, type: accountOwner.person, refId, createTime: now() })
  // Follows the saving because `makeDefault` needs the stored record. Saving with another value
  // leaves the other accounts as they are, so an owner may have no default at all.
  if (isSameCode(isDefault, byDefault.yes)) makeDefault(saved)
}

export const accountsOfPerson = (refId: string, paging: Paging, caller: Caller) =>
  payeeAccounts.page(paging, isOf(ownerOf(refId, caller)))

answerAccounts(
  accountAddForUser,
  ({ refId, ...fields }, caller) => saveAccount(ownerOf(refId, caller), fields),
  byRecord,
)

answerAccounts(personalAccount, (paging, { member }) => payeeAccounts.page(paging, isOf(member?.id)), byRecord)

answerAccounts(
  personalSave,
  (fields, { member }) => {
    // The account is stored under the member's id, which somebody without a company lacks.
    if (!member) throw new Refusal('您还没有加入公司')
    return saveAccount(member.id, fields)
  },
  byRecord,
)

answerAccounts(
  personalDelete,
  ({ id }, caller) => {
    const { type, refId } = payeeAccounts.get(id)
    // Must precede `ownerOf`, which reads `refId` as a member's id. An account of company 1 would
    // otherwise pass for one of member 1.
    if (type !== accountOwner.person) throw new Refusal('您没有此操作的权限')
    // Called for its refusals; the id that it returns isn't needed.
    ownerOf(refId, caller)
    payeeAccounts.remove(id)
  },
  byRecord,
)
