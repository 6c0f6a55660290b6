/*
 * Plays two keepers at work on the same goods: one taps through the app, the other is played by
 * changing the backend's records while the page is open. As the page is not told of such a change,
 * it still shows the older state when the keeper confirms. The tests then expect that changes
 * elsewhere are kept, that a clash is shown or asked about before anything is booked, and that the
 * records end with what the keeper has seen. The order of steps matters: each change has to fall
 * between what was shown and what is confirmed.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { addOutOrderAdd } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { tagCode } from '@/domain/codes/garmentCodes'
import { positionCode } from '@/domain/codes/warehouseLabels'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { stockIn } from '../../../backend/deliveries/inspection/stockIn'
import { stockInLines, stockedOfShare } from '../../../backend/deliveries/inspection/submitting'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { feiSteps } from '../../../backend/production/pieceWork/feiSteps'
import { skus } from '../../../backend/styles/styles'
import { addOutLine, addOutOrder, linesOf, outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { purchaseOrders } from '../../../backend/warehouse/purchases/purchases'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { positions } from '../../../backend/warehouse/positions'
import {
  book,
  bookings,
  goods,
  lying,
  moved,
  portion,
  remaining,
  stockItemOf,
} from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, front, openApp, press, reply, says, scanNext, shows, tab } from '../../../tests/app'

const { keeper } = memberIds

const desk = 'pages/warehouse/majorsout'

test('two keepers cut pieces for one line: what one has cut stays, and where both did, the other looks at it first', async () => {
  await openApp(desk, {}, 'keeper')
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1003')!
  const sent = { refId: 5, goodsId: 2, quantity: 30, memo: '裁坏' }
  await addOutOrderAdd({ purchaseOrderId, type: 13, detailJsonStr: JSON.stringify([sent]) })
  // The order just added is taken as the first of all, which relies on the newest record standing
  // first.
  const [{ id, num }] = outOrders.all()
  const [line] = linesOf(id)
  line.strips = [{ id: 6, cutNum: 15 }]

  await openApp(desk, {}, 'keeper')
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/materialOutDetail')
  const openStrips = () => front.getByRole('button', { name: '补发条数' }).click()
  const cut = (stripId: number) =>
    front
      .getByRole('article')
      .filter({ hasText: strips.get(stripId).num })
      .getByLabelText('裁剪数量')
  await openStrips()
  await expect.element(cut(6)).toHaveValue('15')
  // The dialog still shows 15 for strip 6 while the record now says 10. The keeper types only for
  // strip 8, so saving must add his 12 and leave the 10 alone instead of writing the old 15 back.
  line.strips = [{ id: 6, cutNum: 10 }]
  await cut(8).fill('12')
  await press('确认')
  await says('设置成功')
  // Sorted because the order of the strips does not matter. Without a comparer the pairs are
  // compared as text, which is enough for ids of one digit.
  const pieces = () => line.strips.map((strip) => [strip.id, strip.cutNum]).sort()
  expect(pieces()).toEqual([
    [6, 10],
    [8, 12],
  ])

  await openStrips()
  await expect.element(cut(6)).toHaveValue('10')
  // Now both change strip 6, from 10 to 7 and to 9, so the keeper is asked. The new list also
  // lacks strip 8, hence its field is empty once he takes the colleague's state. His 8 then
  // answers the 7 he has seen and is saved without a question.
  line.strips = [{ id: 6, cutNum: 7 }]
  await cut(6).fill('9')
  await press('确认')
  await reply(/同事刚才也修改过/, '看同事改的')
  await expect.element(cut(6)).toHaveValue('7')
  await expect.element(cut(8)).toHaveValue('')
  await cut(6).fill('8')
  await press('确认')
  await says('设置成功')
  expect(pieces()).toEqual([[6, 8]])

  line.strips = [{ id: 6, cutNum: 0 }] // as if nothing told what is cut off it
  await openStrips()
  // A cut of 0 is shown as an empty field. Strip 6 must stay on the line all the same when only
  // strip 8 is filled in.
  await expect.element(cut(6)).toHaveValue('')
  await cut(8).fill('12')
  await press('确认')
  await says('设置成功')
  expect(line.strips.map(({ id: stripId }) => stripId)).toEqual([6, 8])
})

test('packaging leaves from the places that a colleague has chosen meanwhile, once the keeper has seen them', async () => {
  await openApp('pages/warehouse/materielCheckout', {}, 'keeper')
  const { id } = outOrders.find(({ num }) => num === 'CK000003')!
  const [line] = linesOf(id)
  await cardOf('CK000003').getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  const bags = cardOf('自封袋30*40').last()
  await bags.getByRole('checkbox').click()

  const changed = '同事刚才修改过明细，请核对后再确认出库'
  // Each change of the picks costs one refused try: the first shows the 100, the second follows
  // the change to 90. Only the third finds the picks as they were last shown, and it books -90.
  line.picks = [{ depotDetailId: 0, quantity: 100 }]
  await choose('确认出库')
  await says(changed)
  await expect.element(bags).toHaveTextContent('500(100)')
  line.picks = [{ depotDetailId: 0, quantity: 90 }]
  await choose('确认出库')
  await says(changed)
  await choose('确认出库')
  await says('出库成功')
  expect(sumBy(bookings.all()[0].changes, 'quantity')).toBe(-90)
})

test('garments leave once a colleague has audited the open order, and wait when he has taken that back', async () => {
  await openApp('pages/warehouse/productCheckout', {}, 'keeper')
  const order = addOutOrder(outTypes.sale, {}, acting(keeper))
  const picks = [{ depotDetailId: 5, quantity: 1 }]
  addOutLine(order.id, { depotType: 0, refId: 10, kind: 0 }, { quantity: 1, picks })
  // Opened once more now that the order exists, so that its card is in the list.
  await openApp('pages/warehouse/productCheckout', {}, 'keeper')
  await cardOf(order.num).getByRole('heading').click()
  await shows('pages/warehouse/productOutDetail/reject')
  const waits = front.getByText('明细填好并审核后，才能出库')
  await expect.element(waits).toBeVisible()

  // The audit is set in the record only. Even a try with nothing ticked must bring the page up to
  // date, so the notice goes although nothing leaves.
  order.status = auditStatuses.audited
  await choose('确认出库')
  await says('请勾选数据')
  await expect.element(waits).not.toBeInTheDocument()
  // The reverse case: the page takes the order for audited, the record no longer does. The try is
  // refused and the notice returns. The tick outlasts this, as the last try succeeds without
  // ticking again.
  order.status = auditStatuses.toAudit
  await front.getByRole('checkbox').click()
  await choose('确认出库')
  await says('请先审核出库单')
  await expect.element(waits).toBeVisible()
  order.status = auditStatuses.audited
  await choose('确认出库')
  await says('出库成功')
})

test('what a colleague changes while the keeper is asked whose figure holds stays, too', async () => {
  await openApp('pages/warehouse/materielCheckout', {}, 'keeper')
  await choose('领用')
  await says('添加成功')
  const { id, num } = outOrders.all()[0]
  const [bags, tags] = [1, 2].map((refId) => addOutLine(id, { depotType: 4, refId, kind: 0 }, { asked: 5 }))
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  await cardOf('自封袋30*40').last().getByLabelText('领用数量').fill('12')
  // The first clash: the keeper typed 12 over 5 while the colleague made it 20, so saving has to
  // ask.
  bags.asked = 20
  await choose('保存明细')
  await says(/同事刚才也修改过/)
  // This change falls while the question is open. The keeper's answer may settle only the figure
  // he typed: writing the whole list as it was read would turn this 6 back into 5.
  tags.asked = 6
  await press('以我的为准')
  await says('保存成功')
  expect([bags.asked, tags.asked]).toEqual([12, 6])
})

test('a position that is emptied loses what a colleague has put there meanwhile, too, once the keeper has seen that', async () => {
  const { id: goodsStockId } = stockItemOf(4, 1)
  // Uses `lot` before its declaration on the next line, which works because the function is first
  // called later.
  const onShelf = () => lying({ goodsStockId, depotDetailId: lot.depotDetailId })
  // Goods without a position have a depotDetailId of 0, which is falsy, so this finds a lot that
  // lies on a shelf.
  const lot = lying({ goodsStockId }).find(({ depotDetailId }) => depotDetailId)!
  await openApp('pages/warehouse/offShelf/materialOffShelf', {}, 'keeper')
  await tab('仓位商品全下')
  await scanNext(positionCode({ depotDetailId: lot.depotDetailId, position: 'B-01-01' }))
  await choose('确认下架')
  const there = sumBy(onShelf(), 'quantity')
  await says('是否确认下架')
  // Counted before the colleague adds 7, to know what the second question must name. If 10 lay
  // there, it has to contain 17, and only the confirmation of that empties the position.
  const waiting = portion(lying({ goodsStockId, depotDetailId: 0 }), 7)
  book(14, moved(waiting, lot.depotDetailId), acting(keeper), {})
  await press('确认')
  await says(new RegExp(String(there + 7)))
  await press('确认')
  await says('操作成功')
  expect(onShelf()).toEqual([])
})

test('two keepers put away a part of the same goods: who comes second looks first, also when he is being asked already', async () => {
  // A lot from a booking of type 1 that has no position yet.
  const lot = remaining(({ type }) => type === 1).find(({ depotDetailId }) => !depotDetailId)!
  const { goodsStockId } = lot
  const { id: skuId, code: lineGoodsNum } = skus.get(goods.get(goodsStockId).refId)
  // The tag must carry the flowId of the booking that brought the lot, so it is looked up by way
  // of the receipt.
  const { flowId } = bookings.get(lot.receiptId)
  const { id: depotDetailId, position } = positions.find((each) => each.position === 'C-01-02')!
  const colleagueStores = () => book(2, moved(portion([lot], 1), depotDetailId), acting(keeper), {})
  await openApp('pages/warehouse/shelves', {}, 'keeper')
  await scanNext(tagCode({ stickerType: 1, flowId, skuId, lineGoodsNum }))
  await scanNext(positionCode({ depotDetailId, position }))
  await page.getByLabelText('数量', { exact: true }).fill('1')
  colleagueStores()
  await choose('确认上架')
  await says('数量刚才有变化，请核对后重试')
  await choose('确认上架')
  await says('是否确认上架')
  // The first change came before the keeper was asked, this one comes while he is being asked. A
  // check made only before the question would miss it.
  colleagueStores()
  await press('确认')
  await says('数量刚才有变化，请核对后重试')
  // Counted after both of the colleague's bookings and both refusals, so the one booking added
  // from here on is the keeper's own.
  const before = bookings.all().length
  await choose('确认上架')
  await press('确认')
  await says('上架成功')
  expect(bookings.all().length).toBe(before + 1)
})

// The colleague picks 3 and the keeper 2. The answer decides which of the two stands, on the card
// and in the record alike.
test.each([
  ['看同事改的', 3],
  ['以我的为准', 2],
])('two keepers choose places for garments that are sold: %s', async (answer, quantity) => {
  await openApp('pages/warehouse/productCheckout', {}, 'keeper')
  await choose('线下销售')
  await says('添加成功')
  const { id, num } = outOrders.all()[0]
  const line = addOutLine(id, { depotType: 0, refId: 10, kind: 0 })
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/productOutDetail/reject')
  const garments = cardOf('JY2044-Q卡其M').last()
  await garments.getByRole('button', { name: '出库数' }).click()
  await front.getByRole('article').filter({ hasText: 'C-01-01' }).getByLabelText('数量', { exact: true }).fill('2')
  // The first lot with a position has to be the one at C-01-01, since the question names that
  // place for both keepers.
  const { depotDetailId } = lying({ goodsStockId: stockItemOf(0, 10).id }).find((lot) => lot.depotDetailId)!
  // Quantity and picks are set together, so that the line's 3 agrees with the sum of its picks.
  Object.assign(line, { quantity: 3, picks: [{ depotDetailId, quantity: 3 }] })
  await press('确认')
  await says('同事 C-01-01 3，您 C-01-01 2')
  await press(answer)
  await expect.element(garments).toHaveTextContent(`出库数 ${quantity}选`)
  expect(line.picks).toMatchObject([{ quantity }])
})

test('submitted pieces that a colleague has just booked are not booked once more', async () => {
  const line = stockInLines.find(
    ({ feiStepId, submitNumber }) => submitNumber > stockedOfShare(feiSteps.get(feiStepId)),
  )!
  const share = feiSteps.get(line.feiStepId)
  const open = line.submitNumber - stockedOfShare(share)
  await openApp('pages/warehouse/productionComponents/orderModel', {}, 'keeper')
  const card = cardOf(skus.get(share.refId).code)
  await expect.element(card.getByRole('spinbutton')).toHaveValue(String(open))
  // One of the open pieces is booked while the field still shows them all. With 5 open, confirming
  // would put 5 on top of that 1. It is refused instead, the field falls to 4, and only the
  // colleague's piece is in stock.
  stockIn([{ id: line.id, addNumber: 1 }], acting(keeper))
  await card.getByRole('button', { name: '确认入库' }).click()
  await says('数量刚才有变化，请核对后重试')
  await expect.element(card.getByRole('spinbutton')).toHaveValue(String(open - 1))
  expect(stockedOfShare(share)).toBe(line.submitNumber - open + 1)
})
