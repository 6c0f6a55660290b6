import type { usualPeriods } from '@/domain/partners/factoryFigures'
import { halfYear } from '@/utils/dates/dates'

export type Periods = typeof usualPeriods

/** The first days of the periods that styles and deliveries are told for. */
export const sinceOf = ({ styles, deliveries }: Periods) => ({
  outCategoryTime: halfYear(styles).startTime,
  deliveryTime: halfYear(deliveries).startTime,
})
