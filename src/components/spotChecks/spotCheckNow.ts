import { productionSpotCheckList } from '@/api/production/productionOrderApi'

/** As the server holds it by now; nothing when it is gone. */
export async function spotCheckNow({ id, orderId }: { id: number; orderId: string }) {
  const { data } = await productionSpotCheckList({ orderId, currentPage: 1, pageSize: 200 })
  return data.find((check) => check.id === id)
}
