// The workers' steps in the workshop and at the tail: who gets them, what he receives, registers and finishes.
import * as fei from '@/api/feiApi'
import * as api from '@/api/productionApi'
import type { Quantity } from '@/domain/arithmetic'
import type { Stage } from '@/domain/production/order'
import { workbenchRules, workshopRules, type WorkbenchStep, type WorkshopStep } from '@/domain/production/feiStep'
import type { AssignedWork, GoodsInWork } from '@/domain/production/stepProgress'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'
import { answer, demand } from '../server'
import { skus, styles } from '../styles/styles'
import { now } from '../time'
import { openOrder } from './cutting'
import { feiSteps, flowLines, flows, orderSteps, registers, sum, tickets, type FeiStep } from './floor'

const registersOf = (step: FeiStep) => registers.all(({ feiStepId }) => feiStepId === step.id)

/** What has been registered on a step. */
export function doneAt(step: FeiStep) {
  // Corrections are registers too, with a negative quantity, so the sum is the figure as last
  // corrected.
  const own = registersOf(step)
  return {
    quantity: sum(own.map(({ quantity }) => quantity)),
    inferiorQuantity: sum(own.map(({ inferiorQuantity }) => inferiorQuantity)),
    reworkQuantity: sum(own.map(({ reworkQuantity }) => reworkQuantity)),
  }
}

/** A worker's step as the workshop's pages know it. */
export const asWorkshopStep = (step: FeiStep): WorkshopStep => ({
  distributQuantity: step.distributQuantity,
  receiveQuantity: step.receiveQuantity,
  ...doneAt(step),
  receiveStatus: step.receiveQuantity ? 2 : 0,
  finishStatus: step.finished ? 2 : 0,
})

/**
 * Step, flow and goods together tell which shares belong together: several workers may hold one
 * each. refId is a ticket in the workshop and a SKU at the tail.
 */
const sharesAt = (stepId: number, flowId: number, refId: number) =>
  feiSteps.all((each) => each.stepId === stepId && each.flowId === flowId && each.refId === refId).reverse()

const receivedBy = (shares: FeiStep[]) => sum(shares.map(({ receiveQuantity }) => receiveQuantity))

/** Workers who share a step may each have been given all pieces, but every piece is received and paid once. */
function freePieces({ stepId, flowId, refId }: FeiStep) {
  // What others have received counts, not what they were given. If 20 pieces came in and two
  // workers were given 20 each, the second can still receive 8 once the first has taken 12. The
  // line has to exist, which distribute checks before it adds a share.
  const { takeNumber } = flowLines.find((line) => line.flowId === flowId && line.refId === refId)!
  return takeNumber - receivedBy(sharesAt(stepId, flowId, refId))
}

/** What the workers hold of a bundle or SKU already: its receipt can't be corrected to less. */
export const piecesInWork = (flowId: number, refId: number) =>
  Math.max(0, ...orderSteps.all().map(({ id }) => receivedBy(sharesAt(id, flowId, refId))))

/** The same as the tail's lists know it. */
export function asWorkbenchStep(step: FeiStep): WorkbenchStep {
  const { orderId, type } = orderSteps.get(step.stepId)
  // The steps of the same stage, turned round so that the one before a step stands to its left;
  // the neighbours below depend on this order.
  const ids = orderSteps
    .all((each) => each.orderId === orderId && each.type === type)
    .map(({ id }) => id)
    .reverse()
  const place = ids.indexOf(step.stepId)
  // The first step looks at index -1, finds nothing and gets -1, which stands for no previous
  // step.
  const previousStepId = ids[place - 1] ?? -1
  // The previous step counts as finished only if somebody has a share of it on these same goods
  // and all such shares are finished. The length is asked as well because every is true of an
  // empty list. A first step has nothing to wait for and gets 2 at once.
  const before = sharesAt(previousStepId, step.flowId, step.refId)
  const done = doneAt(step)
  // What can still be received is held down by the worker's own share and by what is left for
  // everybody: given 15, with 5 received and 6 free, he may take 6 and not 10.
  return {
    receivedQuantity: step.receiveQuantity,
    registrableQuantity: Math.min(step.distributQuantity - step.receiveQuantity, freePieces(step)),
    registerQuantity: done.quantity,
    registerInferiorQuantity: done.inferiorQuantity,
    registerReworkQuantity: done.reworkQuantity,
    receiveStatus: step.receiveQuantity ? 2 : 0,
    previousStepId,
    previousFinishStatus: previousStepId === -1 || (before.length && before.every(({ finished }) => finished)) ? 2 : 0,
    nextStepId: String(ids[place + 1] ?? -1),
    notSubmit: 0,
  }
}

