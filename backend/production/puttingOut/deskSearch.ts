// By what the merchandiser's desk finds purchase orders: their materials, who makes them, and what happened when.
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import { stepTypes } from '@/domain/production/order'
import type { PuttingOutFilter } from '@/domain/production/puttingOut/puttingOut'
import { openOrDone } from '@/domain/states'
import type { PurchaseLine, PurchaseOrder, PurchaseRecord } from '@/domain/warehouse/purchases/purchaseOrder'
import { shots } from '../../samples/shoots/shots'
import { isAmong } from '../../search'
import type { Sent } from '../../server'
import { day, isWithin } from '../../time'
import { linesOf, outOrders } from '../../warehouse/outOrders/outOrders'
import { purchaseLines, recordsOf } from '../../warehouse/purchases/purchases'
import { hasCome } from '../../warehouse/receipts/receipts'
import { bookings } from '../../warehouse/stock/stock'
import { orders, type Order } from '../orders/orders'
import { covers } from '../orders/successors'
import { outBatches } from './outBatches'
import { stateOf } from './puttingOut'

type Asked = Partial<Sent<PuttingOutFilter>>

/**
 * Lines without a template are no materials here and count for none of the statuses below.
 */
const materialsOf = ({ id }: PurchaseOrder) =>
  purchaseLines.all((line) => line.purchaseOrderId === id && !!line.templateId)

/** How far a thing has come: not at all, in part, or wholly. */
const progress = { none: 0, part: 1, whole: 2 } as const

/**
 * Sums up parts to one progress: [2, 2] gives 2, [2, 0] gives 1, [0, 0] gives 0. The check of the
 * length is needed because every() holds for an empty list, and a purchase without materials would
 * pass as wholly come.
 */
function together(parts: number[]) {
  if (parts.length && parts.every((part) => part === progress.whole)) return progress.whole
  return parts.some(Boolean) ? progress.part : progress.none
}

function receipt(record: PurchaseRecord) {
  const come = hasCome(record)
  if (come === stockInStatuses.nothing) return progress.none
  // Whatever is neither nothing nor part counts as whole.
  return come === stockInStatuses.part ? progress.part : progress.whole
}

function hasMaterials(purchase: PurchaseOrder, sent: Asked) {
  const lines = materialsOf(purchase)
  // A line can name several parts, parted by commas; one of them among those asked for is enough.
  const ofParts = (parts?: string) => lines.filter(({ part }) => part.split(',').some((each) => isAmong(parts, each)))
  // Works in two steps, from the records to their line and from the lines to the purchase. One
  // line wholly in and one untouched give [2, 0] and so 1. A line without records counts as not
  // come at all.
  const progressOf = (some: PurchaseLine[], tell: (record: PurchaseRecord) => number) =>
    together(some.map((line) => together(recordsOf(line).map(tell))))
  const inspected = together(lines.map(({ checkStatus }) => (checkStatus ? progress.whole : progress.none)))
  // The status of the parts looks at the named parts alone, the storage status at all materials.
  // For the main fabric (主面料) signStatus goes into the sum as it is, so it has to use the same
  // scale of 0, 1 and 2.
  return (
    (!sent.parts || ofParts(sent.parts).length > 0) &&
    isAmong(sent.checkStatus, inspected) &&
    isAmong(sent.storageStatus, progressOf(lines, receipt)) &&
    isAmong(sent.partEntryStatus, progressOf(ofParts(sent.parts), receipt)) &&
    isAmong(
      sent.mainSignStatus,
      progressOf(ofParts('主面料'), ({ signStatus }) => signStatus),
    )
  )
}

const batchesOf = ({ id }: PurchaseOrder) => outBatches.all(({ purchaseOrderId }) => purchaseOrderId === id)

const isExamined = ({ examined }: Order) => (examined ? openOrDone.done : openOrDone.open)

