/*
 * Checks the three-way merge from both sides: `merged` joins what two people have made of the same
 * state, and `withoutTyped` takes the typing out again. The local `join` runs `merged` and records
 * each question about a clash, so the tables can compare the result as well as how often somebody
 * would be asked. Lists are compared by id and price only.
 */
import { expect, test } from 'vitest'
import { merged, withoutTyped } from './merging'

const step = (id: number | '', name: string, price: number | string, more = {}) => ({
  id,
  type: 1,
  name,
  price,
  ...more,
})
const names = (...steps: [number | '', number | string][]) => steps.map(([id, price]) => ({ id, price }))

/** What stands there in the end, and what both have changed. */
function join(mine: unknown, before: unknown, theirs: unknown) {
  const clashes: unknown[][] = []
  // Called only where both sides changed the same thing differently. It lets my value win, so in
  // the results a clash shows as mine plus one count.
  const result = merged(mine, before, theirs, (own, other) => {
    clashes.push([own, other])
    return own
  })
  return { result, clashes }
}

// Mine, before, theirs, the result and the number of clashes. The field's name matters: texts
// under `userIds` are merged as lists, so '5,6,7' and '6,8' over '5,6' give '6,8,7', where 5 is
// gone because they removed it. Under `userId`, or where each side holds just one id, it is a
// choice between two and counts as a clash.
test.each<[string, object, object, object, object, number]>([
  ['different fields', { a: '1', b: 2 }, { a: 0, b: 2 }, { a: 0, b: 3 }, { a: '1', b: 3 }, 0],
  ['the same field', { a: '1', b: 2 }, { a: 0, b: 2 }, { a: 5, b: 2 }, { a: '1', b: 2 }, 1],
  ['the same field to the same', { a: '5' }, { a: 0 }, { a: 5 }, { a: 5 }, 0],
  [
    'a part of the record',
    { to: { a: 1, b: 2 } },
    { to: { a: 0, b: 2 } },
    { to: { a: 0, b: 3 } },
    { to: { a: 1, b: 3 } },
    0,
  ],
  ['followers in one text', { userIds: '5,6,7' }, { userIds: '5,6' }, { userIds: '6,8' }, { userIds: '6,8,7' }, 0],
  ['who comes first', { userIds: '12' }, { userIds: '' }, { userIds: '19' }, { userIds: '19,12' }, 0],
  ['who it is', { userId: '12' }, { userId: '' }, { userId: '19' }, { userId: '12' }, 1],
  ['one person for another', { userIds: '13' }, { userIds: '14' }, { userIds: '12' }, { userIds: '13' }, 1],
  ['chosen names', { of: ['甲', '乙'] }, { of: ['甲'] }, { of: ['甲', '丙'] }, { of: ['甲', '丙', '乙'] }, 0],
])('two people have changed %s', (_what, mine, before, theirs, result, clashes) => {
  const both = join(mine, before, theirs)
  expect(both.result).toEqual(result)
  expect(both.clashes).toHaveLength(clashes)
})

/**
 * The common starting point of the list cases. The merge builds new rows and doesn't write into
 * these, so the cases can share them.
 */
const before = [step(1, '上领', 0.2), step(2, '锁边', 0.3), step(3, '合肩缝', 0.4)]

test.each<[string, object[], object[], object[], number]>([
  [
    'each changed another row, and each added one',
    [step(1, '上领', '0.25'), ...before.slice(1), step('', '压线', '0.6')],
    [before[0], step(2, '锁边', 0.35), before[2], step(4, '打枣', 0.1)],
    names([1, '0.25'], [2, 0.35], [3, 0.4], [4, 0.1], ['', '0.6']),
    0,
  ],
  [
    'one took a row away',
    before.slice(1),
    [step(1, '上领', 0.2), step(2, '锁边', 0.35), before[2]],
    names([2, 0.35], [3, 0.4]),
    0,
  ],
  ['the other did', [before[0], before[1], step(3, '合肩缝', '0.5')], before.slice(1), names([2, 0.3], [3, '0.5']), 0],
  [
    'one changed what the other took away',
    [step(1, '上领', '0.5'), ...before.slice(1)],
    before.slice(1),
    names([2, 0.3], [3, 0.4], ['', '0.5']),
    1,
  ],
  [
    'one took away what the other changed',
    before.slice(1),
    [step(1, '上领', 0.5), ...before.slice(1)],
    names([2, 0.3], [3, 0.4]),
    1,
  ],
  [
    'both added the same',
    [...before, step('', '压线', '0.6', { sort: 0 })],
    [...before, step(4, '压线', 0.6, { sort: 4 })],
    names([1, 0.2], [2, 0.3], [3, 0.4], [4, 0.6]),
    0,
  ],
  [
    'one has put them in another order, and each took one away',
    [step(2, '锁边', 0.9), before[0], step('', '压线', 0.6)],
    [step(1, '上领', 0.25), step(3, '合肩缝', 0.4), step(5, '压线', 0.5), step(6, '整烫', 1)],
    names(['', 0.9], [1, 0.25], [5, 0.6], [6, 1]),
    2,
  ],
  [
    'one put them in another order',
    [step(1, '上领', '0.5'), ...before.slice(1)],
    [before[2], before[0], before[1]],
    names([3, 0.4], [1, '0.5'], [2, 0.3]),
    0,
  ],
])('of a list, %s', (_what, mine, theirs, result, clashes) => {
  const both = join(mine, before, theirs)
  const rows = both.result as ReturnType<typeof step>[]
  expect(rows.map(({ id, price }) => ({ id, price }))).toEqual(result)
  expect(both.clashes).toHaveLength(clashes)
})

// These rows have neither type nor colour, so without `lines: ['name', 'sum']` no new row would be
// matched and three would remain. With it, '面料 7' is recognised as the stored row 1, and only '面料
// 5' is added.
test('a form says what tells its new rows apart', () => {
  const line = (name: string, sum: number, id: number | '' = '') => ({ id, name, sum })
  const mine = { lines: [line('面料', 5), line('面料', 7)] }
  const theirs = { lines: [line('面料', 7, 1)] }
  const both = merged(mine, { lines: [] }, theirs, (own) => own, { lines: ['name', 'sum'] })
  expect(both.lines.map(({ id, sum }) => [id, sum])).toEqual([
    [1, 7],
    ['', 5],
  ])
})

// Mine, what was seen before typing, what is there now, and the result. With 9 typed over 2 while
// 3 is there now, the answer is 2, the value seen. In the list, the added row disappears, the
// removed row 2 returns, and row 3 keeps the newer 0.5.
test.each<[string, unknown, unknown, unknown, unknown]>([
  ['what is newer than what was left alone', 2, 2, 3, 3],
  ['what he has seen, where a colleague has changed it, too', 9, 2, 3, 2],
  ['what is stored by now', 9, 2, 9, 9],
  ['the names that are there', ['甲', '乙'], ['甲'], ['甲', '丙'], ['甲', '丙']],
  [
    'of a list, cell by cell',
    [step(1, '上领', 0.9), step('', '压线', 0.6), ...before.slice(2)],
    before,
    [step(1, '上领', 0.3), step(2, '锁边', 0.3), step(3, '合肩缝', 0.5)],
    [step(1, '上领', 0.2), step(2, '锁边', 0.3), step(3, '合肩缝', 0.5)],
  ],
])('somebody has typed over %s', (_what, mine, seen, now, result) =>
  expect(withoutTyped(mine, seen, now)).toEqual(result),
)
