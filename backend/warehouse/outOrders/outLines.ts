// The lines of out orders, as the pages read them.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { accSub, Mul, sumBy, toTwoDecimals } from '@/domain/arithmetic'
import { getTypes } from '@/domain/styles/materials/material'
import { goodsFamilies } from '@/domain/warehouse/goods'
import {
  factoryReceipts,
  outLineStatuses,
  returnStatuses,
  type ListedOutLine,
  type OutLine,
} from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { supplierNamed } from '../../partners/suppliers'
import type { Caller } from '../../people/sessions'
import { issuesGoods } from '../../readers'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { purchaseLines, purchaseOrders, purchaseRecords, purchaseSkus } from '../purchases/purchases'
import { receivedGarments } from '../receipts/garmentReceipts'
import { received } from '../receipts/receipts'
import { thingOf } from '../things'
import { isIssued, linesOf, lotsFor, orderOf, usable } from './outOrders'
import { choiceOf, quantityOf, sources } from './outPlaces'
import { stripsOf } from './outStrips'

/** What was bought on the line's purchase, and what has come in of it. */
function purchaseFigures({ depotType, detailId }: OutLine) {
  // A line that comes from no purchase shows zeros.
  if (!detailId) return { purchaseNumber: 0, number: 0 }
  // Garments carry their ordered quantity on the purchased SKU. Other goods are summed over the
  // purchase records of their line, which may be several.
  if (depotType === goodsFamilies.garments) {
    const line = purchaseSkus.get(detailId)
    return { purchaseNumber: line.quantity, number: receivedGarments(line) }
  }
  const records = purchaseRecords.all((record) => record.detailId === detailId)
  return {
    purchaseNumber: sumBy(records, 'quantity'),
    number: sumBy(records, ({ id }) => received(id)),
  }
}

/** What is asked for and what is issued, as each type of order calls it. */
function figures(line: OutLine): Partial<ListedOutLine> {
  const { asked } = line
  const quantity = quantityOf(line)
  const useableNumber = usable(line)
  // Until something is filled in, the quantity is 0 and the asked number stands in for it: asked
  // 50 and quantity 0 show 50, asked 50 and quantity 30 show 30.
  const refundNumber = quantity || asked
  switch (orderOf(line).type) {
    case outTypes.putOut: {
      // A putting-out that has no quantity yet shows the sum of the places and strips chosen for
      // it.
      const outSourceNumber = quantity || sumBy([...choiceOf(line), ...stripsOf(line)], 'quantity')
      return { outSourceNumber, storingNum: useableNumber }
    }
    case outTypes.materialReturn:
      return { ...purchaseFigures(line), refundNumber: asked, useableNumber, newRefundNum: 0 }
    case outTypes.paidReplenishment:
    case outTypes.shortReplenishment:
      return { addNumber: asked, refundNumber, useableNumber, number: useableNumber }
    case outTypes.materialRequisition:
      return { addNumber: asked, refundNumber: quantity, useableNumber, number: useableNumber }
    case outTypes.packagingPutOut:
      return { outSourceNumber: asked, storingNum: useableNumber }
    case outTypes.packagingReturn:
    case outTypes.garmentReturn:
      return { ...purchaseFigures(line), addNumber: asked, returnNumber: quantity, useableNumber, newRefundNum: 0 }
  }
  // Reached only by the types that the first switch didn't return for, so the lots are not fetched
  // for the others.
  const lots = lotsFor(line)
  // Lots without a position have come in but lie on no shelf yet. Of 100 with 30 such, 30 are
  // incoming and 70 are on shelves.
  const incoming = sumBy(
    lots.filter(({ depotDetailId }) => !depotDetailId),
    'quantity',
  )
  const shelvesNumber = accSub(sumBy(lots, 'quantity'), incoming)
  switch (orderOf(line).type) {
    case outTypes.advance:
      return { outSourceNumber: asked, quantity, storingNum: incoming, shelvesNumber }
    case outTypes.packagingRequisition:
      return { addQuantity: asked, quantity, number: incoming, shelvesNumber }
  }
  return { quantity, number: useableNumber }
}

