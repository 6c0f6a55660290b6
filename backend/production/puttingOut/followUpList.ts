// The putting-outs that a merchandiser follows: what has come back of each, and what is still to come.
import dayjs from 'dayjs'
import * as api from '@/api/production/outBatchApi'
import { accDiv, accSub, sumBy } from '@/domain/arithmetic'
import { piecesToCome } from '@/domain/deliveries/orderDeliveries'
import { isSameCode } from '@/domain/options'
import { endLateness, lateness, type FollowUpFilter } from '@/domain/production/followUp/filter'
import { completedBatch, dueDay, type FollowedBatch } from '@/domain/production/puttingOut/outBatch'
import { openOrDone } from '@/domain/states'
import { faultLines, returnable, reworkConfirmations } from '../../deliveries/defects/faults'
import { openOf, returnLines } from '../../deliveries/defects/returns'
import { booked, deliveredOf, linesOf } from '../../deliveries/deliveries'
import * as figures from '../../deliveries/figures'
import { nameOf } from '../../people/accounts'
import { numbered, pageOf, type Paging } from '../../records'
import { carrying, containing, isAmong, isInRange } from '../../search'
import { answer, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { day, isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { cutOf } from '../cutting/cutPieces'
import { feesOf } from '../orders/extraFees'
import { piecesOf } from '../orders/orderLines'
import { ordersOfBatch } from '../orders/orders'
import { givenOn } from '../orders/progress'
import { outBatches, type OutBatch } from './outBatches'

export const deliveriesOf = (batchId: number) => {
  const ids = ordersOfBatch(batchId).map(({ id }) => id)
  return booked((delivery) => ids.includes(delivery.orderId) && !delivery.returned)
}

/** What the deliveries of a putting-out add up to. Whoever goes on with its pieces has received them, too. */
function deliveredOn(outBatchId: number) {
  const flows = deliveriesOf(outBatchId).map(({ id }) => id)
  const rework = faultLines.all(({ kind, flowId }) => kind === 'rework' && flows.includes(flowId))
  const confirmed = reworkConfirmations.all(({ lineId }) => rework.some(({ id }) => id === lineId))
  const unsigned = returnLines.all(
    ({ confirmationId, signed }) => !signed && confirmed.some(({ id }) => id === confirmationId),
  )
  const figure = (events: typeof figures.received) => sumBy(events({ outBatchId }), 'quantity')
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

const daysUntil = (date: string) => dayjs(date).diff(day(), 'day')

function asFollowed(batch: OutBatch): FollowedBatch {
  const { id, purchaseOrderId, createTime, deliveryDate, endDate, overdueBlame, memo, closed } = batch
  const purchase = purchaseOrders.get(purchaseOrderId)
  const style = styles.get(purchase.categoryId)
  const own = ordersOfBatch(id)
  const [due, end] = [deliveryDate, endDate].map((date) => dueDay(daysUntil(date)))
  return {
    id,
    outBatchNum: numbered('WF', id),
    createTime,
    categoryImg: style.img,
    orderId: purchase.orderId,
    purchaseOrderId,
    productionOrderId: own[0]?.id ?? '',
    categoryNum: style.categoryNum,
    isNew: purchaseOrders.find((each) => each.categoryId === style.id && each.id < purchaseOrderId) ? 0 : 1,
    quantity: sumBy(figures.skusOfBatch(id), (skuId) => piecesOf(id, skuId)),
    selfMerchandiserName: nameOf(batch.merchandiserId),
    expireStatus: due.status,
    expireDays: due.days,
    endExpireStatus: end.status,
    endExpireDays: end.days,
    expireSubCutStatus: '',
    expireSubCut: '',
    cutUseTime: '',
    registerReturnTime: '',
    overdueBlame,
    memo,
    createUser: nameOf(batch.createUserId),
    status: closed ? String(completedBatch) : '0',
    cutNum: sumBy(figures.skusOfBatch(id), (skuId) => cutOf(id, skuId)),
    extraFee: sumBy(own, (order) => feesOf(order.id)),
    ...deliveredOn(id),
  }
}

/** By the day on which it was to be delivered. */
function latenessOf({ id, deliveryDate }: OutBatch, row: FollowedBatch) {
  const isThrough = row.cutNum > 0 && piecesToCome(row) <= 0
  const last = isThrough
    ? figures.received({ outBatchId: id }).map(({ createTime }) => createTime.slice(0, 10))
    : [day()]
  if (last.every((each) => each <= deliveryDate)) return lateness.inTime
  return isThrough ? lateness.deliveredLate : lateness.late
}

const endLatenessOf = ({ endDate }: OutBatch) => (day() > endDate ? endLateness.late : endLateness.inTime)

type Asked = Partial<Sent<FollowUpFilter>>

/** What can be told without the figures. */
function isMeant(batch: OutBatch, sent: Asked) {
  const { id, purchaseOrderId, merchandiserId, overdueBlame, createTime, deliveryDate, endDate } = batch
  const purchase = purchaseOrders.get(purchaseOrderId)
  const style = styles.get(purchase.categoryId)
  const own = ordersOfBatch(id)
  const examined = own.map((order) => (order.examined ? openOrDone.done : openOrDone.open))
  return (
    isWithin(createTime, sent.startTime, sent.endTime) &&
    isWithin(endDate, sent.finishTimeStart, sent.finishTimeEnd) &&
    isAmong(sent.selfMerchandiser, merchandiserId) &&
    isAmong(sent.purchaseType, purchase.type) &&
    isAmong(sent.overdueBlame, overdueBlame) &&
    isAmong(sent.endExpireStatus, endLatenessOf(batch)) &&
    (!sent.factoryId || own.some(({ factoryId }) => isAmong(sent.factoryId, factoryId))) &&
    (!sent.orderExamineStatus || examined.some((each) => isAmong(sent.orderExamineStatus, each))) &&
    (!sent.classIds || style.classes.some((each) => isAmong(sent.classIds, each))) &&
    isInRange(-daysUntil(deliveryDate), sent.expireDayStart, sent.expireDayEnd) &&
    isInRange(-daysUntil(endDate), sent.endExpireDaysStart, sent.endExpireDaysEnd) &&
    isInRange(daysUntil(deliveryDate), sent.expireRemainDayStart, sent.expireRemainDayEnd)
  )
}

function hasFigures(row: FollowedBatch, sent: Asked) {
  const missing = accSub(row.quantity, row.cutNum)
  return (
    isInRange(missing, sent.differenceStart, sent.differenceEnd) &&
    isInRange(accDiv(missing, row.quantity), sent.differencePercentageStart, sent.differencePercentageEnd) &&
    (!sent.osStatus || missing > 0) &&
    isAmong(sent.isExpire, latenessOf(outBatches.get(row.id), row))
  )
}

answer(
  api.completedPersonlOrderList,
  (sent: Asked & Paging) => {
    const isClosed = isSameCode(sent.completeStatus, openOrDone.done)
    const found = outBatches
      .all((batch) => batch.closed === isClosed && isMeant(batch, sent))
      .map(asFollowed)
      .filter(containing(sent, 'orderId', 'categoryNum', 'outBatchNum'))
      .filter(carrying(sent, 'isNew'))
      .filter((row) => hasFigures(row, sent))
    return pageOf(found, sent)
  },
  ['productionFollowList', 'productionPuttingList'],
)
