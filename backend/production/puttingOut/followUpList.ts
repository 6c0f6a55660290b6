// The putting-outs that a merchandiser follows: what has come back of each, and what is still to come.
import dayjs from 'dayjs'
import * as api from '@/api/production/outBatchApi'
import { accDiv, accSub, sumBy } from '@/domain/arithmetic'
import { hasAllCome, keptPieces } from '@/domain/deliveries/orderDeliveries'
import { isSameCode } from '@/domain/options'
import { endLateness, lateness, type FollowUpFilter } from '@/domain/production/followUp/filter'
import { dueStatuses } from '@/domain/production/options'
import { completedBatch, dueDay, isCompleted, type FollowedBatch } from '@/domain/production/puttingOut/outBatch'
import { openOrDone } from '@/domain/states'
import { faultLines, returnable, reworkConfirmations } from '../../deliveries/defects/faults'
import { openOf, returnLines } from '../../deliveries/defects/returns'
import { deliveredOf, linesOf } from '../../deliveries/deliveries'
import * as figures from '../../deliveries/figures'
import { nameOf } from '../../people/accounts'
import { numbered, pageOf, type Paging } from '../../records'
import { carrying, containing, isAmong, isInRange } from '../../search'
import { answer, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { day, isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { awaitedOf, cutOfBatch, cutOnItsOwn } from '../cutting/cutPieces'
import { feesOf } from '../orders/extraFees'
import { piecesOf } from '../orders/orderLines'
import { ordersOfBatch } from '../orders/orders'
import { givenOn } from '../orders/progress'
import { cuttingDays, deliveriesOf, lastFinishing, lastReceipt, reworkTime } from './course'
import { outBatches, type OutBatch } from './outBatches'
import { isFirstPurchase } from './puttingOut'

/** What the deliveries of a putting-out add up to. Whoever goes on with its pieces has received them, too. */
function deliveredOn(outBatchId: number) {
  // The open rework is found along a chain of ids: deliveries, their fault lines of the kind
  // rework, the confirmations of those lines, and the return lines that nobody has signed.
  const flows = deliveriesOf(outBatchId).map(({ id }) => id)
  const rework = faultLines.all(({ kind, flowId }) => kind === 'rework' && flows.includes(flowId))
  const confirmed = reworkConfirmations.all(({ lineId }) => rework.some(({ id }) => id === lineId))
  const unsigned = returnLines.all(
    ({ confirmationId, signed }) => !signed && confirmed.some(({ id }) => id === confirmationId),
  )
  // Takes one of the event lists of figures, narrows it to this putting-out and adds up the
  // pieces.
  const figure = (events: typeof figures.received) => sumBy(events({ outBatchId }), 'quantity')
  // confirmedTotal adds, for each SKU, what its last order gave on: 30 received and 10 given on
  // make 40. The three figures that begin with "not" are what is still open at each step of the
  // rework, from confirming to returning to signing.
  return {
    lastStepQualified: figure(figures.good),
    storageQuantity: figure(figures.stocked),
    inferiorQuantity: figure(figures.defects),
    returnQuantity: figure(figures.sentBack),
    deliveryTotal: deliveredOf(flows.flatMap(linesOf)),
    confirmedTotal:
      figure(figures.received) +
      sumBy(figures.skusOfBatch(outBatchId), (skuId) => givenOn(figures.lastOrderOf(outBatchId, skuId), skuId)),
    notConfirm: sumBy(rework, returnable),
    notReturn: sumBy(confirmed, openOf),
    notSign: sumBy(unsigned, 'quantity'),
  }
}

/** By the day on which all was done, or by today. */
const dueOn = (date: string, done?: string) => dueDay(dayjs(date).diff(done ?? day(), 'day'), !!done)

/**
 * Makes the row of the list. The figures come first, because they decide whether all has come, and
 * that decides by which day the lateness is measured. Nothing of it is stored: each call works it
 * out from the records.
 */
function asFollowed(batch: OutBatch): FollowedBatch {
  const { id, purchaseOrderId, createTime, deliveryDate, endDate, overdueBlame, memo, closed } = batch
  const purchase = purchaseOrders.get(purchaseOrderId)
  const style = styles.get(purchase.categoryId)
  const own = ordersOfBatch(id)
  const delivered = deliveredOn(id)
  const skuIds = figures.skusOfBatch(id)
  const quantity = sumBy(skuIds, (skuId) => piecesOf(id, skuId))
  const cutNum = cutOfBatch(id, skuIds)
  // What is awaited of each size, less the pieces that keptPieces finds in the delivery figures.
  const undeliveredNumber = accSub(
    sumBy(skuIds, (skuId) => awaitedOf(id, skuId)),
    keptPieces(delivered),
  )
  // A completed putting-out counts as finished even if pieces are missing. As long as this stays
  // undefined, the days below are measured by today and the lateness goes on growing.
  const come =
    closed || hasAllCome({ quantity, cutNum, undeliveredNumber, ...delivered }) ? lastReceipt(batch) : undefined
  // Due on the 10th and received on the 12th gives a difference of -2, which is shown as over by 2
  // days.
  const due = dueOn(deliveryDate, come)
  // The end date is held against the last finishing, but not before all has come; until then today
  // is the measure here, too.
  const end = dueOn(endDate, come && lastFinishing(batch))
  const cutUseTime = cuttingDays(batch)
  // Delivery on the 20th with 3 days of cutting gives the 17th. An unknown cutting time is '' and
  // becomes 0 here, but the result is then not used, as the next line checks for it.
  const beforeCutting = dayjs(deliveryDate).subtract(Number(cutUseTime), 'day').format('YYYY-MM-DD')
  const dueUncut = cutUseTime === '' ? undefined : dueOn(beforeCutting, come)
  // Where there is no order or no cutting time the field is an empty text. The figures of the
  // deliveries are spread in under their own names, which hasAllCome and the filters read from the
  // row.
  return {
    id,
    outBatchNum: numbered('WF', id),
    createTime,
    categoryImg: style.img,
    orderId: purchase.orderId,
    purchaseOrderId,
    productionOrderId: own[0]?.id ?? '',
    categoryNum: style.categoryNum,
    isNew: isFirstPurchase(purchase) ? 1 : 0,
    quantity,
    selfMerchandiserName: nameOf(batch.merchandiserId),
    expireStatus: due.status,
    expireDays: due.days,
    endExpireStatus: end.status,
    endExpireDays: end.days,
    expireSubCutStatus: dueUncut?.status ?? '',
    expireSubCut: dueUncut?.days ?? '',
    cutUseTime,
    registerReturnTime: reworkTime(batch),
    overdueBlame,
    memo,
    createUser: nameOf(batch.createUserId),
    status: closed ? completedBatch : 0,
    cutNum,
    ownCutNum: cutOnItsOwn(id),
    undeliveredNumber,
    extraFee: sumBy(own, (order) => feesOf(order.id)),
    ...delivered,
  }
}

/** Below 0 those that are left. What came in time is neither late nor due. */
const daysLate = (status: number, days: number) =>
  status === dueStatuses.kept ? NaN : status === dueStatuses.over ? days : -days

function latenessOf(row: FollowedBatch) {
  if (row.expireStatus !== dueStatuses.over) return lateness.inTime
  // The day has passed in both cases. Completed or wholly come, it was delivered late; otherwise
  // it still is late. So a completed one with missing pieces is not among those to be chased.
  return isCompleted(row) || hasAllCome(row) ? lateness.deliveredLate : lateness.late
}

type Asked = Partial<Sent<FollowUpFilter>>

/** What can be told without the figures. */
function isMeant(batch: OutBatch, sent: Asked) {
  // Runs before the row is made, so the costly sums are spared for whatever drops out here.
  const { id, purchaseOrderId, merchandiserId, overdueBlame, createTime, endDate } = batch
  const purchase = purchaseOrders.get(purchaseOrderId)
  const style = styles.get(purchase.categoryId)
  const own = ordersOfBatch(id)
  const examined = own.map((order) => (order.examined ? openOrDone.done : openOrDone.open))
  // The factory and the examination are looked up separately, so two different orders of a
  // putting-out can answer for them. The checks for an empty filter are needed because some() is
  // false for an empty list: without them a putting-out that has no orders would vanish from the
  // unfiltered list.
  return (
    isWithin(createTime, sent.startTime, sent.endTime) &&
    isWithin(endDate, sent.finishTimeStart, sent.finishTimeEnd) &&
    isAmong(sent.selfMerchandiser, merchandiserId) &&
    isAmong(sent.purchaseType, purchase.type) &&
    isAmong(sent.overdueBlame, overdueBlame) &&
    (!sent.factoryId || own.some(({ factoryId }) => isAmong(sent.factoryId, factoryId))) &&
    (!sent.orderExamineStatus || examined.some((each) => isAmong(sent.orderExamineStatus, each))) &&
    (!sent.classIds || style.classes.some((each) => isAmong(sent.classIds, each)))
  )
}

function hasFigures(row: FollowedBatch, sent: Asked) {
  // Ordered 100 and cut 95 gives 5. If more was cut than ordered it is below 0, and osStatus does
  // not find it.
  const missing = accSub(row.quantity, row.cutNum)
  // NaN for what came in time, and NaN compares false with any number, so it is neither so many
  // days late nor so many days ahead.
  const late = daysLate(row.expireStatus, row.expireDays)
  const endLate = row.endExpireStatus === dueStatuses.over ? endLateness.late : endLateness.inTime
  // The share of missing pieces is a fraction, 5 of 250 being 0.02, so its bounds have to be
  // fractions as well. The days left are the days late with the sign turned: due in five days is
  // -5 late and 5 left.
  return (
    isInRange(missing, sent.differenceStart, sent.differenceEnd) &&
    isInRange(accDiv(missing, row.quantity), sent.differencePercentageStart, sent.differencePercentageEnd) &&
    (!sent.osStatus || missing > 0) &&
    isAmong(sent.isExpire, latenessOf(row)) &&
    isAmong(sent.endExpireStatus, endLate) &&
    isInRange(late, sent.expireDayStart, sent.expireDayEnd) &&
    isInRange(-late, sent.expireRemainDayStart, sent.expireRemainDayEnd) &&
    isInRange(daysLate(row.endExpireStatus, row.endExpireDays), sent.endExpireDaysStart, sent.endExpireDaysEnd)
  )
}

answer(
  api.completedPersonlOrderList,
  (sent: Asked & Paging) => {
    const isClosed = isSameCode(sent.completeStatus, openOrDone.done)
    // The order of the steps matters. The plain fields of the batch narrow the list first; the
    // texts searched for, such as outBatchNum, exist only on the finished row, and so do the
    // figures.
    const found = outBatches
      .all((batch) => batch.closed === isClosed && isMeant(batch, sent))
      .map(asFollowed)
      .filter(containing(sent, 'orderId', 'categoryNum', 'outBatchNum'))
      .filter(carrying(sent, 'isNew'))
      .filter((row) => hasFigures(row, sent))
    // The page is cut last, from the rows that passed all the filters; cut earlier, it could come
    // out short or empty.
    return pageOf(found, sent)
  },
  ['productionFollowList', 'productionPuttingList'],
)
