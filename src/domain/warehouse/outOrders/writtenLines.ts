// Lines that the keeper writes himself: what a chosen material or packaging says of them.
import type { MaterialStock, PackagingStock } from '../stock'
import { stockUnit } from '../units'
import type { OutLineRow } from './issuing'
import { placesOf, placesText, total } from './outPlaces'
import { isPackaging, lineRules, type LineType } from './outRules'

export const materialLabel = ({ num, useableNumber, unit }: Pick<MaterialStock, 'num' | 'useableNumber' | 'unit'>) =>
  `${num}（可用库存：${useableNumber || 0}${stockUnit(unit)}）`

/** Other goods lie elsewhere. */
const noPlaces = { numberStr: '', quantity: 0, returnNumber: 0, refundNumber: 0 }
const noStrips = { selectedTripIds: '', selectedTripNum: 0, storageStrips: [] }

export function writtenMaterial(stock?: MaterialStock & { supplier: number }): OutLineRow {
  return {
    ...noPlaces,
    ...noStrips,
    templateId: stock?.refId,
    majorsId: stock?.refId,
    templateName: stock?.num ?? '',
    part: stock?.part ?? '',
    supplier: stock?.supplier ?? '',
    supplierName: stock?.supplierName ?? '',
    img: stock?.img ?? '',
    unit: stock?.unit,
    receiveWay: stock?.receiveWay,
    useableNumber: stock?.useableNumber,
  }
}

/** The types of order call the same things differently. */
export function writtenPackaging(stock?: PackagingStock): OutLineRow {
  const name = stock?.name ?? ''
  return {
    ...noPlaces,
    refId: stock?.refId,
    materialId: stock?.refId,
    name,
    templateName: name,
    classId: stock?.classId,
    className: stock?.className ?? '',
    type: stock?.type,
    img: stock?.img ?? '',
    unit: stock?.unit,
    number: stock?.number,
    storingNum: stock?.number,
    shelvesNumber: stock?.shelveNumber ?? 0,
  }
}

/** Why a line can't be sent at all. */
export const faultInGoods = (type: LineType, line: OutLineRow) =>
  (isPackaging(type) ? line.refId : line.templateId) ? undefined : '请选择品名/编码'

/** What people put down on a line. */
export function writtenOn(type: LineType, line: OutLineRow) {
  const { wish } = lineRules[type]
  return {
    goods: line.templateId || line.refId,
    quantity: wish ? line[wish.field] : total(placesOf(line)),
    memo: line.memo,
    places: placesText(line),
  }
}

/** The same goods, and as much of them. */
export function isSameWish(type: LineType, one: OutLineRow, other: OutLineRow) {
  const { wish } = lineRules[type]
  const wishOf = (line: OutLineRow) => [line.templateId || line.refId, (wish && Number(line[wish.field])) || 0].join()
  return wishOf(one) === wishOf(other)
}
