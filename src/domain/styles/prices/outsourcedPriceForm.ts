// The prices of an outside factory for a style, while they are edited.
import { isTyped } from '../../numberRules'
import { isSameCode } from '../../options'
import type { InvoiceTerms } from '../../partners/taxRecipe'
import { uploadsText } from '../../uploads'
import {
  anyColour,
  firstOfEach,
  priceColours,
  priceTypes,
  taxedPrice,
  type OutsourcedPrice,
  type PriceName,
  type SentOutsourcedPrice,
} from './factoryPrices'

export type TypedPrice = Omit<
  OutsourcedPrice,
  'id' | 'categoryId' | 'factoryId' | 'isEnableFactory' | 'priceRemindStatus' | PriceName
> & { id: number | '' } & Record<PriceName, number | string>

export const newPrice = (color: string, like?: TypedPrice): TypedPrice => ({
  id: '',
  type: priceTypes.garment,
  color,
  isDefault: color === anyColour ? priceColours.any : priceColours.one,
  firstPrice: like?.firstPrice ?? '',
  firstTaxedPrice: like?.firstTaxedPrice ?? '',
  commonPrice: like?.commonPrice ?? '',
  commonTaxedPrice: like?.commonTaxedPrice ?? '',
  img: [],
  remark: '',
  isEnable: 1,
})

/** Why a factory can't have these prices. */
export function faultInOutsourced(prices: Pick<TypedPrice, PriceName>[]) {
  for (const price of prices) {
    if (!isTyped(price.firstPrice) && !isTyped(price.firstTaxedPrice)) return '首次原价/首次含税价 必须输入其中一个'
    if (!isTyped(price.commonPrice) && !isTyped(price.commonTaxedPrice)) return '日常原价/日常含税价 必须输入其中一个'
  }
}

/** Works out the taxed prices that are missing; those that are there stay. */
export function fillTaxed(price: TypedPrice, terms: Pick<InvoiceTerms, 'taxPoint' | 'taxPointType'>) {
  if (isTyped(price.firstPrice) && !isTyped(price.firstTaxedPrice))
    price.firstTaxedPrice = taxedPrice(price.firstPrice, terms)
  if (isTyped(price.commonPrice) && !isTyped(price.commonTaxedPrice))
    price.commonTaxedPrice = taxedPrice(price.commonPrice, terms)
}

/** What was paid elsewhere from the second time on holds here from the first. */
const laterPrices = ({ commonPrice, commonTaxedPrice }: OutsourcedPrice) => ({
  firstPrice: commonPrice,
  firstTaxedPrice: commonTaxedPrice,
  commonPrice,
  commonTaxedPrice,
})

/** A factory's prices with others taken over. Where a colour is in both, only the colours that were taken over stay. */
export function withImported(prices: TypedPrice[], imported: OutsourcedPrice[]) {
  const taken = firstOfEach(imported, 'color').map((price): TypedPrice => {
    const known = prices.find(({ color }) => isSameCode(color, price.color))
    const { color, isDefault, remark } = price
    return { ...(known ?? { ...newPrice(color), isDefault, remark }), ...laterPrices(price) }
  })
  return taken.some(({ color }) => prices.some((price) => isSameCode(price.color, color)))
    ? taken
    : [...prices, ...taken]
}

/** A factory's prices as they are saved. */
export const sentPrices = (
  prices: TypedPrice[],
  set: Pick<SentOutsourcedPrice, 'categoryId' | 'factoryId' | 'isEnableFactory'>,
) =>
  prices.map((price): SentOutsourcedPrice => ({
    ...set,
    id: price.id,
    type: price.type,
    isDefault: price.isDefault,
    color: price.color,
    remark: price.remark,
    firstPrice: price.firstPrice,
    firstTaxedPrice: price.firstTaxedPrice,
    commonPrice: price.commonPrice,
    commonTaxedPrice: price.commonTaxedPrice,
    img: uploadsText(price.img, 'id', 'path'),
  }))
