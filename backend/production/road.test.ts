/*
 * Follows the pieces of one purchase order through the API, from putting out over cutting,
 * bundles, handovers, sewing and tail to delivery, and checks that pages agree on the counts and
 * that the right people have open to-dos. Each test starts from fresh records with a purchase
 * order of its own, whose id is shared through `purchase`, so the helpers work only inside a test.
 * Orders are built, sent and cut by small helpers; where the way there doesn't matter, work is
 * written straight into the records. Who is signed in carries over from call to call until `as`
 * changes it.
 */
import { beforeEach, expect, test } from 'vitest'
import { felStepReceive, registerFel, registerFinish } from '@/api/production/feiApi'
import * as outBatchApi from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { personalRegisterStatistics } from '@/api/production/productionOrderApi'
import { anyFollowedBatch, sentFollowUp } from '@/domain/production/followUp/filter'
import { anyOrder } from '@/domain/production/order'
import type { SentOrder } from '@/domain/production/puttingOut/puttingOut'
import { as } from '../../tests/member'
import '../all'
import { openTurns } from '../approvals/next'
import { toDos } from '../approvals/toDos'
import { booked } from '../deliveries/deliveries'
import { memberIds } from '../people/accounts'
import { startAfresh } from '../records'
import { styleSteps } from '../styles/steps/styleSteps'
import { day } from '../time'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { tickets } from './cutting/tickets'
import { orderLinesOf } from './orders/orderLines'
import { ordersOfBatch, type Order } from './orders/orders'
import { orderStepsOf } from './orders/orderSteps'
import { work } from './pieceWork/deliveredWork'
import { feiSteps } from './pieceWork/feiSteps'
import { handoverOf } from './pieceWork/handovers'
import { registers } from './pieceWork/registers'

const { administrator, worker, factory, cutter, finisher, foreman } = memberIds
/** T-shirts in white S, of a purchase order that nobody else puts out. */
const [number, style, skuId, pieces] = ['CG9001', 1, 1, 40]
let purchase: number

beforeEach(() => {
  // The reset has to come first, since the purchase order and its line are added to the fresh
  // records. Both are copies of existing ones, with only the fields replaced that matter here.
  startAfresh()
  purchase = purchaseOrders.add({ ...purchaseOrders.get(5), orderId: number }).id
  const line = purchaseSkus.find((each) => each.skuId === skuId)!
  purchaseSkus.add({ ...line, purchaseOrderId: purchase, quantity: 50 })
  as(administrator)
})

/**
 * A function and not a constant, because `purchase` gets its value only before each test. By
 * default the order goes to the own workshop with stages 0, 1 and 2 and all steps of the style
 * that belong to them; `more` is spread last and replaces whole fields.
 */
const sent = (more: Partial<SentOrder> = {}): SentOrder => ({
  purchaseOrderId: purchase,
  tenantId: 1,
  selfMerchandiser: 11,
  deliveryDate: day(10),
  memo: '',
  wages: 6,
  productionType: '0,1,2',
  categoryStepIds: styleSteps
    .all(({ categoryId, type }) => categoryId === style && type < 3)
    .map(({ id }) => id)
    .join(','),
  colorPirce: [{ color: '米白', price: 6 }],
  skuInfo: [{ skuId, skuNum: pieces }],
  ...more,
})

/**
 * Sends a list with a single order and gives back the id of the new batch, not that of the order;
 * `ordersOfBatch` leads from one to the other.
 */
const putOut = async (order: SentOrder) =>
  (
    await api.productionOrderAddBatchNew({
      jsonStr: JSON.stringify([order]),
      wages: 6,
      endDate: day(12),
      isExamine: 1,
      notUsedStep: '',
    })
  ).data

const everything = { currentPage: 1, pageSize: 50 }

