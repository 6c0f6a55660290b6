// The companies' roles, and which functions a member holds through them.
import { findMenu } from '@/api/people/authApi'
import type { PermissionCode } from '@/config/functions'
import { warehouse } from '@/config/functions/warehouse'
import type { MenuEntry } from '@/domain/people/login'
import type { RoleFields } from '@/domain/people/role'
import { Records } from '../records'
import { answerAccounts } from '../server'
import type { Member } from './accounts'
import { codesOf, pcMenu, phoneMenu } from './functions'

export interface Role extends RoleFields {
  id: number
  tenantId: number
  /** The granted functions of the phone, by their codes. */
  codes: string[]
  /** Those of the PC client. */
  pcCodes: string[]
}

const functions = phoneMenu.flatMap(({ child }) => child)

/** Functions with all that they offer. */
const whole = (...codes: PermissionCode[]) =>
  codesOf(functions.filter(({ proUrl }) => codes.includes(proUrl as PermissionCode))) as PermissionCode[]

/** The same, but for what belongs to other trades. */
const without = (others: readonly PermissionCode[], ...codes: PermissionCode[]) =>
  whole(...codes).filter((code) => !others.includes(code))

const role = (name: string, value: string, description: string, codes: PermissionCode[]) => ({
  tenantId: 1,
  name,
  value,
  description,
  codes: [...new Set<string>(codes)],
  pcCodes: [] as string[],
})

const administrator = {
  ...role('管理员', 'admin', '可使用全部功能', []),
  codes: codesOf(phoneMenu),
  pcCodes: codesOf(pcMenu),
}

/** For all who review applications, or get copies of them. */
const approvals: PermissionCode[] = [
  'approvalCentre',
  'reimbursementExamineList',
  'reimbursementReviewedList',
  'reimbursementCcList',
  'aboutMeList',
]

/** For all who spend money for the company. */
const expenses: PermissionCode[] = [
  'reimbursementApply',
  'reimbursementRelaunch',
  'cancelReimbursement',
  'markAccountBook',
  'markAccountSave',
  'markAccountDelete',
  'generateReimbursementApply',
  'markAccountResubmit',
]

/** For all who get machines, terminals or scissors from the company, and bring them back. */
const ownAssets: PermissionCode[] = [
  'assetApplyList',
  'assetApplyAdd',
  'assetApplyUpdate',
  'assetApplyLorrowList',
  'assetBorrowAdd',
  'assetBorrowUpdate',
  'assetBorrowDelete',
]

/** For everybody on the staff: samples that he can be handed, his tasks, and what colleagues share with him or tell him. */
const staff: PermissionCode[] = [
  'documentShareList',
  'staffFeedback',
  'feedbackClassList',
  'myTask',
  'taskFinish',
  'taskCancelFinish',
  'mySample',
  'sampleClothesSelfListRec',
  'sampleClothesBatchRec',
  'sampleClothesRecordReturnToPerson',
  'sampleClothesRecordReturnToStorage',
]

/** Who may apply for something sees his own applications, not everybody's. */
const everybodys: PermissionCode[] = ['assetDisplay', 'banDisplay', 'categoryDisplay', 'cancelOrderDisplay']
const everybodysMoney: PermissionCode[] = ['reimbursementDisplay', 'payReimbursementDisplay', 'salaryDisplay']

/** For all who file problems, see to them and talk about them. */
const problemWork: PermissionCode[] = [
  ...whole('problemEntry'),
  'problemRegister',
  'problemFollow',
  'factoryDisplay',
  'showCreateUser',
]

/** For all who do piece-work: what they did themselves. */
const pieceWork: PermissionCode[] = ['personalStatistics', 'viewTailScores']

/** Who moves bundles and SKUs through the workshop and the tail, gives them out and puts counts right. */
const floorWork: PermissionCode[] = [
  'productionCarReceive',
  'carHandoverAdd',
  'productionCarFinish',
  'carCancelFinish',
  'carDistributeStep',
  'reworkBatchCarAdd',
  'updateCarReceive',
  'updateCarFinishStatus',
  'carClearRegister',
  'productionTailReceive',
  'productionTailFinish',
  'tailCancelFinish',
  'tailDistributeStep',
  'updateTailReceive',
  'updateTailFinishStatus',
  'tailClearRegister',
]

/** Where partners are paid is the accountant's. */
const supplierAccounts: PermissionCode[] = [
  'updateSupplierCollection',
  'supplierAccountSave',
  'setDefault',
  'supplierAccountDelete',
]
const factoryAccounts: PermissionCode[] = [
  'updateFactoryCollection',
  'supplierAccountSave',
  'factorySetDefault',
  'factoryAccountDelete',
]

