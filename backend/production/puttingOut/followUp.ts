// What the merchandiser changes on a putting-out that he follows.
import * as api from '@/api/production/outBatchApi'
import * as productionApi from '@/api/production/productionApi'
import { jstPurchaseinUpdate } from '@/api/warehouse/depotApi'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import { isWhole } from '@/domain/numberRules'
import { deliveredOf, deliveries, linesOf } from '../../deliveries/deliveries'
import { skusOfBatch } from '../../deliveries/figures'
import { spotChecks } from '../../deliveries/inspection/spotChecks'
import { isBatchOver } from '../../deliveries/receiving/deliverable'
import { company } from '../../partners/factories'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { tellOfMaterials } from '../../warehouse/outOrders/materialTurns'
import { cutAtLeast, cutInBundles, cutOf, cutOnItsOwn } from '../cutting/cutPieces'
import { extraFees } from '../orders/extraFees'
import { isCraftOrder, orders, ordersOfBatch } from '../orders/orders'
import { endDelivery, endTurnOf, passFollowedOn, tellDelivery, tellFactory, tellLaterStages } from '../orders/turns'
import { giveBack, passOnWaiting } from '../pieceWork/passingOn'
import { defectOrders } from '../rework/defectOrders'
import { deliveriesOf } from './course'
import { endNotices } from './notices'
import { outBatches } from './outBatches'
import { revokeOrders } from './puttingOut'

// The id of a row is that of the SKU, because updateCutNum finds the SKU of a count by it.
answer(
  api.outBatchSkuList,
  ({ outBatchId }) =>
    skusOfBatch(Number(outBatchId)).map((skuId) => ({
      id: skuId,
      skuId,
      skuCode: skus.get(skuId).code,
      cutNum: cutOf(Number(outBatchId), skuId),
    })),
  'productionFollowList',
)

/** Pieces of a SKU on their way to the company. What comes again after rework was cut before. */
function announced(outBatchId: number, skuId: number) {
  const ordered = deliveriesOf(outBatchId).filter(({ deliveryType }) => deliveryType === deliveryTypes.ordered)
  const lines = ordered.flatMap(({ id }) => linesOf(id))
  // Lines that were received are left out: the sum is added to cutAtLeast, and here only what is
  // still under way is wanted.
  return deliveredOf(lines.filter((line) => line.skuId === skuId && !line.received))
}

// All checks come before the first change, so a refused list leaves the counts as they were, also
// for the sizes that were right.
answer(
  api.updateCutNum,
  ({ numStr, outBatchId }) => {
    // Ids and counts may arrive as text, hence the Number() around them further down.
    const counted = JSON.parse(numStr) as { id: number; cutNum: number | string }[]
    const own = skusOfBatch(Number(outBatchId))
    if (!counted.every(({ cutNum }) => isWhole(cutNum))) throw new Refusal('请输入正整数')
    if (!counted.every(({ id }) => own.includes(Number(id)))) throw new Refusal('外发批次没有该SKU')
    for (const { id, cutNum } of counted) {
      // Where bundles exist their sum is binding: with 40 in bundles, 38 is refused and 40 goes
      // through. A sum of 0 means that there are none, and the count is free.
      const known = cutInBundles(Number(outBatchId), Number(id))
      if (known && known !== Number(cutNum))
        throw new Refusal(`${skus.get(id).code}已有菲票，裁货数以菲票为准(${known})`)
    }
    // The others are shown as they are, and nobody has counted them.
    const changed = counted.filter(({ id, cutNum }) => Number(cutNum) !== cutOf(Number(outBatchId), Number(id)))
    // If cutAtLeast gives 12 and 5 more are on their way, 16 is refused and 17 accepted.
    for (const { id, cutNum } of changed) {
      const delivered = cutAtLeast(Number(outBatchId), Number(id)) + announced(Number(outBatchId), Number(id))
      if (Number(cutNum) < delivered) throw new Refusal(`${skus.get(id).code}已交货${delivered}件，裁货数不能少于该数`)
    }
    const { cutNums } = outBatches.get(outBatchId)
    // A count of 0 is removed and not stored, which puts the size back to not counted.
    for (const { id, cutNum } of changed)
      if (Number(cutNum)) cutNums[Number(id)] = Number(cutNum)
      else delete cutNums[Number(id)]
  },
  'followUpdateCutNum',
)

answer(
  api.outBatchUpdateMemo,
  ({ id, memo }) => {
    outBatches.get(id).memo = memo
  },
  'productionFollowList',
)

answer(
  productionApi.updateOverdueBlame,
  ({ outBatchId, overdueBlame }) => {
    outBatches.get(outBatchId).overdueBlame = overdueBlame
  },
  'productionFollowList',
)

