// Goods leave the warehouse by out orders. Each line is issued by itself, so that it can be taken back by itself.
import { accAdd, accSub, sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/codes/scannedCode'
import { stepTypes } from '@/domain/production/order'
import {
  auditStatuses,
  outTypes,
  type OutLine,
  type OutOrder,
  type OutType,
  type StockPick,
} from '@/domain/warehouse/outOrders/outOrder'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { origins } from '@/domain/warehouse/purchases/purchaseOrder'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { goodsFamilies, goodsKinds, type GoodsFamily, type GoodsKind } from '@/domain/warehouse/stock'
import type { Caller } from '../../people/sessions'
import { orderLines } from '../../production/orders/orderLines'
import { orders } from '../../production/orders/orders'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { boughtThing, purchaseLines, purchaseOrders, purchaseRecords } from '../purchases/purchases'
import {
  book,
  bookings,
  knownStock,
  locked,
  lying,
  portion,
  remaining,
  takeBack,
  taken,
  type Booking,
  type Lot,
} from '../stock/stock'

export const outOrders = new Records<OutOrder>()
export const outLines = new Records<OutLine>()

export function addOutOrder(type: OutType, more: Partial<OutOrder>, { account }: Pick<Caller, 'account'>) {
  const order = outOrders.add({
    num: '',
    type,
    status: auditStatuses.toAudit,
    memo: '',
    createUserName: account.username,
    createTime: now(),
    examineUserName: '',
    examineTime: '',
    ...more,
  })
  order.num = `CK${String(order.id).padStart(6, '0')}`
  return order
}

type Thing = Pick<OutLine, 'depotType' | 'refId' | 'kind'>

export const addOutLine = (outOrderId: number, thing: Thing, more: Partial<OutLine> = {}) =>
  outLines.add({
    outOrderId,
    ...thing,
    asked: 0,
    quantity: 0,
    picks: [],
    strips: [],
    memo: '',
    bookingIds: [],
    ...more,
  })

export const linesOf = (outOrderId: string | number) =>
  outLines.inOrder((line) => line.outOrderId === Number(outOrderId))

export const orderOf = ({ outOrderId }: OutLine) => outOrders.get(outOrderId)
export const isIssued = ({ bookingIds }: OutLine) => bookingIds.length > 0

/** What was issued with a line, and where it lay. */
export const issuedLots = ({ bookingIds }: OutLine): Lot[] =>
  bookingIds
    .flatMap((id) => bookings.get(id).changes)
    .filter((lot) => !lot.lockedFor && lot.quantity < 0)
    .map((lot) => ({ ...lot, quantity: -lot.quantity }))

/**
 * The warehouse gets the materials ready for the production order that cuts.
 * Until they are issued, its lines offer what has come in of their purchase.
 */
export function putOutMaterials(productionOrderId: number, caller: Pick<Caller, 'account'>) {
  const { productionType, purchaseOrderId, factoryId } = orders.get(productionOrderId)
  const bought = purchaseLines.inOrder((line) => line.purchaseOrderId === purchaseOrderId && !!line.templateId)
  if (!productionType.includes(String(stepTypes.cutting)) || !bought.length) return
  const order = addOutOrder(outTypes.putOut, { purchaseOrderId, productionOrderId, factoryId }, caller)
  bought.forEach((line) =>
    addOutLine(order.id, { ...boughtThing(line), kind: goodsKinds.sound }, { detailId: line.id }),
  )
  return order
}

export function isOf({ depotType, refId, kind }: Thing) {
  const stock = knownStock(depotType, refId, kind)
  return ({ goodsStockId }: Lot) => goodsStockId === stock?.id
}

/** What lies there of some goods. */
export const lyingOf = (depotType: GoodsFamily, refId: Id, kind: GoodsKind = goodsKinds.sound) =>
  lying({}).filter(isOf({ depotType, refId: Number(refId), kind }))

/** What has come in of a purchase line and is still there. */
export function lotsOfPurchase(depotType: OutLine['depotType'], detailId: number) {
  if (depotType === goodsFamilies.garments) return remaining(({ purchaseSkuId }) => purchaseSkuId === detailId)
  const records = purchaseRecords.all((record) => record.detailId === detailId).map(({ id }) => id)
  return remaining(({ purchaseRecordId }) => records.includes(purchaseRecordId!))
}

const purchaseLineOf = ({ depotType, detailId }: OutLine) =>
  depotType && detailId ? purchaseLines.get(detailId) : undefined

/** Materials that a putting-out takes from stock, which was locked for its order. */
export const isFromStock = (line: OutLine) =>
  orderOf(line).type === outTypes.putOut && purchaseLineOf(line)?.getType === origins.fromStock

/** What a line may be issued from. Putting-outs and returns take what was bought on their purchase. */
export function lotsFor(line: OutLine) {
  const { type } = orderOf(line)
  const ofPurchase = line.detailId && !isFromStock(line) && (type === outTypes.putOut || outRules[type].goesBack)
  return ofPurchase ? lotsOfPurchase(line.depotType, line.detailId!) : lying({}).filter(isOf(line))
}

/** What is locked of a line's goods for its own purchase order. */
export const lockedFor = (line: OutLine) =>
  isFromStock(line) ? locked({ lockedFor: orderOf(line).purchaseOrderId }).filter(isOf(line)) : []

const piecesToMake = (line: OutLine) =>
  sumBy(
    orderLines.all(({ orderId }) => orderId === orderOf(line).productionOrderId),
    'quantity',
  )

/** What a putting-out takes until somebody chooses: what covers its lock, or its part of what several makers wait for. */
export function dueOf(line: OutLine, lots: Lot[]) {
  const there = sumBy(lots, 'quantity')
  if (isFromStock(line)) return Math.min(there, sumBy(lockedFor(line), 'quantity'))
  const isWaiting = (other: OutLine) =>
    other.detailId === line.detailId &&
    !isIssued(other) &&
    orderOf(other).type === outTypes.putOut &&
    orderOf(other).status !== auditStatuses.deleted
  const all = sumBy(outLines.all(isWaiting), piecesToMake)
  return all ? Math.min(there, Math.ceil((there * piecesToMake(line)) / all)) : there
}

/** All but what is locked for others. */
export function usable(line: OutLine) {
  const free = accSub(sumBy(lying({}).filter(isOf(line)), 'quantity'), sumBy(locked({}).filter(isOf(line)), 'quantity'))
  return Math.max(Math.min(sumBy(lotsFor(line), 'quantity'), accAdd(free, sumBy(lockedFor(line), 'quantity'))), 0)
}

const recordOf = ({ receiptId }: Lot) => bookings.get(receiptId).purchaseRecordId

/** The lots of some places and receipts, the oldest first. */
const picked = (line: OutLine, picks: StockPick[]) =>
  picks.flatMap(({ depotDetailId, purchaseRecordId, quantity }) => {
    const there = lotsFor(line).filter((lot) => lot.depotDetailId === depotDetailId && !lot.stripId)
    return portion(purchaseRecordId ? there.filter((lot) => recordOf(lot) === purchaseRecordId) : there, quantity)
  })

export const takesWholeStrips = (type: OutType) => type === outTypes.putOut || type === outTypes.materialReturn

/** Putting-outs and returns take whole strips; of others a piece is cut off, and the rest keeps its number. */
const strips = (line: OutLine, ids: number[]) =>
  ids.map((stripId) => {
    const lot = lotsFor(line).find((each) => each.stripId === stripId)
    if (!lot) throw new Refusal('所选条数已不在库存中，请重新选择')
    if (takesWholeStrips(orderOf(line).type)) return lot
    const cutNum = line.strips.find(({ id }) => id === stripId)?.cutNum ?? 0
    if (!(cutNum > 0 && cutNum <= lot.quantity)) throw new Refusal('裁剪数量不能大于该条的库存数')
    return { ...lot, quantity: cutNum }
  })

/** Of a return, what goes back of each delivery. */
function byDelivery(lots: Lot[]) {
  const deliveries = new Map<number | undefined, Lot[]>()
  lots.forEach((lot) => deliveries.set(recordOf(lot), [...(deliveries.get(recordOf(lot)) ?? []), lot]))
  return [...deliveries]
}

/** A delivery counts without what went back of it, in the unit of its purchase. */
function giveBack(recordId: number, lots: Lot[], sign: 1 | -1) {
  const record = purchaseRecords.get(recordId)
  const { unit } = boughtThing(purchaseLines.get(record.detailId))
  const back = boughtQuantity(Math.abs(sumBy(lots, 'quantity')), unit)
  record.backNumber = accAdd(record.backNumber, sign * back)
  record.backStrip += sign * lots.filter(({ stripId }) => stripId).length
}

export interface Choice {
  picks: StockPick[]
  stripIds: number[]
}

export function issue(line: OutLine, { picks, stripIds }: Choice, caller: Caller) {
  if (isIssued(line)) throw new Refusal('该明细已出库，请刷新后重试')
  const { num, type, purchaseOrderId, status } = orderOf(line)
  if (status === auditStatuses.deleted) throw new Refusal('出库单已删除')
  const lots = [...picked(line, picks), ...strips(line, stripIds)]
  if (!lots.length) throw new Refusal('请选择出库数量')
  if (sumBy(lots, 'quantity') > usable(line)) throw new Refusal('出库数量不能大于可用库存')
  const unlocked = portion(lockedFor(line), Math.min(sumBy(lots, 'quantity'), sumBy(lockedFor(line), 'quantity')))
  const order = purchaseOrderId ? purchaseOrders.get(purchaseOrderId) : undefined
  const notes: Partial<Booking> = { outOrderNum: num, outLineId: line.id }
  Object.assign(notes, { orderId: order?.orderId, categoryNum: order?.categoryNum })
  const { goesBack, ledger } = outRules[type]
  if (!goesBack) {
    line.bookingIds = [book(ledger, taken([...lots, ...unlocked]), caller, notes).id]
    return
  }
  if (line.depotType === goodsFamilies.garments) notes.purchaseSkuId = line.detailId
  line.bookingIds = byDelivery(lots).map(([purchaseRecordId, own]) => {
    const booking = book(ledger, taken(own), caller, { ...notes, purchaseRecordId })
    if (purchaseRecordId) giveBack(purchaseRecordId, own, 1)
    return booking.id
  })
}

function takeIssueBack(line: OutLine) {
  for (const id of line.bookingIds) {
    const { changes, purchaseRecordId, ...booking } = bookings.get(id)
    takeBack(bookings.get(booking.id))
    if (purchaseRecordId) giveBack(purchaseRecordId, changes, -1)
  }
  line.bookingIds = []
}

/** All of them or none. */
export function issueAll(chosen: [OutLine, Choice][], caller: Caller) {
  if (!chosen.length) throw new Refusal('请勾选数据')
  const issued: OutLine[] = []
  try {
    for (const [line, choice] of chosen) {
      issue(line, choice, caller)
      issued.push(line)
    }
  } catch (reason) {
    issued.forEach(takeIssueBack)
    throw reason
  }
}

export function revokeIssues(issued: OutLine[]) {
  if (!issued.every(isIssued)) throw new Refusal('请选择已出库的数据')
  if (issued.some(({ receivedBy }) => receivedBy)) throw new Refusal('工厂已接收，不能撤销')
  issued.forEach(takeIssueBack)
}
