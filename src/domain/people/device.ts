// A phone or a PC that may log in at one company.

export interface Device {
  id: number
  tenantId: number
  tenant: string
  /** "1" a PC, "2" a phone or terminal. */
  deviceType: '1' | '2'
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

export type DeviceCheck = '0' | '1' | '2'

export const deviceChecks: Record<DeviceCheck, string> = { 0: '未授权', 1: '已授权', 2: '已拒绝' }
export const deviceTypes: Record<Device['deviceType'], string> = { 1: 'PC台式', 2: '移动设备' }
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
