// npm run shot -- PAGE [--with RECORDS] [--as LOGIN] [--size 360x640] [--to FILE] [--at ADDRESS]: a picture of a page.
// PAGE may carry a query ("pages/order/detail/index?id=1"); RECORDS is JSON ('{"row":{"id":1}}').
import { parseArgs } from 'node:util'
import { login, openBrowser, runningApp } from './browser.js'

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    with: { type: 'string', default: '{}' },
    size: { type: 'string', default: '390x844' },
    to: { type: 'string' },
    at: { type: 'string' }, // of the client, where another one runs beside it
  },
})
const path = positionals[0] ?? 'pages/application/index'
const file = values.to ?? `shots/${path.replace(/\W+/g, '-')}.png`
const [width, height] = values.size.split('x').map(Number)

const url = values.at ?? (await runningApp())
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: 2, locale: 'zh-CN' })
await page.routeWebSocket(/[?&]token=/, () => {}) // what others edit meanwhile does not reload the page
page.on('pageerror', (error) => console.error(error.message))
page.on('console', (line) => line.type() === 'error' && console.error(line.text()))
if (path === 'pages/public/login') await page.goto(url)
else {
  await login(page, url, values.as)
  // As a reload finds it: the records that a page is opened with lie in the browser's history.
  await page.evaluate(([address, records]) => history.pushState({ records }, '', `#/${address}`), [path, values.with])
  await page.reload()
}
await page.waitForTimeout(2500) // messages go, lists come
await page.screenshot({ path: file })
await browser.close()
console.log(`${file} shows ${url}`)
process.exit()
