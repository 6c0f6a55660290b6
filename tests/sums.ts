import type { Reporter, TestModule } from 'vitest/node'

/** Tells the script that started the tests how many there were, and which passed only when they were tried again. */
export default class Sums implements Reporter {
  /** When that script is broken off, the tests end, too. */
  onInit() {
    process.on('disconnect', () => process.exit())
    process.channel?.unref()
  }

  onTestRunEnd(modules: readonly TestModule[], errors: readonly unknown[]) {
    const tests = modules.flatMap((each) => [...each.children.allTests()])
    const count = (state: string) => tests.filter((test) => test.result().state === state).length
    const broken = modules.filter((each) => each.errors().length).length
    process.send?.({
      passed: count('passed'),
      failed: count('failed') + broken + errors.length,
      skipped: count('skipped'),
      second: tests
        .filter((test) => test.diagnostic()?.flaky)
        .map((test) => `${test.module.relativeModuleId} > ${test.fullName}`),
    })
  }
}
