// What factories get for the single steps of a style.
import * as productionApi from '@/api/production/productionApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import {
  anyColour,
  priceColours,
  priceTypes,
  type SentStepPrice,
  type SentStepPrices,
  type StepPrices,
  type StepPriceSet,
} from '@/domain/styles/prices/factoryPrices'
import { numberBy } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, type Sent } from '../../server'
import { seesRates } from '../rights'
import { stepsOf } from '../steps/styleSteps'
import { styles } from '../styles'

/** A factory's prices for a style in one colour, or in any. */
interface Kept extends Omit<StepPrices, 'stepPirce'> {
  categoryId: number
  factoryId: number
  /** By the style's steps. */
  steps: Record<number, number>
}

/**
 * carTailPrice is what remains of the common price after the bed: 17 less 3 leaves 14, and 18 less
 * 3 leaves 15. The step prices are copied as numbers from style 3, so a later change to a step of
 * the style does not reach a row that already exists.
 */
const prices = (color: string, commonPrice: number, bedPrice: number): Omit<Kept, 'id'> => ({
  categoryId: 3,
  factoryId: 2,
  color,
  isDefault: color === anyColour ? priceColours.any : priceColours.one,
  type: priceTypes.steps,
  commonPrice,
  bedPrice,
  carTailPrice: commonPrice - bedPrice,
  bedCarPrice: 0,
  carPrice: 0,
  steps: Object.fromEntries(stepsOf(3).map(({ id, price }) => [id, Number(price)])),
})

const stepPrices = new Records<Kept>(() => [prices(anyColour, 17, 3), prices('黑色', 18, 3)])

/** Colour after colour, the one for any first. */
export const stepPricesFor = (style: number, factory: number) =>
  stepPrices.inOrder(({ categoryId, factoryId }) => categoryId === style && factoryId === factory)

/**
 * Needs at least one row for the style and factory, since kept[0] is read unchecked; sets only
 * passes factories that it found in rows of that style. The id of the first row stands for the
 * whole set, and the delete below finds style and factory again through it.
 */
function setOf(categoryId: number, factoryId: number): StepPriceSet {
  const kept = stepPricesFor(categoryId, factoryId)
  const categoryPriceId = kept[0].id
  // Names, types and the order of steps come from the style as it is now, only the prices from the
  // row. A step that has left the style is therefore not listed though its price stays in the row,
  // and a step without a price in the row is left out instead of shown as 0.
  const price = kept.map(({ categoryId: _style, factoryId: _factory, steps, ...each }) => ({
    ...each,
    stepPirce: stepsOf(categoryId)
      .filter(({ id }) => id in steps)
      .map(({ id, name: stepName, type, sort }) => ({
        id,
        categoryPriceId,
        categoryStepId: id,
        stepName,
        type,
        sort,
        price: steps[id],
      })),
  }))
  return { categoryPriceId, categoryId, factoryId, factoryName: factoryNamed(factoryId), price }
}

/**
 * A caller without the right to see rates gets an empty list, not a refusal.
 */
function sets(sent: Sent<{ categoryId: number; factoryId: number }> & Paging, caller: Caller) {
  const { categoryId, factoryId } = sent
  if (!seesRates(caller)) return []
  const priced = stepPrices.all((each) => each.categoryId === Number(categoryId)).map((each) => each.factoryId)
  // A factory turns up once for each of its colours, so the ids are made unique before paging;
  // otherwise one factory could fill several places of a page. An empty factoryId asks for all
  // factories.
  const asked = [...new Set(priced)].filter((each) => !factoryId || each === Number(factoryId))
  return pageOf(asked, sent).map((factory) => setOf(Number(categoryId), factory))
}

answer(productionApi.categoryFactoryPriceList, sets, byRecord)
answer(styleMaterialApi.categoryFactoryPriceList, sets, byRecord)

/**
 * Negative or unreadable input such as '-5' or 'abc' is refused here.
 */
const amount = (typed: unknown) => Number(numberBy(isUnsigned, typed))

answer(
  productionApi.categoryFactoryPriceSave,
  ({ factoryPrice, deleteIds, categoryId }) => {
    const style = styles.get(categoryId).id
    // Every line is parsed and every amount checked before a record is touched, so a refused
    // amount leaves the stored prices as they were. The steps come as JSON text inside the JSON of
    // the line and become a map from step id to price, in which the last entry wins if an id is
    // repeated.
    const sent = (JSON.parse(factoryPrice) as SentStepPrices[]).map(({ id, step, ...told }) => ({
      ...told,
      commonPrice: amount(told.commonPrice),
      bedPrice: amount(told.bedPrice),
      carTailPrice: amount(told.carTailPrice),
      bedCarPrice: amount(told.bedCarPrice),
      carPrice: amount(told.carPrice),
      id,
      factoryId: Number(told.factoryId),
      categoryId: style,
      color: String(told.color),
      steps: Object.fromEntries(
        (JSON.parse(step) as SentStepPrice[]).map((each) => [each.categoryStepId, amount(each.price)]),
      ),
    }))
    // Splitting an empty text would give one entry that Number turns into 0, hence the check
    // first.
    const dropped = deleteIds ? deleteIds.split(',').map(Number) : []
    for (const { id, factoryId, color } of sent) {
      // A row that this same request deletes does not block its colour, so a colour can be dropped
      // and entered anew in one save.
      const isTaken = (each: Kept) => each.color === color && !isSameCode(each.id, id) && !dropped.includes(each.id)
      if (stepPricesFor(style, factoryId).some(isTaken)) throw new Refusal('该加工厂的工价已存在，请刷新后重试')
    }
    // Rows go only after the check of all lines, so a refusal deletes nothing.
    dropped.forEach((id) => stepPrices.remove(id))
    for (const { id, ...each } of sent) {
      // An existing row is overwritten in place and keeps its id; a line with an empty id becomes
      // a new row.
      if (id) Object.assign(stepPrices.get(id), each)
      else stepPrices.add(each)
    }
  },
  'categoryFactoryPriceAdd',
)

answer(
  productionApi.categoryFactoryPriceDelete,
  ({ categoryPriceId }) => {
    // Style and factory are read before anything is removed, because the row that names them goes
    // too. All colours of that factory for the style are deleted, not just the row with this id.
    const { categoryId, factoryId } = stepPrices.get(categoryPriceId)
    stepPricesFor(categoryId, factoryId).forEach(({ id }) => stepPrices.remove(id))
  },
  'categoryFactoryPriceAdd',
)
