/*
 * Declares the purchasing and finance section: first the functions with their pages, then the
 * rights within them, joined by the function's code. The pages come from two folders, `finance`
 * and `purchase`.
 */
import type { RightsOf, Section } from './section'

export const finance = {
  code: 'financeManagement',
  name: '采购财务',
  functions: {
    financeBillList: { name: '财务单据', page: 'pages/finance/finance', icon: 'bill-o' },
    financeBillInvoiceMng: { name: '发票管理', page: 'pages/finance/financeBillInvoiceMng', icon: 'coupon-o' },
    invoiceReleaseList: { name: '开票登记', page: 'pages/finance/invoiceReleaseList', icon: 'edit' },
    resourceHandoverList: { name: '资料交接', page: 'pages/finance/resourceHandoverList', icon: 'exchange' },
    updateJst: { name: '采购单状态', page: 'pages/purchase/updateJst', icon: 'replay' },
    purchaserOrderList: { name: '采购明细', page: 'pages/purchase/purchaser/purchaser', icon: 'cart-o' },
  },
} as const satisfies Section

/**
 * Only functions with rights of their own have an entry; `updateJst`, for one, has none. Doing and
 * undoing are mostly separate codes, as with 确认支付 and 取消支付, but `financeBillCheck` covers both
 * directions.
 */
export const financeRights = {
  financeBillList: {
    financeBillCheck: '审核生效、取消生效',
    financeBillConfirmPay: '确认支付',
    financeBillCancelPay: '取消支付',
    financeDelete: '作废',
  },
  financeBillInvoiceMng: {
    invoiceVerification: '验真',
    invoiceDelete: '删除',
  },
  purchaserOrderList: {
    purchaseOrderSemiProductDetailList: '自主生产',
    purchaseOrderMajorDetailList: '备用物料',
    purchaserOrderListAll: '查看全部采购单',
    purchaseOrderMajorCheckPurchaser: '物料检验',
    purchaseOrderMajorMassProductionCheckPhone: '大货布已剪',
    purchaseOrderMajorMassProductionCancelCheckPhone: '取消大货布已剪',
  },
} satisfies RightsOf<typeof finance>
