// From which places the lines of out orders are issued: what lies there, and what is chosen of it.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import { goodsFamilies, goodsKinds, type GoodsKind } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import type { PositionEntry, StockPick } from '@/domain/warehouse/outOrders/outPlaces'
import { issuesGoods } from '../../readers'
import { pageOf } from '../../records'
import { answer } from '../../server'
import { purchaseOrders } from '../purchases/purchases'
import { bookings, portion, type Lot } from '../stock/stock'
import { placeOf } from '../things'
import {
  dueOf,
  isFromStock,
  isIssued,
  issuedLots,
  linesOf,
  lotsFor,
  lotsOfPurchase,
  lyingOf,
  orderOf,
  outLines,
  recordOf,
} from './outOrders'

/** An entry for each place, and for each receipt where these are told apart. */
function entriesOf(lots: Lot[], byReceipt = true): PositionEntry[] {
  // Lots with the same key add up to one entry, in the order in which their places first turn up.
  // Two lots of 5 and 7 at place 12 from record 3 become the entry "12-3" with 12 on the shelf.
  const entries = new Map<string, Lot[]>()
  for (const lot of lots) {
    const key = `${lot.depotDetailId}-${byReceipt ? (recordOf(lot) ?? '') : ''}`
    entries.set(key, [...(entries.get(key) ?? []), lot])
  }
  return [...entries].map(([id, own]) => {
    const [{ depotDetailId, goodsStockId }] = own
    // When receipts are told apart, the sum stands in just one of the two figures: `number` for
    // goods without a place (id 0), `shelvesNumber` for goods on one. Callers rely on this when
    // they read `number || shelvesNumber`. Without receipts `number` holds the sum in either case.
    return {
      ...placeOf(depotDetailId),
      id,
      goodsStockId,
      purchaseRecordId: (byReceipt && recordOf(own[0])) || '',
      number: depotDetailId && byReceipt ? 0 : sumBy(own, 'quantity'),
      shelvesNumber: depotDetailId ? sumBy(own, 'quantity') : 0,
      lockNumber: 0,
      quantity: '',
    }
  })
}

/**
 * Goods that belong to no strip. Strips are chosen one by one in their own lists, so counting them
 * here too would offer them twice.
 */
const loose = (lots: Lot[]) => lots.filter(({ stripId }) => !stripId)

/** The line's choice among what lies there now. */
function chosenEntries(line: OutLine, picks: StockPick[]) {
  // Garments are not told apart by receipt, so their entries carry no purchase record.
  const entries = entriesOf(loose(lotsFor(line)), line.depotType !== goodsFamilies.garments)
  return picks.map(({ depotDetailId, purchaseRecordId, quantity }): PositionEntry => {
    // A pick stores 0 for goods without a place, so a negative id from `placeOf` is raised to 0
    // before comparing. A pick without a purchase record takes the first entry at its place.
    const isIt = (entry: PositionEntry) =>
      Math.max(entry.depotDetailId, 0) === depotDetailId &&
      (!purchaseRecordId || entry.purchaseRecordId === purchaseRecordId)
    const goodsStockId = lotsFor(line)[0]?.goodsStockId ?? 0
    const nothing = { id: '', goodsStockId, number: 0, shelvesNumber: 0, lockNumber: 0 }
    // A pick whose goods have since left still gets an entry, with nothing in stock, so the choice
    // stays visible instead of dropping out.
    const entry = entries.find(isIt) ?? {
      ...placeOf(depotDetailId),
      ...nothing,
      purchaseRecordId: purchaseRecordId ?? '',
    }
    return { ...entry, quantity }
  })
}

/**
 * Stored picks win. Only a putting-out with neither picks nor a quantity gets a proposal, worked
 * out from the stock at each call and not saved on the line. A quantity alone is enough to stop
 * it, as choosing strips sets one without any picks.
 */
