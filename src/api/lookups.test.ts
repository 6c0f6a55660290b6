/*
 * Tests the shared lookups against the backend server running in the same process, with handlers
 * that answer, answer nothing or refuse.
 */
import { expect, test } from 'vitest'
import { Refusal } from '../../backend/refusal'
import { answerAnyone, server } from '../../backend/server'
import { repeat, repeatById, userDisplayGetData } from './lookups'
import { userDisplayGet } from './people/userApi'
import { reimbursementDetailRepeat, reimbursementDetailRepeatById } from './production/productionApi'

// Requests made through the global fetch end up in the server without a network.
globalThis.fetch = async (input, init) => server.request(String(input), init)

// "3,1" is out of order on purpose: the expected [1, 3] shows that the users keep their own order.
answerAnyone(userDisplayGet, ({ selectId }) => {
  if (selectId === '无') throw new Refusal('数据不存在')
  return selectId === '起版管理车版师' ? '3,1' : ''
})
// Fields arrive as text, hence '7' for the number 7. The empty `employUserId` is the default that
// `repeat` fills in.
answerAnyone(reimbursementDetailRepeat, ({ type, detail, employUserId }) =>
  type === '7' && employUserId === '' ? JSON.parse(detail) : [],
)
answerAnyone(reimbursementDetailRepeatById, () => {
  throw new Refusal('数据不存在')
})

test.each([
  ['起版管理车版师', [1, 3]],
  ['设计款式列表设计师', [1, 2, 3]],
  ['无', []],
])('the picker "%s" offers %j', async (picker, ids) => {
  const users = [{ id: 1 }, { id: 2 }, { id: 3 }]
  expect((await userDisplayGetData(users, picker)).map(({ id }) => id)).toEqual(ids)
})

// Type 2 gets an empty list and `repeatById` a refusal; both come out as null.
test('lines that were applied for before are found; none, or no answer, is nothing', async () => {
  expect(await repeat({ type: 7, detail: '[{"id":5}]' })).toEqual([{ id: 5 }])
  expect(await repeat({ type: 2, detail: '[{"id":5}]' })).toBe(null)
  expect(await repeatById({ id: 5 })).toBe(null)
})
