/*
 * Follows 20 pieces of one SKU from the factory through booking, receipt, inspection and finishing
 * to a shelf, and through the side roads of defects, rework and returns. The helpers play the
 * members' parts through the API, and `places` then asks the pages where the pieces are and
 * insists that they add up to 20. Each helper switches the acting member, and `places` leaves the
 * administrator acting, so a test has to name its member again afterwards. Each test starts with
 * fresh records and an order newly given to factory 2, which `order` holds.
 */
import { beforeEach, expect, test } from 'vitest'
import { felStepReceive, registerFel, registerFinish } from '@/api/production/feiApi'
import { completeOutBatchOrder, outBatchSkuList, updateCutNum } from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { workingData } from '@/api/production/productionOrderApi'
import { qualityList } from '@/api/production/productionTaskApi'
import * as depot from '@/api/warehouse/depotApi'
import { productCancelStock } from '@/api/warehouse/stockApi'
import type { ReturnLine } from '@/domain/deliveries/defects/returnNote'
import { bookingKinds, proposedPieces, totalOf } from '@/domain/deliveries/receiving/booking'
import { anyOrder } from '@/domain/production/order'
import { anyPurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { as } from '../../tests/member'
import { openTurns, stations } from '../approvals/next'
import { toDos } from '../approvals/toDos'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { orders } from '../production/orders/orders'
import { outBatches } from '../production/puttingOut/outBatches'
import { putOut, revokeOrders } from '../production/puttingOut/puttingOut'
import { startAfresh } from '../records'
import { skus } from '../styles/styles'
import { day } from '../time'
import { bookings } from '../warehouse/stock/stock'
import { booked, inspectionOf } from './deliveries'
import { deliveryTotals } from './totals'

const { administrator, factory, keeper, inspector, merchandiser, finisher } = memberIds
const everything = { currentPage: 1, pageSize: 99 }
/** T-shirts that a factory makes for this purchase: nobody else has any. */
const [orderId, skuId, ordered] = ['CG1005', 1, 20]
/**
 * Narrows each list to this purchase; with the SKU belonging to nobody else, whatever a page shows
 * under it are pieces of this test.
 */
const mine = { ...everything, orderId }
const anyRework = { categoryNum: '', productionBatchNum: '', num: '', status: '' } as const

let order: { id: number; outBatchId: number }

/**
 * Puts the whole quantity out to one factory and remembers the order that came of it, replacing
 * the one in `order`. `cutNums` is empty by default, which means that nobody has counted what was
 * cut.
 */
function giveTo(factoryId: number, cutNums = {}) {
  const lines = [{ skuId, quantity: ordered }]
  const batch = putOut(5, { cutNums }, [
    { factoryId, productionType: '0,1,2', wages: 20, lines, steps: [], prices: [] },
  ])
  order = { id: orders.find(({ outBatchId }) => outBatchId === batch.id)!.id, outBatchId: batch.id }
}

// The order matters: starting afresh resets the records, so the purchase can be put out only after
// that.
beforeEach(() => {
  startAfresh()
  giveTo(2)
})

const total = <Row>(rows: Row[], count: (row: Row) => number) => rows.reduce((sum, row) => sum + count(row), 0)

/** Where the pieces are, as the pages tell it that show each place; together they are all that was ordered. */
async function places() {
  as(administrator)
  // The order has a single SKU, so the first row tells everything about it.
  const [sku] = await api.getSku({ productionOrder: order.id })
  const booked = await api.receivList({ ...mine, deliveryStatus: 0 })
  const receipt = (await api.mobileDeliveryList({ ...mine, deliveryStatus: 2 })).data
  const inspections = (await api.productionQualityFlowList(mine)).data
  const awaiting = (await api.needEntryList(mine)).data
  const submitted = (await depot.productionEntryList(mine)).data
  // One question for each inspected delivery. There may be nothing to tell about a shelf yet,
  // which the sums below count as 0.
  const stock = await Promise.all(
    inspections.map(({ deliveryFlowId }) => depot.productOnShelfDetail({ flowId: deliveryFlowId, skuId })),
  )
  const defects = (await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data
  const entries = (await Promise.all(defects.map(({ id }) => api.inferiorEntryDetail({ flowId: id })))).flatMap(
    ({ detail }) => detail,
  )
  const found = await api.reworkNotConfirmDetail({ factoryId: 2, orderId })
  const confirmed = await api.reworkConfirmedDetail({ factoryId: 2, orderId })
  const onNotes = await returnLines()
  const atHome = (await api.reworkBatchQualityList({ ...anyRework, ...mine })).data
  // Good pieces that have left the inspection are still part of its totals, so they are taken off
  // below; otherwise they would be counted again as inspected, submitted or in stock.
  const good = total(inspections, ({ needEntryStock }) => needEntryStock)
  // Each place is what came in less what has moved on, so that no piece is counted in two of them.
  // After a check with 2 defects and 1 piece of rework, and before the finishing, the inspection
  // holds 20 - 2 - 1 - 0 = 17.
  const all = {
    factory: sku.deliveryQuantity - sku.deliveryTotalQuantity,
    onTheWay: total(booked.data, ({ deliveryNumber }) => deliveryNumber),
    receipt: total(receipt, ({ deliveryNumber, quantityNumber }) => deliveryNumber - quantityNumber),
    inspection:
      total(inspections, (each) => each.needQuantityNumber - each.inferiorQuantity - each.reworkQuantity) - good,
    inspected: total(awaiting, ({ qualifiedQuantity }) => qualifiedQuantity),
    submitted: total(submitted, ({ submitNumber, number }) => submitNumber - number),
    incoming: total(stock, (each) => (each ? each.number - each.shelvesNumber : 0)),
    shelved: total(stock, (each) => each?.shelvesNumber ?? 0),
    defects:
      total(defects, ({ inferiorQuantity }) => inferiorQuantity) - total(entries, ({ inferiorEntry }) => inferiorEntry),
    defectStock: total(entries, ({ inferiorEntry }) => inferiorEntry),
    rework: total(found, ({ quantity }) => quantity),
    atHome: total(atHome, ({ quantity, registerQuantity }) => quantity - registerQuantity),
    toReturn: total(confirmed, ({ quantity, returnedQuantity }) => quantity - returnedQuantity),
    returning: total(onNotes, ({ status, returnQuantity }) => (status ? 0 : returnQuantity)),
  }
  // The invariant of the whole road: no step may lose or double a piece. If it fails, the message
  // lists all places, which shows where the sum went wrong.
  expect(total(Object.values(all), Number), JSON.stringify(all)).toBe(ordered)
  // Empty places are dropped, so a test that compares with `toEqual` also proves that nothing lies
  // anywhere else.
  return Object.fromEntries(Object.entries(all).filter(([, pieces]) => pieces))
}

/**
 * The details of a note are asked for by a joined key, the note's flow and the SKU with a hyphen
 * between them; the answers for all notes are put into one list.
 */
async function returnLines() {
  const notes = await api.mobileReturnList({ ...mine, factoryId: 2 })
  const lines = notes.map(async ({ returnFlowId }) =>
    api.mobileReturnDetail({ returnFlowId: `${returnFlowId}-${skuId}` }),
  )
  return (await Promise.all(lines)).flat() as ReturnLine[]
}

/** The factory books; the company agrees, signs and receives what was declared. */
async function deliver(quantity: number, deliveryType: 0 | 2 = 0, by = factory) {
  // `by` books in place of the factory when the own workshop has the order. All pieces are
  // declared good; kind 2 is the delivery of rework, kind 0 that of new pieces.
  as(by)
  const line = { skuId, quantity, qualifiedQuantity: quantity, inferiorQuantity: 0, productionOrderId: order.id }
  await api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType })
}

