/*
 * Works through the desk where materials leave the warehouse: replacements for a factory, returns
 * to a supplier, supplies for an order and requisitions by colleagues. Some orders are made on the
 * page, others are sent straight through the API or written into the backend, after which the page
 * has to be opened to show them. On each order a line gets its strips or places first, is then
 * ticked and issued, and can be revoked afterwards. The tests compare stock before and after, also
 * where an answer is lost or a colleague writes at the same time.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { addOutOrderAdd } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { materialCode, positionCode } from '@/domain/codes/warehouseLabels'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { extraFees } from '../../../backend/production/orders/extraFees'
import { orders } from '../../../backend/production/orders/orders'
import { addOutLine, isIssued, linesOf, outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { purchaseOrders, purchaseRecords } from '../../../backend/warehouse/purchases/purchases'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { book, bookings, lying, moved, portion, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, front, loseAnswer, openApp, press, reply, says, scanNext, shows } from '../../../tests/app'

const { keeper } = memberIds

const desk = 'pages/warehouse/majorsout'

/**
 * Relies on the backend listing the newest order first, and on the desk being open, as the card is
 * clicked there.
 */
async function openNewest() {
  await cardOf(outOrders.all()[0].num).getByRole('heading').click()
  await shows('pages/warehouse/materialOutDetail')
}
const lineOf = (name: string) => cardOf(name).last()
/**
 * A click toggles: ticking a line that is still ticked would take it out of the choice.
 */
const tick = (name: string) => lineOf(name).getByRole('checkbox').click()

test('a factory gets pieces of strips from two places and pays for them, though an answer got lost; all can be taken back', async () => {
  await openApp(desk, {}, 'keeper')
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1003')!
  const line = { refId: 5, goodsId: 2, quantity: 30, memo: '裁坏' }
  // The production order that belongs to the purchase order is needed twice: its batch number goes
  // into the request, and the fee is later expected on its id.
  const [{ batchNum, id: orderId }] = orders.inOrder((order) => order.purchaseOrderId === purchaseOrderId)
  await addOutOrderAdd({ purchaseOrderId, batchNum, type: 12, detailJsonStr: JSON.stringify([line]) })
  // The order was added past the page, so the desk is loaded again to list it.
  await openApp(desk, {}, 'keeper')
  await openNewest()
  await tick('XW1086')
  await choose('确认出库')
  await says('序号为1：请选择出库条数')

  const lots = [strips.get(6), strips.get(8)]
  // Only one answer is lost while two strips are set. The count of 2 below shows that the repeated
  // request did not add a strip twice.
  loseAnswer('majorsStripRef')
  for (const { num } of lots) {
    await lineOf('XW1086').getByRole('button', { name: '补发条数' }).click()
    // The 30 pieces asked for are cut from two strips, 15 from each.
    await front.getByRole('article').filter({ hasText: num }).getByLabelText('裁剪数量').fill('15')
    await press('确认')
    await says('设置成功')
  }
  await expect.element(lineOf('XW1086')).toHaveTextContent(/补发条数 ?2/)

  // Gives one sum for each strip, so that a quantity taken from the wrong strip is noticed even
  // where the total is right.
  const there = () => lots.map(({ id }) => sumBy(lying({ stripId: id }), 'quantity'))
  const before = there()
  const fees = extraFees.all().length
  // Issuing books stock and charges a fee. With the answer lost, each strip must still lose 15
  // just once, and exactly one fee may be added.
  loseAnswer('returnGoodsReturnConfirm')
  await choose('确认出库')
  await says('出库成功')
  await shows(desk)
  expect(there()).toEqual(before.map((quantity) => quantity - 15))
  expect([bookings.all()[0].type, extraFees.all().length]).toEqual([34, fees + 1])
  expect(extraFees.all()[0].orderId).toBe(orderId)

  const { num } = outOrders.all()[0]
  // The filter for orders not yet issued must no longer show this one; the filter for issued
  // orders finds it again.
  await press('未出库')
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  await press('已出库')
  await openNewest()
  await tick('XW1086')
  await choose('撤销出库')
  await reply('是否撤销出库')
  await says('撤销成功')
  expect(there()).toEqual(before)
})

