/*
 * Plays logins, SMS codes and a change of company through the API functions, against the handlers
 * that the import of `all` sets up. `as` picks the person whose calls follow, and the records are
 * read directly to see what a call left behind. Since each test starts from fresh records, it can
 * change account rules or use up codes freely.
 */
import { beforeEach, expect, test } from 'vitest'
import { loginByPass, updatePassword } from '@/api/people/authApi'
import { forceLogout, review, userReEntry } from '@/api/people/userAdminApi'
import { codeLogin, codeUpdatePwd, customerApply, getCode, getUpdataCode } from '@/api/people/userApi'
import { toDoType } from '@/domain/approvals/toDo'
import { as } from '../../../tests/member'
import '../../all'
import { toDos } from '../../approvals/toDos'
import { startAfresh } from '../../records'
import { accounts, demoPassword, memberIds, memberOf, members } from '../accounts'
import { admitDevice } from './devices'
import { smsCodes } from './smsCodes'

const { administrator, otherAdministrator } = memberIds
const left = 8 // his account has no company
const leftAccount = () => members.get(left).accountId

beforeEach(startAfresh)

/**
 * Accepts the oldest or newest joining request found for this administrator, and leaves him as the
 * caller for whatever the test does next.
 */
async function letIn(by: number) {
  as(by)
  const asked = toDos.find(({ type, toUserId }) => type === toDoType.joining && toUserId === by)!
  await review({ id: asked.refId!, status: 1 })
}

test('whoever works for another company is out of the reach of the former one', async () => {
  as(left)
  // He applies to both companies before either answers, so the first still has a request open once
  // the second has let him in.
  for (const tenantId of [1, 2]) await customerApply({ customerId: leftAccount(), tenantId })
  await letIn(otherAdministrator)
  expect(memberOf(leftAccount())?.tenantId).toBe(2)

  // From here on the calls come from the administrator of the former company, because `letIn`
  // switches to him before it is refused.
  await expect(letIn(administrator)).rejects.toBe('该用户已加入其他公司')
  await expect(userReEntry({ userId: left })).rejects.toBe('该用户已加入其他公司')
  await expect(forceLogout({ userIds: String(left) })).rejects.toBe('数据不存在')
  // Even the correct old password must not help the former company, and the line after next checks
  // that nothing was changed.
  const sent = { id: leftAccount(), oldpwd: demoPassword, password: 'geheim123' }
  await expect(updatePassword(sent)).rejects.toMatch('已离开本公司')
  expect(accounts.get(leftAccount()).password).toBe(demoPassword)
})

test('a code that was sent by SMS can be guessed at five times', async () => {
  const mobile = accounts.get(1).loginName
  await getUpdataCode({ mobile })
  const { code } = smsCodes.all()[0]
  // No guess can be right by chance, as real codes have six digits. The five failures raise the
  // count from 0 to 5.
  for (const guess of [1, 2, 3, 4, 5])
    await expect(codeUpdatePwd({ mobile, code: String(guess), password: 'geheim123' })).rejects.toMatch('验证码错误')
  // The right code now fails as well: five tries are on record, and `tried < 5` no longer holds.
  await expect(codeUpdatePwd({ mobile, code, password: 'geheim123' })).rejects.toMatch('验证码错误')
  expect(accounts.get(1).password).toBe(demoPassword)
})

test('where further devices need a code by SMS, one that is logged in starts again without', async () => {
  const account = accounts.get(2)
  const { loginName } = account
  account.isCaptcha = 1
  const start = (deviceCode: string) => loginByPass({ loginName, password: demoPassword, deviceCode })
  // Nothing is open yet, so the first device needs no code.
  await start('first')
  await getCode({ mobile: loginName })
  // This session is stored with an empty device code. That makes '' in the loop below a real case:
  // it has to be refused although a session with the same value is open.
  await codeLogin({ loginName, code: smsCodes.all()[0].code })
  await start('first')
  for (const other of ['third', ''])
    await expect(start(other)).rejects.toMatchObject({ msg: expect.stringMatching('验证码登录') })
})

test('where only known phones may log in, whatever is no PC counts as a phone', () => {
  // Company 2 controls phones but not PCs. Each of these types must fall under the phone switch.
  for (const kind of ['2', '3', '']) expect(() => admitDevice(2, kind, 'unknown'), kind).toThrow()
  // An exception would fail the test, so these two calls need no `expect`. The PC passes unknown,
  // the phone by its authorisation in the sample records.
  admitDevice(2, '1', 'unknown')
  admitDevice(2, '3', 'uuid7f3a')
})
