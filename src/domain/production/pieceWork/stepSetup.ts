// An order's steps as they are set up: stage by stage, and saved all at once.
import type { PermissionCode } from '@/config/functions'
import { usualStep, type LibraryStep } from '../../styles/steps'
import { stages, stepTypes, type Stage } from '../order'
import type { OrderStep, SentOrderStep } from '../orderSteps'

/** A step that is new to the order has no id yet. */
export type SetStep = SentOrderStep

export const stepStages: { type: Stage; title: string; right: PermissionCode }[] = [
  { type: stepTypes.cutting, title: '裁床工序', right: 'productionBedStepSet' },
  { type: stepTypes.workshop, title: '车间工序', right: 'productionCarStepSet' },
  { type: stepTypes.tail, title: '尾部工序', right: 'productionTailStepSet' },
]

export const stepsIn = <Step extends { type: number }>(steps: readonly Step[], stage: Stage) =>
  steps.filter(({ type }) => type === stage)

/** The order's whole list, with these steps in place of those of their stage; they are numbered through all stages. */
export const withStage = (steps: readonly SetStep[], stage: Stage, own: readonly SetStep[]): SetStep[] =>
  stages
    .flatMap((each) => (each === stage ? own : stepsIn(steps, each)))
    .map((step, place) => ({ ...step, sort: place + 1 }))

/**
 * Steps of an earlier order take the place of those that are there, but for the ones on which work is registered. One of
 * the same name stays the same step: its people keep their pieces.
 */
export function takenOver(own: readonly SetStep[], earlier: readonly OrderStep[], productionOrder: number): SetStep[] {
  const worked = own.filter(({ isRegister }) => isRegister === 1)
  const imported = earlier.map((step): SetStep => {
    const same = own.find(({ name }) => name === step.name)
    return same && worked.includes(same) ? same : { ...step, id: same?.id ?? '', isRegister: 0, productionOrder }
  })
  return [...worked.filter((step) => !imported.includes(step)), ...imported]
}

/** Steps that go although somebody has received pieces for them. */
export const takenAway = (before: readonly OrderStep[], after: readonly SetStep[]) =>
  before.filter(({ id, receivedBy }) => receivedBy && !after.some((step) => step.id === id))

/** A step of the library for an order. What every style has keeps its price hidden. */
export const fromLibrary = (
  { name, price, miPrice, technical, time, isOpen, isCount, isDefault }: LibraryStep,
  stage: Stage,
  productionOrder: number,
  sort: number,
): SetStep => ({
  id: '',
  name,
  type: stage,
  productionOrder,
  price: Number(price) || 0,
  miPrice: miPrice ? Number(miPrice) : '',
  technical,
  time: time ? Number(time) : '',
  isOpen: isDefault === usualStep || isOpen === 1 ? 1 : 0,
  isCount: isCount === 1 ? 1 : 0,
  isRegister: 0,
  sort,
})
