// The data board: what has passed each stage in some days. A figure and the list behind it are added up from the same
// events.
import * as api from '@/api/production/productionOrderApi'
import { accDiv, sumBy } from '@/domain/arithmetic'
import {
  styleOrigins,
  type anyBoardRun,
  type anyFinalStyle,
  type BoardDays,
  type BoardQuery,
  type BoardStyle,
} from '@/domain/deliveries/dataBoard'
import { isSameCode } from '@/domain/options'
import type { Style } from '@/domain/styles/style'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { nameOf } from '../people/accounts'
import { stateOf } from '../production/puttingOut/puttingOut'
import { pageOf } from '../records'
import { designerOf, runs, runsOf, type KeptRun } from '../samples/runs/runs'
import { isAmong } from '../search'
import { answer, type Sent } from '../server'
import { noticeStatusOf } from '../styles/orderNotices'
import { sales } from '../styles/sales'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { wantedPieces } from '../warehouse/shopOrders'
import { freeStock } from '../warehouse/stock/stock'
import { defects, good, ordered, putOut, received, rework, type PieceEvent } from './figures'

/**
 * Takes the days first and gives back a test for one record, so that it can be handed to `filter`
 * directly.
 */
const inDays =
  ({ startTime, endTime }: Sent<BoardDays>) =>
  ({ createTime }: { createTime: string }) =>
    isWithin(createTime, startTime, endTime)

const styleOf = ({ skuId }: { skuId: number }) => styles.get(skus.get(skuId).categoryId)

/** Each style once, with what it has of something: the most first. */
function byStyle<Event>(events: Event[], styleOfEvent: (event: Event) => Style, count: (event: Event) => number) {
  // The style object itself is the key, so `styles.get` has to give the same object for the same
  // id, or a style would get several rows. Events of 5 and 3 for one style and 6 for another give
  // rows of 8 and 6.
  const found = new Map<Style, number>()
  for (const event of events) {
    const style = styleOfEvent(event)
    found.set(style, (found.get(style) ?? 0) + count(event))
  }
  return [...found]
    .map(([{ img, categoryNum }, quantity]): BoardStyle => ({ img, categoryNum, quantity }))
    .sort((one, other) => other.quantity - one.quantity)
}

/**
 * An empty number is part of any other, so a search for nothing keeps all rows.
 */
const isSought =
  ({ categoryNum = '' }: Partial<Sent<BoardQuery>>) =>
  (row: { categoryNum: string }) =>
    row.categoryNum.includes(categoryNum)

/**
 * As a style has one row, the number of rows is the number of styles.
 */
const totalsOf = (rows: BoardStyle[]) => ({ quantity: sumBy(rows, 'quantity'), categoryQuantity: rows.length })

/**
 * Events without pieces are dropped before adding up; otherwise a style with nothing but such
 * events would get a row of 0 and be counted among the styles.
 */
const piecesIn = (sent: Sent<BoardQuery>, events: PieceEvent[]) =>
  byStyle(
    events.filter(inDays(sent)).filter(({ quantity }) => quantity),
    styleOf,
    ({ quantity }) => quantity,
  ).filter(isSought(sent))

const right = 'workingData'

/** Orders that were given up don't count. */
const stillOrdered = () => ordered().filter(({ purchaseOrderId }) => !stateOf(purchaseOrderId).invalid)

/**
 * Each entry holds the contract for the list, the one for its totals, and the events behind both.
 * The events are functions, so they are worked out anew for each request.
 */
const pieces = [
  [api.purchaseCategoryDetail, api.purchaseCategoryDetailCount, stillOrdered],
  [api.outCategoryDetail, api.outCategoryCount, putOut],
  [api.workingDataConfirmedDetail, api.workingDataConfirmedSum, received],
  [api.workingDataQualifiedDetail, api.workingDataQualifiedSum, good],
  [api.workingDataReworkDetail, api.workingDataReworkSum, rework],
  [api.workingDataInferiorDetail, api.workingDataInferiorSum, defects],
] as const

