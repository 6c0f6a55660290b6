// How deliveries are found, and what every list tells of them.
import { sumBy } from '@/domain/arithmetic'
import { deliveryStages, fromFactory, type DeliveryFlow, type DeliveryQuery } from '@/domain/deliveries/deliveryFlow'
import { workStatuses, type WorkStatus } from '@/domain/deliveries/inspection/finishing'
import { slotOf } from '@/domain/deliveries/receiving/deliverySlots'
import type { DeliverySku } from '@/domain/deliveries/receiving/receivingFlow'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { factories, factoryNamed } from '../partners/factories'
import { orderLinesOf } from '../production/orders/orderLines'
import type { Order } from '../production/orders/orders'
import { progressOfFlow, sharesOfFlow, type DeliveredWork } from '../production/pieceWork/deliveredWork'
import { numbered } from '../records'
import { carrying, containing, isAmong } from '../search'
import type { Sent } from '../server'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { positions } from '../warehouse/positions'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import {
  booked,
  deliveredOf,
  deliveries,
  inspectionOf,
  linesOf,
  orderOf,
  receivedOf,
  stageOf,
  takenIn,
  type Delivery,
  type DeliveryLine,
} from './deliveries'
import { cut, ordered } from './figures'

/** The style of an order, and the purchase that it is made for. */
export function goodsOf({ id, categoryId, purchaseOrderId, outBatchId, factoryId }: Order) {
  // Two ids are easily confused here: orderId is the number of the purchase, while the production
  // order's own id goes out as productionOrderId.
  const { categoryNum, img, name } = styles.get(categoryId)
  const { type, orderId } = purchaseOrders.get(purchaseOrderId)
  // A style is new only in its first purchase, judged by the lower id: of purchases 3 and 8 for
  // one style, 3 gets 1 and 8 gets 0.
  return {
    productionOrderId: id,
    categoryId,
    categoryNum,
    num: categoryNum,
    name,
    img,
    purchaseOrderId,
    orderId,
    purchaseOrderType: Number(type),
    isNew: purchaseOrders.find((each) => each.categoryId === categoryId && each.id < purchaseOrderId) ? 0 : 1,
    outBatchId,
    batchNum: numbered('WF', outBatchId),
    factoryId,
    factoryName: factoryNamed(factoryId),
  } as const
}

/** Ordered pieces of a purchase that aren't cut yet, by SKU. */
export function missingFor(purchaseOrderId: number) {
  // Both figures span the whole purchase, not one production order. SKUs cut in full or beyond are
  // dropped, so excess of one can't hide a lack of another: 50 and 30 ordered with 55 and 10 cut
  // leave 20 missing, not 15.
  const pieces = cut({ purchaseOrderId })
  return ordered({ purchaseOrderId })
    .map(({ skuId, quantity }) => ({
      skuId,
      quantity:
        quantity -
        sumBy(
          pieces.filter((each) => each.skuId === skuId),
          'quantity',
        ),
    }))
    .filter(({ quantity }) => quantity > 0)
}

/**
 * Gives 0 both for a SKU that is cut in full and for one the purchase doesn't contain.
 */
export const missingOf = (purchaseOrderId: number, skuId: number) =>
  missingFor(purchaseOrderId).find((line) => line.skuId === skuId)?.quantity ?? 0

export const positionOf = ({ depotDetailId }: DeliveryLine) =>
  depotDetailId ? positions.get(depotDetailId).position : ''

export function asFlow(delivery: Delivery): DeliveryFlow {
  const { id, deliveryType, createTime, deliveryTime, receiveTime, qualityTime, spotChecked } = delivery
  const order = orderOf(delivery)
  const lines = linesOf(id)
  // osQty is what the whole purchase still lacks, whereas quantity is only what this production
  // order asks for, so the two don't add up to anything. Lines that share a position name it once,
  // and lines without one are left out.
  return {
    ...goodsOf(order),
    id,
    deliveryNum: numbered('SH', id),
    deliveryStatus: stageOf(delivery),
    type: fromFactory,
    deliveryType,
    productionNum: order.batchNum,
    createTime,
    deliveryTimeSlot: `${deliveryTime.slice(0, 10)} ${slotOf(deliveryTime)}`,
    receiveTime,
    qualityTime,
    position: [...new Set(lines.map(positionOf).filter(Boolean))].join(','),
    deliverySpotCheckStatus: spotChecked ? openOrDone.done : openOrDone.open,
    osQty: sumBy(missingFor(order.purchaseOrderId), 'quantity'),
    quantity: sumBy(orderLinesOf(order.id), 'quantity'),
    deliveryNumber: deliveredOf(lines),
    quantityNumber: receivedOf(lines),
  }
}

