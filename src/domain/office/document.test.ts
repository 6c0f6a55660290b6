/*
 * Checks how file sizes are worded and which folders an entry may be moved to, on plain values and
 * a small tree.
 */
import { expect, test } from 'vitest'
import { sizeText, targetsFor, type LibraryDocument } from './document'

// The next unit begins at 102.4 of the one before, so 103 bytes read 0.10KB. Beyond GB there is
// none, hence 5000GB.
test.each([
  [0, ''],
  [102, '102B'],
  [103, '0.10KB'],
  [1500, '1.46KB'],
  [1536, '1.50KB'],
  [2048, '2KB'],
  [1024 ** 2, '1MB'],
  [1024 ** 3, '1GB'],
  [5000 * 1024 ** 3, '5000GB'],
])('%d bytes read "%s"', (bytes, text) => expect(sizeText(bytes)).toBe(text))

test('a folder moves neither into itself nor below, and never into a file', () => {
  const entry = (id: number, type: 0 | 1, child?: object[]) => ({ id, type, child }) as unknown as LibraryDocument
  const tree = [entry(1, 0, [entry(2, 0, [entry(3, 0)]), entry(4, 0), entry(5, 1)]), entry(6, 1)]
  const ids = (documents: LibraryDocument[] = []): number[] => documents.flatMap(({ id, child }) => [id, ...ids(child)])
  expect(ids(targetsFor(tree[0].child![0], tree))).toEqual([1, 4])
  expect(ids(targetsFor(tree[1], tree))).toEqual([1, 2, 3, 4])
})
