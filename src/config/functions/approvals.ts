/*
 * Declares the section for requests and their approval as a list of functions, each with its code,
 * page, icon and the rights within it. Code and folder often differ, as with `banApply` in
 * `rework`, so neither can be worked out from the other.
 */
import type { Section } from '.'

/**
 * Put before each path: `${pages}lease/index` becomes 'pages/applyFor/lease/index'. `as const`
 * keeps the result as a literal type.
 */
const pages = 'pages/applyFor/'

/**
 * `cancelReimbursement` and `reimbursementRelaunch` stand under three functions: `banApply`,
 * `supplyMajorsApply` and `sampleClothesApply`. The code alone therefore doesn't tell which of
 * them is meant. The other kinds of request have codes of their own for 撤销 and 重新发起.
 */
export const approvals = {
  code: 'applyFor',
  name: '申请审批',
  functions: [
    {
      code: 'approvalCentre',
      name: '审批中心',
      page: `${pages}applyForDepartmentAudit/index`,
      icon: 'passed',
      rights: {
        reimbursementExamineList: '未审批',
        reimbursementReviewedList: '已审批',
        reimbursementCcList: '抄送给我',
        aboutMeList: '与我相关',
        financeBillGenerateRequestPayBill: '提交付款',
        reimbursementPay: '实际已支付',
        reimbursementFree: '无需支付',
      },
    },
    {
      code: 'assetBuyApply',
      name: '资产购买申请',
      page: `${pages}buyasset/buyasset`,
      icon: 'cart-o',
      rights: {
        createAssertBuyApply: '发起申请',
        cancelAssertBuyApply: '撤销',
        relaunchAssertBuyApply: '重新发起',
        assetDisplay: '查看所有人申请',
      },
    },
    {
      code: 'banApply',
      name: '下架出库申请',
      page: `${pages}rework/index`,
      icon: 'down',
      rights: { cancelReimbursement: '撤销', reimbursementRelaunch: '重新发起', banDisplay: '查看所有人申请' },
    },
    {
      code: 'supplyMajorsApply',
      name: '工厂补料申请',
      page: `${pages}replenish/replenish`,
      icon: 'after-sale',
      rights: { cancelReimbursement: '撤销', reimbursementRelaunch: '重新发起', supplyMajorsDisplay: '查看所有人申请' },
    },
    {
      code: 'categoryApply',
      name: '款式通用流程',
      page: `${pages}currency/currency`,
      icon: 'cluster-o',
      rights: {
        reimbursementCategoryAdd: '发起申请',
        cancelCategory: '撤销',
        relaunchCategory: '重新发起',
        categoryDisplay: '查看所有人申请',
      },
    },
    {
      code: 'cancelOrderApply',
      name: '临时取消订单',
      page: `${pages}temporaryCancellation/temporaryCancellation`,
      icon: 'close',
      rights: {
        templorycancelOrder: '撤销',
        relaunchTemploryCancelOrder: '重新发起',
        cancelOrderDisplay: '查看所有人申请',
      },
    },
    {
      code: 'sampleClothesApply',
      name: '借还样衣',
      page: `${pages}lease/index`,
      icon: 'bag-o',
      rights: {
        cancelReimbursement: '撤销',
        reimbursementRelaunch: '重新发起',
        sampleClothesDisplay: '查看所有人申请',
      },
    },
  ],
} as const satisfies Section
