// Finished goods and defects are put onto positions: what a factory delivered, what was bought ready, what is spoilt.
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import type { PutAwayLine, ShelvingDefects, ShelvingProduct } from '@/domain/warehouse/putAway'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'

import { takesOtherStock } from '../../readers'
import { answer } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { skus, styles } from '../../styles/styles'
import { depotConfig, offered, positionsIn } from '../positions'
import { purchaseOrders } from '../purchases/purchases'
import {
  book,
  bookings,
  goods,
  lying,
  moved,
  portion,
  remaining,
  type Booking,
  type Goods,
  type Lot,
} from '../stock/stock'
import { thingOf } from '../things'
import { storedAt } from './putAway'

/**
 * A `depotDetailId` of 0 means that the lot still waits in incoming stock; any other number is the
 * position it lies on.
 */
const isShelved = ({ depotDetailId }: Lot) => !!depotDetailId

/** What is still there of a SKU, good or spoilt, that came in by some receipts. */
const pieces = (skuId: Id, kind: Goods['kind'], of: (receipt: Booking) => boolean) =>
  remaining(of).filter(({ goodsStockId }) => {
    // For garments `refId` is the SKU's id. Family and kind have to match too, as the same number
    // may stand for a material, or for spoilt pieces of the same SKU.
    const item = goods.get(goodsStockId)
    return item.depotType === goodsFamilies.garments && item.kind === kind && item.refId === Number(skuId)
  })

/** `number` is all that is there of it: the page takes off what is shelved. */
function shelving(lots: Lot[], depotId: number): ShelvingDefects | null {
  // Without lots there is no first one to read from, so the answer is null, and the callers pass
  // that null on.
  if (!lots.length) return null
  // Item, receipt and order are read from the first lot and stand for all of them, so the lots
  // have to be of one stock item.
  const [{ goodsStockId, receiptId }] = lots
  const { code, img, color = '', size = '', skuId = 0 } = thingOf(goodsStockId)
  const { classes } = styles.get(skus.get(skuId).categoryId)
  const { flowId, orderId } = bookings.get(receiptId)
  // A receipt whose order number matches no purchase leaves `order` undefined. `billId` is then
  // the receipt's `flowId`, or empty if it has none either.
  const order = purchaseOrders.find((each) => each.orderId === orderId)
  // With 10 pieces there, 4 of them on a position, `number` is 10 and `shelvesNumber` 4, so 6 are
  // left to put away.
  const shelvesNumber = sumBy(lots.filter(isShelved), 'quantity')
  return {
    goodsStockId,
    skuId,
    billId: flowId ?? order?.id ?? '',
    purchaseOrderId: order?.id ?? '',
    code,
    img,
    color,
    size,
    classId: classes.at(-1) ?? '',
    className: classes.map((id) => styleClasses.get(id).name).join('/'),
    receiveWay: receiveWays.quantity,
    number: sumBy(lots, 'quantity'),
    shelvesNumber,
    shelvedNumber: shelvesNumber,
    depotDetailNum: (storedAt(lying({ goodsStockId }))[0] ?? positionsIn(depotId)[0]).position,
    depotDetailList: storedAt(lots),
  }
}

/** Only of defects the stock item is told. */
const withoutStock = ({ goodsStockId: _item, depotDetailList: _places, ...found }: ShelvingDefects): ShelvingProduct =>
  found

/**
 * Moves a quantity of the waiting lots onto one position and books that under the given ledger
 * code. Products and both sorts of defects come through here; they differ only in the code and in
 * how their lots were found.
 */
function putAway(type: LedgerCode, lots: Lot[], line: { shelvesNumber: Id; depotDetailId: Id }, caller: Caller) {
  // The quantity is read before any lot is chosen, so a figure that is refused changes no stock.
  const quantity = figureIn(line.shelvesNumber, '上架数量要大于0')
  // Lots that already lie on a position are left out, or the same pieces could be put away twice.
  const chosen = portion(
    lots.filter((lot) => !isShelved(lot)),
    quantity,
  )
  // The put-away is booked under the order and delivery of the first chosen lot's receipt, also
  // where the portion is made up of lots from several receipts. This needs at least one chosen
  // lot.
  const { orderId, categoryNum, flowId, deliveryNum } = bookings.get(chosen[0].receiptId)
  book(type, moved(chosen, Number(line.depotDetailId)), caller, { orderId, categoryNum, flowId, deliveryNum })
}

/** A SKU's own code names no delivery: then all of it is meant. */
const delivered = (flowId?: Id) => (receipt: Booking) => !flowId || receipt.flowId === Number(flowId)
/**
 * Asking for `purchaseSkuId` keeps out receipts that bear the same order number but are not of
 * bought garments.
 */
const bought = (orderId?: string) => (receipt: Booking) => !!receipt.purchaseSkuId && receipt.orderId === orderId

