/*
 * Checks what is taken from SKUs whose counts may be changed line by line: a whole SKU, named
 * lines or a fault. The two ways of bundling below run through one table, since they decide which
 * lines are judged together.
 */
import { expect, test } from 'vitest'
import { isPositiveWhole } from '../../numberRules'
import { piecesOf, taken, type CountedLine } from './countedSkus'

interface Line {
  id: number
  delivery: string
}

/**
 * Without a fourth argument the typed count equals what is there, as in a line left alone.
 */
const line = (id: number, delivery: string, there: number, typed: CountedLine<Line>['typed'] = there) => ({
  line: { id, delivery },
  there,
  typed,
})
/**
 * The sum of a delivery is judged, so 2 + 0 passes though one line is 0.
 */
const together = {
  bundleOf: ({ delivery }: Line) => delivery,
  faultIn: (pieces: number) => (isPositiveWhole(pieces) ? undefined : 'wrong'),
}
/**
 * Every line is its own bundle here, and it can't give more than it holds.
 */
const eachAlone = {
  bundleOf: ({ id }: Line) => id,
  faultIn: (pieces: number, there: number) =>
    isPositiveWhole(pieces) ? (pieces > there ? 'too much' : undefined) : 'wrong',
}

// Totals are compared per delivery: 3 + 2 typed against 2 + 3 there still goes as a whole. Once
// one delivery differs, the unchanged lines are named too.
test.each([
  ['a SKU that was never opened goes as a whole', undefined, together, 'whole'],
  ['so does one whose counts were left alone', [line(1, 'A', 2)], together, 'whole'],
  ['or add up to the same in each delivery', [line(1, 'A', 2, 3), line(2, 'A', 3, '2')], together, 'whole'],
  ['another count names every line', [line(1, 'A', 2, 1), line(2, 'B', 3)], together, [1, 2]],
  ['a line may be 0 when its delivery is not', [line(1, 'A', 2), line(2, 'A', 1, 0)], together, [1, 2]],
  ['a delivery may not', [line(1, 'A', 2, 0), line(2, 'B', 3)], together, 'wrong'],
  ['nor be a fraction', [line(1, 'A', 2, '1.5')], together, 'wrong'],
  ['nor no number', [line(1, 'A', 2, 'x')], together, 'wrong'],
  ['all that is there can go', [line(1, 'A', 2, 1), line(2, 'A', 3)], eachAlone, [1, 2]],
  ['more can not', [line(1, 'A', 2, 3)], eachAlone, 'too much'],
  ['a line that is used up stops nobody', [line(1, 'A', 0), line(2, 'A', 3, 1)], eachAlone, [2]],
  [
    'where whole SKUs hold more than is shown, lines are named',
    [line(1, 'A', 2)],
    { ...together, lineByLine: true },
    [1],
  ],
])('%s', (_, lines, way, expected) => {
  const {
    fault,
    whole,
    lines: named,
  } = taken<Line, { quantity: number; lines?: CountedLine<Line>[] }>([{ quantity: 5, lines }], way)
  expect(fault ?? (whole.length ? 'whole' : named.map((each) => each.line.id))).toEqual(expected)
})

test('totals follow what is typed', () => {
  // The unopened SKU counts with its 5, the opened one with 1 typed piece; the empty field adds 0.
  expect(piecesOf([{ quantity: 5 }, { quantity: 5, lines: [line(1, 'A', 2, '1'), line(2, 'A', 3, '')] }])).toBe(6)
  expect(taken([{ quantity: 0 }], together)).toEqual({ whole: [], lines: [] })
})
