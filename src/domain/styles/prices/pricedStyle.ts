// Styles as the lists of their prices show and find them.
import type { Choice } from '../../options'
import type { ShownCraft, ShownRates, ShownStep } from '../steps'
import type { ShownOutsourcedPrice } from './factoryPrices'

export interface PricedStyle {
  id: number
  num: string
  img: string
  classId: number
  /** What its prices contain: ids of common codes, joined by ",". */
  auxiliaryIds: string
  ksxxKsys: string
}

export interface OutsourcedStyle extends PricedStyle {
  /** The digits of its number alone. */
  numDigit: string
  detail: ShownOutsourcedPrice[]
}

export interface StepStyle extends PricedStyle, ShownRates {
  steps: ShownStep[]
  craftSteps: Omit<ShownCraft, 'categoryId'>[]
}

/** Empty fields let everything through. */
export interface PricingFilter {
  /** One number, or several joined by ",". */
  num: string
  nums: string
  classId: number | string
  /** "1" ordered, put out; "0" not. */
  orderStatus: '' | 0 | 1
  outStatus: '' | 0 | 1
  finalExamineTimeStart: string
  finalExamineTimeEnd: string
  /** New listings that show the style, joined by ",". */
  termIds: string
}

/** How the user looks for styles in both lists. */
export const anyPricedStyle = {
  nums: '',
  classId: '',
  /** Their new listings are offered. */
  selectBrand: [] as number[],
  termIds: [] as number[],
  orderStatus: '' as PricingFilter['orderStatus'],
  outStatus: '' as PricingFilter['outStatus'],
  finalExamineTimeStart: '',
  finalExamineTimeEnd: '',
}

/** The same as it is sent: one number finds all that hold it, several find these. */
export function sentPricing<Filter extends typeof anyPricedStyle>(typed: Filter) {
  const { selectBrand: _brands, termIds, nums, ...others } = typed
  const isOne = !!nums && !nums.includes(',')
  return { ...others, termIds: termIds.join(), [isOne ? 'num' : 'nums']: nums }
}

export interface OutsourcedStyleFilter extends PricingFilter {
  /** 1 bought ready, 2 designed here, 0 both. */
  type: '' | 0 | 1 | 2
  /** "0" no factory counts for the reminder, "1" some do, "2" all. */
  priceRemindStatus: Choice
  categoryId: number
  factoryId: number
  /** "1": the prices in force. */
  isEnable: 0 | 1
}

export interface StepStyleFilter extends PricingFilter {
  id: number
  /** A step template. */
  stepTypeId: number | string
  /** Crafts of the library, joined by ",". */
  stepIds: string
}
