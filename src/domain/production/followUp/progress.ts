// How far a putting-out has come, reckoned from the sums that come with it.
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul } from '../../arithmetic'
import { isTyped } from '../../numberRules'
import { isSameCode, type Code } from '../../options'
import { dueStatuses, expireStatusFun, expireSubCutStatusFun } from '../options'
import type { FollowedBatch } from '../puttingOut/outBatch'

/** Cut pieces that are missing or too many; nothing before the first is cut. */
export const cutDifference = ({ quantity, cutNum }: Pick<FollowedBatch, 'quantity' | 'cutNum'>) =>
  cutNum
    ? {
        pieces: Math.abs(accSub(quantity, cutNum)),
        percent: keepTwoDecimal(Math.abs(Mul(100, accSub(1, accDiv(cutNum, quantity))))),
      }
    : undefined

/** Good pieces, or those in stock, with the defects. */
export const withDefects = (pieces: number, { inferiorQuantity }: Pick<FollowedBatch, 'inferiorQuantity'>) =>
  accAdd(pieces, inferiorQuantity)

const labelled = (rows: { value: number; label: string }[], status: Code) =>
  rows.find(({ value }) => isSameCode(value, status))?.label

const withDays = (label: string | undefined, days: Code) =>
  label && isTyped(days) ? `${label}${Math.abs(Number(days))}天` : ''

/** "剩余3天", "今天到期", "超过5天"; nothing for a state that has no name. */
export function dueText(status: Code, days: Code) {
  const label = labelled(expireStatusFun(), status)
  return isSameCode(status, dueStatuses.today) ? label! : withDays(label, days)
}

/** The same with the time for cutting taken off. */
export const dueTextAfterCutting = ({ expireSubCutStatus, expireSubCut }: FollowedBatch) =>
  withDays(labelled(expireSubCutStatusFun(), expireSubCutStatus), expireSubCut)

/** In steps of 60 ms; up to two days nobody speaks of it. */
const usualRework = 2_880_000
export const isReworkLate = ({ registerReturnTime }: Pick<FollowedBatch, 'registerReturnTime'>) =>
  Number(registerReturnTime) > usualRework
