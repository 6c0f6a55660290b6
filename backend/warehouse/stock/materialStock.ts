// The stock of materials with its ledger and locks, as the stock list shows and changes it.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import type { SplitPiece } from '@/domain/warehouse/purchases/stripSplit'
import { mergeRefusal, type MaterialStock, type StockLock, type StockStrip } from '@/domain/warehouse/stock'
import { checkCauses } from '@/domain/warehouse/stockCheck'
import { supplierNamed } from '../../partners/suppliers'
import type { Caller } from '../../people/sessions'
import { takesOtherStock } from '../../readers'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { depotOf, positions } from '../positions'
import { purchaseOrders } from '../purchases/purchases'
import { addStrip, strips } from '../purchases/strips'
import { book, bookings, byGoods, comes, goods, knownStock, locked, lying, taken, type Lot } from './stock'
import { recount } from './stockChecks'

/**
 * Adds up the ledger's lots and locks of materials for the stock lists, and books unlocking,
 * splitting and merging against them. Stock figures are computed on request from lying and locked,
 * so a booking shows in the next answer. Lists go through materialStocks, which reads the ledger
 * once and hands each stock its share, then through filters and pageOf. Changes read the current
 * lots first and pass on their negatives with what replaces them. A merge also marks the goods
 * records, and knownStock follows those marks afterwards.
 */
const isIncoming = ({ depotDetailId }: Lot) => !depotDetailId
const isShelved = ({ depotDetailId }: Lot) => !!depotDetailId
const countStrips = (lots: Lot[]) => lots.filter(({ stripId }) => stripId).length

/**
 * Locks lower useableNumber only; the strip counts ignore them. With the first bookings, stock 1
 * has strips of 92 and 88 on a position, one of 95 incoming and a lock of 60: number is 95,
 * shelveNumber 180 and useableNumber 275 - 60 = 215, while useableStripNumber stays 3.
 */
function materialStock(
  goodsStockId: number,
  lots = lying({ goodsStockId }),
  locks = locked({ goodsStockId }),
): MaterialStock {
  const { id, templateName, img, part, supplier, color, unit, receiveWay } = materials.get(
    goods.get(goodsStockId).refId,
  )
  const lockNumber = sumBy(locks, 'quantity')
  return {
    id: goodsStockId,
    refId: id,
    num: templateName,
    img,
    part,
    supplierName: supplierNamed(supplier),
    color,
    unit,
    receiveWay,
    number: sumBy(lots.filter(isIncoming), 'quantity'),
    shelveNumber: sumBy(lots.filter(isShelved), 'quantity'),
    lockNumber,
    useableNumber: accSub(sumBy(lots, 'quantity'), lockNumber),
    strips: countStrips(lots.filter(isIncoming)),
    shelvesStripNumber: countStrips(lots.filter(isShelved)),
    useableStripNumber: countStrips(lots),
  }
}

/**
 * Both texts must be found in the same booking, and a booking lacking either number never matches.
 * Moves count too, since their added side also comes.
 */
const hasCome = (goodsStockId: number, orderId: string, categoryNum: string) =>
  bookings
    .all(({ changes }) => changes.some((each) => each.goodsStockId === goodsStockId && comes(each)))
    .some((each) => each.orderId?.includes(orderId) && each.categoryNum?.includes(categoryNum))

function materialStocks() {
  const [lots, locks] = [byGoods(lying({})), byGoods(locked({}))]
  return goods
    .all(({ depotType }) => depotType === goodsFamilies.materials)
    .map(({ id }) => materialStock(id, lots(id), locks(id)))
}

// The order search runs last and only when asked for, because hasCome goes through all bookings
// for each stock still left.
answer(
  stock.goodsStockMajorsList,
  ({ num, part, orderId, categoryNum, notIncludeZero, ...paging }) =>
    pageOf(
      materialStocks()
        .filter((each) => each.num.includes(num) && each.part.includes(part))
        .filter((each) => notIncludeZero !== '1' || each.useableNumber)
        .filter((each) => !(orderId || categoryNum) || hasCome(each.id, orderId, categoryNum)),
      paging,
    ),
  'majorsStock',
)

/**
 * knownStock follows merges, so a merged material's id finds the locks of the stock it became part
 * of. A material never stocked gives undefined, which equals no goodsStockId, so the list is
 * empty.
 */
function isOfMaterial(id: Id) {
  const stock = knownStock(goodsFamilies.materials, Number(id))
  return ({ goodsStockId }: { goodsStockId: number }) => goodsStockId === stock?.id
}

answer(
  stock.majorsLockList,
  ({ majorsId, ...paging }) =>
    pageOf(
      locked({})
        .filter(isOfMaterial(majorsId))
        .map(({ goodsStockId, lockedFor, quantity }) => ({
          num: purchaseOrders.get(lockedFor!).orderId,
          lockNumber: quantity,
          purchaseOrderId: lockedFor!,
          goodsStockId,
        })),
      paging,
    ),
  'majorsStock',
)

answer(
  stock.goodsStockDetailCancelLock,
  ({ jsonArr }, caller) => {
    for (const { purchaseOrderId, goodsStockId } of JSON.parse(jsonArr) as StockLock[]) {
      const { orderId, categoryNum } = purchaseOrders.get(purchaseOrderId)
      // The lock is read from the ledger and undone whole. taken keeps receiptId and lockedFor, so
      // 60 and -60 meet under the same key in balances and the lock drops out of locked.
      book(ledgerCodes.unlock, taken(locked({ goodsStockId, lockedFor: purchaseOrderId })), caller, {
        orderId,
        categoryNum,
      })
    }
  },
  'majorsStock',
)

