// What a factory gets for the steps of a style, while it is edited.
import { faultInNumber, isTyped, isUnsigned } from '../../numberRules'
import { isSameCode } from '../../options'
import { stepGroups, type ShownStep } from '../steps'
import {
  anyColour,
  priceColours,
  priceTypes,
  type SentStepPrice,
  type SentStepPrices,
  type StepPrice,
  type StepPrices,
  type StepPriceSet,
} from './factoryPrices'

type ColourAmount = 'commonPrice' | 'bedPrice' | 'carTailPrice' | 'bedCarPrice' | 'carPrice'

/** What a factory gets in a colour, while it is edited: a price for every step of the style. */
export type TypedStepPrices = Pick<StepPrices, 'color' | 'isDefault'> &
  Record<ColourAmount, number | string> & { steps: TypedStepPrice[] }

type TypedStepPrice = Pick<SentStepPrice, 'categoryStepId'> & { name: string; type: number; price: number | string }

const savedStep = (saved: StepPrice[], { categoryStepId, name, type }: Omit<TypedStepPrice, 'price'>) =>
  saved.find((price) => isSameCode(price.categoryStepId, categoryStepId)) ??
  saved.find((price) => price.stepName === name && isSameCode(price.type, type))

/** A factory begins with what the style's steps cost in the company's own workshop. */
export const newStepPrices = (steps: ShownStep[]): TypedStepPrices => ({
  color: anyColour,
  isDefault: priceColours.any,
  commonPrice: '',
  bedPrice: '',
  carTailPrice: '',
  bedCarPrice: '',
  carPrice: '',
  steps: steps.map(({ id: categoryStepId, name, type, price }) => ({ categoryStepId, name, type, price })),
})

/** A colour begins with what holds for all, but for cutting, and workshop and tail. */
export const stepPricesIn = (color: string, { commonPrice, steps }: TypedStepPrices): TypedStepPrices => ({
  ...newStepPrices([]),
  color,
  isDefault: priceColours.one,
  commonPrice,
  steps: steps.map((step) => ({ ...step })),
})

/** As they were saved. A step that has come since has no price yet. */
export const typedStepPrices = (
  { stepPirce: saved, type: _type, id: _id, ...colour }: StepPrices,
  steps: ShownStep[],
): TypedStepPrices => ({
  ...colour,
  color: String(colour.color),
  steps: steps.map(({ id: categoryStepId, name, type }) => {
    const { price = '' } = savedStep(saved, { categoryStepId, name, type }) ?? {}
    return { categoryStepId, name, type, price }
  }),
})

export const faultInStepPrices = (colours: TypedStepPrices[]) =>
  colours
    .flatMap(({ commonPrice, bedPrice, carTailPrice, steps }) => [
      commonPrice,
      bedPrice,
      carTailPrice,
      ...steps.map(({ price }) => price),
    ])
    .filter(isTyped)
    .map((price) => faultInNumber(isUnsigned, price))
    .find(Boolean)

/** `saved` is what the server holds of the colour by now, whoever has saved it. */
export const sentStepPrices = (
  { steps, color, isDefault, ...amounts }: TypedStepPrices,
  { categoryId, factoryId }: Pick<StepPriceSet, 'categoryId' | 'factoryId'>,
  saved?: StepPrices,
): SentStepPrices => ({
  id: saved?.id ?? '',
  color,
  isDefault,
  type: priceTypes.steps,
  factoryId,
  categoryId,
  commonPrice: Number(amounts.commonPrice),
  bedPrice: Number(amounts.bedPrice),
  carTailPrice: Number(amounts.carTailPrice),
  bedCarPrice: Number(amounts.bedCarPrice),
  carPrice: Number(amounts.carPrice),
  step: JSON.stringify(
    stepGroups(steps)
      .flatMap(({ list }) => list)
      .map(({ price, categoryStepId, name, type }): SentStepPrice => {
        const { id = '', categoryPriceId = '' } =
          savedStep(saved?.stepPirce ?? [], { categoryStepId, name, type }) ?? {}
        return { price: Number(price), categoryStepId, categoryPriceId, id }
      }),
  ),
})
