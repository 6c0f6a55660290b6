// How many pieces of a style each store would order.
import * as api from '@/api/sampleApi'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import type {
  IntentionStatus,
  ListedIntention,
  OrderIntention,
  SentIntention,
} from '@/domain/styles/notices/orderIntention'
import { draftStatuses, styleStatuses, type Style } from '@/domain/styles/style'
import { listRights, listsOf } from '@/domain/styles/styleRights'
import { brands } from '../brands'
import { numberIn } from '../formFields'
import type { Caller } from '../people/sessions'
import { pageOf, Records, type Paging } from '../records'
import { answer, byRecord, demand } from '../server'
import { noticesOf } from './orderNotices'
import { styles } from './styles'

/**
 * Two colours in three sizes make six lines. Each colour comes to 80 + 120 + 80 = 280 pieces, both
 * together to 560, and every line repeats that total.
 */
const intentions = new Records<OrderIntention>(() =>
  ['雾霾蓝', '燕麦色'].flatMap((color) =>
    ['S', 'M', 'L'].map((size) => ({
      categoryId: 4,
      brandId: 1,
      color,
      size,
      quantity: size === 'M' ? 120 : 80,
      totalQuantity: 560,
      memo: '三月初上架',
    })),
  ),
)

/** What stores would order of a SKU. */
export const intendedOf = ({ categoryId, color, size }: Pick<OrderIntention, 'categoryId' | 'color' | 'size'>) =>
  sumBy(
    intentions.all((each) => each.categoryId === categoryId && each.color === color && each.size === size),
    'quantity',
  )

/**
 * The order of the checks matters: a draft is 0 whatever its status, a style not yet final is 1,
 * and a final one is 2 until a notice stands, then 3. It can fall back from 3 to 2 when the notice
 * is withdrawn or refused by all.
 */
function progressOf(style: Style): IntentionStatus {
  if (style.isDraft === draftStatuses.draft) return 0
  if (style.status !== styleStatuses.final) return 1
  return noticesOf(style).length ? 3 : 2
}

/**
 * Which rights count depends on the lists that the style is on at this moment, so they cannot be
 * named at registration. One right is taken from each list and all are handed to `demand`
 * together.
 */
function demandRight(caller: Caller, styleId: number, right: 'intentions' | 'saveIntention' | 'deleteIntention') {
  demand(caller, ...listsOf(styles.get(styleId)).map((list) => listRights[list][right]))
}

/**
 * Serves both listing calls. The right is demanded before any line is read, and the progress is
 * worked out once, since all lines belong to the same style. Comparing with style.id, not the sent
 * id, matters because the latter is text.
 */
function linesOf(sent: { categoryId: string } & Paging, caller: Caller) {
  const style = styles.get(sent.categoryId)
  demandRight(caller, style.id, 'intentions')
  const refStatus = progressOf(style)
  const lines = intentions.inOrder(({ categoryId }) => categoryId === style.id)
  return pageOf(lines, sent).map((each): ListedIntention => ({
    ...each,
    refStatus,
    brandName: brands.get(each.brandId).name,
  }))
}

answer(api.categoryOrderIntendingList, linesOf, [
  'categoryOrderIntendingListOne',
  'categoryOrderIntendingListTwo',
  'categoryOrderIntendingListThree',
  'categoryOrderIntendingListFour',
])
answer(api.categoryOrderIntendingCommonList, linesOf, [
  'categoryOrderIntendingListOne',
  'categoryOrderIntendingListTwo',
  'categoryOrderIntendingListThree',
  'categoryOrderIntendingListFour',
])

answer(
  api.categoryOrderIntendingAdd,
  ({ jsonStr }, caller) => {
    const sent = JSON.parse(jsonStr) as SentIntention[]
    // Rights are checked for every line in a pass of its own, so that a batch with one forbidden
    // style saves nothing.
    for (const { categoryId } of sent) demandRight(caller, categoryId, 'saveIntention')
    for (const { quantity, totalQuantity, ...told } of sent) {
      // Built from the sent fields one by one, with ids and quantities turned into numbers; the
      // brand's id is read from its record. A missing quantity is passed on as empty text, because
      // numberIn is given text.
      const line = {
        categoryId: Number(told.categoryId),
        brandId: brands.get(told.brandId).id,
        color: told.color,
        size: told.size,
        memo: told.memo ?? '',
        quantity: numberIn(String(quantity ?? '')),
        totalQuantity: numberIn(String(totalQuantity ?? '')),
      }
      // Style, brand, colour and size identify a line, so a brand has one quantity for each SKU.
      // Quantity and memo are what a repeat may change.
      const isSame = (each: OrderIntention) =>
        (['categoryId', 'brandId', 'color', 'size'] as const).every((name) => each[name] === line[name])
      // With an id that very line is meant; without one, a line for the same SKU and brand is.
      // Sending 100 for a sample line of 80 without an id thus changes it to 100, and intendedOf
      // counts 100 rather than 180. As lines are added within the loop, a repeat in one batch
      // overwrites the earlier one. If nothing matches, the line is added.
      const kept = intentions.find((each) => (told.id ? isSameCode(each.id, told.id) : isSame(each)))
      if (kept) Object.assign(kept, line)
      else intentions.add(line)
    }
  },
  byRecord,
)

answer(
  api.categoryOrderIntendingDelete,
  ({ ids }, caller) => {
    // All lines are found and all rights demanded before the first removal, so a refusal leaves
    // every line in place.
    const lines = intentions.named(ids)
    for (const { categoryId } of lines) demandRight(caller, categoryId, 'deleteIntention')
    lines.forEach(({ id }) => intentions.remove(id))
  },
  byRecord,
)
