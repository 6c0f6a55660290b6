/*
 * Follows an account through its life in the running app: registering, asking to join a company,
 * getting a new password, logging a PC in and being given up. The tests type and press as a user
 * would and wait for the page or message that follows. They then read the backend's accounts,
 * requests and waiting PCs to see what was really stored. Codes sent by SMS are taken from the
 * backend as well, since no phone receives them here.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { storage } from '@/platform/storage'
import { accounts, memberOf } from '../../../backend/people/accounts'
import { joinRequests, waitingPcs } from '../../../backend/people/joining'
import { smsCodes } from '../../../backend/people/login/smsCodes'
import { openApp, people, press, scanNext, shows } from '../../../tests/app'

/**
 * Looks the account up anew at each call, so it also finds one that was registered during the
 * test. The login name has to exist by then.
 */
const accountOf = (loginName: string) => accounts.find((each) => each.loginName === loginName)!

test('somebody registers, logs in and asks to join a company', async () => {
  await openApp('pages/public/register', {}, 'nobody')
  const register = page.getByRole('button', { name: '注册', exact: true })
  // Pressed with an empty form first, to see that the missing phone number is named before
  // anything is sent.
  await register.click()
  await expect.element(page.getByText('手机号不能为空')).toBeVisible()
  await page.getByLabelText('手机号码').fill('13911112222')
  await page.getByLabelText('登录密码').fill('stitch8')
  await page.getByLabelText('用户名称').fill('田甜')
  await register.click()
  // The password just chosen is carried over to the login form. The exact label matters: 登录密码 on
  // the form before contains 密码 too and would match a looser search.
  await expect.element(page.getByLabelText('密码', { exact: true })).toHaveValue('stitch8')
  await press('登录')
  await shows('pages/application/index')

  await page.getByRole('button', { name: '加入公司' }).click()
  await page.getByPlaceholder(/请搜索要加入的公司名称/).fill('锦云')
  await page.getByRole('button', { name: '申请' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(page.getByText('成功申请加入<锦云服饰有限公司>，请耐心等待公司审核')).toBeVisible()
  // The whole table is compared, so a second request for the same company would fail here. The
  // request starts at status 0 and waits for the company.
  expect(joinRequests.all()).toMatchObject([{ accountId: accountOf('13911112222').id, tenantId: 1, status: 0 }])
})

// Both cases share one page, and type decides which it is. The title serves twice, as the name of
// the test and as the label of the button that sends.
test.each([
  ['找回密码', '0', people.worker],
  ['恢复账号', '2', people.cancelled],
])('%s takes the code that the phone got, and then the new password counts', async (title, type, loginName) => {
  // Forgets when a code was last asked for. Otherwise the wait left by an earlier request could
  // keep this one from being sent.
  storage.remove('pwdSmsCodeTime')
  await openApp('pages/public/password', { type }, 'nobody')
  await page.getByLabelText('手机号码').fill(loginName)
  await page.getByText('获取验证码').click()
  await expect.element(page.getByText('验证码已发送')).toBeVisible()
  // Wrong on purpose, as is the second password. The passwords are compared first, so the code is
  // complained about only once they agree.
  await page.getByLabelText('验证码').fill('000000')
  await page.getByLabelText('新密码').fill('stitch8')
  await page.getByLabelText('确认密码').fill('stitch9')
  const send = page.getByRole('button', { name: title })
  await send.click()
  await expect.element(page.getByText('两次输入的密码不一致')).toBeVisible()
  await page.getByLabelText('确认密码').fill('stitch8')
  await send.click()
  await expect.element(page.getByText('验证码错误或已失效')).toBeVisible()
  // The code that the backend really sent to this number; sending again with nothing else changed
  // now succeeds.
  await page.getByLabelText('验证码').fill(smsCodes.find((each) => each.mobile === loginName)!.code)
  await send.click()
  await shows('pages/public/login')
  // For the account that was given up, cancelled has to turn back to false; for the worker it has
  // to stay so.
  expect(accountOf(loginName)).toMatchObject({ password: 'stitch8', cancelled: false })
})

test('a changed password has to be used at the next login', async () => {
  await openApp('pages/public/password', { type: 1 }, 'worker')
  await page.getByLabelText('旧密码').fill('demo1234')
  await page.getByLabelText('新密码').fill('stitch8')
  await page.getByLabelText('确认密码').fill('stitch8')
  await page.getByRole('button', { name: '修改密码' }).click()
  await expect.element(page.getByText('密码修改成功')).toBeVisible()
  await shows('pages/public/login')
  expect(accountOf(people.worker).password).toBe('stitch8')
})

test('a PC is logged in as whoever scans its code with the terminal, once he has said yes', async () => {
  await openApp('pages/application/index', {}, 'worker')
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByText('扫一扫').click()
  await expect.element(page.getByText('可以从相册选择图片')).toBeVisible()
  await scanNext('type=login&key=pc-7Q2M')
  await expect.element(page.getByText('确认登录PC端')).toBeVisible()
  // Scanning alone must log nobody in. Only the confirmation below writes the worker's login name
  // to the waiting PC.
  expect(waitingPcs.get(1).loggedIn).toBeUndefined()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(page.getByText('登录成功')).toBeVisible()
  expect(waitingPcs.get(1).loggedIn).toBe(people.worker)
})

test('an account that its owner gives up lets nobody in any more', async () => {
  await openApp('pages/set/logout/index', {}, 'worker')
  await page.getByRole('button', { name: '注销账号' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(page.getByText('注销成功')).toBeVisible()
  await shows('pages/public/login')
  expect(accountOf(people.worker).cancelled).toBe(true)
  expect(memberOf(accountOf(people.worker).id)).toBeUndefined() // nor does a restored account belong to the company
})
