/*
 * Runs the app against the demo backend and follows sessions from login to their end. A typical
 * test opens the app as one of people, changes the backend's tables or sends a notice, and then
 * waits for the page or the store to follow. Notices travel over the session's WebSocket, so tests
 * that send them begin with openConnected. The store, the browser's storage and the backend's list
 * each hold a part of the session.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { nextTick } from 'vue'
import { loginByPass } from '@/api/people/authApi'
import { getUserInfo } from '@/api/people/userApi'
import { codeType } from '@/domain/styles/commonCode'
import { rememberSecret } from '@/platform/credentials'
import { appShown, startOver } from '@/platform/device'
import { openPage } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { forgetPermissions } from '@/utils/permission'
import { toDos } from '../../backend/approvals/toDos'
import { codesOfType, commonCodes } from '../../backend/commonCodes'
import { tellMaintenance, tellSession } from '../../backend/notices'
import { demoPassword, memberIds, members, newMember, tenants } from '../../backend/people/accounts'
import { endSession, sessions } from '../../backend/people/sessions'
import { fill, openApp, people, press, says, shows } from '../../tests/app'
import { store } from './index'
import { autoLogin } from './signIn'

vi.mock(import('@/platform/device'), async (load) => ({ ...(await load()), startOver: vi.fn() }))

/**
 * Looked up by the current token at each call: after a logout or a new login it no longer finds
 * the former session, so tests keep that in a variable first.
 */
const mySession = () => sessions.find((each) => each.token === store.accessToken)!

/** The line to the server is up once the server can be heard over it. */
async function openConnected(as: keyof typeof people = 'administrator') {
  await openApp('pages/application/index', {}, as)
  // Time for the socket to open and send its greeting with the token; a notice sent earlier could
  // find no line.
  await new Promise((resolve) => setTimeout(resolve, 50))
}

test('whoever has no session gets the login page in place of another, which then opens', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  // Without a session, divert answers the login page and passes this path along as left, with no
  // whose, so goOn takes it as meant for whoever logs in.
  await openPage('pages/profile/profile')
  await shows('pages/public/login')
  await fill('手机号码', people.worker)
  await fill('密码', demoPassword)
  await press('登录')
  await shows('pages/profile/profile')
})

test('a session that the server has ended leads to the login page at the next request', async () => {
  await openConnected()
  sessions.remove(mySession().id)
  // The refused request calls sessionEnded. The stored token is still the store's own, so no newer
  // session is followed and the logout comes at once.
  await openPage('pages/profile/profile')
  await expect.element(page.getByText('登录已失效，请重新登录')).toBeVisible()
  await shows('pages/public/login')
  expect(store.hasLogin).toBe(false)
})

test('a logout ends the session here and at the server', async () => {
  await openConnected()
  const session = mySession()
  await openPage('pages/profile/profile')
  await page.getByText('退出登录').click()
  await page.getByRole('button', { name: '确认' }).click()
  await shows('pages/public/login')
  expect(sessions.all()).not.toContain(session)
  expect(storage.get('user')).toBeUndefined()
})

test('a forced logout takes effect at once', async () => {
  await openConnected()
  endSession(mySession())
  await shows('pages/public/login')
  await expect.element(page.getByText('您已被强制下线，请重新登录')).toBeVisible()
})

test('another tab’s login is taken over by the same person; for another one the app starts over', async () => {
  await openConnected('worker')
  const logInElsewhere = async (loginName: string) => {
    const user = await loginByPass({ loginName, password: demoPassword, deviceCode: 'test' })
    // A tab gets no storage event for its own writes, so the store keeps the old token until a
    // notice or the event below makes it look.
    localStorage.setItem('user', JSON.stringify(user))
    localStorage.setItem('accessToken', JSON.stringify(user.token))
    return user.token
  }
  const mine = mySession()
  const next = await logInElsewhere(people.worker)
  endSession(mine) // its notice comes before the browser tells of the other tab
  await expect.poll(() => store.accessToken).toBe(next)
  expect(startOver).not.toHaveBeenCalled()

  await logInElsewhere(people.office)
  // Requests carry the store's token, not the stored one, so the worker is still answered although
  // the storage holds another person's session.
  expect((await getUserInfo()).data.loginName).toBe(people.worker)
  dispatchEvent(new StorageEvent('storage', { key: 'accessToken' }))
  expect(startOver).toHaveBeenCalledOnce()
})

/** The phone remembers the login of somebody who is logged in. */
async function openRemembered() {
  await openConnected('worker')
  // autoLogin needs both: without the number it returns at once, without the password logInAgain
  // gives no record.
  storage.set('loginMobile', people.worker)
  await rememberSecret('loginPassword', demoPassword)
}

