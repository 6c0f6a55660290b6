// What the server tells the running app: one line to it for as long as a session lives and the app is in front.
import { ref, watch } from 'vue'
import { config } from '@/config'
import { isSameCode } from '@/domain/options'
import { noticeType, type ServerNotice } from '@/domain/people/serverNotice'
import { enabling } from '@/domain/states'
import { appShown, restartApp } from '@/platform/device'
import { relaunch, shownPage, tellPages } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { bus } from '@/utils/bus'
import { ask, toast } from '@/utils/messages'
import { store } from './index'
import { followNewerSession } from './otherTabs'
import { catchUp, endSession, leftPage, loginPage, renewSession } from './signIn'

/** The server is being looked after, and nothing can be done meanwhile. */
export const maintenance = ref(false)

let line: WebSocket | undefined

/** The session that has had a line before: the pages have missed what changed meanwhile. */
let known: string | undefined

export function keepNoticeLine() {
  storage.set('websockLink', config.noticeUrl)
  watch([() => store.accessToken, () => store.leaving, appShown], connect, { immediate: true })
}

function connect() {
  const former = line
  line = undefined
  former?.close()
  if (!store.hasLogin) maintenance.value = false // nobody would hear of its end
  if (!store.hasLogin || store.leaving || !appShown.value) return
  const mine = (line = new WebSocket(storage.get<string>('websockLink') ?? config.noticeUrl))
  const isBack = known === store.accessToken
  known = store.accessToken
  const renew = () =>
    void catchUp().then(
      () => isBack && tellPages(),
      () => undefined,
    )
  const greeting = { Authorization: store.accessToken, clientType: system.platform === 'android' ? 1 : 2 }
  mine.onopen = () => {
    maintenance.value = false // its end may have been missed; else the server tells of it again
    mine.send(JSON.stringify(greeting))
    renew() // nothing was heard until now
  }
  mine.onerror = () => mine === line && renew()
  mine.onmessage = ({ data }) => {
    if (mine === line) void hear(String(data)).catch(() => undefined)
  }
  mine.onclose = () => {
    if (mine !== line) return
    line = undefined
    // The end of the maintenance would be missed.
    if (maintenance.value) setTimeout(() => line ?? connect(), 5000)
  }
}

let asksForRestart = false
async function takeNewRights() {
  if (asksForRestart) return renewSession()
  asksForRestart = true
  try {
    await renewSession()
    await shownPage.value?.sending // a restart would lose the answer
    if (await ask('', '您的权限已经更新，是否重新加载APP')) restartApp()
  } finally {
    asksForRestart = false
  }
}

let toDosToRead: ReturnType<typeof setTimeout> | undefined

/** Many notices can come at once: they are answered together. */
function readToDos() {
  toDosToRead ??= setTimeout(() => {
    toDosToRead = undefined
    bus.emit('toDos')
    void store.gettabbarnum()
  }, 300)
}

async function hear(text: string) {
  const notice = readNotice(text)
  if (notice?.type === noticeType.newRights) {
    await takeNewRights()
  } else if (notice?.type === noticeType.toDos) {
    readToDos()
  } else if (notice?.type === noticeType.maintenance) {
    if (notice.apkVersion === system.appVersion && notice.upgradeType === 'H5')
      maintenance.value = isSameCode(notice.status ?? '', enabling.on)
  } else if (notice?.type === noticeType.forcedOut) {
    if (followNewerSession()) return
    const left = leftPage()
    void endSession()
    await relaunch(loginPage, left)
    toast('您已被强制下线，请重新登录')
  }
}

function readNotice(text: string): ServerNotice | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
