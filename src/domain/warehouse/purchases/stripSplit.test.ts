/*
 * Follows one strip of 100 through adding, changing and dropping pieces, each step starting from
 * an earlier result, to pin down which neighbour absorbs the difference.
 */
import { expect, test } from 'vitest'
import { addPiece, changePiece, dropPiece, type Piece } from './stripSplit'

const quantities = (pieces?: Piece[]) => pieces?.map(({ quantity }) => quantity)

test('the pieces of a strip always add up to it', () => {
  const two = addPiece([], 100)
  expect(quantities(two)).toEqual([100, 0])
  const cut = changePiece(two, 1, 30.5, 100)!
  expect(quantities(cut)).toEqual([69.5, 30.5])
  expect(changePiece(cut, 1, 100, 100)).toBeUndefined()

  const three = changePiece(addPiece(cut, 100), 2, 20, 100)!
  expect(quantities(three)).toEqual([49.5, 30.5, 20])
  // Changing the first piece shifts the last: 20 + 9.5 = 29.5. Raising it to 80 would take 30.5
  // from those 20, so nothing is returned.
  expect(quantities(changePiece(three, 0, 40, 100))).toEqual([40, 30.5, 29.5])
  expect(changePiece(three, 0, 80, 100)).toBeUndefined()
  expect(quantities(dropPiece(three, 1, 100))).toEqual([49.5, 50.5])
  expect(quantities(changePiece(dropPiece(three, 0, 100), 0, 60, 100))).toEqual([60, 40])
})
