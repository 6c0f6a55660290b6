// Bundles on their way from cutting to the workshop, SKUs on their way from there to the tail.
import * as api from '@/api/production/productionApi'
import { isPositive, isPositiveWhole } from '@/domain/numberRules'
import { handoverActs, type HandoverLine } from '@/domain/production/handover'
import { stepTypes } from '@/domain/production/order'
import { factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { tickets } from '../cutting/tickets'
import { openOrder, orders } from '../orders/orders'
import { covers, hasTail } from '../orders/successors'
import { endTurnOf, openAgain, tellStage } from '../orders/turns'
import { bringMore } from './corrections'
import {
  arrived,
  handoverLines,
  handoverOf,
  handovers,
  linesOf,
  skuOfLine,
  stillToCome,
  type StoredHandoverLine,
} from './handovers'
import { passOn } from './passingOn'
import { piecesInWork } from './shares'
import { mayHave, withWorkshop } from './whereabouts'

/** What a receipt is for. */
const comingLine = ({ type, refId, receiveFlowId }: HandoverLine) =>
  type === stepTypes.workshop ? handoverOf(refId) : linesOf(receiveFlowId!).find((each) => each.refId === refId)

/** The order that receives it. */
function comingTo(line: HandoverLine) {
  const coming = comingLine(line)
  if (!coming) throw new Refusal(`${nameOf(line)}还没有交货，请刷新`)
  // A line keeps orderId 0 until there is an order to receive it.
  if (!coming.orderId) throw new Refusal(`${nameOf(line)}的下一道生产单还没有外发`)
  return coming.orderId
}

const isBundle = ({ type, businessType }: HandoverLine) => type === businessType // given by cutting, or received from it
const isReceipt = ({ businessType }: HandoverLine) => businessType === handoverActs.receive

/**
 * The upper bound for a line's number. A receipt can take what is still to come, the workshop can
 * hand over what it has of the SKU, and cutting gives a bundle once: its full quantity, then 0,
 * which checkNumber reports as already moved.
 */
function most(line: HandoverLine, orderId: number) {
  if (isReceipt(line)) return stillToCome(comingLine(line)!)
  if (line.type === stepTypes.workshop) {
    if (!hasTail(orders.get(orderId), line.refId))
      throw new Refusal(`${nameOf(line)}没有外发尾部：做完后不用交货至尾部，请直接完工并预约交货`)
    return withWorkshop(orderId, line.refId)
  }
  const { id, num, quantity } = tickets.get(line.refId)
  return num && !handoverOf(id) ? quantity : 0
}

/** A factory may have delivered what was assumed to be on its way here. */
function demandOnItsWay(line: StoredHandoverLine) {
  const skuId = skuOfLine(line)
  const { to } = handovers.get(line.flowId)
  // Compares what has arrived with what this stage may have at most. If 50 have arrived but it may
  // have only 45, the 5 too many are refused. The receipt must already be in takeNumber when this
  // runs.
  const gone = arrived(line.orderId, to, skuId) - mayHave(orders.get(line.orderId), to, skuId)
  if (gone > 0) throw new Refusal(`${skus.get(skuId).code}有${gone}件已由加工厂交货，请核对接收数量`)
}

/** Hands over, or receives. A SKU's own line doesn't tell its order. */
function move(lines: HandoverLine[], caller: Caller, orderOfSkus = 0) {
  // A receipt finds its order through the line it answers, a bundle through its ticket; only SKUs
  // handed over to the tail need orderOfSkus.
  const orderOf = (line: HandoverLine) => {
    if (isReceipt(line)) return comingTo(line)
    return isBundle(line) ? tickets.get(line.refId).orderId : orderOfSkus
  }
  // Each line is checked against the bound before any is moved. Two lines of 15 for the same goods
  // would both pass a bound of 20 and together move 30.
  if (new Set(lines.map(({ refId }) => refId)).size < lines.length) throw new Refusal('数据重复')
  for (const line of lines) {
    const { factoryId } = openOrder(orderOf(line), line.type)
    if (isReceipt(line) && factoryId !== factoryOf(caller)) throw new Refusal(`${nameOf(line)}已交给加工厂，请刷新`)
    // Cutting may hand over any positive number; everywhere else pieces must be whole.
    const fits = line.type === stepTypes.cutting ? isPositive : isPositiveWhole
    checkNumber(nameOf(line), fits(line.number), line.number, most(line, orderOf(line)))
  }
  // One hand-over per order in this call: the lines of an order share its flow, while bundles of
  // different orders get separate ones.
  const started = new Map<number, number>()
  const moved: StoredHandoverLine[] = []
  for (const line of lines) {
    const orderId = orderOf(line)
    const number = Number(line.number)
    // A receipt opens no new hand-over but raises takeNumber on the line that was given. That can
    // happen in parts, so bringMore passes later pieces on to work already shared out.
    if (isReceipt(line)) {
      const coming = comingLine(line)!
      coming.takeNumber += number
      demandOnItsWay(coming)
      moved.push(coming)
      bringMore({ type: line.type, ...coming }, number)
      continue
    }
    if (!started.has(orderId))
      started.set(
        orderId,
        handovers.add({
          orderId,
          to: line.type === stepTypes.cutting ? stepTypes.workshop : stepTypes.tail,
          createTime: now(),
        }).id,
      )
    // The receiving order is unknown here, hence 0. What passOn returns is what the stages are
    // told about.
    const given = { flowId: started.get(orderId)!, orderId: 0, refId: line.refId, number, takeNumber: 0 }
    moved.push(...passOn(handoverLines.add(given)))
  }
  tellStages(moved, caller)
}

/** Some of it may be for an order that has not been put out. */
function tellStages(moved: StoredHandoverLine[], caller: Caller) {
  for (const stage of [stepTypes.workshop, stepTypes.tail] as const) {
    // Lines still without an order are left out, as there is nobody to tell yet. The Set makes
    // sure that an order with many lines is told once per stage.
    const own = moved.filter(({ orderId, flowId }) => orderId && handovers.get(flowId).to === stage)
    for (const id of new Set(own.map(({ orderId }) => orderId))) {
      const order = orders.get(id)
      if (own.some(stillToCome)) openAgain(order, stage, caller)
      tellStage(stage, order, caller)
      // An order that doesn't include cutting has begun once something has arrived at the stage.
      const isBegun = !covers(order, stepTypes.cutting) && arrived(id, stage)
      if (isBegun) endTurnOf(order, caller)
    }
  }
}

const nameOf = (line: HandoverLine) =>
  isBundle(line) ? `扎号${tickets.get(line.refId).number}` : skus.get(line.refId).code

function checkNumber(name: string, fits: boolean, typed: number | string, bound: number) {
  // Tested first, so that goods already moved give a hint to refresh and not a limit of 0.
  if (bound <= 0) throw new Refusal(`${name}已交货或已接收，请刷新`)
  if (!fits || Number(typed) > bound) throw new Refusal(`${name}的数量不能大于${bound}`)
}

/**
 * Keyed by type and businessType: '00' is cutting handing over, '11' the workshop receiving, '10'
 * the workshop handing over and '21' the tail receiving.
 */
const rights = {
  '00': 'productionEditFeiList',
  '11': 'productionCarReceive',
  '10': 'carHandoverAdd',
  '21': 'productionTailReceive',
} as const

answer(
  api.handoverAdd,
  ({ handover, productionOrderId }, caller) => {
    const lines = JSON.parse(handover) as HandoverLine[]
    // The right is demanded line by line, since one request can mix several acts.
    lines.forEach(({ type, businessType }) => demand(caller, rights[`${type}${businessType}` as keyof typeof rights]))
    return move(lines, caller, Number(productionOrderId))
  },
  byRecord,
)

answer(
  api.handoverCutAdd,
  ({ handover }, caller) => {
    const groups = JSON.parse(handover) as { detail: Pick<HandoverLine, 'refId' | 'number'>[] }[]
    return move(
      groups.flatMap(({ detail }) =>
        detail.map((line) => ({ ...line, type: stepTypes.cutting, businessType: handoverActs.handOver })),
      ),
      caller,
    )
  },
  'feiMove',
)

answer(
  api.handoverCarReceive,
  ({ feis }, caller) => {
    const received = JSON.parse(feis) as { id: number; number: number }[]
    return move(
      received.map(({ id, number }) => ({
        refId: id,
        number,
        type: stepTypes.workshop,
        businessType: handoverActs.receive,
      })),
      caller,
    )
  },
  'feiReceive',
)

/** What a receipt can be corrected to. A bundle may have been handed over with a mistyped number. */
function boundsOf(line: StoredHandoverLine) {
  const { to } = handovers.get(line.flowId)
  const inWork = piecesInWork(to, line.flowId, line.refId)
  if (to === stepTypes.tail) return { least: inWork, most: line.number, handedOver: 0 }
  const { skuId, quantity } = tickets.get(line.refId)
  // handedOver is what the workshop no longer has. If 20 were taken and 12 of the SKU are left,
  // the receipt can't fall below 8. Other bundles of the same SKU count too: with 50 left the
  // result is -30 and sets no limit.
  return { least: inWork, most: quantity, handedOver: line.takeNumber - withWorkshop(line.orderId, skuId) }
}

answer(
  api.updateCarAndTailReceive,
  ({ handoverId, number }, caller) => {
    const line = handoverLines.get(handoverId)
    const { to } = handovers.get(line.flowId)
    demand(caller, to === stepTypes.workshop ? 'updateCarReceive' : 'updateTailReceive')
    const { least, most, handedOver } = boundsOf(line)
    const typed = Number(number)
    if (!isPositiveWhole(number)) throw new Refusal('接收数量要大于0')
    if (typed > most) throw new Refusal(`接收数量不能大于${most}`)
    if (typed < least) throw new Refusal(`工人已接收${least}件，不能少于该数`)
    if (typed < handedOver) throw new Refusal(`已交货至尾部，不能少于${handedOver}件`)
    // Must be worked out before takeNumber is overwritten. It is negative when the receipt
    // shrinks, and bringMore then takes pieces away.
    const more = typed - line.takeNumber
    // A bundle handed over as 18 but corrected to 20 gets 20 in both fields. Corrected to 15, it
    // keeps 18 as handed over, so the rest can still be received.
    Object.assign(line, { takeNumber: typed, number: Math.max(line.number, typed) })
    demandOnItsWay(line)
    bringMore({ type: to, ...line }, more)
    tellStages([line], caller)
  },
  byRecord,
)
