// What a factory sees: what it can deliver of its orders, and its delivery notes.
import type { Id } from '../../id'
import { stateLabel, type StateLabel } from '../../states'
import { deliveryStages, type DeliveryStage, type DeliveryType } from '../deliveryFlow'
import { signStatuses, type DeliverySku, type Recheck, type SignStatus } from './receivingFlow'

/** One SKU of a production order as its factory may deliver it. */
export interface DeliverableSku {
  skuId: number
  code: string
  color: string
  size: string
  deliveryQuantity: number
  carFinishQuantity: number
  tailFinishQuantity: number
  /** Delivered before. */
  deliveryTotalQuantity: number
  /** Of these, what the factory has back to be done again. */
  returnQuantity?: number
  inferiorQuantity: number | ''
}

/** Where SKUs of several orders are booked together. */
export interface SkuOfOrder extends DeliverableSku {
  productionOrderId: number
}

export interface DeliverableOrder {
  batchNum: string
  orderId: string
  categoryNum: string
  /** The company that ordered. */
  sourceTenant: number
  /** `completedBatch`: nothing more is delivered on its putting-out. */
  outBatchStatus: number
  detail: SkuOfOrder[]
}

/** One SKU that a factory books. */
export interface BookingLine {
  skuId: number
  quantity: Id
  qualifiedQuantity: Id
  inferiorQuantity: Id
  productionOrderId: number
  /** In a pack batch each line tells it. */
  deliveryType?: DeliveryType
}

/** How a note stands for the factory. */
export function noteState({ signStatus, deliveryStatus }: { signStatus: number; deliveryStatus: number }): StateLabel {
  if (deliveryStatus === deliveryStages.returned) return stateLabel('已退回')
  if (signStatus > signStatuses.held) return stateLabel('已确认收货')
  if (signStatus === signStatuses.held) return stateLabel('待复核数量')
  if (signStatus === signStatuses.signed) return stateLabel('对方已签收')
  return deliveryStatus ? stateLabel('预约完成') : stateLabel('已预约')
}

/** A delivery in the factory's own list of an order. */
export interface DeliveryNote {
  id: number
  flowId: number
  deliveryNum: string
  categoryNum: string
  totalQuantity: number
  returnQuantity: number
  confirmedTotal: number
  createTime: string
  deliveryType: DeliveryType
  signStatus: SignStatus
  deliveryStatus: DeliveryStage
  confirmStatus: Recheck
  /** Its good and defective pieces are those that were delivered. */
  deliveryList: DeliverySku[]
}

/** And in the list of all that it has delivered. */
export interface DeliveryRecord {
  deliveryFlowId: number
  deliveryNum: string
  deliveryType: DeliveryType
  deliveryStatus: DeliveryStage
  orderId: string
  categoryNum: string
  deliveryTotal: number
  createTime: string
  detail: (Pick<DeliverySku, 'id' | 'color' | 'size' | 'quantity'> & { confirmedTotal: number })[]
}

export interface DeliveryRecordQuery {
  sourceTenantName?: string
  tailConfirm?: 1
  categoryNum?: string
  orderId?: string
  /** Several are joined by ",". */
  deliveryStatus?: Id
  deliveryBatchNum?: string
  deliveryNum?: string
  createTimeStart?: string
  createTimeEnd?: string
}
