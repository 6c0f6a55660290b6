// The built or running client in a browser, for pictures and measurements.
import { spawn } from 'node:child_process'
import { chromium } from 'playwright'
import { buildIfStale } from './build.js'
import { machineBrowser } from './install.js'

export const answers = (url) =>
  fetch(url).then(
    ({ ok }) => ok,
    () => false,
  )

/** The address of the client: one that is being worked on, else the built one, started for as long as this script runs. */
export async function runningApp({ built = false } = {}) {
  const dev = 'http://localhost:5173/'
  if (!built && (await answers(dev))) return dev
  buildIfStale()
  const port = 20_000 + (process.pid % 10_000)
  const app = spawn('node', ['dist-backend/serve.js'], { env: { ...process.env, PORT: port } })
  process.on('exit', () => app.kill())
  const url = `http://localhost:${port}/`
  while (!(await answers(url))) await new Promise((resolve) => setTimeout(resolve, 100))
  return url
}

export const openBrowser = () => chromium.launch({ executablePath: machineBrowser() })

export async function login(page, url, loginName = '13800000001') {
  await page.goto(url)
  await page.getByLabel('手机号码').fill(loginName)
  await page.getByLabel('密码', { exact: true }).fill('demo1234')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL(/application\/index/)
}