/**
 * A share doesn't carry its stage; it is that of the order's step.
 */
const stageOf = (step: FeiStep) => orderSteps.get(step.stepId).type

function goodsOf(flowId: string, skuId?: string): GoodsInWork[] {
  const { to, orderId } = flows.get(flowId)
  // The flow's to is the stage it delivers to, so the goods are shown with the steps of that stage
  // alone.
  const steps = orderSteps.all((step) => step.orderId === orderId && step.type === to).reverse()
  // Lines of which nothing was taken over are left out, just as distribute refuses them.
  return flowLines
    .all((line) => line.flowId === Number(flowId) && line.takeNumber > 0)
    .filter(({ refId }) => !skuId || refId === Number(skuId))
    .reverse()
    .map(({ id, refId, takeNumber }) => {
      // In the workshop a line is a bundle, and its SKU comes from the ticket. At the tail there
      // is no ticket and refId is the SKU, whose code then stands in for the bundle's num.
      const ticket = to === 1 ? tickets.get(refId) : undefined
      const sku = skus.get(ticket?.skuId ?? refId)
      return {
        id: refId,
        number: ticket?.number,
        num: ticket?.num ?? sku.code,
        categoryNum: styles.get(sku.categoryId).categoryNum,
        color: sku.color,
        size: sku.size,
        takeNum: takeNumber,
        handoverId: id,
        step: steps.map((step) => ({ ...step, registerUser: workAt(step.id, Number(flowId), refId) })),
      }
    })
}

/** Who works on a step of a bundle or SKU. */
export function workAt(stepId: number, flowId: number, refId: number): AssignedWork[] {
  const own = sharesAt(stepId, flowId, refId)
  // The whole step is finished when each worker on it is; a step nobody has yet stays at 0.
  const stepFinishStatus = own.length && own.every(({ finished }) => finished) ? 2 : 0
  return own.map((step) => ({
    ...asWorkshopStep(step),
    id: step.id,
    registerUser: step.userId,
    registerUserName: nameOf(step.userId),
    stepFinishStatus,
    isRegister: registersOf(step).length ? 1 : 0,
  }))
}

answer(api.carDistributeDetail, ({ flowId }) => goodsOf(flowId))
answer(api.tailDistributeDetail, ({ flowId, skuId }) => goodsOf(flowId, skuId))

interface Share {
  /**
   * This is compared with the flowId of the flow lines, so it holds a flow and not an order.
   */
  productionOrder: number
  productionStepId: number
  /**
   * The refId of the flow line: a ticket for the workshop, a SKU for the tail.
   */
  feiId: number
  registerUser: number
  distributQuantity: number
}

/**
 * Shares are first checked and built, then added in a second pass, so a refusal at the last one
 * leaves nothing behind from those before it.
 */
function distribute(shares: Share[], stage: Stage, isClaim = false) {
  const added = shares.map((share) => {
    // The ids may come as text from the JSON, and the strict comparisons below would then never
    // match.
    const [flowId, refId, userId] = [share.productionOrder, share.feiId, share.registerUser].map(Number)
    const line = flowLines.find((each) => each.flowId === flowId && each.refId === refId)
    const step = orderSteps.get(share.productionStepId)
    openOrder(step.orderId, stage)
    // This refuses goods that are missing or of which nothing was received, steps of the other
    // stage, and a flow that belongs to another order than the step.
    if (!line?.takeNumber || step.type !== stage || flows.get(flowId).orderId !== step.orderId)
      throw new Refusal('请先接收,后分配')
    const others = sharesAt(step.id, flowId, refId)
    if (others.some((each) => each.userId === userId)) throw new Refusal(`${nameOf(userId)}已分配`)
    // A claim needs a step that nobody has on these goods, whereas somebody who distributes may
    // put a second worker beside the first.
    if (others.length && isClaim) throw new Refusal('该工序已分配')
    // A share is cut down to what was received, without a refusal: 30 asked of a line of 20 gives
    // 20.
    const distributQuantity = Math.min(Number(share.distributQuantity), line.takeNumber)
    // Written as a negation so that NaN, from a quantity that isn't a number, is refused along
    // with 0 and less.
    if (!(distributQuantity > 0)) throw new Refusal('分配数要大于0')
    return { stepId: step.id, userId, flowId, refId, distributQuantity }
  })
  added.forEach((share) => feiSteps.add({ ...share, receiveQuantity: 0, finished: false, createTime: now() }))
  return null
}