/** The same pieces as every page tells them that knows the order. */
async function counts(outBatchId: number) {
  // Each number comes from a different call, so a page that counts in its own way shows up as
  // unequal entries. Before cutting there is no bundle and no handover, hence the fallbacks to 0.
  const [sku] = (await api.getDistributingSku({ purchaseOrderId: purchase })).filter((each) => each.skuId === skuId)
  const [order] = (await api.orderList({ ...anyOrder, ...everything, orderId: number })).data
  const [batch] = (await outBatchApi.outBatchSkuList({ outBatchId })) ?? []
  const [bundle] = (await api.searchEditFeiDetail({ productionOrder: order.id })) ?? []
  const flows = await api.handoverFlowCarFlow({ productionOrderId: order.id })
  return {
    putOut: [sku.orderedNum, order.totalOrder],
    cut: [order.cuttingBedNum, batch.cutNum, bundle?.totalQuantity ?? 0],
    missing: order.osQty,
    inWorkshop: flows.reduce((sum, { quantity }) => sum + quantity, 0),
  }
}

test('what is put out, cut, handed over and sewn is one number on every page', async () => {
  const outBatchId = await putOut(sent())
  expect(await counts(outBatchId)).toEqual({ putOut: [40, 40], cut: [0, 0, 0], missing: 40, inWorkshop: 0 })

  const [{ id }] = (await api.orderList({ ...anyOrder, ...everything, orderId: number })).data
  await api.outBatchUpdateCutInfo({ id: outBatchId, cutBreadth: 1.5, useRate: 85, markerLength: 5, usage: 0.8 })
  // 38 of the 40 pieces are cut, which leaves 40 - 38 = 2 missing.
  await api.felSave({ feis: JSON.stringify([{ productionOrder: id, skuId, number: 1, quantity: 38 }]) })
  await api.saveFei({ productionOrder: id })
  expect(await counts(outBatchId)).toMatchObject({ cut: [38, 38, 38], missing: 2 })

  const ticket = tickets.find(({ orderId }) => orderId === id)!
  await api.handoverCutAdd({ handover: JSON.stringify([{ detail: [{ refId: ticket.id, number: 38 }] }]) })
  // The to-do must still be open, so receiving the bundle makes this false although the entry may
  // remain.
  const isTold = () => !!toDos.find(({ refId, title, status }) => refId === id && title === '有裁片待接收' && !status)
  expect(isTold()).toBe(true)
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: ticket.id, number: 38 }]) })
  expect(isTold()).toBe(false)
  expect(await counts(outBatchId)).toMatchObject({ inWorkshop: 38 })

  const { step, feiDetail } = (await api.carBatchDistributeDetail({ productionOrderId: id, userId: worker }))!
  const [{ flowId, takeNum }] = feiDetail
  // One share for each sewing step, each with all pieces of the bundle. `productionOrder` carries
  // the id of the handover flow here, not that of the order.
  const shares = step.map((each) => ({
    productionStepId: each.id,
    productionOrder: flowId,
    feiId: ticket.id,
    registerUser: worker,
    type: 1,
    distributQuantity: takeNum,
  }))
  const distribute = () => api.carBatchDistributeStep({ feiSteps: JSON.stringify([shares]) })
  await distribute()
  const waiting = (person: number) =>
    toDos.all(({ refId, toUserId, status }) => refId === id && toUserId === person && !status).map(({ title }) => title)
  expect(waiting(worker)).toEqual(['有新的工序分配给您'])
  // The ids of the shares are taken from the records. Deleting the shares must also take back the
  // worker's to-do, and giving them out a second time must work.
  const given = feiSteps.all(({ refId, type }) => refId === ticket.id && type === 1).map((share) => share.id)
  await api.carDelete({ ids: given.join() })
  expect(waiting(worker)).toEqual([])
  await distribute()
  as(worker)
  // The worker can have tasks from other orders as well, so only those of this purchase order are
  // kept.
  const own = (await api.mobileCarTask({ status: 2, categoryNum: '', ...everything })).data.filter(
    ({ orderId }) => orderId === number,
  )
  for (const { feiStepId } of own) {
    await felStepReceive({ id: feiStepId, receiveQuantity: 38 })
    await registerFel({ feiStepId, qualifiedQuantity: 38, inferiorQuantity: 0, reworkQuantity: 0 })
    // Checked on every round, the last included: even when all steps are done, the foreman isn't
    // asked to finish while cutting is open and more bundles could come.
    expect(waiting(foreman)).toEqual([])
    await registerFinish({ feiStepId })
  }
  expect([waiting(worker), waiting(foreman)], 'more may be cut').toEqual([[], []])
  expect(own).toHaveLength(step.length)
  expect(registers.all(({ feiStepId }) => own.some((each) => each.feiStepId === feiStepId))).toHaveLength(step.length)

  as(administrator)
  // Cutting is closed with 38 instead of 40. From then on nothing more can arrive, so the sewing
  // counts as complete and the foreman is told.
  await api.bedConfirm({ id, bedFinishNumber: 38, outBatchId: '', bedCutter: '', feiSteps: '' })
  expect(waiting(foreman)).toEqual(['车间工序已做完，请交货并完工'])
  const [finished] = await api.productionOrderSkuList({ productionOrderId: id })
  expect(finished).toMatchObject({ number: 38 })
  await api.carConfirm({ id, outBatchId, finish: JSON.stringify([{ id: finished.id, carFinishQuantity: 38 }]) })
  expect(waiting(foreman)).toEqual([])
  as(foreman)
  // Reopening the stage must bring the to-do back, since the work behind it is still done.
  await api.carCancelFinish({ id })
  expect(waiting(foreman)).toEqual(['车间工序已做完，请交货并完工'])
  as(administrator)
  await expect(outBatchApi.cancelOrder({ outBatchId, reason: '' })).rejects.toBe('已裁货，不能撤单')
})

