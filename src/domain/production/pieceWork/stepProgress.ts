// How far the production steps of a bundle or SKU have come, and who works on them.
import { Mul, showPrice, sumBy, type Quantity } from '../../arithmetic'
import type { Id } from '../../id'
import { openOrDone, stateLabel, type StateLabel } from '../../states'

/** A fei step as those who assign the work see it. */
export interface AssignedWork {
  id: number
  /** The worker. */
  registerUser: number
  registerUserName: string
  distributQuantity: Quantity
  receiveQuantity: Quantity
  /** The good ones among the registered pieces. */
  quantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
  /** A code of `openOrDone`. */
  finishStatus: number
  /** That of the whole step. */
  stepFinishStatus: number
  /** 1 once work has been registered. */
  isRegister: number
}

export interface AssignedStep {
  id: number
  name: string
  /** Where it is done: a code of `stepTypes`. */
  type: number
  registerUser: AssignedWork[]
}

/** A bundle in the workshop, or a SKU from there on, with its steps in their order. */
export interface GoodsInWork {
  /** The fei ticket, or the SKU. */
  id: number
  /** The bundle's number. */
  number?: number
  /** The ticket's number, or the SKU's code. */
  num: string
  categoryNum: string
  color: string
  size: string
  /** Pieces that the stage has received. */
  takeNum: number
  /** In inspection: pieces that wait for it. */
  needQuantityNumber?: number
  /** The line of their receipt. */
  handoverId: number
  step: AssignedStep[]
}

export const finishState = (finished: boolean): StateLabel => (finished ? stateLabel('已完成') : stateLabel('未完成'))

/** A step is through when its last worker's record says so. */
export const isStepFinished = ({ registerUser }: Pick<AssignedStep, 'registerUser'>) =>
  registerUser.at(-1)?.stepFinishStatus === openOrDone.done

type Count = 'quantity' | 'inferiorQuantity' | 'reworkQuantity'

/** What all workers of a step have registered. */
export const sumOf = (works: readonly AssignedWork[], count: Count) => sumBy(works, count)

export interface GoodsQuery {
  flowId: Id
  productionOrderId: Id
  skuId?: Id
}

/** Gives a step of some bundles or SKUs to workers. */
export interface Distribution {
  /** The hand-over that brought them. */
  productionOrder: Id
  productionStepId: Id
  /** JSON: a list of `NewShare`. */
  feiSteps: string
  /** Joined by ",". */
  feiIds: string
}

export interface NewShare {
  productionOrder: Id
  productionStepId: Id
  /** The fei ticket, or the SKU. */
  feiId: Id
  registerUser: Id
  type: number
  distributQuantity: number
}

/** Finished pieces and what they pay, as a question names them before they are deleted. */
export const piecesAndPay = (quantity: Quantity, price?: Quantity) =>
  `${quantity}件${Number(price) ? ` ${showPrice(Mul(price, quantity))}元` : ''}`
