// Installs what a fresh checkout lacks.
import { execSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

const run = (command) => execSync(command, { stdio: 'inherit' })
const time = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)

export function installPackages() {
  if (time('node_modules/.package-lock.json') < time('package-lock.json')) run('npm ci')
}

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The machine's own browser, or nothing. */
export const machineBrowser = () =>
  process.env.CHROME_PATH ||
  execSync(`command -v ${names.join(' || command -v ')} || true`, { encoding: 'utf8', shell: '/bin/sh' }).trim() ||
  undefined

/** A browser for the tests: the machine's own, else the test tool's, else the system's package. */
export async function installBrowser() {
  if (machineBrowser()) return
  const { chromium } = await import('playwright')
  if (existsSync(chromium.executablePath())) return
  try {
    run('npx playwright install chromium')
  } catch {
    run('apt-get update && apt-get install -y chromium fonts-noto-cjk')
  }
}
