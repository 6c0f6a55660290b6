/*
 * Walks goods through the put-away and take-off stations in a real page, by scanning labels as a
 * user would. Each step checks the message on screen, and the stock records of the test backend
 * are read directly to see what really moved. Refused scans and quantities are mixed in between
 * the good ones, so the final figures also show that they left nothing behind. Expected amounts
 * are mostly worked out from what the records hold at the start.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { tagCode } from '@/domain/codes/garmentCodes'
import { materialCode, packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { skus } from '../../../backend/styles/styles'
import { positions } from '../../../backend/warehouse/positions'
import { packagingPurchaseCode, purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { bookings, goods, lying, remaining, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, holdAnswer, openApp, press, says, scanNext, tab } from '../../../tests/app'

const found = page.getByLabelText('商品编码')
const quantity = page.getByLabelText('数量', { exact: true })

/**
 * The `!` means that a name missing from the backend's positions fails the test right here.
 */
const idOf = (name: string) => positions.find(({ position }) => position === name)!.id
const label = (name: string) => positionCode({ depotDetailId: idOf(name), position: name })

/**
 * For stations that ask before sending: the action button, then the dialog's button, then the
 * message of success.
 */
async function confirm(action: string, success: string) {
  await choose(action)
  await press('确认')
  await says(success)
}

test('finished pieces go onto a position of their own depot, and the put-away is taken back', async () => {
  // A lot without a `depotDetailId` has come in but lies on no position yet.
  const lot = remaining(({ type }) => type === 1).find(({ depotDetailId }) => !depotDetailId)!
  const { goodsStockId } = lot
  const { flowId } = bookings.get(lot.receiptId)
  const { id: skuId, code } = skus.get(goods.get(goodsStockId).refId)
  // The tag is built from the lot's own booking and SKU, so the station has to find exactly this
  // lot by it.
  const tag = tagCode({ stickerType: 1, flowId, skuId, lineGoodsNum: code })
  // Adds up what lies at one place; 0 stands for the goods still waiting.
  const lies = (depotDetailId: number) => sumBy(lying({ goodsStockId, depotDetailId }), 'quantity')
  // Taken before anything moves, as the measure for both checks below.
  const waiting = lies(0)

  await openApp('pages/warehouse/shelves')
  // A position for other goods is refused, and the confirmation further down still asks for one.
  await scanNext(label('M-01-01'))
  await says('请扫描成品仓位二维码')
  await scanNext(tag)
  await expect.element(found).toHaveValue(code)
  await choose('确认上架')
  await says('请选择仓位')
  await scanNext(label('C-01-02'))
  await expect.element(page.getByRole('combobox')).toHaveTextContent('C-01-02')
  // What the station proposes may be less than `waiting`, so the limits are tested against this
  // figure: one more is too many, one less is put away.
  const open = Number((quantity.element() as HTMLInputElement).value)
  await quantity.fill(String(open + 1))
  await choose('确认上架')
  await says('上架数量不能大于暂存位库存-已上架数')
  await quantity.fill('1.5')
  await choose('确认上架')
  await says('请输入入库数(正整数)')
  await quantity.fill(String(open - 1))
  // Refused for another reason than the first: the position is one for garments, but its depot is
  // for defects.
  await scanNext(label('W-01-01'))
  await says('次品仓库的仓位不能放正品')
  await scanNext(label('T-01-01')) // the receiving area
  await says('请扫描成品仓位二维码')
  await scanNext(tag) // to be sure
  await scanNext(label('C-01-02'))
  await confirm('确认上架', '上架成功')
  // One piece of the proposed quantity stays behind. With 12 waiting and 10 proposed, 9 are put
  // away and 3 remain.
  expect([lies(0), lies(idOf('C-01-02'))]).toEqual([waiting - open + 1, open - 1])

  await openApp('pages/warehouse/offShelf/productOffShelf')
  await scanNext(label('C-01-02'))
  await says('请先扫描商品二维码')
  await tab('撤销上架记录')
  await scanNext(tag)
  // The card is found by the position's name, so only the put-away made above is ticked.
  await cardOf('C-01-02').getByRole('checkbox').click()
  await choose('确认撤销')
  await says(`${code} · C-01-02`)
  await press('确认')
  await says('操作成功')
  // Taking it back returns all of the pieces: the waiting stock is as it was at the start.
  expect([lies(0), lies(idOf('C-01-02'))]).toEqual([waiting, 0])
})

