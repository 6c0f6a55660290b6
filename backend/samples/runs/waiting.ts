// Who takes a sample-making run on at each node, and how he hears of it.
import type { PermissionCode } from '@/config/functions'
import { toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { userStatus } from '@/domain/people/user'
import { startStpes } from '@/domain/samples/options'
import { runNodes } from '@/domain/samples/run'
import { endToDos, giveToDo, toDos } from '../../approvals/toDos'
import { members } from '../../people/accounts'
import { codesHeldBy } from '../../people/roles'
import type { Caller } from '../../people/sessions'
import { isReviewed, personAt, titleOf, type KeptRun } from './runs'

export const nameOfNode = (node: number) => startStpes().find(({ key }) => key === node)!.value

/** Of what nobody has yet: who may review it, or give it to somebody. */
export const reviewRights: Record<number, PermissionCode> = {
  [runNodes.firstReview]: 'categoryProgressFirstReviewList',
  [runNodes.finalReview]: 'categoryProgressLastReviewList',
}
export const givingRights: Record<number, PermissionCode> = {
  [runNodes.pattern]: 'categoryTypographerDistrubute',
  [runNodes.sewing]: 'categoryPatternMakerDistrubute',
}

const waiting = '起版待处理'

/** Whoever is next hears of it: its person, or all who may take it on. Of a return he also hears why. */
export function tellNext(run: KeptRun, { member }: Caller, reason = '') {
  const { id: refId, progressNode: node } = run
  const told = toDos.all((toDo) => toDo.refId === refId && toDo.title.startsWith(waiting) && !toDo.status)
  endToDos(told, toDoStatus.done, member!.id)
  if (isReviewed(run)) return
  const person = personAt(run, node)
  const right = { ...reviewRights, ...givingRights }[node]
  const people = person
    ? [person]
    : members
        .all(({ tenantId, status }) => tenantId === member!.tenantId && status === userStatus.present)
        .filter((each) => codesHeldBy(each).has(right))
        .map(({ id }) => id)
  giveToDo(
    people.filter((id) => id !== member!.id),
    {
      userId: member!.id,
      title: `${waiting}：${nameOfNode(node)}`,
      content1: titleOf(run) + reason,
      type: toDoType.personal,
      refId,
    },
  )
}
