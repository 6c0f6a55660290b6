// The movements of a stock, and how they are revoked.
import {
  deleteInferiorSample,
  deleteOtherStock,
  goodsStockDetailDelete,
  listOnOffDetail,
  productCancelStock,
  productList,
  spaceDetailList,
  storageDetailList,
} from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import {
  ledgerCodes,
  movementsOf,
  type LedgerCode,
  type LedgerEntry,
  type LedgerFilter,
} from '@/domain/warehouse/ledger'
import { tellDefects } from '../../deliveries/defects/defects'
import { tellWarehouse } from '../../deliveries/inspection/submitting'
import { demandUnbilled } from '../../finance/billedGoods'
import type { Caller } from '../../people/sessions'
import { takesOtherStock } from '../../readers'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { depotOf, positions } from '../positions'
import { purchaseRecords, purchaseSkus } from '../purchases/purchases'
import { bookings, takeBack, type Booking, type Lot } from './stock'

/**
 * A strip counts per stock and position, so one strip lying in two positions is two entries here,
 * and a move takes one away and adds another.
 */
const isSameStrip = (one: Lot, other: Lot) =>
  one.stripId === other.stripId && one.goodsStockId === other.goodsStockId && one.depotDetailId === other.depotDetailId

/** How many strips more or fewer lie there after a booking: one that has become shorter still does. */
export function stripChange(changes: Lot[], { id }: Booking) {
  // Keeps the first lot of each strip and place and drops lots without a strip, so a strip that
  // occurs twice in one booking is not counted twice.
  const strips = changes.filter(
    (lot, index) => lot.stripId && changes.findIndex((each) => isSameStrip(each, lot)) === index,
  )
  // Replays all bookings up to the given id and counts the strips whose quantities still sum to
  // more than zero. This relies on ids rising in the order of booking.
  const there = (until: number) => {
    const lots = bookings.all((booking) => booking.id <= until).flatMap((booking) => booking.changes)
    return strips.filter(
      (strip) =>
        sumBy(
          lots.filter((lot) => isSameStrip(lot, strip)),
          'quantity',
        ) > 0,
    ).length
  }
  // The change is the count after the booking less the count before it. Cutting 5 off a strip of
  // 80 gives 1 - 1 = 0, using it up gives 0 - 1 = -1, and a new strip gives 1 - 0 = 1. Without
  // strips the replay is skipped.
  return strips.length ? there(id) - there(id - 1) : 0
}

/** What moves between positions is told for each of them; what else happens, once. */
function ledgerEntries(booking: Booking, goodsStockId: number): LedgerEntry[] {
  // A booking may touch several stocks, so only the lots of the requested one count, and those
  // with quantity zero would say nothing.
  const changes = booking.changes.filter((each) => each.goodsStockId === goodsStockId && each.quantity)
  // The empty array makes flatMap leave out lots that have no position, so only real positions are
  // counted as places.
  const places = [...new Set(changes.flatMap(({ depotDetailId }) => depotDetailId || []))]
  if (places.length < 2) return [ledgerEntry(booking, changes)]
  // Lots without a position go to the first place alone. Repeating them for each place would count
  // their quantities several times in the ledger.
  return places.map((place, index) =>
    ledgerEntry(
      booking,
      changes.filter(({ depotDetailId }) => depotDetailId === place || (!depotDetailId && !index)),
    ),
  )
}

/**
 * Sorts the lots into those without position or lock, those on a position, and those locked for
 * something, and sums each group by itself. A lot with both a position and a lock enters both the
 * shelved and the locked sum. The raw lots are left out of the entry.
 */
function ledgerEntry(booking: Booking, changes: Lot[]): LedgerEntry {
  const { changes: _all, ...notes } = booking
  const incoming = changes.filter(({ depotDetailId, lockedFor }) => !depotDetailId && !lockedFor)
  const shelved = changes.filter(({ depotDetailId }) => depotDetailId)
  // One position stands for the whole entry, so callers pass lots of at most one position. Without
  // a shelved lot both depot names stay undefined, which isShelved relies on.
  const place = shelved.at(0)?.depotDetailId
  return {
    ...notes,
    createUserName: notes.userName,
    outNum: notes.outOrderNum,
    number: sumBy(incoming, 'quantity'),
    shelvesNumber: sumBy(shelved, 'quantity'),
    lockNumber: sumBy(
      changes.filter(({ lockedFor }) => lockedFor),
      'quantity',
    ),
    stripNum: new Set(changes.flatMap(({ stripId = [] }) => stripId)).size,
    stripNumber: stripChange(incoming, booking),
    shelvesStripNumber: stripChange(shelved, booking),
    depotName: place ? depotOf(place).name : undefined,
    depotDetailName: place ? positions.get(place).position : undefined,
  }
}

/**
 * A missing goodsStockId becomes NaN, which equals nothing, so the list is then empty. Missing
 * text filters become empty strings, which every text includes, so bookings lacking those fields
 * are dropped only when something is really searched for.
 */
