// Hand-overs: bundles that cutting gives to the workshop, and SKUs that the workshop gives to the tail.
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { Records } from '../../records'
import { day } from '../../time'
import { ticketOf } from '../cutting/tickets'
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

export interface HandoverLine {
  id: number
  flowId: number
  /** The order that goes on with it; 0 while that has not been put out. */
  orderId: number
  /** The ticket, or the SKU. */
  refId: number
  number: number
  takeNumber: number
}

export const handoverLines = new Records<HandoverLine>(() => {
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

/** What an order gets in a stage, received or not. */
export const linesTo = (orderId: number, stage: LaterStage) =>
  handoverLines.inOrder((line) => line.orderId === orderId && handovers.get(line.flowId).to === stage)

/** The hand-over that took a bundle to the workshop. */
export const handoverOf = (ticketId: number) =>
  handoverLines.find(({ refId, flowId }) => refId === ticketId && handovers.get(flowId).to === stepTypes.workshop)

/** The order that a bundle is with: who has cut it, or who goes on with it. */
export const holderOf = ({ id, orderId }: { id: number; orderId: number }) => handoverOf(id)?.orderId || orderId
