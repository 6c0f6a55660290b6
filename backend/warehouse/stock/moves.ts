// Goods go from position to position, or off them and back into incoming stock.
import * as depot from '@/api/warehouse/depotApi'
import type { Id } from '@/domain/id'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { book, bookings, goods, lying, moved, portion, type Lot } from './stock'

/**
 * Moves goods between positions or back to incoming stock. Each handler reads its own request
 * format into the shape of Source, lotsOf finds the matching lots in the ledger, and carry books
 * them together as taken from the old place and added at the new one. All lots are gathered before
 * anything is booked, so one refused line stops the whole request.
 */
interface Source {
  goodsStockId?: Id
  skuId?: Id
  depotId?: Id
  /** Several joined by ",", where a quantity is taken from all of them. */
  depotDetailId: Id
  /**
   * Not read where stripId is given: a strip goes whole.
   */
  number: Id
  stripId?: Id
}

/** What a line names: a whole strip, or a quantity of something, the oldest first. */
function lotsOf({ goodsStockId, skuId, depotDetailId, number, stripId }: Source) {
  const places = String(depotDetailId).split(',').map(Number)
  // Incoming stock, at 0, is left out even if a line names it.
  const there = lying({}).filter((lot) => lot.depotDetailId && places.includes(lot.depotDetailId))
  if (stripId) {
    const strip = there.filter((lot) => lot.stripId === Number(stripId))
    if (!strip.length) throw new Refusal('该条不在此仓位，请刷新后重试')
    return strip
  }
  const quantity = figureIn(number, '请填写正确的数量')
  // The same refId can occur in several families, so a search by SKU also asks for a falsy
  // depotType; otherwise a material with that number could be moved. Lots of strips never go by
  // quantity.
  const fits = (lot: Lot) => {
    const { id, depotType, refId } = goods.get(lot.goodsStockId)
    return !lot.stripId && (goodsStockId ? id === Number(goodsStockId) : !depotType && refId === Number(skuId))
  }
  // The age of the receipts decides, not the order of the places: 40 out of lots of 30 and 50
  // takes 30 from the older and 10 from the newer.
  return portion(there.filter(fits), quantity)
}

/** The order and style of the goods stay with them in the ledger. */
function carry(type: LedgerCode, lots: Lot[], to: number, caller: Caller) {
  // lots[0] below needs at least one lot, and the NaN target of an empty request stops here too.
  if (!lots.length) throw new Refusal('请选择数据')
  // One booking holds one order, so the first lot's receipt stands for all.
  const { orderId, categoryNum } = bookings.get(lots[0].receiptId)
  book(type, moved(lots, to), caller, { orderId, categoryNum })
}

const right = 'goodsDepotMoveStore'

interface Target {
  goodsStockId: string
  afterDepotDetailId: string
}

answer(
  depot.moveByQuantity,
  ({ afterQuantity, afterDepotDetailId, ...from }, caller) =>
    carry(ledgerCodes.move, lotsOf({ ...from, number: afterQuantity }), Number(afterDepotDetailId), caller),
  right,
)

const moveQuantities = (
  { goodsStockId, afterDepotDetailId, beforeStr }: Target & { beforeStr: string },
  by: Caller,
) => {
  const sources = JSON.parse(beforeStr) as { depotDetailId: Id; beforeQuantity: Id }[]
  // Each source is measured against the same ledger, without what earlier lines took. Two lines of
  // 40 from a lot of 60 both pass here, and the -20 they would leave makes book refuse.
  const lots = sources.flatMap(({ depotDetailId, beforeQuantity: number }) =>
    lotsOf({ goodsStockId, depotDetailId, number }),
  )
  return carry(ledgerCodes.move, lots, Number(afterDepotDetailId), by)
}

answer(depot.moveByQuantityBatch, moveQuantities, right)
answer(depot.goodsDepotMoveByQuantityBatch, moveQuantities, right)

const moveStrips = (sent: Target & { depotDetailId?: string; listStripStr: string }, caller: Caller) => {
  const strips = JSON.parse(sent.listStripStr) as { majorStripId: Id; beforeQuantity: Id; depotDetailId?: Id }[]
  // A line's own position comes before the shared one.
  const lots = strips.flatMap(({ majorStripId: stripId, beforeQuantity: number, depotDetailId }) =>
    lotsOf({ stripId, number, depotDetailId: depotDetailId ?? sent.depotDetailId! }),
  )
  return carry(ledgerCodes.move, lots, Number(sent.afterDepotDetailId), caller)
}

answer(depot.moveByStrip, moveStrips, right)
answer(depot.moveByStripBatch, moveStrips, right)

answer(
  depot.moveByBatch,
  ({ jsonStr }, caller) => {
    const rows = JSON.parse(jsonStr) as (Source & { majorStripId: Id; quantity: Id; afterDepotDetailId: Id })[]
    const lots = rows.flatMap((row) => lotsOf({ ...row, stripId: row.majorStripId, number: row.quantity }))
    return carry(ledgerCodes.move, lots, Number(rows[0]?.afterDepotDetailId), caller)
  },
  right,
)

answer(
  depot.productMovePosition,
  ({ move }, caller) => {
    const rows = JSON.parse(move) as (Source & { fromDepotDetailId: Id; toDepotDetailId: Id })[]
    const lots = rows.flatMap((row) => lotsOf({ ...row, depotDetailId: row.fromDepotDetailId }))
    return carry(ledgerCodes.move, lots, Number(rows[0]?.toDepotDetailId), caller)
  },
  right,
)

const offShelf = ({ offShelfJson }: { offShelfJson: string }, caller: Caller) => {
  const rows = JSON.parse(offShelfJson) as (Source & { majorStripId?: Id; majorsStripId?: Id })[]
  // The strip's id is taken from either field; with neither, the row goes by quantity.
  const lots = rows.flatMap((row) => lotsOf({ ...row, stripId: row.majorStripId || row.majorsStripId }))
  // 0 is incoming stock, for which book checks neither family nor position.
  return carry(ledgerCodes.offShelf, lots, 0, caller)
}

answer(depot.majorOffShelf, offShelf, right)
answer(depot.materialOffShelf, offShelf, right)
answer(depot.productOffShelf, offShelf, right)
