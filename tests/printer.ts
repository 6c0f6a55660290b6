// A Bluetooth label printer in reach of the app that is tested.
import { afterEach, expect, vi } from 'vitest'
import { page } from 'vitest/browser'
import { readCode } from '@/platform/camera'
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

/** What a scanner makes of a label. */
export async function scanned(picture: string) {
  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(picture)}`
  await image.decode()
  const canvas = new OffscreenCanvas(800, 800)
  const context = canvas.getContext('2d')!
  context.fillStyle = 'white'
  context.fillRect(0, 0, 800, 800)
  context.drawImage(image, 0, 0)
  return readCode(await canvas.convertToBlob())
}

/** Prints what `start` sends, and answers what a scanner reads from the labels. */
export async function printed(start: () => Promise<unknown>) {
  const before = printedLabels.all().length
  const known = await navigator.bluetooth.getDevices()
  hurry()
  await start()
  if (known.length) await page.getByRole('button', { name: '标签打印机' }).click()
  await expect.element(page.getByText('已全部打印')).toBeVisible()
  await page.getByRole('button', { name: '停止' }).click()
  vi.useRealTimers()
  const labels = printedLabels.all().reverse().slice(before)
  return Promise.all(labels.map(({ picture }) => scanned(picture)))
}
