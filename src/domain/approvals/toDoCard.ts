// What the card of a to-do tells.
import { isSameCode, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import { applicationType, type ApplicationType } from './application'
import { business } from './options'
import { courseStates, type CourseEntry } from './process'
import { handling, toDoStatus, toDoType, type ToDo, type ToDoStatus } from './toDo'
import type { WorkRight } from './workplaces'

/** The to-do by which an approver hears of an application. */
export const toDoTypes: Record<ApplicationType, CodeOf<typeof toDoType>> = {
  [applicationType.reimbursement]: toDoType.reimbursement,
  [applicationType.payment]: toDoType.payment,
  [applicationType.offShelf]: toDoType.offShelf,
  [applicationType.assets]: toDoType.assets,
  [applicationType.borrowing]: toDoType.borrowing,
  [applicationType.wages]: toDoType.wages,
  [applicationType.returning]: toDoType.returning,
  [applicationType.material]: toDoType.material,
  [applicationType.style]: toDoType.style,
}

/** What a to-do asks to approve; nothing where it is no approval. */
function applicationTypeOf(toDoType: number) {
  const found = Object.entries(toDoTypes).find(([, type]) => type === toDoType)
  return found && (Number(found[0]) as ApplicationType)
}

export const toDoStates: Record<ToDoStatus, StateLabel> = {
  [toDoStatus.open]: stateLabel('待处理'),
  [toDoStatus.done]: stateLabel('已完成'),
  [toDoStatus.refused]: stateLabel('已拒绝'),
}

export const handleTypes = [
  { value: handling.oneForAll, label: '一人处理即可' },
  { value: handling.everybody, label: '每人分别处理' },
]

/** Garments that are overdue: no approval, though it comes under the same type. */
export const overdueReminder = '仓库借样衣提醒'

export const isApproval = ({ type, content2 }: ToDo) =>
  applicationTypeOf(type) !== undefined && content2 !== overdueReminder

/** What follows from the decision on an application, whose process it names. */
export const followUp = '申请后续'

/** What was approved is to be done. */
export const approvedWork = '申请办理'

/** Or it names the right to do it, and so leads there: money becomes a bill and is paid, samples go out and come back. */
const taskRights: WorkRight[] = [
  'financeBillGenerateRequestPayBill',
  'financeBillConfirmPay',
  'productCheckout',
  'otherStockAddProduct',
]

export const isApprovedWork = ({ content2 = '' }: Pick<ToDo, 'content2'>) =>
  [approvedWork, ...taskRights].includes(content2)

export const isFollowUp = (toDo: Pick<ToDo, 'content2'>) => toDo.content2 === followUp || isApprovedWork(toDo)

/** Neither a bill nor goods are under way for it: whoever is to do it can still refuse it. */
export const isRefusable = ({ content2 = '' }: Pick<ToDo, 'content2'>) =>
  [approvedWork, 'financeBillGenerateRequestPayBill'].includes(content2)

/** Such a title ends so: the money was paid before the request was refused. */
export const refundDue = '请收回已支付的款项'
export const isRefund = ({ title }: Pick<ToDo, 'title'>) => title.endsWith(refundDue)

/** What it is about: who has got money back to give, and how much. */
export const subjectOf = ({ title, content1 = '' }: ToDo) =>
  [/收款人：(.+)/.exec(content1)?.[1] ?? title, /￥[\d.]+/.exec(content1)?.[0]] as const

/** Work that has been passed on: whoever sees to it ends it, and nobody rewrites it. */
export const isPassedOn = ({ type, content2 }: Pick<ToDo, 'type' | 'content2'>) =>
  type === toDoType.personal && !!content2

/** Somebody asks to join the company. */
export const isJoinRequest = ({ type, refId }: ToDo) => type === toDoType.joining && !!refId

/** Who has started it can still delete it when it is over. */
export const isKept = ({ type }: ToDo) => !!applicationTypeOf(type)

export const businessName = (type: number) => business().find(({ value }) => value === type)?.label ?? ''

/** Some senders write out what they did not know. */
export const withoutGaps = (toDo: ToDo): ToDo => ({
  ...toDo,
  content1: (toDo.content1 ?? '').replace('undefined', '').replace('null', ''),
})

/** The summary of an application, or a reminder of one, line by line; all other contents are markup. */
export const summaryOf = ({ type, content1 = '' }: ToDo) =>
  applicationTypeOf(type) !== undefined && type !== toDoType.wages ? content1.split(/ {2}|[\r\n]+/) : undefined

const handled: Record<ToDoStatus, string> = {
  [toDoStatus.open]: '未处理',
  [toDoStatus.done]: '已处理',
  [toDoStatus.refused]: '已拒绝',
}

const money: number[] = [toDoType.reimbursement, toDoType.payment]

/** The sum that somebody is asked to approve; empty where it is no money. */
export const amountIn = ({ type, content1 = '' }: ToDo) =>
  ([...money, toDoType.wages].includes(type) && /￥([\d.]+)/.exec(content1)?.[1]) || ''

/** Who has done what about it, and who has still to. */
export function statesOf(toDo: ToDo, course: CourseEntry[], nameOf: (userId: Code) => string) {
  const { type, status, handleType, handlerStatusList, toUserNameList, finishUserName } = toDo
  if (isSameCode(handleType, handling.everybody))
    return (handlerStatusList ?? []).map(({ userName, handleStatus }) => `${userName}|${handled[handleStatus]}`)
  if (!isApproval(toDo) && !status) return (toUserNameList ?? []).map((name) => `${name}待处理`)
  const finished =
    status && ![...money, toDoType.offShelf].includes(type)
      ? [(finishUserName ?? '') + (status === toDoStatus.done ? '已完成' : '已拒绝')]
      : []
  return [...finished, ...course.map(({ id, status: result }) => nameOf(id) + courseStates[result][0])]
}
