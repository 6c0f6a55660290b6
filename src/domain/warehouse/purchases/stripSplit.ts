// A strip is cut into pieces, which always add up to it.
import { accAdd, accSub } from '../../arithmetic'

export interface Piece {
  quantity: number
  /** What was typed in its place and can't be. */
  wrong?: string
  /** It keeps what the others leave. */
  rest?: boolean
}

/** The same as it is sent. */
export interface SplitPiece {
  sourceStripId: number
  width: string
  quantity: number
  weight?: number
  meter?: number
}

const leftBy = (pieces: Piece[], whole: number) =>
  accSub(
    whole,
    pieces.reduce((total, { quantity }) => accAdd(total, quantity), 0),
  )

export const addPiece = (pieces: Piece[], whole: number): Piece[] => [
  ...(pieces.length ? pieces : [{ quantity: whole, rest: true }]),
  { quantity: 0 },
]

/** The rest makes up for a change, or the last piece for a change of the rest. Nothing when it can't. */
export function changePiece(pieces: Piece[], place: number, quantity: number, whole: number): Piece[] | undefined {
  const { rest } = pieces[place]
  const balancing = rest ? pieces.findLastIndex((each) => !each.rest) : pieces.findIndex((each) => each.rest)
  const changed = pieces.with(place, { rest, quantity })
  const left = leftBy(changed.toSpliced(balancing, 1), whole)
  return left > 0 ? changed.with(balancing, { ...pieces[balancing], quantity: left }) : undefined
}

export function dropPiece(pieces: Piece[], place: number, whole: number): Piece[] {
  const others = pieces.toSpliced(place, 1)
  const last = others.pop()!
  const rest = last.rest || pieces[place].rest
  return [...others, { rest, quantity: leftBy(others, whole) }]
}
