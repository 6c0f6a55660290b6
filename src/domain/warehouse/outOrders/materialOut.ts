// The out orders of fabrics and trims.
import { Mul } from '../../arithmetic'
import { isSome } from '../../numberRules'
import { getTypes } from '../../styles/materials/material'
import { faultInAmount, goodsFamilies } from '../goods'
import { ledgerCodes } from '../ledger'
import { metresPerYard, units } from '../units'
import { chosen, faultInPieces, firstOf, isInStrips, isClosed, type LineRules, type OutLineRow } from './issuing'
import { lineGoods, outLineStatuses } from './outLine'
import { outTypes, type OutOrder } from './outOrder'
import { offered, placesOf, sentPlace, total, type PositionEntry } from './outPlaces'
import { stripUses } from './outStrips'

/**
 * A missing or unreadable number counts as 0, so a line without known stock refuses every quantity
 * above 0 instead of letting it through.
 */
const usable = ({ useableNumber }: OutLineRow) => Number(useableNumber) || 0

/**
 * Empty text splits into one empty id, which the filter drops; the set drops repeats. "3,14,3"
 * gives "3" and "14", still as text.
 */
const chosenStrips = ({ selectedTripIds }: OutLineRow) => [
  ...new Set((selectedTripIds || '').split(',').filter(Boolean)),
]

/**
 * A line in strips needs at least one strip, a counted line at least one place. Putting-out passes
 * its own strips, because its lines take them from `storageStrips` and not from `selectedTripIds`.
 */
const faultInTaken = (line: OutLineRow, strips: unknown[] = chosenStrips(line)) =>
  isInStrips(line) ? !strips.length && '请选择出库条数' : !placesOf(line).length && '请选择仓库'

/**
 * `numberStr` goes out as the caller built it, as text or as a list, but as empty text when the
 * line has no places.
 */
const issued = (outOrderId: OutOrder['id'], line: OutLineRow, strips: unknown[], numberStr: object[] | string) => ({
  ids: line.id,
  outOrderId,
  stripIds: strips.join(),
  outType: isInStrips(line) ? 1 : 0,
  numberStr: placesOf(line).length ? numberStr : '',
})

/**
 * The caller passes the quantity, since each type of order derives it from other fields. A line
 * not yet saved has an empty id.
 */
const saved = (outOrderId: OutOrder['id'], line: OutLineRow, quantity: number) => ({
  type: lineGoods.materials,
  quantity,
  goodsId: line.templateId,
  outOrderId,
  id: line.id ?? '',
  numberStr: placesOf(line),
})

/**
 * Each rule set below spreads this first, so whatever it defines itself wins. `satisfies` keeps
 * the members known as present, which lets the return call `faultInPlaces` from here.
 */
const materials = {
  goods: goodsFamilies.materials,
  issued: outLineStatuses.issued,
  states: ['未出库', '已出库'],
  usable,
  // The empty list has to be caught first: the check of the pieces finds no fault in it.
  faultInPlaces: (line, places) => firstOf(!places.length && '请先勾选数据', faultInPieces(places, line)),
  issueEntry: (outOrderId, line) =>
    issued(outOrderId, line, chosenStrips(line), JSON.stringify(placesOf(line).map(sentPlace))),
} satisfies Partial<LineRules>

// Production is put out.

const putOutQuantity = (line: OutLineRow) => chosen(line) || Number(line.outSourceNumber) || 0

/** They are set by the server. */
const putOutStrips = (line: OutLineRow) =>
  (line.storageStrips ?? [])
    .filter(({ outStatus }) => (isInStrips(line) ? outStatus !== stripUses.gone : outStatus === stripUses.putOut))
    .map(({ id }) => id)

/** From stock that was kept for the order. */
const lockedPlace = (place: PositionEntry, { purchaseOrderId, detailId }: OutLineRow) => ({
  ...sentPlace(place),
  type: 4,
  id: place.id,
  goodsStockId: place.goodsStockId,
  quantity: place.quantity,
  purchaseOrderId,
  detailId,
  isLock: 1,
})

/**
 * The quantity is the total of the chosen places, and `outSourceNumber` only if that total is 0:
 * with places for 8 and a written 10, 8 is used.
 */
