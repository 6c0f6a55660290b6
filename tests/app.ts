// A test of pages tells a story: openApp, then press, fill, pick, choose, reply and says of tests/screen.ts, and scanNext.
// They wait for what the page still loads, but not for what `holdAnswer` holds.
// What the server holds now stands in the records of `backend/`:
// await expect.poll(() => outOrders.get(id).status).toBe('1')
import { expect, onTestFinished } from 'vitest'
import { loginByPass } from '@/api/people/authApi'
import { codesTo } from '@/config/functions/pages'
import { relaunch, shownPage } from '@/platform/pages/navigation'
import { startApp } from '@/startUp'
import { store } from '@/store'
import { loadMenu } from '@/store/signIn'
import { hush } from '@/utils/messages'
import '../backend/all'
import { accounts, demoPassword, memberIds, members } from '../backend/people/accounts'
import { codesOf, phoneMenu } from '../backend/people/functions'
import { roles } from '../backend/people/roles'

export * from './screen'

/** The demo logins by what they are. */
export const people: Record<keyof typeof memberIds | 'newcomer', string> = Object.fromEntries([
  ['newcomer', '13800000004'],
  ...Object.entries(memberIds).map(([who, id]) => [who, accounts.get(members.get(id).accountId).loginName]),
])

let started: Promise<unknown> | undefined

/** Waits until a page is in front, and hears scans. */
export const shows = (path: string) =>
  expect.poll(() => shownPage.value?.shown && shownPage.value.route.path).toBe('/' + path)

const functions = phoneMenu.flatMap(({ child }) => child).map((each) => codesOf([each]))

/** The function that opens a page, with all its buttons, as a role; where the page needs none, all functions. */
function roleFor(path: string) {
  const [way] = codesTo(path) ?? []
  const codes = functions.find((each) => each.includes(way))
  return codes ? roles.add({ ...roles.get(1), tenantId: 0, codes }).id : 1
}

/**
 * Opens a page of the running app as somebody who is logged in, or as nobody. Who is not named holds only the function that
 * opens the page: nothing that it offers may be refused to him. A test that needs more names somebody who has it.
 */
export async function openApp(path: string, given?: Record<string, unknown>, as?: keyof typeof people | 'nobody') {
  hush()
  store.logout()
  await (started ??= startApp(document.body.appendChild(document.createElement('div'))))
  const who = as ?? 'administrator'
  if (who === 'administrator') members.get(memberIds.administrator).roleIds = [as ? 1 : roleFor(path)]
  if (who !== 'nobody') {
    store.login(await loginByPass({ loginName: people[who], password: demoPassword, deviceCode: 'test' }))
    await loadMenu()
  }
  await relaunch(path, given)
  await expect.poll(() => shownPage.value?.shown).toBe(true) // from now on it hears scans
}

/** Starts the shown page again, with what a reload keeps of it. */
export async function reload() {
  const { route, given } = shownPage.value!
  window.dispatchEvent(new Event('pagehide'))
  await relaunch(route.path.slice(1), given)
  await shows(route.path.slice(1))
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

/** `add` is not `addDetail`. */
const asks = (address: unknown, action: string) => `${String(address).split('?')[0]}/`.includes(`${action}/`)

/** What becomes of the next request of an action. Tells how often it has been asked in all. */
function interfere(action: string, happen: (answer: () => Promise<Response>) => Promise<Response>) {
  const network = globalThis.fetch
  const asked = { times: 0 }
  globalThis.fetch = (address, init) => {
    const answer = () => network(address, init)
    return asks(address, action) && !asked.times++ ? happen(answer) : answer()
  }
  onTestFinished(() => void (globalThis.fetch = network))
  return asked
}

/** What it is asked next by this action never reaches the server. */
export const loseRequest = (action: string) =>
  interfere(action, async () => {
    throw new TypeError('Failed to fetch')
  })

/** The server does what it is asked next by this action, but its answer never arrives. */
export const loseAnswer = (action: string) =>
  interfere(action, async (answer) => {
    await answer()
    throw new TypeError('Failed to fetch')
  })

/** The same, and nothing else comes through either until what this answers is called. */
export function loseNetwork(action: string) {
  const network = globalThis.fetch
  let isGone = false
  globalThis.fetch = async (address, init) => {
    if (!isGone && !asks(address, action)) return network(address, init)
    if (!isGone) await network(address, init)
    isGone = true
    throw new TypeError('Failed to fetch')
  }
  const comeBack = () => void (globalThis.fetch = network)
  onTestFinished(comeBack)
  return comeBack
}

/** The next answer to this action waits until what this answers is called. */
export function holdAnswer(action: string) {
  let come = () => {}
  const called = new Promise<void>((resolve) => (come = resolve))
  interfere(action, (answer) => called.then(answer))
  onTestFinished(come)
  return come
}

/** The server refuses what it is asked next by this action. */
export const refuse = (action: string, msg: string) => interfere(action, async () => Response.json({ code: 500, msg }))
