/*
 * Callers for what a user does for himself: to-dos, approvals, login by code, passwords, devices
 * and notices. Codes sent by message tie some calls together: one call requests the code and a
 * later one hands it back with the login or the new password. A login returns a LoginRecord with
 * its token, whereas getUserInfo is typed without one, so its result can't simply replace the
 * stored record.
 */
import type { ApplicationDetail, ById } from '@/domain/approvals/application'
import type { Notice } from '@/domain/approvals/notifyWays'
import type { Progress } from '@/domain/approvals/process'
import type { BatchReview } from '@/domain/approvals/review'
import type { PersonalToDo, ToDo, ToDoSearch } from '@/domain/approvals/toDo'
import type { Id } from '@/domain/id'
import type { Device, DeviceRequest } from '@/domain/people/device'
import type { LoginRecord } from '@/domain/people/login'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import type { Tenant } from '@/domain/people/tenant'
import type { TenantUsers, TenantUserSearch, User } from '@/domain/people/user'
import { get, type Paging, post, postWhole, query, queryWhole, wholeOnDemand } from '../action'
import { fromPhone } from '../shapes'

/**
 * The three to-do lists share one search type and one row type, so a screen can switch between
 * them without changing its filter or its rows.
 */
export const toDoList = wholeOnDemand(query<ToDoSearch & Paging, ToDo[]>('toDo/list'))
export const handleList = wholeOnDemand(get<ToDoSearch & Paging, ToDo[]>('toDo/handleList'))
export const finishList = wholeOnDemand(query<ToDoSearch & Paging, ToDo[]>('toDo/finishList'))
export const findByIds = get<{ ids: string }, Progress[]>('reimbursement/findByIds', { rows: true })
/**
 * Decides a single application with status 1 or 2. Other review calls here use different codes, so
 * each decision has to be mapped for its own endpoint.
 */
export const toDoReview = post<{ id: Id; status: 1 | 2 }, null>('customerApply/review')
/**
 * Accepts one id as a number or a string; an array has to be joined first.
 */
export const toDoBatchHandle = post<{ ids: string | number }, null>('toDo/batchHandle')
export const toDoBatchRefuse = post<{ ids: string | number; opinion?: string }, null>('toDo/batchRefuse')
export const handleReimbursement = post<{ ids: string; examineResult: 0 | 2; opinion: string }, null>(
  'reimbursement/handleReimbursement',
)
export const toDoupdate = post<{ id: number; title: string; content1: string }, null>('toDo/update')
export const toDelete = post<{ id: number }, null>('toDo/delete')
export const addPersonal = post<PersonalToDo, null>('toDo/addPersonal')
/** Who is logged in, read again in the background. */
export const getUserInfo = queryWhole<object, Omit<LoginRecord, 'token'>>('customer/info', { jump: true })
export const userList = get<TenantUserSearch, TenantUsers>('user/listTenantUsers')
/** The company's own accounts. */
export const accountList = get<Paging, PayeeAccount[]>('account/list')
export const getVersion = get('apk/version')
/**
 * Needs a name and Paging, while totalTenantList takes no named fields and so can't be narrowed.
 */
export const tenantList = queryWhole<{ name: string } & Paging, Tenant[]>('customer/getTelantList')
export const totalTenantList = queryWhole<object, Tenant[]>('customer/getTotalTenantList')
export const customerApply = postWhole<{ customerId: Id; tenantId: Id }, null>('customerApply/add')
/**
 * First step of logging in by code: the user receives a code for this mobile number, and codeLogin
 * then takes it under `code`.
 */
export const getCode = query<{ mobile: string }, null>('message/login')
export const codeLogin = fromPhone(
  query<{ loginName: string; code: string; deviceType: number }, LoginRecord>('customer/codeLogin'),
)
/**
 * Requests the code that codeUpdatePwd takes together with the mobile number and the new password.
 * It uses a different path from getCode, which belongs to the login.
 */
export const getUpdataCode = post<{ mobile: string }, null>('message/updatePass', { reads: true })
export const codeUpdatePwd = post<{ mobile: string; code: string; password: string }, null>('customer/codeUpdatePwd')
/**
 * Changes the password by proving the old one, so no message code is involved. checkPass is
 * required besides the new password.
 */
export const updatePwd = post<{ oldpwd: string; checkPass: string; password: string }, null>('customer/updatePwd')
export const bindOrganization = post<{ orgaId: Id }, null>('user/bindOrganization')
export const checkVersion = get<{ type: 1 | 2 }, { apkVersion: string }>('versionRecord/getVersion')
export const deviceApply = post<DeviceRequest, null>('device/apply')
/**
 * Same path as deviceApplyList in the device module, but the filter here is one required
 * deviceCode, which limits the question to a single device.
 */
export const deviceApplyList = query<{ deviceCode: string } & Paging, Device[]>('device/apply/list')
export const userValue = get<object, Pick<User, 'loginName' | 'username' | 'email'>>('user/userInfo')
/**
 * Attachment, img and detail are named to the helper as the list fields of the answer; a new list
 * field in the detail would have to be named here too.
 */
export const reimbursementReimbursementDetail = get<ById, ApplicationDetail>('reimbursement/reimbursementDetail', {
  lists: ['attachment', 'img', 'detail'],
})
/**
 * The answer is a string or null, so a caller must handle a selection for which nothing is stored.
 */
export const userDisplayGet = get<{ selectId: string; type: number }, string | null>('userDisplay/get')
export const setSmsAllow = post<{ smsAllow: number }, null>('user/setSmsAllow')
export const getSmsAllow = get<object, 0 | 1>('user/getSmsAllow')
/**
 * The type is fixed at 3, so this call can't add an account for another kind of owner; refId says
 * whose it is.
 */
export const accountAddForUser = post<PayeeAccount & { type: 3; refId: number | string }, null>('account/addForUser')
export const customerScanForInfo = query<{ key: string; value?: string }, null>('customer/scanForInfo')
export const reimbursementBatchReview = post<BatchReview, null>('reimbursement/batchReview')
export const toDoQuantity = get<object, { unHandleNum: number; unSuspendNum: number; suspendNum: number }>(
  'toDo/quantity',
)
/**
 * A reason is required to suspend, while cancelSuspend needs only the ids. Both take the ids as
 * one string.
 */
export const suspend = post<{ ids: string; suspendReason: string }, null>('toDo/suspend')
export const cancelSuspend = post<{ ids: string }, null>('toDo/cancelSuspend')
/**
 * Works from loginName and code without the old password, so it suits someone who can't log in.
 * verifyIdentity takes the same pair without a new password.
 */
export const resetPwd = post<{ loginName: string; code: string; password: string }, null>('customer/resetPwd')
export const verifyIdentity = query<{ loginName: string; code: string }, null>('customer/verifyIdentity')
export const notifyAdd = post<Notice, null>('notify/add')
