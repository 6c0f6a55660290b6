// What the workers do with their shares: they receive, register and finish.
import * as fei from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import type { Quantity } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { workbenchRules, workshopRules, type WorkType } from '@/domain/production/pieceWork/feiStep'
import type { WorkRegister } from '@/domain/production/pieceWork/workerTasks'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { tickets } from '../cutting/tickets'
import { orders } from '../orders/orders'
import { endWork, tellThrough } from '../orders/turns'
import { demandStillHere } from './clearing'
import { feiSteps, type FeiStep } from './feiSteps'
import { registerAt } from './placedWork'
import { doneAt } from './registers'
import { addRegister, asWorkbenchStep, asWorkshopStep, finishShare, freePieces, shareIn, stepOf } from './shares'

type Rights = Record<'receive' | 'register' | 'finish', PermissionCode[]>

/**
 * Finishing a share takes the same right as registering on it.
 */
const byHand = (receive: PermissionCode, register: PermissionCode): Rights => ({
  receive: [receive],
  register: [register],
  finish: [register],
})

/** Any of them will do. Inspection has two workbenches, with rights of their own. */
const rights: Partial<Record<WorkType, Rights>> = {
  [stepTypes.workshop]: byHand('carFeiStepReceive', 'carFeiStepRegister'),
  [stepTypes.tail]: byHand('tailFeiStepReceive', 'tailFeiStepRegister'),
  [stepTypes.finishing]: byHand('qualityTailReceive', 'qualityTailRegister'),
  [stepTypes.inspection]: {
    receive: ['qualityInspectionReceive', 'batchQualityReceive'],
    register: ['qualityInspectionRegister', 'batchQualityRegister'],
    finish: ['qualityInspectionRegister', 'batchFeiStepFinish'],
  },
}

/** The caller's own share, if he holds the right that it needs in its stage. Who may see another's list may help him. */
function ownShare(id: string | number, caller: Caller, act: keyof Rights) {
  const share = feiSteps.get(id)
  // Helping lifts only the demand that the share be his own, and only in inspection. The right for
  // the act itself is still checked below.
  const helps = share.type === stepTypes.inspection && caller.may('qualityListChangeUser')
  if (share.userId !== caller.member?.id && !helps) throw new Refusal('该工序不是分配给您的')
  // A type without an entry in rights is refused here, before its rights are looked up.
  const needed = rights[share.type]
  if (!needed) throw new Refusal('该工序不能在此操作')
  if (!needed[act].some((right) => caller.may(right))) throw new Refusal('您没有此操作的权限')
  return share
}

/** Of several shares the refusal names the one that it means. */
function refuse(fault?: string, name = '') {
  // The rules answer with the text of a fault, or with nothing if all is well; only a text stops
  // the act.
  if (fault) throw new Refusal(name + fault)
}

const bundleOf = (share: FeiStep) => (inWorkshop(share) ? `扎号${tickets.get(share.refId).number}：` : '')

const inWorkshop = ({ type }: FeiStep) => type === stepTypes.workshop

answer(
  fei.felStepReceive,
  ({ id, receiveQuantity }, caller) => {
    const share = ownShare(id, caller, 'receive')
    // Workshop and workbench have rules of their own, each of which needs the share in its own
    // form.
    refuse(
      inWorkshop(share)
        ? workshopRules.receive(asWorkshopStep(share), receiveQuantity)
        : workbenchRules.receive(asWorkbenchStep(share), receiveQuantity),
    )
    // The rules look at the share alone. This looks at the pieces still free at the step: if 4 are
    // free, 5 are refused even where the share would allow them.
    if (Number(receiveQuantity) > freePieces(share)) throw new Refusal(`该工序只剩${freePieces(share)}件可接收`)
    // Number keeps this an addition; a quantity sent as text would otherwise be appended, 3 and
    // '5' giving '35'.
    share.receiveQuantity += Number(receiveQuantity)
    endWork(share, caller)
  },
  byRecord,
)

type Work = Sent<WorkRegister>

/** 0 stands for an empty field. */
const given = (count: Quantity) => Number(count) || ''

/**
 * Checks at once but books only when the returned function is called. That lets a batch check all
 * its entries before the first is booked.
 */
