// What was lent leaves the stock by an out order, all of it at once. Who borrows it has what was issued, and nothing before.
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import { sumBy } from '@/domain/arithmetic'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses } from '@/domain/warehouse/outOrders/outOrder'
import { applications, type StoredApplication } from '../../approvals/applications'
import { tellDoers } from '../../approvals/approvedWork'
import { end } from '../../approvals/process'
import type { Member } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { endWork, followOffShelf, giveUp, orderApproved } from '../../warehouse/outOrders/approvedOrders'
import { isIssued, issuedLots, linesOf, outOrders } from '../../warehouse/outOrders/outOrders'
import { dropGarment, type KeptGarment } from '../garments'
import { makeMissing, skuNamed } from './lendable'
import { garmentsOf, issues, isToIssue, lentLinesOf, returnOf } from './pieces'

/**
 * The approved quantities are kept apart from the loan, as { 10: 3 } for three pieces of SKU 10,
 * because keepIssued lowers extNumber later and takeBack needs the old figure. A SKU may stand in
 * one line only: a second one would overwrite the first.
 */
export function orderOut(loan: StoredApplication) {
  const pieces = lentLinesOf(loan).map((line) => ({ skuId: skuNamed(line.extSkuCode).id, quantity: line.extNumber }))
  const outOrderId = orderApproved(loan, '借样衣', pieces)
  const approved = Object.fromEntries(pieces.map(({ skuId, quantity }) => [skuId, quantity]))
  issues.add({ loanId: loan.id, outOrderId, approved })
}

/** Lines of out orders have been written, issued, taken back or deleted: some were approved by an application. */
export function followApproved(lines: OutLine[], caller: Caller) {
  // Several lines can belong to one order; the set has each order followed once, as it stands
  // after the change.
  for (const id of new Set(lines.map(({ outOrderId }) => outOrderId))) {
    followLoan(id, caller)
    followOffShelf(id, caller)
  }
}

/**
 * Brings the loan in line with its out order: deleted gives the loan up, nothing issued reopens
 * it, everything issued settles it. An order that is partly issued is refused.
 */
function followLoan(outOrderId: number, caller: Caller) {
  const issue = issues.find((each) => each.outOrderId === outOrderId)
  // Orders that did not come from a loan have no issue and are left alone.
  if (!issue) return
  const loan = applications.get(issue.loanId)
  const by = caller.member!.id
  if (outOrders.get(outOrderId).status === auditStatuses.deleted) return giveUp(loan, by)
  const lines = linesOf(outOrderId)
  // With { 10: 3 } approved, a line for SKU 11 is refused; the in operator turns the number into
  // the string key.
  if (lines.some(({ refId }) => !(refId in issue.approved))) throw new Refusal('借样衣的出库单不能添加其他商品')
  const issued = lines.filter(isIssued)
  if (issued.length && issued.length < lines.length) throw new Refusal('同一申请借用的样衣请全部勾选')
  if (!issued.length) return takeBack(loan, issue.approved, by)
  // A SKU may be spread over several order lines and lots, so the lots are added up per SKU. One
  // without any line counts as 0.
  keepIssued(loan, (skuId) => sumBy(issued.filter(({ refId }) => refId === skuId).flatMap(issuedLots), 'quantity'))
  endWork(loan, caller)
}

/** Who leaves gets nothing any more. */
export function dropLoansOf({ id: userId }: Member) {
  const isDropped = (loan: StoredApplication) =>
    loan.type === applicationType.borrowing &&
    loan.userId === userId &&
    (loan.status === applicationStatus.underReview || isToIssue(loan))
  for (const loan of applications.all(isDropped)) {
    const issue = issues.find(({ loanId }) => loanId === loan.id)
    // A loan still under review has no out order yet. The status is set directly, without
    // followApproved, so the loan ends as revoked below and does not pass through giveUp.
    if (issue) outOrders.get(issue.outOrderId).status = auditStatuses.deleted
    end(loan, applicationStatus.revoked, userId)
  }
}

/** What was approved is to be issued still. */
function takeBack(loan: StoredApplication, approved: Record<number, number>, by: number) {
  const isSettled = (garment: KeptGarment) => garment.notBack || returnOf(garment)
  // Checked before anything is changed: a piece that is settled can't go back into an order that
  // is open again.
  if (lentLinesOf(loan).flatMap(garmentsOf).some(isSettled))
    throw new Refusal('样衣已归还、已申请归还或不再归还，不能撤销出库')
  // Must come before makeMissing, which counts up to extNumber. Approved 3 and issued 2 leaves two
  // garments; with extNumber back at 3, one more is made.
  for (const line of lentLinesOf(loan)) line.extNumber = approved[skuNamed(line.extSkuCode).id]
  makeMissing(loan)
  tellDoers(loan, by)
}

/** Whatever the keeper could not find, nobody has to bring back. */
function keepIssued(loan: StoredApplication, issuedOf: (skuId: number) => number) {
  for (const line of lentLinesOf(loan)) {
    const issued = issuedOf(skuNamed(line.extSkuCode).id)
    if (issued > line.extNumber) throw new Refusal(`${line.extSkuCode}借出的只有${line.extNumber}件`)
    // With three garments and two issued, slice(2) drops the third; with none issued, all go.
    garmentsOf(line).slice(issued).forEach(dropGarment)
    line.extNumber = issued
  }
}