/**
 * Takes the first booking that waits for consent, so a test that delivers twice agrees to one
 * before it books the next.
 */
async function agree() {
  as(inspector)
  const [booked] = (await api.receivList({ ...mine, deliveryStatus: 0 })).data
  await api.delivery({ delivery: JSON.stringify([{ id: booked.id, outBatchId: booked.outBatchId }]) })
}

/**
 * Signs first and then sends back exactly what was declared. Since the counts do not differ, no
 * hold and no answer from the factory come between.
 */
async function receive() {
  as(inspector)
  const [flow] = (await api.mobileDeliveryList({ ...mine, deliveryStatus: 2 })).data
  await api.productionSign({ flowId: flow.id })
  const lines = flow.detail.map((line) => ({
    flowId: flow.id,
    skuId: line.skuId,
    number: line.quantity,
    qualifiedQuantity: line.deliveryQualified,
    inferiorQuantity: line.deliveryInferior,
    reworkQuantity: 0,
    outBatchId: flow.outBatchId,
  }))
  await api.receivGoods({ jsonStr: JSON.stringify(lines), type: 1 })
}

/** A worker finds his task, takes all pieces, registers them and is through. */
async function work(memberId: number, qualifiedQuantity: number, inferiorQuantity = 0, reworkQuantity = 0) {
  as(memberId)
  // Takes the first open task of this member. If a step had not been passed on to him, the list
  // would be empty and the destructuring would fail, so each call also tests the handing over.
  const [{ feiStepId }] = (await qualityList({ ...mine, finishStatus: 4 })).data
  // Good, defective and rework pieces together are what he takes, so nothing remains open in his
  // step when he finishes it.
  const receiveQuantity = qualifiedQuantity + inferiorQuantity + reworkQuantity
  await felStepReceive({ id: feiStepId, receiveQuantity })
  await registerFel({ feiStepId, qualifiedQuantity, inferiorQuantity, reworkQuantity })
  await registerFinish({ feiStepId })
}

