// Delivered fabrics and trims, as the warehouse signs for them and labels them.
import { categoryMajorsTemplateFindByIds } from '@/api/styles/styleMaterialApi'
import * as depot from '@/api/warehouse/depotApi'
import { majorsStripPurchaseDetailList } from '@/api/warehouse/materialPurchaseApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import type { CodeOf } from '@/domain/options'
import { materialTypes } from '@/domain/styles/materials/material'
import { goodsFamilies } from '@/domain/warehouse/goods'
import {
  deliveryTimes,
  type CountedGoods,
  type DeliveryFilter,
  type SupplierDelivery,
} from '@/domain/warehouse/purchases/deliveries'
import { signatures, type PurchaseRecord } from '@/domain/warehouse/purchases/purchaseOrder'
import { supplierNamed } from '../../partners/suppliers'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { materials } from '../../styles/materials/materials'
import { day } from '../../time'
import { isOfMaterial, purchaseOf, purchaseRecords } from '../purchases/purchases'
import { deliveredStrips, strips } from '../purchases/strips'
import { knownStock, lying } from '../stock/stock'

/**
 * The order of the spreads matters: the record overwrites the line, so id is the record's, and
 * detailIdEx keeps the id of the line. Callers rely on this when they pass the id back to
 * purchaseOf or deliveredStrips. The part is set once more from the line.
 */
function delivery(record: PurchaseRecord): SupplierDelivery {
  const { line, order, material } = purchaseOf(record.id)
  return {
    ...line,
    ...record,
    detailIdEx: line.id,
    purchaseOrderId: order.id,
    orderId: order.orderId,
    purchaseOrderType: order.type,
    categoryNum: order.categoryNum,
    supplier: supplierNamed(material.supplier),
    part: line.part,
    templateName: material.templateName,
    majorColor: material.color,
    receiveWay: material.receiveWay,
    unit: material.unit,
  }
}

/** The first day of each `dateType`, and the day after its last one. */
const presets = {
  [deliveryTimes.today]: [0, 1],
  [deliveryTimes.yesterday]: [-1, 0],
  [deliveryTimes.threeDays]: [-2, 1],
  [deliveryTimes.week]: [-6, 1],
  [deliveryTimes.month]: [-29, 1],
}

type DeliveryQuery = Sent<DeliveryFilter> & Paging

const signList = (type: CodeOf<typeof materialTypes>) => (sent: DeliveryQuery) => {
  // Times are compared as text, from the first day up to but not including the next. The range
  // [-1, 0] is yesterday alone, and [-2, 1] is today with the two days before it. Without a
  // dateType, '' sorts before any time and '9' after any that starts with a present-day year, so
  // nothing is cut off.
  const [first, next] = sent.dateType ? presets[Number(sent.dateType) as keyof typeof presets].map(day) : ['', '9']
  // A filter that was left empty lets everything through: '' is contained in any text, and the
  // order number is accepted if it is equal or empty. isOfMaterial is tested before the material
  // is read, and delivery runs only for records that passed.
  const rows = purchaseRecords
    .all(({ createTime }) => createTime >= first && createTime < next)
    .filter(({ createTime }) => createTime >= sent.startTime && createTime < (sent.endTime || '9'))
    .filter(({ signStatus }) => !sent.signStatus || signStatus === Number(sent.signStatus))
    .filter((record) => isOfMaterial(record) && purchaseOf(record.id).material.type === type)
    .map(delivery)
    .filter(({ orderId }) => [orderId, ''].includes(sent.orderId) && [orderId, '', undefined].includes(sent.num))
    .filter((each) => each.supplier.includes(sent.supplierName) && each.categoryNum.includes(sent.categoryNum))
  return pageOf(rows, sent)
}

answer(depot.signListOfShellFabric, signList(materialTypes.fabric), 'stockEntryBillDetailSignListOfShellFabric')
answer(depot.signListOfGarmentAccessory, signList(materialTypes.trim), 'stockEntryBillDetailSignListOfGarmentAccessory')

answer(
  depot.confirmSignBatch,
  ({ ids }) => {
    // One delivery that is already signed refuses the whole batch, and this is checked before any
    // record is changed.
    const signed = purchaseRecords.named(ids)
    if (signed.some(({ signStatus }) => signStatus === signatures.all)) throw new Refusal('已签收，请勿重复签收')
    signed.forEach((record) => (record.signStatus = signatures.all))
  },
  'materielSignPrint',
)

