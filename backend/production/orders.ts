// Production orders as they are found and read.
import * as api from '@/api/productionApi'
import { accDiv, keepTwoDecimal } from '@/domain/arithmetic'
import {
  stageNames,
  type OrderFilter,
  type ProductionOrder,
  type ProductionOrderDetail,
} from '@/domain/production/order'
import { stagesOf } from '@/domain/production/stages'
import type { DeliveryDeskFilter } from '@/domain/deliveries/deliveryFlow'
import { deliveries } from '../deliveries/flows'
import { deliveryTotals, isDelivered } from '../deliveries/totals'
import { factories, factoryNamed, factoryOf, seesFactory } from '../partners/factories'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { answerPartners, server, type Sent } from '../server'
import { brands } from '../styles/brands'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { purchaseOrders } from '../warehouse/purchases'
import { flowLines, flows, orderLines, orders, orderTickets, outBatches, pieces, sum, type Order } from './floor'

/** Pieces that a stage has received of the order. */
export const arrived = ({ id }: Order, stage: 1 | 2) => {
  const own = flows.all(({ orderId, to }) => orderId === id && to === stage).map((flow) => flow.id)
  // Counts what was taken over, not what was sent. Of twelve bundles of 20 handed to the workshop,
  // with the last two not yet received, 200 pieces have arrived and not 240.
  return sum(flowLines.all(({ flowId }) => own.includes(flowId)).map(({ takeNumber }) => takeNumber))
}

const linesOf = (id: number) => orderLines.all(({ orderId }) => orderId === id).reverse()

/** The pieces of a SKU that were cut in a putting-out: counted by hand, or those on its fei tickets. */
export function cutOf(outBatchId: number, skuId: number) {
  // A putting-out can have several orders, so the tickets of all of them are gathered.
  const own = orders.all((each) => each.outBatchId === outBatchId).map(({ id }) => id)
  const counted = outBatches.get(outBatchId).cutNums[skuId]
  // Only a missing count falls back to the tickets; a count of 0 stands.
  return counted ?? pieces(own.flatMap((id) => orderTickets(id)).filter((ticket) => ticket.skuId === skuId))
}

/**
 * Fields are named one by one, so that what else an order keeps, such as its wages or who examined
 * it, does not slip into the answer.
 */
const toldOf = ({
  id,
  batchNum,
  purchaseOrderId,
  outBatchId,
  categoryId,
  productionType,
  createTime,
  deliveryDate,
}: Order) => ({
  id,
  batchNum,
  purchaseOrderId,
  outBatchId,
  categoryId,
  productionType,
  createTime,
  deliveryDate,
})

/**
 * Works out a row afresh from the order, its lines, tickets, hand-overs and deliveries; nothing of
 * it is stored. The detail page builds on the same row, so a change here shows in both.
 */
function asListed(order: Order): ProductionOrder {
  const { id, finished } = order
  const style = styles.get(order.categoryId)
  const stages = stagesOf(order.productionType, true)
  // The first stage that is not through: with stages 0, 1, 2 and only 0 finished, it is 1.
  const underWay = stages.find((stage) => !finished.includes(stage))
  const delivered = deliveryTotals(order)
  // Without stages nothing is ever under way, which would look like done; the delivery status
  // decides instead.
  const isDone = stages.length ? underWay === undefined : delivered.deliveryStatus === 4 // crafts pass no stage
  const totalOrder = pieces(linesOf(id))
  const cut = orderTickets(id)
  const cuttingBedNum = pieces(cut)
  const outCutNum = sum(linesOf(id).map(({ skuId }) => cutOf(order.outBatchId, skuId)))
  // A piece counts once when cut, once on reaching the workshop and once on reaching the tail,
  // hence the total times the number of stages below. With 100 ordered, three stages, 100 cut, 60
  // in the workshop and 20 in the tail, progress is 180 / 300 = 0.6. An unfinished order without
  // stages stays at 0 and is never divided by it.
  const done = cuttingBedNum + arrived(order, 1) + arrived(order, 2)
  // What is still to be cut goes by the tickets, or by outCutNum where there are none, and does
  // not fall below 0 when more was cut than ordered. The 0 in the bed's maximum covers an order
  // without tickets, which then shows ''.
  return {
    ...toldOf(order),
    ...delivered,
    factoryName: factoryNamed(order.factoryId),
    orderId: purchaseOrders.get(order.purchaseOrderId).orderId,
    categoryNum: style.categoryNum,
    name: style.name,
    img: style.img,
    sourceTenantName: '锦云服饰有限公司',
    tagName: isDone ? '已完成' : `${underWay === undefined ? '工艺' : stageNames[underWay]}中`,
    totalOrder,
    cuttingBedNum,
    outCutNum,
    osQty: Math.max(totalOrder - (cuttingBedNum || outCutNum), 0),
    merchandiserName: nameOf(order.merchandiserId),
    bed: Math.max(0, ...cut.map(({ bed }) => Number(bed))) || '',
    carFactoryName: '生产车间',
    progress: isDone ? 1 : stages.length && keepTwoDecimal(accDiv(done, totalOrder * stages.length)),
  }
}

