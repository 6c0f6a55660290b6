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
