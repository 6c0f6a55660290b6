// Bundles of all orders: those that cutting hands over, those that the workshop receives, and who gets their steps.
import * as fei from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import type { BundleAtWork, BundleGroup, BundleToMove, BundleToReceive } from '@/domain/production/feiTicket'
import { stepTypes, type Stage } from '@/domain/production/order'
import { openOrDone } from '@/domain/states'
import { company } from '../../partners/factories'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orders } from '../orders/orders'
import { orderStepsOf } from '../orders/orderSteps'
import { feiSteps } from '../pieceWork/feiSteps'
import { handoverOf, holderOf, linesTo } from '../pieceWork/handovers'
import { tickets, type Ticket } from './tickets'

/**
 * Both lists below start from this, so a bundle that is only laid out, or whose number `feiClear`
 * has taken away, shows in neither.
 */
const printed = () => tickets.inOrder(({ num }) => !!num)

/**
 * The order is the one that `holderOf` names, not `ticket.orderId`, so batch, putting-out,
 * purchase order and `productionOrderId` belong together. Callers spread the result first and then
 * add fields or replace some, as the receiving list does with `quantity`.
 */
function told(ticket: Ticket) {
  const { id, num, number, quantity, skuId } = ticket
  const orderId = holderOf(ticket)
  const { batchNum, outBatchId, purchaseOrderId } = orders.get(orderId)
  return {
    feiId: id,
    num,
    number,
    quantity,
    code: skus.get(skuId).code,
    batchNum,
    outBatchId,
    purchaseOrderId,
    productionOrderId: orderId,
  }
}

/**
 * Goes by the ticket's own order, unlike `told`. The text serves both as the filter and as the
 * heading of a group.
 */
const styleOf = ({ orderId }: Ticket) => styles.get(orders.get(orderId).categoryId).categoryNum

/** Bundles under a heading each. */
function grouped<Row>(bundles: Ticket[], heading: (ticket: Ticket) => string, asRow: (ticket: Ticket) => Row) {
  // A Map keeps the order of insertion: bundles of the styles A, B, A give A with the first and
  // third, then B with the second.
  const groups = new Map<string, Ticket[]>()
  for (const ticket of bundles) groups.set(heading(ticket), [...(groups.get(heading(ticket)) ?? []), ticket])
  return [...groups].map(([name, own]) => ({ name, detail: own.map(asRow) }))
}

const isOpen = (orderId: number, stage: Stage) => !orders.get(orderId).finished.includes(stage)

/** Factories don't receive their bundles one by one. */
function isForWorkshop({ id }: Ticket) {
  // A bundle that nobody has handed over has no order here and is left out. The receiving list
  // relies on this: it asks here first, and only then reads `handoverOf(ticket.id)!`.
  const orderId = handoverOf(id)?.orderId
  return !!orderId && orders.get(orderId).factoryId === company
}

answer(
  api.transferList,
  ({ status, categoryNum = '', ...paging }: { status: string; categoryNum?: string } & Paging) => {
    const isMoved = isSameCode(status, openOrDone.done)
    // What is handed over stays listed for good; what is not shows only while cutting is open in
    // the ticket's own order. Without a `categoryNum` the filter lets every style through.
    const found = printed()
      .filter((ticket) => !!handoverOf(ticket.id) === isMoved && (isMoved || isOpen(ticket.orderId, stepTypes.cutting)))
      .filter((ticket) => styleOf(ticket).includes(categoryNum))
    const groups = grouped(found, styleOf, (ticket): BundleToMove => ({
      ...told(ticket),
      handoverNumber: handoverOf(ticket.id)?.number ?? 0,
    }))
    // Paging runs over the groups, so a page counts styles and not bundles.
    return pageOf(
      groups.map(({ name, detail }): BundleGroup<BundleToMove> => ({ num: name, detail })),
      paging,
    )
  },
  ['feiMove', 'feiReceive'],
)

