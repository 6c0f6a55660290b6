/*
 * Builds the row actions that finish an inspection, undo that, cancel its spot checks or its hold,
 * and send it back. The conditions decide which actions a row offers, and a `fault` text can still
 * refuse one that is offered. Finishing, its cancellation and the return go through `moveOnce`, so
 * a lost answer can be settled by the stage of the delivery; the other cancellations call their
 * endpoint directly.
 */
import {
  cancelBatchSpotCheck,
  cancelFinish,
  cancelHangFlow,
  cancelSpotCheck,
  flowFinish,
  flowReturn,
  receoviCancelSpotCheck,
} from '@/api/production/productionApi'
import { rowActions, type List } from '@/components/actions/actions'
import { deliveryStages } from '@/domain/deliveries/deliveryFlow'
import { workStatuses } from '@/domain/deliveries/inspection/finishing'
import { hangStatuses, type QualityFlow } from '@/domain/deliveries/inspection/qualityFlow'
import { openOrDone } from '@/domain/states'
import { moveOnce } from '../../parts/moveOnce'

/** What changes the state of an inspection, and what takes that back. */
export const inspectionPostings = (list: List<QualityFlow>, isFinished: () => boolean) =>
  rowActions<QualityFlow>(list, [
    {
      text: '完成',
      right: 'qualityFlowFinish',
      // Asks about the list as a whole, not the row: this action and its cancellation, which takes
      // `isFinished` itself, exclude each other.
      fits: () => !isFinished(),
      fault: ([{ hangStatus }]) => (hangStatus === hangStatuses.hung ? '已挂单的数据不能完成' : undefined),
      asks: '您确定要完成？',
      // With 10 pieces to put into stock and 7 confirmed, the question adds a line of 3件; when the
      // two are equal it adds nothing.
      about: ([{ needEntryStock, confirmQuantity }]) =>
        needEntryStock > confirmQuantity ? [['未预约入库', `${needEntryStock - confirmQuantity}件`]] : undefined,
      // The request names the inspection by `id`, while the check of the stage needs the
      // delivery's `deliveryFlowId`.
      calls: ([{ id, deliveryFlowId }]) => moveOnce(flowFinish, { ids: id }, deliveryFlowId, deliveryStages.through),
      says: '完成成功',
    },
    {
      text: '取消完成',
      undoes: 'takesBack',
      right: 'qualityFlowFinish',
      fits: isFinished,
      asks: '您确定要取消完成?',
      calls: ([{ id, deliveryFlowId }]) =>
        moveOnce(cancelFinish, { ids: id }, deliveryFlowId, deliveryStages.inspection),
      says: '取消完成成功',
    },
    {
      text: '取消抽检',
      undoes: 'takesBack',
      right: 'qualityCancelSpotCheck',
      fits: ({ spotCheckStatus }) => spotCheckStatus === openOrDone.done,
      asks: '您确定要取消抽检？',
      calls: ([{ id }]) => cancelSpotCheck({ ids: id }),
      says: '取消抽检成功',
    },
    {
      text: '取消收货抽检',
      undoes: 'takesBack',
      right: 'deliveryCancelSpotCheck',
      // Both must hold: once the inspection has left the unassigned state, the check made at
      // receipt can't be cancelled here.
      fits: ({ deliverySpotCheckStatus, flowStatus }) =>
        deliverySpotCheckStatus === openOrDone.done && flowStatus === workStatuses.unassigned,
      asks: '您确定要取消收货抽检？',
      calls: ([{ deliveryFlowId }]) => receoviCancelSpotCheck({ flowIds: deliveryFlowId }),
      says: '取消收货抽检成功',
    },
    {
      text: '取消批量抽检',
      undoes: 'takesBack',
      right: 'cancelBatchSpotCheck',
      asks: '您确定要取消批量抽检？',
      calls: ([{ deliveryFlowId }]) => cancelBatchSpotCheck({ ids: deliveryFlowId }),
      says: '取消批量抽检成功',
    },
    {
      text: '取消挂单',
      undoes: 'takesBack',
      asks: '是否确定取消挂单？',
      calls: ([{ id }]) => cancelHangFlow({ flowIds: id }),
      says: '取消挂单成功',
    },
    {
      text: '回退',
      undoes: 'takesBack',
      right: 'qualityFlowReturn',
      fits: () => !isFinished(),
      // Confirmed pieces are looked at first, so an inspection that is both confirmed and
      // registered gets the message about the receipt.
      fault: ([{ confirmQuantity, flowStatus, qualityNum }]) => {
        if (confirmQuantity > 0) return `质检单(${qualityNum})已确认收货!`
        if (flowStatus === workStatuses.underWay || flowStatus === workStatuses.finished)
          return `质检单(${qualityNum})已登记!`
      },
      asks: '您确定要回退？',
      calls: ([{ id, deliveryFlowId }]) => {
        const { receiving, finishing } = deliveryStages
        // Either stage proves the return, so after a lost answer a delivery found at receiving or
        // at finishing counts as sent back.
        return moveOnce(flowReturn, { ids: id }, deliveryFlowId, receiving, finishing)
      },
      says: '回退成功',
    },
  ])
