/*
 * Gives one production step of the goods ticked on several cards to chosen workers, in two phases.
 * askForWorkers checks the ticks and keeps the goods in `waiting`, which distribute reads, so it
 * has to come first. Before posting, the current shares are read from the server and compared with
 * what the cards know; a conflict in one row ends the whole attempt with a toast while nothing has
 * been sent. Only then do the shares go out, one request per flow.
 */
import { shallowRef } from 'vue'
import type { Id } from '@/domain/id'
import type { HandoverCard } from '@/domain/production/pieceWork/stepBoard'
import type { AssignedWork, GoodsInWork, NewShare } from '@/domain/production/pieceWork/stepProgress'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'
import type { BoardStage } from './boardStages'
import { nameOf, rowsToChange } from './rowsToChange'
import { giveShares, isAt, worksNow } from './shares'

type Worker = { userId: number | '' }

interface Waiting {
  stage: BoardStage
  goods: { card: HandoverCard; row: GoodsInWork }[]
  step: string
}

/** Gives the chosen step of all ticked rows to workers: first asks for them, then posts. */
export function useDistribution(orderId: () => Id, renew: () => unknown) {
  /** What waits for its workers. */
  const waiting = shallowRef<Waiting>()

  function askForWorkers(cards: readonly HandoverCard[], stage: BoardStage, finished: boolean) {
    const ticked = cards.filter(({ tickedRows }) => tickedRows.length)
    // With nothing ticked, the first card stands in, so that rowsToChange still has a card to
    // judge.
    const [first = cards[0]] = ticked
    if (!rowsToChange(first, stage, finished)) return
    if (ticked.some(({ step }) => step !== first.step)) return toast('勾选的货选了不同工序，请选择同一道工序')
    const goods = ticked.flatMap((card) => card.tickedRows.map((row) => ({ card, row })))
    waiting.value = { stage, goods, step: first.step }
  }

  const works = async ({ stage, goods }: Waiting) => {
    // Several cards can belong to one flow, whose shares need reading only once.
    const flows = [...new Set(goods.map(({ card }) => card.flow.flowId))]
    return (await Promise.all(flows.map((flowId) => worksNow(stage, { flowId, productionOrderId: orderId() })))).flat()
  }

  const give = posting({ renew }, async (chosen: Waiting, users: Worker[]) => {
    const { stage, goods } = chosen
    const now = await works(chosen)
    const shares: NewShare[] = []
    for (const { card, row } of goods) {
      const holder = card.worksOn(row).find(({ registerUser }) => users.some(({ userId }) => userId === registerUser))
      if (holder) return toast(`${goods.length > 1 ? `${nameOf(row)}：` : ''}${holder.registerUserName}已分配`)
      const orderStep = card.stepOf(stage.type)
      if (!orderStep) return toast('该工序不能在此分配')
      const isKnown = ({ id }: AssignedWork) => card.worksOn(row).some((work) => work.id === id)
      // A share that the server knows and the card doesn't was made after the card was loaded.
      const added = now.filter(isAt({ feiId: row.id, productionStepId: orderStep.id })).find((work) => !isKnown(work))
      if (added) return toast(`${nameOf(row)}：同事刚才已分配给${added.registerUserName}，请核对`)
      for (const { userId } of users)
        shares.push({
          productionOrder: card.flow.flowId,
          productionStepId: orderStep.id,
          feiId: row.id,
          registerUser: userId,
          type: stage.type,
          distributQuantity: row.takeNum,
        })
    }
    for (const flow of new Set(goods.map(({ card }) => card.flow))) {
      const own = shares.filter(({ productionOrder }) => productionOrder === flow.flowId)
      const [{ productionOrder, productionStepId }] = own
      // Two workers for rows 7 and 8 make four shares, but the ids must read "7,8", hence the Set.
      const feiIds = [...new Set(own.map(({ feiId }) => feiId))].join(',')
      const sent = { feiSteps: JSON.stringify(own), productionOrder, productionStepId, feiIds }
      await giveShares(stage, sent, () => works(chosen))
    }
    toastSuccess('分配成功')
  })
  const distribute = (chosen: Worker | Worker[]) => give(waiting.value!, [chosen].flat())

  return { waiting, askForWorkers, distribute }
}
