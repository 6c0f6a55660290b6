// Purchased pieces by SKU, for the reports: ordered against cut, good against stocked.
import * as api from '@/api/production/productionOrderApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import {
  differences,
  type GoodAgainstStocked,
  type GoodAgainstStockedFilter,
  type OrderedAgainstCut,
  type OrderedAgainstCutFilter,
} from '@/domain/deliveries/purchaseReports'
import { stepTypes } from '@/domain/production/order'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { nameOf } from '../people/accounts'
import { sharesOfFlow } from '../production/pieceWork/deliveredWork'
import { registersOf } from '../production/pieceWork/registers'
import { stateOf } from '../production/puttingOut/puttingOut'
import { numbered, pageOf, type Paging } from '../records'
import { containing } from '../search'
import { answer, type Sent } from '../server'
import { intendedOf } from '../styles/orderIntentions'
import { skus, styles } from '../styles/styles'
import { isWithin, latestFirst } from '../time'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { booked, orderOf } from './deliveries'
import { cut, good, ordered, stocked, type PieceEvent } from './figures'

/** Events by purchase order and SKU. */
function bySku(events: PieceEvent[]) {
  // Quantities add up under one key, so a key with events of 5 and 3 pieces ends at 8. A pair
  // without events has no entry, and readers of the map fall back to 0 themselves.
  const quantities = new Map<string, number>()
  for (const { purchaseOrderId, skuId, quantity } of events) {
    // nameGoods and orderedAgainstCut split this key at the space again and rely on the purchase
    // order standing first and the SKU second.
    const key = `${purchaseOrderId} ${skuId}`
    quantities.set(key, (quantities.get(key) ?? 0) + quantity)
  }
  return quantities
}

/**
 * Turns a key of bySku back into what a row shows: '12 7' is purchase order 12 and SKU 7, and the
 * SKU leads on to its style. The createTime set here is that of the purchase order, so the later
 * filters and sorting go by the purchase and not by the events.
 */
function nameGoods(key: string) {
  const [purchaseOrderId, skuId] = key.split(' ').map(Number)
  const { code, categoryId } = skus.get(skuId)
  const { categoryNum, img } = styles.get(categoryId)
  const { orderId, createTime, type } = purchaseOrders.get(purchaseOrderId)
  return { purchaseOrderId, skuId, code, categoryNum, img, orderId, createTime, type }
}

/**
 * The negative choice keeps differences below 0, the positive one those above 0. With any other
 * diffType everything is shown, rows with a difference of 0 included.
 */
const isShown = (diffType: string, difference: number) =>
  diffType === `${differences.negative}` ? difference < 0 : diffType !== `${differences.positive}` || difference > 0

/**
 * Must run before bySku, because the sums no longer hold the times of the single events.
 */
const within = (first: string, next: string) => (event: PieceEvent) => isWithin(event.createTime, first, next)

function goodAgainstStocked(sent: Sent<GoodAgainstStockedFilter>): GoodAgainstStocked[] {
  const found = bySku(good().filter(within(sent.qualifiedTimeStart, sent.qualifiedTimeEnd)))
  const inStock = bySku(stocked().filter(within(sent.purchaseinTimeStart, sent.purchaseinTimeEnd)))
  // The keys of both sides are joined, so a SKU with good pieces but nothing stocked still gets a
  // row, and the other way round. The missing side counts 0.
  return [...new Set([...found.keys(), ...inStock.keys()])]
    .map((key) => {
      const lastStepQualifiedQuantity = found.get(key) ?? 0
      const jstQty = inStock.get(key) ?? 0
      // Stocked less good: 8 good pieces and 5 stocked give -3, which purchaseReportSum counts as
      // 3 in lessQty.
      const entryDifferenceQty = accSub(jstQty, lastStepQualifiedQuantity)
      return { ...nameGoods(key), lastStepQualifiedQuantity, jstQty, entryDifferenceQty }
    })
    .filter(containing(sent, 'orderId', 'categoryNum', 'code'))
    .filter(({ createTime }) => isWithin(createTime, sent.purchaseTimeStart, sent.purchaseTimeEnd))
    .sort(latestFirst)
}

