// What 远山制衣厂 got for its shirts before the demonstration starts.
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import '../production/laterStory'
import { orders } from '../production/orders/orders'
import { story } from '../records'
import { daysAgo } from '../time'
import { issueAll } from '../warehouse/outOrders/issuing'
import { addOutLine, addOutOrder } from '../warehouse/outOrders/outOrders'
import { book, stockItemOf } from '../warehouse/stock/stock'

const { keeper } = memberIds

function hangTags() {
  // The order comes from the production story, imported above so that it is registered first. If
  // its number changed there, the "!" would hide that and the destructuring would fail.
  const { id: productionOrderId, purchaseOrderId, factoryId } = orders.find(({ batchNum }) => batchNum === 'SC1004-1')!
  const tags = { depotType: goodsFamilies.packaging, refId: 2, kind: goodsKinds.sound } as const
  const place = { goodsStockId: stockItemOf(tags.depotType, tags.refId).id, depotDetailId: 0 }
  // The 300 tags are booked in before they are issued, so the stock covers the paper below.
  book(ledgerCodes.otherReceipt, [{ ...place, quantity: 300 }], acting(keeper), { opeDesc: '上季余料' })
  // The paper is entered as audited at once and names the production order, without which the
  // factory's debts would leave it out.
  const told = { purchaseOrderId, productionOrderId, factoryId, status: auditStatuses.audited }
  const order = addOutOrder(outTypes.packagingPutOut, told, acting(keeper))
  const line = addOutLine(order.id, tags, { asked: 300 })
  // One pick takes all 300 from the place where they were booked in; no strips are involved.
  issueAll([[line, { picks: [{ depotDetailId: 0, quantity: 300 }], stripIds: [] }]], acting(keeper))
  line.receivedBy = '远山制衣厂'
}

// Runs as if it were a day earlier, so the papers carry yesterday's time.
story([], () => daysAgo(1, hangTags))
