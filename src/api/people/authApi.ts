/*
 * Callers for registering, logging in and out, the menu, passwords and a user's working status. A
 * login yields a LoginRecord, whose ids later calls such as appPushBind ask for.
 */
import type { LoginRecord, MenuEntry, WorkingStatus } from '@/domain/people/login'
import { get, post, query } from '../action'
import { fromPhone } from '../shapes'

export const registerByPass = post<{ loginName: string; password: string; username: string }>('customer/register')
export const registerCopy = post('customer/registerForEnterprise')
export const loginByPass = fromPhone(
  query<{ loginName: string; password: string; deviceCode: string; deviceType: number }, LoginRecord>('customer/login'),
)
export const getuserInfo = get<{ customerId: number }, number>('user/getUserStatus')
/**
 * pNumber is fixed at 0 by its type, so a caller can vary only isMobile.
 */
export const findMenu = query<{ pNumber: 0; isMobile: 0 | 1 }, MenuEntry[]>('function/findMenu', { rows: true })
export const logout = post<object, null>('/user/logout', { reads: true })
export const getWorkingStatusById = query<{ id: number }, WorkingStatus>('user/getWorkingStatusById')
/**
 * Shares the WorkingStatus type with getWorkingStatusById, so a value read there can be sent back
 * unchanged.
 */
export const changeWorkingStatus = post<{ id: number; workingStatus: WorkingStatus }, null>('user/changeWorkingStatus')
export const userUnregister = post<object, null>('user/unregister')
export const updatePassword = post<{ id: number; oldpwd: string; password: string }, null>('customer/updatePassword')
export const appPushBind = post<{ clientid: string; customerId: number; userId: number }, null>('/appPush/bind', {
  reads: true,
})

/**
 * These two are bare paths, not callers: importing one sends nothing, and the code that uses it
 * must make the request itself. Unlike the path in findMenu, they begin with a slash.
 */
export const loginUserBusinessGetBasicData = '/userBusiness/getBasicData'
export const loginFunctionFindMenu = '/function/findMenu'
