// Out orders are begun once, also when the answer to the first try got lost.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import type { Quantity } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import { anyOutOrder, outTypes, type ListedOutOrder, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { outRules, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'
import { lineCalls } from './lineCalls'

/**
 * Keyed by goods family, because each family lists its orders through a call of its own;
 * `outRules` tells the family of an order type.
 */
export const orderLists = {
  [goodsFamilies.garments]: depot.outOrderProductList,
  [goodsFamilies.materials]: api.outOrderMajorsList,
  [goodsFamilies.packaging]: api.outOrderMaterialList,
}

/** The user's latest orders of a type. */
async function ownOrders(type: OutType, since: string, factoryIds: Id = '') {
  const asked = { ...anyOutOrder, type, factoryIds: String(factoryIds), currentPage: 1, pageSize: 50 }
  const orders = await orderLists[outRules[type].goods](asked)
  // Orders by colleagues or from before the first try can't be the one whose answer got lost.
  return orders.filter((order) => order.createUserName === store.user!.username && order.createTime >= since)
}

/** One that is filled afterwards. */
export async function beginEmpty(order: { type: OutType; productionOrderId?: ''; factoryId?: Id }) {
  // The list was asked for this factory only, so the sent `factoryId` can be put back on what it
  // finds.
  await sendOnce(api.outOrderAdd, order, async ({ factoryId }, since) =>
    (await ownOrders(order.type, since, factoryId)).map((made) => ({ ...made, factoryId })),
  )
}

/**
 * The line as it goes out; `sentLine` rebuilds the same fields from a saved one.
 */
interface PurchaseLine {
  refId: Id
  goodsId: Id
  quantity?: Quantity
  addQuantity?: Quantity
  memo?: string
}

/** As it was sent; a replenishment doesn't tell its purchase line. */
function sentLine({ detailId, addNumber, refundNumber, memo, ...line }: ListedOutLine) {
  // A line has one number or the other, and it fills both quantity fields.
  const asked = addNumber ?? refundNumber
  const goodsId = line.templateId ?? line.materialId ?? line.skuId
  // Without a `detailId` the key is left out altogether instead of being sent empty.
  return { ...(detailId && { refId: detailId }), goodsId, quantity: asked, addQuantity: asked, memo }
}

/**
 * Garment returns aren't covered by `lineCalls` and load their lines separately.
 */
const linesOf = ({ id, type }: ListedOutOrder) =>
  type === outTypes.garmentReturn
    ? depot.outOrderProductDetail({ outOrderId: id })
    : lineCalls({ id, type: type as LineType }).load()

/** One with goods of a purchase. */
export const beginWith = (
  lines: readonly PurchaseLine[],
  order: { type: OutType; purchaseOrderId: number; batchNum?: string },
) =>
  sendOnce(api.addOutOrderAdd, { ...order, detailJsonStr: JSON.stringify(lines) }, async (_sent, since) => {
    const made = await ownOrders(order.type, since)
    // `Promise.all` keeps the order, so `sent[place]` belongs to the order at the same place in
    // `made`. One failing request fails the whole lookup.
    const sent = await Promise.all(made.map(linesOf))
    return made.map((each, place) => {
      return { ...each, batchNum: each.orderNum, detailJsonStr: JSON.stringify(sent[place].map(sentLine)) }
    })
  })
