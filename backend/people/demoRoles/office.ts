// Who orders, follows up and pays.
import type { PermissionCode } from '@/config/functions'
import {
  approvals,
  everybodys,
  expenses,
  problemWork,
  role,
  sampleControl,
  sampleDesign,
  staff,
  whole,
  without,
} from './granting'
import { floorWork } from './workshop'

/**
 * Leave to see everybody's claims, payments and wages. The purchaser's payment applications go
 * without it.
 */
const everybodysMoney: PermissionCode[] = ['reimbursementDisplay', 'payReimbursementDisplay', 'salaryDisplay']

/** Where partners are paid is the accountant's. */
const supplierAccounts: PermissionCode[] = [
  'updateSupplierCollection',
  'supplierAccountSave',
  'setDefault',
  'supplierAccountDelete',
]
/**
 * Saving an account has the same code for suppliers and factories, so it stands in both lists. The
 * accountant gets both, and role drops the double.
 */
const factoryAccounts: PermissionCode[] = [
  'updateFactoryCollection',
  'supplierAccountSave',
  'factorySetDefault',
  'factoryAccountDelete',
]

/** Three examine a fee: production, then the office and the accountant. */
const feeControl: PermissionCode[] = ['extraFeePersonnelExamine', 'extraFeeCancelPersonnelExamine']
/**
 * Production's side of extra fees. The accountant gets the fee list without these codes and the
 * merchandiser gets it without feeControl, so neither role can take both steps through that list.
 */
const feeWork: PermissionCode[] = [
  'productionExtraFeeUpdate',
  'extraFeeFollowDelete',
  'extraFeeProduceExamine',
  'extraFeeCancelProduceExamine',
]

/**
 * The first argument of without is what is taken away, the rest are the functions to open. It
 * works on its own call only: a code removed in one line comes back if another line brings it, so
 * check all lines before relying on a gap. Applications are opened without everybodys, which
 * leaves him his own.
 */
export const merchandiser = role('跟单员', 'merchandiser', '外发生产，跟进订单和交货', [
  ...without([...floorWork, 'productionEditFeiList'], 'productionOrderList'),
  ...whole('productionPuttingList', 'productionFollowList', 'productionDeliveryList', 'goodsLocation'),
  ...without([...sampleControl, ...sampleDesign], 'preProductionCategoryManage'),
  ...without(feeControl, 'extraFeeFollow'),
  ...without(factoryAccounts, 'processingFactory'),
  ...whole(
    'problemRegister',
    'materialProblem',
    'lostItemManagement',
    'mySample',
    'supplyMajorsApply',
    'sampleClothesApply',
    'resourceHandoverList',
  ),
  ...whole('orderNotice', 'purchaseReport', 'dataBoard', 'realTimeSignage'),
  ...staff,
  ...without(everybodys, 'assetBuyApply', 'banApply', 'categoryApply', 'cancelOrderApply'),
  ...approvals,
  ...expenses,
])

/**
 * Buys, but does not approve: both checks of purchased styles are taken out. Suppliers can be kept
 * up, but not the accounts to which they are paid.
 */
export const purchaser = role('采购员', 'purchaser', '采购物料、包材和成品', [
  ...whole('purchaserOrderList', 'updateJst', 'majorsManage', 'materialManage', 'materialProblem'),
  ...whole('purchasedCategoryMyselfDraftList', 'marketProcurement', 'purchaseReport', 'resourceHandoverList'),
  ...without(['purchasedCategoryCheckCategory', 'purchasedCategoryFinalCheck'], 'purchasedCategoryList'),
  ...without(supplierAccounts, 'supplier'),
  ...without(everybodysMoney, 'paymentApply'),
  ...problemWork,
  ...approvals,
  ...expenses,
  ...staff,
])

/**
 * A bare code such as supplier gives that one right, whereas whole would bring everything the
 * function offers. So partners are opened here with their accounts added, and further rights over
 * partners would have to be named. Paying and releasing claims are listed singly for the same
 * reason.
 */
export const accountant = role('财务', 'accountant', '单据、发票、付款和工价', [
  ...whole('financeBillList', 'financeBillInvoiceMng', 'invoiceReleaseList', 'resourceHandoverList'),
  ...whole('reimbursementApply', 'paymentApply', 'salaryApply', 'markAccountBook'),
  ...whole('categoryPriceManage', 'inventoryReport', 'purchaseReport'),
  ...whole('assetList', 'assetAllotList', 'assetSettleList'),
  ...without(feeWork, 'extraFeeFollow'),
  ...approvals,
  'financeBillGenerateRequestPayBill',
  'reimbursementPay',
  'reimbursementFree',
  'supplier',
  ...supplierAccounts,
  'processingFactory',
  ...factoryAccounts,
  ...whole('carAndTailStatistics'),
  'viewTailScores',
  ...problemWork,
  ...staff,
])
