// The figures of what factories have delivered: see `figures.ts`.
import { sumBy } from '@/domain/arithmetic'
import type { DeliveryType } from '@/domain/deliveries/deliveryFlow'
import { stepTypes } from '@/domain/production/order'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { sharesOfFlow } from '../production/pieceWork/deliveredWork'
import { feiSteps } from '../production/pieceWork/feiSteps'
import { registersOf } from '../production/pieceWork/registers'
import { reworkBatches } from '../production/rework/reworkBatches'
import { reworked } from '../production/rework/reworks'
import { bookings, goods } from '../warehouse/stock/stock'
import { faultLines, reworkConfirmations, type FaultKind } from './defects/faults'
import { returnLines } from './defects/returns'
import { booked, deliveries, linesOf, orderOf, receivedOf, type Delivery } from './deliveries'

interface Whose {
  purchaseOrderId: number
  /** The putting-out, and the factory that delivers it; 0 for what was ordered. */
  outBatchId: number
  factoryId: number
  skuId: number
}

export interface PieceEvent extends Whose {
  quantity: number
  createTime: string
}

export type Meant = Partial<Whose>

/** What was delivered tells its production order, too, and whether it comes again after rework. */
type MeantDelivery = Partial<Whose & { orderId: number; deliveryType: DeliveryType }>

export const isMeant =
  (meant: MeantDelivery) =>
  (each: MeantDelivery): boolean =>
    (Object.keys(meant) as (keyof MeantDelivery)[]).every((name) => !(name in each) || each[name] === meant[name])

/** Whose pieces a delivery holds. */
function whoseIn(delivery: Delivery) {
  const { id: orderId, purchaseOrderId, outBatchId, factoryId } = orderOf(delivery)
  return { orderId, purchaseOrderId, outBatchId, factoryId, deliveryType: delivery.deliveryType }
}

const deliveriesOf = (meant: MeantDelivery) =>
  booked((each) => !each.returned && isMeant(meant)(whoseIn(each))).reverse()

export const received = (meant: MeantDelivery = {}): PieceEvent[] =>
  deliveriesOf(meant).flatMap((delivery) =>
    linesOf(delivery.id)
      .filter((line) => line.received)
      .map((line) => ({
        ...whoseIn(delivery),
        skuId: line.skuId,
        quantity: receivedOf([line]),
        createTime: delivery.signTime,
      }))
      .filter(isMeant(meant)),
  )

/** Good at the last step of the inspection. */
export const good = (meant: MeantDelivery = {}): PieceEvent[] =>
  deliveriesOf(meant).flatMap((delivery) => {
    const shares = sharesOfFlow(stepTypes.inspection, delivery.id)
    return shares
      .filter(({ stepId }) => stepId === shares.at(-1)!.stepId)
      .map((share) => ({ share, whose: { ...whoseIn(delivery), skuId: share.refId } }))
      .filter(({ whose }) => isMeant(meant)(whose))
      .flatMap(({ share, whose }) =>
        registersOf(share).map(({ quantity, createTime }) => ({ ...whose, quantity, createTime })),
      )
  })

/** What the warehouse has booked in. */
export const stocked = (meant: MeantDelivery = {}): PieceEvent[] =>
  bookings
    .inOrder(({ type, flowId }) => type === ledgerCodes.productionReceipt && !!flowId)
    .flatMap(({ flowId, changes, createTime }) => {
      const whose = whoseIn(deliveries.get(flowId!))
      return changes.map(({ goodsStockId, quantity }) => {
        return { ...whose, skuId: goods.get(goodsStockId).refId, quantity, createTime }
      })
    })
    .filter(isMeant(meant))

const faults =
  (kind: FaultKind) =>
  (meant: MeantDelivery = {}): PieceEvent[] =>
    faultLines
      .inOrder((line) => line.kind === kind && line.quantity > 0)
      .map(({ flowId, skuId, quantity, createTime }) => {
        return { ...whoseIn(deliveries.get(flowId)), skuId, quantity, createTime }
      })
      .filter(isMeant(meant))

/** Found by the receipt, by finishing or by inspection. */
export const defects = faults('defect')

/** Found as rework, and made good by the company's own people since. */
const mended = (meant: MeantDelivery = {}): PieceEvent[] =>
  reworkBatches
    .inOrder(({ foundBy }) => !!foundBy)
    .map((batch) => {
      const finder = feiSteps.get(batch.foundBy!)
      const found = registersOf(finder).find(({ reworkQuantity }) => reworkQuantity > 0) ?? batch
      const whose = whoseIn(deliveries.get(finder.flowId))
      return { ...whose, skuId: batch.skuId, quantity: reworked(batch), createTime: found.createTime }
    })
    .filter(isMeant(meant))

export const rework = (meant?: MeantDelivery) => [...faults('rework')(meant), ...mended(meant)]

/** On return notes to the factory. */
export const sentBack = (meant: MeantDelivery = {}): PieceEvent[] =>
  returnLines
    .inOrder()
    .map(({ confirmationId, quantity, createTime }) => {
      const { flowId, skuId } = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
      return { ...whoseIn(deliveries.get(flowId)), skuId, quantity, createTime }
    })
    .filter(isMeant(meant))

/** What has come and not gone back: nobody tells another number of delivered pieces. */
export const kept = (meant?: MeantDelivery) => sumBy(received(meant), 'quantity') - sumBy(sentBack(meant), 'quantity')
