/*
 * Checks the rules for a worker's step, first in the workshop and then at the tail. Each group
 * starts from a sample step and overrides the counts or states that matter, then compares the
 * answer: a message, the next act, or undefined when the act is allowed. Several cases fix the
 * order of the checks, since input can break two rules at once.
 */
import { expect, test } from 'vitest'
import { workbenchRules, workshopRules } from './feiStep'

const whole = (field: string) => `${field}只能输入正整数，且不为0，不为空格`

/** 10 pieces received, 6 of them registered. */
const sewing = {
  distributQuantity: 10,
  receiveQuantity: 10,
  quantity: 6,
  inferiorQuantity: 0,
  reworkQuantity: 0,
  receiveStatus: 2,
  finishStatus: 0,
}
/**
 * Counts are null before anything is received, and have to work as 0: all 10 pieces are then open.
 */
const untouched = { ...sewing, receiveQuantity: null, quantity: null, receiveStatus: 0 }
const finished = { ...sewing, quantity: 10, finishStatus: 2 }

// With 4 of 10 received, 6 are open, so 7 is too many. "05" is within the limit and fails only on
// its form.
test.each([
  [untouched, '10', undefined],
  [{ ...untouched, receiveQuantity: 4, receiveStatus: 2 }, '7', '接收数量不能大于分配数量-已接收数(6)'],
  [untouched, '05', whole('接收数')],
  [untouched, '', whole('接收数')],
  [sewing, '1', '分配数-已接收数等于0'],
  [finished, '1', '已完成,不能再接收'],
])('the workshop receives what is left of a share (%#)', (step, typed, fault) => {
  expect(workshopRules.receive(step, typed)).toBe(fault)
})

// 10 received less 6 registered leaves 4. An empty field has its own message, ahead of the one
// about form.
test.each([
  [sewing, '4', undefined],
  [sewing, '5', '完工数量不能大于已接收数-已完工数(4)'],
  [sewing, '', '填写完工数'],
  [sewing, '0', whole('完工数')],
  [sewing, '-3', whole('完工数')],
  [sewing, '2.5', whole('完工数')],
  [untouched, '1', '请先接收,后完工'],
  [finished, '1', '已完成,不能再操作'],
])('the workshop registers what it has received (%#)', (step, typed, fault) => {
  expect(workshopRules.register(step, typed)).toBe(fault)
})

// The limit is the 10 received, not the 4 left, because the typed 8 replaces the registered 6.
test.each([
  [sewing, '8', undefined],
  [sewing, '12', '修改数不能大于已接收数(10)'],
  [sewing, '0', '填写修改数'],
  [{ ...sewing, quantity: 0 }, '8', '请先完工后，再进行修改'],
  [untouched, '8', '请先接收,后修改'],
])('the workshop corrects what it has registered (%#)', (step, typed, fault) => {
  expect(workshopRules.correct(step, typed)).toBe(fault)
})

test('the workshop finishes when all that was received is registered', () => {
  expect(workshopRules.finish(sewing)).toBe('该数据还有可完工数4')
  expect(workshopRules.finish({ ...sewing, quantity: 10 })).toBeUndefined()
  expect(workshopRules.finish(finished)).toBe('已完成,不能再操作')
})

// In the second case 4 pieces are in hand and 10 to come, and registering goes first.
test.each([
  [untouched, 'receive'],
  [{ ...sewing, distributQuantity: 20 }, 'register'],
  [{ ...sewing, quantity: 10, distributQuantity: 20 }, 'receive'],
  [{ ...sewing, quantity: 10 }, 'finish'],
  [finished, undefined],
])('who has pieces registers them next, then takes more, then finishes (%#)', (step, next) => {
  expect(workshopRules.next(step)).toBe(next)
})

/** 10 pieces received, 6 of them registered, 2 still to receive, on the second of three steps. */
const ironing = {
  receivedQuantity: 10,
  registrableQuantity: 2,
  registerQuantity: 4,
  registerInferiorQuantity: 1,
  registerReworkQuantity: 1,
  receiveStatus: 3,
  previousStepId: 7,
  previousFinishStatus: 2,
  nextStepId: '9',
  notSubmit: 0,
}

// The limit is checked before the form, so "12.5" is told about the 10 and "2.5" about whole
// numbers. A negative count to come is treated as 0.
test.each([
  [2, '2', undefined],
  [10, '12', '接收数量不能大于可接收数(10)'],
  [10, '12.5', '接收数量不能大于可接收数(10)'],
  [10, '2.5', whole('接收数')],
  [-1, '1', '接收数量不能大于可接收数(0)'],
])('of %s pieces to come, the tail receives %s: %s', (registrableQuantity, typed, fault) => {
  expect(workbenchRules.receive({ ...ironing, registrableQuantity }, typed)).toBe(fault)
})

// 10 received less 6 registered leaves 4: 3 and 1 fit, 3 and 2 do not. The number 0 counts as not
// filled in, the text "0" as a wrong entry. Of two wrong fields, rework is named before defective.
test.each([
  [['3', '1', ''], undefined],
  [[0, '1', ''], undefined],
  [['3', '2', ''], '完工数量不能大于已接收数(10)'],
  [[0, '', ''], '合格数,次品数,返工数必须填一项'],
  [['0', '1', ''], whole('合格数')],
  [['1', '1.5', '01'], whole('返工数')],
  [['1', '1.5', ''], whole('次品数')],
])('the tail registers %j: %s', ([quantity, inferiorQuantity, reworkQuantity], fault) => {
  expect(workbenchRules.register(ironing, { quantity, inferiorQuantity, reworkQuantity })).toBe(fault)
})

/**
 * 8 good, 1 defective and 1 reworked make up the 10 received, with nothing more to come.
 */
const through = { ...ironing, registrableQuantity: 0, registerQuantity: 8 }

// With 6 good pieces only 8 are registered, which leaves 2. A previous step of -1 means there is
// none, so its status no longer matters.
test.each([
  [{}, undefined],
  [{ registrableQuantity: 2 }, '可接收数不为0'],
  [{ previousFinishStatus: 0 }, '上一道工序未完成'],
  [{ previousFinishStatus: 0, previousStepId: -1 }, undefined],
  [{ registerQuantity: 6 }, '该数据还有可完工数(2)'],
  [{ registerQuantity: 0, registerInferiorQuantity: 0, registerReworkQuantity: 0 }, '该数据没有完工数'],
])('the tail finishes %j: %s', (change, fault) => {
  expect(workbenchRules.finish({ ...through, ...change })).toBe(fault)
})

test('a step at the tail is finished next only when the one before it is through', () => {
  expect(workbenchRules.next(ironing)).toBe('register')
  expect(workbenchRules.next(through)).toBe('finish')
  expect(workbenchRules.next({ ...through, previousFinishStatus: 0 })).toBeUndefined()
})

// The second case has nothing to book. The third has a following step and an unfinished previous
// one; the following step is reported first.
test.each([
  [{ notSubmit: 8, nextStepId: '-1' }, undefined],
  [{ notSubmit: null, nextStepId: '-1' }, '没有可预约入库数'],
  [{ notSubmit: 8, previousFinishStatus: 0 }, '非最后一道工序,不能预约入库'],
  [{ notSubmit: 8, nextStepId: '-1', previousFinishStatus: 0 }, '上一道工序未完成'],
])('pieces are booked for stock-in after the last step: %j, %s', (change, fault) => {
  expect(workbenchRules.bookStock({ ...through, ...change })).toBe(fault)
})
