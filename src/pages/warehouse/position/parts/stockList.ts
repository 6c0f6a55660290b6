import type { Paging } from '@/api/action'
import type { PermissionCode } from '@/config/functions'
import type { GoodsFamily } from '@/domain/warehouse/goods'
import type { LedgerCode } from '@/domain/warehouse/ledger'
import type { PlacedGoods, PlacedGoodsFilter } from '@/domain/warehouse/positions'

/** What the lists of this page differ in. */
export interface StockList {
  family: GoodsFamily
  load: (filter: PlacedGoodsFilter & Paging) => Promise<PlacedGoods[]>
  /** The quantity of all that the filter finds. */
  total?: (filter: PlacedGoodsFilter) => Promise<number>
  /** What the line above the list searches for. */
  line: { name: TextName; placeholder: string }
  /** Further texts that can be searched for. */
  texts: readonly (readonly [name: TextName, label: string])[]
  /** How its filter calls "only what is there". */
  present: 'notIncludeZero' | 'notIncludeZeroCheck' | 'isZero'
  /** Who may set ticked rows to nothing, and how. */
  clearRight: PermissionCode
  clearing: readonly ClearingStep[]
  /** Of incoming stock: what moves it, and what of that can be taken back. */
  ledger?: { types: readonly LedgerCode[]; revocable?: readonly LedgerCode[] }
}

type TextName = 'code' | 'categoryNum' | 'orderId' | 'position' | 'depotName'

export interface ClearingStep {
  /** What the server is told of a row; nothing when the step is not for it. */
  lineOf: (row: PlacedGoods) => object | false
  act: ((lines: { jsonArray: string }) => Promise<unknown>) & { url: string }
}

export const linesOf = ({ lineOf }: ClearingStep, rows: PlacedGoods[]) => rows.map(lineOf).filter(Boolean)
