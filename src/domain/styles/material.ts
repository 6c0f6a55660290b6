/** A fabric or trim, as the company keeps it once for all purchases, stock and styles: a material template. */
export interface Material {
  id: number
  /** Its name and code. */
  templateName: string
  /** 1 fabric, 2 trim. */
  type: 1 | 2
  /** The garment parts it serves, joined by ",". */
  part: string
  color: string
  supplierName: string
  unit: number
  /** 0 by strips, that is rolls or pieces with a number and a label each; 1 by quantity. */
  receiveWay: 0 | 1
  img: string
  isEnable: '0' | '1'
  /** Old purchases still name it. */
  deleted?: boolean
}
