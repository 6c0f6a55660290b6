// Writes a PDF whose pages are pictures.

interface PdfPicture {
  jpeg: Uint8Array<ArrayBuffer>
  /** In pixels. */
  width: number
  height: number
}

const points = (millimetres: number) => ((millimetres * 72) / 25.4).toFixed(2)

/** Each picture is as wide as its page and begins at the top. Sizes are in millimetres. */
export function pdfOf(pictures: PdfPicture[], paper: { width: number; height: number }) {
  const parts: BlobPart[] = []
  const places: number[] = []
  let length = 0

  const add = (...added: (string | Uint8Array<ArrayBuffer>)[]) =>
    added.forEach((each) => {
      parts.push(each)
      length += each.length // all texts are plain ASCII
    })
  const object = (...content: Parameters<typeof add>) => {
    places.push(length)
    add(`${places.length} 0 obj\n`, ...content, '\nendobj\n')
  }
  const stream = (fields: string, content: string | Uint8Array<ArrayBuffer>) =>
    object(`<<${fields}/Length ${content.length}>>\nstream\n`, content, '\nendstream')

  add('%PDF-1.4\n')
  object('<</Type/Catalog/Pages 2 0 R>>')
  object(
    `<</Type/Pages/Count ${pictures.length}/Kids[${pictures.map((_, place) => `${3 + place * 3} 0 R`).join(' ')}]>>`,
  )
  for (const { jpeg, width, height } of pictures) {
    const own = places.length + 1
    const shownHeight = Math.min(paper.height, (paper.width * height) / width)
    const box = `[0 0 ${points(paper.width)} ${points(paper.height)}]`
    object(
      `<</Type/Page/Parent 2 0 R/MediaBox${box}/Contents ${own + 1} 0 R/Resources<</XObject<</P ${own + 2} 0 R>>>>>>`,
    )
    stream('', `${points(paper.width)} 0 0 ${points(shownHeight)} 0 ${points(paper.height - shownHeight)} cm /P Do`)
    stream(
      `/Type/XObject/Subtype/Image/Width ${width}/Height ${height}/ColorSpace/DeviceRGB/BitsPerComponent 8/Filter/DCTDecode`,
      jpeg,
    )
  }
  const start = length
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('')
  const size = places.length + 1
  add(`xref\n0 ${size}\n0000000000 65535 f \n${table}trailer\n<</Size ${size}/Root 1 0 R>>\nstartxref\n${start}\n%%EOF`)
  return new Blob(parts, { type: 'application/pdf' })
}
