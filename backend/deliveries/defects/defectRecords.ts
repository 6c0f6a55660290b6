// The defects of each delivery, as the desk lists them.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import {
  confirmStatuses,
  notAllConfirmed,
  progressOf,
  withDefects,
  type ConfirmStatus,
  type DefectClass,
  type DefectLine,
  type DefectQuery,
  type DefectRecord,
} from '@/domain/deliveries/defects/defectRecord'
import { isSameCode } from '@/domain/options'
import { defectSources } from '@/domain/production/options'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { nameOf } from '../../people/accounts'
import { pageOf, type Paging } from '../../records'
import { carrying, isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin } from '../../time'
import { lineOf, type Delivery } from '../deliveries'
import { asFlow, found } from '../lists'
import {
  confirmationsOf,
  confirmStatus,
  defectClasses,
  defectsOf,
  faultsOf,
  findDecision,
  stockedDefects,
  undecided,
} from './defects'
import {
  confirmedOf,
  finderOf,
  stepOfFault,
  unconfirmedOf,
  type FaultLine,
  type StoredDefectConfirmation,
} from './faults'

function asRecord(delivery: Delivery): DefectRecord {
  const { id } = delivery
  // A delivery without a decision is shown with the undecided defaults. They hold no
  // examineUserId, so it is added for the destructuring, and the record shows as not examined.
  const { examineUserId, examineTime, result, memo, factoryAnswer } = findDecision(id) ?? {
    ...undecided,
    examineUserId: undefined,
  }
  const faults = faultsOf(id)
  const { stocked, shelved } = stockedDefects(id)
  const confirmations = confirmationsOf(id)
  // These are the registered pieces, while faults.inferiorTotal holds the confirmed ones. With 10
  // registered and 6 confirmed, 5 in stock are measured against 6, but 8 in stock exceed what was
  // confirmed and are measured against 10. Progress on the shelves is measured against what is in
  // stock.
  const inferiorQuantity = sumBy(defectsOf(id), 'quantity')
  // Whoever counts them in by their tags doesn't wait for a confirmation.
  const due = stocked > faults.inferiorTotal ? inferiorQuantity : faults.inferiorTotal
  return {
    ...asFlow(delivery),
    ...faults,
    inferiorQuantity,
    inferiorFinishStatus: confirmStatus(id),
    inferiorResult: result,
    inferiorExamineStatus: examineUserId ? openOrDone.done : openOrDone.open,
    inferiorExamineUser: nameOf(examineUserId),
    inferiorExamineTime: examineTime,
    inferiorMemo: memo,
    inferiorEntryStatus: progressOf(stocked, due),
    inferiorShelvesStatus: progressOf(shelved, stocked),
    factoryInferiorStatus: factoryAnswer,
    productionDeliveryReturnReasonVoList: confirmations.map(({ className, userId, ...told }) => ({
      ...told,
      name: className,
      username: nameOf(userId),
    })),
    reason: confirmations.map(({ reason }) => reason).join(','),
  }
}

/** "5" stands for every record that still waits for a confirmation. */
const fitsConfirming = (asked: string, status: ConfirmStatus) =>
  asked === notAllConfirmed ? status < confirmStatuses.all : isAmong(asked, status)

/**
 * The conditions must all hold for the same confirmation: one by the right user and another in the
 * right period don't add up to a match. The class is compared by name because confirmations store
 * the name, so asking for a parent class doesn't find its children.
 */
const confirmedBy =
  ({ confirmUser, confirmTimeStart, confirmTimeEnd, inferiorClassId }: Partial<Sent<DefectQuery>>) =>
  ({ userId, createTime, className }: StoredDefectConfirmation) =>
    (!confirmUser || userId === Number(confirmUser)) &&
    isWithin(createTime, confirmTimeStart, confirmTimeEnd) &&
    (!inferiorClassId || className === defectClasses.get(inferiorClassId).name)

/**
 * As with confirmations, a single defect line must meet all the conditions. The source isn't
 * stored on the line but worked out by sourceOf.
 */
const registeredBy =
  ({ registerUser, registerTimeStart, registerTimeEnd, sourceType }: Partial<Sent<DefectQuery>>) =>
  (line: FaultLine) =>
    (!registerUser || finderOf(line) === Number(registerUser)) &&
    isWithin(line.createTime, registerTimeStart, registerTimeEnd) &&
    (!sourceType || sourceOf(line) === Number(sourceType))

/**
 * The list, its sums and its counts share this selection, so they agree for the same query.
 * Filters on stored data run before asRecord; those on derived values, such as progress and
 * confirm status, need the finished row and run after it.
 */
