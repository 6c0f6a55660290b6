// Whose turn it is with an order: its factory's once it is put out, the next stage's once something is handed over, its
// merchandiser's once it is cut, and whoever delivers it once all is finished.
import { sumBy } from '@/domain/arithmetic'
import { stages, stepTypes, type LaterStage } from '@/domain/production/order'
import { endTurn, holdersOf, nobody, stations, tellNext, type Station } from '../../approvals/next'
import { isBatchOver, leftToDeliver } from '../../deliveries/receiving/deliverable'
import { company } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { styles } from '../../styles/styles'
import { linesTo, stillToCome } from '../pieceWork/handovers'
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

/** Pieces wait for somebody. Whoever has done a part of the work himself hears of the rest, too. */
function tellRest(station: Station, order: Order, pieces: number, caller: Caller, isPart: boolean, people?: number[]) {
  endTurn(station, order.id, caller)
  const giver = isPart ? nobody : caller
  if (pieces) tellNext(station, order.id, `${nameOf(order)}，${pieces}件`, giver, people)
}

/** A stage hears what it can still receive, until that is nothing or it is finished. */
export function tellStage(stage: LaterStage, order: Order, caller: Caller, isPart: boolean) {
  const station = stage === stepTypes.workshop ? stations.bundlesToCome : stations.skusToCome
  const toCome = order.finished.includes(stage) ? 0 : sumBy(linesTo(order.id, stage), stillToCome)
  tellRest(station, order, toCome, caller, isPart, holdersOf(beginners[stage], order.factoryId))
}

export const tellMerchandiser = (order: Order, cut: number, caller: Caller) =>
  tellNext(stations.cutDone, order.id, `${nameOf(order)}，裁货${cut}件`, caller, [order.merchandiserId])

/** Nothing more of its purchase is put out: whoever makes it, or follows it, asks whether that goes on. */
export function tellCalledOff(order: Order, caller: Caller) {
  if (isBatchOver(order) || order.deliveryFinished) return
  const people = [...holdersOf('productionOrderList', order.factoryId), order.merchandiserId]
  tellNext(stations.calledOff, order.id, summary(order), caller, [...new Set(people)])
}

export const endTurnOf = ({ id }: Order, caller: Caller) => endTurn(stations.newOrder, id, caller)

/** Each worker of an order has a turn of his own, until he receives some of the work. */
const workOf = (userId: number) => ({ subject: `工序分配${userId}`, title: '有新的工序分配给您' })
const workRights = { [stepTypes.workshop]: 'mobileCarTask', [stepTypes.tail]: 'tailTask' } as const

export const tellWorker = (stage: LaterStage, order: Order, userId: number, caller: Caller) =>
  tellNext({ ...workOf(userId), right: workRights[stage] }, order.id, nameOf(order), caller, [userId])

export const endWork = (orderId: number, userId: number, caller: Caller) => endTurn(workOf(userId), orderId, caller)

const delivery: Station = { subject: '预约交货', title: '加工单已完工，请预约交货', right: 'factoryDelivery' }

/** What can still be booked. */
const undelivered = (order: Order) =>
  sumBy(orderLinesOf(order.id), ({ skuId }) => Math.max(leftToDeliver(order, skuId), 0))

export const endDelivery = ({ id }: Order, caller: Caller) => endTurn(delivery, id, caller)

/** Until all is delivered that the own workshop has finished. */
export function tellDelivery(order: Order, caller: Caller, isPart = false) {
  const isDue = order.finished.some((stage) => stage === lastStage(order))
  tellRest(delivery, order, isDue ? undelivered(order) : 0, caller, isPart)
}

/** Other factories don't tell what they have finished: they hear of what was sent back until they deliver again. */
export function tellSentBack(order: Order, caller: Caller) {
  if (order.factoryId === company) return tellDelivery(order, caller)
  const left = undelivered(order)
  const people = holdersOf('factoryDelivery', order.factoryId)
  const station = { ...delivery, title: '交货单被退回，请重新预约交货' }
  if (left) tellNext(station, order.id, `${nameOf(order)}，未交${left}件`, caller, people)
}
