// What somebody has done in the tail, for those who settle his wages.
import { tailRegisterStat, tailRegisterSum } from '@/api/applicationApi'
import { sumBy } from '@/domain/arithmetic'
import type { TailFilter, TailWork } from '@/domain/finance/wages'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { workDone } from './workStatistics'

/** The last stage of an order, and what is finished at home on delivered pieces. */
const tail = [2, 10]

/** Of one worker: the pieces of others are theirs. */
function tailWork({ userIds, startTime, endTime, orderId = '' }: Sent<TailFilter>, caller: Caller): TailWork[] {
  if (!userIds) return []
  const { id } = colleagueOf(userIds, caller)
  const last = endTime && `${endTime.slice(0, 10)} 99`
  return workDone(
    (work) =>
      work.userId === id &&
      tail.includes(work.type) &&
      isWithin(work.createTime, startTime, last) &&
      work.orderId.includes(orderId),
  ).map(({ deliveryNum, orderId, code, stepName, totalQuantity }) => ({
    deliveryNum,
    orderId,
    code,
    stepName,
    totalQuantity,
  }))
}

answer(tailRegisterStat, (sent, caller) => pageOf(tailWork(sent, caller), sent), 'salaryApply')
answer(
  tailRegisterSum,
  (sent, caller) => ({
    totalQuantity: sumBy(tailWork(sent, caller), 'totalQuantity'),
  }),
  'salaryApply',
)
