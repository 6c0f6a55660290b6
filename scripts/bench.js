// npm run bench: what the client costs on a phone with a processor 6 times slower than this one and 1.2 MB/s; and how long
// people wait in a hall with 150 kB/s.
import { readdirSync } from 'node:fs'
import { emptyApp, galleryApp, login, openBrowser, runningApp } from './browser.js'

const print = (name, figure, unit) => console.log(`${name}: ${Math.round(figure * 10) / 10} ${unit}`)

const browser = await openBrowser()

const hall = { latency: 300, speed: 150e3, processor: 1 }

async function slowPage({ latency = 60, speed = 1.2e6, processor = 6 } = {}) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Network.enable')
  await tools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: speed,
    uploadThroughput: speed,
  })
  await tools.send('Emulation.setCPUThrottlingRate', { rate: processor })
  return { page, tools }
}

/** Until a fresh phone can type into the first field: the middle of five times. */
async function untilTyped(address) {
  const times = []
  for (let turn = 0; turn < 5; turn++) {
    const { page } = await slowPage()
    const start = performance.now()
    await page.goto(address)
    await page.getByRole('textbox').first().fill('1')
    times.push(performance.now() - start)
    await page.context().close()
  }
  return times.sort((a, b) => a - b)[2]
}

const url = await runningApp({ built: true })
{
  const typed = await untilTyped(url)
  print('login page until it can be typed into', typed, 'ms')
  print('the same against an empty page with its libraries', typed / (await untilTyped(await emptyApp())), 'times')
  const { page, tools } = await slowPage()
  let bytes = 0
  tools.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength))
  await page.goto(url)
  await page.waitForLoadState('networkidle')
  print('login page on the wire', bytes / 1000, 'KB')
  await login(page, url)
  const tapped = performance.now()
  await page.getByText('预约收货', { exact: true }).click()
  await page.waitForFunction(() => !location.hash.includes('application/index'))
  print('a page from the grid', performance.now() - tapped, 'ms')
}

/** The middle of five times, each on a fresh phone that somebody has logged in on. */
async function inTheHall() {
  const times = {
    'from the login to the grid': [],
    'a first start with a session': [],
    'a first form of many parts, a second later': [],
  }
  for (let turn = 0; turn < 5; turn++) {
    const { page, tools } = await slowPage(hall)
    const timed = async (what, act, text) => {
      const start = performance.now()
      await act()
      // Looks in every frame: a locator's own wait looks only twice a second after a while.
      await page.waitForFunction((line) => document.body?.innerText.split('\n').includes(line), text)
      times[what].push(performance.now() - start)
    }
    await page.goto(url)
    await page.getByLabel('手机号码').fill('13800000001')
    await page.waitForTimeout(4000) // somebody types
    await page.getByLabel('密码', { exact: true }).fill('demo1234')
    const enter = page.getByRole('button', { name: '登录', exact: true })
    await timed('from the login to the grid', () => enter.click(), '预约收货')
    await tools.send('Network.clearBrowserCache')
    await timed('a first start with a session', () => page.reload({ waitUntil: 'commit' }), '预约收货')
    const open = () => page.evaluate(() => void (location.hash = '/pages/categoryManagement/patternAdd'))
    await page.waitForTimeout(1000) // somebody looks for its tile
    await timed('a first form of many parts, a second later', open, '新增设计款式')
    await page.context().close()
  }
  for (const [what, all] of Object.entries(times)) print(`150 kB/s: ${what}`, all.sort((a, b) => a - b)[2], 'ms')
}
await inTheHall()

const gallery = await galleryApp()
const { page } = await slowPage()
await login(page, gallery)
for (const file of readdirSync(new URL('bench', import.meta.url))) {
  const { measure } = await import(`./bench/${file}`)
  for (const [name, figure] of Object.entries(await measure(page, gallery))) print(name, figure, '')
}
await browser.close()
process.exit()
