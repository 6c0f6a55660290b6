// Where delivered goods lie before they are stock.
import { flowIdFindSku, saveDepot } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { zoneCode } from '@/domain/codes/linkCodes'
import { codeType } from '@/domain/styles/commonCode'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { codesOfType, commonCodes } from '../../commonCodes'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { offerCodes } from '../../scannable'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { depotConfig, depotOf, positions } from '../../warehouse/positions'
import { booked, deliveredOf, deliveries, deliveryLines, linesOf, orderOf, receivedOf } from '../deliveries'
import { isBillDone } from '../inspection/stockIn'
import { goodsOf } from '../lists'

/**
 * What counts is the depot that a position belongs to, held against the one set for receiving.
 * Changing that setting changes at once which positions place() accepts.
 */
const isReceivingArea = (depotDetailId: string | number) => depotOf(depotDetailId).id === depotConfig.tailReceive

answer(depot.isTailReceiveDepot, ({ depotDetailId }) => (isReceivingArea(depotDetailId) ? 1 : 0), [
  'deliveryReceiveWorkbench',
  'goodsLocation',
])

/**
 * An empty name matches every position. Both lists below narrow the result before paging, so the
 * pages hold only positions that fit.
 */
const named = (name = '') => positions.inOrder(({ position }) => position.includes(name))
const asChoice = ({ id, position }: { id: number; position: string }) => ({ id, name: position })

answer(
  depot.tailReceiveList,
  ({ name, ...paging }) =>
    pageOf(
      named(name)
        .filter(({ id }) => isReceivingArea(id))
        .map(asChoice),
      paging,
    ),
  'goodsLocation',
)

answer(
  depot.productDepotList,
  ({ name, ...paging }) =>
    pageOf(
      named(name)
        .filter(({ id }) => depotOf(id).depotType === goodsFamilies.garments)
        .map(asChoice),
      paging,
    ),
  'goodsLocation',
)

export function place(deliveryIds: (string | number)[], depotDetailId: string | number) {
  if (!isReceivingArea(depotDetailId)) throw new Refusal('只支持扫尾部收货设置的默认仓库的仓位二维码')
  // Despite their name these are ids of delivery lines, one per SKU of a delivery, so the SKUs of
  // one delivery can lie in different places.
  const lines = deliveryIds.map((id) => deliveryLines.get(id))
  // Checked for the whole list before the first line is placed, so a returned delivery among them
  // leaves the others where they were.
  if (lines.some(({ flowId }) => deliveries.get(flowId).returned)) throw new Refusal('交货单已退回')
  // Stores the id of the position as it was found, which lyingAt compares strictly with a number.
  // A line has one place, and a new one replaces the old.
  lines.forEach((line) => (line.depotDetailId = positions.get(depotDetailId).id))
}

answer(saveDepot, ({ deliveryIds, depotDetailId }) => place(deliveryIds.split(','), depotDetailId), [
  'goodsLocation',
  'productionDeliveryDepot',
])

const lyingAt = (depotDetailId: string) => deliveryLines.all((line) => line.depotDetailId === Number(depotDetailId))

answer(
  depot.findFlowByPosition,
  ({ depotDetailId }) =>
    lyingAt(depotDetailId).map((line) => {
      // The line leads to its delivery, that to its order, and the order to the goods with their
      // picture and number.
      const { img, orderId } = goodsOf(orderOf(deliveries.get(line.flowId)))
      return {
        img: [img],
        code: skus.get(line.skuId).code,
        deliveryNum: numbered('SH', line.flowId),
        orderId,
        quantity: deliveredOf([line]),
        confirmedTotal: receivedOf([line]),
      }
    }),
  'goodsLocation',
)

// Only the place is removed. The lines keep their pieces and counts, and can be placed again.
answer(
  depot.clearPosition,
  ({ depotDetailId }) => lyingAt(depotDetailId).forEach((line) => delete line.depotDetailId),
  'goodsLocation',
)

answer(
  depot.updateZone,
  ({ depotDetailId, zone }) => {
    const code = commonCodes.get(zone)
    // commonCodes holds codes of other types as well, so an id that exists may still not be a
    // zone.
    if (code.type !== codeType.zone) throw new Refusal('数据不存在')
    positions.get(depotDetailId).zone = code.id
  },
  'goodsLocation',
)

offerCodes(() => codesOfType(codeType.zone).map(({ id, value }) => ({ title: `区域 ${value}`, text: zoneCode(id) })))

/** Deliveries to choose from, by their number, a SKU, or the purchase; not those that are stock by now. */
answer(
  api.flowAndQuantity,
  ({ name = '', skuId, purchaseOrderId, ...paging }) => {
    // The number is matched in its printed form, so a part of it is enough. The purchase and the
    // SKU narrow the list further only if they are given, and one fitting SKU brings in the whole
    // delivery with the totals of all its lines.
    const rows = booked(({ id, returned }) => !returned && !isBillDone(id) && numbered('SH', id).includes(name))
      .filter((delivery) => !purchaseOrderId || orderOf(delivery).purchaseOrderId === Number(purchaseOrderId))
      .map(({ id }) => ({ id, lines: linesOf(id) }))
      .filter(({ lines }) => !skuId || lines.some((line) => line.skuId === Number(skuId)))
      .map(({ id, lines }) => ({
        id,
        deliveryNum: numbered('SH', id),
        deliveryQuantity: deliveredOf(lines),
        confirmedTotal: receivedOf(lines),
      }))
    // The page size of 200 is a default: one that is sent comes later in the object and replaces
    // it.
    return pageOf(rows, { pageSize: '200', ...paging })
  },
  'goodsLocation',
)

// deliveryId is the id of the line here, the same kind of id that place() takes.
answer(
  flowIdFindSku,
  ({ flowId }) =>
    linesOf(Number(flowId)).map((line) => ({
      deliveryId: line.id,
      code: skus.get(line.skuId).code,
      deliveryQuantity: deliveredOf([line]),
      confirmedTotal: receivedOf([line]),
    })),
  'goodsLocation',
)
