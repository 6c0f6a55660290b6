import type { HandoverCard } from '@/domain/production/pieceWork/stepBoard'
import type { GoodsInWork } from '@/domain/production/pieceWork/stepProgress'
import { toast } from '@/utils/messages'
import type { BoardStage } from './boardStages'

/** The ticked rows of a hand-over; nothing when there are none, or the stage is through. */
export function rowsToChange({ tickedRows }: HandoverCard, stage: BoardStage, finished: boolean) {
  if (finished) return toast(stage.finished)
  if (tickedRows.length) return tickedRows
  toast('请选择菲票')
}

/** Which of many rows is meant. */
export const nameOf = ({ number, num }: GoodsInWork) => (number ? `扎号${number}` : num)
