import type { Device, DeviceRequest } from '@/domain/people/device'
import type { LoginRecord } from '@/domain/people/login'
import type { Tenant } from '@/domain/people/tenant'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import type { TenantUsers, TenantUserSearch } from '@/domain/people/user'
import { get, post, postWhole, wholeOnDemand, type Paging } from './action'
import { fromPhone } from './shapes'

export const toDoList = wholeOnDemand(post('toDo/list'))
export const handleList = wholeOnDemand(get('toDo/handleList'))
export const finishList = wholeOnDemand(post('toDo/finishList'))
export const findByIds = get('reimbursement/findByIds')
export const toDoReview = post('customerApply/review')
export const toDoBatchHandle = post('toDo/batchHandle')
export const toDoBatchRefuse = post('toDo/batchRefuse')
export const handleReimbursement = post('reimbursement/handleReimbursement')
export const toDoupdate = post('toDo/update')
export const toDelete = post('toDo/delete')
export const addPersonal = post('toDo/addPersonal')
export const getUserInfo = post('customer/info')
export const userList = get<TenantUserSearch, TenantUsers>('user/listTenantUsers')
export const accountList = get('account/list')
export const getVersion = get('apk/version')
export const tenantList = postWhole<{ name: string } & Paging, Tenant[]>('customer/getTelantList')
export const totalTenantList = postWhole<object, Tenant[]>('customer/getTotalTenantList')
export const customerApply = postWhole('customerApply/add')
export const getCode = post('message/login')
export const codeLogin = fromPhone(
  post<{ loginName: string; code: string; deviceType: number }, LoginRecord>('customer/codeLogin'),
)
export const getUpdataCode = post('message/updatePass')
export const codeUpdatePwd = post('customer/codeUpdatePwd')
export const updatePwd = post('customer/updatePwd')
export const bindOrganization = post('user/bindOrganization')
export const checkVersion = get('versionRecord/getVersion')
export const deviceApply = post<DeviceRequest, null>('device/apply')
export const deviceApplyList = post<{ deviceCode: string } & Paging, Device[]>('device/apply/list')
export const userValue = get('user/userInfo')
export const reimbursementReimbursementDetail = get('reimbursement/reimbursementDetail')
export const userDisplayGet = get<{ selectId: string; type: number }, string | null>('userDisplay/get')
export const setSmsAllow = post('user/setSmsAllow')
export const getSmsAllow = get('user/getSmsAllow')
export const accountAddForUser = post<PayeeAccount & { type: 3; refId: number | string }, null>('account/addForUser')
export const customerScanForInfo = post('customer/scanForInfo')
export const reimbursementBatchReview = post('reimbursement/batchReview')
export const toDoQuantity = get('toDo/quantity')
export const suspend = post('toDo/suspend')
export const cancelSuspend = post('toDo/cancelSuspend')
export const resetPwd = post('customer/resetPwd')
export const verifyIdentity = post('customer/verifyIdentity')
export const notifyAdd = post('notify/add')
