// Who has borrowed what, and what of it is still out.
import {
  borrowSampleClothesStatList,
  borrowSampleClothesStatSum,
  getUnBackSampleClothes,
} from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType, stands } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import { isAmong } from '@/domain/options'
import { backStatuses, type AppliedSamples, type Borrowing } from '@/domain/samples/lending/borrowing'
import { borrowStatuses, type anyBorrowing, type BorrowingStatistic } from '@/domain/samples/lending/statistics'
import { applications, processIdOf, type StoredApplication } from '../../approvals/applications'
import { asFiled } from '../../approvals/shownApplications'
import { members, nameOf } from '../../people/accounts'
import { isWithinDepartment } from '../../people/organizations'
import type { Caller } from '../../people/sessions'
import { pageOf } from '../../records'
import { isInRange } from '../../search'
import { answer, demand, type Sent, toAll } from '../../server'
import { styles } from '../../styles/styles'
import { holderPlace, person } from '../garments'
import { cameBack, countsOf, garmentsOf, issuedLinesOf, lentLinesOf, returnOf, stillOut } from './pieces'

/** Everybody's only for those who hold the right to them. */
export function borrowingsFor({ isQueryAll, userId }: { isQueryAll?: string; userId?: string }, caller: Caller) {
  // Without isQueryAll the list is limited to the caller's own borrowings. Sending somebody else's
  // userId then gives an empty list, since both conditions must hold. The tenant limits both
  // cases.
  if (isQueryAll === '1') demand(caller, 'isQueryAll')
  return applications.all(
    (each) =>
      each.type === applicationType.borrowing &&
      each.tenantId === caller.member?.tenantId &&
      stands(each) &&
      (isQueryAll === '1' || each.userId === caller.member.id) &&
      (!userId || each.userId === Number(userId)),
  )
}

const filedOf = (application: StoredApplication) => asFiled(application) as Borrowing

function statusOf(application: StoredApplication) {
  // The review is asked about first, because nothing can be back before it ends. After it,
  // whatever is not wholly back counts as lent.
  if (application.status === applicationStatus.underReview) return borrowStatuses.asked
  return filedOf(application).backStatus === backStatuses.back ? borrowStatuses.back : borrowStatuses.lent
}

/** Each line has what was handed out of its SKU. */
function skuLine(application: StoredApplication, line: AppliedSamples) {
  // issuedLinesOf is empty until the loan is approved and has left the stock, so all counts stay 0
  // till then. After that, with 4 handed out, 1 confirmed back and 1 kept, inStockNumber is 1,
  // notReturnQuantity 1 and diff 2. A piece in an unconfirmed return still counts in diff.
  const lent = issuedLinesOf(application).find(({ extSkuCode }) => extSkuCode === line.applySkuCode)
  return {
    categoryNum: line.applyCategoryNum,
    skuCode: line.applySkuCode,
    applyNumber: line.applyNumber,
    outStockNumber: lent?.extNumber ?? 0,
    inStockNumber: lent ? cameBack(lent) : 0,
    notReturnQuantity: lent ? countsOf(lent).notReturnQuantity : 0,
    diff: lent ? stillOut(lent) : 0,
    image: styles.get(line.applyCategoryId).img,
  }
}

function statisticOf(application: StoredApplication): BorrowingStatistic {
  const { id, userId, createTime, img } = application
  // These come from the application as it is shown, the ones above from the stored record.
  const { applyReason, returnDate, brand, applyDetailList } = filedOf(application)
  // Built once, since totalDiff is the sum over the same lines that the row shows.
  const lines = applyDetailList.map((line) => skuLine(application, line))
  return {
    id,
    processId: processIdOf(application),
    userId,
    username: nameOf(userId),
    organ: holderPlace(person(userId)),
    brand,
    returnDate,
    applyReason,
    borrowStatus: statusOf(application),
    borrowSampleClothesDetailVoList: lines,
    imageList: img,
    totalDiff: sumBy(lines, 'diff'),
    createTime,
  }
}

