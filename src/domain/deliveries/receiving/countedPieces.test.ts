/*
 * Checks how counted pieces are spread over submitted lines, how a SKU's lines are summed, and the
 * refusal text for a purchase order.
 */
import { expect, test } from 'vitest'
import { shopOrderRefusal } from '../inspection/stockIn'
import { entriesFor, submittedSku, type SubmittedLine } from './countedPieces'

const line = (id: number, code: string, submitNumber: number | null, number: number | null, registerUser = 1) =>
  ({ id, code, submitNumber, number, registerUser, skuId: 7, billId: 3, flowId: 3 }) as SubmittedLine

const lines = [
  line(1, 'S', 5, 3),
  line(2, 'S', 4, 4),
  line(3, 'M', 9, null),
  line(4, 'S', 4, 0, 2),
  line(5, 'S', null, 0),
]

test.each([
  ['S', 1, [[1, 1]]],
  ['S', 5, [[1, 2], [4, 3]]], // prettier-ignore
  ['S', 9, [[1, 2], [4, 4]]], // prettier-ignore
  ['M', 2, [[3, 2]]],
  ['L', 2, []],
])('%s, %i pieces are booked onto the lines that are open', (code, count, booked) => {
  expect(entriesFor(lines, code, count).map(({ id, addNumber }) => [id, addNumber])).toEqual(booked)
})

test('what several have submitted of a SKU counts together', () => {
  // 5 + 4 + 4 submitted, 3 + 4 stocked; a null count adds nothing, and the id is the first line's.
  expect(submittedSku(lines, 'S')).toMatchObject({ id: 1, submitted: 13, stocked: 7, open: 6 })
  expect(submittedSku(lines, 'L')).toBeUndefined()
})

test.each([
  [
    { status: 'WaitConfirm', created: '2024-03-05 10:00:00', type: 1 },
    '【待审核】不允许入库，下单时间为2024-03-05。(自主生产)',
  ],
  [{ status: 'Unknown', created: null, type: 4 }, '【】不允许入库，下单时间为暂无时间。(外包生产)'],
])('the shop system tells why it takes nothing in: %o', (order, told) => {
  expect(shopOrderRefusal(order)).toBe(`当前采购单状态为${told}`)
})
