// What an inspection has counted of a SKU is put right afterwards: what kinds of corrections there are, and what speaks
// against one.
import type { PermissionCode } from '@/config/functions'
import { accSub } from '../../arithmetic'
import type { Id } from '../../id'
import type { CodeOf } from '../../options'
import { sumOf } from '../../production/pieceWork/stepProgress'
import { lostAfter, lostWork } from './lostWork'
import type { InspectedGoods, InspectedStep, SkuCorrection } from './qualityFlow'

/** A SKU of an inspection (`flowId`). */
export interface CorrectedSku extends Pick<
  InspectedGoods,
  | 'num'
  | 'skuId'
  | 'deliveryId'
  | 'qualityId'
  | 'productionQualityFlowDetailId'
  | 'needQuantityNumber'
  | 'entryQuantity'
  | 'step'
> {
  flowId: Id
  /**
   * Sent only when the total is corrected.
   */
  deliveryFlowId: Id
}

/**
 * The codes by which the functions below choose their check, their loss and what they send.
 */
export const correctionKinds = {
  moreRework: 1,
  lessRework: 2,
  moreDefects: 3,
  fewerDefects: 4,
  more: 5,
  fewer: 6,
  defectsToRework: 7,
  reworkToDefects: 8,
  clear: 9,
} as const
export type CorrectionKind = CodeOf<typeof correctionKinds>

/** As the menu offers them, and how the field is called. */
export const corrections: Record<
  CorrectionKind,
  { text: string; right: PermissionCode; label?: string; placeholder?: string }
> = {
  [correctionKinds.moreRework]: {
    text: '增加返工数',
    right: 'qualityFlowAddRework',
    placeholder: '请填写增加的返工数',
  },
  [correctionKinds.lessRework]: {
    text: '减少返工数',
    right: 'qualityFlowSubtractRework',
    placeholder: '请填写减少的返工数',
  },
  [correctionKinds.moreDefects]: {
    text: '增加次品数',
    right: 'qualityFlowAddInferior',
    placeholder: '请填写增加的次品数',
  },
  [correctionKinds.fewerDefects]: {
    text: '减少次品数',
    right: 'qualityFlowSubtractInferior',
    placeholder: '请填写减少的次品数',
  },
  [correctionKinds.more]: { text: '增加总数', right: 'qualityFlowAddTotal', placeholder: '请填写增加总数' },
  [correctionKinds.fewer]: { text: '减少总数', right: 'qualityFlowSubtractTotal', placeholder: '请填写减少总数' },
  [correctionKinds.defectsToRework]: {
    text: '次品转返工',
    right: 'qualityFlowInferiorToRework',
    label: '次品转返工数量',
    placeholder: '次品转返工',
  },
  [correctionKinds.reworkToDefects]: {
    text: '返工转次品',
    right: 'qualityReworkToInferior',
    label: '返工转次品数量',
    placeholder: '返工转次品',
  },
  [correctionKinds.clear]: { text: '清除数据', right: 'qualityFlowClearAll' },
}

/** Pieces of one kind turn into another at a step that the user names. */
export const isTurn = (kind: CorrectionKind) =>
  kind === correctionKinds.defectsToRework || kind === correctionKinds.reworkToDefects

/**
 * The checks find this step and the packing step by their exact names. `lostBy` and, except for
 * turns, `correctedCount` and `sentCorrection` go by place instead: the last step and the one
 * before it.
 */
export const checkStep = '查货'
const packingStep = '包装'
const noSteps = '请设置工序'

/**
 * What the user reads for each count, and the step's field that tells how many of those pieces
 * were confirmed. Good pieces have no such field. The keys are also the counts that `isBegun`
 * looks through.
 */
const counts = {
  quantity: { name: '合格数', confirmed: undefined },
  inferiorQuantity: { name: '次品数', confirmed: 'inferiorConfirmCount' },
  reworkQuantity: { name: '返工数', confirmed: 'reworkConfirmCount' },
} as const

const stepNamed = ({ step }: CorrectedSku, name: string) => step.find((each) => each.name === name)
const goodAt = ({ registerUser }: InspectedStep) => sumOf(registerUser, 'quantity')
/**
 * One count above 0 is enough, so a step that has found only defects has begun too.
 */
