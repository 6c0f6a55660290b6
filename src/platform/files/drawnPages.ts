// Draws a part of the page into pictures, as it stands there: the browser draws it anew, many times as sharp.
import { dataAddress } from './files'

const scale = 4

/** Inside of a picture nothing is loaded. */
const fetched = async (address: string) => dataAddress(await (await fetch(address)).blob())

async function copyWithPictures(region: HTMLElement) {
  const copy = region.cloneNode(true) as HTMLElement
  await Promise.all(
    [...copy.querySelectorAll('img')].map(async (image) => {
      if (!image.src.startsWith('data:')) image.src = await fetched(image.src).catch(() => '')
    }),
  )
  return copy
}

const rules = () =>
  [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules].map(({ cssText }) => cssText)).join('\n')

/** Where each page begins, and the end: as on any printer, what has `break-inside: avoid` stays whole where it can. */
function cutsIn(region: HTMLElement, pageHeight: number) {
  const { top: start } = region.getBoundingClientRect()
  const whole = [...region.querySelectorAll('*')]
    .filter((part) => getComputedStyle(part).breakInside === 'avoid')
    .map((part) => part.getBoundingClientRect())
    .map(({ top, bottom }) => ({ top: top - start, bottom: bottom - start }))
  const cuts = [0]
  while (cuts.at(-1)! < region.offsetHeight) {
    const from = cuts.at(-1)!
    const end = from + pageHeight
    const broken = whole.filter(({ top, bottom }) => top > from && top < end && bottom > end)
    cuts.push(Math.min(end, region.offsetHeight, ...broken.map(({ top }) => top)))
  }
  return cuts
}

/**
 * Cuts it into pages from the top down; `ratio` is the height of a page by its width. Each page is drawn by itself: all
 * at once would be too large for a phone.
 */
export async function drawPages(region: HTMLElement, ratio: number) {
  const { offsetWidth: width, offsetHeight: height } = region
  const cuts = cutsIn(region, Math.floor(width * scale * ratio) / scale)
  const body = document.createElement('body')
  body.style.cssText = `${document.documentElement.style.cssText};margin:0;background:#fff` // with the chosen theme
  const style = Object.assign(document.createElement('style'), { textContent: rules() })
  body.append(style, await copyWithPictures(region))
  const content = new XMLSerializer().serializeToString(body)

  const pages = []
  for (const [place, end] of cuts.slice(1).entries()) {
    const top = cuts[place]
    const size = { width: width * scale, height: Math.round((end - top) * scale) }
    const image = new Image()
    image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}"` +
        ` viewBox="0 ${top} ${width} ${end - top}">` +
        `<foreignObject width="${width}" height="${height}">${content}</foreignObject></svg>`,
    )}`
    await image.decode()
    pages.push(await jpegOf(image, size))
  }
  return pages
}

async function jpegOf(image: HTMLImageElement, size: { width: number; height: number }) {
  const canvas = Object.assign(document.createElement('canvas'), size)
  const paper = canvas.getContext('2d')!
  paper.fillStyle = '#fff'
  paper.fillRect(0, 0, size.width, size.height)
  paper.drawImage(image, 0, 0, size.width, size.height)
  const written = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 1))
  if (!written) throw new Error('the page is too large for this phone')
  return { jpeg: new Uint8Array(await new Response(written).arrayBuffer()), ...size }
}
