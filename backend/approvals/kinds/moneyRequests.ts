// People want their money back, or ask the company to pay others.
import { totalBrandList } from '@/api/commonListApi'
import { payeeRecordList, recentlyBrandList } from '@/api/finance/reimbursementApi'
import { applicationStatus, applicationType, payment } from '@/domain/approvals/application'
import { isRejected, totalOf, type ExpenseLine } from '@/domain/approvals/kinds/expense'
import {
  faultsInMoney,
  newLine,
  type MoneyLine,
  type MoneyRequest,
  type MoneySearch,
  type MoneyType,
  type Payee,
} from '@/domain/approvals/kinds/moneyRequest'
import { idsOf } from '@/domain/approvals/process'
import { showPrice } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import { trade } from '@/domain/finance/bookkeeping'
import { isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { brandsOf } from '../../brands'
import { uploadsIn } from '../../files'
import { entries } from '../../finance/entries'
import { expenseClasses, isIn } from '../../finance/expenseClasses'
import { claimedAgain, demandUnpaidReceipts, linesOf } from '../../finance/receipts'
import { members, nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { asksForMoney } from '../../readers'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { applicationOf, applications, isOf, kinds, type StoredApplication } from '../applications'
import { isSought } from '../lists'
import { asDetail } from '../shownApplications'
import { endNews } from '../telling'
import { dropMoneyDraft } from './moneyDrafts'

/**
 * The id is the line's own number. The bookkeeping entry that the client sent as id is kept in
 * entryId.
 */
type StoredLine = ExpenseLine & MoneyLine & { id: number }

/** The revoked one whose place a new one takes. */
function originalOf(oldId: string, caller: Caller) {
  const original = applicationOf({ id: oldId }, caller)
  // Any other status means the old request still stands, and its lines would be claimed twice.
  if (original.status !== applicationStatus.revoked) throw new Refusal('只能重新发起已撤销的申请')
  return original
}

/** A line names a bookkeeping entry, which fixes its amount; of one that is filed again, the line that it was. */
function entryOf({ id, amount }: MoneyLine, original: StoredApplication | undefined, caller: Caller) {
  // Without an original, the id sent is that of the entry. With one, it is the id of an old line,
  // and the entry is looked up there.
  const entryId = original ? linesOf(original).find((line) => isSameCode(line.id, id))?.entryId : Number(id)
  // A plain line has no usable number here and is left to the checks in readLines.
  if (!entryId) return
  const entry = entries.get(entryId)
  // Measured by the original applicant, so somebody who files the request again for him can still
  // claim his entries.
  if (entry.memberId !== (original?.userId ?? caller.member?.id)) throw new Refusal('数据不存在')
  // Money received counts against the claim: an entry of 12 received is worth -12.
  const worth = entry.tradeType === trade.spent ? entry.amount : -entry.amount
  if (Number(amount) !== worth) throw new Refusal('记账金额已变更，请重新生成报销')
  return entry.id
}

/** Lines of all applications are told apart by their ids. */
export const nextLineId = () =>
  1 + Math.max(0, ...applications.all().flatMap((each) => linesOf(each).map(({ id }) => Number(id) || 0)))

function readLines(type: MoneyType, sent: MoneyLine[], original: StoredApplication | undefined, caller: Caller) {
  // Taken once, as the new lines aren't stored yet and asking again would give the same number. If
  // 41 is next, three lines get 41, 42 and 43.
  const next = nextLineId()
  return sent.map((line, index): StoredLine => {
    const kind = expenseClasses.get(Number(line.commonCodeId))
    if (kind.type !== type) throw new Refusal('请选择类别')
    const entryId = type === applicationType.reimbursement ? entryOf(line, original, caller) : undefined
    // An amount fixed by an entry skips this. For other lines only the digits are judged here, not
    // the sign.
    if (!entryId && !isUnsigned(String(line.amount).replace(/^-/, ''))) throw new Refusal(isUnsigned.message)
    // What was sent comes first, so that the server's own values below replace it, above all the
    // id and the result of a check.
    return {
      ...newLine(line),
      id: next + index,
      entryId,
      typeName: kind.name,
      amount: Number(line.amount),
      img: uploadsIn(JSON.stringify(line.img)),
      checkStatus: '',
      checkOpinion: '',
    }
  })
}

function read(type: MoneyType, sent: Sent<Record<string, any>>, caller: Caller) {
  const { payee, bank, account, belongTitle = '', memo = '' } = sent
  const lines: MoneyLine[] = JSON.parse(sent.details || '[]')
  // The check expects the number under entryId, while the client sends it as id.
  const claimed = lines.map((line) => ({ ...line, entryId: Number(line.id) }))
  const fault = firstFault(faultsInMoney(type, { payee, bank, account }, claimed))
  if (fault) throw new Refusal(fault)
  const original = sent.oldId ? originalOf(sent.oldId, caller) : undefined
  const detail = readLines(type, lines, original, caller)
  const totalAmount = totalOf(detail)
  // Single lines may be negative through entries of received money, but the whole may not; 0
  // passes.
  if (totalAmount < 0) throw new Refusal('总金额不能小于0')
  // A request filed again stays with its first applicant, whoever sends it.
  const { id, payAccountName } = members.get(original?.userId ?? caller.member!.id)
  // Kept only if the applicant himself is the payee; the account name of a member says nothing
  // about other payees.
  const own = payee === nameOf(id) ? payAccountName : ''
  return { belongTitle, memo, payee, bank, account, payAccountName: own, totalAmount, detail }
}

// Both kinds share this code and differ in their rights and in the type handed on.
for (const type of [applicationType.reimbursement, applicationType.payment])
  kinds[type] = {
    rights: {
      file:
        type === applicationType.reimbursement
          ? ['reimbursementApply', 'generateReimbursementApply']
          : ['paymentApply'],
      revoke: 'cancelReimbursement',
      relaunch: 'reimbursementRelaunch',
      everybody: type === applicationType.reimbursement ? 'reimbursementDisplay' : 'payReimbursementDisplay',
    },
    read: (sent, caller) => read(type, sent, caller),
    dropBegun: (caller) => dropMoneyDraft(type, caller),
    // Refused lines are left out, as they are from the total, so the text adds up. An empty title
    // is dropped.
    summary: ({ belongTitle, totalAmount, payee, detail }) =>
      [
        belongTitle,
        `￥${showPrice(totalAmount)}`,
        `收款人：${payee}`,
        ...(detail as StoredLine[])
          .filter((line) => !isRejected(line))
          .map(({ typeName, amount }) => `${typeName} ￥${showPrice(amount)}`),
      ].filter(Boolean),
    moved(application) {
      const { status, fields } = application
      if (status === applicationStatus.underReview) {
        // Has to come before the news is ended: if a receipt is already claimed elsewhere, this
        // refuses and the earlier refusals remain to be read.
        demandUnpaidReceipts(application)
        for (const refused of claimedAgain(application)) endNews(refused, application.userId)
      }
      // Nothing is left to pay if, say, every line was refused or income equals spending.
      if (status === applicationStatus.approved && !fields.totalAmount) application.isNeedPay = payment.free
    },
  }

/**
 * The code isn't stored but made from the kind and the id, so a search by code has to come after
 * this step.
 */
const asFound = (application: StoredApplication) =>
  ({
    ...asDetail(application),
    code: numbered(application.type === applicationType.reimbursement ? 'BX' : 'FK', application.id),
    templateId: application.templateId,
  }) as MoneyRequest

/** Everybody finds his own; those of others only with the right to them. */
export function filedMoney(sent: Partial<Sent<MoneySearch>> & Paging, caller: Caller) {
  const type = Number(sent.reimbursementType) as MoneyType
  const seesAll = sent.display === '1'
  // The right is asked for before anything is searched, so without it the caller gets a refusal
  // and not a shorter list.
  if (seesAll)
    demand(caller, type === applicationType.reimbursement ? 'reimbursementDisplay' : 'payReimbursementDisplay')
  // In this search, type means a class of expense. It is replaced by the kind of request for
  // isSought, and the class is compared with the lines further down.
  const fits = isSought({ ...sent, type: String(type), createUserId: sent.userId })
  const found = applications
    .all((each) => each.tenantId === caller.member?.tenantId && (seesAll || isOf(each, caller.member.id)))
    .filter(fits)
    .filter(({ status }) => !sent.status || idsOf(sent.status).includes(String(status)))
    .filter((each) => !sent.type || linesOf(each).some(({ commonCodeId }) => isIn(commonCodeId ?? 0, sent.type!)))
    .map(asFound)
    .filter(({ code }) => code.includes(sent.code ?? ''))
  return pageOf(found, sent)
}

answer(totalBrandList, (paging, caller) => pageOf(brandsOf(caller), paging), asksForMoney)

answer(
  recentlyBrandList,
  (paging, caller) => {
    // Holds a brand once for each request of the caller, in the order of the applications.
    const used = applications.all(({ userId }) => userId === caller.member?.id).map(({ brandId }) => brandId)
    // The first use decides the place; unused brands share the last one and keep their order. With
    // 3, 1, 3 used, brand 3 gets 0, brand 1 gets 1 and the others get 3.
    const place = ({ id }: { id: number }) => (used.includes(id) ? used.indexOf(id) : used.length)
    return pageOf(
      brandsOf(caller).sort((one, other) => place(one) - place(other)),
      paging,
    )
  },
  asksForMoney,
)

/** Of somebody else only what his wages were paid into, for those who settle them. */
answer(
  payeeRecordList,
  ({ userId }, caller) => {
    // A missing, empty or zero userId means the caller himself.
    const memberId = Number(userId) || caller.member!.id
    const isOwn = memberId === caller.member!.id
    if (!isOwn) demand(caller, 'salaryApply')
    // Takes what names the member as the one employed and, for the caller himself, also what he
    // filed that names nobody so.
    const paid = applications.all(
      (each) =>
        each.fields.employUserId === memberId || (isOwn && each.userId === memberId && !each.fields.employUserId),
    )
    const payees = paid
      .filter(({ fields }) => fields.account)
      .map(({ fields: { payee, bank, account } }): [string, Payee] => [account, { payee, bank, account }])
    // One payee for each account: if an account recurs, the later one in the list gives name and
    // bank, at the place of the first.
    return [...new Map(payees).values()]
  },
  byRecord,
)
