import { downloadFile } from '@/platform/files/files'
import { showLoading, toast, toastSuccess } from './messages'
import { preview } from './preview'

interface Stored {
  name?: string
  url: string
}

export const isPicture = (name: string) => /\.(png|jpe?g|bmp|gif|webp|svg)$/i.test(name)

const fileName = ({ name, url }: Stored) => name || url.split('/').at(-1)!

/** Saves a stored file on the phone. */
export async function download(file: Stored) {
  const saved = await downloadFile(file.url, fileName(file)).finally(showLoading())
  if (saved) toastSuccess('下载成功')
  else toast('下载失败')
}

/** Shows a stored picture; any other file is saved on the phone. */
export const openFile = (file: Stored) => (isPicture(fileName(file)) ? preview([file.url]) : download(file))
