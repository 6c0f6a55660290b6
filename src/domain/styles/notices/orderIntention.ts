import { stateLabel, type StateLabel } from '../../states'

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
export type IntentionStatus = 0 | 1 | 2 | 3 | 4

export interface ListedIntention extends OrderIntention {
  brandName: string
  refStatus: IntentionStatus
}

export const intentionStatuses: Record<IntentionStatus, StateLabel> = {
  0: stateLabel('未建款'),
  1: stateLabel('未终审'),
  2: stateLabel('未通知下单'),
  3: stateLabel('已通知下单'),
  4: stateLabel('暂未定义'),
}
