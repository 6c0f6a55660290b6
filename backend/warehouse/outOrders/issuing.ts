// The lines of out orders are issued, each by itself, so that each can be taken back by itself.
import { accAdd, accDiv, keepTwoDecimal, Mul, sumBy } from '@/domain/arithmetic'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses, outTypes, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import type { StockPick } from '@/domain/warehouse/outOrders/outPlaces'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { deliveries } from '../../deliveries/deliveries'
import { tellOfReturn } from '../../finance/billedGoods'
import type { Caller } from '../../people/sessions'
import { tickets } from '../../production/cutting/tickets'
import { Refusal } from '../../refusal'
import { boughtThing, purchaseLines, purchaseOrders, purchaseRecords } from '../purchases/purchases'
import { strips } from '../purchases/strips'
import { book, bookings, portion, rejoinStrips, takeBack, taken, type Booking, type Lot } from '../stock/stock'
import { placeOf } from '../things'
import { isIssued, isWaiting, lockedFor, lotsFor, orderOf, recordOf, usable } from './outOrders'

/** The lots of some places and receipts, the oldest first. They may have moved since the places were chosen. */
const picked = (line: OutLine, picks: StockPick[]) =>
  picks.flatMap(({ depotDetailId, purchaseRecordId, quantity }) => {
    // Strips are left out here because stripsOff takes them by their own number. A pick that names
    // no receipt may draw on any receipt at its place.
    const there = lotsFor(line)
      .filter((lot) => lot.depotDetailId === depotDetailId && !lot.stripId)
      .filter((lot) => !purchaseRecordId || recordOf(lot) === purchaseRecordId)
    // Compared before portioning, so a pick of 600 where 500 are left by now is refused instead of
    // being cut down to 500.
    if (sumBy(there, 'quantity') < quantity)
      throw new Refusal(`${placeOf(depotDetailId).position}库存不足，请重新选择出库仓位`)
    return portion(there, quantity)
  })

const takesWholeStrips = (type: OutType) => type === outTypes.putOut || type === outTypes.materialReturn

/** Putting-outs and returns take whole strips; of others a piece is cut off, and the rest keeps its number. */
const stripsOff = (line: OutLine, ids: number[]) =>
  ids.map((stripId) => {
    const lot = lotsFor(line).find((each) => each.stripId === stripId)
    if (!lot) throw new Refusal('所选条数已不在库存中，请重新选择')
    if (takesWholeStrips(orderOf(line).type)) return lot
    // The length was saved on the line beforehand. A strip without one counts as 0 and is refused,
    // as is a length beyond what is left of the strip.
    const cutNum = line.strips.find(({ id }) => id === stripId)?.cutNum ?? 0
    if (!(cutNum > 0 && cutNum <= lot.quantity)) throw new Refusal('裁剪数量不能大于该条的库存数')
    return { ...lot, quantity: cutNum }
  })

/** Of a return, what goes back of each delivery. */
function byDelivery(lots: Lot[]) {
  // Lots without a receipt share the key undefined. A Map keeps the order of insertion, so the
  // bookings made from it follow the lots.
  const deliveries = new Map<number | undefined, Lot[]>()
  lots.forEach((lot) => deliveries.set(recordOf(lot), [...(deliveries.get(recordOf(lot)) ?? []), lot]))
  return [...deliveries]
}

/** What was bought of a lot: a whole strip counts as its supplier has declared it, whatever it measured here. */
function boughtOf({ stripId, quantity }: Lot, unit: number) {
  const strip = stripId ? strips.get(stripId) : undefined
  // Without a strip, or without a measured length, the quantity is only converted to the unit of
  // the purchase. The sign is dropped because giveBack passes lots on issue and a booking's
  // changes on revocation.
  if (!strip?.stockQuantity) return boughtQuantity(Math.abs(quantity), unit)
  // The share of the measured length is applied to the declared one: declared 50, measured 45, 9
  // going back makes 50 × 9 / 45 = 10. The cap at 1 keeps it from exceeding what was declared.
  return keepTwoDecimal(Mul(strip.quantity, Math.min(accDiv(Math.abs(quantity), strip.stockQuantity), 1)))
}

/**
 * A strip that names a source strip doesn't count in backStrip.
 */
const isDelivered = ({ stripId }: Lot) => !!stripId && !strips.get(stripId).sourceStripNum

/** A delivery counts without what went back of it, in the unit of its purchase. */
function giveBack(recordId: number, lots: Lot[], sign: 1 | -1) {
  const record = purchaseRecords.get(recordId)
  const { unit } = boughtThing(purchaseLines.get(record.detailId))
  // The quantities come out unsigned, so sign alone decides the direction: 1 when a return is
  // issued, -1 when it is revoked. Both must see the same lots for the figures to meet again.
  const back = sumBy(lots, (lot) => boughtOf(lot, unit))
  record.backNumber = accAdd(record.backNumber, sign * back)
  record.backStrip += sign * lots.filter(isDelivered).length
}

