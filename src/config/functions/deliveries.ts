import type { Section } from '.'

const pictures = 'mp/productionManagement/'
const pages = 'pages/order/receivingInspection/'

export const deliveries = {
  code: 'productionManagement',
  name: '收货质检',
  functions: [
    {
      code: 'productionNeedEntryList',
      name: '待入库工作台',
      page: `${pages}waitStore/index`,
      icon: 'logistics',
      picture: `${pictures}waitStore.jpg`,
    },
    {
      code: 'productionDeliveryList',
      name: '预约收货',
      page: `${pages}receiving/index`,
      icon: 'clock-o',
      picture: `${pictures}receiving.jpg`,
    },
    {
      code: 'deliveryQualityWorkbench',
      name: '质检工作台',
      page: `${pages}inspectionWorkbench/index`,
      icon: 'certificate',
      picture: `${pictures}inspectionWorkbench.jpg`,
    },
    {
      code: 'deliveryReceiveWorkbench',
      name: '收货工作台',
      page: `${pages}sureReceipt/index`,
      icon: 'completed-o',
      picture: `${pictures}sureReceipt.jpg`,
    },
    {
      code: 'deliveryTailWorkbench',
      name: '收尾工作台',
      page: `${pages}finishing/index`,
      icon: 'gem-o',
      picture: `${pictures}finishing.png`,
    },
    {
      code: 'deliveryRework',
      name: '返工退货',
      page: `${pages}rework/index`,
      icon: 'revoke',
      picture: `${pictures}rework.jpg`,
    },
    {
      code: 'deliveryInferiorList',
      name: '次品管理',
      page: `${pages}ungradedComponents/index`,
      icon: 'warning-o',
      picture: `${pictures}ungradedComponents.jpg`,
    },
    {
      code: 'endDataDataManage',
      name: '数据维护管理',
      page: `${pages}maintain/index`,
      icon: 'setting-o',
      picture: `${pictures}maintain.jpg`,
    },
    {
      code: 'qualityDataDataManage',
      name: '数据维护管理',
      page: `${pages}maintain/index`,
      icon: 'setting-o',
      picture: `${pictures}maintain.jpg`,
    },
  ],
} as const satisfies Section
