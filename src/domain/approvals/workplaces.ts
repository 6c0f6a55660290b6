// Where work is done that passes from station to station. Its to-do leads there, and is over when the work is done.
import type { PermissionCode } from '@/config/functions'
import type { ToDo } from './toDo'

const runs = 'pages/categoryManagement/categoryProgressList'

/** By the right to do it, which such a to-do names in `content2`. */
const workplaces = {
  assetApplyApproval: 'pages/assetManagement/assetApplyList',
  assetApplyBorrowApproval: 'pages/assetManagement/assetApplyLorrowList',
  factoryDelivery: 'pages/orderSubPackage/delivery/index',
  returnFactorySign: 'pages/orderSubPackage/delivery/index',
  financeBillGenerateRequestPayBill: 'pages/applyFor/applyForDepartmentAudit/index',
  financeBillConfirmPay: 'pages/finance/finance',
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

export type WorkRight = keyof typeof workplaces

export const workplaceOf = ({ content2 }: Pick<ToDo, 'content2'>): string | undefined =>
  workplaces[content2 as WorkRight]
