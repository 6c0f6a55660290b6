/*
 * Looks up the deliveries of a purchase order and writes the one picked into the `chosen` object
 * that the caller hands in and keeps. Typed numbers and scanned codes both end in `find`, which
 * fills the list that `offered` is computed from. `choose` picks from that list, so a scan has to
 * wait for the search first. A counter shared by searching and clearing makes late answers count
 * for nothing.
 */
import { computed, shallowRef } from 'vue'
import { findFlowByPurchaseId, findPurchase, productionEditFei, purchaseOrderSimpleList } from '@/api/production/feiApi'
import { deliveryCodes, garmentCodes } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { deliveryTypes, type DeliveryType } from '@/domain/deliveries/deliveryFlow'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { debounce } from '@/utils/debounce'
import { toast } from '@/utils/messages'

interface ChosenDelivery {
  /** The purchase order's number, as it is typed or found. */
  orderId: string
  purchaseOrderId: Id
  flowId: Id
  deliveryNum: string
  deliveryType?: DeliveryType
}

/** Which delivery the pieces belong to: it is found by its purchase order, or by a code on its goods. */
export function useDelivery(chosen: ChosenDelivery) {
  const found = shallowRef<ChosenDelivery[]>()
  const offered = computed(() => {
    const rows = found.value ?? []
    // A delivery already chosen stays on offer when the search didn't bring it: with 7 chosen and
    // 8 and 9 found, the list is 7, 8, 9.
    const isMissing = chosen.flowId && !rows.some(({ flowId }) => isSameCode(flowId, chosen.flowId))
    return isMissing ? [{ ...chosen }, ...rows] : rows
  })
  let searches = 0

  async function find(num: string) {
    const mine = ++searches
    const orders = await purchaseOrderSimpleList({ orderId: num, currentPage: 1, pageSize: 10 })
    // The search may bring several orders; the exact number wins over the first row.
    const order = orders.find(({ orderId }) => orderId === num) ?? orders[0]
    const flows = order ? await findFlowByPurchaseId({ purchaseOrderId: order.id }) : []
    // Must stand before the toast and the assignment: if search 2 has begun, the answer to search
    // 1 neither speaks nor overwrites the list.
    if (mine !== searches) return
    if (!order) toast('该采购单暂无交货单号')
    found.value = flows.map((flow) => ({ ...flow, purchaseOrderId: order.id, orderId: order.orderId ?? num }))
  }
  const findTyped = debounce((num: string) => num && find(num), 500)

  function choose(flowId: Id) {
    const delivery = offered.value.find((each) => isSameCode(each.flowId, flowId))
    // `deliveryType` is reset first, so a delivery that has none doesn't inherit the last one's.
    // An unknown id empties the choice but keeps the order.
    Object.assign(chosen, { deliveryType: undefined, ...(delivery ?? { flowId: '', deliveryNum: '' }) })
  }

  /** A piece that had gone back for rework comes again with its first tag. */
  const isOfDelivery = ({ flowId }: ScannedCode) =>
    !flowId || isSameCode(flowId, chosen.flowId) || chosen.deliveryType !== deliveryTypes.ordered

  async function take({ type, feiNumber, flowId }: ScannedCode) {
    // A ticket leads only to its order, so the user picks the delivery.
    if (type === garmentCodes.feiTicket) {
      const ticket = await productionEditFei({ num: feiNumber })
      if (!ticket) return toast('未查询到相关数据')
      toast('菲票类型,请自行选择交货单号')
      chosen.orderId = ticket.orderId
      return find(ticket.orderId)
    }
    if (!flowId || !deliveryCodes.includes(type)) return
    const delivery = await findPurchase({ flowId })
    chosen.orderId = delivery.orderId
    await find(delivery.orderId)
    choose(delivery.flowId)
    if (!delivery.deliveryNum) toast('当前二维码,暂无商品编码')
  }

  function clear() {
    // Makes a search still on its way outdated, so it can't refill the emptied list.
    searches++
    found.value = undefined
    Object.assign(chosen, { orderId: '', purchaseOrderId: '', flowId: '', deliveryNum: '' })
  }

  return { offered, findTyped, choose, take, isOfDelivery, clear }
}
