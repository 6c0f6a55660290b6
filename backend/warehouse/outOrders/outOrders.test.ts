/*
 * Drives out orders through the same API calls as the pages and compares the stock before and
 * after. A table of cases takes different types through making, filling, issuing and, where the
 * case can, revoking; the tests after it take up audits, cut strips, replenishment fees and locks.
 * The tests share the seeded records, which are set up afresh before each, so the fixed numbers
 * and codes below rest on that seed. Some tests book moves or receipts directly, to stand for what
 * others do meanwhile.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import type { ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses } from '@/domain/warehouse/outOrders/outOrder'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import type { PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { tickets } from '../../production/cutting/tickets'
import { extraFees } from '../../production/orders/extraFees'
import { startAfresh } from '../../records'
import { now } from '../../time'
import { purchaseOrders, purchaseRecords } from '../purchases/purchases'
import { strips } from '../purchases/strips'
import { book, bookings, goods, lying, moved, stockItemOf, taken, type Goods } from '../stock/stock'
import { thingOf } from '../things'
import { outOrders } from './outOrders'

const { keeper } = memberIds

/**
 * One page large enough that a wanted row isn't lost to paging.
 */
const everything = { currentPage: 1, pageSize: 99 }

beforeEach(() => {
  // Records are reset before the member is set, so each test begins with the seed and acts as the
  // keeper, whatever the last one did.
  startAfresh()
  as(keeper)
})

/**
 * The endpoints take a JSON list even for a single line, so the value is wrapped in one.
 */
const json = (value: unknown) => JSON.stringify([value])
const idOf = (num: string) => purchaseOrders.find(({ orderId }) => orderId === num)!.id

/** Takes a quantity from the places that are offered, as the pages fill it in. */
function choose(entries: PositionEntry[], quantity: number) {
  // Fills from the first place on: 600 from places with 400 and 500 takes 400 and then 200. Places
  // that give nothing are dropped. If all hold too little, the choice is simply smaller, and the
  // stock count in the test shows it.
  let left = quantity
  return entries.flatMap((entry) => {
    // An entry tells its stock in one of two fields, and the other is empty or zero.
    const taken = Math.min(left, entry.number || entry.shelvesNumber)
    left -= taken
    return taken ? { ...entry, quantity: taken } : []
  })
}

/** As it is sent when it is issued: the quantity stands in the field for its place. */
const posted = (chosen: ReturnType<typeof choose>) =>
  chosen.map(({ depotId, depotDetailId, purchaseRecordId, quantity }) => {
    // A depotId of -1 puts the quantity into number, any other into shelvesNumber. The stock field
    // thus carries the chosen quantity, not what lies there.
    return { depotId, depotDetailId, purchaseRecordId, [depotId === -1 ? 'number' : 'shelvesNumber']: quantity }
  })

const newest = async (type: number) => {
  // Packaging, garments and the rest are listed at separate addresses, so the type picks the list.
  // A new type in the table needs its place here, or it is sought among the materials.
  const lists = { 5: api.outOrderMaterialList, 9: api.outOrderMaterialList, 11: api.outOrderMaterialList }
  const find = lists[type as keyof typeof lists] ?? api.outOrderMajorsList
  const products = [7, 10, 16, 18].includes(type)
  // Takes the first row as the latest order, so it must be called after the order is made and
  // before another of the type is.
  return (await (products ? depot.outOrderProductList : find)({ type, ...everything }))[0].id
}

type Case = {
  what: string
  /**
   * Sent as it is to the API and used by newest to find the right list.
   */
  type: number
  /** The code of the goods, and of which kind they are. */
  code: string
  /**
   * Left out, it counts as 0.
   */
  kind?: number
  quantity: number
  /** Makes the order, fills its line and issues it. */
  issue: (outOrderId: () => Promise<number>, audit: (id: number) => Promise<unknown>) => Promise<unknown>
  /**
   * Types are read at different addresses, and some take the order as id, others as outOrderId, so
   * both are passed.
   */
  lines: (order: { id: number; outOrderId: number }) => Promise<ListedOutLine[]>
  /**
   * The ledger code that the latest booking must carry after the issue.
   */
  ledger: number
  /**
   * Differs by type, unlike returnStatus, which the test expects to be 1 for each case.
   */
  status: number
  /**
   * A case without it ends once the issue is checked.
   */
  revoke?: (ids: string) => Promise<unknown>
}

