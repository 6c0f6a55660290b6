import type { LabelJob, Measure } from './jpPrinter'

const narrow = {
  font: 'TSS24.BF2',
  scale: 1,
  step: 30,
  level: 'L',
  cell: 8,
  mode: 'A',
  codeHeight: 220,
  rule: 300,
} as const
const wide = {
  font: 'TSS16.BF2',
  scale: 3,
  step: 52,
  level: 'H',
  cell: 10,
  mode: 'M',
  codeHeight: 260,
  rule: 600,
} as const

/** How many characters a QR code of 21, 25, 29 … cells a side holds. */
const capacities = { L: [17, 32, 53, 78], H: [7, 14, 24, 34, 44] }

/** Writes a label from top to bottom; over 60 mm in larger type. */
export function labelWriter(job: LabelJob, width: Measure, left: Measure = 10, top: Measure = 20) {
  const isWide = Number(width) > 60
  const form = isWide ? wide : narrow
  const x = Number(left)
  let y = Number(top)

  function line(text: string, indent = 0) {
    job.setText(x + indent, y, form.font, form.scale, form.scale, text)
    y += form.step
  }

  return {
    isWide,
    line,
    /** A caption and its value, over as many lines as they need with so many characters in each. */
    field(caption: string, value: string | number | null = '', length = Infinity) {
      let text = `${caption}:${value ?? ''}`
      for (; text.length > length; text = text.slice(length)) line(text.slice(0, length))
      line(text)
    },
    /** A thin line below what has been written. */
    rule() {
      job.setBar(x, y - 2, form.rule, 1)
      y += 2
    },
    code(text: string) {
      job.setQR(x + 10, y, form.level, form.cell, form.mode, text)
      const cells = 21 + 4 * capacities[form.level].findIndex((most) => text.length <= most)
      y += Math.max(form.codeHeight, (cells + 1) * form.cell) // what runs into a code makes it unreadable
    },
  }
}

export type LabelWriter = ReturnType<typeof labelWriter>
