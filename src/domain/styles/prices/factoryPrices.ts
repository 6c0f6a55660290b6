// What factories get for a style: for the whole garment, or step by step.
import { accAdd, accDiv, accSub, Mul, type Quantity } from '../../arithmetic'
import { isTyped } from '../../numberRules'
import { isSameCode, type CodeOf } from '../../options'
import { pointsWay, type InvoiceTerms } from '../../partners/taxRecipe'
import type { Upload } from '../../uploads'
import type { Measure } from '../materials/material'

/** Stands for every colour that has no prices of its own. */
export const anyColour = '-1'

/** The codes of `isDefault`. */
export const priceColours = { any: 0, one: 2 } as const

export const priceTypes = { garment: 0, steps: 2 } as const

/** Whether a price counts, or was set aside. */
export const priceStatuses = { aside: 0, inForce: 1 } as const

export const reminding = 2

/** What a factory gets for the garment in a colour: when it is put out there for the first time, and later. */
export interface OutsourcedPrice {
  id: number
  categoryId: number
  factoryId: number
  /** Or `anyColour`. */
  color: string
  isDefault: CodeOf<typeof priceColours>
  type: (typeof priceTypes)['garment']
  firstPrice: Measure
  firstTaxedPrice: Measure
  commonPrice: Measure
  commonTaxedPrice: Measure
  img: Upload[]
  remark: string
  isEnable: CodeOf<typeof priceStatuses>
  /** These two hold for all colours of the factory. `reminding`: it counts for the style's reminder. */
  isEnableFactory: 0 | 1
  priceRemindStatus: 0 | typeof reminding
}

export interface ShownOutsourcedPrice extends OutsourcedPrice {
  factoryName: string
  /** Pieces of the style that the factory was given so far. */
  outQuantity: number
}

export type PriceName = 'firstPrice' | 'firstTaxedPrice' | 'commonPrice' | 'commonTaxedPrice'

/** As the editor sends it: pictures as JSON text, no id while new. */
export type SentOutsourcedPrice = Pick<
  OutsourcedPrice,
  'categoryId' | 'factoryId' | 'color' | 'isDefault' | 'type' | 'remark'
> &
  Record<PriceName, number | string> & { id: number | ''; img: string; isEnableFactory: 0 | 1 }

export const colourName = (color: string) => (isSameCode(color, anyColour) ? '默认' : color)

export const firstOfEach = <Price extends { color: string; factoryId: number }>(
  prices: Price[],
  key: 'color' | 'factoryId',
) => prices.filter((price, place) => prices.findIndex((each) => isSameCode(each[key], price[key])) === place)

/** All that a factory gets for a style. */
export interface FactoryPrices extends Pick<
  ShownOutsourcedPrice,
  'categoryId' | 'factoryId' | 'factoryName' | 'isEnableFactory' | 'priceRemindStatus' | 'outQuantity'
> {
  prices: ShownOutsourcedPrice[]
}

/** Factory after factory, in the order in which each is first met. */
export function byFactory(all: ShownOutsourcedPrice[]): FactoryPrices[] {
  return firstOfEach(all, 'factoryId').map((first) => ({
    ...first,
    prices: all.filter(({ factoryId }) => factoryId === first.factoryId),
  }))
}

/** The prices that hold for a colour: its own, or else those for any. */
export const priceOfColour = <Price extends { color: string }>(prices: Price[], color: string) =>
  prices.find((each) => each.color === color) ?? prices.find((each) => isSameCode(each.color, anyColour))

/** What a price becomes with the factory's invoice; nothing while its terms are unknown. */
export function taxedPrice(
  price: Quantity,
  { taxPoint, taxPointType }: Pick<InvoiceTerms, 'taxPoint' | 'taxPointType'>,
) {
  if (!isTyped(taxPoint)) return ''
  const share = accDiv(taxPoint, 100)
  if (isSameCode(taxPointType, pointsWay.within)) return accDiv(price, accSub(1, share))
  return isSameCode(taxPointType, pointsWay.added) ? Mul(price, accAdd(1, share)) : ''
}

/** What a factory gets for the style's steps in a colour, in all and for each. */
export interface StepPrices {
  id: number
  /** Or `anyColour`. */
  color: string
  isDefault: CodeOf<typeof priceColours>
  type: (typeof priceTypes)['steps']
  /** All steps; cutting; workshop and tail; cutting and workshop; workshop. */
  commonPrice: number
  bedPrice: number
  carTailPrice: number
  bedCarPrice: number
  carPrice: number
  stepPirce: StepPrice[]
}

export interface StepPrice {
  id: number
  categoryPriceId: number
  categoryStepId: number
  stepName: string
  price: number
  type: number
  sort: number
}

/** All step prices of a factory for a style. */
export interface StepPriceSet {
  categoryPriceId: number
  categoryId: number
  factoryId: number
  factoryName: string
  price: StepPrices[]
}

/** One colour as it is saved. */
export interface SentStepPrices extends Omit<StepPrices, 'id' | 'stepPirce'> {
  id: number | ''
  factoryId: number
  categoryId: number
  /** JSON: `SentStepPrice`s. */
  step: string
}

export interface SentStepPrice {
  price: number
  categoryStepId: number
  /** Both empty while it is new. */
  categoryPriceId: number | ''
  id: number | ''
}

/** When an order of the style is so large that somebody should look again at its prices. */
export interface PriceReminder {
  id: number
  categoryId: number
  /** Pieces of one order. */
  quantityLimit: number
  /** Or of all orders within so many days. */
  timeLimit: number
  sumQuantityLimit: number
  /** Who is told, joined by ",". */
  userIds: string
}

/** As it is typed: no id while new. */
export type SentReminder = Pick<PriceReminder, 'categoryId' | 'userIds'> &
  Record<'quantityLimit' | 'timeLimit' | 'sumQuantityLimit', number | string> & { id: number | ''; numDigit: string }

/** A factory's prices for a style, to be taken over for another one. */
export interface ImportedPrices {
  factoryId: number
  factoryName: string
  img: string
  num: string
  detail: Omit<ShownOutsourcedPrice, 'factoryName'>[]
}

export const paidStepTypes = { paid: 0, agreed: 2 } as const

/** A past order with the steps that it paid, and those agreed with its factory. */
export interface PaidOrder {
  createTime: string
  factoryName: string
  batchNum: string
  outBatchNum: string
  orderId: string
  num: string
  img: string
  cutNum: number
  wages: number
  stepList: { name: string; price: number; businessType: CodeOf<typeof paidStepTypes> }[]
}

/** Empty fields let everything through. */
export const anyPaidOrder = {
  num: '',
  orderId: '',
  classId: '' as number | '',
  factoryId: '' as number | '',
  createTimeStart: '',
  createTimeEnd: '',
  brandId: '',
  cutNumStart: '',
  cutNumEnd: '',
}
