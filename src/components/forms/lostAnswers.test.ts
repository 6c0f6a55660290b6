/*
 * Lets the answer to a request get lost and checks that the app finds out whether the server has
 * carried it out. The tests act through the pages and then read the backend's own tables, which
 * run in the same process, to count what was really stored. `loseAnswer` stands for a loss that
 * the app clears up by itself, `loseNetwork` for one that leaves the user in doubt until the
 * returned function is called. Either has to be set up before the tap that sends.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sendAgain } from '@/utils/sending/newSending'
import { applications } from '../../../backend/approvals/applications'
import { inspectionOf } from '../../../backend/deliveries/deliveries'
import { isBillDone } from '../../../backend/deliveries/inspection/stockIn'
import { stockedOfShare, stockInLines } from '../../../backend/deliveries/inspection/submitting'
import { suppliers } from '../../../backend/partners/suppliers'
import { feiSteps } from '../../../backend/production/pieceWork/feiSteps'
import { skus } from '../../../backend/styles/styles'
import { cardOf, loseAnswer, loseNetwork, openApp, pick, press, reply, says, shows } from '../../../tests/app'

test('who books a part and gets no answer finds it booked, and goes on with the next', async () => {
  await openApp('pages/warehouse/productionComponents/orderModel', {}, 'keeper')
  const asked = loseAnswer('productAdd')
  const card = page
    .getByRole('article')
    .filter({ has: page.getByRole('button', { name: '确认入库' }) })
    .first()
  const amount = card.getByRole('spinbutton')
  await amount.fill('2')
  await card.getByRole('button', { name: '确认入库' }).click()
  await says(/入库成功/)
  await amount.fill('1')
  await card.getByRole('button', { name: '确认入库' }).click()
  // Two requests prove that the second booking was sent in its own right, and not taken for the
  // first one found again.
  await expect.poll(() => asked.times).toBe(2)
})

test('the last pieces of a delivery are found booked, though their card has left the list', async () => {
  // Needs a line whose bill is still open, as there has to be something left to book.
  const { feiStepId, submitNumber } = stockInLines.find((line) => !isBillDone(feiSteps.get(line.feiStepId).flowId))!
  const share = feiSteps.get(feiStepId)
  // The inspection is marked as finished straight in the backend, before the page opens and loads
  // its list.
  inspectionOf(share.flowId)!.finished = true
  await openApp('pages/warehouse/productionComponents/orderModel', { refId: share.flowId }, 'keeper')
  const card = cardOf(skus.get(share.refId).code)
  loseAnswer('productAdd')
  // The amount is left as the card proposes it, which books the whole rest; that is why the card
  // disappears.
  await card.getByRole('button', { name: '确认入库' }).click()
  await says(/入库成功/)
  await expect.element(card).not.toBeInTheDocument()
  // Exactly the submitted number: a repeated booking would exceed it, a lost one would fall short.
  expect(stockedOfShare(share)).toBe(submitNumber)
})

test('an application without an answer stands in the list behind its form, and is not filed twice', async () => {
  // Counts by the name of the first asset, which no other application is expected to bear.
  const filed = () => applications.all(({ fields }) => fields.assetBuyList?.[0].assetName === '卷尺').length
  await openApp('pages/applyFor/buyasset/buyasset')
  await press('+发起申请')
  await page.getByLabelText('申请原因').fill('换新')
  await page.getByRole('radio', { name: '消耗品' }).click()
  await page.getByRole('combobox', { name: '资产分类' }).click()
  await page.getByPlaceholder('按输入搜索').fill('剪刀')
  await page.getByRole('treeitem', { name: '剪刀' }).click()
  await press('确定')
  await page.getByLabelText('资产名称').fill('卷尺')
  await page.getByLabelText('数量').fill('3')
  loseAnswer('reimbursement/create')
  await press('提交')
  // The form has closed by itself and the list is back, without a second tap on 提交.
  await shows('pages/applyFor/buyasset/buyasset')
  await expect.element(cardOf('卷尺')).toBeVisible()
  expect(filed()).toBe(1)
})

test('a supplier who was added without an answer is found, and not added again', async () => {
  await openApp('pages/systemManagement/supplier')
  await press('新增')
  await page.getByLabelText('供应商名').fill('锦河染整')
  await pick('供应商类别', /面料供应商/)
  await page.getByLabelText('联系号码').fill('13600000099')
  loseAnswer('supplier/add')
  await press('确认')
  await says(/新增供应商成功/)
  expect(suppliers.all(({ name }) => name === '锦河染整')).toHaveLength(1)
})

test('clearing the cache leaves what was typed, and whether it may have been sent', async () => {
  await openApp('pages/systemManagement/supplier')
  await press('新增')
  await page.getByLabelText('供应商名').fill('锦河染整')
  await pick('供应商类别', /面料供应商/)
  await page.getByLabelText('联系号码').fill('13600000099')
  // The request still reaches the server, but the app cannot ask what became of it until
  // `comeBack` is called.
  const comeBack = loseNetwork('supplier/add')
  await press('确认')
  await says(/不确定是否已经成功/)
  comeBack()
  await openApp('pages/set/set')
  await page.getByText('清除缓存').click()
  await reply('确定要清除缓存吗', '确认')
  await says('清除缓存成功')
  await openApp('pages/systemManagement/supplier')
  await press('新增')
  // The form is filled from the kept draft, although the cache was cleared in between.
  await expect.element(page.getByLabelText('供应商名')).toHaveValue('锦河染整')
  await press('确认')
  await press('继续创建')
  // The question comes only if the note about the first request has outlived the clearing, too.
  // Declining leaves the single supplier that the first request had created.
  await reply(sendAgain, '不用了')
  expect(suppliers.all(({ name }) => name === '锦河染整')).toHaveLength(1)
})
