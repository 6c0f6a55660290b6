// Delivered pieces at their steps: SKU by SKU with all that was counted, and worker by worker what there is to do.
import * as api from '@/api/production/productionApi'
import { productionDeliveryEndList, qualityList } from '@/api/production/productionTaskApi'
import { sumBy } from '@/domain/arithmetic'
import type { InspectedGoods } from '@/domain/deliveries/inspection/qualityFlow'
import type { DeliveredTask, DeliveredTaskQuery } from '@/domain/deliveries/tasks'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { noStep } from '@/domain/production/pieceWork/feiStep'
import { openOrDone } from '@/domain/states'
import { commonCodes } from '../../commonCodes'
import type { Caller } from '../../people/sessions'
import { goodsOnDelivery } from '../../production/pieceWork/boards'
import type { DeliveredWork } from '../../production/pieceWork/deliveredWork'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { registersOf } from '../../production/pieceWork/registers'
import { asWorkbenchStep, readyFirst, stepOf } from '../../production/pieceWork/shares'
import { statusOf } from '../../production/pieceWork/tasks'
import { finishesGoods } from '../../readers'
import { numbered, pageOf, type Paging } from '../../records'
import { containing } from '../../search'
import { answer, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin } from '../../time'
import { depotOf, positions } from '../../warehouse/positions'
import { confirmedAtReceipt, confirmedBy } from '../defects/faults'
import {
  deliveries,
  inspectionOf,
  inspections,
  lineOf,
  linesOf,
  orderOf,
  takenIn,
  type DeliveryLine,
} from '../deliveries'
import { goodsOf, positionOf } from '../lists'
import { stockedOf, stockedOfShare, submittedOfShare } from './submitting'

/**
 * Empty for goods that lie nowhere, for a position without a zone, and for a zone that the common
 * codes don't have.
 */
function zoneOf({ depotDetailId }: DeliveryLine) {
  const zone = depotDetailId && positions.get(depotDetailId).zone
  return zone ? (commonCodes.find(({ id }) => id === zone)?.value ?? '') : ''
}

/** The SKUs of a delivery at the steps of finishing or inspection. */
function goodsAt(type: DeliveredWork, flowId: number, skuId?: number): InspectedGoods[] {
  const delivery = deliveries.get(flowId)
  const { orderId } = goodsOf(orderOf(delivery))
  // Callers pass Number(skuId), which is NaN when no SKU was sent. That is falsy like undefined,
  // so all lines of the delivery are kept.
  const lines = linesOf(flowId).filter((line) => !skuId || line.skuId === skuId)
  return lines.map((line) => {
    const goods = goodsOnDelivery(type, delivery.orderId, line)
    // Until the line has received counts, all three are 0.
    const { quantity = 0, inferiorQuantity = 0, reworkQuantity = 0 } = line.received ?? {}
    const confirmed = confirmedAtReceipt(line)
    // Several id fields carry the same delivery line id, while skuId is the id that
    // goodsOnDelivery gives. The quality quantities are the counts of the receipt, not results of
    // the inspection. takeNum depends on the type: with 50 good pieces received, 48 through
    // finishing and no recount, finishing shows 50 and the inspection of a delivery with finishing
    // shows 48.
    return {
      ...goods,
      skuId: goods.id,
      deliveryId: line.id,
      qualityId: line.id,
      productionQualityFlowDetailId: line.id,
      deliverySkuNum: String(line.id),
      deliveryNum: numbered('SH', flowId),
      orderId,
      position: positionOf(line),
      zone: zoneOf(line),
      takeNum: takenIn(line, type),
      needQuantityNumber: takenIn(line, type),
      entryQuantity: stockedOf(flowId, goods.id),
      deliveryQualifiedQuantity: line.qualified,
      deliveryInferiorQuantity: line.inferior,
      qualityQualifiedQuantity: quantity,
      qualityInferiorQuantity: inferiorQuantity,
      qualityReworkQuantity: reworkQuantity,
      inferiorCount: confirmed.inferiorQuantity,
      reworkCount: confirmed.reworkQuantity,
      step: goods.step.map((step, place) => {
        // The steps from goodsOnDelivery are extended worker by worker. Their order matters, since
        // the place in the list decides which step is last and which comes next.
        const registerUser = step.registerUser.map((work) => {
          const share = feiSteps.get(work.id)
          // A share without registers has an empty time. Only shares of the last step tell a
          // stocked quantity; those of earlier steps show 0, so the same pieces don't appear as
          // stocked at each step.
          return {
            ...work,
            ...confirmedBy(share),
            lastRegisterTime: registersOf(share)[0]?.createTime ?? '',
            isEntry: submittedOfShare(share) ? (1 as const) : (0 as const),
            entryQty: place === goods.step.length - 1 ? stockedOfShare(share) : 0,
          }
        })
        // Steps 31, 32 and 33 get 32, 33 and noStep as their next. The confirmed counts are summed
        // over the step's workers and are 0 where it has none.
        return {
          ...step,
          registerUser,
          nextStepId: goods.step[place + 1]?.id ?? noStep,
          inferiorConfirmCount: sumBy(registerUser, (each) => each.inferiorConfirmCount),
          reworkConfirmCount: sumBy(registerUser, (each) => each.reworkConfirmCount),
        }
      }),
    }
  })
}

