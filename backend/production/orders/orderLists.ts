// Production orders as they are found and read.
import * as api from '@/api/production/productionApi'
import { accDiv, keepTwoDecimal, sumBy } from '@/domain/arithmetic'
import { orderDeliveries, type DeliveryDeskFilter } from '@/domain/deliveries/orderDeliveries'
import { isSameCode } from '@/domain/options'
import { factorySwitch } from '@/domain/partners/factory'
import {
  stageNames,
  stepTypes,
  withTail,
  type OrderFilter,
  type ProductionOrder,
  type ProductionOrderDetail,
} from '@/domain/production/order'
import { stagesOf } from '@/domain/production/stages'
import { brands } from '../../brands'
import { deliveries } from '../../deliveries/deliveries'
import { deliveryTotals } from '../../deliveries/totals'
import { company, factories, factoryNamed, factoryOf } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, telling } from '../../records'
import { answerPartners, server, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { cutFor, cutOfBatch } from '../cutting/cutPieces'
import { orderTickets } from '../cutting/tickets'
import { orderedOf, orderLinesOf } from './orderLines'
import { orders, seenOrder, type Order } from './orders'
import { throughStages } from './progress'
import { countOnce, isDelivered, successorsOf } from './successors'

/** Who gets the cut pieces. */
const sewerOf = (order: Order) =>
  orderLinesOf(order.id).flatMap(({ skuId }) => successorsOf(order, stepTypes.workshop, skuId))[0]

/**
 * Works out the state of an order from its lines, tickets, stages and deliveries each time it is
 * asked, so nothing has to be kept up to date. It is costly for that reason: `found` narrows the
 * orders before it calls this.
 */
function asListed(order: Order): ProductionOrder {
  const { id, finished } = order
  const style = styles.get(order.categoryId)
  const stages = stagesOf(order.productionType, true)
  const lines = orderLinesOf(id)
  const totalOrder = sumBy(lines, 'quantity')
  const cut = orderTickets(id)
  const through = throughStages(order)
  const isOutside = order.factoryId !== company // nobody closes its stages
  // The first stage that is not through. In the company's own workshop only `finished` counts; at
  // another factory enough pieces do as well: with 200 ordered and 210 cut, cutting is passed over
  // even though nobody closed it.
  const underWay = stages.find((stage) => !finished.includes(stage) && !(isOutside && through[stage] >= totalOrder))
  const delivered = deliveryTotals(order)
  // An order without stages has nothing under way either, so without the test of the length it
  // would count as done from the start.
  const isDone = delivered.deliveryStatus === 4 || (stages.length > 0 && underWay === undefined) // crafts pass no stage
  // Each stage counts up to the ordered quantity, so that a surplus in one does not hide a gap in
  // another. With 200 ordered, 210 cut, 100 sewn and none through the tail this gives 200 + 100 +
  // 0 = 300 of 600, a progress of 0.5. A finished order shows 1 even if some pieces are missing.
  const done = sumBy(stages, (stage) => Math.min(through[stage], totalOrder)) // more is often cut than ordered
  const sewer = sewerOf(order)
  // `osQty` is what is still to be cut, taken SKU by SKU: with 200 ordered of each, 210 cut of one
  // and 150 of the other leave 50, not 40. `bed` is the highest bed on the tickets, or empty if
  // nothing is cut.
  return {
    ...telling(
      order,
      'id',
      'batchNum',
      'purchaseOrderId',
      'outBatchId',
      'categoryId',
      'productionType',
      'createTime',
      'deliveryDate',
    ),
    ...delivered,
    factoryName: factoryNamed(order.factoryId),
    orderId: purchaseOrders.get(order.purchaseOrderId).orderId,
    categoryNum: style.categoryNum,
    name: style.name,
    img: style.img,
    sourceTenantName: '锦云服饰有限公司',
    tagName: isDone ? '已完成' : `${underWay === undefined ? '工艺' : stageNames[underWay]}中`,
    totalOrder,
    cuttingBedNum: sumBy(cut, 'quantity'),
    outCutNum: cutOfBatch(
      order.outBatchId,
      lines.map(({ skuId }) => skuId),
    ),
    osQty: sumBy(lines, ({ skuId, quantity }) => Math.max(quantity - cutFor(order, skuId), 0)),
    merchandiserName: nameOf(order.merchandiserId),
    bed: Math.max(0, ...cut.map(({ bed }) => Number(bed))) || '',
    carFactoryName: sewer ? factoryNamed(sewer.factoryId) : '',
    progress: stages.length
      ? isDone && done
        ? 1
        : keepTwoDecimal(accDiv(done, totalOrder * stages.length))
      : Number(isDone),
  }
}

/**
 * Adds to the listed order what only its own page shows. Sizes and colours are taken from the
 * order's lines, not from the style, so the page offers just what was ordered.
 */
function asRead(order: Order): ProductionOrderDetail {
  const lines = orderLinesOf(order.id)
  const told = lines.map(({ skuId, quantity }) => {
    const { code, color, size } = skus.get(skuId)
    return { skuId, code, color, size, quantity, deliveryQuantity: quantity }
  })
  // A Set keeps the order of first appearance, so sizes and colours follow the order lines.
  const distinct = (values: string[]) => [...new Set(values)]
  const { classes, brandId } = styles.get(order.categoryId)
  const { remark, memo, paperAttach, patternExpiryTime, productionOrderExtend } = order
  // A factory whose switch is on locks the patterns of all its orders; otherwise the order's own
  // `paperLockStatus` decides.
  const isLocked =
    factories.find(({ factoryId }) => factoryId === order.factoryId)?.outBatchDataStatus === factorySwitch.on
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
  // An empty text is part of any number, so fields that were not sent filter nothing.
  const { orderId = '', categoryNum = '', batchNum = '', osStatus, deliveryStatus, detailStatus, isNeedReview } = filter
  const delivery = filter.flowId && deliveries.get(filter.flowId)
  // The caller's factory is the first condition, and no field of the filter can widen it. What the
  // stored order can answer is tested before `asListed`, the rest on its result. `deliveryStatus`
  // only parts finished from unfinished: any code but the finished one finds all that are not
  // finished. `detailStatus` asks for one exact code.
  return orders
    .all((order) => order.factoryId === factoryOf(caller) && (!filter.tailConfirm || isDelivered(order)))
    .filter(({ id }) => !delivery || delivery.orderId === id)
    .filter(({ createTime }) => isWithin(createTime, filter.startTime, filter.endTime))
    .filter(({ deliveryDate }) => isWithin(deliveryDate, filter.deliverStartTime, filter.deliverEndTime))
    .map(asListed)
    .filter((each) => each.orderId.includes(orderId) && each.batchNum.includes(batchNum))
    .filter((each) => each.categoryNum.includes(categoryNum) && (osStatus !== '1' || each.osQty))
    .filter(
      (each) =>
        !deliveryStatus ||
        isSameCode(deliveryStatus, orderDeliveries.finished) === (each.deliveryStatus === orderDeliveries.finished),
    )
    .filter((each) => !detailStatus || String(each.deliveryStatus) === detailStatus)
    .filter((each) => !isNeedReview || each.isNeedReview)
}

answerPartners(api.orderList, (sent, caller) => pageOf(found(sent, caller), sent), [
  'productionOrderList',
  'factoryDelivery',
])

answerPartners(
  api.productionOrderListSum,
  (sent, caller) => {
    // The listed form lacks fields that the counting needs, so the stored orders are fetched again
    // by id. The sums cover everything found, not one page.
    const counted = found(sent, caller).map(({ id }) => orders.get(id))
    return { total: countOnce(counted, orderedOf), totalCut: countOnce(counted, cutFor) }
  },
  'productionOrderList',
)

// `seenOrder` runs first, so a caller from a factory that may not see the order is refused before
// anything is put together.
answerPartners(api.orderDetail, ({ id }, caller) => asRead(seenOrder(id, caller)), [
  'stepManage',
  'productionOrderList',
  'productionFollowList',
])

/** The company has a tail section. */
answerPartners(api.productionTail, () => withTail, ['packDelivery', 'stepManage', 'deliveryAdd', 'productionStepSet'])

/** Who wants to know which pattern files have left the company. */
export const paperLoads = new Records<{ id: number; orderId: number; fileName: string }>()

answerPartners(
  api.paperLoadRecordAdd,
  ({ productionOrderId, fileName }, caller) => {
    // The order is looked up through `seenOrder`, so a download is recorded only for an order that
    // the caller may see, and under the stored numeric id rather than the text that was sent.
    paperLoads.add({ orderId: seenOrder(productionOrderId, caller).id, fileName })
  },
  'productionOrderList',
)

// The name in the path is not looked at: whichever pattern is asked for, the same outline is sent.
// The content type makes browsers save it instead of showing it.
server.get('/static/patterns/:file', (call) =>
  call.body('IN;SP1;PU0,0;PD4000,0,4000,6000,0,6000,0,0;PU;', 200, { 'Content-Type': 'application/octet-stream' }),
)
