// What approvers and applicants do with an application.
import { addExamineUser, reimbursementReview, returnReimbursement, transferUser } from '@/api/approvals/reviewApi'
import { cancelReimbursement, examineDetail, relaunch } from '@/api/finance/reimbursementApi'
import { workfloReview } from '@/api/people/userAdminApi'
import { findByIds, handleReimbursement, reimbursementBatchReview } from '@/api/people/userApi'
import { processNodeList } from '@/api/sampleApi'
import { applicationStatus } from '@/domain/approvals/application'
import { copyNode, idsOf, verdict, type ProcessNode } from '@/domain/approvals/process'
import { samplesMissing, type Decision } from '@/domain/approvals/review'
import { isSameCode } from '@/domain/options'
import { uploadsIn } from '../files'
import type { Caller } from '../people/sessions'
import { takerOf } from '../people/users'
import { Refusal } from '../refusal'
import { answer, byRecord, demand, toAll } from '../server'
import { applicationOf, applications, isOf, kinds, rightsOf, sortOf, type StoredApplication } from './applications'
import { revoke, startAgain } from './applying'
import { commentsAt } from './comments'
import { addSigners, handOn, sendBack } from './detours'
import { decide, placeOf, type Opinion, type Place } from './process'
import { summary } from './telling'
import { templates } from './templates'
import { toDos } from './toDos'

// Answers the requests by which people read, decide, reroute, cancel and relaunch applications.
// The four ways of deciding all end in review, which checks the whole choice before it passes
// anything to decide. Sending back and adding signers first go through steeredBy, which tells
// whether the process is still running and whether the caller has a say in it. Handing on asks
// placeOf instead. Each handler gets its application through applicationOf with the caller, and
// the changes themselves are made by the functions of the process, its detours and applying.
answer(
  examineDetail,
  ({ processId }, caller) => {
    const application = applicationOf({ processId }, caller)
    const { templateId, at, nodes, copied } = application
    const { version } = templates.get(templateId)
    // Every row repeats this place: it tells where the process stands now, not which node the row
    // is about. Once there is no current node, both ids are undefined.
    const place = { templateId, version, nowNodeId: at?.nodeId, nowProcessNodeId: at?.id }
    const rows = nodes.map((node): ProcessNode => ({
      ...place,
      name: node.name,
      nodeId: node.nodeId,
      processNodeId: node.id,
      nodePerson: node.people.join(','),
      sort: sortOf(application, node),
      isAddSign: node.isAddSign,
      status: node.status,
      log: node.log,
      comment: commentsAt(node.id),
      processNodeRecordList: node.passings,
    }))
    // Those who get a copy have no node in the process, so their row is made up here with
    // processNodeId and sort 0 and the reserved copyNode. It comes last, and only when somebody
    // gets a copy.
    const copies = { name: '抄送', nodeId: copyNode, processNodeId: 0, nodePerson: copied.join(','), sort: 0 }
    return copied.length ? [...rows, { ...place, ...copies }] : rows
  },
  byRecord,
)

answer(
  findByIds,
  ({ ids }, caller) =>
    idsOf(ids).map((processId) => {
      // People are named in nowUserId only while the review is running: [9, 1] becomes "9,1". In
      // any other status the chain gives a falsy value, which the || turns into empty text.
      const { userId, at, status, nodes } = applicationOf({ processId }, caller)
      return {
        refId: Number(processId),
        userId,
        nowUserId: (status === applicationStatus.underReview && at?.people.join(',')) || '',
        examinedUser: nodes.flatMap(({ log }) => log),
      }
    }),
  byRecord,
)

/** All of them, or none. */
function review(chosen: StoredApplication[], decision: string | Decision, said: Opinion, caller: Caller, seen?: Place) {
  // Without this an empty choice would run through both passes and be answered as if it had been
  // decided.
  if (!chosen.length) throw new Refusal('请先选择数据')
  const agrees = isSameCode(decision, verdict.agreed)
  // Only the two verdict codes get past here, so the last step can read "not agreed" as refused.
  if (!agrees && !isSameCode(decision, verdict.refused)) throw new Refusal('请选择审批结果')
  // The first pass only checks and collects. Any error it throws comes before the first decide, so
  // one blocked application holds up the whole choice. The Set drops repeats of the same object,
  // which would otherwise be decided twice.
  const places = [...new Set(chosen)].map((application) => {
    try {
      const node = placeOf(application, caller, seen)
      // What is missing only matters to an agreement; an incomplete application can still be
      // refused. Kinds without such a check give undefined and pass.
      const missing = agrees && kinds[application.type]?.missing?.(application, caller)
      if (missing) throw new Refusal(missing, seen && samplesMissing) // only a single review knows this code
      return { application, node }
    } catch (reason) {
      // With several chosen, the message gets the summary of the application in front, since the
      // approver couldn't tell which one is meant. A single choice keeps its original refusal,
      // along with any code it carries, and errors that aren't refusals go on unchanged.
      if (chosen.length === 1 || !(reason instanceof Refusal)) throw reason
      throw new Refusal(`${summary(application)}：${reason.message}`)
    }
  })
  for (const { application, node } of places)
    decide(application, node, caller.member!.id, agrees ? verdict.agreed : verdict.refused, said)
  return null
}

answer(
  reimbursementReview,
  ({ processId, examineResult, nodeId, sort, opinion, img, attachment }, caller) => {
    const said = { opinion, img: uploadsIn(img), attachment: uploadsIn(attachment) }
    // This is the only caller of review that passes the node and sort the approver had before him.
    // The others leave them out, so their refusals never carry the samplesMissing code.
    return review([applicationOf({ processId }, caller)], examineResult, said, caller, { nodeId, sort })
  },
  byRecord,
)

