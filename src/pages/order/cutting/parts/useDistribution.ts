import { shallowRef } from 'vue'
import type { HandoverCard } from '@/domain/production/stepBoard'
import type { GoodsInWork, NewShare } from '@/domain/production/stepProgress'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/posting'
import type { BoardStage } from './boardStages'
import { rowsToChange } from './rowsToChange'

type Worker = { userId: number | '' }

/** Gives the chosen step of a hand-over's ticked rows to workers: first asks for them, then posts. */
export function useDistribution(renew: () => unknown) {
  /** What waits for its workers. */
  const waiting = shallowRef<{ card: HandoverCard; stage: BoardStage; rows: GoodsInWork[]; step: string }>()

  function askForWorkers(card: HandoverCard, stage: BoardStage, finished: boolean) {
    const rows = rowsToChange(card, stage, finished)
    if (rows) waiting.value = { card, stage, rows, step: card.step }
  }

  const distribute = posting({ renew }, async (chosen: Worker | Worker[]) => {
    const { card, stage, rows } = waiting.value!
    const users = [chosen].flat()
    for (const row of rows) {
      const holder = card.worksOn(row).find(({ registerUser }) => users.some(({ userId }) => userId === registerUser))
      if (holder) return toast(`${rows.length > 1 ? nameOf(row) : ''}${holder.registerUserName}已分配`)
    }
    const orderStep = card.stepOf(stage.type)
    if (!orderStep) return toast('该工序不能在此分配')
    const [productionOrder, productionStepId] = [card.flow.flowId, orderStep.id]
    const shares = rows.flatMap(({ id, takeNum }) =>
      users.map(({ userId }): NewShare => ({
        productionOrder,
        productionStepId,
        feiId: id,
        registerUser: userId,
        type: stage.type,
        distributQuantity: takeNum,
      })),
    )
    const feiIds = rows.map(({ id }) => id).join(',')
    await stage.distribute({ feiSteps: JSON.stringify(shares), productionOrder, productionStepId, feiIds })
    toastSuccess('分配成功')
  })

  return { waiting, askForWorkers, distribute }
}

/** Which of many rows is meant. */
const nameOf = ({ number, num }: GoodsInWork) => (number ? `扎号${number}：` : `${num}：`)