const putOut: LineRules = {
  ...materials,
  name: '生产外发',
  begins: 'putOut',
  ledger: ledgerCodes.puttingOut,
  factory: 'factoryName',
  quantityName: '外发数量',
  strips: { name: '外发条数', mode: 'stockOutsourcing' },
  quantity: putOutQuantity,
  // The limit is `storingNum` here, not the `useableNumber` that the other types go by.
  usable: ({ storingNum }) => Number(storingNum) || 0,
  // The first fault found is the one told. A row without a `status` is refused like one that has
  // left, since only the open code passes.
  faultInIssue: (line) =>
    firstOf(
      line.status !== outLineStatuses.open && '的数据已确认出库',
      !isSome(line.outSourceNumber) && '的数据没有外发数量',
      putOutQuantity(line) > (Number(line.storingNum) || 0) && '的数据外发数量不能大于可用库存',
      faultInTaken(line, putOutStrips(line)),
    ),
  // Only counted lines must have places with a quantity; for strips the server decides, so their
  // absence is no fault here.
  faultInSave: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库，不能修改外发数量',
      !isSome(line.outSourceNumber) && '请填写外发数量',
      !isInStrips(line) && !chosen(line) && '请填写仓库数量',
    ),
  // Only goods from stock are marked as locked. Counted ones also carry their stock and purchase
  // ids, and their quantity twice: in the field for its place and as `quantity`.
  issueEntry(outOrderId, line) {
    const places = placesOf(line).map((place) => {
      if (line.getType !== getTypes.fromStock) return sentPlace(place)
      return isInStrips(line) ? { ...sentPlace(place), isLock: 1 } : lockedPlace(place, line)
    })
    return issued(outOrderId, line, putOutStrips(line), places)
  },
  // These sums tell what lies at the places, not what is chosen. With 5 in incoming stock and 7 on
  // a shelf, `number` is 5, `shelvesNumber` 7 and `lockNumber` 12.
  saveEntry(_outOrderId, line) {
    const places = placesOf(line)
    // `total` adds up `quantity` only, so the wanted field is put under that name first.
    const sumOf = (field: 'canNum' | 'shelvesNumber' | 'number') =>
      total(offered(places).map((place) => ({ quantity: place[field] })))
    return {
      id: line.id ?? '',
      outSourceNumber: line.outSourceNumber,
      numberStr: places.length ? places : '',
      lockNumber: sumOf('canNum'),
      shelvesNumber: sumOf('shelvesNumber'),
      number: sumOf('number'),
    }
  },
}

// They go back to their supplier.

const returned = (line: OutLineRow) => total([{ quantity: chosen(line) }, ...(line.storageStrips ?? [])])

/** Returns are counted as they were bought, the stock in metres. */
const isTooMuch = (line: OutLineRow) =>
  (line.unit === units.yards ? Mul(returned(line), metresPerYard) : returned(line)) > usable(line)

/**
 * The quantity adds the chosen places to the strips' own quantities, so either kind of line gets
 * its sum from one formula. Yards are turned into metres only for the comparison with stock.
 */
const materialReturn: LineRules = {
  ...materials,
  name: '采购退货',
  begins: 'purchased',
  ledger: ledgerCodes.purchaseReturn,
  goesBack: true,
  quantityName: '出库数',
  strips: { name: '出库条数', mode: 'stockReturn' },
  quantity: returned,
  // Compared in the unit of purchase, without conversion. Without a `purchaseNumber` the
  // comparison is with NaN, which is false, so no limit applies.
  faultInPlaces: (line, places) =>
    firstOf(
      materials.faultInPlaces(line, places),
      total(places) > Number(line.purchaseNumber) && '所选数量不能大于采购数量',
    ),
  // The quantity is checked before the strips or places, so a line with nothing chosen is told
  // that its quantity is missing.
  faultInIssue: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库',
      !returned(line) && '的数据没有确定退货数',
      isInStrips(line) && !line.selectedTripNum && '的数据没有选择退货条数',
      isTooMuch(line) && '的数据【退货数】不能大于【可用库存】',
      faultInTaken(line),
    ),
  // Strips and places are not asked for by name yet; a quantity above 0 within the stock is enough
  // to save.
  faultInSave: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库，不能修改退货数',
      !returned(line) && '请填写退货数',
      isTooMuch(line) && '的数据【退货数】不能大于【可用库存】',
    ),
  // Replaces the shared entry, which sends the places as JSON text; here they go as a list.
  issueEntry: (outOrderId, line) => issued(outOrderId, line, chosenStrips(line), placesOf(line).map(sentPlace)),
  saveEntry: (outOrderId, line) => ({
    ...saved(outOrderId, line, returned(line)),
    refId: line.id ?? '',
    backNumber: line.backNumber ?? '',
  }),
}

