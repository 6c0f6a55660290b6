import { createApp, type App } from 'vue'
import { handleAnyCode } from '@/api/scannedCodes'
import { shownPage } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { showLoading } from '@/utils/messages'

/** Reads a code with the camera and tells what it means. Rejects with nothing when the user gives up. */
export const scanCode = async () => handleAnyCode(await scanText())

/** Reads a code with the camera, over the shown page, and answers its text. */
export async function scanText() {
  const page = shownPage.value!
  const done = showLoading()
  const { default: CameraView } = await import('./cameraView.vue').finally(done)
  if (shownPage.value !== page) return Promise.reject() // he has left meanwhile
  const place = document.body.appendChild(document.createElement('div'))
  let view: App
  try {
    return await new Promise<string>((resolve, reject) => {
      view = createApp(CameraView, { onRead: resolve, onCancel: () => reject() })
      view.config.errorHandler = reject
      view.provide(currentPage, page).mount(place)
    })
  } finally {
    view!.unmount()
    place.remove()
  }
}
