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
} from '@/api/stockApi'
import { sumBy } from '@/domain/arithmetic'
import {
  ledgerCodes,
  movementsOf,
  type LedgerCode,
  type LedgerEntry,
  type LedgerFilter,
} from '@/domain/warehouse/stock'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { depotOf, positions } from '../positions'
import { purchaseRecords, purchaseSkus } from '../purchases/purchases'
import { bookings, takeBack, type Booking, type Lot } from './stock'

const strips = (changes: Lot[]) => sumBy(changes, (lot) => (lot.stripId ? Math.sign(lot.quantity) : 0))

function ledgerEntry(booking: Booking, goodsStockId: number): LedgerEntry {
  const { changes: all, ...notes } = booking
  const changes = all.filter((each) => each.goodsStockId === goodsStockId && each.quantity)
  const incoming = changes.filter(({ depotDetailId, lockedFor }) => !depotDetailId && !lockedFor)
  const shelved = changes.filter(({ depotDetailId }) => depotDetailId)
  const target = shelved.find(({ quantity }) => quantity > 0)?.depotDetailId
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
    stripNumber: strips(incoming),
    shelvesStripNumber: strips(shelved),
    depotName: target ? depotOf(target).name : undefined,
    depotDetailName: target ? positions.get(target).position : undefined,
  }
}

const entries = ({ goodsStockId, ...filter }: Partial<Sent<LedgerFilter>>) =>
  bookings
    .all(({ type }) => !filter.type || type === filter.type)
    .filter(({ createTime }) => isWithin(createTime, filter.createTimeStart, filter.createTimeEnd))
    .filter(({ orderId = '', categoryNum = '', opeDesc = '' }) => {
      const { orderId: order = '', categoryNum: style = '', opeDesc: note = '' } = filter
      return orderId.includes(order) && categoryNum.includes(style) && opeDesc.includes(note)
    })
    .filter(({ changes }) => changes.some((each) => each.goodsStockId === Number(goodsStockId)))
    .map((each) => ledgerEntry(each, Number(goodsStockId)))

answer(storageDetailList, (sent: Sent<LedgerFilter> & Paging) => pageOf(entries(sent), sent))

answer(spaceDetailList, (sent: Sent<LedgerFilter> & Paging) =>
  pageOf(
    entries(sent)
      .filter(isShelved)
      .map((each) => ({ ...each, number: each.shelvesNumber, stripNumber: each.shelvesStripNumber })),
    sent,
  ),
)

/** Moves from one position to another leave the sum as it was. */
const isShelved = ({ shelvesNumber, depotDetailName }: LedgerEntry) => !!(shelvesNumber || depotDetailName)

answer(productList, ({ goodsStockId, depotType, ...paging }) =>
  pageOf(
    entries({ goodsStockId }).filter((each) =>
      Number(depotType) === movementsOf.locks ? each.lockNumber : isShelved(each),
    ),
    paging,
  ),
)

answer(listOnOffDetail, ({ goodsStockId, depotDetailId, ...paging }) =>
  pageOf(
    bookings
      .all(({ changes }) => changes.some((each) => isAt(each, goodsStockId, depotDetailId)))
      .map((booking) => {
        const changes = booking.changes.filter((each) => isAt(each, goodsStockId, depotDetailId))
        return { ...ledgerEntry({ ...booking, changes }, Number(goodsStockId)), number: sumBy(changes, 'quantity') }
      })
      .map((each) => ({ ...each, stripNumber: Math.abs(each.shelvesStripNumber) })),
    paging,
  ),
)

const isAt = (change: Lot, goodsStockId: string, depotDetailId: string) =>
  change.goodsStockId === Number(goodsStockId) && change.depotDetailId === Number(depotDetailId) && !!change.quantity

/** The stock lists have one of two rights for it. */
const revokes = ['productCancelStock', 'goodsStockDetailDelete'] as const

/** A receipt that is taken back leaves its purchase open again. */
const revoke =
  (...types: LedgerCode[]) =>
  (sent: { id?: string; goodsStockDetailId?: string }) => {
    const booking = bookings.get((sent.id ?? sent.goodsStockDetailId)!)
    if (!types.includes(booking.type)) throw new Refusal('该业务不能在此撤销')
    takeBack(booking)
    if (booking.purchaseRecordId) purchaseRecords.get(booking.purchaseRecordId).closed = false
    if (booking.purchaseSkuId) purchaseSkus.get(booking.purchaseSkuId).closed = false
  }

answer(goodsStockDetailDelete, revoke(ledgerCodes.purchaseReceipt, ledgerCodes.tailDefectReceipt), revokes)
answer(deleteOtherStock, revoke(ledgerCodes.otherReceipt), revokes)
answer(deleteInferiorSample, revoke(ledgerCodes.sampleDefectReceipt), revokes)
answer(productCancelStock, revoke(ledgerCodes.productionReceipt), revokes)