test('pages open before the phone has logged itself in again; only what they ask for waits', async () => {
  await openRemembered()
  const former = store.accessToken
  const network = globalThis.fetch
  let answer!: () => void
  const slow = new Promise<void>((resolve) => (answer = resolve))
  onTestFinished(() => void vi.unstubAllGlobals())
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    // Holds back just the login; other requests run on.
    if (String(call[0]).endsWith('customer/login')) await slow
    return network(...call)
  })
  const login = autoLogin()
  void openPage('pages/user/userinfo/personalSet')
  await expect.element(page.getByText('个人设置')).toBeVisible()
  // Asked while the login is pending; the token is read when the answer comes, so a new one shows
  // that the request waited.
  const asked = getUserInfo().then(() => store.accessToken)
  answer()
  expect(await asked).not.toBe(former)
  expect(await login).toBeUndefined()
})

test('a phone that the company no longer lets in has no session left, and is told why', async () => {
  await openRemembered()
  const session = mySession()
  tenants.get(1).deviceControl[2] = true
  expect(await autoLogin()).toEqual(['pages/power', { reason: '该设备未授权' }])
  expect(store.hasLogin).toBe(false)
  // Polled, because autoLogin does not wait for the server's answer to the logout.
  await expect.poll(() => sessions.all()).not.toContain(session)
})

test('without room in the storage people sign in and work all the same', async () => {
  // The methods of localStorage sit on the prototype, so the spy has to be set there. Reading
  // still works, and the store keeps the session in memory.
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  onTestFinished(() => full.mockRestore())
  await openApp('pages/application/index', {}, 'worker')
  await expect.element(page.getByRole('button', { name: '我的工序' })).toBeVisible()
  await openPage('pages/profile/profile')
  await expect.element(page.getByText('上班中')).toBeVisible()
})

test('whoever is let into the company and gets a role can work at once, whether the app is restarted or not', async () => {
  await openConnected('newcomer')
  await expect.element(page.getByText('您还没有加入公司')).toBeVisible()
  const { id } = members.add(newMember(4, 1, 4, { roleIds: [2] }))
  tellSession(store.accessToken, { type: '0001' })
  // The second notice finds the question still open: it renews the session but asks nothing more,
  // so one 取消 is enough.
  tellSession(store.accessToken, { type: '0001' })
  await expect.element(page.getByText('您的权限已经更新，是否重新加载APP')).toBeVisible()
  await press('取消')
  // The rights were read before the question was asked, so they hold without a restart.
  await expect.element(page.getByRole('button', { name: '我的工序' })).toBeVisible()
  await expect.element(page.getByText('您的权限已经更新，是否重新加载APP')).not.toBeInTheDocument()
  expect(store.user?.userId).toBe(id)
})

test('functions that did not come can be asked for again', async () => {
  await openConnected()
  forgetPermissions()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect.element(page.getByRole('button', { name: '物料入库' })).toBeVisible()
})

test('the number of to-dos follows the server, asked for once when many come together', async () => {
  await openConnected()
  toDos.all().forEach((each) => (each.status = 1))
  toDos.add({ toUserId: memberIds.administrator, title: '', type: 11, status: 0, createTime: '' })
  const asked = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => asked.mockRestore())
  // The first notice starts a 300 ms timer and those that find it running share its request; one
  // that came after it would start another.
  for (let notice = 0; notice < 300; notice++) tellSession(store.accessToken, { type: '0002' })
  await expect.element(page.getByRole('tab', { name: /待办/ })).toHaveTextContent(/^\D*1\D*$/)
  expect(asked.mock.calls.filter(([address]) => String(address).includes('handleList'))).toHaveLength(1)
})

test('what came while the phone slept is there when it wakes', async () => {
  await openConnected()
  void openPage('pages/orderSubPackage/goodsLocation/zone')
  await says(/B区/)
  appShown.value = false
  // Lets the watcher see false and drop the line; set back to true in the same tick, it would
  // notice no change and the line would stay up.
  await nextTick()
  commonCodes.add({ ...codesOfType(codeType.zone)[0], value: 'C区' })
  // The new line belongs to the same token as the former, so after catchUp tellPages makes the
  // page read again.
  appShown.value = true
  await says(/C区/)
})

test('maintenance of this version covers the app until it is over', async () => {
  await openConnected()
  const notice = { type: '0005', upgradeType: 'H5', apkVersion: system.appVersion } as const
  tellMaintenance({ ...notice, status: 0, apkVersion: '0.0.1' })
  tellSession(store.accessToken, 'no notice' as never)
  await expect.element(page.getByText('正在系统维护')).not.toBeInTheDocument()
  tellMaintenance({ ...notice, status: 0 })
  await expect.element(page.getByText('正在系统维护')).toBeVisible()
  tellMaintenance({ ...notice, status: 1 })
  await expect.element(page.getByText('正在系统维护')).not.toBeInTheDocument()

  tellMaintenance({ ...notice, status: 0 })
  await expect.element(page.getByText('正在系统维护')).toBeVisible()
  appShown.value = false
  await nextTick()
  // Told while no line is up, so it is not heard; the next onopen uncovers the app.
  tellMaintenance({ ...notice, status: 1 })
  appShown.value = true
  await expect.element(page.getByText('正在系统维护')).not.toBeInTheDocument()
})

test('broken values in the storage count as missing', () => {
  localStorage.setItem('findMenu', '{"broken')
  expect(storage.get('findMenu')).toBeUndefined()
})
