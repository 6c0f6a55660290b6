// Samples of delivered goods, and what was wrong with them.
import * as api from '@/api/production/productionApi'
import {
  productionSpotCheckAdd,
  productionSpotCheckUpdate,
  spotCheckProblemList,
} from '@/api/production/productionOrderApi'
import { findSpotCheckUser } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import {
  spotCheckResults,
  spotCheckTypes as types,
  type SpotCheckFields,
  type SpotCheckProblem,
} from '@/domain/deliveries/inspection/spotCheck'
import type { bulkStatuses } from '@/domain/deliveries/inspection/spotCheckFollowing'
import { isPositiveWhole } from '@/domain/numberRules'
import { isSameCode, type CodeOf } from '@/domain/options'
import { messages } from '../../approvals/messages'
import type { Caller } from '../../people/sessions'
import { outBatches } from '../../production/puttingOut/outBatches'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent, toAll } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { deliveries, inspectionOf, inspections } from '../deliveries'

/**
 * The parent ids count on the entries being numbered from 1 in this order: 1 is 尺寸, 4 is 做工 and 7
 * is 面料. An entry put in between would hang the later children under the wrong parent.
 */
export const spotCheckProblems = new Records<Omit<SpotCheckProblem, 'child'>>(() => [
  { name: '尺寸', parentId: -1, sort: 1 },
  { name: '衣长偏差', parentId: 1, sort: 1 },
  { name: '胸围偏差', parentId: 1, sort: 2 },
  { name: '做工', parentId: -1, sort: 2 },
  { name: '跳线', parentId: 4, sort: 1 },
  { name: '线头未清', parentId: 4, sort: 2 },
  { name: '面料', parentId: -1, sort: 3 },
  { name: '色差', parentId: 7, sort: 1 },
])

/**
 * Builds the tree from the flat records by calling itself for each problem. Siblings are ordered
 * by sort, and a problem with nothing below it gets an empty child list.
 */
const problemsBelow = (parentId: number): SpotCheckProblem[] =>
  spotCheckProblems
    .all((each) => each.parentId === parentId)
    .sort((one, other) => one.sort - other.sort)
    .map((problem) => ({ ...problem, child: problemsBelow(problem.id) }))

answer(spotCheckProblemList, () => problemsBelow(-1), toAll)

/** A problem and all that lie below it. */
export const branchOf = (id: number): number[] => [
  id,
  ...spotCheckProblems.all(({ parentId }) => parentId === id).flatMap((each) => branchOf(each.id)),
]

/**
 * The part of a check that the reporter fills in. foundIn returns all of it, which lets an update
 * replace the former findings completely.
 */
interface Found {
  quantity: number
  resultType: CodeOf<typeof spotCheckResults>
  problemQuantity: number
  /** The problems, by their ids. */
  problems: number[]
  /** Their names as they were then. */
  problemNames: string
  img: string
  problemDetail: string
}

export interface SpotCheck extends Found {
  id: number
  type: number
  /**
   * Absent when the check was reported without a delivery or an inspection; readers must allow for
   * that.
   */
  flowId?: number
  purchaseOrderId: number
  skuId: number
  userId: number
  createTime: string
  /**
   * Absent until updateFine sets it; the list then shows an empty text and not 0.
   */
  fine?: number
  /** Codes of `handlings`, joined by ",". */
  dealResult?: string
  /** What is done with the whole order's goods: how far it is, and common codes joined by ",". */
  bulkStatus?: CodeOf<typeof bulkStatuses>
  bulkResults?: string
}

export const spotChecks = new Records<SpotCheck>()

/** For checks that have found a problem, or one below it. */
export function namesProblem(asked?: string) {
  // The branch is worked out once for the whole search. Asking for 1 in the starting tree gives 1,
  // 2 and 3, so a check that names 2 is found. With nothing asked the branch isn't used.
  const branch = branchOf(Number(asked))
  return ({ problems }: SpotCheck) => !asked || problems.some((id) => branch.includes(id))
}

/**
 * Adding and updating both read their input here, so the same rules hold for both. It writes
 * nothing itself and throws before the callers have changed anything.
 */
function foundIn(sent: Sent<SpotCheckFields>): Found {
  const { quantity, resultType, problemQuantity, resultIds, img, problemDetail } = sent
  if (!isPositiveWhole(quantity)) throw new Refusal('抽检件数请输入正整数')
  const told = { quantity: Number(quantity), img: img ?? '', problemDetail: problemDetail ?? '' }
  // Without problems the problem fields are emptied whatever was sent, and the picture is dropped
  // too. The sample size and the detail text are kept.
  if (isSameCode(resultType, spotCheckResults.noProblems))
    return {
      ...told,
      resultType: spotCheckResults.noProblems,
      problemQuantity: 0,
      problems: [],
      problemNames: '',
      img: '',
    }
  if (!isPositiveWhole(problemQuantity)) throw new Refusal('问题数量请输入正整数')
  // Each id is looked up among the problems, and at least one is required once the result says
  // that there are problems.
  const problems = resultIds ? resultIds.split(',').map((id) => spotCheckProblems.get(id).id) : []
  if (!problems.length) throw new Refusal('选择有问题的时候，至少选一个问题')
  // The names come from the text sent and not from the tree, so renaming or deleting a problem
  // later doesn't change old checks.
  const problemNames = sent.resultDetail ?? ''
  return {
    ...told,
    resultType: spotCheckResults.problems,
    problemQuantity: Number(problemQuantity),
    problems,
    problemNames,
  }
}

