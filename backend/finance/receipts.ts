// A receipt is paid once, whether it comes from the book, as a copy, or is typed in again.
import { applicationStatus } from '@/domain/approvals/application'
import { isMoney } from '@/domain/approvals/applicationCard'
import { isRejected } from '@/domain/approvals/kinds/expense'
import type { MoneyRequest } from '@/domain/approvals/kinds/moneyRequest'
import { applications, isRunning, type StoredApplication } from '../approvals/applications'
import { Refusal } from '../refusal'

type Line = Partial<MoneyRequest['detail'][number]>

export const linesOf = ({ fields }: StoredApplication) => (fields.detail ?? []) as Line[]

/** What proves a line: its entry in the book, and its pictures. */
const proofsOf = ({ entryId, img }: Line) => [
  ...(entryId ? [`entry ${entryId}`] : []),
  ...(img ?? []).map(({ id }) => `picture ${id}`),
]

/** After a refusal they can be used again. */
const claimedBy = (line: Line) => (isRejected(line) ? [] : proofsOf(line))

/** For a request for money that is filed or started again. */
export function demandUnpaidReceipts(application: StoredApplication) {
  const lines = linesOf(application).map(claimedBy)
  const isClaiming = (each: StoredApplication) => each !== application && isMoney(each.type) && isRunning(each)
  for (const other of applications.all(isClaiming)) {
    const claimed = new Set(linesOf(other).flatMap(claimedBy))
    const place = lines.findIndex((proofs) => proofs.some((proof) => claimed.has(proof)))
    if (place >= 0) throw new Refusal(`第${place + 1}条明细的票据已在“${other.fields.belongTitle}”中提报，不能重复报销`)
  }
}

/** Refused requests of which every line has been claimed again: by what proves it, or in the same words. */
export function claimedAgain(application: StoredApplication) {
  const { userId } = application
  const own = applications.all((each) => each.userId === userId && isMoney(each.type))
  const claimed = new Set(own.filter(isRunning).flatMap(linesOf).flatMap(claimedBy))
  const isMended = (line: Line) =>
    linesOf(application).some((each) =>
      (['typeName', 'consumeTime', 'amount', 'detail'] as const).every((name) => each[name] === line[name]),
    )
  const isClaimed = (line: Line) => isMended(line) || proofsOf(line).some((proof) => claimed.has(proof))
  return own.filter((each) => each.status === applicationStatus.refused && linesOf(each).every(isClaimed))
}
