// The devices that may log in where a company lets in only those that it knows.
import { deviceApply, deviceApplyList, tenantList } from '@/api/userApi'
import { isInForce, noDayLimit, type Device } from '@/domain/people/device'
import { Page, Records } from '../records'
import { Refusal } from '../refusal'
import { answerAnyone } from '../server'
import { now } from '../time'
import { tenants } from './accounts'

const device = (more: Partial<Device>): Omit<Device, 'id'> => ({
  tenantId: 2,
  tenant: '远山制衣厂',
  deviceType: '2',
  deviceCode: '',
  ip: '203.0.113.7',
  remark: '',
  checkStatus: '0',
  applyTime: now(),
  status: 1,
  allowDay: noDayLimit,
  allowTimeStatus: 0,
  startAllowTime: '09:30:00',
  endAllowTime: '18:30:00',
  allowUser: '',
  updateUser: '',
  updateTime: '',
  ...more,
})

export const devices = new Records<Device>(() => [
  device({ deviceCode: 'uuid7f3a', remark: '仓库手持机', checkStatus: '1', allowUser: '孙远山' }),
  device({ deviceCode: 'uuid9c21', remark: '质检手机', checkStatus: '2' }),
])

/** With the control switched on, a login needs an authorisation in force for its device code. */
export function isDeviceAllowed(tenantId: number | undefined, deviceType: string, deviceCode: string) {
  if (!tenantId || !tenants.get(tenantId).deviceControl[deviceType as '1' | '2']) return true
  const known = deviceCode && devices.find((each) => each.tenantId === tenantId && each.deviceCode === deviceCode)
  return !!known && isInForce(known, now())
}

answerAnyone(deviceApplyList, ({ deviceCode, ...paging }) =>
  deviceCode ? devices.page(paging, (each) => each.deviceCode === deviceCode) : new Page([], 0),
)

answerAnyone(deviceApply, ({ tenantId, ip, deviceCode, remark }) => {
  if (!deviceCode) throw new Refusal('无法识别此设备')
  const tenant = tenants.get(tenantId)
  const waiting = devices.find(
    (each) => each.tenantId === tenant.id && each.deviceCode === deviceCode && each.checkStatus === '0',
  )
  if (waiting) throw new Refusal('已提交过申请，请等待审核')
  devices.add(device({ tenantId: tenant.id, tenant: tenant.name, ip, deviceCode, remark }))
  return null
})

answerAnyone(tenantList, ({ name, ...paging }) => {
  const found = name ? tenants.page(paging, (each) => each.name.includes(name)) : new Page([], 0)
  return new Page(
    found.rows.map((each) => ({ tenantId: each.id, username: each.name })),
    found.total,
  )
})
