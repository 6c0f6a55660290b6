// What the company buys, and what suppliers have delivered of it.
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies } from '@/domain/warehouse/goods'
import {
  examineStatuses,
  lineStatuses,
  origins,
  payTypes,
  purchaseKinds,
  signatures,
  type PurchaseLine,
  type PurchaseOrder,
  type PurchaseRecord,
  type PurchaseSku,
} from '@/domain/warehouse/purchases/purchaseOrder'
import { Records } from '../../records'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { skus, styles } from '../../styles/styles'
import { day } from '../../time'

/**
 * Fills in what the orders have in common; whatever is passed in more wins over it. The receipt
 * number follows from the order's, CG1001 giving RK1001, and an order whose categoryNum matches no
 * style gets categoryId 0.
 */
const order = (
  orderId: string,
  type: number,
  categoryNum: string,
  daysAgo: number,
  more: Partial<PurchaseOrder> = {},
): Omit<PurchaseOrder, 'id'> => ({
  orderId,
  entryBillNum: orderId.replace('CG', 'RK'),
  type,
  categoryId: styles.find((style) => style.categoryNum === categoryNum)?.id ?? 0,
  categoryNum,
  examineStatus: examineStatuses.examined,
  buyerName: '林晓梅',
  memo: '',
  createTime: `${day(-daysAgo)} 09:20:00`,
  ...more,
})

/**
 * The entries carry no id. SKUs and lines below name an order by its place in this list, 9
 * standing for CG1009, so a new one belongs at the end; inserting it higher up would shift the
 * others' goods to the wrong orders.
 */
export const purchaseOrders = new Records<PurchaseOrder>(() => [
  order('CG1001', purchaseKinds.ownProduction, 'JY2031-C', 12),
  order('CG1002', purchaseKinds.ownProduction, 'JY2044-Q', 9),
  order('CG1003', purchaseKinds.ownProduction, 'JY2058-Q', 20),
  order('CG1004', purchaseKinds.outsourced, 'JY2044-Q', 14),
  order('CG1005', purchaseKinds.ownProduction, 'JY2031-C', 6),
  order('CG1006', purchaseKinds.outsourced, 'JY2044-Q', 45),
  order('CG1007', purchaseKinds.ownProduction, 'JY2058-Q', 30, { examineStatus: examineStatuses.finished }),
  order('CG1008', purchaseKinds.spareMaterials, '', 8, { memo: '领口备用' }),
  order('CG1009', purchaseKinds.packaging, '', 7, { supplierId: 5 }),
  order('CG1010', purchaseKinds.stallGarments, 'MS3007-A', 5, { supplierId: 6 }),
  order('CG1011', purchaseKinds.ownProduction, 'JY2058-Q', 0, { examineStatus: examineStatuses.waiting }),
])

/** The style that a purchase orders; none where it only buys materials. */
export const orderedStyle = ({ categoryId }: Pick<PurchaseOrder, 'categoryId'>) =>
  styles.find(({ id }) => id === categoryId)

/** What is ordered of each SKU: made by factories, or bought ready. */
export const purchaseSkus = new Records<PurchaseSku>(() => {
  // Orders the same quantity of every SKU of the order's style: lines(1, 60) gives 60 of each SKU
  // of JY2031-C. It reads the style from purchaseOrders, so the order must exist there.
  const lines = (purchaseOrderId: number, quantity: number, more: Partial<PurchaseSku> = {}) => {
    const { categoryId: style } = purchaseOrders.get(purchaseOrderId)
    return skus
      .inOrder(({ categoryId }) => categoryId === style)
      .map(({ id }) => ({
        purchaseOrderId,
        skuId: id,
        quantity,
        price: 0,
        payType: payTypes.ordinary,
        closed: false,
        ...more,
      }))
  }
  // Orders 8 and 9 are missing on purpose of their kind: they buy spare materials and packaging,
  // have no style and so no SKUs.
  return [
    ...lines(1, 60),
    ...lines(2, 40),
    ...lines(3, 250),
    ...lines(4, 100),
    ...lines(5, 50),
    ...lines(6, 80),
    ...lines(7, 30),
    ...lines(10, 20, { price: 45, payType: payTypes.deposit }),
    ...lines(11, 40),
  ]
})

/**
 * A line buys either a material, by templateId, or packaging, by materialId; the other id stays 0.
 * Lists and reports tell the two apart by that 0, so a line must not have both. The part is taken
 * from the material unless more names one, as the pocket cloth of CG1001 does.
 */
const line = (purchaseOrderId: number, color: string, more: Partial<PurchaseLine>): Omit<PurchaseLine, 'id'> => ({
  purchaseOrderId,
  templateId: 0,
  materialId: 0,
  part: more.templateId ? materials.get(more.templateId).part : '',
  color,
  price: 0,
  count: 0,
  getType: origins.bought,
  spaceDifference: '',
  payType: payTypes.ordinary,
  testFree: 0,
  shrinkRateTest: 0,
  memo: '',
  commonMemo: '',
  checkStatus: 0,
  massProductionStatus: 0,
  detailStatus: lineStatuses.billed,
  entryReview: 0,
  diffMemo: '',
  ...more,
})

