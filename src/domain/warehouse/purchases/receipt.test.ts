/*
 * Checks the receipt arithmetic on plain figures: what should come in by unit, how far a receipt
 * may exceed it, what can be booked now, and the average metres per kilogram. Expected values are
 * exact decimals, so float noise or a changed rounding fails here.
 */
import { expect, test } from 'vitest'
import { boughtQuantity, dueQuantity, excessRefusal, openReceipt, type ReceiptRecord } from './receipt'
import { averageMetres } from './strip'

test.each([
  {
    what: 'kilograms, less the allowance of each strip',
    unit: 0,
    quantity: 50,
    strips: 2,
    spaceDifference: 0.3,
    due: 49.4,
  },
  { what: 'KG without an allowance', unit: 3, quantity: 25.6, strips: 1, spaceDifference: '', due: 25.6 },
  { what: 'metres by the factor', unit: 1, quantity: 100, strips: 1, spaceDifference: 0.98, due: 98 },
  { what: 'yards, stocked as metres', unit: 2, quantity: 100, strips: 1, spaceDifference: '', due: 91.44 },
  { what: 'pieces', unit: 5, quantity: 1000, strips: 0, spaceDifference: 3, due: 1000 },
])('due are $what', ({ due, ...bought }) => expect(dueQuantity(bought)).toBe(due))

// 54.86 / 0.9144 is about 59.996, which only rounding to two decimals turns back into 60.
test('yards that came in as metres are still as many', () => expect(boughtQuantity(54.86, 2)).toBe(60))

test('a receipt may go beyond what is due by the percentage of the company, and no further', () => {
  const receipt = { due: 200, received: 150, adding: 60 }
  // The limit itself still passes: 200 × 105% = 210, and 150 + 60 reaches just that.
  expect(excessRefusal(receipt, '5')).toBeUndefined()
  expect(excessRefusal({ ...receipt, adding: 61 }, '5')).toBe(
    '（当前入库数量+已入库数量）已经超过应入库数，目前超过的部分不能大于应入库数的【5%】，目前最大数量为【210】',
  )
  expect(excessRefusal({ ...receipt, adding: 50 }, '')).toBeUndefined()
  expect(excessRefusal({ ...receipt, adding: 50.01 }, '0')).toBe('（当前入库数量+已入库数量）不能超过应入库数')
  // -1 lifts the limit before anything is computed.
  expect(excessRefusal({ ...receipt, adding: 5000 }, -1)).toBeUndefined()
})

const strip = (refQuantity: number, confirmQuantity?: number | '') => ({ refQuantity, confirmQuantity })
const record = (more: object) =>
  ({
    quantity: 50,
    backNumber: 10,
    stripNum: 3,
    backStrip: 1,
    number: 0,
    stripList: [],
    ...more,
  }) as unknown as ReceiptRecord

test('what can be booked follows from the confirmed strips, or from the delivered pieces', () => {
  const kilograms = { unit: 0, spaceDifference: 0.5, receiveWay: 0 } as const
  const strips = [strip(13, 12.5), strip(10, '')]
  // Due: (50 - 10) - (3 - 1) × 0.5 = 39. Open: 12.5 + 10, as a strip without a confirmed figure
  // counts with its refQuantity.
  expect(openReceipt(kilograms, record({ stripList: strips }))).toMatchObject({ mustNumber: 39, open: 22.5 })
  expect(openReceipt(kilograms, record({ stripList: strips, number: 22.5 })).open).toBe(0)
  expect(openReceipt(kilograms, record({ stripList: [strip(10)] })).open).toBe(10)
  const pieces = { unit: 5, spaceDifference: '', receiveWay: 1 } as const
  // No strips are needed here: 50 - 10 delivered, less 15 in stock, leaves 25.
  expect(openReceipt(pieces, record({ number: 15 }))).toMatchObject({ mustNumber: 40, open: 25 })
})

test('strips that were not measured leave the average alone', () => {
  const measured = (quantity: number, stockMeter: number | '') => ({ width: '', quantity, stockMeter })
  // Only 100 / 25 = 4 and 90 / 20 = 4.5 count; a strip lacking metres or kilograms would distort
  // the mean.
  expect(averageMetres([measured(25, 100), measured(20, 90), measured(25, ''), measured(0, 80)])).toBe(4.25)
  expect(averageMetres([])).toBe(0)
})
