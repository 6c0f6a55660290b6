import { expect, test } from 'vitest'
import { withPlainIds } from './formFields'

test('ids in lists are numbers, whatever the phone sends; words and several ids stay as they are', () => {
  const lines = [{ skuId: '7', id: 7, code: '7', userIds: '7', positionId: '7,8', child: [{ id: '25' }] }]
  const plain = [{ skuId: 7, id: 7, code: '7', userIds: '7', positionId: '7,8', child: [{ id: 25 }] }]
  const others = { id: '7', memo: '[急件]', value: '[7][8]' }
  expect(withPlainIds({ jsonStr: JSON.stringify(lines), ...others })).toEqual({
    jsonStr: JSON.stringify(plain),
    ...others,
  })
})
