import { carRegisterUpdate, felStepReceive, registerFel, registerFinish } from '@/api/feiApi'
import { carBatchAdd } from '@/api/productionApi'
import { accSub } from '@/domain/arithmetic'
import { workshopRules, type WorkshopStep } from '@/domain/production/feiStep'
import type { WorkRegister } from '@/domain/production/workerTasks'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/posting'

/** A worker's step in the workshop with what he types. */
export interface OpenStep extends WorkshopStep {
  feiStepId: number | ''
  receiving: number | string
  /** The pieces that he has finished; at first all that he can. */
  finishing: number | string
}

export function openStep<Step extends WorkshopStep>(step: Step) {
  const open = accSub(step.receiveQuantity, step.quantity)
  return { ...step, receiving: '', finishing: open > 0 ? open : '' } as Step & OpenStep
}

const registerOf = ({ feiStepId, finishing, inferiorQuantity, reworkQuantity }: OpenStep): WorkRegister => ({
  feiStepId: Number(feiStepId),
  qualifiedQuantity: finishing,
  inferiorQuantity: inferiorQuantity || 0,
  reworkQuantity: reworkQuantity || 0,
})

/** What was typed counts once, however soon the next tap comes. */
const clear = (step: OpenStep) => void (step.receiving = step.finishing = '')

/** What a worker does with his steps; `renew` reads them again. */
export function useStepWork(renew: () => unknown) {
  const action = (
    faultIn: (step: OpenStep) => string | undefined,
    post: (step: OpenStep) => Promise<unknown>,
    success = '',
  ) =>
    posting({ renew }, async (step: OpenStep) => {
      const fault = faultIn(step)
      if (fault) return toast(fault)
      await post(step)
      clear(step)
      if (success) toastSuccess(success)
    })

  return {
    receive: action(
      (step) => workshopRules.receive(step, step.receiving),
      ({ feiStepId: id, receiving }) => felStepReceive({ id, receiveQuantity: receiving }),
      '接收成功',
    ),
    register: action(
      (step) => workshopRules.register(step, step.finishing),
      (step) => registerFel(registerOf(step)),
    ),
    finish: action(workshopRules.finish, ({ feiStepId }) => registerFinish({ feiStepId }), '已完成'),
    correct: action(
      (step) => workshopRules.correct(step, step.finishing),
      ({ feiStepId, finishing }) => carRegisterUpdate({ feiStepId, qualifiedQuantity: finishing }),
      '已修改成功',
    ),
    /** One step that can't be registered stops them all. */
    registerAll: posting({ renew }, async (steps: readonly (OpenStep & { feiNumber: number })[]) => {
      if (!steps.length) return toast('请选择操作数据')
      for (const step of steps) {
        const fault = workshopRules.register(step, step.finishing)
        if (fault) return toast(`扎号${step.feiNumber}：${fault}`)
      }
      await carBatchAdd({ register: JSON.stringify(steps.map(registerOf)) })
      steps.forEach(clear)
    }),
  }
}
