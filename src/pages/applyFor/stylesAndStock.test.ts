/*
 * Fills in the forms for garments off the shelf, factory material, style processes and cancelled
 * orders in a browser, then checks the backend's own records for what was stored. Three of the
 * tests go on to an approver, so that one application passes between several people. As the
 * records are the live ones, a test can plant values in them, or hold on to one and watch it
 * change.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { applications } from '../../../backend/approvals/applications'
import { cardOf, loseAnswer, openApp, type people, press, says } from '../../../tests/app'

const approvalCentre = 'pages/applyFor/applyForDepartmentAudit/index'
const card = (text: string) => cardOf(text).first()
/**
 * Takes the first match, so the records must stand newest first. Style processes and cancellations
 * both have type 10: ask right after filing.
 */
const newest = (type: number) => applications.find((each) => each.type === type)!
const list = new File(['x'], '清单.txt')

/** Chooses in the field of that name, or in the one at that place of several; `typed` is looked for first. */
async function pick(field: string, option: string, { place = 0, typed = '' } = {}) {
  // Places count from 0: once a line has been copied, 1 is the field on the second line.
  await page.getByRole('combobox', { name: field, exact: true }).nth(place).click()
  if (typed) await page.getByPlaceholder(/^输入.*查询$/).fill(typed)
  await page.getByRole('option', { name: option }).first().click()
}

async function review(text: string, as: keyof typeof people, decision: '同意' | '不同意' = '同意') {
  await openApp(approvalCentre, {}, as)
  await card(text).click()
  await press('审核')
  await press(decision)
  await says('已审核')
}

/** Takes it back, and begins a new one with what it said. */
async function copyRevoked(text: string) {
  // Leaves the new form open and unsent; callers submit it themselves.
  await card(text).getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('已撤销')
  await card(text).getByRole('button', { name: '重新发起' }).click()
  await says('流程')
}

test('garments go off the shelf with the right one of two orders, as the approver has counted them', async () => {
  await openApp('pages/applyFor/rework/index')
  await press('申请')
  await pick('下架类型', '销退返修&新建批次')
  await pick('下架后处理方案', '下架报废处理')
  await page.getByLabelText('申请原因').fill('领口发黄')
  await pick('采购单号', 'CG1004', { typed: 'CG100' })
  await pick('sku编码', 'JY2044-Q卡其S')
  const quantity = page.getByRole('textbox', { name: '数量' })
  // More than the stock, so the form must refuse it. The 3 that follows goes through, and copying
  // the line takes it along: both lines are filed with 3.
  await quantity.fill('9999')
  await press('提交')
  await says('填写的数量不可大于库存')
  await quantity.fill('3')
  await press('复制')
  await pick('采购单号', 'CG1002', { place: 1, typed: 'CG1002' })
  await pick('sku编码', 'JY2044-Q卡其M', { place: 1 })
  await press('提交')
  await says('提交申请成功')
  // Plants an approver's count before the application is revoked. The copy must not inherit it,
  // which the empty banDetailList below shows.
  newest(4).fields.banDetailList = [{ id: 1, banOrderId: 'CG1004', banSkuCode: 'JY2044-Q卡其M', banNumber: 2 }]
  await openApp('pages/applyFor/rework/index')
  await copyRevoked('CG1004')
  // The answer to filing gets lost, yet only one copy may result: a second one would make its id
  // more than one higher than oldId.
  loseAnswer('reimbursement/create')
  await press('提交')
  await says('提交申请成功')
  const filed = newest(4)
  expect(filed).toMatchObject({ oldId: filed.id - 1, fields: { reworkFactoryId: '', banDetailList: [] } })
  expect(filed.fields.applyDetailList).toMatchObject([
    { applyOrderId: 'CG1004', applySkuCode: 'JY2044-Q卡其S', applyNumber: 3 },
    { applyOrderId: 'CG1002', applySkuCode: 'JY2044-Q卡其M', applyNumber: 3 },
  ])

  await openApp(approvalCentre, {}, 'keeper')
  await card('CG1004').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('tab', { name: '下架信息' }).click()
  await page.getByText('复制申请信息').click()
  await quantity.first().fill('2')
  await press('提交')
  await says('编辑成功')
  await press('删除')
  // The match includes the length, so a second line left over would fail it. It is polled because
  // no message is awaited after deleting.
  await vi.waitFor(() => expect(filed.fields.banDetailList).toMatchObject([{ banOrderId: 'CG1004', banNumber: 2 }]))
  await review('CG1004', 'keeper')
  await expect.poll(() => filed.status).toBe(1)

  await openApp('pages/applyFor/rework/index')
  await page.getByRole('tab', { name: '下架出库统计' }).click()
  // Counts the 2 pieces that the approver entered, not the 3 + 3 applied for.
  await expect.element(card('领口发黄')).toHaveTextContent(/申请通过.*下架总数 *2/)
  await card('领口发黄').click()
  await press('评论')
  await page.getByLabelText('评论').fill('已报废')
  await press('发表评论')
  await says('已报废')
})

