// Steps that are to be done again.
import type { Choice } from '@/domain/options'
import { Records } from '../../records'

/** One step that is to be done again, on pieces of one SKU. */
export interface StoredReworkBatch {
  id: number
  /** Ordered in the workshop, by the inspection for the company's own people, or at a factory on returned goods. */
  kind: 'workshop' | 'internal' | 'return'
  orderId: number
  skuId: number
  feiId?: number
  stepName: string
  quantity: number
  price: number
  memo: string
  /** Whose fault it was: "0" the factory's, "2" the company's own. */
  qualityType: Choice
  /** The share that found the pieces, or the return note that brought them. */
  foundBy?: number
  returnFlowId?: number
  createUserId: number
  createTime: string
  finished: boolean
}

export const reworkBatches = new Records<StoredReworkBatch>(() => [], 8001)
