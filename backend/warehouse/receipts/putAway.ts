// Received materials and packaging are put onto positions.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accSub, sumBy } from '@/domain/arithmetic'
import { materialTypeFun } from '@/domain/styles/options'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import type { StoredAt } from '@/domain/warehouse/positions'
import type { PackagingDetail, PutAwayLine, ShelvingDetail } from '@/domain/warehouse/putAway'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { positions, positionsFor, positionsOf } from '../positions'
import { purchaseLineOf, purchaseLines, purchaseRecords } from '../purchases/purchases'
import { strips } from '../purchases/strips'
import { book, bookings, lying, moved, portion, remaining, stockItemOf, type Lot } from '../stock/stock'
import { thingOf } from '../things'

/**
 * Goes through the positions, not the lots, so the result keeps the order of the positions and
 * leaves out those without a lot. Lots of 5 and 7 on one position give a single entry with
 * `storedNum` 12; a lot of 4 that still waits at 0 adds nothing to it.
 */
export const storedAt = (lots: Lot[]): StoredAt[] =>
  positions
    .all(({ id }) => lots.some(({ depotDetailId }) => depotDetailId === id))
    .map(({ id, position }) => ({
      id,
      position,
      storedNum: sumBy(
        lots.filter(({ depotDetailId }) => depotDetailId === id),
        'quantity',
      ),
    }))

/** What a put-away shows of a stock of materials. */
function shelving(goodsStockId: number, waiting: Lot[]) {
  // Two sets of lots meet here: `number` counts only the waiting ones that the caller chose, while
  // the list of positions covers the whole stock item, whatever purchase it came from.
  const { code, part = '', img, unit, receiveWay } = thingOf(goodsStockId)
  const depotDetailList = storedAt(lying({ goodsStockId }))
  // Here this is a count of the positions for the part, whereas productPutAway.ts puts the name of
  // one position in the field of the same name.
  const depotDetailNum = positionsFor(part).length
  return {
    templateName: code,
    part,
    img,
    unit,
    receiveWay,
    number: sumBy(waiting, 'quantity'),
    depotDetailNum,
    depotDetailList,
  }
}

/**
 * Lots that are kept by quantity have no strip and drop out, so for such materials the list is
 * empty.
 */
const stripsIn = (lots: Lot[]) =>
  lots
    .filter(({ stripId }) => stripId)
    .map(({ stripId, quantity }) => {
      // The width is the strip's `stockWidth`, but the quantity is that of the lot, which is what
      // can be put away now.
      const { id, num, stockWidth } = strips.get(stripId!)
      return { id, num, width: stockWidth, quantity }
    })

/**
 * Position 0 is incoming stock, so these are the lots that still have to be put away.
 */
const incoming = (lots: Lot[]) => lots.filter(({ depotDetailId }) => !depotDetailId)

/** What has come in of a purchase line, or of one of its records, and is still there; nothing before it came. */
function purchaseLots(detailId: number, recordId?: number) {
  // A `recordId` that was not given arrives as undefined or, through `Number`, as NaN. Both are
  // falsy, and then all records of the line count.
  const records = purchaseRecords.all((each) => each.detailId === detailId && (!recordId || each.id === recordId))
  const isReceipt = ({ purchaseRecordId }: { purchaseRecordId?: number }) =>
    records.some(({ id }) => id === purchaseRecordId)
  // Undefined means that nothing has come yet, an empty list that all of it has left again.
  // Callers answer null only to the first.
  return bookings.find(isReceipt) ? remaining(isReceipt) : undefined
}

function purchaseDetail({ detailId, recordId }: { detailId: string; recordId?: string }): ShelvingDetail | null {
  const lots = purchaseLots(Number(detailId), Number(recordId))
  if (!lots) return null
  const { order, material } = purchaseLineOf(detailId)
  // What is shelved is the rest: with 75 there and 25 of them waiting, `shelvedNumber` is 50.
  const waiting = incoming(lots)
  // When all has left there is no lot to read the stock item from, so the material's own item
  // stands in and the page shows zeros.
  const { goodsStockId } = lots[0] ?? { goodsStockId: stockItemOf(goodsFamilies.materials, material.id).id } // merged stock is that of another material
  return {
    ...shelving(goodsStockId, waiting),
    goodsStockId,
    purchaseOrderId: order.id,
    orderId: order.orderId,
    templateId: material.id,
    supplierColor: material.color,
    shelvedNumber: accSub(sumBy(lots, 'quantity'), sumBy(waiting, 'quantity')),
    majorsStripVoList: stripsIn(waiting),
  }
}

// One handler serves all three calls, so a change to `purchaseDetail` reaches each of them.
answer(depot.getShelvingMajorsInfo, purchaseDetail, ['majorsOnShelf', 'goodsStockDepotMajorInfo'])
answer(depot.getShelvingMajorsInfoForMajor, purchaseDetail, ['majorsOnShelf', 'goodsStockDepotMajorInfo'])
answer(depot.getShelvingMajorsInfoQuantity, purchaseDetail, ['majorsOnShelf', 'goodsStockDepotMajorInfo'])

