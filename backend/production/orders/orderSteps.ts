// The steps of the production orders: each order keeps them as its style had them when it was put out.
import { stepTypes } from '@/domain/production/order'
import type { ProductionStep } from '@/domain/production/orderSteps'
import { Records } from '../../records'
import { firstOrders } from './orders'

/** What only a craft has: the style's craft it was copied from, and how much of it is to be done. */
interface CraftWork {
  craftId: number
  part: string
  categoryColor: string
  unit: number
  quantity: number | ''
}

/** A step as it is copied from the style to an order. */
export interface StepCopy extends Omit<ProductionStep, 'id'> {
  craft?: CraftWork
}

const step = (type: number, name: string, price: number, technical = ''): StepCopy => ({
  type,
  name,
  price,
  technical,
  miPrice: '',
  sort: 1,
  isOpen: 0,
  isCount: 0,
  time: '',
})

const usualSteps = [
  step(stepTypes.cutting, '裁剪', 0.2, '刀口齐，不偏位'),
  step(stepTypes.workshop, '合肩缝', 0.35, '加衬条'),
  step(stepTypes.workshop, '上领', 0.5, '领口不起浪'),
  step(stepTypes.workshop, '锁边', 0.4),
  step(stepTypes.tail, '剪线头', 0.15),
  step(stepTypes.tail, '整烫', 0.25, '中温'),
].map((each, place) => ({ ...each, sort: place + 1 }))

export interface StoredStep extends StepCopy {
  id: number
  orderId: number
  /** What it came too late for: nobody does it on these pieces. */
  gone?: GonePieces[]
}

/** Of a bundle or SKU that a hand-over has brought. */
export interface GonePieces {
  flowId: number
  refId: number
  /** Good ones that had left. */
  quantity: number
  /** A later step had found them faulty. */
  faulty: number
}

/** The steps of an order; those of finishing are tail steps that the company does itself on what is delivered. */
export const orderSteps = new Records<StoredStep>(() => {
  const { past, large, small, current, fresh } = firstOrders
  return [large, small, past, current, fresh].flatMap((orderId) => usualSteps.map((step) => ({ orderId, ...step })))
})

/** In the order in which the goods pass them. */
export const orderStepsOf = (order: string | number, stage: number) =>
  orderSteps
    .inOrder(({ orderId, type }) => orderId === Number(order) && type === stage)
    .sort((one, other) => one.sort - other.sort)
