/** A round of new styles that a shop has photographed before they go on sale. */
export interface NewTerm {
  id: number
  /** The shop. */
  brandId: number
  name: string
}