/** One bundle. */
async function cut({ id: productionOrder, outBatchId }: Order) {
  // Cuts 38 pieces of the first SKU, whatever the order asks for, and returns the bundle's ticket.
  // Its id is the `refId` that handovers need. Cutting is not closed here; tests that need that
  // call `bedConfirm` themselves.
  await api.outBatchUpdateCutInfo({ id: outBatchId, cutBreadth: 1.5, useRate: 85, markerLength: 5, usage: 0.8 })
  await api.felSave({ feis: JSON.stringify([{ productionOrder, skuId, number: 1, quantity: 38 }]) })
  await api.saveFei({ productionOrder })
  return tickets.find(({ orderId }) => orderId === productionOrder)!
}

test('whoever makes an order hears of it until it is revoked or cut, then its merchandiser', async () => {
  const waiting = (id: number) =>
    toDos
      .all(({ refId, title, status }) => refId === id && title.includes('工') && !status)
      .map(({ toUserId }) => toUserId)
  // Tenant 2 is a factory, so the factory's member hears of the order. Others may hear too, which
  // is why the list only has to contain him.
  const outBatchId = await putOut(sent({ tenantId: 2 }))
  const [{ id }] = ordersOfBatch(outBatchId)
  expect(waiting(id)).toContain(factory)
  await outBatchApi.cancelOrder({ outBatchId, reason: '' })
  expect(waiting(id)).toEqual([])

  const [own] = ordersOfBatch(await putOut(sent()))
  expect(waiting(own.id)).toContain(cutter)
  await cut(own)
  await api.bedConfirm({ id: own.id, bedFinishNumber: 38, outBatchId: '', bedCutter: '', feiSteps: '' })
  // Here the list must match exactly: once cutting is closed, the cutter is gone from it and the
  // merchandiser alone remains.
  expect(waiting(own.id)).toEqual([own.merchandiserId])
})

