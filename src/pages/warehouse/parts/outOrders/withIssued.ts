import type { Paging } from '@/api/action'
import { returnStatuses } from '@/domain/warehouse/outOrders/outLine'
import type { ListedOutOrder, OutOrderFilter } from '@/domain/warehouse/outOrders/outOrder'

export interface DeskOrder extends ListedOutOrder {
  /** All of it has left. */
  isOut: boolean
}

/** The server tells only by its filter whether an order is issued: of a page, those are among its first issued ones. */
export const withIssued =
  (load: (query: OutOrderFilter & Paging) => Promise<ListedOutOrder[]>) =>
  async (query: OutOrderFilter & Paging): Promise<DeskOrder[]> => {
    const pageSize = query.currentPage * query.pageSize
    const [orders, issued] = await Promise.all([
      load(query),
      query.outStoreStatus === returnStatuses.open
        ? []
        : load({ ...query, outStoreStatus: returnStatuses.issued, currentPage: 1, pageSize }),
    ])
    return orders.map((order) => ({ ...order, isOut: issued.some(({ id }) => id === order.id) }))
  }