test('what was put out is taken back once, though the answer got lost; what has not left can not be', async () => {
  await openApp(desk, {}, 'keeper')
  const open = () => cardOf('CK000002').getByRole('heading').click()
  await open()
  // The refused revocation leaves the tick in place, and the issue uses it. After issuing, the
  // page is back at the desk, so the order is opened again.
  await tick('XW1086')
  await choose('撤销出库')
  await says('请选择已出库的数据')
  await choose('确认出库')
  await says('出库成功')
  await open()
  await tick('XW1086')
  // The first request does its work although no answer arrives. The page must end in success, not
  // in a refusal because nothing is left to revoke.
  loseAnswer('outOrderRevoke')
  await choose('撤销出库')
  await reply('是否撤销出库')
  await says('撤销成功')
  const { id } = outOrders.find(({ num }) => num === 'CK000002')!
  expect(linesOf(id).filter(isIssued)).toEqual([])
})

test('where the factory can not be charged the trims have left all the same, and only the fee is repeated', async () => {
  await openApp(desk, {}, 'keeper')
  // This purchase order has not been given out to a factory, so the trims can be booked out but no
  // fee can be charged.
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1008')!
  const line = { refId: 9, goodsId: 6, quantity: 2, memo: '遗失' }
  await addOutOrderAdd({ purchaseOrderId, type: 12, detailJsonStr: JSON.stringify([line]) })
  await openApp(desk, {}, 'keeper')
  await openNewest()
  await lineOf('LW4410').getByRole('button', { name: '补发数量' }).click()
  await front.getByLabelText('数量', { exact: true }).fill('2')
  await press('确认')
  await says('保存成功')
  await tick('LW4410')
  await choose('确认出库')
  // Stock and fee are separate steps here, and the stock stays booked when the fee fails. The
  // button for issuing has to disappear, since a second issue would take the trims again; what
  // remains is a button for the fee alone.
  await says('物料已出库，补发费用可能没有登记，请勾选后登记补发费用（不会重复登记）')
  await expect.element(lineOf('LW4410')).toHaveTextContent('已出库')
  await expect.element(front.getByRole('toolbar')).not.toHaveTextContent('确认出库')
  // Repeating the fee alone brings up the actual reason for the refusal.
  await choose('登记补发费用')
  await says('该采购单还没有外发')
})

test('linen that was bought in yards goes back to its supplier by strips', async () => {
  await openApp(desk, {}, 'keeper')
  const { id: purchaseRecordId } = purchaseRecords.find(({ detailId }) => detailId === 3)!
  const strip = strips.find((each) => each.purchaseRecordId === purchaseRecordId)!
  // The strip holds 50 yards, and 50 × 0.9144 = 45.72 metres, the unit in which stock is kept.
  const lot = { goodsStockId: stockItemOf(2, 3).id, depotDetailId: 0, stripId: strip.id, quantity: 45.72 }
  // The receipt is booked straight into the backend, so that there is linen in incoming stock to
  // give back.
  book(0, [lot], acting(keeper), { purchaseRecordId })

  await choose('采购退货')
  await front.getByRole('article').filter({ hasText: 'CG1002' }).click()
  const linen = front.getByRole('article').filter({ hasText: 'YM2207' })
  await expect.element(linen).toHaveTextContent('采购单位码')
  await linen.getByLabelText('退货数').fill('-50')
  await press('确认')
  await says('退货数不能小于0')
  // The return is typed in the unit of purchase, so these are 50 yards and not metres.
  await linen.getByLabelText('退货数').fill('50')
  await press('确认')
  await says('新增成功')

  await openNewest()
  await lineOf('YM2207').getByRole('button', { name: '出库条数' }).click()
  // The whole strip is chosen, so no length to cut is entered.
  await front.getByRole('article').filter({ hasText: strip.num }).getByRole('checkbox').click()
  await press('确认')
  await says('设置成功')
  await tick('YM2207')
  await choose('保存')
  await says('保存成功')
  // Saving led back to the desk, so the order is opened again and its line ticked anew.
  await openNewest()
  await tick('YM2207')
  await choose('确认出库')
  await says('出库成功')
  expect(lying({ stripId: strip.id })).toEqual([])
  // The purchase record counts the return in yards, 50, while the stock has lost 45.72 metres. The
  // revocation below has to undo both figures.
  expect(purchaseRecords.get(purchaseRecordId).backNumber).toBe(50)

  await openNewest()
  await tick('YM2207')
  await choose('撤销出库')
  await reply('是否撤销出库')
  await says('撤销成功')
  expect(sumBy(lying({ stripId: strip.id }), 'quantity')).toBe(45.72)
  expect(purchaseRecords.get(purchaseRecordId).backNumber).toBe(0)
})

