// Steps that are done again: ordered, given to workers, and counted like other work.
import * as api from '@/api/productionApi'
import type { PermissionCode } from '@/config/functions'
import { isPositiveAmount } from '@/domain/numberRules'
import {
  faultInRework,
  type InternalRework,
  type OwnRework,
  type ReworkBatch as ShownBatch,
  type ReworkCount,
  type ReworkFilter,
  type ReworkLine,
} from '@/domain/production/rework'
import { foundBy, returnable } from '../deliveries/faults'
import { deliveries, inspections } from '../deliveries/flows'
import { linesOnNote, returnNotes } from '../deliveries/returns'
import { reworkConfirmations, faultLines } from '../deliveries/faults'
import { factoryOf } from '../partners/factories'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { numbered, pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answer, answerPartners, demand, type Sent } from '../server'
import { skus, styles } from '../styles/styles'
import { now } from '../time'
import { purchaseOrders } from '../warehouse/purchases'
import { feiSteps, orders, reworkBatches, sum, tickets, type FeiStep, type ReworkBatch } from './floor'
import { addRegister, clearWork, doneAt, registersOf, removeShares, stepOf, turn } from './shares'

/**
 * The type must be tested too, because `flowId` holds a batch id only in shares of type 13; in
 * other types it can be the id of a delivery. The list is reversed, so `shares[0]` is the last one
 * stored.
 */
const sharesOf = ({ id }: ReworkBatch) => feiSteps.all(({ type, flowId }) => type === 13 && flowId === id).reverse()

/**
 * Counts the good pieces of all workers of the batch together, so two shares with 2 and 3 pieces
 * make 5 of the one batch quantity.
 */
const reworked = (batch: ReworkBatch) => doneAt(...sharesOf(batch)).quantity

/**
 * `more` is spread last, so an internal batch can replace the empty `qualityType` and a new batch
 * can carry the link to its bundle, finder or return note.
 */
const newBatch = (
  told: Pick<ReworkBatch, 'kind' | 'orderId' | 'skuId' | 'stepName' | 'quantity' | 'price' | 'memo' | 'createUserId'>,
  more: Partial<ReworkBatch> = {},
) => reworkBatches.add({ ...told, qualityType: '', createTime: now(), finished: false, ...more })

/**
 * Each worker gets a share of the full batch quantity, not a part of it; `rework` is what limits
 * their common total. `refId` is the bundle if the batch has one, otherwise the SKU.
 */
function giveTo(userId: number, { id, feiId, skuId, quantity }: ReworkBatch) {
  feiSteps.add({
    ...{ type: 13, stepId: id, flowId: id, refId: feiId ?? skuId, userId, finished: false, createTime: now() },
    distributQuantity: quantity,
    receiveQuantity: 0,
  })
}

/** The workshop sends a bundle back to some of its steps. */
export function orderWorkshopRework(feiId: string | number, lines: ReworkLine[], { member }: Caller) {
  // All checks come before the first batch is added, so a refused order leaves no batch behind.
  const fault = lines.length ? faultInRework(lines) : '请选择返工工序'
  if (fault) throw new Refusal(fault)
  const { id, orderId, skuId, quantity: most } = tickets.get(feiId)
  // Each line is measured against the bundle by itself, because lines stand for steps and not for
  // different pieces: for a bundle of 20, two steps with 20 each pass, while one with 21 is
  // refused.
  if (lines.some(({ quantity }) => Number(quantity) > most)) throw new Refusal(`返工数不能大于该扎件数(${most})`)
  for (const { stepName, quantity, price, memo, registerUser } of lines) {
    const told = { stepName, quantity: Number(quantity), price: Number(price), memo, createUserId: member!.id }
    // The batch has to be stored first, because its id becomes both `stepId` and `flowId` of the
    // worker's share.
    giveTo(Number(registerUser), newBatch({ kind: 'workshop', orderId, skuId, ...told }, { feiId: id }))
  }
}

answer(
  api.reworkBatchAdd,
  ({ feiId, step }, caller) => {
    orderWorkshopRework(feiId, JSON.parse(step) as ReworkLine[], caller)
    return null
  },
  'reworkBatchCarAdd',
)