// diffType is applied here and not in goodAgainstStocked, which the sum shares: the totals cover
// both directions whatever the list is narrowed to.
answer(
  api.purchaseReport,
  (sent) =>
    pageOf(
      goodAgainstStocked(sent).filter(({ entryDifferenceQty }) => isShown(sent.diffType, entryDifferenceQty)),
      sent,
    ),
  'purchaseReportList',
)

/**
 * Surplus and shortfall are summed apart so that they don't cancel out. Differences of 4, -3 and 0
 * give 4 above and 3 below, both without a sign.
 */
const above = (differences: number[]) => sumBy(differences, (each) => Math.max(each, 0))
const below = (differences: number[]) => sumBy(differences, (each) => Math.max(-each, 0))

answer(
  api.purchaseReportSum,
  (sent) => {
    const all = goodAgainstStocked(sent).map(({ entryDifferenceQty }) => entryDifferenceQty)
    return { moreQty: above(all), lessQty: below(all) }
  },
  'purchaseReportList',
)

answer(
  api.reportQualifiedDetail,
  ({ purchaseOrderId, skuId, qualifiedTimeStart, qualifiedTimeEnd }) =>
    booked((each) => !each.returned && orderOf(each).purchaseOrderId === Number(purchaseOrderId)).flatMap(({ id }) => {
      // The shares come from the inspection step of the delivery. Only those of the step that the
      // last share belongs to are kept, so pieces that pass several steps are not listed once per
      // step. Without shares the filter has nothing to run on, and at(-1) is not read.
      const shares = sharesOfFlow(stepTypes.inspection, id)
      return shares
        .filter((share) => share.stepId === shares.at(-1)!.stepId && share.refId === Number(skuId))
        .flatMap((share) => registersOf(share).map((register) => ({ ...register, userId: share.userId })))
        .filter(({ createTime }) => isWithin(createTime, qualifiedTimeStart, qualifiedTimeEnd))
        .map(({ quantity, createTime, userId }) => ({
          deliveryNum: numbered('SH', id),
          qualifiedQuantity: quantity,
          username: nameOf(userId),
          createTime,
        }))
    }),
  'purchaseReportList',
)

/** What is made, not what is bought ready; and nothing of orders that are given up. */
const isMade = ({ type, purchaseOrderId }: { type: number; purchaseOrderId: number }) =>
  (type === purchaseKinds.ownProduction || type === purchaseKinds.outsourced) && !stateOf(purchaseOrderId).invalid

/**
 * The rows start from what was ordered. A SKU that was cut but not ordered for the purchase
 * doesn't appear, while one that was ordered and not cut shows 0 cut pieces.
 */
function orderedAgainstCut(sent: Sent<OrderedAgainstCutFilter>): OrderedAgainstCut[] {
  const cutPieces = bySku(cut())
  return [...bySku(ordered())]
    .map(([key, quantity]) => {
      const cutNum = cutPieces.get(key) ?? 0
      // Where no intended quantity is known, or it is 0, the ordered quantity stands in as the
      // plan.
      const planQuantity = intendedOf(skus.get(Number(key.split(' ')[1]))) || quantity
      return { ...nameGoods(key), planQuantity, quantity, cutNum, diff: accSub(quantity, cutNum) }
    })
    .filter(isMade)
    .filter(containing(sent, 'orderId', 'categoryNum'))
    .filter(({ createTime }) => isWithin(createTime, sent.purchaseTimeStart, sent.purchaseTimeEnd))
    .sort(latestFirst)
}

answer(
  api.statisticsCutDiffList,
  (sent: Sent<OrderedAgainstCutFilter> & Paging) =>
    pageOf(
      orderedAgainstCut(sent).filter(({ diff }) => isShown(sent.diffType, diff)),
      sent,
    ),
  'statisticsCutDiffList',
)

answer(
  api.statisticsCutDiffListSum,
  (sent) => {
    // The difference runs from ordered to cut here, so its sign is the reverse of what the names
    // say: 100 ordered and 104 cut give -4, which below() turns into a moreQuantity of 4.
    const all = orderedAgainstCut(sent).map(({ diff }) => diff)
    return { moreQuantity: below(all), lessQuantity: above(all) }
  },
  'statisticsCutDiffList',
)
