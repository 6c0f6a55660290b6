// The receiver counts otherwise than the factory: it answers before he receives the goods, and each hears when it is his turn.
import * as api from '@/api/production/productionApi'
import { rechecks, signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import { endTurn, holdersOf, stations, tellNext, type Giver } from '../../approvals/next'
import { factories } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answerPartners } from '../../server'
import { linesOf, numberOf, orderOf, type Delivery } from '../deliveries'
import { ownDelivery } from './booking'

/**
 * The seconds are cut off the booked time: the first 16 characters end with the minutes, as in
 * `09:00`.
 */
export function tellReceivers(delivery: Delivery, caller: Giver) {
  const told = `${numberOf(delivery)}，预约${delivery.deliveryTime.slice(0, 16)}`
  tellNext(stations.deliveryToCome, delivery.id, told, caller)
}

/** The factory has signed that the company's counts hold. */
export const isAgreement = (delivery: Delivery) =>
  factories.find(({ factoryId }) => factoryId === orderOf(delivery).factoryId)?.disclaimerAgreement ? 1 : 0

/**
 * The member who holds is remembered even if the factory need not be asked, since
 * `confirmQuantity` passes the turn back to him. A factory that has signed the agreement gets no
 * to-do; otherwise those of its people hear who hold the right to answer.
 */
export function askFactory(delivery: Delivery, caller: Caller) {
  delivery.heldBy = caller.member!.id
  if (isAgreement(delivery)) return
  const people = holdersOf(stations.recount.right, orderOf(delivery).factoryId)
  tellNext(stations.recount, delivery.id, numberOf(delivery), caller, people)
}

/** The goods are received, or go back. */
export const endRecount = ({ id }: Delivery, caller: Caller) => endTurn(stations.recount, id, caller)

answerPartners(
  api.confirmQuantity,
  ({ flowId, confirmStatus }, caller) => {
    const delivery = ownDelivery(flowId, caller)
    const held = linesOf(delivery.id).filter(({ signStatus }) => signStatus === signStatuses.held)
    if (!held.length) throw new Refusal('该交货单没有待复核的数量')
    // The status may arrive as text, hence `Number`. Whatever is not the agreed value counts as a
    // disagreement.
    const isAgreed = Number(confirmStatus) === rechecks.agreed
    // One answer covers all held lines of the delivery; signed and received ones are left alone.
    held.forEach((line) => (line.confirmStatus = isAgreed ? rechecks.agreed : rechecks.disagreed))
    const told = `${numberOf(delivery)}${isAgreed ? '同意，可以收货' : '不同意，请重新清点'}`
    // Only the member who held the goods hears the answer; without one the list of receivers is
    // empty.
    tellNext(stations.recounted, delivery.id, told, caller, delivery.heldBy ? [delivery.heldBy] : [])
  },
  'factoryDelivery',
)
