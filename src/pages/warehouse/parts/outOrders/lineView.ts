// What the card of an out order's line tells, by the order's type.
import type { Fact } from '@/components/records/factList.vue'
import type { Figure } from '@/components/records/figureStrip.vue'
import type { StateLabel } from '@/domain/states'
import { materialTypeFun } from '@/domain/styles/options'
import {
  isInStrips,
  isOut,
  isPackaging,
  issuing,
  usable,
  wantedFields,
  type OutLineRow,
} from '@/domain/warehouse/issuing'
import { isReturn, type PositionEntry } from '@/domain/warehouse/outOrder'
import { placesOf, total } from '@/domain/warehouse/outPlaces'
import { stockUnit, unitList } from '@/domain/warehouse/units'
import { idChangeStr } from '@/utils/lists'
import { existence } from '@/utils/permission'
import { sourceOf } from './lines'

const open: Record<string, string> = { 2: '待确认', 9: '未确认', 11: '未确认' }

export function stateOf(type: string, line: OutLineRow): StateLabel {
  if (line.returnStatus === '2') return ['删除', 'refused']
  if (!isOut(line)) return [open[type] ?? '未出库', 'attention']
  return [type === '2' ? '已确认' : '已出库', 'done']
}

const receiptOf = ({ receiveStatus }: OutLineRow): Fact =>
  receiveStatus === 2 ? ['接收状态', '已接收', 'done'] : ['接收状态', receiveStatus === 0 && '待接收', 'attention']

/** What it is, beside its picture. */
export function namesOf(type: string, line: OutLineRow): Fact[] {
  const packaging = isPackaging(type)
  const isWritten = type in wantedFields && !isOut(line) // its fields tell the class
  return [
    ['获取方式', type === '0' && (line.getType === '0' ? '外面采购' : '仓库调用')],
    ['包材分类', packaging && !isWritten && line.className],
    ['包材用途', packaging && idChangeStr(materialTypeFun(), line.type, 'value', 'name')],
    ['部位', line.part],
    ['供应商', Number(line.supplier) < 0 ? '仓库存货' : line.supplierName],
    ['下单颜色', type === '1' && line.color],
    ['物料颜色', type === '1' && line.majorColor],
    ['单位', line.unit !== undefined && stockUnit(line.unit)],
  ]
}

/** What was bought in yards lies in stock in metres: its own quantities name their unit. */
const asBought = ({ unit }: OutLineRow, quantity?: number) =>
  unit === 2 && quantity ? quantity + unitList[unit] : quantity

export function factsOf(type: string, line: OutLineRow): Fact[] {
  const showsPrice = existence(isPackaging(type) ? 'viewPriceForMaterial' : 'viewPriceForMajor')
  const isPutOut = type === '0' || type === '2'
  return [
    ['单价', showsPrice && line.price],
    ['金额', showsPrice && line.amount],
    ['采购数量', isReturn(type) && asBought(line, line.purchaseNumber)],
    ['退款数', isReturn(type) && line.newRefundNum],
    ['补发原因', (type === '12' || type === '13') && line.memo, 'long'],
    ['备注', type === '9' && line.materialMemo, 'long'],
    ...sourceOf(line.depotDetailList?.length ? line.depotDetailList : placesOf(line)),
    ...(isPutOut ? [receiptOf(line), ['接收方', line.receiveFacroty] as const] : []),
  ]
}

/** Where the goods of a line lie that are to leave, or where they lay. */
export function takenPlaces(type: string, line: OutLineRow) {
  const places = line.depotDetailList ?? []
  if (!isOut(line) && placesOf(line).length) return placesOf(line)
  const isLocked = !isPackaging(type) && line.getType === '1'
  return places.map((place): PositionEntry => ({
    ...place,
    quantity: isLocked ? place.lockNumber : place.number || place.shelvesNumber,
  }))
}

/** Whether the keeper says from which places it goes, or which strips. */
export const choosesPlaces = (type: string, line: OutLineRow) =>
  !isOut(line) &&
  !!(line.refId || line.templateId) &&
  type !== '0' &&
  !isInStrips(line) &&
  !(type === '1' && line.getType === '1')

export const choosesStrips = (type: string, line: OutLineRow) => !isOut(line) && type !== '0' && isInStrips(line)

/** What leaves with the line is called differently, and so are its strips. */
const names: Record<string, [quantity: string, strips?: string]> = {
  0: ['外发数量', '外发条数'],
  1: ['出库数', '出库条数'],
  2: ['外发数量'],
  12: ['补发数量', '补发条数'],
  13: ['补发数量', '补发条数'],
  14: ['出库数量', '出库条数'],
}

/** A putting-out says how much is wanted, and behind it how much has been chosen. */
function quantityOf(type: string, line: OutLineRow) {
  if (type !== '0' && type !== '2') return issuing(type, line)
  const chosen = total(placesOf(line))
  return `${line.outSourceNumber ?? 0}${chosen ? `(${chosen})` : ''}`
}

export function figuresOf(type: string, line: OutLineRow, taps: Record<'places' | 'strips', () => unknown>): Figure[] {
  const [quantity, strips] = names[type] ?? ['出库数']
  const tapPlaces = choosesPlaces(type, line) ? '选' : takenPlaces(type, line).length && '详'
  const figures: Figure[] = [
    ['可用库存', usable(type, line)],
    [quantity, quantityOf(type, line), undefined, tapPlaces ? { run: taps.places, text: tapPlaces } : undefined],
  ]
  if (strips && isInStrips(line)) {
    const text = choosesStrips(type, line) ? '选' : '详'
    figures.push([strips, line.selectedTripNum, undefined, { run: taps.strips, text }])
  }
  if (!isReturn(type)) return figures
  const back = asBought(line, type === '1' ? line.refundNumber : line.addNumber)
  return [['采购入库数', line.number], ['退货数', back], ...figures]
}
