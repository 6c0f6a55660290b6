// Phones keep the app open for days, and start it from what they have kept: it asks by itself for a newer build.
import { watch } from 'vue'
import { appShown, restartApp } from './platform/device'
import { shownPage } from './platform/pages/navigation'
import { isOutdated, wasKept } from './platform/servedApp'
import { ask } from './utils/messages'

const pause = 30 * 60_000
let looked = wasKept() ? -Infinity : Date.now()

/** False when there is none. */
export async function offerNewerBuild() {
  looked = Date.now()
  if (!(await isOutdated())) return false
  await shownPage.value?.sending // a restart would lose the answer
  if (await ask('应用已更新，重新打开后继续使用')) restartApp()
  return true
}

/** Now if the phone has kept the app, and when the app is shown again after a while. */
export function lookForNewerBuild() {
  const look = () => appShown.value && Date.now() - looked > pause && offerNewerBuild()
  watch(appShown, look, { immediate: true })
}
