// What can go back to a supplier, or after a style to its factory.
import type { PurchaseOrder } from './purchaseOrder'

/** A purchase order from which something can go back to its supplier. */
export interface ReturnableOrder extends Pick<
  PurchaseOrder,
  'id' | 'orderId' | 'type' | 'categoryNum' | 'buyerName' | 'memo'
> {
  purchaseTime: string
  /** The style's picture, under both names. */
  img: string
  image: string
  /** 0 to examine, 1 examined, 2 done. */
  examineStatus: 0 | 1 | 2
  /** Ordered pieces. */
  skuNum: number
  /** 0 nothing in, 1 part, 2 all. */
  storageStatus: 0 | 1 | 2
}

/** A bought line with what came in of it and what went back. */
interface ReturnableLine {
  id: number
  unit: number
  supplierName: string
  number: number
  refundNumber: number
}

export interface ReturnableMaterial extends ReturnableLine {
  detailId: number
  templateId: number
  templateName: string
  part: string
  color: string
  majorColor: string
  receiveWay: 0 | 1
  img: string
}

export interface ReturnablePackaging extends ReturnableLine {
  materialId: number
  materialName: string
  type: number
  addNumber: number | ''
}

export interface ReturnableSku extends ReturnableLine {
  skuId: number
  categoryNum: string
  skuCode: string
}

/** A style in work at a factory, which may need more material. */
export interface FactoryStyle {
  purchaseOrderId: number
  orderId: string
  categoryNum: string
  img: string
  cutNum: number
  factoryName: string
  outBatchNum: string
  /** The production order's number. */
  batchNum: string
}

export interface FactoryMaterial {
  id: number
  part: string
  templateId: number
  templateName: string
  color: string
  unit: number
  /** All that is in stock. */
  number: number
  quantity: number | ''
  memo: string
}
