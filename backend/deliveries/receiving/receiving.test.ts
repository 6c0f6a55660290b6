/*
 * Takes deliveries through the receipt: a factory books, the company agrees, counts, holds or
 * receives, and the factory answers or gets its goods back. Bookings and agreements are mostly
 * made by calling the backend functions directly with a caller from `acting`, while the other
 * steps go through the API as the member last named by `as`. That member stays in force until the
 * next `as`, so the order of these switches matters. The records are shared by all modules and are
 * started afresh before each test, which is why fixed counts and order names can be relied on.
 */
import { beforeEach, expect, test } from 'vitest'
import { findByOrderId } from '@/api/approvals/applicationApi'
import { saveDepot } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { findFlowByPosition, tailReceiveList } from '@/api/warehouse/depotApi'
import { openQuantity } from '@/domain/deliveries/receiving/receipt'
import type { DeliverySku } from '@/domain/deliveries/receiving/receivingFlow'
import { as } from '../../../tests/member'
import { toDos } from '../../approvals/toDos'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { orders } from '../../production/orders/orders'
import { tellFactory } from '../../production/orders/turns'
import { outBatches } from '../../production/puttingOut/outBatches'
import { numbered, startAfresh } from '../../records'
import { day } from '../../time'
import { settingOf } from '../../warehouse/businessSettings'
import { addDelivery, addPackBatch } from './booking'
import { agree, hold } from './receiving'

const { administrator, factory, inspector } = memberIds
const everything = { currentPage: 1, pageSize: 99 }

const orderNamed = (batchNum: string) => orders.find((each) => each.batchNum === batchNum)!.id

/**
 * A booking line on which every piece is declared good. The defaults point to SKU 9 of one order,
 * so a test names only what matters to it; `quantity` and `qualifiedQuantity` have to agree unless
 * a test overrides them.
 */
const pieces = (quantity: number, skuId = 9, batchNum = 'SC1004-1') => ({
  skuId,
  quantity,
  qualifiedQuantity: quantity,
  inferiorQuantity: 0,
  productionOrderId: orderNamed(batchNum),
})

/**
 * The lines travel as a JSON string, as the API takes them. The time lies ahead because a slot
 * whose end has passed is refused, and it is the same for each booking here, so they all count
 * towards the limit of one slot.
 */
const booking = (...lines: ReturnType<typeof pieces>[]) => ({
  delivery: JSON.stringify(lines),
  deliveryTime: `${day(3)} 09:00:00`,
  deliveryType: 0 as const,
})

// The tests alter cut counts, settings and orders in place; without a fresh start one test would
// change the limits of the next.
beforeEach(startAfresh)

/**
 * Reads the delivery back through the list of the receiving page, so that the derived statuses are
 * tested along with the stored ones. The flow's id narrows the list to a single row.
 */
const flowAt = async (flowId: number) => (await api.mobileDeliveryList({ ...everything, flowId })).data[0]

/**
 * Receives one SKU with good pieces only. The backend takes its counts from the three quality
 * fields; zero defects and zero rework are sent along because each of them belongs to the
 * comparison with what was declared.
 */
const receiveAs = ({ flowId, skuId }: DeliverySku, qualifiedQuantity: number) =>
  api.receivGoods({
    jsonStr: JSON.stringify([
      {
        flowId,
        skuId,
        number: qualifiedQuantity,
        qualifiedQuantity,
        inferiorQuantity: 0,
        reworkQuantity: 0,
        outBatchId: '',
      },
    ]),
    type: 1,
  })

/**
 * Holds one SKU with the receiver's own count. The hold reads the `sign...` fields, not those that
 * a receipt sends, so the line's other fields can stay as they were listed.
 */
const holdAs = (line: DeliverySku, signQualifiedQuantity: number) => {
  const counted = { ...line, signQualifiedQuantity, signInferiorQuantity: 0, signReworkQuantity: 0, outBatchId: '' }
  return api.productionHang({ jsonStr: JSON.stringify([counted]) })
}