/** The check finds 2 defects and a piece that needs rework. */
async function inspect() {
  // All 20 pieces come. The inspector sorts them into 17 good, 2 defects and 1 for rework, and
  // only the 17 go on to the finisher.
  await deliver(ordered)
  await agree()
  await receive()
  await work(inspector, 17, 2, 1)
  await work(finisher, 17)
}

test('what the own workshop has cut it delivers, and that finds its inspectors by itself', async () => {
  // The order that was made before the test is taken back first, since the same pieces are to go
  // to the own workshop, factory 1, instead.
  revokeOrders([orders.get(order.id)], acting(administrator))
  giveTo(1)
  // For the own workshop a missing cut count means that nothing can be delivered, whereas factory
  // 2 delivers in the other tests without any.
  await expect(deliver(ordered, 0, finisher)).rejects.toMatch(/交0件/)
  outBatches.get(order.outBatchId).cutNums = { [skuId]: ordered }
  await deliver(ordered, 0, finisher)
  await agree()
  await receive()
  await work(inspector, ordered)
  await work(finisher, ordered)
  expect(await places()).toMatchObject({ inspected: ordered })
})

// The straight road, with the places checked after each step. The to-dos are checked beside them,
// since each step has to end one member's turn and start the next one's.
test('what a factory makes comes onto a shelf', async () => {
  expect(await places()).toEqual({ factory: 20 })
  await deliver(ordered)
  expect(await places()).toEqual({ onTheWay: 20 })
  const { id: delivery } = booked()[0]
  // Picks the number of pieces out of each open to-do, because the text has to follow what is
  // still to come: first 20, later 1.
  const waits = (station: (typeof stations)['deliveryBooked' | 'stockToCome']) =>
    openTurns(station, delivery).map(({ content1 }) => content1?.match(/\d+件/)?.[0])
  expect(waits(stations.deliveryBooked)).toContain('20件')
  await agree()
  expect(waits(stations.deliveryBooked)).toEqual([])
  const isToCome = () => openTurns(stations.deliveryToCome, delivery).length > 0
  expect(isToCome()).toBe(true)
  expect(await places()).toEqual({ receipt: 20 })
  await receive()
  expect(isToCome()).toBe(false)
  expect(await places()).toEqual({ inspection: 20 })
  // Only open notices of assigned work on this order count. Exactly one is expected at a time: the
  // finisher hears of his step when the inspector is through, not when the goods arrive.
  const toldOfWork = () =>
    toDos.all((each) => each.title === '有新的工序分配给您' && each.refId === order.id && !each.status)
  expect(toldOfWork()).toMatchObject([{ toUserId: inspector }])
  await work(inspector, 17, 2, 1)
  expect(toldOfWork()).toMatchObject([{ toUserId: finisher }])
  // These 3 pieces stay where they are for the rest of the test, while the 17 good ones move on.
  const faults = { defects: 2, rework: 1 }
  expect(await places()).toEqual({ inspection: 17, ...faults })
  await work(finisher, 17)
  expect(toldOfWork()).toEqual([])
  expect(await places()).toEqual({ inspected: 17, ...faults })

  as(inspector)
  const [awaiting] = (await api.needEntryList(mine)).data
  await api.qualitySubmitStock({ ids: awaiting.id })
  expect(await places()).toEqual({ submitted: 17, ...faults })

  as(keeper)
  const [{ id, billId, flowId, purchaseOrderId }] = (await depot.productionEntryList(mine)).data
  // Books 16 of the 17 submitted pieces, so that one remains and the to-do has to stay open with
  // the new figure.
  await depot.productAdd({ entryDetail: JSON.stringify([{ id, addNumber: 16, skuId, billId, flowId }]) })
  expect(waits(stations.stockToCome)).toContain('1件')
  const bookRest = () =>
    depot.productAdd({ entryDetail: JSON.stringify([{ id, addNumber: 1, skuId, billId, flowId }]) })
  await bookRest()
  expect(waits(stations.stockToCome)).toEqual([])
  // Taking back a booking opens the turn again. The figure of 1 shows that it was the second
  // booking that was cancelled, not the one of 16.
  await productCancelStock({ goodsStockDetailId: bookings.all()[0].id })
  expect(waits(stations.stockToCome), 'it has to come in again').toContain('1件')
  await bookRest()
  expect(await places()).toEqual({ incoming: 17, ...faults })

  as(keeper)
  const [shelf] = await depot.productDepotList({ ...everything, name: 'C-01-01' })
  // The SKU, bill and purchase come from the entry that was read before the booking; all 17 pieces
  // go to one position, so `incoming` turns into `shelved`.
  await depot.productOnShelf({ billId, skuId, purchaseOrderId, depotId: 2, depotDetailId: shelf.id, shelvesNumber: 17 })
  expect(await places()).toEqual({ shelved: 17, ...faults })
  as(merchandiser)
  const [purchase] = (
    await api.getAvailableList({ ...anyPurchaseToPutOut, ...mine, type: 1, examineStatus: '', outCombineStatus: '20' })
  ).data
  // The purchase itself must know the result: 17 pieces in stock and 17 that passed the last step,
  // without the 3 faulty ones.
  expect(purchase).toMatchObject({ jstQty: 17, purchaseLastStepQualified: 17 })
})

