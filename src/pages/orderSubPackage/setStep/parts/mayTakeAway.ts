import type { OrderStep } from '@/domain/production/orderSteps'
import { takenAway, type SetStep } from '@/domain/production/pieceWork/stepSetup'
import { ask, deleting } from '@/utils/messages'

/** Whoever has received pieces for a step that goes is told by the server; the user is asked first. */
export function mayTakeAway(before: readonly OrderStep[], after: readonly SetStep[]) {
  const about = takenAway(before, after).map(({ name, receivedBy }) => [name, `${receivedBy}已接收`] as const)
  return about.length
    ? ask('已有人接收这些工序的件数，删除后会通知他们。确定删除吗?', '提示', { ...deleting, about })
    : true
}
