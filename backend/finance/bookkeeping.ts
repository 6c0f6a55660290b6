// The books of the company's people. Whether an entry is claimed or paid is told by the reimbursements that name it.
import {
  addProof,
  amountByMonth,
  delayProofTrackList,
  markAccountList,
  markAccountResubmit,
} from '@/api/finance/reimbursementApi'
import * as api from '@/api/styles/styleMaterialApi'
import { applicationStatus, type ProcessStatus } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { firstFault } from '@/domain/faults'
import {
  entryStatus,
  faultsInEntry,
  inputWay,
  isClaimed,
  isMissing,
  isOpen,
  lateInvoice,
  sumsOf,
  trade,
  type AssistItem,
  type BookEntry,
  type BookPage,
  type EntryFields,
  type EntryFilter,
  type EntryStatus,
  type ProofItem,
  type Trade,
} from '@/domain/finance/bookkeeping'
import { isAmount } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { accountOwner } from '@/domain/people/payeeAccount'
import type { Upload } from '@/domain/uploads'
import { applications, isPaid, isRunning } from '../approvals/applications'
import { uploadsIn } from '../files'
import { payeeAccounts } from '../people/payeeAccounts'
import type { Caller } from '../people/sessions'
import { Page, pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord, demand, type Sent } from '../server'
import { now } from '../time'
import { asNode, expenseClasses } from './expenseClasses'
import { linesOf } from './receipts'

export interface StoredEntry {
  id: number
  tenantId: number
  memberId: number
  createTime: string
  tradeType: Trade
  consumeTime: string
  amount: number
  reimbursementClassId: number
  detail: string
  accountId: number
  delayProofTime: string
  proofs: ProofItem[]
  items: AssistItem[]
  /** An invoice was to come later; the office has received it. */
  isTracked: boolean
  isReceived?: boolean
  /** The refused reimbursement after which it was taken up again. */
  freedFrom?: number
}

export const entries = new Records<StoredEntry>()

/** The reimbursement that claims it, or was the last to do so. */
function claimOf({ id, freedFrom }: StoredEntry) {
  const claims = applications.all((each) => linesOf(each).some(({ entryId }) => entryId === id))
  return claims.find(isRunning) ?? claims.slice(0, 1).find((last) => last.id !== freedFrom)
}

const claimedStatuses: Record<ProcessStatus, EntryStatus> = {
  [applicationStatus.underReview]: entryStatus.claimed,
  [applicationStatus.approved]: entryStatus.reimbursed,
  [applicationStatus.refused]: entryStatus.refused,
  [applicationStatus.revoked]: entryStatus.refused,
}

function statusOf(entry: StoredEntry): EntryStatus {
  const claim = claimOf(entry)
  if (claim) return isPaid(claim) ? entryStatus.reimbursed : claimedStatuses[claim.status]
  return entry.proofs.some(isMissing) ? entryStatus.noReceipt : entryStatus.unclaimed
}

function trackStatusOf({ isTracked, isReceived, proofs }: StoredEntry) {
  if (!isTracked) return ''
  if (isReceived) return lateInvoice.received
  return proofs.some(isMissing) ? lateInvoice.missing : lateInvoice.handedIn
}

export const asListed = (entry: StoredEntry): BookEntry => ({
  id: entry.id,
  consumeTime: entry.consumeTime,
  amount: entry.amount,
  tradeType: entry.tradeType === trade.spent ? '支出' : '收入',
  reimbursementClassId: entry.reimbursementClassId,
  reimbursementClass: expenseClasses.get(entry.reimbursementClassId).name,
  icon: '',
  detail: entry.detail,
  accountId: entry.accountId,
  delayProofTime: entry.delayProofTime,
  markAccountList: entry.proofs,
  assistItemDetailList: entry.items.map((item) =>
    item.inputWay === inputWay.files ? { ...item, content: '', imageList: item.content as Upload[] } : item,
  ),
  status: statusOf(entry),
  trackStatus: trackStatusOf(entry),
})

const isWithin = (value: string | number, least: string | undefined, most: string | undefined) =>
  (!least || value >= (typeof value === 'number' ? Number(least) : least)) &&
  (!most || value <= (typeof value === 'number' ? Number(most) : most))

