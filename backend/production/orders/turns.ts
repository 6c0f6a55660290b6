// Whose turn it is with an order: its factory's once it is put out, the next stage's once something is handed over, its
// merchandiser's once it is cut, and whoever delivers it once all is finished.
import { toDoStatus } from '@/domain/approvals/toDo'
import type { WorkRight } from '@/domain/approvals/workplaces'
import { sumBy } from '@/domain/arithmetic'
import { stages, stepTypes, type LaterStage } from '@/domain/production/order'
import type { WorkType } from '@/domain/production/pieceWork/feiStep'
import {
  endTurn,
  holdersOf,
  keepTurn,
  nobody,
  stations,
  tellNext,
  tellToo,
  type Giver,
  type Station,
} from '../../approvals/next'
import { passToDo, toDos, type StoredToDo } from '../../approvals/toDos'
import { isBatchOver, leftToDeliver } from '../../deliveries/receiving/deliverable'
import { company } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { styles } from '../../styles/styles'
import type { FeiStep } from '../pieceWork/feiSteps'
import { linesTo, stillToCome } from '../pieceWork/handovers'
import { isStepThrough, receivable, stepOf } from '../pieceWork/shares'
import { orderLinesOf } from './orderLines'
import { orders, type Order } from './orders'
import { orderStepsOf } from './orderSteps'
import { covers, getsNoMore, lastStage, laterStages } from './successors'

const nameOf = ({ batchNum, categoryId }: Order) => `${batchNum}，款号${styles.get(categoryId).categoryNum}`

const summary = (order: Order) =>
  `${nameOf(order)}，${sumBy(orderLinesOf(order.id), 'quantity')}件，交货日期${order.deliveryDate}`

/** Who begins with an order in the own workshop. */
const beginners = {
  [stepTypes.cutting]: 'productionEditFeiList',
  [stepTypes.workshop]: 'productionCarReceive',
  [stepTypes.tail]: 'productionTailReceive',
} as const

export function tellFactory(order: Order, caller: Giver) {
  const first = stages.find((stage) => covers(order, stage))
  const right = order.factoryId === company && first !== undefined ? beginners[first] : 'productionOrderList'
  tellNext(stations.newOrder, order.id, summary(order), caller, holdersOf(right, order.factoryId))
}

/** Pieces wait for somebody. Whoever has done a part of the work himself hears of the rest, too. */
function tellRest(station: Station, order: Order, pieces: number, caller: Giver, isPart: boolean, people?: number[]) {
  endTurn(station, order.id, caller)
  const giver = isPart ? nobody : caller
  if (pieces) tellNext(station, order.id, `${nameOf(order)}，${pieces}件`, giver, people)
}

/** A stage hears what it can still receive, until that is nothing or it is finished. */
export function tellStage(stage: LaterStage, order: Order, caller: Giver, isPart: boolean) {
  const station = stage === stepTypes.workshop ? stations.bundlesToCome : stations.skusToCome
  if (order.factoryId !== company) {
    // It receives nothing in the app, and hears what has come until it delivers.
    const people = holdersOf('productionOrderList', order.factoryId)
    return tellRest({ ...stations.newOrder, title: station.title }, order, undelivered(order), caller, isPart, people)
  }
  const toCome = order.finished.includes(stage) ? 0 : sumBy(linesTo(order.id, stage), stillToCome)
  tellRest(station, order, toCome, caller, isPart, holdersOf(beginners[stage], order.factoryId))
  tellThrough(stage, order, caller)
}

const through = {
  [stepTypes.workshop]: { subject: '车间做完', title: '车间工序已做完，请交货并完工', right: 'productionOrderList' },
  [stepTypes.tail]: { subject: '尾部做完', title: '尾部工序已做完，请完工', right: 'productionOrderList' },
} as const
const enders = { [stepTypes.workshop]: 'productionCarFinish', [stepTypes.tail]: 'productionTailFinish' } as const

/** Whoever ends a stage hears when the workers are through with all that it gets. */
export function tellThrough(stage: LaterStage, order: Order, caller: Giver) {
  const lines = linesTo(order.id, stage)
  const received = lines.filter(({ takeNumber }) => takeNumber)
  const works = orderStepsOf(order.id, stage).flatMap(({ id: stepId }) =>
    received.map(({ flowId, refId }) => ({ type: stage, stepId, flowId, refId })),
  )
  const isComplete = getsNoMore(order, stage) && !lines.some(stillToCome)
  const isDue = !order.finished.includes(stage) && isComplete && works.length > 0 && works.every(isStepThrough)
  keepTurn(through[stage], order.id, isDue, nameOf(order), caller, holdersOf(enders[stage], order.factoryId))
}

