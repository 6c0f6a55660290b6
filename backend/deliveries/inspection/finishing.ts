// Booked deliveries, and those that the company finishes itself before it inspects them.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { workStatuses, type FaultCount, type FinishingFlow } from '@/domain/deliveries/inspection/finishing'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { progressOfFlow } from '../../production/pieceWork/deliveredWork'
import { numbered, pageOf } from '../../records'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { faultLines, stepOfFault, type FaultKind } from '../defects/faults'
import { inspectionOf, linesOf, takenIn, type Delivery } from '../deliveries'
import { asFlow, found, workStatus } from '../lists'
import { leaveFinishing } from './stages'
import { submittedOf } from './submitting'

/**
 * Joins the booked flow with what the finishing steps have counted on it. The inspection may not
 * exist yet, and then the quality number stays blank. needEndQuantity is summed over the lines
 * only when the delivery is marked for finishing, otherwise it is 0.
 */
function asFinishing(delivery: Delivery): FinishingFlow {
  const { id, finishing } = delivery
  const { quantity, inferiorQuantity, reworkQuantity } = progressOfFlow(stepTypes.finishing, id)
  const inspection = inspectionOf(id)
  return {
    ...asFlow(delivery),
    flowStatus: workStatus(stepTypes.finishing, id),
    qualityNum: inspection ? numbered('ZJ', inspection.id) : '',
    confirmQuantity: submittedOf(id),
    needEndQuantity: finishing ? sumBy(linesOf(id), (line) => takenIn(line, 10)) : 0,
    endQualifiedQuantity: quantity,
    endInferiorQuantity: inferiorQuantity,
    endReworkQuantity: reworkQuantity,
  }
}

/** More pieces to finish can come when the others are in inspection already. */
const isFinished = (delivery: FinishingFlow) => delivery.flowStatus === workStatuses.finished

// flowStatus and endFinishStatus are taken out of the query first, because both depend on the
// finishing work that asFinishing works out. The rest goes to found and pageOf.
answer(
  api.receivList,
  ({ flowStatus, endFinishStatus, ...sent }) => {
    // Both sides of the comparison are booleans that must agree: the code for done keeps the
    // finished rows, any other code keeps the unfinished ones, and no code keeps them all.
    const rows = found(sent)
      .map(asFinishing)
      .filter((each) => !endFinishStatus || isFinished(each) === isSameCode(endFinishStatus, openOrDone.done))
    // The status is filtered before the page is cut, so a page holds matching rows only. The row's
    // status is turned into text since the query sends text.
    return pageOf(
      rows.filter((each) => !flowStatus || String(each.flowStatus) === flowStatus),
      sent,
    )
  },
  [
    'deliveryReceiveWorkbench',
    'deliveryTailWorkbench',
    'deliveryQualityWorkbench',
    'endDataDataManage',
    'qualityDataDataManage',
    'productionDeliveryList',
  ],
)

answer(api.deliveryFlowReturn, ({ ids }, caller) => leaveFinishing(ids, caller), 'deliveryFlowReturn')

/** What the steps of one kind have found on a delivery. */
const foundAt =
  (kind: FaultKind) =>
  ({ flowId, type }: { flowId: string; type: string }): FaultCount[] =>
    faultLines
      .inOrder((line) => line.kind === kind && line.flowId === Number(flowId) && line.quantity > 0)
      .map((line) => ({ line, step: stepOfFault(line) }))
      .filter(({ step }) => step?.type === Number(type))
      .map(({ line: { skuId, quantity }, step }) => ({
        code: skus.get(skuId).code,
        type: step!.type === stepTypes.finishing ? stepTypes.tail : step!.type,
        stepName: step!.name,
        inferiorQuantity: kind === 'defect' ? quantity : 0,
        reworkQuantity: kind === 'rework' ? quantity : 0,
      }))

// Only inferiorQuantity is filled here and reworkQuantity stays 0; the rework answer below does
// the opposite. Faults whose step can't be found drop out, and finishing steps are told under the
// tail type.
answer(api.inferiorDetail, foundAt('defect'), 'deliveryTailWorkbench')
answer(api.rewokDetail, foundAt('rework'), 'deliveryTailWorkbench')
