// Lines of out orders of materials and packaging: what speaks against saving and issuing them, and what is sent.
import { Mul } from '../arithmetic'
import type { Id } from '../codes/scannedCode'
import { faultInNumber, isPositive } from '../numberRules'
import { isReturn, type ListedOutLine, type PositionEntry } from './outOrder'
import { offered, placesOf, sentPlace, total, type OfferedPlace } from './outPlaces'
import { metresPerYard } from './units'

/** One that the keeper has just written has no id yet. */
export type OutLineRow = Partial<Omit<ListedOutLine, 'id'>> & { id?: Id }

/** Materials lie in strips, or are counted. */
export const isInStrips = ({ receiveWay }: OutLineRow) => Number(receiveWay) === 0 && receiveWay !== undefined

const isReturned = ({ returnStatus }: OutLineRow) => returnStatus === '1' || returnStatus === '2'

/** The line has left the warehouse. */
export const isOut = ({ status, returnStatus }: OutLineRow) => returnStatus === '1' || status === '1' || status === '2'

/** Taken from what the warehouse has, not bought for the order. */
const isFromStock = ({ getType }: OutLineRow) => getType === '1'

const stripIds = ({ selectedTripIds }: OutLineRow) => [...new Set((selectedTripIds || '').split(',').filter(Boolean))]

/** How much leaves with the line. */
export function issuing(type: string, line: OutLineRow): number {
  const chosen = total(placesOf(line))
  switch (type) {
    case '0':
      return chosen || Number(line.outSourceNumber) || 0
    case '1':
      return total([{ quantity: chosen }, ...(line.storageStrips ?? [])])
    case '2':
      return chosen
    case '5':
      return Number(line.returnNumber) || 0
    case '9':
    case '11':
      return chosen || Number(line.quantity) || 0
  }
  return Number(line.refundNumber || line.returnNumber) || 0
}

/** How much somebody wants, as he has written it. */
export const wantedFields: Record<string, 'addQuantity' | 'outSourceNumber' | 'addNumber'> = {
  9: 'addQuantity',
  11: 'outSourceNumber',
  14: 'addNumber',
}

/** The same goods, and as much of them. */
export function isSameWish(type: string, one: OutLineRow, other: OutLineRow) {
  const wishOf = (line: OutLineRow) => [line.templateId || line.refId, Number(line[wantedFields[type]]) || 0].join()
  return wishOf(one) === wishOf(other)
}

/** How much there is for the line. */
export function usable(type: string, line: OutLineRow) {
  if (type === '9') return total([{ quantity: line.number }, { quantity: line.shelvesNumber }])
  if (type === '11') return total([{ quantity: line.storingNum }, { quantity: line.shelvesNumber }])
  return Number(type === '0' || type === '2' ? line.storingNum : line.useableNumber) || 0
}

/** Returns are counted as they were bought, the stock in metres. */
const isTooMuch = (type: string, line: OutLineRow, quantity = issuing(type, line)) =>
  (type === '1' && line.unit === 2 ? Mul(quantity, metresPerYard) : quantity) > usable(type, line)

/** What the quantity of a line is called, where it is settled before the line leaves. */
const settled: Record<string, string> = { 1: '退货数', 5: '退货数', 12: '补发数', 13: '补发数', 14: '出库数' }

function faultInQuantity(type: string, line: OutLineRow) {
  const name = settled[type]
  if (!name) {
    if (line.status !== '0') return '的数据已确认出库'
    if (type === '0' && !(Number(line.outSourceNumber) > 0)) return '的数据没有外发数量'
    if (type === '0' && isTooMuch(type, line)) return '的数据外发数量不能大于可用库存'
    if (type === '2' && Number(line.outSourceNumber) > usable(type, line)) return '的数据外发数量不能大于实际库存数'
    return
  }
  if (isReturned(line)) return '的数据已出库'
  if (type === '14' && !(Number(line.addNumber) > 0)) return '的数据没有领用数'
  if (!issuing(type, line)) return `的数据没有确定${name}`
  if (type === '1' && isInStrips(line) && !line.selectedTripNum) return '的数据没有选择退货条数'
  if (type === '14' && isTooMuch(type, line, Number(line.addNumber))) return '的数据【领用数】不能大于【可用库存】'
  if (isTooMuch(type, line)) return `的数据【${name}】不能大于【可用库存】`
}

/** The strips that go out. Those of a putting-out are set; the others have been chosen. */
const issuedStrips = (type: string, line: OutLineRow) =>
  type === '0'
    ? (line.storageStrips ?? []).filter(({ outStatus }) => (isInStrips(line) ? outStatus !== 2 : outStatus === 1))
    : stripIds(line).map((id) => ({ id }))

export const isPackaging = (type: string) => ['2', '5', '9', '11'].includes(type)

/** Why a line can't be issued. */
export function faultInIssue(type: string, line: OutLineRow) {
  const hasPlaces = placesOf(line).length > 0
  if (type === '11') {
    if (!hasPlaces) return '请选择出库数'
    return isOut(line) ? '已出库的数据不能进行修改' : undefined
  }
  const fault = faultInQuantity(type, line)
  if (fault) return fault
  if (isPackaging(type)) return hasPlaces ? undefined : '的数据外发数量不正确!'
  if (!isInStrips(line)) return hasPlaces ? undefined : '请选择仓库'
  return issuedStrips(type, line).length ? undefined : '请选择出库条数'
}

/** Counted stock that was kept for a putting-out. */
const lockedPlace = (place: PositionEntry, { purchaseOrderId, detailId }: OutLineRow) => ({
  ...sentPlace(place),
  type: 4,
  id: place.id,
  goodsStockId: place.goodsStockId,
  quantity: place.quantity,
  purchaseOrderId,
  detailId,
  isLock: 1,
})

