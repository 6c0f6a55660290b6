/*
 * Checks that figures reached by different ways agree, both for delivered pieces and for packaging
 * that a factory holds. The first test only reads and compares four pages with one card. The
 * second takes one stock of bags through a delivery, an issue and a correction by hand, reading it
 * again after each step. Its steps build on each other, so their order cannot be changed.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/partners/processingFactoryApi'
import { completedPersonlOrderList } from '@/api/production/outBatchApi'
import { needEntryList } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { keptPieces } from '@/domain/deliveries/orderDeliveries'
import { deliveredOf } from '@/domain/partners/workInHand'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { as } from '../../tests/member'
import { stockIn } from '../deliveries/inspection/stockIn'
import { submit } from '../deliveries/inspection/submitting'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { startAfresh } from '../records'
import { issueAll } from '../warehouse/outOrders/issuing'
import { addOutLine, addOutOrder } from '../warehouse/outOrders/outOrders'
import { book, stockItemOf } from '../warehouse/stock/stock'

// The second test books goods and corrects a number, so the records are set back each time; the
// administrator then makes the client calls.
beforeEach(() => {
  startAfresh()
  as(memberIds.administrator)
})

const factoryId = 2
const page = { currentPage: 1, pageSize: 100 }
const inspector = acting(memberIds.inspector)
const keeper = acting(memberIds.keeper)

test('all pages tell the same delivered pieces', async () => {
  // No `deliveryTime` is sent, so the card's `deliveryQuantity` counts from the beginning and can
  // equal the pieces delivered of the work in hand.
  const [card] = await api.statisticsList({ factoryId, ...page })
  const styles = await api.factoryStatisticsDetail({ factoryId })
  const classes = await api.handDeliveredDetail({ factoryId })
  const { data: followed } = await completedPersonlOrderList({ factoryId, ...page } as never)
  // Without this, five zeros would agree and the test would prove nothing.
  expect(card.handDeliveredQuantity).toBeGreaterThan(0)
  expect([
    card.deliveryQuantity,
    sumBy(styles, (style) => deliveredOf(style).quantity),
    sumBy(classes, 'quantity'),
    sumBy(followed, keptPieces),
  ]).toEqual(Array(4).fill(card.handDeliveredQuantity))
})

test('packaging that a factory gets ahead goes down as its pieces come into stock', async () => {
  // What the factory still has of the bags: the number it got less those used up by stored pieces.
  // On the way it also checks that the two detail sums match the figures in the list, so each
  // reading tests these as well.
  async function left() {
    const [bags] = await api.factoryMaterialList({ factoryIds: factoryId, templateName: '自封袋', ...page })
    const [cut, stocked] = await Promise.all([
      api.outBatchSkuBatchSum({ id: bags.id, factoryId }),
      api.jstPurchaseOrderSum({ id: bags.id, factoryId }),
    ])
    expect([cut, stocked]).toEqual([bags.cutNum, bags.storeNum])
    return bags.number - bags.storeNum
  }
  const before = await left()
  // Picks a delivery that waits for inspection. One piece of it goes into stock and uses one bag,
  // hence `before - 1`.
  const { data: waiting } = await needEntryList({ orderId: 'CG1004', ...page } as never)
  stockIn([{ id: submit(waiting[0].id, inspector).id, addNumber: 1 }], keeper)
  expect(await left()).toBe(before - 1)

  // Names the goods once for both the stock item and the line of the out order, so the two cannot
  // drift apart.
  const bags = { depotType: goodsFamilies.packaging, refId: 1, kind: goodsKinds.sound } as const
  const place = { goodsStockId: stockItemOf(bags.depotType, bags.refId).id, depotDetailId: 0 }
  // The 50 bags are booked in first, so that the issue below has something to pick from the same
  // place, detail 0.
  book(ledgerCodes.otherReceipt, [{ ...place, quantity: 50 }], keeper)
  const line = addOutLine(addOutOrder(outTypes.advance, { factoryId }, keeper).id, bags)
  issueAll([[line, { picks: [{ depotDetailId: 0, quantity: 50 }], stripIds: [] }]], keeper)
  // One bag was used and 50 have come: before - 1 + 50 = before + 49.
  expect(await left()).toBe(before + 49)

  const [{ id }] = await api.factoryMaterialList({ factoryIds: factoryId, templateName: '自封袋', ...page })
  // The number typed in replaces the reckoned one and is not added to it, so the next reading must
  // give exactly 500.
  await api.factoryMaterialUpdate({ id, number: 500 })
  const [corrected] = await api.factoryMaterialList({ factoryIds: factoryId, templateName: '自封袋', ...page })
  expect(corrected.number).toBe(500)
})
