import { optionRows, optionTable } from '../options'
import { goodsKinds, ledgerCodes } from './stock'

/** What moved a stock. */
export const inOutStorageTypeFun = optionRows([
  { value: ledgerCodes.purchaseReceipt, label: '采购入库' },
  { value: ledgerCodes.productionReceipt, label: '生产入库' },
  { value: ledgerCodes.puttingOut, label: '外发出库' },
  { value: ledgerCodes.purchaseReturn, label: '退货出库' },
  { value: ledgerCodes.purchaseLock, label: '采购仓库调用' },
  { value: ledgerCodes.puttingOutLock, label: '外发物料仓库调用' },
  { value: ledgerCodes.exchange, label: '换货' },
  { value: ledgerCodes.packagingRequisition, label: '领用出库' },
  { value: ledgerCodes.sale, label: '线下销售' },
  { value: ledgerCodes.otherReceipt, label: '其它入库' },
  { value: ledgerCodes.tailDefectPutAway, label: '尾部次品上架' },
  { value: ledgerCodes.putAway, label: '上架' },
  { value: ledgerCodes.split, label: '面料拆分' },
  { value: ledgerCodes.stockCheck, label: '盘点' },
  { value: ledgerCodes.inspectedPutAway, label: '质检成品上架' },
  { value: ledgerCodes.move, label: '移仓' },
  { value: ledgerCodes.sampleDefectReceipt, label: '样衣次品入库' },
  { value: ledgerCodes.sampleDefectIssue, label: '样衣次品出库' },
  { value: ledgerCodes.tailDefectReceipt, label: '尾部次品入库' },
  { value: ledgerCodes.tailDefectIssue, label: '尾部次品出库' },
  { value: ledgerCodes.reworkReturn, label: '返工退货' },
  { value: ledgerCodes.unlock, label: '取消锁单' },
  { value: ledgerCodes.paidReplenishment, label: '工厂出钱补发' },
  { value: ledgerCodes.shortageReplenishment, label: '工厂少数补发' },
  { value: ledgerCodes.materialRequisition, label: '领用出库' },
  { value: ledgerCodes.offShelf, label: '下架' },
  { value: ledgerCodes.sampleDefectPutAway, label: '样衣次品上架' },
  { value: ledgerCodes.preProductionReceipt, label: '产前版入库' },
  { value: ledgerCodes.miscellaneousReceipt, label: '其他入库' },
])

/** Where garments wait, by what they are. */
export const incomingDepot = optionTable([
  { value: goodsKinds.sound, label: '(成品)进货仓' },
  { value: goodsKinds.sampleDefects, label: '(样衣次品)进货仓' },
  { value: goodsKinds.tailDefects, label: '(尾部次品)进货仓' },
])