/**
 * Deliveries refer to these lines by their place, as orders are referred to above: record(5, …)
 * belongs to the fifth line, the denim of CG1003. New lines go at the end.
 */
export const purchaseLines = new Records<PurchaseLine>(() => [
  line(1, '米白', {
    templateId: 1,
    price: 38,
    count: 240,
    spaceDifference: 0.5,
    shrinkRateTest: 1,
    commonMemo: '大货布，先剪缩率样',
  }),
  line(1, '米白', { templateId: 4, price: 0.8, count: 240, testFree: 1 }),
  line(2, '卡其', { templateId: 3, price: 21, count: 120, shrinkRateTest: 1 }),
  line(2, '卡其', { templateId: 5, price: 0.15, count: 120, payType: payTypes.deposit }),
  line(3, '牛仔蓝', {
    templateId: 2,
    price: 26,
    count: 200,
    checkStatus: 1,
    detailStatus: lineStatuses.finished,
    entryReview: 4,
  }),
  line(3, '牛仔蓝', { templateId: 4, price: 0.8, count: 200, getType: origins.fromStock }),
  line(1, '米白', { templateId: 2, part: '口袋布', price: 26, count: 240, getType: origins.fromStock }),
  line(5, '米白', { templateId: 1, price: 38, count: 200, spaceDifference: 0.5, detailStatus: lineStatuses.reported }),
  line(8, '', { templateId: 6, price: 42, detailStatus: lineStatuses.finished }),
  line(9, '', { materialId: 1, price: 0.12 }),
  line(9, '', { materialId: 2, price: 0.35 }),
  line(7, '牛仔蓝', { templateId: 7, price: 24, count: 30, detailStatus: lineStatuses.toReport }),
  line(11, '牛仔蓝', { templateId: 2, price: 26, count: 80, detailStatus: lineStatuses.toReport }),
])

/**
 * What goes back is noted beside the delivered quantity and not taken off it. Whoever needs the
 * rest subtracts backNumber and backStrip, as the reports on differences do.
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
  signStatus: signatures.all,
  closed: false,
  createTime: `${day(-daysAgo)} 14:05:00`,
  ...more,
})

/**
 * A line can have several deliveries: the fifth has 180 and 95, together 275 in 3 strips. The
 * sixth is taken from the own stock and has one all the same, so sums over bought goods have to
 * leave such lines out by getType.
 */
export const purchaseRecords = new Records<PurchaseRecord>(() => [
  record(1, 76.5, 3, 1, { signStatus: signatures.none }),
  record(2, 500, 0, 1, { signStatus: signatures.none }),
  record(3, 110, 2, 2, { signStatus: signatures.part }),
  record(4, 1200, 0, 3, { backNumber: 200 }),
  record(5, 180, 2, 10),
  record(5, 95, 1, 4),
  record(6, 300, 0, 10),
  record(4, 50, 0, 8, { closed: true }),
  record(8, 60, 2, 2, { signStatus: signatures.none }),
  record(9, 20, 0, 6),
  record(10, 3500, 0, 5),
  record(11, 2000, 0, 1),
])

/** The deliveries on a purchase line. */
export const recordsOf = (line: Pick<PurchaseLine, 'id'>) => purchaseRecords.all(({ detailId }) => detailId === line.id)

/** Of fabrics and trims; packaging is told by other lists. */
export const isOfMaterial = ({ detailId }: PurchaseRecord) => !!purchaseLines.get(detailId).templateId

/** What comes into stock of a line. */
export function boughtThing({ templateId, materialId }: PurchaseLine) {
  // Packaging is kept under its materialId and always received by quantity, while a material
  // brings its own receiveWay. Ids of the two kinds may coincide, so refId only means something
  // together with depotType.
  if (!templateId)
    return {
      depotType: goodsFamilies.packaging,
      refId: materialId,
      unit: packagings.get(materialId).unit,
      receiveWay: receiveWays.quantity,
    } as const
  const { unit, receiveWay } = materials.get(templateId)
  return { depotType: goodsFamilies.materials, refId: templateId, unit, receiveWay } as const
}

/** What labels and lists tell of a purchase line of fabrics and trims. */
export function purchaseLineOf(detailId: string | number) {
  // Meant for lines with a templateId. For packaging the material would be looked up under 0,
  // which is why lists of packaging read purchaseLines themselves.
  const line = purchaseLines.get(detailId)
  return { line, order: purchaseOrders.get(line.purchaseOrderId), material: materials.get(line.templateId) }
}

/**
 * Follows a delivery to its line, and from there to the order and the material, so the limit of
 * purchaseLineOf to fabrics and trims holds here too. Ids may come as text, as a scanned code or a
 * page sends them.
 */
export function purchaseOf(recordId: string | number) {
  const record = purchaseRecords.get(recordId)
  return { record, ...purchaseLineOf(record.detailId) }
}