function register(share: FeiStep, { qualifiedQuantity, inferiorQuantity, reworkQuantity }: Work, name = '') {
  if (inWorkshop(share)) {
    // The workshop counts good pieces; the others come back as they were told.
    refuse(workshopRules.register(asWorkshopStep(share), qualifiedQuantity), name)
    return () => addRegister(share, { quantity: Number(qualifiedQuantity) })
  }
  // The rules get the fields as typed, with 0 as an empty one. On booking, Number turns the empty
  // text back into 0.
  const typed = {
    quantity: given(qualifiedQuantity),
    inferiorQuantity: given(inferiorQuantity),
    reworkQuantity: given(reworkQuantity),
  }
  refuse(workbenchRules.register(asWorkbenchStep(share), typed))
  return () =>
    addRegister(share, {
      quantity: Number(typed.quantity),
      inferiorQuantity: Number(typed.inferiorQuantity),
      reworkQuantity: Number(typed.reworkQuantity),
    })
}

answer(
  fei.registerFel,
  (sent, caller) => {
    // An entry with feiId names a place instead of a share and goes to registerAt. Otherwise the
    // booking follows its check immediately.
    if ('feiId' in sent) registerAt(sent, caller)
    else register(ownShare(sent.feiStepId, caller, 'register'), sent)()
  },
  byRecord,
)

answer(
  api.carBatchAdd,
  ({ register: sent }, caller) => {
    const works = JSON.parse(sent) as Work[]
    // Each entry is checked against the share as it was before the batch. With 10 pieces open, two
    // entries of 6 for one share would both pass and book 12.
    if (new Set(works.map(({ feiStepId }) => feiStepId)).size < works.length) throw new Refusal('数据重复')
    const shares = works.map(({ feiStepId }) => ownShare(feiStepId, caller, 'register'))
    // All checks are through before anything is booked, so one refused entry leaves the whole
    // batch unbooked. Shares and works have the same order, hence the common index.
    const bookings = shares.map((share, place) => register(share, works[place], bundleOf(share)))
    bookings.forEach((book) => book())
  },
  'carBatchAddRegister',
)

answer(
  fei.carRegisterUpdate,
  ({ feiStepId, qualifiedQuantity }, caller) => {
    const share = ownShare(feiStepId, caller, 'register')
    refuse(workshopRules.correct(asWorkshopStep(share), qualifiedQuantity))
    // The worker sends the new total, and the difference is booked. From 10 to 7 gives more = -3:
    // demandStillHere is asked about 3 pieces, then a register of -3 is added. It must be asked
    // first, while nothing has been changed.
    const more = Number(qualifiedQuantity) - doneAt(share).quantity
    demandStillHere(share, -more)
    addRegister(share, { quantity: more })
    // With fewer pieces done, the share is open again. A higher total leaves the mark as it is.
    if (more < 0) share.finished = false
  },
  'carRegisterUpdate',
)

answer(
  fei.registerFinish,
  ({ feiStepId }, caller) => {
    const share = ownShare(feiStepId, caller, 'finish')
    refuse(
      inWorkshop(share) ? workshopRules.finish(asWorkshopStep(share)) : workbenchRules.finish(asWorkbenchStep(share)),
    )
    finishShare(share)
    const { type } = share
    // Told only after the share is finished, so that its new state counts. Other types of work end
    // with the share itself.
    if (type === stepTypes.workshop || type === stepTypes.tail)
      tellThrough(type, orders.get(stepOf(share).orderId), caller)
  },
  byRecord,
)

answer(
  api.updateCarTailFinishStatus,
  ({ feiStepId }, caller) => {
    // The stage decides which right is needed, so the share is read before the right is demanded.
    // Whatever is not the workshop's is looked for at the tail.
    const stage = inWorkshop(feiSteps.get(feiStepId)) ? stepTypes.workshop : stepTypes.tail
    demand(caller, stage === stepTypes.workshop ? 'updateCarFinishStatus' : 'updateTailFinishStatus')
    const share = shareIn(stage, feiStepId)
    // A switch: a second call takes the mark back.
    share.finished = !share.finished
  },
  byRecord,
)
