// All stock of the company. What lies where is the sum of what was booked: no figure is kept beside that,
// and no booking can leave less than nothing of any goods at any place.
import { accAdd, accSub, exact, sumBy } from '@/domain/arithmetic'
import { isWhole } from '@/domain/numberRules'
import { faultInDepot } from '@/domain/warehouse/defects'
import { goodsFamilies, goodsKinds, isInPieces, type GoodsFamily, type GoodsKind } from '@/domain/warehouse/goods'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import { foreignPosition } from '@/domain/warehouse/positions'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { day, now } from '../../time'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { depotConfig, depotOf } from '../positions'

/** What is stocked: a finished product's SKU, a material, or a packaging material. */
export interface Goods {
  id: number
  depotType: GoodsFamily
  refId: number
  kind: GoodsKind
  /** The stock that it has become a part of. */
  mergedInto?: number
}

/** Goods of one receipt at one place. */
export interface Lot {
  goodsStockId: number
  /** The booking that brought them in. */
  receiptId: number
  /** Where goods are kept by strips, each is a lot. */
  stripId?: number
  /** 0 is incoming stock. */
  depotDetailId: number
  quantity: number
  /** Not goods, but how much of them is locked for this purchase order. */
  lockedFor?: number
}

/** Goods were added, not only locked. */
export const comes = ({ quantity, lockedFor }: Lot) => quantity > 0 && !lockedFor

/** What was added to lots (above 0) and taken from them. */
export interface Booking {
  id: number
  type: LedgerCode
  changes: Lot[]
  userName: string
  createTime: string
  entryBillNum?: string
  orderId?: string
  categoryNum?: string
  outOrderNum?: string
  opeDesc?: string
  /** What the goods came with: a supplier's delivery of a material, or of garments bought ready. */
  purchaseRecordId?: number
  purchaseSkuId?: number
  /** Or the factory's delivery, with the stock-in line and who had checked its pieces. */
  flowId?: number
  deliveryNum?: string
  stockInLineId?: number
  registerUser?: number
  /** The depot that a receipt names, though the goods wait in incoming stock until they are put away. */
  depotName?: string
  /** The line of the out order that they left with. */
  outLineId?: number
}

export const goods = new Records<Goods>(() => [
  { depotType: goodsFamilies.materials, refId: 2, kind: goodsKinds.sound },
  { depotType: goodsFamilies.materials, refId: 5, kind: goodsKinds.sound },
  { depotType: goodsFamilies.materials, refId: 7, kind: goodsKinds.sound },
])

const wholeOf = (item: Goods): Goods => (item.mergedInto ? wholeOf(goods.get(item.mergedInto)) : item)

/** The stock of something, if there has ever been some: after a merge that of another material. */
export function knownStock(depotType: GoodsFamily, refId: number, kind: GoodsKind = goodsKinds.sound) {
  const own = goods.find((each) => each.depotType === depotType && each.refId === refId && each.kind === kind)
  return own && wholeOf(own)
}

/** It begins when something first comes in. */
export const stockItemOf = (depotType: GoodsFamily, refId: number, kind: GoodsKind = goodsKinds.sound) =>
  knownStock(depotType, refId, kind) ?? goods.add({ depotType, refId, kind })

const firstBooking = (type: LedgerCode, daysAgo: number, changes: Lot[], notes: Partial<Booking> = {}) => ({
  type,
  changes,
  userName: '王建军',
  createTime: `${day(-daysAgo)} 15:30:00`,
  ...notes,
})

