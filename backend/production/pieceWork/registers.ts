// The work that was done: what is paid, and what all progress is added up from.
import { sumBy } from '@/domain/arithmetic'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { Records } from '../../records'
import { day } from '../../time'
import type { FeiStep } from './feiSteps'

/** What a register tells itself when the office has typed it in. */
export interface Entry {
  userId: number
  skuId: number
  /** The step, with its type. */
  name: string
  type: number
  price: number | ''
  receiveTime: string
  addUserId: number
  addTime: string
}

/** Work that was done on a share. A correction is one more of them, and may take pieces back. */
export interface Register extends Counts {
  id: number
  /** 0 when it was typed in without one. */
  feiStepId: number
  createTime: string
  entry?: Entry
}

export const registers = new Records<Register>(() => {
  const done = (feiStepId: number, quantity: number, daysAgo: number, inferiorQuantity = 0) => ({
    feiStepId,
    quantity,
    inferiorQuantity,
    reworkQuantity: 0,
    createTime: `${day(-daysAgo)} 15:20:00`,
  })
  return [done(1, 20, 4), done(2, 8, 2), done(2, 4, 1), done(5, 18, 1, 2), done(12, 200, 130)]
})

export const registersOf = (share: FeiStep) => registers.all(({ feiStepId }) => feiStepId === share.id)

/** What has been registered on some shares. */
export function doneAt(...shares: FeiStep[]): Counts {
  const own = shares.flatMap(registersOf)
  return {
    quantity: sumBy(own, 'quantity'),
    inferiorQuantity: sumBy(own, 'inferiorQuantity'),
    reworkQuantity: sumBy(own, 'reworkQuantity'),
  }
}

export const total = ({ quantity, inferiorQuantity, reworkQuantity }: Counts) =>
  quantity + inferiorQuantity + reworkQuantity

/** The ids of what a settlement of wages pays. Finance knows them. */
let settled = () => new Set<number>()
export const settledBy = (rule: typeof settled) => void (settled = rule)
export const settledRegisters = () => settled()

/** Finance hears whose pieces were taken back. */
let hear = (_userId: number) => {}
export const hearTakenBack = (heard: typeof hear) => void (hear = heard)
export const tellTakenBack = (userId: number) => hear(userId)

/** The ids of what has been taken back since of some registered work, and no settlement takes off yet. */
export function takenBackSince(ids: number[]) {
  const paid = settledRegisters()
  const isBefore = (own: number, { id, feiStepId }: Register) => own < id && registers.get(own).feiStepId === feiStepId
  return registers
    .all(
      (each) => each.quantity < 0 && !!each.feiStepId && !paid.has(each.id) && ids.some((own) => isBefore(own, each)),
    )
    .map(({ id }) => id)
}
