// What each style is made of. A line keeps the values that its material had when it was chosen.
import { categoryMajorsUpdatePrice } from '@/api/styles/styleMaterialApi'
import type { BillLine, SentBillLine, ShownBillLine } from '@/domain/styles/materials/billOfMaterials'
import { numberIn, picturesIn } from '../../formFields'
import { suppliers } from '../../partners/suppliers'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { answer } from '../../server'
import { seesMaterialPrices } from '../rights'
import { materialPriceOf, materials } from './materials'

/**
 * These four must be named; whatever else is given takes precedence over the material's own value.
 */
type Chosen = Pick<BillLine, 'categoryId' | 'part' | 'supplierColor' | 'templateId'> & Partial<BillLine>

/**
 * Copies the material's values into the line, so later changes to the material don't reach it by
 * themselves. What was chosen is spread last and wins. A key that is present but undefined would
 * win too, so callers leave a key out when the material's value should stand.
 */
function line(chosen: Chosen): Omit<BillLine, 'id'> {
  const { color, unit, supplier, minor, name, ...material } = materials.get(chosen.templateId)
  const { paperTube, spaceDifference, outNumber, consumption, width } = material
  return {
    getType: 0,
    isEnable: 0,
    color,
    unit,
    supplier,
    minor,
    paperTube,
    spaceDifference,
    outNumber,
    consumption,
    width,
    price: materialPriceOf(chosen.templateId).price,
    memo: name,
    stepId: '',
    isMinorPrint: 0,
    sort: 0,
    ...chosen,
  }
}

export const billLines = new Records<BillLine>(() => {
  const [shirt, linen, jacket, skirt, corduroy] = [1, 2, 3, 5, 9]
  type Line = [part: string, templateId: number, supplierColor: string, stepId?: string]
  // The position in the list becomes the sort, so the shirt's three lines get 0, 1 and 2. Lines
  // for 主面料 get isMinorPrint 1, the others 0.
  const bill = (categoryId: number, lines: Line[]) =>
    lines.map(([part, templateId, supplierColor, stepId = ''], sort) =>
      line({ categoryId, part, templateId, supplierColor, stepId, sort, isMinorPrint: part === '主面料' ? 1 : 0 }),
    )
  return [
    ...bill(shirt, [
      ['主面料', 1, '米白', '4'],
      ['主面料', 1, '黑色'],
      ['领口', 6, '米白'],
    ]),
    ...bill(linen, [
      ['主面料', 3, '卡其'],
      ['门襟', 5, '卡其'],
    ]),
    ...bill(jacket, [
      ['主面料', 2, '牛仔蓝'],
      ['前门襟', 4, '牛仔蓝'],
    ]),
    ...bill(skirt, [
      ['主面料', 2, '深蓝'],
      ['前门襟', 4, '深蓝'],
    ]),
    ...bill(corduroy, [
      ['主面料', 2, '焦糖'],
      ['门襟', 5, '焦糖'],
    ]),
  ]
})

export const billOf = (style: number) => billLines.inOrder(({ categoryId }) => categoryId === style)

/** Its materials, joined by ",". */
export const templateIdsOf = (style: number) => [...new Set(billOf(style).map(({ templateId }) => templateId))].join()

/** With what material and supplier tell today. */
export function shownBill(style: number): ShownBillLine[] {
  // Measures and price come from the line as it was kept, while name, pictures and the supplier's
  // contact are looked up afresh.
  return billOf(style).map((each) => {
    const { templateName, img } = materials.get(each.templateId)
    // A line whose supplier isn't found still shows, with phone and address empty.
    const { phone = '', address = '' } = suppliers.find(({ id }) => id === each.supplier) ?? {}
    return {
      ...each,
      templateName,
      img,
      phone,
      address,
      priceImg: picturesIn(materialPriceOf(each.templateId).priceImg),
    }
  })
}

/** Crafts are named by their names until they have been saved with the style. */
export function saveBill(categoryId: number, sent: SentBillLine[], craftIds: Map<string, number>, caller: Caller) {
  // Turns names into ids and drops those that aren't in the map: with 印花 as 7 and no 绣花, "印花,绣花"
  // gives only 7. An empty text gives none.
  const crafts = (names = '') => names.split(',').flatMap((name) => craftIds.get(name) ?? [])
  // All lines are built before the first is added at the end, so a failure in one adds none. Lines
  // that the style already has are not removed here.
  const lines = sent.map((each, sort) => {
    const { part, supplierColor, getType = 0, isEnable = 0, memo = '', minor = '', color = '' } = each
    const templateId = Number(each.templateId)
    const measures = ['paperTube', 'spaceDifference', 'outNumber', 'consumption', 'width'] as const
    // Whoever may not see prices has none taken from what he sent; the key is left out and line
    // fills in the material's price. A missing supplier likewise falls back to the material's. The
    // measures are always set from the form, even when empty.
    return line({
      categoryId,
      templateId,
      part,
      supplierColor,
      getType,
      isEnable,
      memo,
      minor,
      color,
      sort,
      ...Object.fromEntries(measures.map((name) => [name, numberIn(String(each[name] ?? ''))])),
      ...(seesMaterialPrices(caller) && { price: numberIn(String(each.price ?? '')) }),
      ...(each.supplier && { supplier: Number(each.supplier) }),
      stepId: crafts(each.stepId).join(','),
      isMinorPrint: String(each.isMinorPrint) === '1' ? 1 : 0,
    })
  })
  lines.forEach((each) => billLines.add(each))
}

/** What was changed on a material is changed in all styles that use it. */
answer(
  categoryMajorsUpdatePrice,
  ({ templateId, color, ...numbers }) => {
    // Only figures that were sent are changed. An empty text counts as sent and goes through
    // numberIn, while undefined leaves the line's value alone.
    const changes = Object.fromEntries(
      (['unit', 'paperTube', 'spaceDifference', 'outNumber', 'price', 'width'] as const)
        .filter((name) => numbers[name] !== undefined)
        .map((name) => [name, numberIn(numbers[name])]),
    )
    // Goes by material alone, whatever the style. The colour is a text and is therefore kept apart
    // from the figures; if it wasn't sent, false is merged, which changes nothing.
    billLines
      .all((each) => each.templateId === Number(templateId))
      .forEach((each) => Object.assign(each, changes, color !== undefined && { color }))
  },
  ['majorsUpdate', 'categoryMajorsTemplateReplaceAdd'],
)
