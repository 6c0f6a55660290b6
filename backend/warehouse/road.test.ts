/*
 * Takes fabric, packaging and garments through the warehouse by the same api calls that the pages
 * use, and compares what the pages then show with the records behind them. `as` sets who is
 * calling, and the records start afresh before each test, so tests do not depend on one another,
 * but the order of calls within one matters. `bringIn`, `giveShirts` and `sendBack` do the long
 * ways that lead up to a check: goods onto a position, an order with its cloth, a strip back to
 * its supplier. Where a step must be refused, the test expects the exact message.
 */
import { beforeEach, expect, test } from 'vitest'
import { cancelCompleteOutBatchOrder, completeOutBatchOrder } from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { majorEntryDiffList, majorsStripListDiffStrip } from '@/api/production/productionOrderApi'
import * as depot from '@/api/warehouse/depotApi'
import { purchaseDelete, purchaseRecordGetScanInfo } from '@/api/warehouse/materialPurchaseApi'
import * as stock from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { readWarehouseLabel } from '@/domain/codes/warehouseLabels'
import { billReview } from '@/domain/finance/bill'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { openReceipt } from '@/domain/warehouse/purchases/receipt'
import { as } from '../../tests/member'
import { openTurns, stations } from '../approvals/next'
import { giveToDo, toDos } from '../approvals/toDos'
import { financeBills } from '../finance/bills'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { orderLines } from '../production/orders/orderLines'
import { orders, ordersOfBatch } from '../production/orders/orders'
import { preProductionSamples } from '../production/puttingOut/preProductionSamples'
import { putOut } from '../production/puttingOut/puttingOut'
import { startAfresh } from '../records'
import { skus } from '../styles/styles'
import { tellOfMaterials } from './outOrders/materialTurns'
import { dueOf, isFromStock, linesOf, lockedFor, lotsFor, orderOf, outLines } from './outOrders/outOrders'
import { positions } from './positions'
import { purchaseCode } from './purchases/purchaseCodes'
import { purchaseLines, purchaseOrders, purchaseRecords } from './purchases/purchases'
import { addStrip, strips } from './purchases/strips'
import { book, bookings, goods, lying, stockItemOf } from './stock/stock'

/**
 * The keeper handles the stock; the administrator stands for those who make orders and receive
 * what is issued.
 */
const { administrator, keeper } = memberIds
/**
 * One page that is large enough for the test data, so that no row is missed by paging.
 */
const everything = { currentPage: 1, pageSize: 99 }
/**
 * The list of cuttings expects all its filters; blank ones leave every row in.
 */
const anyCutting = {
  categoryNum: '',
  purchaseTimeStart: '',
  purchaseTimeEnd: '',
  diffPercent1Start: '',
  diffPercent1End: '',
  diffPercentStart: '',
  diffPercentEnd: '',
}
const anyLedger = { type: '', orderId: '', categoryNum: '', entryType: 1, ...everything } as const

// The tests change shared records directly, by removing bookings or setting a bill's state, and
// that must not reach the next test.
beforeEach(startAfresh)

/**
 * Looks the id up by the printed name, so the tests do not rest on how positions are numbered.
 */
const positionNamed = (name: string) => positions.find(({ position }) => position === name)!.id

/** The delivery that a label names, as the receipt sees it. */
async function delivery(text: string) {
  // Takes the path of a scan: the text gives a record, the record its purchase and line, and these
  // the detail and the list of deliveries.
  const { recordId = '' } = readWarehouseLabel(text)
  const { purchaseOrderId = '', detailId = '' } = (await purchaseRecordGetScanInfo({ recordId }))!
  const line = { purchaseOrderId, detailId }
  const detail = await depot.storageMajors(line)
  // The ids from the label are text while records have numbers, hence the conversion in the search
  // that follows.
  const records = await depot.purchaseRecordStorageList({ ...line, type: detail.type })
  return { line: { ...line, recordId }, detail, record: records.find(({ id }) => id === Number(recordId))! }
}

