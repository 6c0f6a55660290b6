import type { Choice } from '../options'
/** The points are added to the price, or the price is divided by what they leave. */
export const pointsWay = { added: 0, within: 1 } as const

/** On which terms somebody writes invoices. */
export interface InvoiceTerms {
  /** What an invoice adds to the price, in points. */
  taxPoint: string
  /** A code of `pointsWay`: the price times (1 + points), or divided by (1 − points). */
  taxPointType: Choice
  /** The rate printed on the invoice, in percent. */
  taxRate: string
  /** Invoices only from so many metres, so many yuan at once, so many yuan in all, so many strips of fabric. */
  taxRequireQuantity: string
  taxRequireMoney: string
  taxRequireAccumulateMoney: string
  taxRequireStrip: string
}

/** Whose terms they are. */
export const termsOwner = { supplier: 0, material: 1, factory: 2 } as const

/** The terms of a supplier, a factory or one material. */
export interface TaxRecipe extends InvoiceTerms {
  id: number
  type: (typeof termsOwner)[keyof typeof termsOwner]
  refId: number
  /** The record that others name. */
  subId: number
  /** A code of `invoices`. */
  isTaxable: number
}

export const blankTerms: InvoiceTerms = {
  taxPoint: '',
  taxPointType: pointsWay.added,
  taxRate: '',
  taxRequireQuantity: '',
  taxRequireMoney: '',
  taxRequireAccumulateMoney: '',
  taxRequireStrip: '',
}

export const termsOf = (terms: Partial<InvoiceTerms>): InvoiceTerms => {
  const names = Object.keys(blankTerms) as (keyof InvoiceTerms)[]
  return Object.fromEntries(names.map((name) => [name, terms[name] || blankTerms[name]])) as never
}

/** A material's own terms, as its form sends them. */
export type MaterialTerms = Partial<InvoiceTerms> & {
  id?: number
  type: typeof termsOwner.material
  refId: number
  isTaxable: string | number
  subId?: number
  subRefId?: number
}
