/*
 * Follows samples out of the warehouse and back: an application to borrow, its approval, the issue
 * by the keeper, the return, and the stock entry at the end. Each helper opens the app as the
 * person whose turn it is, so the tests read as a chain of people handing over to each other. The
 * pages are checked against the backend's applications, garments and to-dos, which are imported
 * directly. Applications of type 6 are borrowings, those of type 8 returns. Lost answers and
 * double clicks check that nothing is counted twice.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sendAgain } from '@/utils/sending/newSending'
import { noAnswer } from '@/utils/sending/telling'
import { applications } from '../../../../backend/approvals/applications'
import { toDos } from '../../../../backend/approvals/toDos'
import { garments, sampleNumOf } from '../../../../backend/samples/garments'
import { day } from '../../../../backend/time'
import * as app from '../../../../tests/app'

const { cardOf, choose, fill, front, loseAnswer, loseRequest, openApp, pick, press, reply, says, tab } = app

const centre = 'pages/applyFor/lease/index'
const approvalCentre = 'pages/applyFor/applyForDepartmentAudit/index'
const shirt = 'JY2044-Q卡其M'

const newest = (type: number) => applications.find((each) => each.type === type)!
/**
 * The samples that were generated for lending in size M; the list grows once '生成样衣' has been
 * pressed.
 */
const lentShirts = () => garments.all(({ source, size }) => source === 2 && size === 'M')

/**
 * Stops right after pressing '提交' and waits for no message, since the callers expect different
 * ones: success, too little stock, or a question about samples still out.
 */
async function borrow(reason: string, quantity: string, sku = shirt, shop = '云裳') {
  await openApp(centre, {}, 'merchandiser')
  await choose('申请')
  await fill('申请原因', reason)
  await pick('借用店铺', shop)
  await front.getByRole('combobox', { name: '归还日期' }).click()
  await front.getByRole('gridcell', { name: '28', exact: true }).click()
  await front.getByRole('combobox', { name: '款式编号' }).click()
  await page.getByPlaceholder('输入款式编号查询').fill('JY2044')
  await front.getByRole('option', { name: /JY2044-Q/ }).click()
  await pick('sku编码', sku)
  await fill('数量', quantity)
  await choose('提交')
}

/**
 * Without `action` the card itself is clicked and shows the detail; with it, the button of that
 * name on the card. Of several matching cards the first is taken.
 */
async function open(text: string, as: keyof typeof app.people, action?: string) {
  await openApp(approvalCentre, {}, as)
  const card = cardOf(text).first()
  await (action ? card.getByRole('button', { name: action }) : card).click()
}

async function review(text: string, as: keyof typeof app.people, decision = '同意') {
  await open(text, as)
  await press('审核')
  await press(decision)
  await says('已审核')
}

/** The keeper finds its out order by his to-do. */
async function issue(reason: string) {
  await openApp('pages/works/index', {}, 'keeper')
  await cardOf('请出库并发放样衣').getByRole('button', { name: '去处理' }).click()
  await cardOf(reason).getByRole('heading').click()
  await press('选择出库仓库')
  const place = front.getByRole('article').filter({ hasText: 'C-01-01' })
  // Takes four pieces from one place, so the helper fits only a borrowing of four.
  await place.getByLabelText('数量', { exact: true }).fill('4')
  await press('确认')
  await says('保存成功')
  await cardOf(shirt).last().getByRole('checkbox').click()
  await press('确认出库')
  await says('出库成功')
}

/** The five counts of the borrowing, wherever they stand. */
async function countsAre(out: number, back: number, kept: number, left: number) {
  // The counts must agree: what is left is what went out, less what came back and what is kept.
  // For 4, 1 and 1 that is 2. The total difference equals it here, so `left` stands twice in the
  // pattern.
  await openApp(centre, {}, 'merchandiser')
  await tab(/^统计$/)
  await expect
    .element(cardOf('橱窗陈列'))
    .toHaveTextContent(
      new RegExp(`出库数量 *${out} *入库数量 *${back} *不归还数量 *${kept} *差异数 *${left} *总差异数 *${left}`),
    )
}

