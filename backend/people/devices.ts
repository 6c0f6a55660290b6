// The devices that may log in where a company lets in only those that it knows.
import {
  deviceAdd,
  deviceAllowApplyApproval,
  deviceAllowList,
  deviceApplyList,
  devicePermission,
  deviceSetAllowTime,
  getSwitch,
  updateDeviceSwitch,
} from '@/api/people/deviceApi'
import { deviceApply } from '@/api/people/userApi'
import type { PermissionCode } from '@/config/functions'
import { isSameCode } from '@/domain/options'
import {
  deviceCheck,
  deviceHours,
  deviceKind,
  deviceStatus,
  deviceTypes,
  isInForce,
  noDayLimit,
  type AllowedDeviceSearch,
  type Device,
  type DeviceFields,
  type DeviceSearch,
  type DeviceType,
} from '@/domain/people/device'
import { accountType, deviceRefused } from '@/domain/people/login'
import { Page, Records, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, answerAnyone, byRecord, demand, type Sent } from '../server'
import { day, now } from '../time'
import { tenants } from './accounts'
import type { Caller } from './sessions'

/**
 * A request that nobody has answered yet keeps this empty; both letting in and refusing fill it.
 */
interface KeptDevice extends Device {
  /** When it was let in or refused. */
  replyTime: string
}

/**
 * Builds a record from defaults: a waiting mobile request to company 1, switched on, without a
 * last day or daily hours. `more` is spread last, so whatever it names wins. The apply time is
 * taken anew at each call, not once when the module loads.
 */