/** His orders follow their putting-out. */
answer(
  api.updateSelfMerchandiser,
  ({ id, selfMerchandiser }, caller) => {
    // An empty choice becomes 0 and is refused, so a putting-out cannot lose its merchandiser this
    // way.
    const merchandiserId = Number(selfMerchandiser)
    if (!merchandiserId) throw new Refusal('请选择跟单员')
    outBatches.get(id).merchandiserId = merchandiserId
    // Each order keeps a merchandiser of its own, by which the desk searches, so both places have
    // to change. passFollowedOn then moves open messages from the former one to the new one.
    for (const order of ordersOfBatch(Number(id))) {
      order.merchandiserId = merchandiserId
      passFollowedOn(order, caller)
    }
  },
  'followUpdateSelfMerchandiser',
)

/** Of which nothing was delivered, another one can get the cut pieces. */
answer(
  api.completeOutBatchOrder,
  ({ ids }, caller) => {
    const batches = outBatches.named(ids)
    for (const batch of batches) {
      // Set before the calls that follow, which look at the orders of a putting-out that is over.
      batch.closed = true
      endNotices(batch.id, caller)
      ordersOfBatch(batch.id).forEach((order) => tellOfMaterials(order, caller))
      tellLaterStages(batch, caller)
    }
    // A second round, once all the named batches are closed, so that isBatchOver sees the final
    // state of each. The factory then has no turn left for these orders.
    for (const order of batches.flatMap(({ id }) => ordersOfBatch(id)).filter(isBatchOver)) {
      endTurnOf(order, caller)
      endDelivery(order, caller)
    }
    giveBack(batches.filter(({ id }) => !deliveriesOf(id).length).flatMap(({ id }) => ordersOfBatch(id)))
  },
  'outBatchCompleteOutBatchOrder',
)

answer(
  api.cancelCompleteOutBatchOrder,
  ({ ids }, caller) => {
    const batches = outBatches.named(ids)
    // All are open again before passOnWaiting runs and before anyone is told.
    batches.forEach((batch) => (batch.closed = false))
    passOnWaiting()
    for (const order of batches.flatMap(({ id }) => ordersOfBatch(id))) {
      tellOfMaterials(order, caller)
      // Our own company gets its turn for delivery back. Another factory is told of the order as
      // if it were new, but only if it has delivered nothing so far.
      if (order.factoryId === company) tellDelivery(order, caller)
      else if (!deliveriesOf(order.outBatchId).length) tellFactory(order, caller)
    }
  },
  'outBatchCompleteOutBatchOrder',
)

answer(
  api.cancelOrder,
  ({ outBatchId }, caller) => {
    // Whatever can stand against it is asked first and revokeOrders comes last, so a refusal
    // leaves the records untouched. revokeOrders can still refuse on its own, as when workers have
    // registered work.
    const batch = outBatches.get(outBatchId)
    if (batch.closed) throw new Refusal('外发批次已完成，不能撤单')
    const ids = ordersOfBatch(batch.id).map(({ id }) => id)
    const isOwn = ({ orderId }: { orderId: number }) => ids.includes(orderId)
    if (cutOnItsOwn(batch.id)) throw new Refusal('已裁货，不能撤单')
    if (deliveriesOf(batch.id).length) throw new Refusal('已交货，不能撤单')
    // deliveriesOf is empty by now, so what is still found for these orders are deliveries that
    // went back. A spot check on one of them has to keep its delivery, and the order with it.
    const returned = deliveries.all(isOwn).map(({ id }) => id)
    if (spotChecks.find(({ flowId }) => !!flowId && returned.includes(flowId)))
      throw new Refusal('交货单已抽检，不能撤单')
    demandNoNotes(ids)
    revokeOrders(ordersOfBatch(batch.id), caller)
  },
  'cancelOrder',
)

/** Fees and spoilt pieces are written down for an order. */
function demandNoNotes(orderIds: number[]) {
  // Fits both lists, as their records name the order in the same field.
  const isOwn = ({ orderId }: { orderId: number }) => orderIds.includes(orderId)
  if (extraFees.find(isOwn)) throw new Refusal('已登记其他费用，不能撤单')
  if (defectOrders.find(isOwn)) throw new Refusal('已登记次品，不能撤单')
}

answer(
  api.repealProductionSteps,
  ({ id }, caller) => {
    // Takes back this one order; the putting-out and its other orders stay. It has to be a craft
    // order that nobody has examined, and without fees or spoilt pieces noted on it.
    const order = orders.get(id)
    if (!isCraftOrder(order)) throw new Refusal('只有工艺订单才能撤销工艺')
    if (order.examined) throw new Refusal('已审核的工艺不能撤销')
    demandNoNotes([order.id])
    revokeOrders([order], caller)
  },
  'productionOrderRepealProductionSteps',
)

/** The shop system reads our own bookings: there is nothing to bring up to date. */
answer(jstPurchaseinUpdate, () => null, 'MerchandiserPurchaseinUpdate')
