// What both forms of a putting-out share: who follows it up and until when, and who hears of it.
import { faultInWays, groupChatWay, type NotifyChoice } from '../../approvals/notifyWays'
import { toDoType } from '../../approvals/toDo'
import { accAdd, accSub, roundingFun } from '../../arithmetic'
import { daysFrom } from '../../days'
import { asId } from '../../id'
import { faultInNumber, isPositiveWhole, isTyped } from '../../numberRules'
import type { Code } from '../../options'
import type { NewSample, SampleSku } from '../preProductionSample'
import type { PurchaseToPutOut, SkuToPutOut } from './puttingOut'

/** Days that one tap sets: until the delivery, and from it until the work is finished. */
export const deliveryDays = [5, 6, 7, 8, 9, 10]
export const finishingDays = [3, 4, 5, 6, 7, 8, 9, 10, 11, 12]

/** Whoever has to act finds it among his to-dos and his messages, whatever else is chosen. */
export const fixedWays: readonly string[] = ['0', '4']
export const systemWays = ['0', '1', '2', '4']
export const textMessage = '3'
export const dingTalkWay = '6'

export const waysIn = (choice: string[], order: string[]) => order.filter((way) => choice.includes(way))

export interface PutOutHead {
  selfMerchandiser: number | ''
  deliveryDate: string
  endDate: string
  memo: string
  notice: NotifyChoice & {
    dingDingGroupRobotIds: Code[]
    /** Ids, joined by ",". */
    toUserId: string
    content1: string
  }
}

/** Days from today that a class of styles usually takes. */
export interface UsualDays {
  outDay: number | ''
  endDay: number | ''
}

type Named = Pick<PurchaseToPutOut, 'orderId' | 'categoryNum'>

/** What the people who follow it up are told; `factories` are names, joined by "、". */
export const noticeText = ({ orderId, categoryNum }: Named, factories = '') =>
  `${orderId}，${categoryNum}款，已经外发，请及时对接加工厂${factories && `（${factories}）`}处理物料`

export const newHead = (order: Named, { outDay, endDay }: UsualDays, today: string): PutOutHead => ({
  selfMerchandiser: '',
  deliveryDate: outDay ? daysFrom(today, outDay) : '',
  endDate: endDay ? daysFrom(today, endDay) : '',
  memo: '',
  notice: { toUserId: '', notifyWay: [...fixedWays], dingDingGroupRobotIds: [], content1: noticeText(order) },
})

export function faultInHead({ selfMerchandiser, deliveryDate, endDate }: PutOutHead, today: string) {
  if (!selfMerchandiser) return '请选择跟单员'
  if (!deliveryDate) return '请选择交货日期'
  if (deliveryDate < today) return '交货日期不能早于今天'
  if (!endDate) return '请选择收尾日期'
}

export const faultInNotice = ({ notice }: PutOutHead) =>
  faultInWays(notice, undefined, '请选择群组') ?? (notice.toUserId ? undefined : '请选择处理人')

/** The to-do that tells of a putting-out. */
export const followUpNotice = ({ notice }: PutOutHead, outBatchId: number, img: string) => ({
  type: toDoType.puttingOut,
  refId: outBatchId,
  title: '跟单通知',
  toUserId: notice.toUserId,
  notifyWay: [
    ...notice.notifyWay.filter((way) => systemWays.includes(way)),
    ...waysIn(notice.notifyWay, [textMessage, groupChatWay, dingTalkWay]),
  ].join(),
  dingDingGroupRobotIds: notice.dingDingGroupRobotIds.join(),
  content1: notice.content1,
  content3: img || '',
})

/** A SKU as the form holds it: how much of it goes out now. */
export interface SkuRow extends SkuToPutOut {
  number: number | string
  check: boolean
  /** What the bought fabric allows, where that is reckoned. */
  adviseNum?: number
}

/** All that is still open is proposed. */
export const openSkus = (skus: SkuToPutOut[]): SkuRow[] =>
  skus.map((sku) => {
    const open = roundingFun(accSub(sku.skuNum, sku.orderedNum))
    return { ...sku, number: open > 0 ? open : '', check: open > 0 }
  })

export const coloursOf = (skus: { color: string }[]) => [...new Set(skus.map(({ color }) => color))]

export function faultInSkus(skus: SkuRow[], none = '请选择外发的SKU') {
  const chosen = skus.filter(({ check }) => check)
  if (!chosen.length) return none
  if (chosen.some(({ number }) => Number(number) < 0)) return '外发数量不能小于0'
  if (!chosen.every(({ number }) => isTyped(number) && Number(number) !== 0)) return '请填写外发数量'
  return chosen.map(({ number }) => faultInNumber(isPositiveWhole, number)).find(Boolean)
}

/** SKUs of which more would be out than was ordered, with both figures. */
export const beyondOrder = (skus: SkuRow[]) =>
  skus
    .map((sku) => ({ ...sku, out: accAdd(sku.orderedNum, sku.check ? sku.number : 0) }))
    .filter(({ check, out, skuNum }) => check && out > Number(skuNum))
    .map(({ code, out, skuNum }) => [code, `采购${skuNum}件，外发${out}件`] as const)

export const samplesOf = (
  samples: SampleSku[],
  { id: purchaseOrderId, categoryId }: Pick<PurchaseToPutOut, 'id' | 'categoryId'>,
  factoryId: number,
  productionOrderId: number,
): NewSample[] =>
  samples.map(({ skuId, quantity = '' }) => ({
    categoryId,
    skuId: asId(skuId),
    quantity,
    purchaseOrderId,
    factoryId,
    productionOrderId,
  }))
