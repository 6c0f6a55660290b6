// What the card of an out order's line tells, by the order's type.
import type { Fact } from '@/components/records/factList.vue'
import type { Figure } from '@/components/records/figureStrip.vue'
import { stateFact } from '@/components/records/stateFact'
import { stateLabel, type StateLabel } from '@/domain/states'
import { getTypes } from '@/domain/styles/materials/material'
import { materialTypeFun } from '@/domain/styles/options'
import { chosen, isInStrips, isOut, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { factoryReceipts, returnStatuses } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { placesOf, type PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import { isPackaging, lineRules, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { stockUnit, unitList, units } from '@/domain/warehouse/units'
import { idChangeStr } from '@/utils/lists'
import { existence } from '@/utils/permission'
import { sourceOf } from './lines'

/**
 * Deletion is looked at first, so a deleted line says so even if it is also out. Otherwise the
 * type's pair of states gives the words, the open one first.
 */
export function stateOf(type: LineType, line: OutLineRow): StateLabel {
  if (line.returnStatus === returnStatuses.deleted) return stateLabel('删除')
  const [open, out] = lineRules[type].states
  return isOut(line) ? [out, 'done'] : [open, 'idle']
}

const receipts: Record<number, StateLabel> = {
  [factoryReceipts.received]: stateLabel('已接收'),
  [factoryReceipts.waiting]: stateLabel('待接收'),
}
/**
 * The status is turned into a number for the lookup; a missing or unlisted one finds no label, and
 * stateFact gets undefined.
 */
const receiptOf = ({ receiveStatus }: OutLineRow) => stateFact('接收状态', receipts[Number(receiveStatus)])

/** What it is, beside its picture. */
export function namesOf(type: LineType, line: OutLineRow): Fact[] {
  const isWritten = lineRules[type].wish && !isOut(line) // its fields tell the class
  const goesBack = type === outTypes.materialReturn
  // A condition that fails puts false in place of the value, so the list keeps its length and
  // order. A supplier below zero, such as -1, reads as warehouse stock; a missing one becomes NaN
  // and falls through to supplierName.
  return [
    ['获取方式', type === outTypes.putOut && (line.getType === getTypes.bought ? '外面采购' : '仓库调用')],
    ['包材分类', isPackaging(type) && !isWritten && line.className],
    ['包材用途', isPackaging(type) && idChangeStr(materialTypeFun(), line.type, 'value', 'name')],
    ['部位', line.part],
    ['供应商', Number(line.supplier) < 0 ? '仓库存货' : line.supplierName],
    ['下单颜色', goesBack && line.color],
    ['物料颜色', goesBack && line.majorColor],
    ['单位', line.unit !== undefined && stockUnit(line.unit)],
  ]
}

/** What was bought in yards lies in stock in metres: its own quantities name their unit. */
const asBought = ({ unit }: OutLineRow, quantity?: number) =>
  unit === units.yards && quantity ? quantity + unitList[unit] : quantity

/**
 * Places stored with the line come first; placesOf serves only when depotDetailList is empty or
 * missing. The receipt facts are added just for types whose `begins` is 'putOut'.
 */
export function factsOf(type: LineType, line: OutLineRow): Fact[] {
  const showsPrice = existence(isPackaging(type) ? 'viewPriceForMaterial' : 'viewPriceForMajor')
  const { begins, goesBack } = lineRules[type]
  const isReplenished = type === outTypes.paidReplenishment || type === outTypes.shortReplenishment
  return [
    ['单价', showsPrice && line.price],
    ['金额', showsPrice && line.amount],
    ['采购数量', goesBack && asBought(line, line.purchaseNumber)],
    ['退款数', goesBack && line.newRefundNum],
    ['补发原因', isReplenished && line.memo, 'long'],
    ['备注', type === outTypes.packagingRequisition && line.materialMemo, 'long'],
    ...sourceOf(line.depotDetailList?.length ? line.depotDetailList : placesOf(line), line),
    ...(begins === 'putOut' ? [receiptOf(line), ['接收方', line.receiveFacroty] as const] : []),
  ]
}

/** Where the goods of a line lie that are to leave, or where they lay. */
export function takenPlaces(type: LineType, line: OutLineRow) {
  const places = line.depotDetailList ?? []
  // While the line is open, places that placesOf finds win over the stored ones and keep their
  // quantities as they are.
  if (!isOut(line) && placesOf(line).length) return placesOf(line)
  // Material from stock counts by what is locked at each place. For the rest `number` is used, or
  // shelvesNumber when that is 0 or missing.
  const isLocked = !isPackaging(type) && line.getType === getTypes.fromStock
  return places.map((place): PositionEntry => ({
    ...place,
    quantity: isLocked ? place.lockNumber : place.number || place.shelvesNumber,
  }))
}

/** Whether the keeper says from which places it goes, or which strips. */
export const choosesPlaces = (type: LineType, line: OutLineRow) =>
  !isOut(line) &&
  !!(line.refId || line.templateId) &&
  type !== outTypes.putOut &&
  !isInStrips(line) &&
  !(type === outTypes.materialReturn && line.getType === getTypes.fromStock)

/**
 * Strips and places exclude each other: this needs isInStrips, choosesPlaces its opposite, so a
 * line never offers both choices.
 */
export const choosesStrips = (type: LineType, line: OutLineRow) =>
  !isOut(line) && type !== outTypes.putOut && isInStrips(line)

export function figuresOf(
  type: LineType,
  line: OutLineRow,
  taps: Record<'places' | 'strips', () => unknown>,
): Figure[] {
  const { begins, goesBack, quantity, quantityName, strips, usable } = lineRules[type]
  // Choosing is offered first, else the details if there are places. With none, the length 0 is
  // falsy and the figure gets no tap.
  const tapPlaces = choosesPlaces(type, line) ? '选' : takenPlaces(type, line).length && '详'
  const taken = chosen(line) ? `(${chosen(line)})` : ''
  // For example, 20 to leave with 5 chosen gives `20(5)`; with nothing chosen it is `20`, and a
  // missing number shows as 0.
  const leaving = begins === 'putOut' ? `${line.outSourceNumber ?? 0}${taken}` : quantity(line)
  const figures: Figure[] = [
    ['可用库存', usable(line)],
    [quantityName, leaving, undefined, tapPlaces ? { run: taps.places, text: tapPlaces } : undefined],
  ]
  if (strips && isInStrips(line)) {
    const text = choosesStrips(type, line) ? '选' : '详'
    // A requisition that is out counts its strips from the id text: `11,12,` gives 2, as the
    // filter drops empty pieces, and an empty text gives 0 instead of 1.
    const hasLeft = type === outTypes.materialRequisition && isOut(line)
    const count = hasLeft ? (line.outedTripIds || '').split(',').filter(Boolean).length : line.selectedTripNum
    figures.push([strips.name, count, undefined, { run: taps.strips, text }])
  }
  if (!goesBack) return figures
  // The quantity that goes back sits in refundNumber for material returns and in addNumber for
  // other types that go back.
  const back = asBought(line, type === outTypes.materialReturn ? line.refundNumber : line.addNumber)
  return [['采购入库数', line.number], ['退货数', back], ...figures]
}
