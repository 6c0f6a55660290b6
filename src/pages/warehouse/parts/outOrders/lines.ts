// What both kinds of lines say and ask.
import type { Fact } from '@/components/records/factList.vue'
import { auditStatuses, type OutOrder } from '@/domain/warehouse/outOrders/outOrder'

export const unaudited = ({ status }: Pick<OutOrder, 'status'>) =>
  status === auditStatuses.audited ? undefined : '请先审核出库单'

const joined = (texts: string[]) => [...new Set(texts)].join('，')

/** Where the goods of a line lie, or lay before they left. */
export const sourceOf = (places: readonly { depotName: string; position: string }[] = []): Fact[] => [
  ['出库仓库', joined(places.map(({ depotName }) => depotName))],
  ['仓位', joined(places.map(({ position }) => position)), 'strong'],
]
