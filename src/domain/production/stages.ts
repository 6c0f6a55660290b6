// Which stages of an order somebody sees, and how they stand.
import { stages, type Stage, type StageState, type StageStatuses } from './order'

const isFinished = (status: number) => status === 4
const hasReceived = (status: number) => status === 2

/** The stages of an order, in its own sequence. Without a tail section there is no tail. */
export const stagesOf = (productionType: string | undefined, hasTail: boolean) =>
  (productionType ?? '')
    .split(',')
    .flatMap((type) => (hasTail ? stages : ([0, 1] as const)).filter((stage) => type === String(stage)))

export function stageStates(statuses: StageStatuses, stages: readonly Stage[]): Record<Stage, StageState> {
  const [cutting, workshop, tail] = [statuses.bedFinishStatus, statuses.carFinishStatus, statuses.tailFinishStatus].map(
    isFinished,
  )
  const sees = (...some: Stage[]) => some.some((stage) => stages.includes(stage))
  return {
    0: { name: '裁床', ifFinsh: cutting },
    1: {
      name: '车间',
      ifFinsh: workshop,
      receiveStatus: hasReceived(statuses.carReceiveStatus),
      closeFinsh: !(sees(0) && cutting),
    },
    2: {
      name: '尾部',
      ifFinsh: tail,
      receiveStatus: hasReceived(statuses.tailReceiveStatus),
      closeFinsh: !(sees(2) || (sees(0, 1) && workshop)),
    },
  }
}

/** The stage that an order opens with: the last one that is finished, or the first. */
export const openingStage = (states: Record<Stage, StageState>, stages: readonly Stage[]) =>
  stages.findLast((stage) => states[stage].ifFinsh) ?? stages[0]
