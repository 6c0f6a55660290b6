/*
 * Drives the maintenance page and the registration detail in a browser and compares the outcome
 * with the backend's own records. The tests pick a share whose counts suit the case, note its
 * figures, work the page and then read the share again. Some change the records or drop an answer
 * halfway, to see that the page copes with work done meanwhile and with requests whose outcome it
 * was not told.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { foundBy, returnable } from '../../../../../backend/deliveries/defects/faults'
import { booked, inspectionOf } from '../../../../../backend/deliveries/deliveries'
import { submittedOfShare } from '../../../../../backend/deliveries/inspection/submitting'
import { sharesOfFlow, work } from '../../../../../backend/production/pieceWork/deliveredWork'
import { turn } from '../../../../../backend/production/pieceWork/corrections'
import type { FeiStep } from '../../../../../backend/production/pieceWork/feiSteps'
import { doneAt } from '../../../../../backend/production/pieceWork/registers'
import { reworkBatches } from '../../../../../backend/production/rework/reworkBatches'
import { numbered } from '../../../../../backend/records'
import { skus } from '../../../../../backend/styles/styles'
import { cardOf, choose, front, loseAnswer, openApp, press, says, shows } from '../../../../../tests/app'

/** Each SKU's shares of an inspection that goes on: who looks it over, and who packs it. */
const inspected = () => {
  // Takes the first delivery whose inspection exists and is unfinished; without one, reading `id`
  // throws and the test stops here.
  const shares = sharesOfFlow(3, booked(({ id }) => inspectionOf(id)?.finished === false)[0].id)
  // The set keeps the order in which the SKUs first appear. Shares of SKUs 5, 5 and 6 become two
  // groups, the first with two shares, and the tests take each group apart as check, then packing.
  return [...new Set(shares.map(({ refId }) => refId))].map((skuId) => shares.filter(({ refId }) => refId === skuId))
}
const codeOf = ({ refId }: FeiStep) => skus.get(refId).code

/** The cards of a SKU: the counts of the delivery, then those of each step. */
async function openCounts(share: FeiStep) {
  await openApp('pages/order/receivingInspection/maintain/index', {}, 'administrator')
  await page.getByRole('tab', { name: '质检' }).click()
  const card = cardOf(numbered('SH', share.flowId))
  await card.getByRole('button', { name: '修改' }).click()
  await shows('pages/order/receivingInspection/maintain/updata')
  await page.getByText(codeOf(share), { exact: true }).last().click()
}

// With 10 good and 3 defective pieces, the saving makes that 11 and 2; turning one good piece into
// rework then leaves 10 good.
test("a worker's counts are put right, and only what has changed is sent", async () => {
  // More than one defect is needed so that one can be taken away and some still remain.
  const [check] = inspected().find(
    ([each, packing]) => doneAt(each).inferiorQuantity > 1 && !submittedOfShare(packing),
  )!
  // These are plain numbers, so they keep the state before the page changes anything.
  const { quantity, inferiorQuantity, reworkQuantity } = doneAt(check)
  await openCounts(check)
  await choose('保存')
  await says('暂无修改数据')

  const defects = page.getByLabelText('次品数').nth(2) // after those of the delivery and the receipt
  // A negative count is refused twice: at the field, and again on saving, where the message names
  // the SKU and the worker.
  await defects.fill('-1')
  await says('数量不能小于0')
  await choose('保存')
  await says(`sku【${codeOf(check)}】郑伟的数量不能小于0`)
  await defects.fill(String(inferiorQuantity - 1))
  await page
    .getByLabelText('合格数')
    .nth(2)
    .fill(String(quantity + 1))
  await choose('保存')
  await press('确认')
  await says('保存成功')
  expect(doneAt(check)).toEqual({ quantity: quantity + 1, inferiorQuantity: inferiorQuantity - 1, reworkQuantity })

  await page.getByRole('button', { name: '转返工' }).first().click()
  // The good count is `quantity + 1` by now, so this is the smallest number that is one too many.
  await page.getByRole('spinbutton', { name: '数量' }).fill(String(quantity + 2))
  await press('确定')
  await says('返工数不能大于合格数')
  await page.getByRole('spinbutton', { name: '数量' }).fill('1')
  await press('确定')
  await says('转返工数成功')
  expect(doneAt(check)).toMatchObject({ quantity, reworkQuantity: reworkQuantity + 1 })
})

test('what the worker has registered meanwhile stays', async () => {
  // Needs a good piece, which the worker turns into rework, and a defect, which the page takes
  // away.
  const [check] = inspected().find(
    ([each, packing]) => doneAt(each).inferiorQuantity && doneAt(each).quantity && !submittedOfShare(packing),
  )!
  const { quantity, inferiorQuantity, reworkQuantity } = doneAt(check)
  await openCounts(check)
  // Waits until the page has read the old counts. If the change below came first, the page would
  // load it and there would be no conflict to test.
  await expect.element(page.getByLabelText('次品数').nth(2)).toHaveValue(String(inferiorQuantity))
  // Changes the record behind the open page, which still shows the former good count.
  turn(check, 'quantity', 'reworkQuantity', 1)
  await page
    .getByLabelText('次品数')
    .nth(2)
    .fill(String(inferiorQuantity - 1))
  await choose('保存')
  await press('确认')
  await says('保存成功')
  // From 10 good, 3 defective and 0 rework this expects 9, 2 and 1: saving the defects must not
  // write back the good count that the page had loaded.
  expect(doneAt(check)).toEqual({
    quantity: quantity - 1,
    inferiorQuantity: inferiorQuantity - 1,
    reworkQuantity: reworkQuantity + 1,
  })
})

