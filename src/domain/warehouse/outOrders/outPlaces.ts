// From which places the goods of an out order are taken.
import { accAdd, sumBy, type Quantity } from '../../arithmetic'
import type { Id } from '../../id'
import { isSameCode } from '../../options'
import { incomingStock, positionNamed, type Place } from '../positions'

/** A quantity from one place, of one receipt if that was named. */
export interface StockPick {
  depotDetailId: number
  purchaseRecordId?: number
  quantity: number
}

/** What lies at one place, as it is offered for a line; and what is chosen of it. */
export interface PositionEntry extends Place {
  id: string
  goodsStockId: number
  purchaseRecordId: number | ''
  /** In incoming stock. Finished goods tell it for every place. */
  number: number
  shelvesNumber: number
  lockNumber: number
  quantity: number | ''
}

type SentEntry = { depotId?: Id; depotDetailId?: Id; purchaseRecordId?: Id; [quantity: string]: Id | undefined }

/** Choices come as a list or as its text. Where they say no quantity, it stands in the field for their place. */
export function picksIn(numberStr: string | SentEntry[] | undefined): StockPick[] {
  const entries: SentEntry[] = typeof numberStr === 'string' ? JSON.parse(numberStr || '[]') : (numberStr ?? [])
  return entries
    .map(({ purchaseRecordId, quantity, number, shelvesNumber, ...place }) => {
      const depotDetailId = positionNamed(place)
      return {
        depotDetailId,
        purchaseRecordId: Number(purchaseRecordId) || undefined,
        quantity: Number(quantity ?? (depotDetailId ? shelvesNumber : number)) || 0,
      }
    })
    .filter((pick) => pick.quantity > 0)
}

/** How much can be taken there. */
export type OfferedPlace = PositionEntry & { canNum: number }

/** What a line says of its places: a list, or its text. */
export const placesOf = <Entry = PositionEntry>({ numberStr }: { numberStr?: string | readonly Entry[] }) =>
  (typeof numberStr === 'string' ? JSON.parse(numberStr || '[]') : (numberStr ?? [])) as Entry[]

/** As people read it: "C-01-02 5，暂存位 3". */
export const placesText = (line: Parameters<typeof placesOf>[0]) =>
  (placesOf(line) as PositionEntry[])
    .filter(({ quantity }) => Number(quantity))
    .map(({ depotName, position, quantity }) => `${position || depotName} ${quantity}`)
    .join('，')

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
