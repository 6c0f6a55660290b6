// What the printed sheet of a production order tells.
import { tagCommonList } from '@/api/production/outBatchApi'
import { printerDetail, productionPrintOutOrderDetail } from '@/api/production/productionApi'
import { printOutOrderDetail } from '@/api/warehouse/materialPurchaseApi'
import type { BatchSheet, OrderSheet } from '@/domain/production/sheets/orderSheet'
import { brands } from '../../brands'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { answer, toAll } from '../../server'
import { billOf } from '../../styles/materials/billsOfMaterials'
import { materials } from '../../styles/materials/materials'
import { crafts } from '../../styles/steps/crafts'
import { skus, styles } from '../../styles/styles'
import { purchaseLines, purchaseOrders } from '../../warehouse/purchases/purchases'
import { outBatches } from '../puttingOut/outBatches'
import { orderLinesOf } from './orderLines'
import { orders, ordersOfBatch } from './orders'

/** Pieces by colour and size. */
function quantitiesOf(orderId: number) {
  // Lines of 200 in M and 200 in L of one colour become one entry for that colour with M: 200 and
  // L: 200.
  const colours: Record<string, Record<string, number>> = {}
  for (const { skuId, quantity } of orderLinesOf(orderId)) {
    const { color, size } = skus.get(skuId)
    // Spreading the sizes gathered so far keeps them; for a colour that is new it spreads
    // undefined, which adds nothing. If two lines had the same colour and size, the later quantity
    // would replace the earlier one.
    colours[color] = { ...colours[color], [size]: quantity }
  }
  return colours
}

/**
 * Starts from the production order and follows its keys to the putting-out, the purchase order and
 * the style. What belongs to the goods comes from the style, dates and quantities from the order,
 * and the list of factories from all orders of the same putting-out.
 */
function sheetOf({ id }: { id: string }): OrderSheet & BatchSheet {
  const order = orders.get(id)
  const batch = outBatches.get(order.outBatchId)
  const purchase = purchaseOrders.get(order.purchaseOrderId)
  const style = styles.get(order.categoryId)
  const { notes, extension, sizes, brandId } = style
  const producOrderDetailList = quantitiesOf(order.id)
  const ordered = Object.keys(producOrderDetailList)
  // The style's bill covers all its colours, so lines for colours that this order does not make
  // are dropped. `supplierColor` is matched against the SKU colours, while `color` is that of the
  // material itself.
  const bill = billOf(style.id).filter(({ supplierColor }) => ordered.includes(supplierColor))
  // The order's own demands come second and win key by key: if it sets only `crafts`, `cuttingBed`
  // still comes from the style. An order without any spreads undefined and leaves the style's as
  // they are.
  const demands = { ...extension, ...order.productionOrderExtend }
  // Crafts are stored as ids joined by commas. An empty text splits into one empty part, which
  // `filter(Boolean)` removes before it could be looked up as a craft. The fallbacks to an empty
  // text keep a field present when neither style nor order fills it.
  return {
    brand: brands.get(brandId).name,
    createTime: order.createTime,
    categoryNum: style.categoryNum,
    orderId: purchase.orderId,
    deliveryDate: `${order.deliveryDate} 00:00:00`,
    recentDeliveryDate: `${order.deliveryDate} 00:00:00`,
    packingMethod: notes.packingMethod,
    factoryVoList: ordersOfBatch(batch.id).map(({ factoryId, productionType }) => ({
      factoryName: factoryNamed(factoryId),
      productionType,
    })),
    img: style.img,
    categoryMemo: notes.remark,
    producOrderDetailList,
    orderMemo: order.memo,
    purchaseMemo: purchase.memo,
    size: sizes.join(),
    sizeGroup: sizes,
    sizes: extension.sizes ?? '',
    majorList: bill.map((line) => ({
      part: line.part,
      orderColor: line.supplierColor,
      templateName: materials.get(line.templateId).templateName,
      majorColor: line.color,
      color: line.supplierColor,
      unit: line.unit,
      outNumber: line.outNumber,
      consumption: line.consumption,
      stepName: line.stepId
        .split(',')
        .filter(Boolean)
        .map((craft) => crafts.get(craft).name)
        .join(),
      memo: line.memo,
    })),
    minor: notes.minor,
    ingredients: notes.ingredients,
    crafts: demands.crafts ?? '',
    pointToNote: '',
    categoryId: style.id,
    sourceCategoryId: '',
    classId: style.classes.at(-1)!,
    brandId,
    shrinkageProduction: demands.shrinkageProduction ?? '',
    cuttingBed: demands.cuttingBed ?? '',
    fabricResilience: demands.fabricResilience ?? '',
    remainClothMemo: '',
    productionUserVo: {
      createUser: nameOf(batch.createUserId),
      typographer: nameOf(Number(notes.typographer)),
      designer: nameOf(Number(notes.designer)),
    },
    outBatchNum: `WF${String(batch.id).padStart(6, '0')}`,
    factoryName: factoryNamed(order.factoryId),
    selfMerchandiser: nameOf(order.merchandiserId),
    netWeight: notes.netWeight,
    measureMethodImg: extension.measureMethodImg ?? '',
    listMemo: purchaseLines
      .all(({ purchaseOrderId, templateId }) => purchaseOrderId === purchase.id && !!templateId)
      .map(({ part, color, templateId, commonMemo }) => {
        // The material's colour is renamed to `own`, because `color` is already that of the
        // purchase line; the sheet shows both. Lines without a `templateId` were filtered out
        // before, since they have no material to look up.
        const { templateName, color: own, unit } = materials.get(templateId)
        return { part, categoryColor: color, specInfo: `${templateName}/${own}`, unit, memo: commonMemo }
      }),
  }
}

// Three pages ask for the sheet by the id of a production order and share one function, so a field
// changed for one of them changes for all.
answer(printerDetail, sheetOf, toAll)
answer(productionPrintOutOrderDetail, sheetOf, toAll)
answer(printOutOrderDetail, sheetOf, toAll)

/** Nobody has marked an order yet. */
answer(tagCommonList, () => [], 'productionFollowList')
