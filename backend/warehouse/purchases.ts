// Purchases of fabrics and trims, what has been delivered of them, and its strips.
import { purchaseRecordGetScanInfo } from '@/api/materialPurchaseApi'
import { purchasedMaterialCode, purchasedStripCode } from '@/domain/codes/warehouseLabels'
import type { PurchaseLine, PurchaseOrder, PurchaseRecord, Strip } from '@/domain/warehouse/receipt'
import { Records } from '../records'
import { offerCodes } from '../scannable'
import { answer } from '../server'
import { materials } from '../styles/materials'
import { day, now } from '../time'

/**
 * The receipt number follows from the order number: CG1001 gives RK1001. Dates count back from
 * today, so the examples do not age.
 */
const order = (orderId: string, type: string, categoryNum: string, daysAgo: number): Omit<PurchaseOrder, 'id'> => ({
  orderId,
  entryBillNum: orderId.replace('CG', 'RK'),
  type,
  categoryNum,
  createTime: `${day(-daysAgo)} 09:20:00`,
})

/**
 * Lines refer to these orders by their place in the list, counted from 1.
 */
export const purchaseOrders = new Records<PurchaseOrder>(() => [
  order('CG1001', '1', 'JY2031-C', 12),
  order('CG1002', '2', 'JY2044-Q', 9),
  order('CG1003', '1', 'JY2058-Q', 20),
])

/**
 * The usual values come first and more is spread last, so whatever is given there wins.
 */
const line = (
  purchaseOrderId: number,
  templateId: number,
  color: string,
  more: Partial<PurchaseLine> = {},
): Omit<PurchaseLine, 'id'> => ({
  purchaseOrderId,
  templateId,
  color,
  getType: 0,
  spaceDifference: '',
  payType: '2',
  testFree: 0,
  shrinkRateTest: 0,
  commonMemo: '',
  ...more,
})

/**
 * The first number is the order, the second the material. Deliveries name these lines by place, so
 * a line inserted in the middle would shift them onto other goods.
 */
export const purchaseLines = new Records<PurchaseLine>(() => [
  line(1, 1, '米白', { spaceDifference: 0.5, shrinkRateTest: 1, commonMemo: '大货布，先剪缩率样' }),
  line(1, 4, '米白', { testFree: 1 }),
  line(2, 3, '卡其', { shrinkRateTest: 1 }),
  line(2, 5, '卡其', { payType: '4' }),
  line(3, 2, '牛仔蓝'),
  line(3, 4, '牛仔蓝', { getType: 1 }),
])

/**
 * Unless more says otherwise, a delivery has signStatus 2, is not closed and has sent nothing
 * back.
 */
const record = (
  detailId: number,
  quantity: number,
  stripNum: number,
  daysAgo: number,
  more: Partial<PurchaseRecord> = {},
): Omit<PurchaseRecord, 'id'> => ({
  detailId,
  quantity,
  stripNum,
  backNumber: 0,
  backStrip: 0,
  signStatus: 2,
  closed: false,
  createTime: `${day(-daysAgo)} 14:05:00`,
  ...more,
})

/**
 * The first number is the purchase line. Quantity and stripNum must agree with the strips below:
 * delivery 1 has 3 strips of 25.6, 24.8 and 26.1, together 76.5.
 */
export const purchaseRecords = new Records<PurchaseRecord>(() => [
  record(1, 76.5, 3, 1, { signStatus: 0 }),
  record(2, 500, 0, 1, { signStatus: 0 }),
  record(3, 110, 2, 2, { signStatus: 1 }),
  record(4, 1200, 0, 3, { backNumber: 200 }),
  record(5, 180, 2, 10),
  record(5, 95, 1, 4),
  record(6, 300, 0, 10),
  record(4, 50, 0, 8, { closed: true }),
])

/** What labels and lists tell of a purchase line. */
export function purchaseLineOf(detailId: string | number) {
  const line = purchaseLines.get(detailId)
  return { line, order: purchaseOrders.get(line.purchaseOrderId), material: materials.get(line.templateId) }
}

/**
 * Walks from the delivery to its line, and from there to the order and the material, so callers
 * need only the record id.
 */
export function purchaseOf(recordId: string | number) {
  const record = purchaseRecords.get(recordId)
  return { record, ...purchaseLineOf(record.detailId) }
}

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

/**
 * Strip 1 is number 1001. The starting strips and those added later share this rule, which keeps
 * their numbers apart.
 */
const stripNumber = (id: number) => String(1000 + id)

export const strips = new Records<Strip>(() => {
  // The material and the time come from the delivery, so a strip is as old as the delivery that
  // brought it and not as young as now().
  const announced = (purchaseRecordId: number, quantity: number, width: string, more: Partial<Strip> = {}) => {
    const { record, material } = purchaseOf(purchaseRecordId)
    return strip(material.id, quantity, { purchaseRecordId, width, createTime: record.createTime, ...more })
  }
  // Numbers are given by place in the list, which has to match the ids the strips get. The last
  // strip belongs to no delivery and names its material directly.
  return [
    announced(1, 25.6, '1.75'),
    announced(1, 24.8, '1.75'),
    announced(1, 26.1, '1.74'),
    announced(3, 50, '1.42'),
    announced(3, 60, '1.42'),
    announced(5, 92, '1.50', { stockWidth: '1.50', stockQuantity: 92, sequenceNum: '202400000018' }),
    announced(5, 88, '1.50', { stockWidth: '1.49', stockQuantity: 88 }),
    announced(6, 95, '1.50', { stockWidth: '1.50', stockQuantity: 95 }),
    strip(7, 40, { stockWidth: '1.50', stockQuantity: 40, createTime: `${day(-60)} 10:00:00` }),
  ].map((each, index) => ({ ...each, num: stripNumber(index + 1) }))
})

/** A strip that no supplier has announced. */
export function addStrip(...given: Parameters<typeof strip>) {
  const added = strips.add(strip(...given))
  // The number depends on the id, which exists only after adding. Until then num is empty, and
  // setting it here relies on add handing back the stored strip.
  added.num = stripNumber(added.id)
  return added
}

/** The text on a label of the record: its own, or that of one of its strips. */
export function purchaseCode(recordId: number, strip?: Strip) {
  // The type of the order is part of both kinds of label.
  const { type } = purchaseOf(recordId).order
  return strip ? purchasedStripCode(recordId, strip.num, type) : purchasedMaterialCode(recordId, type)
}

offerCodes(() =>
  purchaseRecords.all().flatMap(({ id }) => {
    const { material } = purchaseOf(id)
    // A delivery with strips offers only their labels, one without strips offers its own: delivery
    // 1 gives three codes, 1001 to 1003, and delivery 2 gives one.
    const own = strips.all((each) => each.purchaseRecordId === id)
    if (!own.length) return [{ title: `到货 ${material.templateName}`, text: purchaseCode(id) }]
    return own.map((strip) => ({ title: `条 ${strip.num} ${material.templateName}`, text: purchaseCode(id, strip) }))
  }),
)

// A scan knows only the delivery; detailId in the answer is the purchase line, not the delivery
// itself.
answer(purchaseRecordGetScanInfo, ({ recordId }) => {
  const { line, order, material } = purchaseOf(recordId)
  return {
    detailId: line.id,
    purchaseOrderId: order.id,
    orderId: order.orderId,
    templateId: material.id,
    templateName: material.templateName,
  }
})
