// A phone or a PC that may log in at one company.
import { isTyped } from '../numberRules'
import { isSameCode, optionTable, type Choice, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'

export const deviceKind = { pc: 1, mobile: 2 } as const
export type DeviceType = CodeOf<typeof deviceKind>

export const deviceCheck = { waiting: 0, allowed: 1, refused: 2 } as const
type DeviceCheck = CodeOf<typeof deviceCheck>

/** An allowed device can be switched off for a while. */
export const deviceStatus = { off: 0, on: 1 } as const

export const deviceHours = { wholeDay: 0, betweenTimes: 1 } as const

export interface Device {
  id: number
  tenantId: number
  tenant: string
  deviceType: DeviceType
  deviceCode: string
  ip: string
  remark: string
  checkStatus: DeviceCheck
  applyTime: string
  status: CodeOf<typeof deviceStatus>
  /** A last day, or "永久授权". */
  allowDay: string
  allowTimeStatus: CodeOf<typeof deviceHours>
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

export const deviceTypes = optionTable([
  { value: deviceKind.pc, label: 'PC台式' },
  { value: deviceKind.mobile, label: '移动设备' },
])
export const deviceChecks: Record<DeviceCheck, StateLabel> = {
  [deviceCheck.waiting]: stateLabel('未授权'),
  [deviceCheck.allowed]: stateLabel('已授权'),
  [deviceCheck.refused]: stateLabel('已拒绝'),
}
export const noDayLimit = '永久授权'

/** Whether an authorisation counts at this moment ("YYYY-MM-DD HH:mm:ss"). */
export function isInForce(device: Device, now: string) {
  const [day, time] = now.split(' ') as [string, string]
  return (
    device.checkStatus === deviceCheck.allowed &&
    device.status === deviceStatus.on &&
    (device.allowDay === noDayLimit || day <= device.allowDay) &&
    (device.allowTimeStatus === deviceHours.wholeDay || isBetween(time, device.startAllowTime, device.endAllowTime))
  )
}

/** A night shift begins on one day and ends on the next. */
const isBetween = (time: string, start: string, end: string) =>
  start <= end ? time >= start && time <= end : time >= start || time <= end

/** What devices are searched by; a range of days with its first and last second. */
export const anyDevice = {
  tenant: '',
  deviceType: '' as Choice,
  deviceCode: '',
  remark: '',
  startApplyTime: '',
  endApplyTime: '',
}
export type DeviceSearch = typeof anyDevice & { checkStatus: DeviceCheck }
export type AllowedDeviceSearch = DeviceSearch & { startReplyTime: string; endReplyTime: string; status: Choice }

export const timeLimit = { none: 1, lastDay: 2 } as const

/** Until which day and at what times a device may log in, as forms hold it. */
export interface DeviceLimit {
  /** A code of `timeLimit`. */
  forever: CodeOf<typeof timeLimit> | ''
  allowDay: string
  /** A code of `deviceHours`. */
  allowTimeStatus: Choice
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
  const [forever, day] =
    allowDay === noDayLimit ? ([timeLimit.none, ''] as const) : ([timeLimit.lastDay, allowDay] as const)
  return { forever, allowDay: day, allowTimeStatus, startAllowTime, endAllowTime }
}

/** The last day as it is sent: none for ever. */
export const sentDay = ({ forever, allowDay }: DeviceLimit) => (forever === timeLimit.none ? '' : allowDay)

/** What the user still has to say, if anything. */
export function missingInLimit(limit: DeviceLimit) {
  const { forever, allowDay, allowTimeStatus, startAllowTime, endAllowTime } = limit
  return {
    forever: !forever && '请选择授权时限',
    allowDay: forever === timeLimit.lastDay && !allowDay && '请选择日期',
    allowTimeStatus: !isTyped(allowTimeStatus) && '请选择使用状态',
    allowTime:
      isSameCode(allowTimeStatus, deviceHours.betweenTimes) && !(startAllowTime && endAllowTime) && '请选择时间段',
  }
}

interface DeviceForm extends DeviceLimit {
  tenantId: number | ''
  tenant: string
  deviceType: Choice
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
  const code = /^(1|pc台式)$/i.test(deviceType) ? deviceKind.pc : deviceKind.mobile
  return { tenantId, tenant, deviceType: code, deviceCode, ip, remark, ...limitOf(device) }
}

export const missingInDevice = (form: DeviceForm) => ({
  tenantId: !form.tenantId && '请选择租户',
  deviceType: !isTyped(form.deviceType) && '请选择设备类型',
  deviceCode: !form.deviceCode && '请输入设备号',
  ip: !form.ip && '请输入ip地址',
  ...missingInLimit(form),
})
