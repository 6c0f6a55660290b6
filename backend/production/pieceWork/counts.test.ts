/*
 * Numbers of pieces are followed from the receipt of bundles through the workers' registers to the
 * end of a stage and the delivery. Most tests act through the API, switching with `as` between the
 * one who gives out work and those who do it; the member stays until the next switch. Some put
 * shares or receipts into a special state directly. The expected figures build on the records that
 * startAfresh restores, so a change there shifts them here.
 */
import { beforeEach, expect, test } from 'vitest'
import { carRegisterUpdate, felStepReceive, registerFel, registerFinish } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { tailTaskList } from '@/api/production/productionTaskApi'
import { sumBy } from '@/domain/arithmetic'
import { countsOf } from '@/domain/deliveries/receiving/counting'
import type { DeliverableSku } from '@/domain/deliveries/receiving/deliveryNote'
import { openQuantity } from '@/domain/deliveries/receiving/receipt'
import { nothingFinished } from '@/domain/production/order'
import { anyWorkbenchTask } from '@/domain/production/pieceWork/workerTasks'
import { as } from '../../../tests/member'
import '../../all'
import { booked } from '../../deliveries/deliveries'
import { defects, rework } from '../../deliveries/figures'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { tickets } from '../cutting/tickets'
import { orderLines } from '../orders/orderLines'
import { orderSteps } from '../orders/orderSteps'
import { work } from './deliveredWork'
import { feiSteps } from './feiSteps'
import { handoverLines } from './handovers'

const [boss, worker, tailWorker, accountant] = [1, 2, 13, 18]
/** The T-shirts in white that are being made. SKU 2: 20 pieces handed to the tail, 5 of them received. */
const order = 4
/**
 * These SKU ids also serve as refId of goods in the tail, where bundles are no longer told apart.
 */
const [small, medium] = [1, 2]
const handover = { outBatchId: 1, productionOrderId: order, purchaseOrderId: 1 }

beforeEach(() => {
  startAfresh()
  as(boss)
})

const bundle = (number: number) => tickets.find((ticket) => ticket.orderId === order && ticket.number === number)!
/**
 * A refId may be a ticket or a SKU, so the same number can stand for both. The limit keeps out
 * flow 5, whose goods are SKUs.
 */
const receiptOf = (number: number) =>
  handoverLines.find(({ refId, flowId }) => flowId < 5 && refId === bundle(number).id)!
const stepNamed = (name: string) => orderSteps.find((step) => step.orderId === order && step.name === name)!

const receiveAtTail = (number: number) =>
  api.handoverAdd({
    ...handover,
    handover: JSON.stringify([{ type: 2, businessType: 1, refId: medium, number, receiveFlowId: 5 }]),
  })

/**
 * The list is that of the acting member, so `as` has to come first. It is fetched anew at each
 * call, to show what the last step has changed.
 */
const tailTask = async () => {
  const rows = (
    await tailTaskList({ ...anyWorkbenchTask, finishStatus: '', stepType: 2, currentPage: 1, pageSize: 50 })
  ).data
  return rows.find(({ skuId, stepName }) => skuId === medium && stepName === '剪线头')!
}

test('pieces that arrive later reach the worker who has the step, and reopen it when it was finished', async () => {
  as(worker)
  const { feiStepId } = await tailTask()
  await felStepReceive({ id: feiStepId, receiveQuantity: 5 })
  await registerFel({ feiStepId, qualifiedQuantity: 5, inferiorQuantity: 0, reworkQuantity: 0 })
  await registerFinish({ feiStepId })
  expect(await tailTask()).toMatchObject({ feiStepStatus: 2, registrableQuantity: 0 })

  as(boss)
  // These are the rest of the 20 pieces handed over, after the 5 received before.
  await receiveAtTail(15)
  as(worker)
  // The 5 registered pieces stay counted: of 20 there are 15 left to register, and the finished
  // task is open again.
  expect(await tailTask()).toMatchObject({ feiStepStatus: 0, registrableQuantity: 15 })
})

/** Five pieces. */
const give = (step: number, registerUser: number) =>
  api.tailDistributeStep({
    feiSteps: JSON.stringify([
      { productionOrder: 5, productionStepId: step, feiId: medium, registerUser, type: 2, distributQuantity: 5 },
    ]),
    productionOrder: 5,
    productionStepId: step,
    feiIds: String(medium),
  })

test('a step waits for the one before it, even if nobody has that yet', async () => {
  const [trimming, ironing] = ['剪线头', '整烫'].map(stepNamed)
  // The share is looked up at each use, because the one for trimming is removed and later given
  // out anew with another id.
  const shareAt = ({ id }: typeof trimming) => feiSteps.find(({ stepId, refId }) => stepId === id && refId === medium)!
  feiSteps.remove(shareAt(trimming).id)
  await give(ironing.id, tailWorker)
  const receive = (receiveQuantity: number) => felStepReceive({ id: shareAt(ironing).id, receiveQuantity })
  as(tailWorker)
  // The step before still counts although no share of it exists, so nothing can be received yet.
  await expect(receive(5)).rejects.toBe('接收数量不能大于可接收数(0)')
  as(boss)
  await give(trimming.id, worker)
  // Of the 5 pieces 3 are good. The 2 inferior ones don't go on, which leaves 3 for ironing.
  work(shareAt(trimming), { quantity: 3, inferiorQuantity: 2 }, true)
  as(tailWorker)
  await receive(3)
})

