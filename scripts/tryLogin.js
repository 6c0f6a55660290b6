// Sees in a browser that a login reaches the function grid of a running client.
import { answers, login, openBrowser } from './browser.js'

const url = process.argv[2]
while (!(await answers(url))) await new Promise((resolve) => setTimeout(resolve, 200))
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width: 390, height: 844 } })
await login(page, url)
await page.getByText('预约收货', { exact: true }).waitFor()
await browser.close()
console.log('a login reaches the functions')
