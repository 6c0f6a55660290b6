// What can be changed on a purchase order at the merchandiser's desk, beside putting it out.
import { ref } from 'vue'
import * as api from '@/api/production/productionApi'
import * as purchaseApi from '@/api/warehouse/materialPurchaseApi'
import { rowActions } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import {
  anyPurchaseToPutOut,
  openStatuses,
  outOrderStatuses,
  putOutNoMore,
  type PurchaseToPutOut,
} from '@/domain/production/puttingOut/puttingOut'
import { openPath } from '@/platform/pages/navigation'
import { joinChanges } from '@/utils/changes/joinChanges'
import { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'

type Is = (order: PurchaseToPutOut) => boolean
/**
 * The three checks below serve twice: they decide which actions an order offers, and they prove
 * after a lost answer that a change was made.
 */
const isReleased: Is = ({ openStatus }) => openStatus === openStatuses.released
const isFinished: Is = ({ outOrderStatus }) => outOrderStatus === outOrderStatuses.finished
const isVoid: Is = ({ outInvalidStatus }) => outInvalidStatus === putOutNoMore
/**
 * Turns a check round for the actions that undo something: taking back a completion is done when
 * isFinished no longer holds.
 */
const not =
  (is: Is): Is =>
  (order) =>
    !is(order)

/**
 * The lookup comes after the order may have changed its state, so it can't reuse the filters of
 * the list on screen: a completed order, for instance, has left the tab where its button was
 * pressed.
 */
const inAnyState = {
  ...anyPurchaseToPutOut,
  openStatus: '',
  outCombineStatus: '00,20,40,02,22,42',
  type: 1,
  examineStatus: '',
  currentPage: 1,
  pageSize: 10,
} as const

/** When no answer comes, the order's state tells whether it was done. */
const changes =
  (action: typeof api.purchaseOrderOpen, isDone: Is) =>
  ([{ id, orderId }]: PurchaseToPutOut[]) =>
    sendOnce(action, { ids: id }, async (asked) => {
      const { data } = await api.getAvailableList({ ...inAnyState, orderIds: orderId })
      // The query goes by orderId, so the row is still matched by id. An order found in the wanted
      // state yields the request itself as proof; otherwise the result is empty.
      return data.filter((order) => order.id === id && isDone(order)).map(() => asked)
    })

/**
 * Neither put out nor void; a status of 0 and a missing one count alike.
 */
const isUntouched = ({ outOrderStatus, outInvalidStatus }: PurchaseToPutOut) => !outOrderStatus && !outInvalidStatus
/**
 * Wider than isUntouched: an order that is under way still passes, so that more of it can go out.
 */
export const isToPutOut = ({ outOrderStatus, outInvalidStatus }: PurchaseToPutOut) =>
  outOrderStatus !== outOrderStatuses.finished && !outInvalidStatus

/**
 * Each name is both the field that mayReplace compares on the order and the key under which the
 * day is sent, so the two must stay equal.
 */
const dates = [
  {
    text: '样衣时间',
    name: 'sampleClothTime',
    set: (purchaseOrderId: number, sampleClothTime: string) =>
      api.setSampleClothTime({ purchaseOrderId, sampleClothTime }),
  },
  {
    text: '供布时间',
    name: 'provideClothTime',
    set: (purchaseOrderId: number, provideClothTime: string) =>
      api.updateProvideClothTime({ purchaseOrderId, provideClothTime }),
  },
  {
    text: '产前样时间',
    name: 'productionSampleTime',
    set: (purchaseOrderId: number, productionSampleTime: string) =>
      api.setProductionSampleTime({ purchaseOrderId, productionSampleTime }),
  },
] as const

export function usePurchaseChanges(list: PagedList<PurchaseToPutOut>) {
  /** A colleague may have set another day since the user has seen the order. */
  async function mayReplace(order: PurchaseToPutOut, name: (typeof dates)[number]['name'], day: string) {
    // Three states are compared: the day just chosen, the day on the order when its dialog opened,
    // and the day in the list now. If the order has left the list, its old state stands in for the
    // newest, and no colleague's change shows up.
    const now = list.newest(order) ?? order
    const { agrees } = await joinChanges({ [name]: day }, { [name]: order[name] }, { [name]: now[name] })
    return agrees
  }

  /** Samples of it are ordered before anything is put out. */
  const sampled = ref<PurchaseToPutOut>()
  // The order is kept as it was when the dialog opened. mayReplace needs that old state to notice
  // a change made since.
  const dated = ref<{ order: PurchaseToPutOut; kind: (typeof dates)[number] }>()

  const setDate = posting({ renew: list.renew }, async (day: string) => {
    const { order, kind } = dated.value!
    // The list is read again before the comparison, or newest would only return what the user has
    // already seen. When that reading doesn't succeed, nothing is sent and dated stays set, so the
    // chosen order and kind aren't lost.
    if (!(await list.renew())) return
    if (await mayReplace(order, kind.name, day)) await kind.set(order.id, day)
    // Reached also when the user doesn't agree to replace a colleague's day; an error from the
    // request skips it and leaves dated set.
    dated.value = undefined
  })

  const changesOf = rowActions<PurchaseToPutOut>(list, [
    {
      text: '放开',
      // Releasing and its reverse both need an untouched order, so once something has gone out the
      // release can't be changed here.
      fits: (order) => isUntouched(order) && order.openStatus === openStatuses.held,
      asks: '是否确认开放采购单',
      calls: changes(api.purchaseOrderOpen, isReleased),
      says: '操作成功',
    },
    {
      text: '完成外发',
      fits: (order) => order.outOrderStatus === outOrderStatuses.underWay && !order.outInvalidStatus,
      asks: '是否确认完成采购单',
      calls: changes(purchaseApi.completeOutOrder, isFinished),
      says: '数据完成成功',
    },
    {
      text: '取消完成',
      undoes: 'takesBack',
      fits: (order) => isFinished(order) && !order.outInvalidStatus,
      asks: '是否确认取消完成采购单',
      calls: changes(purchaseApi.cancelCompleteOutOrder, not(isFinished)),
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
      undoes: 'takesBack',
      fits: (order) => isUntouched(order) && isReleased(order),
      asks: '是否确认取消开放采购单',
      calls: changes(api.purchaseOrderCancelOpen, not(isReleased)),
      says: '操作成功',
    },
    {
      text: '作废',
      undoes: 'takesBack',
      // Unlike most changes here, this one is open to orders in production and finished ones too,
      // which is why the question names the factories.
      fits: (order) => !order.outInvalidStatus,
      asks: '是否确认作废采购单',
      // Factories come as one comma-separated string: "A,B" is shown as "A、B". Without a factory
      // the second row is left out altogether.
      about: ([{ orderId, quantity, facrotyName }]) => [
        [orderId, `${quantity}件`],
        ...(facrotyName ? [['已外发', facrotyName.replaceAll(',', '、')] as const] : []),
      ],
      calls: changes(purchaseApi.purchaseOrderOutInvalid, isVoid),
      says: '数据作废成功',
    },
    {
      text: '取消作废',
      undoes: 'takesBack',
      fits: isVoid,
      asks: '是否确认取消作废采购单',
      calls: changes(purchaseApi.cancelOutInvalid, not(isVoid)),
      says: '数据取消作废成功',
    },
  ])

  return { changesOf, sampled, dated, setDate }
}
