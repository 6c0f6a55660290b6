// The out orders of packaging.
import { faultInNumber, isTyped } from '../../numberRules'
import { amountRule, countRule, goodsFamilies } from '../goods'
import { ledgerCodes } from '../ledger'
import { chosen, faultInPieces, firstOf, isOut, isClosed, type LineRules, type OutLineRow } from './issuing'
import { lineGoods, outLineStatuses } from './outLine'
import { outTypes, type OutOrder } from './outOrder'
import { placesOf, sentPlace, total } from './outPlaces'

const issued = (outOrderId: OutOrder['id'], line: OutLineRow) => ({
  id: line.id,
  outOrderId,
  numberStr: placesOf(line).map(sentPlace),
})

/**
 * Gives false once a place is chosen, so it can stand beside the other checks in faultInIssue.
 */
const faultInTaken = (line: OutLineRow) => !placesOf(line).length && '的数据外发数量不正确!'

/**
 * Spread first in each of the four rules below, so whatever a rule names itself wins: putOut
 * replaces `quantityName`, requisition replaces `issued` and `issueEntry`. With `satisfies` the
 * spread properties stay known as present; a Partial annotation would make them optional.
 */
const packaging = {
  goods: goodsFamilies.packaging,
  issued: outLineStatuses.issued,
  quantityName: '出库数',
  issueEntry: issued,
} satisfies Partial<LineRules>

const putOut: LineRules = {
  ...packaging,
  name: '包材外发',
  begins: 'putOut',
  ledger: ledgerCodes.puttingOut,
  factory: 'productionFactoryName',
  states: ['待确认', '已确认'],
  quantityName: '外发数量',
  quantity: chosen,
  usable: ({ storingNum }) => Number(storingNum) || 0,
  faultInPlaces: (line, places) =>
    firstOf(faultInPieces(places, line), total(places) > Number(line.outSourceNumber) && '所选数量不能大于外发数量'),
  // Stock that is missing counts as 0, so a line for 12 pieces without `storingNum` is refused as
  // more than there is.
  faultInIssue: (line) =>
    firstOf(
      line.status !== outLineStatuses.open && '的数据已确认出库',
      Number(line.outSourceNumber) > (Number(line.storingNum) || 0) && '的数据外发数量不能大于实际库存数',
      faultInTaken(line),
    ),
  // Without places `numberStr` goes as an empty string, where the other three types send the empty
  // list.
  saveEntry: (_outOrderId, line) => ({
    id: line.id ?? '',
    outSourceNumber: line.outSourceNumber,
    numberStr: placesOf(line).length ? placesOf(line) : '',
  }),
}

/**
 * Missing, empty or unreadable input becomes 0, which faultInIssue reports as a return quantity
 * not yet settled.
 */
const returned = ({ returnNumber }: OutLineRow) => Number(returnNumber) || 0

const packagingReturn: LineRules = {
  ...packaging,
  name: '采购退货',
  begins: 'purchased',
  ledger: ledgerCodes.purchaseReturn,
  goesBack: true,
  states: ['未出库', '已出库'],
  quantity: returned,
  usable: ({ useableNumber }) => Number(useableNumber) || 0,
  faultInPlaces: (line, places) =>
    firstOf(faultInPieces(places, line), total(places) > Number(line.purchaseNumber) && '所选数量不能大于采购数量'),
  // With 3 usable, a return of 5 is refused; an empty return number fails the check before that.
  faultInIssue: (line) =>
    firstOf(
      isClosed(line) && '的数据已出库',
      !returned(line) && '的数据没有确定退货数',
      returned(line) > (Number(line.useableNumber) || 0) && '的数据【退货数】不能大于【可用库存】',
      faultInTaken(line),
    ),
  // The line's own id goes out twice, as `refId` and `id`; the goods are told by `goodsId`.
  saveEntry: (outOrderId, line) => ({
    type: lineGoods.packaging,
    quantity: returned(line),
    refId: line.id ?? '',
    goodsId: line.materialId,
    outOrderId,
    id: line.id ?? '',
    numberStr: placesOf(line),
  }),
}

// The keeper writes the lines himself.

const written = (line: OutLineRow) => chosen(line) || Number(line.quantity) || 0