test('whoever finds fewer good pieces hears first whose work on them goes', async () => {
  const [check, packing] = inspected().find(([each, next]) => doneAt(each).quantity && !submittedOfShare(next))!
  // Brings packing up to the number of good pieces. Without that slack could remain, and fewer
  // good pieces would not have to cut the packed ones.
  work(packing, { quantity: doneAt(check).quantity - doneAt(packing).quantity }, true)
  // A function, because the packed count is read again after each correction.
  const packed = () => doneAt(packing).quantity
  const before = packed()
  await openCounts(check)
  await page.getByRole('button', { name: '转次品' }).first().click()
  await page.getByRole('spinbutton', { name: '数量' }).fill('2')
  await press('确定')
  await says('包装完工数减少')
  await press('确认')
  await says('转次品数成功')
  expect(packed()).toBe(before - 2)

  // The first correction has left two fewer, so this takes one more: 10 packed pieces went to 8
  // and now go to 7.
  await page
    .getByLabelText('合格数')
    .nth(2)
    .fill(String(before - 3))
  await choose('保存')
  await says(`${codeOf(check)}包装完工数减少`)
  await press('确认')
  await says('保存成功')
  expect(packed()).toBe(before - 3)
})

test('pieces on their way into stock are held until they are withdrawn', async () => {
  // A SKU may have a single share, so the second one is tested for being there before it is asked
  // about.
  const [, packing] = inspected().find(([, each]) => each && submittedOfShare(each))!
  await openCounts(packing)
  await expect.element(front.getByLabelText('已接收数').last()).toBeDisabled()
  await expect.element(page.getByRole('button', { name: '撤回提交入库' })).toBeDisabled() // some have come in
  await press('修改')
  const received = page.getByRole('spinbutton', { name: '已接收数' })
  await received.fill('0')
  await press('确定')
  await says('只能输入正整数和正小数，且不为0，不为空格')
  // Enters the count that the share already has, so the dialog is confirmed with a valid number.
  await received.fill(String(packing.receiveQuantity))
  await press('确定')
  await press('确认')
  await says('修改成功')
})

test('the registration detail adds up each step, and gives out its rework', async () => {
  // The step must have rework that can still be given out, or there would be nothing to tick
  // further down.
  const [check] = inspected().find(([each]) => foundBy(each, 'rework').some(returnable))!
  const { quantity, inferiorQuantity, reworkQuantity } = doneAt(check)
  const { id: flowId } = inspectionOf(check.flowId)!
  // In this address `flowId` is the inspection's id, while the delivery goes by `deliveryFlowId`.
  await openApp(
    'pages/order/receivingInspection/distributionDetail/checkDetail',
    { flowId, type: 1, stepName: '查货,包装', deliveryFlowId: check.flowId },
    'inspector',
  )
  const card = cardOf(codeOf(check))
  // The optional spaces let the sums match whether or not the markup puts a gap between label and
  // number.
  const sums = new RegExp(`合格总数 ?${quantity} ?次品总数 ?${inferiorQuantity} ?返工总数 ?${reworkQuantity}`)
  await expect.element(card).toHaveTextContent(sums)
  // Nothing is ticked yet, so the page must refuse before it opens the form.
  await choose('返工')
  await says('请选择需要返工的数据')
  await card.getByRole('checkbox').click()
  await choose('返工')
  await press('确认')
  await says('请选择返工类型')
  await page.getByRole('radio', { name: '帮工厂返工' }).click()
  await page.getByLabelText('价格').fill('0.5')
  // The batch is created but the page gets no answer, and it must still find out that this worked
  // and report success.
  loseAnswer('qualityAdd')
  await press('确认')
  await says('新增成功')
  await vi.waitFor(() =>
    expect(reworkBatches.all()[0]).toMatchObject({ kind: 'internal', quantity: reworkQuantity, price: 0.5 }),
  )
})

test('a correction without an answer is known by the counts that it has changed', async () => {
  const [check] = inspected().find(([each, packing]) => doneAt(each).inferiorQuantity && !submittedOfShare(packing))!
  const { quantity, inferiorQuantity, reworkQuantity } = doneAt(check)
  await openApp('pages/order/receivingInspection/distributionDetail/checkDetail', {
    flowId: inspectionOf(check.flowId)!.id,
    stepName: '查货,包装',
    deliveryFlowId: check.flowId,
  })
  const card = cardOf(codeOf(check))
  await card.getByRole('button', { name: '数据维护' }).click()
  await page.getByText('减少次品数', { exact: true }).click()
  await page.getByPlaceholder('请填写减少的次品数').fill('1')
  await press('确认')
  // The first confirmation only brings up this question; the second one sends. The answer is
  // therefore dropped in between.
  await says('是否确认该操作')

  loseAnswer('subtractInferior')
  await press('确认')
  await says('操作成功')
  // A defect taken away becomes a good piece: 10 good and 3 defective turn into 11 and 2, with the
  // rework untouched.
  expect(doneAt(check)).toEqual({ quantity: quantity + 1, inferiorQuantity: inferiorQuantity - 1, reworkQuantity })
})
