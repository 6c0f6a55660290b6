// The defects of a delivery: whose fault they are, what the factory says, what becomes of them.
import { sumBy } from '@/domain/arithmetic'
import { confirmStatuses, intoDefectStock, type ConfirmStatus } from '@/domain/deliveries/defects/defectRecord'
import { factoryAnswers, type FactoryAnswer } from '@/domain/deliveries/defects/factoryDefects'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import {
  endTurn,
  holdersOf,
  keepTurn,
  nobody,
  openTurns,
  stations,
  tellNext,
  type Giver,
  type Station,
} from '../../approvals/next'
import { factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { extraFees } from '../../production/orders/extraFees'
import { follow } from '../../production/pieceWork/shares'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { bookings, remaining, stockItemOf, type Booking, type Lot } from '../../warehouse/stock/stock'
import { booked, deliveries, numberOf, orderOf, type Delivery } from '../deliveries'
import { confirmedOf, defectConfirmations, faultLines, turnLine, unconfirmedOf, type FaultLine } from './faults'

/** What is decided about the defects of a delivery. */
export interface StoredDecision {
  id: number
  flowId: number
  examineUserId?: number
  examineTime: string
  /** A code of `defectResults`. */
  result: number | ''
  memo: string
  factoryAnswer: FactoryAnswer
  /** The defects with which the record was finished. */
  finishedWith?: number[]
}

export const undecided = { examineTime: '', result: '', memo: '', factoryAnswer: 1 } as const

const decisions = new Records<StoredDecision>()

export const findDecision = (flowId: number) => decisions.find((each) => each.flowId === flowId)

export function decisionOn(id: string | number) {
  const flowId = deliveries.get(id).id
  return findDecision(flowId) ?? decisions.add({ ...undecided, flowId })
}

export const defectsOf = (flowId: number) =>
  faultLines.inOrder((line) => line.kind === 'defect' && line.flowId === flowId && line.quantity > 0)

export function finishRecord(decision: StoredDecision) {
  if (!decision.result) throw new Refusal('必须有确认处理结果的数据才能点完成')
  decision.finishedWith = defectsOf(decision.flowId).map(({ id }) => id)
}

/** Defects that are found later open a finished record again. */
function isFinished(flowId: number) {
  const known = findDecision(flowId)?.finishedWith
  return !!known && defectsOf(flowId).every(({ id }) => known.includes(id))
}

export const confirmationsOf = (flowId: number) => defectConfirmations.inOrder((each) => each.flowId === flowId)

/** The confirmed pieces of a delivery, or of one SKU, by whose fault they are. */
export function faultsOf(flowId: number, skuId?: number) {
  const lines = confirmationsOf(flowId)
    .flatMap((each) => each.lines)
    .filter(({ lineId }) => !skuId || faultLines.get(lineId).skuId === skuId)
  const factoryInferior = sumBy(lines, 'factory')
  const selfInferior = sumBy(lines, 'self')
  return { factoryInferior, selfInferior, inferiorTotal: factoryInferior + selfInferior }
}

export function confirmStatus(flowId: number): ConfirmStatus {
  if (isFinished(flowId)) return confirmStatuses.closed
  const confirmed = faultsOf(flowId).inferiorTotal
  if (!confirmed) return confirmStatuses.nothing
  return defectsOf(flowId).some(unconfirmedOf) ? confirmStatuses.part : confirmStatuses.all
}

/** The kinds of defects. */
export const defectClasses = new Records<{ id: number; name: string; parentId: number }>(() => [
  { name: '做工', parentId: 0 },
  { name: '跳线', parentId: 1 },
  { name: '线头', parentId: 1 },
  { name: '面料', parentId: 0 },
  { name: '污渍', parentId: 4 },
  { name: '破洞', parentId: 4 },
])

/** The stock of a SKU's defects. */
export const defectStockOf = (skuId: number) => stockItemOf(0, skuId, 4).id

/** Defects of a delivery, or of one SKU, that came into stock, and how many of them have left the incoming stock. */
export function stockedDefects(flowId: number, skuId?: number) {
  const isReceipt = (booking: Booking) => booking.type === ledgerCodes.tailDefectReceipt && booking.flowId === flowId
  const isMeant = ({ goodsStockId }: Lot) => !skuId || goodsStockId === defectStockOf(skuId)
  const stocked = sumBy(
    bookings
      .all(isReceipt)
      .flatMap(({ changes }) => changes)
      .filter(isMeant),
    'quantity',
  )
  const waiting = remaining(isReceipt).filter((lot) => isMeant(lot) && !lot.depotDetailId)
  return { stocked, shelved: stocked - sumBy(waiting, 'quantity') }
}

/** Defects that lie in stock are none the less for what somebody counts anew. */
export function refuseFewer(flowId: number, skuId: number, fewer: number) {
  const own = defectsOf(flowId).filter((line) => line.skuId === skuId)
  if (fewer > 0 && sumBy(own, 'quantity') - fewer < stockedDefects(flowId, skuId).stocked)
    throw new Refusal('次品已入库，不能修改')
}

follow({
  check: ({ flowId, refId }, { inferiorQuantity }) => refuseFewer(flowId, refId, -inferiorQuantity),
  registered: ({ flowId }, { inferiorQuantity }) => inferiorQuantity && tellDefects(flowId, nobody),
})

/** Which deliveries the counted defects of a SKU belong to: whoever stocks them, they come in once. */
export function deliveriesOfDefects(skuId: number, count: number, purchaseOrderId?: number) {
  const found = booked((each) => !purchaseOrderId || orderOf(each).purchaseOrderId === purchaseOrderId)
    .reverse()
    .map(({ id }) => ({
      flowId: id,
      all: sumBy(
        defectsOf(id).filter((line) => line.skuId === skuId),
        'quantity',
      ),
    }))
    .filter(({ all }) => all)
  const open = found.map(({ flowId, all }) => ({ flowId, quantity: all - stockedDefects(flowId, skuId).stocked }))
  if (found.length && count > sumBy(open, 'quantity'))
    throw new Refusal(`${skus.get(skuId).code}的次品只剩${sumBy(open, 'quantity')}件可入库`)
  let left = count
  const parts = open.map(({ flowId, quantity }) => {
    const taken = Math.min(quantity, left)
    left -= taken
    return { flowId, quantity: taken }
  })
  // Nobody has registered the others.
  return [...parts, { flowId: undefined, quantity: left }].filter(({ quantity }) => quantity > 0)
}

/** A reason that names a kind of defect belongs to it. */
export const classOf = (reason: string) => defectClasses.find(({ name }) => reason.includes(name))?.name ?? ''

interface Share {
  line: FaultLine
  factory: number
  self: number
  reason: string
}

function openRecord(flowId: number) {
  if (isFinished(flowId)) throw new Refusal('次品单已完成')
}

function askFactory(delivery: Delivery, caller: Caller) {
  decisionOn(delivery.id).factoryAnswer = factoryAnswers.none
  const told = `${numberOf(delivery)}，${faultsOf(delivery.id).factoryInferior}件`
  const people = holdersOf(stations.defects.right, orderOf(delivery).factoryId)
  tellNext(stations.defects, delivery.id, told, caller, people)
}

/** Whoever confirms defects, decides what becomes of them or stocks them hears of those that wait for him. */
export function tellDefects(flowId: number, caller: Giver) {
  const keep = (station: Station, isDue: boolean, pieces: number, people: number[]) => {
    const told = `${numberOf(deliveries.get(flowId))}，${pieces}件`
    keepTurn(station, flowId, isDue && pieces > 0, told, caller, people)
  }
  const status = confirmStatus(flowId)
  const found = sumBy(defectsOf(flowId), unconfirmedOf)
  keep(stations.defectsFound, status !== confirmStatuses.closed, found, holdersOf('deliveryReturnInferiorSave'))

  const isConfirmed = status === confirmStatuses.all
  const { result, factoryAnswer } = findDecision(flowId) ?? {}
  const left = faultsOf(flowId).inferiorTotal - stockedDefects(flowId).stocked
  const confirmers = confirmationsOf(flowId).map(({ userId }) => userId)
  const isAsked = factoryAnswer === factoryAnswers.none && openTurns(stations.defects, flowId).length > 0
  const isUndecided = isConfirmed && !result && !isAsked // the factory answers first
  keep(stations.defectsConfirmed, isUndecided, left, confirmers.slice(-1))
  const isForStock = isConfirmed && result === intoDefectStock
  keep(stations.defectsToCome, isForStock, left, holdersOf('productionInferiorEntry'))
}

/** Lines of one delivery with the same reason are one confirmation. New defects ask the factory again. */
export function confirmDefects(shares: Share[], caller: Caller) {
  if (new Set(shares.map(({ line }) => line)).size < shares.length) throw new Refusal('数据重复')
  for (const { line, factory, self, reason } of shares) {
    openRecord(line.flowId)
    if (!reason) throw new Refusal('请输入次品原因')
    if (line.kind !== 'defect' || factory + self > unconfirmedOf(line))
      throw new Refusal(`工厂确认次品数量+自己确认次品数量不能大于次品数-已确认次品数量(${unconfirmedOf(line)})`)
  }
  const { id: userId } = caller.member!
  const groups = new Map<string, Share[]>()
  for (const share of shares) {
    const key = `${share.line.flowId} ${share.reason}`
    groups.set(key, [...(groups.get(key) ?? []), share])
  }
  for (const group of groups.values()) {
    const [{ line, reason }] = group
    const lines = group.map(({ line: { id }, factory, self }) => ({ lineId: id, factory, self }))
    const told = { flowId: line.flowId, reason, className: classOf(reason), userId, createTime: now() }
    defectConfirmations.add({ ...told, lines })
  }
  for (const flowId of new Set(shares.filter(({ factory }) => factory).map(({ line }) => line.flowId)))
    askFactory(deliveries.get(flowId), caller)
  for (const flowId of new Set(shares.map(({ line }) => line.flowId))) tellDefects(flowId, caller)
}

/** Confirmed defects that aren't in stock can still turn out to be none. The factory is let off first. */
function takeBack({ id, flowId }: FaultLine, pieces: number) {
  for (const told of confirmationsOf(flowId).flatMap(({ lines }) => lines.filter(({ lineId }) => lineId === id)))
    for (const whose of ['factory', 'self'] as const) {
      const taken = Math.min(pieces, told[whose])
      told[whose] -= taken
      pieces -= taken
    }
}

/** The factory may have been charged for defects that are none. */
function tellOfFees(delivery: Delivery, caller: Caller) {
  const fees = extraFees.inOrder(({ deliveryFlowId }) => deliveryFlowId === delivery.id)
  if (!fees.length) return
  const told = [numberOf(delivery), ...fees.map(({ name, amount }) => `${name}${amount}元`)].join('，')
  tellNext(stations.feesToCheck, delivery.id, told, caller, holdersOf('extraFeeProduceExamine'))
}

/** Defects of a line are good pieces after all, or need no more than rework. */
export function turnDefects(line: FaultLine, to: 'quantity' | 'reworkQuantity', pieces: number, caller: Caller) {
  openRecord(line.flowId)
  const { flowId, skuId } = line
  const inHand = faultsOf(flowId, skuId).inferiorTotal - stockedDefects(flowId, skuId).stocked
  const most = unconfirmedOf(line) + Math.min(confirmedOf(line), inHand)
  if (pieces > most) throw new Refusal(`数量不能大于${most}`)
  const before = faultsOf(flowId).factoryInferior
  takeBack(line, Math.max(pieces - unconfirmedOf(line), 0))
  turnLine(line, to, pieces)
  tellOfFees(deliveries.get(flowId), caller)
  const { factoryInferior } = faultsOf(flowId)
  if (!factoryInferior) endTurn(stations.defects, flowId, caller)
  else if (factoryInferior < before && decisionOn(flowId).factoryAnswer !== factoryAnswers.agreed)
    askFactory(deliveries.get(flowId), caller)
  tellDefects(flowId, caller)
}

export function decide(flowId: string | number, result: number, caller: Caller) {
  const { id } = deliveries.get(flowId)
  if (result !== intoDefectStock && stockedDefects(id).stocked) throw new Refusal('次品已入库，不能修改处理结果')
  decisionOn(id).result = result
  tellDefects(id, caller)
}

export function answerDefects(flowId: string | number, factoryAnswer: FactoryAnswer, caller: Caller) {
  const delivery = deliveries.get(flowId)
  const isOwn = orderOf(delivery).factoryId === factoryOf(caller) && faultsOf(delivery.id).factoryInferior
  if (!isOwn) throw new Refusal('数据不存在')
  decisionOn(flowId).factoryAnswer = factoryAnswer
  endTurn(stations.defects, delivery.id, caller)
  if (factoryAnswer === factoryAnswers.disagreed) {
    const { userId } = confirmationsOf(delivery.id).findLast(({ lines }) => lines.some(({ factory }) => factory))!
    tellNext(stations.defectsRefused, delivery.id, numberOf(delivery), caller, [userId])
  }
  tellDefects(delivery.id, caller)
}
