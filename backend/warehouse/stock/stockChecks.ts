// What was counted takes the place of what was booked.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { isUnsigned } from '@/domain/numberRules'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { positionNamed } from '@/domain/warehouse/positions'
import {
  checkCauses,
  type CheckFilter,
  type CountedStrip,
  type ListedCheck,
  type StockCheck,
} from '@/domain/warehouse/stockCheck'
import { figureIn } from '../../formFields'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { isWithin } from '../../time'
import { placeOf, thingOf } from '../things'
import { book, bookings, goods, lying, portion, taken, type Booking, type Change, type Lot } from './stock'

/**
 * Checks hold ids and figures; names, user and time are looked up when they are listed.
 */
export const stockChecks = new Records<StockCheck>()

/**
 * Reads the stock as it is at the moment of the call, which is why recount can use it both before
 * and after booking.
 */
const stateOf = ({ goodsStockId, depotDetailId }: Pick<Lot, 'goodsStockId' | 'depotDetailId'>) => {
  const lots = lying({ goodsStockId, depotDetailId })
  return { quantity: sumBy(lots, 'quantity'), strips: lots.filter(({ stripId }) => stripId).length }
}

type Place = Pick<Lot, 'goodsStockId' | 'depotDetailId'>

/** Books the changes, and a record for each thing and place that was counted. */
export function recount(
  counted: Place[],
  changes: Change[],
  source: StockCheck['source'],
  caller: Caller,
  notes: Partial<Booking> = {},
) {
  const keyOf = ({ goodsStockId, depotDetailId }: Place) => `${goodsStockId} ${depotDetailId}`
  // A place named several times gets one record. The Map keeps one entry for each key, so two
  // lines for thing 5 at position 8 end as one "5 8".
  const places = [...new Map(counted.map((each) => [keyOf(each), each])).values()]
  // Must be read before book changes the stock, or before and after would be the same.
  const before = places.map(stateOf)
  // All changes go into one booking that the checks share. If it is refused, the error leaves here
  // and no check is recorded.
  const booking = book(ledgerCodes.stockCheck, changes, caller, notes)
  places.forEach((place, index) => {
    const after = stateOf(place)
    const check = stockChecks.add({
      num: '',
      goodsStockId: place.goodsStockId,
      place: place.depotDetailId,
      beforeQuantity: before[index].quantity,
      afterQuantity: after.quantity,
      beforeStrip: before[index].strips,
      afterStrip: after.strips,
      source,
      bookingId: booking.id,
    })
    // The number is made from the id, which exists only once the record is added: id 7 becomes
    // PD000007.
    check.num = `PD${String(check.id).padStart(6, '0')}`
  })
}

/**
 * Refuses an empty or negative count with the message; 0 is allowed.
 */
const countIn = (counted: Id) => figureIn(counted, '请填写盘点数量', isUnsigned)

/** Missing goods are taken from the oldest receipts; what is too much has none, and comes in by the count. */
function difference(place: Place, counted: Id): Change[] {
  const lots = lying(place)
  // Counted less booked: 2990 against 3000 gives -10, so 10 are taken from the lots; 3005 gives
  // one change of +5 with no strip or receipt. An equal count gives no change.
  const surplus = accSub(countIn(counted), sumBy(lots, 'quantity'))
  if (surplus < 0) return taken(portion(lots, -surplus))
  return surplus ? [{ ...place, quantity: surplus }] : []
}

const right = 'goodsStockListDepots'

/**
 * Told when the stock is no longer what the person counting saw, for quantities and strips alike.
 */
const stale = '库存已变动，请刷新后重新盘点'

answer(
  depot.checkByQuantity,
  ({ goodsStockId, beforeQuantity, afterQuantity, ...at }, caller) => {
    const place = { goodsStockId: Number(goodsStockId), depotDetailId: positionNamed(at) }
    // The difference is worked out against the present stock, so a count made on an outdated
    // figure would book away whatever moved in between.
    if (stateOf(place).quantity !== Number(beforeQuantity)) throw new Refusal(stale)
    return recount([place], difference(place, afterQuantity), checkCauses.counted, caller)
  },
  right,
)

answer(
  depot.checkByStrip,
  ({ goodsStockId, listStripStr, ...at }, caller) => {
    const place = { goodsStockId: Number(goodsStockId), depotDetailId: positionNamed(at) }
    const counted = JSON.parse(listStripStr) as CountedStrip[]
    // All strips are checked before anything is booked, so one outdated strip refuses the whole
    // count.
    const changes = counted.map(({ majorStripId, beforeQuantity, afterQuantity, status }) => {
      const [lot] = lying({ ...place, stripId: majorStripId })
      // A strip that has left the place has no lot; its quantity is then undefined, equals no
      // number and is refused too.
      if (lot?.quantity !== Number(beforeQuantity)) throw new Refusal(stale)
      // A set status means nothing is left of the strip, and the counted figure is not read.
      const left = status ? 0 : countIn(afterQuantity)
      // Spreading the lot keeps strip and receipt on the change: 50 booked and 48 counted gives -2
      // on that same lot.
      return { ...lot, quantity: accSub(left, lot.quantity) }
    })
    // Strips that were counted as booked need no change, but their place is still passed on for
    // its record.
    return recount(
      [place],
      changes.filter(({ quantity }) => quantity),
      checkCauses.counted,
      caller,
    )
  },
  right,
)