// `billId` goes out as the `flowId` that was asked for, or empty. The page hands it back to
// `productOnShelf`, where an empty one again means all deliveries, so both calls look at the same
// lots.
answer(
  depot.productOnShelfDetail,
  ({ flowId, skuId }) => {
    // The position that is proposed is one where the item lies already, or else the first of the
    // depot that is passed here.
    const found = shelving(pieces(skuId, goodsKinds.sound, delivered(flowId)), depotConfig.purchaseProduct)
    return found && withoutStock({ ...found, billId: flowId ? Number(flowId) : '' })
  },
  [...takesOtherStock, 'inferiorWeibuEntry', 'inferiorSampleEntry', 'productOnShelf'],
)

/** The SKU's own code names no order: then it is the first one with pieces that wait. */
const orderToPutAway = (skuId: Id) =>
  pieces(skuId, goodsKinds.sound, ({ purchaseSkuId }) => !!purchaseSkuId)
    .filter((lot) => !isShelved(lot))
    .map(({ receiptId }) => bookings.get(receiptId).orderId)[0]

answer(
  depot.purchaseProductOnShelfDetail,
  ({ orderId, skuId }) => {
    // If no order was named and nothing waits, `orderToPutAway` gives undefined, and only bought
    // pieces whose receipt has no order number can match.
    const lots = pieces(skuId, goodsKinds.sound, bought(orderId || orderToPutAway(skuId)))
    const found = shelving(lots, depotConfig.purchaseProduct)
    return found && withoutStock(found)
  },
  'purchaseProductOnShelf',
)

// An order goes before a delivery if both are named; with neither, all sound pieces of the SKU
// count, from any receipt.
answer(
  depot.productDepositDepotDetail,
  ({ flowId, orderId, skuId }) =>
    storedAt(pieces(skuId, goodsKinds.sound, orderId ? bought(orderId) : delivered(flowId))).map(
      ({ position, storedNum }) => {
        return { position, number: storedNum }
      },
    ),
  ['purchaseProductOnShelf', 'productOnShelf'],
)

answer(
  depot.productOnShelf,
  ({ billId, skuId, ...line }, caller) =>
    putAway(ledgerCodes.putAway, pieces(skuId, goodsKinds.sound, delivered(billId)), line, caller),
  'stockProductOnShelf',
)

// The page sends the purchase's id, but receipts bear its `orderId`, so that is looked up first.
answer(
  depot.purchaseProductOnShelf,
  ({ purchaseOrderId, skuId, ...line }, caller) =>
    putAway(
      ledgerCodes.putAway,
      pieces(skuId, goodsKinds.sound, bought(purchaseOrders.get(purchaseOrderId).orderId)),
      line,
      caller,
    ),
  'goodsStockDetailPurchaseProductOnShelf',
)

/**
 * Defects are looked up by SKU and kind alone, whatever receipt they came from.
 */
const all = () => true

// Unlike products, defects go out with their `goodsStockId`, because `putDefectsAway` finds the
// lots by it.
answer(
  depot.getWeibuShelvingSkuInfo,
  ({ skuId }) => shelving(pieces(skuId, goodsKinds.tailDefects, all), depotConfig.inferiorWeibu),
  [...takesOtherStock, 'inferiorWeibuEntry', 'inferiorWeibuOnShelf', 'inferiorSampleEntry', 'inferiorSampleOnShelf'],
)
answer(
  depot.getShelvingSkuInfo,
  ({ skuId }) => shelving(pieces(skuId, goodsKinds.sampleDefects, all), depotConfig.inferiorSample),
  [...takesOtherStock, 'inferiorWeibuEntry', 'inferiorWeibuOnShelf', 'inferiorSampleEntry', 'inferiorSampleOnShelf'],
)

answer(depot.listDepotDetailForWeibuSample, () => positionsIn(depotConfig.inferiorWeibu), [
  'stockDetailInferiorOnShelf',
  'inferiorWeibuOnShelf',
  'inferiorSampleOnShelf',
])
answer(depot.listDepotDetailForInferiorSample, () => offered(positionsIn(depotConfig.inferiorSample)), [
  'inferiorWeibuOnShelf',
  'inferiorSampleOnShelf',
])

const putDefectsAway =
  (type: LedgerCode) =>
  ({ goodsDepotPositions }: { goodsDepotPositions: string }, caller: Caller) => {
    // Each line is booked before the next is looked up, so a second line for the same stock item
    // draws on what the first has left.
    for (const { goodsStockId, ...line } of JSON.parse(goodsDepotPositions) as PutAwayLine[])
      putAway(type, lying({ goodsStockId }), line, caller)
  }

// The ledger code tells the two sorts of defects apart later on; revokedPutAways.ts knows
// put-aways by these codes.
answer(depot.addInferiorWeibu, putDefectsAway(ledgerCodes.tailDefectPutAway), 'goodsStockDetailAddInferiorWeibu')
answer(depot.addInferiorSample, putDefectsAway(ledgerCodes.sampleDefectPutAway), 'goodsStockDetailAddInferiorSample')
