// Orders keep the steps as the style had them when it was put out.
import { Refusal } from '../../refusal'
import { styleSteps } from '../../styles/steps/styleSteps'
import type { StepCopy } from '../orders/orderSteps'

/** The style's steps of some types; only those named by their ids, joined by ",", if any are. */
export function stepsOfStyle(categoryId: number, types: readonly number[], ids?: string): StepCopy[] {
  const named = ids?.split(',').filter(Boolean).map(Number)
  const own = styleSteps.all((step) => step.categoryId === categoryId)
  if (named?.some((id) => !own.some((step) => step.id === id))) throw new Refusal('款式的工序已修改，请重新选择工序')
  return own
    .filter((step) => types.includes(step.type) && (named?.includes(step.id) ?? true))
    .sort((one, other) => one.type - other.type || one.sort - other.sort)
    .map(({ type, name, price, technical, isOpen, isCount, time }, place) => ({
      type,
      name,
      technical,
      isOpen,
      isCount,
      time,
      price: Number(price),
      miPrice: '',
      sort: place + 1,
    }))
}
