// Out orders are begun once, also when the answer to the first try got lost.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import type { Quantity } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import { anyOutOrder, outTypes, type ListedOutOrder, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { lineRules, outRules, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { store } from '@/store'
import { makeOnce } from '@/utils/sending/madeBefore'
import { lineCalls } from './lineCalls'

const lists = {
  [goodsFamilies.garments]: depot.outOrderProductList,
  [goodsFamilies.materials]: api.outOrderMajorsList,
  [goodsFamilies.packaging]: api.outOrderMaterialList,
}

const garmentLines: Partial<Record<OutType, (order: { outOrderId: Id }) => Promise<ListedOutLine[]>>> = {
  [outTypes.garmentReturn]: depot.outOrderProductDetail,
  [outTypes.sale]: depot.outProductList,
  [outTypes.sampleDefects]: depot.outDetailInferiorList,
  [outTypes.tailDefects]: depot.weibuProductList,
}

/** A line of a purchase, and how much of it is wanted. */
type Wish = readonly [detailId: Id, quantity: Quantity]

const written = (wishes: readonly Wish[]) =>
  wishes
    .map(([detailId, quantity]) => `${detailId} ${Number(quantity) || 0}`)
    .sort()
    .join()

async function wishesIn({ id, type }: ListedOutOrder) {
  const ofGarments = garmentLines[type]
  if (ofGarments) return (await ofGarments({ outOrderId: id })).map((line): Wish => [line.detailId, 0])
  const { wish } = lineRules[type as LineType]
  const lines = await lineCalls({ id, type: type as LineType }).load()
  return lines.map((line): Wish => [line.detailId, wish && Number(line[wish.field])])
}

/** The user's last orders of a type with just these lines. */
const ownOrders = (type: OutType, wishes: readonly Wish[], factoryIds: Id = '') =>
  async function () {
    const asked = { ...anyOutOrder, type, factoryIds: String(factoryIds), currentPage: 1, pageSize: 5 }
    const orders = await lists[outRules[type].goods](asked)
    const own = orders.filter(({ createUserName }) => createUserName === store.user!.username)
    const found = await Promise.all(own.map(wishesIn))
    return own.filter((_order, place) => written(found[place]) === written(wishes))
  }

/** One that is filled afterwards. */
export async function beginEmpty(order: { type: OutType; productionOrderId?: ''; factoryId?: Id }) {
  const { type, factoryId } = order
  await makeOnce(api.outOrderAdd, order, ['type'], ownOrders(type, [], factoryId))
}

interface PurchaseLine {
  refId: Id
  quantity?: Quantity
  addQuantity?: Quantity
}

/** One with goods of a purchase. */
export async function beginWith(
  lines: readonly PurchaseLine[],
  order: { type: OutType; purchaseOrderId: number; batchNum?: string },
) {
  const sent = { ...order, detailJsonStr: JSON.stringify(lines) }
  const wishes = lines.map(({ refId, quantity, addQuantity }): Wish => [refId, addQuantity || quantity])
  await makeOnce(api.addOutOrderAdd, sent, ['type', 'purchaseOrderId'], ownOrders(order.type, wishes))
}
