// What past orders paid for each step, beside what was agreed with their factories.
import { historyOrderPrice } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { paidStepTypes, priceOfColour, type PaidOrder } from '@/domain/styles/prices/factoryPrices'
import { factoryNamed } from '../../partners/factories'
import { cutFor } from '../../production/cutting/cutPieces'
import { orderLinesOf } from '../../production/orders/orderLines'
import { orders, type Order } from '../../production/orders/orders'
import { orderSteps } from '../../production/orders/orderSteps'
import { numbered, pageOf } from '../../records'
import { answer } from '../../server'
import { isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { stepsOf } from '../steps/styleSteps'
import { styles } from '../styles'
import { stepPricesFor } from './factoryStepPrices'

/**
 * Gives an empty list when no set of prices is found. Only steps that the style still has are
 * listed, under their present names.
 */
function agreedSteps(style: number, factory: number): PaidOrder['stepList'] {
  const agreed = priceOfColour(stepPricesFor(style, factory), '')?.steps ?? {}
  return stepsOf(style)
    .filter(({ id }) => id in agreed)
    .map(({ id, name }) => ({ name, price: agreed[id], businessType: paidStepTypes.agreed }))
}

/**
 * The steps that the order itself keeps come first, then those agreed with the factory. A step can
 * thus appear twice under one name, and businessType tells the two apart. The cut number adds up,
 * line by line, the pieces cut for each skuId of the order.
 */
function paidOrder({ id, categoryId, factoryId, outBatchId, ...order }: Order): PaidOrder {
  const { categoryNum, img } = styles.get(categoryId)
  const paid = orderSteps.inOrder(({ orderId }) => orderId === id)
  return {
    createTime: order.createTime,
    factoryName: factoryNamed(factoryId),
    batchNum: order.batchNum,
    outBatchNum: numbered('WF', outBatchId),
    orderId: purchaseOrders.get(order.purchaseOrderId).orderId,
    num: categoryNum,
    img,
    cutNum: sumBy(orderLinesOf(id), ({ skuId }) => cutFor({ id, outBatchId }, skuId)),
    wages: order.wages,
    stepList: [
      ...paid.map(({ name, price }) => ({ name, price: Number(price), businessType: paidStepTypes.paid })),
      ...agreedSteps(categoryId, factoryId),
    ],
  }
}

answer(
  historyOrderPrice,
  (sent) => {
    // The empty defaults let the includes tests further down accept every row when nothing was
    // typed.
    const { num = '', orderId = '', classId, factoryId, brandId, cutNumStart, cutNumEnd } = sent
    // Period, factory, class and brand are tested on the order and its style, before the costlier
    // rows are built. Style number, purchase order number and cut number are tested on the
    // finished row. An empty lower limit counts as 0 and an empty upper one as Infinity.
    const found = orders
      .all(({ createTime }) => isWithin(createTime, sent.createTimeStart, sent.createTimeEnd))
      .filter((order) => !factoryId || order.factoryId === Number(factoryId))
      .filter((order) => {
        const style = styles.get(order.categoryId)
        const isOfClass = !classId || style.classes.includes(Number(classId))
        return isOfClass && (!brandId || style.brandId === Number(brandId))
      })
      .map(paidOrder)
      .filter((row) => row.num.includes(num) && row.orderId.includes(orderId))
      .filter(({ cutNum }) => cutNum >= Number(cutNumStart || 0) && cutNum <= Number(cutNumEnd || Infinity))
    // Paging comes last because the filters on the finished rows still change how many there are.
    return pageOf(found, sent)
  },
  'historyOrderPrice',
)
