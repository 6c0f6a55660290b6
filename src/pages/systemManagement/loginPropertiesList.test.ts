/*
 * These tests cover the rules for logging in: changing them for one user or for several, forcing
 * users off line, and who may see whose accounts. The page is worked in the browser, while logins
 * of the worker go straight through the API, so that sessions arise beside the one that the page
 * itself uses. The results are read from the backend's accounts and sessions.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { loginByPass } from '@/api/people/authApi'
import { updateLoginProperties } from '@/api/people/userAdminApi'
import { greet } from '../../../backend/notices'
import { accounts, demoPassword } from '../../../backend/people/accounts'
import { roles } from '../../../backend/people/roles'
import { sessions } from '../../../backend/people/sessions'
import { choose, front, openApp, people, pick, press } from '../../../tests/app'

const path = 'pages/systemManagement/loginPropertiesList'
/**
 * The sessions of account 2, which is the one that logInWorker logs in.
 */
const workers = () => sessions.all((each) => each.accountId === 2)
const logInWorker = (deviceCode: string) =>
  loginByPass({ loginName: people.worker, password: demoPassword, deviceCode })

test('a rule holds from the next login on; one that the server refuses goes back to what it was', async () => {
  await openApp(path, {}, 'administrator')
  await page.getByPlaceholder('请输入用户姓名').fill('李秀英')
  await page.getByText('查询').first().click()
  const severalDevices = page.getByRole('radiogroup', { name: '是否允许多设备登录' })
  const refuse = severalDevices.getByRole('radio', { name: '不允许' })
  await refuse.click()
  await expect.element(page.getByText('修改成功')).toBeVisible()
  await logInWorker('one')
  await logInWorker('other')
  // With several devices forbidden, the second login ends the first session, so only "other" is
  // left.
  expect(workers().map(({ deviceCode }) => deviceCode)).toEqual(['other'])

  // The role loses its functions while the page is already open. The page thus still offers the
  // choice, and it is the server that refuses it.
  roles.get(1).codes = []
  await severalDevices.getByRole('radio').first().click()
  await expect.element(page.getByText('您没有此操作的权限')).toBeVisible()
  await expect.element(refuse).toBeChecked()
})

test('several accounts are changed at once, but for the rules that are left open', async () => {
  await openApp(path)
  await expect.element(page.getByText('周敏')).toBeVisible()
  await choose('批量修改')
  // With no row ticked, the button only asks for a choice.
  await expect.element(page.getByText('请选择数据')).toBeVisible()
  await page.getByRole('checkbox').nth(0).click()
  await page.getByRole('checkbox').nth(1).click()
  await choose('批量修改')
  await front.getByText('需要', { exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(page.getByText('修改成功')).toBeVisible()
  // Only 需要 was chosen in the form. The rules left open are not sent as a change, and both
  // accounts keep their 1 there.
  const changed = { isMultiDevice: 1, isSameType: 1, isCaptcha: 1 }
  expect([accounts.get(1), accounts.get(2)]).toMatchObject([changed, changed])
})

test('users who are forced off line lose their sessions, and their running apps hear it at once', async () => {
  const { token } = await logInWorker('one')
  const runningApp = { send: vi.fn() }
  // Ties the fake connection to the worker's session by its token, so that a message to that
  // session lands in send.
  greet(runningApp, JSON.stringify({ Authorization: token }))
  await openApp(path)
  await expect.element(page.getByText('李秀英')).toBeVisible()
  await page.getByRole('checkbox').nth(1).click()
  await choose('强制下线')
  await expect.element(page.getByText('已强制下线')).toBeVisible()
  expect(workers()).toEqual([])
  expect(runningApp.send).toHaveBeenCalledExactlyOnceWith('{"type":"0006"}')
})

test('the platform finds the users of every company, a company only its own', async () => {
  await openApp(path, {}, 'platform')
  await page.getByText('高级搜索').click()
  await pick('所属租户', /远山制衣厂/)
  await press('查询')
  await expect.element(page.getByText('孙远山')).toBeVisible()

  await openApp(path)
  await expect.element(page.getByText('周敏')).toBeVisible()
  // An account of another company is answered as if it did not exist.
  await expect(updateLoginProperties({ ids: 6, isMultiDevice: 0, isSameType: '', isCaptcha: '' })).rejects.toBe(
    '数据不存在',
  )
})
