// One month of deliveries from 远山制衣厂, in every state that a delivery can be in.
import { intoDefectStock } from '@/domain/deliveries/defects/defectRecord'
import { spotCheckTypes, type SpotCheckFields } from '@/domain/deliveries/inspection/spotCheck'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { stepTypes } from '@/domain/production/order'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { endTurn, nobody, stations } from '../approvals/next'
import { codesOfType } from '../commonCodes'
import { factoryOf } from '../partners/factories'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { orderNamed } from '../production/orders/orders'
import { sharesOfFlow, work } from '../production/pieceWork/deliveredWork'
import '../production/story'
import { story } from '../records'
import type { Sent } from '../server'
import { day, daysAgo } from '../time'
import { depotConfig, positions } from '../warehouse/positions'
import { book, moved, portion, remaining } from '../warehouse/stock/stock'
import { answerDefects, confirmDefects, decide, defectsOf } from './defects/defects'
import { shelveDefects, stockDefects } from './defects/defectStock'
import { faultLines, reworkConfirmationOf, returnable } from './defects/faults'
import { confirmRework, linesOnNote, returnGoods, signReturns } from './defects/returns'
import { deliveries, inspectionOf, linesOf, type Delivery } from './deliveries'
import { finishInspection } from './inspection/inspections'
import { addSpotCheck, spotCheckProblems } from './inspection/spotChecks'
import { stockIn } from './inspection/stockIn'
import { submit } from './inspection/submitting'
import { addDelivery, addPackBatch } from './receiving/booking'
import { place } from './receiving/places'
import { agree, hold, receiveGoods, sign } from './receiving/receiving'

const { factory, inspector, keeper } = memberIds

/** Linen shirts in S, M and L, and denim jackets in M and L. */
const [shirts, jackets] = [
  { order: 'SC1004-1', skus: [9, 10, 11] },
  { order: 'SC1003-3', skus: [25, 26] },
]
/**
 * Unpacking relies on the order of the SKU list above: 9 is S, 10 is M and 11 is L.
 */
const [small, medium, large] = shirts.skus

type Goods = typeof shirts

/**
 * The quantity applies to each SKU and isn't shared out among them: 20 shirts in three sizes make
 * three lines of 20, 60 pieces in all. Everything is declared as qualified, so the inferior count
 * starts at 0.
 */
const pieces = ({ order, skus }: Goods, quantity: number, deliveryType: 0 | 2 = 0) =>
  skus.map((skuId) => ({
    skuId,
    quantity,
    qualifiedQuantity: quantity,
    inferiorQuantity: 0,
    productionOrderId: orderNamed(order).id,
    deliveryType,
  }))

/**
 * The offset counts in days from today, also inside a daysAgo block. A delivery booked 8 days ago
 * with offset -7 is therefore due on the day the daysAgo(7) block receives it.
 */
const at = (hour: string, fromToday = 0) => `${day(fromToday)} ${hour}:00`

const deliver = (goods: Goods, quantity: number, deliveryTime: string, deliveryType: 0 | 2 = 0) =>
  addDelivery(
    { delivery: JSON.stringify(pieces(goods, quantity, deliveryType)), deliveryTime, deliveryType },
    acting(factory),
  )

/**
 * Each order becomes its own inner list of lines, so the JSON is a list of lists, where deliver
 * sends a flat one.
 */
const deliverTogether = (deliveryTime: string, ...goods: [Goods, number][]) =>
  addPackBatch(
    { delivery: JSON.stringify(goods.map(([each, quantity]) => pieces(each, quantity))), deliveryTime },
    acting(factory),
  )

/** What the factory has declared is what the receiver counts. */
function receive(...received: Delivery[]) {
  agree(received.map(({ id }) => id))
  sign(
    received.map(({ id }) => id),
    acting(inspector),
  )
  // Goods are counted in one call per delivery, after all of them are agreed and signed for. The
  // number is the sum of both counts, here 20 + 0 = 20 per SKU.
  for (const { id } of received)
    receiveGoods(
      linesOf(id).map(({ skuId, qualified, inferior }) => ({
        flowId: id,
        skuId,
        number: qualified + inferior,
        qualifiedQuantity: qualified,
        inferiorQuantity: inferior,
        reworkQuantity: '',
        outBatchId: '',
      })),
      acting(inspector),
    )
}

/** The workers of a SKU do their steps one after another, each of them all that has reached him. */
function inspect({ id }: Delivery, skuId: number, ...steps: Partial<Counts>[]) {
  // The shares are matched to the given counts by index, so counts must follow the order of the
  // steps. Fewer counts than shares leave the later steps untouched, and the returned shares let
  // the caller carry on from there.
  const shares = sharesOfFlow(stepTypes.inspection, id, skuId)
  steps.forEach((counts, place) => work(shares[place], counts, true))
  return shares
}

