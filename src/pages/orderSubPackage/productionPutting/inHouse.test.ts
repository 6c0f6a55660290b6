/*
 * Plays the putting-out of a purchase order from the desk through the form to the records of the
 * backend. Before each test an order is added under `num`, and the tests find it by that number on
 * the desk and in the records. Several tests change records while the form is open, as somebody
 * else might, and check what the form says when it is sent. The style's steps and rates are shared
 * by all tests here, so whoever changes them puts them back.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { forgetDrafts } from '@/components/forms/keptDrafts'
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { origins } from '@/domain/warehouse/purchases/purchaseOrder'
import { toDos } from '../../../../backend/approvals/toDos'
import { orderLines } from '../../../../backend/production/orders/orderLines'
import { orders } from '../../../../backend/production/orders/orders'
import { orderSteps } from '../../../../backend/production/orders/orderSteps'
import { outBatches } from '../../../../backend/production/puttingOut/outBatches'
import { putOut } from '../../../../backend/production/puttingOut/puttingOut'
import { billLines } from '../../../../backend/styles/materials/billsOfMaterials'
import { ratesOf, styleSteps } from '../../../../backend/styles/steps/styleSteps'
import { skus } from '../../../../backend/styles/styles'
import { purchaseLines, purchaseOrders, purchaseSkus } from '../../../../backend/warehouse/purchases/purchases'
import { cardOf, choose, loseAnswer, openApp, pick, press, says, shows } from '../../../../tests/app'

const desk = 'pages/orderSubPackage/productionPutting/index'
const form = 'pages/orderSubPackage/productionPutting/outgoing/index'
const tick = (name: string) => page.getByRole('checkbox', { name }).click()

/**
 * The id of the style, then those of two factories: 1 is shown as 锦云生产车间, 2 as 远山制衣厂.
 */
const [jacket, workshop, outside] = [3, 1, 2]
const colours = ['深蓝', '浅蓝', '牛仔蓝']
const num = 'CG2001'

/** 600 jackets in 3 colours and 5 sizes, and fabric for half of them. */
beforeEach(() => {
  const { id } = purchaseOrders.add({ ...purchaseOrders.get(3), orderId: num })
  const fabric = billLines.find((line) => line.categoryId === jacket && line.part === '主面料')!
  const bought = purchaseLines.find((line) => line.purchaseOrderId === 3 && line.templateId === fabric.templateId)!
  for (const color of colours) {
    // The bill already has this fabric in one colour, so a line is copied only for the others.
    if (color !== fabric.supplierColor) billLines.add({ ...fabric, supplierColor: color })
    // Fabric for 100 jackets a colour, 300 in all, is what holds a first putting-out to half of
    // the order.
    purchaseLines.add({ ...bought, purchaseOrderId: id, color, count: 100, getType: origins.fromStock })
    // 40 pieces for each SKU: 3 colours in 5 sizes are 15 SKUs, which makes the 600.
    for (const sku of skus.all((each) => each.categoryId === jacket && each.color === color))
      purchaseSkus.add({ ...purchaseSkus.all()[0], purchaseOrderId: id, skuId: sku.id, quantity: 40 })
  }
})

async function openForm() {
  await openApp(desk, undefined, 'merchandiser')
  // A draft kept by an earlier test would fill the form, so drafts are dropped before it is
  // opened.
  forgetDrafts()
  await cardOf(num).getByRole('button', { name: '外发', exact: true }).click()
  await shows(form)
}

async function giveAllTo(factory: string) {
  await tick('全部工序')
  await press('分配给加工厂')
  await page.getByRole('combobox', { name: '加工厂' }).click()
  await page.getByRole('option', { name: factory }).click()
}

/**
 * Looks the order up by its number, since its id is given out anew in `beforeEach`.
 */
const ordersOf = (factoryId: number) => {
  const { id } = purchaseOrders.find(({ orderId }) => orderId === num)!
  return orders.all((order) => order.purchaseOrderId === id && order.factoryId === factoryId)
}

