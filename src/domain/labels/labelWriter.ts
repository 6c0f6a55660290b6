// Writes labels from top to bottom. What would run over the edge goes on in the next line, and a label that gets too
// long is written smaller.
import { jpPrinter, type LabelJob, type Measure } from './jpPrinter'

/** In millimetres. */
export interface LabelSize {
  width: Measure
  height: Measure
}

/** Paper, and where labels begin on it: in dots. */
export interface LabelPaper extends LabelSize {
  left: Measure
  top: Measure
}

export const usualPaper: LabelPaper = { left: 20, top: 20, width: 40, height: 82 }

const dotsPerMm = 8

const narrow = {
  font: 'TSS24.BF2',
  /** The dots of a Chinese character; others take half of them. */
  character: 24,
  scale: 1,
  step: 30,
  level: 'L',
  mode: 'A',
  cell: 8,
  codeHeight: 220,
  rule: 300,
  /** So many lines a text may take. */
  lines: Infinity,
} as const
const wide = {
  ...narrow,
  font: 'TSS16.BF2',
  character: 48,
  scale: 3,
  step: 52,
  level: 'H',
  mode: 'M',
  cell: 10,
  codeHeight: 260,
  rule: 600,
} as const
const smallWide = { ...wide, character: 32, scale: 2, step: 36, cell: 8, codeHeight: 0 } as const
const small = { ...narrow, font: 'TSS16.BF2', character: 16, step: 20, cell: 6, codeHeight: 0 } as const
const smallest = { ...small, cell: 4, lines: 1 } as const

type Form = typeof narrow | typeof wide | typeof smallWide | typeof small | typeof smallest

/** How many bytes a QR code of 21, 25, 29 … cells a side holds. */
const capacities = { L: [17, 32, 53, 78, 106, 134, 154, 192], H: [7, 14, 24, 34, 44, 58, 64, 84, 98, 119, 137, 155] }

function cellsOf(text: string, level: 'L' | 'H') {
  const { length } = new TextEncoder().encode(text)
  const place = capacities[level].findIndex((most) => length <= most)
  return 21 + 4 * (place < 0 ? capacities[level].length : place)
}

const widthOf = (character: string, form: Form) => (character < '\x80' ? form.character / 2 : form.character)

/** The lines of a text, each with at most so many characters, within so many dots. */
function linesOf(text: string, length: number, room: number, form: Form) {
  const lines = ['']
  let used = 0
  let count = 0
  for (const character of text) {
    const width = widthOf(character, form)
    if (count && (count >= length || used + width > room)) {
      lines.push('')
      used = count = 0
    }
    lines[lines.length - 1] += character
    used += width
    count++
  }
  return lines.slice(0, form.lines)
}

