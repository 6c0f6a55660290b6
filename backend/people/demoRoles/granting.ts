// What the demonstration's roles are made of.
import type { PermissionCode } from '@/config/functions'
import { codesOf, phoneMenu } from '../functions'

const functions = phoneMenu.flatMap(({ child }) => child)

/** Functions with all that they offer. */
export const whole = (...codes: PermissionCode[]) =>
  codesOf(functions.filter(({ proUrl }) => codes.includes(proUrl as PermissionCode))) as PermissionCode[]

/** The same, but for what belongs to other trades. */
export const without = (others: readonly PermissionCode[], ...codes: PermissionCode[]) =>
  whole(...codes).filter((code) => !others.includes(code))

export const role = (name: string, value: string, description: string, codes: PermissionCode[]) => ({
  tenantId: 1,
  name,
  value,
  description,
  codes: [...new Set<string>(codes)],
  pcCodes: [] as string[],
})

/**
 * For everybody on the staff: machines, terminals and samples that he can be handed, his tasks, and what colleagues share
 * with him or tell him.
 */
export const staff: PermissionCode[] = [
  'assetApplyList',
  'assetApplyAdd',
  'assetApplyUpdate',
  'assetApplyLorrowList',
  'assetBorrowAdd',
  'assetBorrowUpdate',
  'assetBorrowDelete',
  'documentShareList',
  'noticeList',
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

/** For all who review applications, or get copies of them. */
export const approvals: PermissionCode[] = [
  'approvalCentre',
  'reimbursementExamineList',
  'reimbursementReviewedList',
  'reimbursementCcList',
  'aboutMeList',
]

/** For all who spend money for the company. */
export const expenses: PermissionCode[] = [
  'reimbursementApply',
  'reimbursementRelaunch',
  'cancelReimbursement',
  'markAccountBook',
  'markAccountSave',
  'markAccountDelete',
  'generateReimbursementApply',
  'markAccountResubmit',
]

/** For all who file problems, see to them and talk about them. */
export const problemWork: PermissionCode[] = [
  ...whole('problemEntry'),
  'problemRegister',
  'problemFollow',
  'factoryDisplay',
  'showCreateUser',
]

/** For all who do piece-work: what they did themselves. */
export const pieceWork: PermissionCode[] = ['personalStatistics', 'viewTailScores']

/** Three examine a sample: quality control, design, and the merchandiser last. */
export const sampleControl: PermissionCode[] = [
  'preProductionCategoryQcExamine',
  'preProductionCategoryCancelQcExamine',
  'preProductionCategoryUpdateQcInfo',
]
export const sampleDesign: PermissionCode[] = [
  'preProductionCategoryDesignExamine',
  'preProductionCategoryCancelDesignExamine',
  'preProductionCategoryUpdateDesignInfo',
]

/** Who may apply for something sees his own applications, not everybody's. */
export const everybodys: PermissionCode[] = ['assetDisplay', 'banDisplay', 'categoryDisplay', 'cancelOrderDisplay']