answer(
  api.carNotReceiveList,
  ({ receiveStatus, categoryNum = '', ...paging }: { receiveStatus: string; categoryNum?: string } & Paging) => {
    const isReceived = isSameCode(receiveStatus, openOrDone.done)
    // A handover without a `takeNumber` is still to be received. Here the workshop stage of the
    // holding order must be open, not the cutting stage.
    const found = printed()
      .filter((ticket) => isForWorkshop(ticket) && !!handoverOf(ticket.id)!.takeNumber === isReceived)
      .filter(
        (ticket) =>
          (isReceived || isOpen(holderOf(ticket), stepTypes.workshop)) && styleOf(ticket).includes(categoryNum),
      )
    // `quantity` comes after the spread and replaces the ticket's own: of a bundle of 20 with 18
    // handed over, the list tells 18.
    const groups = grouped(found, styleOf, (ticket): BundleToReceive => {
      const { number, takeNumber } = handoverOf(ticket.id)!
      return { ...told(ticket), id: ticket.id, quantity: number, receivedNumber: takeNumber }
    })
    // Two bundles handed over with 20 each make a heading of 40; once they are received with 20
    // and 19, it says 39.
    const pieces = (rows: BundleToReceive[]) => sumBy(rows, (row) => (isReceived ? row.receivedNumber : row.quantity))
    return pageOf(
      groups.map(({ name, detail }) => ({ categoryNum: name, quantity: pieces(detail), detail })),
      paging,
    )
  },
  ['feiMove', 'feiReceive'],
)

/** An order's bundles in the workshop, with the steps that somebody has already. */
answer(
  api.carBatchDistributeDetail,
  ({ productionOrderId }) => {
    if (!productionOrderId) return null
    const order = orders.get(productionOrderId)
    const steps = orderStepsOf(order.id, stepTypes.workshop)
    // Bundles on their way, without a `takeNumber`, can't be distributed yet and are left out.
    const received = linesTo(order.id, stepTypes.workshop).filter(({ takeNumber }) => takeNumber)
    const feiDetail = received.map(({ refId, flowId, takeNumber }): BundleAtWork => {
      const { id, num, number, skuId } = tickets.get(refId)
      const { color, size } = skus.get(skuId)
      // Several workers may have the same step of one bundle, so the ids are made unique below: 7,
      // 7, 9 becomes "7,9".
      const given = feiSteps
        .all(({ type, refId }) => type === stepTypes.workshop && refId === id)
        .map(({ stepId }) => stepId)
      return {
        id,
        num,
        number,
        categoryNum: styles.get(order.categoryId).categoryNum,
        color,
        size,
        takeNum: takeNumber,
        stepId: [...new Set(given)].join(','),
        flowId,
      }
    })
    return { step: steps.map(({ id, name }) => ({ id, name })), feiDetail }
  },
  'feiDistribution',
)

/**
 * An empty number is not looked up, because bundles without a ticket have no number either and the
 * first of them would be found.
 */
function ticketNumbered(num?: string) {
  const ticket = num ? tickets.find((each) => each.num === num) : undefined
  return (
    ticket && {
      ...told(ticket),
      id: ticket.id,
      skuId: ticket.skuId,
      categoryNum: styleOf(ticket),
      flowId: handoverOf(ticket.id)?.flowId ?? ('' as const),
    }
  )
}

/**
 * `orderId` is the purchase order's own number, while `productionOrderId` from `told` stays the
 * order in production. A number that finds nothing gives null.
 */
function ticketWithPurchase({ num }: { num?: string }) {
  const ticket = ticketNumbered(num)
  return ticket ? { ...ticket, orderId: purchaseOrders.get(ticket.purchaseOrderId).orderId } : null
}

answer(fei.productionEditFei, ticketWithPurchase, toAll)
answer(api.findByNum, ticketWithPurchase, 'feiDistribution')

// Here an unknown number is refused, where the two answers above give null.
answer(
  fei.orderFeiInfo,
  ({ num }) => {
    const ticket = ticketNumbered(num)
    if (!ticket) throw new Refusal('未查询到相关数据')
    return ticket
  },
  'productionMaintain',
)
