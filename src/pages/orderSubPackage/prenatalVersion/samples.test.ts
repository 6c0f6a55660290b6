/*
 * Plays the life of a sample on its page and compares what the page says with what the backend
 * keeps. `newSample` returns the very object the backend works on, so a test can write to it as a
 * colleague would and read the outcome from it directly. Who acts is set by the last argument of
 * `openApp`, and one test changes roles by opening the page again.
 */
import { expect, test } from 'vitest'
import { productionQcExamine } from '@/api/production/productionApi'
import { toDos } from '../../../../backend/approvals/toDos'
import { memberIds } from '../../../../backend/people/accounts'
import { acting } from '../../../../backend/people/acting'
import { orders } from '../../../../backend/production/orders/orders'
import { addSample } from '../../../../backend/production/puttingOut/preProductionSamples'
import { garments } from '../../../../backend/samples/garments'
import { cardOf, choose, front, loseAnswer, openApp, press, refuse, says } from '../../../../tests/app'

const path = 'pages/orderSubPackage/prenatalVersion/index'

/** The only one in size L. */
const card = cardOf('JY2044-Q卡其L')
/**
 * The order's fields are spread first, so that the id, SKU and quantity given after them win.
 */
function newSample(quantity: number) {
  const order = orders.find(({ batchNum }) => batchNum === 'SC1004-1')!
  return addSample({ ...order, productionOrderId: order.id, skuId: 11, quantity }, acting(memberIds.merchandiser))
}

async function setTime(label: string) {
  await front.getByRole('combobox', { name: label }).click()
  await press('确定')
}

test('a sample is examined three times, one of them once more, and becomes sample garments', async () => {
  const sample = newSample(2)
  sample.replyImgs = '[{"id":1,"path":"purchase/d4a373"}]'
  const examine = async (title: string, reply?: string) => {
    await card.getByRole('button', { name: title, exact: true }).click()
    // The title picks the field: 终审确认 fills 确认版时间, 品控审核 fills 首次批版时间, and what is left, 设计审核,
    // fills 设计批版时间.
    await setTime(/终审/.test(title) ? '确认版时间' : /品控/.test(title) ? '首次批版时间' : '设计批版时间')
    if (reply) await front.getByRole('textbox', { name: /批复情况/ }).fill(reply)
    await press('确定')
  }

  await openApp(path, {}, 'inspector')
  await card.getByRole('button', { name: '品控审核' }).click()
  await press('确定')
  await says('请填写首次批版时间')
  await press('关闭')
  await examine('品控审核', '袖长短 1 厘米')
  await says('审核成功')
  // Sent past the page for a sample that is examined already, so the backend itself has to turn it
  // down.
  const again = productionQcExamine({ ids: sample.id, approveTime: 'x', replyInfo: 'x', replyImgs: '[]' })
  await expect(again).rejects.toBe('审核状态已变化，请刷新')

  await card.getByRole('button', { name: '取消品控审核' }).click()
  await says('取消品控审核成功')
  expect(sample.examined).toEqual([])
  await examine('品控审核', '已改正')
  await says('审核成功')
  // The second reply replaces the first, while the picture set at the start has to outlast both
  // examinations and the cancelling between them.
  expect(sample).toMatchObject({ replyInfo: '已改正', replyImgs: expect.stringContaining('purchase/d4a373') })

  await openApp(path, {}, 'designer')
  // Even with its answer lost, the examination has to be told as done, and the card has to move on
  // to 待终审确认.
  loseAnswer('designExamine')
  await examine('设计审核', '同意')
  await says(/审核成功/)
  await expect.element(card).toHaveTextContent('待终审确认')
  await openApp(path, {}, 'merchandiser')
  await examine('终审确认')
  await says('确认成功')
  await expect.element(card).toHaveTextContent('已终审确认')

  await card.getByRole('checkbox').click()
  await choose('转样衣')
  await says('转样衣成功')
  await expect.element(card).not.toBeInTheDocument()
  // A quantity of 2 becomes two garments, not one record with a count.
  expect(garments.all(({ preProductionSampleId }) => preProductionSampleId === sample.id)).toHaveLength(2)
})

test('notes are saved line by line, on what a colleague has written meanwhile', async () => {
  const sample = newSample(1)
  await openApp(path, {}, 'merchandiser')
  await card.getByRole('button', { name: '批版记录' }).click()
  // Written behind the back of the open page: saving another note must not overwrite it and has to
  // bring it into view.
  sample.replyInfo = '领口偏低'
  await card.getByRole('combobox', { name: '工厂交版时间' }).click()
  await press('确定')
  await says('修改成功')
  await expect.element(card.getByText('领口偏低')).toBeVisible()
  expect(sample).toMatchObject({
    replyInfo: '领口偏低',
    factoryDeliveryTime: expect.stringMatching(/^\d{4}-\d\d-\d\d /),
  })

  await card.getByRole('combobox', { name: '备注' }).click()
  // One character more than the 256 allowed.
  await front.getByRole('textbox').fill('长'.repeat(257))
  await press('确认')
  await says('文字不能超过256个字')
  await front.getByRole('textbox').fill('先寄样')
  // Only the first save is refused; 确认 pressed again, with nothing typed anew, has to save the
  // same text.
  refuse('preProductionCategory/update', '系统繁忙')
  await press('确认')
  await says('系统繁忙')
  await press('确认')
  await says('修改成功')
  expect(sample.memo).toBe('先寄样')
  sample.handleStatus = 8
})

test('colleagues are reminded to lay out its material', async () => {
  const sample = newSample(1)
  await openApp(path, {}, 'merchandiser')
  await card.getByRole('button', { name: '备料提醒' }).click()
  await expect
    .element(front.getByLabelText('提醒内容'))
    .toHaveValue('JY2044-Q（CG1004）需要给【远山制衣厂】做产前版，请提前备好料！')
  await press('发送')
  await says('请选择提醒人')
  await front.getByRole('combobox', { name: '提醒人' }).click()
  await front.getByPlaceholder('按输入搜索').fill('王建军')
  await front.getByRole('checkbox', { name: '王建军' }).click()
  await press('确定')
  await press('发送')
  await says('提醒成功')
  // Exactly one to-do: the press without a chosen colleague must not have left one behind.
  expect(toDos.all(({ type, refId }) => type === 30 && refId === sample.id)).toHaveLength(1)
})

test('who holds no right to samples sees none', async () => {
  await openApp(path, {}, 'worker')
  await says(/权限/)
})