/**
 * Shared by the packaging cases. With satisfies the fields are checked against Case but keep their
 * own types, so that they can be spread into a full case.
 */
const bags = { code: '自封袋30*40', quantity: 600 } satisfies Partial<Case>

test.each<Case>([
  {
    what: 'packaging for a colleague',
    type: 9,
    ...bags,
    lines: api.outCommonDetailMaterialList,
    ledger: 9,
    status: 2,
    // Here the line is saved with its places first, then audited, then issued. The line's number
    // is read back in between, because saving with an empty id makes a new line.
    issue: async (order, audit) => {
      await api.outOrderAdd({ type: 9 })
      const outOrderId = await order()
      const chosen = choose(await api.getUseableStockNumberListForMaterial({ majorId: 1 }), 600)
      const line = { id: '', outOrderId, refId: 1, quantity: 600, addQuantity: 600, memo: '打包', numberStr: chosen }
      await api.outCommonDetailMaterialSave({ details: json(line) })
      await audit(outOrderId)
      const [{ id }] = await api.outCommonDetailMaterialList({ outOrderId })
      // The choice is sent again in its posted form, since the issue goes by what is sent with it.
      await api.outCommonDetailMaterialConfirmOutNew({ jsonStr: json({ id, numberStr: posted(chosen) }) })
    },
  },
  {
    what: 'packaging that a factory gets ahead',
    type: 11,
    ...bags,
    lines: api.outOrderMaterialsDetail,
    ledger: 2,
    status: 1,
    // No audit in this case: the order is confirmed as soon as it has a line. Only the asked
    // number is sent with that line, and the places come with the confirmation.
    issue: async (order) => {
      await api.outOrderAdd({ type: 11, factoryId: 2 })
      const outOrderId = await order()
      await api.outMaterialAdd({ jsonStr: json({ id: '', outOrderId, materialId: 1, outSourceNumber: 600 }) })
      const [{ id }] = await api.outOrderMaterialsDetail({ id: outOrderId })
      const chosen = choose(await api.getUseableStockNumberListForMaterial({ majorId: 1 }), 600)
      await api.outMaterialsConfirm({ jsonStr: json({ id, numberStr: posted(chosen) }) })
    },
  },
  {
    what: 'packaging that goes back',
    type: 5,
    ...bags,
    lines: api.outOrderMaterialDetail,
    ledger: 4,
    status: 1,
    revoke: (ids) => api.outOrderRevokeMaterial({ ids, type: 1 }),
    issue: async (order) => {
      const purchaseOrderId = idOf('CG1009')
      // The field is called productionOrderId, yet it carries the number of the purchase.
      const [bought] = await api.returnMaterialDetail({ productionOrderId: purchaseOrderId })
      // refId names the line of the purchase and goodsId the packaging, as addOutOrderAdd expects
      // them.
      const line = { refId: bought.id, goodsId: bought.materialId, addQuantity: 600 }
      await api.addOutOrderAdd({ purchaseOrderId, type: 5, detailJsonStr: json(line) })
      const [{ id }] = await api.outOrderMaterialDetail({ outOrderId: await order() })
      const chosen = choose(await api.getUseableStockNumberListForMaterial({ majorId: 1, refId: id }), 600)
      // The quantity is saved on the line before the issue is confirmed; making the order has only
      // set what is asked.
      await api.returnGoodsUpdate({ jsonStr: json({ id, quantity: 600, numberStr: chosen }) })
      await api.returnGoodsMaterialOutConfirm({ jsonStr: json({ id, numberStr: posted(chosen) }) })
    },
  },
  {
    what: 'buttons for a factory that has too few',
    type: 13,
    code: '树脂纽扣NK1120',
    quantity: 50,
    lines: api.outOrderDetail,
    ledger: 36,
    status: 1,
    revoke: (ids) => api.outOrderRevoke({ ids, type: 13 }),
    issue: async (order) => {
      const purchaseOrderId = idOf('CG1002')
      const materials = await api.factoryMajorDetailList({ purchaseOrderId })
      // The purchase has several materials, and the buttons are picked by their template, 5, which
      // is also sent as goodsId.
      const { id: refId } = materials.find(({ templateId }) => templateId === 5)!
      await api.addOutOrderAdd({
        purchaseOrderId,
        type: 13,
        detailJsonStr: json({ refId, goodsId: 5, quantity: 50, memo: '少数' }),
      })
      const [line] = await api.outOrderDetail({ outOrderId: await order() })
      // Nothing has been issued, so refundNumber falls back to the 50 asked for.
      expect(line).toMatchObject({ refundNumber: 50, memo: '少数', useableNumber: 400 })
      const chosen = choose(await api.getUseableStockNumberList({ majorId: 5, refId: line.detailId }), 50)
      // The places are turned into text before the line is, so they arrive as JSON within JSON;
      // the other cases send them as a list.
      await api.returnGoodsReturnConfirm({ jsonStr: json({ ids: line.id, numberStr: JSON.stringify(posted(chosen)) }) })
    },
  },
  {
    what: 'garments that go back',
    type: 7,
    code: 'MS3007-A杏色M',
    quantity: 3,
    lines: depot.outOrderProductDetail,
    ledger: 4,
    status: 1,
    revoke: (ids) => depot.outOrderRevokeProduct({ ids, type: 1 }),
    issue: async (order, audit) => {
      const purchaseOrderId = idOf('CG1010')
      const [{ id: refId, skuId }] = await depot.outMajorsReturnProductDetail({ productionOrderId: purchaseOrderId })
      // Sent without a quantity; the 3 are set afterwards by returnGoodsUpdate, before the audit.
      await api.addOutOrderAdd({ purchaseOrderId, type: 7, detailJsonStr: json({ refId, goodsId: skuId }) })
      const outOrderId = await order()
      const [{ id }] = await depot.outOrderProductDetail({ outOrderId })
      await api.returnGoodsUpdate({ jsonStr: json({ id, quantity: 3 }) })
      await audit(outOrderId)
      // Names only the line and no places, so where the garments are taken from is not decided
      // here.
      await depot.productOutConfirm({ ids: String(id), outOrderId })
    },
  },
  {
    what: 'spoilt samples',
    type: 16,
    code: 'JY2031-C米白S',
    kind: 3,
    quantity: 2,
    lines: depot.outDetailInferiorList,
    ledger: 24,
    status: 2,
    revoke: (ids) => depot.outOrderRevoke({ ids, type: 16 }),
    issue: async (order, audit) => {
      await api.outOrderAdd({ type: 16 })
      const outOrderId = await order()
      const chosen = choose(await depot.getUseableNumberList({ refId: 1 }), 2)
      await depot.outProductSave({ details: json({ id: '', outOrderId, refId: 1, quantity: 2, numberStr: chosen }) })
      await audit(outOrderId)
      const [{ id }] = await depot.outDetailInferiorList({ outOrderId })
      // The audit has passed with the same 2 that are posted now.
      await depot.inferiorSampleConfirmOut({ details: json({ id, numberStr: posted(chosen) }) })
    },
  },
])('$what leave the stock once, and are back when that is revoked', async (each) => {
  // The code alone isn't enough, as sound and spoilt goods may share it, so the kind is compared
  // too.
  const isIt = ({ id, kind }: Goods) => kind === (each.kind ?? 0) && thingOf(id).code === each.code
  const { id: goodsStockId } = goods.find(isIt)!
  // A function, because the stock has to be counted anew after each step.
  const there = () => sumBy(lying({ goodsStockId }), 'quantity')
  const before = there()
  // The case is handed the audit and calls it or not, as its type demands.
  await each.issue(
    () => newest(each.type),
    (id) => api.outOrderCheck({ id }),
  )
  // Exactly the quantity and no more, which would also show a line that was booked twice.
  expect(there()).toBe(before - each.quantity)
  // The first booking is taken as the latest, so nothing else may be booked between the issue and
  // this line.
  expect(bookings.all()[0].type).toBe(each.ledger)

  const outOrderId = await newest(each.type)
  const [line] = await each.lines({ id: outOrderId, outOrderId })
  expect(line).toMatchObject({ status: each.status, returnStatus: 1 })
  // The refusal is compared as a bare string, not as an Error. This must stand before the
  // revocation, after which the order has no issued line.
  await expect(api.outOrderDelete({ id: outOrderId, type: each.type })).rejects.toBe(
    '已出库的出库单不能删除，请先撤销出库',
  )
  if (!each.revoke) return
  await each.revoke(String(line.id))
  // The full number is back, so the revocation has undone the whole issue.
  expect(there()).toBe(before)
})

