// What is there takes the place of what was booked: one stocktaking of one thing at one place.
import { optionTable } from '../options'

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
  /** 0 counted, 1 by a merge, 2 set to nothing. */
  source: 0 | 1 | 2
  bookingId: number
}

export const checkSource = optionTable([
  { value: '0', label: '直接修改库存' },
  { value: '1', label: '物料库存合并' },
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
  majorStripId: number
  beforeQuantity: number | string
  afterQuantity: number | string
  status: 0 | 1
}
