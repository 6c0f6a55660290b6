import { keepsOrientation, writeJpeg } from '@/platform/files/pictures'
import { toast } from './messages'

const mb = 1024 * 1024

/** Makes a picture of at least `limit` MB smaller before it is uploaded. What can't be made smaller goes as it was picked. */
export async function compressImage(picture: File, limit = 1) {
  const { size, type, name } = picture
  if (size < limit * mb || !keepsOrientation) return picture
  const isJpeg = type === 'image/jpeg'
  const quality = !isJpeg ? 90 : size > 10 * mb ? 20 : size > 2 * mb && size < 10 * mb ? 50 : 80
  if ((size * quality) / 200 >= 5 * mb) {
    toast('图片大小超过限制')
    return picture
  }
  try {
    const smaller = await writeJpeg(picture, quality)
    return new File([smaller], isJpeg ? name : `${name.split('.')[0]}.jpg`, { type: 'image/jpeg' })
  } catch {
    toast('压缩失败')
    return picture
  }
}
