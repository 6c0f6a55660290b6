/*
 * Walks the factory's side of a delivery: booking a time slot, answering for counts that differ,
 * and taking a booking back. The form is filled through the page, while receiving is mostly done
 * by backend calls, sometimes on purpose after the page has read its data. Drafts outlive a
 * reopened form, so a test that leaves one behind has to forget it.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { addDelivery, getSku } from '@/api/production/productionApi'
import { forgetDrafts } from '@/components/forms/keptDrafts'
import { openQuantity } from '@/domain/deliveries/receiving/receipt'
import { booked, linesOf, type DeliveryLine } from '../../../../backend/deliveries/deliveries'
import { agree, hold, receiveGoods, sign } from '../../../../backend/deliveries/receiving/receiving'
import { memberIds } from '../../../../backend/people/accounts'
import { acting } from '../../../../backend/people/acting'
import { orders } from '../../../../backend/production/orders/orders'
import { skus } from '../../../../backend/styles/styles'
import { day } from '../../../../backend/time'
import { cardOf, choose, front, loseAnswer, openApp, press, says, shows } from '../../../../tests/app'

const [shirts, jackets] = ['SC1004-1', 'SC1003-3']
const { inspector } = memberIds

const countOf = (skuId: number) => page.getByLabelText(`${skus.get(skuId).code}交货数量`)
const numberOf = (id: number) => `SH${String(id).padStart(6, '0')}`

async function chooseTomorrow(slot: string) {
  // The month loses its leading zero and the date keeps it: 2030-03-05 is looked up as 3月05日.
  const [, month, date] = day(1).split('-')
  await press(new RegExp(`^${Number(month)}月${date}日`))
  await press(new RegExp(`^${slot}`))
}

async function goTo(toDo: RegExp, as: 'factory' | 'inspector') {
  await openApp('pages/works/index', {}, as)
  await cardOf(toDo).getByRole('button', { name: '去处理' }).click()
}

test('a factory books three SKUs for tomorrow, and answers for the one that was counted otherwise', async () => {
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await cardOf(shirts).getByRole('button', { name: '预约交货' }).click()
  await chooseTomorrow('09:00-10:00')
  // Counts are refused until a delivery type is chosen.
  await countOf(9).click()
  await says('请先选择交货类型')
  await page.getByRole('radio', { name: '正常交货' }).click()
  await countOf(9).fill('一')
  await says('只能输入正整数')
  // Three SKUs of 6 each give the total of 18.
  for (const skuId of [9, 10, 11]) await countOf(skuId).fill('6')
  await expect.element(front.getByRole('toolbar')).toHaveTextContent('本次交货总数: 18 件')
  await choose('确定交货')
  await press('确认')
  await shows('pages/orderSubPackage/delivery/index')

  // The newest delivery comes first, and its time is the start of the chosen slot.
  const [{ id, deliveryTime }] = booked()
  expect(deliveryTime).toBe(`${day(1)} 09:00:00`)
  const lines = linesOf(id)
  expect(lines.map(({ skuId, qualified, inferior }) => [skuId, qualified, inferior])).toEqual(
    [9, 10, 11].map((skuId) => [skuId, 6, 0]),
  )
  // Agreed to and signed for before the hold, as on the receiving side.
  agree([id])
  sign([id], acting(inspector))
  const [held] = lines
  const at = ({ skuId }: DeliveryLine) => ({ flowId: id, skuId, outBatchId: '' })
  const holdAt = (signQualifiedQuantity: number) =>
    hold([{ ...at(held), signQualifiedQuantity, signInferiorQuantity: '', signReworkQuantity: '' }], acting(inspector))
  // 4 of the 6 booked, which gives the factory a difference to answer for.
  holdAt(4)
  const order = orders.find(({ batchNum }) => batchNum === shirts)!
  order.deliveryFinished = true // before it has looked at its to-dos

  await goTo(new RegExp(`收货数量有差异，请复核.*${numberOf(id)}`), 'factory')
  await shows('pages/orderSubPackage/delivery/index')
  // The to-do narrows the list to its own order, so the jackets are not shown.
  await expect.element(cardOf(jackets)).not.toBeInTheDocument()
  await cardOf(shirts).getByRole('button', { name: '交货明细' }).click()
  const note = cardOf(numberOf(id))
  await expect.element(front.getByRole('button', { name: '待复核数量', pressed: true })).toBeVisible()
  await expect.element(note).toHaveTextContent('待复核数量')
  await note.getByRole('checkbox').click()
  // Only notes still in the booked state can be returned, and this one has been signed for.
  await choose('退回')
  await says('请选择状态为已预约的交货单!')
  // The page still shows 4. Agreeing to that must not count as agreeing to 5, so the first click
  // is refused and the status stays empty.
  holdAt(5)
  await note.getByRole('button', { name: '同意', exact: true }).click()
  await says('收货数量已改变，请核对后再确认')
  expect(held.confirmStatus).toBe('')
  // The reply to the consent gets lost on the way, yet the page must end up saying that it was
  // given, and the record must have it.
  loseAnswer('confirmQuantity')
  await note.getByRole('button', { name: '同意', exact: true }).click()
  await says(/已同意/)
  expect(held.confirmStatus).toBe(0)
  await goTo(new RegExp(`工厂已复核收货数量.*${numberOf(id)}`), 'inspector')
  await shows('pages/order/receivingInspection/sureReceipt/index')
  await expect.element(cardOf(numberOf(id))).toBeVisible()

  receiveGoods(
    lines.map((line) => {
      // The held line is received at 5 and the other two at 6, which makes the 17 checked below.
      const qualifiedQuantity = line === held ? 5 : 6
      return { ...at(line), number: qualifiedQuantity, qualifiedQuantity, inferiorQuantity: '', reworkQuantity: '' }
    }),
    acting(inspector),
  )
  // Open again, because the list is now entered directly and not from a to-do.
  order.deliveryFinished = false
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await cardOf(shirts).getByRole('button', { name: '交货明细' }).click()
  // `note` is a locator and is looked up anew, so it also works after the app was opened again.
  await expect.element(note).toHaveTextContent('已确认收货')
  await expect.element(note).toHaveTextContent('收货数量 17')
})

test('a half-filled booking comes back with what is still to come, and with what was typed', async () => {
  const { id } = orders.find(({ batchNum }) => batchNum === jackets)!
  const openForm = () => openApp('pages/orderSubPackage/delivery/booked', { id, categoryNum: '' }, 'factory')
  await openForm()
  await chooseTomorrow('11:00-12:00')
  await page.getByRole('radio', { name: '正常交货' }).click()
  // The first SKU gets a typed count; the second is left as the form filled it in.
  const [{ skuId: typed }, sku] = await getSku({ productionOrder: id })
  const left = openQuantity(sku, 0)
  await expect.element(countOf(sku.skuId)).toHaveValue(String(left))
  await countOf(typed).fill('1')

  const line = { skuId: sku.skuId, quantity: 2, qualifiedQuantity: 2, inferiorQuantity: 0, productionOrderId: id }
  // Books 2 of the untouched SKU past the open form. On reopening, its count must follow the
  // server down by 2, while the typed 1 stays.
  await addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
  await openForm()
  await expect.element(countOf(sku.skuId)).toHaveValue(String(left - 2))
  await expect.element(countOf(typed)).toHaveValue('1')
  // The 1 was typed for a normal delivery and must not carry over to one of defects.
  await page.getByRole('radio', { name: '次品交货' }).click()
  await expect.element(countOf(typed)).not.toHaveValue('1')
  // Otherwise the kept draft could turn up in a later test.
  forgetDrafts()
})

test('two orders are booked in one pack, never more than is left, and taken back', async () => {
  await openApp('pages/orderSubPackage/delivery/packDelivery', {}, 'factory')
  const productionOrder = orders.find(({ batchNum }) => batchNum === jackets)!.id
  const [jacket] = await getSku({ productionOrder })
  const left = openQuantity(jacket, 0)
  await chooseTomorrow('10:00-11:00')
  await press('添加正常交货')
  await expect.element(cardOf(jackets)).toBeVisible()
  await choose('确定选择')
  await says('请选择数据')
  // One more than is left. The selection accepts it; the refusal comes when the pack is submitted.
  await countOf(25).fill(String(left + 1))
  await countOf(9).fill('2')
  await choose('确定选择')
  await shows('pages/orderSubPackage/delivery/packDelivery')
  await choose('确定交货')
  await says(`${jacket.code}最多还能交${left}件`)
  await countOf(25).fill('3')
  await choose('确定交货')
  await says('打包交货成功')
  // Newest first, so the jackets, which were booked first, are in second place.
  const [second, first] = booked()
  expect(first.packBatchId).toBe(second.packBatchId)
  expect(linesOf(first.id)[0]).toMatchObject({ skuId: 25, qualified: 3 })

  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await page.getByRole('tab', { name: '交货记录' }).click()
  const record = cardOf(numberOf(first.id))
  await record.getByRole('button', { name: '退回' }).click()
  await press('确认')
  await expect.element(record).toHaveTextContent('已退回')
  // Sending one note back marks its own record as returned.
  expect(first.returned).toBe(true)
})