/** The share of finishing or inspection that has found the pieces. */
function finder({ qualityFlowId, skuId, registerUser, stepName }: InternalRework) {
  // The id may be that of an inspection or of a delivery. Inspections are looked through first and
  // lead to their delivery; otherwise the id is taken as a delivery's own.
  const flowId = inspections.find(({ id }) => id === Number(qualityFlowId))?.flowId ?? deliveries.get(qualityFlowId).id
  const isMeant = ({ type, flowId: flow, refId, userId }: FeiStep) =>
    (type === 3 || type === 10) && flow === flowId && refId === Number(skuId) && userId === Number(registerUser)
  // Delivery, SKU and worker can still leave several shares, one for each step, so the step name
  // decides.
  const share = feiSteps.all(isMeant).find((each) => stepOf(each).name === stepName)
  if (!share) throw new Refusal(`工序:(${stepName})，没有分配人`)
  return share
}

/** The company does rework itself, which then doesn't go back to the factory. */
export function orderInternalRework(sent: InternalRework, { member }: Caller) {
  const share = finder(sent)
  // The limit is what this share has found for rework and what may still be returned of it. If
  // that is 0, no quantity passes the next check.
  const most = sum(foundBy(share, 'rework').map(returnable))
  const quantity = Number(sent.quantity)
  // Written as a negation so that NaN is refused as well; `quantity <= 0` would let it through.
  if (!(quantity > 0) || quantity > most) throw new Refusal(`${sent.stepName}可返工数为${most}`)
  const told = { stepName: sent.stepName, quantity, price: Number(sent.price) || 0, memo: sent.memo ?? '' }
  const { orderId } = deliveries.get(share.flowId)
  const batch = newBatch(
    { kind: 'internal', orderId, skuId: share.refId, createUserId: member!.id, ...told },
    { foundBy: share.id, qualityType: sent.qualityType || '0' },
  )
  // The work goes to the person whose share found the pieces; the sender names nobody else.
  giveTo(share.userId, batch)
  return batch
}

answer(
  api.qualityAdd,
  (sent, caller) => {
    // Two forms are accepted: a JSON list under `rework`, or the fields of a single line sent
    // directly.
    const lines = 'rework' in sent ? (JSON.parse(sent.rework) as InternalRework[]) : [sent]
    lines.forEach((line) => orderInternalRework(line, caller))
    return null
  },
  'reworkBatchQualityAdd',
)

interface ReturnedStep {
  skuId: number
  stepName: string
  price: number | string
  memo?: string
}

/** What a return note holds of a SKU, by the orders that it was made for. */
function returnedOn(noteId: number, skuId: number) {
  // Adds up by order, since one note can hold the same SKU from several deliveries. Lines of 3 and
  // 2 pieces for order 7 and one of 4 for order 8 give [[7, 5], [8, 4]]. A SKU that isn't on the
  // note gives an empty list, and so no batch.
  const pieces = new Map<number, number>()
  for (const { confirmationId, quantity } of linesOnNote(noteId)) {
    // A note line knows only its confirmation; the way to the order leads over the fault line and
    // its delivery.
    const line = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
    const { orderId } = deliveries.get(line.flowId)
    if (line.skuId === skuId) pieces.set(orderId, (pieces.get(orderId) ?? 0) + quantity)
  }
  return [...pieces]
}

/** The factory has returned goods done again, step by step. */
export function orderReturnRework(noteIds: number[], steps: ReturnedStep[], caller: Caller) {
  // Notes and prices are all checked before anything is added. Then each note, step and order
  // makes a batch of its own: one note whose SKU belongs to two orders, with two steps, makes
  // four. No worker gets a share here; that is done by `reworkDistributeStep`.
  const own = factoryOf(caller)
  if (noteIds.some((id) => returnNotes.get(id).factoryId !== own)) throw new Refusal('数据不存在')
  if (steps.some(({ price }) => !isPositiveAmount(price))) throw new Refusal('请输入最多保留两位小数的值')
  for (const noteId of noteIds)
    for (const { skuId, stepName, price, memo = '' } of steps)
      for (const [orderId, quantity] of returnedOn(noteId, Number(skuId)))
        newBatch(
          {
            ...{ kind: 'return', orderId, skuId: Number(skuId), stepName, quantity, memo },
            price: Number(price),
            createUserId: caller.member!.id,
          },
          { returnFlowId: noteId },
        )
}

answerPartners(
  api.reworkBatchReturnAdd,
  ({ flowIds, sku }, caller) => {
    orderReturnRework(flowIds.split(',').map(Number), JSON.parse(sku) as ReturnedStep[], caller)
    return null
  },
  'reworkBatchReturnAdd',
)