export const bookings = new Records<Booking>(() => {
  const rolls = [
    { goodsStockId: 1, receiptId: 1, stripId: 6, depotDetailId: 0, quantity: 92 },
    { goodsStockId: 1, receiptId: 1, stripId: 7, depotDetailId: 0, quantity: 88 },
  ]
  const laterRoll = { goodsStockId: 1, receiptId: 3, stripId: 8, depotDetailId: 0, quantity: 95 }
  const buttons = { goodsStockId: 2, receiptId: 4, depotDetailId: 0, quantity: 400 }
  const leftover = { goodsStockId: 3, receiptId: 6, stripId: 9, depotDetailId: 0, quantity: 42 }
  const lock = { goodsStockId: 1, receiptId: 5, depotDetailId: 0, quantity: 60, lockedFor: 1 }
  const denimOrder = { orderId: 'CG1003', categoryNum: 'JY2058-Q', entryBillNum: 'RK1003' }
  const buttonOrder = { orderId: 'CG1002', categoryNum: 'JY2044-Q', entryBillNum: 'RK1002' }
  return [
    firstBooking(ledgerCodes.purchaseReceipt, 10, rolls, { purchaseRecordId: 5, ...denimOrder }),
    firstBooking(ledgerCodes.putAway, 9, moved(rolls, 1), denimOrder),
    firstBooking(ledgerCodes.purchaseReceipt, 4, [laterRoll], { purchaseRecordId: 6, ...denimOrder }),
    firstBooking(ledgerCodes.purchaseReceipt, 2, [buttons], { purchaseRecordId: 4, ...buttonOrder }),
    firstBooking(ledgerCodes.purchaseLock, 1, [lock], { orderId: 'CG1001', categoryNum: 'JY2031-C' }),
    firstBooking(ledgerCodes.otherReceipt, 1, [leftover], { opeDesc: '裁床退回余布' }),
  ]
})

/** What some bookings leave, the oldest receipt first, and its strips in their order, wherever they were moved. */
function balances(of: Pick<Booking, 'changes'>[]) {
  const lots = new Map<string, Lot>()
  for (const change of of.flatMap(({ changes }) => changes)) {
    const { goodsStockId, receiptId, stripId, depotDetailId, lockedFor } = change
    const key = [goodsStockId, receiptId, stripId, depotDetailId, lockedFor].join()
    lots.set(key, { ...change, quantity: sumBy([change, ...(lots.has(key) ? [lots.get(key)!] : [])], 'quantity') })
  }
  return [...lots.values()].sort(
    (one, other) => one.receiptId - other.receiptId || (one.stripId ?? 0) - (other.stripId ?? 0),
  )
}

const left = (where: Partial<Lot>) =>
  balances(bookings.all()).filter(
    (lot) => lot.quantity > 0 && Object.entries(where).every(([name, value]) => lot[name as keyof Lot] === value),
  )

/** The goods at a place: `lying({ goodsStockId, depotDetailId: 0 })` wait in incoming stock. */
export const lying = (where: Partial<Lot>) => left(where).filter(({ lockedFor }) => !lockedFor)

export const locked = (where: Partial<Lot>) => left(where).filter(({ lockedFor }) => lockedFor)

/** What is there of something and not locked for an order. */
export function freeStock(depotType: GoodsFamily, thing: number, kind?: GoodsKind) {
  const own = knownStock(depotType, thing, kind)
  return own
    ? accSub(sumBy(lying({ goodsStockId: own.id }), 'quantity'), sumBy(locked({ goodsStockId: own.id }), 'quantity'))
    : 0
}

/** Lots as lists of many goods look them up. */
export function byGoods(lots: Lot[]) {
  const found = new Map<number, Lot[]>()
  for (const lot of lots) found.set(lot.goodsStockId, [...(found.get(lot.goodsStockId) ?? []), lot])
  return (goodsStockId: number) => found.get(goodsStockId) ?? []
}

/** What is still there of the goods that some bookings brought in: `remaining(({ flowId }) => flowId === delivery)`. */
export function remaining(of: (receipt: Booking) => boolean) {
  const receipts = new Set(bookings.all(of).map(({ id }) => id))
  return lying({}).filter(({ receiptId }) => receipts.has(receiptId))
}

/** A quantity out of lots, the oldest first. */
export function portion(lots: Lot[], quantity: number | string) {
  let missing = exact(quantity)
  const parts = lots.map((lot) => {
    const taken = missing.lt(lot.quantity) ? missing : exact(lot.quantity)
    missing = missing.minus(taken)
    return { ...lot, quantity: taken.toNumber() }
  })
  if (missing.gt(0)) throw new Refusal('库存不足')
  return parts.filter((lot) => lot.quantity > 0)
}

export function taken(lots: Lot[]) {
  return lots.map((lot) => ({ ...lot, quantity: -lot.quantity }))
}

export function moved(lots: Lot[], depotDetailId: number) {
  return [...taken(lots), ...lots.map((lot) => ({ ...lot, depotDetailId }))]
}

