import { accAdd, type Quantity } from '@/domain/arithmetic'

/** What an action moves, by name: the figure that the page shows now, and by how much it will change. */
export type Bookings = Record<string, readonly [figure: Quantity, change: Quantity]>

/** The figures have changed since then by just what was sent. */
export const hasMoved = (sent: Bookings, now: Bookings) =>
  Object.values(sent).some(([, change]) => Number(change)) &&
  Object.entries(sent).every(([thing, [figure, change]]) => accAdd(figure, change) === Number(now[thing]?.[0] ?? 0))

export const isUnmoved = (sent: Bookings, now: Bookings) =>
  Object.entries(sent).every(([thing, [figure]]) => Number(figure ?? 0) === Number(now[thing]?.[0] ?? 0))

/** The same things are to be moved, perhaps by other amounts. */
export const areSameThings = (sent: Bookings = {}, now: Bookings = {}) =>
  Object.keys(sent).length > 0 && Object.keys({ ...sent, ...now }).every((thing) => sent[thing] && now[thing])

/** They are to be moved by the same amounts. */
export const isRepeated = (sent: Bookings, now: Bookings) =>
  areSameThings(sent, now) && Object.keys(sent).every((thing) => Number(sent[thing][1]) === Number(now[thing][1]))
