// What waits for each member. A to-do for several people is a record for each of them.
import type { PermissionCode } from '@/config/functions'
import { handling, toDoStatus, toDoType, type ToDo, type ToDoStatus } from '@/domain/approvals/toDo'
import { noticeType } from '@/domain/people/serverNotice'
import { memberIds } from '../people/accounts'
import { tellMember } from '../people/sessions'
import { successorsOf } from '../people/users'
import { Records } from '../records'
import { now } from '../time'

const { administrator, office } = memberIds

type Shown = 'userName' | 'toUserNameList' | 'handlerStatusList' | 'finishUserName'

export interface StoredToDo extends Omit<ToDo, Shown> {
  /** The first one's id, where several people got the same. */
  group?: number
  /** What is passed on by it, where that goes from station to station. */
  subject?: string
  /** What is to be done of an approved application. */
  work?: string
  /** Everybody who holds it has got the same. */
  heldBy?: PermissionCode
  finishUserId?: number
  finishTime?: string
}

export const toDos = new Records<StoredToDo>(() =>
  ['核对本月面料盘点', '确认新款打样进度', '回复工厂交期'].map((title) => ({
    toUserId: administrator,
    userId: office,
    title,
    type: toDoType.personal,
    status: toDoStatus.open,
    createTime: now(),
  })),
)

type NewToDo = Omit<StoredToDo, 'id' | 'toUserId' | 'status' | 'createTime'> & { createTime?: string }

/** Gives a to-do to people, whose apps hear of it; each does his own. Answers by what `toDosIn` finds these. */
export function giveToDo(people: number[], toDo: NewToDo) {
  let { group } = toDo
  for (const toUserId of successorsOf(people)) {
    const given = toDos.add({
      handleType: handling.everybody,
      createTime: now(),
      ...toDo,
      toUserId,
      status: toDoStatus.open,
      group,
    })
    group = given.group = group ?? given.id
    tellMember(toUserId, { type: noticeType.toDos })
  }
  return group
}

export const toDosIn = (given?: number) => (given ? toDos.inOrder(({ group }) => group === given) : [])

/** The same for all who got it. */
export const groupOf = (toDo: StoredToDo) => (toDo.group ? toDosIn(toDo.group) : [toDo])

/** Nobody has to do these any more. */
export function endToDos(ended: StoredToDo[], status: ToDoStatus, by: number) {
  for (const toDo of ended) {
    Object.assign(toDo, { status, finishUserId: by, finishTime: now() })
    tellMember(toDo.toUserId, { type: noticeType.toDos })
  }
}

/** What waits for some people waits for these from now on. */
export function passToDo(waiting: StoredToDo[], people: number[], by: number) {
  const { suspendReason: _reason, ...toDo } = waiting[0]
  giveToDo(
    people.filter((id) => !waiting.some(({ toUserId }) => toUserId === id)),
    toDo,
  )
  endToDos(
    waiting.filter(({ toUserId }) => !people.includes(toUserId)),
    toDoStatus.done,
    by,
  )
}

/** Somebody else has to do now what one had still to do, unless he has it already. */
export function passToDosOn(from: number, to: number) {
  const openOf = (memberId: number) =>
    toDos.all(({ toUserId, status }) => toUserId === memberId && status === toDoStatus.open)
  const held = openOf(to).map(({ group }) => group)
  for (const toDo of openOf(from))
    if (held.includes(toDo.group)) endToDos([toDo], toDoStatus.done, to)
    else toDo.toUserId = to
  tellMember(to, { type: noticeType.toDos })
}
