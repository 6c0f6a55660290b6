// What somebody has done in the tail, for those who settle his wages.
import { tailRegisterStat, tailRegisterSum } from '@/api/approvals/applicationApi'
import { applicationType } from '@/domain/approvals/application'
import { sumBy } from '@/domain/arithmetic'
import { byPiece, type TailFilter, type TailWork, type WageSettlement } from '@/domain/finance/wages'
import { applications, isRunning } from '../../approvals/applications'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { workDone } from './workStatistics'

/** The last stage of an order, and what is finished at home on delivered pieces. */
const tail = [2, 10]

/** Running and paid settlements of somebody's piece-work, line by line. */
const settledTo = (userId: number) =>
  applications
    .all((each) => each.type === applicationType.wages && each.fields.employUserId === userId && isRunning(each))
    .filter(({ fields }) => fields.salaryCalculateType === byPiece)
    .flatMap(({ fields, createTime }) =>
      (fields as WageSettlement).settlementList.map((line) => ({ ...line, settledTime: createTime })),
    )

/** With the last day. */
const until = (day: string) => day && `${day.slice(0, 10)} 99`

/** Of one worker: the pieces of others are theirs. */
function tailWork({ userIds, startTime, endTime, orderId = '' }: Sent<TailFilter>, caller: Caller): TailWork[] {
  if (!userIds) return []
  const { id } = colleagueOf(userIds, caller)
  const settled = settledTo(id)
  return workDone(
    (work) =>
      work.userId === id &&
      tail.includes(work.type) &&
      isWithin(work.createTime, startTime, until(endTime)) &&
      work.orderId.includes(orderId),
  ).map(({ deliveryNum, orderId, code, stepName, totalQuantity, createTime, bookedTime }) => ({
    deliveryNum,
    orderId,
    code,
    stepName,
    totalQuantity,
    isSettled: settled.some(
      (line) =>
        bookedTime <= line.settledTime &&
        isWithin(createTime, line.settlementStartTime, until(line.settlementEndTime)) &&
        orderId.includes(line.applyOrderId),
    ),
  }))
}

answer(tailRegisterStat, (sent, caller) => pageOf(tailWork(sent, caller), sent), 'salaryApply')
answer(
  tailRegisterSum,
  (sent, caller) => {
    const work = tailWork(sent, caller)
    const settled = work.filter(({ isSettled }) => isSettled)
    return { totalQuantity: sumBy(work, 'totalQuantity'), settledQuantity: sumBy(settled, 'totalQuantity') }
  },
  'salaryApply',
)
