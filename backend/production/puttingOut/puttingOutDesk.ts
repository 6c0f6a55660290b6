// The merchandiser's desk: which purchase orders are to be put out, and what speaks against it.
import * as api from '@/api/production/productionApi'
import * as purchaseApi from '@/api/warehouse/materialPurchaseApi'
import { sumBy } from '@/domain/arithmetic'
import {
  openStatuses,
  putOutNoMore,
  type PurchaseToPutOut,
  type PuttingOutFilter,
  type SkuToPutOut,
} from '@/domain/production/puttingOut/puttingOut'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { purchaseKinds, type PurchaseOrder } from '@/domain/warehouse/purchases/purchaseOrder'
import { endTurn, stations } from '../../approvals/next'
import { deliveries, orderOf } from '../../deliveries/deliveries'
import { good, ordered } from '../../deliveries/figures'
import { factoryNamed } from '../../partners/factories'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { billOf } from '../../styles/materials/billsOfMaterials'
import { skus, styles } from '../../styles/styles'
import { now } from '../../time'
import { makeableOf } from '../../warehouse/purchases/differences'
import { purchaseLines, purchaseOrders, purchaseSkus } from '../../warehouse/purchases/purchases'
import { remaining } from '../../warehouse/stock/stock'
import { orders } from '../orders/orders'
import { tellCalledOff } from '../orders/turns'
import { isSought } from './deskSearch'
import { isFirstPurchase, progressOfPurchase, putOutOf, stateOf, unfinishedOf, unsewnOf } from './puttingOut'

const ordersOf = (purchaseOrderId: number) => orders.inOrder((order) => order.purchaseOrderId === purchaseOrderId)

/** What is still there of the garments that were made for a purchase. */
const inStock = (purchaseOrderId: number) =>
  sumBy(
    remaining(
      ({ type, flowId }) =>
        type === ledgerCodes.productionReceipt && orderOf(deliveries.get(flowId!)).purchaseOrderId === purchaseOrderId,
    ),
    'quantity',
  )

/**
 * Only bill lines whose part is exactly this text count. The makeable pieces and the supplier
 * colours of a row both start from here.
 */
const mainFabrics = (style: number) => billOf(style).filter(({ part }) => part === '主面料')

/** How many pieces the main fabric makes that was bought for each colour. */
function makeable(purchaseOrderId: number, style: number) {
  // Templates link the style's bill to what was bought. There is one entry for each matching
  // purchase line, so a colour bought on two lines appears twice; 12.8 makeable pieces count as
  // 12. An empty result means that no main fabric was bought, and the search below reads it so.
  const fabrics = mainFabrics(style).map(({ templateId }) => templateId)
  return purchaseLines
    .all((line) => line.purchaseOrderId === purchaseOrderId && fabrics.includes(line.templateId))
    .map((line) => ({ color: line.color, doNumber: Math.floor(makeableOf(line)) }))
}

/**
 * Works the row out afresh from orders, deliveries and stock. Reading has a side effect: stateOf
 * adds a state with default values for a purchase order that has none yet.
 */
function asRow({ id, orderId, type, categoryId, categoryNum, createTime }: PurchaseOrder): PurchaseToPutOut {
  const style = styles.get(categoryId)
  const { invalid, released, memo, sampleClothTime, provideClothTime, productionSampleTime } = stateOf(id)
  const factories = [...new Set(ordersOf(id).map(({ factoryId }) => factoryNamed(factoryId)))]
  return {
    id,
    orderId,
    type: Number(type),
    categoryId: style.id,
    categoryNum,
    classId: style.classes.at(-1)!,
    name: style.name,
    img: style.img,
    createTime,
    quantity: sumBy(ordered({ purchaseOrderId: id }), 'quantity'),
    outOrderStatus: progressOfPurchase(id),
    outInvalidStatus: invalid ? putOutNoMore : 0,
    openStatus: released ? openStatuses.released : openStatuses.held,
    jstQty: inStock(id),
    purchaseLastStepQualified: sumBy(good({ purchaseOrderId: id }), 'quantity'),
    facrotyName: factories.join(','),
    tagRelationVoList: [],
    doNumbers: makeable(id, style.id),
    categoryMajors: mainFabrics(style.id).map(({ supplierColor }) => ({ supplierColor })),
    outorderMemo: memo,
    sampleClothTime,
    provideClothTime,
    productionSampleTime,
  }
}

