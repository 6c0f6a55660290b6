/*
 * Tests the ways into the app and what keeps people out: password, SMS code, remembered password,
 * a session that was ended, a cancelled account and a phone that is not allowed. Each test opens
 * the app in a given role, goes through the login form and checks the page that follows. Where the
 * screen can't tell enough, it reads the store for the token and the login state. Some tests
 * change the backend's sessions, members or devices directly to bring about what a user of this
 * app couldn't do from the form.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { userStatus } from '@/domain/people/user'
import { shownPage } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { autoLogin } from '@/store/signIn'
import { members } from '../../../backend/people/accounts'
import { devices } from '../../../backend/people/login/devices'
import { smsCodes } from '../../../backend/people/login/smsCodes'
import { endSession, sessions } from '../../../backend/people/sessions'
import { choose, fill, front, openApp, people, press, shows } from '../../../tests/app'

/**
 * Fills the form and presses the button without waiting for a result, so it serves refused logins
 * as well. The caller has to wait for the message or page he expects.
 */
async function logIn(loginName: string, password = 'demo1234') {
  await page.getByLabelText('手机号码').fill(loginName)
  await page.getByLabelText('密码', { exact: true }).fill(password)
  await press('登录')
}

test('a login opens the functions that the user holds', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  await logIn(people.worker, 'wrong-word')
  await expect.element(page.getByText('账号或密码错误')).toBeVisible()
  await logIn(people.worker)
  await expect.element(page.getByRole('button', { name: '我的工序' })).toBeVisible()
  // Looked for after 我的工序 has appeared. Before the functions are there, the absence of 生产订单 would
  // prove nothing.
  await expect.element(page.getByRole('button', { name: '生产订单' })).not.toBeInTheDocument()
})

test('a code sent by SMS logs in, once, and the next one has to be waited for', async () => {
  // A time kept from an earlier request would start the countdown before a code could be asked
  // for.
  storage.remove('loginSmsCodeTime')
  await openApp('pages/public/login', {}, 'nobody')
  await page.getByText('验证码登录').click()
  await page.getByLabelText('手机号码').fill(people.worker)
  await page.getByText('获取验证码').click()
  // A second may pass before the button is looked at, so 59 counts as well as 60.
  await expect.element(page.getByRole('button', { name: /重新发送 \((60|59)\)/ })).toBeDisabled()
  await page.getByLabelText('验证码').fill(smsCodes.find((each) => each.mobile === people.worker)!.code)
  await press('登录')
  await shows('pages/application/index')

  // The time is kept in seconds and is put an hour ahead here. The wait must not grow by that
  // hour: the button still has to show 60 or 59.
  storage.set('loginSmsCodeTime', Date.now() / 1000 + 3600) // the phone's clock has been set back
  await openApp('pages/public/login', {}, 'nobody')
  await page.getByText('验证码登录').click()
  await expect.element(page.getByRole('button', { name: /重新发送 \((60|59)\)/ })).toBeDisabled()
})

test('a remembered password logs in by itself at the next start, and a logout forgets it', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  await logIn(people.worker)
  await shows('pages/application/index')
  const before = store.accessToken
  expect(await autoLogin()).toBeUndefined()
  // A different token proves that a new login took place and that the old session wasn't just
  // kept.
  expect(store.accessToken).not.toBe(before)

  await openApp('pages/public/login', {}, 'nobody')
  // autoLogin returns undefined here as it does after a successful login, so the answer alone
  // doesn't tell them apart; hasLogin does. The number stays in the form while the password is
  // gone.
  expect(await autoLogin()).toBeUndefined()
  expect(store.hasLogin).toBe(false)
  await expect.element(page.getByLabelText('手机号码')).toHaveValue(people.worker)
  await expect.element(page.getByLabelText('密码', { exact: true })).toHaveValue('')
})

test('whoever is thrown out goes on where he was after the next login; somebody else begins anew', async () => {
  // Ends the session on the backend and leaves the app to find out. It goes by the token in the
  // store at that moment, so somebody has to be logged in.
  const throwOut = () => endSession(sessions.find(({ token }) => token === store.accessToken)!)
  await openApp('pages/problemManagement/feedbackList/addFeedback', {}, 'cutter')
  await fill('反馈内容', '剪刀钝了')
  // Waits until the page has marked its draft as typed. Thrown out sooner, the text might not be
  // kept yet.
  await expect.poll(() => shownPage.value!.drafts.values().next().value?.typed).toBe(true)
  throwOut()
  await shows('pages/public/login')
  await logIn(people.cutter)
  await shows('pages/problemManagement/feedbackList/addFeedback')
  await expect.element(front.getByLabelText('反馈内容')).toHaveValue('剪刀钝了')

  // The same loss of session, but somebody else logs in: he must land on the start page and not on
  // the cutter's form.
  throwOut()
  await shows('pages/public/login')
  await logIn(people.worker)
  await shows('pages/application/index')

  await openApp('pages/problemManagement/feedbackList/addFeedback', {}, 'cutter')
  // Done while the cutter is still logged in, because his id comes from the store. He can log in
  // again afterwards but belongs to no company, so the form he left must not open.
  members.get(store.user!.userId).status = userStatus.left
  throwOut()
  await shows('pages/public/login')
  await logIn(people.cutter)
  await expect.element(page.getByText('您还没有加入公司')).toBeVisible()
  await new Promise((resolve) => setTimeout(resolve, 300)) // a page that opens over it would be there by now
  await shows('pages/application/index')
})

test('a cancelled account is told so and stays out', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  await logIn(people.cancelled)
  await expect.element(page.getByText('该账户已被注销')).toBeVisible()
  expect(store.hasLogin).toBe(false)
  await shows('pages/public/login')
})

test('a phone that is not allowed asks to be let in, and gets in once an administrator agrees', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  await logIn(people.otherAdministrator)
  // Goes over to the SMS form and back, to see that the refused phone can still change the way of
  // logging in. The password login then has to be filled in anew.
  await press('用验证码登录')
  await expect.element(page.getByLabelText('验证码')).toBeVisible()
  await press('密码登录')
  await logIn(people.otherAdministrator)
  await page.getByLabelText('组织名称').fill('远山')
  await page.getByText('远山制衣厂').click()
  await page.getByLabelText('备注').fill('新手机')
  await page.getByRole('button', { name: '去授权' }).click()
  await expect.element(page.getByText('已提交申请,请耐心等待审核!')).toBeVisible()

  devices.find((each) => each.remark === '仓库手持机')!.deviceCode = 'test' // the administrator's own
  await openApp('pages/systemManagement/deviceAllowManagement', {}, 'otherAdministrator')
  await expect.element(page.getByText('新手机')).toBeVisible()
  await page.getByRole('checkbox').click()
  await choose('授权')
  await expect.element(page.getByText('处理成功')).toBeVisible()
  await expect.element(page.getByText('新手机')).not.toBeInTheDocument()

  // Back as the phone that was refused: the same login that led to the request before now reaches
  // the start page.
  await openApp('pages/power', {}, 'nobody')
  await page.getByRole('button', { name: '去登陆' }).click()
  await logIn(people.otherAdministrator)
  await shows('pages/application/index')
})
