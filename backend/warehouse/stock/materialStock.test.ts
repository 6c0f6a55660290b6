/*
 * Runs the material stock through sequences of calls in which merging, cutting, counting or moving
 * meets orders and receipts that already refer to it. Each test starts from fresh records, so its
 * ids and quantities rest on the demonstration data and not on the test before. An order is
 * usually set up first and issued later by a separate call, which leaves room to change the stock
 * in between. Results are read through the lists a user sees as well as directly from the lots
 * that lie in stock.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { strips } from '../purchases/strips'
import { lying } from './stock'

beforeEach(() => {
  startAfresh()
  as(memberIds.keeper)
})

const everything = { currentPage: 1, pageSize: 99 }
/**
 * The empty filters let every movement of the stock through, so the first row can be taken as the
 * latest one.
 */
const anyMovement = { type: '', orderId: '', categoryNum: '', entryType: 1, ...everything } as const
/**
 * The endpoints take their lines as JSON text of an array, so a single line is wrapped in one.
 */
const json = (value: object) => JSON.stringify([value])

/** The denim of the demonstration, and what is left of the one that was entered twice. */
const [denim, oldDenim] = [
  { goodsStockId: 1, template: 2, strip: 7 },
  { goodsStockId: 3, template: 7, strip: 9 },
]

/** A colleague is to get 5 metres of a strip. */
async function ask({ template, strip }: typeof denim) {
  await api.outOrderAdd({ type: 14 })
  // The id of the new order is read from the first row of the list, which therefore has to begin
  // with the newest.
  const [{ id: outOrderId }] = await api.outOrderMajorsList({ type: 14, ...everything })
  await api.returnGoodsAddMajor({ details: json({ id: '', outOrderId, goodsId: template, addQuantity: 5 }) })
  const [{ id }] = await api.outOrderDetail({ outOrderId })
  await api.majorsStripRefBatchUpdate({ refId: id, strips: json({ id: strip, outStatus: 1, cutNum: 5 }) })
  // Issuing is handed back as a function and not done here, so a test can alter the stock while
  // the order is still waiting.
  return { id, issue: () => api.returnGoodsApplyUseOut({ jsonStr: json({ ids: id, stripIds: String(strip) }) }) }
}

/**
 * Sums all lots of the strip, whatever stock or position they are in, so the figure stays
 * comparable across a merge.
 */
const quantityOf = (stripId: number) => sumBy(lying({ stripId }), 'quantity')

test('stock that was merged is found by its old labels, and leaves with the orders that named it', async () => {
  const order = await ask(oldDenim)
  const before = quantityOf(oldDenim.strip)
  // Read before the merge, since the surviving stock has to show the same locked quantity
  // afterwards.
  const { lockNumber } = (await depot.goodsStockMajorsList({ refId: denim.template, ...everything }))[0]
  // Stock 1 goes into stock 3, yet the searches below still use template 2, the label of the stock
  // that was merged away.
  await stock.goodsStockMajorMerge({ mergeIds: String(denim.goodsStockId), assignId: oldDenim.goodsStockId })
  const [found] = await depot.goodsStockMajorsList({ refId: denim.template, ...everything })
  expect(found).toMatchObject({ id: oldDenim.goodsStockId, lockNumber })
  expect(await stock.majorsLockList({ majorsId: denim.template, ...everything })).toMatchObject([{ lockNumber }])
  const places = await depot.depotPositionListMajor({ templateId: denim.template, ...everything })
  expect(places[0].goodsStockId).toBe(oldDenim.goodsStockId)
  await order.issue()
  expect(quantityOf(oldDenim.strip)).toBe(before - 5)

  const other = await ask(denim)
  // Merges the other way round, so stock 3, from which the first order was issued, ends up empty.
  // That is why revoking that order is refused below.
  await stock.goodsStockMajorMerge({ mergeIds: String(oldDenim.goodsStockId), assignId: denim.goodsStockId })
  await other.issue()
  expect(lying({ goodsStockId: oldDenim.goodsStockId })).toEqual([])
  const revoked = api.outOrderRevoke({ ids: String(order.id), type: 14 })
  // The promise is rejected with the message itself and not with an Error, hence toBe on the
  // rejected value.
  await expect(revoked).rejects.toBe('库存已合并到其他物料，不能撤销')
})

test('a strip that is cut keeps its number, its sequence code and the order that waits for it', async () => {
  const order = await ask(denim)
  const { sequenceNum, num } = strips.get(denim.strip)
  // Both pieces name the same source strip. The 80 stays under the old strip, as the 75 left after
  // issuing 5 shows, and the 8 becomes a new one.
  const pieces = [80, 8].map((quantity) => ({ sourceStripId: denim.strip, width: '', quantity }))
  await stock.majorsStripSplit({ strips: JSON.stringify(pieces) })
  const { goodsStockId } = denim
  const [split] = await stock.storageDetailList({ goodsStockId, ...anyMovement })
  // A split changes no total length, so the shelved quantity is 0, while one strip has become two,
  // which makes 2 - 1 = 1.
  expect(split).toMatchObject({ type: 16, shelvesNumber: 0, shelvesStripNumber: 1 })
  await order.issue()
  expect(strips.get(denim.strip)).toMatchObject({ num, sequenceNum })
  expect(quantityOf(denim.strip)).toBe(75)
  const [cut] = await stock.spaceDetailList({ goodsStockId, ...anyMovement })
  // The strip is shorter by 5 but still lies there with 75, so the number of strips changes by 0.
  expect(cut).toMatchObject({ number: -5, stripNumber: 0, depotDetailName: 'M-01-01' })
})

test('a receipt stays once its strip was counted to be longer', async () => {
  const [strip] = lying({ stripId: 8 })
  const place = { goodsStockId: strip.goodsStockId, depotId: -1, depotDetailId: '' as const }
  // The count finds 2 more than the books hold, a surplus that the receipt never brought in.
  const counted = { majorStripId: 8, beforeQuantity: strip.quantity, afterQuantity: strip.quantity + 2, status: 0 }
  await depot.checkByStrip({ ...place, listStripStr: json(counted), source: 0 })
  await expect(stock.goodsStockDetailDelete({ id: strip.receiptId })).rejects.toBe('货物已盘点出更多，不能撤销')
  // The refused revocation must leave the counted quantity in place, not half undone.
  expect(quantityOf(8)).toBe(strip.quantity + 2)
})

test('what was cut off a strip comes back to where the strip lies now', async () => {
  const { id, issue } = await ask(denim)
  await issue()
  // Read after issuing, so the quantity is what remained once the 5 metres were gone, and the move
  // takes all of it.
  const [{ depotDetailId, quantity: beforeQuantity }] = lying({ stripId: denim.strip })
  const move = (from: number, to: number) => {
    const listStripStr = json({ majorStripId: denim.strip, beforeQuantity, depotDetailId: from })
    const target = { goodsStockId: denim.goodsStockId, afterDepotId: 1, afterDepotDetailId: to }
    return depot.moveByStripBatch({ ...target, listStripStr })
  }
  await move(depotDetailId, 2)
  await api.outOrderRevoke({ ids: String(id), type: 14 })
  // The 5 metres return to position 2 although they were cut elsewhere. The expected array has one
  // element, so they must also have joined the remaining lot and not lie beside it.
  expect(lying({ stripId: denim.strip })).toMatchObject([{ depotDetailId: 2, quantity: beforeQuantity + 5 }])
})
