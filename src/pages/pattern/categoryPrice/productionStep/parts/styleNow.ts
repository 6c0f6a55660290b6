import { categoryStepList } from '@/api/production/productionApi'
import { isSameCode } from '@/domain/options'
import type { StepStyle } from '@/domain/styles/prices/pricedStyle'

/** The style as it is listed now, alone; nothing when it is gone. Not every backend finds one by its id. */
export const styleNow = async ({ id, num }: Pick<StepStyle, 'id' | 'num'>) =>
  (await categoryStepList({ id, num, currentPage: 1, pageSize: 100 })).filter((style) => isSameCode(style.id, id))
