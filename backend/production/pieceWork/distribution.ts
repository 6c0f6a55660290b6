// Who gets which step of a bundle or SKU, in the workshop and at the tail.
import * as api from '@/api/production/productionApi'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { takerOf } from '../../people/users'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { tickets } from '../cutting/tickets'
import { openOrder } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'
import { endWork, tellWorker } from '../orders/turns'
import { feiSteps } from './feiSteps'
import { handoverLines } from './handovers'
import { missedBy, removeShares, shareIn, sharesAt, type Place } from './shares'
import { demandWorker } from './stepUsers'

/**
 * One share as the client sends it. productionOrder carries the id of the hand-over flow and feiId
 * the ticket or SKU, which distribute stores as flowId and refId.
 */
interface Share {
  productionOrder: number
  productionStepId: number
  feiId: number
  registerUser: number
  distributQuantity: number
}

const goodsAt = ({ type, refId }: Pick<Place, 'type' | 'refId'>) =>
  type === stepTypes.workshop ? `扎号${tickets.get(refId).number}` : skus.get(refId).code

const rights = {
  [stepTypes.workshop]: ['carFeiStepReceive'],
  [stepTypes.tail]: ['tailFeiStepReceive'],
} as const

/**
 * Checks every share in a first pass and stores them in a second, so a refusal on one of them
 * leaves none of the list given out. With onlyFree, a step that anybody already has on these goods
 * is refused; without it, several workers can split the step, but each gets only one share of it.
 */
function distribute(shares: Share[], stage: LaterStage, caller: Caller, onlyFree = false) {
  const added = shares.map((share) => {
    const [flowId, refId] = [share.productionOrder, share.feiId].map(Number)
    const { id: userId } = takerOf(share.registerUser, caller)
    demandWorker(userId, rights[stage])
    const line = handoverLines.find((each) => each.flowId === flowId && each.refId === refId)
    const step = orderSteps.get(share.productionStepId)
    openOrder(step.orderId, stage)
    // The goods must have been received at least in part, and step and hand-over line must belong
    // to the same order and stage.
    if (!line?.takeNumber || step.type !== stage || line.orderId !== step.orderId) throw new Refusal('请先接收,后分配')
    const others = sharesAt({ type: stage, stepId: step.id, flowId, refId })
    if (others.some((each) => each.userId === userId)) throw new Refusal(`${nameOf(userId)}已分配`)
    if (others.length && onlyFree) throw new Refusal('该工序已分配')
    const place = { type: stage, stepId: step.id, flowId, refId }
    // Pieces the step has missed can't be worked on any more. If 20 were received and 5 are
    // missed, 15 are left, and a request for 20 is cut to 15 below.
    const here = line.takeNumber - missedBy(place)
    if (!here) throw new Refusal(`${goodsAt(place)}：货已交出，不用再做${step.name}`)
    const distributQuantity = Math.min(Number(share.distributQuantity), here)
    // Written as a negation so that NaN from an unreadable number is refused too; a plain test for
    // <= 0 would let it pass.
    if (!(distributQuantity > 0)) throw new Refusal('分配数要大于0')
    return { ...place, userId, distributQuantity }
  })
  for (const share of added)
    tellWorker(feiSteps.add({ ...share, receiveQuantity: 0, finished: false, createTime: now() }), caller)
}

/** A worker may take a free step himself. */
answer(
  api.carDistributeStep,
  ({ feiSteps: sent }, caller) => {
    const shares = JSON.parse(sent) as Share[]
    // Whoever may distribute is never treated as claiming, even if he holds both rights, so he can
    // still name other workers and split a step.
    const isClaim = !caller.may('carDistributeStep') && caller.may('carSelfDistribute')
    if (!isClaim) demand(caller, 'carDistributeStep')
    if (isClaim && shares.some(({ registerUser }) => Number(registerUser) !== caller.member?.id))
      throw new Refusal('只能认领给自己')
    return distribute(shares, stepTypes.workshop, caller, isClaim)
  },
  byRecord,
)

/** Many bundles at once: somebody else may have given one of them out meanwhile. */
answer(
  api.carBatchDistributeStep,
  ({ feiSteps: sent }, caller) => distribute((JSON.parse(sent) as Share[][]).flat(), stepTypes.workshop, caller, true),
  'feiDistribution',
)
answer(
  api.tailDistributeStep,
  ({ feiSteps: sent }, caller) => distribute(JSON.parse(sent), stepTypes.tail, caller),
  'tailDistributeStep',
)

const remove =
  (stage: LaterStage) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    // All ids are looked up before anything is removed. The share objects are kept because endWork
    // needs them after their records are gone.
    const removed = ids.split(',').map((id) => shareIn(stage, id))
    removeShares(removed)
    removed.forEach((share) => endWork(share, caller))
  }

answer(api.carDelete, remove(stepTypes.workshop), 'carDistributeStep')
answer(api.productionTailDelete, remove(stepTypes.tail), 'tailDistributeStep')
