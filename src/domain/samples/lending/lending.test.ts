/*
 * Holds the lending rules to their limits, from the typed form through the handing out and the
 * return to the overdue reminder. The date of today and the stock are passed in, so results depend
 * on neither clock nor server. Partial fixtures are cast to the full types and carry only the
 * fields their test needs.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { askedAndLent, type Borrowing } from './borrowing'
import { blankAskedLine, blankSampleLine, faultsInBorrowing, sentLent } from './borrowingForm'
import { faultInReturned } from './sampleReturn'
import { overdueReminderFor, sentOverdueReminder, type BorrowingStatistic } from './statistics'

const line = (skuCode: string, quantity: string | number) => ({ ...blankAskedLine, skuCode, quantity })
const today = '2030-01-01'
/**
 * Passes as it stands: returning today is not too early, and 5 pieces are asked for.
 */
const typed = { applyReason: '直播', brandId: 1, returnDate: today, asked: [line('A', '5')], lent: [] }

// A change replaces whole fields of `typed`. Lent pieces are summed by SKU, so 2 + 3 of A fit the
// 5 asked for and 2 + 4 do not; of B nothing was asked for, so even 1 is too many.
test.each<[change: object, fault?: string]>([
  [{}],
  [{ returnDate: '2029-12-31' }, '归还日期不能早于今天'],
  [{ asked: [line('A', '6')] }, '填写的数量不可大于库存'],
  [{ asked: [line('A', '0')] }, '数量必须为正整数'],
  [{ asked: [line('A', '')] }, '请填写数量'],
  [{ asked: [] }, '请添加申请明细'],
  [{ lent: [line('A', '2'), line('A', '3')] }],
  [{ lent: [line('A', '2'), line('A', '4')] }, '出库数量不能大于申请数量'],
  [{ lent: [line('B', '1')] }, '出库数量不能大于申请数量'],
  [{ lent: [line('A', '0')] }, '请填写出库数量'],
  [{ lent: [line('', '1')] }, '请选择出库sku编码'],
])('a borrowing with %j can be sent, or says what is wrong: %s', (change, fault) => {
  expect(firstFault(faultsInBorrowing({ ...typed, ...change }, () => 5, today))).toBe(fault)
})

test('what is handed out of one SKU goes as one line', () => {
  // The merged line keeps the place and id of its SKU's first line, and typed text is added as a
  // number: '2' and '3' make 5.
  const lent = [{ ...blankSampleLine, id: 7, skuCode: 'A', quantity: '2' }, line('B', 1), line('A', '3')]
  expect(sentLent(lent)).toMatchObject([
    { id: 7, extSkuCode: 'A', extNumber: 5 },
    { extSkuCode: 'B', extNumber: 1 },
  ])
})

test('each line that was asked for has its own that was handed out', () => {
  const applyDetailList = ['A', 'B', 'A', 'A'].map((applySkuCode) => ({ applySkuCode }))
  const extList = [2, 3].map((extNumber) => ({ extSkuCode: 'A', extNumber }))
  const lines = askedAndLent({ applyDetailList, extList } as Borrowing)
  // Pairing follows the order of the lists: the first two lines of A get 2 and 3, while B and the
  // third A stay empty.
  expect(lines.map(({ lentNumber }) => lentNumber)).toEqual([2, '', 3, ''])
})

test('no more can be returned than is still out', () => {
  const returned = { categoryId: 1, categoryNum: 'JY', skuCode: 'A', quantity: 4 }
  expect(faultInReturned(returned, { unBackNumber: 4 })).toBeUndefined()
  // The counts are told because `extNumber` is given; the absent `notReturnQuantity` reads as 0.
  expect(faultInReturned(returned, { unBackNumber: 1, extNumber: 4, actualBackNumber: 3 })).toBe(
    '当前SKU【A】借出总数量为【4】件，已申请归还数量为【3】件，已设置不归还数量为【0】件，目前可申请归还的数量为【1】件！',
  )
})

test('a borrower reads what is still out, with its picture', () => {
  // The middle SKU has nothing out. Places are numbered before it is dropped, so the text goes
  // from 1 to 3.
  const skus = [1, 0, 2].map((diff, place) => ({ categoryNum: `JY${place}`, diff, image: `/${place}.png` }))
  const borrowing = { processId: 5, userId: 11, borrowSampleClothesDetailVoList: skus } as BorrowingStatistic
  const reminder = overdueReminderFor(borrowing, '2030年01月01日')
  expect(reminder.content1).toMatch(/^您好,您2030年01月01日借用的.*如下:\n1\.JY0\(1件\)\n3\.JY2\(2件\)\n$/)
  // The ways come out in the order of `allWays`, not as chosen, and with pictures each newline
  // becomes two carriage returns.
  expect(sentOverdueReminder(reminder, { notifyWay: ['5', '3', '0'], dingDingGroupRobotIds: [2, 3] })).toMatchObject({
    type: '12',
    refId: 5,
    toUserId: '11',
    notifyWay: '0,3,5',
    dingDingGroupRobotIds: '2,3',
    content1: expect.stringMatching(/:\r\r1\.JY0\(1件\)\r\r3/),
    content2: '仓库借样衣提醒',
    content3: '/0.png,/2.png',
  })
})
