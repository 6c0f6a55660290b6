// What the inspection has counted of a SKU is put right, or cleared.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { SkuClearing, SkuCorrection } from '@/domain/deliveries/inspection/qualityFlow'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import { figureIn } from '../../formFields'
import { clearWork, turn } from '../../production/pieceWork/corrections'
import { sharesOfFlow } from '../../production/pieceWork/deliveredWork'
import { type FeiStep } from '../../production/pieceWork/feiSteps'
import { doneAt } from '../../production/pieceWork/registers'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { confirmedBy } from '../defects/faults'
import { inspections, lineOf } from '../deliveries'
import { goOn, recount } from './stages'
import { stockedOf, submittedOfShare } from './submitting'

/** The line of a SKU in an inspection, and its shares: all, or those at some steps. */
function skuAt({ qualityFlowFlowId, skuId }: { qualityFlowFlowId: string; skuId: string }, steps?: string) {
  // The field sent holds the inspection's id, while lines and shares belong to the delivery, so
  // the delivery's id is fetched first.
  const { flowId } = inspections.get(qualityFlowFlowId)
  const shares = sharesOfFlow(stepTypes.inspection, flowId, Number(skuId))
  // Without steps this stays undefined and all shares are kept. Steps sent as "3,5" become the
  // numbers 3 and 5, to compare with stepId.
  const asked = steps?.split(',').map(Number)
  return { line: lineOf(flowId, skuId)!, shares: shares.filter(({ stepId }) => !asked || asked.includes(stepId)) }
}

/** Pieces that the workers of a step have counted one way count another way. */
function turnAt(shares: FeiStep[], from: keyof Counts, to: keyof Counts, quantity: number) {
  // The sum over all shares is checked before the first one is turned, so a refusal never leaves
  // the work half changed.
  const most = sumBy(shares, (share) => doneAt(share)[from])
  if (quantity > most) throw new Refusal(`数量不能大于${most}`)
  let open = quantity
  for (const share of shares) {
    // Takes from each share what it has until the quantity is used up. With shares of 4 and 6 and
    // a quantity of 7, the first gives 4 and the second 3. Shares that give nothing are skipped.
    const turned = Math.min(open, doneAt(share)[from])
    if (turned) turn(share, from, to, turned)
    open -= turned
  }
}

/**
 * Makes the handler for one direction of turning. A step must be chosen, because without one skuAt
 * would return the shares of all steps and pieces would be turned across them.
 */
const turnSku = (from: keyof Counts, to: keyof Counts) => (sent: Sent<SkuCorrection>) => {
  if (!sent.productionStepId) throw new Refusal('请选中工序')
  turnAt(skuAt(sent, sent.productionStepId).shares, from, to, figureIn(sent.quantity, isWhole.message, isPositiveWhole))
}

// The six answers differ only in the two counts they name and in their permission. Turning moves
// pieces from one count to the other, so adding rework lowers the good quantity by as much.
answer(api.addRework, turnSku('quantity', 'reworkQuantity'), 'qualityFlowAddRework')
answer(api.subtractRework, turnSku('reworkQuantity', 'quantity'), 'qualityFlowSubtractRework')
answer(api.addInferior, turnSku('quantity', 'inferiorQuantity'), 'qualityFlowAddInferior')
answer(api.subtractInferior, turnSku('inferiorQuantity', 'quantity'), 'qualityFlowSubtractInferior')
answer(api.inferiorToRework, turnSku('inferiorQuantity', 'reworkQuantity'), 'qualityFlowInferiorToRework')
answer(api.reworkToInferior, turnSku('reworkQuantity', 'inferiorQuantity'), 'qualityReworkToInferior')

/**
 * The quantity is read as a positive whole number and the sign is put on afterwards: 5 sent to
 * subtractTotal reaches recount as -5.
 */
const recountSku = (sign: 1 | -1) => (sent: Sent<SkuCorrection>) =>
  recount(skuAt(sent).line, stepTypes.inspection, sign * figureIn(sent.quantity, isWhole.message, isPositiveWhole))

answer(api.addTotal, recountSku(1), 'qualityFlowAddTotal')
answer(api.subtractTotal, recountSku(-1), 'qualityFlowSubtractTotal')

/** The last step goes first: no step holds pieces that the one before it hasn't let through. */
function clear(shares: FeiStep[]) {
  // Confirmed faults and booked pieces are looked for in all shares before any work is cleared, so
  // clearing happens for all of them or for none.
  for (const { inferiorConfirmCount, reworkConfirmCount } of shares.map(confirmedBy))
    if (inferiorConfirmCount || reworkConfirmCount) throw new Refusal('次品或返工已确认，不能清除')
  if (shares.some(submittedOfShare)) throw new Refusal('已预约入库，请先撤回')
  // Reversing changes the array in place. That is harmless to others because clearSku passes a
  // list freshly made by filter.
  shares.reverse().forEach(clearWork)
}

/**
 * An empty steps field is turned into undefined, which skuAt takes as all steps. Stock is checked
 * for the whole SKU, even when only one step or one worker is to be cleared.
 */
const clearSku = (isMeant: (sent: Sent<SkuClearing>, share: FeiStep) => boolean) => (sent: Sent<SkuClearing>) => {
  const { line, shares } = skuAt(sent, sent.steps || undefined)
  if (stockedOf(line.flowId, line.skuId)) throw new Refusal('当前SKU已经有入库数，不能进行此操作！')
  clear(shares.filter((share) => isMeant(sent, share)))
  // Comes last, so that the delivery goes on from the counts as they are after the clearing.
  goOn(line.flowId, stepTypes.inspection)
}

const everybody = () => true

answer(api.clearAll, clearSku(everybody), 'qualityFlowClearAll')
answer(api.clearStepFs, clearSku(everybody), 'qualityFlowClearAll')
// The ids of the workers arrive as one text joined by commas, so the number in the share is made
// text before it is compared.
answer(
  api.clearUserFs,
  clearSku(({ userIds }, { userId }) => userIds.split(',').includes(String(userId))),
  'qualityFlowClearAll',
)
