import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'

/**
 * For a list that opens for one record: finds it among the rows by its id, and the list by what one of its fields says; the
 * filter may call that otherwise.
 */
export async function recordIn<Row extends { id: Id }>(
  answer: Promise<Row[] | { data: Row[] }>,
  id: Id,
  field: keyof Row & string,
  searched: string = field,
) {
  const found = await answer
  const rows = Array.isArray(found) ? found : found.data
  const value = rows.find((row) => isSameCode(row.id, id))?.[field]
  return value ? { name: String(value), fields: { [searched]: value } } : undefined
}
