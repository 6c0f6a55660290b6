// Some orders are audited before their goods leave. Colleagues do that, or take it back, while the order is open.
import type { Action } from '@/components/actions/actions'
import { anyOutOrder, auditStatuses, type ListedOutOrder } from '@/domain/warehouse/outOrders/outOrder'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { toast } from '@/utils/messages'
import { single } from '@/utils/sending/single'
import { orderLists } from './beginOrder'

export const isAudited = ({ status }: Pick<ListedOutOrder, 'status'>) => status === auditStatuses.audited

/** The server checks it, too: where it can't be read, the order stays as it was. */
export async function renewAudit(order: ListedOutOrder) {
  const { id, num, type } = order
  const sought = { ...anyOutOrder, num, currentPage: 1, pageSize: 10 }
  const found = await orderLists[outRules[type].goods](sought).catch(() => [])
  order.status = found.find((each) => each.id === id)?.status ?? order.status
}

/** What is ticked leaves, if the order is audited by now. */
export const onceAudited = (order: ListedOutOrder, issuing: Action): Action => ({
  ...issuing,
  run: single(async () => {
    await renewAudit(order)
    return isAudited(order) ? issuing.run() : toast('请先审核出库单')
  }),
})
