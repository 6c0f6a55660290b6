// What the forms of a putting-out have to know: what was put out before, what factories are owed, usual divisions.
import * as api from '@/api/production/productionApi'
import * as styleApi from '@/api/styles/styleMaterialApi'
import { Mul, sumBy } from '@/domain/arithmetic'
import { priceStatuses } from '@/domain/styles/prices/factoryPrices'
import { amountOf } from '../../deliveries/figures'
import { factories, factoryNamed } from '../../partners/factories'
import { choicesOf } from '../../partners/factoryKeeping'
import { memberIds } from '../../people/accounts'
import { Records } from '../../records'
import { answer } from '../../server'
import { outsourcedPrices } from '../../styles/prices/outsourcedPrices'
import { crafts } from '../../styles/steps/crafts'
import { day } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orderLinesOf } from '../orders/orderLines'
import { orders, type Order } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'
import { recordedPrices } from './recordedPrices'

/** First prices hold until a colour of the style has been put out to the factory. */
answer(
  styleApi.isFirstOut,
  ({ categoryId, factoryId, color }) => {
    const own = orders.all((order) => order.categoryId === Number(categoryId) && order.factoryId === Number(factoryId))
    const known = recordedPrices.all(({ orderId }) => own.some(({ id }) => id === orderId)).map((price) => price.color)
    return color
      .split(',')
      .filter(Boolean)
      .map((each) => ({ color: each, isFirst: known.includes(each) ? 1 : 0 }))
  },
  'productionPuttingList',
)

/** Who has prices for the style; anybody where nobody has. */
answer(
  styleApi.outFactoryList,
  ({ purchaseOrderId }, caller) => {
    const { categoryId } = purchaseOrders.get(purchaseOrderId)
    const isPriced = ({ factoryId }: { factoryId: number }) =>
      !!outsourcedPrices.find(
        (price) =>
          price.categoryId === categoryId && price.factoryId === factoryId && price.isEnable === priceStatuses.inForce,
      )
    const all = choicesOf(caller)
    return all.some(isPriced) ? all.filter(isPriced) : all
  },
  'productionPuttingList',
)

/** A craft is paid by its own quantity, such as kilograms of fabric, if it has one; all else by the garment. */
function amountOfOrder(order: Order) {
  const lines = orderLinesOf(order.id)
  const crafts = orderSteps.all(({ orderId, craft }) => orderId === order.id && !!craft)
  if (crafts.length) return sumBy(crafts, ({ price, craft }) => Mul(price, craft!.quantity || sumBy(lines, 'quantity')))
  return sumBy(lines, ({ skuId, quantity }) => amountOf(order, skuId, quantity))
}

/** What the orders of the last two months come to. */
const unsettled = (factoryId: number) =>
  sumBy(
    orders.all((order) => order.factoryId === factoryId && order.createTime >= day(-60)),
    amountOfOrder,
  )

answer(
  api.factoryUnsettledAmount,
  ({ factoryIds }) =>
    factoryIds
      .split(',')
      .filter(Boolean)
      .map(Number)
      .map((factoryId) => ({
        factoryId,
        name: factoryNamed(factoryId),
        unsettledAmount: unsettled(factoryId),
        cooperationAmount: factories.find((each) => each.factoryId === factoryId)?.cooperationAmount ?? '',
      })),
  'productionPuttingList',
)

/** Crafts that were put out for a purchase order, with their factories. */
function craftsPutOut(purchaseOrderId: string) {
  const own = orders.all((order) => order.purchaseOrderId === Number(purchaseOrderId))
  return own.flatMap(({ id, factoryId }) =>
    orderSteps
      .all((step) => step.orderId === id)
      .flatMap(({ name, craft }) => (craft ? { name, factoryId, ...craft } : [])),
  )
}

answer(
  api.listRepeatedStep,
  ({ purchaseOrderId, stepNames }) =>
    craftsPutOut(purchaseOrderId)
      .filter(({ name }) => stepNames.split(',').includes(name))
      .map(({ name }) => ({ name })),
  'productionPuttingList',
)

answer(
  api.outStepList,
  ({ purchaseOrderId, categoryId }) => {
    const before = craftsPutOut(purchaseOrderId)
    return crafts
      .all((craft) => craft.categoryId === Number(categoryId))
      .map(({ id, isPriceIncluded }) => {
        const last = before.find(({ craftId }) => craftId === id)
        return { id, isPriceIncluded, factoryId: last?.factoryId ?? '', outNumber: last?.quantity ?? '' }
      })
  },
  'productionPuttingList',
)

/** Divisions of the steps that a merchandiser uses again and again. */
const divisions = new Records<{ id: number; name: string; content: string }>(() => {
  const orderNotify = {
    toUserId: [memberIds.merchandiser],
    notifyWay: [0, 4],
    shortLetter: false,
    QQmsg: false,
    DDmsg: false,
    QQ: [],
    content1: '',
  }
  const part = (tenantId: number, flag: 'allSelect' | 'onlyBedAll' | 'allCarTail') => ({
    tenantId,
    selfMerchandiser: 11,
    orderNotify,
    step: [],
    allSelect: false,
    allBedCar: false,
    allCarTail: false,
    onlyBedAll: false,
    onlyCarAll: false,
    [flag]: true,
  })
  return [
    { name: '本厂裁，远山做', content: JSON.stringify([part(1, 'onlyBedAll'), part(2, 'allCarTail')]) },
    { name: '远山全做', content: JSON.stringify([part(2, 'allSelect')]) },
  ]
})

answer(
  api.userOutDistributionList,
  () => divisions.all().map(({ id, name }) => ({ id, name })),
  'productionPuttingList',
)
answer(
  api.userOutDistributionDetail,
  ({ id }) => {
    const { content } = divisions.get(id)
    return { id: Number(id), content }
  },
  'productionPuttingList',
)
