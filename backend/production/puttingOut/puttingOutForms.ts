// The two forms that put a purchase order out: step by step in-house, or to one factory as a whole.
import * as api from '@/api/production/productionApi'
import { isPositiveWhole, isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { factorySwitch } from '@/domain/partners/factory'
import { craftsOnly, stages, stepTypes } from '@/domain/production/order'
import type { PuttingOutRequest, SentOrder } from '@/domain/production/puttingOut/puttingOut'
import { numberBy } from '../../formFields'
import { factories } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { crafts } from '../../styles/steps/crafts'
import { ratesOf } from '../../styles/steps/styleSteps'
import { tellOfMaterials } from '../../warehouse/outOrders/materialTurns'
import { purchaseOrders, purchaseSkus } from '../../warehouse/purchases/purchases'
import { orders, ordersOfBatch } from '../orders/orders'
import type { StepCopy } from '../orders/orderSteps'
import { waitsInVain } from '../orders/successors'
import { openGivers, tellFactory } from '../orders/turns'
import { checkPrice, checkTogether } from './priceCaps'
import { demandCut, demandOpen, putOut, type OrderToMake } from './puttingOut'
import { stepsOfStyle } from './stepCopies'

/**
 * The lower of the two prices holds, and a missing or empty examinePrice falls back to the price:
 * 5 with 4 examined gives 4, 5 alone stays 5. The order in which the crafts were sent becomes
 * their sort, counted from 1.
 */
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

/** Why the own workshop can't go on with what a factory has done. */
const inVain = {
  [stepTypes.workshop]: '加工厂裁的货没有菲票，本厂车间不能接收：请把裁床也分配给本厂，或把车间分配给加工厂',
  [stepTypes.tail]: '加工厂车间做的货，交货后自动转收尾，请不要把尾部分配给本厂',
}

const stranded = (purchaseOrderId: number) =>
  orders.all((order) => order.purchaseOrderId === purchaseOrderId && !!waitsInVain(order))

/** Some factories are trusted: their orders needn't be examined. */
const isExempt = (factoryId: number) =>
  factories.find((each) => each.factoryId === factoryId)?.outExamineStatus === factorySwitch.on

function asOrder(sent: SentOrder, isExamine: boolean): OrderToMake {
  const { tenantId: factoryId, purchaseOrderId, productionType = '0,1,2', memo, wages } = sent
  const factory = factories.find((each) => each.factoryId === Number(factoryId))
  // A truthy isEnable rules the factory out here, just like an unknown id.
  if (!factory || factory.isEnable) throw new Refusal('请选择加工厂')
  const { categoryId } = purchaseOrders.get(purchaseOrderId)
  const isCraft = isSameCode(productionType, craftsOnly)
  // Without the default, a missing taxedPrice would fail the test for at least 0 in checkPrice and
  // be refused.
  const prices = sent.colorPirce.map(({ color, price, taxedPrice = 0 }) => ({ color, price, taxedPrice }))
  // Orders for crafts only take their steps from the crafts named in the form, not from the style,
  // so the caps agreed for the style aren't applied to them.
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

function putOutAs(
  type: '1' | '4',
  { jsonStr, endDate, isExamine, wages, notUsedStep }: Sent<PuttingOutRequest>,
  caller: Caller,
) {
  const sent = JSON.parse(jsonStr) as SentOrder[]
  if (!sent.length) throw new Refusal('请分配外发加工厂')
  // What holds for the whole putting-out is read from the first order alone. Its memo stands in if
  // batchMemo wasn't sent at all; an empty batchMemo stays empty.
  const [{ purchaseOrderId, deliveryDate, selfMerchandiser, memo, batchMemo = memo }] = sent
  // Since the first order speaks for all, each has to name the same purchase order, and the kind
  // of that has to fit the form.
  if (
    !isSameCode(purchaseOrders.get(purchaseOrderId).type, type) ||
    sent.some((each) => each.purchaseOrderId !== purchaseOrderId)
  )
    throw new Refusal('数据异常，请刷新页面重试')
  demandOpen(purchaseOrderId)
  if (!deliveryDate) throw new Refusal('请选择交货日期')
  if (!endDate) throw new Refusal('请选择收尾日期')
  const { categoryId } = purchaseOrders.get(purchaseOrderId)
  const ofSteps = sent.filter(({ productionType }) => !isSameCode(productionType, craftsOnly))
  // In-house, several factories share the style's wages, so their prices are added up for each
  // colour: if the style allows 20, then 12 and 9 are refused because they make 21. The other form
  // relies on the cap for each price in checkPrice.
  if (type === '1') {
    if (!ratesOf(categoryId)?.wagesStatus) throw new Refusal('该款式的外发工价未审核，请先审核')
    checkTogether(
      categoryId,
      ofSteps.flatMap(({ colorPirce }) => colorPirce),
    )
  }
  const told = {
    merchandiserId: Number(selfMerchandiser),
    createUserId: caller.member!.id,
    deliveryDate,
    endDate,
    wages: Number(wages) || 0,
    memo: batchMemo ?? '',
    stepsAtHome: notUsedStep ? stepsOfStyle(categoryId, [stepTypes.tail], notUsedStep) : [],
  }
  // Taken before anything is added, so that orders which already wait in vain don't stop a new
  // putting-out.
  const before = stranded(purchaseOrderId)
  // The list of orders is built before putOut is entered, so a refusal over a factory, a price or
  // a SKU comes before anything is stored.
  const batch = putOut(
    purchaseOrderId,
    told,
    sent.map((order) => asOrder(order, isExamine === '1')),
  )
  // This check and demandCut judge by the stored orders, so both have to follow putOut. All orders
  // of the purchase are compared, because a new one may also leave an older one waiting in vain.
  const order = stranded(purchaseOrderId).find((each) => !before.includes(each))
  if (order) throw new Refusal(inVain[waitsInVain(order)!])
  demandCut(batch)
  // Comes after the last check, so that no factory is told of an order that is then refused.
  for (const order of ordersOfBatch(batch.id)) {
    tellFactory(order, caller)
    openGivers(order, caller)
    tellOfMaterials(order, caller)
  }
  return batch.id
}

answer(api.productionOrderAddBatchNew, (sent, caller) => putOutAs('1', sent, caller), 'productionPuttingList')
answer(api.productionOrderAddOutOrder, (sent, caller) => putOutAs('4', sent, caller), 'productionPuttingList')
