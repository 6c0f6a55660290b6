/*
 * Browser tests that file, review, pay, abandon and repeat a wage application by working the
 * screens as a user would. Expected piece counts are summed from the backend's own work records,
 * and results are read straight from its application store. The first test carries a single
 * application from the empty form through two reviews to payment. The other two cover a form that
 * was left half filled and a settlement that was revoked.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { router } from '@/platform/pages/navigation'
import { applications } from '../../../../backend/approvals/applications'
import { workDone } from '../../../../backend/production/statistics/workStatistics'
import { cardOf, choose, front, openApp, type people, pick, press, says, shows } from '../../../../tests/app'

const list = 'pages/applyFor/wages/wages'
const form = 'pages/applyFor/wages/add'
const approvalCentre = 'pages/applyFor/applyForDepartmentAudit/index'
const field = (name: string) => front.getByLabelText(name, { exact: true })
/**
 * Relies on the store listing the latest application first, so it must be read before anything
 * else is filed.
 */
const newest = () => applications.all()[0]

/**
 * Nothing is checked here, so callers go on to assert what the chosen worker brings into the form.
 */
async function employ(name: string) {
  await front.getByRole('combobox', { name: '用工人员' }).click()
  await front.getByPlaceholder('按输入搜索').fill(name)
  await front.getByRole('treeitem', { name }).click()
  await press('确定')
}

/** What somebody has registered in the tail. */
const piecesOf = (worker: number) =>
  workDone(({ userId, type }) => userId === worker && [2, 10].includes(type)).reduce(
    (sum, { totalQuantity }) => sum + totalQuantity,
    0,
  )

/**
 * Carries one review through as the given member. `before` runs once the application is open but
 * before it is approved, which is where the payment steps have to happen.
 */
async function review(as: keyof typeof people, before?: () => Promise<unknown>) {
  console.log('REV')
  await openApp(approvalCentre, {}, as)
  console.log('REV')
  // The card is found by its amount, so this helper fits only an application whose total is 20.3.
  await cardOf('20.3').getByRole('button', { name: '编辑' }).click()
  console.log('REV')
  await before?.()
  console.log('REV')
  await press('审核')
  console.log('REV')
  await press('继续审核')
  console.log('REV')
  await press('同意')
  console.log('REV')
  await says('已审核')
}

