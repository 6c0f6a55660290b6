/*
 * Copies text and tells by toast whether it worked; empty text does nothing.
 */
import { copyToClipboard } from '@/platform/clipboard'
import { toast, toastSuccess } from '../messages'

export async function copytext(text: string) {
  if (!text) return
  if (await copyToClipboard(text)) toastSuccess('已复制')
  else toast('复制失败，请长按文字复制')
}
