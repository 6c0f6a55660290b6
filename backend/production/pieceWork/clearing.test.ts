/*
 * Finish records are cleared through the API until a later step, the tail or a delivery depends on
 * the pieces. The tests book work straight onto shares of one order, try to clear it, and read
 * what is left with doneAt. Records and acting member are set anew before each test, as the
 * numbers build on the starting records.
 */
import { beforeEach, expect, test } from 'vitest'
import { carRegisterUpdate } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { as } from '../../../tests/member'
import '../../all'
import { booked } from '../../deliveries/deliveries'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { tickets } from '../cutting/tickets'
import { orderSteps } from '../orders/orderSteps'
import { work } from './deliveredWork'
import { feiSteps } from './feiSteps'
import { doneAt } from './registers'

const { administrator, worker } = memberIds

/** The T-shirts in white that are being made; 30 of the 40 pieces in S are with the tail, 20 of those in M. */
const [order, small] = [4, 1]

beforeEach(() => {
  startAfresh()
  as(administrator)
})

/**
 * The refId is a ticket's id for sewing and a SKU's id for the tail.
 */
const shareOf = (name: string, refId: number) => {
  const step = orderSteps.find((each) => each.orderId === order && each.name === name)!
  return feiSteps.find((each) => each.stepId === step.id && each.refId === refId)!
}
const bundle = (number: number) => tickets.find((each) => each.orderId === order && each.number === number)!.id

test('sewing is cleared while as many pieces stay registered as have left the workshop', async () => {
  const [one, other] = [3, 4].map((number) => shareOf('合肩缝', bundle(number))) // 20 pieces of both have left
  work(one, { quantity: 20 })
  work(other, { quantity: 20 })
  const clear = (share: typeof one) => api.carClearRegister({ feiStepId: share.id })
  // The share is looked up as one of the tail, so a sewing share is refused before its record is
  // touched.
  await expect(api.tailClearRegister({ feiStepId: one.id })).rejects.toBe('只能操作尾部的工序')
  await clear(one)
  // With 40 registered and 20 gone, the first clearing left just enough. This one would leave 0.
  await expect(clear(other)).rejects.toBe('货已交出车间，不能清除完工记录')
  as(worker)
  const correct = (qualifiedQuantity: number) => carRegisterUpdate({ feiStepId: other.id, qualifiedQuantity })
  // The figure is the new total: going from 20 to 1 takes back 19 and leaves fewer than the 20
  // that have gone.
  await expect(correct(1)).rejects.toBe('货已交出车间，完工数不能再减少')
  expect([one, other].map((share) => doneAt(share).quantity)).toEqual([0, 20])
})

test('work of the tail is cleared until the next step or a delivery has its pieces', async () => {
  const [trimming, ironing] = ['剪线头', '整烫'].map((name) => shareOf(name, small))
  const clear = (share: typeof trimming) => api.tailClearRegister({ feiStepId: share.id })
  await clear(trimming)
  expect(doneAt(trimming)).toEqual({ quantity: 0, inferiorQuantity: 0, reworkQuantity: 0 })

  // Clearing takes back what was registered, not what was received, so that is reset by hand.
  trimming.receiveQuantity = 0
  work(trimming, { quantity: 20, inferiorQuantity: 10 }, true)
  work(ironing, { quantity: 20 }, true)
  // Ironing has received the 20 good pieces, so none of them is still here to be cleared.
  await expect(clear(trimming)).rejects.toBe('下一道工序已接收，请先清除它的完工记录和分配')

  const line = { productionOrderId: order, skuId: small, quantity: 1, qualifiedQuantity: 1, inferiorQuantity: 0 }
  await api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
  // One booked piece is enough: clearing all 20 would leave 0 registered for it.
  await expect(clear(ironing)).rejects.toBe('货已预约交货，不能清除完工记录')
  await api.factoryReturn({ flowId: booked()[0].id })
  await clear(ironing)
  expect(doneAt(ironing).quantity).toBe(0)
})
