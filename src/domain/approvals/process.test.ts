/*
 * Checks how the nodes of a process are read into steps, waiting people and a history, and how
 * lists, new applications and comments use the same records. Small builders supply reviews and a
 * process of three nodes plus a copy, and each test changes just the part that it is about. Names
 * come from a lookup passed in, as `readProcess` expects.
 */
import { expect, test } from 'vitest'
import { approverList, canWithdraw, courseOf, faultInNodes, nodeStatus, readProcess, type ProcessNode } from './process'

const names: Record<string, string> = { 7: '何静', 9: '黄丽' }
/**
 * Id 12 has no name on purpose; it shows up as '' among those who wait.
 */
const nameOf = (id: string) => names[id] ?? ''

const said = (examineUserId: number, examineDate: string, opinion = '') => ({
  examineUserId,
  examineUserName: nameOf(String(examineUserId)),
  examineResult: 0,
  examineDate,
  opinion,
})

/** Three nodes and a copy; the process stands at one of them, or has ended. */
const processAt = (nowNodeId?: number, more: Partial<ProcessNode>[] = []): ProcessNode[] =>
  [1, 2, 3, -1].map((nodeId, index) => ({
    templateId: 5,
    name: `节点${nodeId}`,
    nodeId,
    processNodeId: 100 + index,
    nowNodeId,
    nowProcessNodeId: nowNodeId && 99 + nowNodeId,
    nodePerson: '7,9,12',
    sort: nodeId,
    ...more[index],
  }))

// Node 2 is the present one, so node 1 before it reads as agreed and node 3 has no text yet.
// Person 7 has reviewed the first two nodes and is no longer waited for there.
test('a process names its steps, who waits, and where comments go', () => {
  const log = [said(7, '2024-03-05 10:00:00')]
  const { steps, copied, current, nodeId, sort } = readProcess(processAt(2, [{ log }, { log }]), nameOf)
  expect(steps.map(({ text, username }) => [text, ...username])).toEqual([
    ['同意', '黄丽', ''],
    ['审核中', '黄丽', ''],
    ['', '何静', '黄丽', ''],
  ])
  // The copy node lists 7, 9 and 12 as well, but nobody is waited for at it.
  expect(copied[0].username).toEqual([])
  expect([current!.processNodeId, nodeId, sort]).toEqual([101, 2, 2])
})

test.each([
  [nodeStatus.passed, '审批通过'],
  [nodeStatus.refused, '审批不通过'],
  [undefined, '审核中'],
])('the present node with the status %s reads %s', (status, text) => {
  expect(readProcess(processAt(1, [{ status }]), nameOf).steps[0].text).toBe(text)
})

// No node matches an undefined `nowNodeId`, so there is no present step and all texts are empty.
// Comments go to node 2, the last with a log.
test('of a process that has ended the last reviewed node takes the comments', () => {
  const log = [said(7, '2024-03-05 10:00:00')]
  const { steps, nodeId, current } = readProcess(processAt(undefined, [{ log }, { log }]), nameOf)
  expect(steps.map(({ text }) => text)).toEqual(['', '', ''])
  expect([nodeId, current]).toEqual([2, undefined])
})

// Times are compared as text. At 10:00 the review precedes the comment because `historyOf` lists
// reviews first and sorting keeps ties in place. The review of 09:00 has no opinion and is left
// out.
test('opinions and comments of all nodes stand in the order of their times, those of one moment as they were met', () => {
  const comment = (content: string, createTime: string) => ({
    commentId: 1,
    username: '何静',
    createTime,
    content,
    status: 0 as const,
  })
  const { opinions } = readProcess(
    processAt(2, [
      {
        comment: [comment('先问价', '2024-03-05 10:00:00')],
        log: [said(7, '2024-03-05 10:00:00', '可以'), said(9, '2024-03-05 09:00:00')],
      },
      { comment: [comment('催一下', '2024-03-04 18:00:00')] },
    ]),
    nameOf,
  )
  expect(opinions.map((each) => [each.name, each.kind === 'review' ? each.opinion : each.content])).toEqual([
    ['节点2', '催一下'],
    ['节点1', '可以'],
    ['节点1', '先问价'],
  ])
})

test('a course tells who has decided what, and who has still to', () => {
  const progress = { refId: 1, userId: 2, nowUserId: '7,9' }
  // Person 9 is in `nowUserId` too but has decided, so he is listed once. His result 1 is not
  // `verdict.agreed`, which counts as refused.
  const examinedUser = [
    { examineUserId: 5, examineResult: 0 },
    { examineUserId: 9, examineResult: 1 },
  ]
  expect(courseOf({ ...progress, examinedUser })).toEqual([
    { id: 5, status: 1 },
    { id: 9, status: 2 },
    { id: '7', status: '' },
  ])
  // With no review at all, those waited for get 0 instead of ''.
  expect(courseOf({ ...progress, examinedUser: [] }).map(({ status }) => status)).toEqual([0, 0])
})

test('an application names every approver with his node, and those who get a copy last', () => {
  const node = { nodeId: 11, nodeName: '行政审核', nodePerson: '7,9', sort: 1, version: '1' }
  expect(approverList([node], '12,3')).toEqual([
    { nodeId: 11, examineUserId: '7', sort: 1 },
    { nodeId: 11, examineUserId: '9', sort: 1 },
    { nodeId: -1, examineUserId: '12' },
    { nodeId: -1, examineUserId: '3' },
  ])
  expect(approverList([], '')).toEqual([])
  expect(faultInNodes([node])).toBeUndefined()
  expect(faultInNodes([node, { ...node, nodeName: '董事会审批', nodePerson: '' }])).toBe('董事会审批没有审核人')
})

test.each([
  [179, '何静', 0, true],
  [181, '何静', 0, false],
  [1, '黄丽', 0, false],
  [1, '何静', 2, false],
] as const)(
  'a comment of %i seconds by %s in status %i: its author can take it back: %s',
  (age, username, status, can) => {
    const time = new Date(Date.now() - age * 1000)
    // `toISOString` prints UTC, so the time is first shifted by the zone: at UTC+8 the offset is
    // -480 minutes and 8 hours are added. Cutting at 19 characters drops the "Z", and
    // `canWithdraw` reads the text as local time again.
    const createTime = new Date(time.getTime() - time.getTimezoneOffset() * 60_000).toISOString().slice(0, 19)
    expect(canWithdraw({ commentId: 1, username, status, createTime, content: '' }, '何静')).toBe(can)
  },
)
