/*
 * Takes invoices through reading, adding and editing, then requests for invoices to customers and
 * papers handed to finance. The pages are worked as a user would, and the API or the backend data
 * stands in for colleagues who change something meanwhile. Several tests call loseAnswer just
 * before a save, so that the request has to come to a good end without its first answer and
 * without being carried out twice.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { resourceHandoverDelete, resourceHandoverReceive } from '@/api/finance/financeApi'
import { invoiceList, invoiceUpdate } from '@/api/finance/invoiceApi'
import { anyInvoice, blankLine, sentInvoice } from '@/domain/finance/invoice'
import { requests } from '../../../backend/finance/issuingRequests'
import { paperwork } from '../../../backend/finance/paperwork'
import { cardOf, choose, fill, front, loseAnswer, openApp, photo, press, reply, says } from '../../../tests/app'

/**
 * The number is matched in part, so 5555 finds every invoice whose number contains it.
 */
const invoicesLike = async (num: string) =>
  (await invoiceList({ ...anyInvoice, num, currentPage: 1, pageSize: 50 })).map((each) => each.num)

test('an invoice is read from its picture, gets a line, and is mended later', async () => {
  await openApp('pages/finance/financeBillInvoiceMng', {}, 'accountant')
  await choose('新增')
  // Typed before the picture is read, to show below that the reading fills the other fields and
  // leaves this one alone.
  await fill('备注', '急')
  await userEvent.upload(page.getByLabelText('选择图片').last(), photo('25442000000012340001.png'))
  await expect.element(front.getByLabelText('发票号码')).toHaveValue('25442000000012340001')
  await expect.element(front.getByLabelText('买方名称')).toHaveValue('锦云服饰有限公司')
  await expect.element(front.getByLabelText('备注')).toHaveValue('急')
  await press('添加数据')
  await fill('品名', '拉链')
  await fill('数量', '3')
  await fill('单价(不含税)', '2.5')
  await fill('税率(%)', '13')
  // 3 × 2.5 = 7.50 without tax; 13% adds 0.975, and 8.475 is rounded to 8.48.
  await says('8.48')
  await press('确定')
  await press('保存')
  await says('添加成功')
  const card = cardOf('25442000000012340001')
  // The 169.50 read from the picture plus the 8.48 of the new line. Once that line is deleted,
  // 169.50 is left.
  await expect.element(card).toHaveTextContent('177.98')

  await card.getByRole('button', { name: '编辑' }).click()
  await front.getByRole('row', { name: /拉链/ }).getByRole('button', { name: '删除' }).click()
  await press('保存')
  await says('编辑成功')
  await expect.element(card).toHaveTextContent('169.50')
})

test('a line that a colleague has added stays on the invoice, and an own one whose answer got lost comes once', async () => {
  const num = '25442000000088880002'
  await openApp('pages/finance/financeBillInvoiceMng', {}, 'accountant')
  await cardOf(num).getByRole('button', { name: '编辑' }).click()
  await press('添加数据')
  await fill('品名', '拉链')
  await fill('数量', '2')
  await fill('单价(不含税)', '0.5')
  await press('确定')
  const read = async () => (await invoiceList({ ...anyInvoice, num, currentPage: 1, pageSize: 10 }))[0]
  // While the form is still open, the invoice is read afresh and sent back with one more line, as
  // a colleague would do it. The form knows nothing of that line when it saves.
  const { id, ...invoice } = await read()
  const freight = { ...blankLine, name: '运费', amount: 99.99 }
  const invoiceDetailList = [...invoice.invoiceDetailList, freight]
  await invoiceUpdate({ ...sentInvoice({ ...invoice, invoiceDetailList }), id })

  loseAnswer('invoice/update')
  await press('保存')
  await says('编辑成功')
  // Three lines: the one it had, the freight of the colleague and the zipper. A lost freight line
  // would make it two, a zipper sent twice four.
  expect(await read()).toMatchObject({ amount: 3007.99, invoiceDetailList: { length: 3 } })
})

test('of many pictures the unread are named and taken again, and none is added twice where one stops the others', async () => {
  await openApp('pages/finance/financeBillInvoiceMng', {}, 'accountant')
  await choose('批量')
  await press('识别发票')
  await says('请先选择发票')
  // The second can't be read and the third carries a number that is already taken, which sets up
  // the two failures below. The message counts pictures from 1, hence its 2.
  const names = ['25442000000055550001.png', '模糊.png', '25442000000088880001.png', '25442000000055550003.png']
  await userEvent.upload(page.getByLabelText('选择图片').last(), names.map(photo))
  await press('识别发票')
  await reply('发票上传成功,其中序号为2的发票识别错误,请留意!')
  const others = ['25442000000055550004.png', '25442000000055550009.png']
  await userEvent.upload(page.getByLabelText('选择图片').last(), others.map(photo))
  // With unread pictures among them, the invoices can't be added until reading has been run again.
  await expect.element(front.getByRole('button', { name: '全部添加' })).not.toBeInTheDocument()
  await press('识别发票')
  await expect.element(cardOf('25442000000055550009')).toBeVisible()
  // Removes the picture ending in 0009, whose number must therefore be missing at the end.
  await front.getByLabelText('删除图片').last().click()
  await press('全部添加')
  await says('发票号码25442000000088880001已存在')
  // The clash stops the adding. With a free number in its place, the rest can be added by pressing
  // the same button again.
  await cardOf('25442000000088880001').last().getByRole('button', { name: '编辑' }).click()
  await fill('发票号码', '25442000000055550002')
  await press('确定')
  loseAnswer('invoice/add')
  await press('全部添加')
  await says('添加成功')
  // Each number must be there exactly once, although adding was started twice and one answer was
  // lost. Sorting takes the order of arrival out of the comparison.
  expect((await invoicesLike('5555')).sort()).toEqual([1, 2, 3, 4].map((each) => `2544200000005555000${each}`))
})

