// Defects and rework that the receipt, finishing and inspection find on delivered pieces, line by line.
import { sumBy } from '@/domain/arithmetic'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { stepTypes } from '@/domain/production/order'
import { turn } from '../../production/pieceWork/corrections'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { doneAt, registers } from '../../production/pieceWork/registers'
import { follow, stepOf } from '../../production/pieceWork/shares'
import { reworkBatches } from '../../production/rework/reworkBatches'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { deliveries, type DeliveryLine } from '../deliveries'

export type FaultKind = 'defect' | 'rework'

/** Pieces of one SKU that were found at once. */
export interface FaultLine {
  id: number
  kind: FaultKind
  flowId: number
  skuId: number
  /** The work that found them; missing when the receipt did. */
  registerId?: number
  quantity: number
  createTime: string
  /** Rework that is set ready for its factory. */
  transferred?: boolean
}

export const faultLines = new Records<FaultLine>()

/** Whose fault the defects of a delivery are: 0 or more pieces of each line, with one reason. */
export interface StoredDefectConfirmation {
  id: number
  flowId: number
  className: string
  reason: string
  userId: number
  createTime: string
  lines: { lineId: number; factory: number; self: number }[]
}

export const defectConfirmations = new Records<StoredDefectConfirmation>()

/** What the company counts of a rework line before it goes back to the factory. */
export interface StoredReworkConfirmation {
  id: number
  lineId: number
  quantity: number
  createTime: string
}

export const reworkConfirmations = new Records<StoredReworkConfirmation>()

export const reworkConfirmationOf = ({ id }: FaultLine) => reworkConfirmations.find(({ lineId }) => lineId === id)

export function confirmedOf(line: FaultLine) {
  if (line.kind === 'rework') return reworkConfirmationOf(line)?.quantity ?? 0
  const own = defectConfirmations.all().flatMap(({ lines }) => lines.filter(({ lineId }) => lineId === line.id))
  return sumBy(own, ({ factory, self }) => factory + self)
}

export const unconfirmedOf = (line: FaultLine) => line.quantity - confirmedOf(line)

function shareOfFault({ registerId }: FaultLine) {
  const register = registers.find(({ id }) => id === registerId)
  return register && feiSteps.get(register.feiStepId)
}

/** Who found the pieces: a worker, or whoever signed for the delivery. */
export const finderOf = (line: FaultLine) => shareOfFault(line)?.userId ?? deliveries.get(line.flowId).signUserId!

export function stepOfFault(line: FaultLine) {
  const share = shareOfFault(line)
  return share && stepOf(share)
}

/** The lines that a worker has found, the oldest first. */
export const foundBy = (share: FeiStep, kind: FaultKind) =>
  faultLines.inOrder((line) => line.kind === kind && shareOfFault(line)?.id === share.id)

/** So many pieces of a line get one of their own. */
export function splitOff(line: FaultLine, quantity: number) {
  if (!quantity) return
  line.quantity -= quantity
  faultLines.add({ ...line, quantity })
}

/** Rework that the company's own people still have to do. */
function reworkedAtHome(share: FeiStep) {
  const open = reworkBatches.all((each) => each.kind === 'internal' && each.foundBy === share.id && !each.finished)
  const workOn = (batchId: number) =>
    feiSteps.all(({ type, flowId }) => type === stepTypes.rework && flowId === batchId)
  return sumBy(open, ({ id, quantity }) => Math.max(quantity - doneAt(...workOn(id)).quantity, 0))
}

/** What of a rework line can go back to the factory: the company's people take theirs off the oldest lines. */
export function returnable(line: FaultLine) {
  const share = shareOfFault(line)
  if (!share) return unconfirmedOf(line)
  const lines = foundBy(share, 'rework')
  const older = sumBy(lines.slice(0, lines.indexOf(line)), unconfirmedOf)
  const atHome = Math.max(reworkedAtHome(share) - older, 0)
  return Math.max(unconfirmedOf(line) - atHome, 0)
}

const kinds = [
  { kind: 'defect', count: 'inferiorQuantity', confirmed: '次品已确认，不能修改' },
  { kind: 'rework', count: 'reworkQuantity', confirmed: '返工已确认或已分配，不能修改' },
] as const

/** The line that a correction names; others take pieces from the oldest lines first. */
let named: FaultLine | undefined

follow({
  check(share, change) {
    for (const { kind, count, confirmed } of kinds) {
      if (change[count] >= 0) continue
      const lines = foundBy(share, kind)
      const open = sumBy(lines, kind === 'rework' ? returnable : unconfirmedOf)
      if (open < -change[count]) throw new Refusal(confirmed)
    }
  },
  registered(share, register) {
    for (const { kind, count } of kinds) {
      if (register[count] > 0) add(kind, share.flowId, share.refId, register[count], register.id)
      else takeOff(share, kind, -register[count])
    }
  },
})

function add(kind: FaultKind, flowId: number, skuId: number, quantity: number, registerId?: number) {
  faultLines.add({ kind, flowId, skuId, quantity, registerId, createTime: now() })
}

function takeOff(share: FeiStep, kind: FaultKind, pieces: number) {
  const lines = foundBy(share, kind).sort((one, other) => Number(other === named) - Number(one === named))
  for (const line of lines) {
    const taken = Math.min(pieces, unconfirmedOf(line))
    line.quantity -= taken
    pieces -= taken
  }
}

/** Pieces of a line turn out to be good, or defective pieces to need no more than rework. */
export function turnLine(line: FaultLine, to: 'quantity' | 'reworkQuantity', pieces: number) {
  const share = shareOfFault(line)
  if (!share) throw new Refusal('该数据没有数据来源，请进行收尾登记或质检登记')
  named = line
  try {
    turn(share, line.kind === 'defect' ? 'inferiorQuantity' : 'reworkQuantity', to, pieces)
  } finally {
    named = undefined
  }
}

const foundAt = ({ flowId, skuId }: DeliveryLine) =>
  faultLines.all((line) => !line.registerId && line.flowId === flowId && line.skuId === skuId)

/** What the receipt has counted as defective, or in need of rework. */
export function foundAtReceipt({ flowId, skuId, received }: DeliveryLine) {
  for (const { kind, count } of kinds) if (received?.[count]) add(kind, flowId, skuId, received[count])
}

/** Once somebody has confirmed what the receipt has found, it isn't counted anew. */
export function refuseConfirmed(lines: DeliveryLine[]) {
  if (lines.flatMap(foundAt).some(confirmedOf)) throw new Refusal('收货的次品或返工已确认，不能修改')
}

export const forgetReceipt = (line: DeliveryLine) => foundAt(line).forEach(({ id }) => faultLines.remove(id))

/** Confirmed pieces of what the receipt has found. */
export const confirmedAtReceipt = (line: DeliveryLine): Counts => {
  const of = (kind: FaultKind) =>
    sumBy(
      foundAt(line).filter((each) => each.kind === kind),
      confirmedOf,
    )
  return { quantity: 0, inferiorQuantity: of('defect'), reworkQuantity: of('rework') }
}

export const confirmedBy = (share: FeiStep) => ({
  inferiorConfirmCount: sumBy(foundBy(share, 'defect'), confirmedOf),
  reworkConfirmCount: sumBy(foundBy(share, 'rework'), confirmedOf),
})
