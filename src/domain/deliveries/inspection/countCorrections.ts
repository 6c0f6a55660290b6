// All that was counted of a delivery, as somebody puts it right: what he types, what speaks against it, what is sent.
import type { Id } from '../../id'
import { isTyped, isWhole } from '../../numberRules'
import { stepTypes } from '../../production/order'
import { lostWork } from './lostWork'
import type { CountCorrections, InspectedGoods, InspectedStep, InspectingWorker, WorkCorrection } from './qualityFlow'

/**
 * Picks the pending field that is compared and checked, and the shape in which `sentCounts` sends
 * it.
 */
export type CountedWork = (typeof stepTypes)['finishing' | 'inspection']

/**
 * Field names by where they are counted. Filling, comparing and checking all run over these lists,
 * and the types below come from them, so a field added here reaches all of these. `sentCounts` and
 * `workCorrection` name their fields one by one and have to be extended by hand. `states` are
 * compared but not checked as numbers.
 */
const counts = {
  delivery: ['deliveryQualifiedQuantity', 'deliveryInferiorQuantity'],
  receipt: ['qualityQualifiedQuantity', 'qualityInferiorQuantity', 'qualityReworkQuantity'],
  work: ['receiveQuantity', 'quantity', 'inferiorQuantity', 'reworkQuantity'],
  states: ['finishStatus', 'stepFinishStatus', 'lastRegisterTime'],
} as const

/** What still waits for the work. */
export const pendingCount = (type: CountedWork) => (type === stepTypes.finishing ? 'takeNum' : 'needQuantityNumber')

/**
 * The values are `Id` because a field may hold typed text as well as a number.
 */
type Typed<Names extends keyof typeof counts> = Record<(typeof counts)[Names][number], Id>

export type TypedShare = Typed<'work' | 'states'>

/**
 * It has both pending fields, whichever work is being corrected; `pendingCount` picks the one that
 * matters.
 */
export type TypedSku = Typed<'delivery' | 'receipt'> &
  Record<ReturnType<typeof pendingCount>, Id> & {
    /** By the worker's step. */
    works: Record<number, TypedShare>
  }

/**
 * Null and undefined become an empty field, while a 0 stays 0.
 */
const picked = <Name extends string>(record: Record<Name, unknown>, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name] ?? ''])) as Record<Name, Id>

/**
 * All workers of all steps in one list. `typedCounts` and `changedCounts` both use it, so each
 * share that is compared has had its fields filled.
 */
const worksOf = ({ step }: Pick<InspectedGoods, 'step'>) => step.flatMap(({ registerUser }) => registerUser)

/** The fields by SKU, filled with what the server holds. */
export const typedCounts = (skus: readonly InspectedGoods[]): Record<number, TypedSku> =>
  Object.fromEntries(
    skus.map((sku) => [
      sku.id,
      {
        ...picked(sku, [...counts.delivery, ...counts.receipt, 'takeNum', 'needQuantityNumber']),
        works: Object.fromEntries(
          worksOf(sku).map((work) => [work.id, picked(work, [...counts.work, ...counts.states])]),
        ),
      },
    ]),
  )

/** What is on its way into stock stays as it is. */
export const isEditable = ({ registerUser, isEntry }: InspectingWorker) => !!registerUser && isEntry === 0

/** A step is finished, or not, for all who work on it. */
export function setStepStatus({ works }: TypedSku, { registerUser }: InspectedStep, status: Id) {
  // Needs an entry in `works` for each editable worker, as `typedCounts` makes it. The others keep
  // their status, so no change of theirs arises here.
  for (const { id } of registerUser.filter(isEditable)) works[id].stepFinishStatus = status
}

/** An empty field counts as 0. */
const differs = <Name extends string>(
  one: { [name in Name]: unknown },
  other: { [name in Name]: unknown },
  names: readonly Name[],
) => names.some((name) => String(one[name] || 0) !== String(other[name] || 0))

/**
 * Returns only the end of a sentence; `faultInCounts` puts the SKU and the place in front.
 */
function faultIn<Name extends string>(typed: Record<Name, Id>, names: readonly Name[]) {
  // This `counts` hides the table of the same name within the function.
  const counts = names.map((name) => typed[name]).filter(isTyped)
  // Comes before the test for whole numbers, so -1.5 is reported as below 0.
  if (counts.some((count) => Number(count) < 0)) return '不能小于0'
  if (!counts.every(isWhole)) return isWhole.message
}

/**
 * Emptied counts are sent as 0, but the two statuses go as they are. `lastRegisterTime` is taken
 * out of the rest because it is sent under another name, as text.
 */
export const workCorrection = (feiStepId: Id, { lastRegisterTime, ...typed }: TypedShare): WorkCorrection => ({
  feiStepId,
  quantity: typed.quantity || 0,
  inferiorQuantity: typed.inferiorQuantity || 0,
  reworkQuantity: typed.reworkQuantity || 0,
  receiveQuantity: typed.receiveQuantity || 0,
  finishStatus: typed.finishStatus,
  stepFinishStatus: typed.stepFinishStatus,
  createTime: String(lastRegisterTime),
})

