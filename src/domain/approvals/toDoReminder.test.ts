/*
 * Puts one valid reminder, changed a little for each case, through the check and then through the
 * conversion for sending.
 */
import { expect, test } from 'vitest'
import { faultInToDoReminder, sentToDoReminder } from './toDoReminder'

const reminder = { content1: '请提前备好料', toUserId: '7,9', notifyWay: ['0', '1'], dingDingGroupRobotIds: [] }

// The second row lacks both text and receivers, but the text is checked first and so is named. No
// way at all counts like pop-ups alone.
test.each([
  [{}, undefined],
  [{ content1: ' ', toUserId: '' }, '请填写提醒内容'],
  [{ toUserId: '' }, '请选择提醒人'],
  [{ notifyWay: ['0', '5'] }, '请选择群组'],
  [{ notifyWay: ['2'] }, '请选择消息通知方式'],
  [{ notifyWay: [] }, '请选择消息通知方式'],
  [{ notifyWay: ['4'] }, undefined],
])('a reminder with %j: %s', (changed, fault) => expect(faultInToDoReminder({ ...reminder, ...changed })).toBe(fault))

test('whoever also gets a message is named for it, and ways to the phone come first', () => {
  expect(sentToDoReminder({ ...reminder, notifyWay: ['0', '1', '6', '3'] })).toMatchObject({
    notifyWay: '3,6,0,1',
    notifyUserId: undefined,
  })
  expect(sentToDoReminder({ ...reminder, notifyWay: ['4'] })).toMatchObject({ notifyWay: '4', notifyUserId: '7,9' })
})