/** The only jersey there is, three strips for the T-shirts, from the first label to a position. */
async function bringIn() {
  const { id: jersey } = stockItemOf(goodsFamilies.materials, 1)
  const isOfJersey = ({ goodsStockId }: { goodsStockId: number }) => goodsStockId === jersey
  // Removes whatever jersey was booked before, so that the three strips are all there is and later
  // totals can be stated exactly.
  bookings.all(({ changes }) => changes.some(isOfJersey)).forEach(({ id }) => bookings.remove(id))

  const label = purchaseCode(1, strips.get(1))
  // The delivery is signed for before anything is measured or received.
  await depot.confirmSignBatch({ ids: '1' })
  const { line, detail, record } = await delivery(label)
  // Each strip is measured half a unit shorter than it was bought, 24.8 becoming 24.3 for one of
  // them. Over three strips 76.5 turns into 75, so a test can tell which of the two figures a page
  // uses.
  const measured = record.purchaseStripList.map(({ id, width, quantity }) => {
    return { id, purchaseRecordId: record.id, majorsId: detail.templateId, width, quantity: quantity - 0.5 }
  })
  // This has to come before the receipt, which leaves out strips that have no measured quantity.
  await depot.majorsStripRefStorageAdd({ strips: JSON.stringify(measured) })
  const majorStripIds = measured.map(({ id }) => id).join()
  // The strips decide what is booked; the 75 merely agrees with their sum.
  const receipt = { purchaseRecordId: record.id, addNumber: 75, majorStripIds }
  await depot.stockEntryBillDetailAdd({ entryDetail: JSON.stringify([receipt]) })
  // Asked only now, because it lists the strips that wait in incoming stock, and before the
  // receipt there are none.
  const { goodsStockId, majorsStripVoList } = (await depot.getShelvingMajorsInfo(line))!
  const depotDetailId = positionNamed('M-01-02')
  // One line for each strip, named by `majorsStripId`, so each is moved whole.
  const lines = majorsStripVoList.map(({ id, quantity }) => {
    return { goodsStockId, majorsStripId: id, shelvesNumber: quantity, depotDetailId }
  })
  await depot.goodsStockDetailAdd({ goodsDepotPositions: JSON.stringify(lines) })
  return { label, goodsStockId }
}

const stockOf = async (refId: number) => (await depot.goodsStockMajorsList({ refId, ...everything }))[0]

/**
 * Counts only to-dos that are still open, so a notice that has been dealt with reads as not told.
 */
const isTold = (text: string, who = administrator) =>
  toDos.all(({ title, toUserId, status }) => title === text && toUserId === who && !status).length > 0

