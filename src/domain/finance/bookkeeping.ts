// What people spend and earn for the company. Each notes his own when it happens, with the receipts, to claim it later.
import type { MoneyLine } from '../approvals/kinds/moneyRequest'
import { accSub, sumBy } from '../arithmetic'
import { faultInItems, type AssistItem } from '../assistItem'
import { faultInNumber, isAmount, isTyped } from '../numberRules'
import { isSameCode, type Choice, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'

/** What money is spent on: a class with others below it, or one of those. */
export interface ExpenseClass {
  id: number
  name: string
  /** An address; else the name of a glyph, or nothing. */
  icon?: string
  child?: ExpenseClass[]
}

/** A receipt that a class of expenses asks for, with its pictures. */
export interface ProofItem {
  name: string
  must: boolean | number
  img: Upload[]
}

/** Whether a receipt is missing, and how far its reimbursement is. There is no 4. */
export const entryStatus = { noReceipt: 0, unclaimed: 1, claimed: 2, reimbursed: 3, refused: 5 } as const
export type EntryStatus = CodeOf<typeof entryStatus>

export const entryStatuses: Record<EntryStatus, StateLabel> = {
  [entryStatus.noReceipt]: stateLabel('缺凭据'),
  [entryStatus.unclaimed]: stateLabel('未报销'),
  [entryStatus.claimed]: stateLabel('已提报'),
  [entryStatus.reimbursed]: stateLabel('已报销'),
  [entryStatus.refused]: stateLabel('已驳回'),
}

/** Invoices that come later. */
export const lateInvoice = { missing: 1, handedIn: 2, received: 3 } as const
type LateInvoice = CodeOf<typeof lateInvoice>

export const trackStatuses: Record<LateInvoice, StateLabel> = {
  [lateInvoice.missing]: stateLabel('待补交'),
  [lateInvoice.handedIn]: stateLabel('已补交'),
  [lateInvoice.received]: stateLabel('已收到'),
}

export const trade = { spent: 1, earned: 2 } as const
export type Trade = CodeOf<typeof trade>

export const tradeTypes = [
  { value: trade.spent, label: '支出' },
  { value: trade.earned, label: '收入' },
] as const

interface Noted {
  id: number
  consumeTime: string
  amount: number
  reimbursementClassId: number
  detail: string
  /** Empty once the account has been deleted. */
  accountId: number | ''
  /** When an invoice can only be issued later. */
  delayProofTime: string
  markAccountList: ProofItem[]
  status: EntryStatus
}

/** An entry as the lists tell it. */
export interface BookEntry extends Noted {
  tradeType: '支出' | '收入'
  reimbursementClass: string
  /** Whose it is; not every list tells. */
  createUserName?: string
  icon: string
  trackStatus: LateInvoice | ''
  assistItemDetailList: AssistItem[]
}

/** The same, opened. */
export interface EntryDetail extends Noted {
  tradeType: Trade
}

/** An entry as it is sent. */
export interface EntryFields {
  tradeType: Code
  consumeTime: string
  amount: number
  reimbursementClassId: Code
  detail: string
  accountId: Code
  delayProofTime: string
  necessaryProof: string
  assistItemDetailStr: string
}

export interface EntryFilter {
  detail: string
  reimbursementClassId: string
  consumeTimeStart: string
  consumeTimeEnd: string
  status: string
  reimbursementTopic: string
  amountMin: string
  amountMax: string
}

export interface BookFilter extends EntryFilter {
  tradeType: Choice
  /** 1: everybody's. */
  isQueryAll: 0 | 1
  accountId: string
  createTimeStart: string
  createTimeEnd: string
  createUserId: string
}

export interface TrackFilter extends EntryFilter {
  trackStatus: string
  delayProofTimeStart: string
  delayProofTimeEnd: string
}

/** A part of the book; the sums are those of its entries. */
export interface BookPage {
  markAccountVoList: BookEntry[]
  totalConsumeAmount: number
  totalIncomeAmount: number
}

/** It can be deleted and claimed. */
export const isOpen = ({ status }: Pick<Noted, 'status'>) =>
  status === entryStatus.noReceipt || status === entryStatus.unclaimed

/** A reimbursement holds it as it is. */
export const isClaimed = ({ status }: Partial<Pick<Noted, 'status'>>) =>
  status === entryStatus.claimed || status === entryStatus.reimbursed

export const isMissing = ({ must, img }: ProofItem) => !!Number(must) && !img.length

export const faultsInEntry = (
  entry: Omit<EntryFields, 'amount' | 'necessaryProof' | 'assistItemDetailStr'> & { amount: string | number },
  proofs: ProofItem[],
  items: AssistItem[],
) => {
  const open = entry.delayProofTime ? undefined : proofs.find(isMissing)
  return {
    consumeTime: !entry.consumeTime && '请选择日期',
    reimbursementClassId: !entry.reimbursementClassId && '请选择报销类别',
    amount: isTyped(entry.amount) ? faultInNumber(isAmount, entry.amount) : '请输入消费金额',
    accountId: !entry.accountId && '请选择账户',
    items: faultInItems(items),
    proofs: open && `【${open.name}】 项必须上传，如果发票延后才能开，请填写延迟开票时间。`,
  }
}

/** Everybody's entries. Where a name is missing, the account tells at least which are the user's own. */
export const withOwners = (entries: readonly BookEntry[], accounts: readonly { id: Code }[] = []): BookEntry[] =>
  entries.map((entry) => {
    const isOwn = accounts.some(({ id }) => isSameCode(id, entry.accountId))
    return { ...entry, createUserName: entry.createUserName || (isOwn ? '' : '同事') }
  })

const sumOf = (entries: readonly BookEntry[], type: BookEntry['tradeType']) =>
  sumBy(
    entries.filter(({ tradeType }) => tradeType === type),
    'amount',
  )

export const sumsOf = (entries: readonly BookEntry[]) => ({
  spent: sumOf(entries, '支出'),
  earned: sumOf(entries, '收入'),
})

/** The entries of each day. The days keep the order in which they come. */
export function byDay(entries: readonly BookEntry[]) {
  const days = new Map<string, BookEntry[]>()
  for (const entry of entries) {
    const day = entry.consumeTime.slice(0, 10)
    days.set(day, [...(days.get(day) ?? []), entry])
  }
  return [...days].map(([id, own]) => ({ id, entries: own }))
}

const earliestFirst = (one: BookEntry, other: BookEntry) => one.consumeTime.localeCompare(other.consumeTime)

/** As a reimbursement lists them: class by class, the earliest first. */
export function inOrderOfClaim(entries: readonly BookEntry[]) {
  const sorted = entries.toSorted(earliestFirst)
  const classes = [...new Set(sorted.map(({ reimbursementClassId }) => String(reimbursementClassId)))]
  return classes.flatMap((id) => sorted.filter(({ reimbursementClassId }) => isSameCode(reimbursementClassId, id)))
}

/** The line of a reimbursement that claims an entry; what was earned lowers its total. */
export const claimOf = (entry: BookEntry): MoneyLine & { id: number } => ({
  id: entry.id,
  consumeTime: entry.consumeTime,
  commonCodeId: entry.reimbursementClassId,
  commonCode: entry.reimbursementClass,
  detail: entry.detail,
  amount: entry.tradeType === '收入' ? accSub(0, entry.amount) : entry.amount,
  img: entry.markAccountList.flatMap(({ img }) => img ?? []),
})