const isSought = (sent: Partial<Sent<EntryFilter>>) => (entry: StoredEntry) =>
  entry.detail.includes(sent.detail ?? '') &&
  (!sent.reimbursementClassId || entry.reimbursementClassId === Number(sent.reimbursementClassId)) &&
  isWithin(entry.consumeTime.slice(0, 10), sent.consumeTimeStart, sent.consumeTimeEnd) &&
  isWithin(entry.amount, sent.amountMin, sent.amountMax) &&
  (!sent.status || idsOf(sent.status).includes(String(statusOf(entry)))) &&
  (!sent.reimbursementTopic || !!claimOf(entry)?.fields.belongTitle?.includes(sent.reimbursementTopic))

const isOwn =
  ({ member }: Caller) =>
  ({ memberId }: StoredEntry) =>
    memberId === member?.id

const latestFirst = (one: StoredEntry, other: StoredEntry) => other.consumeTime.localeCompare(one.consumeTime)

function asBook(found: StoredEntry[]): BookPage {
  const rows = found.map(asListed)
  const { spent, earned } = sumsOf(rows)
  return { markAccountVoList: rows, totalConsumeAmount: spent, totalIncomeAmount: earned }
}

answer(markAccountList, (sent, caller) => {
  const seesAll = sent.isQueryAll === '1'
  if (seesAll) demand(caller, 'markAccountIsQueryAll')
  const found = entries
    .all(seesAll ? ({ tenantId }) => tenantId === caller.member?.tenantId : isOwn(caller))
    .filter(isSought(sent))
    .filter(({ tradeType }) => !sent.tradeType || tradeType === Number(sent.tradeType))
    .filter(({ accountId }) => !sent.accountId || accountId === Number(sent.accountId))
    .filter(({ memberId }) => !sent.createUserId || idsOf(sent.createUserId).includes(String(memberId)))
    .filter(({ createTime }) => isWithin(createTime.slice(0, 10), sent.createTimeStart, sent.createTimeEnd))
  return asBook(pageOf(found.sort(latestFirst), sent).rows)
})

answer(amountByMonth, ({ consumeTime }, caller) =>
  asBook(
    entries
      .all(isOwn(caller))
      .filter((entry) => entry.consumeTime.startsWith(consumeTime.slice(0, 7)))
      .sort(latestFirst),
  ),
)

answer(delayProofTrackList, (sent, caller) => {
  const found = entries
    .all(isOwn(caller))
    .filter(isSought(sent))
    .filter(({ isTracked }) => isTracked)
    .filter((entry) => !sent.trackStatus || idsOf(sent.trackStatus).includes(String(trackStatusOf(entry))))
    .filter(({ delayProofTime }) => isWithin(delayProofTime, sent.delayProofTimeStart, sent.delayProofTimeEnd))
  const { rows, total } = pageOf(found.sort(latestFirst), sent)
  return new Page(rows.map(asListed), total)
})

function own(id: string | number, caller: Caller) {
  const entry = entries.get(id)
  if (!isOwn(caller)(entry)) throw new Refusal('数据不存在')
  return entry
}

answer(api.markAccountDetail, ({ id }, caller) => {
  const entry = entries.get(id)
  if (!isOwn(caller)(entry)) demand(caller, 'markAccountIsQueryAll')
  if (entry.tenantId !== caller.member?.tenantId) throw new Refusal('数据不存在')
  return { ...asListed(entry), tradeType: entry.tradeType }
})

/** The receipts that the class asks for, with the pictures that were sent for them. */
function proofsIn(json: string, classId: number | string): ProofItem[] {
  const sent: ProofItem[] = JSON.parse(json || '[]')
  return expenseClasses.get(classId).proofs.map((proof) => ({
    ...proof,
    img: uploadsIn(JSON.stringify(sent.find(({ name }) => name === proof.name)?.img ?? [])),
  }))
}

function itemsIn(json: string, classId: number | string): AssistItem[] {
  const sent: AssistItem[] = JSON.parse(json || '[]')
  return expenseClasses.get(classId).items.map((item) => {
    const content = sent.find(({ id }) => id === item.id)?.content ?? ''
    return { ...item, content: item.inputWay === inputWay.files ? uploadsIn(JSON.stringify(content || [])) : content }
  })
}

