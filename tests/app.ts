import { page } from 'vitest/browser'
import { expect } from 'vitest'
import { loginByPass } from '@/api/authApi'
import { relaunch, shownPage } from '@/platform/navigation'
import { startApp } from '@/startUp'
import { store } from '@/store'
import { loadMenu } from '@/store/signIn'
import { demoPassword } from '../backend/people/accounts'

/** The demo logins by what they are. */
export const people = {
  administrator: '13800000001',
  worker: '13800000002',
  factory: '13800000003',
  newcomer: '13800000004',
  cancelled: '13800000005',
  otherAdministrator: '13800000006',
  office: '13800000007',
  cutter: '13800000008',
  keeper: '13800000010',
  inspector: '13800000011',
  merchandiser: '13800000012',
  finisher: '13800000014',
  platform: '13800000016',
  purchaser: '13800000017',
  designer: '13800000018',
  accountant: '13800000019',
}

let started: Promise<unknown> | undefined

/** Waits until a page is in front, and hears scans. */
export const shows = (path: string) =>
  expect.poll(() => shownPage.value?.shown && shownPage.value.route.path).toBe('/' + path)

/** Shows a page of the running app to somebody who is logged in; or to nobody. */
export async function openApp(
  path: string,
  given?: Record<string, unknown>,
  as: keyof typeof people | 'nobody' = 'administrator',
) {
  store.logout()
  await (started ??= startApp(document.body.appendChild(document.createElement('div'))))
  if (as !== 'nobody') {
    store.login(await loginByPass({ loginName: people[as], password: demoPassword, deviceCode: 'test' }))
    await loadMenu()
  }
  await relaunch(path, given)
  await expect.poll(() => shownPage.value?.shown).toBe(true) // from now on it hears scans
}

/** Does what the bar of the page offers, by its button or in its menu. */
export async function choose(action: string) {
  const bar = page.getByRole('toolbar')
  await expect.element(bar).toBeVisible()
  await expect.poll(() => bar.query()?.querySelector('.busy')).toBeNull() // a busy button has no name
  const button = bar.getByRole('button', { name: action, exact: true })
  if (button.query()) return button.click()
  await bar.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: action, exact: true }).click()
}

/** A code that the terminal's scanner reads. */
export function scan(scannerdata: string) {
  window.dispatchEvent(new CustomEvent('com.android.server.scannerservice.broadcast', { detail: { scannerdata } }))
}

/** The same after another code: one that follows at once is taken for an echo. */
export async function scanNext(text: string) {
  await new Promise((resolve) => setTimeout(resolve, 160))
  scan(text)
}
