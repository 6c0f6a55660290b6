// Whose turn it is with the materials of a production order: the keeper's until all have left, then its factory's until it
// has confirmed them.
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { holdersOf, keepTurn, stations } from '../../approvals/next'
import { factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import type { Order } from '../../production/orders/orders'
import { tellMakers } from '../../production/orders/turns'
import { isIssued, linesOf, outOrders } from './outOrders'

/** Nothing makes its paper again: who cuts, and who follows the order, see to the materials. */
export function tellOfDeletion(order: Order, num: string, caller: Caller) {
  const makers = holdersOf('outMajorsReceive', order.factoryId)
  tellMakers(stations.materialsDeleted, order, `${num}，${order.batchNum}`, caller, makers)
}

export function tellOfMaterials({ id, batchNum, factoryId }: Order, caller: Caller) {
  const papers = outOrders.all(({ type, productionOrderId }) => type === outTypes.putOut && productionOrderId === id)
  const linesIn = ({ id: paperId, status }: (typeof papers)[number]) =>
    status === auditStatuses.deleted ? [] : linesOf(paperId)
  for (const paper of papers) {
    const told = `${paper.num}，${batchNum}，${factoryNamed(factoryId)}`
    keepTurn(stations.materialsToIssue, paper.id, !linesIn(paper).every(isIssued), told, caller)
  }
  const isToConfirm = papers.flatMap(linesIn).some((line) => isIssued(line) && !line.receivedBy)
  const people = holdersOf('outMajorsReceive', factoryId)
  keepTurn(stations.materialsToConfirm, id, isToConfirm, batchNum, caller, people)
}
