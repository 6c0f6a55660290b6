// Where work is done that passes from station to station. Its to-do leads there, and is over when the work is done.
import type { PermissionCode } from '@/config/functions'
import type { ToDo } from './toDo'

/**
 * Several rights below lead to this one page, so changing the path here moves them together.
 */
const runs = 'pages/categoryManagement/categoryProgressList'
const designs = 'pages/categoryManagement/categoryList'
const purchasedStyles = 'pages/categoryManagement/purchasedCategoryList'

/** By the right to do it. */
const workplaces = {
  assetAdd: 'pages/assetManagement/assetList',
  assetApplyApproval: 'pages/assetManagement/assetApplyList',
  assetApplyBorrowApproval: 'pages/assetManagement/assetApplyLorrowList',
  extraFeeProduceExamine: 'pages/orderSubPackage/extraFeeFollow/index',
  extraFeePersonnelExamine: 'pages/orderSubPackage/extraFeeFollow/index',
  productionOrderList: 'pages/order/index',
  outMajorsReceive: 'pages/order/index',
  outMaterialConfirmReceive: 'pages/order/index',
  productionFollowList: 'pages/workbench/produce/documentary',
  mobileCarTask: 'pages/saofei/index',
  tailTask: 'pages/workbench/tail/tail',
  qualityTailTask: 'pages/workbench/tail/check',
  qualityTask: 'pages/workbench/check/index',
  qcRework: 'pages/workbench/qcRework/index',
  agreeDelivery: 'pages/order/receivingInspection/receiving/index',
  deliveryReceiveWorkbench: 'pages/order/receivingInspection/sureReceipt/index',
  deliveryInferiorNeedConfirm: 'pages/order/receivingInspection/ungradedComponents/index',
  deliveryInferiorNeedEntry: 'pages/order/receivingInspection/ungradedComponents/index',
  deliveryInferiorListAll: 'pages/order/receivingInspection/ungradedComponents/index',
  factoryDelivery: 'pages/orderSubPackage/delivery/index',
  productionDeliveryDetail: 'pages/orderSubPackage/delivery/index',
  factoryInferiorList: 'pages/orderSubPackage/delivery/index',
  returnFactorySign: 'pages/orderSubPackage/delivery/index',
  preProductionCategoryDesignExamine: 'pages/orderSubPackage/prenatalVersion/index',
  preProductionCategoryFinalExamine: 'pages/orderSubPackage/prenatalVersion/index',
  financeBillGenerateRequestPayBill: 'pages/applyFor/applyForDepartmentAudit/index',
  financeBillConfirmPay: 'pages/finance/finance',
  resourceHandoverList: 'pages/finance/resourceHandoverList',
  invoiceReleaseList: 'pages/finance/invoiceReleaseList',
  majorsOut: 'pages/warehouse/majorsout',
  lostItemManagement: 'pages/warehouse/lostItemManagement',
  productionReceiptByOrder: 'pages/warehouse/productionComponents/orderModel',
  productCheckout: 'pages/warehouse/productCheckout',
  otherStockAddProduct: 'pages/warehouse/other/otherStockAddProduct',
  sampleClothesSelfListRec: 'pages/categoryManagement/personSampleTab',
  userBusinessAddOrUpdate: 'pages/systemManagement/systemUser',
  categoryCheck: designs,
  categoryFinalCheck: designs,
  purchasedCategoryCheckCategory: purchasedStyles,
  purchasedCategoryFinalCheck: purchasedStyles,
  categoryDraftEdit: 'pages/pattern/madeVersion/index',
  designerStartingList: runs,
  categoryProgressDesignSubmit: runs,
  categoryTypographerDistrubute: runs,
  categoryPatternDesignerList: runs,
  categoryPatternMakerDistrubute: runs,
  categoryPatternMakerList: runs,
  categoryProgressFirstReviewList: runs,
  categoryProgressLastReviewList: runs,
} satisfies Partial<Record<PermissionCode, string>>

/**
 * `satisfies` checks the keys against `PermissionCode` but keeps their exact names, so this type
 * covers just the rights that have a page here. `tickedOff` below and the task rights of the to-do
 * card are checked against it: a key that is removed or renamed here stops them from compiling
 * until they follow.
 */
export type WorkRight = keyof typeof workplaces

/** Nothing that is done there ends the to-do for certain: whoever has seen to it ticks that off. */
const tickedOff: (string | undefined)[] = [
  'otherStockAddProduct',
  'assetAdd',
  'productionOrderList',
  'productionFollowList',
  'mobileCarTask',
  'tailTask',
  'qualityTailTask',
  'qualityTask',
  'deliveryInferiorListAll',
  'lostItemManagement',
] satisfies WorkRight[]

/** A to-do names the right in `content2`, and behind it the page's tab, unless that is the first one: "returnFactorySign,2". */
export function workplaceOf({ content2 }: Pick<ToDo, 'content2'>) {
  // "returnFactorySign,2" gives the right "returnFactorySign" and the tab "2", which stays a text.
  // Without a comma the tab is undefined, and without `content2` the empty list leaves both
  // undefined.
  const [right, tab] = content2?.split(',') ?? []
  // The cast does not prove that the text is a right: `content2` also holds plain words, such as
  // those for follow-ups of an application. The declared type keeps the failed lookup visible to
  // the compiler, so the path has to be tested before use.
  const path: string | undefined = workplaces[right as WorkRight]
  // Undefined tells the caller that the to-do leads to no page here. The right is handed on beside
  // the path because rights can share a page: `deliveryInferiorNeedConfirm` and
  // `deliveryInferiorNeedEntry` open the same one. For "tailTask" `endsToDo` is false, for
  // "returnFactorySign" it is true.
  return path ? { path, given: { right, tab }, endsToDo: !tickedOff.includes(right) } : undefined
}
