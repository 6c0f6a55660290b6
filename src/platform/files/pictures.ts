/** Writes a picture anew as JPEG, as wide and as high as it is. The quality is told in percent. */
export async function writeJpeg(picture: Blob, quality: number) {
  const address = URL.createObjectURL(picture)
  try {
    const image = new Image()
    image.src = address
    await image.decode()
    const canvas = document.createElement('canvas')
    canvas.width = image.naturalWidth
    canvas.height = image.naturalHeight
    const paper = canvas.getContext('2d')!
    paper.fillStyle = '#fff' // what was transparent would turn black
    paper.fillRect(0, 0, canvas.width, canvas.height)
    paper.drawImage(image, 0, 0)
    const written = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality / 100))
    if (!written) throw new Error('the picture is too large for this phone')
    return written
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Old browsers would lose which way the camera was held. */
export const keepsOrientation = CSS.supports('image-orientation', 'from-image')

/** Whether the phone can show it; nobody else could, either. */
export async function canShow(picture: Blob) {
  const image = new Image()
  const isShown = new Promise<boolean>((resolve) => {
    image.onload = () => resolve(true)
    image.onerror = () => resolve(false)
  })
  image.src = URL.createObjectURL(picture)
  return isShown.finally(() => URL.revokeObjectURL(image.src))
}

/** A small copy to look at: a phone can't hold many large pictures at once. Rejects what it can't show. */
export async function smallCopy(picture: Blob, width = 200) {
  const small = await createImageBitmap(picture, { resizeWidth: width })
  const canvas = Object.assign(document.createElement('canvas'), { width: small.width, height: small.height })
  canvas.getContext('2d')!.drawImage(small, 0, 0)
  small.close()
  return canvas.toDataURL('image/jpeg', 0.8)
}
