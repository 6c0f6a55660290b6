// The defects of a delivery: the company says whose fault they are, the factory answers, and something becomes of them.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import {
  confirmStatuses,
  notAllConfirmed,
  progressOf,
  withDefects,
  type ConfirmedLine,
  type ConfirmStatus,
  type DefectClass,
  type DefectLine,
  type DefectQuery,
  type DefectRecord,
  type FactoryAnswer,
} from '@/domain/deliveries/defects/defectRecord'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { defectSources } from '@/domain/production/options'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { factoryOf } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, isAmong } from '../../search'
import { answer, answerPartners, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { lineOf, orderOf, type Delivery } from '../deliveries'
import { asFlow, found, goodsOf } from '../lists'
import {
  answerDefects,
  classOf,
  confirmationsOf,
  confirmDefects,
  confirmStatus,
  decide,
  decisionOn,
  defectClasses,
  defectsOf,
  faultsOf,
  findDecision,
  stockedDefects,
  turnDefects,
  undecided,
} from './defects'
import {
  confirmedOf,
  defectConfirmations,
  faultLines,
  finderOf,
  stepOfFault,
  unconfirmedOf,
  type DefectConfirmation,
  type FaultLine,
} from './faults'

function asRecord(delivery: Delivery): DefectRecord {
  const { id } = delivery
  const { examineUserId, examineTime, result, memo, factoryAnswer } = findDecision(id) ?? {
    ...undecided,
    examineUserId: undefined,
  }
  const faults = faultsOf(id)
  const { stocked, shelved } = stockedDefects(id)
  const confirmations = confirmationsOf(id)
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
    inferiorExamineUser: examineUserId ? nameOf(examineUserId) : '',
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

const confirmedBy =
  ({ confirmUser, confirmTimeStart, confirmTimeEnd, inferiorClassId }: Partial<Sent<DefectQuery>>) =>
  ({ userId, createTime, className }: DefectConfirmation) =>
    (!confirmUser || userId === Number(confirmUser)) &&
    isWithin(createTime, confirmTimeStart, confirmTimeEnd) &&
    (!inferiorClassId || className === defectClasses.get(inferiorClassId).name)

const registeredBy =
  ({ registerUser, registerTimeStart, registerTimeEnd, sourceType }: Partial<Sent<DefectQuery>>) =>
  (line: FaultLine) =>
    (!registerUser || finderOf(line) === Number(registerUser)) &&
    isWithin(line.createTime, registerTimeStart, registerTimeEnd) &&
    (!sourceType || sourceOf(line) === Number(sourceType))

function records(sent: Partial<Sent<DefectQuery>>) {
  const { incomplete, inferiorFinishStatus, inferiorExamineUser, reason = '' } = sent
  const asksConfirming = sent.confirmUser || sent.confirmTimeStart || sent.confirmTimeEnd || sent.inferiorClassId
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

answer(api.deliveryRework, (sent: Partial<Sent<DefectQuery>> & Paging) => pageOf(records(sent), sent))

answer(api.inferiorListSum, (sent) => {
  const rows = records(sent)
  const of = (name: 'inferiorQuantity' | 'inferiorTotal' | 'factoryInferior' | 'selfInferior') =>
    sumBy(rows, (row) => row[name])
  return {
    inferiorQuantity: of('inferiorQuantity'),
    inferiorTotal: of('inferiorTotal'),
    factoryInferior: of('factoryInferior'),
    selfInferior: of('selfInferior'),
  }
})

answer(api.inferiorListCount, () => {
  const count = (query: Partial<Sent<DefectQuery>>) => records({ incomplete: '0', ...query }).length
  return {
    needConfirm: count({ inferiorFinishStatus: '5' }),
    needEntry: count({ inferiorFinishStatus: '2', inferiorEntryStatus: '2,3' }),
    needShelf: count({ inferiorEntryStatus: '1,2', inferiorShelvesStatus: '2,3' }),
    total: count({}),
  }
})

function sourceOf(line: FaultLine) {
  const type = stepOfFault(line)?.type
  if (type === undefined) return defectSources.receipt
  return type === stepTypes.finishing ? defectSources.finishing : defectSources.inspection
}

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

answer(api.inferiorList, ({ flowId }) => defectsOf(Number(flowId)).map(asLine))

const classesBelow = (parentId: number): DefectClass[] =>
  defectClasses
    .inOrder((each) => each.parentId === parentId)
    .map(({ id, name }) => ({ id, name, child: classesBelow(id) }))

answer(api.productionInferiorClassList, () => classesBelow(0))

answer(
  api.confirmInferior,
  ({ returnStr }, caller) => {
    const lines = (JSON.parse(returnStr) as ConfirmedLine[]).map(({ factoryInferior, selfInferior, ...sent }) => {
      if (![factoryInferior, selfInferior].every((each) => isWhole(each || 0))) throw new Refusal('只能输入正整数')
      const line = faultLines.get(sent.reworkInferiorId)
      return { line, factory: Number(factoryInferior), self: Number(selfInferior), reason: sent.reason }
    })
    confirmDefects(lines, caller)
  },
  'deliveryReturnSave',
)

const each = (ids: string, act: (id: string) => void) => ids.split(',').forEach(act)

/** All open pieces are the factory's. */
answer(
  api.batchInferiorSave,
  ({ flowIds, reason }, caller) => {
    const open = flowIds.split(',').map((id) => defectsOf(Number(id)).filter(unconfirmedOf))
    if (open.some((lines) => !lines.length)) throw new Refusal('所选交货单中，有全部确认的数据')
    confirmDefects(
      open.flat().map((line) => ({ line, factory: unconfirmedOf(line), self: 0, reason })),
      caller,
    )
  },
  'deliveryReturnInferiorSave',
)

answer(
  api.updateReason,
  ({ id, reason }) => {
    Object.assign(defectConfirmations.get(id), { reason, className: classOf(reason) })
  },
  'deliveryInferiorList',
)

answer(
  api.updateInferiorMemo,
  ({ flowId, inferiorMemo }) => {
    decisionOn(flowId).memo = inferiorMemo
  },
  'deliveryInferiorList',
)

answer(
  api.inferiorExamine,
  ({ flowIds }, { member }) =>
    each(flowIds, (id) => Object.assign(decisionOn(id), { examineUserId: member!.id, examineTime: now() })),
  'deliveryInferiorList',
)

answer(
  api.cancelInferiorExamine,
  ({ flowIds }) => each(flowIds, (id) => Object.assign(decisionOn(id), { examineUserId: undefined, examineTime: '' })),
  'deliveryInferiorList',
)

answer(
  api.updateInferiorResult,
  ({ flowIds, inferiorResult }) => each(flowIds, (id) => decide(id, inferiorResult)),
  'deliveryInferiorList',
)

answer(
  api.inferiorFinish,
  ({ ids }) => {
    const chosen = ids.split(',').map(decisionOn)
    if (chosen.some(({ result }) => !result)) throw new Refusal('必须有确认处理结果的数据才能点完成')
    chosen.forEach((decision) => (decision.finished = true))
  },
  'deliveryInferiorList',
)

answer(api.inferiorUnFinish, ({ ids }) => each(ids, (id) => (decisionOn(id).finished = false)), 'deliveryInferiorList')

const turned =
  (to: 'quantity' | 'reworkQuantity') =>
  ({ reworkInferiorId, quantity }: { reworkInferiorId: string; quantity: string }) => {
    if (!isPositiveWhole(quantity)) throw new Refusal('只能输入正整数')
    turnDefects(faultLines.get(reworkInferiorId), to, Number(quantity))
  }

answer(api.inferiorTurnQualified, turned('quantity'), 'reworkInferiorTurnQualified')
answer(api.inferiorTurnRework, turned('reworkQuantity'), 'reworkInferiorTurnRework')

/** The factory answers for the defects that are its own. */
answerPartners(
  api.factoryInferiorList,
  ({ productionBatchNum = '', factoryInferiorStatus, ...sent }, caller) => {
    const rows = found({ ...sent, productionNum: productionBatchNum })
      .filter((delivery) => orderOf(delivery).factoryId === factoryOf(caller) && faultsOf(delivery.id).factoryInferior)
      .map((delivery) => ({
        ...goodsOf(orderOf(delivery)),
        deliveryFlowId: delivery.id,
        deliveryNum: numbered('SH', delivery.id),
        productionBatchNum: orderOf(delivery).batchNum,
        factoryInferiorStatus: findDecision(delivery.id)?.factoryAnswer ?? 1,
        detail: confirmationsOf(delivery.id).flatMap(({ lines, reason }) =>
          lines
            .filter(({ factory }) => factory)
            .map(({ lineId, factory }) => ({
              code: skus.get(faultLines.get(lineId).skuId).code,
              factoryInferior: factory,
              reason,
            })),
        ),
      }))
    return pageOf(
      rows.filter((row) => !factoryInferiorStatus || String(row.factoryInferiorStatus) === factoryInferiorStatus),
      sent,
    )
  },
  'factoryInferiorList',
)

const answering = (factoryAnswer: FactoryAnswer) => (sent: { flowIds: string }, caller: Caller) =>
  each(sent.flowIds, (id) => answerDefects(id, factoryAnswer, caller))

answerPartners(api.factoryInferiorAgree, answering(2), 'factoryInferiorList')
answerPartners(api.factoryInferiorCancelAgree, answering(3), 'factoryInferiorList')
