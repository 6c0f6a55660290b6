/*
 * Files reimbursements and payments through the real forms and checks the sums shown on the page
 * against the applications in the backend. Much of it is about drafts: a form that was begun is
 * kept in the browser first, then at the server, and has to survive leaving, restarting, a bad
 * network and the filing of another application. `openForm` and `leaveForm` mark the two moments
 * at which a draft is known to have arrived on either side. `review` carries a filed application
 * on in the approval centre.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createReimbursement, pay } from '@/api/finance/reimbursementApi'
import { lineCheck } from '@/domain/approvals/kinds/expense'
import { applications } from '../../../../backend/approvals/applications'
import {
  cardOf,
  choose,
  front,
  holdAnswer,
  loseAnswer,
  openApp,
  type people,
  photo,
  pick,
  press,
  says,
  shows,
} from '../../../../tests/app'

const path = 'pages/applyFor/applyForReimbursement/index'
/**
 * Newest first, and looked up anew at each call, so it changes as soon as something is filed.
 */
const newest = () => applications.all()[0]

/**
 * `index` is the place of the line, from 0. The line must exist already: the form begins with one,
 * and others are added first.
 */
async function spend(index: number, kind: string, amount: string) {
  await page.getByRole('combobox', { name: '报销类别' }).nth(index).click()
  await front.getByPlaceholder('按输入搜索').fill(kind)
  await front.getByRole('treeitem', { name: kind }).click()
  await press('确定')
  await page.getByLabelText('报销金额').nth(index).fill(amount)
}

/**
 * `before` runs with the application open and the review not yet begun, which is where a payment
 * can be recorded.
 */
async function review(subject: string, as: keyof typeof people, decision: string, before?: () => Promise<unknown>) {
  await openApp('pages/applyFor/applyForDepartmentAudit/index', {}, as)
  await cardOf(subject).getByRole('button', { name: '编辑' }).click()
  await before?.()
  await press('审核')
  await press(decision)
  await says('已审核')
}

test('a reimbursement is refused, mended, filed again, paid and approved', async () => {
  await openApp(path, {}, 'merchandiser')
  await choose('提交')
  await says('请添加收款人姓名')
  // The comma makes the amount invalid. It is caught at filing, after the check for the payee, and
  // mended below with '655.56'.
  await spend(0, '快递费', '655,56')
  await userEvent.upload(page.getByLabelText('选择图片').first(), photo('面单.png'))
  await page.getByText('添加报销明细').click()
  await spend(1, '办公用品', '20.04')
  await pick('选择收款人', /林晓梅/)
  await page.getByLabelText('项目主题').fill('寄样衣')
  await choose('提交')
  await says('请输入最多保留两位小数的值')
  await page.getByLabelText('报销金额').first().fill('655.56')
  // 655.56 and 20.04 make 675.60.
  await says('￥675.60')
  loseAnswer(createReimbursement.url)
  await choose('提交')
  await says('报销申请成功')
  await says('￥0.00')
  // The empty object matches any second line, but the list must have exactly two.
  expect(newest().fields).toMatchObject({ totalAmount: 675.6, detail: [{ img: [{ name: '面单.png' }] }, {}] })

  await review('寄样衣', 'office', '不同意')
  // A rejected line is left out of the copy, so its 20.04 is missing and the sum is 655.56.
  newest().fields.detail[1].checkStatus = lineCheck.rejected
  await openApp(path, {}, 'merchandiser')
  await page.getByRole('tab', { name: '查看数据' }).click()
  await expect.element(cardOf('寄样衣')).toHaveTextContent('审批不通过')
  await cardOf('寄样衣').getByRole('button', { name: '复制申请' }).click()
  await says('￥655.56')
  await press('复制')
  await page.getByLabelText('项目主题').fill('给客户寄样衣')
  await choose('提交')
  await says('报销申请成功')
  // '复制' repeats the amount of the line but not its picture: a receipt belongs to one expense.
  expect(newest().fields.detail).toMatchObject([{ img: [{ name: '面单.png' }] }, { amount: 655.56, img: [] }])

  await review('给客户寄样衣', 'office', '同意')
  await review('给客户寄样衣', 'administrator', '同意', async () => {
    await page.getByText('实际已支付', { exact: true }).click()
    loseAnswer(pay.url)
    await press('确认')
    await says('操作成功')
  })
  await openApp(path, {}, 'merchandiser')
  await page.getByRole('tab', { name: '查看数据' }).click()
  await page.getByText('高级搜索').click()
  await page.getByRole('radio', { name: '已支付' }).click()
  await pick('状态', /审批通过/)
  await press('确定')
  await press('查询')
  await expect.element(cardOf('给客户寄样衣')).toHaveTextContent('已支付')
})

/** With the brand and the draft that the server knows. */
async function openForm() {
  await openApp(path, {}, 'merchandiser')
  await says('锦云')
}

