/*
 * Drives the built app in a browser: its start on old terminals, the size of the login page,
 * offers of a newer build, missing files, early questions, idle fetching and the order of styles.
 * The tests share one browser and one address, but those that need a page open their own, so no
 * login carries over. Routes, init scripts and listeners have to be set before the step that they
 * are to affect.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { Browser, Page } from 'playwright'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { login, openBrowser, runningApp } from '../scripts/browser.js'

let url: string
let browser: Browser
beforeAll(async () => {
  url = await runningApp({ built: true })
  browser = await openBrowser()
})
afterAll(() => browser.close())

test('an old terminal logs in, and a reload keeps its page', async () => {
  const page = await browser.newPage()
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  // Init scripts run before the page's own scripts on every navigation, so the reload below meets
  // the old engine as well.
  await page.addInitScript(() => {
    const later: [any, string[]][] = [
      [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'toSpliced', 'with']],
      [String.prototype, ['at', 'matchAll', 'replaceAll']],
      [Object, ['fromEntries', 'hasOwn']],
      [Promise, ['allSettled', 'any']],
      [AbortSignal, ['timeout']],
      [self, ['structuredClone', 'queueMicrotask', 'globalThis']],
    ]
    // Deleting, rather than setting undefined, makes a check with "in" miss them too.
    for (const [owner, names] of later) for (const name of names) delete owner[name]
  })
  await login(page, url)
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByText('工作状态').waitFor()
  await page.reload()
  await page.getByText('工作状态').waitFor()
  expect(page.url()).toContain('pages/profile/profile')
  expect(errors).toEqual([])
})

test('the login page stays below 105 KB', async () => {
  // A new context starts with an empty cache, so each file is fetched and counted.
  const context = await browser.newContext()
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  let bytes = 0
  await tools.send('Network.enable')
  // This is the size as sent, after compression.
  tools.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength))
  await page.goto(url)
  await page.getByLabel('手机号码').waitFor()
  // Files fetched after the form has appeared count as well.
  await page.waitForLoadState('networkidle')
  // The lower bound catches a measurement that counted nothing.
  expect(bytes).toBeGreaterThan(10_000)
  expect(bytes).toBeLessThan(105_000)
})

const isRenewed = '应用已更新，重新打开后继续使用'

/** The server has another build from now on. */
const serveNewer = (page: Page, only?: string) =>
  page.route(url, async (route) => {
    // With "fetch" given, the document itself still arrives unchanged, and only a later look at
    // the same address finds the newer build.
    if (only && route.request().resourceType() !== only) return route.continue()
    const served = await (await route.fetch()).text()
    // A name like profile-abc.js becomes profile-abc-newer.js, so the page differs from the one
    // that the client started from.
    await route.fulfill({ contentType: 'text/html', body: served.replace(/(profile-[^"]+)\.js/, '$1-newer.js') })
  })

test('an open client whose files are gone offers the new one', async () => {
  const page = await browser.newPage()
  await login(page, url)
  // Set after the login, so the start itself is undisturbed.
  await page.route('**/assets/profile-*.js', (route) => route.fulfill({ status: 404 }))
  await serveNewer(page)
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByText(isRenewed).waitFor()
})

test('a client that the phone has kept offers the newer one when it starts, and when it is shown again later', async () => {
  const page = await browser.newPage()
  // The clock has to be replaced before the page loads, or its timers would run on real time.
  await page.clock.install()
  // A transfer size of 0 is what a browser reports for something taken from its cache.
  await page.addInitScript(() =>
    Object.defineProperty(PerformanceResourceTiming.prototype, 'transferSize', { value: 0 }),
  )
  await serveNewer(page, 'fetch')
  await page.goto(url)
  await page.getByText(isRenewed).waitFor()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  // Once the first offer is gone, the last wait can only be met by a new one.
  await page.getByText(isRenewed).waitFor({ state: 'detached' })
  // Thirty-one minutes, given as minutes and seconds.
  await page.clock.fastForward('31:00')
  // The page is hidden first and then shown. The property is configurable so that the second turn
  // can define it again.
  for (const hidden of [true, false])
    await page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
  await page.getByText(isRenewed).waitFor()
})

test.each(['index', 'libraries', 'grid'])(
  'a start without its file %s says so, and goes on by itself',
  async (file) => {
    const page = await browser.newPage()
    await login(page, url)
    const missing = `**/assets/${file}-*.js`
    // The login ran with all files in place; only the reload lacks one.
    await page.route(missing, (route) => route.abort())
    await page.reload()
    await page.getByRole('button', { name: '重试' }).waitFor()
    // Nobody presses 重试: from here the app has to recover by itself.
    await page.unroute(missing)
    await page.getByText('预约收货', { exact: true }).waitFor()
  },
)

test('what is asked before the first page has come waits for it, and can be answered', async () => {
  const page = await browser.newPage()
  await login(page, url)
  let come = () => {}
  const held = new Promise<void>((resolve) => (come = resolve))
  // The first page is held back until come is called.
  await page.route('**/assets/grid-*.js', (route) => held.then(() => route.continue()))
  // The socket never reaches the server; the test answers each message of the client with its own
  // notice.
  await page.routeWebSocket('**/notices', (line) => line.onMessage(() => line.send('{"type":"0001"}')))
  // The wait begins before the reload, or the response could pass unnoticed.
  const renewed = page.waitForResponse('**/customer/info')
  await page.reload()
  await renewed
  // The page may come only now, after the notice has had its effect.
  come()
  await page.getByText('您的权限已经更新，是否重新加载APP').waitFor()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await page.getByRole('tab', { name: '我的' }).click()
  // A second question shows that the first one, once answered, blocks nothing.
  await page.getByText('退出登录').click()
  await page.getByText('确定要退出登录么').waitFor()
})

test.each(['profile', 'login'])('a changed page %s renames no other file', (name) => {
  const files = readdirSync('dist/assets').filter((file) => file.endsWith('.js'))
  const page = files.find((file) => file.startsWith(`${name}-`))!
  // A script holding this hashed name would change with it and get another name itself, so none
  // may contain it.
  expect(files.filter((file) => readFileSync(`dist/assets/${file}`, 'utf8').includes(page))).toEqual([])
})

test('the idle grid fetches the code of its tiles, unless the user pays for it', async () => {
  const page = await browser.newPage()
  const asked: string[] = []
  page.on('request', (request) => void asked.push(request.url()))
  const tiles = () => asked.filter((address) => address.includes('/assets/tail-'))
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'connection', { value: { saveData: true }, configurable: true })
  })
  await login(page, url)
  await page.getByText('预约收货', { exact: true }).waitFor()
  // Goes on until two seconds pass without a request: if 40 have grown to 43, it waits again, and
  // it ends when 43 stay 43.
  for (let before = 0; before < asked.length; await page.waitForTimeout(2000)) before = asked.length
  expect(asked.filter((address) => address.endsWith('/function/findMenu'))).toHaveLength(1)
  expect(tiles()).toEqual([])

  // The getter hands out this same object, so the change takes effect without a reload.
  await page.evaluate(() => Object.assign((navigator as any).connection, { saveData: false }))
  // Leaving the grid and coming back gives it another idle moment, for which the long timeout
  // leaves room.
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('tab', { name: '应用' }).click()
  await expect.poll(() => tiles().length, { timeout: 60_000 }).toBe(1)
})

test('our looks win over those of the control kit, whose file comes later', async () => {
  const page = await browser.newPage()
  await login(page, url)
  await page.getByText('生产订单', { exact: true }).click()
  const next = page.locator('article .van-button--primary').first()
  // The computed colour is the one that won the cascade, whichever file came last.
  expect(await next.evaluate((button) => getComputedStyle(button).color)).toBe('rgb(0, 90, 195)')
})

test('what the login says leaves the tab bar of the next page free', async () => {
  const page = await browser.newPage()
  await login(page, url)
  const bar = page.locator('.van-tabbar')
  await bar.waitFor()
  const said = (await page.getByRole('alert').boundingBox())!
  // The lower edge of the message may touch the bar but not cross it: one from 600 with a height
  // of 40 fits above a bar at 640.
  expect(said.y + said.height).toBeLessThanOrEqual((await bar.boundingBox())!.y)
})
