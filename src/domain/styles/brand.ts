/** A brand or shop that sells styles. */
export interface Brand {
  id: number
  name: string
  shortName: string
  /** What the numbers of its styles begin with. */
  identifer: string
}