/**
 * The permission to report depends on the type of check. The keys are the type codes as text,
 * which is how the type arrives in the request.
 */
const rights: Record<string, PermissionCode[]> = {
  [types.receipt]: ['deliverySpotCheck'],
  [types.inspection]: ['qualitySpotCheck'],
  [types.patrol]: ['patrolCheck', 'stockProductEntryList'],
  [types.batch]: ['productionBatchSpotCheckAdd'],
}

/** Whoever tells of checks sees what was told. */
export const toReporters = Object.values(rights).flat()

function tell(
  { isSend, notifyUser, orderId, skuId, resultDetail }: Partial<Sent<SpotCheckFields>>,
  { member }: Caller,
) {
  // A message goes out only if sending was asked for and somebody is named to receive it.
  if (isSend !== '1' || !notifyUser) return
  // Without a result text the message says that no problem was found, and without a SKU its code
  // is left blank.
  const content = `抽检 ${orderId} ${skuId ? skus.get(skuId).code : ''}：${resultDetail || '没问题'}`
  messages.add({ fromUserId: member?.id, notifyUsers: notifyUser, content, img: '' })
}

/**
 * Stores the check, marks what was looked at and tells those named. It needs a caller who is a
 * member, since the member's id is kept as the checker.
 */
export function addSpotCheck(sent: Sent<SpotCheckFields>, caller: Caller) {
  const inspection = sent.qualityFlowId ? inspections.get(sent.qualityFlowId) : undefined
  // The inspection's own delivery comes first, and the delivery sent is used only without an
  // inspection. An empty, zero or unreadable id becomes undefined.
  const flowId = inspection?.flowId ?? (Number(sent.deliveryFlowId) || undefined)
  // Building the check does all the reading and refusing, so it has to stay ahead of the mark and
  // the message.
  const check = {
    ...foundIn(sent),
    type: Number(sent.type),
    flowId,
    purchaseOrderId: purchaseOrders.get(sent.purchaseOrderId!).id,
    skuId: skus.get(sent.skuId!).id,
    userId: caller.member!.id,
    createTime: now(),
  }
  // The delivery, or its inspection, bears a mark that it was looked at.
  const seen = check.type === types.receipt ? flowId && deliveries.get(flowId) : inspection
  // Checks of the receipt type mark the delivery, the others mark the inspection. If there is
  // neither, only the check is stored.
  if (seen) seen.spotChecked = true
  tell(sent, caller)
  return spotChecks.add(check)
}

answer(
  productionSpotCheckAdd,
  (sent, caller) => {
    // The right can't be named when the answer is registered, because it follows from the type
    // sent. An unknown type is refused before any right is demanded.
    const asked = rights[sent.type ?? '']
    if (!asked) throw new Refusal('数据不存在')
    demand(caller, ...asked)
    addSpotCheck(sent, caller)
  },
  byRecord,
)

answer(
  productionSpotCheckUpdate,
  (sent, caller) => {
    // Only the findings are replaced. The type, the delivery, the checker, the time, the fine and
    // the handling stay as they were.
    Object.assign(spotChecks.get(sent.id!), foundIn(sent))
    tell(sent, caller)
  },
  'productionSpotCheckUpdate',
)

/** The mark goes, the report stays. */
answer(
  api.receoviCancelSpotCheck,
  ({ flowIds }) => {
    deliveries.get(flowIds).spotChecked = false
  },
  'deliveryCancelSpotCheck',
)

answer(
  api.cancelBatchSpotCheck,
  ({ ids }) => {
    // Here ids is the id of the delivery, and its inspection is looked up from it, unlike
    // cancelSpotCheck, which takes the inspection's id.
    const inspection = inspectionOf(Number(ids))
    if (!inspection) throw new Refusal('数据不存在')
    inspection.spotChecked = false
  },
  'cancelBatchSpotCheck',
)

answer(
  findSpotCheckUser,
  ({ outBatchId }) => {
    // Gives the member who made the batch and its merchandiser, so that they can be picked by
    // their ids.
    const { createUserId, merchandiserId } = outBatches.get(outBatchId)
    return { createUser: createUserId, selfMerchandiser: merchandiserId }
  },
  ['deliveryQualityWorkbench', 'deliveryReceiveWorkbench', 'spotCheckList'],
)