const stocked = (flowId: number, skuId: number, quantity: number) => {
  // Only what has passed the last step can be stocked in, so that share is submitted first, and
  // the keeper then books against the id of the submission. The quantity may be less than the
  // worker has done.
  const share = sharesOfFlow(stepTypes.inspection, flowId, skuId).at(-1)!
  stockIn([{ id: submit(share.id, acting(inspector)).id, addNumber: quantity }], acting(keeper))
}

/**
 * The values in found are spread last and replace the defaults. Numbers are passed as strings, the
 * way a form sends them.
 */
const check = (type: number, flowId: number, found: Partial<Sent<SpotCheckFields>>) =>
  addSpotCheck(
    {
      type: String(type),
      deliveryFlowId: String(flowId),
      purchaseOrderId: '4',
      orderId: 'CG1004',
      skuId: String(small),
      quantity: '5',
      resultType: '2',
      problemQuantity: '',
      resultIds: '-1',
      resultDetail: '',
      img: '',
      problemDetail: '',
      isSend: '',
      notifyUser: '',
      notifyWay: '',
      dingNotifyWay: '',
      ...found,
    },
    acting(inspector),
  )

/** 52 of 60 are in stock, 3 were defects, 5 went back to the factory. */
function wholeRoad() {
  // The variable is filled inside the callback and read straight after, so daysAgo has to run its
  // callback at once.
  let delivery!: Delivery
  daysAgo(8, () => (delivery = deliver(shirts, 20, at('09:00', -7))))
  const { id } = delivery
  daysAgo(7, () => {
    const problem = spotCheckProblems.find(({ name }) => name === '线头未清')!
    const found = {
      resultType: '0',
      problemQuantity: '1',
      resultIds: String(problem.id),
      resultDetail: '做工/线头未清',
      img: '[{"id":1,"path":"category/ece7da"}]',
    }
    check(spotCheckTypes.receipt, id, { ...found, problemDetail: '袖口内侧' })
    check(spotCheckTypes.patrol, id, {})
    receive(delivery)
  })
  daysAgo(6, () => {
    // The first step splits all 20 pieces, 17 + 1 + 2, and only the 17 good ones reach the second
    // step. Size L splits 18 + 1 + 1.
    inspect(delivery, small, { quantity: 17, inferiorQuantity: 1, reworkQuantity: 2 }, { quantity: 17 })
    inspect(delivery, medium, { quantity: 17, inferiorQuantity: 1, reworkQuantity: 2 }, { quantity: 17 })
    inspect(delivery, large, { quantity: 18, inferiorQuantity: 1, reworkQuantity: 1 }, { quantity: 18 })
  })
  daysAgo(5, () => {
    for (const [skuId, quantity] of [
      [small, 17],
      [medium, 17],
      [large, 18],
    ])
      stocked(id, skuId, quantity)
    finishInspection(inspectionOf(id)!.id)
    // Of the 52 pieces received from production for this delivery, 40 move to the shelf and 12
    // stay where they were booked in.
    const onShelf = portion(
      remaining(({ type, flowId }) => type === ledgerCodes.productionReceipt && flowId === id),
      40,
    )
    const [shelf] = positions.all(({ position }) => position === 'C-01-01')
    book(ledgerCodes.putAway, moved(onShelf, shelf.id), acting(keeper), {
      flowId: id,
      orderId: 'CG1004',
      categoryNum: 'JY2044-Q',
    })
  })
  daysAgo(4, () => {
    // Each SKU has one inferior piece, hence three lines. The single piece is laid either to the
    // factory (1 and 0) or to the own side (0 and 1).
    const [first, second, third] = defectsOf(id)
    const reason = '跳线，无法修补'
    confirmDefects(
      [
        { line: first, factory: 1, self: 0, reason },
        { line: second, factory: 1, self: 0, reason },
        { line: third, factory: 0, self: 1, reason: '包装时沾上污渍' },
      ],
      acting(inspector),
    )
    answerDefects(id, 2, acting(factory))
    decide(id, intoDefectStock, acting(inspector))
    const flowId = id
    // The defect in L is left out of defect stock, and of the two entered only the one in S gets a
    // shelf below, so the defects end at different stages.
    stockDefects(
      [small, medium].map((skuId) => ({ flowId, skuId, entryQuantity: 1 })),
      acting(keeper),
    )
    const [shelf] = positions.all(({ depotId }) => depotId === depotConfig.inferiorWeibu)
    shelveDefects([{ flowId, skuId: small, quantity: 1, depotDetailId: shelf.id }], acting(keeper))
  })
  daysAgo(3, () => {
    const lines = faultLines.inOrder((line) => line.kind === 'rework' && line.flowId === id)
    // Confirming comes first, because the confirmations looked up below exist only afterwards.
    // Each line is confirmed with all that can be returned: 2, 2 and 1.
    confirmRework(lines.map((line) => ({ line, quantity: returnable(line) })))
    const factoryId = factoryOf(acting(factory))!
    const [first, second, third] = lines.map((line) => reworkConfirmationOf(line)!)
    const back = (...returned: Parameters<typeof returnGoods>[1]) => returnGoods(factoryId, returned, acting(inspector))
    // The two pieces of the second confirmation are split over two notes. This one carries 2 + 1 =
    // 3 and is signed by the factory; the last carries 1 + 1 = 2 and stays unsigned.
    const signed = back({ confirmation: first, quantity: 2 }, { confirmation: second, quantity: 1 })
    signReturns(
      linesOnNote(signed.id).map((line) => line.id),
      acting(factory),
    )
    back({ confirmation: second, quantity: 1 }, { confirmation: third, quantity: 1 })
  })
}