test('half of an order goes to a factory at its price, half to the own workshop with steps and wages', async () => {
  await openForm()
  await giveAllTo('远山制衣厂')
  await expect.element(page.getByLabelText('深蓝外发工价')).toHaveValue('17')
  await says('15个SKU，共 300 件')
  await expect
    .element(page.getByLabelText('通知内容'))
    .toHaveValue(`${num}，JY2058-Q款，已经外发，请及时对接加工厂（远山制衣厂）处理物料`)
  // The craft is ticked from the start, and without a quantity the form would ask about it before
  // sending.
  await page.getByLabelText('水洗外发数量').fill('300')
  // With the answer lost, the page still has to find out that the order is out, and go back to the
  // desk.
  loseAnswer('addBatchNew')
  await choose('确认外发并审核')
  await shows(desk)
  const [sewn] = ordersOf(outside)
  // All the fabric there is: 15 SKUs at 20 pieces each.
  expect(
    sumBy(
      orderLines.all(({ orderId }) => orderId === sewn.id),
      'quantity',
    ),
  ).toBe(300)
  expect(toDos.find(({ type, refId }) => type === 7 && refId === sewn.outBatchId)).toBeDefined()

  // 200 a colour is enough for all 600 jackets, and as 300 are out already, the other 300 can
  // follow.
  for (const line of purchaseLines.all(({ purchaseOrderId }) => purchaseOrderId === sewn.purchaseOrderId))
    line.count = 200
  await openApp(desk, { activeKey: '2' }, 'merchandiser')
  await cardOf(num).getByRole('button', { name: '外发', exact: true }).click()
  await giveAllTo('锦云生产车间')
  await expect.element(page.getByLabelText('深蓝外发工价')).toHaveValue('18')
  await pick('跟单员', /林晓梅/)
  await choose('确认外发')
  // 水洗 went out with the first half, so the form asks whether it is to go out again.
  await says(/工艺【水洗】已经外发过/)
  await press('确认')
  await shows(desk)
  const [own] = ordersOf(workshop)
  // The price of 18 shown in the form is kept as the wages of the order. The three production
  // types are those that the sheet below prints as 裁床、车间、尾部.
  expect(own).toMatchObject({ productionType: '0,1,2', wages: 18 })
  expect(orderSteps.all(({ orderId }) => orderId === own.id).length).toBeGreaterThan(3)

  await openApp('pages/orderSubPackage/printOrder/printOrder', { id: own.id, printerType: 1 }, 'merchandiser')
  await says(/（裁床、车间、尾部）-锦云生产车间/)
  // The second half of this colour, 100 pieces, is spread evenly over five sizes.
  await expect.element(page.getByRole('row', { name: /^牛仔蓝 20 20 20 20 20 100$/ })).toBeVisible()
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await says(num)
})

test('a form that comes back has the prices of today, but for those that were typed', async () => {
  await openForm()
  await tick('裁床')
  await press('分配给加工厂')
  await pick('加工厂', /宏达裁剪厂/)
  await expect.element(page.getByLabelText('浅蓝外发工价')).toHaveValue('3')
  await page.getByLabelText('浅蓝外发工价').fill('2.5')
  const rates = ratesOf(jacket)!
  const { bedWages } = rates
  // Changed while the form is left. 深蓝 was not typed and has to go from 3 to 4, while 浅蓝 keeps its
  // typed 2.5.
  rates.bedWages = 4
  // There is no `forgetDrafts` this time: the draft is what brings the form back.
  await openApp(desk, undefined, 'merchandiser')
  await cardOf(num).getByRole('button', { name: '外发', exact: true }).click()
  await expect.element(page.getByLabelText('深蓝外发工价')).toHaveValue('4')
  await expect.element(page.getByLabelText('浅蓝外发工价')).toHaveValue('2.5')
  // Another test expects the old rate of 3.
  rates.bedWages = bedWages
})

test('cutting comes first, and a factory that cuts itself makes the others wait', async () => {
  await openForm()
  // Refused because cutting is not chosen yet; the same box can be ticked further down, after the
  // cutting.
  await tick('车间+尾部')
  await says(/必选先选择裁床的工序/)
  await tick('裁床')
  await press('分配给加工厂')
  await tick('车间+尾部')
  await press('分配给加工厂')
  // A share is a group with a factory box of its own. The locator is resolved anew at each use, so
  // it follows shares that come and go.
  const shares = page.getByRole('group').filter({ has: page.getByRole('combobox', { name: '加工厂' }) })
  await expect.poll(() => shares.elements().length).toBe(2)
  // The first share is the cutting. Giving it to a factory that cuts itself removes the second
  // share and unticks its steps.
  await shares.first().getByRole('combobox', { name: '加工厂' }).click()
  await page.getByRole('option', { name: '宏达裁剪厂' }).click()
  await says(/选择自己裁床加工厂只能先外发裁床/)
  await expect.poll(() => shares.elements().length).toBe(1)
  await expect.element(page.getByRole('checkbox', { name: '车间+尾部' })).not.toBeChecked()

  // Adding a share after the cutter was chosen is not stopped at once. It is the sending that
  // refuses it and takes it away again.
  await tick('车间+尾部')
  await press('分配给加工厂')
  await choose('确认外发')
  await says(/选择自己裁床加工厂只能先外发裁床/)
  await expect.poll(() => shares.elements().length).toBe(1)
})