test('nobody sews more than is cut, every page tells what was cut, and a mistake leaves the bundles to others', async () => {
  const line = purchaseSkus.find(({ purchaseOrderId }) => purchaseOrderId === purchase)!
  const [, other] = [line, purchaseSkus.add({ ...line, skuId: 2 })].map((each) => each.skuId)
  // The price of 1 keeps several orders for the same colour well below the style's total of 6, so
  // that no refusal comes from the wages. Without a second number the order holds only the first
  // SKU.
  const give = (productionType: string, skuNum: number, otherNum: number) => {
    const skuInfo = [{ skuId, skuNum }, ...(otherNum ? [{ skuId: other, skuNum: otherNum }] : [])]
    return putOut(sent({ productionType, skuInfo, colorPirce: [{ color: '米白', price: 1 }] }))
  }
  const [cutting] = ordersOfBatch(await give('0', 38, 10))
  const unsewn = async () =>
    (await api.getDistributingSku({ purchaseOrderId: purchase })).map(({ unsewnNum }) => unsewnNum)
  // Nothing is cut yet, so what can be sewn is what has been put out for cutting.
  expect(await unsewn()).toEqual([38, 10])
  // 50 against 38 and 12 against 10: both sizes are over, and one refusal names them both.
  await expect(give('1,2', 50, 12)).rejects.toMatch(/JY2031-C米白S最多38件，JY2031-C米白M最多10件/)
  const outBatchId = await give('1,2', 38, 10)
  expect(await unsewn()).toEqual([0, 0])
  const { id: refId } = await cut(cutting)
  await api.handoverCutAdd({ handover: JSON.stringify([{ detail: [{ refId, number: 38 }] }]) })

  // Puts numbers from two lists side by side: what was cut according to the batch and to the
  // order, what is still to be delivered, and what this batch cut itself. The last stays 0,
  // because another order does the cutting.
  const told = async () => {
    const asked = { ...sentFollowUp({ ...anyFollowedBatch, orderId: number }, 0), ...everything }
    const batch = (await outBatchApi.completedPersonlOrderList(asked)).data.find(({ id }) => id === outBatchId)!
    const order = (await api.orderList({ ...anyOrder, ...everything, orderId: number })).data.find(
      (each) => each.outBatchId === outBatchId,
    )!
    return [batch.cutNum, order.outCutNum, batch.undeliveredNumber, batch.ownCutNum]
  }
  // 38 of the first size and 10 of the second are still expected, together 48. After cutting is
  // closed, the 10 that were never cut no longer count and 38 remain.
  expect(await told()).toEqual([38, 38, 48, 0])
  await api.bedConfirm({ id: cutting.id, bedFinishNumber: 38, outBatchId: '', bedCutter: '', feiSteps: '' })
  expect(await told(), 'the other size was never cut').toEqual([38, 38, 38, 0])

  // The sewing order can be revoked because its bundle was handed over but not received. Its
  // pieces become free again: 30 of 38 are given anew, which leaves 8, while the second size has
  // nothing cut and stays at 0.
  await outBatchApi.cancelOrder({ outBatchId, reason: '' })
  await give('1,2', 30, 0)
  expect(await unsewn()).toEqual([8, 0])
})

/** Some stages of the same pieces, put out to the own workshop. */
const give = async (productionType: string, skuNum = pieces) =>
  ordersOfBatch(
    await putOut(sent({ productionType, colorPirce: [{ color: '米白', price: 1 }], skuInfo: [{ skuId, skuNum }] })),
  )[0]

