/*
 * Describes the section for company assets and shared documents, with its tiles and the rights
 * beside them. It has no `opens`, which `pages.ts` reads as an empty record, so the section leads
 * to its tiles' own pages and nothing further. The rights are keyed by function code and checked
 * against the tiles.
 */
import type { RightsOf, Section } from './section'

export const office = {
  code: 'assetManagement',
  name: '资产文档',
  functions: {
    assetList: { name: '资产列表', page: 'pages/assetManagement/assetList', icon: 'diamond-o' },
    assetApplyList: { name: '资产领用', page: 'pages/assetManagement/assetApplyList', icon: 'sign' },
    assetApplyLorrowList: { name: '资产借用', page: 'pages/assetManagement/assetApplyLorrowList', icon: 'clock-o' },
    assetAllotList: { name: '资产调拨', page: 'pages/assetManagement/assetAllotList', icon: 'exchange' },
    assetSettleList: { name: '资产处置', page: 'pages/assetManagement/assetSettleList', icon: 'delete-o' },
    documentList: { name: '文件管理', page: 'pages/fileManage/directory', icon: 'description-o' },
    documentShareList: { name: '共享文件', page: 'pages/fileManage/shareList', icon: 'share-o' },
  },
} as const satisfies Section

/**
 * Every key has to be a function of `office`, but a function may be left out, as
 * `documentShareList` is. Receiving and borrowing offer much the same actions under different
 * codes: `allowSendBackAssetOfOthers` is for received assets, `allowSendBackAssetOfOthers4Borrow`
 * for borrowed ones. Adding to one list therefore doesn't extend the other.
 */
export const officeRights = {
  assetList: {
    assetAdd: '新增',
    assertSettle: '处置',
    assetSetArea: '设置区域位置',
    assetDelete: '删除',
    assetStockCopy: '复制',
    assetUpdate: '修改',
    assetStockAdd: '增加库存',
    assetProductDelete: '删除产品',
    assetProductUpdate: '修改产品',
  },
  assetApplyList: {
    allowSendBackAssetOfOthers: '退还他人的资产',
    queryAllReceived: '查看所有领用记录',
    queryAllSendback: '查看所有退还记录',
    assetApplyAdd: '新增领用、退还',
    assetApplyUpdate: '编辑',
    assetApplyDelete: '删除',
    assetApplyApproval: '审核',
    assetApplyCancelApproval: '取消审核',
  },
  assetApplyLorrowList: {
    allowSendBackAssetOfOthers4Borrow: '归还他人的资产',
    queryAllBorrowed: '查看所有借用记录',
    queryAllReturned: '查看所有归还记录',
    assetBorrowAdd: '新增借用、归还',
    assetBorrowUpdate: '编辑',
    assetBorrowDelete: '删除',
    assetApplyBorrowApproval: '审核',
    assetApplyBorrowCancelApproval: '取消审核',
  },
  assetAllotList: {
    assetAllotAdd: '新增调拨',
  },
  assetSettleList: {
    assetSettleAdd: '新增处置',
    assetSettleRevoke: '撤销处置',
  },
  documentList: {
    documentAdd: '创建、上传',
    documentUpdate: '重命名',
    documentDelete: '删除',
  },
} satisfies RightsOf<typeof office>
