/*
 * Pins down how a term is named, how shots are numbered and moved, how matches are paired with
 * pictures, and what is sent for a shot and for a reminder. The functions are called directly with
 * small literals, so no server or page takes part. Stored shots go through shotFields before
 * sentShot, the path on which carried values could get lost.
 */
import { expect, test } from 'vitest'
import { picturePath } from '../../uploads'
import { termName } from './newTerm'
import { faultInReminder, reminderText, sentReminder } from './reminder'
import type { ListedShot, Match } from './shot'
import { coloursWithout, matchesOf, matchFields, sentShot, shotFields } from './shotForm'
import { lastPosition, movedBy, positionsAround, positionsOf } from './shotOrder'

// The third row has its days reversed and still counts three, as the difference is taken without
// its sign. The length is left out when model and place are both empty or the end is missing.
test.each([
  ['2024-03-05', '2024-03-07', 'A', 'B', '03.05AB3天拍摄'],
  ['2024-03-05', '2024-03-07', '', '', '03.05'],
  ['2024-03-07', '2024-03-05', 'A', '', '03.07A3天拍摄'],
  ['2024-03-07', '2024-03-07', 'A', '', '03.07A1天拍摄'],
  ['2024-03-07', '', 'A', '', '03.07A'],
])('a term from %s to %s with "%s" at "%s" is called %s', (startTime, endTime, model, location, name) => {
  expect(termName({ startTime, endTime, model, location, name: '', type: '' })).toBe(name)
})

/**
 * The gaps in sort are meant: numbering goes by the order in the list and ignores the old values.
 */
const shots = [3, 7, 20, 21].map((sort, place) => ({ id: place + 1, sort }))

test('shots are numbered from 10 on, with a free place for a new one', () => {
  const places = (place: number) => {
    const { free, others } = positionsAround(shots, place)
    return [free, others.map(({ sort }) => sort)]
  }
  // For place 1 the free number is 10 + 1 + 1 = 12: the shots at 0 and 1 keep 10 and 11, the later
  // two move up to 13 and 14.
  expect(places(1)).toEqual([12, [10, 11, 13, 14]])
  expect(places(-1)).toEqual([10, [11, 12, 13, 14]])
  expect(positionsOf(movedBy(shots, shots[0].id, 1)).map(({ id, sort }) => [id, sort])).toEqual([
    [2, 10],
    [1, 11],
    [3, 12],
    [4, 13],
  ])
  // An empty list and an empty sort both count as 0, which gives 1 and not 10.
  expect([lastPosition([]), lastPosition([{ sort: 14 }]), lastPosition([{ sort: '' }])]).toEqual([1, 15, 1])
})

const match = (id: number): Match => ({
  id,
  shotId: 1,
  name: `搭配${id}`,
  img: `https://host/category/${id}.png`,
  sort: id,
  matchStatus: 2,
  productionStatus: '',
  linkCategoryId: '5,6',
  linkCategoryNum: 'A5,A6',
})

test('matches follow their pictures, and a new picture makes a match', () => {
  // Match 9 has lost its picture, so nothing can pair with it and it comes last.
  const matches = [{ ...match(9), img: '' }, match(1), match(2), match(3)].map(matchFields)
  const pictures = [3, 1, 4].map((id) => ({ url: match(id).img }))
  // Picture 4 belongs to no match. The new one is named by its place, the third, and so shares its
  // name with match 3; only the empty matchId tells them apart.
  expect(matchesOf(pictures, matches).map(({ matchId, name }) => [matchId, name])).toEqual([
    [3, '搭配3'],
    [1, '搭配1'],
    ['', '搭配3'],
    [9, '搭配9'],
  ])
})

test('a shot is sent with its matches in their order, and what nobody edits goes back as it came', () => {
  const shot = {
    id: 1,
    img: 'https://host/other/1.png',
    takeDetail: '[{"quantity":2}]',
    takeCost: '5',
    isSpecial: 0,
    matchVoList: [{ ...match(2), repair: 8 }, match(1)],
  } as unknown as ListedShot
  // The new sort comes from the place in the list: match 2 comes first and gets 1. The shot's own
  // picture has no "category/" part and is sent as ''.
  expect(sentShot(shotFields(shot), '4', 12, shot)).toMatchObject({
    id: 1,
    termId: '4',
    sort: 12,
    img: '',
    takeDetail: [{ quantity: 2 }],
    takeCost: '5',
    isSpecial: 0,
    matchList: [
      { id: 2, sort: 1, img: 'category/2.png', repair: 8, productionStatus: 0, linkCategoryId: '5,6' },
      { id: 1, sort: 2 },
    ],
  })
  expect(sentShot(shotFields(), '4', 1)).toMatchObject({ id: '', isSpecial: 1, takeDetail: '', matchList: '' })
  expect(picturePath('/static/1.png')).toBeUndefined()
  expect(coloursWithout('A,B,C', 'A')).toBe('B,C')
})

/**
 * Valid as it stands, which the row with {} proves; each other row changes just what its result
 * depends on.
 */
const reminder = { title: '期', content1: '内容', toUserId: '5', notifyWay: ['4'], dingDingGroupRobotIds: [] }

test.each([
  [{ title: '' }, '请填写标题'],
  [{ content1: '' }, '请填写内容'],
  [{ notifyWay: [] }, '个人通知/群通知 至少选择其中一个'],
  [{ notifyWay: ['1'] }, '个人消息列表,个人待办列表至少选中其中一个'],
  [{ toUserId: '', notifyWay: ['0'] }, '请选择提醒人'],
  [{ toUserId: '', notifyWay: ['5'] }, '请选择群聊组'],
  [{ toUserId: '', notifyWay: ['5'], dingDingGroupRobotIds: [1] }, undefined],
  [{}, undefined],
])('a reminder with %o: %s', (changed, fault) => {
  expect(faultInReminder({ ...reminder, ...changed })).toBe(fault)
})

test('a reminder names the styles, and sends its ways by the codes of this action', () => {
  const reminded = [
    { categoryId: 7, num: 'A7' },
    { categoryId: '' as const, num: '' },
    { categoryId: 8, num: 'A8' },
  ]
  expect(reminderText(reminded)).toMatch(/^A7，A8\n上边期数/)
  expect(reminderText([])).toMatch(/^上边期数/)
  const chosen = { ...reminder, notifyWay: ['5', '3', '4', '2'], dingDingGroupRobotIds: [1] }
  expect(sentReminder(chosen, reminded)).toMatchObject({
    type: 6,
    extend1: '7,8',
    notifyType: '1',
    notifyWay: '2,3,5',
    dingDingGroupRobotIds: '1',
  })
})
