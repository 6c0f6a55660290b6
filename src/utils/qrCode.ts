import { renderSVG } from 'uqr'

/** A square picture of the text's QR code, to be shown by an `<img>`. */
export function createQrCodeImg(text: string, { size }: { size: number }) {
  const picture = renderSVG(text, { border: 2 }).replace('<svg ', `<svg width="${size}" height="${size}" `)
  return 'data:image/svg+xml;base64,' + btoa(picture)
}
