/*
 * Changes an order's steps while work on them is under way and checks what becomes of shares,
 * to-dos and deliverable pieces. The tests read the steps, alter that list and save it whole,
 * because a step missing from it is removed unless work is registered on it. Work is mostly booked
 * straight on the shares, without the calls a worker would use. All tests use the same order and
 * SKU, so the records are reset before each one.
 */
import { beforeEach, expect, test } from 'vitest'
import { registerFinish } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import type { SentOrderStep } from '@/domain/production/orderSteps'
import { as } from '../../../tests/member'
import '../../all'
import { toDos } from '../../approvals/toDos'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { work } from '../pieceWork/deliveredWork'
import { feiSteps } from '../pieceWork/feiSteps'
import { receivable } from '../pieceWork/shares'
import { orderStepsOf } from './orderSteps'

/** The T-shirts that are being made; 30 pieces in white S are with the tail. */
const [order, small, handover] = [4, 1, 5]
const { administrator, worker, finisher } = memberIds

beforeEach(() => {
  startAfresh()
  as(administrator)
})

/**
 * Asks for all three stages, because the list is sent back as a whole: saving after a narrower
 * read would drop the unregistered steps of the other stages.
 */
const read = () => api.productionStepList({ productionOrder: order, type: '0,1,2', businessType: 2 })
const save = (steps: SentOrderStep[]) => api.saveProductionStep({ steps: JSON.stringify(steps) })
const newStep = (name: string, type: number, sort: number): SentOrderStep => ({
  id: '',
  name,
  type,
  sort,
  productionOrder: order,
  price: 0.1,
  miPrice: '',
  technical: '',
  isOpen: 0,
  isCount: 0,
  time: '',
  isRegister: 0,
})
/**
 * Looks the share up anew at each call. The exclamation mark only quiets the type check: once a
 * step is removed, this gives undefined, which the first test relies on.
 */
const shareOf = (stepId: number) => feiSteps.find((each) => each.stepId === stepId && each.refId === small)!

test('whoever has received pieces for a step hears that it is gone', async () => {
  const { id: ironing } = orderStepsOf(order, 2)[1]
  // Received but not registered: the step may still be removed, yet somebody is counting on the
  // work.
  shareOf(ironing).receiveQuantity = 10
  const steps = await read()
  expect(steps.find(({ id }) => id === ironing)).toMatchObject({ receivedBy: '欧阳建国', isRegister: 0 })
  await save(steps.filter(({ id }) => id !== ironing))
  expect(shareOf(ironing)).toBeUndefined()
  expect(toDos.all()[0]).toMatchObject({ toUserId: finisher, title: '工序【整烫】已取消' })
})

test('a tail step that is put before a finished one is done before anything leaves', async () => {
  const [trimming, ironing] = orderStepsOf(order, 2)
  // The 18 and these 10 make 28 good pieces, which ironing then splits into 25 good and 3 defects.
  work(shareOf(trimming.id), { quantity: 10 }) // 18 were good before, 2 are defects
  work(shareOf(ironing.id), { quantity: 25, inferiorQuantity: 3 })
  const [steps, sewing] = [await read(), newStep('钉扣', 2, ironing.sort)]
  // The new step takes the place of ironing, which moves back by one, so it is found at index 1
  // afterwards.
  await save([...steps.slice(0, -1), sewing, { ...steps.at(-1)!, sort: ironing.sort + 1 }])
  const { id: stepId } = orderStepsOf(order, 2)[1]
  const share = feiSteps.add({ ...shareOf(ironing.id), stepId, receiveQuantity: 0 })
  const left = async () => {
    const sku = (await api.getSku({ productionOrder: order })).find(({ skuId }) => skuId === small)!
    return [sku.tailFinishQuantity, sku.inferiorQuantity]
  }
  // Of 30 pieces 5 are defects, which leaves 25 good. The tail still lets nothing through, as the
  // smallest count of its steps decides and the new step stands at 0.
  expect(await left()).toEqual([0, 5])
  expect(receivable(share)).toBe(25)
  // Five more defects make 10, and the 20 good ones are now through each step.
  work(share, { quantity: 20, inferiorQuantity: 5 })
  expect(await left()).toEqual([20, 10])
})

test('a tail step that comes after a delivery is done on the pieces that are still here', async () => {
  const [trimming, ironing] = orderStepsOf(order, 2).map(({ id }) => shareOf(id))
  work(trimming, { quantity: 10 }) // 18 were good before, 2 are defects
  work(ironing, { quantity: 28 })
  const deliver = (qualifiedQuantity: number, inferiorQuantity = 0) => {
    const quantity = qualifiedQuantity + inferiorQuantity
    const line = { productionOrderId: order, skuId: small, quantity, qualifiedQuantity, inferiorQuantity }
    return api.addDelivery({ delivery: JSON.stringify([line]), deliveryTime: `${day(1)} 09:00:00`, deliveryType: 0 })
  }
  // Of 28 good pieces 12 leave, so 16 are still here.
  await deliver(12, 2)
  const steps = await read()
  await save([...steps, newStep('钉扣', 2, steps.length + 1)])
  const sewing = orderStepsOf(order, 2).at(-1)!
  const give = (feiId: number, distributQuantity: number) => {
    const place = { productionOrder: handover, productionStepId: sewing.id }
    const share = { ...place, feiId, registerUser: worker, type: 2, distributQuantity }
    return api.tailDistributeStep({ ...place, feiSteps: JSON.stringify([share]), feiIds: String(feiId) })
  }
  // All 30 are asked for, but the share is cut down to 18, the 30 less the 12 good ones delivered.
  // Only 16 of them can be received.
  await give(small, 30)
  expect(shareOf(sewing.id).distributQuantity).toBe(18)
  expect(receivable(shareOf(sewing.id))).toBe(16)
  // The 16 good pieces wait for the new step, so not even one can go yet.
  await expect(deliver(1)).rejects.toMatch(/交0件/)
  work(shareOf(sewing.id), { quantity: 16 })
  await deliver(16)
  await expect(deliver(1)).rejects.toMatch(/交0件/)
})

test('a step that comes too late for all pieces holds nobody up', async () => {
  const [trimming, ironing] = orderStepsOf(order, 2)
  work(shareOf(trimming.id), { quantity: 10 }, true) // 18 were good before, 2 are defects
  // Ironing finds all 28 to be defects, so no good piece is left for the step put before it.
  work(shareOf(ironing.id), { inferiorQuantity: 28 })
  const steps = await read()
  await save([...steps.slice(0, -1), newStep('钉扣', 2, ironing.sort), { ...steps.at(-1)!, sort: ironing.sort + 1 }])
  as(finisher)
  // There is no expectation here: a refusal would reject the call and so fail the test.
  await registerFinish({ feiStepId: shareOf(ironing.id).id })
})

test('without a step the tail is through with all that it has received', async () => {
  const [trimming] = orderStepsOf(order, 2)
  // The registered work has to go first, since saving would otherwise keep the trimming step
  // although it isn't sent.
  await api.tailClearRegister({ feiStepId: shareOf(trimming.id).id })
  await save((await read()).filter(({ type }) => type !== 2))
  const sku = (await api.getSku({ productionOrder: order })).find(({ skuId }) => skuId === small)
  expect(sku).toMatchObject({ tailFinishQuantity: 30 })
})