test('buttons go back from the position that the keeper has looked into', async () => {
  await openApp(desk, {}, 'keeper')
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === 'CG1002')!
  const lots = portion(lying({ goodsStockId: stockItemOf(2, 5).id, depotDetailId: 0 }), 50)
  // Moves 50 buttons from incoming stock to position 1 beforehand, which gives the ledger a
  // movement to show and the order a place to draw on.
  book(14, moved(lots, 1), acting(keeper), { orderId: 'CG1002' })
  const line = { refId: 4, goodsId: 5, addQuantity: 40 }
  await addOutOrderAdd({ purchaseOrderId, type: 1, detailJsonStr: JSON.stringify([line]) })
  await openApp(desk, {}, 'keeper')
  await openNewest()
  await lineOf('NK1120').getByRole('button', { name: '出库数' }).click()
  const place = front.getByRole('article').filter({ hasText: 'M-01-01' })
  // Looking into the ledger opens a second layer over the choice of places. Once it is closed, the
  // choice must still be there to fill in.
  await place.getByRole('button', { name: '可用数量' }).click()
  await expect.element(front.getByRole('article')).toHaveTextContent(/上架.*\+50/)
  await press('X')
  await place.getByLabelText('数量', { exact: true }).fill('40')
  await press('确认')
  await says('保存成功')
  await tick('NK1120')
  await choose('确认出库')
  await says('出库成功')
  // Of the 50 put there, 40 have left.
  expect(sumBy(lying({ goodsStockId: stockItemOf(2, 5).id, depotDetailId: 1 }), 'quantity')).toBe(10)
})