/** Until the server has what was typed. */
async function leaveForm() {
  document.querySelector<HTMLElement>('.van-nav-bar__left')!.click()
  await shows('pages/application/index')
  // A draft lies in `localStorage` until the server has it. An empty list therefore means that the
  // app may be opened again without losing anything.
  const isKept = ([name, text]: [string, string]) => name.includes('draft') && text.includes('lines')
  await expect.poll(() => Object.entries<string>(localStorage).filter(isKept)).toEqual([])
}

test('what has been begun lies at the server until it is filed or cleared', async () => {
  await openForm()
  await page.getByLabelText('报销金额').fill('12.5')
  await page.getByLabelText('项目主题').fill('停车')
  await page.getByRole('combobox', { name: '抄送' }).click()
  await front.getByPlaceholder('按输入搜索').fill('黄丽')
  await page.getByRole('treeitem', { name: '黄丽' }).click()
  await press('确定')
  await leaveForm()
  await openApp(path, {}, 'merchandiser')
  await says('￥12.50')
  await expect.element(page.getByRole('combobox', { name: '抄送' })).toHaveTextContent('黄丽')
  await choose('清除草稿')
  await says('已清除草稿')
  // Clearing takes the lines away, while the subject stays in the form.
  await says('￥0.00')
  await expect.element(page.getByLabelText('项目主题')).toHaveValue('停车')
})

test('a receipt that is still to be uploaded stays with its line', async () => {
  await openForm()
  await page.getByText('添加报销明细').click()
  await spend(1, '快递费', '12.5')
  // The upload is still unanswered when the app is opened anew, so the picture has to be sent
  // again and find its way back to the second line.
  holdAnswer('file/upload')
  await userEvent.upload(page.getByLabelText('选择图片').nth(1), photo('面单.png'))
  await openForm() // the phone had ended the app
  const line = (title: string) => page.getByText(title).element().closest('.van-cell-group')!
  // Counts only pictures with an address at the server; a local preview has another kind of `src`.
  const pictures = (title: string) => line(title).querySelectorAll('img[src^="/files"]').length
  await expect.poll(() => pictures('报销明细2')).toBe(1)
  expect(pictures('报销明细1')).toBe(0)

  // Now the line is deleted during the upload. The line added afterwards takes the same place and
  // must not inherit the picture.
  holdAnswer('file/upload')
  await userEvent.upload(page.getByLabelText('选择图片').nth(1), photo('小票.png'))
  await page.getByText('删除', { exact: true }).nth(1).click()
  await page.getByText('添加报销明细').click()
  await says('报销明细2')
  await expect.element(page.getByRole('img')).not.toBeInTheDocument()
})

test('a draft and classes that a bad network kept away are there later', async () => {
  await openForm()
  await page.getByLabelText('报销金额').fill('12.5')
  await leaveForm()

  const network = globalThis.fetch
  // Only the draft and the classes fail, in the way `fetch` reports a broken connection; other
  // requests go through to the real one.
  const bad = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((input, init) =>
      /getTemp|reimbursementClass/.test(String(input)) ? Promise.reject(new TypeError('down')) : network(input, init),
    )
  await openApp(path, {}, 'merchandiser')
  await says('当前的网络不稳定，请稍后再试！')
  bad.mockRestore()
  // Choosing a class works only if the app has asked for the classes again.
  await spend(0, '快递费', '3')
  await pick('选择收款人', /林晓梅/)
  await choose('提交')
  await says('报销申请成功')
  // The draft that could not be loaded was neither overwritten nor removed by filing the 3, and
  // now appears.
  await says('￥12.50')
})

test('what has been begun waits while a copy is filed, and is gone once it has been filed itself', async () => {
  await openForm()
  await spend(0, '快递费', '12.5')
  await pick('选择收款人', /林晓梅/)
  await leaveForm()
  await openApp(path, {}, 'merchandiser')
  await says('￥12.50')
  await page.getByRole('tab', { name: '查看数据' }).click()
  await page.getByRole('button', { name: '高级搜索' }).click()
  await pick('状态', /审批通过/)
  await press('确定')
  await press('查询')
  await cardOf('五月看布').getByRole('button', { name: '复制申请' }).click()
  await says('￥413.50')
  await choose('提交')
  await press('继续提交')
  await says('报销申请成功')
  // Filing the copy over 413.50 brings the waiting draft back; only filing that one empties the
  // form.
  await says('￥12.50')
  await choose('提交')
  await says('报销申请成功')
  await says('￥0.00')
  expect(newest().fields.totalAmount).toBe(12.5)
})

test('a payment multiplies price and quantity, and keeps its last line', async () => {
  await openApp('pages/applyFor/paymentList/index')
  await page.getByLabelText('单价').fill('0.125')
  await page.getByLabelText('数量').fill('3')
  // 0.125 times 3 is 0.375, shown as 0.38.
  await says('￥0.38')
  await press('删除')
  // The only line can't be deleted. With two lines the same button asks first and then deletes
  // one.
  await says('付款明细1')
  await press('复制')
  // The sum is taken before rounding: twice 0.375 is 0.75, whereas twice 0.38 would give 0.76.
  await says('￥0.75')
  await press('删除')
  await says('确定删除吗?')
  await press('删除')
  await says('￥0.38')
  await choose('提交')
  await says('请填写必要的数据')
})
