import { accAdd, type Quantity } from '@/domain/arithmetic'

/** What an action moves, by name: the figure that the page shows now, and by how much it will change. */
export type Bookings = Record<string, readonly [figure: Quantity, change: Quantity]>

/** The same is to be moved once more, though the figures have changed by just that since it was sent. */
export const isBooked = (sent: Bookings, now: Bookings) =>
  Object.values(now).some(([, change]) => Number(change)) &&
  Object.entries(now).every(([thing, [, change]]) => Number(change) === Number(sent[thing]?.[1])) &&
  Object.entries(sent).every(([thing, [figure, change]]) => accAdd(figure, change) === Number(now[thing]?.[0] ?? 0))
