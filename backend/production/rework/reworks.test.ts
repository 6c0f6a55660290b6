/*
 * Runs rework through the same api calls that the pages use, signed in by turns as administrator,
 * worker, factory and inspector. The tests follow the three kinds of batch from order to
 * registration and check the refusals by their exact texts. They lean on the records that
 * startAfresh sets up, such as the shares of flow 2002, so a change to those can break the numbers
 * expected here. Where an api answer doesn't show an effect, the stored records are read directly.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/production/productionApi'
import type { ReturnedSku, ReturnLine } from '@/domain/deliveries/defects/returnNote'
import { as } from '../../../tests/member'
import '../../all'
import { openTurns, stations } from '../../approvals/next'
import { linesOnNote, returnNotes } from '../../deliveries/defects/returns'
import { inspectionOf } from '../../deliveries/deliveries'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { tickets } from '../cutting/tickets'
import { sharesOfFlow } from '../pieceWork/deliveredWork'
import { handoverOf } from '../pieceWork/handovers'
import { doneAt } from '../pieceWork/registers'
import { reworkBatches } from './reworkBatches'

const { administrator, worker, factory, inspector } = memberIds
const everything = { currentPage: 1, pageSize: 50 }
/**
 * Blank filters, spread into the list calls so that each test names only the ones it cares about.
 */
const any = { orderId: '', categoryNum: '', productionBatchNum: '', num: '', status: '' } as const

// The tests write to shared records; without this, one test's batches and registers would show up
// in the next.
beforeEach(startAfresh)

/**
 * Takes the first batch of a kind and relies on the starting records having one.
 */
const batchOf = (kind: string) => reworkBatches.find((batch) => batch.kind === kind)!

test('a shirt that the company mends itself is good again, and back among the rework when that is taken back', async () => {
  const { id, foundBy } = batchOf('internal')
  // The share that found the faulty shirt. Its counts must move whenever the rework is registered
  // or corrected.
  const found = sharesOfFlow(3, 2002).find((share) => share.id === foundBy)!
  expect(doneAt(found)).toMatchObject({ quantity: 18, reworkQuantity: 1 })

  as(inspector)
  const [own] = (await api.selfReworkList({ batchNum: '', categoryNum: '', orderId: '', ...everything })).data
  expect(own).toMatchObject({ batchId: id, quantity: 1, registeredQuantity: 0 })
  const done = { ...own, quantity: 1 }
  // Registering the one piece moves it from reworkQuantity to quantity: 18 and 1 become 19 and 0.
  await api.registerReworkBatchAdd(done)
  expect(doneAt(found)).toMatchObject({ quantity: 19, reworkQuantity: 0 })
  // The batch has 1 piece and 1 is registered, so 0 are left and the same entry is refused.
  await expect(api.registerReworkBatchAdd(done)).rejects.toBe('输入数量不大于总数-已登记数0')

  as(administrator)
  const [row] = (await api.reworkBatchQualityList({ ...any, qualityType: 0, ...everything })).data
  expect(row).toMatchObject({ batchId: id, registerQuantity: 1, qualityType: 0 })
  const { batchId, feiStepId, registerId } = row
  // Correcting the total from 1 to 0 books -1, which puts the shirt back among the rework.
  await api.qualityUpdateReworkRegister({ batchId, feiStepId, registerId, quantity: 0 })
  expect(doneAt(found)).toMatchObject({ quantity: 18, reworkQuantity: 1 })
})

test('returned goods are done again by the factory, which alone sees the order', async () => {
  as(administrator)
  // Even the administrator gets an empty list rather than a refusal, because return batches are
  // filtered by the factory of the order.
  expect((await api.reworkBatchReturnList({ ...any, ...everything })).data).toEqual([])
  as(factory)
  const [row] = (await api.reworkBatchReturnList({ ...any, reworkStatus: 0, ...everything })).data
  const share = {
    productionOrder: row.batchId,
    productionStepId: row.batchId,
    feiId: 0,
    registerUser: factory,
    type: 13,
  }
  await api.reworkDistributeStep({ feiSteps: JSON.stringify([[share]]) })
  // A share is enough to block deletion, though nothing has been registered on it yet.
  await expect(api.returnReworkBatchDelete({ id: row.batchId })).rejects.toBe('已分配的数据，不可删除')
  const [entry] = await api.returnDisDetail({ batchIds: String(row.batchId) })
  expect(entry.user).toMatchObject([{ registerUser: factory, quantity: 0 }])
})

