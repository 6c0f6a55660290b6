/*
 * These tests check that the purchase report agrees with itself and that its lists lead to the
 * right details, notes and spot checks. The first compares rows, totals and pieces through the API
 * client; the others work on the pages as a user does. Saved notes are looked up in the backend's
 * purchase lines.
 */
import { expect, test } from 'vitest'
import { purchaseReport, purchaseReportSum, reportQualifiedDetail } from '@/api/production/productionOrderApi'
import { differences } from '@/domain/deliveries/purchaseReports'
import { purchaseLines } from '../../../backend/warehouse/purchases/purchases'
import { cardOf, fill, front, openApp, press, says, shows } from '../../../tests/app'

const reports = 'pages/reportManagement'

/**
 * A query that narrows nothing: the tests spread it and override only what they are about, adding
 * the page where rows are listed.
 */
const ever = {
  categoryNum: '',
  orderId: '',
  code: '',
  purchaseTimeStart: '',
  purchaseTimeEnd: '',
  qualifiedTimeStart: '',
  qualifiedTimeEnd: '',
  purchaseinTimeStart: '',
  purchaseinTimeEnd: '',
  lastStepQualifiedQuantitySort: '',
  jstQtySort: '',
  entryDifferenceQtySort: '',
  purchaseTimeSort: '',
  diffType: differences.all,
}

test('a difference, its totals and the pieces behind it are one sum', async () => {
  await openApp(`${reports}/purchaseReport/index`)
  const { data } = await purchaseReport({ ...ever, currentPage: 1, pageSize: 1000 })
  const sums = (await purchaseReportSum(ever))!
  // The differences carry a sign: below zero is too little, above zero too much.
  const differencesOf = data.map(({ entryDifferenceQty }) => entryDifferenceQty)
  const sum = (quantities: number[]) => quantities.reduce((total, each) => total + each, 0)
  // The total of what is lacking is given without its sign: rows of -3 and -2 belong to a lessQty
  // of 5. The sample data must hold at least one shortage, because toBe tells the 0 of an empty
  // sum from the -0 expected then.
  expect(sum(differencesOf.filter((each) => each < 0))).toBe(-sums.lessQty)
  expect(sum(differencesOf.filter((each) => each > 0))).toBe(sums.moreQty)

  // A row without qualified pieces would have nothing behind it to add up, so one above zero is
  // picked.
  const row = data.find(({ lastStepQualifiedQuantity }) => lastStepQualifiedQuantity > 0)!
  // Order and SKU together name the row; the order alone could bring in the pieces of its other
  // lines.
  const pieces = await reportQualifiedDetail({ ...ever, purchaseOrderId: row.purchaseOrderId, skuId: row.skuId })
  expect(sum(pieces.map(({ qualifiedQuantity }) => qualifiedQuantity))).toBe(row.lastStepQualifiedQuantity)
  const less = await purchaseReport({ ...ever, diffType: differences.negative, currentPage: 1, pageSize: 1000 })
  expect(less.data.every(({ entryDifferenceQty }) => entryDifferenceQty < 0)).toBe(true)
})

test('the pieces behind a figure are those that it counts, whatever is typed meanwhile', async () => {
  await openApp(`${reports}/purchaseReport/components/purchaseReportList`)
  const pieces = front.getByRole('article').first().getByRole('button', { name: '明细' })
  await expect.element(pieces).toBeVisible()
  // The count is taken from the button's own text, its first run of digits, before any filter is
  // touched.
  const counted = pieces.element().textContent!.match(/\d+/)![0]
  await press('高级搜索')
  // The day is chosen but 查询 is not pressed. The list still shows the old figures, so the details
  // must follow the filters it was read with and not those now in the form.
  await front.getByText('今天', { exact: true }).first().click()
  await pieces.click()
  await shows(`${reports}/purchaseReport/components/quantityDetail`)
  await expect.element(front.getByText(counted, { exact: true })).toBeVisible()
})

test('one of two boxes narrows the report until it is ticked again; the last one stays', async () => {
  await openApp(`${reports}/purchaseReport/components/statisticsCutDiffList`)
  await expect.element(front.getByRole('article').first()).toBeVisible()
  const [less, more] = [/少/, /多/].map((name) => front.getByRole('checkbox', { name }))
  await more.click()
  // The reset has to undo the tap on the second box.
  await press('重置')
  await expect.element(more).not.toBeChecked()
  // Whatever this tap does, it must not leave both boxes empty: the first one has to be ticked
  // afterwards.
  await less.click()
  await expect.element(less).toBeChecked()
})

test('a buyer notes why a fabric is missing', async () => {
  await openApp(`${reports}/purchaseReport/components/entryDiffStatisList`)
  const card = cardOf('CG1001').first()
  await card.getByRole('button', { name: '备注' }).click()
  await front.getByPlaceholder('请输入备注').fill('供应商周五补货')
  await press('确认')
  await says('备注已修改')
  await expect.element(card).toHaveTextContent('供应商周五补货')
  // The card doesn't tell the id of its line, so the line is found by the note itself, which no
  // sample line may already carry.
  expect(purchaseLines.find(({ diffMemo }) => diffMemo === '供应商周五补货')).toBeTruthy()
})

test('a sample of garments that came in is checked from their receipt', async () => {
  await openApp(`${reports}/inventory/components/stockProductEntryList`, {}, 'accountant')
  const card = cardOf('CG1004').first()
  await card.getByRole('button', { name: '抽检' }).click()
  await shows('pages/workbench/patrolCheck/index')
  // Only the count and the outcome are entered here; what is checked has to come along from the
  // receipt.
  await fill('抽检件数', '3')
  await front.getByText('没问题', { exact: true }).click()
  await press('确认抽检')
  await says('抽检成功')
})
