import { isReactive, reactive, toRaw } from 'vue'
import { holds } from '@/utils/texts/typedTexts'

/** The rows whose text holds the word. They are read without being watched, or 10,000 would take too long. */
export function findRows<Row>(rows: readonly Row[], textOf: (row: Row) => unknown, word: string): readonly Row[] {
  if (!word || !rows.length) return rows
  const found = toRaw(rows).filter((row) => holds(textOf(row), word))
  return isReactive(rows) ? (reactive(found) as Row[]) : found
}
