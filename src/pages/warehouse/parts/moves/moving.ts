/*
 * Moves goods between positions, in a flow that the tabs share. `useMove` collects scans through
 * the tab's `take`, asks for confirmation, and then lets the tab move and start over. The tabs
 * find their rows with `goodsNamed` or `stockOn`, describe them with `looksOfMove` and send them
 * with `moveGoods` or `moveAll`. Rows without a `depotType` are garments and take a path of their
 * own; the others differ by family and by whether they are counted in strips.
 */
import { handleAnyCode } from '@/api/scannedCodes'
import {
  goodsDepotMoveByQuantityBatch,
  goodsListDepot,
  moveByBatch,
  moveByQuantityBatch,
  moveByStripBatch,
  productMovePosition,
} from '@/api/warehouse/depotApi'
import { agrees } from '@/components/actions/agrees'
import { useStation } from '@/components/scan/useStation'
import { sumBy } from '@/domain/arithmetic'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { offShelfRows, type OffShelfRow } from '@/domain/warehouse/offShelf'
import type { PlacedStrip } from '@/domain/warehouse/positions'
import { withUnit } from '@/domain/warehouse/units'
import { type Looks, toastSuccess } from '@/utils/messages'
import { areAsSeen, type Bookings } from '@/utils/sending/bookings'
import { shelvedGoods } from '../shelvedGoods'
import type { Target } from '../target'

/** All of it, unless the user takes less. */
export const rowsToMove = (found: readonly PlacedStrip[], before?: readonly OffShelfRow[]) =>
  offShelfRows(found, before, ({ number }) => number)

/**
 * What a tab must supply. `renew` and `books` are handed on both to the station and to the check
 * that the figures are still as seen.
 */
interface Tab {
  take: (label: ScannedCode) => Promise<unknown>
  /** Why what the tab shows can't move. */
  fault: () => string | undefined | Promise<string | undefined>
  move: () => Promise<unknown>
  /** What moves where. */
  about: () => Looks
  startOver: () => void
  renew: () => unknown
  books: () => Bookings
}

/** Scans say what moves and where to; then it is confirmed. */
export const useMove = ({ take, fault, move, about, startOver, ...figures }: Tab) =>
  useStation({
    read: handleAnyCode,
    take,
    async send() {
      // While the question is open the stock may change, so the figures can be renewed and
      // compared; without consent nothing is sent and the rows stay.
      if (!(await agrees('是否确认移仓', { fault, looks: about, renew: () => areAsSeen(figures) }))) return
      await move()
      toastSuccess('操作成功')
      // Reached only when the move went through; a failed one throws before and keeps what was
      // scanned.
      startOver()
    },
    ...figures,
  })

/** Rows of the same goods, or all that lies on a position. */
export function looksOfMove(rows: readonly OffShelfRow[], { position: target }: Target): Looks {
  // Two rows of one code with 3 and 4 show that code, both positions and the sum 7 with its unit.
  // Rows of two codes show 2种商品 and 2项, as their quantities may not share a unit.
  const goods = [...new Set(rows.map(({ code }) => code))]
  const name = [goods.length > 1 ? `${goods.length}种商品` : goods[0], ...new Set(rows.map(({ position }) => position))]
  // Needs at least one row.
  const [{ unit }] = rows
  const quantity = goods.length > 1 ? `${rows.length}项` : withUnit({ number: sumBy(rows, 'shelvesNumber'), unit })
  return { about: [[name.join(' · '), quantity]], to: ['移入仓', target] }
}

export const nothingThere = '当前仓位没有库存'

/** All that lies on the position that goods are to leave. */
export async function stockOn(depotDetailId: Id) {
  // The first entry only tells the family; that family's own lookup then lists the position.
  const [first] = await goodsListDepot({ depotDetailId, currentPage: 1, pageSize: 200 })
  return first ? shelvedGoods[first.depotType].stockOn([depotDetailId]) : []
}

/** The goods that a label names, of whatever family; nothing for other labels. */
export async function goodsNamed(label: ScannedCode) {
  // Families are asked one by one, and the first to know the label wins.
  for (const family of Object.values(shelvedGoods)) {
    const id = await family.goodsOn(label)
    if (id) return { ...family, id }
  }
}

/** Rows of the same goods, from wherever they lie. */
export function moveGoods(chosen: readonly OffShelfRow[], target: Target) {
  // Rows set to zero or left blank stay where they are. At least one has to remain, since the
  // first decides how all are sent.
  const rows = chosen.filter(({ shelvesNumber }) => Number(shelvesNumber))
  const [{ depotType, goodsStockId, receiveWay }] = rows
  if (!depotType) return moveGarments(rows, target)
  const goods = { goodsStockId, afterDepotId: target.depotId, afterDepotDetailId: target.depotDetailId }
  const lines = JSON.stringify(
    rows.map(({ majorStripId, depotId, depotDetailId, shelvesNumber: beforeQuantity }) => ({
      majorStripId,
      depotId,
      depotDetailId,
      beforeQuantity,
    })),
  )
  if (receiveWay === receiveWays.strips) return moveByStripBatch({ ...goods, listStripStr: lines })
  // The total that arrives, while `lines` says how much leaves each place: 3 and 4 give 7.
  const afterQuantity = sumBy(rows, 'shelvesNumber')
  const act = depotType === goodsFamilies.materials ? moveByQuantityBatch : goodsDepotMoveByQuantityBatch
  return act({ ...goods, afterQuantity, beforeStr: lines })
}

/** Everything that lies on a position. */
export function moveAll(rows: readonly OffShelfRow[], target: Target) {
  // The first row decides for all, so garments can't be mixed with other goods.
  if (!rows[0].depotType) return moveGarments(rows, target)
  // Each line carries its own goods and target, as the goods may differ; those without strips send
  // an empty `majorStripId`.
  const lines = rows.map(({ goodsStockId, depotId, depotDetailId, shelvesNumber: quantity, majorStripId = '' }) => ({
    goodsStockId,
    depotId,
    depotDetailId,
    afterDepotId: target.depotId,
    afterDepotDetailId: target.depotDetailId,
    quantity,
    majorStripId,
  }))
  return moveByBatch({ jsonStr: JSON.stringify(lines) })
}

/**
 * Garments are sent per SKU, with both ends of the move on each line.
 */
function moveGarments(rows: readonly OffShelfRow[], target: Target) {
  const lines = rows.map(({ skuId, goodsStockId, depotId, depotDetailId, shelvesNumber: number }) => ({
    skuId,
    goodsStockId,
    fromDepotId: depotId,
    fromDepotDetailId: depotDetailId,
    toDepotId: target.depotId,
    toDepotDetailId: target.depotDetailId,
    number,
  }))
  return productMovePosition({ move: JSON.stringify(lines) })
}
