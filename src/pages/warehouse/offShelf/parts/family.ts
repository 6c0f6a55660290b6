import type { PermissionCode } from '@/config/functions'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import type { OffShelfRow, OnShelfPieces, OnShelfRecord } from '@/domain/warehouse/offShelf'
import type { PlacedStrip } from '@/domain/warehouse/positions'
import type { ShelvedGoods } from '../../parts/shelvedGoods'

/** What is shown of a put-away; of garments it is all that there is. */
export type PutAwayRecord = Partial<OnShelfRecord> &
  Omit<OnShelfPieces, 'detailId' | 'shelvesNumber'> &
  Pick<OnShelfRecord, 'id' | 'number'>

/** What the off-shelf pages differ in: whether they are about fabrics and trims, garments or packaging. */
export interface Family extends ShelvedGoods {
  read: (text: string) => ScannedCode | Promise<ScannedCode>
  faultInQuantity: (quantity: Id, there: number) => string | undefined
  takeOff: (lines: { offShelfJson: string }) => Promise<unknown>
  /** Put-aways that can be revoked. */
  recordsOf: (goods: Id) => Promise<PutAwayRecord[]>
  revoke: (records: PutAwayRecord[]) => Promise<unknown>
}

/** Who may do what, in the order of the tabs. */
export type TabRights = readonly [
  goods: PermissionCode,
  position: PermissionCode,
  all: PermissionCode,
  revoke: PermissionCode,
]

type IdName = Family['idName']

/** What the server is told of something on a position. */
function lineOf(idName: IdName, row: PlacedStrip | PutAwayRecord, number: Id) {
  const { goodsStockId, depotId, depotDetailId, majorStripId = row.majorsStripId } = row
  const strip = { majorStripId, majorsStripId: majorStripId }
  return { [idName]: row[idName], goodsStockId, depotId, depotDetailId, number, ...strip }
}

export const offShelfLines = (idName: IdName, rows: readonly OffShelfRow[]) =>
  JSON.stringify(rows.map((row) => lineOf(idName, row, row.shelvesNumber)))

export const recordLines = (idName: IdName, records: readonly PutAwayRecord[]) =>
  JSON.stringify(records.map((record) => ({ id: record.id, ...lineOf(idName, record, record.number) })))

export function faultInQuantities({ faultInQuantity }: Family, rows: readonly OffShelfRow[]) {
  if (!rows.length) return '请选择下架数量'
  return rows.map(({ shelvesNumber, number }) => faultInQuantity(shelvesNumber, number)).find(Boolean)
}
