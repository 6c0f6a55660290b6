/*
 * Checks what a choice of ways still lacks, and how reminders gather people and are joined into
 * texts.
 */
import { expect, test } from 'vitest'
import { alsoRemind, faultInReminder, faultInWays, joinLists, newReminder } from './notifyWays'

test.each([
  [[], [], '请选择通知方式'],
  [['0', '5'], [], '请选择群聊组'],
  [['5'], [3], undefined],
  [['1'], [], undefined],
])('the ways %j with the group chats %j: %s', (notifyWay, dingDingGroupRobotIds, fault) => {
  expect(faultInWays({ notifyWay, dingDingGroupRobotIds })).toBe(fault)
})

test('a reminder begins afresh and needs people', () => {
  const reminder = newReminder()
  expect(faultInReminder(reminder)).toBe('请选择提醒人')
  // The inner call gives "7,9", dropping the empty piece that splitting '' leaves. The outer one
  // puts 12 and 7 in front, and the second 7 falls away.
  reminder.userIds = alsoRemind(alsoRemind('', [7, 9]), [12, 7])
  expect(reminder.userIds).toBe('12,7,9')
  expect(faultInReminder(reminder)).toBeUndefined()
  reminder.notifyWay = []
  expect(faultInReminder(reminder)).toBe('请选择通知方式')
  expect(joinLists({ ...reminder, notifyWay: ['0', '3'] })).toEqual({
    userIds: '12,7,9',
    notifyWay: '0,3',
    popoutStyle: '',
  })
})
