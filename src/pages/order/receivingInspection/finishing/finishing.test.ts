/*
 * Checks when a delivery in finishing can go back to the receipt, and when a finished one returns
 * to the open ones. Each test makes its own deliveries through backend functions, so the counts
 * are known and other data doesn't matter. The page is then used as the inspector, and the stage
 * of each delivery is read from the backend.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { booked, deliveries, linesOf, stageOf } from '../../../../../backend/deliveries/deliveries'
import { addDelivery } from '../../../../../backend/deliveries/receiving/booking'
import { agree, receiveGoods } from '../../../../../backend/deliveries/receiving/receiving'
import { memberIds } from '../../../../../backend/people/accounts'
import { acting } from '../../../../../backend/people/acting'
import { bringMore } from '../../../../../backend/production/pieceWork/corrections'
import { sharesOfFlow, work } from '../../../../../backend/production/pieceWork/deliveredWork'
import { skus } from '../../../../../backend/styles/styles'
import { day } from '../../../../../backend/time'
import { openApp, press, says, shows } from '../../../../../tests/app'

const { factory, inspector } = memberIds

/**
 * Id 12 is shown as SH000012.
 */
const numberOf = (id: number) => `SH${String(id).padStart(6, '0')}`
const cardOf = (id: number) => page.getByRole('article').filter({ hasText: numberOf(id) })

/** 10 pieces of one SKU, of which nobody has finished any yet. */
function received() {
  // An existing delivery at stage 4 lends its SKU and order, so that the new one refers to things
  // that exist.
  const like = booked((each) => stageOf(each) === 4)[0]
  const { skuId } = linesOf(like.id)[0]
  const line = { skuId, quantity: 10, qualifiedQuantity: 10, inferiorQuantity: 0, productionOrderId: like.orderId }
  const { id } = addDelivery(
    { delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 },
    acting(factory),
  )
  // Booking, agreement and receipt have to follow in this sequence. All 10 pieces are received,
  // which brings the delivery to stage 4.
  agree([id])
  receiveGoods([{ ...line, flowId: id, number: 10, reworkQuantity: '', outBatchId: '' }], acting(inspector))
  return { id, skuId }
}

test('a delivery goes back to the receipt until somebody has finished pieces of it', async () => {
  const [begun, untouched] = [received(), received()]
  // A register on a single share is enough to block the way back.
  work(sharesOfFlow(10, begun.id, begun.skuId)[0], { quantity: 7, inferiorQuantity: 2, reworkQuantity: 1 })
  await openApp('pages/order/receivingInspection/finishing/index', {}, 'inspector')

  await cardOf(begun.id).getByRole('button', { name: '收尾次品总数' }).click()
  // The row has to end with the 2 inferior pieces registered above.
  await expect.element(page.getByRole('row', { name: skus.get(begun.skuId).code })).toHaveTextContent(/尾部工序.*2$/)
  await press('关闭')
  await cardOf(begun.id).getByRole('button', { name: '回退' }).click()
  await says(`质检单(${numberOf(begun.id)})已登记!`)

  // A point near the corner is clicked, because the middle of the card could hit something with an
  // action of its own.
  await cardOf(begun.id).click({ position: { x: 20, y: 20 } })
  await shows('pages/order/receivingInspection/distributionDetail/index')
  await says(/^工序:/)
  history.back()
  await shows('pages/order/receivingInspection/finishing/index')

  await cardOf(untouched.id).getByRole('button', { name: '回退' }).click()
  await says('您确定要回退？')
  await press('确认')
  await says('回退成功')
  await expect.element(cardOf(untouched.id)).not.toBeInTheDocument()
  // The begun delivery has stayed at stage 4, the untouched one has fallen back to 2.
  expect([begun, untouched].map(({ id }) => stageOf(deliveries.get(id)))).toEqual([4, 2])
})

test('a delivery that is through with finishing comes back when more pieces have been found', async () => {
  const { id, skuId } = received()
  // All shares must be done; one left open would keep the delivery from 已完成.
  for (const share of sharesOfFlow(10, id, skuId)) work(share, { quantity: 10 }, true)
  await openApp('pages/order/receivingInspection/finishing/index', {}, 'inspector')
  await page.getByRole('tab', { name: '已完成' }).click()
  await expect.element(cardOf(id)).toBeVisible()
  // With 2 more pieces, 10 of 12 are done, so the delivery counts as unfinished again.
  bringMore({ type: 10, flowId: id, refId: skuId }, 2)
  await page.getByRole('tab', { name: '未完成' }).click()
  await expect.element(cardOf(id)).toHaveTextContent('登记中')
})