// No cut count was ever entered for this order, so the pages have to take the pieces delivered as
// cut.
test('what a factory delivers was cut, though nobody counted it: no page misses it', async () => {
  // What the purchase still lacks of this SKU. Other SKUs may be on the same list, so the row is
  // found by its code, and only the difference between two readings is compared.
  const missing = async () => {
    as(inspector)
    const rows = await api.osDetail({ type: 2, refId: orders.get(order.id).purchaseOrderId })
    return rows.find(({ code }) => code === skus.get(skuId).code)!.quantity
  }
  const before = await missing()
  await inspect()
  expect(await missing()).toBe(before - ordered)
  as(factory)
  const [made] = (await api.orderList({ ...everything, ...anyOrder, orderId })).data
  // 20 pieces delivered make a cut count of 20, so nothing is open and the progress is 1, though 3
  // of them proved faulty.
  expect(made).toMatchObject({ outCutNum: ordered, osQty: 0, progress: 1, tagName: '已完成' })

  as(inspector)
  const query = { factoryId: 2, orderId }
  // The piece for rework is confirmed and sent back. It was cut once and is to be mended, so the
  // missing quantity must not rise by 1.
  await api.deliveryReturnSave({ ids: '', returnStr: '', skuStr: JSON.stringify([query]), version: 1 })
  await api.deliveryReturnAdd({ factoryId: 2, returnFlow: '', skuStr: JSON.stringify([query]) })
  expect(await missing(), 'what is done again was cut, too').toBe(before - ordered)
})

// The two deliveries of 8 and 12 give the inspector two tasks but belong to one order, and his
// to-do refers to the order. It may end only when both tasks are begun.
test('an inspector keeps his to-do until he has begun with each delivery; what he sends back is received again', async () => {
  for (const quantity of [8, 12]) {
    await deliver(quantity)
    await agree()
    await receive()
  }
  const isTold = () =>
    !!toDos.find(
      (each) => each.toUserId === inspector && each.refId === order.id && /分配/.test(each.title) && !each.status,
    )
  as(inspector)
  const tasks = (await qualityList({ ...mine, finishStatus: 4 })).data
  expect(tasks).toHaveLength(2)
  for (const { feiStepId } of tasks) {
    expect(isTold()).toBe(true)
    // Taking a single piece is enough to have begun; the task need not be finished.
    await felStepReceive({ id: feiStepId, receiveQuantity: 1 })
  }
  expect(isTold()).toBe(false)

  const [{ id: delivery }] = booked()
  // The request names the inspection, not the delivery. Afterwards the delivery waits to be
  // received again, and the inspector is among those who hear of it.
  await api.flowReturn({ ids: String(inspectionOf(delivery)!.id) })
  expect(openTurns(stations.deliveryToCome, delivery).map(({ toUserId }) => toUserId)).toContain(inspector)
})

// The count shown is 8 only because 8 pieces have come. Saving that figure must not turn it into a
// limit, as the other 12 could then no longer be delivered.
test('a cut count that is saved as it was shown binds nobody, and none is less than what has come', async () => {
  await deliver(8)
  await agree()
  await receive()
  as(merchandiser)
  const { outBatchId } = order
  const [{ id, cutNum, skuCode }] = (await outBatchSkuList({ outBatchId }))!
  const save = (counted: number) => updateCutNum({ outBatchId, numStr: JSON.stringify([{ id, cutNum: counted }]) })
  expect(cutNum).toBe(8)
  // 7 would be less than the 8 delivered, and a piece cannot be delivered without having been cut.
  await expect(save(7)).rejects.toBe(`${skuCode}已交货8件，裁货数不能少于该数`)
  await save(cutNum)
  await deliver(ordered - 8)
  expect(await places()).toMatchObject({ onTheWay: ordered - 8 })
})

