/*
 * Follows pieces through orders that share the stages of one purchase: one cuts, another sews or
 * finishes, at the own workshop or at a factory. The tests put orders out with give, cut bundles
 * with cutFor and hand them over, then check who gets which pieces, who may deliver them and that
 * no figure counts them twice. They all use the same purchase and SKU, so the order in which
 * orders are put out and bundles handed over decides the expected numbers. Some helpers depend on
 * who is signed in or change it.
 */
import { beforeEach, expect, test } from 'vitest'
import { factoryStatisticsDetail } from '@/api/partners/processingFactoryApi'
import { feiDetail, registerFel, registerFinish } from '@/api/production/feiApi'
import {
  cancelCompleteOutBatchOrder,
  cancelOrder,
  completedPersonlOrderList,
  completeOutBatchOrder,
} from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { piecesToCome } from '@/domain/deliveries/orderDeliveries'
import { undeliveredOf } from '@/domain/partners/workInHand'
import { anyFollowedBatch, sentFollowUp } from '@/domain/production/followUp/filter'
import { anyOrder } from '@/domain/production/order'
import { as } from '../../../tests/member'
import '../../all'
import { openTurns, stations } from '../../approvals/next'
import * as figures from '../../deliveries/figures'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { tickets } from '../cutting/tickets'
import { feiSteps } from '../pieceWork/feiSteps'
import { handoverOf } from '../pieceWork/handovers'
import { putOut } from '../puttingOut/puttingOut'
import { stepsOfStyle } from '../puttingOut/stepCopies'
import { ordersOfBatch } from './orders'
import { orderStepsOf } from './orderSteps'

const { administrator, factory, worker } = memberIds
/** T-shirts in white S that nobody makes yet. */
const [purchaseOrderId, style, skuId] = [5, 1, 1]

/**
 * Picks out the to-do that asks a factory to book its delivery.
 */
const toDeliver = { subject: '预约交货' }

beforeEach(() => {
  startAfresh()
  as(administrator)
})

/**
 * Puts out a batch with a single order for the one SKU and returns that order. The type lists its
 * stages, so '1,2' is workshop and tail without cutting, and only the style's steps for these
 * stages are copied.
 */
const give = (productionType: string, factoryId: number, quantity: number) => {
  const steps = stepsOfStyle(style, productionType.split(',').map(Number))
  const order = { factoryId, productionType, wages: 3, steps, lines: [{ skuId, quantity }], prices: [] }
  return ordersOfBatch(putOut(purchaseOrderId, {}, [order]).id)[0]
}

/** Two bundles. */
async function cutFor({ id: productionOrder, outBatchId }: ReturnType<typeof give>, sizes = [20, 20]) {
  // The batch gets its cutting figures first, then the bundles are entered, and saveFei comes
  // last. The tickets are read only after that.
  await api.outBatchUpdateCutInfo({ id: outBatchId, cutBreadth: 1.5, useRate: 85, markerLength: 5, usage: 0.8 })
  const feis = sizes.map((quantity, place) => ({ productionOrder, skuId, number: place + 1, quantity }))
  await api.felSave({ feis: JSON.stringify(feis) })
  await api.saveFei({ productionOrder })
  return tickets.inOrder(({ orderId }) => orderId === productionOrder)
}

/**
 * A ticket can be passed as it is, since only id and quantity are used.
 */
const handOver = (...bundles: { id: number; quantity: number }[]) => {
  const detail = bundles.map(({ id, quantity }) => ({ refId: id, number: quantity }))
  return api.handoverCutAdd({ handover: JSON.stringify([{ detail }]) })
}

/** What the factory can still deliver. */
async function left({ id: productionOrder }: ReturnType<typeof give>) {
  // The figure is asked for as the factory, then the administrator is signed in again. A test that
  // goes on as the factory has to sign it in after this call.
  as(factory)
  const [sku] = await api.getSku({ productionOrder })
  as(administrator)
  return sku.tailFinishQuantity
}

/**
 * Delivers good pieces only, in the name of whoever is signed in.
 */
const deliver = ({ id: productionOrderId }: ReturnType<typeof give>, quantity: number) => {
  const line = { skuId, quantity, qualifiedQuantity: quantity, inferiorQuantity: 0, productionOrderId }
  return api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
}

/** The orders of the purchase that the own workshop can deliver. */
const deliverable = async () => {
  const { data } = await api.orderList({ ...anyOrder, orderId: 'CG1005', tailConfirm: 1, currentPage: 1, pageSize: 9 })
  return data.map(({ id }) => id)
}

