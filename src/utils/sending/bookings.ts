import { nextTick } from 'vue'
import { accAdd, type Quantity } from '@/domain/arithmetic'
import { shownPage } from '@/platform/pages/navigation'
import { toast } from '../messages'
import type { Options } from './options'
import { isInDoubt } from './requests'

/** What an action moves, by the name of the goods or record: the figure as it is shown, and by how much it will change. */
export type Bookings = Record<string, readonly [figure: Quantity, change: Quantity]>

/** The figures have changed since then by just what was sent. */
export const hasMoved = (sent: Bookings, now: Bookings) =>
  Object.values(sent).some(([, change]) => Number(change)) &&
  Object.entries(sent).every(([thing, [figure, change]]) => accAdd(figure, change) === Number(now[thing]?.[0] ?? 0))

/**
 * Reads the figures again before something is booked, and before it leaves once a question was answered. False where they have
 * changed: a colleague may have booked the same pieces, so the user looks first.
 */
export async function areAsSeen({ books, renew }: Pick<Options, 'books' | 'renew'>, ...given: unknown[]) {
  if (!books || !renew) return true
  const figures = () =>
    JSON.stringify(Object.entries(books(...given)).map(([thing, [figure]]) => [thing, Number(figure)]))
  const seen = figures()
  const things = Object.keys(books(...given))
  if ((await renew()) === false) return false // the user has been told
  await nextTick() // a card has its newest record from its list
  if (figures() === seen) return true
  /** He may have booked them himself, and the answer got lost: he is asked about that. */
  const isOwn = isInDoubt(
    ({ page, about }) => page === shownPage.value?.name && !!about?.some((thing) => things.includes(thing)),
  )
  if (isOwn) return true
  toast('数量刚才有变化，请核对后重试')
  return false
}
