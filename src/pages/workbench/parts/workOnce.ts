// What a worker does with his share of a step, each once, also when an answer gets lost.
import { felStepReceive, registerFel, registerFinish } from '@/api/production/feiApi'
import { accSub, type Quantity } from '@/domain/arithmetic'
import type { AssignedWork } from '@/domain/production/pieceWork/stepProgress'
import type { WorkRegister } from '@/domain/production/pieceWork/workerTasks'
import { openOrDone } from '@/domain/states'
import { sendOnce } from '@/utils/sending/sendOnce'

type Counts = Pick<AssignedWork, 'receiveQuantity' | 'quantity' | 'inferiorQuantity' | 'reworkQuantity'>

/** A worker's share, as it is read when an answer got lost. */
export type Share = Counts & Pick<AssignedWork, 'id' | 'finishStatus'>

/** `before` is what the worker sees of it, `read` answers the shares of all who work on the same goods. */
export function workOnce(feiStepId: number, before: Counts, read: () => Promise<Share[]>) {
  const shares = async () => (await read()).filter(({ id }) => id === feiStepId)
  const since = (share: Share, count: keyof Counts) => accSub(share[count], before[count])
  return {
    receive: (receiveQuantity: Quantity) =>
      sendOnce(felStepReceive, { id: feiStepId, receiveQuantity: receiveQuantity! }, async () =>
        (await shares()).map((share) => ({ id: feiStepId, receiveQuantity: since(share, 'receiveQuantity') })),
      ),
    register: (work: Omit<WorkRegister, 'feiStepId'>) =>
      sendOnce(registerFel, { feiStepId, ...work }, async () =>
        (await shares()).map((share) => ({
          feiStepId,
          qualifiedQuantity: since(share, 'quantity'),
          inferiorQuantity: since(share, 'inferiorQuantity'),
          reworkQuantity: since(share, 'reworkQuantity'),
        })),
      ),
    finish: () =>
      sendOnce(registerFinish, { feiStepId }, async () =>
        (await shares()).filter(({ finishStatus }) => finishStatus === openOrDone.done).map(() => ({ feiStepId })),
      ),
  }
}

/** All who work on some goods, step by step. */
export const sharesIn = (steps: readonly { registerUser: AssignedWork[] }[] = []): Share[] =>
  steps.flatMap(({ registerUser }) => registerUser)
