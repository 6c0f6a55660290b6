/*
 * Books goods in without a purchase: packaging, fabrics by strips, counted bundles and garments.
 * Each test collects rows by scanning or picking, tries input that must be refused, and then
 * compares the stock that has no position yet. The last one starts from an approved application
 * and checks when its open work counts as done.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { materialCode, packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { applications, processIdOf } from '../../../../backend/approvals/applications'
import { openWork } from '../../../../backend/approvals/approvedWork'
import { garments } from '../../../../backend/samples/garments'
import { returningPieces } from '../../../../backend/samples/lending/pieces'
import { materials } from '../../../../backend/styles/materials/materials'
import { packagings } from '../../../../backend/styles/materials/packaging'
import { skus } from '../../../../backend/styles/styles'
import { bookings, lying, stockItemOf } from '../../../../backend/warehouse/stock/stock'
import { cardOf, choose, openApp, press, reply, says, scanNext } from '../../../../tests/app'

/**
 * Goods booked in here lie under depotDetailId 0, so they are looked up there and not on a named
 * position.
 */
const waiting = (...goods: Parameters<typeof stockItemOf>) =>
  lying({ goodsStockId: stockItemOf(...goods).id, depotDetailId: 0 })

test('40 gift bags come in without a document', async () => {
  // A copy under another name, so that two kinds of packaging can be scanned and only one booked.
  const { id } = packagings.add({ ...packagings.get(1), name: '礼品袋' })
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  await scanNext(positionCode({ depotDetailId: 1, position: 'M-01-01' }))
  await says('请扫描包材二维码')
  await scanNext(packagingCode(1))
  await scanNext(packagingCode(id))
  await expect.element(cardOf('礼品袋')).toBeVisible()
  // Scanning alone doesn't tick a row, so there is nothing to book yet.
  await choose('确认入库')
  await says('请勾选数据')
  await cardOf('礼品袋').getByRole('checkbox').click()
  // A negative quantity is treated like a missing one.
  await cardOf('礼品袋').getByRole('spinbutton').fill('-40')
  await choose('确认入库')
  await says('勾选的数据缺少入库数量')
  await cardOf('礼品袋').getByRole('spinbutton').fill('40')
  await cardOf('礼品袋').getByLabelText('操作说明').fill('门店退回')
  await choose('确认入库')
  await says('添加入库成功,请到包材库存查看')
  await expect.element(cardOf('礼品袋')).not.toBeInTheDocument()
  // Opened afresh, the page must still list the row that wasn't booked, while the booked one was
  // gone already.
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  await expect.element(cardOf('自封袋30*40')).toBeVisible() // nobody has ticked it
  expect(sumBy(waiting(4, id), 'quantity')).toBe(40)
  // The booking just made is expected at the head of the list, with the typed remark.
  expect(bookings.all()[0]).toMatchObject({ type: 12, opeDesc: '门店退回' })
})

test('a fabric comes in by its strips; rows that stayed blank are none', async () => {
  const fabric = materials.find(({ receiveWay }) => receiveWay === 0)!
  // The fabric may have strips waiting already, so only the increase counts.
  const before = waiting(2, fabric.id).length
  await openApp('pages/warehouse/other/otherStockAddMajor', {}, 'keeper')
  await scanNext(materialCode(fabric.id))
  await page.getByRole('button', { name: /增加入库条数/ }).click()
  // The dialog starts with one row. Two more make three, of which the last stays blank and must
  // not become a strip.
  await press('添加行')
  await press('添加行')
  // Which of the two labels appears depends on how the fabric is measured.
  const quantities = page.getByLabelText(/公斤数|米数/)
  await quantities.nth(0).fill('-5')
  await press('确认')
  await says('请填写数量')
  await quantities.nth(0).fill('20.25')
  // The limit of 500 holds for a single strip, and is checked before any row is taken over.
  await quantities.nth(1).fill('500.5')
  await press('确认')
  await says('一条布的数量不能大于500')
  await quantities.nth(1).fill('30.5')
  await press('确认')
  // The card shows the sum of the strips, 20.25 + 30.5 = 50.75.
  await expect.element(cardOf(fabric.templateName)).toHaveTextContent('50.75')
  await choose('确认入库')
  await says('添加入库成功,请到物料库存查看')
  const strips = waiting(2, fabric.id)
  expect(strips.length).toBe(before + 2)
  expect(strips.slice(-2).map(({ quantity }) => quantity)).toEqual([20.25, 30.5])
})

