/*
 * Checks how booked entries are ordered, summed, grouped by day and given an owner, and what stops
 * a new entry from being saved. `entry` supplies a valid expense, and each test overrides only the
 * fields that matter to it.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import {
  byDay,
  claimOf,
  faultsInEntry,
  inOrderOfClaim,
  sumsOf,
  withOwners,
  type BookEntry,
  type ProofItem,
} from './bookkeeping'

const entry = (fields: Partial<BookEntry>) =>
  ({ consumeTime: '2027-05-01 08:00:00', tradeType: '支出', amount: 1, markAccountList: [], ...fields }) as BookEntry

// The class with the earliest entry leads, whatever its id: class 8 starts on 1 May, so b precedes
// c and a of class 7.
test('entries are claimed class by class, the earliest first', () => {
  const [a, b, c] = [
    entry({ id: 1, reimbursementClassId: 7, consumeTime: '2027-05-03 08:00:00' }),
    entry({ id: 2, reimbursementClassId: 8, consumeTime: '2027-05-01 08:00:00' }),
    entry({ id: 3, reimbursementClassId: 7, consumeTime: '2027-05-02 08:00:00' }),
  ]
  expect(inOrderOfClaim([a, b, c])).toEqual([b, c, a])
})

// Earnings stay positive in the sums, 30, but turn into -30 in a claim.
test('sums are exact, and what was earned lowers a claim', () => {
  const entries = [entry({ amount: 655.56 }), entry({ amount: 20.04 }), entry({ amount: 30, tradeType: '收入' })]
  expect(sumsOf(entries)).toEqual({ spent: 675.6, earned: 30 })
  expect(entries.map((each) => claimOf(each).amount)).toEqual([655.56, 20.04, -30])
})

// Entry 3 joins the group that entry 1 opened, although another day lies between them.
test('a day that goes on in a later page keeps its place', () => {
  const on = (id: number, day: string) => entry({ id, consumeTime: `${day} 09:00:00` })
  const days = byDay([on(1, '2027-05-03'), on(2, '2027-05-02'), on(3, '2027-05-03')])
  expect(days.map(({ id, entries }) => [id, entries.map((each) => each.id)])).toEqual([
    ['2027-05-03', [1, 3]],
    ['2027-05-02', [2]],
  ])
})

// Account ids match across types, 1 with '1'. An entry without name or account is put down to a
// colleague, and a name already there is kept.
test('an entry without a name is the user’s own only if it was booked to his account', () => {
  const entries = [entry({ createUserName: '林晓梅', accountId: 2 }), entry({ accountId: 1 }), entry({ accountId: '' })]
  expect(withOwners(entries, [{ id: '1' }]).map(({ createUserName }) => createUserName)).toEqual(['林晓梅', '', '同事'])
})

// The invoice has no picture in any case, so each earlier fault must be reported before it. Where
// two fields are empty, the one asked for first wins; a date for the late invoice lifts the last
// fault.
test('a class gets what it asks for, but an invoice may come later', () => {
  const fields = {
    tradeType: 1,
    consumeTime: '2027-05-01 08:00:00',
    amount: '12',
    reimbursementClassId: 3,
    detail: '',
    accountId: 1,
    delayProofTime: '',
  }
  const invoice: ProofItem = { name: '发票', must: true, img: [] }
  const room = { id: 1, name: '房型', inputWay: 2 as const, must: 1 as const, chooseItem: '单人间', content: '' }
  const missing = '【发票】 项必须上传，如果发票延后才能开，请填写延迟开票时间。'
  for (const [change, items, fault] of [
    [{ consumeTime: '', amount: '' }, [], '请选择日期'],
    [{ reimbursementClassId: '', amount: '' }, [], '请选择报销类别'],
    [{ amount: '' }, [], '请输入消费金额'],
    [{ accountId: '' }, [room], '请选择账户'],
    [{}, [room], '辅助项房型为必填项'],
    [{}, [], missing],
    [{ delayProofTime: '2027-06-01' }, [], undefined],
  ] as const)
    expect(firstFault(faultsInEntry({ ...fields, ...change }, [invoice], [...items]))).toBe(fault)
})
