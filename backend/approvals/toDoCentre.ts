// Everybody finds his to-dos and does them, and follows those that he has given to others.
import { applyList } from '@/api/people/userAdminApi'
import * as api from '@/api/people/userApi'
import { idsOf } from '@/domain/approvals/process'
import {
  handling,
  suspension,
  toDoStatus,
  toDoType,
  type ToDo,
  type ToDoSearch,
  type ToDoStatus,
} from '@/domain/approvals/toDo'
import { isPassedOn, toDoTypes } from '@/domain/approvals/toDoCard'
import { workplaceOf } from '@/domain/approvals/workplaces'
import { isSameCode } from '@/domain/options'
import { noticeType } from '@/domain/people/serverNotice'
import { uploadsIn } from '../files'
import { nameOf } from '../people/accounts'
import { tellMember, type Caller } from '../people/sessions'
import { contactOf } from '../people/users'
import { Page, pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, byRecord, type Sent, toAll } from '../server'
import { stations, tellNext } from './next'
import { taskIn, tellDone } from './tasks'
import { endToDos, giveToDo, toDos, toDosIn, type StoredToDo } from './toDos'

const groupOf = (toDo: StoredToDo) => (toDo.group ? toDosIn(toDo.group) : [toDo])

function shown(toDo: StoredToDo): ToDo {
  const group = groupOf(toDo)
  const forHimself = toDo.handleType === handling.everybody
  return {
    ...toDo,
    userName: toDo.userId ? nameOf(toDo.userId) : '',
    toUserNameList: group.map(({ toUserId }) => nameOf(toUserId)),
    handlerStatusList: forHimself
      ? group.map(({ toUserId, status }) => ({ userName: nameOf(toUserId), handleStatus: status }))
      : [],
    finishUserName: toDo.finishUserId ? nameOf(toDo.finishUserId) : '',
  }
}

const isWithin = (time?: string, start?: string, end?: string) =>
  (!start || (time ?? '') >= start) && (!end || (!!time && time < end))

const isSought = (sent: Sent<ToDoSearch>) => (toDo: StoredToDo) =>
  toDo.title.includes(sent.title ?? '') &&
  (toDo.content1 ?? '').includes(sent.content1 ?? '') &&
  (!sent.type || idsOf(sent.type).includes(String(toDo.type))) &&
  (!sent.status || idsOf(sent.status).includes(String(toDo.status))) &&
  (!sent.sentUserId || toDo.userId === Number(sent.sentUserId)) &&
  (!sent.finishUser || toDo.finishUserId === Number(sent.finishUser)) &&
  (!sent.businessFinishUser || toDo.businessFinishUser === Number(sent.businessFinishUser)) &&
  (!sent.suspendStatus || (toDo.suspendReason === undefined) === isSameCode(sent.suspendStatus, suspension.none)) &&
  isWithin(toDo.createTime, sent.startTime, sent.endTime) &&
  isWithin(toDo.finishTime, sent.finishStartTime, sent.finishEndTime) &&
  isWithin(toDo.businessFinishTime, sent.businessStartTime, sent.businessEndTime)

function found(own: StoredToDo[], sent: Sent<ToDoSearch> & Paging) {
  const { rows, total } = pageOf(own.filter(isSought(sent)), sent)
  return new Page(rows.map(shown), total)
}

// Everybody reads his own, whomever the phone names.
answerAccounts(
  api.handleList,
  (sent, { member }) =>
    found(
      toDos.all(({ toUserId }) => toUserId === member?.id),
      sent,
    ),
  byRecord,
)

answerAccounts(
  api.finishList,
  (sent, { member }) =>
    found(
      toDos.all(({ toUserId, status }) => toUserId === member?.id && status !== toDoStatus.open),
      sent,
    ),
  byRecord,
)