test('nothing leaves with an order whose audit was taken back, or that says more than was audited; nobody fills one that was deleted', async () => {
  // Asks for an order that has not been issued, since the steps below have to be refused for other
  // reasons than that.
  const { id, status } = (await depot.outOrderProductList({ ...everything, type: 10, outStoreStatus: 0 }))[0]
  const [{ id: lineId, numberStr }] = await depot.outProductList({ outOrderId: id })
  const issue = () => depot.outProductConfirmOut({ details: json({ id: lineId, numberStr }) })
  // Brings the order to audited whichever of the two states it has in the seed, so that the audit
  // can be taken back below.
  if (status === auditStatuses.toAudit) await api.outOrderCheck({ id })
  const saveOne = (quantity: number) =>
    depot.outProductSave({ details: json({ id: lineId, outOrderId: id, refId: 1, quantity, numberStr }) })
  await api.outOrderCancelCheck({ id })
  await expect(issue()).rejects.toBe('请先审核出库单')
  // A quantity of 0 leaves no line that wants anything, which is what the audit then refuses.
  await saveOne(0)
  await expect(api.outOrderCheck({ id })).rejects.toBe('请先填写出库明细，再审核')
  await saveOne(1)
  await api.outOrderCheck({ id })
  // One was audited and two are saved now, so the order has to be audited again before anything
  // leaves.
  await saveOne(2)
  await expect(issue()).rejects.toBe('请先审核出库单')
  await api.outOrderDelete({ id, type: 10 })
  // The message differs from the one before: an order that is deleted is refused as such, not as
  // unaudited.
  await expect(issue()).rejects.toBe('出库单已删除')
  const line = { id: lineId, outOrderId: id, refId: 1, quantity: 1, numberStr: '' }
  await expect(depot.outProductSave({ details: json(line) })).rejects.toBe('出库单已删除')
})