/**
 * The same two kinds that demandOpen lets through. If they differed, the desk would offer purchase
 * orders that can't be put out, or hide some that can.
 */
const isMade = ({ type }: PurchaseOrder) => type === purchaseKinds.ownProduction || type === purchaseKinds.outsourced

/**
 * The two codes are joined as text, not added: progress 1 without the invalid mark gives '10'.
 */
const combined = ({ outOrderStatus, outInvalidStatus }: PurchaseToPutOut) => `${outOrderStatus}${outInvalidStatus}`

function found(sent: Partial<Sent<PuttingOutFilter>>) {
  const { orderId = '', categoryNum = '', brandIds, classIds } = sent
  if (sent.tagId) return [] // no order carries a tag
  const hasStyle = ({ categoryId }: PurchaseToPutOut) => {
    const { brandId, classes } = styles.get(categoryId)
    return isAmong(brandIds, brandId) && (!classIds || classes.some((id) => isAmong(classIds, id)))
  }
  // Each condition counts only if its filter was sent. With 100 pieces ordered, outQuantityStatus
  // keeps the row at 60 put out and drops it at 100. outSkuStatus wants at least one SKU of which
  // nothing was put out. For isPurchasedMajor, '1' keeps rows with bought main fabric, and other
  // non-empty text keeps those without.
  const isOpen = ({ id, quantity, doNumbers }: PurchaseToPutOut) =>
    (!sent.outQuantityStatus || putOutOf(id) < quantity) &&
    (!sent.outSkuStatus || skusOf({ purchaseOrderId: String(id) }).some(({ orderedNum }) => !orderedNum)) &&
    (!sent.isPurchasedMajor || (sent.isPurchasedMajor === '1') === !!doNumbers.length)
  // Tests on the purchase order itself come first, because asRow goes through orders, deliveries
  // and stock for each one that is left. Progress and release are read from the finished row, so
  // their filters have to follow it.
  return purchaseOrders
    .all(isMade)
    .filter((each) => each.orderId.includes(orderId) && isAmong(sent.orderIds, each.orderId))
    .filter((each) => isAmong(sent.purchaseType, each.type) && each.categoryNum.includes(categoryNum))
    .filter((each) => isAmong(sent.isNew, isFirstPurchase(each) ? 1 : 0) && isSought(each, sent))
    .map(asRow)
    .filter((row) => isAmong(sent.outCombineStatus, combined(row)) && isAmong(sent.openStatus, row.openStatus))
    .filter((row) => hasStyle(row) && isOpen(row))
}

answer(
  api.getAvailableList,
  (sent: Partial<Sent<PuttingOutFilter>> & Paging, caller) => {
    // A caller without this right who asks for '00' gets released purchase orders only, whatever
    // openStatus was sent.
    const openStatus =
      caller.may('seeNotOpenPurchase') || sent.outCombineStatus !== '00' ? sent.openStatus : `${openStatuses.released}`
    return pageOf(found({ ...sent, openStatus }), sent)
  },
  'productionPuttingList',
)

answer(api.getAvailableListSimplified, ({ id }) => asRow(purchaseOrders.get(id)), 'productionPuttingList')

answer(
  api.getAvailableListCount,
  ({ jsonArr }) =>
    (JSON.parse(jsonArr) as Pick<PuttingOutFilter, 'purchaseType' | 'outCombineStatus'>[]).map((filter) => ({
      outCombineStatus: filter.outCombineStatus,
      quantity: found(filter).length,
    })),
  'productionPuttingList',
)

/** What is ordered of each SKU, and how much of it has been put out. */
function skusOf({ purchaseOrderId }: { purchaseOrderId: string }): SkuToPutOut[] {
  const id = Number(purchaseOrderId)
  return purchaseSkus
    .inOrder((line) => line.purchaseOrderId === id)
    .map(({ skuId, quantity }) => {
      const { code, color, size } = skus.get(skuId)
      // Both figures can fall below 0: 50 pieces cut and 60 given out to sew make -10, shown as 0.
      // demandCut needs the negative figure to work out how many are allowed, so the limit belongs
      // here and not in unsewnOf.
      const unsewnNum = Math.max(unsewnOf(id, skuId), 0)
      const unfinishedNum = Math.max(unfinishedOf(id, skuId), 0)
      return { skuId, code, color, size, skuNum: quantity, orderedNum: putOutOf(id, skuId), unsewnNum, unfinishedNum }
    })
}

