import { accSub, sumBy } from '@/domain/arithmetic'
import { entriesIn, type Entry } from './receiveOnce'

/**
 * A count that has gone on after a lost answer, without the pieces that have come in by now; nothing where it doesn't hold
 * them any more.
 */
export function withoutArrived<Line extends { count: number }>(
  counted: readonly Line[],
  content: string,
  isOf: (entry: Entry, line: Line) => boolean,
) {
  const arrived = entriesIn(JSON.parse(content))
  const isCounted = arrived.every((entry) => counted.some((line) => isOf(entry, line)))
  const left = counted.map((line) => {
    const own = arrived.filter((entry) => isOf(entry, line))
    return { ...line, count: accSub(line.count, sumBy(own, 'addNumber')) }
  })
  if (isCounted && left.every(({ count }) => count >= 0)) return left.filter(({ count }) => count)
}
