/** A garment design. */
export interface Style {
  id: number
  categoryNum: string
  name: string
  img: string
  /** Ids of its classes, the widest first. */
  classes: number[]
  brand: string
}

/** One colour and size of a style. */
export interface Sku {
  id: number
  categoryId: number
  color: string
  size: string
  /** What tags show and scanners read. */
  code: string
}