// The factory declares 10 and the inspector counts 9. Receiving is refused, the hold passes the
// turn to the factory, its consent passes it back, and only then do the 9 go in.
test('other counts than the factory’s wait until it agrees', async () => {
  const { id } = addDelivery(booking(pieces(10)), acting(factory))
  agree([id])
  as(inspector)
  const [line] = (await flowAt(id)).detail
  await expect(receiveAs(line, 9)).rejects.toBe('收货数量与交货数量不一致，请先差异挂起')
  // A to-do without a status is still open, so this gives the members who are expected to act on
  // the delivery now.
  const whoseTurn = () => toDos.all(({ refId, status }) => refId === id && !status).map(({ toUserId }) => toUserId)
  await holdAs(line, 9)
  expect(whoseTurn()).toContain(factory)

  as(factory)
  const held = (await api.deliveryList({ productionOrderId: orderNamed('SC1004-1') })).find((note) => note.id === id)
  // An empty `confirmStatus` on a held line means that the factory has not answered yet; a hold
  // clears any earlier answer.
  expect(held).toMatchObject({ signStatus: 2, confirmStatus: '' })
  await api.confirmQuantity({ flowId: id, confirmStatus: 0 })
  expect(whoseTurn()).toEqual([inspector])

  as(inspector)
  // Holding the same 9 again would wipe out the consent and ask the factory once more, so it is
  // refused. A different count could still be held.
  await expect(holdAs(line, 9)).rejects.toBe('工厂已同意该收货数量，可以直接收货')
  await receiveAs(line, 9)
  // The declared 10 stay on record beside the 9 received; a receipt does not overwrite what the
  // factory booked.
  expect(await flowAt(id)).toMatchObject({ deliveryStatus: 6, deliveryNumber: 10, quantityNumber: 9 })
  expect(whoseTurn()).toEqual([])
})

// The refusal comes from finding no held line, so a return must leave none behind that the factory
// could still answer for.
test('nobody answers for the counts of goods that went back', async () => {
  const { id } = addDelivery(booking(pieces(10)), acting(factory))
  agree([id])
  as(inspector)
  const [line] = (await flowAt(id)).detail
  await holdAs(line, 9)
  await api.deliveryReturn({ ids: id })
  as(factory)
  await expect(api.confirmQuantity({ flowId: id, confirmStatus: 0 })).rejects.toBe('该交货单没有待复核的数量')
})

// Three causes share one to-do list: a new order, a delivery sent back, and a new booking that
// settles either. The titles show which of them is open at each point.
test('a factory hears what came back until it delivers again, and of a new order until it first delivers', async () => {
  const refId = orderNamed('SC1004-1')
  tellFactory(orders.get(refId), acting(administrator))
  // Only open to-dos of this factory on this order count, and of these only titles with 单, so that
  // other notices do not disturb the exact comparison.
  const waiting = () =>
    toDos
      .all((each) => each.refId === refId && each.toUserId === factory && each.title.includes('单') && !each.status)
      .map(({ title }) => title)
  expect(waiting()).toEqual(['有新的加工单'])
  const { id } = addDelivery(booking(pieces(10)), acting(factory))
  expect(waiting()).toEqual([])
  as(factory)
  // The order is called finished while its only new delivery is still under way, so that the
  // return below has something to undo.
  await api.productionDeliveryFinish({ ids: refId })
  as(inspector)
  // Nobody has agreed to this booking yet, so it is sent back from the booked stage, for which the
  // backend demands another right than for goods in receipt.
  await api.deliveryReturn({ ids: id })
  expect(waiting()).toEqual(['交货单被退回，请重新预约交货'])
  // Goods that went back have to be delivered again, so the order may not stay finished.
  expect(orders.get(refId).deliveryFinished).toBe(false)
  addDelivery(booking(pieces(10)), acting(factory))
  expect(waiting()).toEqual([])
})

