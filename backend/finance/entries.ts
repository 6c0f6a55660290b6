// What people have noted in their books. Whether it is claimed or paid is told by the reimbursements that name it.
import { applicationStatus, payment } from '@/domain/approvals/application'
import { isRejected } from '@/domain/approvals/kinds/expense'
import { inputWay, type AssistItem } from '@/domain/assistItem'
import {
  entryStatus,
  isMissing,
  lateInvoice,
  trade,
  type BookEntry,
  type EntryStatus,
  type ProofItem,
  type Trade,
} from '@/domain/finance/bookkeeping'
import type { Upload } from '@/domain/uploads'
import { applications, isPaid, isRunning, type StoredApplication } from '../approvals/applications'
import { nameOf } from '../people/accounts'
import { payeeAccounts } from '../people/payeeAccounts'
import type { Caller } from '../people/sessions'
import { Records } from '../records'
import { expenseClasses } from './expenseClasses'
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

/** The reimbursement that claims it, or was the last to do so; and whether it was refused there. */
export function claimOf({ id, freedFrom }: StoredEntry) {
  const claims = applications.all().flatMap((application) => {
    const line = linesOf(application).find(({ entryId }) => entryId === id)
    return line ? [{ application, isRefused: isRejected(line) }] : []
  })
  const running = claims.find(({ application, isRefused }) => !isRefused && isRunning(application))
  return running ?? claims.slice(0, 1).find(({ application }) => application.id !== freedFrom)
}

/** He has his money: it was paid, or nothing had to be. */
const isReimbursed = (claim: StoredApplication) =>
  isPaid(claim) || (claim.status === applicationStatus.approved && claim.isNeedPay === payment.free)

export function statusOf(entry: StoredEntry): EntryStatus {
  const claim = claimOf(entry)
  if (!claim) return entry.proofs.some(isMissing) ? entryStatus.noReceipt : entryStatus.unclaimed
  const { application, isRefused } = claim
  if (isRefused || !isRunning(application)) return entryStatus.refused
  return isReimbursed(application) ? entryStatus.reimbursed : entryStatus.claimed
}

export function trackStatusOf({ isTracked, isReceived, proofs }: StoredEntry) {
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
  accountId: payeeAccounts.find(({ id }) => id === entry.accountId) ? entry.accountId : '',
  createUserName: nameOf(entry.memberId),
  delayProofTime: entry.delayProofTime,
  markAccountList: entry.proofs,
  assistItemDetailList: entry.items.map((item) =>
    item.inputWay === inputWay.files ? { ...item, content: '', imageList: item.content as Upload[] } : item,
  ),
  status: statusOf(entry),
  trackStatus: trackStatusOf(entry),
})

export const isOwn =
  ({ member }: Caller) =>
  ({ memberId }: StoredEntry) =>
    memberId === member?.id
