// What is there takes the place of what was booked: one stocktaking of one thing at one place.
import type { Id } from '../id'
import { faultInNumber, isAmount } from '../numberRules'
import { optionTable, type CodeOf } from '../options'
import { countRule } from './goods'
import type { StoredStrip } from './positions'

/** How somebody came to set a stock right. */
export const checkCauses = { counted: 0, merged: 1, cleared: 2 } as const

export interface StockCheck {
  id: number
  num: string
  goodsStockId: number
  /** 0 is incoming stock. */
  place: number
  beforeQuantity: number
  afterQuantity: number
  beforeStrip: number
  afterStrip: number
  source: CodeOf<typeof checkCauses>
  bookingId: number
}

/** How stocktakings call the families of goods. */
export const checkedGoods = { garments: 0, materials: 1, packaging: 2 } as const

export const checkSource = optionTable([
  { value: checkCauses.counted, label: '直接修改库存' },
  { value: checkCauses.merged, label: '物料库存合并' },
])

export interface ListedCheck extends Omit<StockCheck, 'goodsStockId' | 'place' | 'bookingId'> {
  img: string
  templateName: string
  unit: number
  part?: string
  className?: string
  depotName: string
  position: string
  userName: string
  createTime: string
}

/** Empty fields let everything through. */
export const anyCheck = {
  num: '',
  templateName: '',
  depotId: '',
  depotDetailId: '',
  startTime: '',
  /** The day after the last one. */
  endTime: '',
  createUser: '',
  afterQuantityMin: '',
  afterQuantityMax: '',
}

export type CheckFilter = typeof anyCheck

/** A strip as it was counted; 1: it is not there any more. */
export interface CountedStrip {
  id: number
  majorStripId: number
  beforeQuantity: number | string
  afterQuantity: number | string
  status: 0 | 1
}

/** A strip that is being counted: its `number` is what the user finds. */
export interface StripToCount extends Omit<StoredStrip, 'number'> {
  number: number | string
  beforeQuantity: number
  edited?: boolean
  gone?: boolean
}

/** What was entered before stays. */
export const stripsToCount = (stored: readonly StoredStrip[], before: readonly StripToCount[] = []) =>
  stored.map((strip): StripToCount => {
    const { number, edited, gone } = before.find(({ id }) => id === strip.id) ?? (strip as StripToCount)
    return { ...strip, beforeQuantity: strip.number, number: edited ? number : strip.number, edited, gone }
  })

export const countedStrips = (strips: readonly StripToCount[]) =>
  strips.map(({ id, majorStripId, beforeQuantity, number, gone }): CountedStrip => ({
    id,
    majorStripId,
    beforeQuantity,
    afterQuantity: gone ? 0 : number,
    status: gone ? 1 : 0,
  }))

const [wrong, unchanged] = ['请填写正确数量', '请修改盘点数量']

export function faultInCountedStrip({ number, edited, gone }: StripToCount, unit?: number) {
  if (edited && !gone) return countRule(unit)(number) ? faultInNumber(isAmount, number) : wrong
}

/** Why this can't be booked as counted. */
export function faultInCount(counted: Id, stored: number, unit?: number) {
  if (!countRule(unit)(counted)) return wrong
  if (Number(counted) === stored) return unchanged
}

export function faultInCountedStrips(strips: readonly StripToCount[], unit?: number) {
  const fault = strips.map((strip) => faultInCountedStrip(strip, unit)).find(Boolean)
  if (fault) return fault
  if (!strips.some(({ edited, gone }) => edited || gone)) return unchanged
}
