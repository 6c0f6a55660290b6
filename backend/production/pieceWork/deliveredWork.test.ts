/*
 * Plays one inspection flow of 20 pieces through its two steps, check and packing, and follows how
 * a correction at the first step reaches the second. Before each test the records start afresh and
 * are filled again, so no test sees another's corrections. The tests then turn, add or clear
 * pieces and compare the five numbers from counts, or the progress of the flow.
 */
import { beforeEach, expect, test } from 'vitest'
import { startAfresh } from '../../records'
import { orders } from '../orders/orders'
import '../story'
import { bringMore, clearWork, turn } from './corrections'
import { progressOfFlow, shareOut, sharesOfFlow, work } from './deliveredWork'
import { doneAt } from './registers'
import { receivable } from './shares'

const [flowId, skuId] = [2901, 9]

/** Of 20 pieces the check found 17 good, and 10 of them are packed. */
beforeEach(() => {
  startAfresh()
  const order = orders.find(({ batchNum }) => batchNum === 'SC1004-1')!
  shareOut(3, order.id, flowId, [{ skuId, quantity: 20 }])
  const [check, packing] = sharesOfFlow(3, flowId)
  work(check, { quantity: 17, inferiorQuantity: 2, reworkQuantity: 1 }, true)
  work(packing, { quantity: 10 })
})

const shares = () => sharesOfFlow(3, flowId)
/** Good, defective and rework pieces of the check; good pieces of the packing, and what it can still receive. */
const counts = () => {
  const [check, packing] = shares()
  return [...Object.values(doneAt(check)), doneAt(packing).quantity, receivable(packing)]
}

test('the second step gets what the first one found good', () => {
  expect(counts()).toEqual([17, 2, 1, 10, 7])
})

// Packing loses registered work only when the check keeps too few good pieces. With 17 good and 10
// packed, 7 can turn bad and packing keeps its 10; turning 9 leaves 8 good, so packing drops to 8.
test.each([
  ['defects turn out good', 'inferiorQuantity', 'quantity', 2, [19, 0, 1, 10, 9]],
  ['rework turns out to be defects', 'reworkQuantity', 'inferiorQuantity', 1, [17, 3, 0, 10, 7]],
  ['unpacked pieces turn out bad', 'quantity', 'inferiorQuantity', 7, [10, 9, 1, 10, 0]],
  ['packed pieces turn out bad', 'quantity', 'reworkQuantity', 9, [8, 2, 10, 8, 0]],
] as const)('%s, and packing follows', (_name, from, to, pieces, expected) => {
  turn(shares()[0], from, to, pieces)
  expect(counts()).toEqual(expected)
})

test('no more turn than there are', () => {
  expect(() => turn(shares()[0], 'inferiorQuantity', 'quantity', 3)).toThrow('数量不能大于2')
  expect(() => turn(shares()[0], 'quantity', 'inferiorQuantity', 18)).toThrow('数量不能大于17')
  // Three defects found while packing pin three of the check's good pieces, so only 17 - 3 = 14
  // can still turn.
  work(shares()[1], { inferiorQuantity: 3 })
  expect(() => turn(shares()[0], 'quantity', 'inferiorQuantity', 15)).toThrow(
    '其中3件已由后道处理或入库，数量不能大于14',
  )
})

test('later pieces open a finished step again, and can be taken away', () => {
  bringMore({ type: 3, flowId, refId: skuId }, 5)
  expect([shares()[0].finished, receivable(shares()[0])]).toEqual([false, 5])
  // The 5 unreceived pieces go first; the other 4 come off the 17 good ones.
  bringMore({ type: 3, flowId, refId: skuId }, -9)
  expect(counts()).toEqual([13, 2, 1, 10, 3])
})

test('what is taken back at the first step is taken back at the second', () => {
  clearWork(shares()[0])
  expect(progressOfFlow(3, flowId)).toMatchObject({
    quantity: 0,
    inferiorQuantity: 0,
    isBegun: false,
    isThrough: false,
  })
})
