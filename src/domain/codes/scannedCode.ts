import type { Id } from '../id'

/** What a scanned code says. Each kind of code fills some of these; what stands in the text itself comes as text. */
export interface ScannedCode {
  /** The text as it was scanned, where a page may read it by itself. */
  result?: string

  /** A garment code's type, one of `garmentCodes`. */
  type?: number
  /** The character that joins a garment code's fields. */
  reg?: string
  num?: Id
  flowId?: Id
  deliveryId?: Id
  deliveryBatchId?: Id
  feiNumber?: string
  skuId?: Id
  skuCode?: string
  /** The purchase order's number; `purchaseOrderId` is its id. */
  orderId?: string

  /** A warehouse label's kind: "depot", "ML", "BCL", "PML", "PPL", "STL", "ASS", "ASL"; "not" for other texts. */
  goodType?: string
  /** What a label without fields of its own names: a material template, a packaging material, an asset, an area. */
  goodsId?: string
  depotDetailId?: string
  position?: string
  purchaseOrderId?: Id
  /** The purchase line. */
  detailId?: Id
  /** The purchase record: one receipt of goods. */
  recordId?: string
  templateId?: Id
  templateName?: string
  stripNum?: string
  /** The purchase type. */
  goodsType?: string | number
}

export const isSameScan = (one: ScannedCode | undefined, other: ScannedCode) =>
  JSON.stringify(one) === JSON.stringify(other)
