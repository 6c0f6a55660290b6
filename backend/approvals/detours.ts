// An application takes another way than its template says.
import { applicationStatus } from '@/domain/approvals/application'
import { passing } from '@/domain/approvals/process'
import { signing } from '@/domain/approvals/review'
import { toDoStatus } from '@/domain/approvals/toDo'
import { isSameCode } from '@/domain/options'
import { nameOf } from '../people/accounts'
import { successorsOf } from '../people/users'
import { Refusal } from '../refusal'
import { passGarmentsOn } from '../samples/garments'
import { now } from '../time'
import { applications, type StoredApplication, type StoredNode } from './applications'
import { say } from './comments'
import { goOn, goTo, leave, newNode, waitingAt } from './process'
import { openReviews, tell } from './telling'
import { endToDos, passToDosOn } from './toDos'

/** Whoever waits there reviews it again, and all who come after him. */
export function sendBack(application: StoredApplication, target: StoredNode, by: number, content: string) {
  // Read before `leave` and `goTo` run, so that it names the node from which the application is
  // sent back.
  const launchProcessNodeName = application.at!.name
  // With five nodes and the second as target, the last four start afresh and the first keeps its
  // result. The target must be one of the application's own nodes: for a stranger `indexOf` gives
  // -1, and only the last node would be cleared.
  for (const node of application.nodes.slice(application.nodes.indexOf(target))) {
    node.log = []
    delete node.status
  }
  // `passings` is not emptied above, so earlier returns stay on record beside this one.
  target.passings.push({ type: passing.returned, launchProcessNodeName, createTime: now(), content })
  leave(application, by)
  goTo(application, target)
}

/** One more node, before or after the one where the application stands. */
export function addSigners(
  application: StoredApplication,
  people: number[],
  by: number,
  way?: string,
  comment?: string,
) {
  const { at, nodes } = application
  // One above the highest, not the count, because added nodes need not stand in order of their
  // ids: 1, 5, 2 gives 6.
  const nodeId = Math.max(...nodes.map((node) => node.nodeId)) + 1
  const added = newNode(application, nodes.length, { nodeId, name: `${at!.name}加签`, people, isAddSign: true })
  // If the application stands at index 2, a node before it takes index 2 and pushes the current
  // one to 3; a node after it takes index 3.
  nodes.splice(nodes.indexOf(at!) + (isSameCode(way, signing.after) ? 1 : 0), 0, added)
  if (comment) say(added.id, by, comment)
  // A node placed after is reached in its turn, so the current reviewers keep their to-dos. One
  // placed before has to be visited at once.
  if (isSameCode(way, signing.after)) return
  leave(application, by)
  goTo(application, added)
}

/**
 * Expects `by` to be among the node's people, for his place in the list is what the new reviewer
 * takes.
 */
export function handOn(application: StoredApplication, node: StoredNode, by: number, to: number) {
  if (node.people.includes(to)) throw new Refusal('该用户已是当前节点的审批人')
  node.people = node.people.map((id) => (id === by ? to : id))
  node.passings.push({ type: passing.handedOn, transferFromUserName: nameOf(by), createTime: now() })
  endOwn(application, by)
  tell(application, [to])
}

const endOwn = (application: StoredApplication, by: number) =>
  endToDos(
    openReviews(application).filter(({ toUserId }) => toUserId === by),
    toDoStatus.done,
    by,
  )

/** What waits for somebody who has just left waits for his successor from now on. */
export function succeed(memberId: number) {
  const [successor] = successorsOf([memberId])
  if (successor === memberId) return
  for (const application of applications.all(({ status }) => status === applicationStatus.underReview)) {
    const at = application.at!
    if (!waitingAt(at).includes(memberId)) continue
    // `handOn` refuses somebody who already reviews at this node. There the leaver is only struck
    // off, [3, 7] becoming [7], and `goOn` is called because the node now waits for one person
    // fewer.
    if (!at.people.includes(successor)) handOn(application, at, memberId, successor)
    else {
      at.people = at.people.filter((id) => id !== memberId)
      endOwn(application, memberId)
      goOn(application, at, successor)
    }
  }
  passGarmentsOn(memberId, successor)
  passToDosOn(memberId, successor)
}
