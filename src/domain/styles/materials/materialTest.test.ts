/*
 * Checks that saving a test card keeps a stored result whose item is no longer on the list, puts
 * it before the current ones, and leaves both ids unchanged.
 */
import { expect, test } from 'vitest'
import { sentTest, testFields, type FabricTest } from './materialTest'

test('a result stays though the company tests that no more', () => {
  const known: FabricTest = {
    id: 3,
    memo: '',
    testImg: [],
    itemList: [
      { id: 11, itemId: 1, resultStatus: 1, memo: '' },
      { id: 12, itemId: 2, resultStatus: 0, memo: '深色浮色明显' },
    ],
  }
  const items = [{ id: 1, itemName: '缩水率是否合格', method: '' }]
  const { itemList } = sentTest(2, items, known, testFields(items, known))
  expect(itemList).toEqual([known.itemList[1], known.itemList[0]])
})