/** A code of `reworkStatuses`. */
function progressOf(batch: ReworkBatch) {
  // 0 means that nobody has the batch, 1 that it is given but nothing is done, 2 that a part is
  // done and 3 that all is. A batch of 5 with 3 done gives 2, and with 5 done gives 3.
  if (!sharesOf(batch).length) return 0
  const done = reworked(batch)
  return done ? (done < batch.quantity ? 2 : 3) : 1
}

/**
 * Empty as long as the good pieces come to 0, even if registers exist: a correction down to 0 adds
 * a register of its own but leaves nothing to correct.
 */
const lastRegister = (shares: FeiStep[]) =>
  doneAt(...shares).quantity ? (shares.flatMap(registersOf)[0]?.id ?? ('' as const)) : ('' as const)

function goodsOf({ orderId, skuId }: ReworkBatch) {
  const { batchNum, purchaseOrderId, categoryId } = orders.get(orderId)
  const { code, color, size } = skus.get(skuId)
  return {
    orderId: purchaseOrders.get(purchaseOrderId).orderId,
    productionBatchNum: batchNum,
    categoryNum: styles.get(categoryId).categoryNum,
    ...{ code, color, size },
  }
}

function asListed(batch: ReworkBatch): ShownBatch {
  // `foundBy` is renamed here because the imported function has the same name.
  const { id, feiId, foundBy: finderId, returnFlowId, stepName, quantity, price, memo, qualityType, finished } = batch
  const shares = sharesOf(batch)
  return {
    ...goodsOf(batch),
    ...{ batchId: id, num: numbered('FG', id), stepName, quantity, price, memo, qualityType },
    number: feiId ? tickets.get(feiId).number : '',
    deliveryNum: finderId ? numbered('SH', feiSteps.get(finderId).flowId) : '',
    returnFlowNum: returnFlowId ? numbered('TH', returnFlowId) : '',
    registerQuantity: reworked(batch),
    registerId: lastRegister(shares),
    feiStepId: shares[0]?.id ?? '',
    status: finished ? 2 : 0,
    reworkStatus: progressOf(batch),
    createUserName: nameOf(batch.createUserId),
    createTime: batch.createTime,
  }
}

/**
 * Texts match by any part of them, codes by a whole entry of a comma list. An empty filter lets
 * every row pass, but '0' is a filter, being a text that isn't empty.
 */
const texts = ['orderId', 'categoryNum', 'productionBatchNum', 'num', 'deliveryNum', 'returnFlowNum'] as const
const codes = ['status', 'reworkStatus', 'qualityType'] as const

function listed(
  kind: ReworkBatch['kind'],
  sent: Partial<Sent<ReworkFilter>> & Paging,
  sees = (_: ReworkBatch) => true,
) {
  const isWorker = (batch: ReworkBatch) =>
    !sent.registerUser || sharesOf(batch).some(({ userId }) => userId === Number(sent.registerUser))
  // Kind, caller and worker are decided on the records before rows are built. The other filters
  // need the rows, because numbers such as `num` and the progress exist only there.
  const found = reworkBatches
    .all((batch) => batch.kind === kind && sees(batch) && isWorker(batch))
    .map(asListed)
    .filter((row) => codes.every((name) => !sent[name] || sent[name].split(',').includes(String(row[name]))))
    .filter((row) => texts.every((name) => row[name].includes(sent[name] ?? '')))
  return pageOf(found, sent)
}

/**
 * Serves as a filter for lists and as a check of a single batch. It goes by the factory of the
 * order, not by who created the batch.
 */
const isMadeBy = (caller: Caller) => (batch: ReworkBatch) => orders.get(batch.orderId).factoryId === factoryOf(caller)

answer(api.reworkBatchCarList, (sent) => listed('workshop', sent), 'reworkBatchCarList')
answer(api.reworkBatchQualityList, (sent) => listed('internal', sent), 'reworkBatchQualityList')
answerPartners(
  api.reworkBatchReturnList,
  (sent, caller) => listed('return', sent, isMadeBy(caller)),
  'reworkBatchReturnList',
)

type Act = 'finish' | 'reopen' | 'remove' | 'correct'

/**
 * The same handlers serve all three kinds, so the right to demand depends on the batch that is
 * found. The codes follow no common pattern and have to be written out.
 */
