/*
 * Checks that the statistics agree with the registers they are made from. A worker registers
 * pieces on the last evening of 2026 and corrects them on 2 January 2027, so the two entries fall
 * into different years. For five spans of time, the sums he sees himself, those an administrator
 * sees of him and those by step must then equal a plain sum over his registers. The clock is faked
 * and the records are laid out afresh before the test, as the spans are fixed dates that fit only
 * this clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { carRegisterUpdate, registerFel } from '@/api/production/feiApi'
import * as api from '@/api/production/productionOrderApi'
import { sumBy } from '@/domain/arithmetic'
import { as } from '../../../tests/member'
import '../../all'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { tickets } from '../cutting/tickets'
import { feiSteps } from '../pieceWork/feiSteps'
import { registers } from '../pieceWork/registers'

const { administrator, worker } = memberIds
const at = (moment: string) => vi.setSystemTime(new Date(moment))

beforeEach(() => {
  // Only Date is faked: real timers go on running, so awaited calls that use them still come back.
  // The clock is set before startAfresh, so that whatever is dated from today counts from this
  // evening.
  vi.useFakeTimers({ toFake: ['Date'] })
  at('2026-12-31T17:00:00')
  startAfresh()
})
afterEach(() => void vi.useRealTimers())

/** A bundle of which 12 of 20 pieces are sewn. */
function halfDone() {
  const ticket = tickets.find(({ orderId, number }) => orderId === 4 && number === 2)!
  return feiSteps.find(({ refId, flowId }) => flowId === 3 && refId === ticket.id)!
}

/**
 * This counts straight from the registers, without workDone, so that it can't share its mistakes.
 * Times are compared as text, with first included and next left out; that is why a bare year such
 * as '2027' works as a bound too.
 */
const registered = (first: string, next: string) => {
  const own = feiSteps.all(({ userId }) => userId === worker).map(({ id }) => id)
  const meant = registers.all(({ feiStepId, createTime }) => {
    return own.includes(feiStepId) && createTime >= first && createTime < next
  })
  return sumBy(meant, 'quantity')
}

test('the worker, his leader and the tickets tell the same pieces, also when last year is corrected', async () => {
  as(worker)
  const feiStepId = halfDone().id
  // 8 more on top of the 12 completes the bundle of 20.
  await registerFel({ feiStepId, qualifiedQuantity: 8, inferiorQuantity: 0, reworkQuantity: 0 })
  at('2027-01-02T09:00:00')
  // The new total is sent, not the difference: 17 instead of 20 books -3 on this day and leaves
  // December as it was.
  await carRegisterUpdate({ feiStepId, qualifiedQuantity: 17 })

  // Each span ends with the first day after it. The names matter: they are put before 'Quantity'
  // to find the fields of the summaries, which have none for a week.
  const spans = {
    today: ['2027-01-02', '2027-01-03'],
    yesterday: ['2027-01-01', '2027-01-02'],
    thisMonth: ['2027-01-01', '2027-02-01'],
    lastMonth: ['2026-12-01', '2027-01-01'],
    week: ['2026-12-28', '2027-01-04'],
  }
  const paging = { currentPage: 1, pageSize: 100 }
  for (const [span, [startTime, endTime]] of Object.entries(spans)) {
    const pieces = registered(startTime, endTime)
    const query = { startTime, endTime, stepName: '', classId: '' }
    as(worker)
    const own = (await api.personalRegisterStatistics({ ...query, userId: '', ...paging })).data
    const ownSummary = { ...(await api.personalStatistics({ userId: '' })) } as Record<string, number>
    as(administrator)
    const his = { userId: worker }
    const { totalQuantity } = await api.productionRegisterStatistics({ ...query, ...his })
    const { data } = await api.productionRegisterStatisticsDetail({ ...query, ...his, ...paging })
    const steps = (await api.productionStepStatistics(his)) as unknown as Record<string, number>[]
    const told = [own.totalQuantity, totalQuantity, sumBy(data, (work) => work.totalQuantity)]
    if (span !== 'week')
      told.push(
        ownSummary[`${span}Quantity`],
        sumBy(steps, (step) => step[`${span}Quantity`]),
      )
    // Every figure is held against the same count, and the span's name tells which one failed.
    expect(told, span).toEqual(told.map(() => pieces))
  }
  expect(registered('2027', '2028')).toBe(-3)
  as(worker)
  await expect(api.productionStatistics({ userId: '' })).rejects.toBe('您没有此操作的权限')
})
