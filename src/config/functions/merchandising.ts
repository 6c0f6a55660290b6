/*
 * Describes the section for following up production orders, pre-production versions and extra
 * factory fees. The first object sets the function codes, their tiles and the further pages they
 * lead to. The second hangs grantable rights on those codes and is type-checked against the first,
 * so a function renamed in one must be renamed in the other. `pages.ts` turns the tiles and
 * `opens` of a section into pairs of code and page, while `rights.ts` merges the second object
 * with those of other sections.
 */
import type { RightsOf, Section } from './section'

/**
 * `satisfies` checks the shape but keeps the literal keys, which `RightsOf` needs; an annotation
 * with `Section` would widen them to plain strings. A key of `opens` may be a function or a
 * button's right: `productionFollowList` is a tile, `sampleClothesListByCategory` a right. The
 * compiler checks neither spelling.
 */
export const merchandising = {
  code: 'merchandiserManagement',
  name: '跟单管理',
  functions: {
    productionFollowList: { name: '生产跟单', page: 'pages/workbench/produce/documentary', icon: 'underway-o' },
    preProductionCategoryManage: {
      name: '产前版管理',
      page: 'pages/orderSubPackage/prenatalVersion/index',
      icon: 'bookmark-o',
    },
    extraFeeFollow: { name: '加工厂其他费用', page: 'pages/orderSubPackage/extraFeeFollow/index', icon: 'cash-o' },
  },
  opens: {
    productionFollowList: ['pages/workbench/produce/documentaryinfo'],
    sampleClothesListByCategory: ['pages/categoryManagement/sample/viewSample'],
  },
} as const satisfies Section

/**
 * Granting and undoing are separate codes for pre-production versions, while
 * `productionOrderExamine` covers both directions at once.
 */
export const merchandisingRights = {
  productionFollowList: {
    purchaseOrderPersonlOrderList: '未完成',
    purchaseOrderCompletedPersonlOrderList: '已完成',
    MerchandiserPurchaseinUpdate: '同步聚水潭',
    sampleClothesListByCategory: '查看样衣',
    cancelOrder: '撤单',
    outBatchCompleteOutBatchOrder: '完成、取消完成',
    followUpdateSelfMerchandiser: '替换跟单员',
    followUpdateCutNum: '修改裁货数',
    productionOrderExamine: '审核、取消审核',
    productionUpdateWages: '修改工价',
    productionUpdateWagesCraft: '修改工艺工价',
    preProductionCategoryAdd: '',
    productionOrderRepealProductionSteps: '撤销工艺',
    productionStepSavePrice: '修改工艺价格',
    processFinanceBill: '新增其他费用',
  },
  preProductionCategoryManage: {
    preProductionCategoryDivertToSampleCloth: '转样衣',
    preProductionCategoryDivertToEntry: '入库',
    preTransferInferior: '转次品',
    preProductionCategorySetLost: '已丢失',
    preProductionCategoryCancelLost: '取消丢失',
    preProductionCategoryDelete: '删除',
    preProductionCategoryQcExamine: '品控审核',
    preProductionCategoryCancelQcExamine: '取消品控审核',
    preProductionCategoryDesignExamine: '设计审核',
    preProductionCategoryCancelDesignExamine: '取消设计审核',
    preProductionCategoryFinalExamine: '终审确认',
    preProductionCategoryCancelFinalExamine: '取消终审',
    majorPreparationReminder: '备料提醒',
    preProductionCategoryUpdateQcInfo: '编辑品控批版信息',
    preProductionCategoryUpdateDesignInfo: '编辑设计批版信息',
    preProductionCategoryUpdateFinalInfo: '编辑确认版时间',
  },
  extraFeeFollow: {
    extraFeeListAll: '全部',
    extraFeePrduceNotExamine: '生产未审核',
    extraFeePersonnelNotExamine: '人事未审核',
    extraFeeFinanceNotExamine: '财务未审核',
    productionExtraFeeUpdate: '编辑',
    extraFeeFollowDelete: '删除',
    extraFeeProduceExamine: '生产审核',
    extraFeeCancelProduceExamine: '取消生产审核',
    extraFeePersonnelExamine: '人事审核、财务审核',
    extraFeeCancelPersonnelExamine: '取消人事审核、财务审核',
  },
} satisfies RightsOf<typeof merchandising>
