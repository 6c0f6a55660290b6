// Depots and the positions in them. What lies there is told by `stock/`, which builds on this file.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { positionCode } from '@/domain/codes/warehouseLabels'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import type { Depot, Position } from '@/domain/warehouse/positions'
import { pageOf, Records, telling } from '../records'
import { offerCodes } from '../scannable'
import { answer, toAll } from '../server'

/**
 * The order of this list matters: positions and depotConfig name depots by their place in it,
 * counted from 1, so 6 is the receiving area. Put new depots at the end.
 */
export const depots = new Records<Depot>(() => [
  { name: '面辅料仓', depotType: goodsFamilies.materials },
  { name: '成品仓', depotType: goodsFamilies.garments },
  { name: '包材仓', depotType: goodsFamilies.packaging },
  { name: '尾部次品仓', depotType: goodsFamilies.garments },
  { name: '样衣次品仓', depotType: goodsFamilies.garments },
  { name: '尾部收货区', depotType: goodsFamilies.garments },
])

/**
 * An empty part means that the position suits every garment part, which positionsFor relies on.
 */
const position = (depotId: number, name: string, part = '') => ({ depotId, position: name, part })

export const positions = new Records<Position>(() => [
  position(1, 'M-01-01', '主面料'),
  position(1, 'M-01-02', '主面料'),
  position(1, 'M-02-01', '前门襟,门襟,袖口,领口'),
  position(1, 'M-09-01'),
  position(2, 'C-01-01'),
  position(2, 'C-01-02'),
  position(3, 'B-01-01'),
  position(3, 'B-01-02'),
  position(4, 'W-01-01'),
  position(5, 'Y-01-01'),
  position(6, 'T-01-01'),
  position(6, 'T-01-02'),
])

/** The default depots of some receipts, and of goods that are delivered and no stock yet. */
export const depotConfig = { purchaseProduct: 2, inferiorWeibu: 4, inferiorSample: 5, tailReceive: 6 }

/**
 * Takes the id of a position, not of a depot.
 */
export const depotOf = (depotDetailId: string | number) => depots.get(positions.get(depotDetailId).depotId)

offerCodes(() =>
  positions.all().map(({ id, position }) => ({
    title: `仓位 ${position}`,
    text: positionCode({ depotDetailId: id, position }),
  })),
)

/** The receiving area holds what is no stock yet. */
export const keepsStock = ({ depotId }: Position) => depotId !== depotConfig.tailReceive

answer(
  depot.getDepotDetail,
  ({ id, type }) => {
    // An unknown position and one in the receiving area both leave home without a depot, so the
    // comparison below fails and the answer is null, as it is for a depot of another family.
    const home = positions.find((each) => each.id === Number(id) && keepsStock(each)) && depotOf(id)
    if (home?.depotType !== Number(type)) return null
    return { ...positions.get(id), depotDetailId: Number(id), depotName: home.name }
  },
  toAll,
)

// The receiving area is left out of what is told.
answer(depot.depotConfigFind, () => telling(depotConfig, 'purchaseProduct', 'inferiorWeibu', 'inferiorSample'), toAll)

/**
 * Ids from a request may be text, while depotId is a number.
 */
export const positionsIn = (depotId: string | number) => positions.inOrder((each) => each.depotId === Number(depotId))

/**
 * The family is that of the depot. For garments this includes the receiving area, as keepsStock is
 * not asked here.
 */
export const positionsOf = (family: GoodsFamily) => positions.inOrder(({ id }) => depotOf(id).depotType === family)

/** The positions for materials of some garment parts. */
export function positionsFor(part: string) {
  // Both sides may name several parts, and one shared name is enough. Asked for "门襟,口袋", M-02-01
  // fits by 门襟 and M-09-01 because it has no part, but M-01-01 does not. Names must match whole:
  // 前门襟 is not 门襟.
  const parts = part.split(',')
  return positionsOf(goodsFamilies.materials).filter(
    (each) => !each.part || each.part.split(',').some((kept) => parts.includes(kept)),
  )
}

/** Lists to choose from tell no more. */
export const offered = (found: Position[]) => found.map((each) => telling(each, 'id', 'position'))

answer(stock.listDepotDetail, ({ part }) => offered(positionsFor(part)), 'majorsStock')
answer(depot.depotDetailMajorList, ({ part }) => offered(positionsFor(part)), [
  'majorsOnShelf',
  'goodsStockDepotMajorInfo',
])
// Only depotId chooses the positions; the remaining fields go to pageOf.
answer(
  depot.depotDetailList,
  ({ depotId, ...paging }) => pageOf(offered(positionsIn(depotId)), paging),
  'purchaseProductOnShelf',
)

answer(depot.listDepotDetailForMaterial, () => offered(positionsOf(goodsFamilies.packaging)), [
  'goodsStockDepotMaterialInfo',
  'materialOnShelf',
])
answer(stock.listDepotDetailForMaterial, () => offered(positionsOf(goodsFamilies.packaging)), 'packingStock')
