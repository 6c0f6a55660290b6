/*
 * Describes the warehouse section: signing for materials, labelling, receiving, shelving and
 * stock. Each entry carries its code, page, icon, picture and rights together. `resetFineMenu`
 * looks tiles up by `code` and shows one tile for each page, so two entries with the same page
 * would appear once.
 */
import type { Section } from '.'

/**
 * Both prefixes end with a slash and start without one, so `materiel.jpg` becomes
 * `mp/stockManagement/materiel.jpg`. The folder bears the section's code.
 */
const pictures = 'mp/stockManagement/'
/**
 * Page names don't follow the codes: `majorsEntry` lies at `pages/warehouse/materiel`.
 */
const pages = 'pages/warehouse/'

export const warehouse = {
  code: 'stockManagement',
  name: '仓库管理',
  functions: [
    {
      code: 'materielSignPrint',
      name: '物料签收打印',
      page: `${pages}materielSignPrint`,
      icon: 'sign',
      picture: `${pictures}materielSignPrint.jpg`,
      rights: {
        stockEntryBillDetailSignListOfShellFabric: '面料签收打印',
        stockEntryBillDetailSignListOfGarmentAccessory: '辅料签收打印',
      },
    },
    {
      code: 'materielNumberSignPrint',
      name: '物料实数贴标',
      page: `${pages}materielNumberSignPrint`,
      icon: 'label-o',
      picture: `${pictures}materielNumberSignPrint.jpg`,
      rights: { goodsDepotMoveStore: '打印实数贴标' },
    },
    {
      code: 'majorsEntry',
      name: '物料入库',
      page: `${pages}materiel`,
      icon: 'scan',
      picture: `${pictures}materiel.jpg`,
      rights: {
        majorsEntryBillDetailAdd: '确认入库',
        majorsStripRefStorageUpdate: '确认条数',
        majorsStripStorageDelete: '删除条数',
      },
    },
    {
      code: 'majorsOnShelf',
      name: '物料上架',
      page: `${pages}groundingTab`,
      icon: 'upgrade',
      picture: `${pictures}groundingTab.jpg`,
      rights: { goodsDepotPositionAdd: '确认上架', goodsStockDepotMajorInfo: '进货仓上架' },
    },
    {
      code: 'majorsStock',
      name: '物料库存',
      page: `${pages}matterStock/matter`,
      icon: 'column',
      picture: `${pictures}matter.jpg`,
      rights: {
        goodsStockDetailDelete: '撤销入库',
        goodsStockMajorMerge: '库存合并',
        goodsStockListDepots: '新增盘点',
      },
    },
  ],
} as const satisfies Section
