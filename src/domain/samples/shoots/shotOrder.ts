// The places of a term's shots, from 10 up.

interface Position {
  id: number
  sort: number
}

const firstPosition = 10

export const positionsOf = (shots: readonly { id: number }[]): Position[] =>
  shots.map(({ id }, place) => ({ id, sort: firstPosition + place }))

/** Leaves one free below the shot at this place; -1: above all. */
export const positionsAround = (shots: readonly { id: number }[], place: number) => ({
  free: firstPosition + place + 1,
  others: positionsOf(shots).map(({ id, sort }, index) => ({ id, sort: index > place ? sort + 1 : sort })),
})

export const lastPosition = (shots: readonly { sort?: number | '' }[]) => Number(shots.at(-1)?.sort || 0) + 1

/** Behind all that the next term has. */
export const movedPosition = 500

export function movedBy<Shot extends { id: number }>(shots: readonly Shot[], id: number, steps: number) {
  const place = shots.findIndex((shot) => shot.id === id)
  if (place < 0) return [...shots]
  return shots.toSpliced(place, 1).toSpliced(Math.max(place + steps, 0), 0, shots[place])
}
