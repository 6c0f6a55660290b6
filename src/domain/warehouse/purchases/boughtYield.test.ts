/*
 * Checks what purchase lines yield, which repeated rows collapse, how many garments a line is for
 * and which price is quoted. The yield cases lay small changes over one shared line.
 */
import { expect, test } from 'vitest'
import { allocatedTo, referencePrice, withoutRepeats, yieldOf } from './boughtYield'

const usual = {
  actualNum: 100,
  refundNumber: 0,
  stripNum: 0,
  refundStripNumber: 0,
  spaceDifference: '' as number | '',
  paperTube: '' as number | '',
  getType: 0,
  consumption: 2,
  outNumber: 4,
  shrinkRate: '' as const,
  unit: 0,
}

/**
 * Due loses 0.5 a strip: 100 - 3 × 0.5 = 98.5. Metres lose the tube too: (100 - 3 × 0.8) × 4 =
 * 390.4, enough for 195.2 garments at 2 each. From the warehouse the 0.5 is dropped.
 */
const strips = { stripNum: 3, spaceDifference: 0.5, paperTube: 0.3 }

test.each([
  ['kilograms', strips, { due: 98.5, metres: 390.4, garments: 195.2 }],
  ['kilograms from the warehouse', { ...strips, getType: 1 }, { due: 100, metres: 396.4, garments: 198.2 }],
  ['yards', { unit: 2 }, { due: 91.44, metres: 91.44, garments: 45.72 }],
  ['metres of which a part went back', { unit: 1, refundNumber: 20 }, { due: 80, metres: 80, garments: 40 }],
  ['buttons', { unit: 5 }, { due: 100, metres: '', garments: 50 }],
  ['nothing yet', { actualNum: 0 }, { due: 0, metres: 0, garments: 0 }],
])('what comes of %s', (_name, line, given) => expect(yieldOf({ ...usual, ...line })).toEqual(given))

// Row 4 matches row 1 but stays, since a row is compared only with the one just before it.
test('rows of one line that follow each other are one card', () => {
  const row = (id: number, color: string) => ({ id, color, orderId: 'CG1', refId: 1, detailId: 1 })
  expect(withoutRepeats([row(1, '红'), row(2, '红'), row(3, '蓝'), row(4, '红')]).map(({ id }) => id)).toEqual([
    1, 3, 4,
  ])
})

test('a line that nobody has shared out is for all garments of its colour', () => {
  const line = (part: string, count = 0) => ({
    part,
    count,
    color: '红',
    orderId: 'CG1',
    sizeList: [{ size: 'M', skuNum: 30 }],
    doNumbers: [{ color: '红', doNumber: 25 }],
  })
  const unknown = { ...line('衬布'), doNumbers: undefined }
  // The main fabric takes the 30 ordered, the lining the 25 of `doNumbers`. Two equal zip lines
  // count as shared out and keep their 0, and without `doNumbers` the order's 30 serves again.
  const lines = [line('主面料'), line('里布'), line('拉链'), line('拉链'), line('纽扣', 12), unknown]
  expect(lines.map((each) => allocatedTo(each, lines))).toEqual([30, 25, 0, 0, 12, 30])
})

// A last price of 0 counts as none, so 38 stands.
test.each([
  [0, 38, 36, 36],
  [0, 38, 40, 38],
  [0, 38, 0, 38],
  [1, 38, 36, 0],
])('the reference price', (getType, suggestPrice, last, told) =>
  expect(referencePrice({ getType, suggestPrice }, last)).toBe(told),
)