test('where packaging lies is chosen after the audit, but no more of it leaves than was audited', async () => {
  await api.outOrderAdd({ type: 9 })
  const outOrderId = await newest(9)
  let id: number | '' = ''
  async function statusWith(quantity: number) {
    // The asked number stays at 120 while the quantity changes. The first call has no id and makes
    // the line; the later ones use the id read back here and change that same line.
    await api.outCommonDetailMaterialSave({ details: json({ id, outOrderId, refId: 1, addQuantity: 120, quantity }) })
    id = (await api.outCommonDetailMaterialList({ outOrderId }))[0].id
    return outOrders.get(outOrderId).status
  }
  await statusWith(0)
  await api.outOrderCheck({ id: outOrderId })
  // The two calls run in this order. Filling in 120 stays within the 120 asked and keeps the
  // audit, while 3000 goes beyond it and sends the order back.
  expect([await statusWith(120), await statusWith(3000)]).toEqual([auditStatuses.audited, auditStatuses.toAudit])
})

test('a piece is cut off a strip for a colleague; the rest keeps its number, and nobody else gets the strip meanwhile; it comes back to where the rest lies by then', async () => {
  await api.outOrderAdd({ type: 14 })
  const outOrderId = await newest(14)
  // Called twice, so that two lines of one order compete for the same strip.
  const add = () => api.returnGoodsAddMajor({ details: json({ id: '', outOrderId, goodsId: 2, addQuantity: 10 }) })
  await add()
  await add()
  const [line, other] = await api.outOrderDetail({ outOrderId })
  const [strip] = await api.getUseableStockStripList({ majorId: 2 })
  const cut = (refId: number, cutNum: number) =>
    api.majorsStripRefBatchUpdate({ refId, strips: json({ id: strip.id, outStatus: 1, cutNum }) })
  // One more than the strip holds is refused, and nothing is saved on the line, so the cut of 10
  // can follow.
  await expect(cut(line.id, strip.quantity + 1)).rejects.toBe('裁剪数量不能大于该条的库存数')
  await cut(line.id, 10)
  // The strip would have enough left for 5, but it is held whole by the first line until that is
  // issued.
  await expect(cut(other.id, 5)).rejects.toBe('勾选的条数已被其他出库单调用')
  await api.returnGoodsApplyUseOut({ jsonStr: json({ ids: line.id, stripIds: String(strip.id) }) })
  // Just the 10 are gone; the rest lies there under the same strip, and the next lines show it
  // offered with its old number.
  expect(sumBy(lying({ stripId: strip.id }), 'quantity')).toBe(strip.quantity - 10)
  const rest = (await api.getUseableStockStripList({ majorId: 2 })).find(({ id }) => id === strip.id)
  expect(rest).toMatchObject({ num: strip.num, quantity: strip.quantity - 10, outStatus: 0 })

  // The rest is moved three times and ends at 2, so the piece must follow its latest place and not
  // one it passed through.
  for (const place of [2, 1, 2]) book(ledgerCodes.move, moved(lying({ stripId: strip.id }), place), acting(keeper))
  await api.outOrderRevoke({ ids: String(line.id), type: 14 })
  // One lot and not two: piece and rest are joined again at their full length.
  expect(lying({ stripId: strip.id })).toMatchObject([{ depotDetailId: 2, quantity: strip.quantity }])
  // The revoked line no longer holds the strip, so the cut that was refused above now goes
  // through.
  await cut(other.id, 5)
})

