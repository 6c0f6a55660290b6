// What somebody has done in the tail, for those who settle his wages.
import { tailRegisterStat, tailRegisterSum } from '@/api/approvals/applicationApi'
import { sumBy } from '@/domain/arithmetic'
import type { TailFilter, TailWork } from '@/domain/finance/wages'
import { stepTypes } from '@/domain/production/order'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { settledRegisters, takenBackSince } from '../pieceWork/registers'
import { workDone } from './workStatistics'

/** The last stage of an order, and what is finished, checked and packed at home on delivered pieces. */
const tail: number[] = [stepTypes.tail, stepTypes.finishing, stepTypes.inspection]

/** With the last day. */
const until = (day: string) => day && `${day.slice(0, 10)} 99`

/**
 * Of one worker: the pieces of others are theirs. What was taken back of them since goes along, whatever the day; what was
 * taken back after it was paid is taken off the first work that isn't.
 */
function tailWork({ userIds, startTime, endTime, orderId = '' }: Sent<TailFilter>, caller: Caller) {
  if (!userIds) return []
  const { id } = colleagueOf(userIds, caller)
  const settled = settledRegisters()
  const own = workDone((work) => work.userId === id && tail.includes(work.type) && work.orderId.includes(orderId)).map(
    (work) => ({ ...work, isSettled: settled.has(work.registerId) }),
  )
  type Work = (typeof own)[number]
  const isAsked = ({ createTime }: Work) => isWithin(createTime, startTime, until(endTime))
  const unpaid = own.filter(({ isSettled, totalQuantity }) => !isSettled && totalQuantity > 0)
  const takenOff = (works: Work[]) => new Set(takenBackSince(works.map(({ registerId }) => registerId)))
  const [later, all] = [takenOff(unpaid.filter(isAsked)), takenOff(unpaid)]
  const first = unpaid.at(-1)
  const isOwed = ({ registerId, isSettled, totalQuantity }: Work) =>
    !isSettled && totalQuantity < 0 && !all.has(registerId)
  return own.filter((work) => (first && isOwed(work) ? isAsked(first) : isAsked(work) || later.has(work.registerId)))
}

answer(
  tailRegisterStat,
  (sent, caller) =>
    pageOf(tailWork(sent, caller), sent).map(
      ({ deliveryNum, orderId, code, stepName, totalQuantity, isSettled, registerId }): TailWork => {
        return { deliveryNum, orderId, code, stepName, totalQuantity, isSettled, registerId }
      },
    ),
  'salaryApply',
)
answer(
  tailRegisterSum,
  (sent, caller) => {
    const work = tailWork(sent, caller)
    const settled = work.filter(({ isSettled }) => isSettled)
    return { totalQuantity: sumBy(work, 'totalQuantity'), settledQuantity: sumBy(settled, 'totalQuantity') }
  },
  'salaryApply',
)