test('the workshop hears of an order until it begins, and who delivers it once it is finished', async () => {
  // Cutting and sewing are separate orders here, so the to-dos under test belong to `sewing`,
  // while the bundle comes from `cutting`.
  const [cutting, sewing] = [await give('0'), await give('1')]
  const waiting = (userId: number) =>
    toDos
      .all(({ refId, toUserId, status }) => refId === sewing.id && toUserId === userId && !status)
      .map(({ title }) => title)
  expect(waiting(foreman)).toEqual(['有新的加工单'])
  const { id: refId } = await cut(cutting)
  await api.handoverCutAdd({ handover: JSON.stringify([{ detail: [{ refId, number: 38 }] }]) })
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: refId, number: 38 }]) })
  expect(waiting(foreman)).toEqual([])

  const [{ flowId }] = await api.handoverFlowCarFlow({ productionOrderId: sewing.id })
  // Only the last sewing step is given and worked, and straight in the records, which is enough
  // here for the stage to be confirmed with 38.
  const { id: stepId } = orderStepsOf(sewing.id, 1).at(-1)!
  const share = { type: 1, stepId, flowId, refId, userId: worker, distributQuantity: 38, receiveQuantity: 0 } as const
  work(feiSteps.add({ ...share, finished: false, createTime: '' }), { quantity: 38 })
  const [{ id }] = await api.productionOrderSkuList({ productionOrderId: sewing.id })
  const finish = JSON.stringify([{ id, carFinishQuantity: 38 }])
  await api.carConfirm({ id: sewing.id, outBatchId: sewing.outBatchId, finish })
  expect(waiting(finisher)).toEqual(['加工单已完工，请预约交货'])
  as(finisher)
  // All pieces count as qualified. Deliveries of 30 and 8 make up the 38 that were sewn, so the
  // to-do stays open after the first and closes with the second.
  const deliver = (quantity: number) => {
    const line = { productionOrderId: sewing.id, skuId, quantity, qualifiedQuantity: quantity, inferiorQuantity: 0 }
    const deliveryTime = `${day(1)} 09:00:00`
    return api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime, deliveryType: 0 })
  }
  await deliver(30)
  expect(waiting(finisher)).toEqual(['加工单已完工，请预约交货'])
  await deliver(8)
  expect(waiting(finisher)).toEqual([])
  as(administrator)
  // The delivery taken back must be that of 8 pieces, because another 8 are enough to close the
  // to-do again.
  await api.factoryReturn({ flowId: String(booked()[0].id) })
  expect(waiting(finisher)).toEqual(['加工单已完工，请预约交货'])
  await deliver(8)
  expect(waiting(finisher)).toEqual([])
  await api.deliveryReturn({ ids: booked()[0].id })
  expect(waiting(finisher)).toEqual(['加工单已完工，请预约交货'])
  // Ending the delivery closes the to-do for good, although 8 pieces are not booked at this point.
  await api.productionDeliveryFinish({ ids: sewing.id })
  expect(waiting(finisher)).toEqual([])
})

test('what is sewn is delivered; once somebody gets its tail it is handed over to him, finished or not', async () => {
  const [cutting, sewing] = [await give('0'), await give('1')]
  const { id, outBatchId } = sewing
  const waiting = (userId: number) =>
    toDos.all(({ refId, toUserId, status }) => refId === id && toUserId === userId && !status).map(({ title }) => title)
  const { id: refId } = await cut(cutting)
  await api.handoverCutAdd({ handover: JSON.stringify([{ detail: [{ refId, number: 38 }] }]) })
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: refId, number: 38 }]) })
  const { flowId } = handoverOf(refId)!
  // Every sewing step gets a share and is worked in full, so that nothing but the open cutting
  // keeps the stage from being complete.
  for (const { id: stepId } of orderStepsOf(id, 1)) {
    const share = { type: 1, stepId, flowId, refId, userId: worker, distributQuantity: 38, receiveQuantity: 0 } as const
    work(feiSteps.add({ ...share, finished: false, createTime: '' }), { quantity: 38 }, true)
  }
  await api.bedConfirm({ id: cutting.id, bedFinishNumber: 38, outBatchId: '', bedCutter: '', feiSteps: '' })
  // The title asks only to finish, not to hand over, because nobody has been given the tail yet.
  expect(waiting(foreman)).toEqual(['车间工序已做完，请完工'])

  const handover = JSON.stringify([{ type: 1, businessType: 0, refId: skuId, number: 38 }])
  // Kept as a function because the same handover is tried twice: it is refused while there is no
  // tail order and accepted once there is one.
  const handOver = () => api.handoverAdd({ handover, productionOrderId: id, outBatchId, purchaseOrderId: purchase })
  expect(await api.carSkuList({ productionOrderId: id })).toEqual([])
  await expect(handOver()).rejects.toMatch('没有外发尾部')
  const [line] = await api.productionOrderSkuList({ productionOrderId: id })
  await api.carConfirm({ id, outBatchId, finish: JSON.stringify([{ id: line.id, carFinishQuantity: 38 }]) })
  expect([waiting(foreman), waiting(finisher)]).toEqual([[], ['加工单已完工，请预约交货']])

  const finishing = await give('2', 38)
  // Putting out the tail turns the matter round, even after the stage was finished: the foreman
  // has to hand the pieces over, and the finisher is no longer asked to deliver them.
  expect([waiting(foreman), waiting(finisher)]).toEqual([['车间工序已做完，请交货并完工'], []])
  await handOver()
  expect(await api.tailSkuReceiveList({ outBatchId: finishing.outBatchId })).toMatchObject([
    { detail: [{ number: 38 }] },
  ])
  await outBatchApi.cancelOrder({ outBatchId: finishing.outBatchId, reason: '' })
  // With the tail order revoked, the 38 pieces count as finished at the sewing order again.
  expect(await api.getSku({ productionOrder: id }), 'nobody has the tail any more').toMatchObject([
    { tailFinishQuantity: 38 },
  ])
})

