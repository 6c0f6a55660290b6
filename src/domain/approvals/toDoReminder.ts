// A reminder that lies among the to-dos or messages of those who get it, and reaches them in other ways, too.
import type { Code } from '../options'
import { groupChatWay, type NotifyChoice } from './notifyWays'

export interface ToDoReminder extends NotifyChoice {
  content1: string
  /** Ids, joined by ",". */
  toUserId: string
  dingDingGroupRobotIds: Code[]
}

const messageWay = '4'
const outside = ['3', groupChatWay, '6']
const lists = [messageWay, '0']
/** They are soon gone: on their own they remind nobody. */
const popUps = ['1', '2']

/** What a reminder calls its text and its receivers; these can have another name when they are missing. */
export const reminderWords: { text: string; people: string; receivers?: string } = {
  text: '提醒内容',
  people: '提醒人',
}

export function faultInToDoReminder(reminder: ToDoReminder, words = reminderWords) {
  const { content1, toUserId, notifyWay, dingDingGroupRobotIds } = reminder
  if (!content1.trim()) return `请填写${words.text}`
  if (!toUserId) return `请选择${words.receivers ?? words.people}`
  if (notifyWay.includes(groupChatWay) && !dingDingGroupRobotIds.length) return '请选择群组'
  if (notifyWay.every((way) => popUps.includes(way))) return '请选择消息通知方式'
}

export const sentToDoReminder = ({ content1, toUserId, notifyWay, dingDingGroupRobotIds }: ToDoReminder) => ({
  content1,
  toUserId,
  notifyUserId: notifyWay.includes(messageWay) ? toUserId : undefined,
  notifyWay: [...outside, ...lists, ...popUps].filter((way) => notifyWay.includes(way)).join(),
  dingDingGroupRobotIds: dingDingGroupRobotIds.join(),
})
