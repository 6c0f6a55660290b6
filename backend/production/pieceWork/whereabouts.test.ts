/*
 * Plays ten repeatable random histories of one SKU in one purchase order, in which orders for
 * different stages are put out and pieces are cut, handed over, sewn, finished and delivered in a
 * jumbled sequence. The acts work on the shared records, which are emptied of earlier changes
 * before each history, and rely on the administrator being the current member. After each turn the
 * sums must show that no piece was delivered or passed on that did not exist. At the end all
 * remaining work is done, and then exactly what was cut must have been delivered.
 */
import { expect, test } from 'vitest'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { openQuantity } from '@/domain/deliveries/receiving/receipt'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { as } from '../../../tests/member'
import '../../all'
import { booked, deliveredOf, linesOf } from '../../deliveries/deliveries'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { day, now } from '../../time'
import { orderTickets } from '../cutting/tickets'
import { orders, type Order } from '../orders/orders'
import { orderStepsOf } from '../orders/orderSteps'
import { covers } from '../orders/successors'
import { putOut } from '../puttingOut/puttingOut'
import { stepsOfStyle } from '../puttingOut/stepCopies'
import { work } from './deliveredWork'
import { feiSteps } from './feiSteps'
import { arrived, handoverOf, linesTo } from './handovers'
import { receivable } from './shares'
import { goneOn } from './whereabouts'

const { administrator, worker, factory, finisher } = memberIds
/** T-shirts in white S that nobody makes yet. */
const [purchaseOrderId, style, skuId] = [5, 1, 1]

/**
 * Asks the records anew on each call, because orders are added while the history runs.
 */
const everyOrder = () => orders.inOrder((order) => order.purchaseOrderId === purchaseOrderId)
const ownOrders = () => everyOrder().filter(({ factoryId }) => factoryId === 1)

/**
 * The stages come as text, so '1,2' becomes [1, 2]. Each order gets a single line with the one
 * SKU; deliver relies on that when it takes just the first row.
 */
function give(productionType: string, factoryId: number, quantity: number) {
  const steps = stepsOfStyle(style, productionType.split(',').map(Number))
  const cutInfo = { cutBreadth: 1.5, useRate: 85, markerLength: 5, usage: 0.8 }
  putOut(purchaseOrderId, { cutInfo }, [{ factoryId, productionType, steps, lines: [{ skuId, quantity }], prices: [] }])
}

/**
 * With no lines it yields 0 and calls nothing, so an act that finds nothing to do passes quietly.
 */
const move = (lines: object[], { id: productionOrderId, outBatchId }: Order) =>
  lines.length && api.handoverAdd({ handover: JSON.stringify(lines), productionOrderId, outBatchId, purchaseOrderId })

/** All that somebody can do for an order, in its usual sequence. */
const acts: Record<string, (order: Order, pieces: number) => unknown> = {
  async cut(order, quantity) {
    const { id: productionOrder } = order
    if (!covers(order, stepTypes.cutting)) return
    await api.felSave({ feis: JSON.stringify([{ productionOrder, skuId, number: 1, quantity }]) })
    await api.saveFei({ productionOrder })
  },
  // Only tickets without a handover are taken, so repeating the act moves no bundle twice.
  handBundlesOver(order) {
    const bundles = orderTickets(order.id).filter(({ id }) => !handoverOf(id))
    return move(
      bundles.map(({ id, quantity }) => ({ type: 0, businessType: 0, refId: id, number: quantity })),
      order,
    )
  },
  receiveBundles: (order) => receive(order, stepTypes.workshop),
  sew: (order, most) => doSteps(order, stepTypes.workshop, most),
  // Hands over at most what the list offers: with 12 pieces there and a limit of 8 it moves 8,
  // with a limit of Infinity all 12.
  async handSkusOver(order, most) {
    const rows = await api.carSkuList({ productionOrderId: order.id })
    const number = Math.min(most, sumBy(rows, 'quantity'))
    return number && move([{ type: 1, businessType: 0, refId: skuId, number }], order)
  },
  receiveSkus: (order) => receive(order, stepTypes.tail),
  finish: (order, most) => doSteps(order, stepTypes.tail, most),
  deliver,
  // Sends the order's present steps along with the new one. Repeated, it adds a further step of
  // the same name, also when pieces are already under way.
  addStep({ id: productionOrder }) {
    const steps = [0, 1, 2].flatMap((stage) => orderStepsOf(productionOrder, stage))
    const added = { type: stepTypes.tail, name: '钉扣', price: 0.1, sort: 0 }
    return api.saveProductionStep({
      steps: JSON.stringify([...steps, added].map((step) => ({ ...step, productionOrder }))),
    })
  },
}

async function receive(order: Order, type: LaterStage) {
  if (order.factoryId !== 1) return // nobody there tells what has come
  // Takes whatever is still missing from each handover: of 10 pieces with 4 taken, the other 6.
  for (const { flowId: receiveFlowId, refId, number, takeNumber } of linesTo(order.id, type))
    if (takeNumber < number)
      await move([{ type, businessType: 1, refId, number: number - takeNumber, receiveFlowId }], order)
}