/** Places may be chosen later. */
const faultInWritten = (line: OutLineRow, wanted?: number) =>
  firstOf(
    Number(wanted) < 0 && '数量不能小于0',
    isTyped(wanted) && faultInNumber(countRule(line.unit), wanted),
    placesOf(line).length > 0 && faultInNumber(amountRule(line.unit), written(line)),
  )

const requisition: LineRules = {
  ...packaging,
  name: '领用',
  begins: 'empty',
  ledger: ledgerCodes.packagingRequisition,
  issued: outLineStatuses.confirmed,
  needsAudit: true,
  states: ['未确认', '已出库'],
  wish: { field: 'addQuantity', name: '领用数量', reason: '领用原因' },
  quantity: written,
  // The two numbers are wrapped as if they were places because total adds up `quantity` fields: 40
  // and 5 make 45.
  usable: ({ number, shelvesNumber }) => total([{ quantity: number }, { quantity: shelvesNumber }]),
  // Each place is held to its own `canNum`, so 6 from a place with 5 is refused even if another
  // has plenty left.
  faultInPlaces: (line, places) =>
    firstOf(
      faultInPieces(places, line),
      places.some(({ quantity, canNum }) => Number(quantity) > canNum) && '数量不能大于可用数量',
    ),
  faultInIssue: (line) => firstOf(line.status !== outLineStatuses.open && '的数据已确认出库', faultInTaken(line)),
  // A line can be saved before places are chosen: its quantity is checked only once there are
  // some, while a wish of -1 is refused at once. Issuing does demand places.
  faultInSave: (line) => faultInWritten(line, line.addQuantity),
  issueEntry: (outOrderId, line) => ({
    ...issued(outOrderId, line),
    quantity: written(line),
    refId: line.refId,
  }),
  // The wish travels as `addQuantity` beside the quantity really taken, so choosing places doesn't
  // overwrite what was asked for.
  saveEntry: (outOrderId, line) => ({
    id: line.id ?? '',
    outOrderId,
    quantity: written(line),
    refId: line.refId,
    numberStr: placesOf(line),
    addQuantity: line.addQuantity,
    memo: line.memo ?? '',
  }),
}

const advance: LineRules = {
  ...packaging,
  name: '工厂预给',
  begins: 'empty',
  ledger: ledgerCodes.puttingOut,
  factory: 'factoryName',
  states: ['未确认', '已出库'],
  wish: { field: 'outSourceNumber', name: '预给数量' },
  quantity: written,
  usable: ({ storingNum, shelvesNumber }) => total([{ quantity: storingNum }, { quantity: shelvesNumber }]),
  faultInPlaces: (line, places) => firstOf(!places.length && '请选择数据', faultInPieces(places, line)),
  faultInIssue: (line) => firstOf(!placesOf(line).length && '请选择出库数', isOut(line) && '已出库的数据不能进行修改'),
  faultInSave: (line) => faultInWritten(line, line.outSourceNumber),
  // Here each place carries its quantity too; it follows the spread so that it wins over whatever
  // sentPlace gives.
  issueEntry: (outOrderId, line) => ({
    id: line.id,
    outOrderId,
    quantity: written(line),
    materialId: line.materialId,
    numberStr: placesOf(line).map((place) => ({ ...sentPlace(place), quantity: place.quantity })),
  }),
  // The fields named in the parameter are missing from the remaining `line`, so written and
  // placesOf can't read them. Both `refId` and `materialId` are filled from `materialId`; a
  // `refId` on the line is not sent.
  saveEntry: (outOrderId, { id = '', materialId, status, outSourceNumber, ...line }) => ({
    id,
    outOrderId,
    quantity: written(line),
    refId: materialId,
    materialId,
    numberStr: placesOf(line),
    status,
    outSourceNumber,
  }),
}

/**
 * putOut and advance share one ledger code, so the order type, not the ledger, tells their rules
 * apart.
 */
export const packagingOut = {
  [outTypes.packagingPutOut]: putOut,
  [outTypes.packagingReturn]: packagingReturn,
  [outTypes.packagingRequisition]: requisition,
  [outTypes.advance]: advance,
}
