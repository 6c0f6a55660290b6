// Rework as it is followed: how far it has come, and what is corrected on it.
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import { sumBy } from '@/domain/arithmetic'
import { workStatuses } from '@/domain/deliveries/inspection/finishing'
import { stepTypes } from '@/domain/production/order'
import type { ReworkBatch, ReworkCount, ReworkFilter } from '@/domain/production/rework'
import { openOrDone } from '@/domain/states'
import { foundBy, returnable } from '../../deliveries/defects/faults'
import { factoryOf } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, containing } from '../../search'
import { answer, answerPartners, byRecord, demand, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { tickets } from '../cutting/tickets'
import { orders } from '../orders/orders'
import { clearWork } from '../pieceWork/corrections'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { doneAt, registersOf } from '../pieceWork/registers'
import { removeShares } from '../pieceWork/shares'
import { reworkBatches, type StoredReworkBatch } from './reworkBatches'
import { endReworkTurns, rework, reworked, sharesOf } from './reworks'

/** A code of `reworkStates`. */
function progressOf(batch: StoredReworkBatch) {
  // 0 means that nobody has been given the batch yet. With shares and a quantity of 10, nothing
  // done is untouched, 4 is under way and 10 is finished.
  if (!sharesOf(batch).length) return 0
  const done = reworked(batch)
  if (!done) return workStatuses.untouched
  return done < batch.quantity ? workStatuses.underWay : workStatuses.finished
}

/**
 * The id of the first register among the shares, or an empty text when their total is zero, even
 * if registers exist that cancel each other out.
 */
export const lastRegister = (shares: FeiStep[]) =>
  doneAt(...shares).quantity ? (shares.flatMap(registersOf)[0]?.id ?? ('' as const)) : ('' as const)

export function goodsOf({ orderId, skuId }: StoredReworkBatch) {
  const { batchNum, purchaseOrderId, categoryId } = orders.get(orderId)
  const { code, color, size } = skus.get(skuId)
  return {
    orderId: purchaseOrders.get(purchaseOrderId).orderId,
    productionBatchNum: batchNum,
    categoryNum: styles.get(categoryId).categoryNum,
    code,
    color,
    size,
  }
}

/**
 * The row's registerQuantity adds up all shares of the batch, but feiStepId names only the first
 * share. The bundle, delivery and return numbers stay empty unless the batch came about that way.
 */
function asListed(batch: StoredReworkBatch): ReworkBatch {
  const { id, feiId, foundBy: finderId, returnFlowId, stepName, quantity, price, memo, qualityType, finished } = batch
  const shares = sharesOf(batch)
  return {
    ...goodsOf(batch),
    batchId: id,
    num: numbered('FG', id),
    stepName,
    quantity,
    price,
    memo,
    qualityType,
    number: feiId ? tickets.get(feiId).number : '',
    deliveryNum: finderId ? numbered('SH', feiSteps.get(finderId).flowId) : '',
    returnFlowNum: returnFlowId ? numbered('TH', returnFlowId) : '',
    registerQuantity: reworked(batch),
    registerId: lastRegister(shares),
    feiStepId: shares[0]?.id ?? '',
    status: finished ? openOrDone.done : openOrDone.open,
    reworkStatus: progressOf(batch),
    createUserName: nameOf(batch.createUserId),
    createTime: batch.createTime,
  }
}

/**
 * Serves the three lists, which differ in kind and in who may see a batch; without a sees function
 * each batch of the kind is shown.
 */
function listed(
  kind: StoredReworkBatch['kind'],
  sent: Partial<Sent<ReworkFilter>> & Paging,
  sees = (_: StoredReworkBatch) => true,
) {
  // The worker is looked for on the stored batch, since the listed row doesn't carry the ids of
  // those who have shares.
  const isWorker = (batch: StoredReworkBatch) =>
    !sent.registerUser || sharesOf(batch).some(({ userId }) => userId === Number(sent.registerUser))
  const found = reworkBatches
    .all((batch) => batch.kind === kind && sees(batch) && isWorker(batch))
    .map(asListed)
    .filter(carrying(sent, 'status', 'reworkStatus', 'qualityType'))
    .filter(containing(sent, 'orderId', 'categoryNum', 'productionBatchNum', 'num', 'deliveryNum', 'returnFlowNum'))
  return pageOf(found, sent)
}

/**
 * Takes the caller first, so that the result can be handed on as a test for single batches.
 */
export const isMadeBy = (caller: Caller) => (batch: StoredReworkBatch) =>
  orders.get(batch.orderId).factoryId === factoryOf(caller)

answer(api.reworkBatchCarList, (sent) => listed('workshop', sent), 'reworkBatchCarList')
answer(api.reworkBatchQualityList, (sent) => listed('internal', sent), 'reworkBatchQualityList')
answerPartners(
  api.reworkBatchReturnList,
  (sent, caller) => listed('return', sent, isMadeBy(caller)),
  'reworkBatchReturnList',
)

type Act = 'finish' | 'reopen' | 'remove' | 'correct'

/**
 * The right depends on the kind of the batch as well as on the act, so it can be chosen only once
 * the record has been read. That is why the answers below are registered with byRecord and leave
 * the check to batchFor.
 */
const rights: Record<StoredReworkBatch['kind'], Record<Act, PermissionCode>> = {
  workshop: {
    finish: 'carReworkBatchFinish',
    reopen: 'carReworkCancelFinish',
    remove: 'carReworkDelete',
    correct: 'carUpdateReworkRegister',
  },
  internal: {
    finish: 'qualityReworkBatchFinish',
    reopen: 'qualityReworkCancelFinish',
    remove: 'qualityReworkBatchDelete',
    correct: 'qualityUpdateReworkRegister',
  },
  return: {
    finish: 'returnReworkBatchFinish',
    reopen: 'reworkBatchCancelFinish',
    remove: 'returnReworkBatchDelete',
    correct: 'ReturnUpdateReworkRegister',
  },
}

/** A batch that the caller may act on. A factory keeps its own return orders. */
function batchFor(id: string | number, act: Act, caller: Caller) {
  const batch = reworkBatches.get(id)
  // Return batches are open only to the factory that makes the order, the other kinds only to
  // callers of factory 1. A foreign batch is reported as not existing, before rights are looked
  // at.
  if (batch.kind === 'return' ? !isMadeBy(caller)(batch) : factoryOf(caller) !== 1) throw new Refusal('数据不存在')
  demand(caller, rights[batch.kind][act])
  return batch
}

/** Once an order is finished, what was not done of it can go back to the factory. */
function isGone(batch: StoredReworkBatch) {
  // Only a finished batch that came from an inspection or finishing share can be gone.
  if (!batch.finished || !batch.foundBy) return false
  // The pieces not yet mended must still be returnable. For a batch of 5 with 2 mended, 3 are
  // needed: if left is 2, some have gone back and the batch can't be reopened.
  const left = sumBy(foundBy(feiSteps.get(batch.foundBy), 'rework'), returnable)
  return left < batch.quantity - reworked(batch)
}

const finish =
  (finished: boolean) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    // Every batch is fetched and checked before the first one is changed, so one refusal leaves
    // the whole selection as it was.
    const batches = ids.split(',').map((id) => batchFor(id, finished ? 'finish' : 'reopen', caller))
    if (!finished && batches.some(isGone)) throw new Refusal('返工已确认退回工厂，不能取消完成')
    for (const batch of batches) {
      batch.finished = finished
      // The shares carry the same flag as their batch, because the workers' own list goes by the
      // share and leaves finished ones out.
      sharesOf(batch).forEach((share) => (share.finished = finished))
      // Finishing also ends the notices to the workers. Reopening doesn't send them again.
      if (finished) endReworkTurns(sharesOf(batch), caller)
    }
  }

