import { accSub } from '@/domain/arithmetic'
import type { AssignedWork } from '@/domain/production/pieceWork/stepProgress'
import type { Share } from './finishOnce'

type Counts = Pick<AssignedWork, 'receiveQuantity' | 'quantity' | 'inferiorQuantity' | 'reworkQuantity'>

/**
 * What was booked of a worker's share since it was shown, under the names by which it is sent. With its first pieces the share
 * leaves the tab that it was shown in: after a lost answer this alone tells that they were booked.
 */
export const bookedSince = (shown: Counts, { id, ...now }: Share) => ({
  id,
  feiStepId: id,
  receiveQuantity: accSub(now.receiveQuantity, shown.receiveQuantity),
  qualifiedQuantity: accSub(now.quantity, shown.quantity),
  inferiorQuantity: accSub(now.inferiorQuantity, shown.inferiorQuantity),
  reworkQuantity: accSub(now.reworkQuantity, shown.reworkQuantity),
})