// A factory gets them once more, or a colleague.

const settled = ({ refundNumber, returnNumber }: OutLineRow) => Number(refundNumber || returnNumber) || 0

/**
 * Has no name or ledger code until the table at the end adds them. `refundNumber` counts first,
 * `returnNumber` if that is 0 or missing; `withPlaces` sets both to the chosen total.
 */
const replenishment = {
  ...materials,
  begins: 'purchased',
  factory: 'factoryName',
  quantityName: '补发数量',
  strips: { name: '补发条数', mode: 'outStockCollect' },
  quantity: settled,
  faultInIssue: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库',
      !settled(line) && '的数据没有确定补发数',
      settled(line) > usable(line) && '的数据【补发数】不能大于【可用库存】',
      faultInTaken(line),
    ),
  faultInSave: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库，不能修改退货数',
      !settled(line) && '请输入退货数',
      settled(line) > usable(line) && '的数据【退货数】不能大于【可用库存】',
    ),
  saveEntry: (outOrderId, line) => ({
    ...saved(outOrderId, line, settled(line)),
    refId: line.id ?? '',
    backNumber: line.backNumber ?? '',
    addQuantity: line.addNumber,
    memo: line.memo ?? '',
  }),
} satisfies Partial<LineRules>

/**
 * The wish in `addNumber` and the settled quantity are separate numbers, and issued lines end as
 * confirmed.
 */
const requisition: LineRules = {
  ...materials,
  name: '领用',
  begins: 'empty',
  ledger: ledgerCodes.materialRequisition,
  issued: outLineStatuses.confirmed,
  quantityName: '出库数量',
  strips: { name: '出库条数', mode: 'outStockCollect' },
  wish: { field: 'addNumber', name: '领用数量', reason: '领用原因' },
  quantity: settled,
  // Both numbers must fit the stock: with 6 usable, a wish for 8 is refused even if only 5 are
  // settled.
  faultInIssue: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库',
      !isSome(line.addNumber) && '的数据没有领用数',
      !settled(line) && '的数据没有确定出库数',
      Number(line.addNumber) > usable(line) && '的数据【领用数】不能大于【可用库存】',
      settled(line) > usable(line) && '的数据【出库数】不能大于【可用库存】',
      faultInTaken(line),
    ),
  // The settled quantity is not checked, so a wish can be saved before any place is chosen.
  faultInSave: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库',
      faultInAmount(line.addNumber ?? '', '请输入领用数', line.unit),
      Number(line.addNumber) > usable(line) && '【领用数】不能大于【可用库存】',
    ),
  saveEntry: (outOrderId, line) => ({
    ...saved(outOrderId, line, settled(line)),
    addQuantity: line.addNumber,
    memo: line.memo ?? '',
    strip: line.selectedTripNum ?? 0,
  }),
}

/**
 * The keys also make up `LineType`, so an entry added here widens that type. The two
 * replenishments differ only in name and ledger code.
 */
export const materialOut = {
  [outTypes.putOut]: putOut,
  [outTypes.materialReturn]: materialReturn,
  [outTypes.paidReplenishment]: {
    ...replenishment,
    name: '工厂出钱补发',
    ledger: ledgerCodes.paidReplenishment,
  } as LineRules,
  [outTypes.shortReplenishment]: {
    ...replenishment,
    name: '工厂少数补发',
    ledger: ledgerCodes.shortageReplenishment,
  } as LineRules,
  [outTypes.materialRequisition]: requisition,
}
