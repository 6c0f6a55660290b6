// The inspections of deliveries: how they stand, what they wait for, when they are through.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { hangStatuses, type QualityFlow, type QualityQuery } from '@/domain/deliveries/inspection/qualityFlow'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { commonCodes } from '../../commonCodes'
import { stepsOnDelivery, progressOfFlow } from '../../production/pieceWork/deliveredWork'
import { total } from '../../production/pieceWork/registers'
import { issuesGoods } from '../../readers'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import {
  deliveries,
  endInspection,
  inspectionOf,
  inspections,
  linesOf,
  orderOf,
  reopenInspection,
  takenIn,
  type Delivery,
  type Inspection,
} from '../deliveries'
import { asFlow, found, missingFor, workStatus } from '../lists'
import { leaveInspection } from './stages'
import { stockedOf, submittedOf } from './submitting'

/** Received pieces in which nobody has found a fault before the inspection. */
function foundGood({ id }: Delivery) {
  // Faults that the finishing steps have counted are taken off what was received, and lines not
  // received yet count as 0. With 100 received, 3 inferior and 2 for rework, 95 are left.
  const { inferiorQuantity, reworkQuantity } = progressOfFlow(stepTypes.finishing, id)
  return sumBy(linesOf(id), ({ received }) => received?.quantity ?? 0) - inferiorQuantity - reworkQuantity
}

/**
 * Needs a delivery that has an inspection, as the lookup is asserted and its fields are read at
 * once. The fields after the spread win over those of asFlow, so id is the inspection's id here
 * and deliveryFlowId is the delivery's.
 */
function asQualityFlow(delivery: Delivery): QualityFlow {
  const inspection = inspectionOf(delivery.id)!
  const { id, hangReason, spotChecked, memo } = inspection
  const told = asFlow(delivery)
  const taken = sumBy(linesOf(delivery.id), (line) => takenIn(line, 3))
  const inspected = progressOfFlow(stepTypes.inspection, delivery.id)
  const { quantity, inferiorQuantity, reworkQuantity } = inspected
  // Counted once and used twice: as the stocked figure and in entryDiff. If 60 pieces passed and
  // 45 are in stock, entryDiff is 15.
  const entryQuantity = stockedOf(delivery.id)
  return {
    ...told,
    id,
    deliveryFlowId: delivery.id,
    qualityNum: numbered('ZJ', id),
    flowStatus: workStatus(stepTypes.inspection, delivery.id),
    hangStatus: hangReason ? hangStatuses.hung : hangStatuses.goesOn,
    hangReason: hangReason ? commonCodes.get(hangReason).value : '',
    spotCheckStatus: spotChecked ? openOrDone.done : openOrDone.open,
    memo,
    stepName: stepsOnDelivery(delivery.orderId, stepTypes.inspection)
      .map(({ name }) => name)
      .join(','),
    needQuantityNumber: taken,
    needEntryStock: quantity,
    inferiorQuantity,
    reworkQuantity,
    entryQuantity,
    confirmQuantity: submittedOf(delivery.id),
    differencesQuantity: foundGood(delivery) - total(inspected),
    entryDiff: quantity - entryQuantity,
  }
}

/**
 * Each name is a field of the row and also the stem of two query fields, ending in Start and End.
 * A new range needs all three.
 */
const ranges = ['needQuantityNumber', 'differencesQuantity', 'entryDiff'] as const

/**
 * Serves both lists of inspections. The filters on the stored inspection run before asQualityFlow,
 * so the figures are worked out only for rows that are still wanted; filters on those figures have
 * to come after it.
 */
function qualityFlows(sent: Partial<Sent<QualityQuery>> & Paging) {
  const { tableStatus, hangReason } = sent
  // The fixed status stands after the spread and so wins over one sent along. The filters that
  // follow rely on every delivery found this way having an inspection.
  const rows = found({ ...sent, deliveryStatus: '6' })
    .filter(({ id }) => !tableStatus || isSameCode(tableStatus, openOrDone.done) === inspectionOf(id)!.finished)
    .filter(({ id }) => isAmong(hangReason, inspectionOf(id)!.hangReason))
    .map(asQualityFlow)
    .filter(
      (row) =>
        carrying(sent, 'flowStatus', 'hangStatus', 'spotCheckStatus')(row) &&
        ranges.every((name) => {
          // Both bounds are inclusive, and an empty one leaves its side open. With a start of 5
          // and no end, 5 and 90 pass and 4 doesn't.
          const [least, most] = [sent[`${name}Start`], sent[`${name}End`]]
          return (!least || row[name] >= Number(least)) && (!most || row[name] <= Number(most))
        }),
    )
  return pageOf(rows, sent)
}

