// Who looks after the goods.
import type { PermissionCode } from '@/config/functions'
import { warehouse } from '@/config/functions/warehouse'
import { approvals, pieceWork, problemWork, role, sampleControl, staff, whole, without } from './granting'

/** What the warehouse does with defects once it is known whose they are. */
const defectStock: PermissionCode[] = ['productionInferiorEntry', 'stockDetailInferiorOnShelf']

/**
 * The functions are read from the warehouse's configuration, so one that is added there, and is on
 * the phone menu, reaches the keeper without a change here. Codes from deliveries are listed
 * singly, since he needs only the steps that bring goods into stock.
 */
export const keeper = role('仓库管理员', 'keeper', '收货、上架、盘点、出库', [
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
])

/**
 * Finds and sorts out defects, but storing them is taken out of the defect list and left to the
 * keeper. He cannot hand quality tasks to another user through that function either.
 */
export const inspector = role('质检员', 'inspector', '收货质检和次品处理', [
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
])
