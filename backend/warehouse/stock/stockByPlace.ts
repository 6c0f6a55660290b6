// What lies where: the lists by position and of incoming stock, and what stations ask when a position is scanned.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { sumBy } from '@/domain/arithmetic'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import {
  positionNamed,
  type Place,
  type PlacedGoods,
  type PlacedGoodsFilter,
  type StoredStrip,
  type ToldGoods,
} from '@/domain/warehouse/positions'
import { looksForGoods } from '../../readers'
import { pageOf, telling } from '../../records'
import { isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { classesFrom } from '../../styles/materials/packagingClasses'
import { isWithin } from '../../time'
import { depotOf, depots, keepsStock, offered, positions, positionsIn } from '../positions'
import { strips } from '../purchases/strips'
import { placeOf, thingOf } from '../things'
import { bookings, goods, knownStock, lying, type Booking, type Lot } from './stock'

/**
 * One thing at one position. A falsy depotDetailId stands for incoming stock that has not been put
 * on a position yet.
 */
interface PlacedLots {
  goodsStockId: number
  depotDetailId: number
  /** What lies there now; maybe nothing any more. */
  lots: Lot[]
  /** What moved it, the oldest first. */
  moves: Booking[]
}

/**
 * Builds the places from the bookings first and adds the lots afterwards. A place that has since
 * been emptied therefore stays in the result with its moves and no lots, in the order in which
 * places were first booked.
 */
function placesOf(family: GoodsFamily) {
  const places = new Map<string, PlacedLots>()
  // The space keeps the two ids apart: thing 12 at 3 gives "12 3" and thing 1 at 23 gives "1 23",
  // which would both be "123" without it.
  const keyOf = ({ goodsStockId, depotDetailId }: Lot) => `${goodsStockId} ${depotDetailId}`
  for (const booking of bookings.inOrder())
    for (const change of booking.changes) {
      // Changes that lock goods for something are passed over, so a booking that does nothing else
      // here counts as no move and opens no place.
      if (change.lockedFor || goods.get(change.goodsStockId).depotType !== family) continue
      const { goodsStockId, depotDetailId } = change
      const place = places.get(keyOf(change)) ?? { goodsStockId, depotDetailId, lots: [], moves: [] }
      // One booking may change the same place several times, for instance strip by strip. Bookings
      // are walked one after the other, so comparing with the last move is enough to note it once.
      if (place.moves.at(-1) !== booking) place.moves.push(booking)
      places.set(keyOf(change), place)
    }
  // This goes over the lots of all families; those of another family find no entry under their key
  // and are dropped.
  lying({}).forEach((lot) => places.get(keyOf(lot))?.lots.push(lot))
  return [...places.values()]
}

/**
 * The quantity comes from the lots, the times from the first and the last move. It needs at least
 * one move, which placesOf guarantees by opening a place only together with a booking.
 */
const rowOf = ({ goodsStockId, depotDetailId, lots, moves }: PlacedLots): PlacedGoods => ({
  ...thingOf(goodsStockId),
  ...placeOf(depotDetailId),
  number: sumBy(lots, 'quantity'),
  stripNumber: lots.filter(({ stripId }) => stripId).length,
  createTime: moves[0].createTime,
  updateTime: moves.at(-1)!.createTime,
})

type Row = PlacedGoods & Partial<ToldGoods>

/** Stations are told less than lists. */
const told =
  <Name extends keyof Row>(...names: Name[]) =>
  (row: Row) =>
    telling<Row, Name | keyof Place>(row, 'depotId', 'depotName', 'depotDetailId', 'position', ...names)

/**
 * Compares whole entries of two lists joined by ",": "1,2" and "2,3" share the 2, while "1" and
 * "12" share nothing.
 */
const shares = (one = '', other = '') => one.split(',').some((each) => other.split(',').includes(each))

/** The rows of a list. An order or a style means that goods have come there for it. */
function listed(family: GoodsFamily, incoming: boolean, filter: Sent<PlacedGoodsFilter>) {
  const { code = '', position = '', depotName = '', categoryNum = '', orderId = '', part, classId } = filter
  // Three differently named flags mean the same here, and one of them being exactly '1' is enough
  // to hide emptied places.
  const hidesEmpty = [filter.notIncludeZero, filter.notIncludeZeroCheck, filter.isZero].includes('1')
  const kind = filter.majorType || filter.materialType
  // For garments the style is compared with the row itself further down, so it must not narrow the
  // bookings as well.
  const style = family ? categoryNum : '' // a garment has its own
  const classes = classId ? classesFrom(Number(classId)) : undefined
  // Order and style must be found on the same booking; an order on one and a style on another do
  // not add up to a match.
  const cameFor = ({ moves }: PlacedLots) =>
    moves.some((each) => (each.orderId ?? '').includes(orderId) && (each.categoryNum ?? '').includes(style))
  // The filter by bookings has to come before rowOf, because the rows no longer carry their moves.
  // The first filter keeps either incoming stock or positions, never both.
  const rows = placesOf(family)
    .filter(({ depotDetailId }) => !depotDetailId === incoming)
    .filter(cameFor)
    .map(rowOf)
    .filter((row) => row.code.includes(code) && row.position.includes(position) && row.depotName.includes(depotName))
    .filter((row) => family || row.categoryNum!.includes(categoryNum))
    .filter((row) => (!part || shares(part, row.part)) && (!kind || row.type === Number(kind)))
    .filter((row) => !classes || classes.includes(row.classId!))
    .filter((row) => isWithin(row.createTime, filter.createTimeStart, filter.createTimeEnd))
  // Places that were emptied come through placesOf with a quantity of 0 and are dropped here if
  // the caller asked for that.
  return rows.filter(({ number }) => number || !hidesEmpty)
}

// Filter and paging arrive in one object, so it is handed both to listed and to pageOf.
answer(
  stock.depotPositionListProduct,
  (sent) => pageOf(listed(goodsFamilies.garments, false, sent), sent),
  'productDepot',
)
answer(
  stock.depotPositionListMajor,
  (sent) => pageOf(listed(goodsFamilies.materials, false, sent), sent),
  'matterDepot',
)
answer(
  stock.depotPositionListMaterial,
  (sent) => pageOf(listed(goodsFamilies.packaging, false, sent), sent),
  'materialDepot',
)
// With true in second place, listed gives the stock that still waits for a position.
answer(stock.listMajorInTemporary, (sent) => pageOf(listed(goodsFamilies.materials, true, sent), sent), 'inStockDepot')
answer(
  stock.productInStock,
  (sent) => pageOf(listed(goodsFamilies.garments, true, sent), sent),
  'goodsDepotProductInStock',
)
answer(
  stock.listMaterialInTemporary,
  (sent) => pageOf(listed(goodsFamilies.packaging, true, sent), sent),
  'goodsDepotPositionListMaterialInTemporary',
)

/**
 * Adds up all rows that pass the filter, not just those of the page on show.
 */
const total = (rows: PlacedGoods[]) => sumBy(rows, 'number')

// This sum is wrapped in an object, the one for packaging below is a bare number; callers depend
// on the difference.
answer(stock.productInStockSum, (sent) => ({ number: total(listed(goodsFamilies.garments, true, sent)) }), [
  'depotPosition',
  'majorsStock',
])
answer(stock.listMaterialInTemporarySum, (sent) => total(listed(goodsFamilies.packaging, true, sent)), [
  'depotPosition',
  'majorsStock',
])

/** What lies on positions now: of one thing or of all, on some positions (joined by ",") or on all. */
function shelved(family: GoodsFamily, thing = '', on = '') {
  // The caller names the thing by the id that stock items keep as refId. Both the item knownStock
  // finds for it and others with that refId count, so sound and defective pieces of one SKU are
  // found together.
  const merged = thing && knownStock(family, Number(thing))?.id
  return placesOf(family)
    .filter(({ depotDetailId, lots }) => depotDetailId && lots.length)
    .filter(({ depotDetailId }) => isAmong(on, depotDetailId))
    .filter(({ goodsStockId: id }) => !thing || id === merged || goods.get(id).refId === Number(thing))
}

/** Where goods are kept by strips, a row for each. */
const byStrips = (place: PlacedLots) =>
  place.lots.map((lot) => {
    // A lot without a strip still gets its row, with the strip's fields left undefined.
    const strip = lot.stripId ? strips.get(lot.stripId) : undefined
    const { orderId = '' } = bookings.get(lot.receiptId)
    // Passing a single lot makes rowOf count that lot alone, while the times remain those of the
    // whole place.
    return { ...rowOf({ ...place, lots: [lot] }), majorStripId: strip?.id, stripNum: strip?.num, orderId }
  })

/**
 * The first lot decides for the whole place. There is one, since shelved leaves out places without
 * lots.
 */
const quantitiesOrStrips = (place: PlacedLots) => (place.lots[0].stripId ? byStrips(place) : [rowOf(place)])

// The page is cut before the rows are built, so names and sums are looked up just for what is
// shown.
answer(
  depot.depotPositionListMajor,
  ({ templateId, depotDetailId, ...paging }) =>
    pageOf(shelved(goodsFamilies.materials, templateId, depotDetailId), paging)
      .map(rowOf)
      .map(told('goodsStockId', 'code', 'receiveWay', 'unit', 'number')),
  looksForGoods,
)
answer(
  depot.depotPositionListMaterial,
  ({ refId, depotDetailId, ...paging }) =>
    pageOf(shelved(goodsFamilies.packaging, refId, depotDetailId), paging)
      .map(rowOf)
      .map(told('goodsStockId', 'refId', 'code', 'unit', 'number')),
  looksForGoods,
)
answer(
  depot.findMajorStock,
  ({ templateId, depotDetailId }) =>
    shelved(goodsFamilies.materials, templateId, depotDetailId)
      .flatMap(quantitiesOrStrips)
      .map(told('goodsStockId', 'templateId', 'code', 'unit', 'number', 'majorStripId', 'stripNum', 'orderId')),
  looksForGoods,
)
// Here places are spread into strips before paging, because a page counts rows: a place with 30
// strips fills 30 of them.
answer(
  depot.listWholeMajor,
  ({ depotDetailId, ...paging }) =>
    pageOf(shelved(goodsFamilies.materials, '', depotDetailId).flatMap(quantitiesOrStrips), paging),
  looksForGoods,
)
answer(
  depot.findProductStock,
  ({ skuId, depotDetailId }) =>
    shelved(goodsFamilies.garments, skuId, depotDetailId)
      .map(rowOf)
      .map(told('goodsStockId', 'skuId', 'code', 'number')),
  looksForGoods,
)
// No position is passed, so all positions of the SKU are told, and told() without names leaves
// just the place itself.
answer(
  depot.productDepotDetail,
  ({ skuId }) => shelved(goodsFamilies.garments, skuId).map(rowOf).map(told()),
  'productOffShelf',
)

// The family is taken from the scanned position's depot, so the request need not name it but must
// name one position.
answer(
  depot.goodsListDepot,
  ({ depotDetailId, ...paging }) =>
    pageOf(shelved(depotOf(depotDetailId).depotType, '', depotDetailId), paging)
      .map(rowOf)
      .map((row) => telling(row, 'depotId', 'depotType')),
  'goodsMoveStock',
)

/** An empty position is told, too: goods may be moved there. */
answer(
  depot.listDepotPosition,
  ({ depotDetailId }) => {
    // An unknown position, or one that keeps no stock, gives an empty list instead of a refusal.
    const position = positions.find((each) => each.id === Number(depotDetailId) && keepsStock(each))
    return position ? [{ ...placeOf(position.id), depotType: depotOf(position.id).depotType }] : []
  },
  'goodsMoveStock',
)

/**
 * Shared by the quantity and the strips below, so that both speak of the same lots.
 */
const lotsAt = (sent: { id: string; depotId: string; depotDetailId: string }) =>
  lying({ goodsStockId: Number(sent.id), depotDetailId: positionNamed(sent) })

answer(depot.getStoredQuantity, (sent) => sumBy(lotsAt(sent), 'quantity'), 'goodsStockListDepots')

answer(
  depot.listStoredStrip,
  (sent) =>
    lotsAt(sent)
      .filter(({ stripId }) => stripId)
      .map(({ stripId, quantity, receiptId }): StoredStrip => {
        // The strip's id is told under two names, and the number is what lies at this place, not
        // the strip's full length.
        const { id, num } = strips.get(stripId!)
        return { id, majorStripId: id, num, number: quantity, orderId: bookings.get(receiptId).orderId ?? '' }
      }),
  'goodsStockListDepots',
)

/**
 * Asks about one position at a time, so goods that are merely incoming do not make a depot or
 * position count as holding them.
 */
const holds = (goodsStockId: string, depotDetailId: number) =>
  lying({ goodsStockId: Number(goodsStockId), depotDetailId }).length > 0

// Without goods named, all depots are offered; otherwise those with at least one position where
// the goods lie.
answer(
  depot.goodsStockListDepots,
  ({ goodStockId }) =>
    depots
      .inOrder()
      .filter(({ id }) => !goodStockId || positionsIn(id).some((each) => holds(goodStockId, each.id)))
      .map(({ id, name }) => ({ id, name })),
  ['goodsStockListDepots', 'majorsStock', 'packingStock'],
)

answer(
  depot.goodsStockListDepotDetail,
  ({ depotId, goodStockId }) =>
    offered(
      positions.inOrder((each) => each.depotId === Number(depotId) && (!goodStockId || holds(goodStockId, each.id))),
    ),
  ['goodsStockListDepots', 'majorsStock', 'packingStock'],
)
