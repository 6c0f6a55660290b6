// Who works on which step of the goods that a hand-over has brought, as the server holds it now.
import { isAmong, isSameCode } from '@/domain/options'
import type { Distribution, GoodsQuery, NewShare } from '@/domain/production/pieceWork/stepProgress'
import { sendOnce } from '@/utils/sending/sendOnce'
import type { BoardStage } from './boardStages'

/**
 * One row for each worker on a step of a bundle or SKU. The row keeps the share's own id, which
 * takeBackShares looks for, beside feiId and stepId; a step without workers gives no row.
 */
export const worksNow = async (stage: BoardStage, handover: GoodsQuery) =>
  (await stage.goods(handover)).flatMap(({ id: feiId, step }) =>
    step.flatMap(({ id: stepId, registerUser }) => registerUser.map((work) => ({ ...work, feiId, stepId }))),
  )

type Work = Awaited<ReturnType<typeof worksNow>>[number]

export const isAt =
  ({ feiId, productionStepId }: Pick<NewShare, 'feiId' | 'productionStepId'>) =>
  (work: Work) =>
    isSameCode(work.feiId, feiId) && isSameCode(work.stepId, productionStepId)

/**
 * The check reads the shares anew and answers with the request only if all of them are there. If
 * one of three is absent, the answer is empty.
 */
export const giveShares = (stage: BoardStage, sent: Distribution, read: () => Promise<Work[]>) =>
  sendOnce(stage.distribute, sent, async (asked) => {
    const works = await read()
    const isGiven = (share: NewShare) =>
      works.some((work) => isAt(share)(work) && isSameCode(work.registerUser, share.registerUser))
    return (JSON.parse(asked.feiSteps) as NewShare[]).every(isGiven) ? [asked] : []
  })

/**
 * The other way round: a single id that is still there makes the answer empty.
 */
export const takeBackShares = (stage: BoardStage, handover: GoodsQuery, ids: string) =>
  sendOnce(stage.remove, { ids }, async (asked) => {
    const works = await worksNow(stage, handover)
    return works.some(({ id }) => isAmong(asked.ids, id)) ? [] : [asked]
  })
