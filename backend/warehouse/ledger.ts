// The movements of a stock, and how they are revoked.
import {
  deleteInferiorSample,
  deleteOtherStock,
  goodsStockDetailDelete,
  productCancelStock,
  spaceDetailList,
  storageDetailList,
} from '@/api/stockApi'
import type { LedgerEntry, LedgerFilter } from '@/domain/warehouse/stock'
import { pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent } from '../server'
import { depotOf, positions } from './positions'
import { purchaseRecords } from './purchases'
import { bookings, sum, takeBack, type Booking, type Lot } from './stock'

/**
 * Strips that came in less those that went out: a lot with a strip counts 1, -1 or 0 by the sign
 * of its quantity, whatever its size. Two in and one out make 1; lots without a strip add nothing.
 */
const strips = (changes: Lot[]) => changes.reduce((sum, lot) => sum + (lot.stripId ? Math.sign(lot.quantity) : 0), 0)

/**
 * One booking can change several stocks, so only the lots of the given one are counted.
 */
function ledgerEntry(booking: Booking, goodsStockId: number): LedgerEntry {
  const { changes: all, ...notes } = booking
  const changes = all.filter((each) => each.goodsStockId === goodsStockId)
  // Lots that are neither on a position nor locked. Despite the name, negative quantities are
  // among them, so the total can fall below zero.
  const incoming = changes.filter(({ depotDetailId, lockedFor }) => !depotDetailId && !lockedFor)
  const shelved = changes.filter(({ depotDetailId }) => depotDetailId)
  // The first position that gained goods. A booking that only takes goods off the shelves has
  // none, and both names stay undefined.
  const target = shelved.find(({ quantity }) => quantity > 0)?.depotDetailId
  return {
    ...notes,
    number: sum(incoming),
    shelvesNumber: sum(shelved),
    lockNumber: sum(changes.filter(({ lockedFor }) => lockedFor)),
    stripNum: new Set(changes.flatMap(({ stripId = [] }) => stripId)).size,
    stripNumber: strips(incoming),
    shelvesStripNumber: strips(shelved),
    depotName: target ? depotOf(target).name : undefined,
    depotDetailName: target ? positions.get(target).position : undefined,
  }
}

/**
 * An empty filter lets everything pass. The stock's id is converted because it may arrive as text,
 * which would never equal a number.
 */
const entries = ({ goodsStockId, type, orderId, categoryNum }: Sent<LedgerFilter>) =>
  bookings
    .all((each) => !type || each.type === type)
    .filter((each) => !orderId || each.orderId?.includes(orderId))
    .filter((each) => !categoryNum || each.categoryNum?.includes(categoryNum))
    .filter(({ changes }) => changes.some((each) => each.goodsStockId === Number(goodsStockId)))
    .map((each) => ledgerEntry(each, Number(goodsStockId)))

answer(storageDetailList, (sent: Sent<LedgerFilter> & Paging) => pageOf(entries(sent), sent))

// Keeps the entries whose shelf quantities don't add up to zero, and shows those quantities in
// place of the general ones.
answer(spaceDetailList, (sent: Sent<LedgerFilter> & Paging) =>
  pageOf(
    entries(sent)
      .filter(({ shelvesNumber }) => shelvesNumber)
      .map((each) => ({ ...each, number: each.shelvesNumber, stripNumber: each.shelvesStripNumber })),
    sent,
  ),
)

/** A receipt that is taken back leaves its purchase open again. */
function revoke(id: string, ...types: string[]) {
  const booking = bookings.get(id)
  // Checked before anything is taken back, so a refusal leaves stock and purchase untouched. Each
  // endpoint names the types it may revoke.
  if (!types.includes(booking.type)) throw new Refusal('该业务不能在此撤销')
  takeBack(booking)
  if (booking.purchaseRecordId) purchaseRecords.get(booking.purchaseRecordId).closed = false
  return null
}

answer(goodsStockDetailDelete, ({ id }) => revoke(id, '0', '26'), 'goodsStockDetailDelete')
answer(deleteOtherStock, ({ id }) => revoke(id, '12'), 'goodsStockDetailDelete')
answer(deleteInferiorSample, ({ id }) => revoke(id, '22'), 'goodsStockDetailDelete')
answer(productCancelStock, ({ goodsStockDetailId }) => revoke(goodsStockDetailId, '1'))