/** Shirts in inspection and jackets in finishing came in one pack. */
function packed() {
  let both!: Delivery[]
  daysAgo(4, () => (both = deliverTogether(at('13:30', -3), [shirts, 20], [jackets, 20])))
  // The deliveries are taken in the order the goods were passed in, shirts before jackets.
  const [inspected, finished] = both
  daysAgo(3, () => receive(...both))
  daysAgo(2, () => {
    const [, packing] = inspect(inspected, small, { quantity: 18, inferiorQuantity: 1, reworkQuantity: 1 })
    // Of the 18 pieces that reached this step 10 are done, and 6 of those go into stock. The
    // remaining 8 follow a day later, which completes the share.
    work(packing, { quantity: 10 })
    stocked(inspected.id, small, 6)
  })
  daysAgo(1, () => {
    const { id } = inspected
    work(sharesOfFlow(stepTypes.inspection, id, small).at(-1)!, { quantity: 8 }, true)
    inspect(inspected, medium, { quantity: 17, inferiorQuantity: 2, reworkQuantity: 1 })
    // Half of L is still open at the first step: 9 + 1 = 10 of 20.
    work(sharesOfFlow(stepTypes.inspection, id, large)[0], { quantity: 9, reworkQuantity: 1 })
    const [found] = faultLines.all((line) => line.kind === 'rework' && line.flowId === id && line.skuId === medium)
    confirmRework([{ line: found, quantity: 1 }])
    // Only the jackets in M go through finishing, 20 at every step; those in L wait untouched.
    for (const share of sharesOfFlow(stepTypes.finishing, finished.id, jackets.skus[0]))
      work(share, { quantity: 20 }, true)
  })
}

/** The receiver has counted 43 of 45. */
function held() {
  let delivery!: Delivery
  daysAgo(2, () => (delivery = deliver(shirts, 15, at('10:00', -1))))
  daysAgo(1, () => {
    const { id } = delivery
    agree([id])
    sign([id], acting(inspector))
    // The count is put on hold and receiveGoods isn't called. One size is 2 short: 15 + 13 + 15 =
    // 43.
    hold(
      shirts.skus.map((skuId) => ({
        flowId: id,
        skuId,
        signQualifiedQuantity: skuId === medium ? 13 : 15,
        signInferiorQuantity: '',
        signReworkQuantity: '',
        outBatchId: '',
      })),
      acting(inspector),
    )
  })
}

/** They lie in the receiving area, signed for. */
function signed() {
  let delivery!: Delivery
  daysAgo(1, () => (delivery = deliver(shirts, 10, at('09:00'))))
  // Agreeing and signing happen outside daysAgo, so they fall on today, the day the delivery is
  // due.
  agree([delivery.id])
  sign([delivery.id], acting(inspector))
  const area = positions.inOrder(({ depotId }) => depotId === depotConfig.tailReceive)[0]
  // The area gets its zone before the lines are placed in it, from the first code of type 12.
  area.zone = codesOfType(12)[0].id
  place(
    linesOf(delivery.id).map(({ id }) => id),
    area.id,
  )
}

// The scenes look up orders by name, so the production story imported above has to provide them.
// Each scene picks out its records by the ids of its own deliveries.
story([], () => {
  wholeRoad()
  packed()
  held()
  signed()
  // Due tomorrow and taken no further than the booking.
  deliverTogether(at('14:30', 1), [shirts, 10], [jackets, 10])
  // A delivery of type 2 with 3 shirts in S only; it is marked as returned, and its booking turn
  // ends with nobody next.
  const again = deliver({ ...shirts, skus: [small] }, 3, at('15:30', 1), 2)
  deliveries.get(again.id).returned = true
  endTurn(stations.deliveryBooked, again.id, nobody)
})
