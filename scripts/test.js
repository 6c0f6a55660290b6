// npm test: runs every test, and beside them the checks of types, style and rules. Names of test files run those only.
import { spawn } from 'node:child_process'
import { installBrowser, installPackages } from './install.js'

// Has to come first: the tools spawned below are run out of node_modules, and the search for a
// browser may import a package from there.
installPackages()
await installBrowser()

const chosen = process.argv.slice(2)

/**
 * Resolves once the tool has ended and its streams are closed, also with a failing exit code, so
 * callers look at `ok`.
 */
const run = (tool, args, options) =>
  new Promise((done) => {
    const running = spawn(process.execPath, [`node_modules/${tool}`, ...args], options)
    let output = ''
    let sums
    for (const stream of [running.stdout, running.stderr]) stream?.on('data', (text) => (output += text))
    running.on('message', (message) => (sums = message))
    running.on('close', (code) => done({ ok: code === 0, output, sums }))
  })

/**
 * Not awaited here, so that the checks run meanwhile. The 'ipc' channel is what lets the child
 * send its sums as a message.
 */
const tests = run('vitest/vitest.mjs', ['run', ...chosen], { stdio: ['inherit', 'inherit', 'inherit', 'ipc'] })

/** What the checks of the whole project complain about. */
async function complaintsOfChecks() {
  // Goes before the checks, since the type check needs the page types that this writes.
  await import('./writeTypes.js')
  const checks = [
    ['vue-tsc/bin/vue-tsc.js', ['--noEmit']],
    ['oxlint/bin/oxlint', []],
    ['prettier/bin/prettier.cjs', ['--check', '--log-level', 'warn', '.']],
  ]
  return (await Promise.all(checks.map(([tool, args]) => run(tool, args)))).filter(({ ok }) => !ok)
}

const complaints = chosen.length ? [] : await complaintsOfChecks()
/**
 * A run that ends without sending sums counts as one failure.
 */
const { ok, sums = { passed: 0, failed: 1, skipped: 0, second: [] } } = await tests
complaints.forEach(({ output }) => console.log(output))
if (sums.second.length) console.log(`Passed only at the second try:\n${sums.second.join('\n')}`)
/**
 * A complaining check adds one, however much it prints: 2 failed tests and 1 check make 3.
 */
const failed = sums.failed + complaints.length
console.log(`${sums.passed} passed, ${failed} failed${sums.skipped ? `, ${sums.skipped} skipped` : ''}`)
process.exitCode = ok && !failed ? 0 : 1
