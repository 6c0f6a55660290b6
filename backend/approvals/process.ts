// How an application moves from approver to approver. Wherever it leaves a node, the to-dos of that node are over.
import { applicationStatus, type ProcessStatus } from '@/domain/approvals/application'
import { nodeStatus, verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { toDoStatus, type ToDoStatus } from '@/domain/approvals/toDo'
import type { Upload } from '@/domain/uploads'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { successorsOf } from '../people/users'
import { Refusal } from '../refusal'
import { now } from '../time'
import { kinds, processIdOf, sortOf, toDosAbout, type StoredApplication, type StoredNode } from './applications'
import { tellDoers } from './approvedWork'
import { openReviews, tell, tellRefusal } from './telling'
import { endToDos } from './toDos'

type Named = Pick<StoredNode, 'nodeId' | 'name' | 'people' | 'isAddSign'>

export const newNode = (application: StoredApplication, index: number, node: Named): StoredNode => ({
  ...node,
  id: processIdOf(application) * 100 + index + 1,
  log: [],
  passings: [],
})

/** Who has still to review it there. */
export const waitingAt = ({ people, log }: StoredNode) =>
  people.filter((id) => !log.some(({ examineUserId }) => examineUserId === id))

export function goTo(application: StoredApplication, node: StoredNode) {
  application.at = node
  node.people = successorsOf(node.people)
  delete node.status
  tell(application, waitingAt(node))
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
    examineResult: decision,
    examineDate: now(),
    opinion,
    img,
    attachment,
  })
  if (!application.reviewers.includes(by)) application.reviewers.push(by)
  const own = openReviews(application).filter(({ toUserId }) => toUserId === by)
  endToDos(own, decision === verdict.agreed ? toDoStatus.done : toDoStatus.refused, by)
  if (decision === verdict.refused) {
    node.status = nodeStatus.refused
    return refuse(application, by, opinion)
  }
  goOn(application, node, by)
}

export function refuse(application: StoredApplication, by: number, opinion: string) {
  end(application, applicationStatus.refused, by)
  tellRefusal(application, by, opinion)
}

/** Whoever was to do what was approved has the last word after its approvers. */
export function refuseWork(application: StoredApplication, by: number, opinion: string) {
  application.at = application.nodes.at(-1)!
  decide(application, application.at, by, verdict.refused, { opinion })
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

export const leave = (application: StoredApplication, by: number, status: ToDoStatus = toDoStatus.done) =>
  endToDos(openReviews(application), status, by)
