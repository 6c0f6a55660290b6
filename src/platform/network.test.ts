/*
 * Drives `postFile` with a stubbed request and fake timers: progress every 29 seconds keeps it
 * alive for 116 seconds, then 30 silent seconds abort it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'

test('a file may take its time as long as something moves', async () => {
  const { postFile } = await vi.importActual<typeof import('./network')>('./network')
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals())
  const upload = {} as { onprogress(event: object): void }
  const request = { upload, open() {}, send() {}, abort: () => request.onabort(), onabort: () => {} }
  vi.stubGlobal('XMLHttpRequest', function () {
    return request
  })
  const shown: number[] = []
  const sent = postFile('/file/upload', { method: 'POST' }, (percent) => shown.push(percent))
  // Attached before the clock moves, so the rejection finds a handler. It carries undefined
  // because `abort` calls `onabort` without an argument.
  const ended = expect(sent).rejects.toBeUndefined()
  for (const loaded of [1, 2, 3, 4]) {
    vi.advanceTimersByTime(29_000)
    upload.onprogress({ loaded, total: 4 })
  }
  // One of four parts gives 99 / 4 = 24.75, cut to 24.
  expect(shown).toEqual([24, 49, 74, 99])
  vi.advanceTimersByTime(30_000)
  await ended
})
