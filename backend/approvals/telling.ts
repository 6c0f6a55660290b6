// What people read about an application among their to-dos: its approvers, and its applicant.
import { applicationNames } from '@/domain/approvals/options'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { followUp, isFollowUp, refundDue, toDoTypes } from '@/domain/approvals/toDoCard'
import { nameOf } from '../people/accounts'
import { isPaid, kinds, processIdOf, toDosAbout, type StoredApplication } from './applications'
import { asListed } from './shownApplications'
import { endToDos, giveToDo, toDos, type StoredToDo } from './toDos'

export const titleOf = ({ type, userId }: StoredApplication) => `${nameOf(userId)}提交的${applicationNames[type]}`

/** What it is about, with a few words for each line. */
export function linesAbout(application: StoredApplication) {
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
export const leadsTo = (application: StoredApplication) => ({
  type: toDoType.personal,
  content2: followUp,
  refId: processIdOf(application),
})

/** The people who follow up on what was decided have these still to do. */
export const openFollowUps = (application: StoredApplication) =>
  toDos.all((each) => isFollowUp(each) && each.refId === processIdOf(application) && each.status === toDoStatus.open)

/** Nobody has to read any more that it wasn't approved. */
export function endNews(application: StoredApplication, by: number) {
  const isNews = ({ work, subject }: StoredToDo) => !work && !subject
  endToDos(openFollowUps(application).filter(isNews), toDoStatus.done, by)
}

/** Paid money comes back: whoever has paid it ticks that off. */
export const refund = '退款'

/** It is the applicant's turn to think of something else; money that he has got already has to come back. */
export function tellRefusal(application: StoredApplication, by: number, opinion: string) {
  const { userId, paidBy } = application
  const content1 = [...linesAbout(application), opinion].filter(Boolean).join('\n')
  const give = (id: number, what: string, subject?: string) =>
    giveToDo([id], {
      ...leadsTo(application),
      subject,
      userId: by,
      title: `${titleOf(application)}未通过${what}`,
      content1,
    })
  const wasPaid = isPaid(application) && paidBy
  if (userId !== by) give(userId, wasPaid ? '，已支付的款项需退回' : '')
  if (wasPaid) give(paidBy, `，${refundDue}`, refund)
}

/** Somebody else has taken it back. */
export function tellRevocation(application: StoredApplication, by: number) {
  const title = `${titleOf(application)}已被${nameOf(by)}撤销`
  giveToDo([application.userId], { ...leadsTo(application), userId: by, title, content1: summary(application) })
}

/** What its approvers have still to decide. */
export const openReviews = (application: StoredApplication) =>
  toDosAbout(application).filter(({ status }) => status === toDoStatus.open)
