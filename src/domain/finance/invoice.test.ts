/*
 * Follows a received invoice through its life in the app: a reading of a picture becomes a form,
 * typed figures give amounts, the form is checked, then turned into what is sent. The lines are
 * spread over a blank one, so a case names just the fields it is about. Expected amounts mix
 * strings and numbers on purpose: computed amounts and taxes are strings with two decimals, sums
 * are numbers.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankInvoice, blankLine, faultInLine, faultsInInvoice, sentInvoice, withAmounts } from './invoice'
import { storedPicture } from '../uploads'
import { fromReading, joinReading } from './invoiceReading'

const line = (name: string, more = {}) => ({ ...blankLine, name, ...more })

// 3 × 2.5 is 7.50, and 13% of it, 0.975, rounds up to 0.98. In the fifth case no price is typed,
// so 1376.15 stays and is taxed. In the last, "1,5" is no figure and the line comes back
// untouched.
test.each([
  [{ quantity: 3, price: 2.5, taxRate: 13 }, ['7.50', '0.98', 8.48]],
  [{ quantity: 3, price: 2.5, taxRate: 0 }, ['7.50', '0.00', 7.5]],
  [{ quantity: 0, price: 2.5, taxRate: 13 }, ['0.00', '0.00', 0]],
  [{ quantity: 1, price: 1.005 }, ['1.01', '', 1.01]],
  [{ quantity: 1, amount: 1376.15, taxRate: 9 }, [1376.15, '123.85', 1500]],
  [{ quantity: '1,5', price: 2, amount: 100 }, [100, '', '']],
])('the amounts of %o', (typed, amounts) => {
  const { amount, taxPrice, taxedAmount } = withAmounts(line('布', typed))
  expect([amount, taxPrice, taxedAmount]).toEqual(amounts)
})

test('another tax rate leaves the amount that stands on the invoice', () => {
  // 3 × 33.33 would be 99.99; the printed 100 must survive and be taxed at 6%.
  const printed = line('运费', { quantity: 3, price: 33.33, amount: 100, taxRate: 6 })
  expect(withAmounts(printed, 'taxRate')).toMatchObject({ amount: 100, taxPrice: '6.00', taxedAmount: 106 })
})

// A minus sign is dropped before the check, so -3 passes.
test.each([
  [{ quantity: '1,000' }, '数量只能输入数字'],
  [{ taxRate: '13%' }, '税率(%)只能输入数字'],
  [{ unit: '一二三四五六' }, '单位长度不能超过5'],
  [{ quantity: -3, price: '0.0353982' }, undefined],
])('what is wrong with a line of %o', (typed, fault) => expect(faultInLine(line('布', typed))).toBe(fault))

test('an invoice goes with its sums, without nameless lines, and with those that are to be deleted', () => {
  const stored = [line('牛仔布', { id: 1, amount: 10, taxPrice: 1.3, taxedAmount: 11.3 }), line('拉链', { id: 2 })]
  const typed = { num: '2544 20 ', invoiceTime: '2027-01-01 00:00:00', invoiceDetailList: [stored[0], line('')] }
  const sent = sentInvoice({ ...blankInvoice(), ...typed }, stored)
  expect(sent).toMatchObject({
    num: '254420',
    invoiceTime: '2027-01-01',
    amount: 10,
    totalAmount: 10,
    taxPrice: 1.3,
    taxedAmount: 11.3,
    businessType: 0,
  })
  expect(JSON.parse(sent.invoiceDetailList)).toMatchObject([{ id: 1 }, { id: 2, invoiceId: -1 }])
})

// Each case fills one more field, which fixes the order of the faults. A nameless line is ignored
// until it carries money, here 9.
test.each([
  [{}, '请输入发票号码'],
  [{ num: '1' }, '请输入买家名称'],
  [{ num: '1', buyerName: '甲' }, '请输入卖家名称'],
  [{ num: '1', buyerName: '甲', sellerName: '乙' }, '请填写品名相关信息'],
  [{ num: '1', buyerName: '甲', sellerName: '乙', invoiceDetailList: [line('布'), line('')] }, undefined],
  [
    { num: '1', buyerName: '甲', sellerName: '乙', invoiceDetailList: [line('布'), line('', { amount: 9 })] },
    '请填写品名相关信息',
  ],
])('what %o lacks', (typed, fault) => expect(firstFault(faultsInInvoice({ ...blankInvoice(), ...typed }))).toBe(fault))

// Just the first misreading is replaced, and a reading with an id is left as it is.
test.each([
  [undefined, '购买方:锦去服饰', '锦云服饰'],
  [undefined, '锦去锦去', '锦云锦去'],
  [7, '购买方:锦去服饰', '购买方:锦去服饰'],
])('a buyer that was read (id %s) as %s is %s', (id, read, buyerName) => {
  const invoice = fromReading({ id, buyerName: read, sellerName: '销售方:广源:牛仔' }, ['锦去', '锦云'])
  expect(invoice.buyerName).toBe(buyerName)
  expect(invoice.sellerName).toBe(id ? '销售方:广源:牛仔' : '广源')
})

// The reading has a blank memo and no lines, and neither may overwrite what was typed.
test('what a picture does not say stays as it was typed', () => {
  const typed = { ...blankInvoice(), memo: '急', num: '1', invoiceDetailList: [line('布')] }
  const read = fromReading({ num: '2' }, [])
  expect(joinReading(typed, read)).toMatchObject({ memo: '急', num: '2', invoiceDetailList: [{ name: '布' }] })
})

// A rate of 0 must not turn into a blank.
test.each([
  ['13%', 13],
  ['免税', ''],
  [0, 0],
])('the tax rate that was read as %s', (taxRate, rate) => {
  const { invoiceDetailList } = fromReading({ invoiceDetailList: JSON.stringify([{ name: '布', taxRate }]) }, [])
  expect(invoiceDetailList[0].taxRate).toBe(rate)
})

test.each([
  ['https://files.example.com/erp/finance/2026/1.jpg', 'finance/2026/1.jpg'],
  ['https://files.example.com/upload/2026/1.jpg', 'https://files.example.com/upload/2026/1.jpg'],
])('the picture %s stays where it is stored', (url, path) => expect(storedPicture(url, 'finance').path).toBe(path))
