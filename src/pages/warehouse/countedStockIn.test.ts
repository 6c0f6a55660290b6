/*
 * Counts garments into stock through the warehouse pages, mostly by scanning tags, and compares
 * the stock before and after. Each test finds a line in the backend that still has something open,
 * scans or types quantities, and books them. Between those steps colleagues book too, answers get
 * lost or the shop system refuses. What counts is that no piece is booked twice or beyond its
 * limit, and that a count in progress is not lost. Stock is measured as a difference from
 * `before`, so the tests do not depend on what lay there already.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { productCancelStock, productStock } from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { purchaseDetailCode, tagCode } from '@/domain/codes/garmentCodes'
import { sendAgain } from '@/utils/sending/newSending'
import { faultLines } from '../../../backend/deliveries/defects/faults'
import { stockInLines, stockedOfShare } from '../../../backend/deliveries/inspection/submitting'
import { memberIds } from '../../../backend/people/accounts'
import { feiSteps } from '../../../backend/production/pieceWork/feiSteps'
import { skus } from '../../../backend/styles/styles'
import { purchaseOrders, purchaseSkus } from '../../../backend/warehouse/purchases/purchases'
import { receivedGarments } from '../../../backend/warehouse/receipts/garmentReceipts'
import { bookings, lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, loseNetwork, openApp, press, reply, says, scanNext, shows } from '../../../tests/app'

// A count survives the reopening of a page, as tests below rely on. Clearing the storage keeps one
// test's count out of the next.
beforeEach(() => localStorage.clear())

const found = page.getByLabelText('商品编码')
/**
 * Sums only what lies at place 0, that is, what has come in but has no shelf yet. `kind` separates
 * the stocks of one SKU: 0 for ordinary garments, 3 for spoilt samples, 4 for defects of the tail
 * section.
 */
const waiting = (skuId: number, kind: 0 | 3 | 4 = 0) =>
  sumBy(lying({ goodsStockId: stockItemOf(0, skuId, kind).id, depotDetailId: 0 }), 'quantity')

/** Submitted pieces that are not all in stock. */
function openLine() {
  // Fewer pieces in stock than submitted means that at least one is open, so the scanning loops
  // below run at least once.
  const line = stockInLines.find(
    ({ feiStepId, submitNumber }) => submitNumber > stockedOfShare(feiSteps.get(feiStepId)),
  )!
  const share = feiSteps.get(line.feiStepId)
  const { id: skuId, code } = skus.get(share.refId)
  const tag = tagCode({ stickerType: 1, flowId: share.flowId, skuId, orderId: 'CG1004', lineGoodsNum: code })
  // `open` is a number taken now and stays as it is when pieces are booked: with 10 submitted and
  // 4 in stock it remains 6, while `stockedOfShare(share)` moves on to 10.
  return { line, share, skuId, code, tag, open: line.submitNumber - stockedOfShare(share) }
}

test('submitted pieces are counted in one by one, and none of them twice, until that is revoked', async () => {
  const { line, share, skuId, code, tag, open } = openLine()
  const before = waiting(skuId)
  // Replaces the playing of sounds, which makes them countable: silence for good scans, one sound
  // for the first refused one.
  const sounds = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()

  await openApp('pages/warehouse/productionComponents/pointModel', {}, 'keeper')
  // This scan only looks the line up. Pieces count from the next scan on, once scanning piece by
  // piece has been switched on.
  await scanNext(tag)
  await expect.element(page.getByRole('button', { name: '郑伟' })).toBeVisible()
  await press('点击开启逐件扫码')
  for (let piece = 0; piece < open; piece++) await scanNext(tag)
  await says(`X${open}`)
  await expect.element(found).toHaveValue(code)
  expect(sounds).not.toHaveBeenCalled()
  await scanNext(tag)
  await says(`${code},当前入库的数量已经超过了提交人完工的数量`)
  expect(sounds).toHaveBeenCalledOnce()
  // The same SKU, but from another purchase order.
  await scanNext(tagCode({ stickerType: 1, flowId: 1, skuId, orderId: 'CG1001', lineGoodsNum: code }))
  await says('这件商品不是同一采购单的商品，请注意！')
  // The right order this time, but another delivery of it.
  await scanNext(tagCode({ stickerType: 1, flowId: share.flowId - 1, skuId, orderId: 'CG1004', lineGoodsNum: code }))
  await says('这件商品不是该交货单的商品，请注意！')
  await choose('入库')
  await says('入库成功')
  // After the switch there were `open` + 3 scans, and the three refused ones added nothing.
  expect([waiting(skuId), stockedOfShare(share)]).toEqual([before + open, line.submitNumber])

  await openApp('pages/warehouse/productionComponents/orderModel', {}, 'keeper')
  const card = cardOf(code)
  await expect.element(card).toHaveTextContent('全部入库')
  await card.getByRole('button', { name: '确认入库' }).click()
  await says('只能输入正整数，且不为0，不为空格')
  // The whole submitted number is typed again although all of it is in stock, so the limit must
  // hold on this page as well.
  await card.getByRole('spinbutton').fill(String(line.submitNumber))
  await card.getByRole('button', { name: '确认入库' }).click()
  await says(`${code},当前入库的数量已经超过了提交人完工的数量`)
  expect(waiting(skuId)).toBe(before + open)

  // The newest booking comes first, so this revokes the one made above; the pieces are open again
  // afterwards.
  await productCancelStock({ goodsStockDetailId: bookings.all()[0].id })
  expect([waiting(skuId), line.submitNumber - stockedOfShare(share)]).toEqual([before, open])
  sounds.mockRestore()
})

