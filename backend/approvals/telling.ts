// What people read about an application among their to-dos: its approvers, whoever does what was approved, and the
// applicant.
import { applicationStatus, payment } from '@/domain/approvals/application'
import { applyslot } from '@/domain/approvals/options'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { followUp, isFollowUp, toDoTypes } from '@/domain/approvals/toDoCard'
import { showPrice } from '@/domain/arithmetic'
import { members, nameOf } from '../people/accounts'
import { codesHeldBy } from '../people/roles'
import {
  billOf,
  billTypes,
  doersOf,
  isPaid,
  kinds,
  processIdOf,
  type StoredApplication,
  type Task,
} from './applications'
import { asListed } from './shownApplications'
import { endToDos, giveToDo, toDos } from './toDos'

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
  const { type, userId } = application
  giveToDo(people, {
    userId,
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

/** What whoever does what was approved has still to do. */
export function openTasks(application: StoredApplication) {
  const { refId } = following(application)
  return toDos.all((each) => isFollowUp(each) && each.refId === refId && each.status === toDoStatus.open)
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
  for (const { asks, lines = linesAbout(application), right } of tasksOf(application)) {
    const able = doers.filter((id) => !right || codesHeldBy(members.get(id)).has(right))
    giveToDo(able.length ? able : doers, {
      ...following(application),
      content2,
      userId,
      title: `${titleOf(application)}已通过，${asks}`,
      content1: lines.join('\n'),
    })
  }
}
