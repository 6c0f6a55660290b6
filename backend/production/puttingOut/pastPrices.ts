// At which prices styles were put out, from the first time to the last.
import { updatePrice } from '@/api/production/outBatchApi'
import * as styleApi from '@/api/styles/styleMaterialApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import { isCorrection, type PastPrice, type PastPriceFilter } from '@/domain/production/puttingOut/outBatch'
import { piecePrice } from '@/domain/production/puttingOut/outsourcedPutOut'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { billed, billedLinesOf, priceAnew } from '../../finance/bills'
import { factoryNamed } from '../../partners/factories'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orderLines } from '../orders/orderLines'
import { isCraftOrder, orders } from '../orders/orders'
import { checkPrice, checkTogether } from './priceCaps'
import { recordedPrices, type StoredPrice } from './recordedPrices'

/**
 * A recorded price holds neither style nor factory; both are read from its order, here and in the
 * filters below.
 */
const orderOf = ({ orderId }: StoredPrice) => orders.get(orderId)

/** What the same factory got for the same style and colour before, the last first. */
function earlier(price: StoredPrice) {
  // Style and factory are taken once from the price's own order and then compared with the order
  // of every recorded price, whichever putting-out that belongs to.
  const { categoryId, factoryId } = orderOf(price)
  return recordedPrices.all((each) => {
    const order = orderOf(each)
    const isSame = order.categoryId === categoryId && order.factoryId === factoryId && each.color === price.color
    // Earlier means a smaller id, not an earlier date. Of matching records 3, 7 and 9, record 7
    // gets only 3, so neither the price itself nor a later one counts.
    return isSame && each.id < price.id
  })
}

/**
 * Order lines name SKUs and no colours, so the colour is looked up for each line and all sizes of
 * it are added up.
 */
const piecesIn = (orderId: number, color: string) =>
  sumBy(
    orderLines.all((line) => line.orderId === orderId && skus.get(line.skuId).color === color),
    'quantity',
  )

function asPast(price: StoredPrice): PastPrice {
  const { id, color, orderId } = price
  const { categoryId, factoryId, purchaseOrderId, createTime } = orderOf(price)
  // Feeds both the difference and the lowest price, and its first entry must be the latest one. A
  // price of 12 after 12.5 and, before that, 11.8 gives a difference of -0.5 and a lowest price of
  // 11.8. A first price has difference 0 and is its own lowest, since it is among the numbers
  // compared.
  const before = earlier(price)
  return {
    id,
    color,
    purchaseOrderId: purchaseOrders.get(purchaseOrderId).orderId,
    price: price.price,
    taxedPrice: price.taxedPrice,
    categoryNum: styles.get(categoryId).categoryNum,
    outBatchTotalQuantity: piecesIn(orderId, color),
    factory: factoryNamed(factoryId),
    diff4Last: before.length ? accSub(price.price, before[0].price) : 0,
    lowestPrice: Math.min(price.price, ...before.map((each) => each.price)),
    outBatchTime: createTime,
  }
}

/**
 * Serves the list as well as the sum of pieces, so both always speak of the same prices. The
 * period is that of the order's creation.
 */
function sought({ numDigit = '', factoryId, outBatchStartTime, outBatchEndTime }: Partial<Sent<PastPriceFilter>>) {
  const isMeant = (price: StoredPrice) => {
    const { categoryId, createTime, factoryId: own } = orderOf(price)
    return (
      styles.get(categoryId).categoryNum.includes(numDigit) &&
      isAmong(factoryId, own) &&
      isWithin(createTime, outBatchStartTime, outBatchEndTime)
    )
  }
  return recordedPrices.all(isMeant)
}

/** Several factories work on the same pieces of a putting-out. */
function putOutPieces(prices: StoredPrice[]) {
  // If one factory has 100 red pieces of a putting-out and another works on 80 of them, the result
  // is 100, not 180. Another colour, or another putting-out, has its own key and is added.
  const pieces = new Map<string, number>()
  for (const { outBatchId, color, orderId } of prices) {
    const key = `${outBatchId} ${color}`
    pieces.set(key, Math.max(pieces.get(key) ?? 0, piecesIn(orderId, color)))
  }
  return sumBy([...pieces], ([, quantity]) => quantity)
}

