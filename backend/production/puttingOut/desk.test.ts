/*
 * Checks which purchases the merchandiser's desk lists for a given filter, and what voiding,
 * completing or repealing does to the records behind it. The tests call the api functions and look
 * straight into the orders, the putting-outs and the open turns where they need the effect on a
 * record. They begin as the administrator on fresh records, and the expected numbers rely on that:
 * one test repeals the order SC1001-3, and the next one needs it again.
 */
import { beforeEach, expect, test } from 'vitest'
import { repealProductionSteps, updateSelfMerchandiser } from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { cancelOutInvalid, completeOutOrder, purchaseOrderOutInvalid } from '@/api/warehouse/materialPurchaseApi'
import { anyPurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { as } from '../../../tests/member'
import '../../all'
import { openTurns, stations } from '../../approvals/next'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { orders } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'
import { outBatches } from './outBatches'

beforeEach(() => {
  startAfresh()
  as(memberIds.administrator)
})

/**
 * Gives the purchases found as one string, in the order in which the api lists them. The filter of
 * the case is spread last, so it overrides the defaults, and 99 rows to a page keep the result on
 * one page.
 */
const found = async (filter: Partial<typeof anyPurchaseToPutOut>) => {
  const anything = { ...anyPurchaseToPutOut, type: 1, examineStatus: '', currentPage: 1, pageSize: 99 } as const
  const { data } = await api.getAvailableList({ ...anything, outCombineStatus: '', ...filter })
  // The last two digits stand for the purchase: CG1005 gives '05' and so 5.
  return data.map(({ orderId }) => Number(orderId.slice(-2))).join(' ')
}

// A status of 0 is a real question and not an empty field: orderExamineStatus 0 leaves purchase 1
// alone, not the full list. Pocket cloth (口袋布) is in purchases 11, 3 and 1; asking also for
// partEntryStatus 0 drops 3, so some of its pocket cloth has come in.
test.each<[filter: Partial<typeof anyPurchaseToPutOut>, orders: string]>([
  [{}, '11 7 6 5 4 3 2 1'],
  [{ orderExamineStatus: 0 }, '1'],
  [{ bedNotExamine: '1' }, ''],
  [{ checkStatus: 1 }, '3'],
  [{ storageStatus: '1,2' }, '3 2'],
  [{ parts: '口袋布' }, '11 3 1'],
  [{ parts: '口袋布', partEntryStatus: 0 }, '11 1'],
  [{ mainSignStatus: '1' }, '2'],
  [{ isCanOut: '0' }, ''],
  [{ isNew: 0 }, '11 7 6 5 4'],
  [{ tagId: 1 }, ''],
  [{ restDay: '30' }, '11 7 4 3 2 1'],
  [{ onShelveStartTime: day(1), onShelveEndTime: day(20) }, '11 7 3'],
  [{ entryTimeStart: day(-3), entryTimeEnd: day(1) }, '2'],
  [{ productionFetchTimeStart: day(-3), productionFetchTimeEnd: day(1) }, '4 3'],
  [{ outFinishTimeStart: day(-3), outFinishTimeEnd: day(1) }, ''],
])('the desk finds with %j: %s', async (filter, orders) => expect(await found(filter)).toBe(orders))

test('a purchase that is put out completely is found by the day of that', async () => {
  await completeOutOrder({ ids: 4 })
  // The table above finds nothing for a finishing day around today, so this hit comes from the
  // completion alone.
  expect(await found({ outFinishTimeStart: day(), outFinishTimeEnd: day(1) })).toBe('4')
})

test('who makes a purchase, and who follows it by now, hears that it is void, until that is taken back', async () => {
  const { factory, merchandiser, office } = memberIds
  const order = orders.find(({ batchNum }) => batchNum === 'SC1004-1')!
  // Keyed by the person told, with the page that the message leads to as the value.
  const told = () =>
    Object.fromEntries(openTurns(stations.calledOff, order.id).map(({ toUserId, content2 }) => [toUserId, content2]))
  const ids = order.purchaseOrderId
  await purchaseOrderOutInvalid({ ids })
  expect(told()).toMatchObject({ [factory]: 'productionOrderList', [merchandiser]: 'productionFollowList' })
  await updateSelfMerchandiser({ id: order.outBatchId, selfMerchandiser: office })
  expect(told()).toMatchObject({ [factory]: 'productionOrderList', [office]: 'productionFollowList' })
  // toMatchObject lets further entries pass, so that the former merchandiser is gone has to be
  // checked by itself.
  expect(told()).not.toHaveProperty(String(merchandiser))
  await cancelOutInvalid({ ids })
  expect(told()).toEqual({})
})

test('repealed crafts leave no order behind that waits for its examination', async () => {
  const order = orders.find(({ batchNum }) => batchNum === 'SC1001-3')!
  await repealProductionSteps({ id: order.id })
  expect(orders.find(({ id }) => id === order.id)).toBeUndefined()
  // The order goes, but the putting-out it belonged to stays.
  expect(outBatches.get(order.outBatchId)).toBeDefined()
})

test('a craft is measured by what comes in of its fabric, not by the garments', async () => {
  expect(await api.craftFeePurchasList({ purchaseOrderId: 5 })).toMatchObject([{ actualNum: 60, shouldEntryKg: 59 }])
  const { factoryId, id } = orders.find(({ batchNum }) => batchNum === 'SC1001-3')!
  const unsettled = async () => (await api.factoryUnsettledAmount({ factoryIds: String(factoryId) }))[0].unsettledAmount
  const { price, craft } = orderSteps.find(({ orderId }) => orderId === id)!
  const before = await unsettled()
  // The record is changed directly. The amount is worked out anew at the next call, so 10 more
  // units must raise it by ten times the price of the step.
  craft!.quantity = Number(craft!.quantity) + 10
  expect((await unsettled()) - before).toBeCloseTo(10 * Number(price))
})
