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
} from '@/api/stockApi'
import type { ClearingStep, StockList } from './stockList'

const byQuantity = (type: 1 | 2): ClearingStep => ({
  lineOf: ({ goodsStockId, stripNumber, number }) => !stripNumber && number !== 0 && { goodsStockId, type },
  act: storeClearingByQuantity,
})
const byStrips: ClearingStep = {
  lineOf: ({ goodsStockId, stripNumber }) => !!stripNumber && { goodsStockId, type: 1 },
  act: storeClearingByStrip,
}

/** Garments are counted, and there are none. */
const countNone: ClearingStep = {
  lineOf: ({ goodsStockId }) => ({ goodsStockId, depotId: -1, depotDetailId: -1, afterQuantity: 0, source: 2 }),
  act: ({ jsonArray }) => productAddBatch({ check: jsonArray }),
}

const revocable = [0, 1, 12, 22, 26]

export const incomingMaterials: StockList = {
  family: 2,
  load: listMajorInTemporary,
  line: { name: 'code', placeholder: '请输入商品编号' },
  texts: [
    ['categoryNum', '入库款式编号'],
    ['orderId', '入库采购单号'],
  ],
  present: 'notIncludeZeroCheck',
  clearRight: 'goodsStockCheckStoreClearing',
  clearing: [byStrips, byQuantity(1)],
  ledger: { types: ['0', '2', '4', '6', '7', '12', '14', '16', '18', '20', '34', '36', '38', '39'], revocable },
}

export const incomingGarments: StockList = {
  family: 0,
  load: productInStock,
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
    types: ['0', '1', '4', '8', '10', '12', '14', '20', '22', '24', '26', '28', '30', '39', '42'],
    revocable,
  },
}

export const incomingPackaging: StockList = {
  family: 4,
  load: listMaterialInTemporary,
  total: listMaterialInTemporarySum,
  line: { name: 'code', placeholder: '请输入商品编码' },
  texts: [['orderId', '入库采购单号']],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckStoreClearingForMaterial',
  clearing: [byQuantity(2)],
  ledger: { types: ['0', '2', '4', '8', '9', '12', '14', '18', '19', '20', '39'] },
}
