// How those who give out the work see it: goods with their steps, and who does what on them.
import * as api from '@/api/production/productionApi'
import { stepTypes } from '@/domain/production/order'
import type { AssignedWork, GoodsInWork, GoodsQuery } from '@/domain/production/pieceWork/stepProgress'
import { openOrDone } from '@/domain/states'
import { nameOf } from '../../people/accounts'
import { finishesGoods } from '../../readers'
import { answer, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { tickets } from '../cutting/tickets'
import { orderStepsOf } from '../orders/orderSteps'
import { stepsOnDelivery, type DeliveredWork } from './deliveredWork'
import type { FeiStep } from './feiSteps'
import { handoverLines, handovers, skuOfLine } from './handovers'
import { asWorkshopStep, isRegistered, isStepThrough, sharesAt } from './shares'

/** Who works on a step of a bundle or SKU. */
export function workAt(place: Pick<FeiStep, 'type' | 'stepId' | 'flowId' | 'refId'>): AssignedWork[] {
  // The status belongs to the step on these goods, not to one worker: it is worked out once and
  // repeated in each row. Whether somebody has registered is told per share.
  const stepFinishStatus = isStepThrough(place) ? openOrDone.done : openOrDone.open
  return sharesAt(place).map((share) => ({
    ...asWorkshopStep(share),
    id: share.id,
    registerUser: share.userId,
    registerUserName: nameOf(share.userId),
    stepFinishStatus,
    isRegister: isRegistered(share) ? 1 : 0,
  }))
}

/**
 * A flow's goods become rows with the steps of the stage it leads to. The ids are turned into
 * numbers for the strict comparisons. An order or SKU left out of the query doesn't narrow the
 * result, and lines of which nothing has been received don't show.
 */
function goodsInHand({ flowId, productionOrderId, skuId }: Partial<Sent<GoodsQuery>>): GoodsInWork[] {
  const { to } = handovers.get(flowId!)
  return handoverLines
    .inOrder((line) => line.flowId === Number(flowId) && line.takeNumber > 0)
    .filter(({ orderId }) => !productionOrderId || orderId === Number(productionOrderId))
    .filter((line) => !skuId || skuOfLine(line) === Number(skuId))
    .map(({ id, orderId, refId, takeNumber }) => {
      // Towards the workshop refId is the id of a ticket, and the SKU is found through it. Towards
      // another stage refId is the SKU itself.
      const ticket = to === stepTypes.workshop ? tickets.get(refId) : undefined
      // The order of the spreads matters: skuOf puts the SKU's code into num, and a ticket's own
      // num then replaces it.
      return {
        id: refId,
        number: ticket?.number,
        ...skuOf(ticket?.skuId ?? refId),
        ...(ticket && { num: ticket.num }),
        takeNum: takeNumber,
        handoverId: id,
        step: orderStepsOf(orderId, to).map(({ id: stepId, name, type }) => ({
          id: stepId,
          name,
          type,
          registerUser: workAt({ type: to, stepId, flowId: Number(flowId), refId }),
        })),
      }
    })
}

function skuOf(id: number) {
  const { code, color, size, categoryId } = skus.get(id)
  return { num: code, color, size, categoryNum: styles.get(categoryId).categoryNum }
}

// Both calls share one handler, because the flow itself tells the stage.
answer(api.carDistributeDetail, goodsInHand, ['stepManage', 'productionMaintain'])
answer(api.tailDistributeDetail, goodsInHand, [...finishesGoods, 'stepManage'])

/** A SKU of a delivery flow with its steps in finishing or inspection. */
export function goodsOnDelivery(
  type: DeliveredWork,
  orderId: number,
  { id: lineId, flowId, skuId }: { id: number; flowId: number; skuId: number },
): Omit<GoodsInWork, 'takeNum'> {
  // Finishing is shown as a step of the tail, but workAt needs the real type: shares are looked up
  // by it.
  return {
    id: skuId,
    ...skuOf(skuId),
    handoverId: lineId,
    step: stepsOnDelivery(orderId, type).map(({ id, name }) => ({
      id,
      name,
      type: type === stepTypes.finishing ? stepTypes.tail : type,
      registerUser: workAt({ type, stepId: id, flowId, refId: skuId }),
    })),
  }
}
