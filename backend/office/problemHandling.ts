// Problems are dealt with, one or several at once.
import * as api from '@/api/office/problemApi'
import type { PermissionCode } from '@/config/functions'
import { idsOf } from '@/domain/approvals/process'
import { problemStatus, type Problem } from '@/domain/office/problems/problem'
import { blankOrigin } from '@/domain/office/problems/problemForm'
import { nameOf } from '../people/accounts'
import { departments } from '../people/organizations'
import type { Caller } from '../people/sessions'
import { extraFees } from '../production/orders/extraFees'
import { Refusal } from '../refusal'
import { answer, byRecord, demand } from '../server'
import { comments } from './problemComments'
import { followUps } from './problemFollowing'
import { origins, problems, type StoredProblem } from './problems'

/** By which right a problem gets from one status to another. */
function rightTo(from: Problem['status'], to: Problem['status']): PermissionCode | undefined {
  // This is asked first, so whatever the status was, reaching done takes the finishing right.
  if (to === problemStatus.done) return 'finishProblem'
  // From done the one way back is to handled. Reopening directly yields undefined, which setStatus
  // turns into a refusal.
  if (from === problemStatus.done) return to === problemStatus.handled ? 'unfinishProblem' : undefined
  return to === problemStatus.handled ? 'handleProblem' : 'unHandleProblem'
}

/**
 * The right depends on the old status as well as the new one, so it is worked out from the stored
 * record before that is changed. The demonstration story goes through here too.
 */
export function setStatus(problem: StoredProblem, status: Problem['status'], caller: Caller) {
  const right = rightTo(problem.status, status)
  if (!right) throw new Refusal('已完成的问题请先取消完成')
  demand(caller, right)
  problem.status = status
}

// No fixed right is named here, because setStatus demands the one that fits the step.
answer(
  api.problemUpdateStatus,
  ({ id, status }, caller) => setStatus(problems.get(id), Number(status) as Problem['status'], caller),
  byRecord,
)

answer(
  api.problemCheck,
  ({ ids, checkStatus }) =>
    problems.named(ids).forEach((problem) => (problem.checkStatus = Number(checkStatus) as Problem['checkStatus'])),
  'problemCheck',
)

answer(
  api.problemBatchHandle,
  ({ problemIds, organId, problemUserIds, handle }) => {
    if (!problemIds) throw new Refusal('请选择数据')
    // The id is read back from the department found, so the origins hold the record's own id and
    // not the text that was sent.
    const organ = departments.get(organId).id
    // The names are written down beside the ids as they are now; a later change of a name does not
    // reach these rows.
    const problemUser = idsOf(problemUserIds)
      .map((id) => nameOf(Number(id)))
      .join()
    // Each problem gets a further origin row. Rows it already has stay, and its status is not
    // touched.
    for (const { id: problemId } of problems.named(problemIds))
      origins.add({ ...blankOrigin, problemId, organ, problemUser, problemUserIds, handle })
  },
  'handleProblem',
)

/** A fee that is still to be settled would stand there without its reason. */
answer(
  api.problemDelete,
  ({ id }) => {
    const problem = problems.get(id)
    // A paid fee does not hold up the deletion, and it is not removed along with the problem.
    const fee = extraFees.find(({ problemId, paid }) => problemId === problem.id && !paid)
    if (fee) throw new Refusal(`已登记工厂费用“${fee.name}”，请先删除该费用`)
    // Origins, follow-ups and comments point to the problem by its id, so they go with it;
    // otherwise they would be left pointing to nothing.
    for (const parts of [origins, followUps, comments])
      parts.all(({ problemId }) => problemId === problem.id).forEach((part) => parts.remove(part.id))
    problems.remove(id)
  },
  'problemDelete',
)