// The page is cut before the rows are built, because each row searches all recorded prices and
// order lines again.
answer(
  styleApi.outBatchPriceHistory,
  (sent: Partial<Sent<PastPriceFilter>> & Paging) => pageOf(sought(sent), sent).map(asPast),
  'outBatchPriceHistory',
)
// Adds up everything that fits the filter, not just the page that is shown.
answer(
  styleApi.outNumberSum,
  (sent: Partial<Sent<PastPriceFilter>>) => putOutPieces(sought(sent)),
  'outBatchPriceHistory',
)

/** An empty price stays as it was. */
function change({ price: sent }: { price: string }) {
  // Works in three passes: check every price, write them all, then derive wages and bills. A
  // refusal in the first pass therefore leaves all records as they were, even if only the last
  // price sent is wrong.
  const changed = (JSON.parse(sent) as { id: number; price: number | string; taxedPrice?: number | string }[]).map(
    ({ id, price, taxedPrice }) => {
      const record = recordedPrices.get(id)
      if (!isCorrection(price, record.price) || !isCorrection(taxedPrice ?? '', record.taxedPrice))
        throw new Refusal('请输入最多两位小数的工价')
      // A copy, so that the stored record keeps its old price until all checks are through.
      const next = {
        ...record,
        price: numberOr(price, record.price),
        taxedPrice: numberOr(taxedPrice, record.taxedPrice),
      }
      const order = orderOf(record)
      // The cap for a single price holds for orders of garments; craft orders are exempt.
      if (!isCraftOrder(order)) checkPrice(order, next)
      return { record, next, order }
    },
  )
  // Has to run before the writing below: it finds the prices that rise by comparing with the
  // stored ones, and afterwards there would be no difference left.
  checkTotals(changed.map(({ next }) => next))
  for (const { record, next } of changed) Object.assign(record, next)
  for (const { order } of changed) {
    // Derived from all prices of the order, those unchanged included, so it needs the new prices
    // in place. Two changed colours of one order just repeat the same sum.
    order.wages = piecePrice(recordedPrices.all(({ orderId }) => orderId === order.id))
    // Bill lines that already exist for the order follow the new price; this comes after the wages
    // are set.
    priceAnew(billedLinesOf(billed.order, order.id))
  }
}

/** A price that rises may be one of several for the same garments. */
function checkTotals(changed: StoredPrice[]) {
  // Craft orders and purchases of the outsourced kind don't share a garment's price with others,
  // so they neither start this check nor count in it.
  const isShared = (price: StoredPrice) =>
    !isCraftOrder(orderOf(price)) &&
    purchaseOrders.get(orderOf(price).purchaseOrderId).type !== purchaseKinds.outsourced
  // Only a rise can lift the total, so prices that fall or stay the same start no check.
  for (const raised of changed.filter((next) => next.price > recordedPrices.get(next.id).price && isShared(next))) {
    const isWithIt = ({ outBatchId, color }: StoredPrice) => outBatchId === raised.outBatchId && color === raised.color
    const together = recordedPrices.all((price) => isWithIt(price) && isShared(price))
    // New prices stand in for stored ones where they were sent along. If two factories go from 10
    // and 8 to 11 and 9 at once, 11 and 9 are checked together, not 11 and 8.
    checkTogether(
      orderOf(raised).categoryId,
      together.map((price) => changed.find(({ id }) => id === price.id) ?? price),
    )
  }
}

/**
 * A typed 0 is a price and is taken; only a missing or empty entry keeps the old one.
 */
const numberOr = (typed: number | string | undefined, kept: number) => ((typed ?? '') === '' ? kept : Number(typed))

answer(updatePrice, change, [
  'productionUpdateWages',
  'productionUpdateWagesCraft',
  'outOrderLookPrice',
  'outBatchPriceHistory',
])
