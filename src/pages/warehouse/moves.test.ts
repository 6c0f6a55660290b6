/*
 * Moves goods between positions in three ways: one article from several positions, chosen rolls
 * from one position, and everything that lies on a position. Scans fill the fields step by step,
 * and attempts made too early must name what is still missing. The stock is compared before and
 * after, since a success message alone doesn't show where the goods went. The last test also takes
 * defects off their position on another page.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { watch } from 'vue'
import { sumBy } from '@/domain/arithmetic'
import { materialCode, packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { message } from '@/utils/messages'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { skus } from '../../../backend/styles/styles'
import { positions } from '../../../backend/warehouse/positions'
import { book, lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, loseAnswer, openApp, press, says, scanNext, tab } from '../../../tests/app'

const { keeper } = memberIds

const field = (name: string) => page.getByRole('combobox', { name })

const idOf = (name: string) => positions.find(({ position }) => position === name)!.id
const label = (name: string) => positionCode({ depotDetailId: idOf(name), position: name })

/**
 * Expects the reason straight after the button, without the confirmation that move() has to give.
 */
async function refused(reason: string) {
  await choose('确认移仓')
  await says(reason)
}

async function move() {
  await choose('确认移仓')
  await press('确认')
  await says('操作成功')
}

test('goods leave two positions for a third one, to the last decimal', async () => {
  const { id: goodsStockId } = stockItemOf(2, 6)
  const names = ['M-01-02', 'M-02-01', 'M-09-01']
  // One sum for each name, in the order of names: destination, first source, second source.
  const lies = () => names.map((name) => sumBy(lying({ goodsStockId, depotDetailId: idOf(name) }), 'quantity'))
  for (const [name, quantity] of [
    ['M-02-01', 27.432],
    ['M-09-01', 0.3],
  ] as const)
    book(12, [{ goodsStockId, depotDetailId: idOf(name), quantity }], acting(keeper))

  await openApp('pages/warehouse/goodsMoveStock', undefined, 'keeper')
  // A position means nothing on this tab until the goods are known. After them, the first position
  // scanned becomes the source and the next one the destination.
  await scanNext(label('M-02-01'))
  await says('请先扫描商品二维码')
  await scanNext(materialCode(6))
  await expect.element(page.getByLabelText('商品编码')).toHaveValue('螺纹罗口布LW4410')
  await refused('请选择移出仓')
  await scanNext(label('M-02-01'))
  await expect.element(field('移出仓')).toHaveTextContent('M-02-01')
  await scanNext(label('M-01-02'))
  await expect.element(field('移入仓')).toHaveTextContent('M-01-02')
  // A packaging position can't take fabric. The destination is asked for again afterwards, which
  // is why M-01-02 is scanned a second time.
  await scanNext(label('B-01-01'))
  await says('请扫描物料仓位二维码')
  await refused('请扫描移入仓二维码')
  await scanNext(label('M-01-02'))
  await refused('请勾选列表数据')

  // A further source is picked from the list, because a scan would now be taken as the
  // destination.
  await field('移出仓').click()
  await page.getByRole('option', { name: 'M-09-01' }).click()
  await press('确定')
  const quantity = cardOf('M-09-01').getByRole('spinbutton')
  // M-09-01 holds 0.3: 0.4 is more than that, 0.125 would fit but has three decimals, and 0 moves
  // nothing.
  for (const [typed, reason] of [
    ['0.4', '移出数量不能大于仓库数量'],
    ['0.125', '请输入保留两位小数的值'],
    ['0', '请填写移入数量'],
  ]) {
    await quantity.fill(typed)
    await refused(reason)
  }
  await quantity.fill('0.1')
  // M-09-01 isn't clicked and still moves, its quantity having been typed. M-02-01 keeps the
  // proposed 27.432, so the limit of two decimals must not stop a quantity that nobody typed.
  await cardOf('M-02-01').getByRole('checkbox').click()
  await move()
  // 27.432 + 0.1 = 27.532 arrive and 0.3 − 0.1 = 0.2 stay. Plain floating point gives
  // 0.19999999999999998 for the latter, which toEqual would reject.
  expect(lies()).toEqual([27.532, 0, 0.2])
})

test('one roll leaves its position, whichever is scanned first', async () => {
  const { id: goodsStockId } = stockItemOf(2, 2)
  const rolls = (name: string) => lying({ goodsStockId, depotDetailId: idOf(name) }).map(({ stripId }) => stripId)
  await openApp('pages/warehouse/goodsMoveStock', undefined, 'keeper')
  await tab('仓位移商品')
  // The goods are scanned before any position, and must be kept until the position follows.
  await scanNext(materialCode(2))
  await expect.element(field('商品编码')).toHaveTextContent('斜纹牛仔布XW1086')
  await refused('请选择移出仓')
  await scanNext(label('M-01-01'))
  await refused('请选择移入仓')
  // Packaging doesn't lie on M-01-01. The failed scan also empties the goods field, so the
  // material has to be scanned again.
  await scanNext(packagingCode(1))
  await says('在当前仓位中未找到该商品')
  await refused('请选择商品编码')
  await scanNext(materialCode(2))
  await scanNext(label('M-02-01'))
  await refused('请勾选条数')
  await cardOf('条数编号 1007').getByRole('checkbox').click()
  await move()
  // Strip 1007 has the id 7; strip 6 from the same position must stay where it was.
  expect([rolls('M-01-01'), rolls('M-02-01')]).toEqual([[6], [7]])
})

