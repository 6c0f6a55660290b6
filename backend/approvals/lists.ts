// Applications as approvers look for them.
import { reimbursementApplyDetail } from '@/api/approvals/applicationApi'
import { examineList, reimbursementAboutMeList, reimbursementCcList, reviewedList } from '@/api/approvals/reviewApi'
import { reimbursementReimbursementDetail } from '@/api/people/userApi'
import { applicationStatus, type ApprovalSearch } from '@/domain/approvals/application'
import type { Caller } from '../people/sessions'
import { Page, pageOf, type Paging } from '../records'
import { answer, byRecord, type Sent } from '../server'
import { isWithin, upTo } from '../time'
import {
  applicationOf,
  applications,
  billTypes,
  concerns,
  doersOf,
  seesKind,
  type StoredApplication,
} from './applications'
import { waitingAt } from './process'
import { asDetail, asFiled, asListed } from './shownApplications'

/**
 * Takes the search first and gives back a test for one application. A condition that is missing or
 * empty lets everything through, and those that are set must all hold. Most are asked of the
 * listed form, so they go by what the rows show.
 */
export const isSought = (sent: Partial<Sent<ApprovalSearch>>) => (application: StoredApplication) => {
  const { belongTitle, totalAmount, isPay, actualPayTime, detail, ...row } = asListed(application)
  // Values are compared as text. '0' is not empty and so is a real condition: isPay '0' finds only
  // what is unpaid, where the value is 0.
  const is = (wanted: string | undefined, value: unknown) => !wanted || wanted === String(value)
  // The creation time includes its start and excludes its end, while both amounts are included:
  // 100 to 200 finds 100 and 200. As soon as either payment day is set, whatever has no payment
  // time drops out.
  return (
    belongTitle.includes(sent.belongTitle ?? '') &&
    String(application.fields.payee).includes(sent.payee ?? '') &&
    JSON.stringify(detail).includes(sent.reimbursementDetail ?? '') &&
    is(sent.type, row.type) &&
    is(sent.processStatus, row.status) &&
    is(sent.createUserId, application.userId) &&
    is(sent.employUserId, application.fields.employUserId) &&
    is(sent.brandId, row.brandId) &&
    is(sent.isPay, isPay ? 1 : 0) &&
    (!sent.examineUserId || application.nodes.some(({ people }) => people.includes(Number(sent.examineUserId)))) &&
    (!sent.startTime || row.createTime >= sent.startTime) &&
    (!sent.endTime || row.createTime < sent.endTime) &&
    (!(sent.payStartTime || sent.payEndTime) || !!actualPayTime) &&
    isWithin(actualPayTime, sent.payStartTime, upTo(sent.payEndTime)) &&
    (!sent.minTotalAmount || Number(totalAmount) >= Number(sent.minTotalAmount)) &&
    (!sent.maxTotalAmount || Number(totalAmount) <= Number(sent.maxTotalAmount))
  )
}

/**
 * First comes what the caller may find in this list, then his search, then the page. Paging comes
 * last so that the total covers all that fits and not just one page.
 */
function found(fits: (application: StoredApplication) => boolean, sent: Sent<ApprovalSearch> & Paging) {
  const { rows, total } = pageOf(applications.all(fits).filter(isSought(sent)), sent)
  return new Page(rows.map(asListed), total)
}

/** Whoever sees everybody's of a kind can also look at what the others review. */
const seesAll = ({ display }: Sent<ApprovalSearch>, caller: Caller) =>
  display === '1' ? seesKind(caller) : () => false

answer(
  examineList,
  (sent, caller) => {
    const sees = seesAll(sent, caller)
    // An application that has been approved has no node any more, hence the check of at.
    const waits = ({ at }: StoredApplication) => !!at && waitingAt(at).includes(caller.member?.id ?? 0)
    // The status has to be asked too: a refused application keeps its node, and approvers who
    // hadn't reviewed there would still find it among their work.
    return found((each) => each.status === applicationStatus.underReview && (sees(each) || waits(each)), sent)
  },
  byRecord,
)

/** Reviewed by him, or approved and his to pay. */
answer(
  reviewedList,
  (sent, caller) => {
    const sees = seesAll(sent, caller)
    const mine = caller.member?.id ?? 0
    // Those who are to do the work count only for types that can become a bill; a reviewer counts
    // for any type.
    const isOwn = (each: StoredApplication) =>
      each.reviewers.includes(mine) || (!!billTypes[each.type] && doersOf(each).includes(mine))
    // For a kind he sees as a whole, what counts is that somebody has reviewed it, and his own
    // part is not asked. For the other kinds it must be his own.
    return found((each) => (sees(each) ? !!each.reviewers.length : isOwn(each)), sent)
  },
  byRecord,
)

answer(
  reimbursementCcList,
  (sent, { member }) => found(({ copied }) => copied.includes(member?.id ?? 0), sent),
  byRecord,
)
answer(reimbursementAboutMeList, (sent, { member }) => found((each) => concerns(each, member?.id), sent), byRecord)

answer(reimbursementReimbursementDetail, (sent, caller) => asDetail(applicationOf(sent, caller)), byRecord)
answer(reimbursementApplyDetail, (sent, caller) => asFiled(applicationOf(sent, caller)), byRecord)