/** A stage has ended, or goes on. Those after it, which other orders may have, end when nothing more can come. */
export function tellLaterStages({ purchaseOrderId }: Order) {
  for (const order of orders.all((each) => each.purchaseOrderId === purchaseOrderId))
    laterStages.forEach((stage) => tellThrough(stage, order, nobody))
}

/** A finished stage goes on. */
export function openAgain(order: Order, stage: LaterStage) {
  if (!order.finished.includes(stage)) return
  order.finished = order.finished.filter((each) => each !== stage)
  tellDelivery(order, nobody)
  tellLaterStages(order)
}

export const tellMerchandiser = (order: Order, cut: number, caller: Caller) =>
  tellNext(stations.cutDone, order.id, `${nameOf(order)}，裁货${cut}件`, caller, [order.merchandiserId])

/** Nothing more of its purchase is put out: whoever makes it, or follows it, asks whether that goes on. */
export function tellCalledOff(order: Order, caller: Caller) {
  if (isBatchOver(order) || order.deliveryFinished) return
  tellMakers(stations.calledOff, order, summary(order), caller, holdersOf('productionOrderList', order.factoryId))
}

/** Those who make an order find it among their own, its merchandiser among those that he follows. */
export function tellMakers(station: Station, order: Order, told: string, caller: Caller, makers: number[]) {
  const { id, merchandiserId } = order
  const others = makers.filter((maker) => maker !== merchandiserId)
  tellNext(station, id, told, caller, others)
  tellToo({ ...station, right: 'productionFollowList' }, id, told, caller, [merchandiserId])
}

/** What its former merchandiser had still to see to is the new one's. */
export function passFollowedOn({ id, merchandiserId }: Order, { member }: Caller) {
  const isFollowed = ({ refId, content2, status }: StoredToDo) =>
    refId === id && content2 === 'productionFollowList' && status === toDoStatus.open
  toDos.all(isFollowed).forEach((toDo) => passToDo([toDo], [merchandiserId], member!.id))
}

export const endTurnOf = ({ id }: Order, caller: Caller) => endTurn(stations.newOrder, id, caller)

/** Each worker of an order has a turn of his own, until he receives some of the work. */
const workOf = (userId: number) => ({ subject: `工序分配${userId}`, title: '有新的工序分配给您' })
const workRights: Partial<Record<WorkType, WorkRight>> = {
  [stepTypes.workshop]: 'mobileCarTask',
  [stepTypes.tail]: 'tailTask',
  [stepTypes.finishing]: 'qualityTailTask',
  [stepTypes.inspection]: 'qualityTask',
}

export const tellWorker = (stage: LaterStage, order: Order, userId: number, caller: Caller) =>
  tellNext({ ...workOf(userId), right: workRights[stage] }, order.id, nameOf(order), caller, [userId])

/** Of delivered pieces he hears when the first ones have reached his step. */
export function tellReached(shares: FeiStep[]) {
  for (const share of shares.filter((each) => !each.receiveQuantity && receivable(each))) {
    const { userId, type } = share
    const order = orders.get(stepOf(share).orderId)
    keepTurn({ ...workOf(userId), right: workRights[type] }, order.id, true, nameOf(order), nobody, [userId])
  }
}

export const endWork = (orderId: number, userId: number, caller: Giver) => endTurn(workOf(userId), orderId, caller)

const delivery: Station = { subject: '预约交货', title: '加工单已完工，请预约交货', right: 'factoryDelivery' }

/** What can still be booked. */
const undelivered = (order: Order) =>
  sumBy(orderLinesOf(order.id), ({ skuId }) => Math.max(leftToDeliver(order, skuId), 0))

export const endDelivery = ({ id }: Order, caller: Caller) => endTurn(delivery, id, caller)

/** Until all is delivered that the own workshop has finished. */
export function tellDelivery(order: Order, caller: Giver, isPart = false) {
  const isDue = !order.deliveryFinished && order.finished.some((stage) => stage === lastStage(order))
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
