// Brings the client up: connects its layers, logs in with what the phone remembers, and opens the first page.
import { createApp } from 'vue'
import App from './App.vue'
import './config/look.css'
import { publicPages } from './config/openPages'
import { lookForNewerBuild, offerNewerBuild } from './newerBuild'
import { nameDevice } from './platform/device'
import { around, relaunch, router, shownPage } from './platform/pages/navigation'
import './platform/scanner'
import './platform/taps'
import './platform/typing'
import { store } from './store/index'
import { keepNoticeLine } from './store/notices'
import { followNewerSession, followOtherTabs } from './store/otherTabs'
import { autoLogin, leftPage, loginPage } from './store/signIn'
import { isQuiet, showLoading, toast } from './utils/messages'
import { mayHold } from './utils/permission'
import { events, fallbackMessage } from './utils/request/req'

export async function startApp(element: string | Element) {
  Object.assign(events, {
    message: (text: string, isLoading?: boolean) =>
      void ((text === fallbackMessage && isQuiet(isLoading)) || toast(text)),
    loading: () => showLoading(),
    token: () => store.accessToken,
    sessionEnded() {
      if (!store.hasLogin || followNewerSession()) return // whoever asks to be let in stays where he is
      const left = leftPage()
      store.logout()
      setTimeout(() => store.hasLogin || relaunch(loginPage, left), 500) // the message is read first
    },
  })
  Object.assign(around, {
    divert: (path: string, given: object) =>
      store.hasLogin || publicPages.includes(path) ? undefined : [loginPage, { left: { path, given } }],
    holds: mayHold,
    choiceLost: () => toast('请重新选择'),
  } satisfies typeof around)
  router.onError(pageMissing)

  const app = createApp(App)
  app.config.errorHandler = report
  app.mount(element)

  nameDevice()
  const login = autoLogin().then((instead) => instead && relaunch(...instead))
  if (!store.hasLogin) await login.finally(showLoading())
  app.use(router) // opens the page that the address names
  followOtherTabs()
  void login.finally(keepNoticeLine)
  await router.isReady().then(lookForNewerBuild, () => undefined)
  return app
}

/** A page's code did not come: the network is bad, or the files of this build are no longer served. */
async function pageMissing() {
  if (!shownPage.value) return window.startFailed?.()
  toast(fallbackMessage)
  await offerNewerBuild()
}

/** Refusals of the server are no errors: the request layer has shown them. */
function report(reason: unknown) {
  if (!(reason instanceof Error)) return
  if (/import/.test(reason.message) && /module/.test(reason.message)) return void pageMissing()
  console.error(reason)
  toast('出错了，请重试')
}

window.addEventListener('unhandledrejection', (event) => {
  event.preventDefault()
  report(event.reason)
})