/**
 * Without a position, the incoming stock of the thing is meant.
 */
type Cleared = { goodsStockId: Id; depotId?: Id; depotDetailId?: Id }

/**
 * The order in each pair matters: first the right for goods on a position, then the one for
 * incoming goods.
 */
const clearingRights = {
  [goodsFamilies.garments]: ['goodsStockCheckPositionClearingProduct', 'goodsStockCheckStoreClearing'],
  [goodsFamilies.materials]: ['goodsStockCheckPositionClearingMajor', 'goodsStockCheckStoreClearing'],
  [goodsFamilies.packaging]: ['goodsStockCheckPositionClearingMaterial', 'goodsStockCheckStoreClearingForMaterial'],
} as const

function clear({ jsonArray }: { jsonArray: string }, caller: Caller) {
  const places = (JSON.parse(jsonArray) as Cleared[]).map((each) => ({
    goodsStockId: Number(each.goodsStockId),
    depotDetailId: positionNamed(each),
  }))
  // One request may mix families and places, so the right is asked for each of them, and for all
  // before anything is booked.
  for (const { goodsStockId, depotDetailId } of places) {
    const [onPosition, incoming] = clearingRights[goods.get(goodsStockId).depotType]
    demand(caller, depotDetailId ? onPosition : incoming)
  }
  // Takes the full lots of the places, so the checks end at 0, under one booking with this note.
  return recount(places, taken(places.flatMap(lying)), checkCauses.cleared, caller, { opeDesc: '一键盘0' })
}

// The four calls share one function. Which right is needed depends on the goods that are sent, so
// clear demands it itself.
answer(stock.positionClearingByStrip, clear, byRecord)
answer(stock.storeClearingByStrip, clear, byRecord)
answer(stock.positionClearingByQuantity, clear, byRecord)
answer(stock.storeClearingByQuantity, clear, byRecord)

answer(
  stock.productAddBatch,
  ({ check }, caller) => {
    const lines = JSON.parse(check) as (Cleared & { afterQuantity: Id })[]
    // These lines bring no earlier quantity, so the counts are set against what lies there at the
    // time of the request.
    const counts = lines.map((each) => ({
      place: { goodsStockId: Number(each.goodsStockId), depotDetailId: positionNamed(each) },
      counted: each.afterQuantity,
    }))
    // All lines are booked together, and a refused figure in one of them stops the rest.
    return recount(
      counts.map(({ place }) => place),
      counts.flatMap(({ place, counted }) => difference(place, counted)),
      checkCauses.cleared,
      caller,
    )
  },
  'goodsStockCheckStoreClearing',
)

/**
 * Swaps the stored ids for what a list shows; user and time come from the booking behind the
 * check.
 */
function listed({ goodsStockId, place, bookingId, ...check }: StockCheck): ListedCheck {
  const { img, code, unit, part, className } = thingOf(goodsStockId)
  const { depotName, position } = placeOf(place)
  const { userName, createTime } = bookings.get(bookingId)
  return { ...check, img, templateName: code, unit, part, className, depotName, position, userName, createTime }
}

type CheckQuery = Partial<Sent<CheckFilter>> & Paging

/**
 * Takes the family first and returns the handler, so both lists below filter alike.
 */
const checksOf = (family: GoodsFamily) => (sent: CheckQuery) => {
  const { num = '', templateName = '', depotId, depotDetailId, createUser, startTime, endTime } = sent
  // Filters on stored ids and figures run before listed, those on names, number and time after it.
  // A missing limit becomes infinite, whereas a sent '0' is a real limit because it is a non-empty
  // text.
  const rows = stockChecks
    .all(({ goodsStockId }) => goods.get(goodsStockId).depotType === family)
    .filter(({ place }) => !depotId || placeOf(place).depotId === Number(depotId))
    .filter(({ place }) => !depotDetailId || place === Number(depotDetailId))
    .filter((each) => each.afterQuantity >= Number(sent.afterQuantityMin || -Infinity))
    .filter((each) => each.afterQuantity <= Number(sent.afterQuantityMax || Infinity))
    .map(listed)
    .filter((each) => each.num.includes(num) && each.templateName.includes(templateName))
    .filter((each) => isWithin(each.createTime, startTime, endTime))
    .filter(({ userName }) => !createUser || userName === nameOf(Number(createUser)))
  return pageOf(rows, sent)
}

answer(depot.goodsStockCheckList, checksOf(goodsFamilies.materials), ['majorsStock', 'packingStock'])
answer(depot.goodsStockCheckMaterialList, checksOf(goodsFamilies.packaging), ['majorsStock', 'packingStock'])