test('pieces that two have submitted are counted on, whoever is chosen', async () => {
  const { line, share, tag, open } = openLine()
  const userId = memberIds.worker
  // A second person submits one piece of the same share, which raises what may be counted in from
  // `open` to `open` + 1.
  const other = feiSteps.add({ ...share, userId })
  stockInLines.add({ ...line, feiStepId: other.id, submitNumber: 1, userId })
  await openApp('pages/warehouse/productionComponents/pointModel', {}, 'keeper')
  await scanNext(tag)
  await expect.element(page.getByRole('button', { name: '郑伟' })).toBeVisible()
  await press('点击开启逐件扫码')
  for (let piece = 0; piece < open; piece++) await scanNext(tag)
  // Choosing the other person must not start the count afresh: the next scan gives `open` + 1, not
  // 1.
  await press('李秀英')
  await scanNext(tag)
  await says(`X${open + 1}`)
  await choose('入库')
  await says('入库成功')
  // The one count is divided between both: the first share is filled up and the remaining piece
  // goes to the second.
  expect([share, other].map(stockedOfShare)).toEqual([line.submitNumber, 1])
  // The stock-in left a booking for each of the two shares, so the two newest are revoked.
  for (const { id } of bookings.all().slice(0, 2)) await productCancelStock({ goodsStockDetailId: id })
})

test('what the shop system refuses is told, and the line stays open', async () => {
  const { skuId, code, open } = openLine()
  const before = waiting(skuId)
  // Kept before the spy is set, so that all other requests still go through; calling
  // `globalThis.fetch` inside the mock would end up in the mock again.
  const network = globalThis.fetch
  // The refusal stands in the body of an otherwise successful answer, so it has to be recognised
  // by its `code` and not by the HTTP status.
  const refused = { code: 10005, msg: '采购单状态不允许入库', data: null }
  const shop = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((address, init) =>
      String(address).includes('productAdd') ? Promise.resolve(Response.json(refused)) : network(address, init),
    )

  await openApp('pages/warehouse/productionComponents/orderModel', {}, 'keeper')
  const card = cardOf(code)
  await expect.element(card.getByRole('spinbutton')).toHaveValue(String(open))
  await card.getByRole('button', { name: '确认入库' }).click()
  // The user reads a text that names the order's status, not the bare `msg` of the shop system.
  await expect.element(page.getByRole('dialog')).toHaveTextContent('当前采购单状态为【已确认】不允许入库')
  await press('关闭')
  expect(waiting(skuId)).toBe(before)
  shop.mockRestore()

  // The refusal left the line and its quantity as they were, so the same button now books all open
  // pieces.
  await card.getByRole('button', { name: '确认入库' }).click()
  await says('入库成功')
  expect(waiting(skuId)).toBe(before + open)
})

/** Garments that were bought ready, and the first SKU of them. */
function purchase() {
  const order = purchaseOrders.find(({ type }) => type === 0)!
  // `all` gives the newest first, so the last entry is the oldest, which is the first SKU.
  const line = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === order.id).at(-1)!
  return { order, line, sku: skus.get(line.skuId), code: purchaseDetailCode(line.id) }
}

/**
 * Books past the page, as a colleague would, so that what the page knows becomes outdated.
 */
const receive = (purchaseDetailId: number, addNumber: number) =>
  productStock({ entryDetail: JSON.stringify([{ purchaseDetailId, addNumber }]) })

test('of bought garments no more are counted in than were ordered, also when a colleague books at the same time', async () => {
  const { line, sku, code } = purchase()
  const before = waiting(sku.id)
  await openApp('pages/warehouse/buyer/buyerWarehousing', {}, 'keeper')
  // These 10 leave 2 to come: two scans are taken, and the third is refused. They are booked after
  // the page was opened, so the limit has to be fetched with the scan.
  await receive(line.id, 10)
  await scanNext(code)
  await scanNext(code)
  await says('X2')
  await scanNext(code)
  await says(`${sku.code},当前入库的数量已经超过了采购单购买的数量`)
  // Now 11 are in and 2 are counted, one too many. The first attempt only reports the change, the
  // second is refused, and the card shows that 1 is left. After the reset a single scan fills the
  // 12.
  await receive(line.id, 1)
  await choose('入库')
  await says('数量刚才有变化，请核对后重试')
  await choose('入库')
  await says('当前入库的数量已经超过了采购单购买的数量')
  await expect.element(page.getByRole('article')).toHaveTextContent('可入库1件')
  await choose('重置')
  await scanNext(code)
  await choose('入库')
  await says('入库成功')
  expect(waiting(sku.id)).toBe(before + 12)
})