const isBegun = ({ registerUser }: InspectedStep) =>
  (Object.keys(counts) as (keyof typeof counts)[]).some((count) => sumOf(registerUser, count))

/**
 * More rework or more defects come out of the good pieces of 查货, so these are the limit. `name`
 * only goes into the texts.
 */
function faultInMore(sku: CorrectedSku, quantity: number, name: string) {
  const [check, packing] = [checkStep, packingStep].map((each) => stepNamed(sku, each))
  if (!check || !packing || sku.step.length < 2) return noSteps
  const [packed, stocked] = [goodAt(packing), sku.entryQuantity]
  if (!isBegun(check)) return '查货必须要有完工记录'
  if (quantity > goodAt(check)) return `填写的增加${name}必须小于查货的合格数`
  // What is in stock can't be taken back, so only the packed rest can give way. This limit applies
  // only once something is packed and something is in stock: with 10 packed and 4 in stock, 6 is
  // the most.
  if (packed && stocked && quantity > accSub(packed, stocked))
    return `填写的增加${name}不能大于(包装的完工合格数-已入库)之差`
  if (packed === stocked) return `包装合格数已全部入库，不能增加${name}`
}

const confirmedDefects = '目前查货的次品数已经被确认不能进行此操作，如需修改请联系相关人员进行沟通。'

/**
 * Takes pieces off one faulty count of 查货. With 3 pieces for rework, 3 may go and 4 may not.
 */
function faultInFewer(sku: CorrectedSku, quantity: number, count: 'inferiorQuantity' | 'reworkQuantity') {
  const check = stepNamed(sku, checkStep)
  const { name, confirmed } = counts[count]
  if (!check || sku.step.length < 2) return noSteps
  if (!isBegun(check)) return '查货必须要有完工记录'
  if (quantity > sumOf(check.registerUser, count)) return `填写的减少${name}必须小于目前查货的${name}`
  // A single confirmed piece blocks the correction, however few pieces are to go.
  if (check[confirmed] > 0) return count === 'inferiorQuantity' ? confirmedDefects : '目前查货的返工数必须没有被确认'
}

/**
 * `count` is the one that the pieces leave, and only that one is checked. The step may be any that
 * the SKU has, not just 查货.
 */
function faultInTurn(
  sku: CorrectedSku,
  quantity: number,
  count: 'inferiorQuantity' | 'reworkQuantity',
  stepName: string,
) {
  // Asked first, so that a missing choice isn't reported as missing steps.
  if (!stepName) return '请选中工序'
  const step = stepNamed(sku, stepName)
  const { name, confirmed } = counts[count]
  const turned = count === 'inferiorQuantity' ? '次品转返工' : '返工转次品'
  if (!step) return noSteps
  if (!isBegun(step)) return `${stepName}必须要有完工记录`
  if (quantity > sumOf(step.registerUser, count)) return `填写${turned}的数量必须小于目前${stepName}的${name}`
  if (step[confirmed] > 0) return `目前${stepName}的${name}必须没有被确认`
}

/**
 * Needs only the packing step. Without `most` the total sets no limit.
 */
function faultInLessTotal(sku: CorrectedSku, quantity: number, most?: number) {
  const packing = stepNamed(sku, packingStep)
  if (!packing) return noSteps
  // Stock matters only once packing has begun. With 10 packed and none in stock, at most 10 pieces
  // may go.
  if (isBegun(packing)) {
    const [packed, stocked] = [goodAt(packing), sku.entryQuantity]
    // Stands before the subtraction, so that 10 packed and 10 in stock get their own text instead
    // of a limit of 0.
    if (packed === stocked) return '包装合格数已全部入库，不能减少总数'
    if (quantity > accSub(packed, stocked)) return '填写的减少总数不能大于(包装的完工合格数-已入库)之差'
  }
  if (most !== undefined && quantity > most) return '填写的减少总数大于总质检数'
}