/** A worker may take a free step himself. */
answer(api.carDistributeStep, ({ feiSteps: sent }, caller) => {
  const shares = JSON.parse(sent) as Share[]
  // Whoever may distribute is never treated as claiming, even if he holds both rights, so he can
  // give steps to others. Somebody with neither right fails at the demand below.
  const isClaim = !caller.may('carDistributeStep') && caller.may('carSelfDistribute')
  if (!isClaim) demand(caller, 'carDistributeStep')
  if (isClaim && shares.some(({ registerUser }) => Number(registerUser) !== caller.member?.id))
    throw new Refusal('只能认领给自己')
  return distribute(shares, 1, isClaim)
})

// The lists are made into one before distribute sees them, so the batch is checked as a whole and
// added as a whole.
answer(
  api.carBatchDistributeStep,
  ({ feiSteps: sent }) => distribute((JSON.parse(sent) as Share[][]).flat(), 1),
  'carDistributeStep',
)
answer(api.tailDistributeStep, ({ feiSteps: sent }) => distribute(JSON.parse(sent), 2), 'tailDistributeStep')

function remove({ ids }: { ids: string }) {
  const steps = ids.split(',').map((id) => feiSteps.get(id))
  // One step with registers stops the removal of all. A share that is only received can go, and
  // its pieces are free again, since freePieces adds up the shares that remain.
  if (steps.some((step) => registersOf(step).length)) throw new Refusal('该工序已登记，不能删除')
  steps.forEach(({ id }) => feiSteps.remove(id))
  return null
}

answer(api.carDelete, remove, 'carDistributeStep')
answer(api.productionTailDelete, remove, 'tailDistributeStep')

/** The caller's own step, if he holds the right that it needs in its stage. */
function ownStep(id: string | number, caller: Caller, workshop: 'carFeiStepReceive' | 'carFeiStepRegister') {
  const step = feiSteps.get(id)
  // Ownership comes before the right: nobody receives or registers on another's share, whatever he
  // may do otherwise.
  if (step.userId !== caller.member?.id) throw new Refusal('该工序不是分配给您的')
  // The caller names the workshop's right; at the tail its counterpart is asked for instead. The
  // stage is known only once the step is found, so this can't be left to answer.
  const tail = workshop === 'carFeiStepReceive' ? 'tailFeiStepReceive' : 'tailFeiStepRegister'
  demand(caller, stageOf(step) === 1 ? workshop : tail)
  return step
}

/**
 * The rules give back a text if something is wrong and nothing if all is well; this turns the text
 * into a refusal.
 */
function refuse(fault?: string) {
  if (fault) throw new Refusal(fault)
}

answer(fei.felStepReceive, ({ id, receiveQuantity }, caller) => {
  const step = ownStep(id, caller, 'carFeiStepReceive')
  refuse(
    stageOf(step) === 1
      ? workshopRules.receive(asWorkshopStep(step), receiveQuantity)
      : workbenchRules.receive(asWorkbenchStep(step), receiveQuantity),
  )
  // The workshop's rule sees this worker's share alone, so what others have already received of
  // the same pieces has to be checked here.
  if (Number(receiveQuantity) > freePieces(step)) throw new Refusal(`该工序只剩${freePieces(step)}件可接收`)
  // Pieces may be received in several goes. Without Number, a quantity sent as text would be
  // appended to the sum instead of added.
  step.receiveQuantity += Number(receiveQuantity)
  return null
})

interface Work {
  feiStepId: string | number
  qualifiedQuantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
}

/** 0 stands for an empty field. */
const given = (count: Quantity) => Number(count) || ''