export interface ChosenStock {
  picks: StockPick[]
  stripIds: number[]
}

function issue(line: OutLine, { picks, stripIds }: ChosenStock, caller: Caller) {
  // Everything that can refuse stands before the first booking, so a refused line leaves stock,
  // locks and deliveries as they were.
  if (isIssued(line)) throw new Refusal('该明细已出库，请刷新后重试')
  const { num, type, purchaseOrderId, status } = orderOf(line)
  if (status === auditStatuses.deleted) throw new Refusal('出库单已删除')
  if (!isWaiting(line)) throw new Refusal('外发批次已完成，不能出库')
  const lots = [...picked(line, picks), ...stripsOff(line, stripIds)]
  if (!lots.length) throw new Refusal('请选择出库数量')
  if (sumBy(lots, 'quantity') > usable(line)) throw new Refusal('出库数量不能大于可用库存')
  // As much of the line's lock is released as goes out, and no more than is locked: of 60 locked,
  // issuing 45 releases 45, and issuing 80 releases 60.
  const unlocked = portion(lockedFor(line), Math.min(sumBy(lots, 'quantity'), sumBy(lockedFor(line), 'quantity')))
  const order = purchaseOrderId ? purchaseOrders.get(purchaseOrderId) : undefined
  const notes: Partial<Booking> = { outOrderNum: num, outLineId: line.id }
  Object.assign(notes, { orderId: order?.orderId, categoryNum: order?.categoryNum })
  const { goesBack, ledger } = outRules[type]
  if (!goesBack) {
    // Goods and released locks share one booking, so that taking it back restores both together.
    line.bookingIds = [book(ledger, taken([...lots, ...unlocked]), caller, notes).id]
    return
  }
  // For garments detailId points to a purchased SKU; for other goods it points to a purchase line.
  if (line.depotType === goodsFamilies.garments) notes.purchaseSkuId = line.detailId
  // One booking for each delivery, because each has its own record to correct, and revocation
  // finds that record through the booking.
  line.bookingIds = byDelivery(lots).map(([purchaseRecordId, own]) => {
    const booking = book(ledger, taken(own), caller, { ...notes, purchaseRecordId })
    if (purchaseRecordId) giveBack(purchaseRecordId, own, 1)
    return booking.id
  })
  tellOfReturn(line, sumBy(lots, 'quantity'), caller)
}

/** Its strips are free again, for whoever needs them first. */
function takeIssueBack(line: OutLine) {
  for (const id of line.bookingIds) {
    // The changes and the record are read before the booking is taken back, since giveBack needs
    // them afterwards.
    const { changes, purchaseRecordId, ...booking } = bookings.get(id)
    // A cut piece is joined to the rest of its strip before the booking is undone, so that it
    // returns to where the rest lies by then.
    rejoinStrips(bookings.get(booking.id))
    takeBack(bookings.get(booking.id))
    if (purchaseRecordId) giveBack(purchaseRecordId, changes, -1)
  }
  line.bookingIds = []
  // A line that was filled with strips loses them and its quantity, and has to be filled again.
  // One filled from places keeps its quantity.
  if (line.strips.length) Object.assign(line, { strips: [], quantity: 0 })
}

export function issueAll(chosen: [OutLine, ChosenStock][], caller: Caller) {
  if (!chosen.length) throw new Refusal('请勾选数据')
  // Issued one after another, so each line is checked against the stock that the earlier ones have
  // left.
  chosen.forEach(([line, choice]) => issue(line, choice, caller))
}

/** What was made of it since can't come back. */
function isUsedUp(line: OutLine) {
  const { productionOrderId } = orderOf(line)
  const { createTime: issued } = bookings.get(line.bookingIds[0])
  // The same moment counts as since. A line whose order names no production order matches nothing
  // here, and can be revoked.
  const isMadeSince = ({ orderId, createTime }: { orderId: number; createTime: string }) =>
    orderId === productionOrderId && createTime >= issued
  // A delivery that was itself returned no longer stands in the way.
  return !!tickets.find(isMadeSince) || !!deliveries.find((each) => isMadeSince(each) && !each.returned)
}

export function revokeIssues(issued: OutLine[]) {
  // The whole choice is checked before anything is taken back, so one line that can't be revoked
  // holds up the others.
  if (!issued.every(isIssued)) throw new Refusal('请选择已出库的数据')
  if (issued.some(({ receivedBy }) => receivedBy)) throw new Refusal('工厂已接收，不能撤销')
  if (issued.some(isUsedUp)) throw new Refusal('出库后已裁货或交货，不能撤销')
  issued.forEach(takeIssueBack)
}