test('bundles that are neither weighed nor measured tell how many they hold', async () => {
  // The copy is received in bundles like a fabric, but its quantity field is labelled neither with
  // weight nor with length.
  const { id } = materials.add({ ...materials.get(4), templateName: '松紧带SJ01', receiveWay: 0 })
  await openApp('pages/warehouse/other/otherStockAddMajor', {}, 'keeper')
  await scanNext(materialCode(id))
  await page.getByRole('button', { name: /增加入库条数/ }).click()
  await press('添加行')
  const quantities = page.getByLabelText('数量', { exact: true })
  // Fabrics take fractions such as 20.25, whereas here 200.5 is refused because pieces are counted
  // whole.
  await quantities.nth(0).fill('200.5')
  await quantities.nth(1).fill('50')
  await press('确认')
  await says('只能输入正整数，且不为0，不为空格')
  await quantities.nth(0).fill('200')
  await press('确认')
  await choose('确认入库')
  await says('添加入库成功,请到物料库存查看')
  // The material is new, so the whole list can be compared without a count from before.
  expect(waiting(2, id).map(({ quantity }) => quantity)).toEqual([200, 50])
})

test('garments are scanned or picked, each SKU once', async () => {
  // Two SKUs of one category, which the search by style number below has to offer together.
  const [sku, other] = skus.all(({ categoryId }) => categoryId === skus.get(1).categoryId).reverse()
  const before = [sku, other].map(({ id }) => sumBy(waiting(0, id), 'quantity'))
  await openApp('pages/warehouse/other/otherStockAddProduct', {}, 'keeper')
  await scanNext(sku.code)
  await cardOf(sku.code).getByRole('spinbutton').fill('3')
  // Scanning the same SKU again must neither add a row nor change the 3 already typed.
  await scanNext(sku.code)
  await choose('添加新成品')
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: '查询', exact: true }).click()
  await says('请输入款式编号')
  await dialog.getByPlaceholder('款式编号').fill('2031')
  await dialog.getByRole('button', { name: '查询', exact: true }).click()
  // Both are picked with 7, though the first is in the list already. It keeps its 3, and only the
  // other one comes in with 7.
  for (const { code } of [sku, other]) {
    const offered = dialog.getByRole('article').filter({ hasText: code })
    await offered.getByRole('checkbox').click()
    await offered.getByRole('spinbutton').fill('7')
  }
  await dialog.getByRole('button', { name: '确认', exact: true }).click()
  await choose('确认入库')
  await says('添加入库成功,请到成品库存查看')
  expect([sku, other].map(({ id }) => sumBy(waiting(0, id), 'quantity'))).toEqual([before[0] + 3, before[1] + 7])
})

test('the keeper is asked before a garment that came back stays unbooked', async () => {
  const back = applications.find(({ fields }) => fields.applyReason === '直播结束，先还一件')!
  const [{ id: lineId }] = back.fields.applyDetailList
  // Records a garment as coming back for the first line of the application, which gives the page
  // something to book.
  returningPieces.add({ applicationId: back.id, lineId, garmentId: garments.all()[0].id, confirmTime: back.createTime })
  await openApp('pages/warehouse/other/otherStockAddProduct', { refId: processIdOf(back) }, 'keeper')
  const quantity = cardOf('JY2044-Q卡其S').getByRole('spinbutton')
  // The quantity comes from the application; lowering it to 1 leaves one piece short.
  await expect.element(quantity).toHaveValue('2')
  await quantity.fill('1')
  await choose('确认入库')
  // The s flag lets the pattern run across line breaks in the question. Declining must book
  // nothing, so the work stays open.
  await reply(/没有全部入库.*少1件/s, '取消')
  expect(openWork(back)).toHaveLength(1)
  await choose('确认入库')
  await reply(/没有全部入库/)
  await says('添加入库成功,请到成品库存查看')
  // Once the keeper agrees, the work is closed even though one piece was left out.
  expect(openWork(back)).toEqual([])
})
