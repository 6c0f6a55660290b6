// Who is reminded of a locked order, and how.
import { groupChatWay, type NotifyChoice } from '../../approvals/notifyWays'
import type { Code } from '../../options'
import { dingTalkWay, systemWays, textMessage, waysIn } from './puttingOutForm'

export interface LockNotice extends NotifyChoice {
  dingDingGroupRobotIds: Code[]
  toUserId: string
  content1: string
}

export function faultInLockNotice({ content1, toUserId, notifyWay }: LockNotice) {
  if (!content1.trim()) return '请填写消息内容'
  if (!toUserId) return '请选择消息接收人'
  if (notifyWay.every((way) => ['1', '2'].includes(way))) return '请选择消息通知方式' // what only pops up is soon gone
}

/** The to-do that reminds of a locked order. Whatever is chosen of DingTalk goes as a message there. */
export function lockNotice({ notifyWay, dingDingGroupRobotIds, toUserId, content1 }: LockNotice, refId: number) {
  const usesDingTalk = notifyWay.includes(dingTalkWay) || notifyWay.includes(groupChatWay)
  return {
    toUserId,
    content1,
    notifyWay: [
      ...waysIn(notifyWay, [textMessage]),
      ...(usesDingTalk ? [dingTalkWay] : []),
      ...notifyWay.filter((way) => systemWays.includes(way)),
    ].join(),
    refId,
    type: 18,
    notifyUserId: notifyWay.includes('4') ? toUserId : undefined,
    dingDingGroupRobotIds: dingDingGroupRobotIds.join(),
    title: '老款返单提醒',
  }
}
