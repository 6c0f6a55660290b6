// Goods that buyers fetch from a market as examples, and what has become of them.
import { fieldsIn } from '../fields'

/** What the user tells of a fetch. */
export interface ProcurementFields {
  /** The company's own style, by its number. */
  num: string
  supplier: string
  /** The supplier's number. */
  fetchNum: string
  fetchTime: string
  memo: string
}

export interface ProcurementRecord extends ProcurementFields {
  id: number
  periodId: number
  /** Of the style. */
  categoryId: number | ''
  name: string
  img: string
  brand: string
  className: string
  /** Of the order by which it was bought. */
  purchaseOrderId: number | ''
  orderId: string
  orderTime: string
  /** When its goods came first, and last. */
  deliveryTime: string
  entryTime: string
}

/** One SKU of a purchase order. */
export interface OrderedLine {
  id: number
  code: string
  quantity: number
}

/** Empty fields let everything through. */
export const anyProcurement = {
  num: '',
  brandIds: '' as string | number[],
  classIds: '',
  supplier: '',
  fetchNum: '',
  fetchTimeStart: '',
  fetchTimeEnd: '',
  orderTimeStart: '',
  orderTimeEnd: '',
  deliveryTimeStart: '',
  deliveryTimeEnd: '',
  entryTimeStart: '',
  entryTimeEnd: '',
}

const blankProcurement: ProcurementFields = { num: '', supplier: '', fetchNum: '', fetchTime: '', memo: '' }

export const procurementFields = (record: ProcurementFields = blankProcurement) => fieldsIn(record, blankProcurement)

/** The colours or sizes that a style's SKUs have, each named once: "红色、蓝色". */
export const namedOnce = (names: readonly string[]) => [...new Set(names)].join('、')