test('wages are paid for the pieces of this worker alone', async () => {
  console.log('STEP', 1, "await openApp(list, {}, 'office')")
  await openApp(list, {}, 'office')
  console.log('STEP', 2, "await choose('申请')")
  await choose('申请')
  console.log('STEP', 3, 'await shows(form)')
  await shows(form)
  console.log('STEP', 4, "await choose('提交')")
  // An empty form is sent on purpose: the worker is the first thing it asks for.
  await choose('提交')
  console.log('STEP', 5, "await says('请选择用工人员')")
  await says('请选择用工人员')
  console.log('STEP', 6, "await press('查')")
  await press('查')
  console.log('STEP', 7, "await says('请先选择员工')")
  await says('请先选择员工')
  console.log('STEP', 8, "await employ('李秀英')")
  await employ('李秀英')
  console.log('STEP', 9, "await expect.element(field('身份证号码')).toHaveValue('440106199003070028')")
  // The identity number comes with the chosen worker, so waiting for it also waits for the choice
  // to arrive.
  await expect.element(field('身份证号码')).toHaveValue('440106199003070028')
  console.log('STEP', 10, "await pick('工资类型', '临工工资结算')")
  await pick('工资类型', '临工工资结算')
  console.log('STEP', 11, "await page.getByRole('radio', { name: '计件' }).click()")
  await page.getByRole('radio', { name: '计件' }).click()
  console.log('STEP', 12, "await press('查')")
  await press('查')
  console.log('STEP', 13, 'await says(String(piecesOf(2)))')
  await says(String(piecesOf(2)))
  console.log('STEP', 14, "await front.getByPlaceholder('采购单号').fill('CG1001')")
  // A changed filter makes the queried sum stale, so taking over the pieces is refused until the
  // result matches the filter again. Resetting brings the unfiltered sum back without another
  // press on the query button.
  await front.getByPlaceholder('采购单号').fill('CG1001')
  console.log('STEP', 15, "await press('填入件数')")
  await press('填入件数')
  console.log('STEP', 16, "await says('请先查询')")
  await says('请先查询')
  console.log('STEP', 17, "await press('重置')")
  await press('重置')
  console.log('STEP', 18, 'await says(String(piecesOf(2)))')
  await says(String(piecesOf(2)))
  console.log('STEP', 19, "await press('填入件数')")
  await press('填入件数')
  console.log('STEP', 20, "await expect.element(field('工时/件数')).toHaveValue(String(piecesOf(2)))")
  await expect.element(field('工时/件数')).toHaveValue(String(piecesOf(2)))
  console.log('STEP', 21, "await field('单价').fill('0.35')")
  // The total of 20.3 expected below is 58 pieces at 0.35.
  await field('单价').fill('0.35')
  console.log('STEP', 22, "await pick('选择收款人', /李秀英/)")
  await pick('选择收款人', /李秀英/)
  console.log('STEP', 23, "await choose('提交')")
  await choose('提交')
  console.log('STEP', 24, "await press('继续提交')")
  console.log('REV')
  await press('继续提交')
  console.log('STEP', 25, "await says('提交申请成功')")
  await says('提交申请成功')
  // Kept for the checks after the reviews, which read this same object again and so depend on the
  // store handing out its live record.
  const filed = newest()
  expect(filed.fields).toMatchObject({ employUserName: '李秀英', totalAmount: 20.3, account: '6217000100020003001' })

  console.log('STEP', 26, "await review('office')")
  await review('office')
  console.log('STEP', 27, "await review('administrator', async () => {")
  // The second reviewer picks the paying account and confirms the payment before approving.
  await review('administrator', async () => {
    console.log('SUB', `pick('付款账户', /基本户/)`)
    await pick('付款账户', /基本户/)
    console.log('SUB', `says('修改账户成功')`)
    await says('修改账户成功')
    console.log('SUB', `press('实际已支付')`)
    await press('实际已支付')
    console.log('SUB', `press('确认')`)
    await press('确认')
    console.log('SUB', `says('操作成功')`)
    await says('操作成功')
  })
  console.log('STEP', 28, 'await vi.waitFor(() => expect(filed).toMatchObject({ status: 1, payAcc')
  // Polled, because the approval may reach the store after the page has reported it.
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
  // Leaves without submitting; reopening the form must bring the pieces and the payee back.
  router.back()
  await shows(list)
  await choose('申请')
  await expect.element(field('工时/件数')).toHaveValue(String(piecesOf(2)))
  await expect.element(field('收款人姓名')).toHaveValue('李秀英')
  // Both values belong to the former worker, so a change of worker has to empty them, or the wrong
  // person would be paid.
  await employ('王建军')
  await expect.element(field('工时/件数')).toHaveValue('')
  await expect.element(field('收款人姓名')).toHaveValue('')
})

test('a revoked settlement is filed again as a copy', async () => {
  await openApp(list, {}, 'office')
  await cardOf('李秀英').getByRole('button', { name: '撤销' }).last().click()
  await press('确认')
  await says('已撤销')
  await cardOf('李秀英').getByRole('button', { name: '重新发起' }).last().click()
  // 430 pieces and the total of 860 below mean a price of 2 each, carried over from the revoked
  // settlement.
  await expect.element(field('工时/件数')).toHaveValue('430')
  await choose('提交')
  // `query()` looks once and gives null when nothing matches, so the extra confirmation is pressed
  // only where it is asked for.
  if (page.getByText('继续提交').query()) await press('继续提交')
  await says('提交申请成功')
  // `oldId` ties the copy to an earlier application; the check asks only that it is a number.
  expect(newest()).toMatchObject({ oldId: expect.any(Number), fields: { totalAmount: 860 } })
})