/** One worker does what reaches each step. At the tail he spoils a piece of it. */
function doSteps(order: Order, type: LaterStage, most: number) {
  for (const { id: stepId } of orderStepsOf(order.id, type))
    for (const { flowId, refId, takeNumber: distributQuantity } of linesTo(order.id, type)) {
      const place = { type, stepId, flowId, refId }
      // There is one share for each step, flow and refId. A later call goes on with the share it
      // finds, so work can be done in several portions.
      const share =
        feiSteps.find((each) => each.stepId === stepId && each.flowId === flowId && each.refId === refId) ??
        feiSteps.add({
          ...place,
          userId: worker,
          distributQuantity,
          receiveQuantity: 0,
          finished: false,
          createTime: now(),
        })
      const pieces = Math.min(receivable(share), most)
      // Of 5 pieces at the tail, 4 become good and 1 defective. A single piece stays good, so
      // there is no registration of defective pieces alone.
      const inferiorQuantity = type === stepTypes.tail && pieces > 1 ? 1 : 0
      if (pieces) work(share, { quantity: pieces - inferiorQuantity, inferiorQuantity })
    }
}

/** All that is offered, by whoever makes it. */
async function deliver({ id: productionOrderId, factoryId }: Order) {
  // The delivery is made as a member of the factory concerned. The switch back to the
  // administrator at the end is needed by the acts that follow.
  as(factoryId === 1 ? finisher : factory)
  const [sku] = await api.getSku({ productionOrder: productionOrderId })
  const [good, faulty] = [openQuantity(sku, 0), Number(sku.inferiorQuantity)]
  const line = { skuId, qualifiedQuantity: good, inferiorQuantity: faulty, quantity: good + faulty, productionOrderId }
  if (good + faulty)
    await api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
  as(administrator)
}

function checkSums() {
  // Cutting is only ever given to factory 1, so the tickets of its orders are all the pieces there
  // are. Deliveries are counted from every factory.
  const cut = sumBy(
    ownOrders().flatMap(({ id }) => orderTickets(id)),
    'quantity',
  )
  const notes = booked(({ orderId }) => orders.get(orderId).purchaseOrderId === purchaseOrderId)
  const delivered = deliveredOf(notes.flatMap(({ id }) => linesOf(id)))
  expect(delivered).toBeLessThanOrEqual(cut)
  for (const order of ownOrders())
    for (const stage of [stepTypes.workshop, stepTypes.tail].filter((each) => covers(order, each)))
      expect(goneOn(order.id, skuId, stage)).toBeLessThanOrEqual(arrived(order.id, stage, skuId))
  return { cut, delivered }
}

test.each(Array.from({ length: 10 }, (_, place) => place + 1))(
  'no piece gets lost or comes twice, whoever does what when (%i)',
  async (seed) => {
    let state = seed
    // The next state depends only on the last, so a failing seed can be replayed. Seeds start at 1
    // because 0 would stay 0 for ever. Seed 1 gives 48271 first, and 48271 % 7 = 6 picks '0,1,2'
    // as the first order to give.
    const chance = (most: number) => (state = (state * 48271) % 2147483647) % most
    const pick = <Each>(rows: Each[]) => rows[chance(rows.length)]
    const road = Object.values(acts)
    startAfresh()
    as(administrator)
    const toGive = ['0', '0', '1', '2', '1,2', '1,2', '0,1,2']
    for (let turn = 0; turn < 80; turn++) {
      // Turn 0 gives an order before one is picked below, so there is always one to pick. The
      // seven entries are used up by turn 48, each with 5 to 19 pieces.
      if (turn % 8 === 0 && toGive.length) {
        const [stages] = toGive.splice(chance(toGive.length), 1)
        give(stages, stages === '1,2' ? pick([1, 2]) : 1, 5 + chance(15))
      }
      const order = pick(everyOrder())
      const first = chance(road.length)
      const last = first + chance(road.length)
      // Runs a stretch of the usual sequence and wraps round at its end. With nine acts, first 7
      // and last 10 mean deliver, addStep, cut and handBundlesOver.
      for (let place = first; place <= last; place++) await road[place % road.length](order, 1 + chance(12))
      checkSums()
    }
    // In the end everybody does all he can.
    for (const stages of ['1,2', '2']) give(stages, 1, 1000)
    // Cutting would go on making pieces, and Infinity is no quantity for it, as JSON turns it into
    // null. A further step in each round would add new work to what is to be completed.
    const { cut: _cut, addStep: _addStep, ...rest } = acts
    // One round may not do, since an order early in the list can depend on pieces that a later one
    // hands on.
    for (let round = 0; round < 4; round++)
      for (const order of everyOrder()) for (const act of Object.values(rest)) await act(order, Infinity)
    const { cut, delivered } = checkSums()
    expect(delivered).toBe(cut)
  },
)
