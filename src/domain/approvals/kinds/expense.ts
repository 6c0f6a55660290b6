// What a request for money lists.
import { sumBy } from '../../arithmetic'
import type { Upload } from '../../uploads'

/** What somebody found who looked at a line once more. */
export const lineCheck = { confirmed: '0', rejected: '2' } as const

export interface ExpenseLine {
  id: number
  typeName: string
  amount: number | string
  detail: string
  consumeTime: string
  img?: Upload[] | null
  /** A code of `lineCheck`; empty before. */
  checkStatus: string
  checkOpinion: string
}

/** The lines by what was paid for, in the order in which each kind first comes. */
export function summarize(lines: ExpenseLine[]) {
  const groups = new Map<string, ExpenseLine[]>()
  for (const line of lines) groups.set(line.typeName, [...(groups.get(line.typeName) ?? []), line])
  return [...groups].map(([typeName, detail]) => ({
    typeName,
    detail,
    amount: sumBy(detail, 'amount'),
  }))
}
