// A purchase order that one factory makes as a whole, at a price for each colour.
import { priceOfColour, type ShownOutsourcedPrice } from '../../styles/prices/factoryPrices'
import type { PurchaseToPutOut, SentOrder } from './puttingOut'
import type { PutOutHead, SkuRow } from './puttingOutForm'

/** What a factory gets for a colour. */
interface ColourPrice {
  color: string
  price: number | string
  taxedPrice: number | string
}

/** First prices hold while a colour has never been put out to the factory. Nothing where none are agreed. */
export function pricesOfColours(
  colours: string[],
  prices: ShownOutsourcedPrice[] | undefined,
  known: { color: string; isFirst: number }[],
): ColourPrice[] | undefined {
  if (!prices?.length) return
  return colours.map((color) => {
    const agreed = priceOfColour(prices, color)
    const isFirst = !known.find((each) => each.color === color)?.isFirst
    return {
      color,
      price: (isFirst ? agreed?.firstPrice : agreed?.commonPrice) ?? '',
      taxedPrice: (isFirst ? agreed?.firstTaxedPrice : agreed?.commonTaxedPrice) ?? '',
    }
  })
}

export function unpricedColour(prices: ColourPrice[]) {
  const free = prices.find(({ price, taxedPrice }) => !Number(price) && !Number(taxedPrice))
  if (free) return `${free.color}的价格/含税价 必须包含一个`
}

/** What a piece costs: the most, where colours differ. */
export const piecePrice = (prices: readonly { price: number | string }[]) =>
  Math.max(0, ...prices.map(({ price }) => Number(price) || 0))

/** The whole purchase order for one factory, as it is sent. */
export function outsourcedOrder(
  { id: purchaseOrderId, orderId, categoryId }: PurchaseToPutOut,
  { selfMerchandiser, deliveryDate, memo }: PutOutHead,
  tenantId: number,
  prices: ColourPrice[],
  skus: SkuRow[],
): SentOrder & { orderId: string } {
  return {
    colorPirce: prices.map(({ color, price, taxedPrice }) => ({
      color,
      price: Number(price) || 0,
      taxedPrice: Number(taxedPrice) || 0,
      categoryId,
    })),
    skuInfo: skus.filter(({ check }) => check).map(({ skuId, number }) => ({ skuId, skuNum: number })),
    orderId,
    purchaseOrderId,
    deliveryDate,
    tenantId,
    wages: piecePrice(prices),
    selfMerchandiser: Number(selfMerchandiser),
    memo,
  }
}
