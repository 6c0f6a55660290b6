// The brands and shops that styles, expenses and garments are booked to.
import { brandConmmonList } from '@/api/commonListApi'
import { brandListForCategory } from '@/api/styles/styleMaterialApi'
import type { Brand } from '@/domain/styles/brand'
import type { Caller } from './people/sessions'
import { pageOf, Records, type Paging } from './records'
import { answer, toAll } from './server'

/**
 * `brandsOf` picks by the tenant and leaves it out of what it answers.
 */
interface KeptBrand extends Brand {
  tenantId: number
}

export const brands = new Records<KeptBrand>(() =>
  [
    ['锦云', '锦云', 'JY'],
    ['云裳', '云裳', 'YS'],
    ['锦云童装旗舰店', '锦云童装', 'TZ'],
  ].map(([name, shortName, identifer]) => ({ tenantId: 1, name, shortName, identifer })),
)

/**
 * A caller without a member has no tenant to compare with, so he gets an empty list and not
 * everybody's brands.
 */
export const brandsOf = ({ member }: Caller) =>
  brands
    .all(({ tenantId }) => tenantId === member?.tenantId)
    .map(({ id, name, shortName, identifer }) => ({ id, name, shortName, identifer }))

/**
 * The company's brands are picked before the page is cut, so no page has gaps where another
 * company's brands were.
 */
const own = (paging: Paging, caller: Caller) => pageOf(brandsOf(caller), paging)

answer(brandConmmonList, own, toAll)
answer(brandListForCategory, own, toAll)