test('a colleague gets buttons and a piece of fabric; what was typed stays until it is saved', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('领用')
  await says('添加成功')
  await openNewest()
  // Adds a new line, picks its material and types the quantity. None of this is saved yet.
  const add = async (name: string, quantity: string) => {
    await choose('添加物料')
    await lineOf('新明细').getByRole('combobox', { name: '品名/编码' }).click()
    await page.getByPlaceholder('输入品名/编码').fill(name)
    // Names match by a part of the text, so the bracket after the code keeps out a longer code
    // that begins alike.
    await page.getByRole('option', { name: `${name}（` }).click()
    await lineOf(name).getByLabelText('领用数量').fill(quantity)
  }
  await add('NK1120', '10')
  await tick('NK1120')
  await choose('确认出库')
  // A typed quantity alone is not enough to issue; the line is saved when its place is confirmed
  // below.
  await says('序号为1：请先保存数据')
  await lineOf('NK1120').getByRole('button', { name: '出库数量' }).click()
  await front.getByLabelText('数量', { exact: true }).fill('10')
  await press('确认')
  await says('保存成功')

  await add('XW1086', '5')
  await lineOf('XW1086').getByRole('button', { name: '出库条数' }).click()
  await front
    .getByRole('article')
    .filter({ hasText: strips.get(7).num })
    .getByLabelText('裁剪数量')
    .fill('5')
  const { id: outOrderId } = outOrders.all()[0]
  // Written while the dialog for the strips is open, and for the same material. Saving must not
  // take this line for the keeper's own.
  addOutLine(outOrderId, { depotType: 2, refId: 2, kind: 0 }, { asked: 3 }) // another keeper's
  await press('确认')
  await says('设置成功')
  const fabrics = linesOf(outOrderId).filter(({ refId }) => refId === 2)
  // The strip went to the keeper's own line of 5, and the colleague's line of 3 got none.
  expect(fabrics.map((line) => [line.asked, line.strips.length])).toEqual([
    [3, 0],
    [5, 1],
  ])

  const there = () =>
    [lying({ goodsStockId: stockItemOf(2, 5).id }), lying({ stripId: 7 })].map((lots) => sumBy(lots, 'quantity'))
  const [buttons, fabric] = there()
  // The buttons are still ticked from before, so ticking the fabric is enough to issue both lines.
  // A second click on the buttons would leave them out.
  await expect.element(lineOf('NK1120').getByRole('checkbox')).toBeChecked()
  await expect.element(lineOf('XW1086')).toHaveTextContent(/出库数量 ?5/)
  await tick('XW1086')
  await choose('确认出库')
  await says('出库成功')
  expect(there()).toEqual([buttons - 10, fabric - 5])

  await openNewest()
  await tick('XW1086')
  await choose('撤销出库')
  // The question names the material and quantity to be taken back. The s flag lets the pattern run
  // across line breaks.
  await reply(/是否撤销出库.*XW1086.*5米/s)
  await says('撤销成功')
  // Only the ticked line is revoked: the 5 metres are back and the 10 buttons stay out.
  expect(there()).toEqual([buttons - 10, fabric])
})

test('two keepers write on one requisition: whoever would overwrite the other sees that first', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('领用')
  await says('添加成功')
  // The line has to exist before the order is opened, as the page works from what it reads at that
  // moment.
  addOutLine(outOrders.all()[0].id, { depotType: 2, refId: 5, kind: 0 }, { asked: 10 })
  await openNewest()
  const wanted = lineOf('NK1120').getByLabelText('领用数量')
  await wanted.fill('12')
  const [stored] = linesOf(outOrders.all()[0].id)
  // The stored 10 becomes 20 after the page has read it, so saving the typed 12 would overwrite a
  // value that the keeper never saw.
  stored.asked = 20
  await tick('NK1120')
  await choose('保存明细')
  // Choosing the colleague's version gives up the 12 and shows 20. The page now knows the current
  // value, so the 15 typed next is saved without a question.
  await reply(/同事刚才也修改过/, '看同事改的')
  await expect.element(wanted).toHaveValue('20')

  await wanted.fill('15')
  await choose('保存明细')
  await says('保存成功')
  expect(stored.asked).toBe(15)

  await openNewest()
  // With everything saved, a material's label leads from the open order straight back to the desk.
  await scanNext(materialCode(1))
  await shows(desk)
})

test("a material's label narrows the list, also from an open order; another label does not", async () => {
  await openApp(desk, {}, 'keeper')
  const order = (num: string) => cardOf(num)
  await order('CK000002').getByRole('heading').click()
  await shows('pages/warehouse/materialOutDetail')
  // A position's label is refused and the order stays open.
  await scanNext(positionCode({ depotDetailId: 1, position: 'M-01-01' }))
  await says('请扫描物料二维码')
  await scanNext(materialCode(4))
  await shows(desk)
  await says('已列出扫描物料的出库单')
  await expect.element(order('CK000001')).toBeVisible()
  // A further scan replaces the former filter: material 4 lists CK000001, material 1 hides it and
  // lists CK000002.
  await scanNext(materialCode(1))
  await expect.element(order('CK000001')).not.toBeInTheDocument()
  await expect.element(order('CK000002')).toBeVisible()
})
