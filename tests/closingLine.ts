import type { Reporter, TestModule } from 'vitest/node'

/** Ends the run with its sum in one plain line. */
export default class ClosingLine implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], errors: readonly unknown[]) {
    const tests = modules.flatMap((each) => [...each.children.allTests()])
    const count = (state: string) => tests.filter((test) => test.result().state === state).length
    const broken = modules.filter((each) => each.state() === 'failed' && !each.children.allTests().next().value).length
    const skipped = count('skipped')
    const failed = count('failed') + broken + errors.length + Number(process.env.FAILED_CHECKS ?? 0)
    // Behind what the other reporters still print.
    process.on('exit', () =>
      console.log(`${count('passed')} passed, ${failed} failed${skipped ? `, ${skipped} skipped` : ''}`),
    )
  }
}
