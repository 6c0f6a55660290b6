// The devices that may log in where a company lets in only those that it knows.
import { deviceApply } from '@/api/people/userApi'
import { isSameCode } from '@/domain/options'
import {
  deviceCheck,
  deviceHours,
  deviceKind,
  deviceStatus,
  isInForce,
  noDayLimit,
  type Device,
} from '@/domain/people/device'
import { deviceRefused } from '@/domain/people/login'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answerAnyone } from '../../server'
import { day, now } from '../../time'
import { tenants } from '../accounts'

/**
 * Adds the time of the answer to the shared device type. It stays empty while a request is
 * waiting.
 */
export interface KeptDevice extends Device {
  /** When it was let in or refused. */
  replyTime: string
}

/**
 * Builds a complete waiting request for a phone without time limits. `more` is spread last, so
 * whatever a caller gives replaces the default. There is no id, because the records accept a new
 * entry without one.
 */
export const device = (more: Partial<KeptDevice>): Omit<KeptDevice, 'id'> => ({
  tenantId: 1,
  tenant: '锦云服饰有限公司',
  deviceType: deviceKind.mobile,
  deviceCode: '',
  ip: '203.0.113.7',
  remark: '',
  checkStatus: deviceCheck.waiting,
  applyTime: now(),
  replyTime: '',
  status: deviceStatus.on,
  allowDay: noDayLimit,
  allowTimeStatus: deviceHours.wholeDay,
  startAllowTime: '09:30:00',
  endAllowTime: '18:30:00',
  allowUser: '',
  updateUser: '',
  updateTime: '',
  ...more,
})

/**
 * Sample entry for a device already let in. Both times fall on the same day, so 88 gives
 * `day(-88)` for the request at 08:12:40 and for the reply at 09:05:00.
 */
const allowed = (remark: string, deviceCode: string, daysAgo: number, more: Partial<KeptDevice> = {}) =>
  device({
    remark,
    deviceCode,
    checkStatus: deviceCheck.allowed,
    applyTime: `${day(-daysAgo)} 08:12:40`,
    replyTime: `${day(-daysAgo)} 09:05:00`,
    allowUser: '周敏',
    ...more,
  })

const elsewhere = { tenantId: 2, tenant: '远山制衣厂' }

export const devices = new Records<KeptDevice>(() => [
  allowed('仓库手持机', 'uuid7f3a', 90, { ...elsewhere, allowUser: '孙远山' }),
  device({ ...elsewhere, deviceCode: 'uuid9c21', remark: '质检手机', checkStatus: deviceCheck.refused }),
  allowed('仓库手持机一号', 'uuid18d0', 88),
  allowed('仓库手持机二号', 'uuid18d1', 88),
  allowed('裁床平板', 'uuid2b47', 76, { allowTimeStatus: deviceHours.betweenTimes }),
  allowed('财务室', 'uuid3c90', 75, { deviceType: deviceKind.pc }),
  allowed('跟单部', 'uuid3c95', 75, { deviceType: deviceKind.pc }),
  allowed('质检手机', 'uuid41fe', 60),
  allowed('尾部手持机', 'uuid5520', 51),
  allowed('临时质检员手机', 'uuid6a03', 20, { allowDay: day(10) }),
  allowed('版房平板', 'uuid77b8', 14),
  allowed('旧手持机', 'uuid80c2', 12, {
    status: deviceStatus.off,
    updateUser: '何静',
    updateTime: `${day(-3)} 17:40:12`,
  }),
  allowed('前台', 'uuid91aa', 6, { deviceType: deviceKind.pc, allowTimeStatus: deviceHours.betweenTimes }),
  device({ deviceCode: 'uuida4d7', remark: '李秀英的新手机' }),
  device({ deviceCode: 'uuidb05e', remark: '仓库手持机三号', ip: '203.0.113.21' }),
])

/** With the control switched on, a login needs an authorisation in force for its device code. */
export function admitDevice(tenantId: number | undefined, deviceType: string, deviceCode: string) {
  // Anything that isn't the PC code counts as a phone, so an empty or unknown type such as '3'
  // still meets the phone switch instead of slipping past both.
  const kind = isSameCode(deviceType, deviceKind.pc) ? deviceKind.pc : deviceKind.mobile
  // Someone without a company has nobody to control his devices. The id is tested first because
  // the lookup of the company needs one.
  if (!tenantId || !tenants.get(tenantId).deviceControl[kind]) return
  // The lookup includes the company: 'uuid7f3a' is allowed in company 2 and remains unknown in
  // company 1.
  const known = recordOf({ tenantId, deviceCode })
  // An unknown device gives undefined here, so it is turned away like a waiting or refused one.
  if (known?.checkStatus !== deviceCheck.allowed) throw new Refusal('该设备未授权', deviceRefused)
  if (!isInForce(known, now())) throw new Refusal('该设备的授权已停用、到期或不在允许时段，请联系管理员', deviceRefused)
}

export const recordOf = ({ tenantId, deviceCode }: Partial<Device>) =>
  devices.find((each) => each.tenantId === tenantId && each.deviceCode === deviceCode)

/** A company has one record of a device: a new one replaces an earlier request, but never an authorisation. */
export function makeRoom(device: Partial<Device>) {
  // Without this, all devices that send no code would share one record.
  if (!device.deviceCode) throw new Refusal('无法识别此设备')
  const former = recordOf(device)
  if (former?.checkStatus === deviceCheck.allowed) throw new Refusal('该设备已授权')
  // Only waiting or refused requests get this far.
  if (former) devices.remove(former.id)
}

answerAnyone(deviceApply, ({ tenantId, ip, deviceCode, remark }) => {
  const { id, name } = tenants.get(tenantId)
  // Only these fields are taken over. The check status comes from the defaults, so an applicant
  // can't send himself an authorisation.
  const request = device({ tenantId: id, tenant: name, ip, deviceCode, remark })
  // Must come before `makeRoom`, which would remove the waiting request and let the same device
  // apply over and over. After a refusal a new request is possible.
  if (recordOf(request)?.checkStatus === deviceCheck.waiting) throw new Refusal('已提交过申请，请等待审核')
  makeRoom(request)
  devices.add(request)
})