test('who receives hears what he can still receive, and nothing once a receipt is put right', async () => {
  const [order] = ordersOfBatch(await putOut(sent()))
  // Keeps only the last part of the text, after the final comma, which tells the number of pieces.
  const waiting = (userId: number) =>
    toDos
      .all(({ refId, toUserId, status }) => refId === order.id && toUserId === userId && !status)
      .filter(({ title }) => title.includes('待接收'))
      .map(({ content1 }) => content1!.split('，').at(-1))
  const { id: refId } = await cut(order)
  await api.handoverCutAdd({ handover: JSON.stringify([{ detail: [{ refId, number: 38 }] }]) })
  expect(waiting(foreman)).toEqual(['38件'])
  await api.handoverCarReceive({ feis: JSON.stringify([{ id: refId, number: 30 }]) })
  // The bundle counts as received with 30 of its 38 pieces; the foreman isn't asked for the other
  // 8.
  expect(waiting(foreman)).toEqual([])

  const owners = { productionOrderId: order.id, outBatchId: order.outBatchId, purchaseOrderId: purchase }
  const move = (line: object) => api.handoverAdd({ ...owners, handover: JSON.stringify([{ refId: skuId, ...line }]) })
  await move({ type: 1, businessType: 0, number: 30 })
  const [{ flowId: receiveFlowId, detail }] = await api.tailSkuReceiveList({ outBatchId: order.outBatchId })
  // 30 pieces were handed to the tail and 20 are received, so 10 are still waiting.
  await move({ type: 2, businessType: 1, number: 20, receiveFlowId })
  expect(waiting(administrator)).toEqual(['10件'])
  // The number replaces the received quantity and isn't added to it: 30 leaves nothing to wait
  // for, and 25 leaves 30 - 25 = 5.
  const correct = (number: number) => api.updateCarAndTailReceive({ handoverId: detail[0].id, number })
  await correct(30)
  expect(waiting(administrator)).toEqual([])
  await correct(25)
  expect(waiting(administrator)).toEqual(['5件'])
})

