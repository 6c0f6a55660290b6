// The lists of what has come in and waits to be put onto a position.
import {
  listMajorInTemporary,
  listMaterialInTemporary,
  listMaterialInTemporarySum,
  productAddBatch,
  productInStock,
  productInStockSum,
  storeClearingByQuantity,
  storeClearingByStrip,
} from '@/api/warehouse/stockApi'
import type { CodeOf } from '@/domain/options'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { checkCauses, checkedGoods } from '@/domain/warehouse/stockCheck'
import { revocable } from '../../parts/ledger/revoke'
import type { ClearingStep, StockList } from './stockList'

/**
 * Lines for the rows without a strip number. `linesOf` drops the `false` that other rows give, so
 * ticking a mixed set is fine. `type` goes along in each line, which lets materials and packaging
 * share the step.
 */
const byQuantity = (type: CodeOf<typeof checkedGoods>): ClearingStep => ({
  // The test is for exactly zero: a row of 5 gives a line and a row of 0 gives `false`, while a
  // negative quantity still gives a line and can be set to nothing.
  lineOf: ({ goodsStockId, stripNumber, number }) => !stripNumber && number !== 0 && { goodsStockId, type },
  act: storeClearingByQuantity,
})
/**
 * The counterpart of `byQuantity`. One asks for a strip number and the other for its absence, so
 * no row is cleared by both steps. Keep the two conditions opposite when changing either.
 */
const byStrips: ClearingStep = {
  // `!!` turns an empty or missing strip number into the `false` that `ClearingStep` allows. The
  // quantity is not looked at here, so a strip row of 0 is sent as well.
  lineOf: ({ goodsStockId, stripNumber }) => !!stripNumber && { goodsStockId, type: checkedGoods.materials },
  act: storeClearingByStrip,
}

/** Garments are counted, and there are none. */
const countNone: ClearingStep = {
  // No row is passed over, not even one whose quantity is already 0. The action takes its lines as
  // `check` instead of `jsonArray`, hence the wrapper, and the wrapper needs `url` put onto it
  // because `ClearingStep` asks for it.
  lineOf: ({ goodsStockId }) => ({
    goodsStockId,
    depotId: -1,
    depotDetailId: -1,
    afterQuantity: 0,
    source: checkCauses.cleared,
  }),
  act: Object.assign(({ jsonArray }: { jsonArray: string }) => productAddBatch({ check: jsonArray }), {
    url: productAddBatch.url,
  }),
}

/**
 * A new array, so the imported `revocable` stays as it is for its other users.
 */
const revocableHere = [...revocable, ledgerCodes.tailDefectReceipt]

/**
 * Materials lie here both as strips and as plain quantities, so two steps share the ticked rows.
 * There is no `total`, which `StockList` leaves optional.
 */
export const incomingMaterials: StockList = {
  family: goodsFamilies.materials,
  load: listMajorInTemporary,
  line: { name: 'code', placeholder: '请输入商品编号' },
  texts: [
    ['categoryNum', '入库款式编号'],
    ['orderId', '入库采购单号'],
  ],
  present: 'notIncludeZeroCheck',
  clearRight: 'goodsStockCheckStoreClearing',
  clearing: [byStrips, byQuantity(checkedGoods.materials)],
  ledger: {
    types: [
      ledgerCodes.purchaseReceipt,
      ledgerCodes.puttingOut,
      ledgerCodes.purchaseReturn,
      ledgerCodes.purchaseLock,
      ledgerCodes.puttingOutLock,
      ledgerCodes.otherReceipt,
      ledgerCodes.putAway,
      ledgerCodes.split,
      ledgerCodes.stockCheck,
      ledgerCodes.move,
      ledgerCodes.paidReplenishment,
      ledgerCodes.shortageReplenishment,
      ledgerCodes.materialRequisition,
      ledgerCodes.offShelf,
    ],
    revocable: revocableHere,
  },
}

export const incomingGarments: StockList = {
  family: goodsFamilies.garments,
  load: productInStock,
  // The sum comes wrapped in an object, while `total` promises a bare number.
  total: async (filter) => (await productInStockSum(filter)).number,
  line: { name: 'categoryNum', placeholder: '请输入款式编号' },
  texts: [
    ['categoryNum', '款式编号'],
    ['code', '商品编码'],
    ['orderId', '入库采购单号'],
  ],
  present: 'isZero',
  clearRight: 'goodsStockCheckStoreClearing',
  clearing: [countNone],
  ledger: {
    types: [
      ledgerCodes.purchaseReceipt,
      ledgerCodes.productionReceipt,
      ledgerCodes.purchaseReturn,
      ledgerCodes.exchange,
      ledgerCodes.sale,
      ledgerCodes.otherReceipt,
      ledgerCodes.putAway,
      ledgerCodes.move,
      ledgerCodes.sampleDefectReceipt,
      ledgerCodes.sampleDefectIssue,
      ledgerCodes.tailDefectReceipt,
      ledgerCodes.tailDefectIssue,
      ledgerCodes.reworkReturn,
      ledgerCodes.offShelf,
      ledgerCodes.preProductionReceipt,
    ],
    revocable: revocableHere,
  },
}

/**
 * Only the step by quantity is given, so a row with a strip number would yield no line at all. The
 * ledger names nothing as `revocable`.
 */
export const incomingPackaging: StockList = {
  family: goodsFamilies.packaging,
  load: listMaterialInTemporary,
  total: listMaterialInTemporarySum,
  line: { name: 'code', placeholder: '请输入商品编码' },
  texts: [['orderId', '入库采购单号']],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckStoreClearingForMaterial',
  clearing: [byQuantity(checkedGoods.packaging)],
  ledger: {
    types: [
      ledgerCodes.purchaseReceipt,
      ledgerCodes.puttingOut,
      ledgerCodes.purchaseReturn,
      ledgerCodes.exchange,
      ledgerCodes.packagingRequisition,
      ledgerCodes.otherReceipt,
      ledgerCodes.putAway,
      ledgerCodes.stockCheck,
      ledgerCodes.inspectedPutAway,
      ledgerCodes.move,
      ledgerCodes.offShelf,
    ],
  },
}