/**
 * Takes any figure with the signature of cut, so that pieces put out and pieces cut are compared
 * for the same purchase and SKU.
 */
const pieces = (figure: typeof figures.cut) => sumBy(figure({ purchaseOrderId, skuId }), 'quantity')

test('what is cut here and sewn elsewhere counts once, and the factory delivers no more than it got', async () => {
  // What is still missing from the purchase. Only the difference is checked later, as the records
  // may hold other quantities.
  const missing = async () => sumBy(await api.osDetail({ type: 2, refId: purchaseOrderId }), ({ quantity }) => quantity)
  const before = await missing()
  const cutting = give('0', 1, 40)
  const [first, second] = await cutFor(cutting)
  await handOver(first)
  const sewing = give('1,2', 2, 40)
  // The first bundle was handed over before the sewing order existed and still counts for it: 20
  // of 40.
  expect(await left(sewing)).toBe(20)
  await handOver(second)
  // Two orders of 40 pieces each cover different stages of the same 40, so each figure shows 40
  // and not 80.
  expect([await left(sewing), pieces(figures.putOut), pieces(figures.cut), before - (await missing())]).toEqual([
    40, 40, 40, 40,
  ])

  // A function, because the to-do is looked up again after the delivery.
  const told = () => openTurns(toDeliver, sewing.id)[0]
  expect(told()).toMatchObject({
    title: '裁片已送出，做完请预约交货',
    content1: expect.stringContaining('40件'),
    content2: 'factoryDelivery',
  })

  as(factory)
  // One piece above the 40 handed over is refused, and the message names the limit. The full 40
  // then pass and close the to-do.
  await expect(deliver(sewing, 41)).rejects.toBe('JY2031-C米白S最多还能交40件')
  await deliver(sewing, 40)
  expect(told()).toBeUndefined()
  expect(pieces(figures.cut)).toBe(40)
})

test('what one sews and another finishes is put out once, and delivered by the last', async () => {
  const sewing = give('0,1', 1, 40)
  // Has to be read before the second order is put out, since that one takes over the delivery.
  const before = { orders: await deliverable(), pieces: pieces(figures.putOut) }
  const finishing = give('2', 1, 40)
  expect(before).toEqual({ orders: [sewing.id], pieces: 40 })
  // The finishing order replaces the sewing order as the one that can be delivered, and the pieces
  // put out remain 40.
  expect([await deliverable(), pieces(figures.putOut)]).toEqual([[finishing.id], 40])

  const [bundle] = await cutFor(sewing)
  await handOver(bundle)
  // Only the first of two bundles is received, so 20 pieces can go on to the tail.
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: bundle.id, number: 20 }]) })
  const sku = { type: 1, businessType: 0, refId: skuId, number: 20 }
  const owners = { productionOrderId: sewing.id, outBatchId: sewing.outBatchId, purchaseOrderId }
  await api.handoverAdd({ ...owners, handover: JSON.stringify([sku]) })
  const [{ flowId, detail }] = await api.tailSkuReceiveList({ outBatchId: finishing.outBatchId })
  expect(detail).toMatchObject([{ skuId, number: 20, batchNum: finishing.batchNum }])
  const receipt = { type: 2, businessType: 1, refId: skuId, number: 20, receiveFlowId: flowId }
  // The receipt names the sewing order as owner and points to the handover by its flowId. The
  // pieces still turn up in the tail of the finishing order, where the next line looks for them.
  await api.handoverAdd({ ...owners, handover: JSON.stringify([receipt]) })
  expect(await api.handoverFlowTailFlow({ productionOrderId: finishing.id })).toMatchObject([{ quantity: 20 }])
})

