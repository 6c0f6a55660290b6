// What applicants do: they file an application, take it back and start it again.
import { applicationStatus, payment, type ApplicationType, type Filing } from '@/domain/approvals/application'
import { copyNode, idsOf } from '@/domain/approvals/process'
import { uploadsIn } from '../files'
import type { Caller } from '../people/sessions'
import { workmateOf } from '../people/users'
import { Refusal } from '../refusal'
import type { Sent } from '../server'
import { now } from '../time'
import { applications, isOf, isPaid, isRunning, kinds, rightsOf, type StoredApplication } from './applications'
import { end, goTo, newNode } from './process'
import { endNews, tellRevocation } from './telling'
import { nodesOf, templateOf, templates } from './templates'

/** What an application brings along; some kinds have no brand and no files. */
type Sending = Partial<Sent<Filing & { attachment: string; brandId: number }>>

/** The approvers are the template's, whatever the phone says; only who gets a copy is up to the applicant. */
export function file(type: ApplicationType, fields: Record<string, any>, sent: Sending, caller: Caller) {
  if (!sent.templateId) throw new Refusal('请选择流程')
  const template = templateOf(sent.templateId, caller)
  if (template.type !== type) throw new Refusal('请选择流程')
  const original = sent.oldId ? applications.get(sent.oldId) : undefined
  if (original) demandOwner(original, caller)
  const chosen: { nodeId: number; examineUserId: string }[] = JSON.parse(sent.wfExamineVos || '[]')
  const copied = chosen.filter(({ nodeId }) => nodeId === copyNode).map(({ examineUserId }) => examineUserId)
  const application = applications.add({
    tenantId: template.tenantId,
    type,
    status: applicationStatus.underReview,
    userId: original?.userId ?? caller.member!.id, // it stays the applicant's, whoever starts it again
    createTime: now(),
    templateId: template.id,
    oldId: original?.id,
    nodes: [],
    copied: copied.map((id) => workmateOf(id, caller).id),
    reviewers: [],
    img: uploadsIn(sent.img),
    attachment: uploadsIn(sent.attachment),
    brandId: Number(sent.brandId) || undefined,
    isNeedPay: payment.needed,
    actualPayTime: '',
    fields,
  })
  start(application, caller)
  return application
}

/** The first of those that took each other's place. */
const rootOf = ({ id, oldId }: StoredApplication): number => (oldId ? rootOf(applications.get(oldId)) : id)

const versionsOf = (application: StoredApplication) =>
  applications.all((each) => each.type === application.type && rootOf(each) === rootOf(application))

/** What was revoked is filed again once, by whatever road. */
function demandOnce(application: StoredApplication) {
  if (versionsOf(application).some((each) => each !== application && isRunning(each)))
    throw new Refusal('该申请已重新发起')
}

/** Nobody reviews what he applies for himself: nodes that name only him are left out. */
const othersIn = (application: StoredApplication, people: string) =>
  idsOf(people)
    .map(Number)
    .filter((id) => !isOf(application, id))

function start(application: StoredApplication, { member }: Caller) {
  demandOnce(application)
  const nodes = nodesOf(templates.get(application.templateId))
  const empty = nodes.find(({ nodePerson }) => !nodePerson)
  if (empty) throw new Refusal(`${empty.nodeName}没有审核人`)
  application.nodes = nodes
    .map(({ nodeId, nodeName: name, nodePerson }) => ({ nodeId, name, people: othersIn(application, nodePerson) }))
    .filter(({ people }) => people.length)
    .map((node, index) => newNode(application, index, node))
  if (!application.nodes.length) throw new Refusal(`${nodes[0].nodeName}没有其他审核人`)
  application.status = applicationStatus.underReview
  kinds[application.type]?.moved?.(application)
  for (const each of versionsOf(application)) endNews(each, member!.id)
  goTo(application, application.nodes[0])
}

/** The applicant, or whoever looks after everybody's. */
function demandOwner(application: StoredApplication, caller: Caller) {
  const { everybody } = rightsOf(application)
  if (application.userId !== caller.member?.id && !(everybody && caller.may(everybody)))
    throw new Refusal('只能操作自己的申请')
}

export function revoke(application: StoredApplication, caller: Caller) {
  demandOwner(application, caller)
  if (application.status !== applicationStatus.underReview) throw new Refusal('只能撤销审核中的申请')
  if (isPaid(application)) throw new Refusal('该申请已支付，不能撤销')
  const by = caller.member!.id
  end(application, applicationStatus.revoked, by)
  if (application.userId !== by) tellRevocation(application, by)
}

export function startAgain(application: StoredApplication, caller: Caller) {
  demandOwner(application, caller)
  if (application.status !== applicationStatus.revoked) throw new Refusal('只能重新发起已撤销的申请')
  start(application, caller)
}
