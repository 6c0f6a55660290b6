// What is to be done once an application is approved, and who hears of it.
import type { PermissionCode } from '@/config/functions'
import { applicationStatus, payment } from '@/domain/approvals/application'
import { handling, toDoStatus } from '@/domain/approvals/toDo'
import { approvedWork, isApprovedWork } from '@/domain/approvals/toDoCard'
import { showPrice } from '@/domain/arithmetic'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { passRunsOn } from '../samples/runs/moves'
import {
  applications,
  billOf,
  billTypes,
  doersOf,
  isOf,
  isPaid,
  kinds,
  processIdOf,
  type ApprovedWork,
  type StoredApplication,
} from './applications'
import { messages } from './messages'
import { holdersOf, passTurnsOn, tellNext } from './next'
import { endNews, leadsTo, linesAbout, openFollowUps, openReviews, refund, summary, titleOf } from './telling'
import { endToDos, giveToDo, passToDo, type StoredToDo } from './toDos'

/** It becomes a bill, and that is paid. */
const rightToPay = (application: StoredApplication): PermissionCode =>
  billOf(application) ? 'financeBillConfirmPay' : 'financeBillGenerateRequestPayBill'

function toBePaid(application: StoredApplication): ApprovedWork {
  const { payee, bank, account, totalAmount, belongTitle } = application.fields
  const lines = [`${payee} ￥${showPrice(totalAmount)}`, `${bank} ${account}`, belongTitle].filter(Boolean)
  return { asks: '请付款', lines, right: rightToPay(application) }
}

function workOf(application: StoredApplication): ApprovedWork[] {
  const { type, fields } = application
  return kinds[type]?.work?.(fields) ?? [billTypes[type] ? toBePaid(application) : { asks: '请办理' }]
}

/** The to-dos of those who have still to do it. */
export const openWork = (application: StoredApplication) => openFollowUps(application).filter(({ work }) => !!work)

const textOf = (application: StoredApplication, { lines }: ApprovedWork) =>
  (lines ?? linesAbout(application)).join('\n')

/** Whoever of its doers can do it; if none can any more, all others who can. Nobody pays himself. */
function peopleFor(application: StoredApplication, { right }: ApprovedWork) {
  const doers = doersOf(application)
  if (!right) return doers
  const holders = holdersOf(right).filter((id) => !billTypes[application.type] || !isOf(application, id))
  const able = doers.filter((id) => holders.includes(id))
  return [able, holders].find(({ length }) => length) ?? doers
}

/** Whoever does it has one to-do for it, which says what is to be done by now. */
function giveWork(application: StoredApplication, work: ApprovedWork, by: number) {
  const { asks, right } = work
  const people = peopleFor(application, work)
  const content2 = isApprovedWork({ content2: right }) ? right : approvedWork
  const told = { ...leadsTo(application), content1: textOf(application, work), content2 }
  const waiting = openWork(application).filter((toDo) => toDo.work === asks)
  if (waiting.length) {
    waiting.forEach((toDo) => Object.assign(toDo, told))
    return passToDo(waiting, people, by)
  }
  const title = `${titleOf(application)}已通过，${asks}`
  giveToDo(people, { ...told, title, work: asks, userId: application.userId, handleType: handling.oneForAll })
}

/** All of it is to be done: it was approved, or what was done has been taken back. Or nothing is, as once it is paid. */
export function tellDoers(application: StoredApplication, by: number) {
  const { status, isNeedPay } = application
  if (status !== applicationStatus.approved || isPaid(application) || isNeedPay === payment.free)
    return endToDos(openWork(application), toDoStatus.done, by)
  for (const work of workOf(application)) giveWork(application, work, by)
}

/** The applicant hears that he has his money, or that it was taken back. */
export function tellPayment(application: StoredApplication, by: number) {
  const said = isPaid(application) ? '已付款' : '已取消付款'
  const content = `${titleOf(application)}：${nameOf(by)}${said}\n${summary(application)}`
  messages.add({ fromUserId: by, notifyUsers: String(application.userId), content, img: '' })
}

/** What has been done stays done. */
function retellOpenWork(application: StoredApplication, by: number) {
  const open = openWork(application).map(({ work }) => work)
  if (!open.length) return // what it names may be called otherwise by now
  for (const work of workOf(application)) if (open.includes(work.asks)) giveWork(application, work, by)
}

/** An approver has changed it: whoever has it before him reads what it is about now. */
export function retell(application: StoredApplication, { member }: Caller) {
  kinds[application.type]?.changed?.(application)
  for (const toDo of openReviews(application)) toDo.content1 = summary(application)
  retellOpenWork(application, member!.id)
}

/** Rights have changed: what waits is there for those who can do it now. */
export function passWorkOn() {
  passTurnsOn()
  passRunsOn()
  for (const application of applications.all()) retellOpenWork(application, 0)
}

/** The approved application that it is about, and what is to be done for it: all of it, or others do the rest. */
export function workIn(toDo: StoredToDo) {
  const application = applications.find((each) => !!toDo.work && processIdOf(each) === toDo.refId)
  const all = application ? workOf(application) : []
  const work = all.find(({ asks }) => asks === toDo.work)
  return application && work && { application, work, isAll: all.length === 1 }
}

/** The applicant hears that it is done, and whoever goes on from there. Money that has come back can be claimed again. */
export function tellDone(toDo: StoredToDo, caller: Caller) {
  if (toDo.subject === refund) {
    const repaid = applications.find((each) => processIdOf(each) === toDo.refId)!
    endNews(repaid, toDo.toUserId)
    return void Object.assign(repaid, { actualPayTime: '', paidBy: undefined })
  }
  const found = workIn(toDo)
  if (!found) return
  const { application, work } = found
  const by = caller.member!.id
  const content = `${toDo.title}：${nameOf(by)}已处理`
  messages.add({ fromUserId: by, notifyUsers: String(application.userId), content, img: '' })
  const { next } = work
  if (next) tellNext(next.station, application.id, textOf(application, work), caller, holdersOf(next.right))
}
