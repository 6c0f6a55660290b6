/*
 * Checks the sums, line amounts and faults of requests for money. Each case starts from a payee
 * and a line that are complete, and changes only what it is about, so the first fault found can be
 * put down to that change. The constants are spread into new objects, which matters because
 * `setAmount` writes to the line it gets.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { totalOf } from './expense'
import { faultsInMoney, setAmount, type MoneyLine } from './moneyRequest'

const payee = { payee: '林晓梅', bank: '工商银行', account: '6222' }
const line = { consumeTime: '2026-12-01', commonCodeId: 7, amount: '5', detail: '', img: [] }
const img = [{ id: 1, path: 'reimbursement/1.png', url: '' }]

// A negative amount lowers the total and an empty one counts as nothing: 100 - 30 + 0 = 70.
test.each([
  [['0.1', '0.2'], 0.3],
  [['655.56', '20.04'], 675.6],
  [[100, -30, ''], 70],
])('%j make %d', (amounts, total) => expect(totalOf(amounts.map((amount) => ({ amount })))).toBe(total))

test.each([
  ['12.5', '4', '50'],
  ['0.125', '3', '0.375'],
  ['2.5', '', '9'],
  ['2,5', '4', ''],
])('%s times %s is %s', (price, quantity, amount) => {
  // The 9 shows whether the amount was touched: it survives a missing quantity, but a price with a
  // comma empties it.
  const bought: MoneyLine = { ...line, amount: '9', price, quantity }
  setAmount(bought)
  expect(bought.amount).toBe(amount)
})

// In the second row the earlier line wins, although the class is checked before the amount within
// a line. -30 passes as a number and fails as text, since only numbers lose their sign before the
// check.
test.each<[string, 0 | 2, Partial<MoneyLine>[], string | undefined]>([
  ['no lines', 0, [], '请添加列表数据'],
  ['one without an amount before one without a class', 0, [{ amount: '' }, { commonCodeId: '' }], '请输入金额'],
  ['a typed 0', 0, [{ amount: '0' }], undefined],
  ['a comma', 0, [{ amount: '45,80' }], '请输入最多保留两位小数的值'],
  ['an income that is claimed once more', 0, [{ amount: -30 }], undefined],
  ['a typed minus', 0, [{ amount: '-30' }], '请输入最多保留两位小数的值'],
  ['an entry that is worth nothing', 0, [{ amount: 0, entryId: 1 }], '请输入金额'],
  ['an entry twice', 0, [{ entryId: 1 }, { entryId: 1 }], '同一笔记账只能报销一次'],
  ['a picture on two lines', 0, [{ img }, { img }], '同一张图片只能放在一条明细中'],
  ['a payment without a day', 2, [{ consumeTime: '' }], '请填写必要的数据'],
])('%s', (_name, type, lines, fault) => {
  const written = lines.map((each) => ({ ...line, ...each }))
  expect(firstFault(faultsInMoney(type, payee, written))).toBe(fault)
  // A missing payee comes ahead of faults in lines, but behind the fault of having no lines.
  expect(firstFault(faultsInMoney(type, { ...payee, payee: '' }, written))).toBe(
    lines.length ? '请添加收款人姓名' : fault,
  )
})
