// The delivery notes of a factory.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { DeliveryNote, DeliveryRecord } from '@/domain/deliveries/receiving/deliveryNote'
import { recheckOf, signStatuses, type SignStatus } from '@/domain/deliveries/receiving/receivingFlow'
import { factoryOf } from '../../partners/factories'
import { tenants } from '../../people/accounts'
import { orders, seenOrder } from '../../production/orders/orders'
import { total } from '../../production/pieceWork/registers'
import { numbered, pageOf } from '../../records'
import { answerPartners } from '../../server'
import { isWithin } from '../../time'
import { returnedFrom } from '../defects/returns'
import { booked, linesOf, receivedOf, type Delivery, type DeliveryLine } from '../deliveries'
import { asFlow, asSku, found } from '../lists'

/** The state of a note by those of its SKUs: a held one goes before, else the one that is furthest behind. */
function signStatusOf(lines: DeliveryLine[]): SignStatus {
  const states = lines.map(({ signStatus }) => signStatus)
  // Leaves out nothing but the held case: the lowest status wins, so one SKU still unsigned keeps
  // the whole note unsigned. It needs at least one line, since the minimum of none is Infinity;
  // booking makes no delivery without pieces.
  return states.includes(signStatuses.held) ? signStatuses.held : (Math.min(...states) as SignStatus)
}

/** What the company has received, or has counted so far. */
const countedOf = ({ received, held }: DeliveryLine) => received ?? held

/**
 * Joins the general fields from asFlow with the counts of the lines. In confirmedTotal a line
 * without a count is left out of the sum. In deliveryList such a line shows an empty text instead
 * of 0, so a SKU counted as 0 can be told from one that nobody has counted.
 */
function asNote(delivery: Delivery): DeliveryNote {
  const lines = linesOf(delivery.id)
  const { id, deliveryNum, categoryNum, deliveryNumber, createTime, deliveryType, deliveryStatus } = asFlow(delivery)
  return {
    id,
    flowId: id,
    deliveryNum,
    categoryNum,
    totalQuantity: deliveryNumber,
    returnQuantity: sumBy(lines, (line) => returnedFrom(line)),
    confirmedTotal: sumBy(
      lines.flatMap((line) => countedOf(line) ?? []),
      total,
    ),
    createTime,
    deliveryType,
    signStatus: signStatusOf(lines),
    deliveryStatus,
    confirmStatus: recheckOf(lines),
    deliveryList: lines.map((line) => ({
      ...asSku(line, delivery),
      qualifiedQuantity: line.qualified,
      inferiorQuantity: line.inferior,
      signQualifiedQuantity: countedOf(line)?.quantity ?? '',
      signInferiorQuantity: countedOf(line)?.inferiorQuantity ?? '',
      signReworkQuantity: countedOf(line)?.reworkQuantity ?? '',
    })),
  }
}

answerPartners(
  api.deliveryList,
  ({ productionOrderId }, caller) => {
    // The comparison below is strict, so it uses the id of the order that was found and not the
    // one that was sent.
    const { id } = seenOrder(productionOrderId, caller)
    // Returned deliveries stay in the list, as the condition looks at the order alone.
    return booked(({ orderId }) => orderId === id).map(asNote)
  },
  ['deliveryAdd', 'productionDeliveryDetail', 'factoryDelivery', 'packDelivery'],
)

function asRecord(delivery: Delivery): DeliveryRecord {
  // The slot is taken out only to keep it from being spread into the record; id and deliveryNumber
  // go on under other names.
  const { id, deliveryNumber, deliveryTimeSlot: _slot, ...told } = asFlow(delivery)
  return {
    ...told,
    deliveryFlowId: id,
    deliveryTotal: deliveryNumber,
    detail: linesOf(id).map((line) => ({ ...asSku(line, delivery), confirmedTotal: receivedOf([line]) })),
  }
}

answerPartners(
  api.mobileDeliveryRecordList,
  ({ sourceTenantName = '', deliveryBatchNum = '', createTimeStart, createTimeEnd, ...sent }, caller) => {
    const isOwn = ({ orderId }: Delivery) => orders.get(orderId).factoryId === factoryOf(caller)
    // A search for a pack batch leaves out deliveries that were booked alone, as they have no
    // batch number to match. Without such a search they pass, too.
    const fits = ({ packBatchId, createTime }: Delivery) =>
      isWithin(createTime, createTimeStart, createTimeEnd) &&
      (!deliveryBatchNum || (!!packBatchId && numbered('DB', packBatchId).includes(deliveryBatchNum)))
    // The deliveries here have a single source, tenant 1. A name that doesn't occur in its name
    // therefore gives an empty page, while an empty one matches.
    const isFromHere = tenants.get(1).name.includes(sourceTenantName)
    const rows = isFromHere ? found(sent).filter((each) => isOwn(each) && fits(each)) : []
    return pageOf(rows.map(asRecord), sent)
  },
  'factoryDeliveryList',
)
