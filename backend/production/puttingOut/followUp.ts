// The merchandiser follows each putting-out: what has come back of it, and what is still to be done.
import * as api from '@/api/outBatchApi'
import * as productionApi from '@/api/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import { completedBatch, dueDay, type FollowedBatch, type FollowUpFilter } from '@/domain/production/outBatch'
import dayjs from 'dayjs'
import { isSameCode } from '@/domain/options'
import { openOrDone } from '@/domain/states'
import { faultLines, reworkConfirmations, unconfirmedOf } from '../../deliveries/defects/faults'
import { openOf, returnLines } from '../../deliveries/defects/returns'
import { booked, deliveredOf, linesOf } from '../../deliveries/deliveries'
import * as figures from '../../deliveries/figures'
import { nameOf } from '../../people/accounts'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { day, isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { tickets } from '../cutting/tickets'
import { feesOf } from '../orders/extraFees'
import { piecesOf } from '../orders/orderLines'
import { cutInBundles, cutOf } from '../orders/orderLists'
import { ordersOfBatch } from '../orders/orders'
import { outBatches, type OutBatch } from './outBatches'
import { revoke } from './puttingOut'

const deliveriesOf = (batchId: number) => {
  const ids = ordersOfBatch(batchId).map(({ id }) => id)
  return booked((delivery) => ids.includes(delivery.orderId) && !delivery.returned)
}

/** What the deliveries of a putting-out add up to. */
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
    confirmedTotal: figure(figures.received),
    notConfirm: sumBy(rework, unconfirmedOf),
    notReturn: sumBy(confirmed, openOf),
    notSign: sumBy(unsigned, 'quantity'),
  }
}

const daysUntil = (date: string) => dayjs(date).diff(day(), 'day')

function asFollowed(batch: OutBatch): FollowedBatch {
  const { id, purchaseOrderId, createTime, deliveryDate, endDate, overdueBlame, memo, closed } = batch
  const purchase = purchaseOrders.get(purchaseOrderId)
  const style = styles.find(({ categoryNum }) => categoryNum === purchase.categoryNum)!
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
    isNew: purchaseOrders.find((each) => each.categoryNum === style.categoryNum && each.id < purchaseOrderId) ? 0 : 1,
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

answer(api.completedPersonlOrderList, (sent: Partial<Sent<FollowUpFilter>> & Paging) => {
  const { completeStatus, orderId = '', categoryNum = '', outBatchNum = '', purchaseType, overdueBlame } = sent
  const { selfMerchandiser, factoryId, orderExamineStatus } = sent
  const isClosed = isSameCode(completeStatus, openOrDone.done)
  const found = outBatches
    .all(({ closed, createTime }) => closed === isClosed && isWithin(createTime, sent.startTime, sent.endTime))
    .filter(({ merchandiserId }) => !selfMerchandiser || merchandiserId === Number(selfMerchandiser))
    .filter((batch) => !purchaseType || purchaseOrders.get(batch.purchaseOrderId).type === purchaseType)
    .filter((batch) => !overdueBlame || overdueBlame.split(',').includes(batch.overdueBlame))
    .filter(({ id }) => !factoryId || ordersOfBatch(id).some((order) => order.factoryId === Number(factoryId)))
    .filter(
      ({ id }) =>
        !orderExamineStatus ||
        ordersOfBatch(id).some(({ examined }) => examined === isSameCode(orderExamineStatus, openOrDone.done)),
    )
    .map(asFollowed)
    .filter((row) => row.orderId.includes(orderId) && row.categoryNum.includes(categoryNum))
    .filter((row) => row.outBatchNum.includes(outBatchNum) && (!sent.isNew || row.isNew))
    .filter((row) => !sent.osStatus || row.cutNum < row.quantity)
  return pageOf(found, sent)
})

answer(api.outBatchSkuList, ({ outBatchId }) =>
  figures.skusOfBatch(Number(outBatchId)).map((skuId) => ({
    id: skuId,
    skuId,
    skuCode: skus.get(skuId).code,
    cutNum: cutOf(Number(outBatchId), skuId),
  })),
)

answer(
  api.updateCutNum,
  ({ numStr, outBatchId }) => {
    const counted = JSON.parse(numStr) as { id: number; cutNum: number | string }[]
    const own = figures.skusOfBatch(Number(outBatchId))
    if (!counted.every(({ cutNum }) => isPositiveWhole(cutNum))) throw new Refusal('请输入正整数')
    if (!counted.every(({ id }) => own.includes(Number(id)))) throw new Refusal('外发批次没有该SKU')
    for (const { id, cutNum } of counted) {
      const known = cutInBundles(Number(outBatchId), Number(id))
      if (known && known !== Number(cutNum))
        throw new Refusal(`${skus.get(id).code}已有菲票，裁货数以菲票为准(${known})`)
    }
    const { cutNums } = outBatches.get(outBatchId)
    for (const { id, cutNum } of counted) cutNums[Number(id)] = Number(cutNum)
  },
  'followUpdateCutNum',
)

answer(
  api.outBatchUpdateMemo,
  ({ id, memo }) => {
    outBatches.get(id).memo = memo
  },
  'productionFollowList',
)

answer(
  productionApi.updateOverdueBlame,
  ({ outBatchId, overdueBlame }) => {
    outBatches.get(outBatchId).overdueBlame = overdueBlame
  },
  'productionFollowList',
)

/** His orders follow their putting-out. */
answer(
  api.updateSelfMerchandiser,
  ({ id, selfMerchandiser }) => {
    const merchandiserId = Number(selfMerchandiser)
    if (!merchandiserId) throw new Refusal('请选择跟单员')
    outBatches.get(id).merchandiserId = merchandiserId
    ordersOfBatch(Number(id)).forEach((order) => (order.merchandiserId = merchandiserId))
  },
  'followUpdateSelfMerchandiser',
)

const close =
  (closed: boolean) =>
  ({ ids }: { ids: string }) =>
    ids.split(',').forEach((id) => (outBatches.get(id).closed = closed))

answer(api.completeOutBatchOrder, close(true), 'outBatchCompleteOutBatchOrder')
answer(api.cancelCompleteOutBatchOrder, close(false), 'outBatchCompleteOutBatchOrder')

answer(
  api.cancelOrder,
  ({ outBatchId }) => {
    const batch = outBatches.get(outBatchId)
    const ids = ordersOfBatch(batch.id).map(({ id }) => id)
    const isCut = Object.values(batch.cutNums).some(Boolean) || tickets.find(({ orderId }) => ids.includes(orderId))
    if (isCut) throw new Refusal('已裁货，不能撤单')
    if (deliveriesOf(batch.id).length) throw new Refusal('已交货，不能撤单')
    revoke(batch.id)
  },
  'cancelOrder',
)
