// A fei step: one worker's share of one production step, on a bundle in the workshop, on a SKU from there on.
// He receives pieces, registers what he did with them, and finishes. Each set of rules answers why he can't, or nothing
// when he can. All counts are pieces.
import { accAdd, accSub, type Quantity } from '../../arithmetic'
import { isPositiveWhole } from '../../numberRules'
import { isSameCode } from '../../options'
import { openOrDone, stateLabel, type StateLabel } from '../../states'
import type { stepTypes } from '../order'

/** Where workers have shares of the work. */
export type WorkType = (typeof stepTypes)['cutting' | 'workshop' | 'tail' | 'finishing' | 'inspection' | 'rework']

const whole = (field: string, typed: Quantity) =>
  isPositiveWhole(typed) ? undefined : `${field}只能输入正整数，且不为0，不为空格`

const exceeds = (typed: Quantity, most: Quantity, message: string) =>
  Number(typed) > Number(most) ? `${message}(${Number(most)})` : undefined

const isEmpty = (typed: Quantity) => (typed ?? '') === ''

/** What a worker does next: register the pieces that he has, receive others, finish his step. */
const nextAct = (inHand: Quantity, toCome: Quantity) =>
  Number(inHand) > 0 ? 'register' : Number(toCome) > 0 ? 'receive' : 'finish'

/** A worker's step in the workshop. */
export interface WorkshopStep {
  distributQuantity: Quantity
  receiveQuantity: Quantity
  /** The good ones among the registered pieces. */
  quantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
  /** 0 while nothing has been received. */
  receiveStatus: number
  /** A code of `openOrDone`. */
  finishStatus: number
}

export const workshopRules = {
  receive({ distributQuantity, receiveQuantity, finishStatus }: WorkshopStep, typed: Quantity) {
    const open = accSub(distributQuantity, receiveQuantity)
    if (finishStatus === openOrDone.done) return '已完成,不能再接收'
    if (!open) return '分配数-已接收数等于0'
    return whole('接收数', typed) ?? exceeds(typed, open, '接收数量不能大于分配数量-已接收数')
  },

  register({ receiveQuantity, quantity, receiveStatus, finishStatus }: WorkshopStep, typed: Quantity) {
    const open = accSub(receiveQuantity, quantity)
    if (finishStatus === openOrDone.done) return '已完成,不能再操作'
    if (!receiveStatus) return '请先接收,后完工'
    if (isEmpty(typed)) return '填写完工数'
    return exceeds(typed, open, '完工数量不能大于已接收数-已完工数') ?? whole('完工数', typed)
  },

  finish({ receiveQuantity, quantity, finishStatus }: WorkshopStep) {
    const open = accSub(receiveQuantity, quantity)
    if (finishStatus === openOrDone.done) return '已完成,不能再操作'
    if (open) return `该数据还有可完工数${open}`
  },

  /** The typed count takes the place of the registered one. */
  correct({ receiveQuantity, quantity, receiveStatus }: WorkshopStep, typed: Quantity) {
    if (!receiveStatus) return '请先接收,后修改'
    if (!Number(quantity)) return '请先完工后，再进行修改'
    if (!isPositiveWhole(typed)) return '填写修改数'
    return exceeds(typed, receiveQuantity, '修改数不能大于已接收数')
  },

  next({ distributQuantity, receiveQuantity, quantity, finishStatus }: WorkshopStep) {
    if (finishStatus === openOrDone.done) return
    return nextAct(accSub(receiveQuantity, quantity), accSub(distributQuantity, receiveQuantity))
  },
}

/** How a worker's step stands in the lists of tail, finishing and inspection. */
export const feiStepStatuses = { underWay: 0, finished: 2, received: 3, waiting: 4 } as const

export const feiStepStates: Record<number, StateLabel> = {
  [feiStepStatuses.waiting]: stateLabel('待接收'),
  [feiStepStatuses.received]: stateLabel('已接收'),
  [feiStepStatuses.underWay]: stateLabel('未完成'),
  [feiStepStatuses.finished]: stateLabel('已完成'),
}

/** In place of the neighbour that a first or last step lacks. */
export const noStep = -1

/** A worker's step at the tail, in finishing or in inspection. */
export interface WorkbenchStep {
  receivedQuantity: Quantity
  /** What he can still receive. */
  registrableQuantity: Quantity
  registerQuantity: Quantity
  registerInferiorQuantity: Quantity
  registerReworkQuantity: Quantity
  receiveStatus: number
  /** Or `noStep`: this is the first. */
  previousStepId: number | string
  /** A code of `openOrDone`. */
  previousFinishStatus: number
  /** Or `noStep`: this is the last. */
  nextStepId: number | string
  /** Finished pieces that are not booked for stock-in yet. */
  notSubmit: Quantity
}

/** Good, defective and reworked pieces as the worker types them. */
export interface TypedWork {
  quantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
}

export const registeredAt = (step: WorkbenchStep) =>
  accAdd(accAdd(step.registerQuantity, step.registerInferiorQuantity), step.registerReworkQuantity)

export const openAt = (step: WorkbenchStep) => accSub(step.receivedQuantity, registeredAt(step))

export const receivableAt = ({ registrableQuantity }: WorkbenchStep) => Math.max(Number(registrableQuantity), 0)

export const workbenchRules = {
  receive(step: WorkbenchStep, typed: Quantity) {
    const open = receivableAt(step)
    return exceeds(typed, open, '接收数量不能大于可接收数') ?? whole('接收数', typed)
  },

  register(step: WorkbenchStep, { quantity, inferiorQuantity, reworkQuantity }: TypedWork) {
    const good = quantity === 0 ? '' : quantity // 0 was worked out, "0" was typed
    if (!step.receiveStatus) return '请先接收,后完工'
    if ([good, inferiorQuantity, reworkQuantity].every(isEmpty)) return '合格数,次品数,返工数必须填一项'
    const fields = { 合格数: good, 返工数: reworkQuantity, 次品数: inferiorQuantity }
    const wrong = Object.entries(fields).find(([, typed]) => !isEmpty(typed) && !isPositiveWhole(typed))
    if (wrong) return whole(...wrong)
    const sum = accAdd(accAdd(good, inferiorQuantity), reworkQuantity)
    if (sum > openAt(step)) return `完工数量不能大于已接收数(${Number(step.receivedQuantity)})`
  },

  finish(step: WorkbenchStep) {
    const open = openAt(step)
    if (receivableAt(step)) return '可接收数不为0'
    if (!isSameCode(step.previousStepId, noStep) && step.previousFinishStatus !== openOrDone.done)
      return '上一道工序未完成'
    if (!registeredAt(step)) return '该数据没有完工数'
    if (open) return `该数据还有可完工数(${open})`
  },

  /** Nothing, while the step before it is not through. */
  next(step: WorkbenchStep) {
    const act = nextAct(openAt(step), receivableAt(step))
    return act === 'finish' && workbenchRules.finish(step) ? undefined : act
  },

  bookStock({ notSubmit, nextStepId, previousFinishStatus }: WorkbenchStep) {
    if (!Number(notSubmit)) return '没有可预约入库数'
    if (!isSameCode(nextStepId, noStep)) return '非最后一道工序,不能预约入库'
    if (previousFinishStatus !== openOrDone.done) return '上一道工序未完成'
  },
}
