/*
 * Plays an inspector at the spot check page and then compares the stored checks with what was
 * entered. One booked delivery with an unfinished inspection is looked up while the module loads,
 * and its order, SKU and category serve both tests. The first test fills the form by scanning, the
 * second opens it with the goods already named.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { garmentCodes, skuLineCode } from '@/domain/codes/garmentCodes'
import { openPage } from '@/platform/pages/navigation'
import { booked, inspectionOf, linesOf, orderOf } from '../../../../backend/deliveries/deliveries'
import { spotChecks } from '../../../../backend/deliveries/inspection/spotChecks'
import { skus, styles } from '../../../../backend/styles/styles'
import { purchaseOrders } from '../../../../backend/warehouse/purchases/purchases'
import { choose, loseAnswer, openApp, says, scanNext, shows } from '../../../../tests/app'

const patrol = 'pages/workbench/patrolCheck/index'
const field = (name: string) => page.getByRole('combobox', { name })

const [delivery] = booked(({ id }) => inspectionOf(id)?.finished === false)
const { purchaseOrderId } = orderOf(delivery)
const { orderId } = purchaseOrders.get(purchaseOrderId)
const [{ skuId }] = linesOf(delivery.id)
const { code, categoryId } = skus.get(skuId)

async function tellNothingWrong(quantity: string) {
  await page.getByRole('spinbutton', { name: '抽检件数' }).fill(quantity)
  await page.getByRole('radio', { name: '没问题' }).click()
  await choose('确认抽检')
}

test('a scanned SKU still needs its order, also after a delivery of another one; the next check begins empty', async () => {
  // A delivery of a different purchase order, so that an order number left over from its scan
  // would be noticed.
  const [other] = booked((each) => orderOf(each).purchaseOrderId !== purchaseOrderId)
  await openApp(patrol, {}, 'inspector')
  await scanNext(skuLineCode({ num: other.id, type: garmentCodes.flow, skuId: linesOf(other.id)[0].skuId }))
  await expect.element(field('采购单号')).toHaveTextContent(/CG/)
  await scanNext(code)
  await expect.element(field('SKU编码')).toHaveTextContent(code)
  await tellNothingWrong('3')
  await says('请输入采购单号')
  await field('采购单号').click()
  await page.getByPlaceholder('输入筛选').fill(orderId)
  await page.getByRole('option', { name: orderId }).click()
  // Choosing the order must not clear the SKU. Quantity and result stay too, since the second
  // confirmation stores 3 pieces without filling them in again.
  await expect.element(field('SKU编码')).toHaveTextContent(code)
  await choose('确认抽检')
  await says('抽检成功')
  expect(spotChecks.all()[0]).toMatchObject({ type: 4, purchaseOrderId, skuId, quantity: 3, resultType: 2 })
  await expect.element(field('SKU编码')).toHaveTextContent('请输入SKU编码')
})

test('goods that another page has named are checked for their inspection', async () => {
  await openApp('pages/profile/profile', {}, 'inspector')
  // The page is given the id of the inspection, while the stored check is expected to carry the id
  // of the delivery.
  const { id: flowId } = inspectionOf(delivery.id)!
  const { categoryNum } = styles.get(categoryId)
  void openPage(patrol, { info: { flowId, purchaseOrderId, orderId, categoryId, categoryNum, skuId, code } })
  await says(code)
  loseAnswer('productionSpotCheck/add')
  await tellNothingWrong('2')
  await shows('pages/profile/profile')
  expect(spotChecks.all()[0]).toMatchObject({ type: 4, flowId: delivery.id, skuId, quantity: 2 })
})
