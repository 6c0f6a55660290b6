// The built or running client in a browser, for pictures and measurements.
import { execSync, fork } from 'node:child_process'
import { resolve } from 'node:path'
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
  return serve('.')
}

/** The client as it is built, but with the gallery. */
export function galleryApp() {
  buildIfStale()
  execSync('npx vite build --mode bench --logLevel warn --outDir dist-bench/dist', { stdio: 'inherit' })
  return serve('dist-bench')
}

/** One field on an empty page, with the libraries that the login page needs. */
export function emptyApp() {
  execSync('npx vite build scripts/empty --logLevel warn', { stdio: 'inherit' })
  return serve('dist-bench/empty')
}

let port = 20_000 + (process.pid % 10_000)

/** Serves the `dist` of a folder for as long as this script runs. */
async function serve(folder) {
  fork(resolve('dist-backend/serve.js'), { cwd: folder, env: { ...process.env, PORT: ++port }, silent: true })
  const url = `http://localhost:${port}/`
  while (!(await answers(url))) await new Promise((done) => setTimeout(done, 100))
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
