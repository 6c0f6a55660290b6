// Writes label jobs in the printers' command language, TSPL.
// Positions and lengths are in the printer's dots, 8 to a millimetre.
import { toGbk } from './gbk'

/** What a user has typed comes as text. */
export type Measure = number | string

const dots = (...measures: Measure[]) => measures.map((each) => Math.round(Number(each)) || 0).join(',')

// A quote or a line break of a label's own text would end the command that prints it.
const plain = (text: string) => text.replace(/\p{Cc}+/gu, ' ')
const quoted = (text: string) => `"${plain(text).replace(/"/g, '\\["]')}"`
const toUtf8 = (text: string) => [...new TextEncoder().encode(text)]

export class LabelJob {
  /** What comes before the first label, then each label; and what they say. */
  constructor(
    private parts: number[][] = [[]],
    private texts: string[] = [],
  ) {}

  private add(command: string, content: number[] = []) {
    this.parts.at(-1)!.push(...toGbk(command), ...content, 0x0d, 0x0a)
  }

  /** Ends the command that a broken-off job may have left open. */
  init() {
    this.add('')
  }

  /** In millimetres. */
  setSize(width: Measure, height: Measure) {
    this.add(`SIZE ${Number(width) || 0} mm,${Number(height) || 0} mm`)
  }

  setCls() {
    this.parts.push([])
    this.texts.push('')
    this.add('CLS')
  }

  /**
   * Scanners read codes as UTF-8, while the printer's fonts know only GBK. In mode "M" the printer has to be told that
   * bytes follow, and how many; in mode "A" it would take some Chinese ones for Japanese characters.
   */
  setQR(x: Measure, y: Measure, level: 'L' | 'M' | 'Q' | 'H', cellWidth: number, mode: 'A' | 'M', text: string) {
    const content = plain(text)
    const { length } = toUtf8(content)
    const inBytes = mode === 'M' || length > content.length
    const type = inBytes ? `B${String(length).padStart(4, '0')}` : ''
    const command = `QRCODE ${dots(x, y)},${level},${cellWidth},${inBytes ? 'M' : 'A'},0,`
    this.texts[this.labels - 1] += text
    this.add(command, toUtf8(quoted(type + content)))
  }

  setText(x: Measure, y: Measure, font: string, xScale: number, yScale: number, text = '') {
    this.texts[this.labels - 1] += text
    this.add(`TEXT ${dots(x, y)},"${font}",0,${xScale},${yScale},${quoted(text)}`)
  }

  setBar(x: Measure, y: Measure, width: Measure, height: Measure) {
    this.add(`BAR ${dots(x, y, width, height)}`)
  }

  setBox(x: Measure, y: Measure, xEnd: Measure, yEnd: Measure, thickness: Measure) {
    this.add(`BOX ${dots(x, y, xEnd, yEnd, thickness)}`)
  }

  setPagePrint() {
    this.add('PRINT 1')
  }

  getData() {
    return this.parts.flat()
  }

  get labels() {
    return this.parts.length - 1
  }

  /** Whether both print the same labels, be it on other paper. */
  says(other: LabelJob) {
    return this.texts.join('\n') === other.texts.join('\n')
  }

  /** How many labels are whole within its first bytes. */
  labelsIn(taken: number) {
    let end = 0
    return this.parts.filter((part) => (end += part.length) <= taken).length - 1
  }

  /** The same job without its first labels. */
  from(place: number) {
    const [start, ...labels] = this.parts
    return new LabelJob([start, ...labels.slice(place)], this.texts.slice(place))
  }
}

export const jpPrinter = { createNew: () => new LabelJob() }
