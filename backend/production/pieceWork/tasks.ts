// What a worker finds to do: his steps in the workshop and at the tail, and those of a ticket that he scans.
import * as fei from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { findByTitle, tailTaskList } from '@/api/production/productionTaskApi'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { feiStepStatuses } from '@/domain/production/pieceWork/feiStep'
import {
  workshopTasks,
  type ScannedTicket,
  type TailTask,
  type TicketStep,
  type WorkshopTask,
  type WorkStandard,
} from '@/domain/production/pieceWork/workerTasks'
import type { Caller } from '../../people/sessions'
import { finishesGoods } from '../../readers'
import { pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { stepFor } from '../../styles/rights'
import { skus, styles } from '../../styles/styles'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { tickets } from '../cutting/tickets'
import { orders } from '../orders/orders'
import { orderSteps, orderStepsOf } from '../orders/orderSteps'
import { workAt } from './boards'
import { feiSteps, type FeiStep } from './feiSteps'
import { handoverOf, holderOf } from './handovers'
import { doneAt } from './registers'
import { asWorkshopStep, asWorkbenchStep, isThrough, readyFirst } from './shares'

/**
 * A caller without a member compares userId with undefined, which no share matches, so he gets an
 * empty list instead of everybody's.
 */
const ownSteps = ({ member }: Caller, stage: LaterStage) =>
  feiSteps.all(({ userId, type }) => userId === member?.id && type === stage)

/**
 * The SKU's id is handed on as skuId, and its own id is taken out of the rest. Otherwise spreading
 * the result into a task would put a SKU's id where another id belongs.
 */
function goodsAt(skuId: number) {
  const { id, categoryId, ...told } = skus.get(skuId)
  const { img, categoryNum } = styles.get(categoryId)
  return { ...told, skuId: id, categoryId, categoryNum, img }
}

/**
 * Goes from the share to its order step, from there to the production order and on to the purchase
 * order. In the result, id is that of the production order, while orderId is what the purchase
 * order carries as its orderId.
 */
function orderOf({ stepId }: FeiStep) {
  const { id, batchNum, purchaseOrderId, outBatchId } = orders.get(orderSteps.get(stepId).orderId)
  return { id, batchNum, outBatchId, orderId: purchaseOrders.get(purchaseOrderId).orderId }
}

/**
 * In the workshop refId names a ticket; at the tail it names a SKU, so the two kinds of task start
 * from different records. The order's id is set after the spread and wins over one from there; the
 * share's own id travels as feiStepId.
 */
function asWorkshopTask(step: FeiStep): WorkshopTask {
  const { num, number, quantity, bed, skuId } = tickets.get(step.refId)
  const { color, size, categoryNum } = goodsAt(skuId)
  const { id, batchNum, orderId } = orderOf(step)
  return {
    ...asWorkshopStep(step),
    id,
    batchNum,
    orderId,
    feiStepId: step.id,
    feiId: step.refId,
    feiNum: num,
    feiNumber: number,
    feiQuantity: quantity,
    bed,
    categoryNum,
    color,
    size,
    stepName: orderSteps.get(step.stepId).name,
  }
}

/**
 * The first two overlap. A share with 3 pieces received drops out of notReceived but stays in
 * unfinished until isThrough holds for it.
 */
const fitsStatus: Record<string, (step: FeiStep) => boolean> = {
  [workshopTasks.unfinished]: (share) => !isThrough(share),
  [workshopTasks.notReceived]: (share) => !isThrough(share) && !share.receiveQuantity,
  [workshopTasks.finished]: isThrough,
}

// Part of a style number is enough to find a task, but a batch number must match entirely; if
// empty, neither narrows the list. Filtering comes before paging, so that a page is cut from the
// matching tasks only.
answer(
  api.mobileCarTask,
  ({ status, categoryNum, batchNum, ...paging }, caller) =>
    pageOf(
      ownSteps(caller, stepTypes.workshop)
        .filter(fitsStatus[status])
        .map(asWorkshopTask)
        .filter((task) => task.categoryNum.includes(categoryNum) && (!batchNum || task.batchNum === batchNum)),
      paging,
    ),
  ['mobileCarTask', 'carFeiTask'],
)

// Counts with the same filter as the task list, so the number agrees with what the list shows
// under notReceived when no other filter is set.
answer(
  api.carWorkQuantity,
  (_sent, caller) => ({
    status: 0,
    notReceive: ownSteps(caller, stepTypes.workshop).filter(fitsStatus[workshopTasks.notReceived]).length,
  }),
  ['mobileCarTask', 'carFeiTask'],
)

/** The workshop's steps of a bundle in their order, with who works on them. */
function workshopSteps(ticketId: number, caller: Caller) {
  // Work is looked up by flow as well. For a ticket that was never handed over, 0 takes the place
  // of the flow.
  const flowId = handoverOf(ticketId)?.flowId ?? 0
  // The steps are those of the order that holderOf finds for the ticket, so after a handover they
  // need not be looked for under ticket.orderId.
  return orderStepsOf(holderOf(tickets.get(ticketId)), stepTypes.workshop).map((step) => ({
    ...stepFor(caller, step),
    registerUser: workAt({ type: stepTypes.workshop, stepId: step.id, flowId, refId: ticketId }),
  }))
}

answer(api.feiDistributeDetail, ({ feiId }, caller) => workshopSteps(Number(feiId), caller), [
  'mobileCarTask',
  'carFeiTask',
])

/**
 * Fills the columns of a step that nobody works on, so that its row has the same fields as one
 * with a share. The empty feiStepId tells the two apart.
 */
const nobodys = {
  username: '',
  isRegister: 0,
  feiStepId: '' as const,
  distributQuantity: 0,
  receiveQuantity: 0,
  quantity: 0,
  inferiorQuantity: 0,
  reworkQuantity: 0,
  receiveStatus: 0,
  finishStatus: 0,
}

answer(
  fei.feiDetail,
  ({ num }, caller): ScannedTicket => {
    // Without the check on num, an empty scan would match any ticket whose num is empty too.
    const ticket = tickets.find((each) => !!num && each.num === num)
    if (!ticket) throw new Refusal('未查询到相关数据')
    const { id, number, bed, quantity, skuId } = ticket
    const { deliveryDate, purchaseOrderId } = orders.get(ticket.orderId)
    const { code, color, size, categoryId, categoryNum } = goodsAt(skuId)
    // A step takes one row per worker, and one row even without any. Three steps, of which one has
    // two workers, one has one and one has nobody, give 2 + 1 + 1 = 4 rows.
    return {
      id,
      num: ticket.num,
      name: styles.get(categoryId).name,
      categoryNum,
      orderId: purchaseOrders.get(purchaseOrderId).orderId,
      deliveryDate,
      color,
      size,
      number,
      bed,
      quantity,
      flowId: handoverOf(id)?.flowId ?? '',
      skuNum: [{ code, quantity }],
      steps: workshopSteps(id, caller).flatMap(({ registerUser, ...step }): TicketStep[] =>
        registerUser.length
          ? registerUser.map((work) => ({
              ...step,
              ...asWorkshopStep(feiSteps.get(work.id)),
              username: work.registerUserName,
              isRegister: work.isRegister,
              feiStepId: work.id,
            }))
          : [{ ...step, ...nobodys }],
      ),
    }
  },
  ['carFeiTask', 'mobileCarTask'],
)

/**
 * The order of the tests matters: a share that is through counts as finished whatever its figures
 * say. With 10 pieces received and nothing registered it is received; a single registered piece
 * makes it underWay, even if that piece is defective.
 */
export function statusOf(step: FeiStep) {
  if (isThrough(step)) return feiStepStatuses.finished
  if (!step.receiveQuantity) return feiStepStatuses.waiting
  return Object.values(doneAt(step)).some(Boolean) ? feiStepStatuses.underWay : feiStepStatuses.received
}

function asTailTask(step: FeiStep): TailTask {
  // The three register figures are taken out here and come back below as numbers under shorter
  // names, so the task does not carry them twice.
  const { registerQuantity, registerInferiorQuantity, registerReworkQuantity, ...told } = asWorkbenchStep(step)
  const { id: productionOrder, ...order } = orderOf(step)
  return {
    ...told,
    ...goodsAt(step.refId),
    ...order,
    productionOrder,
    quantity: Number(registerQuantity),
    inferiorQuantity: Number(registerInferiorQuantity),
    reworkQuantity: Number(registerReworkQuantity),
    feiStepId: step.id,
    feiStepStatus: statusOf(step),
    stepName: orderSteps.get(step.stepId).name,
    listStepName: '',
    createTime: step.createTime,
    depotName: '',
    depotPosition: '',
    flowId: step.flowId,
  }
}

answer(
  tailTaskList,
  ({ finishStatus, ...sent }, caller) => {
    const own = ownSteps(caller, stepTypes.tail).map(asTailTask)
    // Gathered from all his tasks before any filter, so the choice of steps stays complete while
    // one of them is selected. Each name appears once, in the order of its first task.
    const listStepName = [...new Set(own.map(({ stepName }) => stepName))].join(',')
    // Empty filters let everything through. The period includes startTime but excludes endTime,
    // and times are compared as text.
    const found = own
      .filter((task) => !finishStatus || task.feiStepStatus === Number(finishStatus))
      .filter((task) => !sent.listStepName || task.stepName === sent.listStepName)
      .filter(({ createTime }) => createTime >= sent.startTime && (!sent.endTime || createTime < sent.endTime))
      .filter((task) =>
        (['categoryNum', 'orderId', 'batchNum'] as const).every((name) => task[name].includes(sent[name])),
      )
    // Sorting comes before paging, so that tasks which are ready reach the first pages. Only here
    // does each task get the joined step names in place of its empty listStepName.
    return pageOf(
      readyFirst(found).map((task) => ({ ...task, listStepName })),
      sent,
    )
  },
  ['qualityTask', 'qualityTailTask', 'tailTask'],
)

const picture = (colour: string) => ({ url: `/static/garments/${colour}` })

const workStandards = new Records<WorkStandard & { id: number; title: string }>(() => [
  {
    title: '剪线头',
    attentions: '线头不超过 0.3 厘米，翻面再查一遍',
    correctExamples: [picture('ece7da')],
    incorrectExamples: [picture('2b2b2b')],
    memo: '黑色款在灯下检查',
  },
])

// The title must match exactly. A step without a standard is answered with null, not with a
// refusal.
answer(findByTitle, ({ title }) => workStandards.find((each) => each.title === title) ?? null, finishesGoods)
