/*
 * Gathers what the form needs to divide an order in the company's own name: steps, crafts,
 * factories and earlier divisions. The five requests run side by side, and a failure of any fails
 * the whole, except for the divisions, which then are simply empty. Steps and crafts are brought
 * into the form's shape before they are returned.
 */
import {
  categoryStepList,
  outStepList,
  processingFactoryList,
  userOutDistributionList,
} from '@/api/production/productionApi'
import { craftList } from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { dividedTypes, stepsIn } from '@/domain/production/puttingOut/division'
import { craftRows } from '@/domain/production/puttingOut/putOutCrafts'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'

const everything = { currentPage: 1, pageSize: 1000 }

/** What is to be done for an order in the company's own name, and who may do it. */
export async function inHouseWork({ id: purchaseOrderId, categoryId, categoryNum }: PurchaseToPutOut) {
  const [styles, crafts, before, factories, divisions] = await Promise.all([
    categoryStepList({ currentPage: 1, pageSize: 10, stepTypeId: '', num: categoryNum, id: categoryId }),
    craftList({ categoryId }),
    outStepList({ purchaseOrderId, categoryId }),
    processingFactoryList(everything),
    userOutDistributionList().catch(() => []),
  ])
  // The answer is a list, so the style is picked from it by id; without a match there are no
  // steps.
  const style = styles.find(({ id }) => isSameCode(id, categoryId))
  const steps = (style?.steps ?? []).map(({ id, name, type }) => ({ id, name, type: Number(type) }))
  return { steps: stepsIn(steps, dividedTypes), crafts: craftRows(crafts, before), factories, divisions }
}

export type InHouseWork = Awaited<ReturnType<typeof inHouseWork>>
