// The most that an order may pay for a piece: what was agreed with its factory for the style.
import { sumBy } from '@/domain/arithmetic'
import { capInHouse, capsOutsourced, type PriceCaps } from '@/domain/production/followUp/priceCaps'
import { priceStatuses } from '@/domain/styles/prices/factoryPrices'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { Refusal } from '../../refusal'
import { stepPricesFor } from '../../styles/prices/factoryStepPrices'
import { outsourcedPrices } from '../../styles/prices/outsourcedPrices'
import { ratesOf } from '../../styles/steps/styleSteps'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import type { Order } from '../orders/orders'
import type { StoredPrice } from './recordedPrices'

type Terms = Pick<Order, 'categoryId' | 'factoryId' | 'purchaseOrderId'>

function capsOf({ categoryId, factoryId, purchaseOrderId }: Terms, color: string): PriceCaps {
  if (purchaseOrders.get(purchaseOrderId).type !== purchaseKinds.outsourced) {
    const price = capInHouse(stepPricesFor(categoryId, factoryId), ratesOf(categoryId) ?? null, color)
    return { price, taxedPrice: Infinity }
  }
  const own = outsourcedPrices.all((line) => line.categoryId === categoryId && line.factoryId === factoryId)
  const inForce = own.filter(({ isEnable }) => isEnable === priceStatuses.inForce)
  const caps = capsOutsourced(inForce, color, Math.max) // the first price holds when it goes out for the first time
  if (!caps) throw new Refusal('请在款式价格-外包生产价格页面添加价格')
  return caps
}

type Price = Pick<StoredPrice, 'color' | 'price' | 'taxedPrice'>

/** All factories that work on a colour together may not cost more than the style. */
export function checkTogether(categoryId: number, prices: Pick<StoredPrice, 'color' | 'price'>[]) {
  const most = ratesOf(categoryId)?.wages
  if (!most) throw new Refusal('请先设置该款式的外发总工价')
  for (const color of new Set(prices.map((each) => each.color))) {
    const together = sumBy(
      prices.filter((each) => each.color === color),
      'price',
    )
    if (together > most) throw new Refusal(`${color}外发工价之和【${together}】，不能大于总工价【${most}】`)
  }
}

export function checkPrice(terms: Terms, { color, price, taxedPrice }: Price) {
  const most = capsOf(terms, color)
  if (!(price >= 0 && taxedPrice >= 0)) throw new Refusal(`${color}的工价不能小于0`)
  if (price > most.price) throw new Refusal(`${color}的工价不能大于${most.price}`)
  if (taxedPrice > most.taxedPrice) throw new Refusal(`${color}的含税工价不能大于${most.taxedPrice}`)
}
