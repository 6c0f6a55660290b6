// Whose turn it is with an order: its factory's once it is put out, the next stage's once something is handed over, its
// merchandiser's once it is cut, and whoever delivers it once all is finished.
import { sumBy } from '@/domain/arithmetic'
import { stages, stepTypes, type LaterStage } from '@/domain/production/order'
import { endTurn, holdersOf, stations, tellNext, type Station } from '../../approvals/next'
import { leftToDeliver } from '../../deliveries/receiving/deliverable'
import { company } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { styles } from '../../styles/styles'
import { arrived, linesTo } from '../pieceWork/handovers'
import { orderLinesOf } from './orderLines'
import type { Order } from './orders'
import { covers, lastStage } from './successors'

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

const delivery: Station = { subject: '预约交货', title: '加工单已完工，请预约交货', right: 'factoryDelivery' }

/** Until all is delivered that the own workshop has finished. */
export function tellDelivery(order: Order, caller: Caller) {
  const left = sumBy(orderLinesOf(order.id), ({ skuId }) => Math.max(leftToDeliver(order, skuId), 0))
  if (left && order.finished.some((stage) => stage === lastStage(order)))
    tellNext(delivery, order.id, `${nameOf(order)}，${left}件`, caller)
  else endTurn(delivery, order.id, caller)
}
