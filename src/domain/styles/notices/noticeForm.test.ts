/*
 * Checks a notice from its first proposal to the text that is sent. The style has one colour and a
 * material that takes 1.2 metres a garment, so quantities can be followed by hand. The cases
 * change the fields in place, as followStrip and spread do, and then read the result.
 */
import { expect, test } from 'vitest'
import { faultInNotices, followStrip, noticeFields, receiverKinds, sentNotice, spread } from './noticeForm'
import type { PoolStyle } from './orderNotice'

/**
 * Holds just what these cases need of a style, hence the cast. The colour's name contains angle
 * brackets to show that the text escapes them.
 */
const style = (unit: number, sizes = 'S,M,L') =>
  ({
    id: 7,
    num: 'JY1',
    size: sizes,
    ksxxKsys: '[{"id":0,"key":1,"label":"<红>"}]',
    skuList: sizes.split(',').map((size, id) => ({ id, size, color: '<红>', code: `JY1${size}`, quantity: '' })),
    listOrderMajorVo: [{ unit, consumption: 1.2, outNumber: 3 }],
    toUserIds: '11',
  }) as unknown as PoolStyle

const quantities = ({ skus }: ReturnType<typeof noticeFields>) => skus.map(({ quantity }) => quantity)

test.for([
  ['kilograms', 0, 25, 62],
  ['metres', 1, 120, 100],
  ['yards', 2, 130, 99],
  ['what is counted', 5, '', 0],
] as const)('one strip of %s is proposed, with the garments that it makes', ([, unit, stripQuality, doNumber]) => {
  // Kilograms: 25 × 3 metres / 1.2 is 62.5, and only whole garments count, so 62. A counted
  // material has no usual strip, which leaves the total and the garments at 0.
  expect(noticeFields(style(unit)).colours[0]).toMatchObject({ stripQuality, stripNum: 1, doNumber })
})

test.for([
  ['stripNum', 2, { totalNum: 240, doNumber: 200 }],
  ['totalNum', 300, { stripNum: 2.5, doNumber: 250 }],
  ['doNumber', 50, { totalNum: 60, stripNum: 0.5 }],
] as const)('the others follow %s', ([field, typed, others]) => {
  const [colour] = noticeFields(style(1)).colours
  // The row's value is typed first, since followStrip reads the colour as it stands after typing.
  colour[field] = typed
  followStrip(colour, field)
  expect(colour).toMatchObject(others)
})

test('garments are shared by the ratios; a size without one, or with one below 0, is not ordered', () => {
  const notice = noticeFields(style(1, 'S,M,L,XL'))
  // The ratios are 2, 2, 1 and 1. Of 100 garments, two sixths are 33.3 and one sixth 16.7, both
  // rounded down.
  expect(quantities(notice)).toEqual([33, 33, 16, 16])
  notice.colours[0].ratios[3].value = '-1'
  notice.colours[0].doNumber = 50
  spread(notice.colours[0], notice.skus)
  // XL now counts as 0, so the ratios add up to 5 and 50 garments become 20, 20 and 10. XL is cut
  // off here because it is no longer shown and its quantity means nothing.
  expect(quantities(notice).slice(0, 3)).toEqual([20, 20, 10])
  const { detailStr, content1 } = send(notice)
  expect(detailStr.map(({ code, quantity }) => [code, quantity])).toEqual([
    ['JY1S', 20],
    ['JY1M', 20],
    ['JY1L', 10],
  ])
  expect(content1).toBe(
    '下单款号：JY1\n下单明细：\n<span style="color:#722ed1;">&lt;红&gt;</span>\nS【20件】、M【20件】、L【10件】',
  )
})

const groups = [
  { id: 1, groupUsers: '11,16' },
  { id: 2, groupUsers: '' },
]
const send = (notice: ReturnType<typeof noticeFields>) =>
  sentNotice(style(1), notice, { title: '下单', notifyWay: ['4', '0'], withSizes: true }, groups)

test('a group is told through its members', () => {
  const notice = noticeFields(style(1))
  notice.executors = { kind: receiverKinds.group, ids: 1 }
  notice.memo = '<b>急</b>'
  // The ways were given as "4", "0" but leave in the order of reminderWays.
  expect(send(notice)).toMatchObject({
    toUserId: '11,16',
    groupId: 1,
    notifyWay: '0,4',
    content1: expect.stringMatching(/下单说明：&lt;b&gt;急/),
  })
})

// Each row replaces whole fields of a valid notice. The last changes nothing and must pass.
test.for([
  ['请选择处理人', { executors: { kind: '1', ids: '' } }],
  ['请先为款式组分配人员', { executors: { kind: '2', ids: 2 } }],
  ['请选择下单颜色&尺码', { skus: [] }],
  [undefined, {}],
] as const)('a notice is refused with %s', ([fault, changes]) => {
  expect(faultInNotices([{ ...noticeFields(style(1)), ...(changes as object) }], groups)).toBe(fault)
})
