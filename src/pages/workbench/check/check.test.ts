/*
 * Follows delivered pieces through the check page, from the first inspector to the packing after
 * him and on to the booking for stock. The tests take a half-done SKU from the backend's records,
 * work on it through the page and compare the counts in the records afterwards. They cover lost
 * answers, a list that is older than the records, and scanned tags that lead to tasks.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { tagCode } from '@/domain/codes/garmentCodes'
import { positionCode } from '@/domain/codes/warehouseLabels'
import { openPage } from '@/platform/pages/navigation'
import { booked, inspectionOf } from '../../../../backend/deliveries/deliveries'
import { stockInLines, submittedOfShare } from '../../../../backend/deliveries/inspection/submitting'
import { sharesOfFlow, work } from '../../../../backend/production/pieceWork/deliveredWork'
import { doneAt } from '../../../../backend/production/pieceWork/registers'
import { numbered } from '../../../../backend/records'
import { skus } from '../../../../backend/styles/styles'
import { loseAnswer, openApp, press, says, scanNext, shows, tab } from '../../../../tests/app'

/** A delivery in inspection, with a SKU that its first inspector has only looked at in part. */
function underWay() {
  // A delivery without an inspection gives undefined here, not false, and is left out.
  const open = booked(({ id }) => inspectionOf(id)?.finished === false).flatMap(({ id }) => sharesOfFlow(3, id))
  const check = open.find(({ finished, receiveQuantity }) => !finished && receiveQuantity > 0)!
  // Relies on the shares of a SKU coming in the order of its steps: the first is the check, the
  // second the packing.
  const [, packing] = sharesOfFlow(3, check.flowId, check.refId)
  return { check, packing, flowId: check.flowId, skuId: check.refId }
}

/**
 * A SKU can come with more than one delivery, so a card is known only by both numbers together.
 */
const cardOf = ({ flowId, skuId }: { flowId: number; skuId: number }) =>
  page
    .getByRole('article')
    .filter({ hasText: skus.get(skuId).code })
    .filter({ hasText: numbered('SH', flowId) })

/** From the grid, past the reminder that each login brings once. */
async function openTasks(as: 'inspector' | 'finisher') {
  await openApp('pages/application/index', {}, as)
  // Not awaited, because the reminder comes up first and the check page shows only after it is
  // confirmed.
  void openPage('pages/workbench/check/index')
  await shows('pages/untice/untice')
  await press('确认')
  await shows('pages/workbench/check/index')
}

test('what two inspectors have found good goes into stock once, by whichever door', async () => {
  const { check, packing, ...place } = underWay()
  const card = cardOf(place)
  const tap = (name: string) => card.getByRole('button', { name, exact: true }).click()

  await openTasks('inspector')
  await tab('未完成')
  await tap('确认')
  await says('接收成功')
  await card.getByLabelText('次品数量').fill('2')
  await tap('完工')
  await expect.element(card).toHaveTextContent(/总次品数:? ?2/)
  await tap('完成')
  await expect.element(card).not.toBeInTheDocument()
  const good = doneAt(check).quantity
  // Of the 3 pieces that are short, 2 are the defects typed above, the third was missing before.
  // With 20 distributed, 17 are good.
  expect(good).toBe(check.distributQuantity - 3)

  await openTasks('finisher')
  await tab('待接收')
  await expect.element(card.getByLabelText('接收数')).toHaveValue(String(good))
  // Set before the tap whose answer it concerns. Success must be reported all the same, and the
  // count submitted at the end shows that nothing was booked twice.
  loseAnswer('productionFeiStep/receive')
  await tap('确认')
  await says(/接收成功/)
  await expect.element(card).not.toBeInTheDocument()
  await tab('已接收')
  loseAnswer('productionRegister/add')
  await tap('完工')
  await says(/已完工/)
  await expect.element(card).not.toBeInTheDocument()
  await tab('未完成')
  await tap('预约入库')
  await says('预约入库成功')
  expect(submittedOfShare(packing)).toBe(good)
  await tap('完成')
  await tab('已完成')
  await tap('预约入库')
  await says('没有可预约入库数')

  const lines = stockInLines.all().length
  await openApp('pages/order/receivingInspection/waitStore/index', {}, 'inspector')
  const waiting = page.getByRole('article')
  // Waits for the list to load, since an empty page would also pass the check that the SKU is
  // absent.
  await expect.element(waiting.first()).toBeVisible()
  await expect.element(waiting.filter({ hasText: skus.get(place.skuId).code })).not.toBeInTheDocument()
  await waiting.first().getByRole('button', { name: '预约入库' }).click()
  await says('预约入库成功')
  await says('暂无数据')
  // What else was waiting is submitted with success, yet the number of lines must stay as it was.
  expect(stockInLines.all()).toHaveLength(lines)
})

test('what the step before has finished by now holds nothing up, though the list is older', async () => {
  const { check, packing, ...place } = underWay()
  // Packing gets as many pieces as the check found good while the check itself is still open,
  // which is why the first try is refused.
  work(packing, { quantity: doneAt(check).quantity })
  await openTasks('finisher')
  await tab('未完成')
  const tap = () => cardOf(place).getByRole('button', { name: '预约入库' }).click()
  await tap()
  await says('上一道工序未完成')
  // Changed in the record only. The page is not opened again, so the same tap has to go by the
  // present state, not by the list it loaded.
  check.finished = true
  await tap()
  await says('预约入库成功')
  expect(submittedOfShare(packing)).toBe(doneAt(check).quantity)
})

test('a scanned tag leads to the tasks on it, and to its SKU elsewhere when there are none', async () => {
  const { check, packing: _packing, ...place } = underWay()
  const [other] = sharesOfFlow(3, check.flowId).filter(({ refId }) => refId !== place.skuId)
  const tagOf = (flowId: number, skuId: number) =>
    tagCode({ stickerType: 1, flowId, skuId, orderId: 'CG1', lineGoodsNum: skus.get(skuId).code })

  await openTasks('inspector')
  // A position label names no delivery, SKU or piece work, so it is refused and the page stays.
  await scanNext(positionCode({ depotDetailId: 8, position: 'B-01-02' }))
  await says('此标签与本页无关')
  await scanNext(tagOf(place.flowId, place.skuId))
  await shows('pages/workbench/check/saoma')
  await expect.element(cardOf(place)).toHaveTextContent('未完成')

  await scanNext(tagOf(place.flowId, other.refId))
  await expect.element(cardOf({ ...place, skuId: other.refId })).toBeVisible()
  await expect.element(cardOf(place)).not.toBeInTheDocument()

  // A delivery without inspection has no tasks to show, so the scan falls back on the SKU and
  // finds its task in the other delivery.
  const elsewhere = booked(({ id }) => !inspectionOf(id))[0]
  await scanNext(tagOf(elsewhere.id, place.skuId))
  await expect.element(cardOf(place)).toBeVisible()
})
