/*
 * Checks the list in which a merchandiser follows his putting-outs, and the changes he makes from
 * there: counting cut pieces, completing, reopening and taking back. Filters go through
 * sentFollowUp and the api, as rows come back with their lateness and missing pieces worked out.
 * Some tests set dates and counts on the sample records directly, others make a putting-out of
 * their own with putOut. The member who acts is switched with as(), and the switch lasts until the
 * next one, so its place among the calls matters.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import {
  cancelCompleteOutBatchOrder,
  cancelOrder,
  completedPersonlOrderList,
  completeOutBatchOrder,
  outBatchSkuList,
  updateCutNum,
} from '@/api/production/outBatchApi'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { piecesOwed, piecesToCome } from '@/domain/deliveries/orderDeliveries'
import { sentFollowUp, anyFollowedBatch } from '@/domain/production/followUp/filter'
import { dueStatuses } from '@/domain/production/options'
import { anyOrder } from '@/domain/production/order'
import { as } from '../../../tests/member'
import '../../all'
import { openTurns, stations } from '../../approvals/next'
import { received } from '../../deliveries/deliveredFigures'
import { deliveries } from '../../deliveries/deliveries'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { day } from '../../time'
import { orders } from '../orders/orders'
import { tellFactory } from '../orders/turns'
import { defectOrders } from '../rework/defectOrders'
import { outBatches } from './outBatches'
import { putOut } from './puttingOut'

const { worker, factory, merchandiser } = memberIds

/** Long overdue; shirts that lack five cut pieces, for another factory; jackets that are due in five days. */
const [late, shirts, jackets] = [4, 5, 6]

// The three differ in one trait each. The range from 200 to 100 is given back to front and must
// still find the late one. The jackets, due in five days, lie between 1 and 7 days left. A share
// that starts at 0 takes in those that lack nothing, one that starts at 1 leaves only the shirts.
test.each<[filter: Partial<typeof anyFollowedBatch>, found: number[]]>([
  [{}, [late, shirts, jackets]],
  [{ isExpire: 1 }, [late]],
  [{ isExpire: 0 }, [shirts, jackets]],
  [{ endExpireStatus: 2 }, [late]],
  [{ expireDayStart: '200', expireDayEnd: '100' }, [late]],
  [{ expireRemainDayStart: '1', expireRemainDayEnd: '7' }, [jackets]],
  [{ differenceStart: '1', differenceEnd: '5' }, [shirts]],
  [{ differencePercentageStart: '1', differencePercentageEnd: '2' }, [shirts]],
  [{ differencePercentageStart: '0', differencePercentageEnd: '2' }, [late, shirts, jackets]],
  [{ osStatus: 1 }, [shirts]],
  [{ factoryId: 2, purchaseType: '4' }, [shirts]],
  [{ classIds: '4' }, [jackets]],
  [{ overdueBlame: '1,2' }, []],
])('the follow-up finds with %j: %j', async (filter, found) => {
  as(merchandiser)
  const { data } = await completedPersonlOrderList({
    ...sentFollowUp({ ...anyFollowedBatch, ...filter }, 0),
    currentPage: 1,
    pageSize: 99,
  })
  // Putting-outs with a lower id are not part of the comparison. The list shows the highest id
  // first, while the table names them in ascending order.
  expect(data.map(({ id }) => id).filter((id) => id >= late)).toEqual(found.toReversed())
})

test('pieces that all came, but too late, are told apart from those that are still missing', async () => {
  as(merchandiser)
  const batch = outBatches.get(jackets)
  // The counts of 20 and 20 equal what has come, so nothing is missing and only the day of
  // delivery makes it late.
  Object.assign(batch, { deliveryDate: '2020-01-01', cutNums: { 25: 20, 26: 20 } })
  const asked = { ...sentFollowUp({ ...anyFollowedBatch, isExpire: 2 }, 0), currentPage: 1, pageSize: 99 }
  expect((await completedPersonlOrderList(asked)).data.map(({ id }) => id)).toEqual([jackets])
})

test('what was delivered whole and in time is not late; what came late stays as late as it was', async () => {
  as(merchandiser)
  const batch = outBatches.get(jackets)
  // Both days are moved together, and the row is read anew, so that the result shows the lateness
  // for that day.
  const dueOf = async (deliveryDate: string) => {
    Object.assign(batch, { deliveryDate, endDate: deliveryDate })
    const asked = { ...sentFollowUp({ ...anyFollowedBatch, factoryId: 2 }, 0), currentPage: 1, pageSize: 99 }
    const row = (await completedPersonlOrderList(asked)).data.find(({ id }) => id === jackets)!
    return [row.expireStatus, row.expireDays]
  }
  const [come] = received({ outBatchId: jackets }).map(({ createTime }) => createTime.slice(0, 10))
  batch.cutNums = { 25: 50, 26: 50 }
  // With 50 counted per size pieces are still missing, so the delay runs up to today and grows
  // with it.
  expect((await dueOf('2020-01-01'))[1]).toBeGreaterThan(1000)
  batch.cutNums = {} // nobody has counted: all that was put out is still to come
  expect((await dueOf(come))[0]).not.toBe(dueStatuses.kept)
  batch.cutNums = { 25: 20, 26: 20 }
  expect(await dueOf(come)).toEqual([dueStatuses.kept, 0])
  // Now all has come, and the day of receipt is the measure: due two days before it gives 2 days
  // late, whenever the test runs.
  expect(await dueOf(dayjs(come).subtract(2, 'day').format('YYYY-MM-DD'))).toEqual([dueStatuses.over, 2])
})

