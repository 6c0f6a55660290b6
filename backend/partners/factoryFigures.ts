// Factories side by side: what they have in hand, how well they deliver, and what could be put out to them.
import { factoryCapacitySave, factoryUpdateMemo, statisticsList } from '@/api/partners/processingFactoryApi'
import { accDiv, accSub, Mul, sumBy } from '@/domain/arithmetic'
import { isUnsigned } from '@/domain/numberRules'
import { runsShort } from '@/domain/partners/capacity'
import type { FactoryFigures, FiguresFilter } from '@/domain/partners/factoryFigures'
import { allInHand, deliveredOf, inOutput, outputOf, outputRate, undeliveredOf } from '@/domain/partners/workInHand'
import { amountOf, lastOrderOf, putOut, received, sentBack, type PieceEvent } from '../deliveries/figures'
import { numberBy } from '../formFields'
import { outBatches } from '../production/puttingOut/outBatches'
import { pageOf, type Paging } from '../records'
import { isAmong, isInRange } from '../search'
import { answer, type Sent } from '../server'
import { styleClasses } from '../styles/styleClasses'
import { skus, styles } from '../styles/styles'
import { capacitiesOf } from './capacity'
import { factories, type KeptFactory } from './factories'
import { numbersOf, waitingOrders } from './waitingOrders'
import { classOf, goodsInHand, workOf, type PutOutSku } from './workInHand'

/**
 * Every filter may be missing, and `factoryId` may be asked for besides.
 */
type Asked = Partial<Sent<FiguresFilter & { factoryId: number }>>

/**
 * Prices each event by the last order for its batch and sku, so one sum may mix pieces of
 * different prices.
 */
const payFor = (events: PieceEvent[]) =>
  sumBy(events, ({ outBatchId, skuId, quantity }) => amountOf(lastOrderOf(outBatchId, skuId), skuId, quantity))

/** How a factory delivers; quantity and pay only tell of what has come since a day. */
function deliveredBy(factoryId: number, since = '') {
  // Both lists cover all time. The two rates use them whole, and only quantity and pay are cut
  // down by `since`.
  const [come, back] = [received({ factoryId }), sentBack({ factoryId })]
  // The first ten characters are the day, which compares as text with the delivery date. Pieces
  // that come on that very day are in time.
  const isInTime = ({ outBatchId, createTime }: PieceEvent) =>
    createTime.slice(0, 10) <= outBatches.get(outBatchId).deliveryDate
  const all = sumBy(come, 'quantity')
  // Times are text too, and every text is at least as great as the empty default, so without a day
  // nothing is left out.
  const [lately, backLately] = [come, back].map((events) => events.filter(({ createTime }) => createTime >= since))
  // If 100 pieces came, 80 of them in time, and 5 were sent back, the rates are 0.8 and 0.05 and
  // the quantity is 95. Pay is likewise what came less what went back.
  return {
    accurateDeliveryRate: accDiv(sumBy(come.filter(isInTime), 'quantity'), all),
    reworkRate: accDiv(sumBy(back, 'quantity'), all),
    quantity: accSub(sumBy(lately, 'quantity'), sumBy(backLately, 'quantity')),
    pay: accSub(payFor(lately), payFor(backLately)),
  }
}

/** Styles that the factory got since a day. */
function madeBy(factoryId: number, since = '') {
  const events = putOut({ factoryId }).filter(({ createTime }) => createTime >= since)
  // Many skus lead to one style, so the set leaves each style once before it is looked up.
  return [...new Set(events.map(({ skuId }) => skus.get(skuId).categoryId))].map((id) => styles.get(id))
}

/**
 * Both sides are compared as text, since classes come as numbers from capacities and styles but as
 * pieces of text from a factory's `classId`.
 */
const waitingIn = (...classes: (number | string)[]) =>
  numbersOf(waitingOrders().filter(({ classId }) => classes.map(String).includes(String(classId))))

/** What waits for a factory: orders of the styles that it has made, of their classes, and of those that it is good at. */
function ordersFor({ factoryId, classId }: KeptFactory, since?: string) {
  // `since` narrows the styles made, and with them the first two kinds of orders. What the factory
  // is good at comes from its record and does not depend on any day.
  const made = madeBy(factoryId, since)
  const numbers = made.map(({ categoryNum }) => categoryNum)
  // The same waiting order may stand in several of these lists. A style is matched by its number,
  // and its class is the last entry of `classes`.
  return {
    outCategory: numbers.join(),
    outCategoryOrder: numbersOf(waitingOrders().filter(({ categoryNum }) => numbers.includes(categoryNum))),
    outClassOrder: waitingIn(...made.map(({ classes }) => classes.at(-1)!)),
    adeptClassOrder: waitingIn(...classId.split(',')),
  }
}

