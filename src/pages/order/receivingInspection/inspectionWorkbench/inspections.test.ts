/*
 * Plays an inspector's work on one delivery: hanging and finishing the inspection, taking a
 * sample, charging the factory, leaving a remark and scanning a printed sheet. Each test takes an
 * unfinished inspection from the backend, opens the workbench and compares the outcome with the
 * backend's stores. Two tests lose the server's answer on purpose, to show that the page still
 * reports success.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { deliveries, inspectionOf, linesOf } from '../../../../../backend/deliveries/deliveries'
import { spotChecks } from '../../../../../backend/deliveries/inspection/spotChecks'
import { extraFees } from '../../../../../backend/production/orders/extraFees'
import { skus } from '../../../../../backend/styles/styles'
import { loseAnswer, openApp, photo, pick, press, says, scanNext, tab } from '../../../../../tests/app'
import { hurry, printedCodes } from '../../../../../tests/printer'

const workbench = 'pages/order/receivingInspection/inspectionWorkbench/index'
const card = page.getByRole('article')

async function choose(action: string) {
  await press('更多')
  await page.getByRole('menuitem', { name: action, exact: true }).click()
}

/** One that inspectors are at. */
const underWay = () => {
  // Compared with false on purpose: a delivery without an inspection gives undefined, which a
  // plain negation would accept too.
  const delivery = deliveries.find(({ id }) => inspectionOf(id)?.finished === false)!
  return { delivery, inspection: inspectionOf(delivery.id)!, line: linesOf(delivery.id)[0] }
}
const numberOf = ({ id }: { id: number }) => `ZJ${String(id).padStart(6, '0')}`

async function openWorkbench() {
  await openApp(workbench, {}, 'inspector')
  // Waits until the list has loaded, so that the tests don't press buttons too early.
  await expect.element(card).toHaveTextContent(numberOf(underWay().inspection))
}

test('an inspection that is hung waits; then it is finished, and taken up again', async () => {
  const { inspection } = underWay()
  await openWorkbench()
  await choose('挂单')
  await press('确定')
  await says('请输入挂单原因')
  await pick('挂单原因', /待返修/)
  // The answer to the next hanging gets lost, yet the page must find out that it was done.
  loseAnswer('hangFlow')
  await press('确定')
  await says('操作成功')
  await expect.element(card).toHaveTextContent('挂单原因待返修')

  await tab('已挂单')
  await press('完成')
  // A hung inspection can't be finished; it has to be released first, which takes it off this tab.
  await says('已挂单的数据不能完成')
  await choose('取消挂单')
  await press('确认')
  await expect.element(card).not.toBeInTheDocument()

  await tab('未完成')
  await press('完成')
  await says(/^未预约入库\s*\d+件$/)
  await press('确认')
  await says('完成成功')
  expect(inspection.finished).toBe(true)
  await tab('已完成')
  // Other finished inspections may be listed here, so the card is chosen by its number.
  await card
    .filter({ hasText: numberOf(inspection) })
    .getByRole('button', { name: '取消完成' })
    .click()
  await press('确认')
  // No message is awaited after the confirmation, so the backend is polled until the change
  // arrives.
  await vi.waitFor(() => expect(inspection.finished).toBe(false))
})

test('a sample is looked at, and what was wrong is told with a picture', async () => {
  const { delivery, inspection, line } = underWay()
  await openWorkbench()
  await press('质检抽检')
  await page.getByRole('combobox', { name: 'SKU编码' }).click()
  await page.getByRole('option', { name: skus.get(line.skuId).code }).click()
  await page.getByRole('spinbutton', { name: '抽检件数' }).fill('5')
  await page.getByRole('spinbutton', { name: '问题数量' }).fill('1')
  await userEvent.upload(page.getByLabelText('选择图片'), photo('跳线.png'))
  await press('确定')
  // One problem piece was entered without saying what is wrong, so the form refuses to send.
  await says('选择有问题的时候，至少选一个问题')
  await press('点击选择问题')
  await press('做工')
  await press('跳线')
  // The first 确定 closes the choice of problems, the second sends the form.
  await press('确定')
  await press('确定')
  await says('抽检成功')
  const [stored] = spotChecks.all()
  expect(stored).toMatchObject({ flowId: delivery.id, skuId: line.skuId, quantity: 5 })
  // The pictures are stored as a JSON list in a string, here with one entry.
  expect(JSON.parse(stored.img)).toHaveLength(1)
  await choose('取消抽检')
  await press('确认')
  await says('取消抽检成功')
  expect(inspection.spotChecked).toBe(false)
})

test('its factory pays once for what went wrong, though the answer gets lost', async () => {
  const { delivery } = underWay()
  await openWorkbench()
  await choose('登记工厂费用')
  await press('确定')
  await says('金额请输入正整数')
  await page.getByLabelText('费用名称').fill('返修工时')
  await page.getByLabelText('扣款金额').fill('80')
  loseAnswer('singleAdd')
  await press('确定')
  await says('操作成功')
  const charged = extraFees.all(({ name }) => name === '返修工时')
  // Exactly one fee may exist despite the lost answer; a second entry would fail the match. The 80
  // entered as a deduction is stored as -80.
  expect(charged).toMatchObject([{ orderId: delivery.orderId, amount: -80, source: 3 }])
})

test('a remark is kept when its field is left', async () => {
  const { inspection } = underWay()
  await openWorkbench()
  await page.getByLabelText('备注').fill('先查袖口')
  // Leaving the field is what saves the remark; there is no button to press.
  await userEvent.tab()
  await vi.waitFor(() => expect(inspection.memo).toBe('先查袖口'))
})

test('a distribution sheet leads back to its inspection, on the next tab too', async () => {
  const { inspection } = underWay()
  await openWorkbench()
  await choose('打印分配单')
  await expect.element(page.getByText('查货:', { exact: false }).first()).toBeInTheDocument()
  hurry()
  await press('打印')
  await says('已全部打印')
  await press('停止')
  await press('关闭')
  // Real time has to run again before the scan and the waiting that follow.
  vi.useRealTimers()
  await scanNext(printedCodes()[0])
  await expect.element(card).toHaveTextContent(numberOf(inspection))
  // The scanned code still filters on this tab, and its inspection isn't finished, so nothing is
  // listed. 重置 drops the code, and a card appears again.
  await tab('已完成')
  await says('暂无数据')
  await press('重置')
  await expect.element(card).toBeVisible()
})
