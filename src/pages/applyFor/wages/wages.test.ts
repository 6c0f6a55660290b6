/*
 * Takes wage settlements through the browser, from looking up a worker's registered pieces to
 * filing, approving and revoking, and compares the form with the backend's records. Expected piece
 * counts are mostly worked out from the registrations themselves, while amounts are fixed numbers
 * that the backend's data must yield. The last test changes the registrations, so it starts from
 * fresh records.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { reimbursementCreate } from '@/api/approvals/applicationApi'
import type { SettlementLine } from '@/domain/finance/wages'
import { router } from '@/platform/pages/navigation'
import { applications } from '../../../../backend/approvals/applications'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { addRegister } from '../../../../backend/production/pieceWork/shares'
import { workDone } from '../../../../backend/production/statistics/workStatistics'
import { startAfresh } from '../../../../backend/records'
import {
  cardOf,
  choose,
  front,
  loseAnswer,
  openApp,
  type people,
  pick,
  press,
  says,
  shows,
} from '../../../../tests/app'

const list = 'pages/applyFor/wages/wages'
const form = 'pages/applyFor/wages/add'
const approvalCentre = 'pages/applyFor/applyForDepartmentAudit/index'
const field = (name: string) => front.getByLabelText(name, { exact: true })
/**
 * Relies on the newest application standing first, whatever its type.
 */
const newest = () => applications.all()[0]

/** On all lines. */
const pieces = () =>
  field('工时/件数')
    .elements()
    .reduce((sum, input) => sum + Number((input as HTMLInputElement).value), 0)

async function employ(name: string) {
  await front.getByRole('combobox', { name: '用工人员' }).click()
  await front.getByPlaceholder('按输入搜索').fill(name)
  await front.getByRole('treeitem', { name }).click()
  await press('确定')
}

/** What somebody has registered in the tail. */
const piecesOf = (worker: number) =>
  workDone(({ userId, type }) => userId === worker && [2, 3, 10].includes(type)).reduce(
    (sum, { totalQuantity }) => sum + totalQuantity,
    0,
  )

async function review(as: keyof typeof people, before?: () => Promise<unknown>) {
  await openApp(approvalCentre, {}, as)
  // Finds the settlement by its amount, so it fits only the one filed with 20.3. What is passed as
  // before runs while the card is open for editing, ahead of the approval.
  await cardOf('20.3').getByRole('button', { name: '编辑' }).click()
  await before?.()
  await press('审核')
  await press('继续审核')
  await press('同意')
  await says('已审核')
}

test('wages are paid for the pieces of this worker alone', async () => {
  await openApp(list, {}, 'office')
  await choose('申请')
  await shows(form)
  await choose('提交')
  await says('请选择用工人员')
  await press('查')
  await says('请先选择员工')
  await employ('李秀英')
  await expect.element(field('身份证号码')).toHaveValue('440106199003070028')
  await pick('工资类型', '临工工资结算')
  await page.getByRole('radio', { name: '计件' }).click()
  await press('查')
  await says(String(piecesOf(2)))
  await front.getByPlaceholder('采购单号').fill('CG1001')
  // Changing the search makes the earlier result unusable: filling in is refused until a search
  // has run again, which the reset brings about.
  await press('填入件数')
  await says('请先查询')
  await press('重置')
  await says(String(piecesOf(2)))
  await press('填入件数')
  await expect.poll(pieces).toBe(piecesOf(2))
  await press(/添加结算信息/)
  await press('查')
  await says(String(piecesOf(2)))
  await press('填入件数')
  // Pieces already filled in under one settlement can't be claimed by a second, so the added one
  // is removed again before filing.
  await says(/已填入其他结算信息/)
  await press('X')
  await press('删除')
  for (const price of field('单价').all()) await price.fill('0.35')
  await pick('选择收款人', /李秀英/)
  await choose('提交')
  await press('继续提交')
  await says('提交申请成功')
  const filed = newest()
  // 58 pieces at 0.35 make 20.3.
  expect(filed.fields).toMatchObject({ employUserName: '李秀英', totalAmount: 20.3, account: '6217000100020003001' })
  const steps = filed.fields.settlementList.map((line: SettlementLine) => `${line.applyOrderId} ${line.stepName}`)
  // Sorted, as the order of the lines doesn't matter: there is one for each pair of order and
  // step.
  expect(steps.sort()).toEqual(['CG1001 剪线头', 'CG1003 剪线头', 'CG1003 整烫'])

  await review('administrator', async () => {
    await pick('付款账户', /基本户/)
    await says('修改账户成功')
    await press('实际已支付')
    await press('确认')
    await says('操作成功')
  })
  await vi.waitFor(() => expect(filed).toMatchObject({ status: 1, payAccountId: 1 }))
  expect(filed.actualPayTime).not.toBe('')
})

test('what has been begun lies at the server; another worker does not inherit pieces and account', async () => {
  await openApp(list)
  await choose('申请')
  await employ('李秀英')
  await press('查')
  await says(String(piecesOf(2)))
  await press('填入件数')
  await pick('选择收款人', /李秀英/)
  // Goes back without filing or any button for saving: leaving alone must store the draft that the
  // reopened form shows.
  router.back()
  await shows(list)
  await choose('申请')
  await expect.poll(pieces).toBe(piecesOf(2))
  await expect.element(field('收款人姓名')).toHaveValue('李秀英')
  await employ('王建军')
  await expect.poll(pieces).toBe(0)
  await expect.element(field('收款人姓名')).toHaveValue('')
})

test('a revoked settlement is filed again as a copy', async () => {
  await openApp(list, {}, 'office')
  await cardOf('李秀英').getByRole('button', { name: '撤销' }).last().click()
  await press('确认')
  await says('已撤销')
  await cardOf('李秀英').getByRole('button', { name: '重新发起' }).last().click()
  // This settlement has a single line of 430 pieces; the 860 expected below means a price of 2
  // each.
  await expect.element(field('工时/件数')).toHaveValue('430')
  await field('采购单号').fill('CG1001')
  loseAnswer(reimbursementCreate.url)
  await choose('提交')
  // Looks just once, without waiting: the question is answered only if it is already on the page.
  if (page.getByText('继续提交').query()) await press('继续提交')
  await says('提交申请成功')
  expect(newest()).toMatchObject({ oldId: expect.any(Number), fields: { totalAmount: 860 } })
})

test('where more pieces were taken back than done, a line below 0 takes them off', async () => {
  startAfresh()
  // Takes back 20 pieces where 18 were done, which leaves -2 on that line.
  addRegister(feiSteps.get(5), { quantity: -20 })
  await openApp(form, {}, 'office')
  await employ('李秀英')
  await pick('工资类型', '临工工资结算')
  await page.getByRole('radio', { name: '计件' }).click()
  await press('查')
  await says(String(piecesOf(2)))
  await press('填入件数')
  // Waits for the third line, because all() takes the price fields present at that moment: a line
  // arriving later would stay without a price.
  await expect.element(field('工时/件数').nth(2)).toBeVisible()
  for (const price of field('单价').all()) await price.fill('0.5')
  await pick('选择收款人', /李秀英/)
  await choose('提交')
  await press('继续提交')
  // 20 + 20 - 2 are 38 pieces, at 0.5 each 19: the line below 0 lowers the sum instead of being
  // left out.
  await expect.poll(() => newest().fields.totalAmount).toBe(19)
  const counts = newest().fields.settlementList.map(({ settlementNumber }: SettlementLine) => Number(settlementNumber))
  // Without a comparer, sort goes by text; -2 still comes before 20.
  expect(counts.sort()).toEqual([-2, 20, 20])
})
