// Which strips of a material leave with a line of an out order.
import type { Quantity } from '../../arithmetic'
import { isTyped } from '../../numberRules'
import { isSameCode, type CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import { incomingStock, type Place } from '../positions'

/** Whether a strip is in the warehouse. */
export const stripPlaces = { toCome: 0, incoming: 2, onPosition: 4, gone: 6 } as const

/** Whether it is free, left with a putting-out or otherwise, or is chosen for a line that is still open. */
export const stripUses = { free: 0, putOut: 1, gone: 2, chosen: 3 } as const

/** A strip as it is chosen for a line, or was issued with it. */
export interface OutStrip extends Place {
  id: number
  majorStripId: number
  num: string
  width: string
  weight: number | ''
  meter: number | ''
  quantity: number
  refQuantity: number
  /** What is cut off it; a line need not tell it. */
  cutNum?: number | ''
  entryStatus: CodeOf<typeof stripPlaces>
  outStatus: CodeOf<typeof stripUses>
  /** 1: it is the asking line that has chosen it. */
  isSelected: 0 | 1
  refId: number | ''
}

/** Those of a putting-out are only looked at, those of a return go back whole, from the others a piece is cut. */
export type StripMode = 'stockOutsourcing' | 'stockReturn' | 'outStockCollect'

export type ChoosableStrip = Omit<OutStrip, 'cutNum'> & { checked: boolean; cutNum: Quantity }

/** Whether a strip is taken for a line, or freed again. */
export const stripChoices = { freed: 0, taken: 1 } as const

export interface StripChange {
  id: number
  outStatus: CodeOf<typeof stripChoices>
  cutNum?: number
}

const entryStates: Record<number, StateLabel> = {
  [stripPlaces.toCome]: stateLabel('未入库'),
  [stripPlaces.incoming]: stateLabel('已入库'),
  [stripPlaces.onPosition]: stateLabel('已上架'),
  [stripPlaces.gone]: stateLabel('已出库'),
}

const outStates: Record<number, StateLabel> = {
  [stripUses.free]: stateLabel('未外发'),
  [stripUses.putOut]: stateLabel('已外发'),
  [stripUses.gone]: stateLabel('已出库'),
  [stripUses.chosen]: stateLabel('出库中'),
}

export const stripState = (mode: StripMode, { entryStatus, outStatus }: ChoosableStrip) =>
  mode === 'stockReturn' ? entryStates[entryStatus] : (outStates[outStatus] ?? outStates[stripUses.free])

export const quantityIn = (mode: StripMode, { refQuantity, quantity }: ChoosableStrip) =>
  mode === 'stockOutsourcing' ? refQuantity : quantity

/** The strips as they are offered: those that the line has already are ticked. */
export function offeredStrips(
  mode: StripMode,
  line: { selectedTripIds?: string; storageStrips?: OutStrip[] },
  strips: readonly OutStrip[],
) {
  const own = (line.selectedTripIds ?? '').split(',')
  return strips.map((strip): ChoosableStrip => {
    const cuts = mode === 'outStockCollect'
    const id = cuts ? strip.majorStripId : strip.id
    const isOwn = own.includes(String(id))
    const isSelected = cuts ? (isOwn ? 1 : 0) : strip.isSelected
    const cut = line.storageStrips?.find((each) => isSameCode(each.id, id))?.cutNum
    return {
      ...strip,
      id,
      isSelected,
      cutNum: strip.cutNum || cut || '',
      depotName: strip.depotName || incomingStock.depotName,
      checked: !!isSelected || isOwn || (mode === 'stockOutsourcing' && strip.outStatus === stripUses.putOut),
    }
  })
}

/** By the strips' ids: what is cut off each, or 1 for all of it; nothing of those that stay. */
export type StripPieces = Record<number, { cutNum: Quantity }>

export const piecesOf = (mode: StripMode, strips: readonly ChoosableStrip[]): StripPieces =>
  Object.fromEntries(
    strips.map(({ id, checked, cutNum }) => {
      const taken = mode === 'outStockCollect' ? cutNum || 0 : 1
      return [id, { cutNum: checked ? taken : '' }]
    }),
  )

export const withPieces = (strips: readonly ChoosableStrip[], pieces: StripPieces) =>
  strips.map((strip): ChoosableStrip => {
    const { cutNum } = pieces[strip.id]
    return { ...strip, cutNum, checked: isTyped(cutNum) }
  })

export const canChoose = ({ entryStatus, outStatus }: ChoosableStrip) =>
  entryStatus !== stripPlaces.gone && outStatus !== stripUses.putOut

export function faultInStrips(ticked: readonly Omit<OutStrip, 'cutNum'>[]) {
  if (ticked.some(({ entryStatus }) => entryStatus === stripPlaces.gone)) return '已出库的条数不能操作'
  if (ticked.some(({ outStatus, isSelected }) => outStatus === stripUses.chosen && !isSelected))
    return '勾选的条数已被其他出库单调用'
}

/** What is to be changed: first the strips that are freed, then those that are taken. */
export function stripChanges(mode: StripMode, strips: readonly ChoosableStrip[]): StripChange[] {
  const cuts = mode === 'outStockCollect'
  const freed = strips.filter(({ checked, isSelected }) => !checked && isSelected)
  const taken = strips.filter(({ checked, isSelected, cutNum }) => checked && (cuts ? Number(cutNum) : !isSelected))
  return [
    ...freed.map(({ id }): StripChange =>
      cuts ? { id, outStatus: stripChoices.freed, cutNum: 0 } : { id, outStatus: stripChoices.freed },
    ),
    ...taken.map(({ id, cutNum }): StripChange =>
      cuts ? { id, outStatus: stripChoices.taken, cutNum: Number(cutNum) } : { id, outStatus: stripChoices.taken },
    ),
  ]
}
