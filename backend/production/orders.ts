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
import { nameOf } from '../people/accounts'
import { pageOf, Records } from '../records'
import { answer, server, type Sent } from '../server'
import { skus, styles } from '../styles/styles'
import { purchaseOrders } from '../warehouse/purchases'
import { flowLines, flows, orderLines, orders, orderSteps, orderTickets, pieces, sum, type Order } from './floor'

/** Pieces that a stage has received of the order. */
export const arrived = ({ id }: Order, stage: 1 | 2) => {
  const own = flows.all(({ orderId, to }) => orderId === id && to === stage).map((flow) => flow.id)
  return sum(flowLines.all(({ flowId }) => own.includes(flowId)).map(({ takeNumber }) => takeNumber))
}

function asListed(order: Order): ProductionOrder {
  const { id, finished, ...told } = order
  const style = styles.get(order.categoryId)
  const stages = stagesOf(order.productionType, true)
  const underWay = stages.find((stage) => !finished.includes(stage))
  const totalOrder = pieces(orderLines.all(({ orderId }) => orderId === id))
  const cut = orderTickets(id)
  const cuttingBedNum = pieces(cut)
  const done = cuttingBedNum + arrived(order, 1) + arrived(order, 2)
  return {
    ...told,
    id,
    orderId: purchaseOrders.get(order.purchaseOrderId).orderId,
    categoryNum: style.categoryNum,
    name: style.name,
    img: style.img,
    sourceTenantName: '锦云服饰有限公司',
    tagName: underWay === undefined ? '已完成' : `${stageNames[underWay]}中`,
    totalOrder,
    cuttingBedNum,
    osQty: Math.max(totalOrder - (cuttingBedNum || order.outCutNum), 0),
    merchandiserName: nameOf(order.merchandiserId),
    bed: Math.max(0, ...cut.map(({ bed }) => Number(bed))) || '',
    carFactoryName: '生产车间',
    progress: underWay === undefined ? 1 : keepTwoDecimal(accDiv(done, totalOrder * stages.length)),
  }
}

function asRead(order: Order): ProductionOrderDetail {
  const lines = orderLines.all(({ orderId }) => orderId === order.id).reverse()
  const told = lines.map(({ skuId, quantity }) => {
    const { code, color, size } = skus.get(skuId)
    return { skuId, code, color, size, quantity, deliveryQuantity: quantity }
  })
  const distinct = (values: string[]) => [...new Set(values)]
  const { classes, brand } = styles.get(order.categoryId)
  return {
    ...order,
    ...asListed(order),
    brand,
    categoryClass: JSON.stringify(classes),
    size: distinct(told.map(({ size }) => size)).join(','),
    ksxxKsys: JSON.stringify(distinct(told.map(({ color }) => color)).map((label) => ({ label }))),
    producOrderDetailList: told,
  }
}

const isWithin = (time: string, first = '', next = '') => time >= first && time < (next || '9')

/** Pages that search by less send fewer fields. */
function found(filter: Partial<Sent<OrderFilter>>) {
  const { orderId = '', categoryNum = '', batchNum = '', osStatus } = filter
  return orders
    .all(({ createTime }) => isWithin(createTime, filter.startTime, filter.endTime))
    .filter(({ deliveryDate }) => isWithin(deliveryDate, filter.deliverStartTime, filter.deliverEndTime))
    .map(asListed)
    .filter((each) => each.orderId.includes(orderId) && each.batchNum.includes(batchNum))
    .filter((each) => each.categoryNum.includes(categoryNum) && (osStatus !== '1' || each.osQty))
}

answer(api.orderList, (sent) => pageOf(found(sent), sent))

answer(api.productionOrderListSum, (sent) => {
  const rows = found(sent)
  return {
    total: sum(rows.map(({ totalOrder }) => totalOrder)),
    totalCut: sum(rows.map(({ cuttingBedNum, outCutNum }) => cuttingBedNum || outCutNum)),
  }
})

answer(api.orderDetail, ({ id }) => asRead(orders.get(id)))

/** The company has a tail section. */
answer(api.productionTail, () => 0)

answer(api.productionStepList, ({ productionOrder, type }) =>
  orderSteps
    .all(({ orderId }) => orderId === Number(productionOrder))
    .reverse()
    .filter((step) => type.split(',').includes(String(step.type))),
)

/** Who wants to know which pattern files have left the company. */
export const paperLoads = new Records<{ id: number; orderId: number; fileName: string }>()

answer(api.paperLoadRecordAdd, ({ productionOrderId, fileName }) => {
  paperLoads.add({ orderId: orders.get(productionOrderId).id, fileName })
  return null
})

server.get('/static/patterns/:file', (call) =>
  call.body('IN;SP1;PU0,0;PD4000,0,4000,6000,0,6000,0,0;PU;', 200, { 'Content-Type': 'application/octet-stream' }),
)
