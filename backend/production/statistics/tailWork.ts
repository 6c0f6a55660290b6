// What somebody has done in the tail, for those who settle his wages.
import { tailRegisterStat, tailRegisterSum } from '@/api/approvals/applicationApi'
import { sumBy } from '@/domain/arithmetic'
import type { TailFilter, TailWork } from '@/domain/finance/wages'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { settledRegisters } from '../pieceWork/registers'
import { workDone } from './workStatistics'

/** The last stage of an order, and what is finished at home on delivered pieces. */
const tail = [2, 10]

/** With the last day. */
const until = (day: string) => day && `${day.slice(0, 10)} 99`

/** Of one worker: the pieces of others are theirs. */
function tailWork({ userIds, startTime, endTime, orderId = '' }: Sent<TailFilter>, caller: Caller) {
  if (!userIds) return []
  const { id } = colleagueOf(userIds, caller)
  const settled = settledRegisters()
  return workDone(
    (work) =>
      work.userId === id &&
      tail.includes(work.type) &&
      isWithin(work.createTime, startTime, until(endTime)) &&
      work.orderId.includes(orderId),
  ).map((work) => ({ ...work, isSettled: settled.has(work.registerId) }))
}

answer(
  tailRegisterStat,
  (sent, caller) =>
    pageOf(tailWork(sent, caller), sent).map(
      ({ deliveryNum, orderId, code, stepName, totalQuantity, isSettled }): TailWork => {
        return { deliveryNum, orderId, code, stepName, totalQuantity, isSettled }
      },
    ),
  'salaryApply',
)
answer(
  tailRegisterSum,
  (sent, caller) => {
    const work = tailWork(sent, caller)
    const settled = work.filter(({ isSettled }) => isSettled)
    const open = work.filter(({ isSettled }) => !isSettled)
    return {
      totalQuantity: sumBy(work, 'totalQuantity'),
      settledQuantity: sumBy(settled, 'totalQuantity'),
      registerIds: open.map(({ registerId }) => registerId).join(),
    }
  },
  'salaryApply',
)