// foreign is a position of another family than from and to, and family is the name by which the
// refusal calls the source's kind.
test.each([
  { what: 'packaging', from: 'B-01-01', to: 'B-01-02', foreign: 'M-01-01', family: '包材仓位' },
  { what: 'rolls', from: 'M-01-01', to: 'M-09-01', foreign: 'C-01-01', family: '物料仓位' },
  { what: 'garments', from: 'C-01-02', to: 'C-01-01', foreign: 'B-01-01', family: '成品仓位' },
])('all that lies on a position moves: $what', async ({ from, to, foreign, family }) => {
  const lies = (name: string) => sumBy(lying({ depotDetailId: idOf(name) }), 'quantity')
  // Taken before the move, as the destination may already hold something that has to be added to
  // the expected sum.
  const [moving, there] = [lies(from), lies(to)]
  // With an empty source the comparison at the end would hold even if nothing moved.
  expect(moving).toBeGreaterThan(0)
  await openApp('pages/warehouse/goodsMoveStock', undefined, 'keeper')
  await tab('仓位商品全移')
  await scanNext(label(from))
  await says('商品清单')
  await scanNext(label(foreign))
  await says(`请扫相同类型的仓位码,当前移出仓类型为【${family}】`)
  // The foreign position must not have been taken as the destination.
  await refused('请选择移入仓')
  await scanNext(label(to))
  await expect.element(field('移入仓')).toHaveTextContent(to)
  await move()
  expect([lies(from), lies(to)]).toEqual([0, there + moving])
})

test('a move whose answer got lost is told as done, also when nothing is left on the position', async () => {
  await openApp('pages/warehouse/goodsMoveStock', undefined, 'keeper')
  await tab('仓位商品全移')
  await scanNext(label('B-01-01'))
  await says('商品清单')
  await scanNext(label('B-01-02'))
  await expect.element(field('移入仓')).toHaveTextContent('B-01-02')
  // The move empties B-01-01, so whatever the page does after the lost answer, it finds nothing
  // there to move.
  loseAnswer('moveByBatch')
  const said: string[] = []
  // Synchronous flushing catches every message as it is set; by default, several changes within
  // one tick would be seen as one. Cleared messages are skipped.
  watch(message, (now) => now && said.push(now.text), { flush: 'sync' })
  await choose('确认移仓')
  await press('确认')
  await says('操作成功')
  // Exactly one message: no error may flash up before the success.
  expect(said).toEqual(['操作成功'])
})

test('defects of a SKU are told from its good pieces, and both keep to their depots', async () => {
  const { id: skuId, code } = skus.get(1)
  const places = ['C-01-01', 'C-01-02', 'W-01-01']
  // Two rows, good pieces (0) and defects (4), each with its quantities in the order of places.
  const lies = () =>
    ([0, 4] as const).map((kind) =>
      places.map((name) =>
        sumBy(lying({ goodsStockId: stockItemOf(0, skuId, kind).id, depotDetailId: idOf(name) }), 'quantity'),
      ),
    )
  book(12, [{ goodsStockId: stockItemOf(0, skuId).id, depotDetailId: idOf('C-01-01'), quantity: 5 }], acting(keeper))
  book(12, [{ goodsStockId: stockItemOf(0, skuId, 4).id, depotDetailId: idOf('W-01-01'), quantity: 2 }], acting(keeper))
  const before = lies()

  await openApp('pages/warehouse/goodsMoveStock', undefined, 'keeper')
  await scanNext(code)
  // Scanned as the source, the position decides which kind is meant: defects lie here, so C-01-02
  // is refused as their destination.
  await scanNext(label('W-01-01'))
  await expect.element(cardOf('W-01-01')).toHaveTextContent('尾部次品')
  await scanNext(label('C-01-02'))
  await says('只能扫设置的尾部次品默认仓库的仓位')
  await choose('重置')
  await scanNext(code)
  await scanNext(label('C-01-01'))
  // The reverse case: with good pieces as the goods, the defects' position is refused as the
  // destination.
  await scanNext(label('W-01-01'))
  await says('次品仓库的仓位不能放正品')
  await scanNext(label('C-01-02'))
  // Defects are added as a second source beside the good pieces. Ticking them is allowed, but
  // moving them to C-01-02 is refused.
  await field('移出仓').click()
  await page.getByRole('option', { name: 'W-01-01' }).click()
  await press('确定')
  await cardOf('W-01-01').getByRole('checkbox').click()
  await refused('只能扫设置的尾部次品默认仓库的仓位')
  // The second click removes the tick, so that only good pieces are moved.
  await cardOf('W-01-01').getByRole('checkbox').click()
  await cardOf('C-01-01').getByRole('checkbox').click()
  await move()
  const [[from, to, ...others], defects] = before
  // C-01-01 is emptied into C-01-02, and the row of defects is the same as before.
  expect(lies()).toEqual([[0, from + to, ...others], defects])

  await openApp('pages/warehouse/offShelf/productOffShelf', undefined, 'keeper')
  await tab('仓位下商品')
  await scanNext(label('W-01-01'))
  // The code is that of the SKU, for good pieces and defects alike; the scanned position makes it
  // the defects.
  await scanNext(code)
  await expect.element(field('商品编码')).toHaveTextContent(`${code}（尾部次品）`)
  await choose('确认下架')
  await press('确认')
  await says('操作成功')
  expect(lies()[1]).toEqual([0, 0, 0])
})