answer(api.endDistributeDetail, ({ flowId }) => goodsAt(stepTypes.finishing, Number(flowId)), [
  'deliveryQualityWorkbench',
  'deliveryTailWorkbench',
  'endDataDataManage',
  'qualityDataDataManage',
])

/** An inspection answers with its own steps, a delivery with those of finishing and inspection together. */
answer(
  api.qualityDistributeDetail,
  ({ flowId, skuId }) => {
    // The flowId sent may be that of an inspection or of a delivery. Inspections are looked up
    // first, and only an id that none of them has is read as a delivery.
    const inspection = inspections.find(({ id }) => id === Number(flowId))
    if (inspection) return goodsAt(stepTypes.inspection, inspection.flowId, Number(skuId))
    const finishing = goodsAt(stepTypes.finishing, Number(flowId), Number(skuId))
    // Before there is an inspection, the finishing steps are the whole answer.
    if (!inspectionOf(Number(flowId))) return finishing
    const inspected = goodsAt(stepTypes.inspection, Number(flowId), Number(skuId))
    // The rows are paired by place, not by SKU. This holds because both calls take the same lines
    // in the same order with the same filter; sorting or filtering by type in goodsAt would put
    // steps under the wrong SKU. Fields other than step come from the inspection, and the last
    // finishing step keeps noStep as its next, because each call links only its own steps.
    return inspected.map((goods, place) => ({ ...goods, step: [...finishing[place].step, ...goods.step] }))
  },
  [...finishesGoods, 'deliveryQualityWorkbench', 'deliveryTailWorkbench', 'endDataDataManage', 'qualityDataDataManage'],
)

/**
 * Flattens one worker's share into a row for the task lists, with its goods, place and numbers.
 * The share's refId is a SKU id here, and the delivery must have a line for it.
 */
