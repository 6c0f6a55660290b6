// The out orders of finished goods, and what speaks against their lines. Each is named by its place in the list.
import { sumBy } from '../../arithmetic'
import { faultInNumber, isPositiveWhole } from '../../numberRules'
import { goodsFamilies, goodsKinds } from '../goods'
import { ledgerCodes } from '../ledger'
import { faultInPieces, firstOf, type OutRules } from './issuing'
import { outLineStatuses, returnStatuses, type ListedOutLine } from './outLine'
import { outTypes } from './outOrder'
import { placesOf, total, type OfferedPlace } from './outPlaces'

const sold: OutRules = {
  name: '线下销售',
  goods: goodsFamilies.garments,
  begins: 'empty',
  ledger: ledgerCodes.sale,
  issued: outLineStatuses.confirmed,
  needsAudit: true,
}

export const garmentOut = {
  [outTypes.garmentReturn]: {
    name: '采购退货',
    goods: goodsFamilies.garments,
    begins: 'purchased',
    ledger: ledgerCodes.purchaseReturn,
    issued: outLineStatuses.issued,
    goesBack: true,
    needsAudit: true,
  } as OutRules,
  [outTypes.sale]: sold,
  [outTypes.sampleDefects]: {
    ...sold,
    name: '样衣次品出库',
    defects: goodsKinds.sampleDefects,
    ledger: ledgerCodes.sampleDefectIssue,
  },
  [outTypes.tailDefects]: {
    ...sold,
    name: '尾部次品出库',
    defects: goodsKinds.tailDefects,
    ledger: ledgerCodes.tailDefectIssue,
  },
}

/** A line that goes back to the supplier. Its quantity is typed on the line. */
export type GarmentReturn = Pick<ListedOutLine, 'returnStatus' | 'returnNumber' | 'useableNumber'> &
  Partial<Pick<ListedOutLine, 'skuId'>>

export const isReturned = ({ returnStatus }: Pick<GarmentReturn, 'returnStatus'>) =>
  returnStatus !== returnStatuses.open

/** All lines of a SKU together. */
const isTooMuch = (line: GarmentReturn, lines: readonly GarmentReturn[] = [line]) =>
  sumBy(
    lines.filter(({ skuId }) => skuId === line.skuId),
    'returnNumber',
  ) > Number(line.useableNumber)

export const faultInQuantity = (line: GarmentReturn, lines?: readonly GarmentReturn[]) =>
  faultInNumber(isPositiveWhole, line.returnNumber) ??
  (isTooMuch(line, lines) ? '【退货数】不能大于【可用库存】' : undefined)

export function faultInGarmentReturn(line: GarmentReturn, place: number) {
  if (isReturned(line)) return `序号为${place}的数据已出库`
  if (!(Number(line.returnNumber) > 0)) return `序号为${place}的数据没有确定退货数`
  if (isTooMuch(line)) return `序号为${place}的数据【退货数】不能大于【可用库存】`
}

/** A line that leaves otherwise. It says from which places; one without an id has not been saved yet. */
export interface StockOutLine
  extends
    Pick<ListedOutLine, 'refId' | 'code' | 'status' | 'numberStr'>,
    Partial<Pick<ListedOutLine, 'id' | 'categoryNum' | 'number' | 'quantity' | 'depotDetailList'>> {}

export const isIssued = ({ status }: Pick<StockOutLine, 'status'>) => status === outLineStatuses.confirmed

/** Its places have been chosen, which saves it. */
export const isPlaced = (line: Pick<StockOutLine, 'numberStr'>) => !!placesOf(line).length

export function faultInStockOut(line: StockOutLine, place: number) {
  if (!line.id) return `请先保存序号${place}数据`
  if (line.status !== outLineStatuses.open) return `序号为${place}的数据已确认出库`
  if (Number(line.quantity) > Number(line.number)) return `序号为${place}的数据【出库数】不能大于【可用库存】`
  if (!isPlaced(line)) return `请先选择序号${place}数据的出库仓库`
}

export function faultInStockPlaces({ number }: StockOutLine, places: readonly OfferedPlace[]) {
  const isShort = places.some(({ quantity, canNum }) => Number(quantity) > canNum)
  const isTooMuch = isShort || total(places) > Number(number)
  return firstOf(isTooMuch && '所选数量不能大于库存数量', faultInPieces(places))
}