/**
 * Checks the work at once but books nothing: it returns a function that does. That lets
 * carBatchAdd check all its rows before the first is stored.
 */
function register(step: FeiStep, { qualifiedQuantity, inferiorQuantity, reworkQuantity }: Work) {
  const work = {
    quantity: given(qualifiedQuantity),
    inferiorQuantity: given(inferiorQuantity),
    reworkQuantity: given(reworkQuantity),
  }
  const added = { feiStepId: step.id, createTime: now(), inferiorQuantity: 0, reworkQuantity: 0 }
  if (stageOf(step) === 1) {
    // The workshop counts good pieces; the others come back as they were told.
    refuse(workshopRules.register(asWorkshopStep(step), qualifiedQuantity))
    return () => registers.add({ ...added, quantity: Number(qualifiedQuantity) })
  }
  // The tail's rule gets empty texts in place of zeros; Number turns them back into 0 for the
  // register.
  refuse(workbenchRules.register(asWorkbenchStep(step), work))
  return () =>
    registers.add({
      ...added,
      quantity: Number(work.quantity),
      inferiorQuantity: Number(work.inferiorQuantity),
      reworkQuantity: Number(work.reworkQuantity),
    })
}

// The last pair of brackets does the booking; without it the work would be checked and then lost.
answer(fei.registerFel, (sent, caller) => {
  register(ownStep(sent.feiStepId, caller, 'carFeiStepRegister'), sent as unknown as Work)()
  return null
})

answer(
  api.carBatchAdd,
  ({ register: sent }, caller) => {
    const works = JSON.parse(sent) as Work[]
    // Each row is checked against what is stored, not against the other rows. With 8 pieces left,
    // two rows of 8 for one step could both pass, so a step may come only once.
    if (new Set(works.map(({ feiStepId }) => feiStepId)).size < works.length) throw new Refusal('数据重复')
    // The map runs through all checks before forEach books anything; joining the two into one loop
    // would leave half a batch stored after a refusal.
    works.map((work) => register(ownStep(work.feiStepId, caller, 'carFeiStepRegister'), work)).forEach((book) => book())
    return null
  },
  'carBatchAddRegister',
)

/** Statistics are sums over registers: a correction is one more of them. */
answer(
  fei.carRegisterUpdate,
  ({ feiStepId, qualifiedQuantity }, caller) => {
    const step = ownStep(feiStepId, caller, 'carFeiStepRegister')
    const before = asWorkshopStep(step)
    refuse(workshopRules.correct(before, qualifiedQuantity))
    // The new total is sent and the difference is booked: 17 where 20 stood adds a register of -3,
    // dated now, and the earlier ones stay untouched.
    const quantity = Number(qualifiedQuantity) - Number(before.quantity)
    registers.add({ feiStepId: step.id, quantity, inferiorQuantity: 0, reworkQuantity: 0, createTime: now() })
    return null
  },
  'carRegisterUpdate',
)

answer(fei.registerFinish, ({ feiStepId }, caller) => {
  const step = ownStep(feiStepId, caller, 'carFeiStepRegister')
  refuse(
    stageOf(step) === 1 ? workshopRules.finish(asWorkshopStep(step)) : workbenchRules.finish(asWorkbenchStep(step)),
  )
  // Finishing sets a mark and leaves the quantities alone; asWorkbenchStep reads the mark to tell
  // whether the next step's goods are ready.
  step.finished = true
  return null
})

// This switches the mark either way, on anybody's share and without the rules of finishing. The
// right depends on the stage, so it is demanded inside.
answer(api.updateCarTailFinishStatus, ({ feiStepId }, caller) => {
  const step = feiSteps.get(feiStepId)
  demand(caller, stageOf(step) === 1 ? 'updateCarFinishStatus' : 'updateTailFinishStatus')
  step.finished = !step.finished
  return null
})

/**
 * What was received stays with the worker, so he can register it again. With no registers left,
 * the share may also be removed.
 */
function clearRegisters({ feiStepId }: { feiStepId: string }) {
  const step = feiSteps.get(feiStepId)
  registersOf(step).forEach(({ id }) => registers.remove(id))
  step.finished = false
  return null
}

answer(api.carClearRegister, clearRegisters, 'carClearRegister')
answer(api.tailClearRegister, clearRegisters, 'tailClearRegister')
