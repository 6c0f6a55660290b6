// The SKUs of the production orders.
import { Records } from '../../records'
import { skus } from '../../styles/styles'
import { firstOrders, orders, type Order } from './orders'

/** One SKU of an order. */
export interface OrderLine {
  id: number
  orderId: number
  skuId: number
  quantity: number
  /** What the workshop and the tail have finished of it. */
  carFinishQuantity?: number
  tailFinishQuantity?: number
}

export const orderLines = new Records<OrderLine>(() => {
  const { past, large, small, current, fresh } = firstOrders
  const lines = (orderId: number, categoryId: number, count: number, quantity: number) =>
    skus
      .inOrder((sku) => sku.categoryId === categoryId)
      .slice(0, count)
      .map(({ id }) => ({ orderId, skuId: id, quantity }))
  return [
    ...lines(large, 3, 40, 200),
    ...lines(small, 3, 4, 200),
    ...lines(past, 1, 4, 50).map((line) => ({ ...line, carFinishQuantity: 50 })),
    ...lines(current, 1, 8, 60),
    ...lines(fresh, 2, 3, 40),
  ]
})

export const orderLinesOf = (order: string | number) => orderLines.inOrder(({ orderId }) => orderId === Number(order))

/** What an order makes of a SKU. */
export const orderedOf = ({ id }: Pick<Order, 'id'>, skuId: number) =>
  orderLines.find((line) => line.orderId === id && line.skuId === skuId)?.quantity ?? 0

/** The pieces of a SKU that one putting-out covers: its orders carry the same pieces through different hands. */
export function piecesOf(outBatchId: number, skuId: number, counts: (order: Order) => boolean = () => true) {
  const own = orders.all((order) => order.outBatchId === outBatchId && counts(order)).map(({ id }) => id)
  const lines = orderLines.all((line) => line.skuId === skuId && own.includes(line.orderId))
  return Math.max(0, ...lines.map(({ quantity }) => quantity))
}