function records(sent: Partial<Sent<DefectQuery>>) {
  const { incomplete, inferiorFinishStatus, inferiorExamineUser, reason = '' } = sent
  // Without this guard, some() would be false for a delivery with no confirmations, and it would
  // vanish even when nobody asked about them.
  const asksConfirming = sent.confirmUser || sent.confirmTimeStart || sent.confirmTimeEnd || sent.inferiorClassId
  // The code withDefects is answered here by looking at the defect lines, so found gets an empty
  // status instead of it. Any other status is passed on to found, and its deliveries then needn't
  // have defects.
  const isOther = sent.deliveryStatus && !isSameCode(sent.deliveryStatus, withDefects)
  return found({ ...sent, deliveryStatus: isOther ? sent.deliveryStatus : '' })
    .filter(({ id }) => isOther || defectsOf(id).some(registeredBy(sent)))
    .filter(({ id }) => !asksConfirming || confirmationsOf(id).some(confirmedBy(sent)))
    .filter(({ id }) => !inferiorExamineUser || findDecision(id)?.examineUserId === Number(inferiorExamineUser))
    .filter(({ id }) =>
      isWithin(findDecision(id)?.examineTime ?? '', sent.inferiorExamineTimeStart, sent.inferiorExamineTimeEnd),
    )
    .map(asRecord)
    .filter(
      (row) =>
        !incomplete ||
        isSameCode(incomplete, openOrDone.done) === (row.inferiorFinishStatus === confirmStatuses.closed),
    )
    .filter((row) => !inferiorFinishStatus || fitsConfirming(inferiorFinishStatus, row.inferiorFinishStatus))
    .filter(carrying(sent, 'inferiorEntryStatus', 'inferiorShelvesStatus', 'inferiorExamineStatus'))
    .filter(carrying(sent, 'inferiorResult', 'factoryInferiorStatus'))
    .filter((row) => row.reason.includes(reason))
}

answer(
  api.deliveryRework,
  (sent: Partial<Sent<DefectQuery>> & Paging) => pageOf(records(sent), sent),
  'deliveryInferiorList',
)

answer(
  api.inferiorListSum,
  (sent) => {
    // The sums run over all matching records, not over one page.
    const rows = records(sent)
    const of = (name: 'inferiorQuantity' | 'inferiorTotal' | 'factoryInferior' | 'selfInferior') =>
      sumBy(rows, (row) => row[name])
    return {
      inferiorQuantity: of('inferiorQuantity'),
      inferiorTotal: of('inferiorTotal'),
      factoryInferior: of('factoryInferior'),
      selfInferior: of('selfInferior'),
    }
  },
  'deliveryInferiorList',
)

answer(
  api.inferiorListCount,
  () => {
    // '0' is a non-empty string and therefore truthy, so the filter on incomplete does apply, and
    // finished records are left out of the counts.
    const count = (query: Partial<Sent<DefectQuery>>) => records({ incomplete: '0', ...query }).length
    // The counts can overlap: entry status 2 is in the queries of both needEntry and needShelf, so
    // one record may be in both. The total is therefore a query of its own and not their sum.
    return {
      needConfirm: count({ inferiorFinishStatus: '5' }),
      needEntry: count({ inferiorFinishStatus: '2', inferiorEntryStatus: '2,3' }),
      needShelf: count({ inferiorEntryStatus: '1,2', inferiorShelvesStatus: '2,3' }),
      total: count({}),
    }
  },
  'deliveryInferiorList',
)

/**
 * A line that belongs to no step was found at receipt. Of the steps, finishing has its own source,
 * and every other type counts as inspection.
 */
function sourceOf(line: FaultLine) {
  const type = stepOfFault(line)?.type
  if (type === undefined) return defectSources.receipt
  return type === stepTypes.finishing ? defectSources.finishing : defectSources.inspection
}

/**
 * The line must belong to a SKU that the delivery contains, since lineOf is taken to find one. A
 * finishing step is shown with the type tail, and a line without a step gets empty texts. The line
 * is done once no piece is left unconfirmed.
 */
function asLine(line: FaultLine): DefectLine {
  const { id, registerId, flowId, skuId, quantity, createTime } = line
  const step = stepOfFault(line)
  return {
    reworkInferiorId: id,
    registerId: registerId ?? '',
    deliveryId: lineOf(flowId, skuId)!.id,
    deliveryFlowId: flowId,
    skuId,
    code: skus.get(skuId).code,
    source: sourceOf(line),
    type: step ? (step.type === stepTypes.finishing ? stepTypes.tail : step.type) : '',
    stepName: step?.name ?? '',
    registerUserName: nameOf(finderOf(line)),
    inferiorQuantity: quantity,
    confirmedInferior: confirmedOf(line),
    confirmStatus: unconfirmedOf(line) ? openOrDone.open : openOrDone.done,
    createTime,
  }
}

// defectsOf leaves out lines whose quantity is 0, so they don't show up here.
answer(api.inferiorList, ({ flowId }) => defectsOf(Number(flowId)).map(asLine), [
  'deliveryReturnInferiorSave',
  'deliveryInferiorList',
])

/**
 * Builds the tree from the flat records by calling itself for each class found: a class with
 * parentId 1 ends up in the child list of the class with id 1. It stops where no class names the
 * id as its parent, so the parents must not form a circle.
 */
const classesBelow = (parentId: number): DefectClass[] =>
  defectClasses
    .inOrder((each) => each.parentId === parentId)
    .map(({ id, name }) => ({ id, name, child: classesBelow(id) }))

// Top-level classes carry parentId 0, so the tree starts there.
answer(api.productionInferiorClassList, () => classesBelow(0), 'deliveryInferiorList')
