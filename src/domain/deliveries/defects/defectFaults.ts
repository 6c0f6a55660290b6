// Whose fault the pieces of a defect line are, as it is typed.
import { accAdd, accSub } from '../../arithmetic'
import type { Id } from '../../id'
import { isTyped, isWhole } from '../../numberRules'
import type { DefectLine } from './defectRecord'

export interface TypedFault {
  checked: boolean
  factoryInferior: Id
  selfInferior: Id
  reason: string
}

type Pieces = Pick<DefectLine, 'inferiorQuantity' | 'confirmedInferior'>

export const unconfirmedPieces = ({ inferiorQuantity, confirmedInferior }: Pieces) =>
  accSub(inferiorQuantity, confirmedInferior)

/**
 * Gives the message of the first rule broken, or undefined when the entry can stand.
 */
export function faultInConfirmation(line: Pieces, { factoryInferior, selfInferior, reason }: TypedFault) {
  // Empty counts drop out, so one filled side is enough; a typed 0 stays.
  const counts = [factoryInferior, selfInferior].filter(isTyped)
  if (!counts.length) return '请输入次品数'
  if (!counts.every(isWhole)) return isWhole.message
  if (!reason.trim()) return '请输入次品原因'
  const open = unconfirmedPieces(line)
  // Both sides share the open pieces: with 3 open, 2 and 1 pass, 2 and 2 make 4 and fail.
  if (accAdd(factoryInferior, selfInferior) > open)
    return `工厂确认次品数量+自己确认次品数量不能大于次品数-已确认次品数量(${open})`
}
