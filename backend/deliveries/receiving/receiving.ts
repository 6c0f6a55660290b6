// The company takes a delivery in: it agrees to the booking, signs, holds what differs, and receives SKU by SKU.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import {
  deliveryStages,
  recheckOf,
  signStatuses,
  type DeliveryStage,
  type HoldLine,
  type ReceiptLine,
  type ReceivingFlow,
} from '@/domain/deliveries/deliveryFlow'
import { slotEnd } from '@/domain/deliveries/receiving/deliverySlots'
import { areSame, isAgreed, receiptFault, withExcess, type Counts } from '@/domain/deliveries/receiving/receipt'
import { isWhole } from '@/domain/numberRules'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { figureIn } from '../../figures'
import { factories } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { orders } from '../../production/orders/orders'
import { total } from '../../production/pieceWork/registers'
import { putOutOf } from '../../production/puttingOut/puttingOut'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { now } from '../../time'
import { settingOf } from '../../warehouse/businessSettings'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { foundAtReceipt } from '../defects/faults'
import { backAtFactory } from '../defects/returns'
import {
  booked,
  deliveries,
  lineOf,
  linesOf,
  orderOf,
  packBatches,
  receivedOf,
  sendBack,
  stageOf,
  stepsAtHome,
  type Delivery,
  type DeliveryLine,
} from '../deliveries'
import { moveOn } from '../inspection/stages'
import { asFlow, asSku, found } from '../lists'

/** The factory has signed that the company's counts hold. */
const isAgreement = (delivery: Delivery) =>
  factories.find(({ factoryId }) => factoryId === orderOf(delivery).factoryId)?.disclaimerAgreement ? 1 : 0

function asReceiving(delivery: Delivery): ReceivingFlow {
  const lines = linesOf(delivery.id)
  return {
    ...asFlow(delivery),
    signStatus: [...new Set(lines.map(({ signStatus }) => signStatus))].join(','),
    confirmStatus: recheckOf(lines),
    isAgreement: isAgreement(delivery),
    endStepNumber: stepsAtHome(delivery).length,
    signUser: delivery.signUserId ? nameOf(delivery.signUserId) : '',
    signTime: delivery.signTime,
    deliveryTimeEnd: slotEnd(delivery.deliveryTime),
    detail: lines.map((line) => asSku(line, delivery)),
  }
}

answer(api.mobileDeliveryList, ({ transferrStatus, ...sent }) => {
  const rows = found(sent).map(asReceiving)
  const next = ({ endStepNumber }: ReceivingFlow) => (endStepNumber ? '2' : '1')
  return pageOf(
    rows.filter((each) => !transferrStatus || next(each) === transferrStatus),
    sent,
  )
})

answer(api.deliverySku, ({ flowId }) => linesOf(Number(flowId)).map((line) => asSku(line, deliveries.get(flowId))))

function inStage(id: string | number, ...stages: DeliveryStage[]) {
  const delivery = deliveries.get(id)
  if (!delivery.createTime || !stages.includes(stageOf(delivery))) throw new Refusal('交货单状态已改变，请刷新')
  return delivery
}

export function agree(ids: (string | number)[]) {
  const agreed = ids.map((id) => inStage(id, deliveryStages.booked))
  agreed.forEach((each) => (each.receiveTime = now()))
}

answer(
  api.delivery,
  ({ delivery }) => agree((JSON.parse(delivery) as { id: number }[]).map(({ id }) => id)),
  'agreeDelivery',
)

answer(
  api.deliveryReturn,
  ({ ids }, caller) => {
    const delivery = inStage(ids, deliveryStages.booked, deliveryStages.receiving)
    demand(caller, stageOf(delivery) === deliveryStages.booked ? 'rejectDelivery' : 'productionDeliveryReturn')
    if (linesOf(delivery.id).some(({ signStatus }) => signStatus === signStatuses.received))
      throw new Refusal('已收货的交货单不能退回')
    sendBack(delivery)
  },
  byRecord,
)

const signFor = (delivery: Delivery, { member }: Caller) =>
  Object.assign(delivery, { signUserId: member!.id, signTime: now() })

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

function countsOf(typed: Typed): Counts {
  const counts = Object.entries(typed).map(([name, count]) => {
    return [name, figureIn(count || 0, isWhole.message, isWhole)]
  })
  return Object.fromEntries(counts)
}

function lineAt({ flowId, skuId }: { flowId: number; skuId: number }) {
  const line = lineOf(inStage(flowId, deliveryStages.receiving).id, skuId)
  if (!line) throw new Refusal('数据不存在')
  return line
}

/** The receiver's counts differ: the factory has to check them. */
export function hold(sent: HoldLine[]) {
  const held = sent.map((each) => {
    const line = lineAt(each)
    const { signQualifiedQuantity: quantity, signInferiorQuantity, signReworkQuantity } = each
    const counts = countsOf({ quantity, inferiorQuantity: signInferiorQuantity, reworkQuantity: signReworkQuantity })
    if (line.signStatus === signStatuses.received) throw new Refusal('已收货的数据,不能挂起')
    if (!total(counts)) throw new Refusal('收货不能为0')
    return { line, counts }
  })
  // Who has not seen the answer would ask for it again.
  const isAnswered = ({ line, counts }: (typeof held)[number]) =>
    line.signStatus === signStatuses.held && isAgreed(line.confirmStatus) && areSame(counts, line.held)
  if (held.length && held.every(isAnswered)) throw new Refusal('工厂已同意该收货数量，可以直接收货')
  held.forEach(({ line, counts }) =>
    Object.assign(line, { signStatus: signStatuses.held, confirmStatus: '', held: counts }),
  )
}

