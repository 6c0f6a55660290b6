// What people apply for, and how they find it again.
import { reimbursementApplyList, reimbursementCreate } from '@/api/applicationApi'
import type { ApplicationSearch, ApplicationType } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { Page, pageOf } from '../records'
import { Refusal } from '../refusal'
import { answer, demand, type Sent } from '../server'
import { applications, asFiled, isOf, kinds, type StoredApplication } from './applications'
import { file } from './process'

answer(reimbursementCreate, (sent, caller) => {
  const type = Number(sent.type) as ApplicationType
  const kind = kinds[type]
  if (!kind?.read) throw new Refusal('演示后台尚未提供该申请')
  if (kind.rights?.file) demand(caller, kind.rights.file)
  file(type, kind.read(sent, caller), sent, caller)
  return null
})

/** Everybody finds his own; those of others only with the right to them. */
answer(reimbursementApplyList, (sent, caller) => {
  const kind = kinds[Number(sent.type) as ApplicationType]
  const everybody = kind?.rights?.everybody
  const seesAll = sent.display === '1' && !!everybody
  if (seesAll) demand(caller, everybody)
  const fits = (application: StoredApplication) =>
    application.tenantId === caller.member?.tenantId &&
    (seesAll || isOf(application, caller.member.id)) &&
    isSought(application, sent) &&
    (kind?.isSought?.(application.fields, sent) ?? true)
  const { rows, total } = pageOf(applications.all(fits), sent)
  return new Page(rows.map(asFiled), total)
})

function isSought({ type, status, userId, createTime }: StoredApplication, sent: Sent<ApplicationSearch>) {
  const day = createTime.slice(0, 10)
  return (
    type === Number(sent.type) &&
    (!sent.processStatus || idsOf(sent.processStatus).includes(String(status))) &&
    (!sent.userId || userId === Number(sent.userId)) &&
    (!sent.createTimeStart || day >= sent.createTimeStart) &&
    (!sent.createTimeEnd || day <= sent.createTimeEnd)
  )
}
