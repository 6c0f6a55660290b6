/*
 * Checks that stock booked by a request whose answer never came is neither booked twice nor left
 * in the list. The boxes or pieces are scanned into a list, sent while the network or the answer
 * is lost, and sent again after the list has changed. Each test measures incoming stock before and
 * after, so only the differences count.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { purchaseDetailCode } from '@/domain/codes/garmentCodes'
import { packagingCode } from '@/domain/codes/warehouseLabels'
import { purchaseOrders, purchaseSkus } from '../../../backend/warehouse/purchases/purchases'
import { goodsOf, lying } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, loseAnswer, loseNetwork, openApp, press, says, scanNext } from '../../../tests/app'

/**
 * Takes the same arguments as goodsOf and sums what lies of those goods in incoming stock,
 * depotDetailId 0.
 */
const held = (...goods: Parameters<typeof goodsOf>) =>
  sumBy(lying({ goodsStockId: goodsOf(...goods).id, depotDetailId: 0 }), 'quantity')
const isHeld = '上次提交的内容已经保存，请核对剩下的内容再提交'

/**
 * The place is the number that the card shows in the list. It tells boxes with the same contents
 * apart, so it must match the order of scanning.
 */
async function scanBags(place: number, quantity: string) {
  await scanNext(packagingCode(1))
  const box = cardOf(`${place}. 自封袋30*40`)
  await box.getByRole('checkbox').click()
  await box.getByRole('spinbutton').fill(quantity)
}

/** 100 bags are booked while the network goes; then it is back. */
async function loseBox() {
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  await scanBags(1, '100')
  const comeBack = loseNetwork('addStockForBag')
  await choose('确认入库')
  await says(/不确定是否已经成功/)
  comeBack()
}

test('a box whose answer got lost has left the list when the next one like it is booked', async () => {
  const before = held(4, 1)
  await loseBox()
  await scanBags(2, '100')
  // The page is loaded anew before the second attempt, so the list and the knowledge of the lost
  // request both have to outlive it.
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  await expect.element(cardOf('2. 自封袋30*40')).toBeVisible()
  // This press books nothing new. It finds the first 100 already held and drops that box, so the
  // stock stands at 100 more; the next press books the second box and makes it 200.
  await choose('确认入库')
  await says(isHeld)
  await expect.element(cardOf('2. 自封袋30*40')).not.toBeInTheDocument()
  expect(held(4, 1)).toBe(before + 100)
  await choose('确认入库')
  await says('添加入库成功,请到包材库存查看')
  expect(held(4, 1)).toBe(before + 200)

  await scanBags(1, '30')
  await scanBags(2, '30')
  // Two equal boxes of 30 are sent at once and only the answer is lost. The page reports success
  // by itself, and 200 + 60 gives 260.
  loseAnswer('addStockForBag')
  await choose('确认入库')
  await says('添加入库成功,请到包材库存查看')
  expect(held(4, 1)).toBe(before + 260)
})

test('what two windows show leaves the list in which it was found to be booked', async () => {
  const before = held(4, 1)
  await loseBox()
  await choose('确认入库')
  await expect.element(page.getByRole('button', { name: '不用了' })).toBeVisible()
  // The page's list is found in the browser's storage by a part of its key, as the full key is not
  // known here.
  const key = Object.keys(localStorage).find((name) => name.includes('otherStockAddBag'))!
  const stored = localStorage.getItem(key)
  // Browsers send storage events only to the other windows, so one is dispatched by hand to act as
  // a second window showing the same list.
  window.dispatchEvent(new StorageEvent('storage', { key, oldValue: stored, newValue: stored }))
  await press('不用了')
  await says('添加入库成功,请到包材库存查看')
  await expect.element(cardOf('1. 自封袋30*40')).not.toBeInTheDocument()
  expect(held(4, 1)).toBe(before + 100)
})

test('pieces that were counted on after a lost answer come in once', async () => {
  const order = purchaseOrders.find(({ type }) => type === '0')!
  // Any SKU of a type '0' order will do; the last one of the first such order is taken.
  const { id, skuId } = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === order.id).at(-1)!
  const before = held(0, skuId)
  await openApp('pages/warehouse/buyer/buyerWarehousing', {}, 'keeper')
  for (let piece = 0; piece < 3; piece++) await scanNext(purchaseDetailCode(id))
  await says('X3')
  const comeBack = loseNetwork('stockEntryBillDetail/add')
  await choose('入库')
  await says(/不确定是否已经成功/)
  comeBack()
  await scanNext(purchaseDetailCode(id))
  await says('X4')
  // Four pieces are shown and three of them are already held, so this press only reduces the count
  // to 4 - 3 = 1. The next press books that one, and the stock grows by 4 in all, not by 7.
  await choose('入库')
  await says(isHeld)
  await says('X1')
  await choose('入库')
  await says('入库成功')
  expect(held(0, skuId)).toBe(before + 4)
})
