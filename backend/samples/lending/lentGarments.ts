// The garments of a borrowing, and which of them the warehouse no longer expects back.
import {
  generatedList,
  getBack,
  listByApply,
  reimbursementSampleClothesDelete,
  setBackStatus,
} from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import { isSameCode } from '@/domain/options'
import { returnPlans, type LentGarment } from '@/domain/samples/lending/borrowing'
import { applicationOf, applications } from '../../approvals/applications'
import { uploadsIn } from '../../files'
import type { Caller } from '../../people/sessions'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { containing } from '../../search'
import { answer, byRecord } from '../../server'
import { styles } from '../../styles/styles'
import {
  dropGarment,
  garmentRow,
  garments,
  openRecordOf,
  sampleNumOf,
  tellReceiver,
  type KeptGarment,
} from '../garments'
import { endReminder, garmentsOf, lentLinesOf, returnOf } from './pieces'

/**
 * Only the notBack mark is read here, so a garment that has already come back is listed as open
 * too.
 */
const lentRow = (garment: KeptGarment): LentGarment => ({
  ...garmentRow(garment),
  backStatus: garment.notBack ? returnPlans.kept : returnPlans.open,
})

/** The borrowing that a line belongs to, if the caller may read it. */
function borrowingOf(lineId: number, caller: Caller) {
  // The search runs over all borrowings, whoever filed them. The caller only comes in with
  // applicationOf, which gets undefined as id when no borrowing has the line.
  const borrowing = applications.find(
    (each) => each.type === applicationType.borrowing && lentLinesOf(each).some(({ id }) => id === lineId),
  )
  return applicationOf({ id: borrowing?.id }, caller)
}

answer(
  generatedList,
  ({ detailId, ...paging }, caller) => {
    // Called for its check alone. garmentsOf goes by the line id and doesn't ask who is calling,
    // so this has to come first.
    borrowingOf(Number(detailId), caller)
    return pageOf(garmentsOf({ id: Number(detailId) }).map(lentRow), paging)
  },
  byRecord,
)

answer(
  listByApply,
  ({ reimbursementId, num = '', brandId, backStatus, ...sent }, caller) => {
    const borrowing = applicationOf({ id: reimbursementId }, caller)
    // An application of another type gives an empty page, not a refusal.
    const own = borrowing.type === applicationType.borrowing ? lentLinesOf(borrowing).flatMap(garmentsOf) : []
    // The brand is tested on the garment, by way of its style. The other filters need the finished
    // row, since backStatus exists only after lentRow.
    return pageOf(
      own
        .filter(({ categoryId }) => !brandId || styles.get(categoryId).brandId === Number(brandId))
        .map(lentRow)
        .filter(
          (row) =>
            row.categoryNum.includes(num) &&
            containing({ sampleNum: sent.sampleClothesNum }, 'sampleNum')(row) &&
            (!backStatus || isSameCode(backStatus, row.backStatus)),
        ),
      sent,
    )
  },
  byRecord,
)

/**
 * The whole list is built before a caller loops over it. When applicationOf throws for one
 * garment, none of the others has been changed yet.
 */
function lentOnes(ids: string, caller: Caller) {
  const chosen = garments.named(ids)
  return chosen.map((garment) => ({ garment, borrowing: borrowingOf(garment.lentLineId ?? 0, caller) }))
}

/** What is back, or on its way, can't stay away. */
const refuseReturned = (ids: string, caller: Caller) =>
  lentOnes(ids, caller).forEach(({ garment }) => {
    if (returnOf(garment)) throw new Refusal(`样衣${sampleNumOf(garment)}已归还或已申请归还`)
  })

// Changes nothing: it only tells whether these garments could still be marked as kept.
answer(
  getBack,
  ({ sampleClothesIds }, caller) => refuseReturned(sampleClothesIds, caller),
  'reimbursementSampleClothesSetBackStatus',
)

answer(
  setBackStatus,
  ({ sampleClothesIds, status, reason = '', img }, caller) => {
    const isKept = isSameCode(status, returnPlans.kept)
    // Taking the mark away again skips both checks: neither an earlier return nor a missing reason
    // stands in its way.
    if (isKept) refuseReturned(sampleClothesIds, caller)
    if (isKept && (!reason || reason.length > 200)) throw new Refusal('请输入不归还原因')
    // All garments of one request share this object, so it has to be replaced as a whole and not
    // edited in place. Undefined clears the mark.
    const notBack = isKept ? { reason, img: uploadsIn(img) } : undefined
    for (const { garment, borrowing } of lentOnes(sampleClothesIds, caller)) {
      garment.notBack = notBack
      tellReceiver(openRecordOf(garment)?.holder)
      // Has to follow the new mark, because endReminder counts with it. With 4 pieces lent, 3 of
      // them confirmed back and the last one now kept, 4 - 3 - 1 = 0 are out and the reminder
      // ends.
      endReminder(borrowing)
    }
  },
  'reimbursementSampleClothesSetBackStatus',
)

answer(
  reimbursementSampleClothesDelete,
  ({ sampleClothesIds }, caller) => {
    for (const { garment, borrowing } of lentOnes(sampleClothesIds, caller)) {
      // Once pieces are handed out, stillOut counts down from the line's extNumber and not from
      // its garments. Only during the review may a garment simply disappear.
      if (borrowing.status !== applicationStatus.underReview) throw new Refusal('借用已审批，不归还的样衣请设置不归还')
      dropGarment(garment)
    }
  },
  'reimbursementSampleClothesDelete',
)
