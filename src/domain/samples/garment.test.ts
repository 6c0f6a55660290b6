/*
 * Checks how sample garments are told to people, how they are sent when they change hands, and how
 * their labels are printed. Codes and lists are given in the uneven forms that the functions have
 * to bear.
 */
import { expect, test } from 'vitest'
import { sampleLabel } from '../labels/sampleLabels'
import { stockLabelJob } from '../labels/stockLabels'
import { holderText, recordKindOf, requirersText } from './garment'
import { blankHandOn, handedOn } from './handingOn'
import { sourceList } from './options'

// State 0 is in the sample room, so the factory is left out even though it is given; without a
// factory there is no dash either.
test.each([
  [2, '甲厂', '甲厂-张三'],
  [2, '', '张三'],
  [0, '甲厂', '张三'],
])('who has a garment of state %s at "%s": %s', (stockStatus, orgName, text) => {
  expect(holderText({ stockStatus, orgName }, '张三')).toBe(text)
})

test('codes come as numbers or texts, and lists may be missing', () => {
  expect([0, '0', 5].map((source) => sourceList(source))).toEqual(['起版', '起版', ''])
  expect([1, '1', 0, undefined].map((type) => recordKindOf(type)[0])).toEqual(['转交', '转交', '领取', '领取'])
  const requirerList = [
    { userName: '张三', deptName: '' },
    { userName: '李四', deptName: '版房' },
  ]
  // An empty department still gets its brackets.
  expect(requirersText({ requirerList })).toBe('张三()、李四(版房)')
  expect(requirersText({} as never)).toBe('')
})

test.each([
  [1, { userId: 11, userType: 0 }],
  [2, { userId: 2, userType: 1 }],
])('what stays chosen for the other kind of receiver is not sent (%s)', (type, receiver) => {
  // Both a person and a factory are filled in; `type` alone picks which id goes out, and
  // `userType` follows it.
  const line = handedOn({ id: 3001, recordId: '' }, { ...blankHandOn(), type, currentUser: 11, factoryId: 2 })
  // The garment's id goes out as `sampleClothesId`, while `id` is that of its record.
  expect(line).toMatchObject({ ...receiver, sampleClothesId: 3001, id: '', status: 0, type: 1 })
})

test('on a label the margins move the texts, and the code stays', () => {
  const garment = { id: 42, brand: '锦云', sampleNum: 'YY000042', categoryNum: 'JY2031-C', color: '米白', size: 'M' }
  const job = stockLabelJob([sampleLabel(garment)], { left: 0, top: 30, width: 50, height: 82 })
  // The job gives bytes, which are read as GBK so that the Chinese texts can be compared.
  const read = new TextDecoder('gbk').decode(Uint8Array.from(job.getData()))
  for (const command of [
    'SIZE 50 mm,82 mm',
    'QRCODE 3,20,L,12,A,0,"type=10&id=42"',
    'TEXT 0,310,"TSS24.BF2",0,1,1,"品牌/店铺:锦云"',
    'TEXT 0,430,"TSS24.BF2",0,1,1,"样衣尺码:M"',
  ])
    expect(read).toContain(command)
})
