import { reactive } from 'vue'
import { carRegisterUpdate, felStepReceive, registerFel, registerFinish } from '@/api/production/feiApi'
import { carBatchAdd } from '@/api/production/productionApi'
import { useDraft } from '@/components/forms/useDraft'
import { useCounts } from '@/components/quantities/useCounts'
import { accSub, type Quantity } from '@/domain/arithmetic'
import { workshopRules, type WorkshopStep } from '@/domain/production/pieceWork/feiStep'
import type { WorkRegister } from '@/domain/production/pieceWork/workerTasks'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'

/** A worker's step in the workshop. */
export interface OwnStep extends WorkshopStep {
  feiStepId: number | ''
}

const registerOf = ({ feiStepId, inferiorQuantity, reworkQuantity }: OwnStep, finished: Quantity): WorkRegister => ({
  feiStepId: Number(feiStepId),
  qualifiedQuantity: finished!,
  inferiorQuantity: inferiorQuantity || 0,
  reworkQuantity: reworkQuantity || 0,
})

/** What a worker does with his steps, and what he types of them; `renew` reads them again. */
export function useStepWork(renew: () => unknown) {
  const idOf = ({ feiStepId }: OwnStep) => feiStepId
  const typed = reactive({ receiving: {}, finishing: {} })
  useDraft(typed)
  const receiving = useCounts(idOf, undefined, typed.receiving)
  /** At first all that he can finish. */
  const openOf = ({ receiveQuantity, quantity }: OwnStep) => Math.max(accSub(receiveQuantity, quantity), 0) || ''
  const finishing = useCounts(idOf, openOf, typed.finishing)

  const bookingsOf = (counts: typeof receiving, adds: 'receiveQuantity' | 'quantity', steps: readonly OwnStep[]) =>
    Object.fromEntries(steps.map((step) => [step.feiStepId, [step[adds], counts.of(step)] as const]))
  const allRegistered = (steps: readonly OwnStep[]) => bookingsOf(finishing, 'quantity', steps)

  const action = (
    counts: typeof receiving,
    faultIn: (step: OwnStep, typed: Quantity) => string | undefined,
    post: (step: OwnStep, typed: Quantity) => Promise<unknown>,
    success = '',
    /** What the typed count is added to. */
    adds?: 'receiveQuantity' | 'quantity',
  ) =>
    posting(
      { renew, books: (step: OwnStep) => (adds ? bookingsOf(counts, adds, [step]) : {}) },
      async (step: OwnStep) => {
        const typed = counts.of(step)
        const fault = faultIn(step, typed)
        if (fault) return toast(fault)
        await post(step, typed)
        counts.registered(step)
        if (success) toastSuccess(success)
      },
    )

  return {
    receiving,
    finishing,
    receive: action(
      receiving,
      workshopRules.receive,
      ({ feiStepId: id }, typed) => felStepReceive({ id, receiveQuantity: typed! }),
      '接收成功',
      'receiveQuantity',
    ),
    register: action(
      finishing,
      workshopRules.register,
      (step, typed) => registerFel(registerOf(step, typed)),
      '',
      'quantity',
    ),
    finish: action(finishing, workshopRules.finish, ({ feiStepId }) => registerFinish({ feiStepId }), '已完成'),
    correct: action(
      finishing,
      workshopRules.correct,
      ({ feiStepId }, typed) => carRegisterUpdate({ feiStepId, qualifiedQuantity: typed! }),
      '已修改成功',
    ),
    /** One step that can't be registered stops them all. */
    registerAll: posting(
      { renew, books: allRegistered },
      async (steps: readonly (OwnStep & { feiNumber: number })[]) => {
        if (!steps.length) return toast('请选择操作数据')
        for (const step of steps) {
          const fault = workshopRules.register(step, finishing.of(step))
          if (fault) return toast(`扎号${step.feiNumber}：${fault}`)
        }
        await carBatchAdd({ register: JSON.stringify(steps.map((step) => registerOf(step, finishing.of(step)))) })
        steps.forEach(finishing.registered)
      },
    ),
  }
}
