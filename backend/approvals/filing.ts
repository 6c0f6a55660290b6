// What people apply for, and how they find it again.
import { reimbursementApplyList, reimbursementCreate, saveOrUpdate } from '@/api/applicationApi'
import type { ApplicationType } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import type { Caller } from '../people/sessions'
import { Page, pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answer, demand, type Sent } from '../server'
import { applicationOf, applications, asFiled, isOf, kinds, type StoredApplication } from './applications'
import { file } from './process'

type SentForm = Sent<Record<string, any>>

/** Files what a form has sent. Some kinds have an action of their own for it. */
export function fileForm(type: ApplicationType, sent: SentForm, caller: Caller) {
  const kind = kinds[type]
  if (!kind?.read) throw new Refusal('演示后台尚未提供该申请')
  if (kind.rights?.file) demand(caller, kind.rights.file)
  file(type, kind.read(sent, caller), sent, caller)
  return null
}

answer(reimbursementCreate, (sent, caller) => fileForm(Number(sent.type) as ApplicationType, sent, caller))

answer(
  saveOrUpdate,
  (sent, caller) => {
    const application = applicationOf({ id: sent.id }, caller)
    const change = kinds[application.type]?.change
    if (!change) throw new Refusal('该申请提交后不能修改')
    if (application.status > 1) throw new Refusal('该申请已审批结束')
    Object.assign(application.fields, change(application.fields, sent, caller))
    return null
  },
  'reimbursementExamineList',
)

/** Everybody finds his own of one kind; those of others only with the right to them. */
export function filedForms(type: ApplicationType, sent: SentForm & Paging, caller: Caller) {
  const kind = kinds[type]
  const everybody = kind?.rights?.everybody
  const seesAll = sent.display === '1' && !!everybody
  if (seesAll) demand(caller, everybody)
  const fits = (application: StoredApplication) =>
    application.type === type &&
    application.tenantId === caller.member?.tenantId &&
    (seesAll || isOf(application, caller.member.id)) &&
    isSought(application, sent) &&
    (kind?.isSought?.(application.fields, sent) ?? true)
  const { rows, total } = pageOf(applications.all(fits), sent)
  return new Page(rows.map(asFiled), total)
}

answer(reimbursementApplyList, (sent, caller) => filedForms(Number(sent.type) as ApplicationType, sent, caller))

function isSought({ status, userId, createTime }: StoredApplication, sent: SentForm) {
  const day = createTime.slice(0, 10)
  return (
    (!sent.processStatus || idsOf(sent.processStatus).includes(String(status))) &&
    (!sent.userId || userId === Number(sent.userId)) &&
    (!sent.createTimeStart || day >= sent.createTimeStart) &&
    (!sent.createTimeEnd || day <= sent.createTimeEnd)
  )
}