test('what somebody else has put out meanwhile is told, even if it is only the cutting', async () => {
  await openForm()
  await tick('裁床')
  await press('分配给加工厂')
  await pick('加工厂', /远山制衣厂/)
  await page.getByLabelText('水洗外发数量').fill('300')
  const { id: purchaseOrderId } = purchaseOrders.find(({ orderId }) => orderId === num)!
  const prices = colours.map((color) => ({ color, price: 3, taxedPrice: 0 }))
  const [{ skuId }] = purchaseSkus.all((line) => line.purchaseOrderId === purchaseOrderId)
  const cutting = { factoryId: workshop, productionType: '0', steps: [], lines: [{ skuId, quantity: 40 }], prices }
  // Goes straight to the backend while the form is open, so the form knows nothing of these 40
  // pieces until it is sent.
  const { id } = putOut(purchaseOrderId, {}, [cutting])
  await choose('确认外发')
  await says('该采购单刚刚已经外发40件，请核对后再提交')
  expect(outBatches.all()[0].id).toBe(id)
})

test('whoever only sews or finishes is to get what others have made, whoever cuts what nobody cuts yet', async () => {
  const { id } = purchaseOrders.find(({ orderId }) => orderId === num)!
  const [one, other] = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === id)
  // Puts pieces of a single SKU out with the given production types, without using the form.
  const give = (productionType: string, { skuId }: typeof one, quantity: number) =>
    putOut(id, {}, [{ factoryId: outside, productionType, steps: [], lines: [{ skuId, quantity }], prices: [] }])
  // These 8 are only cut and wait for sewing and finishing, the 5 below are sewn as well and wait
  // for finishing alone. Neither have to be cut again, which leaves 300 - 8 - 5 = 287 for the
  // cutting.
  give('0', one, 8)
  give('0,1', other, 5)
  await openApp(desk, { activeKey: '2' }, 'merchandiser')
  forgetDrafts()
  await cardOf(num).getByRole('button', { name: '外发', exact: true }).click()
  await says('15个SKU，共 287 件')
  // One finishing step by itself gets what is already sewn, the 5 pieces, and not the 8 that are
  // merely cut.
  await press('整烫')
  await press('分配给加工厂')
  await says('1个SKU，共 5 件')
  // Sewing together with finishing gets the 8 that are cut but not sewn.
  await tick('车间+尾部')
  await press('分配给加工厂')
  await says('1个SKU，共 8 件')
  await tick('裁床')
  await press('分配给加工厂')
  await says('15个SKU，共 287 件')
})

test('what was changed of the style meanwhile stops the putting-out', async () => {
  await openForm()
  await tick('裁床')
  await press('分配给加工厂')
  await pick('加工厂', /远山制衣厂/)
  await page.getByLabelText('水洗外发数量').fill('300')
  // Counted beforehand, because the backend may hold batches of earlier tests.
  const before = outBatches.all().length
  const cutting = styleSteps.find(({ categoryId, type }) => categoryId === jacket && type === stepTypes.cutting)!
  // Takes the cutting step away from the style while the form still has it chosen.
  cutting.categoryId = 0
  await choose('确认外发')
  await says('款式的工序已修改，请重新选择工序')
  // The step has to be back before the next try, so that only the unexamined rates can stop it.
  cutting.categoryId = jacket
  ratesOf(jacket)!.wagesStatus = 0
  await choose('确认外发')
  await says('该款式的外发工价未审核，请先审核')
  ratesOf(jacket)!.wagesStatus = 1
  // Neither of the two refused tries may have left a batch.
  expect(outBatches.all()).toHaveLength(before)
})

test('what is seldom meant is asked: a price of zero, and a factory above its amount', async () => {
  await openForm()
  await tick('裁床')
  await press('分配给加工厂')
  await pick('加工厂', /宏达裁剪厂/)
  await expect.element(page.getByLabelText('浅蓝外发工价')).toHaveValue('3')
  // An emptied price counts as zero, although the rate would give 3.
  await page.getByLabelText('浅蓝外发工价').fill('')
  const before = outBatches.all().length
  // Three questions follow one another: price, craft and amount. The first two are confirmed, so
  // the 取消 at the last has to be enough to keep the order in.
  await choose('确认外发')
  await says(/目前分配【宏达裁剪厂】的工价为0/)
  await press('确认')
  await says(/工艺【水洗】的外发数量没有填写/)
  await press('确认')
  await says(/加工厂\[宏达裁剪厂\]近2个月/)
  await press('取消')
  expect(outBatches.all()).toHaveLength(before)
  // With 20 in each of the other four sizes, 21 makes 101 pieces of 深蓝, one more than its fabric
  // allows.
  await page.getByLabelText(/深蓝10外发数量$/).fill('21')
  await says(/之和不能大于【采购面料深蓝可做总数】/)
  // The warning does not correct the figure, so the sending has to refuse it once more.
  await expect.element(page.getByLabelText(/深蓝10外发数量$/)).toHaveValue('21')
  await choose('确认外发')
  await says(/之和不能大于【采购面料深蓝可做总数】/)
  expect(outBatches.all()).toHaveLength(before)
})
