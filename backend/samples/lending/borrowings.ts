// Samples that people borrow from the warehouse. Each piece that is handed out becomes a sample garment.
import { generate } from '@/api/approvals/applicationApi'
import { notGenerateList } from '@/api/approvals/reviewApi'
import { applicationStatus, applicationType, stands } from '@/domain/approvals/application'
import { sumBy } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import { isAmong } from '@/domain/options'
import {
  askedAndLent,
  backStatuses,
  type AppliedSamples,
  type Borrowing,
  type HandedOut,
} from '@/domain/samples/lending/borrowing'
import { askedIn, faultsInBorrowing, faultsInLent, lentIn } from '@/domain/samples/lending/borrowingForm'
import { applicationOf, kinds, lineIds, reviewedOne, type StoredApplication } from '../../approvals/applications'
import { brands } from '../../brands'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { now } from '../../time'
import { dropGarment } from '../garments'
import { orderOut } from './issuing'
import { makeMissing, refuseTwice, skuNamed, stockOf, summary, worded } from './lendable'
import { cameBack, countsOf, garmentsOf, lentLinesOf, stillOut } from './pieces'

/** What is asked for and what is handed out travel in one text, told apart by their names. */
function linesIn(details: string) {
  // An empty text counts as no lines. A line that has both an asked and a lent SKU code goes into
  // both lists.
  const sent: Partial<AppliedSamples & HandedOut>[] = JSON.parse(details || '[]')
  // Of the SKU, just the code is taken from what was sent; style and ids come from the SKU found
  // by it. The id 0 is a placeholder until numbered gives a real one.
  const asked = sent.flatMap(({ applySkuCode, applyNumber, detail = '' }): AppliedSamples[] => {
    if (applySkuCode === undefined) return []
    const { id, categoryId, categoryNum, code } = skuNamed(applySkuCode)
    return [
      {
        id: 0,
        applyCategoryId: categoryId,
        applyCategoryNum: categoryNum,
        applySkuId: id,
        applySkuCode: code,
        applyNumber: Number(applyNumber),
        detail,
      },
    ]
  })
  // An id that was sent is kept here, but read and change don't rely on it.
  const lent = sent.flatMap(({ extSkuCode, extNumber, id = 0 }): HandedOut[] => {
    if (extSkuCode === undefined) return []
    const { categoryId: extCategoryId, categoryNum: extCategoryNum } = skuNamed(extSkuCode)
    return [{ id: Number(id), extCategoryId, extCategoryNum, extSkuCode, extNumber: Number(extNumber) }]
  })
  // One line for each SKU in either list: change finds a line's earlier version by its SKU code,
  // and twins would both get the same old id.
  refuseTwins(asked.map(({ applySkuCode }) => applySkuCode))
  refuseTwins(lent.map(({ extSkuCode }) => extSkuCode))
  return { asked, lent }
}

function refuseTwins(skuCodes: string[]) {
  if (new Set(skuCodes).size < skuCodes.length) throw new Refusal('已有相同的sku')
}

/**
 * The new id comes last in the spread and replaces whatever id the line had.
 */
const numbered = <Line extends object>(line: Line) => ({ ...line, id: lineIds.add({}).id })

/** Pieces that no garment stands for yet. */
const missingPieces = (application: StoredApplication) =>
  lentLinesOf(application)
    .map((line) => ({ skuCode: line.extSkuCode, quantity: line.extNumber - garmentsOf(line).length }))
    .filter(({ quantity }) => quantity > 0)

/**
 * Without lines the sum is 0 as well, so the length is asked first; otherwise an application with
 * nothing handed out would count as given back. Of 3 pieces, 1 back and 2 still out gives partly.
 */
function backStatusOf(lines: HandedOut[]) {
  if (lines.length && !sumBy(lines, stillOut)) return backStatuses.back
  return sumBy(lines, cameBack) ? backStatuses.partly : backStatuses.out
}

export const shopOf = ({ brandId }: StoredApplication) => ({
  brandId: brandId ?? '',
  brand: brandId ? brands.get(brandId).name : '',
})

export const lendingRights = {
  file: ['sampleClothesApply'],
  revoke: 'cancelReimbursement',
  relaunch: 'reimbursementRelaunch',
  everybody: 'sampleClothesDisplay',
  statistics: 'isQueryAll',
} as const

