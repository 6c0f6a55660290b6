// People are told that a term's styles are entered, and what each department has to do now.
import { groupChatWay, type NotifyChoice } from '../../approvals/notifyWays'
import { toDoType } from '../../approvals/toDo'
import type { Shot } from './shot'

interface ShotReminder extends NotifyChoice {
  title: string
  content1: string
  /** Ids, joined by ",". */
  toUserId: string
}

const tasks = [
  '上边期数的上新表格已经更新完毕，请跟进后续工作。',
  '设计部：请知晓拍了哪些款式，请及时通知甄姐下单。',
  '运营部：请查看现货情况，设定上架时间。',
  '搭配部：如有缺色或者缺搭配的，请加急安排拍摄。',
  '美工：请根据款式，安排相关人员制作时间以及休息时间。',
].join('\n\n')

export type RemindedShot = Pick<Shot, 'categoryId' | 'num'>

/**
 * Drops shots whose categoryId is '' so that the text and the ids sent in extend1 are about the
 * same shots, in the same order.
 */
const withStyle = (shots: readonly RemindedShot[]) => shots.filter(({ categoryId }) => categoryId)

export function reminderText(shots: readonly RemindedShot[]) {
  const numbers = withStyle(shots).map(({ num }) => num)
  return (numbers.length ? numbers.join('，') + '\n' : '') + tasks
}

/** In this one action the user's own lists are no ways, but have codes of their own. */
const lists = [
  ['4', '1'],
  ['0', '0'],
] as const
/**
 * Their order here is the order in which they are sent: ticked as 5, 3, 4, 2 they go out as
 * "2,3,5", and 4 goes through listsIn instead.
 */
const others = ['1', '2', '3', groupChatWay]

const listsIn = ({ notifyWay }: NotifyChoice) =>
  lists.filter(([way]) => notifyWay.includes(way)).map(([, code]) => code)

/**
 * Gives the first fault in the order of the checks, or undefined. Ways alone are not enough once
 * people are named: toUserId "5" with way 1 only is refused, because neither of the two lists is
 * ticked. Without people, the group chat has to be the one way chosen, and it needs a group.
 */
export function faultInReminder(reminder: ShotReminder) {
  const { title, content1, notifyWay, toUserId, dingDingGroupRobotIds } = reminder
  if (!title) return '请填写标题'
  if (!content1) return '请填写内容'
  if (!notifyWay.length) return '个人通知/群通知 至少选择其中一个'
  if (toUserId && !listsIn(reminder).length) return '个人消息列表,个人待办列表至少选中其中一个'
  if (!toUserId && notifyWay.some((way) => way !== groupChatWay)) return '请选择提醒人'
  if (notifyWay.includes(groupChatWay) && !dingDingGroupRobotIds?.length) return '请选择群聊组'
}

export const sentReminder = (reminder: ShotReminder, shots: readonly RemindedShot[]) => ({
  type: toDoType.newListing,
  title: reminder.title,
  content1: reminder.content1,
  extend1: withStyle(shots)
    .map(({ categoryId }) => categoryId)
    .join(),
  toUserId: reminder.toUserId,
  notifyType: listsIn(reminder).join(),
  notifyWay: others.filter((way) => reminder.notifyWay.includes(way)).join(),
  dingDingGroupRobotIds: (reminder.dingDingGroupRobotIds ?? []).join(),
})