test('the own workshop receives what was cut for it, each order as much as it makes', async () => {
  const [first, second] = await cutFor(give('0', 1, 40))
  await handOver(first, second)
  // The bundles that an order may still receive.
  const coming = async ({ id, outBatchId }: ReturnType<typeof give>) =>
    (await api.notReceiveFei({ productionOrder: id, outBatchId })).map((bundle) => bundle.id)
  const one = give('1,2', 1, 20)
  const other = give('1,2', 1, 20)
  // Each order makes 20, so the first bundle fills the order put out first and the second goes to
  // the other.
  expect([await coming(one), await coming(other)]).toEqual([[first.id], [second.id]])
  const asked = { ...anyOrder, orderId: 'CG1005' }
  // The three orders add up to 80, but cutting and sewing concern the same 40 pieces.
  expect(await api.productionOrderListSum(asked)).toEqual({ total: 40, totalCut: 40 })

  // This leaves the second bundle without an order, which is why its receipt is refused at the
  // end.
  await cancelOrder({ outBatchId: other.outBatchId, reason: '' })
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: first.id, number: 20 }]) })
  const [{ flowId }] = await api.handoverFlowCarFlow({ productionOrderId: one.id })
  const [bundle] = await api.carDistributeDetail({ flowId, productionOrderId: one.id })
  expect(bundle).toMatchObject({ id: first.id, takeNum: 20 })
  // The ticket belongs to the cutting order, but its steps are those of the order that sews it,
  // the same as when work is given out.
  expect((await feiDetail({ num: first.num })).steps.map(({ name }) => name)).toEqual(
    bundle.step.map(({ name }) => name),
  )
  // The first bundle has been received by now, so this order can't be revoked as the other one
  // was.
  await expect(cancelOrder({ outBatchId: one.outBatchId, reason: '' })).rejects.toBe('已接收裁片，不能撤单')
  await expect(api.handoverCarReceive({ feis: JSON.stringify([{ id: second.id, number: 20 }]) })).rejects.toContain(
    '还没有外发',
  )
})

test('a workshop that was put out before its pieces were cut gets them, and has nothing to deliver until then', async () => {
  const sewing = give('1,2', 1, 40)
  // The order is for 40, but nothing has been cut, so there is nothing to deliver.
  expect(await api.getSku({ productionOrder: sewing.id })).toMatchObject([{ tailFinishQuantity: 0 }])
  const bundles = await cutFor(give('0', 1, 40))
  await handOver(...bundles)
  // The sewing order is older than the cutting order, and still both bundles of 20 arrive there.
  await api.handoverCarReceive({ feis: JSON.stringify(bundles.map(({ id }) => ({ id, number: 20 }))) })
  expect(await api.handoverFlowCarFlow({ productionOrderId: sewing.id })).toMatchObject([{ quantity: 40 }])
})

test.each([
  ['has all its pieces is asked to finish, whatever else is cut', 20],
  ['waits for pieces that are never cut is asked to finish once that is known', 30],
])('a workshop that %s', async (_name, ordered) => {
  // Only 20 pieces are cut in both cases: enough for an order of 20, while one of 30 lacks 10.
  const cutting = give('0', 1, 20)
  const [{ id: refId }] = await cutFor(cutting, [20])
  const { id } = give('1,2', 1, ordered)
  // Another cutting order for the same SKU, never cut. While it is open, the missing pieces could
  // still come from it.
  const other = give('0', 1, 20)
  await handOver({ id: refId, quantity: 20 })
  await api.bedConfirm({ id: cutting.id, bedFinishNumber: 20, outBatchId: '', bedCutter: '', feiSteps: '' })
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: refId, number: 20 }]) })
  const { flowId } = handoverOf(refId)!
  const isAsked = () => openTurns({ subject: '车间做完' }, id).length > 0
  // Each workshop step is done in full, one after the other. The check at the start of each round
  // shows that finishing isn't asked for while a step remains.
  for (const { id: stepId } of orderStepsOf(id, 1)) {
    expect(isAsked()).toBe(false)
    // Added straight to the records as given out and received, so that the worker only has to
    // register it.
    const share = {
      type: 1,
      stepId,
      flowId,
      refId,
      userId: worker,
      distributQuantity: 20,
      receiveQuantity: 20,
    } as const
    const { id: feiStepId } = feiSteps.add({ ...share, finished: false, createTime: '' })
    as(worker)
    await registerFel({ feiStepId, qualifiedQuantity: 20, inferiorQuantity: 0, reworkQuantity: 0 })
    await registerFinish({ feiStepId })
  }
  // With 20 ordered, all pieces are there and done. With 30, 10 may still come, so nobody is asked
  // yet.
  expect(isAsked()).toBe(ordered === 20)
  as(administrator)
  // Completing the uncut order settles that no more pieces will come, and the order of 30 is asked
  // to finish with its 20.
  await completeOutBatchOrder({ ids: other.outBatchId })
  expect(isAsked()).toBe(true)
})

