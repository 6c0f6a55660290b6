// What the codes on delivered goods lead to, and what their tags tell.
import { getFlowInfo, getIdByNum, notOutTag, stickerTagInfo, stickerTagList } from '@/api/production/productionApi'
import { packBatchCode, tagCode } from '@/domain/codes/garmentCodes'
import { deliveryStages, type DeliveryStage } from '@/domain/deliveries/deliveryFlow'
import type { TagRow } from '@/domain/labels/tagLabels'
import { brands } from '../brands'
import { company, factories, seesFactory } from '../partners/factories'
import { tenants } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { orderLines } from '../production/orders/orderLines'
import { orders, type Order } from '../production/orders/orders'
import { numbered } from '../records'
import { offerCodes } from '../scannable'
import { answer, answerPartners, toAll } from '../server'
import { skus, styles } from '../styles/styles'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { booked, deliveries, deliveryLines, inspections, linesOf, orderOf, packBatches, stageOf } from './deliveries'
import { goodsOf } from './lists'

const isSeen = ({ factoryId }: Order, caller: Caller) => seesFactory(caller, factoryId)

function lineInfo(id: string | number, caller: Caller) {
  // An `id` that is no number becomes NaN, which equals no id, and leads to null. A line that does
  // not exist and one whose order the caller may not see are answered alike.
  const line = deliveryLines.find((each) => each.id === Number(id))
  if (!line || !isSeen(orderOf(deliveries.get(line.flowId)), caller)) return null
  const { orderId } = goodsOf(orderOf(deliveries.get(line.flowId)))
  return { flowId: line.flowId, deliveryId: line.id, skuId: line.skuId, orderId }
}

answerPartners(getFlowInfo, ({ deliveryId }, caller) => lineInfo(deliveryId, caller), toAll)

/** The number of a delivery or its inspection, as people read it, or that of a SKU in a delivery's codes. */
answerPartners(
  getIdByNum,
  ({ num }, caller) => {
    // An inspection's number leads to its delivery through `flowId`. If no inspection has the
    // number, `inspected?.flowId` is undefined and matches no delivery.
    const inspected = inspections.find(({ id }) => numbered('ZJ', id) === num)
    const delivery = deliveries.find(({ id }) => numbered('SH', id) === num || id === inspected?.flowId)
    // What is neither number is tried as the id of a delivery line. That answer names the line and
    // its SKU, while a delivery's own number yields just the `flowId`.
    if (!delivery) return lineInfo(num, caller)
    return isSeen(orderOf(delivery), caller) ? { flowId: delivery.id } : null
  },
  toAll,
)

/** `stickerType` 0: the tag's code names the SKU alone. */
function tagOf(skuId: number, stickerType: 0 | 1, orderId: string, createTime: string): TagRow {
  // The SKU leads to its style by `categoryId`, and the style to its brand, so all three records
  // must exist.
  const { code, color, size, categoryId } = skus.get(skuId)
  const { name, brandId } = styles.get(categoryId)
  // `company` serves as a factory's id here and as a tenant's id below: the address comes from the
  // one record, the producer's name from the other.
  const { address, addressDetail } = factories.find(({ factoryId }) => factoryId === company)!
  return {
    stickerType,
    skuId,
    orderId,
    lineGoodsNum: code,
    lineGoodsName: name,
    lineSize: size,
    lineColor: color,
    classExeStandard: 'FZ/T 81007-2022',
    exeStandard: '',
    securityCategory: 'GB 18401-2010 B类',
    producer: tenants.get(company).name,
    productAddress: address + addressDetail,
    createTime,
    batchTime: '',
    identifer: brands.get(brandId).identifer,
  }
}

/** The tags of a putting-out: one for each SKU. */
answerPartners(
  notOutTag,
  ({ outBatchIds }, caller) => {
    const batch = outBatchIds.split(',').map(Number)
    // Orders that the caller may not see drop out before anything is read from them, so neither
    // their SKUs nor their numbers get onto a tag.
    const own = orders.all((order) => batch.includes(order.outBatchId) && isSeen(order, caller))
    // A SKU that occurs in several orders or lines gets one tag.
    const skuIds = new Set(
      own.flatMap(({ id }) => orderLines.all(({ orderId }) => orderId === id).map(({ skuId }) => skuId)),
    )
    // All tags carry the number and time of the first order found. If none was found there are no
    // SKUs either, so the last step never runs and `own[0]` is not touched.
    return [...skuIds]
      .sort((one, other) => one - other)
      .map((skuId) => tagOf(skuId, 1, goodsOf(own[0]).orderId, own[0].createTime))
  },
  ['deliveryQualityWorkbench', 'deliveryReceiveWorkbench', 'productionDeliveryDetail', 'factoryDelivery'],
)

/**
 * The tag's SKU is looked up once more because a `TagRow` does not name the style's id. The
 * picture is wrapped in a list.
 */
function withStyle(tag: TagRow) {
  const { img, categoryNum } = styles.get(skus.get(tag.skuId).categoryId)
  return { ...tag, img: [img], categoryNum }
}

/** For goods that no factory delivers: a tag for each SKU of each purchase of the style. */
answer(
  stickerTagList,
  ({ categoryNum, orderId = '' }) =>
    purchaseOrders
      .all((each) => each.categoryNum === categoryNum && each.orderId.includes(orderId))
      .flatMap((purchase) =>
        purchaseSkus
          .inOrder(({ purchaseOrderId }) => purchaseOrderId === purchase.id)
          .map(({ skuId }) => withStyle(tagOf(skuId, 0, purchase.orderId, purchase.createTime))),
      ),
  'stickerTagPrint',
)

/** The tag of a garment that has been scanned; with its delivery, where its code tells one. */
answer(
  stickerTagInfo,
  ({ flowId, skuId }) => {
    // A code without a delivery names the SKU alone, so the order's number and time stay blank.
    if (!flowId) return withStyle(tagOf(Number(skuId), 0, '', ''))
    // With a delivery, number and time come from the order behind it, and the tag is of type 1, as
    // in the list for a putting-out.
    const order = orderOf(deliveries.get(flowId))
    const tag = withStyle(tagOf(Number(skuId), 1, goodsOf(order).orderId, order.createTime))
    return { ...tag, flowId: Number(flowId), deliveryNum: numbered('SH', Number(flowId)) }
  },
  'stickerTagPrint',
)

const isOver = (stage: DeliveryStage) => stage === deliveryStages.returned || stage === deliveryStages.through

// Deliveries that were returned or are through offer no code any more; pack batches are offered
// whatever their state.
offerCodes(() => [
  ...booked((delivery) => !isOver(stageOf(delivery))).map((delivery) => {
    // The delivery's first line stands for all of it. There must be at least one, since taking
    // `flowId` from an empty list would throw.
    const [{ flowId, skuId }] = linesOf(delivery.id)
    const { orderId } = goodsOf(orderOf(delivery))
    const { code } = skus.get(skuId)
    return {
      title: `吊牌 ${numbered('SH', flowId)} ${code}`,
      text: tagCode({ stickerType: 1, flowId, skuId, orderId, lineGoodsNum: code }),
    }
  }),
  ...packBatches.all().map(({ id }) => ({ title: `打包批次 ${numbered('DB', id)}`, text: packBatchCode(id) })),
])
