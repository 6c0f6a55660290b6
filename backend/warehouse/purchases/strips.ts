// The strips in which materials are bought, and those that the warehouse has cut.
import type { Strip } from '@/domain/warehouse/purchases/strip'
import { Records } from '../../records'
import { day, now } from '../../time'
import { purchaseOf } from './purchases'

/** A strip with what nobody knows of it yet left empty. */
const strip = (templateId: number, quantity: number, more: Partial<Strip> = {}): Omit<Strip, 'id'> => ({
  num: '',
  templateId,
  quantity,
  refundQuantity: 0,
  width: '',
  stockWidth: '',
  stockMeter: '',
  outMeter: '',
  aveOutMeter: '',
  sequenceNum: '',
  sourceStripNum: '',
  createTime: now(),
  ...more,
})

const stripNumber = (id: number) => String(1000 + id)

export const strips = new Records<Strip>(() => {
  const announced = (purchaseRecordId: number, quantity: number, width: string, more: Partial<Strip> = {}) => {
    const { record, material } = purchaseOf(purchaseRecordId)
    return strip(material.id, quantity, { purchaseRecordId, width, createTime: record.createTime, ...more })
  }
  return [
    announced(1, 25.6, '1.75'),
    announced(1, 24.8, '1.75'),
    announced(1, 26.1, '1.74'),
    announced(3, 50, '1.42'),
    announced(3, 60, '1.42'),
    announced(5, 92, '1.50', { stockWidth: '1.50', stockQuantity: 92, sequenceNum: '202400000018' }),
    announced(5, 88, '1.50', { stockWidth: '1.49', stockQuantity: 88 }),
    announced(6, 95, '1.50', { stockWidth: '1.50', stockQuantity: 95 }),
    strip(7, 42, { stockWidth: '1.50', stockQuantity: 42, createTime: `${day(-60)} 10:00:00` }),
  ].map((each, index) => ({ ...each, num: stripNumber(index + 1) }))
})

/** A record's strips as they were delivered: pieces that were cut off since have labels of their own. */
export const deliveredStrips = (recordId: number) =>
  strips.inOrder((each) => each.purchaseRecordId === recordId && !each.sourceStripNum)

/** A strip that no supplier has announced. */
export function addStrip(...given: Parameters<typeof strip>) {
  const added = strips.add(strip(...given))
  added.num = stripNumber(added.id)
  return added
}