/** What is sent when the line is issued. */
export function issueEntry(type: string, outOrderId: Id, line: OutLineRow) {
  const { id, refId, materialId } = line
  const quantity = issuing(type, line)
  const chosen = placesOf(line)
  if (type === '11') {
    const numberStr = chosen.map((place) => ({ ...sentPlace(place), quantity: place.quantity }))
    return { id, outOrderId, quantity, materialId, numberStr }
  }
  const isLocked = type === '0' && isFromStock(line)
  const places = chosen.map((place) => {
    if (!isLocked) return sentPlace(place)
    return isInStrips(line) ? { ...sentPlace(place), isLock: 1 } : lockedPlace(place, line)
  })
  if (isPackaging(type)) {
    const entry = { id, outOrderId, numberStr: places }
    return type === '9' ? { ...entry, quantity, refId } : entry
  }
  const isNested = type === '0' || type === '1'
  return {
    ids: id,
    outOrderId,
    stripIds: issuedStrips(type, line)
      .map((strip) => strip.id)
      .join(),
    outType: isInStrips(line) ? 1 : 0,
    numberStr: places.length ? (isNested ? places : JSON.stringify(places)) : '',
  }
}

/** Why what is written on a line can't be saved. */
export function faultInSave(type: string, line: OutLineRow) {
  if (type === '14') {
    if (isReturned(line)) return '的数据已出库'
    if (!(Number(line.addNumber) > 0)) return '请输入领用数'
    return isTooMuch(type, line, Number(line.addNumber)) ? '【领用数】不能大于【可用库存】' : undefined
  }
  const quantity = issuing(type, line)
  if (type === '9' || type === '11') {
    if (Number(line[wantedFields[type]]) < 0) return '数量不能小于0'
    return placesOf(line).length ? faultInNumber(isPositive, quantity) : undefined
  }
  if (type === '0') {
    if (isReturned(line)) return '的数据已出库，不能修改外发数量'
    if (!(Number(line.outSourceNumber) > 0)) return '请填写外发数量'
    return isInStrips(line) || total(placesOf(line)) ? undefined : '请填写仓库数量'
  }
  if (isReturned(line)) return '的数据已出库，不能修改退货数'
  if (!quantity) return type === '1' ? '请填写退货数' : '请输入退货数'
  return isTooMuch(type, line) ? '的数据【退货数】不能大于【可用库存】' : undefined
}

/** What is sent when the line is saved. */
export function saveEntry(type: string, outOrderId: Id, line: OutLineRow) {
  const { id = '', refId, materialId, templateId, addNumber, memo = '', outSourceNumber, status } = line
  const numberStr = placesOf(line)
  const quantity = issuing(type, line)
  switch (type) {
    case '0': {
      const sumOf = (field: 'canNum' | 'shelvesNumber' | 'number') =>
        total(offered(numberStr).map((place) => ({ quantity: place[field] })))
      const sums = { lockNumber: sumOf('canNum'), shelvesNumber: sumOf('shelvesNumber'), number: sumOf('number') }
      return { id, outSourceNumber, numberStr: numberStr.length ? numberStr : '', ...sums }
    }
    case '2':
      return { id, outSourceNumber, numberStr: numberStr.length ? numberStr : '' }
    case '5':
      return { type: 2, quantity, refId: id, goodsId: materialId, outOrderId, id, numberStr }
    case '9':
      return { id, outOrderId, quantity, refId, numberStr, addQuantity: line.addQuantity, memo }
    case '11':
      return { id, outOrderId, quantity, refId: materialId, materialId, numberStr, status, outSourceNumber }
    case '14':
      return { type: 0, quantity, addQuantity: addNumber, goodsId: templateId, outOrderId, id, numberStr, memo }
  }
  const entry = { type: 0, quantity, refId: id, goodsId: templateId, outOrderId, id, numberStr }
  return type === '1' ? entry : { ...entry, addQuantity: addNumber, memo }
}

/** What is wrong with the first such line, which is named by its place in the list. */
export function firstFault<Line>(
  lines: readonly Line[],
  ticked: readonly Line[],
  faultIn: (line: Line) => string | undefined,
) {
  for (const line of ticked) {
    const fault = faultIn(line)
    if (fault) return `序号为${lines.indexOf(line) + 1}${fault.startsWith('的') ? '' : '：'}${fault}`
  }
}

/** Why the chosen places can't stand for a line. */
export function faultInPlaces(type: string, line: OutLineRow, places: readonly OfferedPlace[]) {
  const isShort = ({ quantity, canNum }: OfferedPlace) => Number(quantity) > canNum
  const mayBeNone = ['2', '5', '9'].includes(type)
  if (!mayBeNone && !places.length) return type === '11' ? '请选择数据' : '请先勾选数据'
  if (places.some(({ quantity }) => !(Number(quantity) > 0))) return '请填写数量'
  if (isReturn(type) && total(places) > Number(line.purchaseNumber)) return '所选数量不能大于采购数量'
  if (type === '2' && total(places) > Number(line.outSourceNumber)) return '所选数量不能大于外发数量'
  if (type === '9' && places.some(isShort)) return '数量不能大于可用数量'
}

/** The line with other places. */
export const withPlaces = <Line extends OutLineRow>(line: Line, places: readonly OfferedPlace[]): Line => ({
  ...line,
  numberStr: JSON.stringify(places),
  quantity: total(places),
  returnNumber: total(places),
  refundNumber: total(places),
})
