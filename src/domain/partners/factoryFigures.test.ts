/*
 * Pins the arithmetic behind a factory's figures: work still to be delivered, sums by class, free
 * capacity and material to be returned. The cases on work in hand build on one shared base of 100
 * pieces worth 1000, overriding only what they need. Negative results are expected in several
 * places and must not be cut off at 0.
 */
import { expect, test } from 'vitest'
import type { StyleClass } from '../styles/styleClass'
import { freeCapacity, runsShort } from './capacity'
import { materialToReturn, usedMaterial } from './factoryDebts'
import { classSums, deliveredOf, groupsOf, outputRate, undeliveredByClass, undeliveredOf } from './workInHand'

const nothing = { handDeliveredQuantity: 0, handDeliveryAmount: 0, reworkQuantity: 0, reworkAmount: 0 }
const work = { ...nothing, handQuantity: 100, handAmount: 1000, cutNum: 100, cutNumAmount: 1000 }

// Rework is taken off the deliveries: 80 − 5 = 75 pieces count as delivered, which leaves 100 − 75
// = 25. Amounts go the same way.
test('what was sent back is to be delivered again', () => {
  const shirt = { ...work, handDeliveredQuantity: 80, handDeliveryAmount: 800, reworkQuantity: 5, reworkAmount: 50 }
  expect([undeliveredOf(shirt), deliveredOf(shirt)]).toEqual([
    { quantity: 25, amount: 250 },
    { quantity: 75, amount: 750 },
  ])
  // Class 2 was delivered but has no cut entry, so it starts from 0 and ends at −4 instead of
  // being dropped.
  const cut = [{ classId: 1, quantity: 10, amount: 100 }]
  const delivered = [{ classId: 2, ...nothing, handDeliveredQuantity: 4, handDeliveryAmount: 40 }]
  expect(undeliveredByClass(cut, delivered)).toEqual([
    { classId: 1, quantity: 10, amount: 100 },
    { classId: 2, quantity: -4, amount: -40 },
  ])
})

test.each([
  ['', 50],
  [0, 50],
  [undefined, 50],
  ['80', 80],
])('a rate of %j counts as %d percent', (rate, percent) => expect(outputRate(rate)).toBe(percent))

// The 50 percent touches amounts only: two styles of class 5 give 200 pieces, but (1000 + 1000) ×
// 50% = 1000.
test('styles are added up by class, at the output that they count for', () => {
  const style = { ...work, categoryNum: 'A1', img: '' }
  const groups = groupsOf(
    [5, 15, 5].map((classId) => ({ ...style, classId })),
    50,
  )
  expect(groups.map(({ classId, hand }) => [classId, hand.quantity, hand.amount])).toEqual([
    [5, 200, 1000],
    [15, 100, 500],
  ])
})

// Only class 2 has a quantity, 7, which its parent 1 takes over as its sum. Class 3 vanishes, and
// so does 4 along with its child.
test('a class shows what lies below it, and none that has nothing', () => {
  const node = (id: number, child: unknown[] = []) => ({ id, name: `${id}`, child }) as StyleClass
  const tree = [node(1, [node(2), node(3)]), node(4, [node(5)])]
  const figures = [2, 3, 5].map((classId) => ({ classId, quantity: [0, 0, 7, 0, 0, 0][classId], amount: 0 }))
  const shown = { id: 2, name: '2', sum: 7, child: [] }
  expect(classSums(tree, figures, 'quantity')).toEqual([{ id: 1, name: '1', sum: 7, child: [shown] }])
})

// The limit is 30 percent of the capacity: 2970 is below 6000, so work runs short, while 420 is
// above 300.
test.each([
  [100, 150, -50, false],
  [20_000, 2970, 17_030, true],
  [1000, 420, 580, false],
])('of %d with %d in work, %d is free', (capacity, handNotAmount, free, isShort) => {
  expect(freeCapacity({ capacity, handNotAmount })).toBe(free)
  expect(runsShort({ capacity, handNotAmount }, 30)).toBe(isShort)
})

// In kilograms, 100 × 1.5 = 150 metres are divided by 3 to give 50, and the tubes take 2 × 3 = 6
// off: 100 − 6 − 50 = 44. Other units skip both steps.
test.each([
  ['kilograms', 0, 50, 44],
  ['metres', 1, 150, -50],
  ['pieces', 6, 150, -50],
])('material in %s is returned as far as it was not used', (_name, unit, used, back) => {
  const given = { unit, cutNum: 100, consumption: 1.5, outNumber: 3, outedNumber: 100, paperTube: 2, outedStrip: 3 }
  expect(usedMaterial(given)).toBe(used)
  expect(materialToReturn({ ...given, cutUsedNumber: used })).toBe(back)
})
