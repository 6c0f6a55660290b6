// What can go back to a supplier, or be sent once more to a factory: the purchase orders, and their lines.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { PurchaseLine, PurchaseOrder } from '@/domain/warehouse/purchases/purchaseOrder'
import { storageStatuses, type ReturnableOrder } from '@/domain/warehouse/purchases/returns'
import { units } from '@/domain/warehouse/units'
import { factoryNamed } from '../../partners/factories'
import { supplierNamed } from '../../partners/suppliers'
import { cutFor } from '../../production/cutting/cutPieces'
import { orderLines } from '../../production/orders/orderLines'
import { orders } from '../../production/orders/orders'
import { pageOf, type Paging } from '../../records'
import { isAmong } from '../../search'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { skus } from '../../styles/styles'
import { arrivals, boughtReady, isComplete, receivedGarments, returnedGarments } from '../receipts/garmentReceipts'
import { receivedMaterial } from '../receipts/receipts'
import { freeStock } from '../stock/stock'
import { orderedStyle, purchaseLines, purchaseOrders, purchaseSkus, recordsOf } from './purchases'

/**
 * Orders for spare materials or packaging have no style, and their picture is an empty text.
 */
const pictureOf = (order: PurchaseOrder) => orderedStyle(order)?.img ?? ''

/** What went back of a line of materials. */
const backOf = (line: PurchaseLine) => sumBy(recordsOf(line), 'backNumber')

/**
 * Makes the row for all three lists of returnable orders. The picture goes out under two names,
 * and skuNum is the total of garments ordered, not the number of different SKUs.
 */
function returnable(order: PurchaseOrder): ReturnableOrder {
  const { id, orderId, type, categoryNum, examineStatus, buyerName, memo, createTime: purchaseTime } = order
  const img = pictureOf(order)
  // These states decide storageStatus below: all if isComplete accepts them, part if at least one
  // is past nothing, and otherwise nothing. Completeness is asked first, because a complete order
  // would also pass the test for part.
  const states = arrivals(order)
  return {
    id,
    orderId,
    purchaseTime,
    type,
    img,
    image: img,
    categoryNum,
    buyerName,
    memo,
    examineStatus,
    skuNum: sumBy(
      purchaseSkus.all((line) => line.purchaseOrderId === id),
      'quantity',
    ),
    storageStatus: isComplete(states)
      ? storageStatuses.all
      : states.some((each) => each !== stockInStatuses.nothing)
        ? storageStatuses.part
        : storageStatuses.nothing,
  }
}

/**
 * Builds a handler from a test on orders, so the three lists differ only in which orders they
 * admit. A missing orderId becomes an empty text, which every number contains, and so filters
 * nothing.
 */
const choice =
  (isIn: (order: PurchaseOrder) => boolean) =>
  ({ orderId = '', ...paging }: { orderId?: string } & Paging) =>
    pageOf(purchaseOrders.all((order) => isIn(order) && order.orderId.includes(orderId)).map(returnable), paging)

/**
 * An order qualifies with a single fitting line. An order that has both fabrics and packaging
 * would therefore appear in both lists below.
 */
const hasLines = (which: (line: PurchaseLine) => unknown) => (order: PurchaseOrder) =>
  !!purchaseLines.find((line) => line.purchaseOrderId === order.id && !!which(line))

answer(api.getMajorRefundList, choice(hasLines(({ templateId }) => templateId)), 'majorsOut')
// Open to two rights, as is returnMaterialDetail further down, which gives the lines of an order
// chosen here.
answer(api.getMaterialRefundList, choice(hasLines(({ materialId }) => materialId)), ['materielCheckout', 'majorsOut'])
answer(
  depot.getProductRefundList,
  choice(({ type }) => boughtReady.includes(type)),
  'productCheckout',
)

/**
 * The id comes as text and is compared as a number. The callers pass ids called productionOrderId
 * or purchaseOrderId, but both are ids of purchase orders.
 */
const linesOf = (orderId: string, which: (line: PurchaseLine) => unknown) =>
  purchaseLines.inOrder((line) => line.purchaseOrderId === Number(orderId) && !!which(line))

