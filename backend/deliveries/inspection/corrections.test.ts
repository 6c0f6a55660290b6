/*
 * Runs corrections of counted deliveries through the API and compares the figures that come back.
 * Before each test the records start afresh with one delivery of 20 pieces, and its ids are kept
 * in flowId and inspectionId, which the helpers read when they are called. A test that reassigns
 * these two therefore points all helpers at another delivery. Most tests send a correction, then
 * read the state again through counts or lineIn, so they check what the server holds rather than
 * what it answered. Refusals are compared by their message, often followed by the same request
 * with the largest or smallest number that is still accepted.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import type { InspectedGoods } from '@/domain/deliveries/inspection/qualityFlow'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import { stepTypes } from '@/domain/production/order'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { orders } from '../../production/orders/orders'
import { sharesOfFlow, work } from '../../production/pieceWork/deliveredWork'
import { addRegister, finishShare, isThrough, receivable } from '../../production/pieceWork/shares'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { depotConfig, positions } from '../../warehouse/positions'
import { inspectionOf, lineOf } from '../deliveries'
import { addDelivery } from '../receiving/booking'
import { place } from '../receiving/places'
import { agree, receiveGoods } from '../receiving/receiving'

const { administrator, factory } = memberIds
const skuId = 9
let flowId: number
let inspectionId: number

/**
 * Takes a delivery through the whole receipt: the factory books it, it is agreed, and the
 * administrator receives exactly what was announced. The quantity is the sum of good and defective
 * pieces, so deliver(sku, 0, 5) brings five pieces of which none is good. The order must exist
 * among the orders, since the result of find is used without a check.
 */
function deliver(skuId: number, qualifiedQuantity: number, inferiorQuantity = 0, order = 'SC1004-1') {
  const { id: productionOrderId } = orders.find(({ batchNum }) => batchNum === order)!
  const quantity = qualifiedQuantity + inferiorQuantity
  const line = { skuId, quantity, qualifiedQuantity, inferiorQuantity, productionOrderId }
  const booking = { delivery: JSON.stringify([line]), deliveryTime: `${day(2)} 09:00:00`, deliveryType: 0 }
  const { id } = addDelivery(booking, acting(factory))
  agree([id])
  receiveGoods([{ ...line, flowId: id, number: quantity, reworkQuantity: 0, outBatchId: '' }], acting(administrator))
  return id
}

/** Of 20 delivered pieces the check has found 17 good, 2 defective and 1 to do again; 10 are packed. */
beforeEach(() => {
  startAfresh()
  flowId = deliver(skuId, 20)
  // The first share is the check and the second the packing; the tests rely on this order
  // throughout.
  const [check, packing] = sharesOfFlow(3, flowId)
  // 17 + 2 + 1 uses up all 20 pieces, so a correction can only turn pieces into another kind
  // unless the total changes too.
  work(check, { quantity: 17, inferiorQuantity: 2, reworkQuantity: 1 }, true)
  work(packing, { quantity: 10 })
  inspectionId = inspectionOf(flowId)!.id
  as(administrator)
})

const detail = async () => (await api.qualityDistributeDetail({ flowId: inspectionId }))[0]

/**
 * One worker for each step, in the order of the steps: the first who registered there.
 */
const workOf = ({ step }: InspectedGoods) => step.map(({ registerUser: [worker] }) => worker)

/** Taken in; good, defective and rework pieces of the check; packed ones. The defect record tells the same. */
async function counts() {
  const goods = await detail()
  const [check, packing] = workOf(goods)
  // Each call also compares the defect record with the check, so a correction that changed one
  // without the other fails in whichever test uses it.
  const lines = await api.inferiorList({ flowId })
  expect(lines.reduce((all, { inferiorQuantity }) => all + inferiorQuantity, 0)).toBe(check.inferiorQuantity)
  return [goods.needQuantityNumber, check.quantity, check.inferiorQuantity, check.reworkQuantity, packing.quantity]
}

/**
 * The step ids are read from the inspection at the time of the call. The correction is aimed at
 * the check, with packing as the step after it.
 */
const correction = async (quantity: number) => {
  const [check, packing] = (await detail()).step
  return { qualityFlowFlowId: inspectionId, skuId, quantity, productionStepId: check.id, nextStepId: packing.id }
}

