// Defects that go into stock, and onto a shelf.
import type { Id } from '../../id'

/** The confirmed defects of a delivery, as they go into stock. */
export interface DefectEntry {
  deliveryNum: string
  orderId: string
  purchaseOrderId: number
  flowId: number
  img: string[]
  detail: {
    skuId: number
    deliveryId: number
    code: string
    color: string
    size: string
    inferiorTotal: number
    selfInferior: number
    factoryInferior: number
    inferiorEntry: number
  }[]
}

interface DefectsOfSku {
  purchaseOrderId: number
  flowId: number
  deliveryNum: string
  deliveryId: number
  skuId: number
}

export interface DefectEntryLine extends DefectsOfSku {
  entryQuantity: Id
}

/** Defects in stock that lie on no position yet. */
export interface WaitingDefects extends DefectsOfSku {
  code: string
  color: string
  size: string
  className: string
  img: string
  quantity: number
}

export interface DefectShelfLine extends DefectsOfSku {
  quantity: Id
  depotDetailId: Id
  depotId: Id
}