test('a fabric comes in, is put away, goes out to the workshop, and is received there for good', async () => {
  as(keeper)
  await bringIn()
  // Nothing is left in incoming stock, and all 75 lie on the position in three strips.
  expect(await stockOf(1)).toMatchObject({ number: 0, shelveNumber: 75, shelvesStripNumber: 3 })

  const { id: productionOrderId } = orders.find(({ batchNum }) => batchNum === 'SC1001-1')!
  const isForIt = ({ orderNum }: { orderNum: string }) => orderNum === 'SC1001-1'
  const outOrder = (await api.outOrderMajorsList({ type: 0, ...everything })).find(isForIt)!
  // Reads the line anew at each call, since issuing, revoking and receiving all change it.
  const jersey = async () => (await api.majorsDetail({ id: outOrder.id })).find(({ templateId }) => templateId === 1)!
  const line = await jersey()
  // Before the issue all three strips are already chosen for the line, and it is not issued yet.
  expect(line).toMatchObject({ outSourceNumber: 75, storingNum: 75, status: 0, selectedTripNum: 3 })
  const issue = { ids: line.id, outOrderId: outOrder.id, stripIds: line.selectedTripIds, outType: 1, numberStr: '' }
  const { outBatchId: refId } = orders.get(productionOrderId)
  // An open notice about putting out is laid down by hand, to see whether the issue settles it.
  giveToDo([administrator], { type: toDoType.puttingOut, refId, title: '跟单通知' })
  const notice = toDos.find(({ type }) => type === toDoType.puttingOut)!
  const others = linesOf(outOrder.id).filter(({ id }) => id !== line.id)
  // With the other lines gone the jersey is the last material that is due, so issuing it must
  // close the notice.
  others.forEach(({ id }) => outLines.remove(id))
  expect(notice.status).toBe(toDoStatus.open)
  await api.outMajorsConfirm({ jsonStr: JSON.stringify([issue]) })
  expect(notice.status).toBe(toDoStatus.done)
  // Taking the issue back turns the notices round: the keeper is asked to issue again, and nobody
  // is asked to receive.
  await api.outOrderRevoke({ ids: String(line.id), type: 0 })
  expect([isTold('有物料待出库', keeper), isTold('有物料待接收')]).toEqual([true, false])
  // The same request works a second time only because the first was revoked; the third one below
  // is refused.
  await api.outMajorsConfirm({ jsonStr: JSON.stringify([issue]) })
  expect([isTold('有物料待出库'), isTold('有物料待接收')]).toEqual([false, true])
  expect(await jersey()).toMatchObject({ outSourceNumber: 75, storingNum: 0, returnStatus: 1, receiveStatus: 0 })
  await expect(api.outMajorsConfirm({ jsonStr: JSON.stringify([issue]) })).rejects.toBe('该明细已出库，请刷新后重试')
  // What has been issued can no longer be used, although the workshop has not received it yet.
  expect(await stockOf(1)).toMatchObject({ useableNumber: 0 })

  as(administrator)
  const [arrived] = await api.receiveMajorsList({ productionOrderId })
  expect(arrived).toMatchObject({ id: line.id, outSourceNumber: 75, receiveStatus: 0 })
  // Receiving settles the notice, and from here on the issue is final.
  await api.receive({ ids: String(line.id) })
  expect(isTold('有物料待接收')).toBe(false)

  as(keeper)
  expect(await jersey()).toMatchObject({ receiveStatus: 2, receiveFacroty: '锦云生产车间' })
  // The stock is read once more after the refusal, to make sure that nothing came back.
  await expect(api.outOrderRevoke({ ids: String(line.id), type: 0 })).rejects.toBe('工厂已接收，不能撤销')
  expect(await stockOf(1)).toMatchObject({ useableNumber: 0 })
})

test('whoever makes an order hears of packaging that was issued for it, until he has received it', async () => {
  as(keeper)
  const { id } = (await api.outOrderMaterialList({ type: 2, outStoreStatus: 0, ...everything }))[0]
  const [line] = await api.outOrderMaterialsDetail({ id })
  // Packaging has no strips, so the place to take it from is asked for first.
  const [place] = await api.getUseableStockNumberListForMaterial({ majorId: line.materialId! })
  // `numberStr` lists places with their quantities here, whereas fabric leaves it empty and names
  // strips.
  await api.outMaterialsConfirm({
    jsonStr: JSON.stringify([{ id: line.id, numberStr: [{ ...place, quantity: 100 }] }]),
  })
  expect(isTold('有包材待接收')).toBe(true)
  as(administrator)
  // The notice ends with the receipt, not with the issue.
  await api.confirmReceive({ ids: String(line.id) })
  expect(isTold('有包材待接收')).toBe(false)
})