const entries = ({ goodsStockId, ...filter }: Partial<Sent<LedgerFilter>>) =>
  bookings
    .all(({ type }) => !filter.type || isSameCode(type, filter.type))
    .filter(({ createTime }) => isWithin(createTime, filter.createTimeStart, filter.createTimeEnd))
    .filter(({ orderId = '', categoryNum = '', opeDesc = '' }) => {
      const { orderId: order = '', categoryNum: style = '', opeDesc: note = '' } = filter
      return orderId.includes(order) && categoryNum.includes(style) && opeDesc.includes(note)
    })
    .filter(({ changes }) => changes.some((each) => each.goodsStockId === Number(goodsStockId)))
    .flatMap((each) => ledgerEntries(each, Number(goodsStockId)))

answer(storageDetailList, (sent: Sent<LedgerFilter> & Paging) => pageOf(entries(sent), sent), [
  ...takesOtherStock,
  'inferiorWeibuEntry',
  'majorsStock',
  'packingStock',
  'depotPosition',
  'inferiorSampleEntry',
  'productStock',
])

// Tells only what happened on positions. The number of a ledger entry sums lots without a
// position, so it is replaced here by the shelved figures, and the strips likewise.
answer(
  spaceDetailList,
  (sent: Sent<LedgerFilter> & Paging) =>
    pageOf(
      entries(sent)
        .filter(isShelved)
        .map((each) => ({ ...each, number: each.shelvesNumber, stripNumber: each.shelvesStripNumber })),
      sent,
    ),
  ['majorsStock', 'packingStock'],
)

const isShelved = ({ depotDetailName }: LedgerEntry) => !!depotDetailName

// For the locks type, entries whose locked quantities cancel out to zero are left out. For any
// other type an entry needs a position, whatever its locked quantity.
answer(
  productList,
  ({ goodsStockId, depotType, ...paging }) =>
    pageOf(
      entries({ goodsStockId }).filter((each) =>
        Number(depotType) === movementsOf.locks ? each.lockNumber : isShelved(each),
      ),
      paging,
    ),
  'productStock',
)

answer(
  listOnOffDetail,
  ({ goodsStockId, depotDetailId, ...paging }) =>
    pageOf(
      bookings
        .all(({ changes }) => changes.some((each) => isAt(each, goodsStockId, depotDetailId)))
        .map((booking) => {
          // The lots are narrowed to this position before the entry is built, so a move between
          // two positions shows only the side that concerns this one.
          const changes = booking.changes.filter((each) => isAt(each, goodsStockId, depotDetailId))
          // All lots here have a position, so the entry's own number would be 0. The signed sum
          // replaces it, such as -5 for a cut.
          return { ...ledgerEntry(booking, changes), number: sumBy(changes, 'quantity') }
        })
        .map((each) => ({ ...each, stripNumber: Math.abs(each.shelvesStripNumber) })),
      paging,
    ),
  ['depotPosition', 'majorsStock'],
)

/**
 * Requiring a quantity keeps out bookings that name the position without changing what lies there.
 */
const isAt = (change: Lot, goodsStockId: string, depotDetailId: string) =>
  change.goodsStockId === Number(goodsStockId) && change.depotDetailId === Number(depotDetailId) && !!change.quantity

/** The stock lists have one of two rights for it. */
const revokes = ['productCancelStock', 'goodsStockDetailDelete'] as const

/** A receipt that is taken back leaves its purchase open again, or its pieces to be booked in. */
const revoke =
  (...types: LedgerCode[]) =>
  (sent: { id?: string; goodsStockDetailId?: string }, caller: Caller) => {
    // The callers name the booking either id or goodsStockDetailId, and id wins if both are sent.
    const booking = bookings.get((sent.id ?? sent.goodsStockDetailId)!)
    if (!types.includes(booking.type)) throw new Refusal('该业务不能在此撤销')
    // Taking back comes before the follow-up steps: if it throws, the purchase stays closed and
    // nobody is told of a revocation that did not happen.
    takeBack(booking)
    demandUnbilled(booking)
    if (booking.purchaseRecordId) purchaseRecords.get(booking.purchaseRecordId).closed = false
    if (booking.purchaseSkuId) purchaseSkus.get(booking.purchaseSkuId).closed = false
    // A booking with a stockInLineId goes back to the warehouse even though it has a flow too, so
    // this case must be tested before the one that looks at the flow alone.
    if (booking.stockInLineId) tellWarehouse(booking.flowId!, caller)
    else if (booking.flowId) tellDefects(booking.flowId, caller)
  }

// Each address revokes only the types bound to it here. An id of another type is refused before
// anything changes, so a new type of receipt must be added to one of these lines to be revocable.
answer(goodsStockDetailDelete, revoke(ledgerCodes.purchaseReceipt, ledgerCodes.tailDefectReceipt), revokes)
answer(deleteOtherStock, revoke(ledgerCodes.otherReceipt), revokes)
answer(deleteInferiorSample, revoke(ledgerCodes.sampleDefectReceipt), revokes)
answer(productCancelStock, revoke(ledgerCodes.productionReceipt), revokes)
