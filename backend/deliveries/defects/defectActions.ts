// What the company does with the defects of a delivery, and what the factory says to those that are its own.
import * as api from '@/api/production/productionApi'
import type { ConfirmedLine } from '@/domain/deliveries/defects/defectRecord'
import type { FactoryAnswer } from '@/domain/deliveries/defects/factoryDefects'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, answerPartners } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { orderOf } from '../deliveries'
import { found, goodsOf } from '../lists'
import {
  answerDefects,
  classOf,
  confirmationsOf,
  confirmDefects,
  decide,
  decisionOn,
  defectsOf,
  faultsOf,
  findDecision,
  finishRecord,
  tellDefects,
  turnDefects,
  type StoredDecision,
} from './defects'
import { defectConfirmations, faultLines, unconfirmedOf } from './faults'

answer(
  api.confirmInferior,
  ({ returnStr }, caller) => {
    const lines = (JSON.parse(returnStr) as ConfirmedLine[]).map(({ factoryInferior, selfInferior, ...sent }) => {
      // An empty count passes as 0 here, and Number('') below turns it into 0 as well. One bad
      // figure refuses the whole sheet, since nothing is stored before confirmDefects runs.
      if (![factoryInferior, selfInferior].every((each) => isWhole(each || 0))) throw new Refusal('只能输入正整数')
      const line = faultLines.get(sent.reworkInferiorId)
      return { line, factory: Number(factoryInferior), self: Number(selfInferior), reason: sent.reason }
    })
    confirmDefects(lines, caller)
  },
  'deliveryReturnSave',
)

/**
 * Takes the comma-separated ids of a request in their order. If act throws, the ids behind that
 * one are not reached.
 */
const each = (ids: string, act: (id: string) => void) => ids.split(',').forEach(act)

/** All open pieces are the factory's. */
answer(
  api.batchInferiorSave,
  ({ flowIds, reason }, caller) => {
    // The open lines stay grouped by delivery so that the next check can spot a delivery with
    // none. For "7,8" where 8 has nothing left to confirm, the request is refused and 7 stays
    // unconfirmed too. A flat list would hide that.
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
    // The class is derived from the text of the reason, so both must change together: the class
    // filter of the defect list compares the stored className.
    Object.assign(defectConfirmations.get(id), { reason, className: classOf(reason) })
  },
  'deliveryInferiorList',
)

answer(
  api.updateInferiorMemo,
  ({ flowId, inferiorMemo }) => {
    // decisionOn adds an undecided entry if the delivery has none, so a memo can come before any
    // decision.
    decisionOn(flowId).memo = inferiorMemo
  },
  'deliveryInferiorList',
)

// The examine status in the defect list is derived from examineUserId, so setting the user is what
// marks a record as examined.
answer(
  api.inferiorExamine,
  ({ flowIds }, { member }) =>
    each(flowIds, (id) => Object.assign(decisionOn(id), { examineUserId: member!.id, examineTime: now() })),
  'deliveryInferiorList',
)

// Puts both fields back to what an undecided record has: no user and an empty time.
answer(
  api.cancelInferiorExamine,
  ({ flowIds }) => each(flowIds, (id) => Object.assign(decisionOn(id), { examineUserId: undefined, examineTime: '' })),
  'deliveryInferiorList',
)

answer(
  api.updateInferiorResult,
  ({ flowIds, inferiorResult }, caller) => each(flowIds, (id) => decide(id, Number(inferiorResult), caller)),
  'deliveryInferiorList',
)

/**
 * The act must come before tellDefects, which reads the new state to work out whose turn it is. A
 * finished record, for example, no longer asks anybody to confirm its defects.
 */
const finishing = (act: (decision: StoredDecision) => void) => (sent: { ids: string }, caller: Caller) =>
  each(sent.ids, (id) => {
    act(decisionOn(id))
    tellDefects(Number(id), caller)
  })

answer(api.inferiorFinish, finishing(finishRecord), 'deliveryInferiorList')
// Without finishedWith a record doesn't count as finished, so its defects can be confirmed and
// turned again.
answer(
  api.inferiorUnFinish,
  finishing((decision) => delete decision.finishedWith),
  'deliveryInferiorList',
)

/**
 * The parameter names the count to which the pieces move: quantity for good ones, reworkQuantity
 * for those that need rework. turnDefects limits how many may move.
 */
const turned =
  (to: 'quantity' | 'reworkQuantity') =>
  ({ reworkInferiorId, quantity }: { reworkInferiorId: string; quantity: string }, caller: Caller) => {
    if (!isPositiveWhole(quantity)) throw new Refusal('只能输入正整数')
    turnDefects(faultLines.get(reworkInferiorId), to, Number(quantity), caller)
  }

answer(api.inferiorTurnQualified, turned('quantity'), 'reworkInferiorTurnQualified')
answer(api.inferiorTurnRework, turned('reworkQuantity'), 'reworkInferiorTurnRework')

/** The factory answers for the defects that are its own. */
answerPartners(
  api.factoryInferiorList,
  ({ productionBatchNum = '', factoryInferiorStatus, ...sent }, caller) => {
    // Only deliveries of the caller's own factory with at least one piece confirmed as its fault
    // are listed. answerDefects applies the same two conditions, so what is listed here can also
    // be answered. The detail likewise leaves out confirmation lines with 0 factory pieces.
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
    // The status is filtered on the finished rows because a delivery without a decision gets its
    // status, 1, only there. The query sends the code as text, hence String().
    return pageOf(
      rows.filter((row) => !factoryInferiorStatus || String(row.factoryInferiorStatus) === factoryInferiorStatus),
      sent,
    )
  },
  'factoryInferiorList',
)

/**
 * Both answers take the same path and differ in the stored code alone. answerDefects refuses a
 * delivery that isn't the caller's, ends the factory's turn and, on a disagreement, tells whoever
 * last confirmed pieces as the factory's fault.
 */
const answering = (factoryAnswer: FactoryAnswer) => (sent: { flowIds: string }, caller: Caller) =>
  each(sent.flowIds, (id) => answerDefects(id, factoryAnswer, caller))

answerPartners(api.factoryInferiorAgree, answering(2), 'factoryInferiorList')
answerPartners(api.factoryInferiorCancelAgree, answering(3), 'factoryInferiorList')