test('a factory pays for what it got once more, by the yard as it was bought, and not for what came back', async () => {
  const { id: purchaseRecordId } = purchaseRecords.find(({ detailId }) => detailId === 3)!
  const { id: stripId } = strips.find((strip) => strip.purchaseRecordId === purchaseRecordId)!
  // 45.72 metres are 50 yards of 0.9144. The roll is booked without a position and under its
  // delivery, so that the strip has something to be cut from.
  const roll = { goodsStockId: stockItemOf(2, 3).id, depotDetailId: 0, stripId, quantity: 45.72 }
  book(0, [roll], acting(keeper), { purchaseRecordId })
  // 9.144 metres, that is 10 yards.
  const linen = { refId: 3, goodsId: 3, quantity: 9.144, memo: '裁坏' }
  await api.addOutOrderAdd({ purchaseOrderId: idOf('CG1002'), type: 12, detailJsonStr: json(linen) })
  const [{ id }] = await api.outOrderDetail({ outOrderId: await newest(12) })

  async function issue(cutNum: number) {
    // The length is saved on the line anew each time, because a revocation clears the strips of
    // the line.
    await api.majorsStripRefBatchUpdate({ refId: id, strips: json({ id: stripId, outStatus: 1, cutNum }) })
    await api.returnGoodsReturnConfirm({ jsonStr: json({ ids: id, stripIds: String(stripId) }) })
    await api.addProductionExtraFee({ ids: String(id) }) // after the issue itself
  }
  // Read by line, so fees of other origin don't disturb the count.
  const charged = () => extraFees.all(({ outLineId }) => outLineId === id).map(({ amount }) => amount)
  const revoke = () => api.outOrderRevoke({ ids: String(id), type: 12 })
  await issue(9.144)
  // 10 yards cost 210, so 21 a yard; the amount is negative because the factory is charged.
  expect(charged()).toEqual([-210])
  await revoke()
  // Revoking takes the fee away as well, so the next issue doesn't leave two.
  expect(charged()).toEqual([])
  await issue(18.288)
  // 18.288 metres are 20 yards, and 20 × 21 = 420.
  expect(charged()).toEqual([-420])
  // Marked as paid directly in the records, which is what the refusal below depends on.
  extraFees.find(({ outLineId }) => outLineId === id)!.paid = true
  await expect(revoke()).rejects.toBe('补发费用已支付，不能撤销')
  // 45.72 - 18.288 = 27.432: the first cut came back whole, and the refused revocation left the
  // second one out.
  expect(sumBy(lying({ stripId }), 'quantity')).toBe(27.432)
})

