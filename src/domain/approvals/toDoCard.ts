// What the card of a to-do tells.
import { isSameCode, type Code } from '../options'
import type { StateLabel } from '../states'
import { business } from './options'
import { courseStates, type CourseEntry } from './process'
import { applicationTypeOf, type ToDo, type ToDoStatus } from './toDo'

export const toDoStates: Record<ToDoStatus, StateLabel> = {
  0: ['待处理', 'attention'],
  1: ['已完成', 'done'],
  2: ['已拒绝', 'refused'],
}

/** Whether one handles it for all, by the codes of `handleType`. */
export const handleTypes = [
  { value: '0', label: '一人处理即可' },
  { value: '1', label: '每人分别处理' },
]

/** Garments that are overdue: no approval, though it comes under the same type. */
export const overdueReminder = '仓库借样衣提醒'

export const isApproval = ({ type, content2 }: ToDo) =>
  applicationTypeOf(type) !== undefined && content2 !== overdueReminder

/** Somebody asks to join the company. */
export const isJoinRequest = ({ type, refId }: ToDo) => type === 1 && !!refId

/** Material for a sample is to be laid out; its production order tells which. */
export const preProductionReminder = 30

/** Who has started it can still delete it when it is over. */
export const isKept = ({ type }: ToDo) => !!applicationTypeOf(type)

export const businessName = (type: number) => business().find(({ value }) => value === type)?.label ?? ''

/** Some senders write out what they did not know. */
export const withoutGaps = (toDo: ToDo): ToDo => ({
  ...toDo,
  content1: (toDo.content1 ?? '').replace('undefined', '').replace('null', ''),
})

const wages = 13

/** The summary of an application, line by line; all other contents are markup. */
export const summaryOf = ({ type, content1 = '' }: ToDo) =>
  applicationTypeOf(type) !== undefined && type !== wages ? content1.split('  ') : undefined

const handled = ['未处理', '已处理', '已拒绝']

/** Who has done what about it, and who has still to. */
export function statesOf(toDo: ToDo, course: CourseEntry[], nameOf: (userId: Code) => string) {
  const { type, status, handleType, handlerStatusList, toUserNameList, finishUserName } = toDo
  if (isSameCode(handleType, 1))
    return (handlerStatusList ?? []).map(({ userName, handleStatus }) => `${userName}|${handled[handleStatus]}`)
  if (!isApproval(toDo) && !status) return (toUserNameList ?? []).map((name) => `${name}待处理`)
  const finished =
    status && ![0, 5, 10].includes(type) ? [(finishUserName ?? '') + (status === 1 ? '已完成' : '已拒绝')] : []
  return [...finished, ...course.map(({ id, status: result }) => nameOf(id) + courseStates[result][0])]
}