/** The thing of a line, which need not have been in stock yet. */
function factsOf({ depotType, refId, kind, detailId }: OutLine) {
  // Looked up by family and number, not through a stock item, which may not exist.
  const thing = thingOf({ depotType, refId, kind })
  // The family decides which table detailId belongs to. A number of one looked up in the other
  // would bring a different purchase.
  const bought = depotType && detailId ? purchaseLines.get(detailId) : undefined
  const order = bought ?? (detailId ? purchaseSkus.get(detailId) : undefined)
  // Materials name their supplier themselves. For other goods it is the seller of the purchase,
  // and empty where there is none.
  const seller = order && purchaseOrders.get(order.purchaseOrderId).supplierId
  const supplier = (depotType === goodsFamilies.materials ? materials.get(refId).supplier : seller) ?? ('' as const)
  // A purchase line with getType set was covered from stock, so it shows the warehouse, as -1, in
  // place of a supplier. An empty part falls through to the thing's own, but an empty colour of
  // the purchase stands. The price is the purchase's, or else the packaging's own.
  return {
    ...thing,
    purchaseOrderId: order?.purchaseOrderId ?? ('' as const),
    part: bought?.part || thing.part || '',
    color: bought?.color ?? thing.color ?? '',
    getType: bought?.getType ? getTypes.fromStock : getTypes.bought,
    price: order?.price ?? (depotType === goodsFamilies.packaging ? packagings.get(refId).price : ''),
    supplier: bought?.getType ? -1 : supplier,
    supplierName: bought?.getType ? '仓库存货' : supplierNamed(supplier),
  }
}

function listed(line: OutLine, caller: Caller): ListedOutLine {
  const order = orderOf(line)
  const isReplenished = order.type === outTypes.paidReplenishment || order.type === outTypes.shortReplenishment
  // The price is taken out of the facts because they are spread into the answer: left in, it would
  // be sent along whatever the caller may read.
  const { code, price, ...facts } = factsOf(line)
  // Spread after the facts, so a figure wins over a fact of the same name.
  const told = figures(line)
  const picks = choiceOf(line)
  const storageStrips = stripsOf(line)
  // Joined with commas, and sent twice: as the chosen strips, and once the line is issued as those
  // that went out.
  const stripIds = storageStrips.map(({ id }) => id).join()
  // Packaging and the other goods have separate rights to their prices. Without the right both
  // price and amount are empty.
  const mayReadPrice = caller.may(
    line.depotType === goodsFamilies.packaging ? 'viewPriceForMaterial' : 'viewPriceForMajor',
  )
  // The amount follows the saved quantity or, while that is 0, what is proposed. It is converted
  // to the bought unit first, because the price is for that unit.
  const issuing = quantityOf(line) || sumBy([...picks, ...storageStrips], 'quantity')
  return {
    ...facts,
    ...told,
    id: line.id,
    outOrderId: order.id,
    purchaseOrderId: order.purchaseOrderId ?? '',
    // A replenishment takes any stock of its material.
    detailId: (!isReplenished && line.detailId) || '',
    goodsId: line.refId,
    majorsId: facts.templateId,
    templateName: code,
    materialName: code,
    name: code,
    code,
    skuCode: code,
    majorColor: line.depotType === goodsFamilies.materials ? materials.get(line.refId).color : '',
    price: mayReadPrice ? price : '',
    amount: mayReadPrice && price !== '' ? toTwoDecimals(Mul(price, boughtQuantity(issuing, facts.unit))) : '',
    memo: line.memo,
    materialMemo: line.depotType === goodsFamilies.packaging ? packagings.get(line.refId).memo : undefined,
    status: isIssued(line) ? outRules[order.type].issued : outLineStatuses.open,
    returnStatus: isIssued(line) ? returnStatuses.issued : returnStatuses.open,
    receiveStatus: line.receivedBy ? factoryReceipts.received : factoryReceipts.waiting,
    receiveFacroty: line.receivedBy ?? '',
    numberStr: picks.length ? JSON.stringify(picks) : '',
    depotName: '',
    depotDetailName: '',
    depotDetailList: sources(line),
    storageStrips,
    selectedTripIds: stripIds,
    selectedTripNum: storageStrips.length,
    outedTripIds: isIssued(line) ? stripIds : '',
  }
}

/**
 * Some pages send the order's number as outOrderId, others as id. Where both come, outOrderId
 * counts, since id may then mean something else.
 */
const lines = ({ id, outOrderId }: { id?: string; outOrderId?: string }, caller: Caller) =>
  linesOf((outOrderId || id)!).map((line) => listed(line, caller))

// These addresses share one reading: the type of the order, not the address, decides which figures
// a row carries.
answer(api.majorsDetail, lines, issuesGoods)
answer(api.outOrderDetail, lines, issuesGoods)
answer(api.outOrderMaterialsDetail, lines, issuesGoods)
answer(api.outOrderMaterialDetail, lines, issuesGoods)
answer(api.outCommonDetailMaterialList, lines, issuesGoods)
answer(depot.outOrderProductDetail, lines, issuesGoods)
answer(depot.outProductList, lines, issuesGoods)
answer(depot.outDetailInferiorList, lines, issuesGoods)
answer(depot.weibuProductList, lines, issuesGoods)
