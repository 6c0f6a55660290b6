import { reactive } from 'vue'
import { findByPurchaseOrderId, listByCategoryId } from '@/api/sampleApi'
import { namedOnce, type OrderedLine, type ProcurementRecord } from '@/domain/samples/procurement'

interface Sorts {
  color: string
  size: string
}

/** What else is known of fetched goods: the colours and sizes of their styles, and what was ordered. It comes after them. */
export function useLinks() {
  const styles = reactive(new Map<unknown, Sorts>())
  const orders = reactive(new Map<unknown, OrderedLine[]>())

  async function readStyles(ids: number[]) {
    for (const { categoryId, categorySkuList } of await listByCategoryId({ categoryIds: ids.join() }))
      styles.set(categoryId, {
        color: namedOnce(categorySkuList?.map(({ color }) => color)),
        size: namedOnce(categorySkuList?.map(({ size }) => size)),
      })
  }

  const readOrder = async (id: number) => orders.set(id, await findByPurchaseOrderId({ purchaseOrderId: id }))

  /** Each style and order is asked for once, however many rows name it. */
  function read(records: readonly ProcurementRecord[]) {
    const styleIds = [...new Set(records.flatMap(({ categoryId }) => categoryId || []))]
    const orderIds = [...new Set(records.flatMap(({ purchaseOrderId }) => purchaseOrderId || []))]
    const asked = [...(styleIds.length ? [readStyles(styleIds)] : []), ...orderIds.map(readOrder)]
    void Promise.allSettled(asked) // without them the goods are shown all the same
  }

  return { styles, orders, read }
}