/**
 * Finds the application by a node of its process and insists that it still stands there. With
 * nodes 41 and 42 and the process at 42, asking for 41 finds the application but is refused with
 * its summary; an unknown id gets the bare message.
 */
function standingAt(nodeId: number, caller: Caller) {
  const found = applications.find(({ nodes }) => nodes.some(({ id }) => id === nodeId))
  const moved = '该申请已流转到其他节点，请刷新后重试'
  if (!found) throw new Refusal(moved)
  // The search above runs over all applications, whoever asks. The caller is only taken into
  // account here, before the summary goes into a message.
  const application = applicationOf(found, caller)
  if (application.at?.id !== nodeId) throw new Refusal(`${summary(application)}：${moved}`)
  return application
}

answer(
  reimbursementBatchReview,
  ({ nowProcessNodeIds = '', processIds = '', examineResult, opinion, img }, caller) => {
    // Node ids count only while the process stands at that node, whereas process ids name an
    // application wherever it is. Both lists may be sent together; review removes the repeats.
    const standing = idsOf(nowProcessNodeIds).map((id) => standingAt(Number(id), caller))
    const named = idsOf(processIds).map((id) => applicationOf({ processId: String(id) }, caller))
    const chosen = [...standing, ...named]
    return review(chosen, examineResult, { opinion, img: uploadsIn(img) }, caller)
  },
  byRecord,
)

answer(
  handleReimbursement,
  ({ ids, examineResult, opinion }, caller) => {
    // These are ids of to-dos, not of applications; refId holds the process id that leads from one
    // to the other.
    const chosen = idsOf(ids).map((id) => applicationOf({ processId: String(toDos.get(id).refId) }, caller))
    return review(chosen, examineResult, { opinion }, caller)
  },
  byRecord,
)

/** The page of users words its decisions in its own way: 1 agrees, 0 refuses. */
answer(
  workfloReview,
  ({ processId, result, opinion }, caller) =>
    review(
      [applicationOf({ processId }, caller)],
      result === '1' ? verdict.agreed : verdict.refused,
      { opinion },
      caller,
    ),
  byRecord,
)

/** Whoever reviews it now or has reviewed it can send it another way. */
function steeredBy(caller: Caller, processId: string) {
  const application = applicationOf({ processId }, caller)
  const { at, status, reviewers } = application
  if (!at || status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
  // Earlier reviewers keep this right after the process has moved on, so it reaches further than
  // the people at the current node.
  if (![...at.people, ...reviewers].includes(caller.member!.id)) throw new Refusal('您不是该申请的审批人')
  return { application, at, by: caller.member!.id }
}

answer(
  processNodeList,
  ({ processId }, caller) => {
    const application = applicationOf({ processId }, caller)
    const { nodes, at } = application
    // Gives the nodes before the current one, the same range that returnReimbursement accepts. At
    // the third node that is the first two, at the first none. Without a current node the end is
    // undefined, and slice returns them all.
    return nodes.slice(0, at && nodes.indexOf(at)).map((node) => ({
      nodeId: node.nodeId,
      name: node.name,
      sort: sortOf(application, node),
      examineUserId: node.people.join(','),
    }))
  },
  toAll,
)

answer(
  returnReimbursement,
  ({ processId, nodeId, opinion }, caller) => {
    const { application, at, by } = steeredBy(caller, processId)
    const { nodes } = application
    // The nodeId sent is that of the template, not the id of a passed node. The current node and
    // later ones lie outside the slice and are refused like an unknown one; if a nodeId occurs
    // twice, the earliest is taken.
    const target = nodes.slice(0, nodes.indexOf(at)).find((node) => node.nodeId === Number(nodeId))
    if (!target) throw new Refusal('请选择返回节点')
    sendBack(application, target, by, opinion)
    return null
  },
  byRecord,
)

/** Whom an approver brings in: nobody reviews what he applies for himself. */
function reviewerOf(application: StoredApplication, id: string, caller: Caller) {
  const { id: chosen } = takerOf(id, caller)
  // The check uses the id that takerOf returned rather than the one sent, because that is the
  // person who is brought in.
  if (isOf(application, chosen)) throw new Refusal('不能由申请人审批自己的申请')
  return chosen
}

answer(
  addExamineUser,
  ({ processId, addUsers, addExamineWay, addSignComment }, caller) => {
    const { application, by } = steeredBy(caller, processId)
    // Everybody is looked up before addSigners runs, so one refused person leaves the application
    // as it was.
    const people = idsOf(addUsers).map((id) => reviewerOf(application, id, caller))
    if (!people.length) throw new Refusal('请选择加签人')
    addSigners(application, people, by, addExamineWay, addSignComment)
    return null
  },
  byRecord,
)

answer(
  transferUser,
  ({ processId, transferUser: to }, caller) => {
    const application = applicationOf({ processId }, caller)
    // Both placeOf and reviewerOf are evaluated before handOn starts, so a refusal from either
    // changes nothing.
    handOn(application, placeOf(application, caller), caller.member!.id, reviewerOf(application, to, caller))
    return null
  },
  byRecord,
)

answer(
  cancelReimbursement,
  ({ id }, caller) => {
    const application = applicationOf({ id }, caller)
    // The right is renamed because revoke is also the function called below. Where rightsOf names
    // no right, demand is skipped and revoke alone has the say.
    const { revoke: right } = rightsOf(application)
    if (right) demand(caller, right)
    revoke(application, caller)
    return null
  },
  byRecord,
)

answer(
  relaunch,
  ({ id }, caller) => {
    const application = applicationOf({ id }, caller)
    const { relaunch: right } = rightsOf(application)
    // As with cancelling, a right is demanded only where one is named.
    if (right) demand(caller, right)
    startAgain(application, caller)
    return null
  },
  byRecord,
)
