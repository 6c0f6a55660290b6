/*
 * Describes the section for statistics and live boards: four tiles, the detail pages behind them
 * and the rights that choose what is seen. For stock and purchasing, the rights double as keys of
 * `opens`, so each statistic is granted by itself. The data board works differently, as its detail
 * page opens with the function's own code. A new statistic with its own page therefore needs an
 * entry in both objects, under the same code.
 */
import type { RightsOf, Section } from './section'

/**
 * Keys and page names often differ: `goodsStockDetailMaterialEntryList` leads to
 * `packageStoreStatistic`, so a path can't be derived from its code. Where a key is no function,
 * `wayTo` falls back to the section's name: for `majorStoreStatistic` it finds no tile of that
 * code and answers 报表看板. `stockProductEntryList` also opens a page outside the report folder, the
 * patrol check.
 */
export const reports = {
  code: 'reportManagement',
  name: '报表看板',
  functions: {
    inventoryReport: { name: '库存统计', page: 'pages/reportManagement/inventory/index', icon: 'bar-chart-o' },
    purchaseReport: {
      name: '采购差异统计',
      page: 'pages/reportManagement/purchaseReport/index',
      icon: 'chart-trending-o',
    },
    dataBoard: { name: '数据看板', page: 'pages/reportManagement/dataBoard/index', icon: 'desktop-o' },
    realTimeSignage: { name: '实时看板', page: 'pages/reportManagement/realTimeSignage/index', icon: 'tv-o' },
  },
  opens: {
    goodsStockMajorStoreStatistic: ['pages/reportManagement/inventory/components/majorStoreStatistic'],
    goodsStockDetailMajorOutStatisticList: ['pages/reportManagement/inventory/components/majorOutStatisticList'],
    stockProductEntryList: [
      'pages/reportManagement/inventory/components/stockProductEntryList',
      'pages/workbench/patrolCheck/index',
    ],
    productStockOutStat: ['pages/reportManagement/inventory/components/productOutStatisticList'],
    goodsStockDetailMaterialEntryList: ['pages/reportManagement/inventory/components/packageStoreStatistic'],
    goodsStockDetailMaterialOutStatisticList: ['pages/reportManagement/inventory/components/packageOutStatisticList'],
    statisticsCutDiffList: ['pages/reportManagement/purchaseReport/components/statisticsCutDiffList'],
    purchaseReportList: [
      'pages/reportManagement/purchaseReport/components/purchaseReportList',
      'pages/reportManagement/purchaseReport/components/quantityDetail',
    ],
    purchaseOrderMajorsEntryDiffStatisList: ['pages/reportManagement/purchaseReport/components/entryDiffStatisList'],
    purchaseOrderMajorsMajorEntryDiffList: ['pages/reportManagement/purchaseReport/components/majorEntryDiffList'],
    purchaseOrderMajorsFabricMeterDiffList: ['pages/reportManagement/purchaseReport/components/metersDiffList'],
    dataBoard: ['pages/reportManagement/dataBoard/detail'],
    spotCheckList: ['pages/reportManagement/realTimeSignage/components/spotCheckList'],
  },
} as const satisfies Section

/**
 * Every right of the first two functions opens a page through `opens`. Of the live board's rights
 * only `spotCheckList` does, and of the data board's none. Renaming a right here without its key
 * in `opens` still compiles, but leaves the page tied to the old code.
 */
export const reportsRights = {
  inventoryReport: {
    goodsStockMajorStoreStatistic: '物料入库统计',
    goodsStockDetailMajorOutStatisticList: '物料出库统计',
    stockProductEntryList: '成品入库统计',
    productStockOutStat: '成品出库统计',
    goodsStockDetailMaterialEntryList: '包材入库统计',
    goodsStockDetailMaterialOutStatisticList: '包材出库统计',
  },
  purchaseReport: {
    statisticsCutDiffList: '采购下单裁床差异统计',
    purchaseReportList: '采购合格入库差异统计',
    purchaseOrderMajorsEntryDiffStatisList: '物料采购入库差异统计',
    purchaseOrderMajorsMajorEntryDiffList: '物料采购裁床差异统计',
    purchaseOrderMajorsFabricMeterDiffList: '面料米数差异统计',
  },
  dataBoard: {
    workingData: '工作数据',
    categoryOsList: '缺货数据',
    boardReturnRate: '退货率',
    problemClassImgList: '问题登记',
    productionSpotCheckImgList: '抽查问题',
  },
  realTimeSignage: {
    spotCheckReasonManage: '',
    spotCheckList: '抽查统计',
    spotCheckSubmitMass: '提交过大货',
    spotCheckCancelSubmitMass: '取消提交过大货',
    productionSpotCheckUpdate: '编辑抽查',
    sendCheckMassMsg: '发送提醒',
    productionSpotCheckDelete: '删除抽查',
  },
} satisfies RightsOf<typeof reports>
