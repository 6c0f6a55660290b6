/*
 * This gives a page the actions on a worker's steps: receive, register, finish, correct and
 * register several at once. An action first makes sure that it judges current figures, then reads
 * the typed count, checks it against the workshop rules and sends it; only after success is the
 * row marked as outdated. That mark makes the next action on the row read the steps again, so a
 * quick second tap is not judged by old numbers. Typed counts are kept by step id in one reactive
 * draft that both count fields share.
 */
import { reactive } from 'vue'
import { carRegisterUpdate, feiDetail, felStepReceive, registerFel } from '@/api/production/feiApi'
import { carBatchAdd } from '@/api/production/productionApi'
import { useDraft } from '@/components/forms/useDraft'
import { useCounts } from '@/components/quantities/useCounts'
import { accSub, type Quantity } from '@/domain/arithmetic'
import { asId } from '@/domain/id'
import { workshopRules, type WorkshopStep } from '@/domain/production/pieceWork/feiStep'
import type { WorkRegister } from '@/domain/production/pieceWork/workerTasks'
import { bookedSince } from '@/pages/workbench/parts/bookedSince'
import { finishOnce } from '@/pages/workbench/parts/finishOnce'
import { joinChanges } from '@/utils/changes/joinChanges'
import { toast, toastNote, toastSuccess } from '@/utils/messages'
import { nothingToTell } from '@/utils/nothingToTell'
import type { Bookings } from '@/utils/sending/bookings'
import { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'

/** A worker's step in the workshop. */
export interface OwnStep extends WorkshopStep {
  /**
   * It may be empty, so it goes through asId wherever a proper id is needed.
   */
  feiStepId: number | ''
}

/** It adds to what is registered: here only good pieces are typed. */
const registerOf = ({ feiStepId }: OwnStep, finished: Quantity): WorkRegister => ({
  feiStepId: asId(feiStepId),
  qualifiedQuantity: finished!,
  inferiorQuantity: 0,
  reworkQuantity: 0,
})

interface Steps<Step extends OwnStep> {
  /** Reads them again. */
  renew: () => unknown
  /** A step as it was read last. */
  newest: (step: Step) => Step | undefined
  /** The number of the step's ticket. */
  ticketOf: (step: Step) => string | undefined
}

/** What a worker does with his steps, and what he types of them. */
export function useStepWork<Step extends OwnStep>({ renew, newest, ticketOf }: Steps<Step>) {
  // Counts are kept by id and not by row, so they stay with their step when a new reading replaces
  // the row objects.
  const idOf = ({ feiStepId }: OwnStep) => feiStepId
  const typed = reactive<Record<'receiving' | 'finishing', Record<string, Quantity>>>({ receiving: {}, finishing: {} })
  // The draft holds the same object that both counts are given below, so what is typed there is
  // what is kept.
  useDraft(typed)
  const receiving = useCounts(idOf, undefined, typed.receiving)
  const receivedOf = ({ receiveQuantity }: OwnStep) => receiveQuantity
  // What is still open is proposed: 20 received and 12 finished give 8. With nothing open, or more
  // finished than received, the field stays empty instead of showing 0.
  const openOf = (step: OwnStep) => Math.max(accSub(receivedOf(step), step.quantity), 0) || ''
  const finishing = useCounts(idOf, openOf, typed.finishing, receivedOf)
  /** What he saw when he tapped; where that was nothing yet, what his receipt has brought. */
  const registering = { ...finishing, of: (step: Step) => finishing.of(step) || finishing.of(newest(step) ?? step) }
  /** What is proposed as finished corrects nothing. */
  const correcting = { ...finishing, of: (step: Step) => typed.finishing[idOf(step)] }

  // Each booking pairs the figure as last read with the amount that is being added to it.
  const receipt = (step: Step): Bookings => ({
    [`received ${step.feiStepId}`]: [newest(step)?.receiveQuantity, receiving.of(step)],
  })
  const registration = (step: Step): Bookings => ({
    [`registered ${step.feiStepId}`]: [newest(step)?.quantity, registering.of(step)],
  })
  const correction = (step: Step): Bookings => {
    // A correction types the new total, while a booking wants the change: 15 corrected to 20 is
    // booked as 5, and 15 corrected to 10 as -5.
    const { quantity } = newest(step) ?? step
    return { [`registered ${step.feiStepId}`]: [quantity, accSub(correcting.of(step), quantity)] }
  }

  /** All shares of the step's bundle. */
  async function shares(step: Step) {
    // The whole ticket is read, since a bundle's step can be shared among several workers.
    const { steps } = await feiDetail({ num: ticketOf(step) })
    return steps.map((share) => ({ ...share, id: asId(share.feiStepId) }))
  }
  const booked = async (step: Step) => (await shares(step)).map((share) => bookedSince(newest(step) ?? step, share))

  /** Rows that don't show yet what was done with them. */
  const outdated = new WeakSet<OwnStep>()

  /** The step with all that has been done, also where the tap came before the figures. */
  async function current(shown: Step) {
    const step = newest(shown) ?? shown
    // Rows are marked by object, so the mark is gone once renew has brought new ones. If renew
    // kept the old objects, each further action would read everything again.
    if (!outdated.has(step)) return step
    // Without fresh figures nothing may be judged, so the action is broken off by throwing; a mere
    // return would let the caller go on.
    if ((await renew()) === false) throw nothingToTell
    const read = newest(shown)
    if (read) return read
    // The row has left the list with the new reading, so there is nothing left to act on and the
    // worker is asked to look again.
    toastNote('数据已更新，请核对后再操作')
    throw nothingToTell
  }

  /** Somebody else may have corrected it since it was shown. */
  async function isMeant(step: Step, quantity: Quantity) {
    // The quantity the worker saw is noted before the reading. It is the common base against which
    // his figure and the server's present one are compared.
    const before = { quantity: step.quantity }
    await renew()
    return (await joinChanges({ quantity }, before, { quantity: newest(step)?.quantity })).agrees
  }

  const action = (
    counts: { of: (step: Step) => Quantity; registered: (step: Step) => void },
    faultIn: (step: OwnStep, typed: Quantity) => string | undefined,
    post: (step: Step, typed: Quantity) => Promise<unknown>,
    success: string,
    books: (step: Step) => Bookings = () => ({}),
  ) =>
    posting({ renew, books }, async (shown: Step) => {
      // The order matters: for a registration, the count may come from the row that this reading
      // brings. If 12 pieces were just received, the shown row still proposes nothing, but the
      // newest one proposes 12.
      const step = await current(shown)
      const typed = counts.of(shown)
      const fault = faultIn(step, typed)
      if (fault) return toast(fault)
      // Only a strict false means that nothing was sent, as when a correction is not confirmed.
      // The row then stays unmarked and no success is told.
      if ((await post(step, typed)) === false) return
      // A post that throws never gets here, so the count is not taken as registered and the row is
      // not marked.
      counts.registered(step)
      outdated.add(step)
      toastSuccess(success)
    })

  // Receiving and finishing also pass a way to read the bundle's shares, by which a repeated
  // sending can be judged. Finishing names no bookings, as it changes no quantity.
  return {
    receiving,
    finishing,
    receive: action(
      receiving,
      workshopRules.receive,
      (step, typed) => sendOnce(felStepReceive, { id: step.feiStepId, receiveQuantity: typed! }, () => booked(step)),
      '接收成功',
      receipt,
    ),
    register: action(
      registering,
      workshopRules.register,
      (step, typed) => registerFel(registerOf(step, typed)),
      '已完工',
      registration,
    ),
    finish: action(
      finishing,
      workshopRules.finish,
      (step) => finishOnce(asId(step.feiStepId), () => shares(step)),
      '已完成',
    ),
    correct: action(
      correcting,
      workshopRules.correct,
      async (step, typed) =>
        (await isMeant(step, typed)) && carRegisterUpdate({ feiStepId: step.feiStepId, qualifiedQuantity: typed! }),
      '已修改成功',
      correction,
    ),
    /** One step that can't be registered stops them all. */
    registerAll: posting(
      { renew, books: (steps: readonly Step[]): Bookings => Object.assign({}, ...steps.map(registration)) },
      async (ticked: readonly (Step & { feiNumber: number })[]) => {
        if (!ticked.length) return toast('请选择操作数据')
        // All steps are checked before anything is sent, so a fault in the third leaves the first
        // two unregistered as well.
        const work: { step: Step; typed: Quantity }[] = []
        for (const shown of ticked) {
          // The entries are evaluated from left to right, so the count is read only after the step
          // is current.
          const [step, typed] = [await current(shown), registering.of(shown)]
          const fault = workshopRules.register(step, typed)
          // With several steps ticked, the message has to name the bundle that is at fault.
          if (fault) return toast(`扎号${shown.feiNumber}：${fault}`)
          work.push({ step, typed })
        }
        // One request carries all the work as a JSON string, so there is no sending step by step
        // that could stop halfway.
        await carBatchAdd({ register: JSON.stringify(work.map(({ step, typed }) => registerOf(step, typed))) })
        for (const { step } of work) {
          finishing.registered(step)
          outdated.add(step)
        }
        toastSuccess('已完工')
      },
    ),
  }
}