/** By garment part and colour, as purchases are laid out. */
const materialsOf = ({ productionOrderId }: { productionOrderId: string }) =>
  linesOf(productionOrderId, ({ templateId }) => templateId).map((line) => {
    // Two colours meet here: the material's own goes out as majorColor, and the purchase line's as
    // color.
    const { templateName, supplier, unit, receiveWay, img, color: majorColor } = materials.get(line.templateId)
    const { id, part, color, templateId } = line
    const goods = { templateId, templateName, supplierName: supplierNamed(supplier), unit, receiveWay, img, majorColor }
    // Received and returned are sent side by side; nothing is subtracted here.
    const figures = { number: receivedMaterial(line), refundNumber: backOf(line) }
    // Each line gets an entry of its own with one colour and one material, even where two lines
    // share a part. The nesting is the page's form and not a grouping.
    return { part, colorList: [{ color, childMajors: [{ id, detailId: id, part, color, ...goods, ...figures }] }] }
  })

answer(api.outMajorsPurchasedDetail, materialsOf, 'majorsOut')
answer(api.outMajorsPurchasedMajorDetail, materialsOf, 'majorsOut')

answer(
  api.returnMaterialDetail,
  ({ productionOrderId }) => {
    // Packaging has one supplier for the whole order, so it is read once here and repeated on each
    // row.
    const { supplierId = '' } = purchaseOrders.get(productionOrderId)
    return linesOf(productionOrderId, ({ materialId }) => materialId).map((line) => {
      const { id: materialId, name: materialName, type, unit } = packagings.get(line.materialId)
      // addNumber goes out blank, and as const keeps its type at the empty text instead of any
      // string.
      const figures = { number: receivedMaterial(line), addNumber: '' as const, refundNumber: backOf(line) }
      return { id: line.id, materialId, materialName, type, unit, supplierName: supplierNamed(supplierId), ...figures }
    })
  },
  ['materielCheckout', 'majorsOut'],
)

answer(
  depot.outMajorsReturnProductDetail,
  ({ productionOrderId }) => {
    // Garments bought ready also have their supplier on the order. The rows come from purchaseSkus
    // and not from purchaseLines, so the id of a row here is that of an ordered SKU.
    const { supplierId = '', categoryNum } = purchaseOrders.get(productionOrderId)
    return purchaseSkus
      .inOrder(({ purchaseOrderId }) => purchaseOrderId === Number(productionOrderId))
      .map((line) => ({
        id: line.id,
        skuId: line.skuId,
        categoryNum,
        skuCode: skus.get(line.skuId).code,
        supplierName: supplierNamed(supplierId),
        unit: units.pieces,
        number: receivedGarments(line),
        refundNumber: returnedGarments(line),
      }))
  },
  'productCheckout',
)

/**
 * The id is that of an order put out to a factory, not of a purchase.
 */
const linesToMake = (id: number) => orderLines.all(({ orderId }) => orderId === id)

answer(
  api.factoryMajorList,
  ({ orderId = '', categoryNum = '', factoryIds, ...paging }) =>
    pageOf(
      orders
        .all(({ factoryId }) => isAmong(factoryIds, factoryId))
        .map((order) => {
          // The number and the style belong to the purchase, so these two filters can only follow
          // this lookup, while the factory is checked on the order before it. One purchase given
          // to two factories yields two rows with the same purchaseOrderId.
          const purchase = purchaseOrders.get(order.purchaseOrderId)
          // cutNum adds up what was cut for this order over the SKUs of its lines. The batch
          // number is padded to six digits: outBatchId 42 becomes WF000042, and a longer id is
          // kept whole.
          return {
            orderId: purchase.orderId,
            categoryNum: purchase.categoryNum,
            purchaseOrderId: purchase.id,
            img: pictureOf(purchase),
            cutNum: sumBy(linesToMake(order.id), ({ skuId }) => cutFor(order, skuId)),
            factoryName: factoryNamed(order.factoryId),
            outBatchNum: `WF${String(order.outBatchId).padStart(6, '0')}`,
            batchNum: order.batchNum,
          }
        })
        .filter((each) => each.orderId.includes(orderId) && each.categoryNum.includes(categoryNum)),
      paging,
    ),
  'majorsOut',
)

answer(
  api.factoryMajorDetailList,
  ({ purchaseOrderId }) =>
    linesOf(purchaseOrderId, ({ templateId }) => templateId).map(({ id, part, templateId }) => {
      // The colour shown is the material's, unlike in materialsOf, where color is the line's.
      const { templateName, color, unit } = materials.get(templateId)
      // This is the free stock of the material as a whole and not what was bought on this order,
      // so two lines with the same templateId show the same number. It isn't shared out between
      // them.
      const number = freeStock(goodsFamilies.materials, templateId)
      return { id, part, templateId, templateName, color, unit, number, quantity: '' as const, memo: '' }
    }),
  'majorsOut',
)
