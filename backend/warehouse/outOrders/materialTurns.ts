// Whose turn it is with the materials of a production order: the keeper's until all have left, then its factory's until it
// has confirmed them. Packaging is confirmed, too.
import { outTypes, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { holdersOf, keepTurn, stations, type Giver } from '../../approvals/next'
import { factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import type { Order } from '../../production/orders/orders'
import { tellMakers } from '../../production/orders/turns'
import { isIssued, isWaiting, linesOf, outOrders } from './outOrders'

/** Nothing makes its paper again: who cuts, and who follows the order, see to the materials. */
export function tellOfDeletion(order: Order, num: string, caller: Caller) {
  const makers = holdersOf('outMajorsReceive', order.factoryId)
  tellMakers(stations.materialsDeleted, order, `${num}，${order.batchNum}`, caller, makers)
}

const confirmations = [
  [outTypes.putOut, stations.materialsToConfirm, 'outMajorsReceive'],
  [outTypes.packagingPutOut, stations.packagingToConfirm, 'outMaterialConfirmReceive'],
] as const

export function tellOfMaterials({ id, batchNum, factoryId }: Order, caller: Giver) {
  const papersOf = (sought: OutType) =>
    outOrders.all(({ type, productionOrderId }) => type === sought && productionOrderId === id)
  for (const paper of papersOf(outTypes.putOut)) {
    const told = `${paper.num}，${batchNum}，${factoryNamed(factoryId)}`
    keepTurn(stations.materialsToIssue, paper.id, linesOf(paper.id).some(isWaiting), told, caller)
  }
  for (const [type, station, right] of confirmations) {
    const isDue = papersOf(type)
      .flatMap((paper) => linesOf(paper.id))
      .some((line) => isIssued(line) && !line.receivedBy)
    keepTurn(station, id, isDue, batchNum, caller, holdersOf(right, factoryId))
  }
}