/** One row for all who got the same; it is open while one of them has still to do it. */
answerAccounts(
  api.toDoList,
  (sent, { member }) => {
    const started = toDos.all(({ id, userId, group = id }) => !!userId && userId === member?.id && group === id)
    return found(
      started.map((toDo) => groupOf(toDo).find(({ status }) => status === toDoStatus.open) ?? toDo),
      sent,
    )
  },
  byRecord,
)

const requests: number[] = [toDoType.reimbursement, toDoType.joining]

/** What an administrator decides on the page of users. */
answerAccounts(
  applyList,
  ({ status, ...paging }, { member }) =>
    toDos.page(
      paging,
      (each) => each.toUserId === member?.id && each.status === Number(status) && requests.includes(each.type),
    ),
  byRecord,
)

answerAccounts(
  api.toDoQuantity,
  (_sent, { member }) => {
    const open = toDos.all(({ toUserId, status }) => toUserId === member?.id && status === toDoStatus.open)
    const suspended = open.filter(({ suspendReason }) => suspendReason !== undefined).length
    return { unHandleNum: open.length, unSuspendNum: open.length - suspended, suspendNum: suspended }
  },
  byRecord,
)

/** Open to-dos of the caller's own, by their ids. */
function ownOpen(ids: string, { member }: Caller) {
  const own = idsOf(ids).map((id) => toDos.get(id))
  if (own.some(({ toUserId, status }) => toUserId !== member?.id || status !== toDoStatus.open))
    throw new Refusal('该待办已处理')
  return own
}

/** Requests are decided where they are read, not ticked off. */
const isRequest = ({ type, refId, content2 }: StoredToDo) =>
  !!refId && !content2 && (type === toDoType.joining || Object.values(toDoTypes).includes(type))

function handle(ids: string, status: ToDoStatus, caller: Caller) {
  const own = ownOpen(ids, caller)
  if (own.some(isRequest)) throw new Refusal('请打开申请后审批')
  if (own.some(workplaceOf)) throw new Refusal('请先完成工作，完成后待办自动结束')
  for (const toDo of own) {
    const others =
      toDo.handleType === handling.everybody ? [toDo] : groupOf(toDo).filter((each) => each.status === toDoStatus.open)
    endToDos(others, status, toDo.toUserId)
    if (status === toDoStatus.done) tellDone(toDo, caller)
    else if (isWork(toDo)) tellRefusal(toDo, caller)
  }
  return null
}

/** All else only tells something. */
const isWork = (toDo: StoredToDo) =>
  toDo.type === toDoType.orderNotice || (toDo.subject ? toDo.subject !== stations.refused.subject : !!taskIn(toDo))

/** Whoever has passed it on has to find somebody else. */
const tellRefusal = ({ id, toUserId, userId, title, content1 }: StoredToDo, caller: Caller) =>
  tellNext(stations.refused, id, [`${nameOf(toUserId)}拒绝了：${title}`, content1].join('\n'), caller, [userId!])

answerAccounts(api.toDoBatchHandle, ({ ids }, caller) => handle(ids, toDoStatus.done, caller), byRecord)
answerAccounts(api.toDoBatchRefuse, ({ ids }, caller) => handle(ids, toDoStatus.refused, caller), byRecord)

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
    ownOpen(ids, caller).forEach((toDo) => delete toDo.suspendReason)
    return null
  },
  byRecord,
)

answerAccounts(
  api.addPersonal,
  ({ title, content1, toUserId, handleType, img, attachment }, caller) => {
    if (!title || !content1 || !toUserId) throw new Refusal('请填写完整的待办')
    const people = idsOf(toUserId).map((id) => contactOf(id, caller).id)
    const files = { imgList: uploadsIn(img), attachmentList: uploadsIn(attachment) }
    giveToDo(people, { ...files, userId: caller.member!.id, title, content1, type: toDoType.personal, handleType })
    return null
  },
  toAll,
)

/** What the caller has started, for everybody who got it. */
function started(id: string, { member }: Caller) {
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
      tellMember(toDo.toUserId, { type: noticeType.toDos })
    }
    return null
  },
  byRecord,
)
