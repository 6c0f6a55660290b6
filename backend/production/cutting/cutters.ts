// The cutting step of an order: who has it, and what he is paid for when cutting ends.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import type { CutterAssignment, CutterLine, CutTask } from '@/domain/production/cutting'
import { stepTypes } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { nameOf } from '../../people/accounts'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { containing } from '../../search'
import { answer } from '../../server'
import { styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { finishedOrder, openOrder, orders } from '../orders/orders'
import { orderSteps, orderStepsOf } from '../orders/orderSteps'
import { tellFactory, tellLaterStages, tellMerchandiser } from '../orders/turns'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { registers } from '../pieceWork/registers'
import { removeShares } from '../pieceWork/shares'
import { demandWorker } from '../pieceWork/stepUsers'
import { orderTickets } from './tickets'

const right = 'productionEditFeiList'

const stepsOf = (orderId: string | number) => orderStepsOf(orderId, stepTypes.cutting)

/**
 * The sequence matters: `pay` hands out the pieces left over from dividing by a cutter's place in
 * this list.
 */
const cuttersAt = (stepId: number) =>
  feiSteps.inOrder((each) => each.type === stepTypes.cutting && each.stepId === stepId)

answer(
  api.cutDistrInfo,
  ({ productionOrderId }) =>
    stepsOf(productionOrderId).flatMap(({ id, name }): CutterAssignment[] => {
      const step = { productionStepId: id, name }
      const given = cuttersAt(id).map((each) => ({
        ...step,
        registerUser: each.userId,
        feiStepId: each.id,
        stepFinishStatus: each.finished ? openOrDone.done : openOrDone.open,
      }))
      // A step that nobody has still gets one line, with an empty worker, so that it can be given
      // to someone.
      return given.length ? given : [{ ...step, registerUser: '', feiStepId: '', stepFinishStatus: openOrDone.open }]
    }),
  'stepManage',
)

// The lines sent are the whole list for all cutting steps of the order: a step that is missing
// from them loses its unfinished cutters. Whoever is finished stays, chosen or not.
answer(
  api.bedDistributeStep,
  ({ feiSteps: sent, productionOrder }) => {
    const order = openOrder(productionOrder, stepTypes.cutting)
    const lines = JSON.parse(sent) as CutterLine[]
    // Step and worker together make the key, so one worker may have several steps, but none twice.
    if (new Set(lines.map((line) => `${line.productionStepId} ${line.registerUser}`)).size < lines.length)
      throw new Refusal('同一工序不能重复分配给同一人')
    for (const step of stepsOf(order.id)) {
      const chosen = lines.filter((line) => line.productionStepId === step.id).map(({ registerUser }) => registerUser)
      const isChosen = ({ userId }: FeiStep) => chosen.includes(userId)
      removeShares(cuttersAt(step.id).filter((cutter) => !cutter.finished && !isChosen(cutter)))
      const cutters = cuttersAt(step.id).map(({ userId }) => userId)
      // Compared by worker and not by the `feiStepId` sent, so the same list sent twice adds
      // nobody the second time.
      for (const userId of chosen.filter((each) => !cutters.includes(each))) {
        demandWorker(userId, sewersToo)
        feiSteps.add({ ...newShare(), stepId: step.id, userId })
      }
      // Who is through already shares with those who have come.
      for (const cutter of cuttersAt(step.id))
        if (cutter.finished) pay(cutter, sumBy(orderTickets(order.id), 'quantity'))
    }
  },
  right,
)

/** Sewers and finishers help out. */
const sewersToo = ['feiStepCutWork', 'carFeiStepReceive', 'tailFeiStepReceive'] as const

/**
 * A function, so that each cutter gets an object of his own and the time he was added, by which
 * `mobileCutWork` filters.
 */
const newShare = () => ({
  type: stepTypes.cutting,
  flowId: 0,
  refId: 0,
  distributQuantity: 0,
  receiveQuantity: 0,
  finished: false,
  createTime: now(),
})

// A worker with several cutting steps is listed once, and each worker is told the full number of
// cut pieces, not his share.
answer(
  api.bedFeiStep,
  ({ productionOrderId }) => {
    const quantity = sumBy(orderTickets(productionOrderId), 'quantity')
    const ids = [...new Set(cuttersOf(Number(productionOrderId)).map(({ userId }) => userId))]
    return ids.map((userId) => ({ userId, username: nameOf(userId), quantity }))
  },
  'stepManage',
)

/** Every cutter's line tells all pieces of the step, but they are paid once: its cutters share them. */
function pay(cutter: FeiStep, quantity: number) {
  // All cutters of the step count, also those who are not through yet. Adding the place before
  // rounding down spreads the remainder without losing a piece: 100 pieces among three give 33, 33
  // and 34.
  const cutters = cuttersAt(cutter.stepId)
  payUpTo(cutter, Math.floor((quantity + cutters.indexOf(cutter)) / cutters.length))
  cutter.finished = true
}

/** What he was paid in an earlier month stays there: only the difference is new. */
function payUpTo(cutter: FeiStep, share: number) {
  // The difference may be negative: with 200 paid and a share of 133, a register of -67 is added.
  // When both are equal nothing is written, so paying again does no harm.
  const quantity =
    share -
    sumBy(
      registers.all(({ feiStepId }) => feiStepId === cutter.id),
      'quantity',
    )
  const told = { inferiorQuantity: 0, reworkQuantity: 0, createTime: now() }
  if (quantity) registers.add({ feiStepId: cutter.id, quantity, ...told })
}

/**
 * The old registers stay and one more cancels their sum. A cutter who was never paid gets no
 * entry.
 */
function takeBackPay(cutter: FeiStep) {
  payUpTo(cutter, 0)
  cutter.finished = false
}

/**
 * Holds one entry for each task, so a worker with two steps is in it twice and is paid for both.
 */
const cuttersOf = (orderId: number) => stepsOf(orderId).flatMap(({ id }) => cuttersAt(id))

/** Who was through cuts anew: what he was paid for is cleared. */
export const cutAnew = (orderId: number) => cuttersOf(orderId).forEach(takeBackPay)

answer(
  api.bedConfirm,
  ({ id, bedFinishNumber }, caller) => {
    const order = openOrder(id, stepTypes.cutting)
    const cut = sumBy(orderTickets(order.id), 'quantity')
    // Accepts whole numbers up to what is on the fei tickets; an order without tickets can't be
    // closed, since 1 is already more than 0.
    if (!isPositiveWhole(bedFinishNumber) || Number(bedFinishNumber) > cut)
      throw new Refusal(`完成数量不能大于裁货总数(${cut})`)
    // Cutters who are through are paid anew at the confirmed number, which may be less than they
    // were paid for; the others become finished with it.
    cuttersOf(order.id).forEach((cutter) => pay(cutter, Number(bedFinishNumber)))
    order.finished.push(0)
    tellMerchandiser(order, cut, caller)
    tellLaterStages(order, caller)
  },
  right,
)

/** A cutter may be through before the others. */
answer(
  api.bedAdd,
  ({ register }) => {
    const cutters = (JSON.parse(register) as { feiStepId: number }[]).map(({ feiStepId }) => feiSteps.get(feiStepId))
    const orderOf = ({ stepId }: FeiStep) => openOrder(orderSteps.get(stepId).orderId, stepTypes.cutting)
    // The tasks may belong to different orders, so each is checked and counted by itself. All this
    // comes before the first payment: one refusal, and nobody is paid.
    const cut = cutters.map((cutter) => sumBy(orderTickets(orderOf(cutter).id), 'quantity'))
    if (cut.includes(0)) throw new Refusal('还没有菲票，不能完成')
    cutters.forEach((cutter, place) => pay(cutter, cut[place]))
  },
  'bedFeiStepRegister',
)

answer(
  api.bedCancelFinish,
  ({ id }, caller) => {
    // Refuses an order whose cutting is not finished, before any pay is taken back.
    const order = finishedOrder(id, stepTypes.cutting)
    // Nobody is through after this, not even those who had finished before the order was closed.
    cutAnew(order.id)
    order.finished = order.finished.filter((stage) => stage !== stepTypes.cutting)
    tellFactory(order, caller)
    tellLaterStages(order, caller)
  },
  right,
)

// A worker sees only his own tasks; a caller without a member finds none.
answer(
  api.mobileCutWork,
  ({ finishStatus, ...sent }, { member }) => {
    const found = feiSteps
      .all(
        ({ type, userId, finished }) =>
          type === stepTypes.cutting && userId === member?.id && finished === isSameCode(finishStatus, openOrDone.done),
      )
      .filter(({ createTime }) => isWithin(createTime, sent.createTimeStart, sent.createTimeEnd))
      .map(({ id, stepId }): CutTask => {
        // The task knows only its step. Batch, style and purchase order come from the order behind
        // it, which is why the text search runs after this mapping.
        const { name, orderId } = orderSteps.get(stepId)
        const { batchNum, purchaseOrderId, categoryId } = orders.get(orderId)
        const { img, categoryNum } = styles.get(categoryId)
        return {
          feiStepId: id,
          img,
          stepName: name,
          batchNum,
          categoryNum,
          orderId: purchaseOrders.get(purchaseOrderId).orderId,
        }
      })
      .filter(containing(sent, 'batchNum', 'orderId', 'categoryNum', 'stepName'))
    return pageOf(found, sent).rows
  },
  'feiStepCutWork',
)