/** A sample is made by designer, pattern maker and sewer, and reviewed by somebody else. */
const patternWork: PermissionCode[] = [
  'categoryTypographerDistrubute',
  'categoryPatternDesignerList',
  'categoryPatternMakerDistrubute',
  'categoryProgressProgressSign',
  'categoryProgressTypographerDistrubute',
  'categoryPatternTaskDistrubute',
  'categoryProgressPatternSubmit',
]
const sampleSewing: PermissionCode[] = ['categoryPatternMakerList', 'categoryProgressCarSubmit']
const sampleReviews: PermissionCode[] = [
  'categoryProgressFirstReviewList',
  'categoryProgressLastReviewList',
  'categoryProgressPreExameSubmit',
  'categoryProgressExamine',
]

/** Three examine a sample: quality control, design, and the merchandiser last. */
const sampleControl: PermissionCode[] = [
  'preProductionCategoryQcExamine',
  'preProductionCategoryCancelQcExamine',
  'preProductionCategoryUpdateQcInfo',
]
const sampleDesign: PermissionCode[] = [
  'preProductionCategoryDesignExamine',
  'preProductionCategoryCancelDesignExamine',
  'preProductionCategoryUpdateDesignInfo',
]

/** The same with fees: production examines them, then the office and the accountant. */
const feeControl: PermissionCode[] = ['extraFeePersonnelExamine', 'extraFeeCancelPersonnelExamine']
const feeWork: PermissionCode[] = [
  'productionExtraFeeUpdate',
  'extraFeeFollowDelete',
  'extraFeeProduceExamine',
  'extraFeeCancelProduceExamine',
]

/** What the warehouse does with defects once it is known whose they are. */
const defectStock: PermissionCode[] = ['productionInferiorEntry', 'stockDetailInferiorOnShelf']

/** Goods that came back to the factory, and who does them again. */
const returnedRework: PermissionCode[] = [
  'productionMaintain',
  'factoryRework',
  'reworkBatchReturnList',
  'reworkDistributeStep',
  'returnReworkBatchFinish',
  'reworkBatchCancelFinish',
  'returnReworkBatchDelete',
  'ReturnUpdateReworkRegister',
]

/** What the company sends to a factory for its orders. */
const sentGoods: PermissionCode[] = ['productionOrderList', 'outMajorsReceive', 'outMaterialConfirmReceive']

