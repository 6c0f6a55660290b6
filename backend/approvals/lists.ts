// Applications as approvers look for them.
import { examineList, reimbursementAboutMeList, reimbursementCcList, reviewedList } from '@/api/reviewApi'
import { reimbursementApplyDetail } from '@/api/applicationApi'
import { reimbursementReimbursementDetail } from '@/api/userApi'
import type { ApprovalSearch } from '@/domain/approvals/application'
import { Page, pageOf, type Paging } from '../records'
import { answer, type Sent } from '../server'
import {
  applicationOf,
  applications,
  asDetail,
  asFiled,
  asListed,
  concerns,
  type StoredApplication,
} from './applications'

const isSought = (sent: Sent<ApprovalSearch>) => (application: StoredApplication) => {
  const { belongTitle, totalAmount, isPay, actualPayTime, detail, ...row } = asListed(application)
  const is = (wanted: string | undefined, value: unknown) => !wanted || wanted === String(value)
  return (
    belongTitle.includes(sent.belongTitle ?? '') &&
    String(application.fields.payee).includes(sent.payee ?? '') &&
    JSON.stringify(detail).includes(sent.reimbursementDetail ?? '') &&
    is(sent.type, row.type) &&
    is(sent.processStatus, row.status) &&
    is(sent.createUserId, row.userId) &&
    is(sent.employUserId, application.fields.employUserId) &&
    is(sent.brandId, row.brandId) &&
    is(sent.isPay, isPay ? 1 : 0) &&
    (!sent.examineUserId || application.nodes.some(({ people }) => people.includes(Number(sent.examineUserId)))) &&
    (!sent.startTime || row.createTime >= sent.startTime) &&
    (!sent.endTime || row.createTime < sent.endTime) &&
    (!sent.payStartTime || actualPayTime >= sent.payStartTime) &&
    (!sent.payEndTime || (!!actualPayTime && actualPayTime <= sent.payEndTime)) &&
    (!sent.minTotalAmount || Number(totalAmount) >= Number(sent.minTotalAmount)) &&
    (!sent.maxTotalAmount || Number(totalAmount) <= Number(sent.maxTotalAmount))
  )
}

function found(fits: (application: StoredApplication) => boolean, sent: Sent<ApprovalSearch> & Paging) {
  const { rows, total } = pageOf(applications.all(fits).filter(isSought(sent)), sent)
  return new Page(rows.map(asListed), total)
}

answer(examineList, (sent, { member }) =>
  found(({ status, at }) => {
    if (status !== 0 || !at?.people.includes(member?.id ?? 0)) return false
    return sent.display === '1' || !at.log.some(({ examineUserId }) => examineUserId === member?.id)
  }, sent),
)

answer(reviewedList, (sent, { member }) => found(({ reviewers }) => reviewers.includes(member?.id ?? 0), sent))
answer(reimbursementCcList, (sent, { member }) => found(({ copied }) => copied.includes(member?.id ?? 0), sent))
answer(reimbursementAboutMeList, (sent, { member }) => found((each) => concerns(each, member?.id), sent))

answer(reimbursementReimbursementDetail, (sent, caller) => asDetail(applicationOf(sent, caller)))
answer(reimbursementApplyDetail, (sent, caller) => asFiled(applicationOf(sent, caller)))