test('a customer’s invoice is asked for and written; papers are handed over and received', async () => {
  await openApp('pages/finance/invoiceReleaseList', {}, 'accountant')
  await choose('登记开票')
  await press('确认')
  await says('请选择品牌/店铺')
  await front.getByRole('combobox', { name: '品牌/店铺' }).click()
  await front.getByRole('option').first().click()
  await fill('需开票订单号', 'DD-77')
  await fill('客户id', 'kh77')
  // Filled in, but not an amount to invoice: the form holds out until it is above zero, as the
  // 88.5 below is.
  await fill('需开开票金额', '0.00')
  await front.getByText('企业', { exact: true }).click()
  await fill('发票抬头', '悦行')
  await fill('收票邮箱', 'a@example.com')
  await press('确认')
  await says('请输入税号')
  await fill('税号', '9144')
  await says(/开票金额须大于0/)
  await fill('需开开票金额', '88.5')
  await press('确认')
  await says('新增成功')
  await cardOf('DD-77').getByRole('checkbox').click()
  // Changed after the page has read it, so marking it as invoiced asks first; the reply accepts,
  // and the status is set.
  requests.find(({ orderCode }) => orderCode === 'DD-77')!.amount = 99
  await choose('已开票')
  await reply(/内容已变更/)
  await says('设置成功')
  await expect.element(cardOf('DD-77')).toHaveTextContent('已开票')
  await cardOf('2709876543210').getByRole('button', { name: '填写开票' }).click()
  await fill('发票号', '2544')
  await press('确认')
  await expect.element(cardOf('2709876543210')).toHaveTextContent('已开票')
  await cardOf('2709876543210').getByRole('button', { name: '填写开票' }).click()
  // An emptied number takes the request back to not invoiced, even when the answer to it is lost.
  await fill('发票号', '')
  loseAnswer('invoiceRelease/sign')
  await press('确认')
  await says('设置成功')
  await expect.element(cardOf('2709876543210')).toHaveTextContent('未开票')

  await openApp('pages/finance/resourceHandoverList', {}, 'administrator')
  const [received, open] = ['面料对账单', '加工费对账单'].map(cardOf)
  // One of the two has been received already. Both are ticked, to show that receiving them
  // together leaves the earlier receiver in place.
  for (const card of [received, open]) await card.getByRole('checkbox').click()
  await choose('已接收')
  await says('设置成功')
  await expect.element(open).toHaveTextContent('周敏')
  await expect.element(received).toHaveTextContent('沈佳') // who has received them stays
})

test('only finance receives papers, and changes what it has received', async () => {
  await openApp('pages/finance/resourceHandoverList', {}, 'merchandiser')
  const [received, open] = ['面料对账单', '加工费对账单'].map(cardOf)
  // Waits until the cards are there. The two queries after it look just once, and on a page still
  // loading they would find nothing and pass.
  await expect.element(open.getByRole('button', { name: '删除' })).toBeVisible()
  expect(received.getByRole('button', { name: /编辑|删除/ }).query()).toBeNull()
  expect(front.getByRole('button', { name: '已接收' }).query()).toBeNull()
  const { id } = paperwork.find(({ status }) => !!status)!
  await expect(resourceHandoverDelete({ id })).rejects.toBe('资料已被接收，不能再修改或删除')
  // The two refusals differ: deleting fails because the papers have been received, taking the
  // receipt back because of the role.
  await expect(resourceHandoverReceive({ ids: String(id), status: 0 })).rejects.toBe('您没有此操作的权限')
})

test('papers are corrected also when a colleague has just moved their day', async () => {
  await openApp('pages/finance/resourceHandoverList', {}, 'accountant')
  await cardOf('面料对账单').getByRole('button', { name: '编辑' }).click()
  await fill('付款公司', '锦云')
  // Moved while the form is open. The user has changed only the paying company, so the new time
  // must not stop the save.
  paperwork.find(({ description }) => description.includes('面料对账单'))!.createTime = '2026-01-05 10:00:00'
  await press('确认')
  await says('编辑成功')
})
