/*
 * Checks problems on their way between form and server, along with the choice of classes and the
 * time limit for taking back a comment. A blank form is the common base: the cases spread their
 * own fields over it and look at what is sent or found at fault. The way back starts from a filed
 * problem, which is turned into a form again.
 */
import { expect, test } from 'vitest'
import type { Problem } from './problem'
import { canWithdraw, type ProblemComment } from './problemComment'
import { blankNotice, blankOrigin, faultsInProblem, newProblem, problemFields, problemFormOf } from './problemForm'
import { classChoices } from './problemStep'

const form = { ...newProblem(7), ...blankNotice }

test('an empty list is sent as an empty text, an untouched line of goods as it is', () => {
  const goods = JSON.stringify([{ customer: '', skuCode: '', orderId: '', id: '', code: '' }])
  // One blank line of goods is still a line, so it is sent as JSON rather than as an empty text.
  // The comparison is by text, so the order of the keys counts, too.
  expect(problemFields(form)).toMatchObject({ img: '', detail: '', followers: '', problemCategory: goods })
  // Chosen groups count only while `sendsToGroups` is 1; the form may still hold them when it is
  // 0.
  expect(problemFields({ ...form, groups: [3] }).dingDingGroupRobotIds).toBe('')
  expect(problemFields({ ...form, groups: [3, 4], sendsToGroups: 1 }).dingDingGroupRobotIds).toBe('3,4')
})

test('a chosen cause is sent by its id, a typed one as its text', () => {
  const origins = [
    { ...blankOrigin, organ: 7, problemReasonId: 3, problemReason: '剪完没有复查' },
    { ...blankOrigin, organ: 7, problemReason: '停电' },
  ]
  expect(JSON.parse(problemFields({ ...form, origins }).detail)).toMatchObject([
    { problemReasonId: 3, problemReason: '' },
    { problemReasonId: '', problemReason: '停电' },
  ])
})

test('a problem is filled in as it was filed, the same goods once', () => {
  const goods = { customer: '', code: 'JY1', skuCode: 'JY1-S', orderId: 'CG1', categoryId: 4 }
  // The third entry repeats the first in customer, code, SKU and order, so it is dropped; the
  // second stays because its order differs. The last two have hardly more than a code, and what
  // they lack becomes an empty text.
  const filed = problemFormOf({
    problemClassId: 5,
    source: 7,
    problemCategory: [goods, { ...goods, orderId: 'CG2' }, goods, { code: 'JY2' }, { code: 'JY3' }],
    detail: [{ detailId: 9, organ: '7', reason: '停电', problemReasonId: '' }],
    followList: [{ userId: 10 }, { userId: 11 }],
  } as Problem)
  expect(filed).toMatchObject({ classId: 5, source: 7, followerIds: '10,11', descr: '' })
  expect(filed.goods.map(({ code, orderId }) => [code, orderId])).toEqual([
    ['JY1', 'CG1'],
    ['JY1', 'CG2'],
    ['JY2', ''],
    ['JY3', ''],
  ])
  expect(filed.origins).toMatchObject([{ id: 9, problemReason: '停电', handle: '' }])
  // Without any lists the form still has one blank line of goods to type in.
  expect(problemFormOf({} as Problem).goods).toHaveLength(1)
})

test.for([
  [{}, '请输入问题描述'],
  [{ descr: '线头' }, '请选择问题分类'],
  [{ descr: '线头', classId: 5, sendsToGroups: 1 }, '请选择钉钉群'],
  [{ descr: '线头', classId: 5, origins: [{ ...blankOrigin, organ: 7 }, blankOrigin] }, '请选择部门'],
  [{ descr: '线头', classId: 5, loss: 'abc' }, '损失金额请输入最多保留两位小数的值'],
  [{ descr: '线头', classId: 5, loss: '12.50' }, undefined],
] as const)('%o lacks: %s', ([typed, fault]) => {
  // The first fault in the order of the keys is compared, so a blank form names the description
  // before the class. Without faults nothing is found, which gives undefined.
  const faults = faultsInProblem({ ...form, ...typed } as typeof form)
  expect(Object.values(faults).find(Boolean)).toBe(fault)
})

test('nothing is filed in a class that is still to be filled', () => {
  const classes = [
    {
      id: 3,
      name: '品质',
      code: -1,
      list: [
        { id: 8, name: '做工', code: 3 },
        { id: 9, name: '尺寸', code: 3, list: [] },
      ],
    },
  ]
  // Only an empty `list` bars a class, as with 9; 8 has no `list` at all and can be chosen.
  const [top] = classChoices(classes)
  expect([top, ...top.children!].map(({ mark, notOptional }) => [mark, notOptional])).toEqual([
    ['3-3', false],
    ['3-8', false],
    ['3-9', true],
  ])
})

/**
 * The Swedish locale writes local time as "2024-05-01 13:00:00", the form that `canWithdraw` can
 * parse once the space has become a "T".
 */
const written = (secondsAgo: number) => new Date(Date.now() - secondsAgo * 1000).toLocaleString('sv')

// The limit is 180 seconds, so 100 pass and 181 do not. An empty time gives NaN, which is never
// below the limit.
test.for([
  ['its author at once', { createTime: written(100) }, true],
  ['a namesake', { createTime: written(100), userId: 12 }, false],
  ['its author too late', { createTime: written(181) }, false],
  ['its author a second time', { createTime: written(100), status: 2 }, false],
  ['somebody without a time', { createTime: '' }, false],
] as const)('a comment is taken back by %s: %o %s', ([, comment, can]) => {
  const own = { status: 1, userId: 11, username: '林晓梅', ...comment } as ProblemComment
  expect(canWithdraw(own, { userId: 11, username: '林晓梅' })).toBe(can)
})