function asTask(share: FeiStep): DeliveredTask {
  const { type, flowId, refId: skuId } = share
  const delivery = deliveries.get(flowId)
  const line = lineOf(flowId, skuId)!
  const inspection = inspectionOf(flowId)
  const { code, color, size } = skus.get(skuId)
  const { img, categoryId, categoryNum, orderId, outBatchId } = goodsOf(orderOf(delivery))
  const step = asWorkbenchStep(share)
  // The workbench step is spread first, so the fields named below win over its own. qualityNum
  // stays empty until the delivery has an inspection. autoSubmit is 1 only for an inspection step
  // that no other follows.
  return {
    ...step,
    feiStepId: share.id,
    feiStepStatus: statusOf(share),
    finishStatus: share.finished ? openOrDone.done : openOrDone.open,
    stepName: stepOf(share).name,
    listStepName: '',
    img,
    categoryId,
    categoryNum,
    skuId,
    code,
    color,
    size,
    orderId,
    batchNum: orderOf(delivery).batchNum,
    createTime: share.createTime,
    depotName: line.depotDetailId ? depotOf(line.depotDetailId).name : '',
    depotPosition: positionOf(line),
    flowId,
    outBatchId,
    productionOrder: delivery.orderId,
    deliveryNum: numbered('SH', flowId),
    qualityNum: inspection ? numbered('ZJ', inspection.id) : '',
    autoSubmit: type === stepTypes.inspection && isSameCode(step.nextStepId, noStep) ? 1 : 0,
  }
}

type Query = Partial<Sent<DeliveredTaskQuery>> & Paging

/**
 * Who has this right may see the inspection work of others, too.
 */
const mayHelp = (caller: Caller) => caller.may('qualityListChangeUser')

/**
 * isSeen decides whose work is looked at, and the fields sent then narrow it down. Each list below
 * differs only in the type and in isSeen.
 */
function tasks(type: DeliveredWork, sent: Query, isSeen: (share: FeiStep) => boolean) {
  const { flowId, deliveryId, skuId, productionOrderId, finishStatus, listStepName: step } = sent
  const rows = feiSteps.all((share) => share.type === type && isSeen(share)).map(asTask)
  // The names are gathered before the filters, so the choice of steps stays whole when one of them
  // is picked. Rows at steps C, B, A, B are read from the end and give "B,A,C".
  const listStepName = [...new Set(rows.map(({ stepName }) => stepName).reverse())].join(',')
  // An empty field filters nothing. The deliveryId is the id of a delivery line, so it narrows the
  // list to one SKU of one delivery, while flowId keeps the whole delivery.
  const found = rows
    .filter((row) => !finishStatus || row.feiStepStatus === Number(finishStatus))
    .filter((row) => (!step || row.stepName === step) && isWithin(row.createTime, sent.startTime, sent.endTime))
    .filter((row) => (!flowId || row.flowId === Number(flowId)) && (!skuId || row.skuId === Number(skuId)))
    .filter((row) => !deliveryId || lineOf(row.flowId, row.skuId)!.id === Number(deliveryId))
    .filter((row) => !productionOrderId || row.productionOrder === Number(productionOrderId))
    .filter(containing(sent, 'categoryNum', 'orderId', 'batchNum', 'deliveryNum', 'qualityNum'))
  // Sorting has to come before paging, or ready work could be left on a later page. Every row
  // carries the same list of step names.
  return pageOf(
    readyFirst(found).map((row) => ({ ...row, listStepName })),
    sent,
  )
}

answer(
  productionDeliveryEndList,
  (sent, { member }) => tasks(stepTypes.finishing, sent, ({ userId }) => userId === member?.id),
  ['qualityTask', 'qualityTailTask', 'tailTask'],
)

answer(
  qualityList,
  (sent, caller) => {
    // Without the right, userIds is ignored and callers get their own work. Those with the right
    // get their own as well when they name nobody.
    const asked = mayHelp(caller) && sent.userIds ? Number(sent.userIds) : caller.member?.id
    return tasks(stepTypes.inspection, sent, ({ userId }) => userId === asked)
  },
  ['qualityTask', 'qualityTailTask', 'tailTask'],
)

/** The work on a pack batch: one's own, or everybody's for who may help. */
answer(
  api.batchQualityList,
  ({ deliveryBatchId, ...sent }, caller) =>
    tasks(
      stepTypes.inspection,
      sent,
      ({ userId, flowId }) =>
        deliveries.get(flowId).packBatchId === Number(deliveryBatchId) &&
        (mayHelp(caller) || userId === caller.member?.id),
    ),
  'packCheck',
)
