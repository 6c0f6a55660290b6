// The factories book what they are going to deliver, alone or packed with other orders, and may take it back.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { deliveryStages, deliveryTypes, type DeliveryType } from '@/domain/deliveries/deliveryFlow'
import type { BookingLine } from '@/domain/deliveries/receiving/deliveryNote'
import { signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import { isWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { endTurn, stations, tellNext } from '../../approvals/next'
import { company, factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { orderLines } from '../../production/orders/orderLines'
import { orders } from '../../production/orders/orders'
import { deliverMore, endDelivery, endTurnOf, tellDelivery } from '../../production/orders/turns'
import { numbered } from '../../records'
import { Refusal } from '../../refusal'
import { answerPartners } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import {
  deliveries,
  deliveryLines,
  numberOf,
  orderOf,
  packBatches,
  sendBack,
  stageOf,
  type Delivery,
} from '../deliveries'
import { goodLeft, isBatchOver, isClosed, leftToDeliver, reworkAmong } from './deliverable'
import { checkTime } from './slots'

/** An order that the caller's factory makes: only its people deliver it. */
function ownOrder(id: string | number, caller: Caller) {
  const order = orders.get(id)
  // An order of another factory gets the message for data that doesn't exist. The functions below
  // get at orders through this check.
  if (order.factoryId !== factoryOf(caller)) throw new Refusal('数据不存在')
  return order
}

/**
 * A delivery has no factory of its own here; it belongs to whoever makes its order.
 */
export function ownDelivery(id: string | number, caller: Caller) {
  const delivery = deliveries.get(id)
  ownOrder(delivery.orderId, caller)
  return delivery
}

/**
 * The empty createTime marks a delivery that has a number but is not booked yet. nextDelivery
 * looks for just that, and make() ends the state by filling it in.
 */
const blank: Omit<Delivery, 'id' | 'orderId'> = {
  deliveryType: deliveryTypes.ordered,
  createTime: '',
  deliveryTime: '',
  returned: false,
  receiveTime: '',
  signTime: '',
  qualityTime: '',
  finishing: false,
  spotChecked: false,
}

function orderToDeliver(id: string | number, caller: Caller) {
  const order = ownOrder(id, caller)
  // A closed putting-out still gets through while rework is to come or going back. booking() then
  // narrows it to rework deliveries.
  if (isBatchOver(order)) throw new Refusal(`生产单[${order.batchNum}]，外发批次已完成，不能再进行此操作！`)
  return order
}

/** The number of an order's next delivery, which goes onto its tags before it is booked. */
function nextDelivery({ productionOrderId }: { productionOrderId: string | number }, caller: Caller) {
  // Asking again before the booking gives the same number, as the unbooked delivery of the order
  // is found and reused. Once it is booked, the next call adds a new one.
  const { id: orderId } = orderToDeliver(productionOrderId, caller)
  return (
    deliveries.find((each) => !each.createTime && each.orderId === orderId) ?? deliveries.add({ ...blank, orderId })
  )
}

answerPartners(
  api.addOccupyFlow,
  (sent, caller) => {
    // Asking for the number already stores an empty delivery if the order has none waiting, and
    // the later booking fills that same record.
    const { id } = nextDelivery(sent, caller)
    return { deliveryNum: numbered('SH', id), flowId: id }
  },
  ['factoryDelivery', 'packDelivery'],
)

answerPartners(api.getOccupyNum, (sent, caller) => numbered('SH', nextDelivery(sent, caller).id), 'deliveryAdd')

/** The pieces of an order, each SKU once. */
function piecesBySku(orderId: number, lines: BookingLine[]) {
  const counts = new Map<number, { qualified: number; inferior: number }>()
  for (const { skuId, qualifiedQuantity, inferiorQuantity } of lines) {
    // Whole numbers are checked before anything is added, and checkLeft relies on it when it sums
    // the same lines later.
    if (![qualifiedQuantity, inferiorQuantity].every(isWhole)) throw new Refusal('只能输入正整数')
    // goodLeft takes it for granted that the order has a line for the SKU, so a foreign SKU has to
    // be stopped here.
    if (!orderLines.find((line) => line.orderId === orderId && line.skuId === Number(skuId)))
      throw new Refusal('订单没有该SKU')
    // Lines of one SKU become one: 10 good and 2 faulty, then 5 good and 0 faulty, end as 15 and
    // 2.
    const { qualified, inferior } = counts.get(Number(skuId)) ?? { qualified: 0, inferior: 0 }
    counts.set(Number(skuId), {
      qualified: qualified + Number(qualifiedQuantity),
      inferior: inferior + Number(inferiorQuantity),
    })
  }
  // SKUs with no pieces at all drop out. If none is left, the booking counts as empty and its
  // callers refuse or skip it.
  return [...counts].filter(([, { qualified, inferior }]) => qualified + inferior)
}

/** Nothing is delivered that has not been made, and nothing twice. */
function checkLeft(lines: BookingLine[]) {
  for (const { productionOrderId, skuId } of lines) {
    // Lines with the same order and SKU are judged by their sum: two lines of 30 pieces are
    // refused when 50 are left, though either alone would pass.
    const same = lines.filter((line) => line.productionOrderId === productionOrderId && line.skuId === skuId)
    const order = orders.get(productionOrderId)
    const { code } = skus.get(skuId)
    const good = sumBy(same, (line) => Number(line.qualifiedQuantity))
    // Two limits hold. With 40 good pieces left and 5 faulty ones, an open putting-out takes 45 in
    // all, but 42 good and 1 faulty are still refused because 42 is more than 40. The messages
    // show 0 instead of a negative rest.
    const most = leftToDeliver(order, Number(skuId))
    if (good + sumBy(same, (line) => Number(line.inferiorQuantity)) > most)
      throw new Refusal(`${code}最多还能交${Math.max(most, 0)}件`)
    const mostGood = goodLeft(order, Number(skuId))
    if (good > mostGood) throw new Refusal(`${code}最多还能交${Math.max(mostGood, 0)}件合格品，其余请选次品交货`)
  }
}

type Booking = Pick<Delivery, 'deliveryTime' | 'packBatchId'>

/** Checks a booking; what it answers makes it. */
function booking(lines: BookingLine[], deliveryType: DeliveryType, caller: Caller) {
  // The order is taken from the first line, so the caller must pass at least one. The other lines
  // are then held against it. Nothing is stored until make() runs, which lets addPackBatch check
  // several notes before it books the first.
  const order = orderToDeliver(lines[0].productionOrderId, caller)
  if (isClosed(order) && deliveryType !== deliveryTypes.rework)
    throw new Refusal(`生产单[${order.batchNum}]，外发批次已完成，只能返工交货`)
  const { id: productionOrderId } = order
  if (lines.some((line) => !isSameCode(line.productionOrderId, productionOrderId))) throw new Refusal('数据不存在')
  const pieces = piecesBySku(productionOrderId, lines)
  return {
    isEmpty: !pieces.length,
    make(told: Booking) {
      // Takes the delivery whose number may already be on the tags. This has to come before
      // createTime is set, since that is what stops nextDelivery from finding it.
      const delivery = nextDelivery({ productionOrderId }, caller)
      Object.assign(delivery, told, { deliveryType, createTime: now() })
      // The rework share is worked out from the faulty pieces, defects first: with 5 faulty left,
      // 3 of them for rework, a booking of 4 faulty ones holds 2 defects and 2 for rework.
      for (const [skuId, { qualified, inferior }] of pieces)
        deliveryLines.add({
          flowId: delivery.id,
          skuId,
          qualified,
          inferior,
          rework: reworkAmong(inferior, productionOrderId, skuId),
          signStatus: signStatuses.unsigned,
          confirmStatus: '',
          recounted: { [stepTypes.finishing]: 0, [stepTypes.inspection]: 0 },
        })
      const count = sumBy(pieces, ([, { qualified, inferior }]) => qualified + inferior)
      // factoryReturn ends this turn again when the delivery is taken back, so the station and the
      // id must be the same in both places.
      tellNext(stations.deliveryBooked, delivery.id, `${numberOf(delivery)}，${count}件`, caller)
      // Orders made by the company itself skip the two calls that end turns, but tellDelivery runs
      // for them, too.
      if (order.factoryId !== company) {
        endTurnOf(order, caller)
        endDelivery(order, caller)
      }
      tellDelivery(order, caller)
      return delivery
    },
  }
}

/**
 * A missing or unknown type counts as an ordinary delivery of what was ordered.
 */
const asType = (deliveryType?: string | number): DeliveryType =>
  isSameCode(deliveryType, deliveryTypes.rework) ? deliveryTypes.rework : deliveryTypes.ordered

export function addDelivery(
  sent: { delivery: string; deliveryTime: string; deliveryType: string | number },
  caller: Caller,
) {
  checkTime(sent.deliveryTime)
  const lines = JSON.parse(sent.delivery) as BookingLine[]
  // The length is tested first because booking() reads the first line. An empty list gives 0 here
  // and ends in the same refusal as a list with no pieces.
  const made = lines.length && booking(lines, asType(sent.deliveryType), caller)
  if (!made || made.isEmpty) throw new Refusal('请输入交货数量')
  // Comes after booking(), which has checked the numbers and SKUs that it relies on, and before
  // make(), so that a refusal stores nothing.
  checkLeft(lines)
  return made.make({ deliveryTime: sent.deliveryTime })
}

answerPartners(
  api.addDelivery,
  (sent, caller) => {
    addDelivery(sent, caller)
  },
  'deliveryAdd',
)

/** One note for each order and type of delivery that has pieces. */
export function addPackBatch({ delivery, deliveryTime }: { delivery: string; deliveryTime: string }, caller: Caller) {
  checkTime(deliveryTime)
  const lines = (JSON.parse(delivery) as BookingLine[][]).flat()
  // Order and type together make a note: two ordinary lines and one rework line of order 8 become
  // two deliveries.
  const kindOf = (line: BookingLine) => `${line.productionOrderId} ${asType(line.deliveryType)}`
  const notes = [...new Set(lines.map(kindOf))].flatMap((kind) => {
    const own = lines.filter((line) => kindOf(line) === kind)
    const made = booking(own, asType(own[0].deliveryType), caller)
    return made.isEmpty ? [] : made
  })
  if (!notes.length) throw new Refusal('请输入交货数量')
  // Takes the lines of all notes at once, because an ordinary and a rework note of one order draw
  // on the same pieces left.
  checkLeft(lines)
  // The pack batch is added only after the checks, so a refused request leaves no batch without
  // deliveries. Its id then ties the notes together.
  const { id: packBatchId } = packBatches.add({ factoryId: factoryOf(caller)! })
  return notes.map(({ make }) => make({ deliveryTime, packBatchId }))
}

answerPartners(
  api.packBatchAdd,
  (sent, caller) => {
    addPackBatch(sent, caller)
  },
  'packDelivery',
)

answerPartners(
  api.factoryReturn,
  ({ flowId }, caller) => {
    // The ids come as one text with commas. Ownership and stage are checked for the whole list
    // before the first delivery is sent back, so one wrong id leaves them all as they are.
    const taken = flowId.split(',').map((id) => ownDelivery(id, caller))
    if (taken.some((each) => stageOf(each) !== deliveryStages.booked)) throw new Refusal('请选择状态为已预约的交货单!')
    taken.forEach((each) => {
      sendBack(each)
      endTurn(stations.deliveryBooked, each.id, caller)
    })
    // Runs once for each delivery taken back, after all of them have been sent back.
    taken.map(orderOf).forEach((order) => deliverMore(order, caller))
  },
  'deliveryFactoryReturn',
)

/**
 * The ids are those of production orders. Finishing needs only an own order, while undoing it is
 * refused once the putting-out is over. The list is checked completely before the first order
 * changes.
 */
const finishDelivery = (deliveryFinished: boolean) => (sent: { ids: string }, caller: Caller) =>
  sent.ids
    .split(',')
    .map((id) => (deliveryFinished ? ownOrder(id, caller) : orderToDeliver(id, caller)))
    .forEach((order) => {
      // A finished order no longer appears among those that mobileAppointDelivery offers.
      order.deliveryFinished = deliveryFinished
      tellDelivery(order, caller)
    })

answerPartners(api.productionDeliveryFinish, finishDelivery(true), 'productionDeliveryFinish')
answerPartners(api.productionDeliveryCancelFinish, finishDelivery(false), 'productionDeliveryFinish')
