/*
 * Checks that three lists agree on what is missing of one fabric delivery: the differences by
 * line, by strip and in metres. The single test shares one stored delivery throughout, so its
 * steps build on each other: two of three strips are received, a cut-off piece is added, the lists
 * are compared, and then one strip goes back and the line is read again.
 */
import { expect, test } from 'vitest'
import { entryDiffStatisList, fabricMeterDiffList, majorsStripListDiffStrip } from '@/api/production/productionOrderApi'
import { accAdd, accSub, Mul, sumBy } from '@/domain/arithmetic'
import { as } from '../../../tests/member'
import '../../all'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { receive } from '../receipts/receipts'
import { book, lying, taken } from '../stock/stock'
import { purchaseOf, purchaseRecords } from './purchases'
import { addStrip, strips } from './strips'

const { administrator, keeper } = memberIds
const anyPage = { currentPage: 1, pageSize: 99 }

test('what is missing of a fabric is missing of its strips: of those that wait to be booked, and of none that was cut off', async () => {
  as(administrator)
  const record = purchaseRecords.get(1)
  const own = strips.inOrder(({ purchaseRecordId }) => purchaseRecordId === record.id)
  own.forEach((strip) => (strip.stockQuantity = strip.quantity - 0.5)) // without its tube
  const [first, second, waiting] = own
  first.stockMeter = 77.7
  // Only two strips are booked, so the third is all that is missing.
  receive({ purchaseRecordId: record.id, addNumber: 0, majorStripIds: `${first.id},${second.id}` }, acting(keeper))
  // This piece belongs to the same delivery but names a source strip. If it were counted, stripNum
  // below would be 4.
  addStrip(first.templateId, 5, { purchaseRecordId: record.id, sourceStripNum: first.num, stockQuantity: 5 })

  const told = async () => {
    const { data } = await entryDiffStatisList({ ...anyPage, orderId: 'CG1001' } as never)
    return data.find(({ detailId }) => detailId === record.detailId)!
  }
  const row = await told()
  const { purchaseOrderId, detailId } = row
  const each = await majorsStripListDiffStrip({ purchaseOrderId, detailId, ...anyPage })
  expect(each.map(({ diffNumber }) => diffNumber)).toEqual([0, 0, waiting.stockQuantity])
  expect(row).toMatchObject({ diffNumber: sumBy(each, 'diffNumber'), stripNum: 3, storedStripNum: 2 })
  // The first strip has measured metres, which count as they are; the second has none, so its
  // quantity is multiplied by the material's outNumber.
  const { data: inMetres } = await fabricMeterDiffList({ ...anyPage, orderId: 'CG1001' } as never)
  const { outNumber } = purchaseOf(record.id).material
  expect(inMetres.find(({ templateName }) => templateName === row.templateName)!.entryMeter).toBe(
    accAdd(first.stockMeter, Mul(second.stockQuantity, outNumber)),
  )

  book(4, taken(lying({ stripId: second.id })), acting(keeper), { purchaseRecordId: record.id })
  // A returned strip is neither expected nor stored any more: both counts fall by one, 3 to 2 and
  // 2 to 1, while the difference stays.
  Object.assign(record, { backNumber: second.quantity, backStrip: 1 })
  const after = await told()
  expect(after.actualRefundNum).toBe(accSub(row.shouldEntryNumber, after.shouldEntryNumber))
  expect(after).toMatchObject({ diffNumber: row.diffNumber, stripNum: 2, storedStripNum: 1 })
})
