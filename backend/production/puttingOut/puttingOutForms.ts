// The two forms that put a purchase order out: step by step in-house, or to one factory as a whole.
import * as api from '@/api/production/productionApi'
import * as styleApi from '@/api/styles/styleMaterialApi'
import { toDoType } from '@/domain/approvals/toDo'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole, isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { factorySwitch } from '@/domain/partners/factory'
import { craftsOnly, stages, stepTypes } from '@/domain/production/order'
import type { PuttingOutRequest, SentOrder } from '@/domain/production/puttingOut/puttingOut'
import { giveToDo } from '../../approvals/toDos'
import { amountOf } from '../../deliveries/figures'
import { numberBy } from '../../formFields'
import { factories, factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { colleaguesIn } from '../../people/users'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { crafts } from '../../styles/steps/crafts'
import { styles } from '../../styles/styles'
import { day } from '../../time'
import { purchaseOrders, purchaseSkus } from '../../warehouse/purchases/purchases'
import { orderLinesOf } from '../orders/orderLines'
import { orders } from '../orders/orders'
import { orderSteps, type StepCopy } from '../orders/orderSteps'
import { checkPrice, checkTogether } from './priceCaps'
import { putOut, type OrderToMake } from './puttingOut'
import { recordedPrices } from './recordedPrices'
import { stepsOfStyle } from './stepCopies'

export const craftsNamed = (sent: SentOrder['categoryStepInfo'] = []): StepCopy[] =>
  sent.map(({ stepId, quantity, part, categoryColor, memo }, place) => {
    const { type, name, price, examinePrice, unit } = crafts.get(stepId)
    return {
      type,
      name,
      technical: memo,
      sort: place + 1,
      miPrice: '',
      isOpen: 0,
      isCount: 0,
      time: '',
      price: Math.min(Number(price), Number(examinePrice || price)),
      craft: {
        craftId: stepId,
        part,
        categoryColor,
        unit,
        quantity: numberBy(isUnsigned, quantity) || '',
      },
    }
  })

function linesOf({ purchaseOrderId, skuInfo }: SentOrder) {
  if (!skuInfo.length) throw new Refusal('请选择SKU')
  return skuInfo.map(({ skuId, skuNum }) => {
    const isOrdered = purchaseSkus.find((line) => line.purchaseOrderId === purchaseOrderId && line.skuId === skuId)
    if (!isOrdered) throw new Refusal('采购单没有该SKU')
    if (!isPositiveWhole(skuNum)) throw new Refusal('请填写外发数量')
    return { skuId, quantity: Number(skuNum) }
  })
}

/** Some factories are trusted: their orders needn't be examined. */
const isExempt = (factoryId: number) =>
  factories.find((each) => each.factoryId === factoryId)?.outExamineStatus === factorySwitch.on

function asOrder(sent: SentOrder, isExamine: boolean): OrderToMake {
  const { tenantId: factoryId, purchaseOrderId, productionType = '0,1,2', memo, wages } = sent
  const factory = factories.find((each) => each.factoryId === Number(factoryId))
  if (!factory || factory.isEnable) throw new Refusal('请选择加工厂')
  const categoryId = sent.colorPirce[0]?.categoryId ?? styleOf(purchaseOrderId)
  const isCraft = isSameCode(productionType, craftsOnly)
  const prices = sent.colorPirce.map(({ color, price, taxedPrice = 0 }) => ({ color, price, taxedPrice }))
  if (!isCraft)
    prices.forEach((price) => checkPrice({ categoryId, purchaseOrderId, factoryId: factory.factoryId }, price))
  return {
    factoryId: factory.factoryId,
    productionType: String(productionType),
    memo,
    wages: Number(wages) || 0,
    examined: isExamine || isExempt(factory.factoryId),
    lines: linesOf(sent),
    steps: isCraft ? craftsNamed(sent.categoryStepInfo) : stepsOfStyle(categoryId, stages, sent.categoryStepIds),
    prices,
  }
}

const styleOf = (purchaseOrderId: number) =>
  styles.find(({ categoryNum }) => categoryNum === purchaseOrders.get(purchaseOrderId).categoryNum)!.id

function putOutAs(
  type: '1' | '4',
  { jsonStr, endDate, isExamine, wages, notUsedStep }: Sent<PuttingOutRequest>,
  caller: Caller,
) {
  const sent = JSON.parse(jsonStr) as SentOrder[]
  if (!sent.length) throw new Refusal('请分配外发加工厂')
  const [{ purchaseOrderId, deliveryDate, selfMerchandiser, memo, batchMemo = memo }] = sent
  if (
    purchaseOrders.get(purchaseOrderId).type !== type ||
    sent.some((each) => each.purchaseOrderId !== purchaseOrderId)
  )
    throw new Refusal('数据异常，请刷新页面重试')
  if (!deliveryDate) throw new Refusal('请选择交货日期')
  if (!endDate) throw new Refusal('请选择收尾日期')
  const categoryId = styleOf(purchaseOrderId)
  const ofSteps = sent.filter(({ productionType }) => !isSameCode(productionType, craftsOnly))
  if (type === '1')
    checkTogether(
      categoryId,
      ofSteps.flatMap(({ colorPirce }) => colorPirce),
    )
  const told = {
    merchandiserId: Number(selfMerchandiser),
    createUserId: caller.member!.id,
    deliveryDate,
    endDate,
    wages: Number(wages) || 0,
    memo: batchMemo ?? '',
    stepsAtHome: notUsedStep ? stepsOfStyle(categoryId, [stepTypes.tail], notUsedStep) : [],
  }
  return putOut(
    purchaseOrderId,
    told,
    sent.map((order) => asOrder(order, isExamine === '1')),
  ).id
}

answer(api.productionOrderAddBatchNew, (sent, caller) => putOutAs('1', sent, caller), 'productionPuttingList')
answer(api.productionOrderAddOutOrder, (sent, caller) => putOutAs('4', sent, caller), 'productionPuttingList')

/** First prices hold until a colour of the style has been put out to the factory. */
answer(styleApi.isFirstOut, ({ categoryId, factoryId, color }) => {
  const own = orders.all((order) => order.categoryId === Number(categoryId) && order.factoryId === Number(factoryId))
  const known = recordedPrices.all(({ orderId }) => own.some(({ id }) => id === orderId)).map((price) => price.color)
  return color
    .split(',')
    .filter(Boolean)
    .map((each) => ({ color: each, isFirst: known.includes(each) ? 1 : 0 }))
})

/** What the orders of the last two months come to. */
function unsettled(factoryId: number) {
  const recent = orders.all((order) => order.factoryId === factoryId && order.createTime >= day(-60))
  return sumBy(recent, (order) =>
    sumBy(orderLinesOf(order.id), ({ skuId, quantity }) => amountOf(order, skuId, quantity)),
  )
}

answer(api.factoryUnsettledAmount, ({ factoryIds }) =>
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

answer(api.listRepeatedStep, ({ purchaseOrderId, stepNames }) =>
  craftsPutOut(purchaseOrderId)
    .filter(({ name }) => stepNames.split(',').includes(name))
    .map(({ name }) => ({ name })),
)

answer(api.outStepList, ({ purchaseOrderId, categoryId }) => {
  const before = craftsPutOut(purchaseOrderId)
  return crafts
    .all((craft) => craft.categoryId === Number(categoryId))
    .map(({ id, isPriceIncluded }) => {
      const last = before.find(({ craftId }) => craftId === id)
      return { id, isPriceIncluded, factoryId: last?.factoryId ?? '', outNumber: last?.quantity ?? '' }
    })
})

/** Divisions of the steps that a merchandiser uses again and again. */
const divisions = new Records<{ id: number; name: string; content: string }>(() => {
  const orderNotify = {
    toUserId: [11],
    notifyWay: [0, 4],
    shortLetter: false,
    QQmsg: false,
    DDmsg: false,
    QQ: [],
    content1: '',
  }
  const part = (tenantId: number, flag: 'onlyBedAll' | 'allCarTail') => ({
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
  return [{ name: '本厂裁，远山做', content: JSON.stringify([part(1, 'onlyBedAll'), part(2, 'allCarTail')]) }]
})

answer(api.userOutDistributionList, () => divisions.all().map(({ id, name }) => ({ id, name })))
answer(api.userOutDistributionDetail, ({ id }) => {
  const { content } = divisions.get(id)
  return { id: Number(id), content }
})

interface Notice {
  type: number
  refId: number
  title: string
  /** Joined by ",". */
  toUserId: string
  content1: string
  content2?: string
  content3?: string
}

/** Who has to act on a putting-out, or on an order that is locked, finds it among his to-dos. */
const notify = ({ toDoStr }: { toDoStr: string }, caller: Caller) => {
  for (const { type, refId, title, toUserId, ...contents } of JSON.parse(toDoStr) as Notice[]) {
    const people = colleaguesIn(String(toUserId), caller)
    if (!people.length) throw new Refusal('请选择处理人')
    const { content1, content2, content3 } = contents
    giveToDo(people, { type: Number(type), refId, title, content1, content2, content3, userId: caller.member!.id })
  }
}

/** Whoever has borrowed samples is reminded by those who lend them. */
answer(
  api.toDoOutOrderNotify,
  (sent, caller) => {
    for (const { type } of JSON.parse(sent.toDoStr) as Notice[])
      demand(caller, Number(type) === toDoType.borrowing ? 'borrowSampleClothesStatList' : 'productionPuttingList')
    notify(sent, caller)
  },
  byRecord,
)
answer(api.outOrderNotify, notify, 'lockOrderUnlock')
