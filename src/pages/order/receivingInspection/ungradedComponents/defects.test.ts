/*
 * Follows defects found in deliveries from the inspection desk to the factory's answer and on to
 * stock, scrap or a charge. The steps under test are clicked through the page, and in some tests
 * the earlier ones are made directly in the backend stores. Defects are first divided between the
 * factory and the company, then the factory agrees or refuses, and a correction afterwards makes
 * it answer again. The tests pick their lines from seeded data by condition, so that data must
 * hold a match.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openTurns, stations } from '../../../../../backend/approvals/next'
import {
  answerDefects,
  confirmDefects,
  confirmStatus,
  defectsOf,
  faultsOf,
  findDecision,
  stockedDefects,
} from '../../../../../backend/deliveries/defects/defects'
import { defectConfirmations, faultLines, unconfirmedOf } from '../../../../../backend/deliveries/defects/faults'
import { deliveries } from '../../../../../backend/deliveries/deliveries'
import { memberIds } from '../../../../../backend/people/accounts'
import { acting } from '../../../../../backend/people/acting'
import { extraFees, newFee } from '../../../../../backend/production/orders/extraFees'
import { skus } from '../../../../../backend/styles/styles'
import { cardOf, choose, front, openApp, press, reply, says, shows, tab } from '../../../../../tests/app'

const folder = 'pages/order/receivingInspection/ungradedComponents'
const desk = `${folder}/index`

test('defects are put down to the factory, which answers; what is our own goes into stock', async () => {
  // Exactly two unconfirmed lines are needed: one to put down to the factory and one to the
  // company itself.
  const { id } = deliveries.find((delivery) => defectsOf(delivery.id).filter(unconfirmedOf).length === 2)!
  const num = `SH${String(id).padStart(6, '0')}`
  const [first, second] = defectsOf(id)
  const codeOf = ({ skuId }: typeof first) => skus.get(skuId).code

  await openApp(desk)
  await cardOf(num).getByRole('button', { name: '确认次品' }).click()
  await shows(`${folder}/confirm`)
  await choose('确定')
  await says('请勾选数据')
  const count = (line: typeof first, name: string) => page.getByLabelText(`${codeOf(line)}${name}次品数`)
  // Filling in a count is enough to select the line: the next complaint is about the missing
  // reason, no longer about the selection.
  await count(first, '工厂').fill(String(first.quantity))
  await choose('确定')
  await says('请输入次品原因')
  await cardOf(codeOf(first)).getByPlaceholder('请输入次品原因').fill('跳线')
  // One more than the line has: with 3 defects, 4 are entered and the message names 3 as the
  // limit.
  await count(second, '自己').fill(String(second.quantity + 1))
  await cardOf(codeOf(second)).getByPlaceholder('请输入次品原因').fill('污渍')
  await choose('确定')
  await says(`工厂确认次品数量+自己确认次品数量不能大于次品数-已确认次品数量(${second.quantity})`)
  // The refusal is for the whole form, so the valid first line has not been confirmed either.
  expect(confirmStatus(id)).toBe(0)
  await count(second, '自己').fill(String(second.quantity))
  await choose('确定')
  await shows(desk)
  expect(faultsOf(id)).toMatchObject({ factoryInferior: first.quantity, selfInferior: second.quantity })

  // Opens the factory's list narrowed to this delivery, as a to-do would; the label of 清除条件 shows
  // the number it is narrowed to.
  const toDo = { right: 'factoryInferiorList', tab: 3, refId: id }
  await openApp('pages/orderSubPackage/delivery/index', toDo, 'factory')
  await expect.element(page.getByLabelText('清除条件')).toHaveTextContent(num)
  await expect.element(cardOf(num)).toHaveTextContent('跳线')
  // The stains were put down to the company itself and are not shown to the factory.
  await expect.element(cardOf(num)).not.toHaveTextContent('污渍')
  await cardOf(num).getByRole('button', { name: '不同意', exact: true }).click()
  await press('确认')
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  // 3 is what a refusal leaves; agreeing leaves 2.
  expect(findDecision(id)!.factoryAnswer).toBe(3)

  await openApp(desk)
  await tab(/^待入库/)
  const card = cardOf(num)
  // Stocking is refused until a result has been chosen for the card.
  await card.getByRole('button', { name: '入库', exact: true }).click()
  await says('选择确认处理结果为【入库次品仓】的数据')
  await card.getByRole('combobox', { name: '确认处理结果' }).click()
  await front.getByText('入库次品仓', { exact: true }).click()
  await expect.element(card).toHaveTextContent('入库次品仓')
  await says('确认处理结果成功')
  await card.getByRole('button', { name: '入库', exact: true }).click()
  await tab('只显示自己次品')
  await choose('确定入库')
  // All of the first line went to the factory, so it has nothing of our own to stock. It blocks
  // the booking until it is removed.
  await says(`${codeOf(first)}：没有可入库数，请先删除`)
  await cardOf(codeOf(first)).getByRole('button', { name: '删除' }).click()
  await choose('确定入库')
  await shows(desk)
  expect(stockedDefects(id).stocked).toBe(second.quantity)
})

test('what a factory does not agree to is corrected line by line; it is asked again, and its fees are looked at', async () => {
  // More than one unconfirmed piece, so that some defects remain for the factory after one is
  // turned into a good piece.
  const line = faultLines.find((each) => each.kind === 'defect' && unconfirmedOf(each) > 1 && !!each.registerId)!
  const { flowId, quantity, skuId } = line
  // The confirmation has to come first, as the factory's refusal in the next call is an answer to
  // it.
  confirmDefects([{ line, factory: quantity, self: 0, reason: '跳线' }], acting(memberIds.administrator))
  answerDefects(flowId, 3, acting(memberIds.factory))
  const charged = {
    orderId: deliveries.get(flowId).orderId,
    source: 5,
    name: '跳线扣款',
    amount: -300,
    createUserId: 1,
  }
  // The fee is tied to the delivery, and that makes the correction below ask for it to be looked
  // at.
  extraFees.add(newFee(charged, { deliveryFlowId: flowId }))
  await openApp('pages/works/index')
  await cardOf('工厂不同意次品数量').getByRole('button', { name: '去处理' }).click()
  await shows(desk)
  await cardOf(`SH${String(flowId).padStart(6, '0')}`)
    .getByRole('button', { name: '次品明细' })
    .click()
  // Several cards can carry the SKU's code; the last one is taken.
  await cardOf(skus.get(skuId).code).last().getByRole('button', { name: '转合格' }).click()
  await page.getByRole('spinbutton', { name: '数量' }).fill('1')
  await press('确定')
  await says('跳线扣款')
  await reply('该交货单已登记工厂费用，请核对', '知道了')
  expect(openTurns(stations.feesToCheck, flowId)).not.toEqual([])
  // One piece fewer is put down to the factory: 5 would become 4.
  expect(faultsOf(flowId).factoryInferior).toBe(quantity - 1)
  // The refusal (3) no longer holds after the correction: the answer is back at 1, and the factory
  // has an open turn again.
  expect(findDecision(flowId)!.factoryAnswer).toBe(1)
  expect(openTurns(stations.defects, flowId).map(({ toUserId }) => toUserId)).toContain(memberIds.factory)
})

test('a factory agrees to no defects that it has not seen', async () => {
  const [first, second] = faultLines.all((each) => each.kind === 'defect' && unconfirmedOf(each) > 0)
  // Both confirmations are entered under the delivery of the first line, so the second changes
  // what the factory is deciding on.
  const confirm = ({ id }: typeof first) =>
    defectConfirmations.add({
      flowId: first.flowId,
      className: '',
      reason: '跳线',
      userId: memberIds.administrator,
      createTime: '',
      lines: [{ lineId: id, factory: 1, self: 0 }],
    })
  confirm(first)
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await tab('次品确认')
  // Without `exact` this would also find 不同意, which contains the same characters.
  const agree = cardOf('跳线').getByRole('button', { name: '同意', exact: true })
  // The page must have read the first confirmation before the second is added, or there would be
  // no change to notice.
  await expect.element(agree).toBeVisible()
  confirm(second)
  await agree.click()
  await reply('内容已变更，确定按最新内容继续吗?', '取消')
  expect(findDecision(first.flowId)?.factoryAnswer).not.toBe(2)
  // The factory has now been told of the change, so this click goes through without the question.
  await agree.click()
  await says('操作成功')
  expect(findDecision(first.flowId)?.factoryAnswer).toBe(2)
})

test('defects are reviewed, scrapped and done with, several deliveries at once', async () => {
  const { id } = deliveries.find((delivery) => defectsOf(delivery.id).some(unconfirmedOf))!
  const card = cardOf(`SH${String(id).padStart(6, '0')}`)
  await openApp(desk)
  await tab(/^全部/)
  await choose('完成')
  await says('请勾选数据')
  await card.getByRole('checkbox').click()
  await choose('完成')
  await says('必须有确认处理结果的数据才能点完成')
  // The card is still ticked, because the refused 完成 kept the selection.
  await choose('批量处理结果')
  await press('已报废')
  await press('确认')
  await expect.element(card).toHaveTextContent('已报废')

  // A batch action that succeeds clears the selection, so the card is ticked anew before the next
  // one.
  await card.getByRole('checkbox').click()
  await choose('审核')
  await expect.element(card).toHaveTextContent('已审核')
  await card.getByRole('checkbox').click()
  await choose('审核')
  // The quotation marks belong to the message.
  await says("'所选交货单中，有已审核的数据'")
  await choose('批量确认')
  await press('确认')
  await says('请输入次品原因')
  await front.getByPlaceholder('请输入次品原因').fill('破洞')
  await press('确认')
  await expect.element(card).toHaveTextContent('全部确认')

  await card.getByRole('checkbox').click()
  // Passes this time, since 已报废 has been chosen as the result.
  await choose('完成')
  await press('确认')
  await expect.element(card).not.toBeInTheDocument()
  await tab('已完成')
  await expect.element(card).toHaveTextContent('破洞')
  expect(confirmStatus(id)).toBe(3)
})

test('what turns out to be no defect counts no more, and for the others the factory is charged', async () => {
  const line = faultLines.find((each) => each.kind === 'defect' && unconfirmedOf(each) > 1)!
  // Takes the number before the page changes it; `line` is the live record and shows the new
  // quantity at the end.
  const { quantity, flowId, skuId } = line
  const card = cardOf(`SH${String(flowId).padStart(6, '0')}`)
  const more = async (name: string) => {
    await card.getByRole('button', { name: '更多' }).click()
    await page.getByRole('menuitem', { name }).click()
  }
  await openApp(desk)
  await more('次品明细')
  const found = cardOf(skus.get(skuId).code).last()
  await found.getByRole('button', { name: '转合格' }).click()
  await page.getByRole('spinbutton', { name: '数量' }).fill('1')
  await press('确定')
  await says('转合格数成功')
  await expect.element(found).toHaveTextContent(`次品数量${quantity - 1}`)
  expect(line.quantity).toBe(quantity - 1)

  await openApp(desk)
  await more('登记工厂费用')
  await page.getByPlaceholder('请输入费用名称').fill('跳线扣款')
  // Entered as 45 and listed as -45, because it is a deduction.
  await page.getByPlaceholder('请填写需要扣款的金额').fill('45')
  await press('确定')
  await says('操作成功')
  await more('查看工厂费用')
  await expect.element(cardOf('跳线扣款')).toHaveTextContent('-45')
  await expect.element(cardOf('跳线扣款')).toHaveTextContent('未支付')
})
