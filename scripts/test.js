// npm test: checks types, style and rules, then runs every test. Names of test files run those only.
import { spawnSync } from 'node:child_process'
import { installBrowser, installPackages } from './install.js'

installPackages()
await installBrowser()

const run = (command, ...more) => spawnSync('npx', [...command.split(' '), ...more], { stdio: 'inherit' }).status === 0

const checks = ['vue-tsc --noEmit', 'oxlint', 'prettier --check --log-level warn .']
process.env.FAILED_CHECKS = String(checks.filter((check) => !run(check)).length) // counted in the closing line
const tested = run('vitest run', ...process.argv.slice(2))
process.exitCode = tested && process.env.FAILED_CHECKS === '0' ? 0 : 1