test('a factory gets material for the order that it was chosen for, from where the approver says', async () => {
  await openApp('pages/applyFor/replenish/replenish')
  await press('申请')
  await pick('加工厂', '远山制衣厂')
  await page.getByRole('radio', { name: '工厂出钱' }).click()
  const order = page.getByLabelText('采购单号')
  await order.fill('CG1003')
  await pick('品名/编码', '斜纹牛仔布XW1086')
  await page.getByLabelText('数量').fill('12.5')
  await page.getByLabelText('补料原因').fill('裁错一层')
  await pick('责任类型', '工厂裁错')
  // With another order the chosen material no longer holds, so the form asks for one. Back at
  // CG1003 it is filed without choosing again.
  await order.fill('CG1002')
  await press('提交')
  await says('请选择品名/编码')
  await order.fill('CG1003')
  await press('提交')
  await says('提交申请成功')
  await copyRevoked('远山制衣厂')
  await expect.element(page.getByRole('combobox', { name: '品名/编码' })).toHaveTextContent('斜纹牛仔布XW1086')
  await press('提交')
  await says('提交申请成功')
  const filed = newest(9)
  // This is the backend's own object: the checks of access further down read later changes from
  // it, 2 for buying outside and 1 for warehouse stock.
  const [line] = filed.fields.batchVos[0].majorsDetailVos
  expect(line).toMatchObject({ name: '斜纹牛仔布XW1086', quantity: '12.5', dutyType: 2, access: '' })

  await openApp(approvalCentre, {}, 'merchandiser')
  await card('周敏提交的工厂补料申请').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('radio', { name: '外面采购' }).click()
  await says('获取途径修改成功')
  expect(line.access).toBe(2)
  await openApp('pages/works/index', {}, 'merchandiser')
  await card('周敏提交的工厂补料申请').getByRole('button', { name: '审核' }).click()
  await press('编辑')
  await page.getByRole('radio', { name: '仓库库存' }).click()
  await vi.waitFor(() => expect(line.access).toBe(1))
  await review('周敏提交的工厂补料申请', 'merchandiser', '不同意')
  await openApp('pages/applyFor/replenish/replenish')
  await expect.element(card('远山制衣厂')).toHaveTextContent('审批不通过')
})

test('a style process takes the way of its business, with the SKUs that its style and order have', async () => {
  await openApp('pages/applyFor/currency/currency')
  await press('+发起申请')
  await pick('申请业务', '客服反馈批量性大货问题')
  await pick('申请原因', '色差')
  // Another business drops the reason chosen for the former one, so filing is held up further down
  // until a new one is picked.
  await pick('申请业务', '临时取消/重新下单')
  await pick('款式编号', 'JY2044-Q', { typed: 'JY2044' })
  await pick('采购单号', 'CG1004')
  await pick('SKU编码', 'JY2044-Q卡其S')
  await page.getByLabelText('数量').fill('12')
  // A new style drops the SKU and the order but keeps the quantity: the filed line has an empty
  // purchaseOrderId and still 12.
  await pick('款式编号', 'JY2058-Q', { typed: 'JY2058' })
  await expect.element(page.getByRole('combobox', { name: 'SKU编码' })).toHaveTextContent('SKU编码')
  await pick('SKU编码', 'JY2058-Q深蓝M')
  await press('提交')
  await says('请输入申请原因')
  await pick('申请原因', '恢复下单')
  await userEvent.upload(page.getByLabelText('选择文件'), list)
  await press('提交')
  await says('提交申请成功')
  await copyRevoked('JY2058-Q')
  await expect.element(page.getByRole('combobox', { name: '审核流程' })).toHaveTextContent('取消与重下单审批')
  await press('提交')
  await says('提交申请成功')
  const filed = newest(10)
  expect(filed).toMatchObject({ oldId: filed.id - 1, attachment: [{ name: '清单.txt' }] })
  expect(filed.fields.detailList).toMatchObject([{ skuCode: 'JY2058-Q深蓝M', purchaseOrderId: '', quantity: '12' }])

  await review('恢复下单', 'merchandiser')
  await expect.poll(() => filed.status).toBe(1)
})

test('an order is cancelled by its colours; once revoked it starts again as it is', async () => {
  await openApp('pages/applyFor/temporaryCancellation/temporaryCancellation')
  await press('申请')
  await pick('采购单号', 'CG1006', { typed: 'CG1006' })
  await press('卡其')
  // Adds a line without a SKU, which must hold up filing until it is deleted.
  await page.getByRole('button', { name: '增加', exact: true }).first().click()
  await press('提交')
  await says('请选择sku编码')
  await press('删除')
  await expect.element(page.getByText('合计--总数：240件')).toBeVisible()
  await press('提交')
  await says('成功')
  const filed = newest(10)
  expect(filed.fields).toMatchObject({ purchaseCode: 'CG1006', quantity: 240 })
  await card('CG1006').getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('已撤销')
  await card('CG1006').getByRole('button', { name: '重新发起' }).click()
  await says('重新发起成功')
  // No copy is made here, unlike in the tests above: the same record goes back to status 0.
  expect(filed.status).toBe(0)
  await expect.element(card('CG1006')).toHaveTextContent('林晓梅|审核中')

  // The cancellation has type 10 as well, yet must not turn up among the style processes.
  await openApp('pages/applyFor/currency/currency')
  await says(/^没有内容/)
})
