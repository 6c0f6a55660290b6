// Goods leave the warehouse by out orders: what their lines are for, and what they may take.
import { accAdd, accSub, sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { stepTypes } from '@/domain/production/order'
import { countRule, goodsFamilies, goodsKinds, type GoodsFamily, type GoodsKind } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses, outTypes, type OutOrder, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { origins, type PurchaseLine } from '@/domain/warehouse/purchases/purchaseOrder'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { orderedOf } from '../../production/orders/orderLines'
import { orders, type Order } from '../../production/orders/orders'
import { outBatches } from '../../production/puttingOut/outBatches'
import { Records } from '../../records'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { boughtThing, purchaseLines, purchaseRecords, purchaseSkus } from '../purchases/purchases'
import { bookings, knownStock, locked, lying, remaining, type Lot } from '../stock/stock'
import { thingOf } from '../things'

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

/** How much of a thing was asked for; 0 while nothing was typed. */
export function countOf(thing: Thing, sent?: Id) {
  const rule = countRule(thingOf(thing).unit)
  return figureIn(sent || 0, rule.message, rule)
}

/** The most that may leave with a line, as whoever audits it reads it. */
export const wanted = ({ asked, quantity }: OutLine) => Math.max(asked, quantity)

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

const cuts = ({ productionType }: Order) => String(productionType).includes(String(stepTypes.cutting))

/** The garments that a material was bought for: those in its colour, if there are any. */
function garmentsOf({ purchaseOrderId, color }: PurchaseLine) {
  const all = purchaseSkus.all((sku) => sku.purchaseOrderId === purchaseOrderId)
  const coloured = all.filter(({ skuId }) => skus.get(skuId).color === color)
  return coloured.length ? coloured : all
}

/** How many of them an order makes. */
const piecesFor = (line: PurchaseLine, made: Order) => sumBy(garmentsOf(line), ({ skuId }) => orderedOf(made, skuId))

/**
 * The warehouse gets the materials ready for the production order that cuts.
 * Until they are issued, its lines offer what has come in of their purchase.
 */
export function putOutMaterials(productionOrderId: number, caller: Pick<Caller, 'account'>) {
  const made = orders.get(productionOrderId)
  const { purchaseOrderId, factoryId } = made
  const bought = purchaseLines
    .inOrder((line) => line.purchaseOrderId === purchaseOrderId && !!line.templateId)
    .filter((line) => piecesFor(line, made))
  if (!cuts(made) || !bought.length) return
  const order = addOutOrder(outTypes.putOut, { purchaseOrderId, productionOrderId, factoryId }, caller)
  bought.forEach((line) =>
    addOutLine(order.id, { ...boughtThing(line), kind: goodsKinds.sound }, { detailId: line.id }),
  )
  return order
}

function isOf({ depotType, refId, kind }: Thing) {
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

const madeWith = (line: OutLine) => orders.get(orderOf(line).productionOrderId!)

/** It has still to leave. Nobody needs the materials of a putting-out that is completed. */
export function isWaiting(line: OutLine) {
  const { type, status } = orderOf(line)
  if (isIssued(line) || status === auditStatuses.deleted) return false
  return type !== outTypes.putOut || !outBatches.get(madeWith(line).outBatchId).closed
}

/** What a putting-out takes until somebody chooses: its part of all that was bought, or locked, for the garments. */
export function dueOf(line: OutLine, lots: Lot[]) {
  const bought = purchaseLineOf(line)!
  const makers = outLines
    .all((each) => each.detailId === bought.id && orderOf(each).type === outTypes.putOut)
    .filter((each) => isIssued(each) || isWaiting(each))
  const given = (skuId: number) => sumBy(makers, (each) => orderedOf(madeWith(each), skuId))
  const pieces = sumBy(garmentsOf(bought), ({ skuId, quantity }) => Math.max(quantity, given(skuId)))
  const left = isFromStock(line) ? lockedFor(line) : lots
  const changes = makers.flatMap(({ bookingIds }) => bookingIds).flatMap((id) => bookings.get(id).changes)
  const taken = changes.filter((lot) => !!lot.lockedFor === isFromStock(line))
  const all = accSub(sumBy(left, 'quantity'), sumBy(taken, 'quantity'))
  return Math.min(sumBy(lots, 'quantity'), Math.ceil((all * piecesFor(bought, madeWith(line))) / pieces))
}

/** All but what is locked for others. */
export function usable(line: OutLine) {
  const free = accSub(sumBy(lying({}).filter(isOf(line)), 'quantity'), sumBy(locked({}).filter(isOf(line)), 'quantity'))
  return Math.max(Math.min(sumBy(lotsFor(line), 'quantity'), accAdd(free, sumBy(lockedFor(line), 'quantity'))), 0)
}

/** The supplier's delivery that a lot came with. */
export const recordOf = ({ receiptId }: Lot) => bookings.get(receiptId).purchaseRecordId
