/*
 * Checks that what a user typed yesterday comes back over today's figures. `difference` reduces
 * the typed state to what changed and what stood there before, this passes through JSON, and
 * `withTyped` merges it into today's state. The table sends lists through that whole round; the
 * last test looks at the kept difference alone.
 */
import { expect, test } from 'vitest'
import { difference } from './difference'
import { withTyped, type Fields } from './merging'

const sku = (skuId: number, open: number, number: unknown = open, check = true) => ({ skuId, open, number, check })

/** What the form shows when it is opened again: yesterday's typing over today's figures. */
function shownAgain(yesterday: Fields, typed: Fields, today: Fields) {
  // Where nothing was changed, `difference` answers undefined. Two empty records then count as
  // equal, and the merge answers today's state as it is.
  const kept = JSON.parse(JSON.stringify(difference(typed, yesterday) ?? {}))
  return withTyped(kept.typed ?? {}, kept.former ?? {}, today)
}

// Yesterday's rows, the typed ones, today's, and what is shown. In 'cells', `number` went from 80
// to '50' and is 30 today: '50' stays, while the untouched `open` becomes 30. An added row that is
// stored by now yields to the stored one: 4, not 5.
test.each<[string, Fields[], Fields[], Fields[], Fields[]]>([
  [
    'cells',
    [sku(1, 80), sku(2, 60)],
    [sku(1, 80, '50'), sku(2, 60)],
    [sku(1, 30), sku(2, 20)],
    [sku(1, 30, '50'), sku(2, 20)],
  ],
  ['a row that was taken away', [sku(1, 80), sku(2, 60)], [sku(2, 60)], [sku(1, 9), sku(2, 8)], [sku(2, 8)]],
  [
    'a row that was added',
    [sku(1, 80)],
    [sku(1, 80), sku(2, 5)],
    [sku(1, 9), sku(3, 4)],
    [sku(1, 9), sku(3, 4), sku(2, 5)],
  ],
  [
    'an added row that is stored now',
    [sku(1, 80)],
    [sku(1, 80), sku(2, 5)],
    [sku(1, 9), sku(2, 4)],
    [sku(1, 9), sku(2, 4)],
  ],
  [
    'an added row that has got its id',
    [{ id: 1, color: '黑色', price: 3 }],
    [
      { id: 1, color: '黑色', price: 3 },
      { id: '', color: '米白', price: '4' },
    ],
    [
      { id: 2, color: '米白', price: 4 },
      { id: 1, color: '黑色', price: 3 },
    ],
    [
      { id: 2, color: '米白', price: 4 },
      { id: 1, color: '黑色', price: 3 },
    ],
  ],
  ['the order', [sku(1, 80), sku(2, 60)], [sku(2, 60), sku(1, 80)], [sku(1, 9), sku(2, 8)], [sku(2, 8), sku(1, 9)]],
  [
    'cells of rows that nothing tells apart',
    [
      { pieces: 8, memo: '' },
      { pieces: 8, memo: '' },
    ],
    [
      { pieces: 8, memo: '' },
      { pieces: 8, memo: '急' },
    ],
    [
      { pieces: 3, memo: '' },
      { pieces: 2, memo: '' },
    ],
    [
      { pieces: 3, memo: '' },
      { pieces: 2, memo: '急' },
    ],
  ],
  ['a first list', [], [sku(1, 80)], [], [sku(1, 80)]],
])('of a list come back: %s', (_what, yesterday, typed, today, shown) => {
  expect(shownAgain({ rows: yesterday }, { rows: typed }, { rows: today })).toEqual({ rows: shown })
})

test('no secret, and nothing that was left alone, is kept', () => {
  const before = { password: '', quantity: 2, head: { payee: '甲', sum: 3 } }
  // '2' and 2 are written alike, so `quantity` is no change.
  expect(difference({ password: 'abc', quantity: '2', head: { payee: '乙', sum: 3 } }, before)).toEqual({
    typed: { head: { payee: '乙' } },
    former: { head: { payee: '甲' } },
  })
})
