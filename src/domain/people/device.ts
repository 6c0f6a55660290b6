// A phone or a PC that may log in at one company.
import { optionTable } from '../options'
import type { StateLabel } from '../states'

export interface Device {
  id: number
  tenantId: number
  tenant: string
  /** "1" a PC, "2" a phone or terminal. */
  deviceType: DeviceType
  deviceCode: string
  ip: string
  remark: string
  checkStatus: DeviceCheck
  applyTime: string
  /** An allowed device can be switched off for a while. */
  status: 0 | 1
  /** A last day, or "永久授权". */
  allowDay: string
  /** 1: only between the two times of each day. */
  allowTimeStatus: 0 | 1
  startAllowTime: string
  endAllowTime: string
  allowUser: string
  updateUser: string
  updateTime: string
}

/** How a phone asks to be let in. */
export type DeviceRequest = Pick<Device, 'ip' | 'deviceCode' | 'checkStatus' | 'deviceType' | 'remark'> & {
  tenantId: number | ''
}

/** The list of allowed devices brings their kind in words. */
export type AllowedDevice = Omit<Device, 'deviceType'> & { deviceType: string }

export type DeviceType = '1' | '2'
type DeviceCheck = '0' | '1' | '2'

export const deviceTypes = optionTable([
  { value: '1', label: 'PC台式' },
  { value: '2', label: '移动设备' },
])
export const deviceChecks: Record<DeviceCheck, StateLabel> = {
  0: ['未授权', 'idle'],
  1: ['已授权', 'done'],
  2: ['已拒绝', 'refused'],
}
export const noDayLimit = '永久授权'

/** Whether an authorisation counts at this moment ("YYYY-MM-DD HH:mm:ss"). */
export function isInForce(device: Device, now: string) {
  const [day, time] = now.split(' ') as [string, string]
  return (
    device.checkStatus === '1' &&
    device.status === 1 &&
    (device.allowDay === noDayLimit || day <= device.allowDay) &&
    (device.allowTimeStatus === 0 || (time >= device.startAllowTime && time <= device.endAllowTime))
  )
}

/** What devices are searched by; a range of days with its first and last second. */
export const anyDevice = {
  tenant: '',
  deviceType: '',
  deviceCode: '',
  remark: '',
  startApplyTime: '',
  endApplyTime: '',
}
export type DeviceSearch = typeof anyDevice & { checkStatus: DeviceCheck }
export type AllowedDeviceSearch = DeviceSearch & { startReplyTime: string; endReplyTime: string; status: string }

/** Until which day and at what times a device may log in, as forms hold it. */
export interface DeviceLimit {
  /** "1" for ever, "2" until `allowDay`. */
  forever: string
  allowDay: string
  /** "0" the whole day, "1" between the two times. */
  allowTimeStatus: string
  startAllowTime: string
  endAllowTime: string
}

export const newLimit: DeviceLimit = {
  forever: '',
  allowDay: '',
  allowTimeStatus: '',
  startAllowTime: '09:30:00',
  endAllowTime: '18:30:00',
}

export function limitOf({ allowDay, allowTimeStatus, startAllowTime, endAllowTime }: AllowedDevice): DeviceLimit {
  const [forever, day] = allowDay === noDayLimit ? ['1', ''] : ['2', allowDay]
  return { forever, allowDay: day, allowTimeStatus: String(allowTimeStatus), startAllowTime, endAllowTime }
}

/** The last day as it is sent: none for ever. */
export const sentDay = ({ forever, allowDay }: DeviceLimit) => (forever === '1' ? '' : allowDay)

/** What the user still has to say, if anything. */
export function missingInLimit(limit: DeviceLimit) {
  const { forever, allowDay, allowTimeStatus, startAllowTime, endAllowTime } = limit
  return {
    forever: !forever && '请选择授权时限',
    allowDay: forever === '2' && !allowDay && '请选择日期',
    allowTimeStatus: !allowTimeStatus && '请选择使用状态',
    allowTime: allowTimeStatus === '1' && !(startAllowTime && endAllowTime) && '请选择时间段',
  }
}

export interface DeviceForm extends DeviceLimit {
  tenantId: number | ''
  tenant: string
  deviceType: string
  deviceCode: string
  ip: string
  remark: string
}

/** What is sent of it, whether the device is new or not. */
export type DeviceFields = Omit<DeviceForm, 'tenant' | 'forever' | 'remark'>

export const newDevice: DeviceForm = {
  tenantId: '',
  tenant: '',
  deviceType: '',
  deviceCode: '',
  ip: '',
  remark: '',
  ...newLimit,
}

export function deviceFormOf(device: AllowedDevice): DeviceForm {
  const { tenantId, tenant, deviceType, deviceCode, ip, remark } = device
  const code = /^(1|pc台式)$/i.test(deviceType) ? '1' : '2'
  return { tenantId, tenant, deviceType: code, deviceCode, ip, remark, ...limitOf(device) }
}

export const missingInDevice = (form: DeviceForm) => ({
  tenantId: !form.tenantId && '请选择租户',
  deviceType: !form.deviceType && '请选择设备类型',
  deviceCode: !form.deviceCode && '请输入设备号',
  ip: !form.ip && '请输入ip地址',
  ...missingInLimit(form),
})
