/*
 * Checks how cut pieces become a table of colours by sizes.
 */
import { expect, test } from 'vitest'
import { cutTable } from './replenishment'

// The second red S of 4 replaces 10 in its cell, yet the total is 10 + 5 + 4 = 19.
test('cut pieces stand by colour and size; the total counts what was cut twice', () => {
  const cut = (color: string, size: string, quantity: number) => ({ color, size, quantity })
  expect(cutTable([cut('红', 'S', 10), cut('红', 'M', 5), cut('蓝', 'S', 3), cut('红', 'S', 4)])).toEqual({
    sizes: ['S', 'M'],
    rows: [
      { color: '红', quantities: [4, 5], all: 19 },
      { color: '蓝', quantities: [3, ''], all: 3 },
    ],
  })
})
