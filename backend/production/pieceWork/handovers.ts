// Hand-overs: bundles that cutting gives to the workshop, and SKUs that the workshop gives to the tail.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { Records } from '../../records'
import { day } from '../../time'
import { ticketOf, tickets } from '../cutting/tickets'
import { firstOrders } from '../orders/orders'

/** What one stage has handed to the next: tickets to the workshop, SKUs to the tail. */
export interface Handover {
  id: number
  orderId: number
  /** The stage that gets it. */
  to: LaterStage
  createTime: string
}

export const handovers = new Records<Handover>(() => {
  const { large, small, current } = firstOrders
  return [
    { orderId: large, to: stepTypes.workshop, createTime: `${day(-15)} 09:00:00` },
    { orderId: small, to: stepTypes.workshop, createTime: `${day(-14)} 09:00:00` },
    { orderId: current, to: stepTypes.workshop, createTime: `${day(-8)} 08:30:00` },
    { orderId: current, to: stepTypes.workshop, createTime: `${day(-1)} 16:40:00` },
    { orderId: current, to: stepTypes.tail, createTime: `${day(-2)} 17:10:00` },
  ]
})

export interface StoredHandoverLine {
  id: number
  flowId: number
  /** The order that goes on with it; 0 while that has not been put out. */
  orderId: number
  /** The ticket, or the SKU. */
  refId: number
  number: number
  takeNumber: number
}

export const handoverLines = new Records<StoredHandoverLine>(() => {
  const { large, small, current } = firstOrders
  const bundles = (flowId: number, orderId: number, [first, last]: number[], received = true) =>
    Array.from({ length: last - first + 1 }, (_, index) => ({
      flowId,
      orderId,
      refId: ticketOf(orderId, first + index),
      number: 20,
      takeNumber: received ? 20 : 0,
    }))
  return [
    ...bundles(1, large, [1, 200]),
    ...bundles(2, small, [1, 20]),
    ...bundles(3, current, [1, 10]),
    ...bundles(4, current, [11, 12], false),
    { flowId: 5, orderId: current, refId: 1, number: 30, takeNumber: 30 },
    { flowId: 5, orderId: current, refId: 2, number: 20, takeNumber: 5 },
  ]
})

export const linesOf = (flowId: number) => handoverLines.inOrder((line) => line.flowId === flowId)

/** The SKU of a bundle, or the one that was handed over itself. */
export const skuOfLine = ({ flowId, refId }: Pick<StoredHandoverLine, 'flowId' | 'refId'>) =>
  handovers.get(flowId).to === stepTypes.workshop ? tickets.get(refId).skuId : refId

/** Pieces of a SKU that an order has handed to a stage. */
export function handedTo(stage: LaterStage, orderId: number, skuId: number) {
  const given = handovers.all((flow) => flow.to === stage && flow.orderId === orderId)
  return sumBy(
    given.flatMap(({ id }) => linesOf(id)).filter((line) => skuOfLine(line) === skuId),
    'number',
  )
}

/** What an order gets in a stage, received or not. */
export const linesTo = (orderId: number, stage: LaterStage) =>
  handoverLines.inOrder((line) => line.orderId === orderId && handovers.get(line.flowId).to === stage)

/** Pieces that an order's workshop or tail has received; of one SKU, if named. */
export function arrived(orderId: number, stage: LaterStage, skuId?: number) {
  const lines = linesTo(orderId, stage).filter((line) => !skuId || skuOfLine(line) === skuId)
  return sumBy(lines, 'takeNumber')
}

/** Pieces that can still be received: a bundle is received at once, a SKU in parts. */
export const stillToCome = ({ flowId, number, takeNumber }: StoredHandoverLine) =>
  handovers.get(flowId).to === stepTypes.workshop && takeNumber ? 0 : number - takeNumber

/** The hand-over that took a bundle to the workshop. */
export const handoverOf = (ticketId: number) =>
  handoverLines.find(({ refId, flowId }) => refId === ticketId && handovers.get(flowId).to === stepTypes.workshop)

/** The order that a bundle is with: who has cut it, or who goes on with it. */
export const holderOf = ({ id, orderId }: { id: number; orderId: number }) => handoverOf(id)?.orderId || orderId