test('four samples are lent, and each of them is accounted for', async () => {
  await borrow('橱窗陈列', '9999')
  await says('填写的数量不可大于库存')
  await fill('数量', '4')
  loseAnswer('reimbursement/create')
  await choose('提交')
  await says('提交申请成功')
  const borrowing = newest(6)
  // Exactly one application, although the answer to the filing was lost.
  expect(applications.all(({ fields }) => fields.applyReason === '橱窗陈列')).toEqual([borrowing])

  await review('JY2044-Q', 'administrator')
  await openApp('pages/works/index', {}, 'keeper')
  await cardOf('橱窗陈列').getByRole('button', { name: '审核' }).click()
  await press('编辑')
  await tab('出库信息')
  await press(/复制申请信息/)
  await press('生成样衣')
  await says('请先保存数据')
  await press('提交')
  await says('编辑成功')
  loseAnswer('generate')
  await press('生成样衣')
  await says('已生成')
  await press('审核')
  await press('同意')
  await says('审批成功')
  await expect.poll(() => borrowing.status).toBe(1)
  // Four and not eight: the lost answer to '生成样衣' must not lead to a second set.
  expect(lentShirts()).toHaveLength(4)
  await issue('橱窗陈列')
  await countsAre(4, 0, 0, 4)

  await tab('借用申请')
  await cardOf(shirt).first().getByRole('button', { name: '归还' }).click()
  await fill('归还原因', '橱窗撤下')
  await fill('数量', '9')
  await press('确认')
  // Four are out, so nine can't be returned. One is asked for instead.
  await says(/目前可申请归还的数量为【4】件/)
  await fill('数量', '1')
  loseAnswer('reimbursement/create')
  await press('确认')
  await says('提交申请成功')
  expect(applications.all(({ fields }) => fields.applyReason === '橱窗撤下')).toHaveLength(1)

  await cardOf(shirt).first().getByRole('button', { name: '管理样衣' }).click()
  // The first sample belongs to the return just filed and can't be declared as kept; the last one
  // is still free.
  const [asked, , , last] = lentShirts().reverse().map(sampleNumOf)
  await cardOf(asked).getByRole('checkbox').click()
  await choose('不归还')
  await says(`样衣${asked}已归还或已申请归还`)
  await cardOf(asked).getByRole('checkbox').click()
  await cardOf(last).getByRole('checkbox').click()
  await choose('不归还')
  await press('确认')
  await says('请输入不归还原因')
  await fill('不归还原因', '客户留下了')
  await press('确认')
  await says('设置成功')
  await countsAre(4, 0, 1, 3)

  await open('归还仓库样衣', 'keeper', '编辑')
  // Nothing has been confirmed as received yet, so the entry would be 0 and is turned down.
  await press('提交')
  await says('入库数量不能为0')
  await tab('入库信息')
  await press('确')
  // A scan counts only while counting is switched on, so this one must change nothing.
  await app.scanNext(shirt)
  await says('请先开启点数确认')
  await front.getByRole('switch').click()
  await app.scanNext(shirt)
  await says('【JY2044-Q】已确认一件')
  await expect.element(front.getByRole('article')).toHaveTextContent('已确认')
  // The return covers a single piece. With that confirmed, the same code finds no further one.
  await app.scanNext(shirt)
  await says('未找到当前样衣，请确认后再操作!')
  await countsAre(4, 1, 1, 2)
  await open('归还仓库样衣', 'keeper', '编辑')
  await tab('入库信息')
  await press('删除')
  await reply('已确认入库1件，是否删除?', '取消')
  // The order matters: the keeper's step comes before the administrator's.
  for (const person of ['keeper', 'administrator'] as const) await review('归还仓库样衣', person)
  await expect.poll(() => newest(8).status).toBe(1)
  const toDo = toDos.find(({ title }) => title.endsWith('归还仓库样衣申请已通过，请入库'))
  expect(toDo?.content1).toBe('JY2044-Q 卡其 M 1件')
  // Puts the return date to yesterday, which makes the borrowing overdue. The counts don't depend
  // on it.
  borrowing.fields.returnDate = day(-1)
  await countsAre(4, 1, 1, 2)

  await cardOf('橱窗陈列').getByRole('button', { name: '发' }).click()
  await press('发送')
  await says('请选择通知方式')
  await front.getByText('个人待办列表').click()
  await front.getByRole('button', { name: '发送' }).dblClick()
  await says('通知成功')
  // The double click on '发送' leaves one reminder, and it names the 2 pieces still out: 4 less 1
  // returned and 1 kept.
  expect(toDos.all(({ content2 }) => content2 === '仓库借样衣提醒')).toHaveLength(1)
  await openApp('pages/works/index', {}, 'merchandiser')
  await expect.element(cardOf('1.JY2044-Q(2件)')).toBeVisible()

  const openToDos = () => openApp('pages/works/index', {}, 'keeper')
  const returned = cardOf('卡其 M 1件')
  // A second to-do that looks alike but refers to another return. It must still be open at the
  // end.
  const other = toDos.add({ ...toDo!, group: undefined, refId: 5001, content1: '另一个归还' })
  await openToDos()
  await returned.getByRole('button', { name: '去处理' }).click()
  await expect.element(cardOf(`1. ${shirt}`).getByRole('spinbutton')).toHaveValue('1')
  await fill('入库数量', '2')
  await choose('确认入库')
  await says('入库数量不能大于归还数量')
  await fill('入库数量', '1')
  // Here the request itself is lost, so the server has entered nothing and the to-do stays open.
  // Further down only an answer is lost, after the server has done its part.
  loseRequest('otherProductEntry')
  await choose('确认入库')
  await says(noAnswer)
  expect(toDo?.status).toBe(0)
  loseAnswer('toDo/batchHandle')
  await choose('确认入库')
  // After a sending without an answer the user has to confirm that it goes out again.
  await reply(sendAgain, '再次提交')
  await says('添加入库成功,请到成品库存查看')
  expect([toDo?.status, other.status]).toEqual([1, 0])
})