export function asSku(line: DeliveryLine, delivery: Delivery): DeliverySku {
  const { id, flowId, skuId, signStatus, confirmStatus, qualified, inferior, rework, received } = line
  // Between the receipt and a new count there may be two sources: the count being held, or else
  // the one that backToReceipt kept when it sent the goods back. The earlier figures thus stay
  // visible in the sign columns while the received ones are blank again.
  const counted = line.held ?? line.receivedBefore
  const { code, color, size, categoryId } = skus.get(skuId)
  // Rework is part of the inferior pieces: with 90 qualified, 10 inferior and 4 of those for
  // rework, the quantity is 100 and deliveryInferior 6. A counted 0 is shown as 0, as only a
  // missing count turns into an empty text; a rework of 0 taken from the delivery itself does
  // become empty.
  return {
    id,
    deliveryId: id,
    flowId,
    num: String(id),
    skuId,
    code,
    color,
    size,
    categoryNum: styles.get(categoryId).categoryNum,
    status: signStatus,
    signStatus,
    confirmStatus,
    osQty: missingOf(orderOf(delivery).purchaseOrderId, skuId),
    quantity: qualified + inferior,
    deliveryQualified: qualified,
    deliveryInferior: inferior - rework,
    signQualifiedQuantity: counted?.quantity ?? '',
    signInferiorQuantity: counted?.inferiorQuantity ?? '',
    signReworkQuantity: counted?.reworkQuantity ?? '',
    qualifiedQuantity: received?.quantity ?? '',
    inferiorQuantity: received?.inferiorQuantity ?? '',
    qualityRework: received?.reworkQuantity ?? (rework || ''),
    reworkQuantity: received?.reworkQuantity ?? (rework || ''),
    depotPosition: positionOf(line),
  }
}

/** Where the receipt, or finishing, has found nothing good there is nothing to do. */
const hasWork = (type: DeliveredWork, flowId: number) =>
  !deliveries.get(flowId).qualityTime || linesOf(flowId).some((line) => takenIn(line, type) > 0)

export function workStatus(type: DeliveredWork, flowId: number): WorkStatus {
  // No shares can mean two things: nobody has been given the work yet, or there is none because
  // nothing good arrived. As long as qualityTime is empty the goods aren't counted, so they still
  // pass for work to come.
  if (!sharesOfFlow(type, flowId).length) return hasWork(type, flowId) ? workStatuses.unassigned : workStatuses.finished
  const { isBegun, isThrough } = progressOfFlow(type, flowId)
  // Asked before isBegun, so that work which is through doesn't show as under way.
  if (isThrough) return workStatuses.finished
  return isBegun ? workStatuses.underWay : workStatuses.untouched
}

/** Where a query asks for finishing or inspection, it finds what has been there, wherever the goods are now. */
const reached: Record<string, (delivery: Delivery) => boolean> = {
  // The flag stays set when the goods move on to inspection and is cleared when they go back to
  // the receipt.
  [deliveryStages.finishing]: ({ finishing }) => finishing,
  [deliveryStages.inspection]: ({ id }) => !!inspectionOf(id),
}

/**
 * Each name must be a field of the delivery and also have a Start and an End in the query, because
 * found puts those names together from it.
 */
const times = ['deliveryTime', 'signTime', 'qualityTime'] as const

/** Nothing sent lets everything through. */
export function found(sent: Partial<Sent<DeliveryQuery>>) {
  const { deliveryStatus, factoryType, flowId, deliveryId, skuId, deliveryBatchId, signUserId, qualityNum } = sent
  const { distributeStatus } = sent
  // The filters on plain fields stand before asFlow, which adds up lines, orders and cut pieces
  // for each delivery left. For the status, an answer of false from reached is final; only a
  // status without an entry there is compared with the present stage.
  return booked((each) => !flowId || each.id === Number(flowId))
    .filter((each) => !deliveryStatus || (reached[deliveryStatus]?.(each) ?? isAmong(deliveryStatus, stageOf(each))))
    .filter((each) => !deliveryBatchId || each.packBatchId === Number(deliveryBatchId))
    .filter((each) => !signUserId || each.signUserId === Number(signUserId))
    .filter((each) => times.every((time) => isWithin(each[time], sent[`${time}Start`], sent[`${time}End`])))
    .filter(({ id }) => !skuId || linesOf(id).some((line) => line.skuId === Number(skuId)))
    .filter(({ id }) => !deliveryId || linesOf(id).some((line) => line.id === Number(deliveryId)))
    .filter(({ id }) => !qualityNum || numbered('ZJ', inspectionOf(id)?.id ?? 0).includes(qualityNum))
    .filter((each) => isAmong(factoryType, factoryTypeOf(each)))
    .filter((each) => !distributeStatus || isSameCode(distributeStatus, openOrDone.done) === isGivenOut(each))
    .filter((each) => {
      // These fields aren't stored with the delivery but put together by asFlow, so a search sees
      // the same numbers as the lists show.
      const told = asFlow(each)
      return (
        containing(sent, 'deliveryNum', 'productionNum', 'batchNum', 'orderId', 'num', 'categoryNum')(told) &&
        carrying(sent, 'factoryId', 'deliveryType', 'isNew', 'productionOrderId', 'deliverySpotCheckStatus')(told)
      )
    })
}

/** Workers have got it, to finish or to inspect. */
const isGivenOut = ({ id }: Delivery) =>
  sharesOfFlow(stepTypes.finishing, id).length + sharesOfFlow(stepTypes.inspection, id).length > 0

/**
 * A factory that isn't found counts as type 1, so its deliveries can still be filtered by type.
 */
const factoryTypeOf = (delivery: Delivery) =>
  factories.find(({ factoryId }) => factoryId === orderOf(delivery).factoryId)?.type ?? 1
