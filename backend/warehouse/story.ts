// What the warehouse has done before the demonstration starts, besides its first receipts of materials.
import { accSub } from '@/domain/arithmetic'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import { followStatuses, lostPlaces, lostStatuses } from '@/domain/warehouse/lostItem'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { checkCauses } from '@/domain/warehouse/stockCheck'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { orderNamed } from '../production/orders/orders'
import { story } from '../records'
import { skus, styles } from '../styles/styles'
import { day, daysAgo } from '../time'
import { issueAll } from './outOrders/issuing'
import { addOutLine, addOutOrder, putOutMaterials } from './outOrders/outOrders'
import { positions } from './positions'
import { purchaseLines, purchaseOrders, purchaseRecords, purchaseSkus } from './purchases/purchases'
import { receiveGarments } from './receipts/garmentReceipts'
import { receive } from './receipts/receipts'
import { addLostItem } from './stock/lostItems'
import { book, bookings, lying, moved, portion, remaining, stockItemOf } from './stock/stock'
import { recount } from './stock/stockChecks'

const { keeper, merchandiser, finisher } = memberIds

/**
 * The ! is a promise that the name exists: an unknown position is not reported as such, but throws
 * where its id is read.
 */
const positionNamed = (name: string) => positions.find(({ position }) => position === name)!.id
const purchaseNamed = (num: string) => purchaseOrders.find(({ orderId }) => orderId === num)!

/** The first line of an order comes in as it was delivered, or with some more. */
function receivePurchase(num: string, addNumber: number) {
  // at(-1) takes the end of what all returns, and the order's first line is expected there, so
  // this depends on the order in which all lists its rows.
  const line = purchaseLines.all(({ purchaseOrderId }) => purchaseOrderId === purchaseNamed(num).id).at(-1)!
  const record = purchaseRecords.find(({ detailId }) => detailId === line.id)!
  receive({ purchaseRecordId: record.id, addNumber }, acting(keeper))
  // A line with a templateId is a material; without one it is packaging, known by its materialId.
  // The id of the stock item goes back to the caller, who puts the goods away with it.
  return stockItemOf(
    line.templateId ? goodsFamilies.materials : goodsFamilies.packaging,
    line.templateId || line.materialId,
  ).id
}

/**
 * Moves goods from place 0, where receipts leave them, to a named position. The receipt therefore
 * has to be booked first, or there is nothing to take.
 */
function putAway(type: LedgerCode, goodsStockId: number, quantity: number, name: string) {
  const lots = portion(lying({ goodsStockId, depotDetailId: 0 }), quantity)
  // The new booking names the order and style of the receipt behind the first lot. With no lots at
  // all, lots[0] is undefined and this line throws.
  const { orderId, categoryNum } = bookings.get(lots[0].receiptId)
  book(type, moved(lots, positionNamed(name)), acting(keeper), { orderId, categoryNum })
}

/**
 * Of 3510 bags received, 3010 go to B-01-01 and 500 of the receipt stay on place 0. The recount
 * then takes 10 off the position, so the 3010 become 3000.
 */
function bags() {
  const goodsStockId = receivePurchase('CG1009', 3510)
  putAway(ledgerCodes.putAway, goodsStockId, 3010, 'B-01-01')
  const place = { goodsStockId, depotDetailId: positionNamed('B-01-01') }
  // The quantity given to recount is the difference, not the counted total: -10 means ten fewer
  // than the books say.
  recount([place], [{ ...lying(place)[0], quantity: -10 }], checkCauses.counted, acting(keeper))
}

function leftover() {
  const [strip] = lying({ stripId: 9 })
  // Works out the difference that brings the strip to exactly 40: one of 37.5 would get 2.5.
  recount([strip], [{ ...strip, quantity: accSub(40, strip.quantity) }], checkCauses.counted, acting(keeper))
}

function garments() {
  const lines = purchaseSkus.inOrder(({ purchaseOrderId }) => purchaseOrderId === purchaseNamed('CG1010').id)
  // The first line gets 8 pieces and the others 4 each, so inOrder above matters: lines[0] is also
  // the one that is put away below.
  const counted = lines.map(({ id }, index) => ({ purchaseDetailId: id, addNumber: index ? 4 : 8 }))
  receiveGarments({ entryDetail: JSON.stringify(counted) }, acting(keeper))
  const [first] = remaining(({ purchaseSkuId }) => purchaseSkuId === lines[0].id)
  // All 8 pieces of the first SKU leave place 0, while the 4 of each other line stay there, so
  // that both states can be seen.
  putAway(ledgerCodes.putAway, first.goodsStockId, 8, 'C-01-02')
}

function spoiltSamples() {
  const style = styles.find(({ categoryNum }) => categoryNum === 'JY2031-C')!
  const sku = skus.all(({ categoryId }) => categoryId === style.id).at(-1)!
  // Spoilt samples are a stock item of their own, apart from sound pieces of the same SKU, because
  // the kind is part of what is looked up.
  const goodsStockId = stockItemOf(goodsFamilies.garments, sku.id, goodsKinds.sampleDefects).id
  // The two pieces are booked onto place 0 first, since putAway takes them from there.
  book(ledgerCodes.sampleDefectReceipt, [{ goodsStockId, depotDetailId: 0, quantity: 2 }], acting(keeper), {
    depotName: '样衣次品仓',
  })
  putAway(ledgerCodes.sampleDefectPutAway, goodsStockId, 2, 'Y-01-01')
}