// Of two SKUs, 10 pieces come and 4 do not. The delivery stays in receipt until the missing SKU is
// received with 0, and that needs the factory's consent because 0 differs from the declared 4.
test('a size that did not come holds the others up only until the factory has agreed', async () => {
  const { id } = addDelivery(booking(pieces(10), pieces(4, 10)), acting(factory))
  agree([id])
  as(inspector)
  const [come, missing] = (await flowAt(id)).detail
  await receiveAs(come, 10)
  // A count of 0 may be held only because the other SKU has already brought 10; a delivery that
  // brings nothing at all would be refused here.
  await holdAs(missing, 0)
  as(factory)
  await api.confirmQuantity({ flowId: id, confirmStatus: 0 })
  as(inspector)
  await receiveAs(missing, 0)
  // Declared were 10 + 4 = 14, received 10 + 0 = 10, and the last line, though empty, moves the
  // delivery on.
  expect(await flowAt(id)).toMatchObject({ deliveryStatus: 6, deliveryNumber: 14, quantityNumber: 10 })
})

test('what went back to its factory lies nowhere, and is placed nowhere', async () => {
  const { id } = addDelivery(booking(pieces(10)), acting(factory))
  agree([id])
  as(administrator)
  // Placing goods asks for the `deliveryId` of a line, while agreeing and returning take the id of
  // the whole delivery.
  const [{ deliveryId }] = (await flowAt(id)).detail
  const [{ id: depotDetailId }] = await tailReceiveList({ ...everything, name: '' })
  // Looks at the position from the warehouse's side, by the printed number of the delivery, to
  // prove that the return also clears the place and not only the delivery.
  const lying = async () =>
    (await findFlowByPosition({ depotDetailId })).some((goods) => goods.deliveryNum === numbered('SH', id))
  const placing = { deliveryIds: deliveryId, depotDetailId }
  await saveDepot(placing)
  expect(await lying()).toBe(true)
  await api.deliveryReturn({ ids: id })
  // The same request that succeeded before the return must fail after it, or returned goods would
  // appear at a position again.
  await expect(saveDepot(placing)).rejects.toBe('交货单已退回')
  expect(await lying()).toBe(false)
})

// What may be delivered depends on the cut count, and everything booked is taken off it, whether
// it comes in one booking, in a pack or in a later one.
test('a factory delivers what was put out to it and cut, and nothing twice', async () => {
  as(factory)
  const productionOrderId = orderNamed('SC1004-1')
  // Works out the open quantity with the same domain function and allowance that a page can use,
  // so the backend's refusals below are checked against the proposal a factory sees.
  const leftOf = async (wanted = 9) => {
    const sku = (await api.getSku({ productionOrder: productionOrderId })).find(({ skuId }) => skuId === wanted)!
    return openQuantity(sku, await api.productionTail())
  }
  const order = orders.get(productionOrderId)
  // Three pieces fewer cut must lower the open quantity by exactly three. The change is made in
  // place and taken back, so the difference is measured on the same order.
  outBatches.get(order.outBatchId).cutNums[11] -= 3
  const before = await leftOf(11)
  outBatches.get(order.outBatchId).cutNums[11] += 3
  expect(await leftOf(11)).toBe(before + 3)
  const left = await leftOf()
  // One piece above the limit is refused, and the message names the limit itself, so it must equal
  // the figure worked out above.
  await expect(api.addDelivery(booking(pieces(left + 1)))).rejects.toBe(`JY2044-Q卡其S最多还能交${left}件`)
  // The first group asks for all that is left and the second for one piece more under another kind
  // of delivery. A check of each group by itself could overlook that together they are one too
  // many.
  const twice = {
    ...booking(pieces(left)),
    delivery: JSON.stringify([[pieces(left)], [{ ...pieces(1), deliveryType: 2 }]]),
  }
  await expect(api.packBatchAdd({ ...twice, sourceTenant: 1 })).rejects.toContain('最多还能交')
  // Exactly the limit is accepted, which leaves 0; from then on a single piece is too many.
  await api.addDelivery(booking(pieces(left)))
  expect(await leftOf()).toBe(0)
  await expect(api.addDelivery(booking(pieces(1)))).rejects.toContain('最多还能交0件')
})