// The turn goes from the inspector to the factory and on to the warehouse. Its holder is checked
// after each step, together with the rule that nothing is stocked before the decision.
test('defects are confirmed, answered for by the factory, and kept apart', async () => {
  await inspect()
  as(inspector)
  const [record] = (await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data
  const [line] = await api.inferiorList({ flowId: record.id })
  // Of the 2 defects one is put down to the factory and one to the company; the listed line is
  // sent back with these shares added.
  const confirmation = { ...line, flowId: record.id, factoryInferior: 1, selfInferior: 1, reason: '跳线' }
  await api.confirmInferior({ ids: '', returnStr: JSON.stringify([confirmation]), version: 1 })

  as(factory)
  const [own] = (await api.factoryInferiorList({ ...mine, factoryInferiorStatus: 1 })).data
  // The factory sees its own share and the reason, not the piece that the company answers for.
  expect(own.detail).toEqual([{ code: line.code, factoryInferior: 1, reason: '跳线' }])
  const whoseTurn = () => openTurns(stations.defects, record.id).map(({ toUserId }) => toUserId)
  expect(whoseTurn()).toContain(factory)
  // By withdrawing its consent the factory hands the question back to the inspector. When it then
  // agrees, that turn ends.
  await api.factoryInferiorCancelAgree({ flowIds: own.deliveryFlowId })
  expect(whoseTurn()).toEqual([inspector])
  const whoDecides = () => openTurns(stations.defectsConfirmed, record.id).map(({ toUserId }) => toUserId)
  expect(whoDecides()).toEqual([inspector])
  await api.factoryInferiorAgree({ flowIds: own.deliveryFlowId })
  expect(whoseTurn()).toEqual([])
  // The decision on what becomes of the defects is a separate turn, which the factory's answer
  // neither opens nor ends.
  expect(whoDecides()).toEqual([inspector])

  as(keeper)
  const entry = { flowId: record.id, skuId, entryQuantity: 2 }
  const book = () => api.inferiorEntry({ entryJson: JSON.stringify([entry]) })
  // The defects are confirmed and agreed to, but no result is chosen yet, so the warehouse may not
  // book them in.
  await expect(book()).rejects.toBe('选择确认处理结果为【入库次品仓】的数据')
  as(inspector)
  await api.updateInferiorResult({ flowIds: record.id, inferiorResult: 1 })
  expect(whoDecides()).toEqual([])
  const waits = () => openTurns(stations.defectsToCome, record.id).some(({ toUserId }) => toUserId === keeper)
  expect(waits()).toBe(true)
  as(keeper)
  await book()
  expect(waits()).toBe(false)
  // Both defects are in stock, whoever answered for them; the good pieces and the rework have not
  // moved.
  expect(await places()).toEqual({ inspected: 17, defectStock: 2, rework: 1 })
  expect((await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data[0]).toMatchObject({
    inferiorFinishStatus: 2,
    factoryInferiorStatus: 2,
    inferiorEntryStatus: 1,
    inferiorShelvesStatus: 3,
  })
})

// With a share of 0 the factory has nothing to answer for, so the inspector can decide straight
// after confirming.
test('our own defects wait to be confirmed, then for a decision, then for the warehouse', async () => {
  await inspect()
  as(inspector)
  const [{ id: flowId }] = (await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data
  // Gives the titles of the open defect notices for one person. Comparing both persons at once
  // shows that the keeper hears nothing before the decision is made.
  const waiting = (person: number) =>
    toDos
      .all(
        ({ refId, toUserId, title, status }) =>
          refId === flowId && toUserId === person && !status && /次品/.test(title),
      )
      .map(({ title }) => title)
  expect([waiting(inspector), waiting(keeper)]).toEqual([['有次品待确认'], []])
  const [line] = await api.inferiorList({ flowId })
  const confirmation = { ...line, flowId, factoryInferior: 0, selfInferior: 2, reason: '污渍' }
  await api.confirmInferior({ ids: '', returnStr: JSON.stringify([confirmation]), version: 1 })
  expect([waiting(inspector), waiting(keeper)]).toEqual([['次品已确认，请确认处理结果'], []])
  await api.updateInferiorResult({ flowIds: flowId, inferiorResult: 1 })
  expect([waiting(inspector), waiting(keeper)]).toEqual([[], ['有次品待入库']])
})

// Finishing takes the record off the list of incomplete ones. A defect found later has to bring
// the same record back, not add a second one.
test('a defect that is found after the record was finished opens it again', async () => {
  await inspect()
  as(inspector)
  const records = async () => (await api.deliveryRework({ ...mine, deliveryStatus: 11, incomplete: 0 })).data
  const [{ id }] = await records()
  await api.updateInferiorResult({ flowIds: id, inferiorResult: 1 })
  await api.inferiorFinish({ ids: id })
  expect(await records()).toEqual([])
  as(administrator)
  // Needs the id of a worker's registration in the last step, since the correction is made on what
  // he registered as good.
  const [{ step }] = await api.qualityDistributeDetail({ flowId: inspectionOf(id)!.id })
  const [{ id: feiStepId }] = step.at(-1)!.registerUser
  await api.qualityQualifiedTurnInferior({ feiStepId, quantity: 1, registerTime: '' })
  // The 2 defects of the inspection and the 1 turned over later make 3, under the unchanged id.
  expect(await records()).toMatchObject([{ id, inferiorQuantity: 3 }])
})

// Defects can come into stock by two ways, by counting tags and by an entry at the desk. Both must
// draw on the same 2 pieces, or they could be stocked twice.
test('defects that were counted by their tags are in stock for the desk, too', async () => {
  await inspect()
  const { purchaseOrderId: purchaseOrder } = orders.get(order.id)
  as(keeper)
  const count = (addNumber: number) =>
    depot.weibuSampleAdd({ entryDetail: JSON.stringify([{ type: 5, addNumber, skuId, depotId: 4, purchaseOrder }]) })
  // Even the first count is bound to what the inspection found: 3 are refused because only 2
  // exist.
  await expect(count(3)).rejects.toBe('JY2031-C米白S的次品只剩2件可入库')
  await count(2)
  as(administrator)
  const [record] = (await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data
  const { id: qualityFlowFlowId } = inspectionOf(record.id)!
  const [{ step }] = await api.qualityDistributeDetail({ flowId: qualityFlowFlowId })
  const fewer = { qualityFlowFlowId, skuId, quantity: 1, productionStepId: step[0].id }
  // Once the pieces are in stock, the inspection may no longer be corrected to fewer defects than
  // lie there.
  await expect(api.subtractInferior(fewer)).rejects.toBe('次品已入库，不能修改')
  const [line] = await api.inferiorList({ flowId: record.id })
  const confirmation = { ...line, flowId: record.id, factoryInferior: 2, selfInferior: 0, reason: '跳线' }
  await api.confirmInferior({ ids: '', returnStr: JSON.stringify([confirmation]), version: 1 })
  await api.updateInferiorResult({ flowIds: record.id, inferiorResult: 1 })
  as(keeper)
  // Confirming and deciding after the tags were counted still works, but it leaves nothing for the
  // desk to book: 2 confirmed less 2 in stock is 0.
  const again = api.inferiorEntry({ entryJson: JSON.stringify([{ flowId: record.id, skuId, entryQuantity: 1 }]) })
  await expect(again).rejects.toBe('已确认的次品只剩0件可入库')
  expect(await places()).toEqual({ inspected: 17, defectStock: 2, rework: 1 })
})

// One piece goes the whole way round: found, confirmed, sent, signed for by the factory, delivered
// and inspected again. The putting-out was called complete before, which must not block this road.
test('rework goes back to the factory and is delivered again, also when the order was called complete', async () => {
  await inspect()
  as(administrator)
  await completeOutBatchOrder({ ids: order.outBatchId })
  const rest = { inspected: 17, defects: 2 }
  as(inspector)
  const query = { factoryId: 2, orderId }
  // With `skuStr` and without single lines, all rework found for this factory and purchase is
  // confirmed.
  await api.deliveryReturnSave({ ids: '', returnStr: '', skuStr: JSON.stringify([query]), version: 1 })
  expect(await places()).toEqual({ toReturn: 1, ...rest })
  as(inspector)
  await api.deliveryReturnAdd({ factoryId: 2, returnFlow: '', skuStr: JSON.stringify([query]) })
  expect(await places()).toEqual({ returning: 1, ...rest })
  // While a piece is on its way back, the order is open again, though its putting-out is complete.
  expect(deliveryTotals(orders.get(order.id)).deliveryStatus).toBe(2)

  as(factory)
  const [{ returnNum }] = (await api.deliveryFactoryReworkList({ ...everything, status: 0 })).data
  // The list is asked again by the note's own number, to show that this search finds the one note
  // and no other.
  const [note, ...others] = (await api.deliveryFactoryReworkList({ ...everything, deliveryNum: returnNum })).data
  expect(others).toEqual([])
  await api.factorySign({ ids: note.detail[0].returnDetailId })
  expect((await api.getSku({ productionOrder: order.id }))[0].returnQuantity).toBe(1)
  // The piece counts as the factory's again only from its signature on; before that it was
  // `returning`.
  expect(await places()).toEqual({ factory: 1, ...rest })
  await deliver(1, 2)
  expect(await places()).toEqual({ onTheWay: 1, ...rest })
  await agree()
  await receive()
  expect(await places()).toEqual({ inspection: 1, ...rest })
  // The one returned piece has been delivered, and a complete putting-out allows nothing beyond
  // that.
  await expect(deliver(1, 2)).rejects.toContain('外发批次已完成')
})

/** Rework that was found goes back, and its factory signs for it, after what it does meanwhile. */
async function sendBack(meanwhile?: () => Promise<unknown>, factoryId = 2, by = factory) {
  // Confirms and sends all rework of the factory. `meanwhile` then runs as the signing member,
  // between the sending and the signature, for tests that care about that moment. The first
  // unsigned note is taken, so no other may be waiting.
  const query = { factoryId, orderId }
  as(inspector)
  await api.deliveryReturnSave({ ids: '', returnStr: '', skuStr: JSON.stringify([query]), version: 1 })
  await api.deliveryReturnAdd({ factoryId, returnFlow: '', skuStr: JSON.stringify([query]) })
  as(by)
  await meanwhile?.()
  const [note] = (await api.deliveryFactoryReworkList({ ...everything, status: 0 })).data
  await api.factorySign({ ids: note.detail[0].returnDetailId })
}

// 8 of the 20 pieces were never delivered, but completing the putting-out gives them up. Only the
// 3 that went back may still come.
test('of a putting-out that is complete only what went back is delivered', async () => {
  await deliver(12)
  await agree()
  await receive()
  await work(inspector, 9, 0, 3)
  await sendBack()
  as(administrator)
  await completeOutBatchOrder({ ids: order.outBatchId })
  as(factory)
  const offered = await api.getSku({ productionOrder: order.id })
  // Asks for the proposal of each kind of booking, so that the page offers exactly what the
  // backend accepts: 3 pieces of rework and nothing else.
  const proposed = bookingKinds.map(({ value }) => totalOf(proposedPieces(offered, value, 0)))
  expect(proposed).toEqual([0, 3, 0])
  // Three pieces could come as rework, but not as new ones; and as rework a fourth is refused.
  await expect(deliver(3)).rejects.toContain('外发批次已完成，只能返工交货')
  await expect(deliver(4, 2)).rejects.toContain('最多还能交3件')
  await deliver(3, 2)
  await expect(deliver(1, 2)).rejects.toContain('外发批次已完成')
})

// Calling an order finished covers what is known at that time. It therefore holds despite the
// first piece of rework, and ends when another one goes back.
test('a factory finishes an order though rework never comes again; what goes back later opens it again', async () => {
  await deliver(12)
  await agree()
  await receive()
  await work(inspector, 11, 0, 1)
  await sendBack()
  const isFinished = () => deliveryTotals(orders.get(order.id)).deliveryStatus === 4
  const finish = () => api.productionDeliveryFinish({ ids: String(order.id) })
  await finish()
  expect(isFinished()).toBe(true)
  // A later delivery does not reopen the order by itself, and neither does the fault found in it.
  await deliver(2)
  await agree()
  await receive()
  await work(inspector, 1, 0, 1)
  expect(isFinished()).toBe(true)
  // Sending the goods back has already reopened the order when this runs. It is finished once more
  // here, to show that signing for the goods opens it a second time.
  await sendBack(async () => {
    expect(isFinished()).toBe(false)
    await finish()
  })
  expect(isFinished()).toBe(false)
})

test('the own workshop hears of rework that it has signed for', async () => {
  revokeOrders([orders.get(order.id)], acting(administrator))
  giveTo(1, { [skuId]: ordered })
  // The three steps that were put out are marked as done, so that only the delivery is left as
  // something the workshop could be told of.
  orders.get(order.id).finished = [0, 1, 2]
  await deliver(ordered, 0, finisher)
  await agree()
  await receive()
  await work(inspector, 18, 0, 2)
  const toDeliver = () => openTurns({ subject: '预约交货' }, order.id)[0]?.content1
  // All 20 pieces have been delivered, so there is nothing to announce until the 2 come back.
  expect(toDeliver()).toBeUndefined()
  // For the own workshop the administrator signs, as it is factory 1 and not the one whose member
  // signs elsewhere.
  await sendBack(undefined, 1, administrator)
  expect(toDeliver()).toMatch('，2件')
})

// The returned piece is delivered as kind 0 instead of as rework. It still has to be taken off
// what is to come again, or the order could never count as finished.
test('what went back and came as new is no rework to come', async () => {
  await inspect()
  await sendBack()
  await deliver(1)
  expect((await api.getSku({ productionOrder: order.id }))[0].returnQuantity).toBe(0)
  as(administrator)
  await completeOutBatchOrder({ ids: order.outBatchId })
  expect(deliveryTotals(orders.get(order.id)).deliveryStatus).toBe(4)
})

// Divides 5 faults among all ways out and checks that each step takes only what the others have
// left: the warehouse takes 1, the remaining 4 become rework, and these are split between the
// company and the factory.
test('of five faulty pieces three go back, one is mended at home, and one is kept as a defect', async () => {
  await deliver(ordered)
  await agree()
  await receive()
  await work(inspector, 15, 5)
  await work(finisher, 15)
  as(inspector)
  const [record] = (await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data
  const [line] = await api.inferiorList({ flowId: record.id })
  // Only 3 + 1 = 4 of the 5 defects are confirmed; one stays open, and it can be turned into
  // rework like the others.
  const fault = { ...line, flowId: record.id, factoryInferior: 3, selfInferior: 1, reason: '跳线' }
  await api.confirmInferior({ ids: '', returnStr: JSON.stringify([fault]), version: 1 })
  as(factory)
  await api.factoryInferiorAgree({ flowIds: record.id })

  as(inspector)
  await api.updateInferiorResult({ flowIds: record.id, inferiorResult: 1 })
  as(keeper)
  await api.inferiorEntry({ entryJson: JSON.stringify([{ flowId: record.id, skuId, entryQuantity: 1 }]) })
  as(inspector)
  // One of the 5 lies in stock and can no longer be mended, so at most 4 can be turned into
  // rework.
  await expect(api.inferiorTurnRework({ ...line, quantity: 5 })).rejects.toBe('数量不能大于4')
  await api.inferiorTurnRework({ ...line, quantity: 4 })
  // The 4 pieces were taken from the factory's share and the unconfirmed rest. The company's share
  // of 1 remains, and it matches the piece in stock.
  expect((await api.deliveryRework({ ...mine, deliveryStatus: 11 })).data[0]).toMatchObject({
    inferiorQuantity: 1,
    factoryInferior: 0,
    selfInferior: 1,
    inferiorEntryStatus: 1,
  })
  expect(await places()).toEqual({ inspected: 15, defectStock: 1, rework: 4 })

  as(inspector)
  const [{ id: qualityFlowId }] = (await api.productionQualityFlowList(mine)).data
  const found = { qualityFlowId, deliveryId: '', skuId, registerUser: inspector, stepName: '查货' }
  // The inspector takes 1 of the 4 as rework to be done at home, which leaves 3 for the factory.
  await api.qualityAdd({ ...found, quantity: 1, price: 0.5, memo: '', qualityType: 2 })
  expect(await places()).toEqual({ inspected: 15, defectStock: 1, rework: 3, atHome: 1 })
  as(inspector)
  const [own] = (await api.selfReworkList({ ...everything, orderId, batchNum: '', categoryNum: '' })).data
  const today = { startTime: day(), endTime: day(1) }
  as(administrator)
  // The day's figure is read before the piece is mended, because only a comparison shows that
  // mending does not lower it.
  const { registerRework } = await workingData(today)
  as(inspector)
  await api.registerReworkBatchAdd({ ...own, quantity: 1 })
  // `rework` is taken out of the places because the next steps change it; `rest` has to stay the
  // same to the end.
  const { rework, ...rest } = await places()
  expect(rework).toBe(3)
  expect(await workingData(today), 'a mended piece had needed rework').toMatchObject({ registerRework })

  const query = { factoryId: 2, orderId }
  const [{ deliveryId, flowId, reworkInferiorId }] = await api.reworkNotConfirmDetail(query)
  // Confirms a chosen number for one single line, in contrast to the requests by SKU that take all
  // rework at once.
  const confirm = async (memberId: number, returnQuantity: number) => {
    as(memberId)
    const returnStr = JSON.stringify([{ deliveryId, flowId, reworkInferiorId, returnQuantity }])
    await api.deliveryReturnSave({ ids: String(reworkInferiorId), returnStr, skuStr: '', version: 2 })
  }
  await expect(confirm(inspector, 4)).rejects.toBe('确认数量不能大于返工数(3)')
  await confirm(inspector, 2)
  // The line was confirmed a moment ago, so a second member with the same old page is refused,
  // though one piece of rework is left.
  await expect(confirm(administrator, 2)).rejects.toBe('返工已确认，请刷新')
  expect(await places()).toEqual({ ...rest, toReturn: 2, rework: 1 })
  const [{ returnId }] = await api.reworkConfirmedDetail(query)
  // Lowering the confirmed quantity from 2 to 1 must not lose the other piece: it goes back to the
  // rework, which rises from 1 to 2.
  await api.updateReturnQuantity({ returnId, reworkInferiorId, returnQuantity: 1 })
  expect(await places()).toEqual({ ...rest, toReturn: 1, rework: 2 })
})
