import { downloadFile } from '@/platform/files'
import { showLoading, toast, toastSuccess } from './messages'
import { preview } from './preview'

const isPicture = (name: string) => /\.(png|jpe?g|bmp|gif|webp|svg)$/i.test(name)

/** Shows a stored picture; any other file is saved on the phone. */
export async function openFile({ name, url }: { name?: string; url: string }) {
  const fileName = name || url.split('/').at(-1)!
  if (isPicture(fileName)) return preview([url])
  const saved = await downloadFile(url, fileName).finally(showLoading())
  if (saved) toastSuccess('下载成功')
  else toast('下载失败')
}
