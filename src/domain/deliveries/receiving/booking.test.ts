/*
 * Covers a booking from proposed pieces to booked lines and the search for repeats, then the time
 * slots of a day. The first test feeds the proposal straight into the lines, so both must read the
 * same kind alike.
 */
import { expect, test } from 'vitest'
import { bookingLines, isRepeated, proposedPieces, totalOf } from './booking'
import type { DeliveryNote, SkuOfOrder } from './deliveryNote'
import { isOver, slotsOn } from './deliverySlots'

const sku = (skuId: number, tailFinishQuantity: number, inferiorQuantity: number | ''): SkuOfOrder => ({
  skuId,
  productionOrderId: 7,
  code: `JY${skuId}`,
  color: '卡其',
  size: 'S',
  deliveryQuantity: 200,
  carFinishQuantity: 150,
  tailFinishQuantity,
  deliveryTotalQuantity: 100,
  inferiorQuantity,
})
const skus = [sku(1, 120, 3), sku(2, 100, '')]

// SKU 1 has 120 finished and 100 delivered, hence 20; type 3 takes the defect count instead. SKU 2
// has nothing open, so its field stays empty rather than 0.
test.each([
  ['0', { 1: 20, 2: '' }, [20, 0]],
  ['2', { 1: 20, 2: '' }, [20, 0]],
  ['3', { 1: 3, 2: '' }, [0, 3]],
])('a delivery of type %s begins with what is there', (kind, pieces, [qualifiedQuantity, inferiorQuantity]) => {
  expect(proposedPieces(skus, kind, 0)).toEqual(pieces)
  const [first, second] = bookingLines(skus, pieces, kind)
  expect(first).toMatchObject({ skuId: 1, productionOrderId: 7, qualifiedQuantity, inferiorQuantity })
  expect([first.quantity, second.quantity]).toEqual([totalOf(pieces), 0])

  // Only one count differs between the two checks, because a repeat needs the same SKU with both
  // counts equal.
  const before = (counts: object) => [{ deliveryList: [{ skuId: 1, ...counts }] } as DeliveryNote]
  expect(isRepeated([first], before({ qualifiedQuantity, inferiorQuantity }))).toBe(true)
  expect(isRepeated([first], before({ qualifiedQuantity: 9, inferiorQuantity }))).toBe(false)
})

// The returned piece is split off from the 20 open ones: 20 - 1 = 19 for ordinary goods, 1 as
// rework.
test.each([
  ['0', 19],
  ['2', 1],
])('of 20 pieces one had gone back: a delivery of type %s begins with %s', (kind, pieces) => {
  expect(proposedPieces([{ ...sku(1, 120, ''), returnQuantity: 1 }], kind, 0)).toEqual({ 1: pieces })
})

test('a slot that holds as much as it may is full', () => {
  const booked = [
    {
      time: '2024-05-06',
      detail: [
        { time: '09:00-10:00', quantity: 300 },
        { time: '10:00-11:00', quantity: 299 },
      ],
    },
  ]
  // 300 reaches the limit and 299 doesn't; a day without bookings still gets its nine slots.
  expect(slotsOn('2024-05-06', booked, 300).map(({ isFull }) => isFull)).toEqual([true, false])
  expect(slotsOn('2024-05-07', booked, 300).some(({ isFull }) => isFull)).toBe(false)
  expect(slotsOn('2024-05-07', booked, 300)).toHaveLength(9)
})

// The end of a slot counts, not its start: 10:00 closes 09:00-10:00, while 14:40 leaves
// 14:30-15:30 open.
test.each([
  ['13:30-14:30', '14:40', true],
  ['14:30-15:30', '14:40', false],
  ['09:00-10:00', '10:00', true],
  ['16:30-18:30', '18:29', false],
])('%s is over at %s: %s', (slot, now, over) => {
  expect(isOver(slot, now)).toBe(over)
})