const rights: Record<ReworkBatch['kind'], Record<Act, PermissionCode>> = {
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
  // Only a return batch belongs to the factory of its order; the other kinds are open to factory 1
  // alone. A stranger gets the same answer as for a batch that doesn't exist.
  if (batch.kind === 'return' ? !isMadeBy(caller)(batch) : factoryOf(caller) !== 1) throw new Refusal('数据不存在')
  demand(caller, rights[batch.kind][act])
  return batch
}

const finish =
  (finished: boolean) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    // The whole list is checked before the first change, so one id that is refused leaves all
    // batches as they were.
    const batches = ids.split(',').map((id) => batchFor(id, finished ? 'finish' : 'reopen', caller))
    for (const batch of batches) {
      batch.finished = finished
      // The mark is kept on the shares too, because a worker's own list filters by the share,
      // while registering looks at the batch.
      sharesOf(batch).forEach((share) => (share.finished = finished))
    }
    return null
  }

answerPartners(api.returnReworkBatchFinish, finish(true))
answerPartners(api.reworkBatchCancelFinish, finish(false))
answer(api.qualityReworkBatchFinish, finish(true))
answer(api.qualityReworkBatchCancelFinish, finish(false))

/**
 * How far a batch may have gone depends on its kind: a return batch must have no shares, an
 * internal one no good pieces, and a workshop batch can go even with work on it. That work is
 * cleared while the shares still exist.
 */
function remove({ id }: { id: string }, caller: Caller) {
  const batch = batchFor(id, 'remove', caller)
  const shares = sharesOf(batch)
  if (batch.kind === 'return' && shares.length) throw new Refusal('已分配的数据，不可删除')
  if (batch.kind === 'internal' && reworked(batch)) throw new Refusal('已登记不能删除')
  shares.forEach(clearWork)
  removeShares(shares)
  reworkBatches.remove(batch.id)
  return null
}

answerPartners(api.returnReworkBatchDelete, remove)
answer(api.qualityReworkBatchDelete, remove)

/** So many more pieces of a batch are done, or fewer (below 0). What the inspection had found is good then. */
export function rework(share: FeiStep, pieces: number) {
  // The limit holds for the batch, not for the share. If a colleague has done 2 of 3 pieces, only
  // 1 is left, although this share was given all 3.
  const batch = reworkBatches.get(share.flowId)
  const left = batch.quantity - reworked(batch)
  if (pieces > left) throw new Refusal(`输入数量不大于总数-已登记数${left}`)
  // Only an internal batch has a finder. For 1 piece done, his share goes from 18 good and 1 for
  // rework to 19 and 0; a negative count turns it the other way, with the sign removed. A
  // correction that changes nothing skips this.
  if (batch.foundBy && pieces) {
    const finder = feiSteps.get(batch.foundBy)
    if (pieces > 0) turn(finder, 'reworkQuantity', 'quantity', pieces)
    else turn(finder, 'quantity', 'reworkQuantity', -pieces)
  }
  // Rework has no separate receiving, so received and registered pieces move together. Taking back
  // adds a register with a negative quantity instead of changing an older one.
  share.receiveQuantity += pieces
  addRegister(share, { quantity: pieces })
}

/**
 * Both ids come from the caller, so the share must be a rework share of just that batch. A
 * finished batch accepts neither new pieces nor corrections.
 */
function openShare(id: string | number, batchId: string | number) {
  const share = feiSteps.get(id)
  if (share.type !== 13 || share.flowId !== Number(batchId)) throw new Refusal('数据不存在')
  if (reworkBatches.get(batchId).finished) throw new Refusal('该返工单已完成')
  return share
}

function correct({ batchId, feiStepId, quantity }: Sent<ReworkCount>, caller: Caller) {
  batchFor(batchId, 'correct', caller)
  const share = openShare(feiStepId, batchId)
  // Digits only, so 0 is allowed, but no sign, fraction or empty text.
  if (!/^\d+$/.test(quantity)) throw new Refusal('请输入返工数')
  const done = doneAt(share).quantity
  // A first count has to come through `registerReworkBatchAdd`. A share corrected to 0 counts as
  // not registered again.
  if (!done) throw new Refusal('该数据未登记，请登记后继续修改')
  // The caller sends the new total and `rework` takes the difference: from 5 to 3 is -2, from 5 to
  // 8 is +3.
  rework(share, Number(quantity) - done)
  return null
}

answerPartners(api.updateReworkRegister, correct)
answer(api.qualityUpdateReworkRegister, correct)

