// The bundles that orders are cut into. With its number a bundle has its fei ticket.
import { Records } from '../../records'
import { day } from '../../time'
import { orderLinesOf } from '../orders/orderLines'
import { firstOrders } from '../orders/orders'

/** A bundle: a line of the layout, and a fei ticket as soon as it has a number. */
export interface Ticket {
  id: number
  orderId: number
  skuId: number
  number: number
  quantity: number
  num: string
  bed: number | ''
  /** When it got its number. */
  createTime: string
}

/** Short enough for its code to stay clear of the label's text. */
export const ticketNum = (id: number) => `F${String(id).padStart(6, '0')}`

export const tickets = new Records<Ticket>(() => {
  const { large, small, current } = firstOrders
  const bundles = (orderId: number, each: number) =>
    orderLinesOf(orderId)
      .flatMap(({ skuId }) => Array.from({ length: each }, () => ({ orderId, skuId })))
      .map((bundle, index) => ({
        ...bundle,
        number: index + 1,
        quantity: 20,
        bed: 1,
        createTime: `${day(-10)} 09:00:00`,
      }))
  return [...bundles(large, 10), ...bundles(small, 10), ...bundles(current, 2)].map((bundle, index) => ({
    ...bundle,
    num: ticketNum(index + 1),
  }))
})

/** The ticket of a bundle by the bundle's number. */
export const ticketOf = (orderId: number, number: number) =>
  tickets.find((ticket) => ticket.orderId === orderId && ticket.number === number)!.id

/** The bundles of an order in their sequence; those that have their tickets. */
export const orderBundles = (orderId: string | number) => tickets.inOrder((each) => each.orderId === Number(orderId))
export const orderTickets = (orderId: string | number) => orderBundles(orderId).filter(({ num }) => num)
