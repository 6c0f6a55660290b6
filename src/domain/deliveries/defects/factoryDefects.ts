// What a factory sees of its defects, and says to them.
import type { Id } from '../../id'
import { type CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'

/** What the factory says to its defects. */
export const factoryAnswers = { none: 1, agreed: 2, disagreed: 3 } as const
export type FactoryAnswer = CodeOf<typeof factoryAnswers>

export const factoryAnswerStates: Record<FactoryAnswer, StateLabel> = {
  [factoryAnswers.none]: stateLabel('未确认'),
  [factoryAnswers.agreed]: stateLabel('同意'),
  [factoryAnswers.disagreed]: stateLabel('不同意'),
}

/** Its factory sees only the defects that are its own. */
export interface FactoryDefects {
  deliveryFlowId: number
  deliveryNum: string
  orderId: string
  productionBatchNum: string
  num: string
  img: string
  factoryInferiorStatus: FactoryAnswer
  detail: { code: string; factoryInferior: number; reason: string }[]
}

export interface FactoryDefectsQuery {
  productionBatchNum?: string
  orderId?: string
  num?: string
  deliveryNum?: string
  factoryInferiorStatus?: Id
}
