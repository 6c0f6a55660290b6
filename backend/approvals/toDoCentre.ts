// Everybody finds his to-dos, and those that he has given to others.
import { applyList } from '@/api/people/userAdminApi'
import * as api from '@/api/people/userApi'
import { idsOf } from '@/domain/approvals/process'
import { handling, suspension, toDoStatus, toDoType, type ToDo, type ToDoSearch } from '@/domain/approvals/toDo'
import { isSameCode } from '@/domain/options'
import { nameOf } from '../people/accounts'
import { Page, pageOf, type Paging } from '../records'
import { answerAccounts, byRecord, type Sent } from '../server'
import { toDos, groupOf, type StoredToDo } from './toDos'

/**
 * Gives each person the to-dos he has received, those he has finished and those he has given to
 * others, with counts of what is open. The list handlers first narrow the records to the logged-in
 * member, then found applies the search, cuts out a page and turns its rows into what the phone
 * reads. A to-do given to several people is one record for each of them, tied by a group, and so
 * the names and states of a row are gathered from the whole group.
 */
function shown(toDo: StoredToDo): ToDo {
  // The renamed four are taken out so that the spread below doesn't send them to the phone.
  const { group: _first, subject: _subject, work: _work, heldBy: _right, ...fields } = toDo
  const group = groupOf(toDo)
  const forHimself = toDo.handleType === handling.everybody
  /** Who has refused, left or lost the right has it no more. */
  const people = forHimself ? group : group.filter(({ status }) => status === toDo.status)
  return {
    ...fields,
    userName: nameOf(toDo.userId),
    toUserNameList: people.map(({ toUserId }) => nameOf(toUserId)),
    handlerStatusList: forHimself
      ? group.map(({ toUserId, status }) => ({ userName: nameOf(toUserId), handleStatus: status }))
      : [],
    finishUserName: nameOf(toDo.finishUserId),
  }
}

/**
 * The start is included and the end is not: a time equal to end falls outside. Times are compared
 * as text. A to-do without the time in question fails as soon as either bound is set.
 */
const isWithin = (time?: string, start?: string, end?: string) =>
  (!start || (time ?? '') >= start) && (!end || (!!time && time < end))

/**
 * A criterion left empty lets everything through. For suspension two booleans are compared: the
 * code for none finds to-dos without a suspendReason, any other code those with one.
 */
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

/**
 * Only the rows of the page are passed to shown, which looks up a group for each; the total counts
 * all matches.
 */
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

// Finished means anything but open, so to-dos that ended in some other way are listed too.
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
    // Keeps one record of each group, the one whose id is the group's. Of 7, 8 and 9 in group 7
    // only 7 stays; a single to-do without a group counts as its own.
    const started = toDos
      .all(({ id, userId, group = id }) => !!userId && userId === member?.id && group === id)
      .filter((toDo) => !sent.toUserId || groupOf(toDo).some(({ toUserId }) => toUserId === Number(sent.toUserId)))
    // An open member of the group takes the place of the first before the search runs, so a search
    // by status sees the group as open until nobody has it open any more.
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
    // Suspended to-dos are still open, so the two parts add up: 5 open with 2 suspended gives 5, 3
    // and 2.
    const open = toDos.all(({ toUserId, status }) => toUserId === member?.id && status === toDoStatus.open)
    const suspended = open.filter(({ suspendReason }) => suspendReason !== undefined).length
    return { unHandleNum: open.length, unSuspendNum: open.length - suspended, suspendNum: suspended }
  },
  byRecord,
)
