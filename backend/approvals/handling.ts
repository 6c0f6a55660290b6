// What people do with their to-dos, and with those that they have given to others.
import * as api from '@/api/people/userApi'
import { idsOf } from '@/domain/approvals/process'
import { handling, toDoStatus, toDoType, type ToDoStatus } from '@/domain/approvals/toDo'
import { isFollowUp, isPassedOn, isRefusable, toDoTypes } from '@/domain/approvals/toDoCard'
import { workplaceOf } from '@/domain/approvals/workplaces'
import { noticeType } from '@/domain/people/serverNotice'
import { uploadsIn } from '../files'
import { nameOf } from '../people/accounts'
import { tellMember, type Caller } from '../people/sessions'
import { contactOf } from '../people/users'
import { Refusal } from '../refusal'
import { answerAccounts, byRecord, toAll } from '../server'
import { tellDone, workIn } from './approvedWork'
import { stations, tellNext } from './next'
import { refuseWork } from './process'
import { endToDos, giveToDo, toDos, groupOf, type StoredToDo } from './toDos'

/** Open to-dos of the caller's own, by their ids. */
function ownOpen(ids: string, { member }: Caller) {
  // One to-do that is closed or somebody else's refuses the whole batch, before anything has been
  // changed.
  const own = idsOf(ids).map((id) => toDos.get(id))
  if (own.some(({ toUserId, status }) => toUserId !== member?.id || status !== toDoStatus.open))
    throw new Refusal('该待办已处理')
  return own
}

/** Requests are decided where they are read, not ticked off. */
const isRequest = ({ type, refId, content2 }: StoredToDo) =>
  !!refId && !content2 && (type === toDoType.joining || Object.values<number>(toDoTypes).includes(type))

/**
 * Checks the whole batch first and then works through it, so a to-do that may not be handled stops
 * the others too.
 */
function handle(ids: string, status: ToDoStatus, caller: Caller, opinion = '') {
  const own = ownOpen(ids, caller)
  if (own.some(isRequest)) throw new Refusal('请打开申请后审批')
  const isDone = status === toDoStatus.done
  // Work that ends its own to-do cannot be ticked off by hand. It can still be refused, if it is
  // refusable.
  if (own.some((toDo) => workplaceOf(toDo)?.endsToDo && (isDone || !isRefusable(toDo))))
    throw new Refusal('请先完成工作，完成后待办自动结束')
  // Only follow-ups are held to this; a personal to-do can be refused.
  if (!isDone && own.some((toDo) => isFollowUp(toDo) && !isRefusable(toDo))) throw new Refusal('该待办不能拒绝')
  for (const toDo of own) {
    // Where everybody has to do his own, nobody else is affected. Otherwise these are the
    // colleagues who still have the same to-do open.
    const others =
      toDo.handleType === handling.everybody
        ? []
        : groupOf(toDo).filter((each) => each !== toDo && each.status === toDoStatus.open)
    const work = workIn(toDo)
    // Done by one is done for all, but a refusal ends only one's own. Of three who share a to-do,
    // the first two can refuse without the giver hearing of it; the third refusal is told. If it
    // is the only work of an approved application, the first refusal already goes to `refuseWork`.
    // News of a refusal, refused in turn, goes no further.
    endToDos([toDo, ...(isDone ? others : [])], status, toDo.toUserId)
    if (isDone) tellDone(toDo, caller)
    else if (work?.isAll) refuseWork(work.application, toDo.toUserId, opinion)
    else if (!others.length && toDo.subject !== stations.refused.subject) tellRefusal(toDo, caller, opinion)
  }
  return null
}

/** Whoever has given it has to find somebody else. */
function tellRefusal(toDo: StoredToDo, caller: Caller, opinion: string) {
  const { id, toUserId, userId, title, content1 } = toDo
  const told = [`${nameOf(toUserId)}拒绝了：${title}`, content1, opinion].filter(Boolean).join('\n')
  // A to-do without a giver has nobody to tell.
  if (userId) tellNext(stations.refused, id, told, caller, [userId])
}

answerAccounts(api.toDoBatchHandle, ({ ids }, caller) => handle(ids, toDoStatus.done, caller), byRecord)
answerAccounts(
  api.toDoBatchRefuse,
  ({ ids, opinion }, caller) => handle(ids, toDoStatus.refused, caller, opinion),
  byRecord,
)

answerAccounts(
  api.suspend,
  ({ ids, suspendReason }, caller) => {
    ownOpen(ids, caller).forEach((toDo) => (toDo.suspendReason = suspendReason))
    return null
  },
  byRecord,
)

answerAccounts(
  api.cancelSuspend,
  ({ ids }, caller) => {
    // The reason is all that marks a to-do as suspended here, so removing it resumes the to-do.
    // The status stays open throughout.
    ownOpen(ids, caller).forEach((toDo) => delete toDo.suspendReason)
    return null
  },
  byRecord,
)

answerAccounts(
  api.addPersonal,
  ({ title, content1, toUserId, handleType, img, attachment }, caller) => {
    if (!title || !content1 || !toUserId) throw new Refusal('请填写完整的待办')
    // All recipients are looked up before anything is given, so one that cannot be found leaves no
    // half of the group with a to-do.
    const people = idsOf(toUserId).map((id) => contactOf(id, caller).id)
    const files = { imgList: uploadsIn(img), attachmentList: uploadsIn(attachment) }
    giveToDo(people, {
      ...files,
      userId: caller.member!.id,
      title,
      content1,
      type: toDoType.personal,
      handleType: Number(handleType),
    })
    return null
  },
  toAll,
)

/** What the caller has started, for everybody who got it. */
function started(id: string, { member }: Caller) {
  // Only the giver gets past this, and he gets the whole group back: each recipient has a copy of
  // his own, and a change must reach all of them.
  const toDo = toDos.get(id)
  if (toDo.userId !== member?.id) throw new Refusal('只能修改自己发起的待办')
  if (isRequest(toDo)) throw new Refusal('审批待办不能修改或删除，请撤销申请')
  if (isPassedOn(toDo)) throw new Refusal('流程产生的待办不能修改或删除')
  return groupOf(toDo)
}

answerAccounts(
  api.toDoupdate,
  ({ id, title, content1 }, caller) => {
    const own = started(id, caller)
    // As soon as one recipient has handled it, the text is fixed for the others too. Deleting has
    // no such limit and takes handled copies along.
    if (own.some(({ status }) => status !== toDoStatus.open)) throw new Refusal('该待办已处理')
    if (!title?.trim()) throw new Refusal('请输入标题')
    own.forEach((toDo) => Object.assign(toDo, { title, content1 }))
    return null
  },
  byRecord,
)

answerAccounts(
  api.toDelete,
  ({ id }, caller) => {
    for (const toDo of started(id, caller)) {
      toDos.remove(toDo.id)
      // The recipients are told one by one, since it is from their lists that something
      // disappears, not from the caller's.
      tellMember(toDo.toUserId, { type: noticeType.toDos })
    }
    return null
  },
  byRecord,
)
