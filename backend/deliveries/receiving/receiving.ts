// The company takes a delivery in: it agrees to the booking, signs, holds what differs, and receives SKU by SKU.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { deliveryStages, type DeliveryStage } from '@/domain/deliveries/deliveryFlow'
import { slotEnd } from '@/domain/deliveries/receiving/deliverySlots'
import { areSame, isAgreed, receiptFault, type Counts } from '@/domain/deliveries/receiving/receipt'
import {
  recheckOf,
  signStatuses,
  type HoldLine,
  type ReceiptLine,
  type ReceivingFlow,
} from '@/domain/deliveries/receiving/receivingFlow'
import { isWhole } from '@/domain/numberRules'
import { endTurn, nobody, stations } from '../../approvals/next'
import { figureIn } from '../../formFields'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { tellSentBack } from '../../production/orders/turns'
import { total } from '../../production/pieceWork/registers'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { now } from '../../time'
import { tellDefects } from '../defects/defects'
import { foundAtReceipt } from '../defects/faults'
import {
  deliveries,
  lineOf,
  linesOf,
  orderOf,
  sendBack,
  stageOf,
  stepsAtHome,
  type Delivery,
  type DeliveryLine,
} from '../deliveries'
import { moveOn } from '../inspection/stages'
import { asFlow, asSku, found } from '../lists'
import { checkExcess } from './excess'
import { askFactory, endRecount, isAgreement, tellReceivers } from './recounts'

/**
 * Sums up a delivery from its lines for the receiving page. The lines may stand at different
 * points, so `signStatus` joins the distinct ones with commas: two signed lines and a held one
 * give two values, not three. `endStepNumber` counts the steps still to be done at home, which
 * decides where the goods go next.
 */
function asReceiving(delivery: Delivery): ReceivingFlow {
  const lines = linesOf(delivery.id)
  return {
    ...asFlow(delivery),
    signStatus: [...new Set(lines.map(({ signStatus }) => signStatus))].join(','),
    confirmStatus: recheckOf(lines),
    isAgreement: isAgreement(delivery),
    endStepNumber: stepsAtHome(delivery).length,
    signUser: nameOf(delivery.signUserId),
    signTime: delivery.signTime,
    deliveryTimeEnd: slotEnd(delivery.deliveryTime),
    detail: lines.map((line) => asSku(line, delivery)),
  }
}

answer(
  api.mobileDeliveryList,
  ({ transferrStatus, ...sent }) => {
    const rows = found(sent).map(asReceiving)
    // Goods with steps left at home are marked '2', those without '1'. The filter runs before the
    // paging, so that a page is filled with matching rows; without `transferrStatus` every row
    // stays.
    const next = ({ endStepNumber }: ReceivingFlow) => (endStepNumber ? '2' : '1')
    return pageOf(
      rows.filter((each) => !transferrStatus || next(each) === transferrStatus),
      sent,
    )
  },
  'deliveryReceiveWorkbench',
)

answer(
  api.deliverySku,
  ({ flowId }) => linesOf(Number(flowId)).map((line) => asSku(line, deliveries.get(flowId))),
  'productionDeliveryList',
)

/**
 * Guards each step against a page that is out of date: someone else may have moved or returned the
 * delivery since it was loaded. A record without a `createTime` is refused in the same way as one
 * in the wrong stage.
 */
function inStage(id: string | number, ...stages: DeliveryStage[]) {
  const delivery = deliveries.get(id)
  if (!delivery.createTime || !stages.includes(stageOf(delivery))) throw new Refusal('交货单状态已改变，请刷新')
  return delivery
}

/**
 * Looks up and checks all deliveries before it changes the first, so one that is no longer booked
 * stops the whole request and leaves the others untouched. Agreeing ends the turn of those who
 * decide on bookings and starts that of those who receive. Without a caller it acts as `nobody`.
 */
export function agree(ids: (string | number)[], caller = nobody) {
  const agreed = ids.map((id) => inStage(id, deliveryStages.booked))
  for (const each of agreed) {
    each.receiveTime = now()
    endTurn(stations.deliveryBooked, each.id, caller)
    tellReceivers(each, caller)
  }
}

answer(
  api.delivery,
  ({ delivery }, caller) =>
    agree(
      (JSON.parse(delivery) as { id: number }[]).map(({ id }) => id),
      caller,
    ),
  'agreeDelivery',
)

