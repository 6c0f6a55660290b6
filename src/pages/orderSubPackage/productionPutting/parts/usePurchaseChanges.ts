// What can be changed on a purchase order at the merchandiser's desk, beside putting it out.
import { ref } from 'vue'
import * as api from '@/api/production/productionApi'
import * as purchaseApi from '@/api/warehouse/materialPurchaseApi'
import { rowActions } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import {
  openStatuses,
  outOrderStatuses,
  putOutNoMore,
  type PurchaseToPutOut,
} from '@/domain/production/puttingOut/puttingOut'
import { openPath } from '@/platform/pages/navigation'
import { posting } from '@/utils/sending/posting'

const isUntouched = ({ outOrderStatus, outInvalidStatus }: PurchaseToPutOut) => !outOrderStatus && !outInvalidStatus
export const isToPutOut = ({ outOrderStatus, outInvalidStatus }: PurchaseToPutOut) =>
  outOrderStatus !== outOrderStatuses.finished && !outInvalidStatus

const dates = [
  { text: '样衣时间', name: 'sampleClothTime', calls: api.setSampleClothTime },
  { text: '供布时间', name: 'provideClothTime', calls: api.updateProvideClothTime },
  { text: '产前样时间', name: 'productionSampleTime', calls: api.setProductionSampleTime },
] as const

export function usePurchaseChanges(list: PagedList<PurchaseToPutOut>) {
  /** Samples of it are ordered before anything is put out. */
  const sampled = ref<PurchaseToPutOut>()
  const dated = ref<{ order: PurchaseToPutOut; kind: (typeof dates)[number] }>()

  const setDate = posting({ renew: list.renew }, async (day: string) => {
    const { order, kind } = dated.value!
    const sent = { purchaseOrderId: order.id, sampleClothTime: day, provideClothTime: day, productionSampleTime: day }
    await kind.calls(sent)
    dated.value = undefined
  })

  const changesOf = rowActions<PurchaseToPutOut>(list, [
    {
      text: '放开',
      fits: (order) => isUntouched(order) && order.openStatus === openStatuses.held,
      asks: '是否确认开放采购单',
      calls: ([{ id }]) => api.purchaseOrderOpen({ ids: id }),
      says: '操作成功',
    },
    {
      text: '完成外发',
      fits: (order) => order.outOrderStatus === outOrderStatuses.underWay && !order.outInvalidStatus,
      asks: '是否确认完成采购单',
      calls: ([{ id }]) => purchaseApi.completeOutOrder({ ids: id }),
      says: '数据完成成功',
    },
    {
      text: '取消完成',
      fits: (order) => order.outOrderStatus === outOrderStatuses.finished && !order.outInvalidStatus,
      asks: '是否确认取消完成采购单',
      calls: ([{ id }]) => purchaseApi.cancelCompleteOutOrder({ ids: id }),
      says: '数据取消完成成功',
    },
    {
      text: '添加产前版',
      right: 'preProductionCategoryAdd',
      fits: isUntouched,
      opens: ([order]) => (sampled.value = order),
    },
    {
      text: '查看样衣',
      opens: ([{ categoryNum }]) => void openPath('pages/categoryManagement/sample/viewSample', { num: categoryNum }),
    },
    ...dates.map((kind) => ({
      text: kind.text,
      opens: ([order]: PurchaseToPutOut[]) => (dated.value = { order, kind }),
    })),
    {
      text: '取消放开',
      fits: (order) => isUntouched(order) && order.openStatus === openStatuses.released,
      asks: '是否确认取消开放采购单',
      calls: ([{ id }]) => api.purchaseOrderCancelOpen({ ids: id }),
      says: '操作成功',
    },
    {
      text: '作废',
      fits: (order) => !order.outInvalidStatus,
      asks: '是否确认作废采购单',
      about: ([{ orderId, quantity, facrotyName }]) => [
        [orderId, `${quantity}件`],
        ...(facrotyName ? [['已外发', facrotyName.replaceAll(',', '、')] as const] : []),
      ],
      calls: ([{ id }]) => purchaseApi.purchaseOrderOutInvalid({ ids: id }),
      says: '数据作废成功',
    },
    {
      text: '取消作废',
      fits: (order) => order.outInvalidStatus === putOutNoMore,
      asks: '是否确认取消作废采购单',
      calls: ([{ id }]) => purchaseApi.cancelOutInvalid({ ids: id }),
      says: '数据取消作废成功',
    },
  ])

  return { changesOf, sampled, dated, setDate }
}
