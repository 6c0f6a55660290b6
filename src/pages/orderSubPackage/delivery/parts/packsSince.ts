import { deliveryList } from '@/api/production/productionApi'
import { asBooked } from '@/domain/deliveries/receiving/booking'
import type { BookingLine, DeliveryNote } from '@/domain/deliveries/receiving/deliveryNote'

/** What was booked lately of the same orders; the notes of one pack are made at once. */
export async function packsSince({ delivery }: { delivery: string }, since: string) {
  const groups = JSON.parse(delivery) as BookingLine[][]
  const notes = await Promise.all(
    groups.map(async ([line]) => {
      const all = line ? await deliveryList({ productionOrderId: line.productionOrderId }) : []
      const isOfKind = ({ createTime, deliveryType }: DeliveryNote) =>
        createTime >= since && deliveryType === line.deliveryType
      return all.filter(isOfKind).map(asBooked)
    }),
  )
  const packs = new Set(notes.flat().map((note) => note.createTime))
  return [...packs].map((createTime) => ({
    createTime,
    delivery: groups.map((lines, place) => [
      ...notes[place].filter((note) => note.createTime === createTime).flatMap((note) => note.delivery),
      ...lines.filter(({ quantity }) => !quantity), // of these nothing is booked
    ]),
  }))
}
