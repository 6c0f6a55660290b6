// Cutting: how the fabric is cut, the bundles' layout and their fei tickets.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { feiTicketCode } from '@/domain/codes/garmentCodes'
import { cutInfoFields, missingCutInfo, wrongCutInfo, type CutInfo } from '@/domain/production/cutInfo'
import type { FeiTicket, LayoutLine } from '@/domain/production/feiTicket'
import { stepTypes } from '@/domain/production/order'
import { Refusal } from '../../refusal'
import { offerCodes } from '../../scannable'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { orderLines } from '../orders/orderLines'
import { openOrder, orders } from '../orders/orders'
import { handoverOf } from '../pieceWork/handovers'
import { outBatches } from '../puttingOut/outBatches'
import { reworkBatches } from '../rework/reworkBatches'
import { cutAnew } from './cutters'
import { orderBundles, orderTickets, ticketNum, tickets, type Ticket } from './tickets'

const right = 'productionEditFeiList'

answer(api.outBatchGetCutInfo, ({ id }) => outBatches.get(id).cutInfo, ['stepManage', 'productionFollowList'])

answer(
  api.outBatchUpdateCutInfo,
  ({ id, ...sent }) => {
    // What is not a number, and 0 as well, becomes an empty field: "12.5" gives 12.5, "abc" and
    // "0" give ''. The result replaces the old information as a whole, so a field that isn't sent
    // is emptied. `saveFei` asks whether any are missing.
    const typed = Object.fromEntries(
      cutInfoFields.map(({ name }) => [name, Number(sent[name]) || '']),
    ) as unknown as CutInfo
    const wrong = wrongCutInfo(typed)
    if (wrong) throw new Refusal(wrong.fault)
    outBatches.get(id).cutInfo = typed
  },
  right,
)

/**
 * Without a number the bundle gets no `id` at all, as spreading an empty string adds no field.
 */
const asTicket = ({ id, num, bed, number, quantity, skuId }: Ticket): FeiTicket => {
  const { code, color, size } = skus.get(skuId)
  const flowId = handoverOf(id)?.flowId ?? ''
  return { num, bed, number, quantity, skuId, code, color, size, flowId, ...(num && { id }) }
}

answer(api.felList, ({ productionOrder }) => orderBundles(productionOrder).map(asTicket), 'stepManage')

// Unlike `felList` this leaves out bundles without a ticket, and each row carries the totals of
// the whole order.
answer(
  api.searchEditFeiDetail,
  ({ productionOrder }) => {
    const own = orderTickets(productionOrder)
    const totals = { totalQuantity: sumBy(own, 'quantity'), totalNumber: own.length }
    return own.map((ticket) => ({ ...asTicket(ticket), ...totals }))
  },
  ['stepManage', 'productionOrderList'],
)

/** All that is laid out is cut in one lay, where each bundle has its own number. */
function numberAnew(orderId: string | number) {
  // Only bundles without a ticket count, so a new lay may use numbers that an earlier bed has
  // already. If all differ they are kept; 1, 2, 1 becomes 1, 2, 3.
  const laidOut = orderBundles(orderId).filter(({ num }) => !num)
  if (new Set(laidOut.map(({ number }) => number)).size === laidOut.length) return
  laidOut.forEach((bundle, place) => (bundle.number = place + 1))
}

answer(
  api.felSave,
  ({ feis }) => {
    const lines = JSON.parse(feis) as LayoutLine[]
    // All lines are checked before the first is added, so a wrong one leaves no half-saved layout.
    for (const { productionOrder, skuId, quantity } of lines) {
      const { id } = openOrder(productionOrder, stepTypes.cutting)
      if (!orderLines.find((line) => line.orderId === id && line.skuId === skuId)) throw new Refusal('订单没有该SKU')
      if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('请输入件数')
    }
    for (const { productionOrder, skuId, quantity, number } of lines)
      tickets.add({ orderId: Number(productionOrder), skuId, quantity, number, num: '', bed: '', createTime: '' })
    // Numbered only when all lines are in. An order with several lines is visited repeatedly, but
    // after the first time its numbers differ and nothing changes.
    lines.forEach(({ productionOrder }) => numberAnew(productionOrder))
  },
  right,
)

answer(
  api.saveFei,
  ({ productionOrder }) => {
    const order = openOrder(productionOrder, stepTypes.cutting)
    const { cutInfo } = outBatches.get(order.outBatchId)
    if (!cutInfo || missingCutInfo(cutInfo)) throw new Refusal('请先保存裁货信息')
    const own = orderBundles(order.id)
    // Bundles without a ticket have an empty bed, which counts as 0. The first lay thus gets bed
    // 1, and with beds 1 and 2 there the next is 3.
    const bed = Math.max(0, ...own.map((ticket) => Number(ticket.bed))) + 1
    const laidOut = own.filter(({ num }) => !num)
    if (!laidOut.length) throw new Refusal('没有需要生成的菲票')
    // The number is made from the bundle's id, 12 giving F000012, so a bundle that is cleared and
    // printed again gets the same one.
    for (const ticket of laidOut) Object.assign(ticket, { num: ticketNum(ticket.id), bed, createTime: now() })
  },
  right,
)

/** Bundles that have left cutting stay as they are; of the others nobody is through. */
function bundlesToClear(orderId: string) {
  // Everything that can refuse comes before `cutAnew`, so a refusal leaves pay and bundles as they
  // were. An order without bundles is not refused and gives an empty list.
  const { id } = openOrder(orderId, stepTypes.cutting)
  const own = orderBundles(orderId)
  const here = own.filter(({ id }) => !handoverOf(id))
  if (own.length && !here.length) throw new Refusal('菲票已全部交货至车间，不能清除')
  if (reworkBatches.find(({ feiId }) => here.some(({ id }) => id === feiId)))
    throw new Refusal('菲票已有返工单，不能清除')
  cutAnew(id)
  return here
}

// The bundles stay as a layout. Those of two beds may both have been numbered 1 and 2; now they
// lie together, so they become 1 to 4.
answer(
  api.feiClear,
  ({ productionOrder }) => {
    for (const bundle of bundlesToClear(productionOrder)) Object.assign(bundle, { num: '', bed: '', createTime: '' })
    numberAnew(productionOrder)
  },
  right,
)

// Here the layout goes as well: the bundles are removed, not just their tickets.
answer(
  api.clearFelList,
  ({ productionOrder }) => {
    for (const { id } of bundlesToClear(productionOrder)) tickets.remove(id)
  },
  right,
)

// Passed as a function, so the codes follow the tickets at the time of the call. Bundles numbered
// 1 to 3 are offered.
offerCodes(() =>
  tickets
    .all(({ num, number }) => !!num && number < 4)
    .map(({ num, number, orderId }) => ({
      title: `菲票 ${orders.get(orderId).batchNum} 扎 ${number}`,
      text: feiTicketCode(num),
    })),
)
