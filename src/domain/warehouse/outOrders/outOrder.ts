// Out orders: the documents by which the warehouse issues goods. A putting-out causes one, but is none.
import type { Id } from '../../id'
import type { Choice, CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'

/** What an out order is for. */
export const outTypes = {
  putOut: 0,
  materialReturn: 1,
  packagingPutOut: 2,
  packagingReturn: 5,
  garmentReturn: 7,
  packagingRequisition: 9,
  sale: 10,
  /** Packaging that a factory gets ahead of its orders. */
  advance: 11,
  /** A factory gets material once more: it pays for it, or had got too little. */
  paidReplenishment: 12,
  shortReplenishment: 13,
  materialRequisition: 14,
  sampleDefects: 16,
  tailDefects: 18,
} as const
export type OutType = CodeOf<typeof outTypes>

export const auditStatuses = { toAudit: 0, audited: 1, deleted: 2 } as const

export interface OutOrder {
  id: number
  num: string
  type: OutType
  purchaseOrderId?: number
  productionOrderId?: number
  factoryId?: number
  status: CodeOf<typeof auditStatuses>
  memo: string
  createUserName: string
  createTime: string
  examineUserName: string
  examineTime: string
}

export const outOrderStates: Record<OutOrder['status'], StateLabel> = {
  [auditStatuses.toAudit]: stateLabel('待审核'),
  [auditStatuses.audited]: stateLabel('已审核'),
  [auditStatuses.deleted]: stateLabel('删除'),
}

export interface OutOrderFilter {
  num?: string
  purchaseOrderNum?: string
  type?: Choice
  /** Name or code of the goods; or the material that was scanned. */
  templateName?: string
  templateId?: Id
  status?: Choice
  /** "0" something is not issued yet, "1" all is. */
  outStoreStatus?: Choice
  /** Joined by ",". */
  productionFactoryIds?: string
  factoryIds?: string
  /** Only those whose garments are missing. */
  isQty?: Id | boolean
  examineUser?: Id
  createUser?: Id
  startTime?: string
  /** The day after the last one. */
  endTime?: string
}

export const anyOutOrder = {
  num: '',
  purchaseOrderNum: '',
  type: '' as Choice,
  templateName: '',
  status: '' as Choice,
  outStoreStatus: '' as Choice,
  startTime: '',
  endTime: '',
}

export interface ListedOutOrder extends Omit<OutOrder, 'factoryId'> {
  purchaseOrderNum: string
  orderNum: string
  categoryNum: string
  categoryClass: string
  factoryName: string
  productionFactoryName: string
  /** Garments of the purchase order that are still missing. */
  osQty: number | ''
}

/** A style's classes, from paths like "[1,4],[1,6]": the last one of each. */
export const lastClasses = (paths: string) => [
  ...new Set((JSON.parse(`[${paths || ''}]`) as number[][]).map((path) => path.at(-1))),
]