for (const [list, totals, events] of pieces) {
  // The list is cut into pages after adding up, while the totals below take all rows. The same
  // query therefore gives a total that covers every page.
  answer(list, (sent) => pageOf(piecesIn(sent, events()), sent), right)
  answer(totals, (sent) => totalsOf(piecesIn(sent, events())), right)
}

const isOrdered = ({ id }: Style) => !!purchaseOrders.find(({ categoryId }) => categoryId === id)

/**
 * The classes need their own test for an empty search: `some` is false for a style without
 * classes, which would then be missing even if nobody asked for a class.
 */
const isOfKind = (sent: { brandIds?: string; classIds?: string }) => (style: Style) =>
  isAmong(sent.brandIds, style.brandId) && (!sent.classIds || style.classes.some((id) => isAmong(sent.classIds, id)))

const originOf = ({ kind }: Style) => (kind === 'purchased' ? styleOrigins.purchased : styleOrigins.design)

type FinalQuery = Sent<BoardQuery> & Partial<Sent<typeof anyFinalStyle>>

function finalStyles(sent: FinalQuery) {
  // An `orderStatus` that is missing, empty or '0' asks for nothing, '1' for styles that were
  // ordered, another number for the rest. `isProgress` differs: there '0' is a non-empty text and
  // asks for styles without runs.
  const { notifyOrderStatus, orderStatus, isProgress } = sent
  return styles
    .all(({ finalExamineTime }) => !!finalExamineTime && isWithin(finalExamineTime, sent.startTime, sent.endTime))
    .filter(isSought(sent))
    .filter(isOfKind(sent))
    .filter((style) => !notifyOrderStatus || isSameCode(noticeStatusOf(style), notifyOrderStatus))
    .filter((style) => !Number(orderStatus) || (orderStatus === '1') === isOrdered(style))
    .filter((style) => !isProgress || (isProgress === '1') === !!runsOf(style).length)
}

// `type` is applied here and not in `finalStyles`, because the count below splits the same styles
// by origin itself. Designers are looked up after paging, so just for the rows that are shown.
answer(
  api.finalCategoryDetail,
  (sent) =>
    pageOf(
      finalStyles(sent).filter((style) => isAmong(sent.type, originOf(style))),
      sent,
    ).map((style) => ({
      img: style.img,
      categoryNum: style.categoryNum,
      quantity: 1,
      designer: nameOf(designerOf(style)),
    })),
  right,
)
// There is a row for each origin, even if its quantity is 0.
answer(
  api.finalCategoryCount,
  (sent) =>
    Object.values(styleOrigins).map((type) => ({
      type,
      quantity: finalStyles(sent).filter((style) => originOf(style) === type).length,
    })),
  right,
)

/** A run is finished once its garment is sewn. */
const finishedRuns = ({ startTime, endTime }: Sent<BoardDays>) =>
  runs.all(({ carTime }) => !!carTime && isWithin(carTime, startTime, endTime))

const runStyle = ({ categoryId }: KeptRun) => styles.get(categoryId)

type RunQuery = Sent<BoardQuery> & Partial<Sent<typeof anyBoardRun & { suspendStatus: number }>>

function runRows(sent: RunQuery) {
  const { statusNodeCombine, suspendStatus, categoryExamineStatus, isPurchased } = sent
  // Takes the text apart by its characters: the first is the status, the second the node, and '%'
  // stands for any. '1%' asks for status 1 at any node; a missing or empty text asks for neither.
  // A code of two digits would not fit into this form.
  const [status = '%', node = '%'] = statusNodeCombine ?? ''
  const fits = (asked: string, code: number) => asked === '%' || asked === String(code)
  const found = finishedRuns(sent)
    .filter((run) => !suspendStatus && fits(status, run.status) && fits(node, run.progressNode))
    .filter((run) => isAmong(sent.progressType, run.typeId) && isOfKind(sent)(runStyle(run)))
    .filter((run) => {
      const style = runStyle(run)
      // '2' asks for runs whose style has its final examination, another number except 0 for those
      // whose style has not.
      const isFinal = !Number(categoryExamineStatus) || (categoryExamineStatus === '2') === !!style.finalExamineTime
      return isFinal && (!isPurchased || (isPurchased === '1') === isOrdered(style))
    })
  // Each run counts 1, so the quantity is the number of runs: three runs of one style make one row
  // of 3.
  return byStyle(found, runStyle, () => 1).filter(isSought(sent))
}