test('packaging comes in, goes onto a position, and some of it off again', async () => {
  await openApp('pages/warehouse/materielGrounding')
  // The same code is refused here before the goods are booked in, and accepted at the entry
  // station right after.
  await scanNext(packagingPurchaseCode(12))
  await says('请扫描已入库的包材')
  await openApp('pages/warehouse/materielEntryStock')
  await scanNext(packagingPurchaseCode(12))
  await expect.element(page.getByLabelText('确认数量')).toHaveValue('2000')
  await confirm('确认入库', '入库成功')
  const { id: goodsStockId } = stockItemOf(4, 2)
  // Reads both places afresh at each call: first what waits, then what lies on B-01-02.
  const lies = () =>
    [0, idOf('B-01-02')].map((depotDetailId) => sumBy(lying({ goodsStockId, depotDetailId }), 'quantity'))
  expect(lies()).toEqual([2000, 0])

  await openApp('pages/warehouse/incomingMaterielGround')
  await scanNext(packagingCode(2))
  await expect.element(found).toHaveValue('锦云吊牌')
  // A material's label between two packaging scans. It has no check of its own, but the figures
  // below count the packaging alone.
  await scanNext(materialCode(2))
  await scanNext(label('M-01-01'))
  await says('请扫描包材仓位二维码')
  await scanNext(label('B-01-02'))
  await expect.element(page.getByRole('combobox')).toHaveTextContent('B-01-02')
  // One more than the 2000 that wait.
  await quantity.fill('2001')
  await choose('确认上架')
  await says('上架数量不能大于暂存位库存')
  await quantity.fill('500')
  await confirm('确认上架', '上架成功')
  expect(lies()).toEqual([1500, 500])

  await openApp('pages/warehouse/offShelf/materialOffShelf')
  await scanNext(packagingCode(2))
  // A position that doesn't hold the goods is named as such, and the quantity is still entered for
  // the one that does.
  await scanNext(label('B-01-01'))
  await says('当前商品不在此仓位中')
  const off = page.getByRole('spinbutton', { name: '下架数量' })
  // One more than the 500 that lie there.
  await off.fill('501')
  await choose('确认下架')
  await says('下架数量不能大于仓位数量')
  await off.fill('200')
  await confirm('确认下架', '操作成功')
  // 200 of the 500 go back to the waiting stock: 1500 + 200 and 500 - 200.
  expect(lies()).toEqual([1700, 300])

  // The other way round: here the position is scanned as well, and the quantity starts at all that
  // lies on it, the 300 left from before.
  await tab('仓位下商品')
  await scanNext(packagingCode(2))
  await says('请选择下架仓位')
  await scanNext(label('B-01-02'))
  const some = page.getByLabelText('下架数量')
  await expect.element(some).toHaveValue('300')
  await some.fill('100')
  await scanNext(packagingCode(2))
  await scanNext(label('B-01-02')) // to be sure
  await confirm('确认下架', '操作成功')
  // Another 100 have gone back; the sum is still the 2000 that came in.
  expect(lies()).toEqual([1800, 200])
})

test('a roll is put away by the label of its material, and a whole position is emptied', async () => {
  const { id: goodsStockId } = stockItemOf(2, 2)
  // Rolls are told apart by strip, so ids are compared instead of quantities.
  const lies = (depotDetailId: number) => lying({ goodsStockId, depotDetailId }).map(({ stripId }) => stripId)
  await openApp('pages/warehouse/incomingGrounding')
  await scanNext(materialCode(2))
  // The label names only the material, so the strip is picked from a list; confirming takes the
  // one it proposes.
  await page.getByRole('combobox', { name: '入库条数' }).click()
  await press('确定')
  await scanNext(label('M-01-02'))
  await confirm('确认上架', '上架成功')
  expect(lies(idOf('M-01-02'))).toEqual([8])

  await openApp('pages/warehouse/offShelf/majorOffShelf')
  await tab('仓位商品全下')
  // The position alone is scanned: everything on it comes off, and the message shows its length
  // before the user confirms.
  await scanNext(label('M-01-02'))
  await says('95米')
  await confirm('确认下架', '操作成功')
  // The same strip is back among the waiting ones, not a new one.
  expect([lies(0), lies(idOf('M-01-02'))]).toEqual([[8], []])
})

test('what is scanned while a put-away is on its way counts after it', async () => {
  // Keeps back the answer to the put-away until `goOn` is called, so the second scan surely falls
  // in between.
  const goOn = holdAnswer('addTypeQuantity')
  const network = vi.spyOn(globalThis, 'fetch')
  // Tells that the second code has been looked up, by the address of the request.
  const isRead = () => network.mock.calls.some(([address]) => String(address).includes('getScanInfo?recordId=6'))

  await openApp('pages/warehouse/grounding')
  await scanNext(purchaseCode(4))
  await expect.element(quantity).toHaveValue('400')
  await scanNext(label('M-02-01'))
  await choose('确认上架')
  await press('确认')
  await scanNext(purchaseCode(6, strips.get(8)))
  // Reading goes on while the put-away is pending. Without this wait the answer could be let go
  // before the scan had even begun.
  await expect.poll(isRead).toBe(true)
  await expect.element(page.getByRole('status')).not.toBeInTheDocument()
  goOn()
  // Success is reported first and the new goods are shown after it. Had the second scan been taken
  // at once, finishing the put-away could have wiped it.
  await says('上架成功')
  await expect.element(found).toHaveValue('斜纹牛仔布XW1086')
})

test('defects of a delivery go only onto positions for them', async () => {
  const isDefect = ({ type }: { type: number }) => type === 26
  const lot = remaining(isDefect).find(({ depotDetailId }) => !depotDetailId)!
  const { flowId: id, deliveryNum } = bookings.get(lot.receiptId)
  // The delivery comes with the page's address here, so nothing has to be scanned for it.
  await openApp('pages/order/receivingInspection/ungradedComponents/components/grounding', { id, deliveryNum })
  await expect.element(quantity).toHaveValue(String(lot.quantity))
  await scanNext(label('C-01-01'))
  await says('只能扫设置的尾部次品默认仓库的仓位')
  // The refused position must not have been kept, so the station still asks for one.
  await choose('确认上架')
  await says('请选择仓位')
  await scanNext(label('W-01-01'))
  await choose('确认上架')
  await says('上架成功')
  // The quantity was left at the whole lot, so no defect of this type may be waiting any more.
  expect(remaining(isDefect).filter(({ depotDetailId }) => !depotDetailId)).toEqual([])

  // The second station for such defects holds to the same rule.
  await openApp('pages/warehouse/afterbody/shelves')
  await scanNext(label('C-01-01'))
  await says('只能扫设置的尾部次品默认仓库的仓位')
})
