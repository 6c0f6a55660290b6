/*
 * Takes three kinds of rework batch through the production API: pieces mended inside the company,
 * goods a factory got back, and a workshop bundle. The tests share one set of records, put back to
 * its start before each test, and `as` decides who makes the calls that follow it. Results are
 * read both from API answers and from the records themselves.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/productionApi'
import { as } from '../../tests/member'
import '../all'
import { sharesOfFlow } from './deliveredWork'
import { reworkBatches } from './floor'
import { doneAt } from './shares'
import { startAfresh } from '../records'

const [boss, worker, factory, inspector] = [1, 2, 3, 10]
const everything = { currentPage: 1, pageSize: 50 }
const any = { orderId: '', categoryNum: '', productionBatchNum: '', num: '', status: '' }

beforeEach(startAfresh)

const batchOf = (kind: string) => reworkBatches.find((batch) => batch.kind === kind)!

test('a shirt that the company mends itself is good again, and back among the rework when that is taken back', async () => {
  const { id, foundBy } = batchOf('internal')
  const found = sharesOfFlow(3, 2002).find((share) => share.id === foundBy)!
  expect(doneAt(found)).toMatchObject({ quantity: 18, reworkQuantity: 1 })

  as(inspector)
  const [own] = (await api.selfReworkList({ batchNum: '', categoryNum: '', orderId: '', ...everything })).data
  expect(own).toMatchObject({ batchId: id, quantity: 1, registeredQuantity: 0 })
  // One piece is the whole batch, so sending the same line again finds 1 - 1 = 0 left, the number
  // that ends the refusal.
  const done = { ...own, quantity: 1 }
  await api.registerReworkBatchAdd(done)
  expect(doneAt(found)).toMatchObject({ quantity: 19, reworkQuantity: 0 })
  await expect(api.registerReworkBatchAdd(done)).rejects.toBe('输入数量不大于总数-已登记数0')

  as(boss)
  const [row] = (await api.reworkBatchQualityList({ ...any, qualityType: '0', ...everything })).data
  expect(row).toMatchObject({ batchId: id, registerQuantity: 1, qualityType: '0' })
  const { batchId, feiStepId, registerId } = row
  // The quantity is the new total, not a difference: 0 - 1 takes one piece back and turns it into
  // rework again at the finder's share.
  await api.qualityUpdateReworkRegister({ batchId, feiStepId, registerId, quantity: 0 })
  expect(doneAt(found)).toMatchObject({ quantity: 18, reworkQuantity: 1 })
})

test('returned goods are done again by the factory, which alone sees the order', async () => {
  as(boss)
  expect((await api.reworkBatchReturnList({ ...any, ...everything })).data).toEqual([])
  as(factory)
  const [row] = (await api.reworkBatchReturnList({ ...any, reworkStatus: '0', ...everything })).data
  // Only `productionOrder` and `registerUser` are read from a share, and `productionOrder` carries
  // the batch id.
  const share = {
    productionOrder: row.batchId,
    productionStepId: row.batchId,
    feiId: 0,
    registerUser: factory,
    type: 13,
  }
  await api.reworkDistributeStep({ feiSteps: JSON.stringify([[share]]) })
  // A share blocks the removal even with nothing done on it.
  await expect(api.returnReworkBatchDelete({ id: row.batchId })).rejects.toBe('已分配的数据，不可删除')
  const [entry] = await api.returnDisDetail({ batchIds: String(row.batchId) })
  expect(entry.user).toMatchObject([{ registerUser: factory, quantity: 0 }])
})

test('a bundle goes back to a step of the workshop, whose worker finds it', async () => {
  as(worker)
  const [own] = (await api.selfReworkList({ batchNum: '', categoryNum: '', orderId: '', ...everything })).data
  expect(own).toMatchObject({ batchId: batchOf('workshop').id, stepName: '合肩缝', quantity: 3, feiNumber: 5 })
})