// With 54 cut, 54 may be delivered; with 60 cut the limit stops at 55. Of each limit 30 are
// already delivered, so 24 and 25 pieces remain.
test('a factory that has cut a little more than was put out delivers that, too', async () => {
  const { outBatchId } = orders.get(orderNamed('SC1003-3'))
  const delivered = 30
  for (const [cut, most] of [
    [54, 54],
    [60, 55],
  ]) {
    outBatches.get(outBatchId).cutNums[25] = cut
    // Returns a function instead of booking at once, because `toThrow` has to make the call itself
    // to catch the refusal.
    const deliver = (quantity: number) => () => addDelivery(booking(pieces(quantity, 25, 'SC1003-3')), acting(factory))
    expect(deliver(most + 1 - delivered)).toThrow(`最多还能交${most - delivered}件`)
  }
  // The cut count still stands at 60 after the loop, so 55 - 30 = 25 pieces are accepted to the
  // last one.
  addDelivery(booking(pieces(25, 25, 'SC1003-3')), acting(factory))
})

// The order has 2 defects to deliver and no good pieces left. Declaring a defect as good is
// refused; declared as a defect it goes through, and 1 remains on offer.
test('defects are proposed for a delivery as long as they are there, and delivered as nothing else', async () => {
  as(administrator)
  const defects = async () =>
    (await api.getSku({ productionOrder: orderNamed('SC1001-1') })).find(({ skuId }) => skuId === 1)!.inferiorQuantity
  expect(await defects()).toBe(2)
  const one = pieces(1, 1, 'SC1001-1')
  await expect(api.addDelivery(booking(one))).rejects.toMatch('最多还能交0件合格品')
  await api.addDelivery(booking({ ...one, qualifiedQuantity: 0, inferiorQuantity: 1 }))
  expect(await defects()).toBe(1)
})

test('goods that are stock by now lie at no position of the receipt', async () => {
  as(inspector)
  const offered = (await api.flowAndQuantity({ ...everything, name: '' })).map(({ deliveryNum }) => deliveryNum)
  expect(offered).toContain('SH002002')
  expect(offered).not.toContain('SH002001')
})

// The factory's consent settles the count but not the purchase's limit. The maximum is 330, and
// 300 is refused all the same, so what was received for the purchase before must count as well.
test('a purchase from outside takes little more than was put out', async () => {
  const { id } = addDelivery(booking(pieces(20)), acting(factory))
  agree([id])
  // Empty strings stand for fields left blank; the hold turns them into 0 before it compares or
  // stores them.
  const counted = { signQualifiedQuantity: 300, signInferiorQuantity: '', signReworkQuantity: '', outBatchId: '' }
  hold([{ flowId: id, skuId: 9, ...counted }], acting(inspector))
  as(factory)
  await api.confirmQuantity({ flowId: id, confirmStatus: 0 })
  as(inspector)
  await expect(receiveAs((await flowAt(id)).detail[0], 300)).rejects.toBe('采购单允许实际收货最大数量为330件')
})

