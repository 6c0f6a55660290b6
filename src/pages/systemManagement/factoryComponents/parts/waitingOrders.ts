import { statisticsOrderDetail } from '@/api/partners/processingFactoryApi'
import { mayOpen } from '@/components/actions/mayOpen'
import { openPage } from '@/platform/pages/navigation'

/** As many numbers as an address can hold. */
const most = 500

/** How purchase orders stand; their numbers are joined by ",". */
export async function readOrders(numbers: string) {
  const all = numbers ? numbers.split(',') : []
  const parts = Array.from({ length: Math.ceil(all.length / most) }, (_, place) =>
    all.slice(place * most, (place + 1) * most),
  )
  return (await Promise.all(parts.map((part) => statisticsOrderDetail({ ordeIds: part.join() })))).flat()
}

const desk = 'pages/orderSubPackage/productionPutting/index'
export const mayPutOut = () => mayOpen(desk)

/** The desk where purchase orders are put out; the factory is chosen there already. */
export const openDesk = (activeKey: number, orderIds: string, factoryId: number | string) =>
  void openPage(desk, { activeKey, orderIds, factoryId })

/** Opens one of a factory's orders there, for whoever may put it out. */
export function orderOpener(factoryId: number | string) {
  if (!mayPutOut()) return
  return async (orderId: string) => {
    const [order] = await readOrders(orderId)
    if (order) openDesk(order.outOrderStatus, orderId, factoryId)
  }
}
