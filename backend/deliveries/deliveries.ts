// The deliveries of the factories: what each holds, and how far it has come.
import { sumBy } from '@/domain/arithmetic'
import { deliveryStages, type DeliveryStage, type DeliveryType } from '@/domain/deliveries/deliveryFlow'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { signStatuses, type Recheck, type SignStatus } from '@/domain/deliveries/receiving/receivingFlow'
import { stepTypes } from '@/domain/production/order'
import { orders } from '../production/orders/orders'
import { progressOfFlow, type DeliveredWork } from '../production/pieceWork/deliveredWork'
import { total } from '../production/pieceWork/registers'
import { outBatches } from '../production/puttingOut/outBatches'
import { numbered, Records } from '../records'

export interface Delivery {
  id: number
  /** The production order. */
  orderId: number
  deliveryType: DeliveryType
  packBatchId?: number
  /** When the factory booked it; empty while it has only taken the number, to print it on its tags. */
  createTime: string
  /** When the goods are to come. */
  deliveryTime: string
  returned: boolean
  /** When the company agreed to the booking, signed for the goods, and had received them all. */
  receiveTime: string
  signUserId?: number
  signTime: string
  qualityTime: string
  /** Who counted otherwise than the factory, last. */
  heldBy?: number
  /** The company does the tail steps on it that no factory got, before it inspects. */
  finishing: boolean
  spotChecked: boolean
}

export const deliveries = new Records<Delivery>(() => [], 2001)

/** One SKU of a delivery. */
export interface DeliveryLine {
  id: number
  flowId: number
  skuId: number
  /** Good and defective pieces, as the factory declares them. */
  qualified: number
  inferior: number
  /** Of these, the ones that need no more than rework. */
  rework: number
  signStatus: SignStatus
  confirmStatus: Recheck
  /** What the receiver counted when the numbers differed, and what was received in the end. */
  held?: Counts
  received?: Counts
  /** What had been received before the goods went back to the receipt. */
  receivedBefore?: Counts
  /** Pieces that finishing or inspection got beyond what had reached them, or lacked (below 0). */
  recounted: Record<DeliveredWork, number>
  depotDetailId?: number
  /** Where it lay until the inspection was finished. */
  formerPlace?: number
}

export const deliveryLines = new Records<DeliveryLine>()

/** Deliveries of one factory that are booked and received together. */
export const packBatches = new Records<{ id: number; factoryId: number }>()

/** The inspection of a delivery. */
export interface Inspection {
  id: number
  flowId: number
  /** The reason that it waits for: a common code. */
  hangReason?: number
  spotChecked: boolean
  memo: string
  finished: boolean
}

export const inspections = new Records<Inspection>(() => [], 5001)

export const booked = (fits: (delivery: Delivery) => boolean = () => true) =>
  deliveries.all((each) => !!each.createTime && fits(each))

export const linesOf = (flowId: number) => deliveryLines.inOrder((line) => line.flowId === flowId)

export const lineOf = (flowId: number, skuId: string | number) =>
  deliveryLines.find((line) => line.flowId === flowId && line.skuId === Number(skuId))

/** The factory takes its goods back, from wherever they lie. */
export function sendBack(delivery: Delivery) {
  delivery.returned = true
  for (const line of linesOf(delivery.id)) {
    delete line.depotDetailId
    // Its counts matter to nobody any more.
    if (line.signStatus === signStatuses.held) line.signStatus = signStatuses.signed
  }
}

/** The goods leave the place where they lay at the receipt. */
export function endInspection(inspection: Inspection) {
  inspection.finished = true
  for (const line of linesOf(inspection.flowId)) {
    line.formerPlace = line.depotDetailId ?? line.formerPlace
    delete line.depotDetailId
  }
}

/** They lie there again, if nobody has laid them elsewhere since. */
export function reopenInspection(inspection: Inspection) {
  inspection.finished = false
  for (const line of linesOf(inspection.flowId)) {
    line.depotDetailId ??= line.formerPlace
    delete line.formerPlace
  }
}

export const inspectionOf = (flowId: number) => inspections.find((each) => each.flowId === flowId)

export const orderOf = ({ orderId }: Delivery) => orders.get(orderId)

export const numberOf = (delivery: Delivery) => `${numbered('SH', delivery.id)}（${orderOf(delivery).batchNum}）`

/** Tail steps that no factory got. */
export const stepsAtHome = (delivery: Delivery) => outBatches.get(orderOf(delivery).outBatchId).stepsAtHome

export function stageOf({ id, returned, receiveTime, qualityTime }: Delivery): DeliveryStage {
  if (returned) return deliveryStages.returned
  if (!receiveTime) return deliveryStages.booked
  if (!qualityTime) return deliveryStages.receiving
  const inspection = inspectionOf(id)
  if (!inspection) return deliveryStages.finishing
  return inspection.finished ? deliveryStages.through : deliveryStages.inspection
}

export const deliveredOf = (lines: DeliveryLine[]) => sumBy(lines, ({ qualified, inferior }) => qualified + inferior)

export const receivedOf = (lines: DeliveryLine[]) => sumBy(lines, ({ received }) => (received ? total(received) : 0))

/** The pieces of a SKU that finishing or inspection has got. */
export function takenIn(line: DeliveryLine, type: DeliveredWork) {
  const { finishing } = deliveries.get(line.flowId)
  const isPassedOn = type === stepTypes.inspection && finishing
  const come = isPassedOn
    ? progressOfFlow(stepTypes.finishing, line.flowId, line.skuId).quantity
    : (line.received?.quantity ?? 0)
  return come + line.recounted[type]
}
