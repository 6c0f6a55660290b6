/*
 * Checks that withPlainIds turns ids inside JSON lists into numbers and leaves other texts alone.
 */
import { expect, test } from 'vitest'
import { withPlainIds } from './formFields'

test('ids in lists are numbers, whatever the phone sends; words and joined ids stay as they are', () => {
  const texts = { code: '7', orderId: '7', userIds: '7', toUserId: '7', linkCategoryId: '7', positionId: '7,8' }
  const lines = [{ skuId: '7', id: 7, ...texts, child: [{ id: '025' }] }]
  const plain = [{ skuId: 7, id: 7, ...texts, child: [{ id: 25 }] }]
  // memo and value begin like lists but are not valid JSON, so they pass unchanged.
  const others = { id: '7', memo: '[急件]', value: '[7][8]' }
  expect(withPlainIds({ jsonStr: JSON.stringify(lines), ...others })).toEqual({
    jsonStr: JSON.stringify(plain),
    ...others,
  })
})
