/*
 * Follows the count of a row from proposed to typed to registered.
 */
import { expect, test } from 'vitest'
import { useCounts } from './useCounts'

test('what is open is proposed until something was registered; from then on only what is typed counts', () => {
  const counts = useCounts(
    ({ id }: { id: number; open: number }) => id,
    ({ open }) => open,
  )
  const row = { id: 1, open: 23 }
  expect(counts.of(row)).toBe(23)
  counts.type(row, '5')
  expect(counts.of(row)).toBe('5')
  counts.registered(row)
  // A new object with the same key: the 18 still open are not proposed, as id 1 was registered.
  expect(counts.of({ ...row, open: 18 })).toBe('')
  counts.type(row, '0')
  expect(counts.of(row)).toBe('0')
  expect(counts.of({ id: 2, open: 4 })).toBe(4)
})