test('who makes a third of the white garments gets a third of the white fabric, and of what is locked for them', async () => {
  as(keeper)
  await bringIn()
  const own = orders.find(({ batchNum }) => batchNum === 'SC1001-1')!
  /** Half of what the workshop makes in a colour. */
  const give = (factoryId: number, color: string) => {
    // The workshop's own lines stay as they are and half as much is put out on top. The other
    // factory then makes 0.5 of 1.5, which is the third that the test is named after.
    const made = orderLines.all(({ orderId, skuId }) => orderId === own.id && skus.get(skuId).color === color)
    const lines = [{ skuId: made[0].skuId, quantity: sumBy(made, 'quantity') / 2 }]
    const order = { factoryId, productionType: '0,1,2', wages: 6, steps: [], prices: [], lines }
    putOut(own.purchaseOrderId, {}, [order])
  }
  // One factory gets white garments and another black ones, so the white fabric concerns only the
  // first of them.
  give(2, '米白')
  give(3, '黑色')
  const dueTo = (factoryId: number) =>
    outLines
      .all((line) => orderOf(line).factoryId === factoryId && isFromStock(line) && lockedFor(line).length > 0)
      .map((line) => dueOf(line, lotsFor(line)))
  // The 60 that are locked are split two to one, 40 for the workshop and 20 for the second
  // factory. The third makes black garments and has no claim.
  expect([1, 2, 3].map(dueTo)).toEqual([[40], [20], []])

  const desk = await api.outOrderMajorsList({ type: 0, purchaseOrderNum: 'CG1001', ...everything })
  // Finds a factory's out order in the list read above, but reads its lines anew, so the state
  // after the issue is seen.
  const jerseyFor = async (factory: string) => {
    const { id } = desk.find(({ factoryName }) => factoryName === factory)!
    return (await api.majorsDetail({ id })).find(({ templateId }) => templateId === 1)!
  }
  const { id, outOrderId, selectedTripIds } = await jerseyFor('远山制衣厂')
  const issue = { ids: id, outOrderId, stripIds: selectedTripIds, outType: 1, numberStr: '' }
  await api.outMajorsConfirm({ jsonStr: JSON.stringify([issue]) })
  // One strip has gone to the second factory, and the two that were chosen for the workshop must
  // still be there and not issued.
  expect(await jerseyFor('远山制衣厂')).toMatchObject({ selectedTripNum: 1, status: 1 })
  expect(await jerseyFor('锦云生产车间')).toMatchObject({ selectedTripNum: 2, status: 0 })
})

test('sizes that are put out later find their part of the fabric', async () => {
  as(keeper)
  const { id: goodsStockId } = stockItemOf(goodsFamilies.materials, 1)
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1005')!
  const { id: detailId } = purchaseLines.find((line) => line.purchaseOrderId === purchaseOrderId)!
  const { id: purchaseRecordId } = purchaseRecords.find((record) => record.detailId === detailId)!
  // Two rolls of different length, so that the result shows which of them was used.
  const rolls = [30, 29].map((quantity) => {
    return { goodsStockId, depotDetailId: 0, quantity, stripId: addStrip(1, quantity, { purchaseRecordId }).id }
  })
  // Booked directly, without the steps of a receipt, because this test is about sharing out and
  // not about coming in.
  book(ledgerCodes.purchaseReceipt, rolls, acting(keeper), { purchaseRecordId })

  // Puts out 20 pieces of each given size, issues what is offered for them and gives back how much
  // that was. It takes the first out order of the list as the one just made.
  async function issueFor(...sizes: number[]) {
    const lines = sizes.map((skuId) => ({ skuId, quantity: 20 }))
    putOut(purchaseOrderId, {}, [{ factoryId: 1, productionType: '0', steps: [], prices: [], lines }])
    const [{ id: outOrderId }] = await api.outOrderMajorsList({ type: 0, purchaseOrderNum: 'CG1005', ...everything })
    const [{ id, selectedTripIds, outSourceNumber }] = await api.majorsDetail({ id: outOrderId })
    const issue = { ids: id, outOrderId, stripIds: selectedTripIds, outType: 1, numberStr: '' }
    await api.outMajorsConfirm({ jsonStr: JSON.stringify([issue]) })
    return outSourceNumber
  }
  // The two calls run one after the other: the first sizes take the roll of 30, and the later ones
  // must still find the 29.
  expect([await issueFor(1, 2), await issueFor(3, 4)]).toEqual([30, 29])
})