const zips = { depotType: goodsFamilies.materials, refId: 4, kind: goodsKinds.sound } as const

/** Zips from the warehouse's own stock, which the workshop has received. */
function zipsToWorkshop() {
  const place = { goodsStockId: stockItemOf(goodsFamilies.materials, zips.refId).id, depotDetailId: 0 }
  // The 300 zips have to be in stock before issueAll below picks the same 300 from place 0.
  book(ledgerCodes.otherReceipt, [{ ...place, quantity: 300 }], acting(keeper), { opeDesc: '上季余料' })
  const { id: productionOrderId, purchaseOrderId, factoryId } = orderNamed('SC1003-1')
  // The order is created as already audited, so the story needs no separate step for it before
  // issuing.
  const order = addOutOrder(
    outTypes.putOut,
    { purchaseOrderId, productionOrderId, factoryId, status: auditStatuses.audited },
    acting(keeper),
  )
  const line = addOutLine(order.id, zips, { detailId: 6 })
  issueAll([[line, { picks: [{ depotDetailId: 0, quantity: 300 }], stripIds: [] }]], acting(keeper))
  // Set on the line itself after the issue: the workshop's receipt is told by this name alone,
  // without a booking here.
  line.receivedBy = '锦云生产车间'
}

function openOutOrders() {
  const materials = putOutMaterials(orderNamed('SC1001-1').id, acting(keeper))!
  // The examination gets the creation time of the order, so it falls on the same simulated day.
  Object.assign(materials, {
    status: auditStatuses.audited,
    examineUserName: '黄丽',
    examineTime: materials.createTime,
  })
  const { id: productionOrderId, purchaseOrderId, factoryId } = orderNamed('SC1003-1')
  // No status is passed here, unlike for the zips, so the order keeps the one addOutOrder gives
  // it. Its line only asks for 500 and names no picks.
  const packaging = addOutOrder(
    outTypes.packagingPutOut,
    { purchaseOrderId, productionOrderId, factoryId },
    acting(keeper),
  )
  addOutLine(packaging.id, { depotType: goodsFamilies.packaging, refId: 1, kind: goodsKinds.sound }, { asked: 500 })
  const sale = addOutOrder(outTypes.sale, { memo: '老客户自提' }, acting(keeper))
  // The picks have to add up to the quantity of the line, here 5 from one position. They are noted
  // on the line, but nothing in this function issues them.
  const picks = [{ depotDetailId: positionNamed('C-01-01'), quantity: 5 }]
  addOutLine(sale.id, { depotType: goodsFamilies.garments, refId: 10, kind: goodsKinds.sound }, { quantity: 5, picks })
}

const lost = (skuId: number, quantity: number) => JSON.stringify([{ skuId, quantity }])

function lostPieces() {
  // The names on the left follow the order of the list, and the statuses below depend on it: a new
  // item in between would shift them.
  const [tail, warehouse, factory] = [
    {
      link: `${lostPlaces.finishing}`,
      reason: '3',
      orderId: 'CG1004',
      deliveryFlowId: '2001',
      dutyUserId: String(finisher),
      details: lost(9, 2),
    },
    {
      link: `${lostPlaces.warehouse}`,
      reason: '8',
      result: '1',
      dutyUserId: String(keeper),
      compensationAmount: '71.2',
      details: lost(1, 1),
    },
    {
      link: `${lostPlaces.factory}`,
      reason: '14',
      result: '3',
      orderId: 'CG1004',
      dutyFactoryId: '2',
      details: lost(11, 3),
    },
  ].map((item) => {
    // Both items of order CG1004 get style JY2044-Q; the warehouse's, which has no order, gets
    // JY2031-C.
    const categoryNum = item.orderId ? 'JY2044-Q' : 'JY2031-C'
    return addLostItem(
      { ...item, categoryNum, followUserId: String(merchandiser), followEndTime: day(-1) },
      acting(keeper),
    )
  })
  // The records are changed in place after they were added. Only the follow-up of the first moves
  // on; its status stays as addLostItem set it.
  Object.assign(tail, { followStatus: followStatuses.followed })
  Object.assign(warehouse, { status: lostStatuses.handled, followStatus: followStatuses.solved })
  Object.assign(factory, { status: lostStatuses.done, followStatus: followStatuses.solved })
}

// The steps run from the oldest day to the newest, so that records are made in the order of their
// times. The leftover comes last, outside daysAgo, and so happens at the present time.
story([], () => {
  daysAgo(18, zipsToWorkshop)
  daysAgo(6, () => receivePurchase('CG1008', 20))
  daysAgo(5, bags)
  daysAgo(4, spoiltSamples)
  daysAgo(3, garments)
  daysAgo(2, openOutOrders)
  daysAgo(1, lostPieces)
  leftover()
})