test('counted garments are sent again only when the user wants it, if no answer came', async () => {
  const { sku, code } = purchase()
  const before = waiting(sku.id)
  // The request is carried out but its answer never comes, so the page cannot know whether the
  // garment was booked.
  const comeBack = loseNetwork('stockEntryBillDetail/add')
  await openApp('pages/warehouse/buyer/buyerWarehousing', {}, 'keeper')
  await scanNext(code)
  await says('X1')
  await choose('入库')
  await says('没有收到服务器的回应，不确定是否已经成功，请先核对')
  comeBack()
  await openApp('pages/warehouse/buyer/buyerWarehousing', {}, 'keeper')
  // The count is still there after reopening, as it may not have been booked.
  await says('X1')
  await choose('入库')
  // The user declines to send it again. The stock is up by 1 nonetheless, which shows that the
  // first request had arrived.
  await reply(sendAgain, '不用了')
  expect(waiting(sku.id)).toBe(before + 1)
})

test('bought garments come in by the lines of their bill', async () => {
  const { order, line, sku } = purchase()
  const before = waiting(sku.id)
  await openApp('pages/warehouse/index', {}, 'keeper')
  await press('选择采购单号')
  await page.getByText(order.entryBillNum).click()
  await shows('pages/warehouse/index')
  const card = cardOf(sku.code)
  await expect.element(card).toHaveTextContent('定金(未结算)')
  await card.getByRole('checkbox').click()
  await choose('确认入库')
  await says('请填写数量')
  await card.getByRole('spinbutton').fill('2.5')
  await choose('确认入库')
  await says('只能输入正整数，且不为0，不为空格')
  // Too many is only asked about on this page, not refused, so the user can cancel and correct the
  // number.
  await card.getByRole('spinbutton').fill('1000000000')
  await choose('确认入库')
  await says('入库数量超过了采购数量，是否确认入库')
  await press('取消')
  const left = line.quantity - receivedGarments(line)
  await card.getByRole('spinbutton').fill(String(left))
  // With 20 left, this makes it 19 while the field still says 20. The first confirmation reports
  // the change; the second asks about 20 pieces against 19.
  await receive(line.id, 1) // by a colleague
  await choose('确认入库')
  await says('数量刚才有变化，请核对后重试')
  await choose('确认入库') // it is ticked still
  await reply(`入库${left}件，差异数${left - 1}件`, '取消')
  await card.getByRole('spinbutton').fill('5')
  await choose('确认入库')
  await says('入库成功')
  // The 5 from the page and the colleague's 1; none of the cancelled attempts was booked.
  expect(waiting(sku.id)).toBe(before + 6)

  await card.getByRole('checkbox').click()
  await choose('完成入库')
  await reply('完成后不能再入库，是否确认完成')
  await says('完成入库成功')
  await expect.element(card).toHaveTextContent('完成入库')
  await expect.element(card.getByRole('spinbutton')).toBeDisabled()
  expect(purchaseSkus.get(line.id).closed).toBe(true)
})

test('defects of the tail section, whose count goes on after a break, and spoilt samples come into stocks of their own', async () => {
  // Exactly two defects are needed: one is scanned before the break and one after it, and a third
  // must find nothing left.
  const { flowId, skuId } = faultLines.find(({ kind, quantity }) => kind === 'defect' && quantity === 2)!
  const tag = tagCode({ stickerType: 1, flowId, skuId, orderId: 'CG1004', lineGoodsNum: skus.get(skuId).code })
  const before = [waiting(skuId), waiting(skuId, 3), waiting(skuId, 4)]
  await openApp('pages/warehouse/afterbody/pointModel', {}, 'keeper')
  await scanNext(tag)
  await expect.element(page.getByLabelText('采购单号')).toHaveValue('CG1004')
  await press('点击开启逐件扫码')
  await scanNext(tag)
  await says('X1')
  await openApp('pages/warehouse/afterbody/pointModel', {}, 'keeper')
  await expect.element(page.getByLabelText('采购单号')).toHaveValue('CG1004')
  // No button is pressed after reopening: the order, the count of 1 and the scanning piece by
  // piece have all been kept.
  await scanNext(tag)
  await says('X2')
  await choose('入库')
  await says('入库成功')
  // Booking ended the scanning piece by piece, so it has to be switched on again.
  await press('点击开启逐件扫码')
  await scanNext(tag)
  await choose('入库')
  await says(`${skus.get(skuId).code}的次品只剩0件可入库`)

  // The same tag is accepted here although its defects are used up, since spoilt samples go into
  // another stock.
  await openApp('pages/warehouse/sample/defectiveWarehouse', {}, 'keeper')
  await scanNext(tag)
  await says('X1')
  await choose('入库')
  await press('确认')
  await says('入库成功')
  expect([waiting(skuId), waiting(skuId, 3), waiting(skuId, 4)]).toEqual([before[0], before[1] + 1, before[2] + 2])
})
