// The ways in which people are told something. Notices and to-dos have codes of their own for them.
import type { Code } from '../options'

interface Way {
  value: string
  label: string
}

export interface WayRow {
  title: string
  ways: readonly Way[]
  /** They pop up on the screen; in notices they are no ways but styles. */
  popouts?: readonly Way[]
}

/** To everybody in chosen group chats; the same in both sets. */
export const groupChatWay = '5'

/** For notices, and for reminders in an approval. */
export const noticeWays: readonly WayRow[] = [
  {
    title: '系统显示',
    ways: [{ value: '0', label: '个人消息列表' }],
    popouts: [
      { value: '0', label: '右下角弹框' },
      { value: '1', label: '中间弹框' },
    ],
  },
  { title: '其他通知', ways: [{ value: '1', label: '短信' }] },
  {
    title: '钉钉通知',
    ways: [
      { value: '3', label: '普通消息' },
      { value: groupChatWay, label: '群聊消息' },
    ],
  },
  { title: '微信公众号', ways: [{ value: '8', label: '普通消息' }] },
]

export const toDoWays: readonly WayRow[] = [
  {
    title: '系统显示',
    ways: [
      { value: '0', label: '个人待办列表' },
      { value: '4', label: '个人消息列表' },
      { value: '1', label: '右下角弹框' },
      { value: '2', label: '中间弹框' },
    ],
  },
  { title: '其他通知', ways: [{ value: '3', label: '短信' }] },
  {
    title: '钉钉通知',
    ways: [
      { value: '6', label: '普通消息' },
      { value: groupChatWay, label: '群聊消息' },
    ],
  },
]

/** A group chat is told as a whole; nobody is told there by himself. */
const single = '6'
export const reminderWays = toDoWays.map((row) => ({ ...row, ways: row.ways.filter(({ value }) => value !== single) }))

/** What a form holds while the user chooses; `popoutStyle` only where the set has one. */
export interface NotifyChoice {
  notifyWay: string[]
  popoutStyle?: string[]
  dingDingGroupRobotIds?: Code[]
}

/** What is still to be chosen; each form words it in its own way. */
export function faultInWays(
  { notifyWay, dingDingGroupRobotIds }: NotifyChoice,
  noWay = '请选择通知方式',
  noGroup = '请选择群聊组',
) {
  if (!notifyWay.length) return noWay
  if (notifyWay.includes(groupChatWay) && !dingDingGroupRobotIds?.length) return noGroup
}

type Joined<Fields> = {
  [Name in keyof Fields]: Exclude<Fields[Name], undefined> extends readonly unknown[] ? string : Fields[Name]
}

/** Lists go to the server as texts, joined by ",". */
export const joinLists = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [name, Array.isArray(value) ? value.join(',') : value]),
  ) as Joined<Fields>

/** Whom an approver reminds when he sends an application another way. */
interface Reminder extends NotifyChoice {
  /** Ids, joined by ",". */
  userIds: string
}

export const newReminder = (): Reminder => ({ userIds: '', notifyWay: ['0'], popoutStyle: [] })

/** People are added before those who are there, each once. */
export const alsoRemind = (userIds: string, added: Code[]) =>
  [...new Set([...added.map(String), ...userIds.split(',')])].filter(Boolean).join(',')

export const faultInReminder = (reminder: Reminder) => (reminder.userIds ? faultInWays(reminder) : '请选择提醒人')

/** A message to colleagues. What is chosen from a list goes as codes or ids, joined by ",". */
export interface Notice {
  type: 0
  readStatus: 0
  /** From "0", not important, to "3". */
  grade: string
  content: string
  expireTime: string
  notifyUsers: string
  notifyWay: string
  popoutStyle: string
  dingDingGroupRobotIds: string
  img: string
  attachment: string
}
