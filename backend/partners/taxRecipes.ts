// On which terms suppliers and factories write invoices; a material can have terms of its own.
import { factoryDefault, taxRecipeAdd, taxRecipeGetDetail, taxRecipeUpdate } from '@/api/styles/styleMaterialApi'
import { invoices } from '@/domain/partners/options'
import {
  blankTerms,
  pointsWay,
  termsOf,
  termsOwner,
  type InvoiceTerms,
  type MaterialTerms,
  type TaxRecipe,
} from '@/domain/partners/taxRecipe'
import { coded } from '../formFields'
import { Records } from '../records'
import { answer, type Sent } from '../server'
import { keepsMaterials } from '../styles/rights'
import { suppliers } from './suppliers'

/**
 * Together with refId this is the key of a recipe: supplier 1 and factory 1 are different owners.
 */
type Owner = TaxRecipe['type']

/**
 * The subId is left out of what is kept, because recipeOf derives it from the record's id. Blank
 * terms are spread before the values that are set, or they would wipe them out.
 */
const recipes = new Records<Omit<TaxRecipe, 'subId'>>(() => [
  { type: termsOwner.supplier, refId: 1, isTaxable: invoices.written, ...blankTerms, taxPoint: '6', taxRate: '13' },
  {
    type: termsOwner.factory,
    refId: 2,
    isTaxable: invoices.written,
    ...blankTerms,
    taxPoint: '3',
    taxPointType: pointsWay.within,
    taxRate: '3',
  },
])

/** The terms that an owner has set. */
export function recipeOf(type: Owner, refId: number): TaxRecipe | undefined {
  const recipe = recipes.find((each) => each.type === type && each.refId === refId)
  // Gives a copy, so a caller that changes it does not change the kept recipe. No recipe stays
  // undefined.
  return recipe && { ...recipe, subId: recipe.id }
}

/**
 * Keeps one recipe for each owner: a second save for the same type and refId overwrites the first
 * in place and keeps its id.
 */
export function saveRecipe(type: Owner, refId: number, isTaxable: number, terms: InvoiceTerms) {
  const recipe = recipes.find((each) => each.type === type && each.refId === refId)
  if (recipe) Object.assign(recipe, terms, { isTaxable })
  else recipes.add({ type, refId, isTaxable, ...terms })
}

/**
 * The matches are collected before the first is removed. An owner without a recipe is no error.
 */
export const forgetRecipe = (type: Owner, refId: number) =>
  recipes.all((each) => each.type === type && each.refId === refId).forEach(({ id }) => recipes.remove(id))

/**
 * Serves both adding and updating, because saveRecipe finds out by itself whether there is a
 * recipe.
 */
function saveOfMaterial({ refId, isTaxable, ...terms }: Sent<MaterialTerms>) {
  saveRecipe(termsOwner.material, Number(refId), Number(isTaxable), termsOf(coded(terms)))
}

/** Whether a supplier writes invoices at all is said by his own record. */
answer(
  taxRecipeGetDetail,
  ({ supplier }) => {
    const recipe = recipeOf(termsOwner.supplier, Number(supplier))
    // This value replaces the one in the recipe. An unknown supplier counts as writing no
    // invoices.
    const { isTaxable } = suppliers.find(({ id }) => id === Number(supplier)) ?? { isTaxable: invoices.none }
    // Without a recipe the answer is null, even if the supplier writes invoices.
    return recipe ? { ...recipe, isTaxable } : null
  },
  keepsMaterials,
)
// Unlike for suppliers, the recipe's own isTaxable is told here.
answer(factoryDefault, ({ factoryId }) => recipeOf(termsOwner.factory, Number(factoryId)) ?? null, [
  'categoryPriceManage',
  'processingFactory',
])
answer(taxRecipeAdd, saveOfMaterial, keepsMaterials)
answer(taxRecipeUpdate, saveOfMaterial, keepsMaterials)