function asRead(order: Order): ProductionOrderDetail {
  const lines = orderLines.all(({ orderId }) => orderId === order.id).reverse()
  const told = lines.map(({ skuId, quantity }) => {
    const { code, color, size } = skus.get(skuId)
    return { skuId, code, color, size, quantity, deliveryQuantity: quantity }
  })
  // A Set keeps the order of first appearance, so sizes and colours follow the lines: M, L, M
  // becomes M,L.
  const distinct = (values: string[]) => [...new Set(values)]
  const { classes, brandId } = styles.get(order.categoryId)
  const { remark, memo, paperAttach, patternExpiryTime, productionOrderExtend } = order
  // Status 2 of the factory locks the patterns of all its orders; otherwise the order's own lock
  // status holds.
  const isLocked = factories.find(({ factoryId }) => factoryId === order.factoryId)?.outBatchDataStatus === 2
  return {
    ...asListed(order),
    remark,
    memo,
    paperAttach,
    patternExpiryTime,
    productionOrderExtend,
    paperLockStatus: isLocked ? 1 : order.paperLockStatus,
    brand: brands.get(brandId).name,
    categoryClass: JSON.stringify(classes),
    size: distinct(told.map(({ size }) => size)).join(','),
    ksxxKsys: JSON.stringify(distinct(told.map(({ color }) => color)).map((label) => ({ label }))),
    producOrderDetailList: told,
  }
}

/** The orders that the caller's factory makes. Pages that search by less send fewer fields. */
function found(filter: Partial<Sent<OrderFilter & DeliveryDeskFilter>>, caller: Caller) {
  const { orderId = '', categoryNum = '', batchNum = '', osStatus, deliveryStatus, detailStatus, isNeedReview } = filter
  const delivery = filter.flowId && deliveries.get(filter.flowId)
  // The filters on the order itself come first, as each row costs several lookups; the later ones
  // need figures that only the row has. A deliveryStatus of "4" keeps the orders at 4 and any
  // other value keeps all the rest, while detailStatus must match exactly.
  return orders
    .all((order) => order.factoryId === factoryOf(caller) && (!filter.tailConfirm || isDelivered(order)))
    .filter(({ id }) => !delivery || delivery.orderId === id)
    .filter(({ createTime }) => isWithin(createTime, filter.startTime, filter.endTime))
    .filter(({ deliveryDate }) => isWithin(deliveryDate, filter.deliverStartTime, filter.deliverEndTime))
    .map(asListed)
    .filter((each) => each.orderId.includes(orderId) && each.batchNum.includes(batchNum))
    .filter((each) => each.categoryNum.includes(categoryNum) && (osStatus !== '1' || each.osQty))
    .filter((each) => !deliveryStatus || (deliveryStatus === '4') === (each.deliveryStatus === 4))
    .filter((each) => !detailStatus || String(each.deliveryStatus) === detailStatus)
    .filter((each) => !isNeedReview || each.isNeedReview)
}

answerPartners(api.orderList, (sent, caller) => pageOf(found(sent, caller), sent))

answerPartners(api.productionOrderListSum, (sent, caller) => {
  // Uses the same search as the list but without paging, so the totals cover every page.
  const rows = found(sent, caller)
  return {
    total: sum(rows.map(({ totalOrder }) => totalOrder)),
    totalCut: sum(rows.map(({ cuttingBedNum, outCutNum }) => cuttingBedNum || outCutNum)),
  }
})

/** Those who make it read it. */
function orderFor(id: string, caller: Caller) {
  // An order of a factory that the caller may not see is refused as if there were no such data.
  const order = orders.get(id)
  if (!seesFactory(caller, order.factoryId)) throw new Refusal('数据不存在')
  return order
}

answerPartners(api.orderDetail, ({ id }, caller) => asRead(orderFor(id, caller)))

/** The company has a tail section. */
answerPartners(api.productionTail, () => 0)

/** Who wants to know which pattern files have left the company. */
export const paperLoads = new Records<{ id: number; orderId: number; fileName: string }>()

answerPartners(api.paperLoadRecordAdd, ({ productionOrderId, fileName }, caller) => {
  // The order is looked up for the caller first, so a refused one leaves no record.
  paperLoads.add({ orderId: orderFor(productionOrderId, caller).id, fileName })
  return null
})

// Any file name gets the same plotter drawing, a closed rectangle of 4000 by 6000 units. The
// general content type makes browsers download it instead of showing it.
server.get('/static/patterns/:file', (call) =>
  call.body('IN;SP1;PU0,0;PD4000,0,4000,6000,0,6000,0,0;PU;', 200, { 'Content-Type': 'application/octet-stream' }),
)
