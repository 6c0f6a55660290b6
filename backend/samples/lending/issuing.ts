// What was lent leaves the stock by an out order, all of it at once. Who borrows it has what was issued, and nothing before.
import { applicationStatus } from '@/domain/approvals/application'
import { toDoStatus } from '@/domain/approvals/toDo'
import { sumBy } from '@/domain/arithmetic'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { applications, type StoredApplication } from '../../approvals/applications'
import { end } from '../../approvals/process'
import { openTasks, tellDoers, tellDone } from '../../approvals/tasks'
import { tellRefusal } from '../../approvals/telling'
import { endToDos } from '../../approvals/toDos'
import { accounts, members, nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { addOutLine, addOutOrder, isIssued, issuedLots, linesOf, outOrders } from '../../warehouse/outOrders/outOrders'
import { dropGarment } from '../garments'
import { makeMissing, skuNamed } from './lendable'
import { garmentsOf, issues, lentLinesOf, returnOf } from './pieces'

/** The approvers have audited it already. */
export function orderOut(loan: StoredApplication) {
  const { userId, reviewers, fields } = loan
  const audit = { status: auditStatuses.audited, examineUserName: nameOf(reviewers.at(-1)!), examineTime: now() }
  const memo = `${nameOf(userId)}借样衣：${fields.applyReason}`
  const account = accounts.get(members.get(userId).accountId)
  const { id: outOrderId } = addOutOrder(outTypes.sale, { ...audit, memo }, { account })
  const lines = lentLinesOf(loan)
  const approved = Object.fromEntries(lines.map(({ extSkuCode, extNumber }) => [extSkuCode, extNumber]))
  issues.add({ loanId: loan.id, outOrderId, approved })
  for (const { extSkuCode, extNumber: quantity } of lines) {
    const thing = { depotType: goodsFamilies.garments, refId: skuNamed(extSkuCode).id, kind: goodsKinds.sound } as const
    addOutLine(outOrderId, thing, { quantity })
  }
}

/** Lines of out orders have been written, issued, taken back or deleted. */
export const followLoans = (lines: OutLine[], caller: Caller) =>
  new Set(lines.map(({ outOrderId }) => outOrderId)).forEach((id) => followLoan(id, caller))

function followLoan(outOrderId: number, caller: Caller) {
  const issue = issues.find((each) => each.outOrderId === outOrderId)
  if (!issue) return
  const loan = applications.get(issue.loanId)
  const by = caller.member!.id
  if (outOrders.get(outOrderId).status === auditStatuses.deleted) {
    end(loan, applicationStatus.revoked, by)
    return tellRefusal(loan, by, '仓库未出库，出库单已删除')
  }
  const lines = linesOf(outOrderId)
  const lent = lentLinesOf(loan).map(({ extSkuCode }) => skuNamed(extSkuCode).id)
  if (lines.some(({ refId }) => !lent.includes(refId))) throw new Refusal('借样衣的出库单不能添加其他商品')
  const issued = lines.filter(isIssued)
  if (issued.length && issued.length < lines.length) throw new Refusal('同一申请借用的样衣请全部勾选')
  if (!issued.length) return takeBack(loan, issue.approved, by)
  keepIssued(loan, (skuId) => sumBy(issued.filter(({ refId }) => refId === skuId).flatMap(issuedLots), 'quantity'))
  const open = openTasks(loan)
  if (open.length) tellDone(open[0], caller)
  endToDos(open, toDoStatus.done, by)
}

/** What was approved is to be issued still. */
function takeBack(loan: StoredApplication, approved: Record<string, number>, by: number) {
  if (lentLinesOf(loan).flatMap(garmentsOf).some(returnOf)) throw new Refusal('样衣已归还或已申请归还，不能撤销出库')
  for (const line of lentLinesOf(loan)) line.extNumber = approved[line.extSkuCode]
  makeMissing(loan)
  tellDoers(loan, by)
}

/** Whatever the keeper could not find, nobody has to bring back. */
function keepIssued(loan: StoredApplication, issuedOf: (skuId: number) => number) {
  for (const line of lentLinesOf(loan)) {
    const issued = issuedOf(skuNamed(line.extSkuCode).id)
    if (issued > line.extNumber) throw new Refusal(`${line.extSkuCode}借出的只有${line.extNumber}件`)
    garmentsOf(line).slice(issued).forEach(dropGarment)
    line.extNumber = issued
  }
}