answer(api.productionQualityFlowList, qualityFlows, 'deliveryQualityWorkbench')
answer(api.inspectionList, qualityFlows, ['endDataDataManage', 'qualityDataDataManage'])

/**
 * Goes from an inspection to its delivery. The two have ids of their own, so an inspection's id
 * must not be used to look up a delivery directly.
 */
const deliveryOf = (inspectionId: string | number) => deliveries.get(inspections.get(inspectionId).flowId)

/**
 * Callers hand over a field named flowId, but it holds the inspection's id; the delivery's id is
 * read from the inspection.
 */
const linesIn = (inspectionId: string) => linesOf(inspections.get(inspectionId).flowId)

// SKUs with nothing taken in are left out. The quantity is the same takenIn figure that
// qualityFlows adds up as needQuantityNumber, here line by line.
answer(
  api.endList,
  ({ flowId }) =>
    linesIn(flowId)
      .map((line) => ({ line, quantity: takenIn(line, 3) }))
      .filter(({ quantity }) => quantity)
      .map(({ line: { skuId }, quantity }) => ({
        skuId,
        code: skus.get(skuId).code,
        categoryNum: asFlow(deliveryOf(flowId)).categoryNum,
        quantity,
      })),
  'deliveryQualityWorkbench',
)

// Splits the stocked figure of the inspection by SKU, leaving out SKUs of which nothing is in
// stock.
answer(
  api.entryDetail,
  ({ flowId }) =>
    linesIn(flowId)
      .map((line) => ({ name: skus.get(line.skuId).code, quantity: stockedOf(line.flowId, line.skuId) }))
      .filter(({ quantity }) => quantity),
  'deliveryQualityWorkbench',
)

/** `type` 5 asks by an inspection, the others by the purchase. */
answer(
  api.osDetail,
  ({ type, refId }) => {
    // For type 5 the way leads from the inspection over its delivery and order to the purchase;
    // otherwise refId is the purchase's id already.
    const purchaseOrderId = type === '5' ? orderOf(deliveryOf(refId)).purchaseOrderId : Number(refId)
    return missingFor(purchaseOrderId).map(({ skuId, quantity }) => ({ code: skus.get(skuId).code, quantity }))
  },
  [...issuesGoods, 'deliveryQualityWorkbench'],
)

answer(api.flowReturn, ({ ids }, caller) => leaveInspection(ids, caller), 'qualityFlowReturn')

/**
 * An inspection on hold can't be finished: the check comes before endInspection, so a refusal
 * changes nothing. The hold has to be lifted through cancelHangFlow first.
 */
export function finishInspection(id: string | number) {
  const inspection = inspections.get(id)
  if (inspection.hangReason) throw new Refusal('已挂单的数据不能完成')
  endInspection(inspection)
}

answer(api.flowFinish, ({ ids }) => finishInspection(ids), 'qualityFlowFinish')

answer(api.cancelFinish, ({ ids }) => reopenInspection(inspections.get(ids)), 'qualityFlowFinish')

/**
 * Writes the given fields onto the inspection and leaves the others alone. A field given as
 * undefined is overwritten too, which is how a hold is lifted.
 */
const change = <Fields extends object>(id: string, fields: Fields & Partial<Inspection>) => {
  Object.assign(inspections.get(id), fields)
}

// The reason is looked up among the common codes and its id is kept, not the text that was sent.
// From then on the list shows the inspection as hung and finishInspection refuses it.
answer(
  api.hangFlow,
  ({ flowIds, hangReason }) => change(flowIds, { hangReason: commonCodes.get(hangReason).id }),
  'deliveryQualityWorkbench',
)
// There is no separate flag for a hold. Without a reason the inspection counts as going on in the
// list, in finishInspection and in hangReasonCount.
answer(api.cancelHangFlow, ({ flowIds }) => change(flowIds, { hangReason: undefined }), 'deliveryQualityWorkbench')
answer(api.updateMemo, ({ id, memo }) => change(id, { memo }), 'deliveryQualityWorkbench')

answer(
  api.hangReasonCount,
  () => {
    // One entry for each inspection on hold, with repeats kept, since the repeats are what is
    // counted next.
    const hung = inspections.all(({ hangReason }) => !!hangReason).map(({ hangReason }) => hangReason!)
    // The set gives each reason once, in the order of first appearance. Reasons 7, 9, 7 become 7
    // with quantity 2 and 9 with quantity 1.
    return [...new Set(hung)].map((id) => ({ id, quantity: hung.filter((each) => each === id).length }))
  },
  'deliveryQualityWorkbench',
)

// Here ids is the id of an inspection, and only its mark is taken off; the spot checks themselves
// are kept in records of their own.
answer(api.cancelSpotCheck, ({ ids }) => change(ids, { spotChecked: false }), 'qualityCancelSpotCheck')
