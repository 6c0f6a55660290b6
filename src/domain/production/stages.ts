// Which stages of an order somebody sees, and how they stand.
import { stageMarks, stages, stepTypes, type Stage, type StageState, type StageStatuses } from './order'

const { cutting, workshop, tail } = stepTypes
const isFinished = (status: number) => status === stageMarks.finished
const hasReceived = (status: number) => status === stageMarks.received

/** The stages of an order, in its own sequence. Without a tail section there is no tail. */
export const stagesOf = (productionType: string | number | undefined, hasTail: boolean) =>
  String(productionType ?? '')
    .split(',')
    .flatMap((type) => (hasTail ? stages : ([cutting, workshop] as const)).filter((stage) => type === String(stage)))

export function stageStates(statuses: StageStatuses, stages: readonly Stage[]): Record<Stage, StageState> {
  const isCut = isFinished(statuses.bedFinishStatus)
  const isSewn = isFinished(statuses.carFinishStatus)
  const sees = (...some: Stage[]) => some.some((stage) => stages.includes(stage))
  return {
    [cutting]: { name: '裁床', ifFinsh: isCut },
    [workshop]: {
      name: '车间',
      ifFinsh: isSewn,
      receiveStatus: hasReceived(statuses.carReceiveStatus),
      closeFinsh: !(sees(cutting) && isCut),
    },
    [tail]: {
      name: '尾部',
      ifFinsh: isFinished(statuses.tailFinishStatus),
      receiveStatus: hasReceived(statuses.tailReceiveStatus),
      closeFinsh: !(sees(tail) || (sees(cutting, workshop) && isSewn)),
    },
  }
}

/** The stage that an order opens with: the first one that isn't finished, or the last. */
export const openingStage = (states: Record<Stage, StageState>, stages: readonly Stage[]) =>
  stages.find((stage) => !states[stage].ifFinsh) ?? stages.at(-1)
