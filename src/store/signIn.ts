// The ways into a session and out of it.
import { appPushBind, findMenu, getuserInfo, loginByPass, logout } from '@/api/authApi'
import { cancelledStatus, type LoginRecord } from '@/domain/people/login'
import { recallSecret } from '@/platform/credentials'
import { deviceCode, pushClientId } from '@/platform/device'
import { storage } from '@/platform/storage'
import { toast } from '@/utils/messages'
import { keepMenu } from '@/utils/permission'
import { store } from '.'

export const loginPage = 'pages/public/login'
export const devicePage = 'pages/power'

/** Makes the login record the session; false when its account turns out to be cancelled. */
export async function beginSession(record: LoginRecord) {
  store.login(record)
  const status = await getuserInfo({ customerId: record.id })
  if (Number(status) !== cancelledStatus) return true
  endSession()
  toast('该账户已被注销')
  return false
}

/** Forgets the session on this phone first, so that it is over whatever the server answers. */
export function endSession() {
  const told = logout()
  store.logout()
  return told.catch(() => undefined)
}

/** Lets the server reach this phone with messages for the user. */
export async function bindPush({ id, userId }: LoginRecord) {
  if (!userId) return
  const clientid = pushClientId()
  if (clientid) await appPushBind({ clientid, customerId: id, userId }).catch(() => undefined)
  else toast('客户端向推送服务器注册还未完成')
}

/** Loads what the user may do. */
export async function loadMenu() {
  keepMenu((await findMenu({ pNumber: 0, isMobile: 0 })) || [])
}

export const isRefusedDevice = (reason: unknown) => Number((reason as { code?: unknown } | undefined)?.code) === 10003

/** Logs in with what the phone remembers. Answers the page to begin with, where that is not the one asked for. */
export async function autoLogin(): Promise<string | undefined> {
  const loginName = storage.get<string>('loginMobile')
  const password = loginName && (await recallSecret('loginPassword'))
  if (!loginName || !password) return
  try {
    const record = await loginByPass({ loginName, password, deviceCode: deviceCode() })
    if (!(await beginSession(record))) return loginPage
    void bindPush(record)
    void loadMenu().catch(() => undefined)
    void store.gettabbarnum().catch(() => undefined)
  } catch (reason) {
    if (isRefusedDevice(reason)) return devicePage
  }
}