/** `most`: the pieces of the SKU that there are to inspect. */
export function faultInCorrection(
  kind: CorrectionKind,
  sku: CorrectedSku,
  quantity: number,
  { stepName = '', most }: { stepName?: string; most?: number } = {},
): string | undefined {
  // Holds for every kind. `more` and `clear` have no further check and end with `undefined`, which
  // means that nothing speaks against the correction.
  if (!sku.step.length) return noSteps
  if (kind === correctionKinds.moreRework) return faultInMore(sku, quantity, '返工数')
  if (kind === correctionKinds.lessRework) return faultInFewer(sku, quantity, 'reworkQuantity')
  if (kind === correctionKinds.moreDefects) return faultInMore(sku, quantity, '次品数')
  if (kind === correctionKinds.fewerDefects) return faultInFewer(sku, quantity, 'inferiorQuantity')
  if (kind === correctionKinds.fewer) return faultInLessTotal(sku, quantity, most)
  if (kind === correctionKinds.defectsToRework) return faultInTurn(sku, quantity, 'inferiorQuantity', stepName)
  if (kind === correctionKinds.reworkToDefects) return faultInTurn(sku, quantity, 'reworkQuantity', stepName)
}

/** What the workers lose by a correction. */
export function lostBy(kind: CorrectionKind, { step, needQuantityNumber }: CorrectedSku, quantity: number) {
  // Fewer pieces reach the first step, so all steps are gone through again. With 25 to inspect and
  // 4 taken off, the first starts from 21.
  if (kind === correctionKinds.fewer) return lostWork(step, needQuantityNumber - quantity)
  // The other kinds leave the good pieces alone, so no later step loses any.
  const isFewerGood = kind === correctionKinds.moreRework || kind === correctionKinds.moreDefects
  // Only the last step can lose here. If 查货 falls from 20 good to 16, 18 packed pieces lose 2.
  // There must be two steps, which `faultInMore` asks for, so run `faultInCorrection` first.
  return isFewerGood ? lostAfter(step, step.length - 2, quantity) : []
}

/** The count that a correction changes, as it is now, and by how much. */
export function correctedCount(kind: CorrectionKind, sku: CorrectedSku, quantity: number, stepName: string, most = 0) {
  // For the total, the count as it is now is `most`, so a caller has to pass it or 0 is shown.
  if (kind === correctionKinds.more) return [most, quantity] as const
  if (kind === correctionKinds.fewer) return [most, -quantity] as const
  // With a single step there is none before the last, and the sum below then runs over an empty
  // list.
  const step = isTurn(kind) ? stepNamed(sku, stepName) : sku.step.at(-2)
  const isMore = kind === correctionKinds.moreRework || kind === correctionKinds.moreDefects
  // Turning rework into defects belongs here because its count is the one that shrinks.
  const isRework = [correctionKinds.moreRework, correctionKinds.lessRework, correctionKinds.reworkToDefects].some(
    (each) => each === kind,
  )
  const count = sumOf(step?.registerUser ?? [], isRework ? 'reworkQuantity' : 'inferiorQuantity')
  // A turn gives only the count that the pieces leave: 2 of 2 defects turned into rework give 2
  // and -2.
  return [count, isMore ? quantity : -quantity] as const
}

/**
 * Checks nothing; `faultInCorrection` has to come first. Total corrections go with the delivery's
 * flow, the others with a step.
 */
export function sentCorrection(kind: CorrectionKind, sku: CorrectedSku, quantity: Id, stepName: string): SkuCorrection {
  const { flowId: qualityFlowFlowId, skuId, deliveryFlowId, step } = sku
  const common = { qualityFlowFlowId, skuId, quantity }
  const last = step.at(-1)?.id
  if (kind === correctionKinds.more) return { ...common, deliveryFlowId }
  if (kind === correctionKinds.fewer) return { ...common, deliveryFlowId, productionStepId: last }
  // A name that no step has is sent as an empty id.
  if (isTurn(kind)) return { ...common, productionStepId: stepNamed(sku, stepName)?.id ?? '' }
  // The faulty counts are changed at the step before the last, and the last goes along as the one
  // that follows it.
  return { ...common, productionStepId: step.at(-2)?.id, nextStepId: last }
}
