// Reads QR and bar codes with the phone's camera.
import type { BarcodeDetector } from 'barcode-detector/ponyfill'
import decoder from 'zxing-wasm/reader/zxing_reader.wasm?url' // comes with barcode-detector

let detector: Promise<BarcodeDetector> | undefined

/** The browser's own detector, or one that is fetched when it is first needed. */
async function loadDetector() {
  const { BarcodeDetector: Own } = globalThis as { BarcodeDetector?: typeof BarcodeDetector }
  const known = await Own?.getSupportedFormats().catch(() => undefined)
  if (Own && known?.includes('qr_code')) return new Own()
  const zxing = await import('barcode-detector/ponyfill')
  await zxing.prepareZXingModule({ overrides: { locateFile: () => decoder }, fireImmediately: true })
  return new zxing.BarcodeDetector({ formats: ['qr_code', 'code_128', 'code_39', 'ean_13', 'ean_8'] })
}

/** The text of a code in a picture, if there is one. */
export async function readCode(picture: Blob | HTMLVideoElement) {
  detector ??= loadDetector().catch((reason) => {
    detector = undefined // the next scan tries to fetch it again
    throw reason
  })
  return (await (await detector).detect(picture))[0]?.rawValue
}

/** Why there is no picture from the camera: its user has forbidden it, or there is none. */
export type CameraProblem = 'refused' | 'missing'

async function openCamera() {
  try {
    return await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment', width: { ideal: 1280 } } })
  } catch (reason) {
    throw ((reason as Error).name === 'NotAllowedError' ? 'refused' : 'missing') satisfies CameraProblem
  }
}

/** Shows what the camera sees until there is a code in it. */
export async function watchForCode(screen: HTMLVideoElement, { signal }: AbortController) {
  const stream = await openCamera()
  try {
    screen.srcObject = stream
    await screen.play()
    while (!signal.aborted) {
      const text = await readCode(screen)
      if (text) return text
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
  } finally {
    stream.getTracks().forEach((track) => track.stop())
  }
}
