// Garments that leave the stock because an application was approved: its out order needs no audit any more.
import { applicationStatus } from '@/domain/approvals/application'
import { toDoStatus } from '@/domain/approvals/toDo'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { applications, type StoredApplication } from '../../approvals/applications'
import { openWork, tellDoers, tellDone } from '../../approvals/approvedWork'
import { end } from '../../approvals/process'
import { tellRefusal } from '../../approvals/telling'
import { endToDos } from '../../approvals/toDos'
import { accounts, members, nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { now } from '../../time'
import { addOutLine, addOutOrder, isIssued, linesOf, outLines, outOrders } from './outOrders'

interface Pieces {
  skuId: number
  quantity: number
}

/** Answers the order's id. */
export function orderApproved({ userId, reviewers, fields }: StoredApplication, what: string, goods: Pieces[]) {
  // The last reviewer stands as the examiner, so the application must have at least one.
  const audit = { status: auditStatuses.audited, examineUserName: nameOf(reviewers.at(-1)!), examineTime: now() }
  const memo = `${nameOf(userId)}${what}：${fields.applyReason}`
  // The account is that of the applicant, not of whoever approved.
  const account = accounts.get(members.get(userId).accountId)
  const { id } = addOutOrder(outTypes.sale, { ...audit, memo }, { account })
  addPieces(id, goods)
  return id
}

function addPieces(outOrderId: number, goods: Pieces[]) {
  for (const { skuId: refId, quantity } of goods)
    addOutLine(outOrderId, { depotType: goodsFamilies.garments, refId, kind: goodsKinds.sound }, { quantity })
}

/** It has left: whoever had to see to that has done so. */
export function endWork(application: StoredApplication, caller: Caller) {
  // Read once, before the to-dos are ended, as both steps need the same list. However many are
  // open, word goes out for the first only; with none open nobody is told.
  const open = openWork(application)
  if (open.length) tellDone(open[0], caller)
  endToDos(open, toDoStatus.done, caller.member!.id)
}

/** The keeper doesn't issue it. */
export function giveUp(application: StoredApplication, by: number) {
  // The application ends as revoked even though it had been approved, and the refusal gives the
  // deleted order as the reason.
  end(application, applicationStatus.revoked, by)
  tellRefusal(application, by, '仓库未出库，出库单已删除')
}

/** By which out order garments go off the shelf. */
const offShelfOrders = new Records<{ id: number; applicationId: number; outOrderId: number }>()

/** What approvers take off by now is to be issued, until it has been. */
export function orderOffShelf(application: StoredApplication, goods: Pieces[]) {
  // A deleted order no longer counts, so a further approval opens a new one.
  const known = offShelfOrders.find(
    ({ applicationId, outOrderId }) =>
      applicationId === application.id && outOrders.get(outOrderId).status !== auditStatuses.deleted,
  )
  if (!known) {
    const outOrderId = orderApproved(application, '申请下架', goods)
    return void offShelfOrders.add({ applicationId: application.id, outOrderId })
  }
  const lines = linesOf(known.outOrderId)
  // Once a single line has been issued the order stays as it is. Until then its lines are
  // replaced, not added to: 10 pieces approved first and 8 later leave one line of 8, not 18
  // pieces.
  if (lines.some(isIssued)) return
  lines.forEach(({ id }) => outLines.remove(id))
  addPieces(known.outOrderId, goods)
}

export function followOffShelf(outOrderId: number, caller: Caller) {
  const order = offShelfOrders.find((each) => each.outOrderId === outOrderId)
  // Most out orders don't come from such an application, and for them there is nothing to follow
  // up.
  if (!order) return
  const application = applications.get(order.applicationId)
  // Deletion is looked at first because `every` also holds for an order without lines, which would
  // then pass as fully issued. While some lines are still to be issued, the doers are told
  // instead.
  if (outOrders.get(outOrderId).status === auditStatuses.deleted) giveUp(application, caller.member!.id)
  else if (linesOf(outOrderId).every(isIssued)) endWork(application, caller)
  else tellDoers(application, caller.member!.id)
}
