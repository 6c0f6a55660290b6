/*
 * Drives the cutting calls of the API and checks who has a step and what he is paid. The tests
 * pick an unfinished cutting task, end it with `bedAdd` through `finish`, and look at `feiSteps`
 * and `registers` afterwards. Pay is the sum of a task's registers, and taking it back adds a
 * negative one, so mostly sums are compared and not single entries. The records are shared by all
 * tests, which is why they start afresh before each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { as } from '../../../tests/member'
import '../../all'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { orderSteps } from '../orders/orderSteps'
import { feiSteps } from '../pieceWork/feiSteps'
import { registers } from '../pieceWork/registers'
import { orderTickets } from './tickets'

const { administrator, finisher, accountant } = memberIds

beforeEach(() => {
  startAfresh()
  as(administrator)
})

// Done after each test, so that the faked date of one doesn't reach the next, even when that one
// fails.
afterEach(() => void vi.useRealTimers())

/**
 * All ids go in a single call, as `bedAdd` takes a JSON list of tasks.
 */
const finish = (...ids: number[]) => api.bedAdd({ register: JSON.stringify(ids.map((feiStepId) => ({ feiStepId }))) })

test('cutters share the pieces of a step, also with one who comes when the others are through', async () => {
  const { stepId: productionStepId } = feiSteps.find(({ type, finished }) => type === 0 && !finished)!
  const { orderId: productionOrder } = orderSteps.get(productionStepId)
  const cut = sumBy(orderTickets(productionOrder), 'quantity')
  const cutters = () => feiSteps.all(({ type, stepId }) => type === 0 && stepId === productionStepId)
  const paid = () =>
    sumBy(
      registers.all(({ feiStepId }) => cutters().some(({ id }) => id === feiStepId)),
      'quantity',
    )

  // `cut > 0` is checked too, or the sums would also agree with nothing cut and nobody paid.
  await finish(...cutters().map(({ id }) => id))
  expect([cut > 0, paid()]).toEqual([true, cut])

  // The call takes the whole list of cutters, so those who are there are sent along with the new
  // one.
  const before = cutters().map(({ id: feiStepId, userId: registerUser }) => ({ feiStepId, registerUser }))
  const lines = [...before, { feiStepId: '', registerUser: finisher }].map((line) => ({ ...line, productionStepId }))
  await api.bedDistributeStep({ productionOrder, productionStepId: '', feiSteps: JSON.stringify(lines) })
  // With 400 pieces and one cutter before, he drops from 400 to 200 when the finisher is added,
  // and the finisher gets the other 200 here; the sum stays 400.
  await finish(cutters().find(({ userId }) => userId === finisher)!.id)
  expect([cutters().length, paid()]).toEqual([before.length + 1, cut])
})

test('who has the step already does not get it twice, when the answer to the first time was lost', async () => {
  const { stepId: productionStepId } = feiSteps.find(({ type, finished }) => type === 0 && !finished)!
  const { orderId: productionOrder } = orderSteps.get(productionStepId)
  const line = { feiStepId: '', registerUser: finisher, productionStepId }
  const give = () => api.bedDistributeStep({ productionOrder, productionStepId: '', feiSteps: JSON.stringify([line]) })
  await give()
  const toAccountant = JSON.stringify([{ ...line, registerUser: accountant }])
  // The refused call must leave the finisher's task in place, since its id is read right after.
  const misgiven = api.bedDistributeStep({ productionOrder, productionStepId: '', feiSteps: toAccountant })
  await expect(misgiven).rejects.toMatch(/没有计件工作的权限/)
  const cutters = () => feiSteps.all(({ type, stepId }) => type === 0 && stepId === productionStepId)
  const [{ id }] = cutters()
  await finish(id)
  // The line is sent again without a `feiStepId`; he is known by his user id, and his task keeps
  // its id although it is finished.
  await give()
  expect(cutters()).toMatchObject([{ id, userId: finisher }])
})

test('what a cutter was paid last year stays there when his order is closed this year, or opened again', async () => {
  // Only `Date` is faked, so real timers go on for the awaited calls. The records start afresh
  // once more, now under the faked date.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-31T17:00:00') })
  startAfresh()
  as(administrator)
  const [{ id, stepId }] = feiSteps.all(({ type, finished }) => type === 0 && !finished)
  const { orderId } = orderSteps.get(stepId)
  const paidIn = (year: string) =>
    sumBy(
      registers.all(({ feiStepId, createTime }) => feiStepId === id && createTime.startsWith(year)),
      'quantity',
    )
  await finish(id)
  const paid = paidIn('2026')

  vi.setSystemTime(new Date('2027-01-02T09:00:00'))
  // Finishing a second time at the same number of pieces adds no register, as the difference is 0.
  await finish(id)
  // Closing the order with 20 pieces fewer than were cut lowers his share, so this year gets a
  // negative entry.
  const bedFinishNumber = sumBy(orderTickets(orderId), 'quantity') - 20
  await api.bedConfirm({ id: orderId, bedFinishNumber, outBatchId: '', bedCutter: '', feiSteps: '' })
  expect([paid > 0, paidIn('2026'), paidIn('2027') < 0]).toEqual([true, paid, true])
  await api.bedCancelFinish({ id: orderId })
  // Opening the order again brings his total to 0, with the whole deduction in 2027 and last
  // year's sum untouched.
  expect([paidIn('2026'), paidIn('2027')]).toEqual([paid, -paid])
})

test('a cutter who is through before the others keeps his pay while cutting goes on, until the bundles are cleared', async () => {
  const [{ id, stepId }] = feiSteps.all(({ type, finished }) => type === 0 && !finished)
  const { orderId: productionOrder } = orderSteps.get(stepId)
  const own = () => registers.all(({ feiStepId }) => feiStepId === id)
  await finish(id)
  // Only an order that is finished can be opened again; the refusal must not touch his pay.
  await expect(api.bedCancelFinish({ id: productionOrder })).rejects.toBe('该订单未完工')
  expect(own()).toHaveLength(1)
  await api.clearFelList({ productionOrder: String(productionOrder) })
  // Clearing cancels the pay by a counter-entry and leaves the task itself, unfinished.
  expect([sumBy(own(), 'quantity'), feiSteps.get(id).finished]).toEqual([0, false])
})

test('nobody finishes an order of which nothing is cut', async () => {
  const task = feiSteps.find(({ type, finished }) => type === 0 && !finished)!
  // The task is moved by hand to an order without tickets.
  task.stepId = orderSteps.find(({ type, orderId }) => type === 0 && !orderTickets(orderId).length)!.id
  await expect(finish(task.id)).rejects.toBe('还没有菲票，不能完成')
})