answer(api.productionHang, ({ jsonStr }) => hold(JSON.parse(jsonStr)), 'productionOrderQualityHang')

/** What the company has of a purchase: what went back to its factories to be done again doesn't count. */
function receivedFor(purchaseOrderId: number) {
  const lines = booked(({ orderId }) => orders.get(orderId).purchaseOrderId === purchaseOrderId).flatMap(({ id }) =>
    linesOf(id),
  )
  return receivedOf(lines) - sumBy(lines, backAtFactory)
}

answer(api.outDiveryByPurchase, ({ purchaseOrderId }) => ({
  outQuantity: putOutOf(Number(purchaseOrderId)),
  receivedQuantity: receivedFor(Number(purchaseOrderId)),
}))

answer(api.productionOvercharge, () => settingOf('productionOvercharge'))

/** A purchase from outside takes little more than was put out for it. */
function checkExcess(purchaseOrderId: number, pieces: number) {
  if (purchaseOrders.get(purchaseOrderId).type !== purchaseKinds.outsourced) return
  const most = withExcess(putOutOf(purchaseOrderId), settingOf('productionOvercharge'))
  if (receivedFor(purchaseOrderId) + pieces > most) throw new Refusal(`采购单允许实际收货最大数量为${most}件`)
}

interface Received {
  line: DeliveryLine
  counts: Counts
}

/**
 * Whoever receives goods that nobody has signed for signs for them. Pieces that he finds defective, or in need of rework,
 * are faults at once; the good ones go on.
 */
function receive(received: Received[], caller: Caller) {
  const from = [...new Set(received.map(({ line }) => line.flowId))].map((id) => deliveries.get(id))
  for (const purchaseOrderId of new Set(from.map((each) => orderOf(each).purchaseOrderId))) {
    const own = received.filter(({ line }) => orderOf(deliveries.get(line.flowId)).purchaseOrderId === purchaseOrderId)
    checkExcess(
      purchaseOrderId,
      sumBy(own, ({ counts }) => total(counts)),
    )
  }
  from.filter(({ signUserId }) => !signUserId).forEach((delivery) => signFor(delivery, caller))
  for (const { line, counts } of received) {
    Object.assign(line, { signStatus: signStatuses.received, received: counts })
    foundAtReceipt(line)
  }
  for (const delivery of from)
    if (linesOf(delivery.id).every(({ signStatus }) => signStatus === signStatuses.received)) moveOn(delivery)
}

const asReceived = (sent: ReceiptLine): Received => {
  const { qualifiedQuantity: quantity, inferiorQuantity, reworkQuantity } = sent
  return { line: lineAt(sent), counts: countsOf({ quantity, inferiorQuantity, reworkQuantity }) }
}

function once(received: Received[]) {
  if (new Set(received.map(({ line }) => line)).size < received.length) throw new Refusal('数据重复')
  return received
}

export function receiveGoods(sent: ReceiptLine[], caller: Caller) {
  const received = once(sent.map(asReceived))
  for (const { line, counts } of received) {
    const delivery = deliveries.get(line.flowId)
    const fault = receiptFault(asSku(line, delivery), line.held, counts, isAgreement(delivery))
    if (fault) throw new Refusal(fault)
  }
  receive(received, caller)
}

answer(api.receivGoods, ({ jsonStr }, caller) => receiveGoods(JSON.parse(jsonStr), caller), 'productionQualityAdd')

/** A pack batch is received whole, as it was counted: what is missing in it counts 0. */
function receiveBatch(groups: ReceiptLine[][], deliveryBatchId: string | number, caller: Caller) {
  const received = once(groups.flat().map(asReceived))
  const { id } = packBatches.get(deliveryBatchId)
  if (received.some(({ line }) => deliveries.get(line.flowId).packBatchId !== id)) throw new Refusal('数据不存在')
  if (received.some(({ line }) => line.signStatus === signStatuses.received))
    throw new Refusal('已收货的数据,不能继续收货')
  receive(received, caller)
}

answer(
  api.addByBatch,
  ({ jsonStr, deliveryBatchId }, caller) => receiveBatch(JSON.parse(jsonStr), deliveryBatchId, caller),
  'batchQualityConfirm',
)

answer(api.deliveryBatchList, ({ num, deliveryBatchId, flowId, ...paging }) => {
  const wanted = deliveryBatchId || (flowId && deliveries.get(flowId).packBatchId)
  const isAsked = ({ id }: { id: number }) => (wanted ? id === Number(wanted) : !flowId)
  const rows = packBatches.all(isAsked).map(({ id }) => ({ id, num: numbered('DB', id) }))
  return pageOf(
    rows.filter((each) => each.num.includes(num ?? '')),
    paging,
  )
})
