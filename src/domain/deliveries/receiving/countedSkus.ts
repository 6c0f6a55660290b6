// SKUs that go on as they are, or line by line with what the user counts of each.
import { sumBy, type Quantity } from '../../arithmetic'
import { figureOf, isTyped } from '../../numberRules'

export interface CountedLine<Line> {
  line: Line
  /** So much is there. */
  there: number
  typed: Quantity
}

export interface CountedSku<Line> {
  quantity: number
  /** Missing until they have been read. */
  lines?: readonly CountedLine<Line>[]
}

export interface Way<Line> {
  /** Lines with the same one are judged by their sum. */
  bundleOf: (line: Line) => unknown
  faultIn: (pieces: number, there: number) => string | undefined
  /** Whole SKUs would take more than the user sees: he names each line. */
  lineByLine?: boolean
}

const typedIn = (lines: readonly CountedLine<unknown>[]) =>
  lines.reduce((sum, { typed }) => sum + (isTyped(typed) ? figureOf(typed) : 0), 0)
const thereIn = (lines: readonly CountedLine<unknown>[]) => sumBy(lines, 'there')

/** Not a number as soon as one count is none. */
export const piecesOf = (skus: readonly CountedSku<unknown>[]) =>
  skus.reduce((sum, { quantity, lines }) => sum + (lines ? typedIn(lines) : quantity), 0)

export function bundlesOf<Line>(lines: readonly CountedLine<Line>[], bundleOf: Way<Line>['bundleOf']) {
  const bundles = new Map<unknown, CountedLine<Line>[]>()
  for (const each of lines) bundles.set(bundleOf(each.line), [...(bundles.get(bundleOf(each.line)) ?? []), each])
  return [...bundles.values()].map((own) => ({ lines: own, typed: typedIn(own), there: thereIn(own) }))
}

/** What goes on of some SKUs: those that nobody has counted as a whole, and the lines of the others. */
export function taken<Line, Sku extends CountedSku<Line>>(
  skus: readonly Sku[],
  { bundleOf, faultIn, lineByLine }: Way<Line>,
) {
  const whole: Sku[] = []
  const lines: CountedLine<Line>[] = []
  for (const sku of skus) {
    const bundles = bundlesOf(sku.lines?.filter(({ there }) => there > 0) ?? [], bundleOf)
    if (lineByLine || bundles.some(({ typed, there }) => typed !== there)) {
      const fault = bundles.map(({ typed, there }) => faultIn(typed, there)).find(Boolean)
      if (fault) return { fault, whole: [], lines: [] }
      lines.push(...bundles.flatMap((bundle) => bundle.lines))
    } else if (piecesOf([sku]) > 0) whole.push(sku)
  }
  return { whole, lines }
}
