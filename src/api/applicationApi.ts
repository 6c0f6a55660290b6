import type { ApplicationSearch, ApplicationType, ById, Filing } from '@/domain/approvals/application'
import type { OrderWithSkus, StyleWithOrders } from '@/domain/styles/styleLookup'
import { get, post, type Paging } from './action'

/** Rows and details also have the fields of their kind. */
export const reimbursementApplyList = get<ApplicationSearch & Paging, any[]>('reimbursement/applyList')
export const borrowSampleClothesStatList = get('reimbursement/borrowSampleClothesStatList')
export const borrowSampleClothesStatSum = get('reimbursement/borrowSampleClothesStatSum')
export const findByOrderId = get<{ orderId: string } & Paging, OrderWithSkus[]>('purchaseOrderSku/findByOrderId', {
  rows: true,
})
export const findBySkuId = get('jstInventory/findBySkuId')
export const getQty = get('jstInventory/getQty')
export const getQtyBatch = get('jstInventory/getQtyBatch')
export const reimbursementCreate = post<Filing & { type: ApplicationType; [own: string]: unknown }, null>(
  'reimbursement/create',
)
export const reimbursementApplyDetail = get<ById, any>('reimbursement/applyDetail')
export const getBilledInfo = get('productionBill/getBilledInfo')
/** What approvers have changed in a filed application. */
export const saveOrUpdate = post<
  Partial<Filing> & { id: number | string; type: ApplicationType; [own: string]: unknown },
  null
>('reimbursementDetail/saveOrUpdate')
export const findByCategoryNum = get<{ num: string } & Paging, StyleWithOrders[]>('categorySku/findByCategoryNum', {
  rows: true,
})
export const tailRegisterStat = get('productionRegister/tailRegisterStat')
export const tailRegisterSum = get('productionRegister/tailRegisterSum')
export const reimbursementDetailDelete = post('reimbursementDetail/delete')
export const banApplyStatList = post('reimbursement/banApplyStatList')
export const banApplyStatSum = post('reimbursement/banApplyStatSum')
export const reimbursementSupplyMajors = get('reimbursementSupplyMajors/list')
export const reimbursementSupplyMajorsMajorsLiists = get('reimbursementSupplyMajors/majorsList')
export const reimbursementSupplyMajorsAdd = post('reimbursementSupplyMajors/add')
export const reimbursementSupplyMajorsDetail = get('reimbursementSupplyMajors/detail')
export const getUnBackSampleClothes = get('reimbursementDetail/getUnBackSampleClothes')
export const updateAccess = post('reimbursementSupplyMajors/updateAccess')
export const reimbursementTempAdd = post('reimbursementTemp/add')
export const reimbursementTempDetail = get('reimbursementTemp/detail')
export const backSampleClothes = get('reimbursementDetail/backSampleClothes')
export const generate = post<{ id: number }>('reimbursementSampleClothes/generate')
export const generatedList = get('reimbursementSampleClothes/generatedList')
export const listByApply = get('reimbursementSampleClothes/listByApply')
export const reimbursementSampleClothesDelete = post('reimbursementSampleClothes/delete')
export const setBackStatus = post('reimbursementSampleClothes/setBackStatus')
export const notReturnStatList = get('reimbursementSampleClothes/notReturnStatList')
export const notReturnStatSum = get('reimbursementSampleClothes/notReturnStatSum')
export const checkedList = get('reimbursementSampleClothes/checkedList')
export const uncheckList = get('reimbursementSampleClothes/uncheckList')
export const reimbursementSampleClothesCheck = post('reimbursementSampleClothes/check')
export const reimbursementSampleClothesCancel = post('reimbursementSampleClothes/cancel')
export const notReturnDetailList = get('reimbursementSampleClothes/notReturnDetailList')
export const batchForceCheck = post('reimbursementSampleClothes/batchForceCheck')
export const forceCheck = post('reimbursementSampleClothes/forceCheck')
export const getBack = post('reimbursementSampleClothes/getBack')