/** White T-shirts that are put out, and their pocket cloth from stock. */
function giveShirts() {
  const lines = [{ skuId: 1, quantity: 60 }]
  const batch = putOut(1, {}, [{ factoryId: 1, productionType: '0,1,2', steps: [], prices: [], lines }])
  const [order] = ordersOfBatch(batch.id)
  // Of the order's materials only the one that comes from stock is of use here.
  const cloth = outLines.find((line) => isFromStock(line) && orderOf(line).productionOrderId === order.id)!
  // Asked afresh each time, because which roll is proposed depends on what other orders have taken
  // meanwhile.
  const offered = async () => (await api.majorsDetail({ id: cloth.outOrderId })).find(({ id }) => id === cloth.id)!
  async function issue() {
    const { selectedTripIds: stripIds } = await offered()
    await api.outMajorsConfirm({ jsonStr: JSON.stringify([{ ids: cloth.id, stripIds, numberStr: '' }]) })
  }
  return { batch, order, cloth, offered, issue }
}

test('when the first roll has used up what was locked, the next orders get theirs from free stock', async () => {
  as(keeper)
  // Three equal orders, all put out before the first roll is issued, so they compete for the same
  // locked cloth.
  const [first, ...others] = [giveShirts(), giveShirts(), giveShirts()]
  await first.issue()
  // The first roll has used up the whole lock, so whatever the others get must come from free
  // stock.
  expect(await stockOf(2)).toMatchObject({ lockNumber: 0 })
  // One order is finished before the next is looked at, as each issue changes what is left.
  for (const { offered, issue } of others) {
    expect(await offered()).toMatchObject({ selectedTripNum: 1, status: 0 })
    await issue()
  }
})

test('no material leaves for a putting-out that is completed, and nobody is asked for it, until that is taken back', async () => {
  const { batch, order, cloth, issue } = giveShirts()
  // Looks at open turns for this out order only, so those of other orders do not count.
  const isAsked = () => openTurns(stations.materialsToIssue, cloth.outOrderId).length > 0
  // `giveShirts` puts out without the api, so the turn for the keeper is opened here.
  tellOfMaterials(order, acting(administrator))
  expect(isAsked()).toBe(true)
  as(administrator)
  await completeOutBatchOrder({ ids: batch.id })
  // Completing the batch must close the turn, or the keeper would be asked for material that he
  // may not issue.
  expect(isAsked()).toBe(false)
  const { data } = await api.orderList({ batchNum: order.batchNum, ...everything })
  // The order reads as completed although nothing has been made.
  expect(data).toMatchObject([{ tagName: '已完成', progress: 0 }])
  as(keeper)
  // Refused even though the cloth is still there and chosen; the state of the batch decides.
  await expect(issue()).rejects.toBe('外发批次已完成，不能出库')
  as(administrator)
  await cancelCompleteOutBatchOrder({ ids: batch.id })
  expect(isAsked()).toBe(true)
  as(keeper)
  // Has no `expect` of its own: the test fails if the call is still refused.
  await issue()
})

test('the ledger of garments tells who moved them, and from where to where', async () => {
  as(keeper)
  // Any lot on that position will do; its SKU is read from the stock item, where `refId` holds it
  // for garments.
  const { goodsStockId, depotDetailId } = lying({ depotDetailId: positionNamed('C-01-02') })[0]
  const skuId = goods.get(goodsStockId).refId
  const move = [{ skuId, number: 1, fromDepotDetailId: depotDetailId, toDepotDetailId: positionNamed('C-01-01') }]
  await depot.productMovePosition({ move: JSON.stringify(move) })
  // One move makes two rows, -1 at the old position and 1 at the new one. They are expected as the
  // first two, ahead of older entries.
  expect((await stock.productList({ goodsStockId, depotType: 1, ...everything })).slice(0, 2)).toMatchObject([
    { type: 20, shelvesNumber: -1, depotDetailName: 'C-01-02', createUserName: '黄丽' },
    { type: 20, shelvesNumber: 1, depotDetailName: 'C-01-01' },
  ])
})

