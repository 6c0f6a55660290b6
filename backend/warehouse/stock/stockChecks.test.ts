/*
 * Runs stock checks, clearings, put-aways and moves through the API calls and compares the
 * quantities that then lie at each place. Each test starts from fresh records as the keeper, so
 * the figures rest on the starting stock: 3000 bags on B-01-01 and 500 incoming. Refusals are
 * tested together with the stock afterwards, since a refused request must leave it as it was.
 */
import { beforeEach, expect, test } from 'vitest'
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { anyCheck } from '@/domain/warehouse/stockCheck'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { positions } from '../positions'
import { lying, stockItemOf } from './stock'

/**
 * The page is large enough for all checks a test makes.
 */
const everything = { currentPage: 1, pageSize: 99 }

beforeEach(() => {
  startAfresh()
  as(memberIds.keeper)
})

/**
 * Looked up at each call, and so after the records were started afresh, instead of once when the
 * module loads.
 */
const bags = () => stockItemOf(4, 1).id
const shelf = () => positions.find(({ position }) => position === 'B-01-01')!.id

/**
 * beforeQuantity is what the person counting was shown; it must equal the booked stock or the
 * count is refused.
 */
const count = (beforeQuantity: number, afterQuantity: number | string) =>
  depot.checkByQuantity({
    goodsStockId: bags(),
    depotId: 3,
    depotDetailId: shelf(),
    beforeQuantity,
    afterQuantity,
    source: 0,
    type: 2,
  })

// The cases cover both directions and the limit: 10 are taken away, 5 are added, or all 3000 go.
test.each([
  { what: 'fewer', counted: 2990 },
  { what: 'more', counted: 3005 },
  { what: 'none', counted: 0 },
])('what was counted is what is there: $what', async ({ counted }) => {
  await count(3000, counted)
  expect(sumBy(lying({ goodsStockId: bags(), depotDetailId: shelf() }), 'quantity')).toBe(counted)
  const [check] = await depot.goodsStockCheckMaterialList({ ...anyCheck, ...everything })
  expect(check).toMatchObject({ beforeQuantity: 3000, afterQuantity: counted, position: 'B-01-01', userName: '黄丽' })
})

test('a count of what has moved meanwhile, of nothing or of less than is locked changes nothing', async () => {
  await expect(count(2999, 2990)).rejects.toBe('库存已变动，请刷新后重新盘点')
  // An empty entry must not pass for 0, because 0 is a valid count that would clear the shelf.
  await expect(count(3000, '')).rejects.toBe('请填写盘点数量')
  await expect(count(3000, -1)).rejects.toBe('请填写盘点数量')
  // 3000 on the shelf and 500 incoming, both untouched.
  expect(sumBy(lying({ goodsStockId: bags() }), 'quantity')).toBe(3500)

  const denim = { goodsStockId: stockItemOf(2, 2).id }
  // Several strips may lie on one position, so the positions are made distinct before they are
  // sent.
  const places = [...new Set(lying(denim).map(({ depotDetailId }) => depotDetailId))]
  const jsonArray = JSON.stringify(places.map((depotDetailId) => ({ ...denim, depotDetailId })))
  await expect(stock.positionClearingByStrip({ jsonArray })).rejects.toBe('库存已被采购单锁定，请先取消锁单')
  // One locked part stops the whole clearing, and all 275 are still there.
  expect(sumBy(lying(denim), 'quantity')).toBe(275)
})

test('goods move and come off their position; a put-away is taken back as long as its goods lie there', async () => {
  const [from, to] = ['B-01-01', 'B-01-02'].map((name) => positions.find(({ position }) => position === name)!.id)
  // Position 0 gives the incoming stock.
  const at = (depotDetailId: number) => sumBy(lying({ goodsStockId: bags(), depotDetailId }), 'quantity')
  const put = { goodsStockId: bags(), depotDetailId: to, shelvesNumber: 200 }
  await stock.materialAddToShelf({ goodsDepotPositions: JSON.stringify([put]) })
  const [record] = await depot.findMaterialOnShelfRecords({ materialId: 1 })
  expect(record).toMatchObject({ number: 200, position: 'B-01-02', orderId: 'CG1009' })
  await depot.materialOnShelfRecordDelete({ offShelfJson: JSON.stringify([record]) })
  // The 200 put away have gone back to the incoming stock: 300 + 200 = 500.
  expect([at(0), at(from), at(to)]).toEqual([500, 3000, 0])

  const beforeStr = JSON.stringify([{ depotId: 3, depotDetailId: from, beforeQuantity: 1000 }])
  const target = { goodsStockId: bags(), afterDepotId: 3, afterDepotDetailId: to, afterQuantity: 1000 }
  await depot.goodsDepotMoveByQuantityBatch({ ...target, beforeStr })
  const off = { materialId: 1, goodsStockId: bags(), depotId: 3, depotDetailId: to, number: 400 }
  await depot.materialOffShelf({ offShelfJson: JSON.stringify([off]) })
  // 1000 move from 3000 to the empty position, then 400 of them come off it: 500 + 400 incoming,
  // 2000 left, 600 at the target.
  expect([at(0), at(from), at(to)]).toEqual([900, 2000, 600])
  // A move between positions leaves no put-away record, although goods lie there now.
  expect(await depot.findMaterialOnShelfRecords({ materialId: 1 })).toEqual([])
  const foreign = positions.find(({ position }) => position === 'M-01-01')!.id
  await expect(depot.goodsDepotMoveByQuantityBatch({ ...target, beforeStr, afterDepotDetailId: foreign })).rejects.toBe(
    '请扫描包材仓位二维码',
  )
})
