/*
 * Files an expense, has the office approve it and reads the result as the applicant. The answers
 * to filing and to reviewing are both lost, and each must still end in success.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { applications } from '../../../../backend/approvals/applications'
import { cardOf, loseAnswer, openApp, photo, pick, press, says } from '../../../../tests/app'

test('a plain expense is filed once with its voucher, though an answer gets lost, and whoever else reviews it agrees from his list', async () => {
  await openApp('pages/works/expense/index')
  await press('新增报销')
  await page.getByLabelText('报销类别').fill('停车费')
  // Submitted without an amount, to see that the form asks for completion before anything is
  // filed.
  await press('提交申请')
  await says('请完善信息')
  await page.getByLabelText('报销金额').fill('12.5')
  await userEvent.upload(page.getByLabelText('选择图片'), photo('小票.png'))
  await pick('行政审核', /何静/)
  await pick('总经理审批', /周敏/)
  loseAnswer('reimbursement/create')
  await press('提交申请')
  await says('申请成功!')
  await expect.element(cardOf('停车费')).toHaveTextContent('处理中')

  await openApp('pages/works/examineApprove/index', {}, 'office')
  await cardOf('停车费').getByRole('button', { name: '同意' }).click()
  await page.getByPlaceholder('意见...').fill('同意报销')
  loseAnswer('workflow/review')
  await press('确定')
  await says('审批成功!')
  await expect.element(cardOf('停车费')).not.toBeInTheDocument()
  const filed = applications.all(({ fields }) => fields.belongTitle === '停车费')
  // The array has exactly one entry, so the lost answer did not file the expense twice. The typed
  // 12.5 is stored as a number.
  expect(filed).toMatchObject([{ status: 1, fields: { totalAmount: 12.5 } }])

  await openApp('pages/works/expense/index')
  await cardOf('停车费').click()
  await says('¥12.5元')
  await expect.element(page.getByText('同意报销').first()).toBeVisible()
})
