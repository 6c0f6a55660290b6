import { Records } from './records'

/** A label that came out of the stand-in's printer. */
export interface PrintedLabel {
  id: number
  title: string
  /** The label drawn as SVG. */
  picture: string
  printedAt: string
}

export const printedLabels = new Records<PrintedLabel>()
