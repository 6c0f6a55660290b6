// Good pieces of the last inspection step are submitted for stock-in.
import { submitStock } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { workbenchRules } from '@/domain/production/pieceWork/feiStep'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { keepTurn, nobody, stations, type Giver } from '../../approvals/next'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { doneAt } from '../../production/pieceWork/registers'
import { asWorkbenchStep, follow, stockedBy, submittedBy } from '../../production/pieceWork/shares'
import { numbered, pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { bookings, stockItemOf } from '../../warehouse/stock/stock'
import { deliveries, inspectionOf, numberOf, orderOf } from '../deliveries'
import { goodsOf } from '../lists'

/** What a worker has submitted of one SKU of a delivery. A later submission raises it. */
export interface StoredStockInLine {
  id: number
  /**
   * The share that the pieces come from. There is one line for each share, since submit looks for
   * an existing line before it adds one.
   */
  feiStepId: number
  /**
   * The sum of all submissions so far, less what was lost afterwards; pieces already in stock
   * aren't taken off.
   */
  submitNumber: number
  /**
   * Whoever submitted first. It need not be the worker of the share, and later submissions leave
   * it and the time as they are.
   */
  userId: number
  createTime: string
}

export const stockInLines = new Records<StoredStockInLine>()

const lineOfShare = ({ id }: FeiStep) => stockInLines.find(({ feiStepId }) => feiStepId === id)

export const submittedOfShare = (share: FeiStep) => lineOfShare(share)?.submitNumber ?? 0

// The shares module is handed these two functions because it can't import them from here without a
// circle: this module already imports from it.
submittedBy(submittedOfShare)
// The arrow is needed: stockedOfShare is a const defined further down, and naming it directly
// while the module loads would throw.
stockedBy((share) => stockedOfShare(share))

/** Pieces that were lost after they had been submitted don't come: the warehouse waits for the others only. */
follow({
  // Lowers a submission to what is left and never raises it. With 10 submitted and 7 left the line
  // falls to 7; with none left it goes altogether. If 12 are left, the 2 more wait for somebody to
  // submit them.
  registered(share) {
    const line = lineOfShare(share)
    const left = doneAt(share).quantity
    if (!line || line.submitNumber <= left) return
    if (left) line.submitNumber = left
    else stockInLines.remove(line.id)
    // Only after the line has changed, as the pieces still to come are counted from the lines.
    tellWarehouse(share.flowId, nobody)
  },
})

export const linesOfFlow = (flowId: number) =>
  stockInLines.all(({ feiStepId }) => feiSteps.get(feiStepId).flowId === flowId)

export const submittedOf = (flowId: number) => sumBy(linesOfFlow(flowId), 'submitNumber')

/** Pieces of a delivery that have come into stock, whichever way they were booked. */
export function stockedOf(flowId: number, skuId?: number, registerUser?: number) {
  // Without a SKU or a worker the filter for it lets everything through, so the same sum serves a
  // delivery, a SKU or a single share.
  const receipts = bookings
    .all(({ type, ...each }) => type === ledgerCodes.productionReceipt && each.flowId === flowId)
    .filter((each) => !registerUser || each.registerUser === registerUser)
  // Bookings name goods by their stock item, so the SKU has to be translated first. One booking
  // may change several items, which is why the changes are filtered and not the bookings.
  const goodsStockId = skuId && stockItemOf(goodsFamilies.garments, skuId).id
  const changes = receipts
    .flatMap((each) => each.changes)
    .filter((each) => !goodsStockId || each.goodsStockId === goodsStockId)
  return sumBy(changes, 'quantity')
}

export const stockedOfShare = ({ flowId, refId, userId }: FeiStep) => stockedOf(flowId, refId, userId)

/** The warehouse hears of pieces until all that were submitted have come. */
export function tellWarehouse(flowId: number, caller: Giver) {
  // Excess can push this below zero: 20 submitted and 21 booked give -1, and the warehouse has
  // nothing left to wait for.
  const left = submittedOf(flowId) - stockedOf(flowId)
  keepTurn(stations.stockToCome, flowId, left > 0, `${numberOf(deliveries.get(flowId))}，${left}件`, caller)
}

/** The last step's good pieces, once the step before it is through. */
function awaiting(share: FeiStep) {
  // bookStock answers with the reason why a step can't be submitted, or with nothing. Such a step,
  // and any share that isn't inspection, counts as 0 and so stays out of the list below.
  const step = asWorkbenchStep(share)
  return share.type === stepTypes.inspection && !workbenchRules.bookStock(step) ? Number(step.notSubmit) : 0
}

answer(
  api.needEntryList,
  ({ orderId = '', outBatchNum = '', categoryNum = '', registerUser, ...paging }) => {
    const rows = feiSteps
      .all((share) => awaiting(share) > 0 && (!registerUser || share.userId === Number(registerUser)))
      .map((share) => {
        const { img, batchNum, ...goods } = goodsOf(orderOf(deliveries.get(share.flowId)))
        // The id is that of the share, which is what submit looks up. The inspection is taken for
        // granted: beginInspection adds it before it gives out shares, and leaveInspection
        // withdraws the shares before it removes it.
        return {
          id: share.id,
          img,
          qualityNum: numbered('ZJ', inspectionOf(share.flowId)!.id),
          outBatchNum: batchNum,
          orderId: goods.orderId,
          categoryNum: goods.categoryNum,
          code: skus.get(share.refId).code,
          registerUserName: nameOf(share.userId),
          qualifiedQuantity: awaiting(share),
        }
      })
      .filter((row) => row.orderId.includes(orderId) && row.outBatchNum.includes(outBatchNum))
      .filter((row) => row.categoryNum.includes(categoryNum))
    return pageOf(rows, paging)
  },
  'productionNeedEntryList',
)

export function submit(feiStepId: string | number, caller: Caller) {
  const share = feiSteps.get(feiStepId)
  const fault = workbenchRules.bookStock(asWorkbenchStep(share))
  if (fault) throw new Refusal(fault)
  // A first submission starts its line at 0 and is added just like a later one: 8 pieces make 0 +
  // 8, another 4 raise the same line to 12. The refusal stands above, so no empty line is left
  // behind by it.
  const line =
    lineOfShare(share) ??
    stockInLines.add({ feiStepId: share.id, submitNumber: 0, userId: caller.member!.id, createTime: now() })
  line.submitNumber += awaiting(share)
  tellWarehouse(share.flowId, caller)
  return line
}

// This endpoint and the next differ only in the name under which the share's id is sent and in the
// right they ask for. The braces keep the stored line out of the answer.
answer(
  api.qualitySubmitStock,
  ({ ids }, caller) => {
    submit(ids, caller)
  },
  'productionQualitySubmitStock',
)

answer(
  submitStock,
  ({ feiStepId }, caller) => {
    submit(feiStepId, caller)
  },
  'productionSubmitStock',
)

answer(
  api.productionCancelEntry,
  ({ feiStepId }, caller) => {
    const share = feiSteps.get(feiStepId)
    const line = lineOfShare(share)
    if (!line) throw new Refusal('该工序没有预约入库')
    // Had 4 pieces of this share come in, they would still count for the delivery after its line
    // was gone, and the warehouse would wait for 4 too few from the other workers.
    if (stockedOfShare(share)) throw new Refusal('已入库，不能撤回')
    stockInLines.remove(line.id)
    tellWarehouse(share.flowId, caller)
  },
  'qualityDataDataManageUpdate',
)
