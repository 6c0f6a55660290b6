import { statisticsOrderDetail } from '@/api/processingFactoryApi'
import { openPage } from '@/platform/navigation'

/** The desk where a purchase order is put out; the factory is chosen there already. */
export async function openWaitingOrder(orderIds: string, factoryId: number | string) {
  const [order] = await statisticsOrderDetail({ ordeIds: orderIds })
  if (order) openDesk(order.outOrderStatus, orderIds, factoryId)
}

export const openDesk = (activeKey: string, orderIds: string, factoryId: number | string) =>
  void openPage('pages/orderSubPackage/productionPutting/index', { activeKey, orderIds, factoryId })