answer(
  majorsStripPurchaseDetailList,
  ({ jsonArr }) => {
    const lines = JSON.parse(jsonArr) as { purchaseOrderId: number; detailId: number }[]
    // Each strip carries the ids of its delivery, line and order, so that rows of several lines
    // can be told apart in the flat list. Pieces cut off later are not among them.
    return lines.flatMap(({ purchaseOrderId, detailId }) =>
      purchaseRecords
        .inOrder((record) => record.detailId === detailId)
        .flatMap(({ id }) =>
          deliveredStrips(id).map((strip) => ({ ...strip, purchaseRecordId: id, purchaseOrderId, detailId })),
        ),
    )
  },
  'materielSignPrint',
)

/** The deliveries of a material on an order. */
const delivered = ({ orderId, templateName }: { orderId: string; templateName: string }) =>
  purchaseRecords
    .all(isOfMaterial)
    .map(delivery)
    .filter((each) => each.orderId === orderId && each.templateName === templateName)

/**
 * Empty both for an unknown name and for a material that has no stock item, so callers need no
 * check of their own.
 */
const stockOf = (templateName: string) => {
  const material = materials.find((each) => each.templateName === templateName)
  const stock = material && knownStock(goodsFamilies.materials, material.id)
  return stock ? lying({ goodsStockId: stock.id }) : []
}

/**
 * The id of a delivery is that of its purchase record, which is why it can be used to find the
 * material. The caller supplies the number, as it may be for a whole delivery or for one strip;
 * num stays empty for the former.
 */
function ofPurchase(goods: SupplierDelivery, number: number, num = ''): CountedGoods {
  const { id, purchaseOrderType: purchaseType, majorColor: color } = goods
  const templateId = purchaseOf(id).material.id
  return { ...goods, purchaseRecordId: id, purchaseType, templateId, color, number, num }
}

function ofStock(templateName: string, number: number, num = ''): CountedGoods {
  const material = materials.find((each) => each.templateName === templateName)!
  // Spread after the material, so that the purchase fields are present but blank.
  const noPurchase = { orderId: '', purchaseRecordId: '', purchaseType: '', categoryNum: '' } as const
  return {
    ...material,
    ...noPurchase,
    templateId: material.id,
    supplier: supplierNamed(material.supplier),
    number,
    num,
  }
}

// The name may be a part of the material's name here, while delivered and stockOf then compare the
// full name. Materials without a delivery on the given order, or without stock when no order is
// given, are dropped.
answer(
  depot.scanLabelMajorBaseList,
  ({ orderId, templateName }) =>
    materials
      .all((each) => each.templateName.includes(templateName))
      .filter((each) => (orderId ? delivered({ ...each, orderId }) : stockOf(each.templateName)).length),
  'materielNumberSignPrint',
)

// Unlike the labels for signing, this list does not filter out strips that were cut from another
// one.
answer(
  depot.scanLabelPurchaseStripList,
  (sent) => delivered(sent).flatMap(({ id }) => strips.inOrder((each) => each.purchaseRecordId === id)),
  'materielNumberSignPrint',
)

// Lots without a strip yield an empty list, which flatMap removes.
answer(
  depot.scanLabelStockStripList,
  ({ templateName }) => stockOf(templateName).flatMap(({ stripId }) => (stripId ? strips.get(stripId) : [])),
  'materielNumberSignPrint',
)

// What was sent back needs no label: of 100 delivered with 8 returned, 92 are counted.
answer(
  depot.majorPurchaseQuantityList,
  (sent) => delivered(sent).map((each) => ofPurchase(each, accSub(each.quantity, each.backNumber))),
  'materielNumberSignPrint',
)

// One row for the whole stock of the material, with incoming goods and all positions added up.
answer(
  depot.majorStockQuantityList,
  ({ templateName }) => [ofStock(templateName, sumBy(stockOf(templateName), 'quantity'))],
  'materielNumberSignPrint',
)

answer(
  depot.majorPurchaseStripList,
  ({ stripIds }) =>
    stripIds.split(',').map((id) => {
      // A strip of 60 with 5 refunded is counted as 55. The strip must stem from a purchase
      // record, since the rest of the row is read from there.
      const { purchaseRecordId, quantity, refundQuantity, num } = strips.get(id)
      return ofPurchase(delivery(purchaseRecords.get(purchaseRecordId!)), accSub(quantity, refundQuantity), num)
    }),
  'materielNumberSignPrint',
)

// The number is what still lies in stock of the strip, summed over its lots, and not the quantity
// it was bought with.
answer(
  depot.majorStockStripList,
  ({ templateName, stripIds }) =>
    stripIds
      .split(',')
      .map((id) => ofStock(templateName, sumBy(lying({ stripId: Number(id) }), 'quantity'), strips.get(id).num)),
  'materielNumberSignPrint',
)

// The ids are split before the comparison: searched as plain text, '12,13' would also match
// material 1.
answer(
  categoryMajorsTemplateFindByIds,
  ({ ids }) => materials.all(({ id }) => ids.split(',').includes(String(id))),
  'materielNumberSignPrint',
)
