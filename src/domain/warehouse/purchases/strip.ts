// Fabrics and some trims are bought, received and kept by strips: rolls or pieces.
import { accAdd, accDiv, keepTwoDecimal, type Quantity } from '../../arithmetic'
import { faultInNumber, isTyped, isUnsigned } from '../../numberRules'
import type { CodeOf } from '../../options'
import { faultInAmount } from '../goods'

/** A roll or piece of material. It has its number before its receipt, for its label is printed first. */
export interface Strip {
  id: number
  num: string
  templateId: number
  /** Missing when it was not bought on an order. */
  purchaseRecordId?: number
  /** As bought, which the label tells: a material bought in yards is stocked in metres. */
  quantity: number
  refundQuantity: number
  width: string
  /** As counted at the receipt, in the unit of the stock; missing until the receipt is confirmed. */
  stockQuantity?: number
  stockWidth: string
  /** Metres of a strip that is stocked in kilograms, and metres for each of these. */
  stockMeter: number | ''
  outMeter: number | ''
  aveOutMeter: number | ''
  /** The pre-printed code that was stuck on it. */
  sequenceNum: string
  sourceStripNum: string
  /** It came besides what the supplier had announced. */
  unannounced?: true
  shrunkBreadth?: number
  shrunkMeter?: number
  createTime: string
}

/** A strip in stock with what it measures after shrinking. */
export interface ShrinkingStrip {
  id: number
  num: string
  templateName: string
  color: string
  unit: number
  purchaseOrderId: number
  stockQuantity: number
  shrunkBreadth: number | null
  shrunkMeter: number | null
}

/** The strip that a sequence code is stuck on. */
export interface SequencedStrip {
  id: number
  /** The sequence code. */
  num: string
  orderId: string
  categoryNum: string
  supplierName: string
  part: string
  templateName: string
  color: string
  stockQuantity: number | ''
  stockWidth: string
}

/** Announced by the supplier. */
export interface PendingStrip {
  id: number
  width: string
  /** The declared quantity, once more by its unit: kilograms, or metres and yards. */
  quantity: number
  weight: number | ''
  meter: number | ''
  refundedNumber: number
  stockMeter: number | ''
}

export const stripStatuses = { waiting: 0, inStock: 2 } as const

export interface ConfirmedStrip {
  id: number
  /** The strip that the confirmation belongs to. */
  refId: number
  num: string
  stockWidth: string
  refQuantity: number
  confirmQuantity: number | ''
  refEntryStatus: CodeOf<typeof stripStatuses>
  sequenceNum: string
  stockMeter: number | ''
  outMeter: number | ''
}

/** What the receiver confirms of a strip. */
export interface StripEntry {
  /** Empty for a strip that nobody had announced. */
  id: number | ''
  purchaseRecordId: number | ''
  majorsId: number
  width: string
  quantity: number | string
  weight?: number | string
  meter?: number | string
  stockMeter?: number | string
  outMeter?: number | string
  aveOutMeter?: number | string
}

/** A confirmed strip, measured again. */
export interface StripCorrection extends Pick<
  StripEntry,
  'width' | 'quantity' | 'weight' | 'meter' | 'stockMeter' | 'outMeter'
> {
  id: number
  refId: number
}

/** A strip as the receiver measures it. */
export interface MeasuredStrip {
  width: string
  quantity: number | string
  stockMeter: number | string
}

export const faultInMetres = ({ stockMeter }: MeasuredStrip) =>
  isTyped(stockMeter) ? faultInNumber(isUnsigned, stockMeter, '入库米数') : undefined

/** What one kilogram of a strip yields. */
export const metresOfKilogram = ({ stockMeter, quantity }: MeasuredStrip) =>
  keepTwoDecimal(accDiv(stockMeter, quantity))

/** Of the strips that have been measured: the others say nothing. */
export function averageMetres(strips: readonly MeasuredStrip[]) {
  const known = strips.map(metresOfKilogram).filter(Boolean)
  return keepTwoDecimal(accDiv(known.reduce(accAdd, 0), known.length))
}

/** The most that one strip can hold. */
const mostOfStrip = 500

/** Why a strip can't hold so much; `none` is for a figure that is missing. */
export const faultInStrip = (quantity: Quantity, none: string, unit?: number) =>
  faultInAmount(quantity, none, unit) ??
  (Number(quantity) > mostOfStrip ? `一条布的数量不能大于${mostOfStrip}` : undefined)
