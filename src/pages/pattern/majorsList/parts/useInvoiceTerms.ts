import { reactive } from 'vue'
import { taxRecipeAdd, taxRecipeGetDetail, taxRecipeUpdate } from '@/api/styles/styleMaterialApi'
import { invoices } from '@/domain/partners/options'
import { termsOf, termsOwner, type TaxRecipe } from '@/domain/partners/taxRecipe'
import { withTyped } from '@/utils/changes/merging'
import { sendOnce } from '@/utils/sending/sendOnce'

/** On which terms invoices for a material are written: its own, or else those of its supplier. */
export function useInvoiceTerms(stored: TaxRecipe | null, isStored: boolean) {
  let recipe = stored
  let asked = 0

  const fieldsOf = (from: TaxRecipe | null) => ({
    ...termsOf(from ?? {}),
    taxPoint: from?.taxPoint || '0',
    isTaxable: from?.isTaxable || invoices.none,
  })
  const fields = reactive(fieldsOf(stored))

  const isOwn = () => isStored && recipe?.type === termsOwner.material

  /** Those of the former supplier go at once; what is typed until the others are there stays. */
  async function takeFrom(supplier: number | '') {
    if (isOwn()) return
    const mine = ++asked
    const blank = fieldsOf((recipe = null))
    Object.assign(fields, blank)
    const found = supplier ? await taxRecipeGetDetail({ supplier }) : null
    if (mine !== asked) return
    recipe = found
    Object.assign(fields, withTyped(fields, blank, fieldsOf(found)))
  }

  /** A material that never had terms, and needs none, gets none. `read` answers what is stored. */
  async function save(material: number, read: () => Promise<TaxRecipe[]>) {
    const { isTaxable, ...terms } = fields
    if (!recipe && isTaxable !== invoices.written) return
    const isWritten = isTaxable === invoices.written
    const sent = {
      refId: material,
      type: termsOwner.material,
      isTaxable,
      subId: recipe?.subId,
      subRefId: isWritten ? undefined : isStored ? recipe?.refId : material,
      ...(isWritten && terms),
    }
    if (!isOwn()) return sendOnce(taxRecipeAdd, sent, read, { untold: ['subId', 'subRefId'] })
    return sendOnce(taxRecipeUpdate, { ...sent, id: recipe!.id }, read, { untold: ['subRefId'] })
  }

  /** What is stored may be other terms by now. */
  function fieldsNow(from: TaxRecipe | null) {
    recipe = from ?? recipe
    return fieldsOf(recipe)
  }

  return { fields, fieldsNow, takeFrom, save }
}
