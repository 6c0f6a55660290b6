// Draws labels from the commands that a label printer gets.
import { encode } from 'uqr'

export interface DrawnLabel {
  /** An SVG. */
  picture: string
  /** What a scanner reads from it. */
  codes: string[]
  /** Its lines of text. */
  texts: string[]
  /** What codes and texts cover, in dots, in the order in which they are printed. */
  boxes: Box[]
  width: number
  height: number
}

interface Box {
  isCode: boolean
  left: number
  top: number
  right: number
  bottom: number
}

const dotsPerMm = 8
const fontSizes: Record<string, number> = { 'TSS24.BF2': 24, 'TSS16.BF2': 16 }

const escaped = (text: string) => text.replace(/[&<>"]/g, (mark) => `&#${mark.charCodeAt(0)};`)

const latin = (bytes: number[]) => String.fromCharCode(...bytes)
const bytesOf = (latinText: string) => Uint8Array.from(latinText, (character) => character.charCodeAt(0))
const gbk = new TextDecoder('gbk')
const utf8 = new TextDecoder()

/** The arguments of a command, a character for each byte; inside quotes a quote is written \["]. */
const readArguments = (text: string) =>
  [...text.matchAll(/"((?:\\\["\]|[^"])*)"|[^,\s]+/g)].map(
    ([whole, quoted]) => quoted?.replaceAll('\\["]', '"') ?? whole,
  )

/** Takes a job in whatever pieces, and answers the labels that come out. */
export function labelPrinter() {
  let line: number[] = []
  let width = 40 * dotsPerMm
  let height = 82 * dotsPerMm
  let shapes: string[] = []
  let codes: string[] = []
  let texts: string[] = []
  let boxes: Box[] = []

  function cover(isCode: boolean, x: string, y: string, wide: number, high: number) {
    const [left, top] = [Number(x), Number(y)]
    boxes.push({ isCode, left, top, right: left + wide, bottom: top + high })
  }

  const commands: Record<string, (...given: string[]) => DrawnLabel | void> = {
    SIZE(wide, _mm, high) {
      ;[width, height] = [Number(wide) * dotsPerMm, Number(high) * dotsPerMm]
    },
    CLS() {
      ;[shapes, codes, texts, boxes] = [[], [], [], []]
    },
    QRCODE(x, y, ecc, cell, mode, _rotation, content) {
      const bytes = bytesOf(mode === 'M' ? content.slice(5, 5 + Number(content.slice(1, 5))) : content)
      const { data } = encode([...bytes], { ecc: ecc as 'L', boostEcc: false, border: 0 })
      const cells = data.flatMap((row, down) => row.map((black, right) => (black ? `M${right} ${down}h1v1h-1z` : '')))
      shapes.push(`<path transform="translate(${x} ${y}) scale(${cell})" d="${cells.join('')}"/>`)
      cover(true, x, y, data.length * Number(cell), data.length * Number(cell))
      codes.push(utf8.decode(bytes))
    },
    TEXT(x, y, font, _rotation, xScale, _yScale, content) {
      const text = gbk.decode(bytesOf(content))
      const size = fontSizes[font] * Number(xScale)
      const length = Array.from(text).reduce((sum, character) => sum + (character < '\x80' ? size / 2 : size), 0)
      shapes.push(
        `<text x="${x}" y="${Number(y) + size * 0.86}" font-size="${size}" textLength="${length}" lengthAdjust="spacingAndGlyphs" xml:space="preserve">${escaped(text)}</text>`,
      )
      cover(false, x, y, length, size)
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
      return { picture: `${head}${shapes.join('')}</svg>`, codes, texts, boxes, width, height }
    },
  }

  function run(command: string) {
    const [name] = command.split(' ', 1)
    try {
      return commands[name]?.(...readArguments(command.slice(name.length)))
    } catch {
      return // half a command, of a job that broke off: printers skip it
    }
  }

  return (bytes: Iterable<number>) => {
    const printed: DrawnLabel[] = []
    for (const byte of bytes) {
      line.push(byte)
      if (byte !== 0x0a) continue
      const label = run(latin(line).trimEnd())
      if (label) printed.push(label)
      line = []
    }
    return printed
  }
}
