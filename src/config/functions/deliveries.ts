/*
 * Declares the section for receiving and inspecting goods. Each entry is built by `workbench`,
 * which derives both the page and the picture from one folder name, so renaming a folder moves
 * both.
 */
import type { Section } from '.'

/** A workbench by its folder, which its picture is named after. */
const workbench = <const Code extends string>(
  code: Code,
  name: string,
  folder: string,
  icon: string,
  type = 'jpg',
) => ({
  code,
  name,
  page: `pages/order/receivingInspection/${folder}/index`,
  icon,
  picture: `mp/productionManagement/${folder}.${type}`,
})

/**
 * 'finishing' with 'png' gives the page 'pages/order/receivingInspection/finishing/index' and the
 * picture 'mp/productionManagement/finishing.png'. The two entries for `maintain` are separate
 * codes that lead to the same page.
 */
export const deliveries = {
  code: 'productionManagement',
  name: '收货质检',
  functions: [
    workbench('productionNeedEntryList', '待入库工作台', 'waitStore', 'logistics'),
    workbench('productionDeliveryList', '预约收货', 'receiving', 'clock-o'),
    workbench('deliveryQualityWorkbench', '质检工作台', 'inspectionWorkbench', 'certificate'),
    workbench('deliveryReceiveWorkbench', '收货工作台', 'sureReceipt', 'completed-o'),
    workbench('deliveryTailWorkbench', '收尾工作台', 'finishing', 'gem-o', 'png'),
    workbench('deliveryRework', '返工退货', 'rework', 'revoke'),
    workbench('deliveryInferiorList', '次品管理', 'ungradedComponents', 'warning-o'),
    workbench('endDataDataManage', '数据维护管理', 'maintain', 'setting-o'),
    workbench('qualityDataDataManage', '数据维护管理', 'maintain', 'setting-o'),
  ],
} as const satisfies Section
