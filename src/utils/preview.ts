import { showImagePreview } from 'vant/es'
import 'vant/es/image-preview/style'
import { shownPage } from '@/platform/pages/navigation'

/** Shows pictures over the whole screen, until a tap or the back key. */
export function preview(pictures: string[], startPosition = 0) {
  const uncover = shownPage.value!.cover(() => shown!.close())
  const shown = showImagePreview({ images: pictures, startPosition, closeOnPopstate: false, onClose: uncover })
}

/** The address of a picture as wide as asked for. Only stored pictures go through the picture service. */
export const smallPicture = (address: string, width: string | number) =>
  /^(data|blob):/.test(address) ? address : `${address}?x-oss-process=image/resize,w_${width}`