test('each step of returned goods is ordered once, and the goods are not called back then', async () => {
  // Needs a note of which no line has been signed for.
  const note = returnNotes.find(({ id }) => linesOnNote(id).every(({ signed }) => !signed))!
  as(administrator)
  // The same call answers with SKUs at first and with single lines when asked again with the
  // returnFlowId of a SKU, hence the two casts.
  const [{ returnFlowId }] = (await api.mobileReturnDetail({ returnFlowId: note.id })) as ReturnedSku[]
  const [line] = (await api.mobileReturnDetail({ returnFlowId })) as ReturnLine[]
  as(factory)
  const step = { skuId: line.skuId, stepName: '上领', price: 0.5 }
  // A function, because the identical order is sent twice: the first makes the batch, the second
  // meets it and is refused.
  const order = () => api.reworkBatchReturnAdd({ flowIds: String(note.id), sku: JSON.stringify([step]) })
  await order()
  await expect(order()).rejects.toBe(`${line.code}的上领已有返工单`)
  as(administrator)
  await expect(api.cancelReturn(line)).rejects.toBe('工厂已新增返工单，不能撤回')
})

test('what the company mends itself is not corrected away, nor mended once it goes back to its factory', async () => {
  const batch = batchOf('internal')
  const { flowId, refId: skuId, stepId } = sharesOfFlow(3, 2002).find(({ id }) => id === batch.foundBy)!
  as(administrator)
  const found = { qualityFlowFlowId: inspectionOf(flowId)!.id, skuId, productionStepId: stepId, quantity: 1 }
  await expect(api.subtractRework(found)).rejects.toBe('返工已确认或已分配，不能修改')
  // Finished with nothing mended, so the piece is free to go back to the factory.
  await api.qualityReworkBatchFinish({ ids: batch.id })
  const skuStr = JSON.stringify([{ factoryId: 2, skuId }])
  await api.deliveryReturnSave({ ids: '', returnStr: '', skuStr, version: 2 })
  // The piece is now on its way back: none is left to return, yet the batch would still need 1, so
  // it can't be reopened.
  await expect(api.qualityReworkBatchCancelFinish({ ids: batch.id })).rejects.toBe('返工已确认退回工厂，不能取消完成')
})

test('a bundle goes back to a step of the workshop, whose worker finds it', async () => {
  as(worker)
  const [own] = (await api.selfReworkList({ batchNum: '', categoryNum: '', orderId: '', ...everything })).data
  expect(own).toMatchObject({ batchId: batchOf('workshop').id, stepName: '合肩缝', quantity: 3, feiNumber: 5 })
  // Asks anew on each call, so that the state before and after registering can be compared.
  const waiting = () => openTurns(stations.reworkGiven, own.feiStepId).map(({ toUserId }) => toUserId)
  expect(waiting()).toEqual([worker])
  // 1 of the 3 pieces is enough to end the notice; the batch needn't be complete.
  await api.registerReworkBatchAdd({ ...own, quantity: 1 })
  expect(waiting()).toEqual([])
})

test('cutting keeps a bundle of which steps are to be done again', async () => {
  as(administrator)
  // Looks for a bundle that has a number and hasn't been handed over.
  const { id: feiId, orderId } = tickets.find(({ id, num }) => !!num && !handoverOf(id))!
  const step = { stepName: '合肩缝', quantity: 2, price: 0.3, memo: '', registerUser: worker }
  await api.reworkBatchAdd({ productionOrderId: orderId, feiId, step: JSON.stringify([step]) })
  // The rework just ordered refers to the bundle, which is why the order's tickets can't be
  // cleared.
  await expect(api.clearFelList({ productionOrder: orderId })).rejects.toBe('菲票已有返工单，不能清除')
})
