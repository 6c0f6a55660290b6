// When the factories may come: each slot takes so many pieces.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { deliverySlots, slotEnd, slotOf } from '@/domain/deliveries/receiving/deliverySlots'
import { enabling } from '@/domain/states'
import { Refusal } from '../../refusal'
import { answerPartners } from '../../server'
import { day, now } from '../../time'
import { settingOf } from '../../warehouse/businessSettings'
import { booked, deliveredOf, linesOf } from '../deliveries'

/** What the factories have booked to deliver at a time. */
const bookedFor = (fits: (deliveryTime: string) => boolean) =>
  sumBy(
    booked((each) => !each.returned && fits(each.deliveryTime)),
    ({ id }) => deliveredOf(linesOf(id)),
  )

/**
 * A slot can be booked until it ends, even after it has begun. Times are compared as text, which
 * works because year, month, day and hour stand in that order.
 */
export function checkTime(deliveryTime: string) {
  if (!slotOf(deliveryTime)) throw new Refusal('请选择交货时间')
  if (slotEnd(deliveryTime) <= now()) throw new Refusal('该时段已过，请选择其他时间')
  const { status, value1 } = settingOf('productionDeliveryLimit')
  // Counts only what is booked already. With a limit of 15 and nothing booked, 20 pieces are
  // accepted, and the next booking is refused.
  const isFull = status === enabling.on && bookedFor((time) => time === deliveryTime) >= Number(value1)
  if (isFull) throw new Refusal('该时段已约满，请选择其他时间')
}

answerPartners(api.productionDeliveryLimit, () => settingOf('productionDeliveryLimit'), ['deliveryAdd', 'packDelivery'])

answerPartners(
  api.quantityByDate,
  () => {
    const days = new Set(booked().map(({ deliveryTime }) => deliveryTime.slice(0, 10)))
    // Today stays in the list, earlier days drop out; sorting the texts also sorts the days.
    const coming = [...days].filter((time) => time >= day()).sort()
    // Every slot appears, with 0 if nothing is booked. The start of a slot, its first five
    // characters, is matched against the beginning of the delivery time.
    return coming.map((time) => ({
      time,
      detail: deliverySlots.map((slot) => ({
        time: slot,
        quantity: bookedFor((each) => each.startsWith(`${time} ${slot.slice(0, 5)}`)),
      })),
    }))
  },
  ['deliveryAdd', 'packDelivery'],
)