test('no fewer pieces were cut than have come and are on their way', async () => {
  as(merchandiser)
  const skuId = 9
  const own = { outBatchId: shirts }
  // Sends all sizes back as they are shown and changes the one SKU, as a form would that is saved
  // whole.
  const counts = async (pieces: number) =>
    JSON.stringify(
      (await outBatchSkuList(own)).map(({ id, cutNum }) => ({ id, cutNum: id === skuId ? pieces : cutNum })),
    )
  const refusal = await updateCutNum({ ...own, numStr: await counts(1) }).catch(String)
  // The least number allowed is read from the refusal. Had the call gone through, there would be
  // no match here and the test would fail.
  const least = Number(/已交货(\d+)件，裁货数不能少于该数/.exec(refusal!)![1])
  // More than what was received: the pieces on their way count, too. Exactly this number must then
  // be accepted.
  expect(least).toBeGreaterThan(sumBy(received({ ...own, skuId }), 'quantity'))
  await updateCutNum({ ...own, numStr: await counts(least) })
})

test('a size that nobody has counted is still owed, and what is completed waits for the factory no more', async () => {
  const lines = [1, 2].map((skuId) => ({ skuId, quantity: 10 }))
  const batch = putOut(5, {}, [{ factoryId: 2, productionType: '0,1,2', lines, steps: [], prices: [] }])
  const order = orders.find(({ outBatchId }) => outBatchId === batch.id)!
  // Opens the turn of the factory, which is watched below as it closes and opens again.
  tellFactory(order, acting(merchandiser))
  as(merchandiser)
  const followed = async (status: 0 | 2) => {
    const asked = { ...sentFollowUp({ ...anyFollowedBatch, orderId: 'CG1005' }, status), currentPage: 1, pageSize: 99 }
    return (await completedPersonlOrderList(asked)).data.find(({ id }) => id === batch.id)!
  }
  const owed = async () => {
    const row = await followed(0)
    return [row.cutNum, piecesToCome(row), piecesOwed(row)]
  }
  // In turn the pieces cut, those to come and those owed. With no count there is nothing cut, yet
  // all 20 are owed.
  expect(await owed()).toEqual([0, 0, 20])
  await updateCutNum({ outBatchId: batch.id, numStr: JSON.stringify([{ id: 1, cutNum: 8 }]) })
  // Of the first size 8 were counted; the second has no count and stays at the 10 put out: 8 + 10
  // = 18.
  expect(await owed()).toEqual([8, 18, 18])

  // Looks in two places, the factory's list of orders and its open turns, which have to agree. It
  // leaves the factory as the acting member, hence the as(merchandiser) after its calls.
  const open = async () => {
    as(factory)
    const asked = {
      ...anyOrder,
      orderId: 'CG1005',
      tailConfirm: 1 as const,
      deliveryStatus: 0,
      currentPage: 1,
      pageSize: 99,
    }
    const { data } = await api.orderList(asked)
    return [data.some(({ id }) => id === order.id), openTurns(stations.newOrder, order.id).length > 0]
  }
  expect(await open()).toEqual([true, true])
  as(merchandiser)
  await completeOutBatchOrder({ ids: batch.id })
  expect(await open()).toEqual([false, false])
  // The factory, still acting here, cannot reopen its delivery while the putting-out is completed.
  await expect(api.productionDeliveryCancelFinish({ ids: String(order.id) })).rejects.toContain('外发批次已完成')
  as(merchandiser)
  await cancelCompleteOutBatchOrder({ ids: batch.id })
  expect(await open()).toEqual([true, true])
})

test('a putting-out that workers have registered work on stays, and says what stands against it', async () => {
  as(merchandiser)
  const { outBatchId } = orders.find(({ batchNum }) => batchNum === 'SC1001-2')!
  // cancelOrder asks about cut pieces first. Without the counts it gets as far as the work that
  // was registered.
  outBatches.get(outBatchId).cutNums = {}
  await expect(cancelOrder({ outBatchId, reason: '' })).rejects.toBe('工人已登记完工，请先清除完工记录再撤单')
})

test('a mistaken putting-out leaves nothing behind that others have made of it', async () => {
  const skuId = 1
  const lines = [{ skuId, quantity: 20 }]
  const batch = putOut(5, {}, [{ factoryId: 2, productionType: '0,1,2', lines, steps: [], prices: [] }])
  const { id: orderId } = orders.find(({ outBatchId }) => outBatchId === batch.id)!
  const takeBack = () => cancelOrder({ outBatchId: batch.id, reason: '' })

  as(factory)
  const booking = { skuId, quantity: 5, qualifiedQuantity: 5, inferiorQuantity: 0, productionOrderId: orderId }
  await api.addDelivery({ delivery: JSON.stringify([booking]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
  as(merchandiser)
  await expect(takeBack()).rejects.toBe('已交货，不能撤单')
  as(factory)
  // A returned delivery no longer stands against taking back, but its record is still there.
  await api.factoryReturn({ flowId: String(deliveries.find((each) => each.orderId === orderId)!.id) })

  as(merchandiser)
  const note = { orderId, skuId, stepIds: [], quantity: 1, userId: worker, memo: '' }
  const { id } = defectOrders.add({ ...note, createUserId: worker, createTime: day() })
  await expect(takeBack()).rejects.toBe('已登记次品，不能撤单')
  defectOrders.remove(id)
  await takeBack()
  // The returned delivery has to go together with its order, or it would point to one that is
  // gone.
  expect(deliveries.find((each) => each.orderId === orderId)).toBeUndefined()
})
