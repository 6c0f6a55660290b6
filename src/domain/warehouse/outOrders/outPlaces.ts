// From which places the goods of an out order are taken.
import { accAdd, sumBy, type Quantity } from '../../arithmetic'
import type { Id } from '../../codes/scannedCode'
import { isSameCode } from '../../options'
import { incomingStock } from '../stock'
import type { PositionEntry } from './outOrder'

/** How much can be taken there. */
export type OfferedPlace = PositionEntry & { canNum: number }

/** What a line says of its places: a list, or its text. */
export const placesOf = <Place = PositionEntry>({ numberStr }: { numberStr?: string | readonly Place[] }) =>
  (typeof numberStr === 'string' ? JSON.parse(numberStr || '[]') : (numberStr ?? [])) as Place[]

export const total = (rows: readonly { quantity?: Quantity }[]) => sumBy(rows, 'quantity')

const isIncoming = ({ depotId }: { depotId: Id }) => isSameCode(depotId, incomingStock.depotId)

export const offered = (places: readonly PositionEntry[]) =>
  places.map((place): OfferedPlace => ({
    ...place,
    canNum: Number(isIncoming(place) ? place.number : place.shelvesNumber) || 0,
  }))

/** As it is sent: the quantity stands in the field for its place. */
export const sentPlace = ({ depotId, depotDetailId, purchaseRecordId, quantity }: PositionEntry) => ({
  depotId,
  purchaseRecordId: purchaseRecordId ?? '',
  depotDetailId,
  [isIncoming({ depotId }) ? 'number' : 'shelvesNumber']: quantity,
})

type Known = Pick<PositionEntry, 'depotName' | 'position'> & Partial<Pick<PositionEntry, 'purchaseRecordId'>>

/** Garments are chosen without their receipt. */
export const isSamePlace = (known: Known, place: Known) =>
  known.depotName === place.depotName &&
  known.position === place.position &&
  (known.purchaseRecordId === undefined || isSameCode(known.purchaseRecordId, place.purchaseRecordId))

/** Takes what is wanted from the places in their order. */
export function spread(wanted: Quantity, places: readonly OfferedPlace[]) {
  let left = Number(wanted) || 0
  return places.map((place): OfferedPlace => {
    const quantity = Math.min(left, place.canNum)
    left = accAdd(left, -quantity)
    return { ...place, quantity: quantity || '' }
  })
}