answerPartners(api.returnReworkBatchFinish, finish(true), byRecord)
answerPartners(api.reworkBatchCancelFinish, finish(false), byRecord)
answer(api.qualityReworkBatchFinish, finish(true), byRecord)
answer(api.qualityReworkBatchCancelFinish, finish(false), byRecord)

/**
 * What stands in the way depends on the kind: a return batch must have no shares, an internal one
 * no registered work. A workshop batch has neither condition here, so its work is cleared along
 * with it.
 */
function remove({ id }: { id: string }, caller: Caller) {
  const batch = batchFor(id, 'remove', caller)
  // Read once at the start, since the shares are still needed for ending the notices after they
  // have been removed.
  const shares = sharesOf(batch)
  if (batch.kind === 'return' && shares.length) throw new Refusal('已分配的数据，不可删除')
  if (batch.kind === 'internal' && reworked(batch)) throw new Refusal('已登记不能删除')
  shares.forEach(clearWork)
  removeShares(shares)
  endReworkTurns(shares, caller)
  reworkBatches.remove(batch.id)
}

answerPartners(api.returnReworkBatchDelete, remove, byRecord)
answer(api.qualityReworkBatchDelete, remove, byRecord)

/**
 * Shared by correcting and registering. Other types of share use flowId for other records, so the
 * type must be checked too before flowId can be compared with the batch id.
 */
export function openShare(id: string | number, batchId: string | number) {
  const share = feiSteps.get(id)
  if (share.type !== stepTypes.rework || share.flowId !== Number(batchId)) throw new Refusal('数据不存在')
  if (reworkBatches.get(batchId).finished) throw new Refusal('该返工单已完成')
  return share
}

/**
 * The quantity sent is the new total for this share, not an amount to add.
 */
function correct({ batchId, feiStepId, quantity }: Sent<ReworkCount>, caller: Caller) {
  batchFor(batchId, 'correct', caller)
  const share = openShare(feiStepId, batchId)
  const batch = reworkBatches.get(batchId)
  // Digits only: "0" passes and takes back everything the share has done, while signs, decimals
  // and an empty text are refused.
  if (!/^\d+$/.test(quantity)) throw new Refusal('请输入返工数')
  const done = doneAt(share).quantity
  if (!done) throw new Refusal('该数据未登记，请登记后继续修改')
  // The share's own pieces are free to be counted anew. With a batch of 10, 7 done in all and 3 of
  // them by this share, the most is 10 - 7 + 3 = 6.
  const most = batch.quantity - reworked(batch) + done
  if (Number(quantity) > most) throw new Refusal(`返工数不能大于${most}`)
  // Only the difference is booked: going from 3 to 5 adds 2, going from 3 to 1 adds -2.
  rework(share, Number(quantity) - done)
}

answerPartners(api.updateReworkRegister, correct, byRecord)
answer(api.qualityUpdateReworkRegister, correct, byRecord)
