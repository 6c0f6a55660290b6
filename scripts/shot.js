// npm run shot -- PAGE [--as LOGIN] [--size 360x640] [--to FILE]: a picture of a page.
import { parseArgs } from 'node:util'
import { login, openBrowser, runningApp } from './browser.js'

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: { as: { type: 'string' }, size: { type: 'string', default: '390x844' }, to: { type: 'string' } },
})
const path = positionals[0] ?? 'pages/application/index'
const file = values.to ?? `shots/${path.replace(/\W+/g, '-')}.png`
const [width, height] = values.size.split('x').map(Number)

const url = await runningApp()
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: 2, locale: 'zh-CN' })
await page.routeWebSocket(/[?&]token=/, () => {}) // what others edit meanwhile does not reload the page
page.on('pageerror', (error) => console.error(error.message))
page.on('console', (line) => line.type() === 'error' && console.error(line.text()))
if (path === 'pages/public/login') await page.goto(url)
else {
  await login(page, url, values.as)
  await page.evaluate((address) => (location.hash = address), `/${path}`)
}
await page.waitForTimeout(2500) // messages go, lists come
await page.screenshot({ path: file })
await browser.close()
console.log(file)
process.exit()
