// Factories side by side: what they have in hand, how well they deliver, and what could be put out to them.
import { factoryCapacitySave, factoryUpdateMemo, statisticsList } from '@/api/processingFactoryApi'
import { accDiv, accSub, Mul, sumBy } from '@/domain/arithmetic'
import { isUnsigned } from '@/domain/numberRules'
import { runsShort } from '@/domain/partners/capacity'
import {
  allInHand,
  deliveredOf,
  inOutput,
  outputRate,
  undeliveredOf,
  type FactoryFigures,
  type FiguresFilter,
} from '@/domain/partners/factoryFigures'
import { amountOf, lastOrderOf, putOut, received, sentBack, type PieceEvent } from '../deliveries/figures'
import { figureIn } from '../figures'
import { outBatches } from '../production/puttingOut/outBatches'
import { pageOf, type Paging } from '../records'
import { isAmong, isInRange } from '../search'
import { answer, type Sent } from '../server'
import { styleClasses } from '../styles/styleClasses'
import { skus, styles } from '../styles/styles'
import { capacitiesOf } from './capacity'
import { factories, type KeptFactory } from './factories'
import { numbersOf, waitingOrders } from './waitingOrders'
import { classOf, goodsInHand, workOf } from './workInHand'

type Asked = Partial<Sent<FiguresFilter & { factoryId: number }>>

const payFor = (events: PieceEvent[]) =>
  sumBy(events, ({ outBatchId, skuId, quantity }) => amountOf(lastOrderOf(outBatchId, skuId), skuId, quantity))

/** How the factory has delivered, and how much of that since a day. */
function deliveredBy(factoryId: number, since = '') {
  const [come, back] = [received({ factoryId }), sentBack({ factoryId })]
  const all = sumBy(come, 'quantity')
  const isInTime = ({ outBatchId, createTime }: PieceEvent) =>
    createTime.slice(0, 10) <= outBatches.get(outBatchId).deliveryDate
  const isLate = ({ createTime }: PieceEvent) => createTime >= since
  const [lately, backLately] = [come.filter(isLate), back.filter(isLate)]
  return {
    accurateDeliveryRate: accDiv(sumBy(come.filter(isInTime), 'quantity'), all),
    reworkRate: accDiv(sumBy(back, 'quantity'), all),
    deliveryQuantity: accSub(sumBy(lately, 'quantity'), sumBy(backLately, 'quantity')),
    deliveryPay: accSub(payFor(lately), payFor(backLately)),
  }
}

/** Styles that the factory got since a day. */
function madeBy(factoryId: number, since = '') {
  const events = putOut({ factoryId }).filter(({ createTime }) => createTime >= since)
  return [...new Set(events.map(({ skuId }) => skus.get(skuId).categoryId))].map((id) => styles.get(id))
}

function figuresOf(factory: KeptFactory, sent: Asked): FactoryFigures {
  const { id, factoryId, name, grade, rate, classId, memo, cooperationAmount } = factory
  const goods = goodsInHand(factoryId)
  const work = workOf(goods)
  const [hand, delivered, open] = [allInHand, deliveredOf, undeliveredOf].map((part) =>
    inOutput(part(work), outputRate(rate)),
  )
  const { deliveryPay, ...deliveries } = deliveredBy(factoryId, sent.deliveryTime)
  const made = madeBy(factoryId, sent.outCategoryTime)
  const waiting = waitingOrders()
  const waitingIn = (classes: (number | string)[]) =>
    numbersOf(waiting.filter((order) => classes.map(String).includes(String(order.classId))))
  const capacity = capacitiesOf(factoryId).map((each) => {
    const ofClass = workOf(goods.filter(({ order }) => classOf(order) === each.classId))
    const handNotAmount = inOutput(undeliveredOf(ofClass), outputRate(rate)).amount
    return { ...each, capacity: Number(each.capacity), handNotAmount, outOrder: waitingIn([each.classId]) }
  })
  return {
    ...{ id, factoryId, name, grade, rate, classId, memo, cooperationAmount },
    categoryQuantity: new Set(goods.map(({ order }) => order.categoryId)).size,
    handQuantity: hand.quantity,
    handAmount: hand.amount,
    handDeliveredQuantity: delivered.quantity,
    handDeliveryAmount: delivered.amount,
    handNotQuantity: open.quantity,
    handNotAmount: open.amount,
    ...deliveries,
    deliveryQuantityAmount: inOutput({ quantity: 0, amount: deliveryPay }, outputRate(rate)).amount,
    outCategory: made.map(({ categoryNum }) => categoryNum).join(),
    outCategoryOrder: numbersOf(
      waiting.filter((order) => made.some((style) => style.categoryNum === order.categoryNum)),
    ),
    outClassOrder: waitingIn(made.map(({ classes }) => classes.at(-1)!)),
    adeptClassOrder: waitingIn(classId.split(',')),
    warnList: capacity
      .filter((each) => runsShort(each, each.warnRate))
      .map((each) => ({ className: styleClasses.get(each.classId).name, warnRate: Number(each.warnRate) })),
    detail: capacity.map(({ classId: ofClass, capacity: most, handNotAmount, outOrder }) => {
      return { classId: ofClass, capacity: most, handNotAmount, outOrder }
    }),
  }
}

const isMeant =
  (sent: Asked) =>
  ({ factoryId, businessType, isEnable, classId, grade }: KeptFactory) =>
    isAmong(sent.ids, factoryId) &&
    isAmong(sent.factoryId, factoryId) &&
    isAmong(sent.businessType, businessType) &&
    isAmong(sent.isEnable, isEnable) &&
    isAmong(sent.grade, grade) &&
    (!sent.classIds || classId.split(',').some((id) => isAmong(sent.classIds, id)))

answer(
  statisticsList,
  (sent: Asked & Paging) => {
    const found = factories
      .all(isMeant(sent))
      .map((factory) => figuresOf(factory, sent))
      .filter(
        (each) =>
          isInRange(Mul(each.accurateDeliveryRate, 100), sent.accurateRateStart, sent.accurateRateEnd) &&
          isInRange(Mul(each.reworkRate, 100), sent.reworkRateStart, sent.reworkRateEnd),
      )
    return pageOf(found, sent)
  },
  'factoryStatisticsList',
)

/** Nothing typed is no figure. */
const typedFigure = (typed = '') => (typed ? figureIn(typed, isUnsigned.message, isUnsigned) : '')

const recordOf = (factoryId: string) =>
  factories.get(factories.find((each) => each.factoryId === Number(factoryId))?.id ?? 0)

answer(
  factoryCapacitySave,
  ({ factoryId, grade = '', rate, cooperationAmount, classId = '', memo = '' }) => {
    const typed = { rate: typedFigure(rate), cooperationAmount: typedFigure(cooperationAmount) } as const
    Object.assign(recordOf(factoryId), { grade, classId, memo, ...typed })
  },
  'factoryGradeUpdate',
)

answer(
  factoryUpdateMemo,
  ({ id, memo }) => {
    factories.get(id).memo = memo ?? ''
  },
  'factoryStatisticsList',
)
