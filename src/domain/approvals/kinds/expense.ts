// What a request for money lists.
import { sumBy } from '../../arithmetic'
import { payable } from '../../finance/bill'
import { isSameCode, type Choice } from '../../options'
import type { Upload } from '../../uploads'

/** What somebody found who looked at a line once more. */
export const lineCheck = { confirmed: 0, rejected: 2 } as const

export interface ExpenseLine {
  id: number
  typeName: string
  amount: number | string
  detail: string
  consumeTime: string
  img?: Upload[] | null
  /** A code of `lineCheck`; empty before. */
  checkStatus: Choice
  checkOpinion: string
}

/** Nobody pays what was refused at the second look. */
export const isRejected = ({ checkStatus }: Partial<Pick<ExpenseLine, 'checkStatus'>>) =>
  isSameCode(checkStatus, lineCheck.rejected)

type Counted = Pick<ExpenseLine, 'amount'> & Partial<Pick<ExpenseLine, 'checkStatus'>>

const sumOf = (lines: readonly Counted[]) =>
  sumBy(
    lines.filter((line) => !isRejected(line)),
    'amount',
  )

/** What is paid for them. */
export const totalOf = (lines: readonly Counted[]) => payable(sumOf(lines))

/** The lines by what was paid for, in the order in which each kind first comes. */
export function summarize(lines: ExpenseLine[]) {
  const groups = new Map<string, ExpenseLine[]>()
  for (const line of lines) groups.set(line.typeName, [...(groups.get(line.typeName) ?? []), line])
  return [...groups].map(([typeName, detail]) => ({
    typeName,
    detail,
    amount: sumOf(detail),
  }))
}
