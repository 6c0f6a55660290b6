/*
 * Plays through when a receipt of material can be deleted although a bill pays for it. The test
 * tops up a purchase line to the billed quantity, takes that booking back, and then dates the bill
 * like an older receipt to see the deletion refused. The steps build on each other, so their order
 * matters.
 */
import { expect, test } from 'vitest'
import { stockEntryBillDetailAdd } from '@/api/warehouse/depotApi'
import { goodsStockDetailDelete } from '@/api/warehouse/stockApi'
import { as } from '../../tests/member'
import '../all'
import { memberIds } from '../people/accounts'
import { startAfresh } from '../records'
import { purchaseLines, purchaseRecords } from '../warehouse/purchases/purchases'
import { receivedMaterial } from '../warehouse/receipts/receipts'
import { bookings } from '../warehouse/stock/stock'
import { financeBills, linesOfBill } from './bills'

test('a mistyped receipt of goods that were paid ahead is taken back; one that a bill was written for stays', async () => {
  startAfresh()
  as(memberIds.administrator)
  const bill = financeBills.find(({ num }) => num === 'CW000002')!
  const [{ refId, quantity }] = linesOfBill(bill.id)
  const receipts = bookings.all(
    ({ purchaseRecordId }) => !!purchaseRecordId && purchaseRecords.get(purchaseRecordId).detailId === refId,
  )
  const received = () => receivedMaterial(purchaseLines.get(refId))
  const before = received()
  const { purchaseRecordId } = receipts[0]
  // Adds exactly what is missing, so that received and billed quantity are equal and any deletion
  // falls below the bill.
  await stockEntryBillDetailAdd({ entryDetail: JSON.stringify([{ purchaseRecordId, addNumber: quantity - before }]) })
  expect(received()).toBe(quantity)
  // The newest booking comes first, so this is the one just added. It came after the bill was
  // written and may go.
  await goodsStockDetailDelete({ id: bookings.all()[0].id })
  expect(received()).toBe(before)

  // Equal times are enough for a refusal: a bill written at the moment of the receipt counts as
  // written for it.
  bill.createTime = receipts[0].createTime
  await expect(goodsStockDetailDelete({ id: receipts[0].id })).rejects.toMatch(bill.num)
})
