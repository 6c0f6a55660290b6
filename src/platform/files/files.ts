// Files that leave the client.

declare global {
  interface Window {
    /** Of the Android app around the client. It fails when the phone could not keep the file, or not show it. */
    saveFile?: (content: Blob, name: string, opens?: boolean) => Promise<void>
  }
}

/** Puts a file where the phone keeps its downloads. */
async function saveFile(content: Blob, name: string) {
  if (window.saveFile) return window.saveFile(content, name)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/** Saves what an `<img>` can show as a PNG file. */
export async function savePicture(source: string, name: string) {
  const picture = new Image()
  picture.src = source
  await picture.decode()
  const canvas = document.createElement('canvas')
  canvas.width = picture.naturalWidth
  canvas.height = picture.naturalHeight
  canvas.getContext('2d')!.drawImage(picture, 0, 0)
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
  if (!content) throw new Error('the picture can not be saved')
  await saveFile(content, name)
}

/** Fetches a file and saves it. False when it did not come, or could not be kept. */
export const downloadFile = (address: string, name: string) => keep(address, (content) => saveFile(content, name))

/** Shows a file in the phone's own viewer for its kind; a browser has a tab for it. False when it can't be shown. */
export async function viewFile(address: string, name: string) {
  const { saveFile: save } = window
  if (save) return keep(address, (content) => save(content, name, true))
  window.open(address, '_blank', 'noopener')
  return true
}

async function keep(address: string, save: (content: Blob) => Promise<void>) {
  const answer = await fetch(address).catch(() => undefined)
  if (answer?.status !== 200) return false
  return save(await answer.blob()).then(
    () => true,
    () => false,
  )
}

/** The file itself as an address: "data:…;base64,…". */
export const dataAddress = (content: Blob) =>
  new Promise<string>((resolve) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.readAsDataURL(content)
  })
