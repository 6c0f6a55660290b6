// The labels of fabrics and trims.
import { accSub, keepTwoDecimal, sumBy } from '../arithmetic'
import { materialCode, purchasedMaterialCode, purchasedStripCode } from '../codes/warehouseLabels'
import { isSameCode } from '../options'
import { receiveWays } from '../styles/materials/material'
import { told } from '../told'
import {
  countedUnit,
  type DeliveredStrip,
  type LabelledGoods,
  type SupplierDelivery,
} from '../warehouse/purchases/deliveries'
import { origins, payTypes } from '../warehouse/purchases/purchaseOrder'
import { dueQuantity } from '../warehouse/purchases/receipt'
import { unitList } from '../warehouse/units'
import type { DrawLabel, LabelWriter } from './labelWriter'

interface Goods {
  orderId: string
  categoryNum: string
  supplier: string
  part: string
  templateName: string
  color: string
}

/** The upper part of a strip's label; so many characters of the name go into a line. */
function drawStrip(label: LabelWriter, goods: Goods, code: string, length: number) {
  label.field('采购单号', goods.orderId)
  label.rule()
  label.field('款号', [goods.categoryNum, goods.part].join('#'))
  label.rule()
  label.field('档口', goods.supplier)
  label.rule()
  label.field('品名', goods.templateName, length)
  // The brackets are printed even when there is no colour, as 【】.
  label.field('颜色', `【${goods.color ?? ''}】`)
  label.code(code)
}

/** The same for goods that are kept by quantity. */
function drawQuantity(label: LabelWriter, goods: Goods, code: string, length: number) {
  // The code is drawn before the fields here, whereas drawStrip draws it after them; what the
  // callers add follows in both cases.
  label.code(code)
  label.field('采购单号', goods.orderId)
  label.field('款式编号', goods.categoryNum)
  label.field('供应商', goods.supplier)
  label.field('部位', goods.part)
  label.field('品名', goods.templateName, length)
  label.field('颜色', goods.color)
}

/** A delivery with the purchase line that it belongs to. */
export type LabelledDelivery = SupplierDelivery & { detailId: number }

/**
 * Both conditions must hold. A stripNum that is zero, empty, null or not a number makes it a
 * delivery by quantity, which gets at most one label, whatever its receiveWay says.
 */
export const isByStrips = ({ receiveWay, stripNum }: SupplierDelivery) =>
  Number(receiveWay) !== receiveWays.quantity && !!Number(stripNum)

/** A label for each strip, and one for each delivery that is received by quantity. */
export const deliveryLabels = (deliveries: LabelledDelivery[], strips: DeliveredStrip[]): DrawLabel[] =>
  deliveries.flatMap((delivery) =>
    isByStrips(delivery)
      ? stripLabels(
          delivery,
          strips.filter(({ purchaseRecordId }) => purchaseRecordId === delivery.id),
        )
      : quantityLabel(delivery),
  )

/**
 * Expects the strips of this delivery alone, because their count and total are printed on each
 * label. Without strips there are no labels.
 */
function stripLabels(delivery: SupplierDelivery, strips: DeliveredStrip[]) {
  const unit = unitList[delivery.unit]
  // Of two strips with 30 and 25, where 2 of the first were refunded, the total is 53, and the
  // first label gives 28 as its own quantity.
  const total = sumBy(strips, net)
  return strips.map((strip, index) => (label: LabelWriter) => {
    // The code carries the strip's own num, while the 第…条 below is its position in the list passed
    // in. The two can differ, and reordering the strips changes only the latter.
    const code = purchasedStripCode(strip.purchaseRecordId, strip.num, delivery.purchaseOrderType)
    drawStrip(label, { ...delivery, color: delivery.majorColor }, code, label.isWide ? 15 : 12)
    label.line(`共${strips.length}条总数:${total}${unit}`)
    label.line(`第${index + 1}条【${net(strip)}${unit}】`)
    label.field('去空差', `${afterAllowance(delivery, net(strip))}${unit === '码' ? '米' : unit}`)
    drawMarks(label, delivery)
  })
}

const net = ({ quantity, refundQuantity }: DeliveredStrip) => accSub(quantity, refundQuantity)

/** What a strip should measure when it is received. */
function afterAllowance({ getType, spaceDifference, unit }: SupplierDelivery, quantity: number) {
  // Goods from stock, and a strip with nothing left, are only rounded. For the others dueQuantity
  // gets the spaceDifference and a count of 1, since the quantity passed in is that of a single
  // strip.
  if (!quantity || getType === origins.fromStock) return keepTwoDecimal(quantity)
  return keepTwoDecimal(dueQuantity({ quantity, spaceDifference, strips: 1, unit }))
}

function quantityLabel(delivery: SupplierDelivery) {
  const left = accSub(delivery.quantity, delivery.backNumber)
  // The empty array vanishes in the flatMap of deliveryLabels: a quantity of 100 with a backNumber
  // of 100 gives no label, unless the payType is deposit.
  if (!left && !isSameCode(delivery.payType, payTypes.deposit)) return [] // of a deposit, nothing has come yet
  return (label: LabelWriter) => {
    const code = purchasedMaterialCode(delivery.id, delivery.purchaseOrderType)
    drawQuantity(label, { ...delivery, color: delivery.majorColor }, code, label.isWide ? 15 : 12)
    label.field('数量', told`${left}${unitList[delivery.unit]}`)
    drawMarks(label, delivery)
  }
}

function drawMarks(label: LabelWriter, { testFree, shrinkRateTest }: SupplierDelivery) {
  // Both marks share one line, and with neither set no line is drawn. Only the number 1 sets a
  // mark, so the string "1" does not.
  const marks = (testFree === 1 ? '【免测】' : '') + (shrinkRateTest === 1 ? '【测缩率】' : '')
  if (marks) label.line(marks, { indent: 40 })
}

/** A label with what is really there. */
export const countedLabel = (goods: LabelledGoods) => (label: LabelWriter) => {
  const { orderId, receiveWay, purchaseRecordId, num, purchaseType, templateId } = goods
  const unit = countedUnit(goods)
  // Goods without an order have no purchase for the code to name, so it is made from the
  // templateId. The other two layouts build theirs from the purchase record, and the one for
  // strips adds the strip's num.
  if (!orderId) {
    label.code(materialCode(templateId))
    label.field('品名', goods.templateName, 15)
    label.field('供应商', goods.supplier)
    label.field('部位', goods.part, 15)
    label.field('颜色', goods.color)
    label.field('单位', unit)
  } else if (receiveWay === receiveWays.quantity) {
    drawQuantity(label, goods, purchasedMaterialCode(purchaseRecordId, purchaseType), 15)
  } else {
    drawStrip(label, goods, purchasedStripCode(purchaseRecordId, num, purchaseType), 15)
  }
  label.field('实数', goods.number + unit)
}