export const roles = new Records<Role>(() => [
  administrator,
  role('车间工人', 'worker', '领取和登记自己的工序', [
    ...whole('carFeiTask', 'mobileCarTask', 'tailTask', 'qualityTailTask', 'feiReceive', 'qcRework'),
    ...pieceWork,
    ...ownAssets,
    ...staff,
  ]),
  role('加工厂', 'factory', '外发加工厂的联系人，向公司交货', [
    ...whole('factoryDelivery', 'packDelivery', 'qcRework'),
    ...returnedRework,
    ...sentGoods,
  ]),
  role('仓库管理员', 'keeper', '收货、上架、盘点、出库', [
    ...whole(...(Object.keys(warehouse.functions) as PermissionCode[])),
    ...whole('goodsLocation'),
    'productionNeedEntryList',
    'deliveryInferiorList',
    'deliveryInferiorNeedEntry',
    'deliveryInferiorNeedShelving',
    'deliverylnferiorFinish',
    ...defectStock,
    ...approvals,
    'operateOffShelf',
    'reimbursementSampleClothesCheck',
    'reimbursementSampleClothesForceCheck',
    'reimbursementSampleClothesBatchForceCheck',
    'materialProblemEntry',
    ...problemWork,
    ...staff,
  ]),
  role('质检员', 'inspector', '收货质检和次品处理', [
    ...whole('deliveryReceiveWorkbench', 'deliveryQualityWorkbench', 'deliveryTailWorkbench', 'goodsLocation'),
    ...whole('deliveryRework', 'productionNeedEntryList', 'productionDeliveryList', 'lostItemManagement'),
    ...whole('qualityTailTask', 'packCheck', 'qcRework', 'moveRework', 'patrolCheck'),
    ...without(['qualityListChangeUser'], 'qualityTask'),
    ...without(defectStock, 'deliveryInferiorList'),
    'preProductionCategoryManage',
    ...sampleControl,
    ...problemWork,
    ...pieceWork,
    ...staff,
  ]),
  role('跟单员', 'merchandiser', '外发生产，跟进订单和交货', [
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
    ),
    ...whole('orderNotice', 'purchaseReport', 'dataBoard', 'realTimeSignage'),
    ...staff,
    ...without(everybodys, 'assetBuyApply', 'banApply', 'categoryApply', 'cancelOrderApply'),
    ...approvals,
    ...expenses,
  ]),
  {
    ...role('管理员', 'admin', '管理本厂人员，向公司交货', [
      ...whole('systemUser', 'systemRole', 'deviceAllowManagement', 'loginPropertiesList'),
      ...whole('factoryDelivery', 'packDelivery', 'qcRework'),
      ...returnedRework,
      ...sentGoods,
    ]),
    tenantId: 2,
  },
  role('裁剪工', 'cutter', '编菲、裁剪和移交', [
    ...whole('feiStepCutWork', 'feiMove'),
    ...pieceWork,
    ...ownAssets,
    'productionOrderList',
    'stepManage',
    'productionEditFeiList',
    'outMajorsReceive',
    ...staff,
  ]),
  role('尾部工人', 'finisher', '尾部、收尾和包装，交出本厂成品', [
    ...whole('tailTask', 'qualityTailTask', 'packCheck', 'qcRework', 'factoryDelivery'),
    ...without(['qualityListChangeUser'], 'qualityTask'),
    ...pieceWork,
    ...staff,
  ]),
  role('采购员', 'purchaser', '采购物料、包材和成品', [
    ...whole('purchaserOrderList', 'updateJst', 'majorsManage', 'materialManage', 'materialProblem'),
    ...whole('purchasedCategoryMyselfDraftList', 'marketProcurement', 'purchaseReport'),
    ...without(['purchasedCategoryCheckCategory', 'purchasedCategoryFinalCheck'], 'purchasedCategoryList'),
    ...without(supplierAccounts, 'supplier'),
    ...without(everybodysMoney, 'paymentApply'),
    ...approvals,
    ...expenses,
    ...staff,
  ]),
  role('设计师', 'designer', '设计款式、起版和样衣', [
    ...without(['categoryCheck', 'categoryFinalCheck'], 'categoryList'),
    ...whole('categoryMyselfDraft', 'designLook', 'categoryPlanPersonalList', 'majorsManage'),
    ...without([...patternWork, ...sampleSewing, ...sampleReviews], 'sampleProgress', 'madeVersion'),
    ...whole('sampleStatistics', 'sampleInformation', 'mySample', 'takeSample', 'transferSample'),
    ...whole('newListing', 'sampleClothesApply', 'factorySampling'),
    ...staff,
    ...without([...everybodys, 'supplyMajorsDisplay'], 'categoryApply', 'cancelOrderApply', 'supplyMajorsApply'),
    'preProductionCategoryManage',
    ...sampleDesign,
    ...expenses,
  ]),
  role('财务', 'accountant', '单据、发票、付款和工价', [
    ...whole('financeBillList', 'financeBillInvoiceMng', 'invoiceReleaseList', 'resourceHandoverList'),
    ...whole('reimbursementApply', 'paymentApply', 'salaryApply', 'markAccountBook'),
    ...whole('categoryPriceManage', 'inventoryReport', 'purchaseReport'),
    ...whole('assetList', 'assetAllotList', 'assetSettleList'),
    ...ownAssets,
    ...without(feeWork, 'extraFeeFollow'),
    ...approvals,
    'financeBillGenerateRequestPayBill',
    'reimbursementPay',
    'reimbursementFree',
    'supplier',
    ...supplierAccounts,
    'processingFactory',
    ...factoryAccounts,
    ...staff,
  ]),
  role('车间组长', 'foreman', '接收、分配车间和尾部的活，补录完工', [
    ...whole('feiDistribution', 'feiReceive', 'selfAddRegisterList', 'carAndTailStatistics', 'productionMaintain'),
    'productionOrderList',
    'stepManage',
    'productionCar',
    'productionTail',
    ...floorWork,
    'inferiorOrderAdd',
    'outMaterialConfirmReceive',
    ...problemWork,
    ...pieceWork,
    ...ownAssets,
    ...staff,
  ]),
  role('样衣车版', 'sampleSewer', '缝制起版的样衣', ['sampleProgress', 'sampleStatistics', ...sampleSewing]),
  role('纸样师', 'patternMaker', '起版的纸样，分配纸样和车版', [
    ...(['sampleProgress', 'madeVersion', 'sampleStatistics', 'categoryProgressReturn'] as const),
    ...patternWork,
  ]),
])

export const roleNames = ({ roleIds }: Member) => roleIds.map((id) => roles.get(id).name).join(',')

/** What a member's phone offers. A right that no granted function needs brings the first one that does. */
function menuOf(member?: Member) {
  const granted = new Set(member?.roleIds.flatMap((id) => roles.get(id).codes))
  const shown = functions.filter(({ proUrl }) => granted.has(proUrl))
  const reached = new Set(codesOf(shown))
  for (const each of functions) {
    if (!each.child.some(({ proUrl }) => granted.has(proUrl) && !reached.has(proUrl))) continue
    shown.push(each)
    codesOf([each]).forEach((code) => reached.add(code))
  }
  const held = (rights: MenuEntry[]) => rights.filter(({ proUrl }) => granted.has(proUrl))
  return phoneMenu
    .map((section) => ({
      ...section,
      child: section.child.filter((each) => shown.includes(each)).map((each) => ({ ...each, child: held(each.child) })),
    }))
    .filter(({ child }) => child.length)
}

export const codesHeldBy = (member?: Member) => new Set(codesOf(menuOf(member)))

answerAccounts(findMenu, (_sent, { member }) => menuOf(member))
