/*
 * Reads a production order's steps and saves them as one JSON string. After a lost answer the
 * steps are read again, to tell whether the save went through.
 */
import { productionStepList, saveProductionStep } from '@/api/production/productionApi'
import type { Id } from '@/domain/id'
import { stages } from '@/domain/production/order'
import type { SetStep } from '@/domain/production/pieceWork/stepSetup'
import { sendOnce } from '@/utils/sending/sendOnce'

export const readSteps = (productionOrder: Id) =>
  productionStepList({ productionOrder, type: stages.join(), businessType: 2 })

/** The steps of all stages, which the server keeps as one list. */
export function saveSteps(steps: readonly SetStep[]) {
  // JSON.stringify drops undefined fields, so each missing value gets a default; fields not named
  // here aren't sent.
  const sent = steps.map(({ id, productionOrder, type, name, sort, isRegister, ...step }) => ({
    id,
    productionOrder,
    type,
    name,
    sort,
    isRegister,
    price: step.price ?? '',
    miPrice: step.miPrice ?? '',
    technical: step.technical ?? '',
    time: step.time ?? '',
    isOpen: step.isOpen ?? 0,
    isCount: step.isCount ?? 0,
  }))
  return sendOnce(saveProductionStep, { steps: JSON.stringify(sent) }, async (asked) => {
    // The order is taken from the first step, so all steps must belong to one order.
    const [{ productionOrder }] = JSON.parse(asked.steps) as SetStep[]
    return [{ steps: await readSteps(productionOrder) }]
  })
}
