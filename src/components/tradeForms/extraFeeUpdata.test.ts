/*
 * Runs the fee form in a browser and compares what it shows and stores with the backend's own
 * tables. The tests put a fee or a choice of orders in place, open the form through `openForm`,
 * press 确定 and wait until the form reports success. Only then do they read `extraFees`, since the
 * row need not be written before that. Type 1 edits a stored fee, while types 3 and 5 add one for
 * a purchase or for a delivery.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { followList } from '@/api/production/productionApi'
import { deliveries } from '../../../backend/deliveries/deliveries'
import { memberIds } from '../../../backend/people/accounts'
import { extraFees, newFee } from '../../../backend/production/orders/extraFees'
import { orders } from '../../../backend/production/orders/orders'
import { purchaseOrders } from '../../../backend/warehouse/purchases/purchases'
import { loseAnswer, openApp, press, says } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import ExtraFeeUpdata from './extraFeeUpdata.vue'

const { administrator } = memberIds

/**
 * The returned array is filled later by the form's `onOk`, so callers poll it. Comparing it with
 * exactly one 'ok' also shows that the form didn't report success twice.
 */
async function openForm(type: number, info: object) {
  await openApp('pages/profile/profile')
  const told: string[] = []
  showWidget(ExtraFeeUpdata, { type, info, onOk: () => told.push('ok') })
  return told
}

const save = () => press('确定')
const choice = (name: string) => page.getByRole('combobox', { name })

test('a deduction shows its amount and stays one', async () => {
  const [order] = orders.all()
  // A deduction is stored as a negative amount; there is no separate field for the sign.
  const { id } = extraFees.add(
    newFee({ orderId: order.id, source: 1, name: '补料', amount: -50, createUserId: administrator }),
  )
  // `followList` is called before `openForm` gets to open the app, so it has to be opened here
  // too.
  await openApp('pages/profile/profile')
  const fee = (await followList({ name: '补料', currentPage: 1, pageSize: 1 } as never)).data[0]
  const told = await openForm(1, fee)
  // The form splits -50 into the bare number 50 and the choice 减项. Typing 60 therefore has to end
  // as -60: the sign comes from the choice, not from the field.
  await expect.element(page.getByLabelText('金额')).toHaveValue('50')
  await expect.element(page.getByRole('radio', { name: '减项' })).toBeChecked()
  await page.getByLabelText('金额').fill('60')
  await save()
  await expect.poll(() => told).toEqual(['ok'])
  expect(extraFees.get(id).amount).toBe(-60)
})

test('a fee for material keeps its cents when it gets another name', async () => {
  const [order] = orders.all()
  // The amount has a fraction and isn't touched in the form, so it must come back as -35.1,
  // neither rounded nor with its sign turned.
  const made = newFee({ orderId: order.id, source: 2, name: '补发物料', amount: -35.1, createUserId: administrator })
  // The mark is set before the edit, to prove that saving another name doesn't reset it.
  const { id } = extraFees.add({ ...made, personnelExamined: true })
  await openApp('pages/profile/profile')
  const fee = (await followList({ name: '补发物料', currentPage: 1, pageSize: 1 } as never)).data[0]
  const told = await openForm(1, fee)
  await page.getByLabelText('费用名称').fill('补发物料（已核对）')
  await save()
  await expect.poll(() => told).toEqual(['ok'])
  expect(extraFees.get(id)).toMatchObject({ name: '补发物料（已核对）', amount: -35.1, personnelExamined: true })
})

test('a fee for a problem is charged to an order of the chosen purchase', async () => {
  const countOf = (purchaseOrderId: number) => orders.all((order) => order.purchaseOrderId === purchaseOrderId).length
  // The purchase needs more than one production order. With a single one the form would have no
  // real choice to ask for, and the message expected below would have no reason.
  const purchase = purchaseOrders.find(({ id }) => countOf(id) > 1)!
  const order = orders.find((each) => each.purchaseOrderId === purchase.id)!
  const told = await openForm(3, {
    code: purchase.categoryNum,
    purchaseOrderId: purchase.id,
    orderId: purchase.orderId,
  })
  await expect.element(choice('采购单号')).toHaveTextContent(purchase.orderId)
  await page.getByLabelText('费用名称').fill('色差')
  await page.getByLabelText('扣款金额').fill('30')
  // This save comes too early: no production order is chosen, so the form only asks for one.
  // `told` holds a single 'ok' at the end, which shows that this attempt reported nothing.
  await save()
  await says('请选择生产单')
  await choice('生产单号').click()
  await page.getByRole('option', { name: order.batchNum }).click()
  await save()
  await expect.poll(() => told).toEqual(['ok'])
  // The 30 typed as 扣款金额 is stored as -30, and the fee hangs on the chosen production order, not
  // on the purchase. The new fee is expected at the front of the list.
  expect(extraFees.all()[0]).toMatchObject({ orderId: order.id, amount: -30, source: 4 })
})

test('the same fee for two deliveries is charged twice, once for each, though both answers get lost', async () => {
  const flows = deliveries.all().slice(0, 2)
  for (const { id, orderId } of flows) {
    const told = await openForm(5, { id, productionOrderId: orderId })
    await page.getByLabelText('费用名称').fill('返工费')
    await page.getByLabelText('扣款金额').fill('50')
    // Set anew before each save, so that both rounds have to cope with a lost answer. The form
    // must still report success, without charging the fee a second time.
    loseAnswer('singleAdd')
    await save()
    await expect.poll(() => told).toEqual(['ok'])
  }
  // Name and amount are the same in both rounds, so only the delivery tells the fees apart. A
  // blind repeat would show up as a third entry, and taking the second fee for the first would
  // leave just one.
  const charged = extraFees.all(({ name }) => name === '返工费').map(({ deliveryFlowId }) => deliveryFlowId)
  expect(charged.sort()).toEqual(flows.map(({ id }) => id).sort())
})
