// How an application moves from approver to approver. Wherever it leaves a node, the to-dos of that node are over.
import {
  applicationStatus,
  payment,
  type ApplicationType,
  type Filing,
  type ProcessStatus,
} from '@/domain/approvals/application'
import { applyslot } from '@/domain/approvals/options'
import { copyNode, idsOf, nodeStatus, verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { handling, toDoStatus, toDoType, type ToDoStatus } from '@/domain/approvals/toDo'
import { toDoTypes } from '@/domain/approvals/toDoCard'
import type { Upload } from '@/domain/uploads'
import { uploadsIn } from '../files'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { successorsOf, workmateOf } from '../people/users'
import { Refusal } from '../refusal'
import type { Sent } from '../server'
import { now } from '../time'
import {
  applications,
  asListed,
  doersOf,
  isPaid,
  isRunning,
  kinds,
  processIdOf,
  rightsOf,
  sortOf,
  toDosAbout,
  type StoredApplication,
  type StoredNode,
} from './applications'
import { nodesOf, templateOf, templates } from './templates'
import { endToDos, giveToDo, toDosIn } from './toDos'

/** What an application brings along; some kinds have no brand and no files. */
type Sending = Partial<Sent<Filing & { attachment: string; brandId: number }>>

/** The approvers are the template's, whatever the phone says; only who gets a copy is up to the applicant. */
export function file(type: ApplicationType, fields: Record<string, any>, sent: Sending, caller: Caller) {
  if (!sent.templateId) throw new Refusal('请选择流程')
  const template = templateOf(sent.templateId, caller)
  if (template.type !== type) throw new Refusal('请选择流程')
  const chosen: { nodeId: number; examineUserId: string }[] = JSON.parse(sent.wfExamineVos || '[]')
  const copied = chosen.filter(({ nodeId }) => nodeId === copyNode).map(({ examineUserId }) => examineUserId)
  const application = applications.add({
    tenantId: template.tenantId,
    type,
    status: applicationStatus.underReview,
    userId: caller.member!.id,
    createTime: now(),
    templateId: template.id,
    oldId: Number(sent.oldId) || undefined,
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
  start(application)
  return application
}

/** The first of those that took each other's place. */
const rootOf = ({ id, oldId }: StoredApplication): number => (oldId ? rootOf(applications.get(oldId)) : id)

/** What was revoked is filed again once, by whatever road. */
function demandOnce(application: StoredApplication) {
  const isTwin = (each: StoredApplication) =>
    each !== application && isRunning(each) && each.type === application.type && rootOf(each) === rootOf(application)
  if (applications.find(isTwin)) throw new Refusal('该申请已重新发起')
}

function start(application: StoredApplication) {
  demandOnce(application)
  const nodes = nodesOf(templates.get(application.templateId))
  const empty = nodes.find(({ nodePerson }) => !nodePerson)
  if (empty) throw new Refusal(`${empty.nodeName}没有审核人`)
  application.nodes = nodes.map(({ nodeId, nodeName, nodePerson }, index) =>
    newNode(application, index, { nodeId, name: nodeName, people: idsOf(nodePerson).map(Number) }),
  )
  application.status = applicationStatus.underReview
  kinds[application.type]?.moved?.(application)
  goTo(application, application.nodes[0])
}

type Named = Pick<StoredNode, 'nodeId' | 'name' | 'people' | 'isAddSign'>

export const newNode = (application: StoredApplication, index: number, node: Named): StoredNode => ({
  ...node,
  id: processIdOf(application) * 100 + index + 1,
  log: [],
  passings: [],
})

export const openToDos = (application: StoredApplication) =>
  toDosAbout(application).filter(({ status }) => status === toDoStatus.open)

/** Who has still to review it there. */
export const waitingAt = ({ people, log }: StoredNode) =>
  people.filter((id) => !log.some(({ examineUserId }) => examineUserId === id))

export function goTo(application: StoredApplication, node: StoredNode) {
  application.at = node
  node.people = successorsOf(node.people)
  delete node.status
  tell(application, waitingAt(node))
}

const titleOf = ({ type, userId }: StoredApplication) =>
  `${nameOf(userId)}提交的${applyslot().find(({ value }) => value === String(type))!.label}`

export function tell(application: StoredApplication, people: number[]) {
  const { type, userId } = application
  giveToDo(people, {
    userId,
    title: titleOf(application),
    content1: summary(application),
    type: toDoTypes[type],
    refId: processIdOf(application),
  })
}

/** What it is about, with a few words for each line. */
export function summary(application: StoredApplication) {
  const { belongTitle, totalAmount, detail } = asListed(application)
  const lines = detail.map((line) => [
    line.typeName,
    line.purchaseCode,
    line.categoryNum,
    line.assetName,
    line.quantity,
  ])
  const amount = totalAmount && `￥${totalAmount}`
  return [belongTitle, amount, ...lines.map((words) => words.filter(Boolean).join(' '))].filter(Boolean).join('  ')
}

/** A node as the phone names it. */
export interface Place {
  nodeId: string
  sort: string
}

/** The node where the caller has still to review, if it is the one that he saw. */
export function placeOf(application: StoredApplication, { member }: Caller, seen?: Place) {
  const { at, status } = application
  if (!at || status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
  if (seen && (at.nodeId !== Number(seen.nodeId) || sortOf(application, at) !== Number(seen.sort)))
    throw new Refusal('该申请已流转到其他节点，请刷新后重试')
  if (!waitingAt(at).includes(member?.id ?? 0)) throw new Refusal('当前节点无需您审批')
  return at
}

export interface Opinion {
  opinion?: string
  img?: Upload[]
  attachment?: Upload[]
}

/** A node is passed when all its approvers have agreed. */
export function decide(
  application: StoredApplication,
  node: StoredNode,
  by: number,
  decision: Decision,
  { opinion = '', img = [], attachment = [] }: Opinion = {},
) {
  node.log.push({
    examineUserId: by,
    examineUserName: nameOf(by),
    examineResult: String(decision),
    examineDate: now(),
    opinion,
    img,
    attachment,
  })
  if (!application.reviewers.includes(by)) application.reviewers.push(by)
  const own = openToDos(application).filter(({ toUserId }) => toUserId === by)
  endToDos(own, decision === verdict.agreed ? toDoStatus.done : toDoStatus.refused, by)
  if (decision === verdict.refused) {
    node.status = nodeStatus.refused
    return end(application, applicationStatus.refused, by)
  }
  goOn(application, node, by)
}

/** Once nobody has to agree there any more. */
export function goOn(application: StoredApplication, node: StoredNode, by: number) {
  if (waitingAt(node).length) return
  node.status = nodeStatus.passed
  const next = application.nodes[application.nodes.indexOf(node) + 1]
  if (next) return goTo(application, next)
  end(application, applicationStatus.approved, by)
}

/** A refused application stays where it was refused. */
function end(application: StoredApplication, status: ProcessStatus, by: number) {
  application.status = status
  if (status !== applicationStatus.refused) delete application.at
  kinds[application.type]?.moved?.(application)
  leave(application, by, status === applicationStatus.refused ? toDoStatus.refused : toDoStatus.done)
  tellDoers(application, by)
  for (const toDo of toDosAbout(application)) Object.assign(toDo, { businessFinishUser: by, businessFinishTime: now() })
}

/** Whoever does what was approved has a to-do for it; where money is paid, until it is. */
export function tellDoers(application: StoredApplication, by: number) {
  const open = toDosIn(application.toDoGroup).filter(({ status }) => status === toDoStatus.open)
  if (isPaid(application) || application.isNeedPay === payment.free) return endToDos(open, toDoStatus.done, by)
  if (open.length) return
  application.toDoGroup = giveToDo(doersOf(application), {
    userId: application.userId,
    title: `${titleOf(application)}已通过，请办理`,
    content1: summary(application),
    type: toDoType.personal,
    handleType: handling.everybody,
  })
}

export const leave = (application: StoredApplication, by: number, status: ToDoStatus = toDoStatus.done) =>
  endToDos(openToDos(application), status, by)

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
  end(application, applicationStatus.revoked, caller.member!.id)
}

export function startAgain(application: StoredApplication, caller: Caller) {
  demandOwner(application, caller)
  if (application.status !== applicationStatus.revoked) throw new Refusal('只能重新发起已撤销的申请')
  start(application)
}
