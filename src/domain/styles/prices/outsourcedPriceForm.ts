// The prices of an outside factory for a style, while they are edited.
import { faultInNumber, isAmount, isTyped, isUnsigned } from '../../numberRules'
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
> &
  Record<PriceName, number | string> & {
    id: number | ''
    /** The taxed prices that were worked out, and not typed. */
    computed?: Partial<Record<PriceName, number | ''>>
    /** Pictures that are still to be uploaded, for the draft of the form. */
    waiting?: string[]
  }

export const newPrice = (color: string, like?: TypedPrice): TypedPrice => ({
  id: '',
  type: priceTypes.garment,
  color,
  isDefault: color === anyColour ? priceColours.any : priceColours.one,
  firstPrice: like?.firstPrice ?? '',
  firstTaxedPrice: like?.firstTaxedPrice ?? '',
  commonPrice: like?.commonPrice ?? '',
  commonTaxedPrice: like?.commonTaxedPrice ?? '',
  computed: like?.computed,
  img: [],
  remark: '',
  isEnable: 1,
})

export const priceLabels: Record<PriceName, string> = {
  firstPrice: '首次原价',
  firstTaxedPrice: '首次含税价',
  commonPrice: '日常原价',
  commonTaxedPrice: '日常含税价',
}

const highest = 999999.99

/** A taxed price may have been worked out, and then keeps all its decimals. */
function faultInTyped(name: PriceName, price: number | string) {
  if (!isTyped(price)) return
  const [rule, label] = [name.includes('Taxed') ? isUnsigned : isAmount, priceLabels[name]]
  return faultInNumber(rule, price, label) ?? (Number(price) > highest ? `${label}不能大于${highest}` : undefined)
}

/** Why a factory can't have these prices. */
export function faultInOutsourced(prices: Pick<TypedPrice, PriceName>[]) {
  for (const price of prices) {
    if (!isTyped(price.firstPrice) && !isTyped(price.firstTaxedPrice)) return '首次原价/首次含税价 必须输入其中一个'
    if (!isTyped(price.commonPrice) && !isTyped(price.commonTaxedPrice)) return '日常原价/日常含税价 必须输入其中一个'
    const names = Object.keys(priceLabels) as PriceName[]
    const wrong = names.map((name) => faultInTyped(name, price[name])).find(Boolean)
    if (wrong) return wrong
  }
}

const taxedNames = { firstPrice: 'firstTaxedPrice', commonPrice: 'commonTaxedPrice' } as const

/** Works out the taxed prices, but for those that were typed. Without terms there are none. */
export function fillTaxed(price: TypedPrice, terms?: Pick<InvoiceTerms, 'taxPoint' | 'taxPointType'>) {
  for (const name of ['firstPrice', 'commonPrice'] as const) {
    const taxed = taxedNames[name]
    if (isTyped(price[taxed]) && !isSameCode(price[taxed], price.computed?.[taxed] ?? '')) continue
    const result = terms && isUnsigned(price[name]) ? taxedPrice(price[name], terms) : ''
    Object.assign(price, { [taxed]: result, computed: { ...price.computed, [taxed]: result } })
  }
}

/** What was paid elsewhere from the second time on holds here from the first. */
const laterPrices = ({ commonPrice, commonTaxedPrice }: OutsourcedPrice) => ({
  firstPrice: commonPrice,
  firstTaxedPrice: commonTaxedPrice,
  commonPrice,
  commonTaxedPrice,
})

const isForAll = ({ color }: { color: string }) => isSameCode(color, anyColour)

/** Of another style's prices those that hold for this one, too. */
export const fittingPrices = <Price extends { color: string }>(prices: Price[], colours: string[]) =>
  prices.filter((price) => isForAll(price) || colours.includes(price.color))

/** The first prices of a factory, taken over. What stands there for other colours stays. */
export function firstImported(prices: TypedPrice[], imported: OutsourcedPrice[]) {
  const isTaken = ({ color }: TypedPrice) => imported.some((price) => isSameCode(price.color, color))
  return withImported(
    prices.filter((price) => !isTaken(price)),
    imported,
  )
}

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
    img: uploadsText(price.img ?? [], 'id', 'path'),
  }))