answer(api.getDistributingSku, skusOf, 'productionPuttingList')
answer(api.getDistributingSkuForOutorder, skusOf, ['productionPuttingList', 'productionFollowList'])
answer(api.getDistributingSkuNoVerify, skusOf, ['productionPuttingList', 'productionFollowList'])

type State = ReturnType<typeof stateOf>

/** Changes the named purchase orders, unless one of them can't be. */
const change =
  (next: Partial<State>, refusal: (state: State) => string | undefined = () => undefined) =>
  ({ ids }: { ids: string }) => {
    // Going through the purchase order turns the text into its numeric id. stateOf compares with
    // ===, so the text itself would find no state and add a second one.
    const named = ids.split(',').map((id) => stateOf(purchaseOrders.get(id).id))
    // Reasons are sought for all of them before anything is changed: with ids '1,2', a refusal for
    // 2 leaves 1 untouched as well. The first reason found is the one shown.
    const reason = named.map(refusal).find(Boolean)
    if (reason) throw new Refusal(reason)
    named.forEach((state) => Object.assign(state, next))
  }

const right = 'productionPuttingList'

answer(api.purchaseOrderOpen, change({ released: true }), right)
answer(
  api.purchaseOrderCancelOpen,
  change({ released: false }, ({ purchaseOrderId }) =>
    progressOfPurchase(purchaseOrderId) ? '采购单已外发，不能取消放开' : undefined,
  ),
  right,
)
// change is called anew for each request, so that now() gives the time of that request. Built
// once, like the routes above, it would keep the time at which the module was loaded. The refusal
// relies on the progress code being falsy as long as nothing was put out.
answer(
  purchaseApi.completeOutOrder,
  (sent) =>
    change({ completedTime: now() }, ({ purchaseOrderId }) =>
      progressOfPurchase(purchaseOrderId) ? undefined : '采购单未外发，不能完成',
    )(sent),
  right,
)
// Empty text counts as not completed, so the progress follows from the batches again and
// demandOpen no longer refuses for this reason.
answer(purchaseApi.cancelCompleteOutOrder, change({ completedTime: '' }), right)

const ordersNamed = ({ ids }: { ids: string }) => ids.split(',').flatMap((id) => ordersOf(Number(id)))

answer(
  purchaseApi.purchaseOrderOutInvalid,
  (sent, caller) => {
    // The mark stops further putting out but leaves existing production orders in place, so those
    // are told one by one once it is set.
    change({ invalid: true })(sent)
    ordersNamed(sent).forEach((order) => tellCalledOff(order, caller))
  },
  right,
)
answer(
  purchaseApi.cancelOutInvalid,
  (sent, caller) => {
    change({ invalid: false })(sent)
    ordersNamed(sent).forEach(({ id }) => endTurn(stations.calledOff, id, caller))
  },
  right,
)

/**
 * One name picks both the field that is sent and the field of the state, so each route writes its
 * own date and no other. Empty text is the same as never set.
 */
const date =
  <Name extends 'sampleClothTime' | 'provideClothTime' | 'productionSampleTime'>(name: Name) =>
  (sent: Record<Name | 'purchaseOrderId', string>) => {
    stateOf(purchaseOrders.get(sent.purchaseOrderId).id)[name] = sent[name]
  }

answer(api.setSampleClothTime, date('sampleClothTime'), right)
answer(api.updateProvideClothTime, date('provideClothTime'), right)
answer(api.setProductionSampleTime, date('productionSampleTime'), right)

answer(
  api.lockStatusQuery,
  ({ purchaseOrderId }) => ({
    lockStatus: stateOf(Number(purchaseOrderId)).locked ? 1 : 0,
    days: 30,
    content: '返单前请先确认面料、尺寸和工价是否有变化',
  }),
  'productionPuttingList',
)

/**
 * demandOpen refuses a purchase order while this is set, so unlocking is what lets it be put out
 * again.
 */
const lock =
  (locked: boolean) =>
  ({ purchaseOrderId }: { purchaseOrderId: string }) => {
    stateOf(purchaseOrders.get(purchaseOrderId).id).locked = locked
  }

answer(api.lockOrderLock, lock(true), 'lockOrderUnlock')
answer(api.lockOrderUnlock, lock(false), 'lockOrderUnlock')

/** No order carries a tag. */
answer(api.tagList, () => [], 'productionPuttingList')
