// Whose turn it is with an order: its factory's once it is put out, the next stage's once something is handed over, its
// merchandiser's once it is cut.
import { sumBy } from '@/domain/arithmetic'
import { stages, stepTypes, type LaterStage } from '@/domain/production/order'
import { endTurn, holdersOf, stations, tellNext } from '../../approvals/next'
import { company } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { styles } from '../../styles/styles'
import { arrived, linesTo } from '../pieceWork/handovers'
import { orderLinesOf } from './orderLines'
import type { Order } from './orders'
import { covers } from './successors'

const nameOf = ({ batchNum, categoryId }: Order) => `${batchNum}，款号${styles.get(categoryId).categoryNum}`

const summary = (order: Order) =>
  `${nameOf(order)}，${sumBy(orderLinesOf(order.id), 'quantity')}件，交货日期${order.deliveryDate}`

/** Who begins with an order in the own workshop. */
const beginners = {
  [stepTypes.cutting]: 'productionEditFeiList',
  [stepTypes.workshop]: 'productionCarReceive',
  [stepTypes.tail]: 'productionTailReceive',
} as const

export function tellFactory(order: Order, caller: Caller) {
  const first = stages.find((stage) => covers(order, stage))
  const right = order.factoryId === company && first !== undefined ? beginners[first] : 'productionOrderList'
  tellNext(stations.newOrder, order.id, summary(order), caller, holdersOf(right, order.factoryId))
}

/** A stage hears what waits for it, until it has received all. */
export function tellStage(stage: LaterStage, order: Order, caller: Caller) {
  const toCome = sumBy(linesTo(order.id, stage), 'number') - arrived(order.id, stage)
  const station = stage === stepTypes.workshop ? stations.bundlesToCome : stations.skusToCome
  if (!toCome) return endTurn(station, order.id, caller)
  tellNext(station, order.id, `${nameOf(order)}，${toCome}件`, caller, holdersOf(beginners[stage], order.factoryId))
}

export const tellMerchandiser = (order: Order, cut: number, caller: Caller) =>
  tellNext(stations.cutDone, order.id, `${nameOf(order)}，裁货${cut}件`, caller, [order.merchandiserId])

export const endTurnOf = ({ id }: Order, caller: Caller) => endTurn(stations.newOrder, id, caller)
