// A Bluetooth label printer in reach of the app that is tested.
import { afterEach, vi } from 'vitest'
import { bluetoothWith } from '../backend/bluetooth'
import { printedLabels, setMood, takePiece } from '../backend/labels'

Object.defineProperty(navigator, 'bluetooth', { value: bluetoothWith('标签打印机', takePiece) })

afterEach(() => {
  vi.useRealTimers()
  setMood('ready')
})

/** From here on nothing waits: printing is full of pauses. */
export function hurry() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.setTimerTickMode('nextTimerAsync')
}

/** The codes on the labels that have come out, the first one first. */
export const printedCodes = () =>
  printedLabels
    .all()
    .flatMap(({ codes }) => codes)
    .reverse()
