// Whose turn it is with an order: its factory's once it is put out, its merchandiser's once it is cut.
import { sumBy } from '@/domain/arithmetic'
import { endTurn, holdersOf, stations, tellNext } from '../../approvals/next'
import { company } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { styles } from '../../styles/styles'
import { orderLinesOf } from './orderLines'
import type { Order } from './orders'

const summary = ({ id, batchNum, categoryId, deliveryDate }: Order) =>
  `${batchNum}，款号${styles.get(categoryId).categoryNum}，${sumBy(orderLinesOf(id), 'quantity')}件，交货日期${deliveryDate}`

/** The company's own workshop sees its orders on its boards. */
export function tellFactory(order: Order, caller: Caller) {
  const people = order.factoryId === company ? [] : holdersOf('productionOrderList', order.factoryId)
  tellNext(stations.newOrder, order.id, summary(order), caller, people)
}

export const tellMerchandiser = (order: Order, caller: Caller) =>
  tellNext(stations.cutDone, order.id, summary(order), caller, [order.merchandiserId])

export const endTurnOf = ({ id }: Order, caller: Caller) => endTurn(stations.newOrder, id, caller)
