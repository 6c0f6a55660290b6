/*
 * Describes the section for suppliers and processing factories: two tiles, the factory pages
 * behind them and the rights of both. Each key of `opens` is a right of `processingFactory`, not a
 * function. Holding the tile's code alone therefore doesn't open the statistics, capacity or
 * material pages; `codesTo` asks for the matching right.
 */
import type { RightsOf, Section } from './section'

export const partners = {
  code: 'partnerManagement',
  name: '合作伙伴',
  functions: {
    supplier: { name: '供应商管理', page: 'pages/systemManagement/supplier', icon: 'shop-o' },
    processingFactory: { name: '加工厂管理', page: 'pages/systemManagement/processingFactory', icon: 'hotel-o' },
  },
  opens: {
    factoryStatisticsList: [
      'pages/systemManagement/factoryComponents/censusComponents/detail',
      'pages/systemManagement/factoryComponents/censusComponents/classOapacity',
      'pages/systemManagement/factoryComponents/outGoingList',
    ],
    processingFactoryList: ['pages/systemManagement/factoryComponents/censusComponents/setCapacity'],
    factoryMaterialList: ['pages/systemManagement/matter2info', 'pages/systemManagement/matter2info2'],
  },
} as const satisfies Section

/**
 * `supplierAccountSave` stands under both functions, so it is one code with two uses, whereas
 * choosing the default account has a code for each: `setDefault` and `factorySetDefault`. Enabling
 * and disabling share a code for suppliers but are two codes for factories.
 */
export const partnersRights = {
  supplier: {
    supplierAdd: '新增',
    supplierUpdate: '编辑',
    supplierDelete: '删除',
    supplierSetEnable: '启用、禁用',
    updateSupplierCollection: '修改收款信息',
    supplierAccountSave: '新增账户',
    setDefault: '设为默认账户',
    supplierAccountDelete: '删除账户',
  },
  processingFactory: {
    supplierAccountSave: '',
    factorySetDefault: '设为默认账户',
    factoryAccountDelete: '删除账户',
    processingFactoryUpdate: '编辑',
    processingFactoryDelete: '删除',
    updateFactoryCollection: '修改收款信息',
    factoryOpenOutExamine: '外发免审核',
    processingFactoryAdd: '新增',
    processingFactorySetEnable: '启用',
    processingFactorySetUnable: '禁用',
    factoryEnableAuto: '开启自动分配',
    factoryDisableAuto: '关闭自动分配',
    factoryOpenOutBatchDataStatus: '开启外发数据控制',
    factoryCloseOutBatchDataStatus: '关闭外发数据控制',
    factoryStatisticsList: '分析统计',
    outMajorsStatisFactoryNeedReturn: '物料待还',
    outMaterialStatisFactoryNeedReturn: '包材待还',
    factoryMaterialList: '预给包材剩余',
    factoryGradeUpdate: '修改工厂等级',
    processingFactoryList: '设置产能',
  },
} satisfies RightsOf<typeof partners>
