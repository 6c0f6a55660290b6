/*
 * Receives deliveries by scanning their labels and checks what may be booked, in which unit, and
 * what becomes of the strips. Most tests begin with scanRecord, which opens the page and scans the
 * label of one purchase record. Materials held in strips have these confirmed first, and the
 * confirmed strips make up the quantity that is then received; others take a typed quantity. Lost
 * answers, failed reads and bookings by others are put in between, so that a repeated press shows
 * whether something is counted twice.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { majorsStripRefStorageAdd, storageUpdateAveOutMeter } from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import { materials } from '../../../backend/styles/materials/materials'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { bookings, lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, fill, loseAnswer, openApp, press, refuse, reply, says, scanNext } from '../../../tests/app'

const quantity = page.getByLabelText('确认数量')

async function scanRecord(recordId: number) {
  await openApp('pages/warehouse/materiel')
  // A delivery without strips finds none here, and its label is then made from the record alone.
  const strip = strips.find((each) => each.purchaseRecordId === recordId)
  await scanNext(purchaseCode(recordId, strip))
}

test('trims are booked by their quantity, as far beyond the order as the company lets them', async () => {
  await scanRecord(2)
  await expect.element(quantity).toHaveValue('500')
  // The order is for 500 and 5% more is allowed: 500 × 1.05 = 525. So 526 is refused and 525 goes
  // through.
  await quantity.fill('526')
  await press('确认入库')
  await says(/目前超过的部分不能大于应入库数的【5%】，目前最大数量为【525】/)
  await quantity.fill('525')
  await press('确认入库')
  await press('确认')
  await says('入库成功')
  await expect.element(quantity).not.toBeInTheDocument()
  expect(sumBy(lying({ goodsStockId: stockItemOf(2, 4).id }), 'quantity')).toBe(525)
})

test('a receipt whose answer got lost is told as done', async () => {
  await scanRecord(2)
  await quantity.fill('400')
  // The backend books the 400 but its answer does not arrive; a blind repetition would show as 800
  // below.
  loseAnswer('stockEntryBillDetailAdd')
  await press('确认入库')
  await press('确认')
  await says('入库成功')
  expect(sumBy(lying({ goodsStockId: stockItemOf(2, 4).id }), 'quantity')).toBe(400)
})

test('fabric bought in yards is stocked in metres, and its labels still read yards', async () => {
  await scanRecord(3)
  await says(/码数：50 \| 应入库数：45\.72/)
  await press('添加行')
  // The limit for one strip is 500, so a single unit more is refused and the row stays for another
  // try.
  await fill('入库数', '501')
  await press('确认条数')
  await says('一条布的数量不能大于500')
  await fill('入库数', '4.57')
  await press('确认条数')
  await says('条数编号：1010')
  expect(strips.get(4)).toMatchObject({ num: '1004', quantity: 50, stockQuantity: 45.72 })
  // The new strip was entered in metres and is given back in yards for its label: 4.57 / 0.9144
  // comes to 5.
  expect(strips.get(10)).toMatchObject({ quantity: 5, stockQuantity: 4.57 })
  // The announced strips make 100.58 metres and the added one 4.57. Changing that one to 4 gives
  // 104.58, and deleting it leaves the 100.58.
  await expect.element(quantity).toHaveValue('105.15')

  const added = cardOf('1010')
  await added.getByRole('button', { name: '编辑' }).click()
  await added.getByLabelText('米数').fill('4')
  await added.getByRole('button', { name: '保存' }).click()
  await expect.element(quantity).toHaveValue('104.58')
  await added.getByRole('button', { name: '删除' }).click()
  await expect.element(quantity).toHaveValue('100.58')

  // An announced strip is not lost by deleting its confirmation: it loses its stock quantity and
  // keeps its number and its 50 yards. A strip added by hand disappears.
  await cardOf('1004').getByRole('button', { name: '删除' }).click()
  await says(/码数：50 \| 应入库数：45\.72/) // announced as before
  expect(strips.get(4)).toMatchObject({ num: '1004', quantity: 50, stockQuantity: undefined })
  // Deleting the whole block can not be undone, so the page asks first, and the strips are still
  // there after a no.
  await cardOf('条数信息').getByRole('button', { name: '删除' }).click()
  await reply(/删除后不能恢复/, '取消')
  expect(strips.find(({ id }) => id === 4)).toBeDefined()
})

test('bundles of zips hold whole pieces, say how many, and are no more than allowed in all', async () => {
  // Has to be set before the scan. With it this material is received in rows, where the tests
  // above type a single quantity for the same record.
  materials.get(4).receiveWay = 0
  await scanRecord(2)
  await press('添加行')
  await fill('入库数', '300.5')
  // An open row blocks the receipt until it has been confirmed, and confirming in turn refuses the
  // half piece.
  await press('确认入库')
  await says('请先确认条数')
  await press('确认条数')
  await says('只能输入正整数，且不为0，不为空格')
  await fill('入库数', '300')
  await press('确认条数')
  await expect.element(cardOf('条数编号')).toHaveTextContent(/数量\s*300/)
  await press('添加行')
  // The limit holds for all bundles together: 300 + 226 = 526 is one too many, 300 + 225 = 525
  // just fits.
  await fill('入库数', '226')
  await press('确认条数')
  await says(/目前最大数量为【525】/)
  await fill('入库数', '225')
  await press('确认条数')
  await expect.element(quantity).toHaveValue('525')
})

test('confirmed strips are not confirmed once more when their new state does not come', async () => {
  await scanRecord(1)
  await press('添加行')
  await fill('入库数', '3')
  // Kept before the spy takes its place, so that all other requests still reach the real function.
  const network = globalThis.fetch
  let isConfirmed = false
  const broken = vi.spyOn(globalThis, 'fetch').mockImplementation((address, init) => {
    // Only reads that follow the confirmation fail. The list read while the page opens still
    // works, and the confirmation itself gets through.
    isConfirmed ||= String(address).includes(majorsStripRefStorageAdd.url)
    const isLost = isConfirmed && String(address).includes('purchaseRecordStorageList')
    return isLost ? Promise.reject() : network(address, init)
  })
  await press('确认条数')
  await says(/最新数据没有读到/)
  // The network works again before the second press. That press only reads the new state: 78 is
  // the announced 75 plus the added 3, so the row was counted once.
  broken.mockRestore()
  await press('确认条数')
  await says('数据已更新，请核对后再操作')
  await expect.element(quantity).toHaveValue('78')
})

// Each row names a record that can not be received and the notice expected for it. The last one
// also has its material deleted first.
test.each([
  { what: 'is closed', recordId: 8, notice: '该单已完成入库' },
  { what: 'was taken from the warehouse', recordId: 7, notice: '该单无需入库' },
  { what: 'is of a deleted material', recordId: 3, notice: '当前物料已被删除,不能入库', deleted: true },
])('a delivery that $what is told so', async ({ recordId, notice, deleted }) => {
  // Happens before the scan, because the page learns about the material when it reads the record.
  if (deleted) materials.get(3).deleted = true
  await scanRecord(recordId)
  await says(notice)
})

test('strips that somebody else has booked meanwhile do not come in twice', async () => {
  await scanRecord(1)
  await press('确认条数')
  await expect.element(quantity).toHaveValue('75')
  await press('确认入库')
  await says('是否确认入库')
  // Strip 1 is booked with its 25.1 while the question is open, so the page still counts on the
  // full 75.
  const stock = { goodsStockId: stockItemOf(2, 1).id, receiptId: 99, depotDetailId: 0, quantity: 25.1, stripId: 1 }
  bookings.add({ type: 0, changes: [stock], userName: '', createTime: '', purchaseRecordId: 1 })
  await press('确认')
  // The page notices the change and asks once more with what is left: 75 - 25.1 = 49.9. Only the
  // second yes books the receipt.
  await says(/49\.9/)
  await press('确认')
  await says('入库成功')
  expect(sumBy(lying(stock), 'quantity')).toBe(25.1)
})

test('what was measured of strips stays until it is sent, after a new login too, and is not forgotten at the receipt', async () => {
  // Finds a strip by its announced weight, which stays the same while the measured quantity beside
  // it is edited.
  const strip = (announced: string) => cardOf(`公斤数：${announced} |`)
  const measured = (announced: string) => strip(announced).getByLabelText('入库数')
  await scanRecord(1)
  await measured('25.6').fill('25.2')
  await measured('24.8').fill('24.1')
  // Another label of the same delivery must not reset the measurements that have been typed but
  // not sent.
  await scanNext(purchaseCode(1, strips.get(2)))
  await expect.element(measured('24.8')).toHaveValue('24.1')

  await scanRecord(1)
  await expect.element(measured('24.8')).toHaveValue('24.1')

  // Strips are ticked from the start, so these clicks take two of them out. One strip is
  // confirmed, and the measured 24.1 of another has to survive the reading that follows.
  await strip('24.8').getByRole('checkbox').click()
  await strip('26.1').getByRole('checkbox').click()
  await press('确认条数')
  await says('条数编号：1001')
  await expect.element(measured('24.8')).toHaveValue('24.1')
  await expect.element(strip('24.8').getByRole('checkbox')).toBeChecked()

  await press('编辑')
  // While a confirmed strip is being edited, the receipt is refused, as it would book the old
  // quantity.
  await press('确认入库')
  await says('请先保存正在编辑的条数')
  // One request is refused and the answer of the other is lost. The edit still has to end as saved
  // and set the receipt free.
  refuse(storageUpdateAveOutMeter.url, '系统繁忙')
  loseAnswer('majorsStripRefStorageUpdate')
  await press('保存')
  await says(/编辑成功!/)
  await press('确认入库')
  await says('是否确认入库')
})
