// What an inspector reads of a style: what the garment in his hands is made of, and how large it must be.
import type { PrintedMaterial, StyleForInspection } from '../styleDetail'

type Line = readonly [label: string, text: string]

/** The printed compositions, one text for each part of the garment. */
export function printedCompositions(materials: readonly PrintedMaterial[]) {
  const parts = new Map<string, string[]>()
  for (const { part, minor, isMinorPrint, printType, supplierColor } of materials) {
    if (isMinorPrint !== 1 || !minor) continue
    const text = printType === 1 ? `${supplierColor}：${minor.replace(/[,，]/g, '')}` : minor
    parts.set(part, [...(parts.get(part) ?? []), text])
  }
  return [...parts].map(([part, texts]) => ({ part, text: texts.join('、') }))
}

/** Texts that name their colours stand one under the other. */
const lines = (label: string, texts: string[]): Line[] =>
  texts.some((text) => text.includes('：'))
    ? texts.map((text, place) => [place ? '' : label, text])
    : [[label, texts.join(' ')]]

/** A JSON list of `{ label }`, or names joined by ",". */
export function namesIn(text?: string) {
  if (!text || text === '[]') return []
  return text.includes('label') ? (JSON.parse(text) as { label: string }[]).map(({ label }) => label) : text.split(',')
}

/** Where compositions differ by colour, those of some colours. */
export function compositionsIn(text: string, ...colors: string[]) {
  const labels = namesIn(text)
  return labels[0]?.includes('：') ? labels.filter((label) => colors.includes(label.split('：')[0])) : labels
}

export function compositionLines({ majorList, minor, ingredients }: StyleForInspection, color: string): Line[] {
  const printed = printedCompositions(majorList ?? [])
  if (printed.length) return printed.flatMap(({ part, text }) => lines(part, text.split(',')))
  return [...lines('面料成分', compositionsIn(minor, color)), ...lines('里料成分', compositionsIn(ingredients, color))]
}

/** What a garment of a size measures; nothing where nobody has entered it. */
export function measuresOf(sizes: string, size: string): Line[] {
  const entry: unknown = (JSON.parse(sizes || '{}') as Record<string, unknown>)[size]
  const measures = (typeof entry === 'string' ? JSON.parse(entry || '{}') : (entry ?? {})) as Record<string, unknown>
  return Object.entries(measures).map(([name, value]) => [name, String(value ?? '')])
}
