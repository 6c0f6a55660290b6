/*
 * Finds the highest prices an order may be given, colour by colour. Own production takes them from
 * the factory's agreed price and the wage rates, outsourced orders from the style's prices in
 * force.
 */
import { categoryFactoryPriceList, categoryWages } from '@/api/production/productionApi'
import { categoryPriceList } from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { capInHouse, capsOutsourced, faultInRates, type PriceCaps } from '@/domain/production/followUp/priceCaps'
import type { FollowedOrder } from '@/domain/production/puttingOut/outBatch'
import { priceStatuses } from '@/domain/styles/prices/factoryPrices'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { toast } from '@/utils/messages'

export const isOwnProduction = ({ purchaseOrderType }: FollowedOrder) =>
  isSameCode(purchaseOrderType, purchaseKinds.ownProduction)

/** The most that each colour of an order may cost; nothing, and the reason is said, where nobody has agreed on that. */
export async function agreedCaps(order: FollowedOrder): Promise<PriceCaps[] | undefined> {
  const { sourceCategoryId: categoryId, factoryId, priceDetail } = order
  const asked = { categoryId, factoryId, currentPage: 1, pageSize: 10 }
  if (isOwnProduction(order)) {
    const [[agreed], rates] = await Promise.all([categoryFactoryPriceList(asked), categoryWages({ id: categoryId })])
    // Faulty rates matter only where the factory has no agreed price.
    const fault = agreed ? undefined : faultInRates(rates)
    if (fault) return void toast(fault)
    return priceDetail.map(({ color }) => ({
      price: capInHouse(agreed?.price ?? [], rates, color),
      taxedPrice: Infinity,
    }))
  }
  const [style] = await categoryPriceList({ ...asked, isEnable: priceStatuses.inForce })
  // A colour without caps drops out, so with three colours and two caps the lengths differ and the
  // message appears. An order without colours ends there too.
  const caps = priceDetail.flatMap(({ color }) => capsOutsourced(style?.detail ?? [], color) ?? [])
  if (caps.length && caps.length === priceDetail.length) return caps
  toast('请在款式价格-外包生产价格页面添加价格')
}