function unitOf({ depotType, refId }: Goods) {
  if (depotType === goodsFamilies.materials) return materials.get(refId).unit
  return depotType === goodsFamilies.packaging ? packagings.get(refId).unit : undefined
}

export type Change = Omit<Lot, 'receiptId'> & { receiptId?: number }

/** Goods without a receipt come in by this booking. */
export function book(type: LedgerCode, changes: Change[], { account }: Caller, notes: Partial<Booking> = {}) {
  for (const { goodsStockId, depotDetailId, quantity } of changes) {
    const { depotType: family, kind } = goods.get(goodsStockId)
    if (isInPieces({ depotType: family, unit: unitOf(goods.get(goodsStockId)) }) && !Number.isInteger(quantity))
      throw new Refusal(isWhole.message)
    if (!depotDetailId || quantity <= 0) continue
    const depot = depotOf(depotDetailId)
    const fault = depot.depotType === family ? faultInDepot(kind, depot.id, depotConfig) : foreignPosition[family]
    if (fault) throw new Refusal(fault)
    if (depot.id === depotConfig.tailReceive) throw new Refusal('收货区的仓位不能放库存，请扫描其他仓位')
  }
  const booking = bookings.add({ type, changes: [], userName: account.username, createTime: now(), ...notes })
  booking.changes = changes.map((change) => ({ receiptId: booking.id, ...change }))
  demandSound('库存不足，请刷新后重试')
  return booking
}

/** Before an issue is taken back: what it has cut off a strip was moved with the rest, wherever that has gone since. */
export function rejoinStrips({ id, changes }: Booking) {
  for (const piece of changes.filter(({ stripId }) => stripId)) {
    const isRest = ({ goodsStockId, stripId, quantity }: Lot) =>
      goodsStockId === piece.goodsStockId && stripId === piece.stripId && quantity !== 0
    const grown = ({ quantity }: Lot) => accAdd(quantity, quantity < 0 ? piece.quantity : -piece.quantity)
    for (const move of bookings.all((later) => later.id > id && later.changes.filter(isRest).length === 2))
      move.changes = move.changes.map((change) => (isRest(change) ? { ...change, quantity: grown(change) } : change))
  }
}

/** As if it had never been booked, or had not moved some lots; unless their goods have gone elsewhere since. */
export function takeBack(booking: Booking, lots = booking.changes) {
  const { changes } = booking
  const undone = new Set(lots)
  // A lot that was moved here is missing elsewhere: that is undone along with it.
  for (const { goodsStockId, receiptId, stripId, quantity } of lots) {
    const isSource = (each: Lot) =>
      each.goodsStockId === goodsStockId &&
      each.receiptId === receiptId &&
      each.stripId === stripId &&
      each.quantity === -quantity
    const source = changes.find((each) => !undone.has(each) && isSource(each))
    if (source) undone.add(source)
  }
  booking.changes = changes.map((change) => (undone.has(change) ? { ...change, quantity: 0 } : change))
  demandSound('货物已上架、移仓或出库，不能撤销')
  if (lying({ receiptId: booking.id }).length) throw new Refusal('货物已盘点出更多，不能撤销')
  if (booking.changes.every(({ quantity }) => !quantity)) bookings.remove(booking.id)
}

/** Goods are missing nowhere, a strip lies at one place, and orders have locked no more than there is. */
function demandSound(missing: string) {
  const lots = balances(bookings.all())
  if (lots.some(({ goodsStockId, quantity }) => quantity > 0 && goods.get(goodsStockId).mergedInto))
    throw new Refusal('库存已合并到其他物料，不能撤销')
  const strips = lots.flatMap(({ stripId, quantity }) => (stripId && quantity ? stripId : []))
  const isTorn = new Set(strips).size < strips.length
  if (isTorn || lots.some(({ quantity }) => quantity < 0)) throw new Refusal(missing)
  const free = new Map<number, number>()
  for (const { goodsStockId, quantity, lockedFor } of lots)
    free.set(goodsStockId, accAdd(free.get(goodsStockId) ?? 0, lockedFor ? -quantity : quantity))
  if ([...free.values()].some((each) => each < 0)) throw new Refusal('库存已被采购单锁定，请先取消锁单')
}