// Every row starts from 20 taken in, 17 good, 2 defective, 1 rework and 10 packed. Turning 9 good
// pieces into rework leaves 17 - 9 = 8 good, so packing drops from 10 to 8 as well; with 14 good
// it keeps its 10. Taking 9 from the total leaves 11, and as all 20 were registered, the 9 come
// off the good pieces: 8 + 2 + 1 = 11.
test.each([
  ['more rework', api.addRework, 9, [20, 8, 2, 10, 8]],
  ['less rework', api.subtractRework, 1, [20, 18, 2, 0, 10]],
  ['more defects', api.addInferior, 3, [20, 14, 5, 1, 10]],
  ['fewer defects', api.subtractInferior, 2, [20, 19, 0, 1, 10]],
  ['defects that need no more than rework', api.inferiorToRework, 2, [20, 17, 0, 3, 10]],
  ['rework that is beyond it', api.reworkToInferior, 1, [20, 17, 3, 0, 10]],
  ['more pieces than had come', api.addTotal, 5, [25, 17, 2, 1, 10]],
  ['fewer', api.subtractTotal, 9, [11, 8, 2, 1, 8]],
] as const)('%s', async (_name, correct, quantity, expected) => {
  await correct(await correction(quantity))
  expect(await counts()).toEqual(expected)
})

test('a worker’s counts are corrected at once, and what was packed of them goes along', async () => {
  const [check] = workOf(await detail())
  // From 17, 2 and 1 to 8, 12 and 0: nine good pieces and the one rework piece become defects,
  // which makes the ten more that are wanted. The sum stays 20, so nothing has to be newly
  // received. Packing can keep no more than the 8 good ones.
  const corrected = {
    ...check,
    feiStepId: check.id,
    quantity: 8,
    inferiorQuantity: 12,
    reworkQuantity: 0,
    createTime: '',
  }
  const nothing = { needStr: '', deliveryStr: '', qualityStr: '' }
  await api.checkUpdateQuantity({ flowId: inspectionId, ...nothing, feiStepStr: JSON.stringify([corrected]) })
  expect(await counts()).toEqual([20, 8, 12, 0, 8])
})

/**
 * Sends the correction of a single worker's share; the empty strings stand for lists without rows.
 */
const correctWork = (work: object) =>
  api.checkUpdateQuantity({
    flowId: inspectionId,
    needStr: '',
    deliveryStr: '',
    qualityStr: '',
    feiStepStr: JSON.stringify([work]),
  })

/**
 * The first stock entry line of the delivery, or undefined once there is none.
 */
const lineIn = async () => (await depot.productionEntryList({ currentPage: 1, pageSize: 9, flowId })).data[0]

/** All 17 good pieces are submitted; so many of them have come in. */
async function stockIn(addNumber: number) {
  const packing = sharesOfFlow(3, flowId)[1]
  // 10 pieces were packed before, so these 7 make up the 17 that the check let through.
  work(packing, { quantity: 7 }, true)
  as(administrator)
  await api.qualitySubmitStock({ ids: packing.id })
  const { id, billId } = await lineIn()
  await depot.productAdd({ entryDetail: JSON.stringify([{ id, addNumber, skuId, billId, flowId }]) })
  return packing
}

// 17 are submitted and 16 have come in. Counting 15 would fall below the stock and is refused; 16
// is the lowest count allowed, and with it the entry is complete, because submitted and stocked
// pieces are equal again.
test('a piece that was lost after it was packed is waited for no longer; those in stock stay', async () => {
  const packing = await stockIn(16)
  const lost = { feiStepId: packing.id, receiveQuantity: 17, inferiorQuantity: 0, reworkQuantity: 0, finishStatus: 2 }
  await expect(correctWork({ ...lost, quantity: 15, createTime: '' })).rejects.toBe('已入库16件，合格数不能少于该数')
  await correctWork({ ...lost, quantity: 16, createTime: '' })
  expect(await lineIn()).toMatchObject({ submitNumber: 16, number: 16, status: stockInStatuses.all })
})