function picksOf(line: OutLine): StockPick[] {
  if (line.picks.length || line.quantity || orderOf(line).type !== outTypes.putOut) return line.picks
  const lots = loose(lotsFor(line))
  return entriesOf(portion(lots, dueOf(line, lots))).map(
    ({ depotDetailId, purchaseRecordId, number, shelvesNumber }) => ({
      depotDetailId: Math.max(depotDetailId, 0),
      purchaseRecordId: purchaseRecordId || undefined,
      quantity: number || shelvesNumber,
    }),
  )
}

/** Where the goods of an issued line came from. */
export const sources = (line: OutLine, lots = issuedLots(line)) =>
  entriesOf(lots).map((entry) => {
    const quantity = entry.number || entry.shelvesNumber
    // On a line taken from locked stock, the whole quantity counts as locked.
    return { ...entry, quantity, lockNumber: isFromStock(line) ? quantity : 0 }
  })

/** Places and quantities: what was issued, or what is chosen until then. */
export const choiceOf = (line: OutLine) =>
  isIssued(line) ? sources(line, loose(issuedLots(line))) : chosenEntries(line, picksOf(line))

/**
 * Once issued, the bookings decide, and strips count along with loose goods.
 */
export const quantityOf = (line: OutLine) => (isIssued(line) ? sumBy(issuedLots(line), 'quantity') : line.quantity)

// Here `refId` is the id of a purchase line. Without it, everything in stock of the material is
// listed.
answer(
  api.getUseableStockNumberList,
  ({ majorId, refId }) =>
    entriesOf(
      loose(refId ? lotsOfPurchase(goodsFamilies.materials, Number(refId)) : lyingOf(goodsFamilies.materials, majorId)),
    ),
  issuesGoods,
)

// Here `refId` is the id of an out line, and strips are not filtered out.
answer(
  api.getUseableStockNumberListForMaterial,
  ({ majorId, refId }) => entriesOf(refId ? lotsFor(outLines.get(refId)) : lyingOf(goodsFamilies.packaging, majorId)),
  issuesGoods,
)

answer(
  depot.goodsStockQuantityRefPurchaeDetailList,
  ({ outOrderId, detailId }) => {
    const line = linesOf(outOrderId).find((each) => each.detailId === Number(detailId))
    // An order without a line for this purchase detail gets an empty list.
    return line ? chosenEntries(line, picksOf(line)) : []
  },
  issuesGoods,
)

const pieces =
  (kind: GoodsKind) =>
  ({ refId }: { refId: string }) =>
    entriesOf(lyingOf(goodsFamilies.garments, refId, kind), false)

answer(depot.getProductCommonUseableNumberList, pieces(goodsKinds.sound), 'productCheckout')
answer(depot.getUseableNumberList, pieces(goodsKinds.sampleDefects), 'productCheckout')
answer(depot.getWeiBuInferiorUseableNumberList, pieces(goodsKinds.tailDefects), 'productCheckout')

answer(
  api.purchaseSpaceDetailList,
  ({ goodsStockId, depotDetailId, purchaseOrderId, ...paging }) => {
    const { orderId } = purchaseOrders.get(purchaseOrderId)
    const isThere = (lot: Lot) =>
      lot.goodsStockId === Number(goodsStockId) && lot.depotDetailId === Math.max(Number(depotDetailId), 0)
    // The test looks at single changes, not at their sum: a booking that takes 5 and puts 5 back
    // at the same place is still listed, with a `number` of 0.
    const rows = bookings
      .all((booking) => booking.orderId === orderId && booking.changes.some((lot) => isThere(lot) && lot.quantity))
      .map(({ type, categoryNum = '', userName, createTime, changes }) => {
        const own = changes.filter(isThere)
        const stripNumber = own.filter(({ stripId }) => stripId).length
        return { type, categoryNum, orderId, number: sumBy(own, 'quantity'), stripNumber, userName, createTime }
      })
    return pageOf(rows, paging)
  },
  ['majorsOut', 'materielCheckout'],
)