test('nobody is given work that he has no page for', async () => {
  const refusal = '沈佳没有计件工作的权限，不能分配'
  await expect(give(stepNamed('剪线头').id, accountant)).rejects.toBe(refusal)
  // What the call names productionOrder is the id of a handover flow, here the one that brought
  // the bundle.
  const { flowId: productionOrder, refId: feiId } = receiptOf(6)
  const share = { productionOrder, feiId, productionStepId: stepNamed('上领').id, registerUser: accountant }
  // The batch call takes a list of lists, unlike the flat list for a single step in `give`.
  const feiSteps = JSON.stringify([[{ ...share, type: 1, distributQuantity: 20 }]])
  await expect(api.carBatchDistributeStep({ feiSteps })).rejects.toBe(refusal)
})

test('a share whose pieces others took blocks no later step', async () => {
  const [trimming, ironing] = ['剪线头', '整烫'].map(stepNamed)
  // The step now has two shares for the same 5 pieces: this one and that of the worker, who takes
  // them all below. This one stays without a piece.
  await give(trimming.id, tailWorker)
  await give(ironing.id, tailWorker)
  as(worker)
  const { feiStepId } = await tailTask()
  await felStepReceive({ id: feiStepId, receiveQuantity: 5 })
  await registerFel({ feiStepId, qualifiedQuantity: 5, inferiorQuantity: 0, reworkQuantity: 0 })
  await registerFinish({ feiStepId })

  as(tailWorker)
  const ironed = feiSteps.find((share) => share.stepId === ironing.id && share.refId === medium)!.id
  // All 5 can be received, though one of the two trimming shares was never begun.
  await felStepReceive({ id: ironed, receiveQuantity: 5 })
  await registerFel({ feiStepId: ironed, qualifiedQuantity: 5, inferiorQuantity: 0, reworkQuantity: 0 })
  await registerFinish({ feiStepId: ironed })
  expect(feiSteps.get(ironed).finished).toBe(true)
})

test('what a worker can begin with stands above the step that waits for it', async () => {
  const stepId = stepNamed('整烫').id
  const ironing = feiSteps.find((share) => share.stepId === stepId)!
  // The worker gets a second step on the same goods. Nothing has been registered in trimming yet,
  // so ironing has to wait.
  feiSteps.add({ ...ironing, refId: medium, userId: worker, distributQuantity: 5 })
  as(worker)
  const { data } = await tailTaskList({
    ...anyWorkbenchTask,
    finishStatus: 4,
    stepType: 2,
    currentPage: 1,
    pageSize: 9,
  })
  expect(data.map(({ stepName }) => stepName)).toEqual(['剪线头', '整烫'])
})

test('a mistyped receipt is corrected up to what the bundle holds, not below what went on', async () => {
  const line = receiptOf(5)
  // The stored line itself is changed, as if 2 had been typed for 20. The later check of `line`
  // therefore sees what the correction writes.
  Object.assign(line, { number: 2, takeNumber: 2 })
  const correct = (number: number) => api.updateCarAndTailReceive({ handoverId: line.id, number })
  await expect(correct(21)).rejects.toBe('接收数量不能大于20')
  await correct(20)
  expect(line).toMatchObject({ number: 20, takeNumber: 20 })

  // The worker's 20 received pieces set the lower limit first. To reach the limit set by the tail,
  // the sewing shares are removed afterwards.
  await expect(api.updateCarAndTailReceive({ handoverId: receiptOf(1).id, number: 19 })).rejects.toBe(
    '工人已接收20件，不能少于该数',
  )
  // 30 of the 40 pieces in S are with the tail already.
  feiSteps.all(({ type }) => type === 1).forEach(({ id }) => feiSteps.remove(id))
  // Of the 30 pieces that went on, the other bundle in S can account for 20. This one must keep
  // the remaining 10, so 9 is refused.
  await expect(api.updateCarAndTailReceive({ handoverId: receiptOf(1).id, number: 9 })).rejects.toBe(
    '已交货至尾部，不能少于10件',
  )
})