test('submitted pieces can still turn out to be defective, as long as they are not in stock', async () => {
  await stockIn(10)
  // 17 good pieces less the 10 in stock leave 7 that may still change, so 8 is one too many. After
  // the 7, the check has 10 good and 2 + 7 = 9 defective, and the submitted number falls to the 10
  // in stock.
  await expect(api.addInferior(await correction(8))).rejects.toContain('数量不能大于7')
  await api.addInferior(await correction(7))
  expect(await counts()).toEqual([20, 10, 9, 1, 10])
  expect(await lineIn()).toMatchObject({ submitNumber: 10, number: 10 })
})

// The check registered 17 + 2 + 1 = 20 pieces, which is the lower limit: 19 fails, 22 passes, and
// going back to 20 passes too. The registered work stays as it was all along.
test('fewer pieces to inspect than are registered are refused: their work is paid', async () => {
  const { productionQualityFlowDetailId, code } = { ...(await detail()), code: 'JY2044-Q卡其S' }
  const pending = (quantity: number) =>
    api.checkUpdateQuantity({
      flowId: inspectionId,
      needStr: JSON.stringify([{ productionQualityFlowDetailId, quantity }]),
      deliveryStr: '',
      qualityStr: '',
      feiStepStr: '',
    })
  await expect(pending(19)).rejects.toBe(`${code}已登记20件，不能少于该数`)
  await pending(22)
  await pending(20)
  expect(await counts()).toEqual([20, 17, 2, 1, 10])
})

test('pieces that turn out to be rework are so from the day on which they were done', async () => {
  const [check] = workOf(await detail())
  // A day well in the past, so that it can't be mistaken for the time at which the correction
  // itself is made.
  const registerTime = `${day(-40)} 10:00:00`
  await api.qualityQualifiedTurnRework({ feiStepId: check.id, quantity: 2, registerTime })
  expect(workOf(await detail())[0]).toMatchObject({ reworkQuantity: 3, lastRegisterTime: registerTime })
})

// The order decides which kind of work takes the pieces: one row leads to inspection, the other to
// finishing.
test.each([
  ['inspectors', 'SC1004-1', 10, stepTypes.inspection],
  ['finishers', 'SC1003-3', 25, stepTypes.finishing],
] as const)('defects of the receipt that are good after all find their %s', async (_whom, order, sku, type) => {
  const spoilt = deliver(sku, 0, 5, order)
  // With no good piece there is nothing to inspect, so the inspection counts as finished from the
  // start. The correction has to bring work to it all the same.
  expect(inspectionOf(spoilt)).toMatchObject({ finished: true })
  const [{ deliveryId }] = await api.qualityDistributeDetail({ flowId: inspectionOf(spoilt)!.id })
  const counted = { deliveryId, qualityQualifiedQuantity: 5, qualityInferiorQuantity: 0, qualityReworkQuantity: 0 }
  const qualityStr = JSON.stringify([counted])
  await api.checkUpdateQuantity({ flowId: spoilt, needStr: '', deliveryStr: '', qualityStr, feiStepStr: '' })
  // The five pieces are open to both steps of the work, hence the same number twice.
  expect(sharesOfFlow(type, spoilt).map(({ distributQuantity }) => distributQuantity)).toEqual([5, 5])
})

// The total of 25 is acceptable by itself and is applied before the work is looked at. The work
// then fails, as 30 + 2 + 1 exceeds the 20 received, and the raised total must be gone again too.
test('counts that are corrected together are refused together', async () => {
  const goods = await detail()
  const [check] = workOf(goods)
  const before = await counts()
  const refused = api.checkUpdateQuantity({
    flowId: inspectionId,
    needStr: JSON.stringify([{ productionQualityFlowDetailId: goods.productionQualityFlowDetailId, quantity: 25 }]),
    deliveryStr: '',
    qualityStr: '',
    feiStepStr: JSON.stringify([{ ...check, feiStepId: check.id, quantity: 30, createTime: '' }]),
  })
  await expect(refused).rejects.toBe('完工数量不能大于已接收数(20)')
  expect(await counts()).toEqual(before)
})

