/*
 * Callers for device applications, the list of allowed devices and the login switches per device
 * type. An application is listed, then decided through the approval call by its id.
 */
import type {
  AllowedDevice,
  AllowedDeviceSearch,
  Device,
  DeviceFields,
  DeviceLimit,
  DeviceSearch,
  DeviceType,
} from '@/domain/people/device'
import { get, type Paging, post, query } from '../action'

export const deviceApplyList = query<DeviceSearch & Paging, Device[]>('device/apply/list')
export const getSwitch = get<object, { pcStatus: number; mobileStatus: number }>('device/getSwitch')
/**
 * Only ids is required, so one endpoint serves checking, a status change and removal. `delete`
 * accepts 1 alone and must be left out when nothing is to be removed.
 */
export const deviceAllowApplyApproval = post<
  { ids: number | string; checkStatus?: Device['checkStatus']; status?: Device['status']; delete?: 1 },
  null
>('device/allowApply/approval')
export const deviceAllowList = query<AllowedDeviceSearch & Paging, AllowedDevice[]>('device/allow/list')
export const deviceAdd = post<DeviceFields, null>('device/add')
export const devicePermission = post<DeviceFields & { remark: string; id: number }, null>('device/permission')
export const deviceSetAllowTime = post<DeviceLimit & { ids: number | string }, null>('device/setAllowTime')
/**
 * Sets one device type per call, while getSwitch returns the PC and mobile states together.
 */
export const updateDeviceSwitch = post<{ switchStatus: 0 | 1; deviceType: DeviceType }, null>(
  'device/updateDeviceSwitch',
)
