// Where each fabric and trim is used, bought and kept.
import { sumBy } from '@/domain/arithmetic'
import { goneStyle } from '@/domain/styles/style'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { purchaseLines, purchaseOrders } from '../../warehouse/purchases/purchases'
import { strips } from '../../warehouse/purchases/strips'
import { knownStock, lying } from '../../warehouse/stock/stock'
import { styles } from '../styles'
import { billLines } from './billsOfMaterials'

/** A deleted style needs its materials no more. */
export function stylesUsing(material: number) {
  // A style can have several bill lines with the same material; the Set makes it count once.
  const users = billLines.all(({ templateId }) => templateId === material).map(({ categoryId }) => categoryId)
  return [...new Set(users)].map((id) => styles.get(id)).filter(({ status }) => status !== goneStyle)
}

export const styleNumbersOf = (material: number) =>
  stylesUsing(material)
    .map(({ categoryNum }) => categoryNum)
    .join(',')

export const purchasesOf = (material: number) => purchaseLines.all(({ templateId }) => templateId === material)

/**
 * One text of distinct order numbers, such as "CG1001,CG1002", or '' if nothing was bought.
 */
export function orderNumbersOf(material: number) {
  const orders = purchasesOf(material).map(({ purchaseOrderId }) => purchaseOrders.get(purchaseOrderId).orderId)
  return [...new Set(orders)].join(',')
}

export function stockOf(material: number) {
  // A material that was never stocked may have no stock record; that counts as 0, so callers can
  // compare without a check.
  const stock = knownStock(goodsFamilies.materials, material)
  return stock ? sumBy(lying({ goodsStockId: stock.id }), 'quantity') : 0
}

/** What one strip holds: the newest one tells. */
export const stripQuantityOf = (material: number) =>
  strips.find(({ templateId }) => templateId === material)?.quantity ?? ('' as const)

/**
 * One of the three is enough. A material whose only style was deleted is free again, unless it was
 * bought or still lies in stock.
 */
export const isUsed = (material: number) =>
  stylesUsing(material).length > 0 || purchasesOf(material).length > 0 || stockOf(material) > 0