test('defects that were confirmed stay', async () => {
  const [line] = await api.inferiorList({ flowId })
  // One of the two defects is confirmed, so one can still be taken back: subtracting 2 is refused,
  // subtracting 1 passes. Clearing would remove the confirmed one as well and is refused
  // altogether.
  const confirmation = { ...line, flowId, factoryInferior: 1, selfInferior: 0, reason: '污渍' }
  await api.confirmInferior({ ids: '', returnStr: JSON.stringify([confirmation]), version: 1 })
  await expect(api.subtractInferior(await correction(2))).rejects.toBe('次品已确认，不能修改')
  await expect(api.clearAll({ ...(await correction(1)), ...clearing() })).rejects.toBe('次品或返工已确认，不能清除')
  await api.subtractInferior(await correction(1))
  expect(await counts()).toEqual([20, 18, 1, 1, 10])
})

/**
 * A function, because flowId is set anew before each test. Empty steps mean that every step is
 * cleared.
 */
const clearing = () => ({
  deliveryFlowId: flowId,
  deliveryId: '',
  qualityId: '',
  productionQualityFlowDetailId: '',
  steps: '',
  userIds: '',
})

// The return is refused while work is registered and accepted once it is cleared, although the 20
// pieces are still counted as taken in.
test('cleared work is done anew; until then the delivery can go back to the receipt', async () => {
  await expect(api.flowReturn({ ids: inspectionId })).rejects.toBe('该工序已登记，不能删除')
  await api.clearAll({ ...(await correction(1)), ...clearing() })
  expect(await counts()).toEqual([20, 0, 0, 0, 0])
  await api.flowReturn({ ids: inspectionId })
  const [row] = (await api.mobileDeliveryList({ deliveryStatus: 2, flowId, currentPage: 1, pageSize: 3 })).data
  expect(row).toMatchObject({ signStatus: 1, quantityNumber: 0 })
})

test('nothing is submitted any more of pieces that have not come after all', async () => {
  // A small delivery of its own replaces the common one; both ids must change together, or the
  // helpers would mix the two.
  flowId = deliver(skuId, 2)
  inspectionId = inspectionOf(flowId)!.id
  const shares = sharesOfFlow(stepTypes.inspection, flowId)
  shares.forEach((share) => work(share, { quantity: 2 }, true))
  as(administrator)
  await api.qualitySubmitStock({ ids: shares[1].id })
  // Taking both pieces away removes the work on them and what was submitted. Adding them again
  // brings back the pieces but not the work, so the return is accepted and no stock entry line is
  // left.
  await api.subtractTotal(await correction(2))
  await api.addTotal(await correction(2))
  await api.flowReturn({ ids: inspectionId })
  expect(await lineIn()).toBeUndefined()
})

// Packing has done all 17 before the check is changed. Once the check is cleared, packing is no
// longer through; with 12 good pieces left it has done all it can get and still is.
test.each([
  ['cleared', 0],
  ['counted less', 12],
])('pieces whose check was %s reach the finisher once they are checked again', async (_how, good) => {
  const [check, packing] = sharesOfFlow(stepTypes.inspection, flowId)
  work(packing, { quantity: 7 }, true)
  if (good) {
    const counts = { quantity: good, inferiorQuantity: 2, reworkQuantity: 1, receiveQuantity: 20 }
    await correctWork({ feiStepId: check.id, ...counts, finishStatus: 1, stepFinishStatus: 1, createTime: '' })
  } else await api.clearStepFs({ ...(await correction(1)), ...clearing(), steps: String(check.stepId) })
  expect(isThrough(packing)).toBe(good > 0)
  // Brings the check back to 17 good pieces in both cases: 17 new ones after clearing, or 5 after
  // 12. Just these new ones must reach packing, which is then open again.
  addRegister(check, { quantity: 17 - good })
  finishShare(check)
  expect([isThrough(packing), receivable(packing)]).toEqual([false, 17 - good])
})

test.each([
  ['taken up again', () => api.cancelFinish({ ids: inspectionId })],
  ['done anew', async () => api.clearAll({ ...(await correction(1)), ...clearing() })],
])('when a finished inspection is %s, the goods lie where they lay', async (_how, reopen) => {
  // Finishing takes the goods off their place, so the position turns empty; both ways of reopening
  // must bring back the same position.
  const area = positions.find(({ depotId }) => depotId === depotConfig.tailReceive)!
  place([lineOf(flowId, skuId)!.id], area.id)
  await api.flowFinish({ ids: inspectionId })
  expect((await detail()).position).toBe('')
  await reopen()
  expect((await detail()).position).toBe(area.position)
  expect(inspectionOf(flowId)!.finished).toBe(false)
})
