/*
 * Checks how granted ids are read and written, and how a tree of functions is split by client and
 * by what is held.
 */
import { expect, test } from 'vitest'
import { bracketed, functionsOn, hasAny, heldIds, idsIn, type GrantedFunction } from './role'

test.each([
  ['[3][5]', '3,5'],
  ['[3,5]', '3,5'],
  ['["3", "5"]', '3,5'],
  ['3,5', '3,5'],
  ['管理员', '管理员'],
  ['', ''],
  [null, ''],
])('granted ids are read from %j', (stored, ids) => expect(idsIn(stored).join()).toBe(ids))

test('granted ids are written in one form', () => expect(bracketed([3, '5'])).toBe('[3][5]'))

const entry = (id: number, type: GrantedFunction['type'], isCheck: 0 | 1, child: GrantedFunction[] = []) => ({
  id,
  name: '',
  type,
  isCheck,
  child,
})
/**
 * Type 0 belongs to both clients, 1 to the PC and 2 to the phone; function 2 is held only in part,
 * through 3 but not 4.
 */
const tree = [
  entry(1, 0, 1, [entry(2, 2, 1, [entry(3, 2, 1), entry(4, 2, 0)]), entry(5, 1, 1), entry(6, 2, 0)]),
  entry(7, 1, 0),
]

test('each client shows its own functions, and what the other one has been granted is kept', () => {
  // Cuts the five characters of "id": off each match, so the ids here must have one digit.
  const idsOn = (side: 1 | 2) =>
    JSON.stringify(functionsOn(side, tree))
      .match(/"id":\d/g)!
      .map((each) => each.slice(5))
  expect(idsOn(2)).toEqual(['1', '2', '3', '4', '6'])
  expect(idsOn(1)).toEqual(['1', '5', '7'])
  expect(heldIds(tree)).toEqual([1, 2, 3, 5])
})

// Where there are children, they alone decide: 2 is in both lists because 3 is held and 4 is not.
test('a function that is held in part is among those that are held, and among those that are not', () => {
  const [{ child }] = functionsOn(2, tree)
  const held = (want: boolean) => child!.filter((each) => hasAny(want, each)).map(({ id }) => id)
  expect(held(true)).toEqual([2])
  expect(held(false)).toEqual([2, 6])
})