// Which right is needed depends on the stage of the delivery, so it cannot be named when the
// answer is registered; `byRecord` leaves it to the handler, which demands it once the delivery is
// found.
answer(
  api.deliveryReturn,
  ({ ids }, caller) => {
    const delivery = inStage(ids, deliveryStages.booked, deliveryStages.receiving)
    // The stage has to be read before the goods are sent back: refusing a booking and returning
    // goods in receipt are different rights.
    demand(caller, stageOf(delivery) === deliveryStages.booked ? 'rejectDelivery' : 'productionDeliveryReturn')
    // A single received line is enough to refuse the return, since its pieces have been counted
    // and its faults recorded.
    if (linesOf(delivery.id).some(({ signStatus }) => signStatus === signStatuses.received))
      throw new Refusal('已收货的交货单不能退回')
    sendBack(delivery)
    // Both kinds of turn are ended, because the delivery may come from either stage: one waits for
    // consent to the booking, the other for an answer on held counts.
    endTurn(stations.deliveryBooked, delivery.id, caller)
    endRecount(delivery, caller)
    tellSentBack(orderOf(delivery), caller)
  },
  byRecord,
)

const signFor = (delivery: Delivery, { member }: Caller) =>
  Object.assign(delivery, { signUserId: member!.id, signTime: now() })

/**
 * Signs for several deliveries at once. It is refused only if no line in any of them is unsigned;
 * lines that are held or received keep their status, so a late signature does not undo a count.
 */
export function sign(flowIds: (string | number)[], caller: Caller) {
  const signed = flowIds.map((id) => inStage(id, deliveryStages.receiving))
  const open = signed.flatMap(({ id }) => linesOf(id)).filter(({ signStatus }) => signStatus === signStatuses.unsigned)
  if (!open.length) throw new Refusal('数据已签收')
  open.forEach((line) => (line.signStatus = signStatuses.signed))
  signed.forEach((each) => signFor(each, caller))
}

answer(api.productionSign, ({ flowId }, caller) => sign(flowId.split(','), caller), [
  'productionOrderQualitySign',
  'batchDeliveryList',
])

type Typed = Record<keyof Counts, string | number>

/**
 * Turns what was typed into whole numbers and keeps the names of the fields. An empty field counts
 * as 0, so '' for the defects is accepted, while a fraction is refused with the message of the
 * rule.
 */
function countsOf(typed: Typed): Counts {
  const counts = Object.entries(typed).map(([name, count]) => {
    return [name, figureIn(count || 0, isWhole.message, isWhole)]
  })
  return Object.fromEntries(counts)
}

/**
 * Finds the stored line that a page means, and only while its delivery is in receipt. The record
 * itself is returned, not a copy, and the callers below write to it.
 */
function lineAt({ flowId, skuId }: { flowId: number; skuId: number }) {
  const line = lineOf(inStage(flowId, deliveryStages.receiving).id, skuId)
  if (!line) throw new Refusal('数据不存在')
  return line
}

/**
 * `line` is the stored record, so two entries for the same SKU of a delivery hold the same object;
 * the search for duplicates and `bringsNothing` compare by that identity.
 */
export interface Received {
  line: DeliveryLine
  counts: Counts
}

/** Of some SKUs nothing may have come; a delivery that brings nothing at all is sent back. */
const bringsNothing = (flowId: number, held: Received[]) =>
  linesOf(flowId).every((line) => {
    // What was received counts first, then what is being held now, then an earlier hold. A line
    // without any counts adds nothing, so with sizes of 10 and 4 the second can be held at 0 once
    // the 10 are received, but not while they are still open.
    const counts = line.received ?? held.find((each) => each.line === line)?.counts ?? line.held
    return !counts || !total(counts)
  })