test('a stage ends with what was finished there', async () => {
  const offered = await api.productionOrderSkuList({ productionOrderId: order })
  // The ids offered are those of order lines, not of SKUs, and carConfirm expects them back.
  expect(offered.map(({ id, number }) => [orderLines.get(id).skuId, number])).toEqual([
    [small, 30],
    [medium, 20],
  ])
  // Just the first line is sent, so a stage can be ended without a figure for the other SKU.
  const finish = (carFinishQuantity: number) =>
    api.carConfirm({ id: order, outBatchId: 1, finish: JSON.stringify([{ id: offered[0].id, carFinishQuantity }]) })
  await expect(finish(31)).rejects.toBe('JY2031-C米白S的数量不能大于已完成数量(30)')
  await expect(api.tailConfirm({ id: order, outBatchId: 1, finish: '[]' })).rejects.toBe(nothingFinished)
  await finish(29)
  const [{ carFinishQuantity }] = await api.getSku({ productionOrder: order })
  // The stated 29 is kept as it is, not raised to the 30 that were finished.
  expect(carFinishQuantity).toBe(29)
})

test('bundles that are laid out twice get numbers of their own in one lay', async () => {
  const [fresh, skuId] = [5, 9]
  const layOut = () =>
    api.felSave({
      feis: JSON.stringify([1, 2].map((number) => ({ productionOrder: fresh, skuId, number, quantity: 10 }))),
    })
  await layOut()
  // The same numbers 1 and 2 are sent again. The second pair becomes 3 and 4 instead of clashing
  // with the first.
  await layOut()
  const laidOut = await api.felList({ productionOrder: fresh })
  expect(laidOut.map(({ number }) => number)).toEqual([1, 2, 3, 4])
})

test('what a worker corrects stays a sum of his registers', async () => {
  as(worker)
  const share = feiSteps.find((each) => each.refId === bundle(2).id)!
  // The 10 is the new total of the share, not a difference. The 20 pieces received stay with the
  // worker.
  await carRegisterUpdate({ feiStepId: share.id, qualifiedQuantity: 10 })
  const [first] = (await api.mobileCarTask({ status: 4, categoryNum: '', currentPage: 1, pageSize: 50 })).data.filter(
    ({ feiStepId }) => feiStepId === share.id,
  )
  expect(first).toMatchObject({ receiveQuantity: 20, quantity: 10 })
})

test('what the tail finds faulty goes no further, leaves with a delivery, and is a defect or rework once', async () => {
  const [trimming, ironing] = ['剪线头', '整烫'].map((name) =>
    feiSteps.find(({ stepId, refId }) => stepId === stepNamed(name).id && refId === small)!,
  )
  as(worker)
  // Together with what was registered before, the 30 pieces are now 27 good, 2 inferior and 1 for
  // rework.
  await registerFel({ feiStepId: trimming.id, qualifiedQuantity: 9, inferiorQuantity: 0, reworkQuantity: 1 })
  await registerFinish({ feiStepId: trimming.id })
  as(tailWorker)
  // The 3 faulty pieces are held back from the next step: 30 less 3 leaves 27, so 28 is one too
  // many.
  await expect(felStepReceive({ id: ironing.id, receiveQuantity: 28 })).rejects.toBe('接收数量不能大于可接收数(27)')
  await felStepReceive({ id: ironing.id, receiveQuantity: 27 })
  await registerFel({ feiStepId: ironing.id, qualifiedQuantity: 27, inferiorQuantity: 0, reworkQuantity: 0 })
  await registerFinish({ feiStepId: ironing.id })

  as(boss)
  const ofSmall = async () => (await api.getSku({ productionOrder: order })).find(({ skuId }) => skuId === small)!
  // The order's figure for inferior pieces includes the one for rework: 2 and 1 make 3.
  expect(await ofSmall()).toMatchObject({ tailFinishQuantity: 27, inferiorQuantity: 3 })
  const faulty = { skuId: small, quantity: 3, qualifiedQuantity: 0, inferiorQuantity: 3, productionOrderId: order }
  const deliveryTime = `${day(1)} 09:00:00`
  await api.addDelivery({ delivery: JSON.stringify([faulty]), deliveryTime, deliveryType: 0 })
  const { inferiorQuantity, ...sku } = await ofSmall()
  // Once booked, the faulty pieces are no longer offered, while the 27 good ones are still open
  // for delivery.
  expect([inferiorQuantity, openQuantity(sku as DeliverableSku, 0)]).toEqual(['', 27])

  const [{ id: flowId }] = booked()
  await api.delivery({ delivery: JSON.stringify([{ id: flowId }]) })
  const [delivery] = (await api.mobileDeliveryList({ flowId, currentPage: 1, pageSize: 3 })).data
  const counted = countsOf(delivery.detail[0])
  // The booking named 3 inferior pieces. The delivery splits them again as the tail registered
  // them.
  expect(counted).toEqual({ qualifiedQuantity: '', inferiorQuantity: 2, reworkQuantity: 1 })
  const line = { ...counted, qualifiedQuantity: 0, flowId, skuId: small, number: 3, outBatchId: '' }
  await api.receivGoods({ jsonStr: JSON.stringify([line]), type: 1 })
  const found = (events: typeof defects) => sumBy(events({ purchaseOrderId: 1 }), 'quantity')
  // The tail and the receipt both report the same pieces, yet they count once: 2 and 1, not 4 and
  // 2.
  expect([found(defects), found(rework)]).toEqual([2, 1])
})