/** A strip leaves on a purchase return of its own. */
async function sendBack(order: string, stripId: number, quantity: number) {
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === order)!
  const { purchaseRecordId, templateId: goodsId } = strips.get(stripId)
  // The return names the purchase line, which is reached from the strip through its purchase
  // record.
  const returned = { refId: purchaseRecords.get(purchaseRecordId!).detailId, goodsId, addQuantity: quantity }
  await api.addOutOrderAdd({ purchaseOrderId, type: 1, detailJsonStr: JSON.stringify([returned]) })
  // The return just made is taken to be the first of the list.
  const [{ id: outOrderId }] = await api.outOrderMajorsList({ type: 1, ...everything })
  const [{ id }] = await api.outOrderDetail({ outOrderId })
  // Ties the strip to the line of the return; this comes before the confirmation that lets it
  // leave.
  await api.majorsStripRefBatchUpdate({ refId: id, strips: JSON.stringify([{ id: stripId, outStatus: 1 }]) })
  const issue = { ids: id, outOrderId, stripIds: String(stripId), outType: 1, numberStr: '' }
  await api.returnGoodsReturnConfirm({ jsonStr: JSON.stringify([issue]) })
  return { id, outOrderId }
}

test('a strip goes back to its supplier: stock, due quantity and ledger agree, until that is revoked', async () => {
  as(keeper)
  const { label, goodsStockId } = await bringIn()
  // Goes through the label again, so the figures are those that a new scan of the delivery would
  // show.
  const due = async () => {
    const { detail, record } = await delivery(label)
    const { mustNumber, number } = openReceipt(detail, record)
    return { mustNumber, number, backStrip: record.backStrip }
  }
  const before = await due()

  const bill = financeBills.find(({ num }) => num === 'CW000005')!
  // The bill is set to reviewed first, so that the return has something to undo.
  bill.examineStatus = billReview.reviewed
  const waiting = () => toDos.all(({ subject, status }) => subject === '采购退货' && status === toDoStatus.open)

  // The return puts the bill back to waiting, and a to-do names the bill and the quantity.
  const { id, outOrderId } = await sendBack('CG1001', 2, 24.3)
  expect(bill.examineStatus, 'nobody pays it unseen').toBe(billReview.waiting)
  expect(waiting()[0].content1).toMatch(/CW000005.*24.3公斤/)
  const line = async () => (await api.outOrderDetail({ outOrderId }))[0]
  expect(await line()).toMatchObject({ refundNumber: 24.3, selectedTripIds: '2' })

  // 75 less 24.3 leaves 50.7, in two strips.
  expect(await stockOf(1)).toMatchObject({ useableNumber: 50.7, useableStripNumber: 2 })
  // What is due falls by the 24.3 that were measured and not by the 24.8 that were bought.
  expect(await due(), 'it was bought as 24.8').toEqual({
    mustNumber: before.mustNumber - 24.3,
    number: 50.7,
    backStrip: 1,
  })
  // The bought quantity stays at 76.5 after the return; only what is in stock changes.
  expect(await line()).toMatchObject({ purchaseNumber: 76.5, number: 50.7 })
  as(administrator)
  const [cut] = (await majorEntryDiffList({ ...anyCutting, ...everything, orderId: 'CG1001' })).data
  // If the return were taken off both in the stock and in the difference, this would not come out
  // equal.
  expect(cut.diffNumber2, 'what went back is missing once').toBe(cut.mainDoNumber - cut.feiNum)
  as(keeper)
  const [movement] = await stock.storageDetailList({ goodsStockId, ...anyLedger })
  // In the ledger the return is negative in quantity and in strips, and bears the number of the
  // purchase.
  expect(movement).toMatchObject({ type: 4, shelvesNumber: -24.3, shelvesStripNumber: -1, orderId: 'CG1001' })

  // Revoking must bring back all of it: the due figures as they were, the full 75 in stock, and no
  // open to-do.
  await api.outOrderRevoke({ ids: String(id), type: 1 })
  expect(await due()).toEqual(before)
  expect(await stockOf(1)).toMatchObject({ useableNumber: 75 })
  expect(waiting()).toEqual([])
})

