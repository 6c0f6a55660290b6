// Whose turn it is with an order: its factory's once it is put out, the next stage's once something is handed over, its
// merchandiser's once it is cut, and whoever delivers it once all is finished.
import { toDoStatus } from '@/domain/approvals/toDo'
import type { WorkRight } from '@/domain/approvals/workplaces'
import { sumBy } from '@/domain/arithmetic'
import { stageNames, stages, stepTypes, type LaterStage } from '@/domain/production/order'
import type { WorkType } from '@/domain/production/pieceWork/feiStep'
import {
  endTurn,
  holdersOf,
  keepTurn,
  nobody,
  openTurns,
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
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { linesTo, stillToCome } from '../pieceWork/handovers'
import { isStepThrough, isThrough, receivable, stepOf } from '../pieceWork/shares'
import { withWorkshop } from '../pieceWork/whereabouts'
import { orderLinesOf } from './orderLines'
import { orders, type Order } from './orders'
import { orderStepsOf } from './orderSteps'
import { covers, getsNoMore, hasTail, lastStage, laterStages, predecessorsOf } from './successors'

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

/** It is somebody's turn as long as pieces wait for him. */
const keepPieces = (station: Station, order: Order, pieces: number, caller: Giver, people?: number[]) =>
  keepTurn(station, order.id, pieces > 0, `${nameOf(order)}，${pieces}件`, caller, people)

/** A stage hears what it can still receive, until that is nothing or it is finished. */
export function tellStage(stage: LaterStage, order: Order, caller: Giver) {
  const isWorkshop = stage === stepTypes.workshop
  if (order.factoryId !== company) {
    endTurnOf(order, caller)
    return askToDeliver(order, `${isWorkshop ? '裁片' : 'Sku'}已送出，做完请预约交货`, caller)
  }
  const station = isWorkshop ? stations.bundlesToCome : stations.skusToCome
  const toCome = order.finished.includes(stage) ? 0 : sumBy(linesTo(order.id, stage), stillToCome)
  keepPieces(station, order, toCome, caller, holdersOf(beginners[stage], order.factoryId))
  tellThrough(stage, order, caller)
}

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
  const name = stageNames[stage]
  const handsOver = stage === stepTypes.workshop && orderLinesOf(order.id).some(({ skuId }) => hasTail(order, skuId))
  const title = `${name}工序已做完，请${handsOver ? '交货并' : ''}完工`
  const station = { subject: `${name}做完`, title, right: 'productionOrderList', tab: stage } as const
  keepTurn(station, order.id, isDue, nameOf(order), caller, holdersOf(enders[stage], order.factoryId))
}

/** A stage has ended, or goes on. Those after it, which other orders may have, end when nothing more can come. */
export function tellLaterStages({ purchaseOrderId }: Pick<Order, 'purchaseOrderId'>, caller: Giver) {
  for (const order of orders.all((each) => each.purchaseOrderId === purchaseOrderId))
    laterStages.forEach((stage) => tellThrough(stage, order, caller))
}

/** A stage goes on, finished or not: what it makes is still to be delivered. */
export function openAgain(order: Order, stage: LaterStage, caller: Giver) {
  order.finished = order.finished.filter((each) => each !== stage)
  deliverMore(order, caller)
  tellLaterStages(order, caller)
}

/** An order has got the tail of what others have sewn: they hand over what they still hold. */
export function openGivers(order: Order, caller: Giver) {
  for (const { skuId } of orderLinesOf(order.id))
    for (const giver of predecessorsOf(order, stepTypes.tail, skuId))
      if (withWorkshop(giver.id, skuId) > 0) openAgain(giver, stepTypes.workshop, caller)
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

export const endTurnOf = ({ id }: Order, caller: Giver) => endTurn(stations.newOrder, id, caller)

/** Each worker of an order has a turn of his own at each workplace, until he has begun with all that waits for him there. */
const workRights: Partial<Record<WorkType, WorkRight>> = {
  [stepTypes.workshop]: 'mobileCarTask',
  [stepTypes.tail]: 'tailTask',
  [stepTypes.finishing]: 'qualityTailTask',
  [stepTypes.inspection]: 'qualityTask',
}
export const workOf = ({ userId, type }: FeiStep) => ({
  subject: `工序分配${userId},${type}`,
  title: '有新的工序分配给您',
  right: workRights[type],
})

export function tellWorker(share: FeiStep, caller: Giver) {
  const order = orders.get(stepOf(share).orderId)
  keepTurn(workOf(share), order.id, true, nameOf(order), caller, [share.userId])
}

/** Of delivered pieces he hears when the first ones have reached his step. */
export const tellReached = (shares: FeiStep[]) =>
  shares.filter((each) => !each.receiveQuantity && receivable(each)).forEach((share) => tellWorker(share, nobody))

export function endWork(share: FeiStep, caller: Giver) {
  const { orderId } = stepOf(share)
  const isOpen = ({ userId, type, receiveQuantity }: FeiStep) =>
    userId === share.userId && type === share.type && !receiveQuantity
  const waits = (each: FeiStep) => isOpen(each) && stepOf(each).orderId === orderId && !isThrough(each)
  if (!feiSteps.find(waits)) endTurn(workOf(share), orderId, caller)
}

const delivery: Station = { subject: '预约交货', title: '加工单已完工，请预约交货', right: 'factoryDelivery' }

/** What there is to book, without the little that may have been made beyond it. */
const undelivered = (order: Order) =>
  sumBy(orderLinesOf(order.id), ({ skuId }) => Math.max(leftToDeliver(order, skuId, false), 0))

export const endDelivery = ({ id }: Order, caller: Giver) => endTurn(delivery, id, caller)

/** Until all is delivered that the own workshop has finished, also while more is made. */
export function tellDelivery(order: Order, caller: Giver) {
  if (order.deliveryFinished) return endDelivery(order, caller)
  if (order.factoryId !== company) return
  const isFinished = order.finished.some((stage) => stage === lastStage(order))
  keepPieces(delivery, order, isFinished || openTurns(delivery, order.id).length ? undelivered(order) : 0, caller)
}

/** More is to be delivered than was thought, or once more. */
export function deliverMore(order: Order, caller: Giver) {
  order.deliveryFinished = false
  tellDelivery(order, caller)
}

/** Other factories don't tell what they have received or finished: they hear of what they hold until they deliver. */
function askToDeliver(order: Order, title: string, caller: Giver) {
  const people = holdersOf('factoryDelivery', order.factoryId)
  const left = undelivered(order)
  keepTurn({ ...delivery, title }, order.id, left > 0, `${nameOf(order)}，未交${left}件`, caller, people)
}

export function tellSentBack(order: Order, caller: Caller) {
  deliverMore(order, caller)
  if (order.factoryId !== company) askToDeliver(order, '交货单被退回，请重新预约交货', caller)
}
