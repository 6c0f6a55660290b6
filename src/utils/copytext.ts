/*
 * Copies a text and reports success or failure in a toast; an empty text does nothing.
 */
import { copyToClipboard } from '@/platform/clipboard'
import { toast } from './messages'

export async function copytext(text: string) {
  if (text) toast((await copyToClipboard(text)) ? '已复制' : '复制失败，请长按文字复制')
}