answerPartners(
  api.returnDisDetail,
  ({ batchIds }, caller) =>
    batchIds.split(',').map((id) => {
      const batch = reworkBatches.get(id)
      if (!isMadeBy(caller)(batch)) throw new Refusal('数据不存在')
      const { categoryId, code } = skus.get(batch.skuId)
      return {
        ...{ batchId: batch.id, skuId: batch.skuId, num: numbered('FG', batch.id), code, quantity: batch.quantity },
        img: styles.get(categoryId).img,
        stepName: batch.stepName,
        productionStepId: batch.id,
        stepStatus: batch.finished ? 2 : 0,
        user: sharesOf(batch).map((share) => ({
          registerUser: share.userId,
          registerUserName: nameOf(share.userId),
          quantity: doneAt(share).quantity,
          registerId: lastRegister([share]),
          feiStepId: share.id,
        })),
      }
    }),
  'reworkDistributeStep',
)

/** Who has the step already keeps it. */
answerPartners(
  api.reworkDistributeStep,
  ({ feiSteps: sent }, caller) => {
    // The shares come in groups, which don't matter here, so they are flattened. All are checked
    // before the first is given.
    const shares = (JSON.parse(sent) as { productionOrder: number; registerUser: number }[][]).flat()
    const given = shares.map(({ productionOrder, registerUser }) => {
      const batch = reworkBatches.get(productionOrder)
      if (!isMadeBy(caller)(batch)) throw new Refusal('数据不存在')
      if (batch.finished) throw new Refusal(`该${batch.stepName}工序已完成`)
      return { batch, userId: Number(registerUser) }
    })
    // The shares are read again for each entry, so the same worker named twice for a batch still
    // gets one share.
    for (const { batch, userId } of given)
      if (!sharesOf(batch).some((share) => share.userId === userId)) giveTo(userId, batch)
    return null
  },
  'reworkDistributeStep',
)

answerPartners(
  api.reworkDelete,
  ({ id }, caller) => {
    // The id is that of a share, not of a batch. The type is tested first because only then may
    // `flowId` be looked up as a batch.
    const share = feiSteps.get(id)
    if (share.type !== 13 || !isMadeBy(caller)(reworkBatches.get(share.flowId))) throw new Refusal('数据不存在')
    removeShares([share])
    return null
  },
  'reworkDistributeStep',
)

/**
 * `quantity` and `registeredQuantity` both tell of the whole batch, so a worker sees what his
 * colleagues have left him. Only workshop batches have a bundle; the others show empty texts for
 * it.
 */
function asOwn(share: FeiStep): OwnRework {
  const batch = reworkBatches.get(share.flowId)
  const ticket = batch.feiId ? tickets.get(batch.feiId) : undefined
  return {
    ...goodsOf(batch),
    ...{ batchNum: numbered('FG', batch.id), batchId: batch.id, productionStepId: batch.id, feiStepId: share.id },
    skuId: batch.skuId,
    feiId: ticket?.id ?? '',
    feiNum: ticket?.num ?? '',
    feiNumber: ticket?.number ?? '',
    quantity: batch.quantity,
    registeredQuantity: reworked(batch),
    ...{ stepName: batch.stepName, memo: batch.memo, createUserName: nameOf(batch.createUserId) },
  }
}

// Without a member the id is undefined and no share matches. Finished shares drop out, so a
// finished batch leaves the list until it is reopened.
answerPartners(api.selfReworkList, ({ batchNum = '', categoryNum = '', orderId = '', ...paging }, { member }) =>
  pageOf(
    feiSteps
      .all(({ type, userId, finished }) => type === 13 && userId === member?.id && !finished)
      .map(asOwn)
      .filter((row) => row.batchNum.includes(batchNum) && row.categoryNum.includes(categoryNum))
      .filter((row) => row.orderId.includes(orderId)),
    paging,
  ),
)

answerPartners(
  api.registerReworkBatchAdd,
  ({ quantity, batchId, feiStepId }, { member }) => {
    const share = openShare(feiStepId, batchId)
    if (share.userId !== member?.id) throw new Refusal('该返工不是分配给您的')
    // Only positive counts come this way; fewer pieces go through `correct`, which demands a right
    // of its own.
    if (!isPositiveAmount(quantity)) throw new Refusal('请输入最多保留两位小数的值')
    rework(share, Number(quantity))
    return null
  },
  'RegisterReworkBatchAdd',
)
