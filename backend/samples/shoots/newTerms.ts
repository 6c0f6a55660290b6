// The terms in which the shops have their new styles photographed.
import { storeNewTermConmmonList } from '@/api/commonListApi'
import * as api from '@/api/styles/styleMaterialApi'
import { firstFault } from '@/domain/faults'
import { isSameCode } from '@/domain/options'
import { faultsInTerm, termTypes, type NewTerm, type TermFields } from '@/domain/samples/shoots/newTerm'
import { brandsOf } from '../../brands'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { day } from '../../time'
import { shots } from './shots'

/**
 * Shooting lasts until the day after it starts unless told otherwise: -20 gives day(-20) to
 * day(-19). What is told comes last and so replaces the defaults.
 */
const shoot = (brandId: number, name: string, inDays: number, told: Partial<NewTerm> = {}) => ({
  brandId,
  name,
  startTime: day(inDays),
  endTime: day(inDays + 1),
  model: '小雨',
  location: '一号影棚',
  type: termTypes.planned,
  ...told,
})

export const newTerms = new Records<NewTerm>(() => [
  shoot(1, '锦云秋季第1期', -20, { type: termTypes.confirmed }),
  shoot(1, '锦云秋季第2期', 5, { location: '老城区外景' }),
  shoot(2, '云裳秋季第1期', 9),
])

/** Only the terms of the caller's own company. */
export function termOf(id: string | number, caller: Caller) {
  // A term has no company of its own, so it is reached through its brand. Handlers that change a
  // term or its shots start here, before they write.
  const term = newTerms.get(id)
  if (!brandsOf(caller).some((brand) => brand.id === term.brandId)) throw new Refusal('数据不存在')
  return term
}

/**
 * Picks the fields one by one, so that a brandId or id among what was sent never reaches the
 * record. It throws before anything is written. The id is that of the term being changed, which
 * may keep its own name; for a new term it is undefined and every term of the shop is compared.
 */
function fieldsIn(sent: Sent<TermFields>, brandId: number, id?: number): Omit<NewTerm, 'id' | 'brandId'> {
  const { name, startTime, endTime, model, location, type } = sent
  const fields = { name, startTime, endTime, model, location, type: Number(type) as NewTerm['type'] }
  const fault = firstFault(faultsInTerm(fields))
  if (fault) throw new Refusal(fault)
  // Another shop may use the same name. Within a shop it must be unique, because the pictures by
  // brand are listed under the term's name.
  if (newTerms.find((each) => each.brandId === brandId && each.name === name && each.id !== id))
    throw new Refusal('该店铺已有同名的期数')
  return fields
}

/**
 * Without brandIds the split gives only '', which is no brand's id, so no term passes. Brands that
 * aren't the caller's drop out silently instead of being refused.
 */
const ofShops = (brandIds = '', caller: Caller) => {
  const own = brandsOf(caller).filter(({ id }) => brandIds.split(',').includes(String(id)))
  return ({ brandId }: NewTerm) => own.some(({ id }) => id === brandId)
}

answer(
  storeNewTermConmmonList,
  ({ brandIds, unEqId }, caller) => {
    const isOfShops = ofShops(brandIds, caller)
    // Without unEqId the comparison holds for each term, so none is left out.
    return newTerms
      .all((term) => isOfShops(term) && String(term.id) !== unEqId)
      .map(({ id, name, startTime }) => ({ id, name, startTime }))
  },
  ['orderNotice', 'designLook', 'categoryPriceManage', 'newListing'],
)

answer(
  api.storeNewTermList,
  ({ brandId, type, name = '', ...paging }, caller) => {
    const isOfShop = ofShops(brandId, caller)
    return newTerms.page(
      paging,
      (term) => isOfShop(term) && (!type || isSameCode(term.type, type)) && term.name.includes(name),
    )
  },
  'newListing',
)

/** The pages where styles wait for something plan terms as well. */
answer(
  api.storeNewTermAdd,
  ({ brandId, ...sent }, caller) => {
    // The id comes as a text, so the brand's number is turned into one before they are compared.
    const shop = brandsOf(caller).find(({ id }) => String(id) === brandId)
    if (!shop) throw new Refusal('店铺不存在')
    return newTerms.add({ brandId: shop.id, ...fieldsIn(sent, shop.id) }).id
  },
  ['storeNewTermAdd', 'orderNotice', 'designLook'],
)

answer(
  api.storeNewTermUpdate,
  ({ id, ...sent }, caller) => {
    const term = termOf(id, caller)
    // The brand is taken from the kept term, so a change can't move it to another shop.
    Object.assign(term, fieldsIn(sent, term.brandId, term.id))
  },
  'storeNewTermUpdate',
)

answer(
  api.storeNewTermDelete,
  ({ id }, caller) => {
    const term = termOf(id, caller)
    // Shots look their term up by id, for its brand and its start, so a term stays as long as one
    // shot names it.
    if (shots.find(({ termId }) => termId === term.id)) throw new Refusal('该期数已有款式，不能删除')
    newTerms.remove(term.id)
  },
  'storeNewTermDelete',
)