test('a part of what was asked for is handed out once, and nobody agrees to what is not saved', async () => {
  await borrow('快闪店', '4')
  await says('提交申请成功')
  await review('JY2044-Q', 'administrator')
  await open('JY2044-Q', 'keeper', '编辑')
  await tab('出库信息')
  await press(/复制申请信息/)
  // Two of the four asked for are handed out; the application keeps its 4 and the out line says 2.
  await fill('数量', '2')
  loseAnswer('saveOrUpdate')
  await press('提交')
  await says('编辑成功')
  expect(newest(6).fields.extList).toMatchObject([{ extNumber: 2 }])
  // The 3 is typed but not submitted. Neither generating nor reviewing may go on with it, as the
  // server still has 2.
  await fill('数量', '3')
  await press('生成样衣')
  await says('请先保存数据')
  await press('审核')
  await says('修改的内容还没有提交，请先提交')
})

test('who has not brought all back is told so; what he takes back and files anew says the same', async () => {
  await borrow('外景拍摄', '2', 'JY2044-Q卡其S', '锦云')
  // Cancelling the question leaves the filled form open, so the next '提交' only has to be
  // confirmed.
  await reply(/还有未归还的样衣：JY2044-Q卡其S 2件/, '取消')
  await choose('提交')
  await reply(/还有未归还的样衣/)
  await says('提交申请成功')
  const { id } = newest(6)
  await cardOf('审核中').first().getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('已撤销')
  await cardOf('已撤销').getByRole('button', { name: '重新发起' }).click()
  await expect.element(front.getByLabelText('申请原因')).toHaveValue('外景拍摄')
  await tab('出库信息')
  await press(/复制申请信息/)
  await tab('申请信息')
  // The copied out line still says 2 while the request now says 1, and more can't go out than was
  // asked for. Deleting that line and asking for 2 again solves it.
  await fill('数量', '1')
  await choose('提交')
  await expect.element(front.getByText('出库数量不能大于申请数量')).toBeVisible()
  await press('删除')
  await tab('申请信息')
  await fill('数量', '2')
  await choose('提交')
  await reply(/还有未归还的样衣/)
  await says('提交申请成功')
  const copy = newest(6)
  expect(copy).toMatchObject({ oldId: id, fields: { applyDetailList: [{ applyNumber: 2 }] } })

  await review('JY2044-Q', 'administrator', '不同意')
  expect(copy.status).toBe(2)
  // Another sample for another shop, and this time it is filed without the question.
  await borrow('外景拍摄', '1')
  await says('提交申请成功')
})

test('a return that was taken back is filed again for the same borrowing, and asks for no more', async () => {
  // Taken before the return is revoked, to compare the new one with it.
  const before = newest(8)
  await openApp(centre, {}, 'merchandiser')
  await tab('归还申请')
  await cardOf('审核中').getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('已撤销')
  await cardOf('已撤销').getByRole('button', { name: '重新发起' }).click()
  await expect.element(front.getByLabelText('归还原因')).toHaveValue('试穿完成')
  await fill('数量', '3')
  await choose('提交')
  // The revoked return no longer takes up its piece, so one can be asked for again, but not three.
  await says(/目前可申请归还的数量为【1】件/)
  await fill('数量', '1')
  await choose('提交')
  await says('提交申请成功')
  const { refId, applyDetailList } = newest(8).fields
  expect(newest(8).oldId).toBe(before.id)
  // The new return belongs to the same borrowing as the old one.
  expect([refId, applyDetailList[0].applyNumber]).toEqual([before.fields.refId, 1])
})
