import { beforeEach, expect, test } from 'vitest'
import { updatePassword } from '@/api/people/authApi'
import { forceLogout, review, userReEntry } from '@/api/people/userAdminApi'
import { codeUpdatePwd, customerApply, getUpdataCode } from '@/api/people/userApi'
import { toDoType } from '@/domain/approvals/toDo'
import { as } from '../../../tests/member'
import '../../all'
import { toDos } from '../../approvals/toDos'
import { startAfresh } from '../../records'
import { accounts, demoPassword, memberIds, memberOf, members } from '../accounts'
import { smsCodes } from './smsCodes'

const { administrator, otherAdministrator } = memberIds
const left = 8 // his account has no company
const leftAccount = () => members.get(left).accountId

beforeEach(startAfresh)

async function letIn(by: number) {
  as(by)
  const asked = toDos.find(({ type, toUserId }) => type === toDoType.joining && toUserId === by)!
  await review({ id: asked.refId!, status: 1 })
}

test('whoever works for another company is out of the reach of the former one', async () => {
  as(left)
  for (const tenantId of [1, 2]) await customerApply({ customerId: leftAccount(), tenantId })
  await letIn(otherAdministrator)
  expect(memberOf(leftAccount())?.tenantId).toBe(2)

  await expect(letIn(administrator)).rejects.toBe('该用户已加入其他公司')
  await expect(userReEntry({ userId: left })).rejects.toBe('该用户已加入其他公司')
  await expect(forceLogout({ userIds: String(left) })).rejects.toBe('数据不存在')
  const sent = { id: leftAccount(), oldpwd: demoPassword, password: 'geheim123' }
  await expect(updatePassword(sent)).rejects.toMatch('已离开本公司')
  expect(accounts.get(leftAccount()).password).toBe(demoPassword)
})

test('a code that was sent by SMS can be guessed at five times', async () => {
  const mobile = accounts.get(1).loginName
  await getUpdataCode({ mobile })
  const { code } = smsCodes.all()[0]
  for (const guess of [1, 2, 3, 4, 5])
    await expect(codeUpdatePwd({ mobile, code: String(guess), password: 'geheim123' })).rejects.toMatch('验证码错误')
  await expect(codeUpdatePwd({ mobile, code, password: 'geheim123' })).rejects.toMatch('验证码错误')
  expect(accounts.get(1).password).toBe(demoPassword)
})
