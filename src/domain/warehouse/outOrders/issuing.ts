// What each type of out order settles for itself, and what all lines of materials and packaging share.
import type { Id } from '../../id'
import { faultInNumber, isSome } from '../../numberRules'
import { receiveWays } from '../../styles/materials/material'
import { amountRule, type DefectKind, type GoodsFamily } from '../goods'
import type { LedgerCode } from '../ledger'
import { outLineStatuses, returnStatuses, type ListedOutLine } from './outLine'
import type { OutOrder } from './outOrder'
import { placesOf, total, type OfferedPlace } from './outPlaces'
import type { StripMode } from './outStrips'

export interface OutRules {
  name: string
  goods: GoodsFamily
  /** Of garments that are spoilt: where that was found. */
  defects?: DefectKind
  /** Made empty, from the lines of a purchase order, or when production is put out. */
  begins: 'empty' | 'purchased' | 'putOut'
  /** The ledger's type for what leaves. */
  ledger: LedgerCode
  /** The `status` of an issued line. */
  issued: typeof outLineStatuses.issued | typeof outLineStatuses.confirmed
  /** To whom the goods were bought from. */
  goesBack?: boolean
  /** Nothing is issued before somebody has audited it. */
  needsAudit?: boolean
  /** The field that names the factory which gets the goods. */
  factory?: 'factoryName' | 'productionFactoryName'
}

/** One that the keeper has just written has no id yet. */
export type OutLineRow = Partial<Omit<ListedOutLine, 'id'>> & { id?: Id }

type Fault = string | undefined

/** Of materials and packaging. */
export interface LineRules extends OutRules {
  /** A line's state before and after it leaves. */
  states: [open: string, out: string]
  /** What the quantity that leaves is called. */
  quantityName: string
  /** What its strips are called, and how they are chosen. */
  strips?: { name: string; mode: StripMode }
  /** The keeper writes the lines himself: how much somebody wants, and why. */
  wish?: { field: 'addQuantity' | 'outSourceNumber' | 'addNumber'; name: string; reason?: string }
  /** How much leaves with the line. */
  quantity(line: OutLineRow): number
  /** How much there is for it. */
  usable(line: OutLineRow): number
  /** Why the chosen places can't stand for it. */
  faultInPlaces(line: OutLineRow, places: readonly OfferedPlace[]): Fault
  /** Why it can't be issued. */
  faultInIssue(line: OutLineRow): Fault
  /** Why what is written on it can't be saved. */
  faultInSave?(line: OutLineRow): Fault
  /** What is sent when it is issued, and when it is saved. */
  issueEntry(outOrderId: OutOrder['id'], line: OutLineRow): object
  saveEntry(outOrderId: OutOrder['id'], line: OutLineRow): object
}

/** Materials lie in strips, or are counted. */
export const isInStrips = ({ receiveWay }: OutLineRow) =>
  Number(receiveWay) === receiveWays.strips && receiveWay !== undefined

/** The line has left the warehouse. */
export const isOut = ({ status, returnStatus }: OutLineRow) =>
  returnStatus === returnStatuses.issued || status === outLineStatuses.issued || status === outLineStatuses.confirmed

export const areOut = (lines: readonly OutLineRow[]) => lines.length > 0 && lines.every(isOut)

/** It has left, or was deleted. */
export const isClosed = ({ returnStatus }: OutLineRow) =>
  returnStatus === returnStatuses.issued || returnStatus === returnStatuses.deleted

export const chosen = (line: OutLineRow) => total(placesOf(line))

export const firstOf = (...faults: (string | false | undefined)[]) => faults.find(Boolean) || undefined

const faultInQuantities = (places: readonly OfferedPlace[]) =>
  !places.every(({ quantity }) => isSome(quantity)) && '请填写数量'

/** The same for garments, and for packaging by its unit. */
export const faultInPieces = (places: readonly OfferedPlace[], { unit }: OutLineRow = {}) =>
  firstOf(faultInQuantities(places), ...places.map(({ quantity }) => faultInNumber(amountRule(unit), quantity)))

/** What is wrong with the first such line, which is named by its place in the list. */
export function faultInTicked<Line>(
  lines: readonly Line[],
  ticked: readonly Line[],
  faultIn: (line: Line) => string | undefined,
) {
  for (const line of ticked) {
    const fault = faultIn(line)
    if (fault) return `序号为${lines.indexOf(line) + 1}${fault.startsWith('的') ? '' : '：'}${fault}`
  }
}

/** The line with other places. */
export const withPlaces = <Line extends OutLineRow>(line: Line, places: readonly OfferedPlace[]): Line => ({
  ...line,
  numberStr: JSON.stringify(places),
  quantity: total(places),
  returnNumber: total(places),
  refundNumber: total(places),
})