const device = (more: Partial<KeptDevice>): Omit<KeptDevice, 'id'> => ({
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
 * An authorisation for the starting data, asked for at 08:12:40 and granted at 09:05:00 of the
 * same day. With daysAgo 90 both times fall on day(-90). `more` comes last, so a row can name
 * another approver or narrower hours.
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

/**
 * Dates are offsets from the current day, so the examples don't age: the temporary inspector's
 * phone was let in 20 days ago and has its last day 10 days ahead.
 */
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
  // No company, or a control that is off for this kind of device, ends the check here: the device
  // then needs no record at all.
  if (!tenantId || !tenants.get(tenantId).deviceControl[deviceType as DeviceType]) return
  // Company and code are looked up together, so an authorisation at one company doesn't count at
  // another.
  const known = recordOf({ tenantId, deviceCode })
  // The optional chaining lets an unknown device fail here just like a waiting or refused one.
  if (known?.checkStatus !== deviceCheck.allowed) throw new Refusal('该设备未授权', deviceRefused)
  // An allowed record can still be switched off, past its last day or outside its hours. Both
  // refusals carry the same code, so only their wording tells them apart.
  if (!isInForce(known, now())) throw new Refusal('该设备的授权已停用、到期或不在允许时段，请联系管理员', deviceRefused)
}

/**
 * Finds by the pair of company and code, and gives undefined when there is none. It takes the
 * first match, which is enough as long as makeRoom runs before a record is added or takes over
 * another pair.
 */
const recordOf = ({ tenantId, deviceCode }: Partial<Device>) =>
  devices.find((each) => each.tenantId === tenantId && each.deviceCode === deviceCode)

/** A company has one record of a device: a new one replaces an earlier request, but never an authorisation. */
function makeRoom(device: Partial<Device>) {
  // Without a code, different devices would all be taken for one and the same record.
  if (!device.deviceCode) throw new Refusal('无法识别此设备')
  const former = recordOf(device)
  // This throws before anything is removed, so the authorisation stays as it was.
  if (former?.checkStatus === deviceCheck.allowed) throw new Refusal('该设备已授权')
  // What is left here is a waiting or a refused request. A refused device can therefore ask again.
  if (former) devices.remove(former.id)
}

answerAnyone(deviceApply, ({ tenantId, ip, deviceCode, remark }) => {
  // Id and name come from the company's record, not from what was sent. The name is copied into
  // the request because the lists search by it.
  const { id, name } = tenants.get(tenantId)
  const request = device({ tenantId: id, tenant: name, ip, deviceCode, remark })
  // This has to come before makeRoom, which would quietly drop the waiting request and let the new
  // one take its place.
  if (recordOf(request)?.checkStatus === deviceCheck.waiting) throw new Refusal('已提交过申请，请等待审核')
  makeRoom(request)
  devices.add(request)
})

/** A company keeps its own devices, the platform those of all. */
const keeps = ({ account, member }: Caller, tenantId: number) =>
  account.type === accountType.platform || tenantId === member?.tenantId

/**
 * Takes ids joined by commas: "3,8" looks up records 3 and 8. All of them are checked before the
 * caller gets the list, so one that isn't his stops the whole request with nothing changed.
 */
const chosen = (ids: string, caller: Caller) =>
  ids.split(',').map((id) => {
    const found = devices.get(id)
    // A record of another company is answered as if it didn't exist.
    if (!keeps(caller, found.tenantId)) throw new Refusal('数据不存在')
    return found
  })

/**
 * Compares times as text, which works because they are written from the year down with leading
 * zeros. A missing start is '', below everything; a missing or empty end becomes '9', above any
 * year that begins with 2. An empty reply time passes only while no start is given.
 */
const isWithin = (time: string, start = '', end = '') => time >= start && time <= (end || '9')

/**
 * All conditions must hold together. Empty search texts match every row, and kind and status count
 * only when sent. Status arrives as text, so even '0' is non-empty and still filters.
 */
const find = (sent: Sent<DeviceSearch & Partial<AllowedDeviceSearch>> & Paging, caller: Caller) =>
  devices.page(
    sent,
    (each) =>
      keeps(caller, each.tenantId) &&
      each.checkStatus === sent.checkStatus &&
      each.tenant.includes(sent.tenant) &&
      each.deviceCode.includes(sent.deviceCode) &&
      each.remark.includes(sent.remark) &&
      (!sent.deviceType || each.deviceType === sent.deviceType) &&
      (!sent.status || each.status === Number(sent.status)) &&
      isWithin(each.applyTime, sent.startApplyTime, sent.endApplyTime) &&
      isWithin(each.replyTime, sent.startReplyTime, sent.endReplyTime),
  )

/** A phone that is not let in asks for its own requests, by its whole code. */
answerAnyone(deviceApplyList, (sent, caller) => {
  // One address serves two askers: whoever holds the right and names a status gets the search over
  // the company's records, and everybody else, logged in or not, falls through to the next line.
  if (caller?.may('applyDeviceList') && sent.checkStatus) return find(sent, caller)
  // The code must match in full, and an empty one finds nothing instead of everything.
  return devices.page(sent, (each) => !!sent.deviceCode && each.deviceCode === sent.deviceCode)
})

answerAccounts(
  deviceAllowList,
  (sent, caller) => {
    const { rows, total } = find(sent, caller)
    // New objects carry the wording, so the stored records keep the code that filters and logins
    // compare.
    const inWords = rows.map((each) => ({ ...each, deviceType: deviceTypes(each.deviceType) }))
    // The total belongs to the whole search, not to this page of rows, and so is passed on
    // unchanged.
    return new Page(inWords, total)
  },
  'allowDeviceList',
)

/**
 * Tests in the same order as the handler below: delete first, then status, then the answer to a
 * request. If the two orders differed, a caller could be asked for one right and do what another
 * is for.
 */
function rightTo(sent: { checkStatus?: string; status?: string; delete?: string }): PermissionCode {
  if (sent.delete) return 'deviceDelete'
  if (sent.status) return isSameCode(sent.status, deviceStatus.on) ? 'deviceOpen' : 'deviceClose'
  return sent.checkStatus === deviceCheck.allowed ? 'allowApplyApproval' : 'rejectAllowDevice'
}

/** Deletes and switches what is allowed, and answers requests. */
answerAccounts(
  deviceAllowApplyApproval,
  (sent, caller) => {
    // The right depends on what was sent, so it is demanded here and not named as a fixed code at
    // registration.
    demand(caller, rightTo(sent))
    const rows = chosen(sent.ids, caller)
    if (sent.delete) rows.forEach(({ id }) => devices.remove(id))
    else if (sent.status) {
      // Anything but "on" counts as off, just as in rightTo, so only these two values are ever
      // stored here.
      const status = isSameCode(sent.status, deviceStatus.on) ? deviceStatus.on : deviceStatus.off
      rows.forEach((row) => change(row, { status }, caller))
    } else if (rows.some((row) => row.checkStatus !== deviceCheck.waiting))
      throw new Refusal('申请已处理，请刷新后再试')
    else {
      // Reached only when every row is still waiting; a single answered one refuses the whole
      // batch. Whatever isn't "allowed" is a refusal, in line with the right that was demanded.
      const checkStatus = sent.checkStatus === deviceCheck.allowed ? deviceCheck.allowed : deviceCheck.refused
      // Written without `change`, so answering a request doesn't count as an edit. allowUser names
      // whoever answered, also when the answer was no.
      rows.forEach((row) => Object.assign(row, { checkStatus, replyTime: now(), allowUser: caller.account.username }))
    }
  },
  byRecord,
)

/**
 * Alters the record in place. The editor and the time are assigned last, so `fields` can't
 * override them.
 */
const change = (row: KeptDevice, fields: Partial<KeptDevice>, { account }: Caller) =>
  Object.assign(row, fields, { updateUser: account.username, updateTime: now() })

type Limit = Pick<Sent<DeviceFields>, 'allowDay' | 'allowTimeStatus' | 'startAllowTime' | 'endAllowTime'>

/**
 * Brings the sent limits into stored form: an empty day becomes "no limit", and anything but
 * "between times" becomes the whole day. The two times are kept even then, though they don't
 * decide which mode applies.
 */
const limitOf = ({ allowDay, allowTimeStatus, startAllowTime, endAllowTime }: Limit): Partial<KeptDevice> => ({
  allowDay: allowDay || noDayLimit,
  allowTimeStatus: isSameCode(allowTimeStatus, deviceHours.betweenTimes)
    ? deviceHours.betweenTimes
    : deviceHours.wholeDay,
  startAllowTime,
  endAllowTime,
})

/**
 * What adding and editing have in common. It refuses a company that the caller doesn't keep, so
 * neither can place a device elsewhere.
 */
function fieldsOf(sent: Sent<DeviceFields>, caller: Caller): Partial<KeptDevice> {
  const { id: tenantId, name: tenant } = tenants.get(sent.tenantId)
  if (!keeps(caller, tenantId)) throw new Refusal('只能授权本公司的设备')
  const { deviceCode, ip } = sent
  return { tenantId, tenant, deviceType: sent.deviceType as DeviceType, deviceCode, ip, ...limitOf(sent) }
}

answerAccounts(
  deviceAdd,
  (sent, caller) => {
    const fields = fieldsOf(sent, caller)
    // A request of this device that is waiting or was refused gives way to the authorisation; one
    // already allowed stops the adding.
    makeRoom(fields)
    devices.add(
      device({ ...fields, checkStatus: deviceCheck.allowed, replyTime: now(), allowUser: caller.account.username }),
    )
  },
  'deviceAdd',
)

answerAccounts(
  devicePermission,
  (sent, caller) => {
    const [row] = chosen(sent.id, caller)
    const fields = fieldsOf(sent, caller)
    // If company and code still lead to this very row, makeRoom must not run: it would refuse
    // because the row is allowed, or remove the row being edited. If they lead to another record,
    // that one has to give way or stops the edit.
    if (recordOf(fields) !== row) makeRoom(fields)
    change(row, { ...fields, remark: sent.remark }, caller)
  },
  'deviceEdit',
)

// Touches only the four limits, and gives the same ones to every chosen device.
answerAccounts(
  deviceSetAllowTime,
  (sent, caller) => chosen(sent.ids, caller).forEach((row) => change(row, limitOf(sent), caller)),
  'deviceSetting',
)

/** The company that the caller works for. */
const tenantOf = ({ member }: Caller) => tenants.get(member?.tenantId ?? 0)

// Answers '1' and '0' as text, the form in which updateDeviceSwitch reads its own switchStatus.
answerAccounts(getSwitch, (_sent, caller) => {
  const { deviceControl } = tenantOf(caller)
  return {
    pcStatus: deviceControl[deviceKind.pc] ? '1' : '0',
    mobileStatus: deviceControl[deviceKind.mobile] ? '1' : '0',
  }
})

answerAccounts(
  updateDeviceSwitch,
  ({ switchStatus, deviceType }, caller) => {
    // Whatever isn't a PC counts as mobile. The next statement makes the same choice, so the right
    // that is demanded belongs to the switch that is turned.
    demand(caller, deviceType === deviceKind.pc ? 'pcDeviceSwitch' : 'mobileDeviceSwitch')
    // admitDevice reads this control at a login, so switching it on also affects devices that
    // never asked.
    tenantOf(caller).deviceControl[deviceType === deviceKind.pc ? deviceKind.pc : deviceKind.mobile] =
      switchStatus === '1'
  },
  byRecord,
)