/** How full the factory is with each class, and of which it has too little. */
function loadOf({ factoryId, rate }: KeptFactory, goods: PutOutSku[]) {
  // Only classes with a capacity row are reckoned; work in other classes does not show here. For
  // each, the amount not yet delivered is taken from the goods of that class and turned into
  // output by the factory's rate, as `figuresOf` does for the whole.
  const loads = capacitiesOf(factoryId).map(({ classId, capacity, warnRate }) => {
    const { amount } = undeliveredOf(workOf(goods.filter(({ order }) => classOf(order) === classId)))
    const handNotAmount = outputOf(amount, outputRate(rate))
    // `warnRate` is carried beside the load, because the detail that goes out has no such field
    // while the warning needs both.
    return { warnRate, load: { classId, capacity: Number(capacity), handNotAmount, outOrder: waitingIn(classId) } }
  })
  // The warnings are the part of the same loads that `runsShort` picks out, so they cannot
  // contradict the detail.
  return {
    detail: loads.map(({ load }) => load),
    warnList: loads
      .filter(({ load, warnRate }) => runsShort(load, warnRate))
      .map(({ load, warnRate }) => ({
        className: styleClasses.get(load.classId).name,
        warnRate: Number(warnRate),
      })),
  }
}

/**
 * Gathers one row of the page. The goods in hand are fetched once and handed on to `loadOf`, so
 * the totals and the classes rest on the same goods.
 */
function figuresOf(factory: KeptFactory, sent: Asked): FactoryFigures {
  const { id, factoryId, name, grade, rate, classId, memo, cooperationAmount } = factory
  const goods = goodsInHand(factoryId)
  const work = workOf(goods)
  // The names on the left follow the order of the functions on the right; changing one side alone
  // would swap figures without any error.
  const [hand, delivered, open] = [allInHand, deliveredOf, undeliveredOf].map((part) =>
    inOutput(part(work), outputRate(rate)),
  )
  // `rates` keeps the accurate delivery and rework rates, which go into the row unchanged.
  // `deliveryTime` therefore moves only the delivered quantity and its amount.
  const { quantity, pay, ...rates } = deliveredBy(factoryId, sent.deliveryTime)
  return {
    id,
    factoryId,
    name,
    grade,
    rate,
    classId,
    memo,
    cooperationAmount,
    categoryQuantity: new Set(goods.map(({ order }) => order.categoryId)).size,
    handQuantity: hand.quantity,
    handAmount: hand.amount,
    handDeliveredQuantity: delivered.quantity,
    handDeliveryAmount: delivered.amount,
    handNotQuantity: open.quantity,
    handNotAmount: open.amount,
    ...rates,
    deliveryQuantity: quantity,
    deliveryQuantityAmount: outputOf(pay, outputRate(rate)),
    ...ordersFor(factory, sent.outCategoryTime),
    ...loadOf(factory, goods),
  }
}

/**
 * Takes the request first and gives back a test for one factory, as `factories.all` wants it. For
 * classes one hit is enough: a factory with '3,4' is found when 4 is asked for.
 */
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
    // First the filters on stored fields, then the costly figures, then the ranges on rates, which
    // exist only after `figuresOf`. The rates are fractions while the ranges are in percent, so
    // 0.8 is compared as 80.
    const found = factories
      .all(isMeant(sent))
      .map((factory) => figuresOf(factory, sent))
      .filter(
        (each) =>
          isInRange(Mul(each.accurateDeliveryRate, 100), sent.accurateRateStart, sent.accurateRateEnd) &&
          isInRange(Mul(each.reworkRate, 100), sent.reworkRateStart, sent.reworkRateEnd),
      )
    // The page is cut last, so that factories dropped by their rates do not leave gaps in it.
    return pageOf(found, sent)
  },
  'factoryStatisticsList',
)

/**
 * Goes from `factoryId` to the record's own `id`, which `get` needs. An unknown factory is asked
 * for as 0, which leaves the outcome to `get`.
 */
const recordOf = (factoryId: string) =>
  factories.get(factories.find((each) => each.factoryId === Number(factoryId))?.id ?? 0)

answer(
  factoryCapacitySave,
  ({ factoryId, grade = '', rate, cooperationAmount, classId = '', memo = '' }) => {
    // Both numbers go through `numberBy` before anything is written to the record.
    const typed = {
      rate: numberBy(isUnsigned, rate),
      cooperationAmount: numberBy(isUnsigned, cooperationAmount),
    } as const
    // Grade, classes and memo default to empty, so leaving one out clears it. A new rate shows in
    // the amounts at the next reading, because `figuresOf` works them out each time.
    Object.assign(recordOf(factoryId), { grade, classId, memo, ...typed })
  },
  'factoryGradeUpdate',
)

answer(
  factoryUpdateMemo,
  ({ id, memo }) => {
    // Here `id` is the record's own, as the list gives it, and not the `factoryId` used for saving
    // above. A missing memo is stored as empty text.
    factories.get(id).memo = memo ?? ''
  },
  'factoryStatisticsList',
)
