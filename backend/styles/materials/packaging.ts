// The company's packaging.
import { materialList } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { packagingCode } from '@/domain/codes/warehouseLabels'
import { packagingReviews, type ListedPackaging, type Packaging } from '@/domain/styles/materials/packaging'
import { packagingTypes } from '@/domain/styles/options'
import { brands } from '../../brands'
import { pageOf, Records } from '../../records'
import { offerCodes } from '../../scannable'
import { carrying } from '../../search'
import { answer } from '../../server'
import { day } from '../../time'
import { classesFrom, packagingClasses } from './packagingClasses'

/**
 * Gives a sample row the usual values and lets `more` override them, as it is spread last. The
 * picture points at the route that draws a swatch from its six hex digits.
 */
const packaging = (
  name: string,
  classId: number,
  price: number,
  swatch: string,
  more: Partial<Packaging> = {},
): Omit<Packaging, 'id'> => ({
  name,
  classId,
  price,
  img: `/static/majors/${swatch}`,
  type: packagingTypes.goods,
  unit: 5,
  brandId: '1',
  size: '',
  consultPriceStatus: 12,
  memo: '',
  isEnable: 0,
  examineStatus: 1,
  createTime: `${day(-80)} 14:00:00`,
  ...more,
})

/**
 * brandId and size hold lists as text with commas: '1,2' means brands 1 and 2, and an empty text
 * means that no brand is named.
 */
export const packagings = new Records<Packaging>(() => [
  packaging('自封袋30*40', 1, 0.18, 'dfe7ec', { brandId: '1,2', size: 'S,M,L' }),
  packaging('锦云吊牌', 2, 0.25, 'c8a15a'),
  packaging('快递袋38*52', 3, 0.32, '8d9499', {
    type: packagingTypes.sending,
    brandId: '',
    examineStatus: packagingReviews.waiting,
  }),
])

offerCodes(() => packagings.all().map(({ id, name }) => ({ title: `包材 ${name}`, text: packagingCode(id) })))

/**
 * The empty brandId is caught first because ''.split(',') gives [''], not an empty list, and would
 * send an empty id to the brands. The class is looked up without a fallback, so a class has to
 * outlive the packaging in it.
 */
export const listedPackaging = (each: Packaging): ListedPackaging => ({
  ...each,
  className: packagingClasses.get(each.classId).name,
  brandNameList: each.brandId ? each.brandId.split(',').map((id) => brands.get(id).name) : [],
})

/** Whoever only books packaging in doesn't learn what it costs. */
const pricing: PermissionCode[] = ['materialManage', 'materialAdd', 'materialUpdate']

answer(
  materialList,
  (sent, { may }) => {
    // Filters that were not sent let everything through. A brand has to equal a whole entry of the
    // list, so 1 is found in '1,2' but not in '12'. A class brings in those below it: asking for 3
    // also finds packaging of its subclass 4.
    const { name = '', brandId, classId } = sent
    const found = packagings
      .all(carrying(sent, 'id', 'type', 'consultPriceStatus'))
      .filter((each) => each.name.includes(name) && (!brandId || each.brandId.split(',').includes(brandId)))
      .filter((each) => !classId || classesFrom(Number(classId)).includes(each.classId))
    // Holding any one of the pricing rights is enough to see prices. For others the price is
    // blanked on a copy, since writing to `each` would wipe the kept price.
    return pageOf(found, sent).map((each) => listedPackaging(pricing.some(may) ? each : { ...each, price: '' }))
  },
  [...pricing, 'otherStockAddBag'],
)
