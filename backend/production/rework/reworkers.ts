// Who does the rework: factories give returned goods to their people, and everybody finds his own.
import * as api from '@/api/production/productionApi'
import { isPositiveAmount } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import type { OwnRework } from '@/domain/production/rework'
import { openOrDone } from '@/domain/states'
import { nameOf } from '../../people/accounts'
import { takerOf } from '../../people/users'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answerPartners } from '../../server'
import { skus, styles } from '../../styles/styles'
import { tickets } from '../cutting/tickets'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { doneAt } from '../pieceWork/registers'
import { removeShares } from '../pieceWork/shares'
import { reworkBatches } from './reworkBatches'
import { goodsOf, isMadeBy, lastRegister, openShare } from './reworkLists'
import { endReworkTurns, giveTo, rework, reworked, sharesOf } from './reworks'

// Shows the batches to be given out with those who already have them. One batch of another factory
// refuses the whole request. The batch id also serves as productionStepId, as it does on the
// shares that giveTo makes.
answerPartners(
  api.returnDisDetail,
  ({ batchIds }, caller) =>
    batchIds.split(',').map((id) => {
      const batch = reworkBatches.get(id)
      if (!isMadeBy(caller)(batch)) throw new Refusal('数据不存在')
      const { categoryId, code } = skus.get(batch.skuId)
      return {
        batchId: batch.id,
        skuId: batch.skuId,
        num: numbered('FG', batch.id),
        code,
        quantity: batch.quantity,
        img: styles.get(categoryId).img,
        stepName: batch.stepName,
        productionStepId: batch.id,
        stepStatus: batch.finished ? openOrDone.done : openOrDone.open,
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
    // The shares arrive as a list of lists in JSON and are flattened; productionOrder holds the id
    // of a rework batch here, not of an order.
    const shares = (JSON.parse(sent) as { productionOrder: number; registerUser: number }[][]).flat()
    // All pairs are checked before any share is made, so a finished or foreign batch further down
    // the list doesn't leave the earlier ones given out.
    const given = shares.map(({ productionOrder, registerUser }) => {
      const batch = reworkBatches.get(productionOrder)
      if (!isMadeBy(caller)(batch)) throw new Refusal('数据不存在')
      if (batch.finished) throw new Refusal(`该${batch.stepName}工序已完成`)
      return { batch, userId: takerOf(registerUser, caller).id }
    })
    // The shares are read afresh for each pair, so somebody named twice for the same batch in one
    // request still gets one share.
    for (const { batch, userId } of given)
      if (!sharesOf(batch).some((share) => share.userId === userId)) giveTo(userId, batch, caller)
  },
  'reworkDistributeStep',
)

answerPartners(
  api.reworkDelete,
  ({ id }, caller) => {
    const share = feiSteps.get(id)
    // The type comes first, because flowId leads to a rework batch only on a rework share.
    if (share.type !== stepTypes.rework || !isMadeBy(caller)(reworkBatches.get(share.flowId)))
      throw new Refusal('数据不存在')
    // Only the share goes. The batch stays and can be given to somebody else.
    removeShares([share])
    endReworkTurns([share], caller)
  },
  'reworkDistributeStep',
)

/**
 * Both quantities are those of the whole batch. Where several people share it, each sees what all
 * of them have registered together, which is what limits the next entry.
 */
function asOwn(share: FeiStep): OwnRework {
  const batch = reworkBatches.get(share.flowId)
  const ticket = batch.feiId ? tickets.get(batch.feiId) : undefined
  return {
    ...goodsOf(batch),
    batchNum: numbered('FG', batch.id),
    batchId: batch.id,
    productionStepId: batch.id,
    feiStepId: share.id,
    skuId: batch.skuId,
    feiId: ticket?.id ?? '',
    feiNum: ticket?.num ?? '',
    feiNumber: ticket?.number ?? '',
    quantity: batch.quantity,
    registeredQuantity: reworked(batch),
    stepName: batch.stepName,
    memo: batch.memo,
    createUserName: nameOf(batch.createUserId),
  }
}

// Finds the caller's own shares that aren't finished. A caller without a member matches no share
// and gets an empty list. The texts are compared on the built rows, where the number reads FG and
// the categoryNum is known.
answerPartners(
  api.selfReworkList,
  ({ batchNum = '', categoryNum = '', orderId = '', ...paging }, { member }) =>
    pageOf(
      feiSteps
        .all(({ type, userId, finished }) => type === stepTypes.rework && userId === member?.id && !finished)
        .map(asOwn)
        .filter((row) => row.batchNum.includes(batchNum) && row.categoryNum.includes(categoryNum))
        .filter((row) => row.orderId.includes(orderId)),
      paging,
    ),
  'qcRework',
)

answerPartners(
  api.registerReworkBatchAdd,
  ({ quantity, batchId, feiStepId }, caller) => {
    const share = openShare(feiStepId, batchId)
    // Having the right isn't enough: a share can be registered only by the person it was given to.
    if (share.userId !== caller.member?.id) throw new Refusal('该返工不是分配给您的')
    // Zero and negative amounts stop here, so taking work back is left to the correction. The
    // upper limit is checked in rework.
    if (!isPositiveAmount(quantity)) throw new Refusal('请输入最多保留两位小数的值')
    rework(share, Number(quantity))
    // Comes after rework, which throws when too much is entered; the worker's notice then stays
    // open.
    endReworkTurns([share], caller)
  },
  'RegisterReworkBatchAdd',
)
