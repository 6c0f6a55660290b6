// Draws labels from the commands that a label printer gets.
import { encode } from 'uqr'

export interface DrawnLabel {
  /** An SVG. */
  picture: string
  /** What a scanner reads from it. */
  codes: string[]
  /** Its lines of text. */
  texts: string[]
}

const dotsPerMm = 8
const fontSizes: Record<string, number> = { 'TSS24.BF2': 24, 'TSS16.BF2': 16 }

const escaped = (text: string) => text.replace(/[&<>"]/g, (mark) => `&#${mark.charCodeAt(0)};`)

/** The arguments of a command; inside quotes a quote is written \["]. */
const readArguments = (text: string) =>
  [...text.matchAll(/"((?:\\\["\]|[^"])*)"|[^,\s]+/g)].map(
    ([whole, quoted]) => quoted?.replaceAll('\\["]', '"') ?? whole,
  )

/** Reads one command line after the other, and answers a label whenever one is printed. */
export function labelPrinter() {
  let width = 0
  let height = 0
  let shapes: string[] = []
  let codes: string[] = []
  let texts: string[] = []

  const commands: Record<string, (...given: string[]) => DrawnLabel | void> = {
    SIZE(wide, _mm, high) {
      ;[width, height] = [Number(wide) * dotsPerMm, Number(high) * dotsPerMm]
    },
    CLS() {
      ;[shapes, codes, texts] = [[], [], []]
    },
    QRCODE(x, y, ecc, cell, mode, _rotation, content) {
      const text = mode === 'M' ? content.slice(5) : content
      const { data } = encode(text, { ecc: ecc as 'L', boostEcc: false, border: 0 })
      const cells = data.flatMap((row, down) => row.map((black, right) => (black ? `M${right} ${down}h1v1h-1z` : '')))
      shapes.push(`<path transform="translate(${x} ${y}) scale(${cell})" d="${cells.join('')}"/>`)
      codes.push(text)
    },
    TEXT(x, y, font, _rotation, xScale, _yScale, text) {
      const size = fontSizes[font] * Number(xScale)
      const length = Array.from(text).reduce((sum, character) => sum + (character < '\x80' ? size / 2 : size), 0)
      shapes.push(
        `<text x="${x}" y="${Number(y) + size * 0.86}" font-size="${size}" textLength="${length}" lengthAdjust="spacingAndGlyphs" xml:space="preserve">${escaped(text)}</text>`,
      )
      texts.push(text)
    },
    BAR(x, y, wide, high) {
      shapes.push(`<rect x="${x}" y="${y}" width="${wide}" height="${high}"/>`)
    },
    BOX(x, y, xEnd, yEnd, thickness) {
      const [wide, high] = [Number(xEnd) - Number(x), Number(yEnd) - Number(y)]
      shapes.push(
        `<rect x="${x}" y="${y}" width="${wide}" height="${high}" fill="none" stroke="black" stroke-width="${thickness}"/>`,
      )
    },
    PRINT() {
      const head = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 0.6}">`
      return { picture: `${head}${shapes.join('')}</svg>`, codes, texts }
    },
  }

  return (line: string) => {
    const [name] = line.split(' ', 1)
    try {
      return commands[name]?.(...readArguments(line.slice(name.length)))
    } catch {
      return // half a command, of a job that broke off: printers skip it
    }
  }
}
