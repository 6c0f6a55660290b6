// Received materials are put onto positions.
import {
  addTypeQuantity,
  getShelvingMajorsInfo,
  getShelvingMajorsInfoForMajor,
  getShelvingMajorsInfoQuantity,
  goodsStockDetailAdd,
} from '@/api/depotApi'
import { depotMajorInfo, majorAddToShelf } from '@/api/stockApi'
import { accSub } from '@/domain/arithmetic'
import type { PutAwayLine, ShelvingDetail } from '@/domain/warehouse/stock'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { materials } from '../styles/materials'
import { positions, positionsFor } from './positions'
import { purchaseLineOf, purchaseRecords, strips } from './purchases'
import { book, bookings, goods, goodsOf, lying, moved, portion, sum, type Lot } from './stock'

/** What a put-away shows of a stock of materials. */
function shelving(goodsStockId: number, waiting: Lot[]) {
  const { templateName, part, img, unit, receiveWay } = materials.get(goods.get(goodsStockId).refId)
  // Incoming stock has depotDetailId 0, so the truthiness test keeps just the lots that lie on a
  // position.
  const shelved = lying({ goodsStockId }).filter(({ depotDetailId }) => depotDetailId)
  return {
    templateName,
    part,
    img,
    unit,
    receiveWay,
    number: sum(waiting),
    depotDetailNum: positionsFor(part).length,
    depotDetailList: positions
      .all(({ id }) => shelved.some(({ depotDetailId }) => depotDetailId === id))
      .map(({ id, position }) => ({
        id,
        position,
        storedNum: sum(shelved.filter(({ depotDetailId }) => depotDetailId === id)),
      })),
  }
}

/**
 * Lots that belong to no strip drop out. The quantity is what lies in the lot now, while the
 * number and the measured width come from the strip itself.
 */
const stripsIn = (lots: Lot[]) =>
  lots
    .filter(({ stripId }) => stripId)
    .map(({ stripId, quantity }) => {
      const { id, num, stockWidth } = strips.get(stripId!)
      return { id, num, width: stockWidth, quantity }
    })

/** What has come in of a purchase line, or of one of its records, and is still there. */
function purchaseLots(detailId: number, recordId?: number) {
  // Without a recordId the caller passes NaN, which is falsy, so the records of the whole line
  // count.
  const records = purchaseRecords.all((each) => each.detailId === detailId && (!recordId || each.id === recordId))
  const receipts = bookings.all((each) => records.some(({ id }) => id === each.purchaseRecordId))
  // Undefined means that nothing was ever booked in for the line; an empty list means that it came
  // in but nothing of it is left. purchaseDetail answers null to the first alone.
  return receipts.length ? lying({}).filter(({ receiptId }) => receipts.some(({ id }) => id === receiptId)) : undefined
}

function purchaseDetail({ detailId, recordId }: { detailId: string; recordId?: string }): ShelvingDetail | null {
  const lots = purchaseLots(Number(detailId), Number(recordId))
  if (!lots) return null
  const { order, material } = purchaseLineOf(detailId)
  const waiting = lots.filter(({ depotDetailId }) => !depotDetailId)
  // When everything has left the stock there is no lot to read the stock item from, so it is
  // looked up by the material.
  const goodsStockId = lots[0]?.goodsStockId ?? goodsOf(2, material.id).id
  // What is on positions is the rest: with 50 lying and 20 of them waiting, shelvedNumber is 30.
  return {
    ...shelving(goodsStockId, waiting),
    goodsStockId,
    purchaseOrderId: order.id,
    orderId: order.orderId,
    templateId: material.id,
    supplierColor: material.color,
    shelvedNumber: accSub(sum(lots), sum(waiting)),
    majorsStripVoList: stripsIn(waiting),
  }
}

answer(getShelvingMajorsInfo, purchaseDetail)
answer(getShelvingMajorsInfoForMajor, purchaseDetail)
answer(getShelvingMajorsInfoQuantity, purchaseDetail)

// The same view for a whole stock item, whichever purchases its lots came from.
answer(depotMajorInfo, ({ id }) => {
  const goodsStockId = Number(id)
  const waiting = lying({ goodsStockId, depotDetailId: 0 })
  const { color } = materials.get(goods.get(id).refId)
  return { ...shelving(goodsStockId, waiting), id: goodsStockId, color, stripList: stripsIn(waiting) }
})

/** The lots that a line names: a strip, or a quantity of its purchase or of the whole stock. */
function lotsToPutAway({ goodsStockId, majorsStripId, refId, shelvesNumber }: PutAwayLine) {
  const waiting = { goodsStockId, depotDetailId: 0 }
  if (majorsStripId) {
    // A strip is put away whole: its lot is returned as it lies, and shelvesNumber is not looked
    // at.
    const [strip] = lying({ ...waiting, stripId: majorsStripId })
    if (!strip) throw new Refusal('该条不在进货仓，请重新扫描')
    return [strip]
  }
  // Negating the comparison also refuses a missing or unreadable number, since NaN > 0 is false.
  if (!(Number(shelvesNumber) > 0)) throw new Refusal('上架数量要大于0')
  // purchaseLots also returns what is already on positions, so that is filtered out here; lying
  // gets the same condition in its query.
  const lots = refId ? purchaseLots(Number(refId))!.filter((lot) => !lot.depotDetailId) : lying(waiting)
  return portion(lots, shelvesNumber)
}

function putAway({ goodsDepotPositions }: { goodsDepotPositions: string }, caller: Caller) {
  const lines = JSON.parse(goodsDepotPositions) as PutAwayLine[]
  // The lots of all lines are found before anything is booked, so a refusal in a later line leaves
  // no booking for the earlier ones.
  const changes = lines.flatMap((line) => moved(lotsToPutAway(line), Number(line.depotDetailId)))
  // All lines go into one booking, which takes its order from the receipt of the first change.
  const { orderId, categoryNum } = bookings.get(changes[0].receiptId)
  book('14', changes, caller, { orderId, categoryNum })
  return null
}

answer(goodsStockDetailAdd, putAway, 'goodsDepotPositionAdd')
answer(addTypeQuantity, putAway, 'goodsDepotPositionAdd')
answer(majorAddToShelf, putAway)
