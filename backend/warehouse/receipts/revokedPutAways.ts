// Put-aways that can still be taken back: the lots that they brought onto a position, as long as these lie there.
import * as depot from '@/api/warehouse/depotApi'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import type { OnShelfPieces, OnShelfRecord } from '@/domain/warehouse/offShelf'
import { pageOf, telling } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { strips } from '../purchases/strips'
import { bookings, goods, lying, takeBack, type Booking, type Lot } from '../stock/stock'
import { placeOf, thingOf } from '../things'

/**
 * Used for the list as well as for the check in `revoke`, so what is offered and what is accepted
 * stay the same.
 */
const putAways: LedgerCode[] = [ledgerCodes.putAway, ledgerCodes.tailDefectPutAway, ledgerCodes.sampleDefectPutAway]

/** A strip that was counted longer since stays: its put-away brought less. */
const stillLies = ({ goodsStockId, receiptId, stripId, depotDetailId, quantity }: Lot) =>
  lying({ goodsStockId, receiptId, depotDetailId }).some(
    (lot) => lot.stripId === stripId && (stripId ? lot.quantity === quantity : lot.quantity >= quantity),
  )

/** Named by its booking and its place in it. */
function onShelfRecord(booking: Booking, place: number): OnShelfRecord {
  // `place` is the index in the booking's full list of changes. The id "17-2" means the third
  // change of booking 17, and `revoke` takes it apart again.
  const { goodsStockId, receiptId, stripId, depotDetailId, quantity } = booking.changes[place]
  const id = `${booking.id}-${place}`
  const strip = stripId ? strips.get(stripId) : undefined
  return {
    goodsStockId,
    ...telling(thingOf(goodsStockId), 'templateId', 'materialId', 'code', 'unit'),
    ...placeOf(depotDetailId),
    id,
    number: quantity,
    orderId: bookings.get(receiptId).orderId ?? '',
    createTime: booking.createTime,
    majorsStripId: strip?.id,
  }
}

/**
 * The index is taken before any change is filtered out; counting only the matching ones would make
 * the ids point to other lots.
 */
const recordsOf = (family: number, thing: string) =>
  bookings
    .all(({ type }) => putAways.includes(type))
    .flatMap((booking) =>
      booking.changes.flatMap((lot, place) => {
        const { depotType, refId } = goods.get(lot.goodsStockId)
        const isIt = depotType === family && refId === Number(thing)
        // A position and a quantity above zero pick the change that brought goods onto a shelf,
        // not one that took them out of incoming stock. An empty list makes `flatMap` skip the
        // rest.
        return isIt && lot.depotDetailId && lot.quantity > 0 && stillLies(lot) ? onShelfRecord(booking, place) : []
      }),
    )

answer(
  depot.findMajorOnShelfRecords,
  ({ templateId }) => recordsOf(goodsFamilies.materials, templateId),
  'majorOffShelf',
)
answer(
  depot.findMaterialOnShelfRecords,
  ({ materialId }) => recordsOf(goodsFamilies.packaging, materialId),
  'materialOffShelf',
)
// The page of garments knows the record under other names: `id` becomes `detailId`, by which it is
// revoked later.
answer(
  depot.productOnShelfList,
  ({ skuId, ...paging }) =>
    pageOf(recordsOf(goodsFamilies.garments, skuId), paging).map(
      ({ id: detailId, number: shelvesNumber, ...record }): OnShelfPieces => ({
        ...telling(record, 'depotName', 'position', 'orderId', 'createTime'),
        detailId,
        shelvesNumber,
      }),
    ),
  'productOffShelf',
)

/** Takes just these lots back into incoming stock, as if they had never been put away. */
function revoke(ids: string[]) {
  // Gathers the lots by booking, so each booking is taken back in one call: "17-0", "17-2" and
  // "18-1" make two calls, the first with two lots.
  const chosen = new Map<Booking, Lot[]>()
  // The set drops ids that were sent twice, or a lot would be taken back twice.
  for (const id of new Set(ids)) {
    const [bookingId, place] = id.split('-')
    const booking = bookings.get(bookingId)
    const lot = booking.changes[Number(place)]
    // An index beyond the changes gives no lot and is refused here as well.
    if (!putAways.includes(booking.type) || !lot?.depotDetailId) throw new Refusal('请选择上架记录')
    chosen.set(booking, [...(chosen.get(booking) ?? []), lot])
  }
  // Nothing is taken back until all ids have passed the check, so a wrong one stops the whole
  // request.
  chosen.forEach((lots, booking) => takeBack(booking, lots))
}

/**
 * Materials and packaging send whole rows as JSON, of which only the id is used; garments send ids
 * joined by commas.
 */
const revokeRows = ({ offShelfJson }: { offShelfJson: string }) =>
  revoke((JSON.parse(offShelfJson) as { id: string }[]).map(({ id }) => id))

answer(depot.majorOnShelfRecordDelete, revokeRows, 'goodsDepotMoveStore')
answer(depot.materialOnShelfRecordDelete, revokeRows, 'goodsDepotMoveStore')
answer(depot.productCancelOnShelf, ({ detailIds }) => revoke(detailIds.split(',')), 'goodsDepotMoveStore')
