import { nextTick } from 'vue'
import { accAdd, type Quantity } from '@/domain/arithmetic'
import { toast } from '../messages'
import type { Options } from './options'
import { isInDoubt } from './requests'

/** What an action moves, by the name of the goods or record: the figure as it is shown, and by how much it will change. */
export type Bookings = Record<string, readonly [figure: Quantity, change: Quantity]>

/** The figures have changed since then by just what was sent. */
export const hasMoved = (sent: Bookings, now: Bookings) =>
  Object.values(sent).some(([, change]) => Number(change)) &&
  Object.entries(sent).every(([thing, [figure, change]]) => accAdd(figure, change) === Number(now[thing]?.[0] ?? 0))

/** Whoever books on goods on which a colleague has just booked looks at them first: it may have been the same pieces. */
export async function areAsSeen({ books, renew }: Pick<Options, 'books' | 'renew'>, ...given: unknown[]) {
  const figures = () =>
    JSON.stringify(Object.entries(books!(...given)).map(([thing, [figure]]) => [thing, Number(figure)]))
  if (!books || !renew) return true
  const isAsked = isInDoubt(({ about }) => !!about?.some((thing) => thing in books(...given))) // whether to repeat it
  const seen = figures()
  if ((await renew()) === false) return false // the user has been told
  await nextTick() // a card has its newest record from its list
  if (isAsked || figures() === seen) return true
  toast('数量刚才有变化，请核对后重试')
  return false
}
