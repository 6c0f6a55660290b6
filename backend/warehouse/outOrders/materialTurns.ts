// Whose turn it is with the materials of a production order: the keeper's until all have left, then its factory's until it
// has confirmed them.
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { endTurn, holdersOf, openTurns, stations, tellNext, type Station } from '../../approvals/next'
import { factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import type { Order } from '../../production/orders/orders'
import { isIssued, linesOf, outOrders } from './outOrders'

/** Nothing makes its paper again: who cuts, and who follows the order, see to the materials. */
export function tellOfDeletion({ id, batchNum, factoryId, merchandiserId }: Order, num: string, caller: Caller) {
  const people = [...holdersOf('outMajorsReceive', factoryId), merchandiserId]
  tellNext(stations.materialsDeleted, id, `${num}，${batchNum}`, caller, [...new Set(people)])
}

export function tellOfMaterials({ id, batchNum, factoryId }: Order, caller: Caller) {
  function tell(station: Station, refId: number, isDue: boolean, told: string, people?: number[]) {
    if (!isDue) endTurn(station, refId, caller)
    else if (!openTurns(station, refId).length) tellNext(station, refId, told, caller, people)
  }
  const papers = outOrders.all(({ type, productionOrderId }) => type === outTypes.putOut && productionOrderId === id)
  const linesIn = ({ id: paperId, status }: (typeof papers)[number]) =>
    status === auditStatuses.deleted ? [] : linesOf(paperId)
  for (const paper of papers) {
    const told = `${paper.num}，${batchNum}，${factoryNamed(factoryId)}`
    tell(stations.materialsToIssue, paper.id, !linesIn(paper).every(isIssued), told)
  }
  const isToConfirm = papers.flatMap(linesIn).some((line) => isIssued(line) && !line.receivedBy)
  tell(stations.materialsToConfirm, id, isToConfirm, batchNum, holdersOf('outMajorsReceive', factoryId))
}