test('what comes to a finished stage opens it again, and only who has got everything is asked to end his stage', async () => {
  const [order] = ordersOfBatch(await putOut(sent()))
  const { id, outBatchId } = order
  // Joins each title with the number of pieces from its text, if there is one, so that a to-do
  // with an outdated count fails the comparison.
  const waiting = () =>
    toDos
      .all(({ refId, toUserId, status }) => refId === id && toUserId === foreman && !status)
      .map(({ title, content1 }) => title + (/\d+件/.exec(content1!) ?? ''))
  // The SKU is the usual reference. Lines for a bundle bring their own `refId`, which wins because
  // the line is spread last.
  const handOver = (line: object) =>
    api.handoverAdd({
      productionOrderId: id,
      outBatchId,
      purchaseOrderId: purchase,
      handover: JSON.stringify([{ refId: skuId, ...line }]),
    })
  // Gives and works every step of a stage directly in the records, because only complete stages
  // lead to the to-dos checked here.
  const workAll = (type: 1 | 2, flowId: number, refId: number, quantity: number) =>
    orderStepsOf(id, type).forEach(({ id: stepId }) => {
      const share = { type, stepId, flowId, refId, userId: worker, distributQuantity: quantity, receiveQuantity: 0 }
      work(feiSteps.add({ ...share, finished: false, createTime: '' }), { quantity }, true)
    })
  // Tail pieces are received and worked in one go. The flow is looked up anew on each call, since
  // a later handover may have changed the list.
  const receive = async (quantity: number) => {
    const [{ flowId: receiveFlowId }] = await api.tailSkuReceiveList({ outBatchId })
    await handOver({ type: 2, businessType: 1, number: quantity, receiveFlowId })
    workAll(2, receiveFlowId, skuId, quantity)
  }
  const toDeliver = () => openTurns({ subject: '预约交货' }, id)[0]?.content1?.match(/\d+件/)?.[0]
  const [line] = orderLinesOf(id)
  // Carries the quantity for both stages, so the same text serves `carConfirm` and `tailConfirm`.
  const finish = (quantity: number) =>
    JSON.stringify([{ id: line.id, carFinishQuantity: quantity, tailFinishQuantity: quantity }])

  const { id: refId } = await cut(order)
  await handOver({ refId, type: 0, businessType: 0, number: 38 })
  await handOver({ refId, type: 1, businessType: 1, number: 38 })
  workAll(1, handoverOf(refId)!.flowId, refId, 38)
  await api.bedConfirm({ id, bedFinishNumber: 38, outBatchId: '', bedCutter: '', feiSteps: '' })
  await handOver({ type: 1, businessType: 0, number: 30 })
  await receive(30)
  await api.tailConfirm({ id, outBatchId, finish: finish(30) })
  // Only 30 of 38 pieces have gone to the tail. The tail may be closed with them and they can be
  // delivered, but the foreman still has his stage to end.
  expect(waiting()).toEqual(['车间工序已做完，请交货并完工'])
  expect(toDeliver()).toBe('30件')
  await api.productionDeliveryFinish({ ids: String(id) })
  expect(toDeliver()).toBeUndefined()

  await handOver({ type: 1, businessType: 0, number: 8 })
  // `order` is the stored record and shows the change without being fetched again. The 8 pieces
  // that arrive have reopened the tail, so only cutting is still finished.
  expect(order.finished).toEqual([0])
  expect(waiting()).toEqual(['有Sku待接收8件', '车间工序已做完，请交货并完工'])
  await api.carConfirm({ id, outBatchId, finish: finish(38) })
  // With the workshop confirmed, only the receipt of the 8 pieces is left to ask for.
  expect(waiting()).toEqual(['有Sku待接收8件'])
  await receive(8)
  await api.carCancelFinish({ id })
  // All 38 pieces are at the tail and done, but with the workshop open again only the workshop is
  // asked to finish. The tail's turn comes when the workshop is closed.
  expect(waiting()).toEqual(['车间工序已做完，请交货并完工'])
  await api.carConfirm({ id, outBatchId, finish: finish(38) })
  expect(waiting()).toEqual(['尾部工序已做完，请完工'])
  await api.tailConfirm({ id, outBatchId, finish: finish(38) })
  expect(toDeliver()).toBe('38件')
  await api.tailCancelFinish({ id })
  expect(toDeliver(), 'they are there, whatever still comes').toBe('38件')
})

// Each row holds the name of the case, the fields that spoil a valid order, and the exact refusal.
// The first goes over the style's wages with 7 against 6; the second sends a fraction where whole
// pieces are needed.
test.each([
  [
    'more than the style costs',
    { colorPirce: [{ color: '米白', price: 7 }] },
    '米白外发工价之和【7】，不能大于总工价【6】',
  ],
  ['pieces that are no number', { skuInfo: [{ skuId, skuNum: '1.5' }] }, '请填写外发数量'],
  ['a SKU of another style', { skuInfo: [{ skuId: 9, skuNum: 5 }] }, '采购单没有该SKU'],
  [
    'an order that is no longer made',
    { purchaseOrderId: 7, skuInfo: [{ skuId: 12, skuNum: 5 }], colorPirce: [] },
    '采购单已作废，不能外发',
  ],
])('%s is not put out', async (_name, more, refusal) => {
  await expect(putOut(sent(more))).rejects.toBe(refusal)
  // A refusal must leave nothing behind, so no SKU of the purchase order may show a piece as put
  // out.
  expect((await api.getDistributingSku({ purchaseOrderId: purchase })).every(({ orderedNum }) => !orderedNum)).toBe(
    true,
  )
})