answer(
  stock.repertoryList,
  ({ goodStockId, ...paging }) =>
    pageOf(
      lying({ goodsStockId: Number(goodStockId) })
        .filter(({ stripId }) => stripId)
        .map(stockStrip),
      paging,
    ),
  'majorsStock',
)

/**
 * receiptId stays with a lot through moves, so orderId is that of the booking that brought the
 * strip in, not of its latest move.
 */
function stockStrip({ stripId, depotDetailId, receiptId, quantity }: Lot): StockStrip {
  const {
    id,
    num,
    stockWidth,
    shrunkBreadth = '',
    sequenceNum,
    sourceStripNum,
    templateId,
    createTime,
  } = strips.get(stripId!)
  return {
    id,
    num,
    shrunkBreadth,
    sequenceNum,
    sourceStripNum,
    createTime,
    quantity,
    width: stockWidth,
    unit: materials.get(templateId).unit,
    orderId: bookings.get(receiptId).orderId ?? '',
    depotName: depotDetailId ? depotOf(depotDetailId).name : '进货仓',
    position: depotDetailId ? positions.get(depotDetailId).position : '',
  }
}

answer(
  stock.majorsStripSplit,
  (sent, caller) => {
    const pieces = JSON.parse(sent.strips) as SplitPiece[]
    const source = strips.get(pieces[0].sourceStripId)
    // demandSound lets a strip lie at one place only, so the first lot is all of it.
    const [lot] = lying({ stripId: source.id })
    const cut = sumBy(pieces, 'quantity')
    // A strip with nothing left has no lot; comparing with undefined refuses it here, before lot
    // is used below.
    if (cut !== lot?.quantity) throw new Refusal('拆分数之和要等于该条的库存数，请刷新后重试')
    if (pieces.some(({ quantity }) => !(quantity > 0))) throw new Refusal('拆分数要大于0')
    const { unit } = materials.get(source.templateId)
    const made = pieces.slice(1).map(({ quantity }) => {
      const { templateId, purchaseRecordId, num: sourceStripNum, width, stockWidth } = source
      const inherited = { purchaseRecordId, sourceStripNum, width, stockWidth, stockQuantity: quantity }
      return { ...lot, quantity, stripId: addStrip(templateId, boughtQuantity(quantity, unit), inherited).id }
    })
    // The first piece keeps the strip's number, with all that refers to it.
    const cutOff = { ...lot, quantity: sumBy(made, 'quantity') }
    // A strip of 92 cut into 50, 30 and 12 is booked as -42, +30 and +12: 50 stay under the old
    // number and the stock's total does not change.
    book(ledgerCodes.split, [...taken([cutOff]), ...made], caller, { opeDesc: `拆分条数 ${source.num}` })
  },
  'majorsStock',
)

/** All that lies and is locked of some stocks becomes that of another one. */
function merge({ mergeIds, assignId }: { mergeIds: string; assignId: string }, caller: Caller) {
  const merged = mergeIds.split(',').map(Number)
  const refusal = mergeRefusal([...merged, Number(assignId)].map((id) => materialStock(id)))
  if (refusal) throw new Refusal(refusal)
  // Locks go along with the goods; left behind, they would exceed a stock of nothing, which
  // demandSound refuses.
  const lots = [...lying({}), ...locked({})].filter(({ goodsStockId }) => merged.includes(goodsStockId))
  const joined = lots.map((lot) => ({ ...lot, goodsStockId: Number(assignId) }))
  const counted = [...lots, ...joined].filter(({ lockedFor }) => !lockedFor)
  const opeDesc = `库存合并到 ${materialStock(Number(assignId)).num}`
  // The target may itself have been merged earlier. Its mark must go before the lots arrive, since
  // demandSound refuses goods on a marked stock, and two stocks marked with each other would send
  // wholeOf round without end. The merged ones are marked last because until then they still hold
  // goods.
  delete goods.get(assignId).mergedInto
  recount(counted, [...taken(lots), ...joined], checkCauses.merged, caller, { opeDesc })
  // Labels and open orders still name the former materials.
  merged.forEach((id) => (goods.get(id).mergedInto = Number(assignId)))
}

answer(stock.goodsStockMajorMerge, merge, 'goodsStockMajorMerge')
answer(stock.goodsStockMajorMergeByQuantity, merge, 'goodsStockMajorMerge')

/**
 * A template never stocked gives no rows rather than all, since the test is on template, not on
 * the stock found. After a merge the row carries the surviving stock's own refId and name.
 */
function found({ name = '', template }: { name?: string; template?: string }) {
  const stock = template ? knownStock(goodsFamilies.materials, Number(template)) : undefined
  return materialStocks().filter(({ id, num }) => (!template || id === stock?.id) && num.includes(name))
}

answer(
  depot.goodsStockMajorsList,
  ({ refId: template, num: name, ...paging }) => pageOf(found({ template, name }), paging),
  [...takesOtherStock, 'inferiorWeibuEntry', 'goodsStockDepotMajorInfo', 'inferiorSampleEntry'],
)

answer(
  depot.majorsSearchList,
  ({ templateName: name, ...paging }) =>
    pageOf(
      found({ name }).map((each) => ({ ...each, supplier: materials.get(each.refId).supplier })),
      paging,
    ),
  ['majorsOut', 'materielCheckout'],
)

answer(
  depot.goodsStockListGoods,
  ({ templateName: name, id: template }) =>
    found({ template, name }).map(({ id, num, refId, receiveWay, unit }) => ({
      id,
      templateName: num,
      templateId: refId,
      receiveWay,
      unit,
    })),
  'goodsStockListDepots',
)