function fieldsIn(sent: Sent<EntryFields>, caller: Caller) {
  const proofs = sent.reimbursementClassId ? proofsIn(sent.necessaryProof, sent.reimbursementClassId) : []
  const items = sent.reimbursementClassId ? itemsIn(sent.assistItemDetailStr, sent.reimbursementClassId) : []
  const fault = firstFault(faultsInEntry(sent, proofs, items))
  if (fault) throw new Refusal(fault)
  if (!isAmount(sent.amount)) throw new Refusal(isAmount.message)
  const account = payeeAccounts.get(sent.accountId)
  if (account.type !== accountOwner.person || account.refId !== caller.member?.id) throw new Refusal('请选择账户')
  return {
    tradeType: isSameCode(sent.tradeType, trade.earned) ? trade.earned : trade.spent,
    consumeTime: sent.consumeTime,
    amount: Number(sent.amount),
    reimbursementClassId: Number(sent.reimbursementClassId),
    detail: sent.detail ?? '',
    accountId: account.id,
    delayProofTime: sent.delayProofTime ?? '',
    proofs,
    items,
  }
}

const isLate = ({ delayProofTime, proofs }: Pick<StoredEntry, 'delayProofTime' | 'proofs'>) =>
  !!delayProofTime && proofs.some(isMissing)

export function note(sent: Sent<EntryFields>, caller: Caller) {
  const fields = fieldsIn(sent, caller)
  const { id: memberId, tenantId } = caller.member!
  return entries.add({ ...fields, tenantId, memberId, createTime: now(), isTracked: isLate(fields) })
}

answer(api.markAccountSave, (sent, caller) => void note(sent, caller), 'markAccountSave')

answer(
  api.markAccountUpdate,
  (sent, caller) => {
    const entry = own(sent.id, caller)
    if (isClaimed({ status: statusOf(entry) })) throw new Refusal('已报销/已提报的数据无法修改')
    Object.assign(entry, fieldsIn(sent, caller))
    entry.isTracked = !!entry.delayProofTime && (entry.isTracked || isLate(entry))
    return null
  },
  byRecord,
)

answer(
  addProof,
  ({ id, necessaryProof }, caller) => {
    const entry = own(id, caller)
    entry.proofs = proofsIn(necessaryProof, entry.reimbursementClassId)
    return null
  },
  byRecord,
)

const chosen = (ids: string, caller: Caller) => {
  if (!ids) throw new Refusal('请先选中数据')
  return idsOf(ids).map((id) => own(id, caller))
}

/** Entries that nobody claims; else the refusal says what can't be done with them. */
function openEntries(ids: string, caller: Caller, act: string) {
  const found = chosen(ids, caller)
  if (!found.every((entry) => isOpen({ status: statusOf(entry) })))
    throw new Refusal(`已报销/已提报/已驳回的数据无法${act}`)
  return found
}

answer(
  api.markAccountDelete,
  ({ ids }, caller) => {
    openEntries(ids, caller, '删除').forEach(({ id }) => entries.remove(id))
    return null
  },
  'markAccountDelete',
)

/** They stay as they are until the reimbursement is filed: it may never be. */
answer(
  api.generateReimbursementApply,
  ({ ids }, caller) => {
    openEntries(ids, caller, '提交')
    return null
  },
  'generateReimbursementApply',
)

answer(
  markAccountResubmit,
  ({ ids }, caller) => {
    const refused = chosen(ids, caller)
    if (refused.some((entry) => statusOf(entry) !== entryStatus.refused)) throw new Refusal('不是已驳回的数据')
    refused.forEach((entry) => (entry.freedFrom = claimOf(entry)!.id))
    return null
  },
  'markAccountResubmit',
)

answer(api.recentReimbursementClass, ({ pageSize }, caller) => {
  const used = new Set(entries.all(isOwn(caller)).map(({ reimbursementClassId }) => reimbursementClassId))
  return [...used].slice(0, Number(pageSize)).map((id) => asNode(expenseClasses.get(id)))
})
