// A worker finishes his share of a step once, also when the answer gets lost.
import { registerFinish } from '@/api/production/feiApi'
import type { AssignedWork } from '@/domain/production/pieceWork/stepProgress'
import { openOrDone } from '@/domain/states'
import { sendOnce } from '@/utils/sending/sendOnce'

export type Share = Pick<
  AssignedWork,
  'id' | 'finishStatus' | 'receiveQuantity' | 'quantity' | 'inferiorQuantity' | 'reworkQuantity'
>

/** `read` answers the shares of all who work on the same goods. */
export const finishOnce = (feiStepId: number, read: () => Promise<Share[]>) =>
  sendOnce(registerFinish, { feiStepId }, async () =>
    (await read())
      .filter(({ id, finishStatus }) => id === feiStepId && finishStatus === openOrDone.done)
      .map(() => ({ feiStepId })),
  )

/** All who work on some goods, step by step. */
export const sharesIn = (steps: readonly { registerUser: AssignedWork[] }[] = []): Share[] =>
  steps.flatMap(({ registerUser }) => registerUser)
