// The ways into a session and out of it.
import { appPushBind, findMenu, getuserInfo, loginByPass, logout } from '@/api/people/authApi'
import { getUserInfo } from '@/api/people/userApi'
import { cancelledStatus, deviceRefused, type LoginRecord } from '@/domain/people/login'
import { recallSecret } from '@/platform/credentials'
import { deviceCode, pushClientId } from '@/platform/device'
import { openPath, relaunch, shownPage, startPage } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { toast } from '@/utils/messages'
import { keepMenu } from '@/utils/permission'
import { events } from '@/utils/request/req'
import { store } from './index'

export const loginPage = 'pages/public/login'
export const devicePage = 'pages/power'

/** Makes the login record the session; false when its account turns out to be cancelled. */
async function beginSession(record: LoginRecord) {
  store.login(record)
  const status = await getuserInfo({ customerId: record.id })
  if (Number(status) !== cancelledStatus) return true
  if (store.hasLogin) void endSession()
  toast('该账户已被注销')
  return false
}

let entered = ''

/** The same after a login: what he may do comes along. */
export async function enterSession(record: LoginRecord) {
  entered = record.token
  const admitted = beginSession(record)
  const menu = loadMenu().catch(() => undefined) // the grid asks again
  if (!(await admitted)) return false
  void store.gettabbarnum().catch(() => undefined)
  await menu
  return true
}

/** Forgets the session on this phone first, so that it is over whatever the server answers. */
export function endSession() {
  const told = logout()
  store.logout()
  return told.catch(() => undefined)
}

/** Where somebody was when his session ended without his doing, or wanted to go without one. */
export interface LeftPage {
  whose?: Pick<LoginRecord, 'id' | 'userId'>
  path: string
  given: Record<string, unknown>
}

/** For the login page, before the session is forgotten: the same person goes on where he was. */
export function leftPage(): { left?: LeftPage } {
  const page = shownPage.value
  if (!store.user || !page) return {}
  const { id, userId } = store.user
  return { left: { whose: { id, userId }, path: page.route.path.slice(1), given: page.given } }
}

/** Opens what a session begins with. Whoever has left the company meanwhile begins anew, too. */
export async function goOn({ id, userId }: LoginRecord, left?: LeftPage) {
  await relaunch(startPage)
  const { whose = { id, userId }, path = startPage, given } = left ?? {}
  if (whose.id === id && whose.userId === userId && path !== startPage) void openPath(path, given)
}

/** Does what ends the session at the server, too: the user reads that it worked, not that he was thrown out. */
export async function leaveWith(act: () => Promise<unknown>) {
  store.leaving = true
  try {
    await act()
    store.logout()
  } finally {
    store.leaving = false
  }
}

/** Lets the server reach this phone with messages for the user. */
export async function bindPush({ id, userId }: LoginRecord) {
  if (!userId) return
  const clientid = pushClientId()
  if (clientid) await appPushBind({ clientid, customerId: id, userId }).catch(() => undefined)
  else toast('客户端向推送服务器注册还未完成')
}

let menusAsked = 0
let menuKept = 0

/** Loads what the user may do. */
export async function loadMenu() {
  const whose = store.user?.id
  const mine = ++menusAsked
  const menu = (await findMenu({ pNumber: 0, isMobile: 0 })) || []
  if (mine < menuKept || whose !== store.user?.id) return
  menuKept = mine
  keepMenu(menu)
}

/** Reads again who the user is and what he may do: he may have been let into a company, or have got a role. */
export async function renewSession() {
  const menu = loadMenu()
  const whose = store.user?.id
  const { code, data } = await getUserInfo()
  if (Number(code) === 200 && (data?.id ?? whose) === store.user?.id)
    store.login({ ...store.user, ...data, token: store.accessToken })
  await Promise.all([menu, store.gettabbarnum()])
}

/** The same after a time in which nothing was heard of the server; right after a login all of it is new. */
export async function catchUp() {
  const isNew = entered === store.accessToken
  entered = ''
  if (!isNew) await renewSession()
}

/** Why the server lets nobody in on this phone, if that is what it refused a login for. */
export function deviceRefusal(refusal: unknown) {
  const { code, msg } = (refusal ?? {}) as { code?: unknown; msg?: string }
  return Number(code) === deviceRefused ? { reason: msg } : undefined
}

/** Logs in with what the phone remembers. Answers the page to begin with, where that is not the one asked for. */
export async function autoLogin(): Promise<Parameters<typeof relaunch> | undefined> {
  const loginName = storage.get<string>('loginMobile')
  if (!loginName) return
  const attempt = logInAgain(loginName)
  events.signingIn = attempt.catch(() => undefined)
  try {
    const record = await attempt
    if (!record) return
    if (!(await enterSession(record))) return [loginPage]
    void bindPush(record)
  } catch (refusal) {
    const refused = deviceRefusal(refusal)
    if (!refused) return
    if (store.hasLogin) void endSession()
    return [devicePage, refused]
  }
}

async function logInAgain(loginName: string) {
  try {
    const password = await recallSecret('loginPassword')
    if (!password) return
    const record = await loginByPass({ loginName, password, deviceCode: deviceCode() })
    store.login(record)
    return record
  } finally {
    events.signingIn = undefined
  }
}