test('the tail of what a factory sews is done on its deliveries, not put out to the own workshop', async () => {
  // 3 for the factory and 3 for the tail make just 6, the style's total, so the refusal can only
  // be about who does the tail.
  const colorPirce = [{ color: '米白', price: 3 }]
  await putOut(sent({ tenantId: 2, productionType: '0,1', colorPirce }))
  const tail = putOut(sent({ productionType: '2', colorPirce }))
  await expect(tail).rejects.toBe('加工厂车间做的货，交货后自动转收尾，请不要把尾部分配给本厂')
})

// A row reads: who gets which stages first, then who asks for which. Number 1 is the own workshop
// and the others are factories; the rows try both orders of events.
test.each([
  [3, '0', 1, '1,2'],
  [1, '1,2', 3, '0'],
])(
  'what a factory cuts is not sewn by the own workshop, whichever is put out first',
  async (one, first, other, then) => {
    const give = (tenantId: number, productionType: string) =>
      putOut(sent({ tenantId, productionType, colorPirce: [{ color: '米白', price: 1 }] }))
    await give(one, first)
    await expect(give(other, then)).rejects.toMatch('加工厂裁的货没有菲票，本厂车间不能接收')
    // The same stages go through with the partner changed: what factory 3 has cut may be sewn by
    // factory 2, and what the own workshop sews may be cut by itself.
    await give(other === 1 ? 2 : 1, then)
  },
)

test('a putting-out that nobody has begun can be taken back', async () => {
  const outBatchId = await putOut(sent())
  await outBatchApi.cancelOrder({ outBatchId, reason: '数量有误' })
  // The order disappears from the list, and its SKU stays in the purchase order with 0 put out,
  // ready to be given again.
  expect((await api.orderList({ ...anyOrder, ...everything, orderId: number })).data).toEqual([])
  expect(await api.getDistributingSku({ purchaseOrderId: purchase })).toContainEqual(
    expect.objectContaining({ skuId, orderedNum: 0 }),
  )
})

test('a factory finds the crafts that it has still to do, and their pieces in the sum', async () => {
  await putOut(sent({ tenantId: 2, productionType: '3', categoryStepInfo: [] }))
  as(factory)
  const { data } = await api.orderList({ ...anyOrder, ...everything })
  expect(data[0]).toMatchObject({ orderId: number, tagName: '工艺中', progress: 0 })
  const totals = await api.productionOrderListSum({ ...anyOrder, ...everything })
  // The sum covers all orders that the factory sees, so it equals the list only while they fit on
  // one page of 50.
  expect(totals?.total).toBe(data.reduce((sum, { totalOrder }) => sum + totalOrder, 0))
})

test('statistics and lists of work tell the same pieces', async () => {
  as(worker)
  const query = { startTime: '', endTime: '', userId: '', stepName: '合肩缝', classId: '' }
  const { data, total } = await personalRegisterStatistics({ ...query, ...everything })
  // The statistics are asked for one step by name, but these shares are not filtered by step. The
  // comparison holds only while all sewing shares of this worker in the starting records belong to
  // that step.
  const own = feiSteps.all(({ type, userId }) => type === 1 && userId === worker).map(({ id }) => id)
  const pieces = registers
    .all(({ feiStepId }) => own.includes(feiStepId))
    .reduce((sum, { quantity }) => sum + quantity, 0)
  // Two totals are in play: `data.total` is the pay, at 0.35 a piece, while the `total` beside
  // `data` counts the rows and must equal the length of the detail.
  expect(data).toMatchObject({ totalQuantity: pieces, total: pieces * 0.35 })
  expect(data.detail).toHaveLength(total!)
})