/** The receiver's counts differ: the factory has to check them. */
export function hold(sent: HoldLine[], caller: Caller) {
  // All lines are read and checked before any is changed, so a refusal leaves the earlier holds
  // and answers as they were.
  const held = sent.map((each) => {
    const line = lineAt(each)
    const { signQualifiedQuantity: quantity, signInferiorQuantity, signReworkQuantity } = each
    const counts = countsOf({ quantity, inferiorQuantity: signInferiorQuantity, reworkQuantity: signReworkQuantity })
    if (line.signStatus === signStatuses.received) throw new Refusal('已收货的数据,不能挂起')
    return { line, counts }
  })
  if (held.some(({ line }) => bringsNothing(line.flowId, held))) throw new Refusal('收货不能为0')
  // Who has not seen the answer would ask for it again.
  const isAnswered = ({ line, counts }: (typeof held)[number]) =>
    line.signStatus === signStatuses.held && isAgreed(line.confirmStatus) && areSame(counts, line.held)
  // A single line that is new or counted differently lets the whole request through. The length is
  // asked first because `every` is true of an empty list, which would otherwise be refused as
  // already agreed.
  if (held.length && held.every(isAnswered)) throw new Refusal('工厂已同意该收货数量，可以直接收货')
  // The old answer is cleared together with the old counts: a consent to 9 pieces must not pass
  // for one to 8.
  held.forEach(({ line, counts }) =>
    Object.assign(line, { signStatus: signStatuses.held, confirmStatus: '', held: counts }),
  )
  // The factory is asked once for each delivery, however many of its SKUs are held.
  for (const id of new Set(sent.map(({ flowId }) => flowId))) askFactory(deliveries.get(id), caller)
}

answer(api.productionHang, ({ jsonStr }, caller) => hold(JSON.parse(jsonStr), caller), 'productionOrderQualityHang')

/**
 * Whoever receives goods that nobody has signed for signs for them. Pieces that he finds defective, or in need of rework,
 * are faults at once; the good ones go on.
 */
export function receive(received: Received[], caller: Caller) {
  // Several SKUs can belong to one delivery, and the steps for a whole delivery must run once, not
  // once for each line.
  const from = [...new Set(received.map(({ line }) => line.flowId))].map((id) => deliveries.get(id))
  // The limit belongs to the purchase, so the pieces of all its deliveries in this request are
  // added up first: two deliveries of 20 are checked as 40. This happens before anything is
  // written, so a refusal leaves no line half received.
  for (const purchaseOrderId of new Set(from.map((each) => orderOf(each).purchaseOrderId))) {
    const own = received.filter(({ line }) => orderOf(deliveries.get(line.flowId)).purchaseOrderId === purchaseOrderId)
    checkExcess(
      purchaseOrderId,
      sumBy(own, ({ counts }) => total(counts)),
    )
  }
  // An earlier signature stays: whoever signed for the goods remains their signer, even if another
  // member receives them.
  from.filter(({ signUserId }) => !signUserId).forEach((delivery) => signFor(delivery, caller))
  for (const { line, counts } of received) {
    // The counts have to be on the line before its faults are recorded, as `foundAtReceipt` is
    // given nothing but the line.
    Object.assign(line, { signStatus: signStatuses.received, received: counts })
    foundAtReceipt(line)
  }
  for (const delivery of from) {
    tellDefects(delivery.id, caller)
    // As long as one SKU is not received, the delivery stays in receipt and its recount may still
    // be open. Defects of the lines that did come are reported before this point, so they do not
    // wait for the rest.
    if (linesOf(delivery.id).some(({ signStatus }) => signStatus !== signStatuses.received)) continue
    moveOn(delivery)
    endRecount(delivery, caller)
  }
}

export const asReceived = (sent: ReceiptLine): Received => {
  const { qualifiedQuantity: quantity, inferiorQuantity, reworkQuantity } = sent
  return { line: lineAt(sent), counts: countsOf({ quantity, inferiorQuantity, reworkQuantity }) }
}

/**
 * Refuses a SKU that is named twice in a request. Its pieces would be added up twice for the limit
 * of the purchase, while the second entry would overwrite the counts of the first.
 */
export function once(received: Received[]) {
  if (new Set(received.map(({ line }) => line)).size < received.length) throw new Refusal('数据重复')
  return received
}

/**
 * Checks every line and then hands them all to `receive`, so one line that differs without being
 * settled stops the whole request.
 */
export function receiveGoods(sent: ReceiptLine[], caller: Caller) {
  const received = once(sent.map(asReceived))
  for (const { line, counts } of received) {
    const delivery = deliveries.get(line.flowId)
    // Counts are settled either by a hold or by being the same as in `receivedBefore`; in the
    // second case they stand for themselves and need no new hold. If neither applies,
    // `receiptFault` gets `undefined` and judges by what the factory declared.
    const settled = line.held ?? (areSame(counts, line.receivedBefore) ? counts : undefined)
    const fault = receiptFault(asSku(line, delivery), settled, counts, isAgreement(delivery))
    if (fault) throw new Refusal(fault)
  }
  receive(received, caller)
}

answer(api.receivGoods, ({ jsonStr }, caller) => receiveGoods(JSON.parse(jsonStr), caller), 'productionQualityAdd')
