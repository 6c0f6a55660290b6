/*
 * Describes the section for handing production out to factories and taking the goods back, with
 * its tiles, the pages behind them and the rights. Some pages open with a tile's code, others only
 * with a button's right. Booking a delivery, for example, needs `deliveryAdd`, not just
 * `factoryDelivery`.
 */
import type { RightsOf, Section } from './section'

/**
 * `viewSample` is also opened by `sampleClothesListByCategory` in the merchandising section, so
 * either code lets a user in; dropping it here would shut out those who hold only
 * `productionPuttingList`.
 */
export const puttingOut = {
  code: 'outgoingManagement',
  name: '外发管理',
  functions: {
    productionPuttingList: { name: '生产外发', page: 'pages/orderSubPackage/productionPutting/index', icon: 'guide-o' },
    factoryDelivery: { name: '工厂交货', page: 'pages/orderSubPackage/delivery/index', icon: 'logistics' },
    packDelivery: { name: '打包交货', page: 'pages/orderSubPackage/delivery/packDelivery', icon: 'gift-o' },
  },
  opens: {
    productionPuttingList: [
      'pages/orderSubPackage/productionPutting/outgoing/index',
      'pages/categoryManagement/sample/viewSample',
    ],
    deliveryAdd: ['pages/orderSubPackage/delivery/booked'],
    productionDeliveryDetail: ['pages/orderSubPackage/delivery/detail'],
    packDelivery: ['pages/order/components/selectProduction/index'],
  },
} as const satisfies Section

/**
 * `preProductionCategoryAdd` is the code that also stands under `productionFollowList` in the
 * merchandising rights.
 */
export const puttingOutRights = {
  productionPuttingList: {
    notOutgoing: '未外发',
    outGoing: '外发中',
    outGoingFinish: '外发完成',
    outGoingCancel: '外发作废',
    seeNotOpenPurchase: '查看未开放的订单',
    lockOrderUnlock: '处理锁单',
    outOrderLookPrice: '查看外发工价',
    preProductionCategoryAdd: '添加产前版',
  },
  factoryDelivery: {
    factoryReworkList: '返工退货',
    factoryInferiorList: '次品确认',
    factoryDeliveryList: '交货记录',
    productionDeliveryFinish: '完成交货、取消完成',
    productionDeliveryDetail: '交货明细',
    deliveryAdd: '预约交货',
    deliveryFactoryReturn: '退回交货',
    returnFactorySign: '签收返工退货',
    reworkBatchReturnAdd: '新增返工单',
  },
} satisfies RightsOf<typeof puttingOut>