const stockDetail = ({ id }: { id: string }) => {
  // This starts from the stock item and not from a purchase, so waiting lots of all its receipts
  // are taken together.
  const waiting = lying({ goodsStockId: Number(id), depotDetailId: 0 })
  const { color = '', refId: templateId } = thingOf(id)
  return { ...shelving(Number(id), waiting), id: Number(id), templateId, color, stripList: stripsIn(waiting) }
}

answer(stock.depotMajorInfo, stockDetail, 'majorsStock')
answer(depot.depotMajorInfo, stockDetail, 'goodsStockDepotMajorInfo')

function packagingDetail(goodsStockId: number, waiting: Lot[]): PackagingDetail {
  // A missing type counts as 0, and `materialTypeFun` must have an option for each type that
  // occurs, 0 included, because its name is read without a check.
  const { code, img, unit, className = '', type = 0 } = thingOf(goodsStockId)
  return {
    id: goodsStockId,
    goodsStockId,
    name: code,
    templateName: code,
    materialName: code,
    img,
    unit,
    className,
    type,
    typeName: materialTypeFun().find(({ value }) => value === type)!.name,
    number: sumBy(waiting, 'quantity'),
    depotDetailNum: positionsOf(goodsFamilies.packaging).length,
    depotDetailList: storedAt(lying({ goodsStockId })),
  }
}

const packagingInfo = ({ id }: { id: string }) =>
  packagingDetail(Number(id), lying({ goodsStockId: Number(id), depotDetailId: 0 }))

answer(stock.depotMaterialInfo, packagingInfo, 'packingStock')
answer(depot.depotMaterialInfo, packagingInfo, 'goodsStockDepotMaterialInfo')

answer(
  depot.materialOnShelfDetailNew,
  ({ detailId }) => {
    const lots = purchaseLots(Number(detailId))
    if (!lots) return null
    const waiting = incoming(lots)
    // The stock item comes from the purchase line's material, so it is known even if no lot is
    // left.
    const { id } = stockItemOf(goodsFamilies.packaging, purchaseLines.get(detailId).materialId)
    return {
      ...packagingDetail(id, waiting),
      shelvedNumber: accSub(sumBy(lots, 'quantity'), sumBy(waiting, 'quantity')),
    }
  },
  ['goodsStockDepotMaterialInfo', 'materialOnShelf'],
)

/** The lots that a line names: a strip, or a quantity of its purchase or of the whole stock. */
function lotsToPutAway({ goodsStockId, majorsStripId, refId, shelvesNumber }: PutAwayLine) {
  // With position 0 in the search, only lots in incoming stock are found, never those that are
  // shelved.
  const waiting = { goodsStockId: Number(goodsStockId), depotDetailId: 0 }
  if (majorsStripId) {
    // A strip is put away whole: `shelvesNumber` is not looked at, and the lot goes with the
    // quantity it has in stock.
    const [strip] = lying({ ...waiting, stripId: majorsStripId })
    if (!strip) throw new Refusal('该条不在进货仓，请重新扫描')
    return [strip]
  }
  const quantity = figureIn(shelvesNumber, '上架数量要大于0')
  // `refId` is the id of a purchase line and limits the choice to what came in for it. A line of
  // which nothing has come gives an empty list to choose from.
  return portion(refId ? incoming(purchaseLots(Number(refId)) ?? []) : lying(waiting), quantity)
}

function putAway({ goodsDepotPositions }: { goodsDepotPositions: string }, caller: Caller) {
  const lines = JSON.parse(goodsDepotPositions) as PutAwayLine[]
  // The lots of all lines are found before anything is booked, so one refused line, such as a
  // strip that no longer waits, leaves the stock as it was.
  const changes = lines.flatMap((line) => moved(lotsToPutAway(line), Number(line.depotDetailId)))
  // All lines go into one booking, which bears the order of the first change's receipt. At least
  // one line is therefore needed.
  const { orderId, categoryNum } = bookings.get(changes[0].receiptId)
  book(ledgerCodes.putAway, changes, caller, { orderId, categoryNum })
}

// These calls send their lines in the same form, so strips, quantities and packaging all go
// through `putAway`, which decides line by line.
answer(depot.goodsStockDetailAdd, putAway, 'goodsDepotPositionAdd')
answer(depot.addTypeQuantity, putAway, 'goodsDepotPositionAdd')
answer(depot.addMaterialNew, putAway, 'goodsDepotPositionAdd')
answer(depot.materialAddToShelf, putAway, 'goodsDepotPositionAdd')
answer(depot.majorAddToShelf, putAway, 'goodsDepotPositionAdd')
answer(stock.majorAddToShelf, putAway, ['goodsDepotPositionAdd', 'majorsStock'])
answer(stock.materialAddToShelf, putAway, ['goodsDepotPositionAdd', 'packingStock'])
