// Styles and SKUs as other subjects find them.
import type { Sku } from './style'

/** With what tells it apart in a list. */
export interface FoundSku extends Sku {
  /** The style's number. */
  num: string
  unit: string
  img: string
}

/** As pickers and dialogs of other subjects show a style. */
export interface StyleSummary {
  id: number
  num: string
  img: string
  className: string
  size: string
  ksxxKsys: string
}

/** With its SKUs and the purchase orders that name them. */
export interface StyleWithOrders {
  categoryId: number
  categoryNum: string
  brand: string
  designer: string
  purchaseOrderVos: { id: number; orderId: string }[]
  skuList: { skuId: number; code: string; purchaseOrderIds: string }[]
}

/** By what a purchase order of one style is known; nothing while none is chosen. */
export interface OrderOfStyle {
  purchaseOrderId?: number | ''
  orderId: string
  categoryId: number | ''
  categoryNum: string
  brand?: string
}

/** A purchase order with what it orders of its style. */
export interface OrderWithSkus {
  purchaseOrderId: number
  orderId: string
  categoryId: number
  categoryNum: string
  brand: string
  skuList: { skuId: number; code: string; color: string; quantity: number }[]
}