kinds[applicationType.borrowing] = {
  rights: lendingRights,
  isFixed: true,
  // Checks come before numbering, so a refused form uses up no line ids. Today's date is passed in
  // as the first ten characters of now().
  read({ applyReason, returnDate, brandId, details }) {
    const { asked, lent } = linesIn(details)
    const typed = { applyReason, returnDate, brandId: Number(brandId) || ('' as const) }
    const fields = { ...typed, asked: askedIn(asked), lent: lentIn(lent) }
    const fault = firstFault(faultsInBorrowing(fields, (line) => stockOf(line.skuId), now().slice(0, 10)))
    if (fault) throw new Refusal(fault)
    return {
      applyReason,
      returnDate: returnDate.slice(0, 10),
      applyDetailList: asked.map(numbered),
      extList: lent.map(numbered),
    }
  },
  // Status and counts are worked out from the garments whenever they are told, not kept in the
  // application, so they follow a return without being updated.
  told: (application) => ({
    ...shopOf(application),
    backStatus: backStatusOf(lentLinesOf(application)),
    extList: lentLinesOf(application).map((line) => ({ ...line, ...countsOf(line) })),
  }),
  summary,
  work: (fields) => [
    {
      asks: '请出库并发放样衣',
      right: 'productCheckout',
      lines: lentLinesOf({ fields }).map((line) => worded(line.extSkuCode, line.extNumber)),
    },
  ],
  lines: (fields) =>
    askedAndLent(fields as Borrowing).map(({ applyCategoryNum, applyNumber, lentNumber }) => ({
      categoryNum: applyCategoryNum,
      applyQuantity: applyNumber,
      outStockQuantity: lentNumber,
    })),
  // A field left empty lets everything through. Dates compare as text, which works because
  // returnDate is cut to its first ten characters; both ends of the range are included. One asked
  // line with a matching style number is enough.
  isSought: (borrowing, { applyReason = '', applyCategoryNum = '', ...sent }) =>
    borrowing.applyReason.includes(applyReason) &&
    (!sent.brandId || borrowing.brandId === Number(sent.brandId)) &&
    isAmong(sent.backStatus, borrowing.backStatus) &&
    (!sent.returnDateStart || borrowing.returnDate >= sent.returnDateStart) &&
    (!sent.returnDateEnd || borrowing.returnDate <= sent.returnDateEnd) &&
    borrowing.applyDetailList.some((line: AppliedSamples) => line.applyCategoryNum.includes(applyCategoryNum)),
  // Pieces without a garment hold up any step, whereas a missing list of what is handed out holds
  // up the last one alone.
  missing(application) {
    if (missingPieces(application).length) return '请先生成样衣'
    const isLast = application.at === application.nodes.at(-1)
    return isLast && !lentLinesOf(application).length ? '请先填写出库信息' : undefined
  },
  // The list sent replaces the old one as a whole; what was asked for stays and serves as the
  // measure for the check.
  change(fields, { details }) {
    const { lent } = linesIn(details)
    const fault = firstFault(faultsInLent(lentIn(lent), askedIn(fields.applyDetailList)))
    if (fault) throw new Refusal(fault)
    refuseTwice(lent, fields)
    const before: HandedOut[] = fields.extList
    // Garments hang on the id of their line, so a line whose SKU was there before keeps its id. A
    // new id would cut it off from the garments already made.
    const extList = lent.map((line) => {
      const old = before.find(({ extSkuCode }) => extSkuCode === line.extSkuCode)
      return old ? { ...line, id: old.id } : numbered(line)
    })
    // A line with 3 garments may go from 4 pieces to 3, but not to 2. One that is left out counts
    // as 0 and is refused as soon as it has a garment.
    const isCut = (line: HandedOut) =>
      garmentsOf(line).length > (extList.find(({ id }) => id === line.id)?.extNumber ?? 0)
    if (before.some(isCut)) throw new Refusal('已生成的样衣不可删除')
    return { extList }
  },
  removable: {
    lines: 'extList',
    // Removing a single line follows the same rule as change: not once a garment has been made
    // from it.
    leave(line) {
      if (garmentsOf(line as HandedOut).length) throw new Refusal('已生成的样衣不可删除')
    },
  },
  // Runs by the status reached: under review the lent lines are checked once more, and approval
  // orders the goods out.
  moved(application) {
    const lent = lentLinesOf(application)
    if (application.status === applicationStatus.underReview) refuseTwice(lent, application.fields)
    if (application.status === applicationStatus.approved) orderOut(application)
    // What was made for somebody who does not get it is no sample: another application makes its own.
    if (!stands(application)) lent.flatMap(garmentsOf).forEach(dropGarment)
  },
}

// Tells SKU and number of the pieces still to be made; an empty list means that every lent piece
// has its garment.
answer(notGenerateList, ({ id }, caller) => missingPieces(applicationOf({ id }, caller)), byRecord)

answer(
  generate,
  ({ id }, caller) => {
    // An application of another kind can be found by its id, so kind and status are both checked
    // before any garment is made.
    const application = reviewedOne({ id }, caller)
    if (application.type !== applicationType.borrowing) throw new Refusal('数据不存在')
    if (application.status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
    makeMissing(application)
    // Counted after makeMissing, so the reply already includes the new garments.
    return lentLinesOf(application).map((line) => ({ ...line, ...countsOf(line) }))
  },
  byRecord,
)