// Two orders travel in one pack, and one piece is missing from each. The pack is refused while a
// held line in it lacks consent, then received in one request; afterwards the two deliveries stand
// at different stages.
test('a pack is received at once, with what is missing in it; what needs finishing goes there first', async () => {
  // A pack is a list of groups, one for each delivery, unlike the flat list of a single booking.
  // That is why `delivery` replaces what `booking()` made.
  const lines = [[pieces(10)], [pieces(10, 25, 'SC1003-3')]]
  const packed = addPackBatch({ ...booking(), delivery: JSON.stringify(lines) }, acting(factory))
  const ids = packed.map(({ id }) => id)
  agree(ids)
  as(administrator)
  const [{ id: deliveryBatchId }] = (await api.deliveryBatchList({ ...everything, flowId: ids[0] })).data
  const rows = (await api.mobileDeliveryList({ ...everything, deliveryBatchId })).data
  // Each line is one good piece short of what was declared: 10 - 1 = 9. The groups keep the order
  // of the rows, so each stays with its own delivery.
  const groups = rows.map(({ detail }) =>
    detail.map((line) => ({
      ...line,
      qualifiedQuantity: line.deliveryQualified - 1,
      inferiorQuantity: 0,
      reworkQuantity: 0,
    })),
  )
  const receivePack = () => api.addByBatch({ jsonStr: JSON.stringify(groups), deliveryBatchId })
  await holdAs(rows[0].detail[0], 9)
  // The first round meets a hold without an answer and then answers with a disagreement (1); the
  // second finds that this does not help either and then agrees (0). Only after the loop may the
  // pack be received.
  for (const confirmStatus of [1, 0] as const) {
    as(administrator)
    await expect(receivePack()).rejects.toBe('工厂复核状态为同意时,才可以收货')
    as(factory)
    await api.confirmQuantity({ flowId: rows[0].id, confirmStatus })
  }
  as(administrator)
  await receivePack()
  const stages = await Promise.all(ids.map(async (id) => (await flowAt(id)).deliveryStatus))
  // Both deliveries were received by the same request, yet only the first reaches 6; the second
  // stops at 4, for work that comes before it.
  expect(stages).toEqual([6, 4])
  await api.deliveryFlowReturn({ ids: ids[1] })
  // Going back a stage must not lose what was counted: the 9 are still there to be shown.
  expect((await flowAt(ids[1])).detail[0].signQualifiedQuantity).toBe(9)
})

// The limit is compared with what is booked already, not with the new delivery. With a limit of 15
// the first 20 pieces pass, since 0 are booked; then 20 >= 15, and even one more piece is refused.
test('a full hour takes no more deliveries', () => {
  settingOf('productionDeliveryLimit').value1 = '15'
  addDelivery(booking(pieces(20)), acting(factory))
  expect(() => addDelivery(booking(pieces(1)), acting(factory))).toThrow('该时段已约满，请选择其他时间')
})

// Another factory's order is answered as if it did not exist, so the refusal does not reveal that
// there is one; lists simply come back empty.
test('a factory books, sees and takes back only its own deliveries', async () => {
  as(factory)
  await expect(api.addDelivery(booking(pieces(5, 1, 'SC1001-1')))).rejects.toBe('数据不存在')
  await expect(api.getSku({ productionOrder: orderNamed('SC1001-1') })).rejects.toBe('数据不存在')
  const tagsOf = (batchNum: string) => api.notOutTag({ outBatchIds: orders.get(orderNamed(batchNum)).outBatchId })
  expect(await tagsOf('SC1004-1')).toHaveLength(3)
  expect(await tagsOf('SC1001-1')).toEqual([])
  await api.addDelivery(booking(pieces(5)))
  const [own] = (await api.mobileDeliveryRecordList({ ...everything, deliveryStatus: 0 })).data

  as(administrator)
  expect((await api.mobileDeliveryRecordList(everything)).data).toEqual([])
  // A right to see deliveries elsewhere is not enough to take one back here: even the
  // administrator is told that it does not exist, and the factory's own request then succeeds.
  await expect(api.factoryReturn({ flowId: own.deliveryFlowId })).rejects.toBe('数据不存在')

  as(factory)
  await api.factoryReturn({ flowId: own.deliveryFlowId })
  const [returned] = (await api.mobileDeliveryRecordList({ ...everything, deliveryNum: own.deliveryNum })).data
  expect(returned.deliveryStatus).toBe(1)
})

// Several numbers may be given with commas, and each has to match as a whole: `CG100` adds
// nothing, though `CG1004` begins with it. A number without a result gives an empty list, not a
// refusal.
test.each([
  ['CG1004', [['CG1004', 9, 10, 11]]],
  ['CG1004,CG100', [['CG1004', 9, 10, 11]]],
  ['CG1008', []],
])('a delivery’s purchase is found with its SKUs: %s', async (orderId, found) => {
  as(inspector)
  const purchases = await findByOrderId({ ...everything, orderId })
  expect(purchases.map((order) => [order.orderId, ...order.skuList.map(({ skuId }) => skuId)])).toEqual(found)
})
