/*
 * Checks the rules around a delivery from the factory's open quantity to stock-in. The middle part
 * follows one exchange: the receiver's counts are held, the factory answers, and only then can the
 * SKU be received. `counts` and `sku` build the least that those rules read, with 10 good and 1
 * defective piece declared; the remaining tables pass plain values.
 */
import { expect, test } from 'vitest'
import { stockInStatus } from '../inspection/stockIn'
import { noteState } from './deliveryNote'
import { isPast, slotEnd, slotOf } from './deliverySlots'
import { openQuantity, receiptFault, withExcess } from './receipt'
import { receiptState, recheckOf, type Recheck, type SignStatus } from './receivingFlow'

const counts = (quantity: number, inferiorQuantity = 0, reworkQuantity = 0) => ({
  quantity,
  inferiorQuantity,
  reworkQuantity,
})

const sku = (signStatus: SignStatus, confirmStatus: Recheck = '') => ({
  signStatus,
  confirmStatus,
  deliveryQualified: 10,
  deliveryInferior: 1,
})

const held = counts(8, 1, 1)

// Once counts are held they replace the declared ones as the measure: typing 10 and 1, just as
// declared, still fails against the held 8, 1 and 1. An agreement waives both the comparison and
// the factory's answer, but it never reopens a received SKU.
test.each([
  ['as declared', sku(1), undefined, counts(10, 1), 0, undefined],
  ['nothing counted', sku(1), undefined, counts(0), 0, '确认时,请输入数据'],
  ['fewer than declared', sku(1), undefined, counts(9, 1), 0, '收货数量与交货数量不一致，请先差异挂起'],
  ['fewer, and the factory accepts any count', sku(1), undefined, counts(9, 1), 1, undefined],
  ['held, no answer yet', sku(2), held, held, 0, '工厂复核状态为同意时,才可以收货'],
  ['held, the factory refuses', sku(2, 1), held, held, 0, '工厂复核状态为同意时,才可以收货'],
  ['held, the factory agrees', sku(2, 0), held, held, 0, undefined],
  ['held, and nothing came', sku(2, 0), counts(0), counts(0), 0, undefined],
  ['other counts than it agreed to', sku(2, 0), held, counts(10, 1), 0, '收货数量与交货数量不一致，请先差异挂起'],
  ['received before', sku(3), undefined, counts(10, 1), 1, '已收货的数据,不能继续收货'],
] as const)('receiving a SKU: %s', (_name, line, heldCounts, typed, isAgreement, fault) => {
  expect(receiptFault(line, heldCounts, typed, isAgreement)).toBe(fault)
})

// Status 0 switches the limit on, as number or as string. With it off, or without a setting, there
// is no upper bound.
test.each([
  [100, '10', 0, 110],
  [3, '5', '0', 3.15],
  [100, '10', 1, Infinity],
])('of %s pieces, with %s %% on top while that is on (%s), at most %s', (quantity, value1, status, most) => {
  expect(withExcess(quantity, { value1, status })).toBe(most)
  expect(withExcess(quantity, null)).toBe(Infinity)
})

// Tail setting 0 counts the tail's pieces: 120 finished less 100 delivered leaves 20, while 90
// would give -10 and is raised to 0. Setting 1 counts the workshop's 100 instead.
test.each([
  [0, 120, 20],
  [1, 120, 0],
  [0, 90, 0],
])('open for delivery, tail setting %s, %s finished by the tail: %s', (tail, tailFinishQuantity, open) => {
  const told = { skuId: 1, productionOrderId: 1, code: '', color: '', size: '', deliveryQuantity: 200 }
  const done = { carFinishQuantity: 100, tailFinishQuantity, deliveryTotalQuantity: 100, inferiorQuantity: '' } as const
  expect(openQuantity({ ...told, ...done }, tail)).toBe(open)
})

// An answer on a received SKU is ignored while another SKU is open; once all are received, it
// counts again.
test.each([
  ['nothing was held', [sku(3), sku(1)], ''],
  ['it has not answered', [sku(3, 0), sku(2)], ''],
  ['it agrees to what is still open', [sku(3), sku(2, 0)], 0],
  ['all is received', [sku(3), sku(3, 0)], 0],
] as const)('what the factory says to a delivery: %s', (_name, skus, answer) => {
  expect(recheckOf(skus)).toBe(answer)
})

// Stage 1 means returned and outranks the sign status.
test.each([
  [0, 0, '已预约'],
  [0, 2, '预约完成'],
  [1, 2, '对方已签收'],
  [2, 2, '待复核数量'],
  [3, 6, '已确认收货'],
  [1, 1, '已退回'],
])('a note with sign status %s in stage %s reads %s', (signStatus, deliveryStatus, text) => {
  expect(noteState({ signStatus, deliveryStatus })[0]).toBe(text)
})

// An answer outranks the sign statuses, even as the string '0', which the cast lets through.
// Without one, status 3 reads as agreement.
test.each([
  ['1,2', '', '已签收、挂起'],
  ['3', '', '同意'],
  ['', '', ''],
  ['2', 1, '不同意'],
  ['1,2', '0', '同意'],
] as [string, Recheck, string][])(
  'at the receipt a delivery with %j and the answer %j reads %j',
  (signed, recheck, text) => {
    expect(receiptState(signed, recheck)[0]).toBe(text)
  },
)

test('a delivery comes in one of the day’s slots', () => {
  expect([slotOf('2024-05-06 16:30:00'), slotEnd('2024-05-06 16:30:00')]).toEqual([
    '16:30-18:30',
    '2024-05-06 18:30:00',
  ])
  // No slot begins at 12:00, so there is no end either.
  expect([slotOf('2024-05-06 12:00:00'), slotEnd('2024-05-06 12:00:00')]).toEqual([undefined, ''])
  const chosen = { date: '5月6日', time: '16:30-18:30', dateValue: '2024-05-06', timeValue: '16:30:00' }
  // The minute in which the slot ends already counts as past.
  expect(['2024-05-06 18:29', '2024-05-06 18:30'].map((now) => isPast(chosen, now))).toEqual([false, true])
})

// A finished bill gives 3 whatever is in stock; otherwise 10 of 10 would give 1.
test.each([
  [0, false, -1],
  [4, false, 0],
  [10, false, 1],
  [11, false, 2],
  [10, true, 3],
])('of 10 submitted pieces %s are in stock, bill done %s: %s', (stocked, isBillDone, status) => {
  expect(stockInStatus(10, stocked, isBillDone)).toBe(status)
})
