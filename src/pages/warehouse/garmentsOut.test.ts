/*
 * Drives the garment checkout desk in a browser as the keeper and compares what the screen says
 * with the backend's own orders and stock, which are imported and read directly. An order passes
 * through fixed stages: it is created, its lines are filled in and saved, it is audited from the
 * list, and then its goods are issued. Both tests share the helpers for opening the newest order
 * and for auditing it, so each order under test has to be the first in the backend's list.
 */
import { expect, test } from 'vitest'
import { sumBy } from '@/domain/arithmetic'
import { outLines, outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, front, loseNetwork, openApp, press, says, shows } from '../../../tests/app'

const desk = 'pages/warehouse/productCheckout'

/** The newest order, as its card shows it. */
const newest = () => cardOf(outOrders.all()[0].num)

/**
 * Waiting for the detail page keeps the steps that follow from acting on the list that is still
 * showing.
 */
async function open() {
  await newest().getByRole('heading').click()
  await shows('pages/warehouse/productOutDetail/reject')
}

/** What has been filled in is audited before it leaves. */
async function auditAndOpen() {
  // The audit button sits on the card in the list, so the desk is opened anew before the order is
  // audited and opened again.
  await openApp(desk, {}, 'keeper')
  await newest().getByRole('button', { name: '审核生效' }).click()
  await says('审核成功')
  await open()
}

/** The main button of the bar. */
const nextStep = (action: string) =>
  expect.element(front.getByRole('toolbar').getByRole('button').first()).toHaveTextContent(action)

test('garments are sold from the places that the keeper names, and come back when that is revoked', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('线下销售')
  await says('添加成功')
  const [order] = outOrders.all()
  expect(order).toMatchObject({ type: 10, status: 0 })
  // An order without lines can not be audited; the refusal leaves it in the list, where it is
  // opened next.
  await newest().getByRole('button', { name: '审核生效' }).click()
  await says('请先填写出库明细，再审核')
  await open()

  await nextStep('编辑出库明细')
  await choose('编辑出库明细')
  await front.getByPlaceholder('请输入款式编号').fill('JY2044')
  const goods = front.getByRole('article').filter({ hasText: 'JY2044-Q卡其M' })
  await goods.getByLabelText('出库数量').fill('900')
  await press('确定选择')
  await says('出库数不能大于可用库存')
  await goods.getByLabelText('出库数量').fill('2')
  await press('确定选择')
  // A locator looks its card up at each use, so this one still works after auditAndOpen has loaded
  // the app again.
  const line = cardOf('JY2044-Q卡其M').last()
  await nextStep('选择出库仓库')
  await choose('选择出库仓库')
  const place = front.getByRole('article').filter({ hasText: 'C-01-01' })
  await place.getByLabelText('数量', { exact: true }).fill('900')
  await press('确认')
  await says('所选数量不能大于库存数量')
  const taken = place.getByLabelText('数量', { exact: true })
  await taken.fill('3')
  // The network goes just before the save. The dialog has to stay open with its 3, so that the
  // same button can send it again once the network is back.
  const comeBack = loseNetwork('outProductSave')
  await press('确认')
  await says(/没有收到服务器的回应/)
  comeBack()
  await expect.element(taken).toHaveValue('3')
  await press('确认')
  await says('保存成功')
  await auditAndOpen()
  await nextStep('确认出库')

  // Sums the stock over all places. It is first read after the audit, so the difference of 3 comes
  // from the issue alone. The 3 chosen at the place counts here, not the 2 first asked for.
  const there = () => sumBy(lying({ goodsStockId: stockItemOf(0, 10).id }), 'quantity')
  const before = there()
  // This one tick serves both the refused revocation and the issue after it. The issued line is
  // ticked anew before it is revoked.
  await line.getByRole('checkbox').click()
  await choose('撤销出库')
  await says('请选择已出库的数据')
  await choose('确认出库')
  await says('出库成功')
  await expect.element(line).toHaveTextContent('已出库')
  expect(there()).toBe(before - 3)
  await line.getByRole('checkbox').click()
  await choose('撤销出库')
  await says('已撤销')
  expect(there()).toBe(before)

  await choose('编辑出库明细')
  await front.getByPlaceholder('请输入款式编号').fill('JY2044')
  await front.getByLabelText('出库数量').first().fill('1')
  await press('确定选择')
  // The line just added has serial number 2 and no place saved for it yet, so it can not be
  // issued.
  await cardOf(/^2\. /).last().getByRole('checkbox').click()
  await choose('确认出库')
  await says('请先保存序号2数据')
})

test('bought garments go back to their supplier once their number is saved', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('采购退货')
  await front.getByRole('article').filter({ hasText: 'CG1010' }).click()
  await press('确认')
  await says('请选择数据')
  await front.getByRole('article').first().getByRole('checkbox').click()
  await press('确认')
  await says('新增成功')
  await open()

  const line = cardOf('采购入库数').last()
  await line.getByLabelText('退货数').fill('2')
  await choose('保存')
  await says('保存成功')
  await auditAndOpen()
  // A typed 3 that differs from the saved 2 blocks the issue. Typing 2 again is enough to lift the
  // block, without another save.
  await line.getByLabelText('退货数').fill('3')
  await line.getByRole('checkbox').click()
  await choose('确认出库')
  await says('请先保存数据')
  await line.getByLabelText('退货数').fill('2')
  await choose('确认出库')
  await says('出库成功')
  await expect.element(line).toHaveTextContent('已出库')
  // The line issued last comes first in the backend's list. It carries one booking for its 2
  // pieces.
  const [{ bookingIds, quantity }] = outLines.all()
  expect([bookingIds.length, quantity]).toEqual([1, 2])
})
