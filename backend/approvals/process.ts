// How an application moves from approver to approver. Wherever it leaves a node, the to-dos of that node are over.
import { applicationStatus, payment, type ProcessStatus } from '@/domain/approvals/application'
import { applyslot } from '@/domain/approvals/options'
import { nodeStatus, verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { handling, toDoStatus, toDoType, type ToDoStatus } from '@/domain/approvals/toDo'
import { toDoTypes } from '@/domain/approvals/toDoCard'
import type { Upload } from '@/domain/uploads'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { successorsOf } from '../people/users'
import { Refusal } from '../refusal'
import { now } from '../time'
import {
  doersOf,
  isPaid,
  kinds,
  processIdOf,
  sortOf,
  toDosAbout,
  type StoredApplication,
  type StoredNode,
} from './applications'
import { asListed } from './shownApplications'
import { endToDos, giveToDo, toDosIn } from './toDos'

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
    if (by !== application.userId) tellRefusal(application, by, opinion)
    return end(application, applicationStatus.refused, by)
  }
  goOn(application, node, by)
}

/** It is the applicant's turn to think of something else. */
function tellRefusal(application: StoredApplication, by: number, opinion: string) {
  giveToDo([application.userId], {
    userId: by,
    title: `${titleOf(application)}未通过`,
    content1: [summary(application), opinion].filter(Boolean).join('  '),
    type: toDoType.personal,
    handleType: handling.everybody,
  })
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
export function end(application: StoredApplication, status: ProcessStatus, by: number) {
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
