/** The ticket of one bundle: pieces of one SKU that were cut together. */
export interface FeiTicket {
  /** Missing while the bundle is only laid out. */
  id?: number
  /** Its number, as people read it. */
  num: string
  /** The lay in which the bundle was cut. */
  bed: number | ''
  /** The bundle's number. */
  number: number
  quantity: number
  skuId: number
  /** The SKU's code. */
  code: string
  color: string
  size: string
  /** The hand-over that took it to the workshop. */
  flowId: number | ''
}

export interface LabelledTicket extends FeiTicket {
  /** Pieces and bundles of the whole order. */
  totalQuantity: number
  totalNumber: number
}

/** A bundle as the layout saves it. */
export interface LayoutLine {
  skuId: number
  number: number
  productionOrder: number
  quantity: number
}

/** A ticket as scans and lists of all orders know it. */
interface FoundBundle {
  feiId: number
  num: string
  /** The bundle's number. */
  number: number
  quantity: number
  code: string
  batchNum: string
  productionOrderId: number
  outBatchId: number
  purchaseOrderId: number
}

export interface BundleToMove extends FoundBundle {
  handoverNumber: number
}

export interface BundleToReceive extends FoundBundle {
  id: number
  receivedNumber: number
}

/** Bundles of one style. */
export interface BundleGroup<Row> {
  num: string
  detail: Row[]
}

export interface ComingGroup {
  categoryNum: string
  quantity: number
  detail: BundleToReceive[]
}

/** A bundle in the workshop; `stepId` holds the steps that somebody has, joined by ",". */
export interface BundleAtWork {
  id: number
  num: string
  number: number
  categoryNum: string
  color: string
  size: string
  takeNum: number
  stepId: string
  flowId: number
}

/** The ticket that was scanned; no `flowId` until it is handed over. */
export interface ScannedBundle extends FoundBundle {
  id: number
  skuId: number
  categoryNum: string
  flowId: number | ''
}
