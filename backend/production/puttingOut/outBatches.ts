// What has been put out: one record for each time that work on a purchase order was given away.
import type { CutInfo } from '@/domain/production/cutInfo'
import { memberIds } from '../../people/accounts'
import { Records } from '../../records'
import { day, now } from '../../time'
import type { StepCopy } from '../orders/orderSteps'

const { merchandiser } = memberIds

/** One putting-out of a purchase order. */
export interface OutBatch {
  id: number
  purchaseOrderId: number
  merchandiserId: number
  createUserId: number
  createTime: string
  deliveryDate: string
  endDate: string
  wages: number
  memo: string
  /** Why it is late: "1" to "6". */
  overdueBlame: string
  cutInfo?: CutInfo
  /** Cut pieces by SKU, where they were counted by hand and not by fei tickets. */
  cutNums: Record<number, number>
  /** The tail's steps that no factory got: the company does them itself on what is delivered. */
  stepsAtHome: StepCopy[]
  /** Nothing more is delivered on it. */
  closed: boolean
}

export const newBatch = (purchaseOrderId: number, more: Partial<OutBatch> = {}): Omit<OutBatch, 'id'> => ({
  purchaseOrderId,
  merchandiserId: merchandiser,
  createUserId: merchandiser,
  createTime: now(),
  deliveryDate: day(30),
  endDate: day(30),
  wages: 0,
  memo: '',
  overdueBlame: '',
  cutNums: {},
  stepsAtHome: [],
  closed: false,
  ...more,
})

export const outBatches = new Records<OutBatch>(() => {
  const batch = (purchaseOrderId: number, daysAgo: number, more: Partial<OutBatch>) =>
    newBatch(purchaseOrderId, {
      createTime: `${day(-daysAgo)} 10:15:00`,
      deliveryDate: day(30 - daysAgo),
      endDate: day(30 - daysAgo),
      ...more,
    })
  return [
    batch(1, 12, {
      cutInfo: { cutBreadth: 1.75, useRate: 86, markerLength: 5.2, usage: 0.82 },
    }),
    batch(2, 2, {}),
    batch(3, 19, { cutInfo: { cutBreadth: 1.5, useRate: 84, markerLength: 7.5, usage: 1.35 } }),
    batch(1, 140, { cutNums: { 1: 50, 2: 50, 3: 50, 4: 50 } }),
  ]
})
