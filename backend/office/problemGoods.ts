// The styles, SKUs and purchase orders that problems concern.
import * as api from '@/api/office/problemApi'
import type { ProblemGoods, SkuFacts } from '@/domain/office/problems/problem'
import { factoryNamed } from '../partners/factories'
import { orders } from '../production/orders/orders'
import { filesProblems } from '../readers'
import { pageOf } from '../records'
import { answer } from '../server'
import { styleClasses } from '../styles/styleClasses'
import { skus, styles } from '../styles/styles'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'

/** As the phone sends them. */
export type ToldGoods = Pick<ProblemGoods, 'customer' | 'code' | 'skuCode' | 'orderId'>

/**
 * Gives undefined for a code that no SKU has; getImgNum below uses that as a filter to drop
 * unknown codes.
 */
const skuCoded = (code: string) => skus.find((sku) => sku.code === code)

/** With the style and the SKU themselves: their numbers can change. */
export interface KeptGoods extends ToldGoods {
  /**
   * The id of the style, not its number. Both ids stay undefined when nothing was found for the
   * line.
   */
  categoryId?: number
  skuId?: number
}

const purchaseNumbered = (orderId: string) => purchaseOrders.find((each) => each.orderId === orderId)

/** Two stores can have a style of the same number: the SKU or the purchase tells which one is meant. */
export function goodsKept({ customer, code, skuCode, orderId }: ToldGoods): KeptGoods {
  const sku = skuCoded(skuCode)
  // Either entry can be undefined, which matches no style's id.
  const meant = [sku?.categoryId, purchaseNumbered(orderId)?.categoryId]
  const numbered = styles.all(({ categoryNum }) => categoryNum === code)
  // Say styles 4 and 9 share a number and the SKU belongs to 9: 9 is taken. Without a SKU or
  // purchase to decide, the first with that number is.
  const style = numbered.find(({ id }) => meant.includes(id)) ?? numbered[0]
  // Without a style number the style comes from the SKU. A line with just an order number
  // therefore keeps no style id.
  return { customer, code, skuCode, orderId, categoryId: code ? style?.id : sku?.categoryId, skuId: sku?.id }
}

/** What they are, and who makes them for which order. */
export function goodsTold({ customer, code, skuCode, orderId, categoryId, skuId }: KeptGoods): ProblemGoods {
  const style = categoryId ? styles.get(categoryId) : undefined
  const purchase = purchaseNumbered(orderId)
  const makers = orders.inOrder((order) => order.purchaseOrderId === purchase?.id).map(({ factoryId }) => factoryId)
  // What the ids lead to goes before the written text, so a renamed style or SKU is told by its
  // present code. The stored text serves where no id was kept.
  return {
    customer,
    skuCode: skuId ? skus.get(skuId).code : skuCode,
    orderId,
    code: style?.categoryNum ?? code,
    categoryId: style?.id ?? '',
    purchaseOrderId: purchase?.id ?? '',
    factory: [...new Set(makers)].map(factoryNamed).join(','),
    categoryClass: style ? styleClasses.get(style.classes.at(-1)!).name : '',
    img: style?.img ?? '',
  }
}

answer(
  api.akuall,
  ({ skuCode, ...paging }) =>
    pageOf(
      skus.inOrder(({ code }) => code.includes(skuCode)),
      paging,
    ).map(({ code }) => ({ code })),
  [...filesProblems, 'problemRegister'],
)

answer(
  api.findBySkuCode,
  ({ skuCode, ...paging }) => {
    const bought = purchaseSkus.all(({ skuId }) => skuId === skuCoded(skuCode)?.id)
    // The page is cut first, so orders are looked up for its rows alone. An order with two lines
    // of the same SKU would be told twice.
    return pageOf(bought, paging).map(({ purchaseOrderId }) => ({
      orderId: purchaseOrders.get(purchaseOrderId).orderId,
    }))
  },
  filesProblems,
)

answer(
  api.getImgNum,
  ({ code: codes }) =>
    codes
      .split(',')
      .filter(skuCoded)
      .map((skuCode): SkuFacts => {
        // With customer, code and order left blank, goodsKept takes the style from the SKU alone.
        // Unknown codes were filtered out before, so the SKU is there.
        const { code, categoryId, categoryClass, img } = goodsTold(
          goodsKept({ customer: '', code: '', skuCode, orderId: '' }),
        )
        return { skuCode, code, categoryId, categoryClass, img }
      }),
  [...filesProblems, 'problemRegister'],
)
