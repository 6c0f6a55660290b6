// What the company stocks, told alike whether it is a garment, a fabric, a trim or packaging.
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies, type StockedThing } from '@/domain/warehouse/goods'
import { incomingStock, type Place } from '@/domain/warehouse/positions'
import { units } from '@/domain/warehouse/units'
import { supplierNamed } from '../partners/suppliers'
import { materials } from '../styles/materials/materials'
import { listedPackaging, packagings } from '../styles/materials/packaging'
import { skus, styles } from '../styles/styles'
import { depotOf, positions } from './positions'
import { goods, type Goods } from './stock/stock'

/**
 * One teller for each family, chosen by depotType in thingOf. They give different fields but share
 * code, img, unit and receiveWay, so a new family needs an entry here.
 */
const tellers = {
  [goodsFamilies.garments]: ({ refId, kind }: Goods) => {
    // A garment takes two lookups: the SKU gives color and size, and its categoryId leads to the
    // style with number and picture. Its type is the kind of stock, whereas a material's type is
    // its own.
    const { code, color, size, categoryId } = skus.get(refId)
    const { categoryNum, img } = styles.get(categoryId)
    return {
      skuId: refId,
      code,
      color,
      size,
      categoryNum,
      img,
      type: kind,
      unit: units.pieces,
      receiveWay: receiveWays.quantity,
    }
  },
  [goodsFamilies.materials]: ({ refId }: Goods) => {
    const { templateName: code, supplier, type, part, color, img, unit, receiveWay } = materials.get(refId)
    return { templateId: refId, code, supplierName: supplierNamed(supplier), type, part, color, img, unit, receiveWay }
  },
  [goodsFamilies.packaging]: ({ refId }: Goods) => {
    const { name: code, img, unit, type, classId, className } = listedPackaging(packagings.get(refId))
    return { materialId: refId, code, img, unit, type, classId, className, receiveWay: receiveWays.quantity }
  },
}

/** What a stock item holds, or a thing that has not been in stock yet. */
export function thingOf(item: string | number | Omit<Goods, 'id'>): StockedThing {
  // An object without an id gets 0, which marks a thing that is not in stock yet; an id of its own
  // would win, as it is spread later. Anything else is looked up as the id of a stock item.
  const thing = typeof item === 'object' ? { id: 0, ...item } : goods.get(item)
  const { id, depotType, refId } = thing
  return { goodsStockId: id, depotType, refId, ...tellers[depotType](thing) } as StockedThing
}

export function placeOf(depotDetailId: number): Place {
  // 0 is no position but the place of goods that came in and were not put away, so it must not
  // reach the lookups below.
  if (!depotDetailId) return incomingStock
  const { id, name } = depotOf(depotDetailId)
  return { depotId: id, depotName: name, depotDetailId, position: positions.get(depotDetailId).position }
}
