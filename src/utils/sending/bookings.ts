import { accAdd, type Quantity } from '@/domain/arithmetic'

/** What an action moves, by the name of the goods or record: the figure as it is shown, and by how much it will change. */
export type Bookings = Record<string, readonly [figure: Quantity, change: Quantity]>

/** The figures have changed since then by just what was sent. */
export const hasMoved = (sent: Bookings, now: Bookings) =>
  Object.values(sent).some(([, change]) => Number(change)) &&
  Object.entries(sent).every(([thing, [figure, change]]) => accAdd(figure, change) === Number(now[thing]?.[0] ?? 0))
