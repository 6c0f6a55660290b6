import type { StateLabel } from '../states'

/** How many pieces of a colour and size a store would order. */
export interface OrderIntention {
  id: number
  categoryId: number
  brandId: number
  color: string
  size: string
  quantity: number | ''
  /** The same on all lines of a store. */
  totalQuantity: number | ''
  memo: string
}

export type SentIntention = Omit<OrderIntention, 'id'> & { id: number | '' }

/** How near the style is to being ordered. */
export type IntentionStatus = 0 | 1 | 2 | 3

export interface ListedIntention extends OrderIntention {
  brandName: string
  refStatus: IntentionStatus
}

export const intentionStatuses: Record<IntentionStatus, StateLabel> = {
  0: ['未建款', 'idle'],
  1: ['未终审', 'attention'],
  2: ['未通知下单', 'running'],
  3: ['已通知下单', 'done'],
}