/** One of its production orders has all that is asked for. */
function isMadeSo(purchase: PurchaseOrder, sent: Asked) {
  const { batchNum = '', selfMerchandiser, factoryId, orderExamineStatus, bedNotExamine } = sent
  // Without this way out a purchase that has no production order yet would drop out of an
  // unfiltered list. A status of 0 has to arrive as the text '0', which is truthy; the number 0
  // would be taken for not asked.
  if (!batchNum && !selfMerchandiser && !factoryId && !orderExamineStatus && !bedNotExamine) return true
  // A single order has to meet all the criteria. The right merchandiser on one order and the right
  // factory on another do not make a hit. An empty batchNum is part of any text and so excludes
  // nothing.
  return !!orders.find(
    (order) =>
      order.purchaseOrderId === purchase.id &&
      order.batchNum.includes(batchNum) &&
      isAmong(selfMerchandiser, order.merchandiserId) &&
      isAmong(factoryId, order.factoryId) &&
      isAmong(orderExamineStatus, isExamined(order)) &&
      (!bedNotExamine || (covers(order, stepTypes.cutting) && !order.examined)),
  )
}

/** When the shops want to sell the style. */
const shelfDaysOf = ({ categoryId }: PurchaseOrder) =>
  shots.all((shot) => shot.categoryId === categoryId).map(({ onShelveTime }) => onShelveTime)

const timesOf = (fits: (booking: ReturnType<typeof bookings.get>) => boolean) =>
  bookings.all(fits).map(({ createTime }) => createTime)

function happenedWhen(purchase: PurchaseOrder, sent: Asked) {
  // The times come as functions, so the records are searched only when that period is asked for.
  // One fitting time is enough, and empty ones, as of something that has not happened, are passed
  // over.
  const isIn = (times: () => string[], first?: string, next?: string) =>
    (!first && !next) || times().some((time) => time && isWithin(time, first, next))
  const received = () => {
    const records = materialsOf(purchase).flatMap(recordsOf)
    // The way leads from the material lines to their records, and from those to the stock bookings
    // that name them.
    return timesOf(({ purchaseRecordId }) => records.some(({ id }) => id === purchaseRecordId))
  }
  const issued = () => {
    // Papers that name no production order are left out: they are not counted as fetched for
    // production.
    const papers = outOrders.all(({ purchaseOrderId, productionOrderId }) => {
      return purchaseOrderId === purchase.id && !!productionOrderId
    })
    // The lines keep the ids of their stock bookings, and the time of the booking counts, not that
    // of the paper.
    const issues = papers.flatMap(({ id }) => linesOf(id)).flatMap(({ bookingIds }) => bookingIds)
    return timesOf(({ id }) => issues.includes(id))
  }
  return (
    isIn(() => [purchase.createTime], sent.orderTimeStart, sent.orderTimeEnd) &&
    isIn(() => batchesOf(purchase).map(({ createTime }) => createTime), sent.outBatchTimeStart, sent.outBatchTimeEnd) &&
    isIn(() => [stateOf(purchase.id).completedTime], sent.outFinishTimeStart, sent.outFinishTimeEnd) &&
    isIn(() => shelfDaysOf(purchase), sent.onShelveStartTime, sent.onShelveEndTime) &&
    isIn(issued, sent.productionFetchTimeStart, sent.productionFetchTimeEnd) &&
    isIn(received, sent.entryTimeStart, sent.entryTimeEnd)
  )
}

/** It is to be delivered, or sold, in so many days. */
function isDueIn(days: string | undefined, purchase: PurchaseOrder) {
  if (!days) return true
  // What is closed is no longer awaited, so its delivery day is left out. The shelf days below
  // count whether or not a batch is closed.
  const delivered = batchesOf(purchase).flatMap(({ closed, deliveryDate }) => (closed ? [] : deliveryDate))
  // The range starts today, so days gone by are not due. For '30' it ends at day(31), one more
  // than asked, to take in the thirtieth day. A purchase with neither an open delivery day nor a
  // shelf day is not found.
  return [...delivered, ...shelfDaysOf(purchase)].some((each) => each && isWithin(each, day(), day(Number(days) + 1)))
}

/**
 * All groups of criteria must hold. The yes or no of the release is turned into 1 or 0 to be
 * compared with the code that was sent.
 */
export const isSought = (purchase: PurchaseOrder, sent: Asked) =>
  hasMaterials(purchase, sent) &&
  isMadeSo(purchase, sent) &&
  happenedWhen(purchase, sent) &&
  isDueIn(sent.restDay, purchase) &&
  isAmong(sent.isCanOut, stateOf(purchase.id).released ? 1 : 0)
