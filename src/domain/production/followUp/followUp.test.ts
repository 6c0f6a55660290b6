/*
 * Covers what the follow-up list sends and what it shows. Typed filters are turned into the
 * request, then states and sums into texts and figures. The cases lie mostly at the edges: zero,
 * empty, unknown state, exact limit.
 */
import { expect, test } from 'vitest'
import { piecesOwed, piecesToCome } from '../../deliveries/orderDeliveries'
import { anyFollowedBatch, chosenTags, sentFollowUp, untagged } from './filter'
import { cutDifference, dueText, isReworkLate } from './progress'

type Typed = typeof anyFollowedBatch

// A percentage range counts only if both ends are above 0, so 0 to 20 is sent as two blanks. Days
// are ordered as numbers: as text, "10" would stay before "3".
test.each<[typed: Partial<Typed>, sent: object]>([
  [
    { differencePercentageStart: '0', differencePercentageEnd: '20' },
    { differencePercentageStart: '', differencePercentageEnd: '' },
  ],
  [
    { differencePercentageStart: '5', differencePercentageEnd: '20' },
    { differencePercentageStart: 0.05, differencePercentageEnd: 0.2 },
  ],
  [
    { expireDayStart: '10', expireDayEnd: '3' },
    { expireDayStart: '3', expireDayEnd: '10' },
  ],
  [{ purchaseType: '1,4' }, { purchaseType: '' }],
  [{ purchaseType: '4' }, { purchaseType: '4' }],
  [{ tags: ['急单', '返单'] }, { tagName: '急单,返单' }],
  [{ tags: [untagged] }, { unTagged: 1 }],
])('a filter with %j asks for %j', (typed, sent) => {
  const asked = sentFollowUp({ ...anyFollowedBatch, ...typed }, 0)
  expect(asked).toMatchObject(sent)
  // Exactly one of the two members is sent; without any tags it is an empty `tagName`.
  expect('tagName' in asked).toBe(!('unTagged' in asked))
})

test('whoever looks for those without tags looks for no tag', () => {
  expect(chosenTags(['急单', untagged])).toEqual([untagged])
  expect(chosenTags(['急单'])).toEqual(['急单'])
})

// Days lose their sign, so -3 reads as 3. State 1 needs no days, while the others give an empty
// text without them, as does the unknown state 7.
test.each([
  [0, -3, '剩余3天'],
  [1, 0, '今天到期'],
  [2, 2, '仅剩2天'],
  [3, 5, '超过5天'],
  [7, 5, ''],
  [3, undefined, ''],
])('a delivery in state %i with %s days: %s', (status, days, text) => expect(dueText(status, days)).toBe(text))

test('what is still to come of the cut pieces, and what the cutter has left out', () => {
  const delivered = { quantity: 400, confirmedTotal: 160, returnQuantity: 5 }
  const nothing = { quantity: 40, confirmedTotal: 0, returnQuantity: 0 }
  expect(piecesToCome({ cutNum: 395, ...delivered })).toBe(240)
  expect(piecesToCome({ cutNum: 155, undeliveredNumber: 30, ...delivered })).toBe(30)
  expect([piecesToCome({ cutNum: 0, ...nothing }), piecesOwed({ cutNum: 0, ...nothing })]).toEqual([0, 40])
  expect(piecesToCome({ cutNum: 0, ...nothing, confirmedTotal: 21 })).toBe(19)
  // 5 of 300 is 1.666… percent: the figure is cut after two decimals, not rounded.
  expect(cutDifference({ quantity: 300, cutNum: 295 })).toEqual({ pieces: 5, percent: 1.66 })
  expect(cutDifference({ quantity: 300, cutNum: 0 })).toBeUndefined()
})

// 2,880,000 steps of 60 ms are exactly 48 hours, and the limit itself is not late yet.
test('rework is late after two days', () => {
  expect([2_880_000, 2_880_001].map((registerReturnTime) => isReworkLate({ registerReturnTime }))).toEqual([
    false,
    true,
  ])
})