function writerOf(form: Form, size: LabelSize, left: number, top: number) {
  const width = Number(size.width) * dotsPerMm || Infinity // nothing typed yet
  const height = Number(size.height) * dotsPerMm || Infinity
  const commands: ((job: LabelJob) => void)[] = []
  let y = top
  let bottom = 0
  /** Where lines end at the right. */
  let edge = width

  /** Answers where the lines end. */
  function column(text: string, x: number, room: number, length = Infinity) {
    const lines = linesOf(text, length, room, form)
    lines.forEach((line, place) => {
      const at = y + place * form.step
      commands.push((job) => job.setText(x, at, form.font, form.scale, form.scale, line))
      bottom = Math.max(bottom, at + form.character)
    })
    return y + lines.length * form.step
  }

  const label = {
    isWide: Number(size.width) > 60,
    /** Moves on without writing. */
    skip: (dots: number) => void (y += dots),
    line(text: string, { indent = 0, length }: { indent?: number; length?: number } = {}) {
      y = column(text, left + indent, edge - left - indent, length)
    },
    /** In the middle of the paper, where it has room for the text. */
    centred(text: string) {
      const free = width - Array.from(text).reduce((sum, character) => sum + widthOf(character, form), 0)
      label.line(text, { indent: Number.isFinite(free) ? Math.max(Math.floor(free / 2) - left, 0) : 0 })
    },
    /** One text, or two side by side. */
    row([first, second]: readonly string[], apart = 150) {
      if (second === undefined) return label.line(first)
      const end = column(first, left, apart)
      y = Math.max(end, column(second, left + apart, width - left - apart))
    },
    /** A caption and its value, with so many characters in a line. */
    field(caption: string, value: string | number | null = '', length?: number) {
      label.line(`${caption}:${value ?? ''}`, { length })
    },
    /** A thin line below what has been written. */
    rule() {
      const at = y - 2
      commands.push((job) => job.setBar(left, at, Math.min(form.rule, width - left), 1))
      y += 2
    },
    /** `usual`: its measures where there is room. What runs into a code makes it unreadable. */
    code(content: string, { indent = 10, ...usual }: { indent?: number; cell?: number; codeHeight?: number } = {}) {
      const at = y
      const x = left + indent
      const { cell: most, codeHeight } = form === narrow ? { ...narrow, ...usual } : form
      const cells = cellsOf(content, form.level)
      const cell = Math.max(1, Math.min(most, Math.floor((width - x) / cells)))
      commands.push((job) => job.setQR(x, at, form.level, cell, form.mode, content))
      bottom = Math.max(bottom, y + cells * cell)
      y += Math.max(codeHeight, (cells + 1) * cell)
    },
    /** What `write` writes stands at the left of the code, which begins so far from the left. */
    beside(content: string, indent: number, write: () => void) {
      const start = y
      label.code(content, { indent, cell: 6, codeHeight: 0 })
      const end = y
      ;[y, edge] = [start, left + indent - 4]
      write()
      ;[y, edge] = [Math.max(y, end), width]
    },
    /** A frame around what `write` writes. */
    framed(write: () => void) {
      const start = y
      y += 10
      write()
      const end = (y += 4)
      bottom = Math.max(bottom, end)
      commands.push((job) => job.setBox(left, start, width - 10, end, 2))
      y += 10
    },
  }
  return { label, commands, fits: () => bottom <= height }
}

export type LabelWriter = ReturnType<typeof writerOf>['label']
export type DrawLabel = (label: LabelWriter) => void

/** The code stays where it is on the paper: the margins move only what is written below it. */
export function codeInPlace(
  label: LabelWriter,
  content: string,
  { left, top }: Pick<LabelPaper, 'left' | 'top'>,
  { x = 3, cell = 12, codeHeight = 280 } = {},
) {
  const lowered = Number(top) - 20
  label.skip(-lowered)
  label.code(content, { indent: x - Number(left), cell, codeHeight })
  label.skip(lowered)
}

interface Layout {
  /** Where the labels begin, in dots. */
  left?: Measure
  top?: Measure
  /** Small type on wide paper, or larger type on narrow one. */
  plain?: boolean
  large?: boolean
}

/** Over 60 mm in larger type, where nothing else is said. */
export function labelJob(
  size: LabelSize,
  labels: DrawLabel[],
  { left = 10, top = 20, plain = false, large = false }: Layout = {},
) {
  const isWide = Number(size.width) > 60 && !plain
  const forms = large
    ? [smallWide, small, smallest]
    : isWide
      ? [wide, smallWide, small, smallest]
      : [narrow, small, smallest]
  const job = jpPrinter.createNew()
  job.init()
  if (Number(size.width) && Number(size.height)) job.setSize(size.width, size.height) // else the printer's own
  for (const draw of labels) {
    let written!: ReturnType<typeof writerOf>
    for (const form of forms) {
      written = writerOf(form, size, Number(left), Number(top))
      draw(written.label)
      if (written.fits()) break
    }
    job.setCls()
    written.commands.forEach((write) => write(job))
    job.setPagePrint()
  }
  return job
}