/** Days as they were chosen: both count. */
export const isOnDays = (time: string, first = '', last = '') =>
  time.slice(0, 10) >= first && (!last || (!!time && time.slice(0, 10) <= last))

/**
 * The times are sorted as text, which needs them written with the year first. Garments without a
 * confirmed return give an empty string and sort to the front. If the result is empty, isOnDays
 * lets the borrowing through only as long as neither a first nor a last day was chosen.
 */
const lastReturnOf = (application: StoredApplication) =>
  lentLinesOf(application)
    .flatMap(garmentsOf)
    .map((garment) => returnOf(garment)?.confirmTime ?? '')
    .sort()
    .at(-1) ?? ''

/**
 * Serves the list and the sum alike, so that the total belongs to exactly the rows that the
 * filters leave.
 */
function statistics(sent: Partial<Sent<typeof anyBorrowing>>, caller: Caller) {
  const { organId, brandId, categoryNum = '', borrowStatus, borrowDiffMin, borrowDiffMax } = sent
  // What the stored application and its pieces can answer is tested first, so that rows are only
  // built for borrowings that pass. The second filter needs the finished row with its status and
  // counts.
  const fits = (application: StoredApplication) =>
    isWithinDepartment(organId, members.get(application.userId).orgaId) &&
    (!brandId || application.brandId === Number(brandId)) &&
    isOnDays(lastReturnOf(application), sent.lastReturnTimeStart, sent.lastReturnTimeEnd)
  return borrowingsFor(sent, caller)
    .filter(fits)
    .map(statisticOf)
    .filter(
      (row) =>
        row.borrowSampleClothesDetailVoList.some((line) => line.categoryNum.includes(categoryNum)) &&
        isAmong(borrowStatus, row.borrowStatus) &&
        isOnDays(row.createTime, sent.createTimeStart, sent.createTimeEnd) &&
        isOnDays(row.returnDate, sent.returnDateStart, sent.returnDateEnd) &&
        isInRange(row.totalDiff, borrowDiffMin, borrowDiffMax) &&
        (sent.isDiff !== '1' || row.totalDiff > 0) &&
        (sent.isNotBack !== '1' || sumBy(row.borrowSampleClothesDetailVoList, 'notReturnQuantity') > 0),
    )
}

answer(
  borrowSampleClothesStatList,
  (sent, caller) => pageOf(statistics(sent, caller), sent),
  'borrowSampleClothesStatList',
)
// Adds up all matching rows, not just those of the page on view.
answer(
  borrowSampleClothesStatSum,
  (sent, caller) => ({ totalDiff: sumBy(statistics(sent, caller), 'totalDiff') }),
  'borrowSampleClothesStatList',
)

/** What a shop has not brought back. */
answer(
  getUnBackSampleClothes,
  ({ brandId, skuCodes }, { member }) => {
    // Covers all borrowers of the shop within the tenant, not only the caller. The status needs no
    // test here, because issuedLinesOf gives no lines for a loan that is not approved or has not
    // left the stock.
    const lent = applications
      .all(
        (each) =>
          each.type === applicationType.borrowing &&
          each.tenantId === member?.tenantId &&
          each.brandId === Number(brandId),
      )
      .flatMap(issuedLinesOf)
    // Adds up each requested SKU over all borrowings and drops those with nothing out. If one
    // borrowing still has 2 pieces out and another 1, the SKU is listed with 3.
    const out = idsOf(skuCodes)
      .map((skuCode) => ({
        skuCode,
        quantity: sumBy(
          lent.filter(({ extSkuCode }) => extSkuCode === skuCode),
          stillOut,
        ),
      }))
      .filter(({ quantity }) => quantity)
      .map(({ skuCode, quantity }) => `${skuCode} ${quantity}件`)
    // Null means that there is nothing to warn about. Otherwise the text is a question, and the
    // application is not refused here.
    return out.length ? `该店铺还有未归还的样衣：${out.join('，')}，确定继续申请吗?` : null
  },
  toAll,
)
