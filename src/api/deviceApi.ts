/*
 * Binds the requests for device applications, permissions, allowed times and the device switch.
 * Apart from `getSwitch`, all go through `post`, the lists included.
 */
import { get, post } from './action'

export const deviceApplyList = post('device/apply/list')
export const getSwitch = get('device/getSwitch')
export const deviceAllowApplyApproval = post('device/allowApply/approval')
export const deviceAllowList = post('device/allow/list')
export const deviceAdd = post('device/add')
export const devicePermission = post('device/permission')
export const deviceSetAllowTime = post('device/setAllowTime')
export const updateDeviceSwitch = post('device/updateDeviceSwitch')