answer(api.modelDetail, (sent) => pageOf(runRows(sent), sent), right)
answer(api.modelDetailCount, (sent) => totalsOf(runRows(sent)), right)

answer(
  api.workingData,
  (days) => {
    // `piecesIn` wants a whole query, and the empty number keeps all styles.
    const sent = { ...days, categoryNum: '' }
    // The two results come in the order of the two event functions, so both lists must be changed
    // together.
    const [bought, out] = [stillOrdered, putOut].map((events) => totalsOf(piecesIn(sent, events())))
    // Built from the same finished runs and the same grouping as `runRows`, but without its
    // filters, so it matches that list when nothing is searched for.
    const made = totalsOf(byStyle(finishedRuns(days), runStyle, () => 1))
    // These figures need no number of styles, so the pieces are added up directly. Leaving events
    // of 0 in does not change the sum.
    const count = (events: () => PieceEvent[]) => sumBy(events().filter(inDays(days)), 'quantity')
    return {
      finalCategory: finalStyles(sent).length,
      modelQuantity: made.quantity,
      modelCategoryQuantity: made.categoryQuantity,
      purchaseOrderQuantity: bought.quantity,
      purchaseOrderCategory: bought.categoryQuantity,
      outNumber: out.quantity,
      outCategory: out.categoryQuantity,
      confirmedTotal: count(received),
      lastStepQualifiedQuantity: count(good),
      registerRework: count(rework),
      registerInferior: count(defects),
    }
  },
  right,
)

/** SKUs of which customers want more than there is. */
const shortages = (sent: { categoryNum?: string }) =>
  skus
    .all()
    .map((sku) => ({ sku, missing: wantedPieces(sku.code) - freeStock(goodsFamilies.garments, sku.id) }))
    .filter(({ sku, missing }) => missing > 0 && isSought(sent)(styles.get(sku.categoryId)))

// Missing pieces of a style's SKUs are added up: with 2 missing of one size and 3 of another, the
// style has one row with an `osQty` of 5.
answer(
  api.categoryOsList,
  (sent) =>
    pageOf(
      byStyle(
        shortages(sent),
        ({ sku }) => styles.get(sku.categoryId),
        ({ missing }) => missing,
      ),
      sent,
    ).map(({ img, categoryNum, quantity }) => ({ img, categoryNum, osQty: quantity })),
  'categoryOsList',
)
answer(
  api.categoryOsSum,
  (sent) => {
    // A SKU occurs once among the shortages, so their number is the number of SKUs, while styles
    // have to be told apart by the set. With 2 and 3 missing in one style and 4 in another,
    // `osQty` is 9, `osCategory` 2 and `osSku` 3.
    const found = shortages(sent)
    const osCategory = new Set(found.map(({ sku }) => sku.categoryId)).size
    return { osQty: sumBy(found, 'missing'), osCategory, osSku: found.length }
  },
  'categoryOsList',
)

// A row stands for one record of sales, with no adding up by style. Sorting comes before paging,
// so the highest rates of all are on the first page and not just the highest of each page.
answer(
  api.returnRateList,
  (sent) =>
    pageOf(
      sales
        .all()
        .map(({ categoryId, cancelQuantity, shipQuantity }) => {
          const { img, categoryNum } = styles.get(categoryId)
          return { img, categoryNum, returnRate: accDiv(cancelQuantity, shipQuantity) }
        })
        .sort((one, other) => other.returnRate - one.returnRate)
        .filter(isSought(sent)),
      sent,
    ),
  'boardReturnRate',
)