test('a bundle goes where most is missing, and a factory that has got another one delivers that', async () => {
  // Bundles of 12 and 8 for two orders of 10, so neither bundle fits exactly.
  const bundles = await cutFor(give('0', 1, 20), [12, 8])
  const [workshop, outside] = [give('1,2', 1, 10), give('1,2', 2, 10)]
  await handOver(...bundles)
  // The workshop's order gets the 12 and lacks nothing more, so the 8 go to the factory, which
  // still lacks 10.
  expect(openTurns(toDeliver, outside.id)[0].content1).toMatch('未交8件')
  expect(await left(outside)).toBe(8)
  as(factory)
  // The factory delivers 10 although only 8 were meant for it, so 2 must have come from the larger
  // bundle.
  await deliver(outside, 10)

  as(administrator)
  const receive = (number: number) => api.handoverCarReceive({ feis: JSON.stringify([{ id: bundles[0].id, number }]) })
  // Of 20 pieces cut the factory has delivered 10, which leaves 10 for the workshop. Receiving the
  // whole bundle of 12 would count 2 pieces twice.
  await expect(receive(12)).rejects.toBe('JY2031-C米白S有2件已由加工厂交货，请核对接收数量')
  await receive(10)
  expect(await api.handoverFlowCarFlow({ productionOrderId: workshop.id })).toMatchObject([{ quantity: 10 }])
})

test('the cutter has his pieces in hand until the sewer has them, and nobody counts them twice', async () => {
  const [cutter, sewer] = [1, 2]
  const inHand = async (factoryId: number) => {
    const rows = await factoryStatisticsDetail({ factoryId })
    const work = rows.find(({ categoryNum }) => categoryNum === 'JY2031-C')
    // Gives the quantity in hand and what of it is undelivered, or undefined if the factory has no
    // row for this style.
    return work && [work.handQuantity, undeliveredOf(work).quantity]
  }
  const toCome = async ({ outBatchId }: ReturnType<typeof give>) => {
    const asked = { ...sentFollowUp({ ...anyFollowedBatch, orderId: 'CG1005' }, 0), currentPage: 1, pageSize: 9 }
    const { data } = await completedPersonlOrderList(asked)
    return piecesToCome(data.find(({ id }) => id === outBatchId)!)
  }
  // The cutter has other work of this style already, so his figures are compared with these.
  const before = (await inHand(cutter))!
  const cutting = give('0', cutter, 40)
  const bundles = await cutFor(cutting)
  const sewing = give('1,2', sewer, 40)
  expect(await inHand(cutter)).toEqual(before.map((pieces) => pieces + 40))
  await handOver(...bundles)
  // Once the bundles are handed over, the cutter's undelivered pieces fall back to the old figure,
  // while the quantity in hand keeps the 40.
  expect(await inHand(cutter)).toEqual([before[0] + 40, before[1]])
  expect(await inHand(sewer)).toEqual([40, 40])
  // Of the two batches only the sewing one still has pieces to come, so the 40 are expected once.
  expect([await toCome(cutting), await toCome(sewing)]).toEqual([0, 40])
})

test('an order that is revoked leaves nobody a to-do', async () => {
  const bundles = await cutFor(give('0', 1, 20))
  const wrong = give('1,2', 1, 20)
  await handOver(bundles[0])
  // Makes sure that there was a to-do at all. Without this the last check would pass even if none
  // had ever been given.
  expect(openTurns(stations.bundlesToCome, wrong.id)).not.toEqual([])
  await cancelOrder({ outBatchId: wrong.outBatchId, reason: '' })
  expect(openTurns(stations.bundlesToCome, wrong.id)).toEqual([])
})

test('what was cut for the wrong factory goes to the right one as soon as the mistake is completed', async () => {
  const bundles = await cutFor(give('0', 1, 40))
  const [wrong, right] = [give('1,2', 3, 40), give('1,2', 2, 40)]
  await handOver(...bundles)
  // The wrong order was put out first and takes all 40, so the right one has nothing to deliver.
  expect(await left(right)).toBe(0)
  await completeOutBatchOrder({ ids: wrong.outBatchId })
  // A completed order no longer claims pieces, and the same 40 pass to the right factory without
  // being handed over again.
  expect(await left(right)).toBe(40)
  // The completion is taken back and the order revoked at once. The pieces have to stay with the
  // right factory after both.
  await cancelCompleteOutBatchOrder({ ids: wrong.outBatchId })
  await cancelOrder({ outBatchId: wrong.outBatchId, reason: '' })
  expect(await left(right)).toBe(40)
})