test('a factory gets once more only what is not locked for others', async () => {
  const purchaseOrderId = idOf('CG1003')
  const { id: refId, number } = (await api.factoryMajorDetailList({ purchaseOrderId })).find(
    ({ templateId }) => templateId === 2,
  )!
  // The other 60 are locked for an order.
  expect(number).toBe(215) // of 275
  // One more than is free, though well within the 275 that lie there.
  const line = { refId, goodsId: 2, quantity: 216, memo: '裁坏' }
  await expect(api.addOutOrderAdd({ purchaseOrderId, type: 12, detailJsonStr: json(line) })).rejects.toBe(
    '补发数量不能大于可用库存',
  )
})

async function lockedLine() {
  // Reads order and line afresh on each call, so a test can compare what is offered before and
  // after a move. A getType of 1 marks the line that is covered from stock.
  const outOrder = (await api.outOrderMajorsList({ type: 0, ...everything })).find((each) => each.num === 'CK000002')!
  return (await api.majorsDetail({ id: outOrder.id })).find(({ getType }) => getType === 1)!
}

test('an order offers the same strip, wherever somebody lays the others meanwhile', async () => {
  const { selectedTripIds } = await lockedLine()
  const [{ goodsStockId, receiptId }] = lying({ stripId: Number(selectedTripIds) })
  // The other strips of the same goods and the same receipt: these come closest to being mistaken
  // for the chosen one when the lots change places.
  const other = lying({ goodsStockId, receiptId }).filter(({ stripId }) => stripId !== Number(selectedTripIds))
  book(ledgerCodes.move, moved(other, 2), acting(keeper))
  expect((await lockedLine()).selectedTripIds).toBe(selectedTripIds)
})

test('where a later strip is enough for a lock, the rest of an older one stays', async () => {
  const [oldest, next] = lying({ goodsStockId: 1 })
  // Takes all but 20 off the oldest strip, which is then too short for the lock.
  book(ledgerCodes.materialRequisition, taken([{ ...oldest, quantity: oldest.quantity - 20 }]), acting(keeper))
  expect((await lockedLine()).selectedTripIds).toBe(String(next.stripId))
})

test('materials that were locked for an order go out with it, and nobody else can take them; they come back until it is cut', async () => {
  const line = await lockedLine()
  // The line names the warehouse as its supplier because it was covered from stock, and one strip
  // is proposed for it.
  expect(line).toMatchObject({ supplierName: '仓库存货', part: '口袋布', selectedTripNum: 1 })
  const stockOf = async () => (await depot.goodsStockMajorsList({ refId: 2, ...everything }))[0]
  expect((await stockOf()).lockNumber).toBe(60)
  const issue = () =>
    api.outMajorsConfirm({ jsonStr: json({ ids: line.id, stripIds: line.selectedTripIds, numberStr: '' }) })
  const revoke = () => api.outOrderRevoke({ ids: String(line.id), type: 0 })
  await issue()
  // With the lock gone, what is usable is the 275 less what went out. Had the lock stayed, its 60
  // would be subtracted once more.
  expect(await stockOf()).toMatchObject({ lockNumber: 0, useableNumber: 275 - line.outSourceNumber! })
  await revoke()
  // Goods and lock are both back: 275 - 60 = 215.
  expect(await stockOf()).toMatchObject({ lockNumber: 60, useableNumber: 215 })
  await issue()
  // The 0 only satisfies the type; this order has a production order, and the ticket must name it
  // to count as made from these materials.
  const { productionOrderId: orderId = 0 } = outOrders.get(line.outOrderId)
  // Added after the second issue, so its time isn't earlier than that of the booking, and the
  // materials count as cut.
  tickets.add({ orderId, skuId: 5, quantity: 20, number: 1, num: 'F009999', bed: 1, createTime: now() })
  await expect(revoke()).rejects.toBe('出库后已裁货或交货，不能撤销')
})
