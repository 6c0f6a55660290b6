// The most that an order may pay for a piece: what was agreed with its factory for the style.
import { isRateCorrection } from '../../numberRules'
import { isSameCode, type Code } from '../../options'
import type { Measure } from '../../styles/materials/material'
import { priceOfColour, type OutsourcedPrice, type PriceName, type StepPrices } from '../../styles/prices/factoryPrices'

export interface PriceCaps {
  price: number
  /** With the factory's invoice. */
  taxedPrice: number
}

/** What a style costs in-house, once somebody has looked it through. */
interface Rates {
  wages?: number | '' | null
  wagesStatus?: Code
}

/** Made in the company's own name: a colour for which no price was agreed costs what the style does. One left empty is saved as 0. */
export const capInHouse = (prices: Pick<StepPrices, 'color' | 'commonPrice'>[], rates: Rates | null, color: string) =>
  Number(priceOfColour(prices, color)?.commonPrice) || Number(rates?.wages) || 0

/** Why the rates of a style can't be a measure, where its factory has no prices. */
export function faultInRates(rates: Rates | null) {
  if (!Number(rates?.wages))
    return '请在款式价格-自主生产价格页面设置该款式的外发总工价、裁床价格、（车间+尾部)价格并且已审核'
  if (Number(rates!.wages) < 0 || isSameCode(rates!.wagesStatus, 0))
    return '请在款式价格-自主生产价格页面设置该款式的外发总工价并且已审核'
}

type Outsourced = Pick<OutsourcedPrice, 'color' | PriceName>

/**
 * Bought as a whole: the lower of the first price and the later one, or the higher with `Math.max`. Nothing for a colour
 * that nobody has priced.
 */
export function capsOutsourced(prices: Outsourced[], color: string, among = Math.min): PriceCaps | undefined {
  const agreed = priceOfColour(prices, color)
  const cap = (...figures: Measure[]) => {
    const known = figures.map(Number).filter(Boolean)
    return known.length ? among(...known) : 0
  }
  return (
    agreed && {
      price: cap(agreed.firstPrice, agreed.commonPrice),
      taxedPrice: cap(agreed.firstTaxedPrice, agreed.commonTaxedPrice),
    }
  )
}

/** A colour of an order with its new price and the most that it may be. */
interface PricedColour {
  color: string
  price: number | string
  taxedPrice?: number | string
  caps: PriceCaps
}

export function faultInPrice({ color, price, taxedPrice, caps }: PricedColour, isOutsourced: boolean) {
  if (Number(price) > caps.price)
    return color + (isOutsourced ? '的工价不能大于该款式的外发首次原价和日常原价' : '的工价不能大于该款式的外发价格')
  if (isOutsourced && Number(taxedPrice) > caps.taxedPrice)
    return `${color}的工价不能大于该款式的外发首次含税单价和日常含税单价`
  if (!isRateCorrection(price)) return '请输入最多两位小数的工价'
}
