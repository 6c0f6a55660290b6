// Rework on its way back to the factory: found, confirmed, returned on a note, signed for.
import type { Id } from '../../id'
import type { CodeOf } from '../../options'
import { openOrDone, stateLabel, type StateLabel } from '../../states'

/** Whether the pieces are set ready for the factory, or lie where they were found. */
export const transferStates: Record<CodeOf<typeof openOrDone>, StateLabel> = {
  [openOrDone.open]: stateLabel('未移交'),
  [openOrDone.done]: stateLabel('已移交'),
}

/** Whether the factory has signed for what went back to it. */
export const returnStates: Record<CodeOf<typeof openOrDone>, StateLabel> = {
  [openOrDone.open]: stateLabel('未签收'),
  [openOrDone.done]: stateLabel('已签收'),
}

interface ReworkOfDelivery {
  reworkInferiorId: number
  deliveryId: number
  flowId: number
  deliveryNum: string
  orderId: string
  skuId: number
  createTime: string
}

/** Rework pieces of one SKU that one registration, or the receipt, has found. */
export interface FoundReworkLine extends ReworkOfDelivery {
  quantity: number
}

/** What the company counts of a line before it goes back. */
export interface ReworkConfirmation extends ReworkOfDelivery {
  returnId: number
  quantity: number
  returnedQuantity: number
  returnConfirmTime: string
}

export interface SkuPieces {
  skuId: number
  code: string
  quantity: number
}

/** Rework that nobody has confirmed, by who found it. */
export interface FoundRework {
  userId: number
  username: string
  factoryId: number
  skuList: SkuPieces[]
}

/** Confirmed rework, by style. */
export interface ConfirmedRework {
  categoryId: number
  categoryName: string
  skuList: SkuPieces[]
}

export interface FoundReworkQuery {
  factoryId?: Id
  transferStatus?: Id
  createUser?: Id
  skuId?: Id
  deliveryFlowId?: Id
  categoryNum?: string
  deliveryNum?: string
  orderId?: string
}

export interface ConfirmedReworkQuery {
  factoryId?: Id
  categoryId?: Id
  skuId?: Id
  deliveryFlowId?: Id
  /** Codes of `openOrDone`: whether the factory has signed, whether all went back. */
  signStatus?: Id
  returnStatus?: Id
  categoryNum?: string
  orderId?: string
  deliveryNum?: string
  confirmTimeStart?: string
  confirmTimeEnd?: string
}

/** Each of these three is a JSON list, or empty; `skuStr` holds queries that stand for all lines they find. */
export interface ReworkConfirming {
  ids: string
  returnStr: string
  skuStr: string
  version: 1 | 2
}

export interface ConfirmedPieces {
  deliveryId: number
  flowId: number
  returnQuantity: Id
  reworkInferiorId: number
}

export interface ReturnedPieces {
  deliveryId: number
  skuId: number
  returnQuantity: Id
  reworkInferiorId: number
}

export interface ReturnNote {
  returnFlowId: number
  returnNum: string
  returnQuantity: number
  createTime: string
}

export interface ReturnNoteQuery {
  factoryId?: Id
  status?: Id
  categoryNum?: string
  orderId?: string
  deliveryNum?: string
  timeStart?: string
  timeEnd?: string
}

/** A SKU of a note; its `returnFlowId` asks for its lines. */
export interface ReturnedSku {
  returnFlowId: string
  code: string
  returnQuantity: number
}

export interface ReturnLine {
  returnDetailId: number
  reworkInferiorId: number
  deliveryId: number
  deliveryNum: string
  orderId: string
  skuId: number
  code: string
  returnQuantity: number
  registerTime: string
  createTime: string
  status: CodeOf<typeof openOrDone>
  /** What the factory calls the SKU and its style. */
  factorySkuId: number
  factoryCategoryId: number
}

/** A note as its factory gets it. */
export interface ReceivedReturn {
  returnFlowId: number
  returnNum: string
  detail: ReturnLine[]
}

export interface FactoryRework {
  factoryId: number
  factoryName: string
  quantity: number
}

/** Rework to be set ready for its factory, in groups by factory or by delivery. */
export interface TransferGroup {
  factoryName: string
  deliveryNum: string
  detail: {
    reworkInferiorId: number
    deliveryNum: string
    factoryName: string
    code: string
    quantity: number
  }[]
}