/** What differs from the counts of the server. */
export function changedCounts(type: CountedWork, skus: readonly InspectedGoods[], typed: Record<number, TypedSku>) {
  // Every SKU needs its entry in `typed`, or the comparison below throws. Works without an id are
  // dropped further down, since a correction is sent by that id.
  const rows = skus.map((sku) => ({ sku, typed: typed[sku.id] }))
  // `as const` keeps the field's literal name, which `differs` needs for its types.
  const pending = [pendingCount(type)] as const
  return {
    delivery: rows.filter((row) => differs(row.typed, row.sku, counts.delivery)),
    receipt: rows.filter((row) => differs(row.typed, row.sku, counts.receipt)),
    pending: rows.filter((row) => differs(row.typed, row.sku, pending)),
    works: rows.flatMap(({ sku, typed: { works } }) =>
      worksOf(sku)
        .map((work) => ({ sku, work, typed: works[work.id] }))
        .filter((row) => row.work.id && differs(row.typed, row.work, [...counts.work, ...counts.states])),
    ),
  }
}

type Changes = ReturnType<typeof changedCounts>

/**
 * Takes the result of `changedCounts`, so counts that nobody touched aren't checked. A delivery
 * count of -1 for SKU A7 gives "sku【A7】交货的数量不能小于0".
 */
export function faultInCounts(type: CountedWork, { delivery, receipt, pending, works }: Changes) {
  if (!delivery.length && !receipt.length && !pending.length && !works.length) return '暂无修改数据'
  const pendingName = type === stepTypes.finishing ? '待收尾' : '待质检'
  const faults = [
    ...delivery.map(({ sku, typed }) => [sku.num, '交货', faultIn(typed, counts.delivery)]),
    ...receipt.map(({ sku, typed }) => [sku.num, '收货', faultIn(typed, counts.receipt)]),
    ...pending.map(({ sku, typed }) => [sku.num, pendingName, faultIn(typed, [pendingCount(type)])]),
    ...works.map(({ sku, work, typed }) => [sku.num, work.registerUserName, faultIn(typed, counts.work)]),
  ]
  // Only the first fault is told, in the order delivery, receipt, pending, works.
  const wrong = faults.find(([, , fault]) => fault)
  if (wrong) return `sku【${wrong[0]}】${wrong[1]}的数量${wrong[2]}`
}

/** What others lose of their work by that. */
export const lostByCounts = (skus: readonly InspectedGoods[], typed: Record<number, TypedSku>) =>
  skus.flatMap(({ id, num, step }) => {
    const { works } = typed[id]
    // Puts the typed counts over those of the server, in copies, so that `skus` stays unchanged.
    const corrected = step.map(({ registerUser, ...each }) => ({
      ...each,
      registerUser: registerUser.map((work) => ({ ...work, ...picked(works[work.id], counts.work) })),
    }))
    // `Infinity` sets no limit for the first step, so only later steps can lose. If the first is
    // corrected to 15 good pieces and the second has 18 good and none faulty, the second loses 3.
    // The SKU's number goes in front because the lines of all SKUs end up in one list.
    return lostWork(corrected, Infinity).map(([what, pieces]) => [num + what, pieces] as const)
  })

/**
 * An empty list would otherwise become the text "[]".
 */
const listed = (rows: object[]) => (rows.length ? JSON.stringify(rows) : '')

/**
 * Sends the changed rows only, but each with all counts of its group, including those that stayed
 * the same. It checks nothing itself; `faultInCounts` does that on the same `changes`.
 */
export function sentCounts(type: CountedWork, flowId: Id, changes: Changes): CountCorrections {
  // Finishing is addressed by the delivery, inspection by the detail of its flow.
  const pendingOf = ({ sku, typed }: Changes['pending'][number]) => {
    // An emptied field gives 0, and so does text that is no number.
    const quantity = Number(typed[pendingCount(type)]) || 0
    return type === stepTypes.finishing
      ? { deliveryId: sku.deliveryId, needEndQuantity: quantity }
      : { productionQualityFlowDetailId: sku.productionQualityFlowDetailId, quantity }
  }
  return {
    needStr: listed(changes.pending.map(pendingOf)),
    feiStepStr: listed(changes.works.map(({ work, typed }) => workCorrection(work.id, typed))),
    flowId,
    deliveryStr: listed(
      changes.delivery.map(({ sku: { deliveryId }, typed }) => ({
        deliveryId,
        deliveryQualifiedQuantity: typed.deliveryQualifiedQuantity || 0,
        deliveryInferiorQuantity: typed.deliveryInferiorQuantity || 0,
      })),
    ),
    qualityStr: listed(
      changes.receipt.map(({ sku: { qualityId, deliveryId }, typed }) => ({
        qualityId,
        qualityQualifiedQuantity: typed.qualityQualifiedQuantity || 0,
        qualityInferiorQuantity: typed.qualityInferiorQuantity || 0,
        qualityReworkQuantity: typed.qualityReworkQuantity || 0,
        deliveryId,
      })),
    ),
  }
}
