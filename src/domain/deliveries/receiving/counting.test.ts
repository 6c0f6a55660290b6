/*
 * Checks which counts a receiver starts from and when typed ones still equal them. `sku` lays held
 * or received fields over the declared ones, later fields winning, and the sign status decides
 * which set `countsOf` reads.
 */
import { expect, test } from 'vitest'
import { countsOf, isSameCounts, totalOf } from './counting'
import type { DeliverySku, SignStatus } from './receivingFlow'

const declared = { quantity: 12, deliveryQualified: 10, deliveryInferior: 2, qualityRework: '' } as const
const held = { signQualifiedQuantity: 5, signInferiorQuantity: 0, signReworkQuantity: 0 } as const
const open = { signQualifiedQuantity: '', signInferiorQuantity: '', signReworkQuantity: '' } as const
const received = { qualifiedQuantity: 9, inferiorQuantity: 0, qualityRework: 3 } as const

const sku = (signStatus: SignStatus, ...fields: object[]) =>
  Object.assign({ signStatus }, declared, ...fields) as DeliverySku

// A held 0 becomes an empty field and does not fall back to the 2 declared defects. Flow type 2
// takes the whole quantity, 12, as good.
test.each([
  ['as the factory declares them', sku(1, open), 0, [10, 2, '']],
  ['as they were held', sku(2, held), 0, [5, '', '']],
  ['as they were received', sku(3, held, received), 0, [9, '', 3]],
  ['all of them, from a stall', sku(0, open), 2, [12, 2, '']],
])('the receiver starts from the counts %s', (_name, line, flowType, expected) => {
  const counts = countsOf(line, flowType)
  expect(Object.values(counts)).toEqual(expected)
  expect(totalOf(counts)).toBe(expected.reduce((sum: number, count) => sum + Number(count), 0))
})

// Counts compare as numbers, so '010' equals 10, yet a typed 0 differs from an empty field.
test.each([
  ['10', 10, true],
  ['010', 10, true],
  ['9', 10, false],
  ['0', '', false],
  ['', '', true],
])('%j typed where %j stood is the same: %s', (typed, before, isSame) => {
  const counts = (qualifiedQuantity: number | string) => ({
    qualifiedQuantity,
    inferiorQuantity: '',
    reworkQuantity: 1,
  })
  expect(isSameCounts(counts(typed), counts(before))).toBe(isSame)
})
