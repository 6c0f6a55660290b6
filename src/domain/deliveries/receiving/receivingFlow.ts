// A delivery at the receipt, SKU by SKU: signed for, held until the factory has checked the receiver's counts, received.
import type { Id } from '../../id'
import type { CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { DeliveryFlow } from '../deliveryFlow'

/** How its SKUs stand at the receipt. One is held until the factory has checked the receiver's counts. */
export const signStatuses = { unsigned: 0, signed: 1, held: 2, received: 3 } as const

export type SignStatus = CodeOf<typeof signStatuses>

export const signStates: Record<SignStatus, StateLabel> = {
  [signStatuses.unsigned]: stateLabel('未签收'),
  [signStatuses.signed]: stateLabel('已签收'),
  [signStatuses.held]: stateLabel('挂起'),
  [signStatuses.received]: stateLabel('确认收货'),
}

/** What the factory says to the receiver's counts. */
export const rechecks = { agreed: 0, disagreed: 1 } as const

/** Empty before it has answered. */
export type Recheck = CodeOf<typeof rechecks> | ''

export const recheckStates: Record<CodeOf<typeof rechecks>, StateLabel> = {
  [rechecks.agreed]: stateLabel('同意'),
  [rechecks.disagreed]: stateLabel('不同意'),
}

interface Checked {
  signStatus: SignStatus
  confirmStatus: Recheck
}

/** The factory answers for all counts that are held; an answer of SKUs that were received before is over. */
export function recheckOf(skus: readonly Checked[]): Recheck {
  const open = skus.filter(({ signStatus }) => signStatus !== signStatuses.received)
  return (open.length ? open : skus).find(({ confirmStatus }) => confirmStatus !== '')?.confirmStatus ?? ''
}

/** How a delivery stands at the receipt: what its factory has answered, or else how its SKUs stand, as "1,2". */
export function receiptState(signStatus: string | number, recheck: Recheck): StateLabel {
  if (recheck !== '') return recheckStates[recheck]
  const labels = { ...signStates, [signStatuses.received]: stateLabel('同意') }
  const states = String(signStatus).split(',').filter(Boolean) as unknown as SignStatus[]
  return [states.map((status) => labels[status][0]).join('、'), labels[states[0] ?? signStatuses.unsigned][1]]
}

/** One SKU of a delivery. */
export interface DeliverySku {
  id: number
  deliveryId: number
  flowId: number
  /** The number in its codes. */
  num: string
  skuId: number
  code: string
  color: string
  size: string
  categoryNum: string
  status: SignStatus
  signStatus: SignStatus
  confirmStatus: Recheck
  osQty: number
  quantity: number
  /** As the factory declares them. */
  deliveryQualified: number
  deliveryInferior: number
  /** As counted when the difference was held. */
  signQualifiedQuantity: number | ''
  signInferiorQuantity: number | ''
  signReworkQuantity: number | ''
  /** As received. */
  qualifiedQuantity: number | ''
  inferiorQuantity: number | ''
  qualityRework: number | ''
  reworkQuantity: number | ''
  depotPosition: string
}

/** A delivery at the receipt. */
export interface ReceivingFlow extends Omit<DeliveryFlow, 'id'> {
  id: number
  /** Those of its SKUs, joined by ",". */
  signStatus: string | number
  confirmStatus: Recheck
  /** 1: the company's counts hold without the factory's answer. */
  isAgreement: 0 | 1
  /** Tail steps that no factory has got: above 0 the company finishes the pieces first. */
  endStepNumber: number
  signUser: string
  signTime: string
  deliveryTimeEnd: string
  detail: DeliverySku[]
}

/** One SKU as the receiver counts it. */
export interface ReceiptLine {
  flowId: number
  skuId: number
  number: Id
  qualifiedQuantity: Id
  inferiorQuantity: Id
  reworkQuantity: Id
  outBatchId: Id
}

export interface HoldLine {
  flowId: number
  skuId: number
  signQualifiedQuantity: Id
  signInferiorQuantity: Id
  signReworkQuantity: Id
  outBatchId: Id
}
