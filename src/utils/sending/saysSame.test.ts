/*
 * Runs `saysSame` over pairs of sent and stored data, and pins down which differences still count
 * as the same record and which don't.
 */
import { expect, test } from 'vitest'
import { saysSame } from './saysSame'

/**
 * Sent as JSON text and stored with a `url` on top: that passes, as only the sent fields are
 * compared.
 */
const photo = { id: 7, path: 'problem/7.jpg' }

// '2.50' and 2.5 differ as text but are equal as numbers; 10 and 100 differ both ways.
test.each<[string, object, object, boolean]>([
  ['a record with more than was sent', { name: '甲', price: '2.50' }, { id: 3, name: '甲', price: 2.5 }, true],
  ['another amount', { name: '甲', price: 10 }, { name: '甲', price: 100 }, false],
  ['a field that it does not tell', { name: '甲', skuId: 4 }, { name: '甲' }, false],
  ['what was left empty', { name: '甲', memo: '', lines: [] }, { name: '甲', memo: '已建' }, true],
  ['a text that was typed and is missing', { memo: '乙' }, { memo: null }, false],
  ['a time with its seconds', { time: '2027-01-04 09:00' }, { time: '2027-01-04 09:00:00' }, true],
  ['a later hour', { time: '2027-01-04 10:00' }, { time: '2027-01-04 09:00:00' }, false],
  ['several people in another order', { userIds: '3,14' }, { userIds: '14,3' }, true],
  [
    'rows as text, in another order',
    { rows: '[{"skuId":1,"n":2},{"skuId":2,"n":2}]' },
    {
      rows: [
        { skuId: 2, n: 2 },
        { skuId: 1, n: 2 },
      ],
    },
    true,
  ],
  [
    'one row more',
    { rows: '[{"skuId":1,"n":2}]' },
    {
      rows: [
        { skuId: 1, n: 2 },
        { skuId: 2, n: 2 },
      ],
    },
    false,
  ],
  [
    'a picture with its address',
    { img: JSON.stringify([photo]) },
    { img: [{ ...photo, url: 'https://files/7.jpg' }] },
    true,
  ],
])('what was sent, and %s', (_what, sent, stored, isSame) => {
  // Without the third argument no correction is meant, so an empty `memo` passes against '已建';
  // with `true` it would fail.
  expect(saysSame(sent, stored)).toBe(isSame)
})
