// What people apply for, and how they find it again.
import {
  reimbursementApplyList,
  reimbursementCreate,
  reimbursementDetailDelete,
  saveOrUpdate,
} from '@/api/approvals/applicationApi'
import { applicationStatus, stands, type ApplicationType } from '@/domain/approvals/application'
import type { ExpenseFields } from '@/domain/approvals/kinds/plainExpense'
import { idsOf } from '@/domain/approvals/process'
import type { Caller } from '../people/sessions'
import { Page, pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord, demand, type Sent } from '../server'
import {
  applications,
  isOf,
  isPaid,
  kinds,
  reviewedOne,
  reviews,
  rightsOf,
  type StoredApplication,
} from './applications'
import { file } from './applying'
import { retell } from './approvedWork'
import { fileExpense } from './kinds/plainExpenses'
import { asFiled } from './shownApplications'

type SentForm = Sent<Record<string, any>>

/** Files what a form has sent. Some kinds have an action of their own for it. */
export function fileForm(type: ApplicationType, sent: SentForm, caller: Caller) {
  const kind = kinds[type]
  if (!kind?.read) throw new Refusal('演示后台尚未提供该申请')
  // The right can depend on what was sent, not only on the type, so the form goes along. It is
  // demanded before the form is read.
  demand(caller, ...rightsOf({ type, fields: sent }).file)
  const fields = kind.read(sent, caller)
  file(type, fields, sent, caller)
  // Comes after `file`, so that a filing that throws does not cost the applicant what he had
  // begun. With `keepTemp` '1' it is kept in any case.
  if (sent.keepTemp !== '1') kind.dropBegun?.(caller)
  return null
}

/** The plain page for expenses names no template. */
answer(
  reimbursementCreate,
  (sent, caller) =>
    'templateId' in sent
      ? fileForm(Number(sent.type) as ApplicationType, sent, caller)
      : fileExpense(sent as Sent<ExpenseFields>, caller),
  byRecord,
)

/**
 * A fixed kind is closed once its review has ended, whatever the outcome. Others stay open for as
 * long as `stands` holds, which is asked of the application itself.
 */
function refuseClosed(application: StoredApplication) {
  const isOpen = kinds[application.type]?.isFixed
    ? application.status === applicationStatus.underReview
    : stands(application)
  if (!isOpen) throw new Refusal('该申请已审批结束')
}

answer(
  saveOrUpdate,
  (sent, caller) => {
    const application = reviewedOne({ id: sent.id }, caller)
    const change = kinds[application.type]?.change
    if (!change) throw new Refusal('该申请提交后不能修改')
    refuseClosed(application)
    // Everything that can refuse has run by now, apart from `change` itself. Fields that it does
    // not return keep their values.
    Object.assign(application.fields, change(application.fields, sent, caller))
    retell(application, caller)
    return null
  },
  byRecord,
)

answer(
  reimbursementDetailDelete,
  ({ id }, caller) => {
    const isIt = (line: { id: number }) => line.id === Number(id)
    // The request names only the line, so it is looked for in every application that the caller
    // reviews. A line elsewhere gets the same answer as one that does not exist.
    for (const application of applications.all((each) => reviews(each, caller.member?.id))) {
      const { lines = '', leave } = kinds[application.type]?.removable ?? {}
      const line = application.fields[lines]?.find(isIt)
      if (!line) continue
      refuseClosed(application)
      // The kind sees the line while it is still in the list, and `retell` runs only when it is
      // gone, so the new summary no longer counts it.
      leave?.(line)
      application.fields[lines] = application.fields[lines].filter((each: { id: number }) => !isIt(each))
      retell(application, caller)
      return null
    }
    throw new Refusal('数据不存在')
  },
  byRecord,
)

/** Everybody finds his own of one kind; those of others only with the right to them. */
export function filedForms(type: ApplicationType, sent: SentForm & Paging, caller: Caller) {
  const { everybody } = rightsOf({ type, fields: sent })
  // Both are needed: the wish to see all and a right defined for that. A kind without such a right
  // quietly shows the caller his own.
  const seesAll = sent.display === '1' && !!everybody
  if (seesAll) demand(caller, everybody)
  // The tenant is compared even for those who see all, so nobody finds applications of another
  // tenant.
  const fits = (application: StoredApplication) =>
    application.type === type &&
    application.tenantId === caller.member?.tenantId &&
    (seesAll || isOf(application, caller.member.id)) &&
    isSought(application, sent) &&
    (kinds[type]?.isSought?.(asFiled(application), sent) ?? true)
  // Filtered first and cut into pages afterwards, so `total` counts all that fit and not just the
  // rows of this page.
  const { rows, total } = pageOf(applications.all(fits), sent)
  return new Page(rows.map(asFiled), total)
}

answer(reimbursementApplyList, (sent, caller) => filedForms(Number(sent.type) as ApplicationType, sent, caller), [
  'assetBuyApply',
  'sampleClothesApply',
  'banApply',
  'salaryApply',
])

function isSought(application: StoredApplication, sent: SentForm) {
  const { status, userId, createTime } = application
  // Only the day is compared, as text, and both ends belong to the range. With the time left on,
  // '2026-12-01 18:30' would sort after an end of '2026-12-01' and be lost.
  const day = createTime.slice(0, 10)
  return (
    (!sent.processStatus || idsOf(sent.processStatus).includes(String(status))) &&
    (!sent.isPay || isPaid(application) === (sent.isPay === '1')) &&
    (!sent.userId || userId === Number(sent.userId)) &&
    (!sent.createTimeStart || day >= sent.createTimeStart) &&
    (!sent.createTimeEnd || day <= sent.createTimeEnd)
  )
}
