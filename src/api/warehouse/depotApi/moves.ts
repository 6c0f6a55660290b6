import type { Id } from '@/domain/id'
import type { CheckFilter, ListedCheck } from '@/domain/warehouse/stockCheck'
import { type Paging, post, query } from '../../action'

interface Move {
  goodsStockId: Id
  afterDepotId: Id
  afterDepotDetailId: Id
}

interface Counted {
  goodsStockId: Id
  depotId: Id
  depotDetailId: Id
  source: 0
}

export const checkByQuantity = post<Counted & { beforeQuantity: Id; afterQuantity: Id; type: 1 | 2 }, null>(
  'depot/checkByQuantity',
)
export const checkByStrip = post<Counted & { listStripStr: string }, null>('depot/checkByStrip')
export const goodsDepotMoveByQuantityBatch = post<Move & { beforeStr: string; afterQuantity: Id }, null>(
  'depot/goodsDepotMoveByQuantityBatch',
)
export const goodsStockCheckList = query<CheckFilter & Paging, ListedCheck[]>('depot/goodsStockCheckList')
export const goodsStockCheckMaterialList = query<CheckFilter & Paging, ListedCheck[]>(
  'depot/goodsStockCheckMaterialList',
)
export const majorOffShelf = post<{ offShelfJson: string }, null>('depot/majorOffShelf')
export const materialOffShelf = post<{ offShelfJson: string }, null>('depot/materialOffShelf')
export const moveByBatch = post<{ jsonStr: string }, null>('depot/moveByBatch')
export const moveByQuantity = post<Move & { depotDetailId: Id; afterQuantity: Id }, null>('depot/moveByQuantity')
export const moveByQuantityBatch = post<Move & { beforeStr: string; afterQuantity: Id }, null>(
  'depot/moveByQuantityBatch',
)
export const moveByStrip = post<Move & { depotDetailId: Id; listStripStr: string }, null>('depot/moveByStrip')
export const moveByStripBatch = post<Move & { listStripStr: string }, null>('depot/moveByStripBatch')
export const productMovePosition = post<{ move: string }, null>('depot/productMovePosition')
export const productOffShelf = post<{ offShelfJson: string }, null>('depot/productOffShelf')
