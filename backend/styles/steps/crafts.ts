// The special processes of each style, on its fabric, cut pieces or garments.
import { saveExaminePrice } from '@/api/production/productionApi'
import { craftList } from '@/api/styles/styleMaterialApi'
import { isAmount } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import type { Craft, SentCraft, ShownCraft } from '@/domain/styles/steps'
import { numberBy, numberIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { answer, byRecord } from '../../server'
import { seesCraftPrices } from '../rights'

/**
 * Fills in what a sender does not tell about a craft: no part, no colour and no examined price
 * yet. Records that have these set them after the spread of this result, since a later field wins.
 */
const craft = (categoryId: number, told: Omit<SentCraft, 'sort'>, sort = 1): Omit<Craft, 'id'> => ({
  ...told,
  categoryId,
  sort,
  part: '',
  categoryColor: '',
  examinePrice: '',
  examineUnit: '',
  isPriceIncluded: 0,
  isEnable: 1,
})

export const crafts = new Records<Craft>(() => [
  {
    ...craft(3, {
      name: '水洗',
      type: stepTypes.garmentCraft,
      factoryId: 2,
      unit: 6,
      price: 3.5,
      technical: '酵素洗，不褪色',
    }),
    examinePrice: 3.2,
    examineUnit: 6,
  },
  {
    ...craft(4, { name: '绣花', type: stepTypes.pieceCraft, factoryId: 4, unit: 6, price: 2.8, technical: '胸前小标' }),
    part: '主面料',
  },
  {
    ...craft(1, { name: '绣花', type: stepTypes.pieceCraft, factoryId: 4, unit: 6, price: 1.5, technical: '左胸字母' }),
    categoryColor: '黑色',
    examinePrice: 1.4,
    examineUnit: 6,
  },
  {
    ...craft(1, {
      name: '定位印花',
      type: stepTypes.fabricCraft,
      factoryId: 4,
      unit: 0,
      price: 6,
      technical: '离领口8厘米',
    }),
    part: '主面料',
    categoryColor: '米白',
    examinePrice: 5.5,
    examineUnit: 0,
  },
])

/**
 * The factory is kept by id and its name is looked up at each reading, so the result holds copies:
 * changing them does not change the records.
 */
export const craftsOf = (style: number) =>
  crafts
    .inOrder(({ categoryId }) => categoryId === style)
    .map((each) => ({ ...each, factoryName: factoryNamed(each.factoryId) }))

/**
 * Prices are blanked and not left out, so the shape stays the same for every caller. Both go
 * together, the agreed price and the examined one.
 */
export const craftsFor = (caller: Caller, style: number): ShownCraft[] =>
  craftsOf(style).map((each) => (seesCraftPrices(caller) ? each : { ...each, price: '', examinePrice: '' }))

answer(craftList, ({ categoryId }, caller) => craftsFor(caller, Number(categoryId)), byRecord)

/** Answers the ids by the names, which the new style's materials name. */
export function saveCrafts(categoryId: number, sent: SentCraft[]) {
  // The place in the sent list becomes the sort, counted from 1, so the third craft sent gets 3.
  // Numbers may arrive as text and are converted here, before anything is added.
  const made = sent.map(({ name, type, factoryId, unit, price, technical }, place) =>
    craft(
      categoryId,
      {
        name,
        type: Number(type),
        factoryId: Number(factoryId),
        unit: Number(unit),
        price: numberIn(String(price)),
        technical: technical ?? '',
      },
      place + 1,
    ),
  )
  // Each craft is added even if its name was sent twice, but the map then holds only the id of the
  // later one, so materials that name it are tied to that one.
  return new Map(made.map((each) => [each.name, crafts.add(each).id]))
}

// Changes the examined price beside the agreed one, which stays as it was.
answer(
  saveExaminePrice,
  ({ categoryStepId, examinePrice, examineUnit, isPriceIncluded }) => {
    // The new values are all worked out before Object.assign writes the first, so a value that is
    // refused leaves the craft as it was.
    Object.assign(crafts.get(categoryStepId), {
      examinePrice: numberBy(isAmount, examinePrice, '审核单价只能输入正数且保留两位小数'),
      examineUnit: numberIn(examineUnit),
      isPriceIncluded: Number(isPriceIncluded),
    })
  },
  'saveExaminePrice',
)