test('nothing more is to come of a delivery that went back whole', async () => {
  as(keeper)
  const stateOf = async (order: string) =>
    (await api.getMajorRefundList({ orderId: order, ...everything }))[0].storageStatus
  // The state is compared with itself, so the test does not depend on which one the delivery
  // starts in.
  const before = await stateOf('CG1003')
  const [{ goodsStockId }] = lying({ stripId: 8 })
  // The strip is counted as 97 instead of 95, so more leaves than ever came in.
  const listStripStr = JSON.stringify([{ majorStripId: 8, beforeQuantity: 95, afterQuantity: 97, status: 0 }])
  await depot.checkByStrip({ goodsStockId, depotId: -1, depotDetailId: '', listStripStr, source: 0 })
  await sendBack('CG1003', 8, 97)
  // Taken as it stands, 95 less 97 would be -2 received and the delivery would look unfinished;
  // the return counts as the 95 that came.
  expect(await stateOf('CG1003'), 'though it had been counted to be longer').toBe(before)
  as(administrator)
  const { detailId } = purchaseRecords.get(strips.get(8).purchaseRecordId!)
  const rows = await majorsStripListDiffStrip({ purchaseOrderId: 3, detailId, ...everything })
  // For the strip itself nothing is due and nothing is there.
  expect(rows.find(({ num }) => num === strips.get(8).num)).toMatchObject({ shouldEntryNumber: 0, refQuantity: 0 })
})

test('bought garments that went back are not sent once more, and none comes in halves', async () => {
  as(administrator)
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1010')!
  const stored = async () => (await stock.listStorageProduct({ purchaseOrderId }))[0]
  const { id, skuId, quantity, number } = await stored()
  // No quantity is given here; it is set to 3 by the update that follows.
  const detailJsonStr = JSON.stringify([{ refId: id, goodsId: skuId }])
  await api.addOutOrderAdd({ purchaseOrderId, type: 7, detailJsonStr })
  const [{ id: outOrderId }] = await depot.outOrderProductList({ type: 7, ...everything })
  const [line] = await depot.outOrderProductDetail({ outOrderId })
  await api.returnGoodsUpdate({ jsonStr: JSON.stringify([{ id: line.id, quantity: 3 }]) })
  // The return is checked before it is confirmed, and only the confirmation takes the garments
  // out.
  await api.outOrderCheck({ id: outOrderId })
  await depot.productOutConfirm({ ids: String(line.id), outOrderId })
  // The 3 that went back stand on their own: `number` stays as it was, so the remainder does not
  // grow and the supplier is not expected to send them again.
  expect(await stored()).toMatchObject({ number, returnNumber: 3, remainderNumber: quantity - number })

  // Half a garment is refused, while fabric may come in fractions.
  const half = JSON.stringify([{ purchaseDetailId: id, addNumber: 0.5 }])
  await expect(stock.productStock({ entryDetail: half })).rejects.toBe('只能输入正整数')
})

test('a purchase stays as long as somebody refers to it', async () => {
  as(administrator)
  const { id } = purchaseOrders.find(({ orderId }) => orderId === 'CG1006')!
  // A sample before production is enough to count as later business of the purchase.
  const sample = { purchaseOrderId: id, factoryId: 2, skuId: 9, quantity: 1 }
  await api.preProductionCategoryAdd({ jsonArr: JSON.stringify([sample]) })
  await expect(purchaseDelete({ id })).rejects.toBe('该采购单已有后续业务，不能删除')
  // Once the only thing that refers to it is gone, the same call that was refused above must go
  // through.
  await api.preProductionCategoryDelete({ ids: preProductionSamples.all()[0].id })
  await purchaseDelete({ id })
})
