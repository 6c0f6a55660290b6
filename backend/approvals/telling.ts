// What people read about an application among their to-dos: its approvers, whoever does what was approved, and the
// applicant.
import { applicationStatus, payment } from '@/domain/approvals/application'
import { applyslot } from '@/domain/approvals/options'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { followUp, isFollowUp, toDoTypes } from '@/domain/approvals/toDoCard'
import { showPrice } from '@/domain/arithmetic'
import { members, nameOf } from '../people/accounts'
import { codesHeldBy } from '../people/roles'
import type { Caller } from '../people/sessions'
import {
  applications,
  billOf,
  billTypes,
  doersOf,
  isPaid,
  kinds,
  processIdOf,
  toDosAbout,
  type StoredApplication,
  type Task,
} from './applications'
import { messages } from './messages'
import { holdersOf, tellNext } from './next'
import { asListed } from './shownApplications'
import { endToDos, giveToDo, toDos, type StoredToDo } from './toDos'

const titleOf = ({ type, userId }: StoredApplication) =>
  `${nameOf(userId)}提交的${applyslot().find(({ value }) => value === String(type))!.label}`

/** What it is about, with a few words for each line. */
function linesAbout(application: StoredApplication) {
  const own = kinds[application.type]?.summary?.(application.fields)
  if (own) return own
  const { belongTitle, totalAmount, detail } = asListed(application)
  const lines = detail.map(({ typeName, categoryNum, quantity }) => [typeName, categoryNum, quantity])
  const amount = totalAmount && `￥${totalAmount}`
  return [belongTitle, amount, ...lines.map((words) => words.filter(Boolean).join(' '))].filter(Boolean)
}

export const summary = (application: StoredApplication) => linesAbout(application).join('  ')

export function tell(application: StoredApplication, people: number[]) {
  const { type, userId, createTime } = application
  giveToDo(people, {
    userId,
    createTime,
    title: titleOf(application),
    content1: summary(application),
    type: toDoTypes[type],
    refId: processIdOf(application),
    handleType: handling.oneForAll,
  })
}

/** The card of such a to-do leads to the application. */
const following = (application: StoredApplication) => ({
  type: toDoType.personal,
  content2: followUp,
  refId: processIdOf(application),
})

/** It is the applicant's turn to think of something else; money that he has got already has to come back. */
export function tellRefusal(application: StoredApplication, by: number, opinion: string) {
  const { userId, paidBy } = application
  const paid = isPaid(application)
  const concerned = [userId, ...(paid && paidBy ? [paidBy] : [])].filter((id) => id !== by)
  giveToDo(concerned, {
    ...following(application),
    userId: by,
    title: `${titleOf(application)}未通过${paid ? '，已支付的款项需退回' : ''}`,
    content1: [...linesAbout(application), opinion].filter(Boolean).join('\n'),
  })
}

const toBePaid = ({ payee, bank, account, totalAmount, belongTitle }: StoredApplication['fields']): Task[] => [
  {
    asks: '请付款',
    lines: [`${payee} ￥${showPrice(totalAmount)}`, `${bank} ${account}`, belongTitle].filter(Boolean),
  },
]

const tasksOf = ({ type, fields }: StoredApplication): Task[] =>
  kinds[type]?.tasks?.(fields) ?? (billTypes[type] ? toBePaid(fields) : [{ asks: '请办理' }])

/** What its approvers have still to decide. */
export const openToDos = (application: StoredApplication) =>
  toDosAbout(application).filter(({ status }) => status === toDoStatus.open)

/** What whoever does what was approved has still to do. */
export function openTasks(application: StoredApplication) {
  const { refId } = following(application)
  return toDos.all((each) => isFollowUp(each) && each.refId === refId && each.status === toDoStatus.open)
}

const titleOfTask = (application: StoredApplication, { asks }: Task) => `${titleOf(application)}已通过，${asks}`

const linesOfTask = (application: StoredApplication, { lines }: Task) => (lines ?? linesAbout(application)).join('\n')

/** An approver has changed it: whoever has it before him reads what it is about now. */
export function retell(application: StoredApplication) {
  for (const toDo of openToDos(application)) toDo.content1 = summary(application)
  for (const task of tasksOf(application))
    for (const toDo of openTasks(application))
      if (toDo.title === titleOfTask(application, task)) toDo.content1 = linesOfTask(application, task)
}

/** The approved application that it is about, and what is to be done for it. */
export function taskIn(toDo: StoredToDo) {
  const application = isFollowUp(toDo) && applications.find((each) => processIdOf(each) === toDo.refId)
  const task = application && tasksOf(application).find((each) => titleOfTask(application, each) === toDo.title)
  return task && { application, task }
}

/** The applicant hears that it is done, and whoever goes on from there. */
export function tellDone(toDo: StoredToDo, caller: Caller) {
  const found = taskIn(toDo)
  if (!found) return
  const { application, task } = found
  const by = caller.member!.id
  const content = `${toDo.title}：${nameOf(by)}已处理`
  messages.add({ fromUserId: by, notifyUsers: String(application.userId), content, img: '' })
  const { next } = task
  if (next) tellNext(next.station, application.id, linesOfTask(application, task), caller, holdersOf(next.right))
}

/** Where it goes on: it becomes a bill, and that is paid. */
function placeOfPayment(application: StoredApplication): string {
  if (!billTypes[application.type]) return followUp
  return billOf(application) ? 'financeBillConfirmPay' : 'financeBillGenerateRequestPayBill'
}

/** They have a to-do for it; where money is paid, until it is. */
export function tellDoers(application: StoredApplication, by: number) {
  const { status, isNeedPay, userId } = application
  const open = openTasks(application)
  if (status !== applicationStatus.approved || isPaid(application) || isNeedPay === payment.free)
    return endToDos(open, toDoStatus.done, by)
  const content2 = placeOfPayment(application)
  if (open.length) return open.forEach((toDo) => Object.assign(toDo, { content2 }))
  const doers = doersOf(application)
  for (const task of tasksOf(application)) {
    const able = doers.filter((id) => !task.right || codesHeldBy(members.get(id)).has(task.right))
    giveToDo(able.length ? able : doers, {
      ...following(application),
      content2,
      userId,
      title: titleOfTask(application, task),
      content1: linesOfTask(application, task),
    })
  }
}
