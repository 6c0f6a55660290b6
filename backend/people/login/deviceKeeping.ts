// Administrators look after the devices of their company.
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
import type { PermissionCode } from '@/config/functions'
import { isSameCode } from '@/domain/options'
import {
  deviceCheck,
  deviceHours,
  deviceKind,
  deviceStatus,
  deviceTypes,
  noDayLimit,
  type AllowedDeviceSearch,
  type DeviceFields,
  type DeviceSearch,
  type DeviceType,
} from '@/domain/people/device'
import { accountType } from '@/domain/people/login'
import { Page, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answerAccounts, answerAnyone, byRecord, demand, type Sent } from '../../server'
import { now } from '../../time'
import { tenants } from '../accounts'
import type { Caller } from '../sessions'
import { device, devices, makeRoom, recordOf, type KeptDevice } from './devices'

/** A company keeps its own devices, the platform those of all. */
const keeps = ({ account, member }: Caller, tenantId: number) =>
  account.type === accountType.platform || tenantId === member?.tenantId

/**
 * Splits the comma-joined ids and resolves each before returning. The handlers change records only
 * afterwards, so a batch with one foreign id fails as a whole.
 */
const chosen = (ids: string, caller: Caller) =>
  ids.split(',').map((id) => {
    const found = devices.get(id)
    if (!keeps(caller, found.tenantId)) throw new Refusal('数据不存在')
    return found
  })

/**
 * Text comparison, with open ends: '' lies below every time and '9' above those whose year starts
 * with 2. `||` also catches an end sent as an empty string, which would otherwise shut out all
 * rows.
 */
const isWithin = (time: string, start = '', end = '') => time >= start && time <= (end || '9')

/**
 * The caller's own reach is part of the filter, so rows of other companies count neither in the
 * page nor in the total. Codes are compared with isSameCode, while the status is turned into a
 * number first.
 */
const find = (sent: Sent<DeviceSearch & Partial<AllowedDeviceSearch>> & Paging, caller: Caller) =>
  devices.page(
    sent,
    (each) =>
      keeps(caller, each.tenantId) &&
      isSameCode(each.checkStatus, sent.checkStatus) &&
      each.tenant.includes(sent.tenant) &&
      each.deviceCode.includes(sent.deviceCode) &&
      each.remark.includes(sent.remark) &&
      (!sent.deviceType || isSameCode(each.deviceType, sent.deviceType)) &&
      (!sent.status || each.status === Number(sent.status)) &&
      isWithin(each.applyTime, sent.startApplyTime, sent.endApplyTime) &&
      isWithin(each.replyTime, sent.startReplyTime, sent.endReplyTime),
  )

/** A phone that is not let in asks for its own requests, by its whole code. */
answerAnyone(deviceApplyList, (sent, caller) => {
  // Both the right and a status are needed for the administrator's list. `caller` may be missing,
  // since this also answers phones that aren't logged in.
  if (caller?.may('applyDeviceList') && sent.checkStatus) return find(sent, caller)
  // An empty code must match nothing, or it would open the requests of others.
  return devices.page(sent, (each) => !!sent.deviceCode && each.deviceCode === sent.deviceCode)
})

answerAccounts(
  deviceAllowList,
  (sent, caller) => {
    const { rows, total } = find(sent, caller)
    // Copies each row before putting the kind into words, because the stored code is still needed
    // for searching.
    const inWords = rows.map((each) => ({ ...each, deviceType: deviceTypes(each.deviceType) }))
    return new Page(inWords, total)
  },
  'allowDeviceList',
)

/**
 * Must branch in the same order as the handler that calls it, so that the right demanded fits the
 * action taken. If both delete and status are sent, both treat it as a deletion.
 */
function rightTo(sent: { checkStatus?: string; status?: string; delete?: string }): PermissionCode {
  if (sent.delete) return 'deviceDelete'
  if (sent.status) return isSameCode(sent.status, deviceStatus.on) ? 'deviceOpen' : 'deviceClose'
  return isSameCode(sent.checkStatus, deviceCheck.allowed) ? 'allowApplyApproval' : 'rejectAllowDevice'
}

/** Deletes and switches what is allowed, and answers requests. */
answerAccounts(
  deviceAllowApplyApproval,
  (sent, caller) => {
    // Comes before the records are looked up: without the right, the caller learns nothing about
    // the ids.
    demand(caller, rightTo(sent))
    const rows = chosen(sent.ids, caller)
    if (sent.delete) rows.forEach(({ id }) => devices.remove(id))
    else if (sent.status) {
      // Settles on one of the two known values instead of storing what was sent.
      const status = isSameCode(sent.status, deviceStatus.on) ? deviceStatus.on : deviceStatus.off
      rows.forEach((row) => change(row, { status }, caller))
    } else if (rows.some((row) => row.checkStatus !== deviceCheck.waiting))
      throw new Refusal('申请已处理，请刷新后再试')
    else {
      // Only requests that are all still waiting get this far, so an earlier answer is never
      // overwritten here. Every value but "allowed" refuses.
      const checkStatus = isSameCode(sent.checkStatus, deviceCheck.allowed) ? deviceCheck.allowed : deviceCheck.refused
      // Sets the answer's own fields and leaves updateUser and updateTime alone; those are for
      // later changes through `change`.
      rows.forEach((row) => Object.assign(row, { checkStatus, replyTime: now(), allowUser: caller.account.username }))
    }
  },
  byRecord,
)

/**
 * Every edit of an existing record passes through here to be stamped with who and when. The stamp
 * is the last source, so it wins over `fields`.
 */
const change = (row: KeptDevice, fields: Partial<KeptDevice>, { account }: Caller) =>
  Object.assign(row, fields, { updateUser: account.username, updateTime: now() })

type Limit = Pick<Sent<DeviceFields>, 'allowDay' | 'allowTimeStatus' | 'startAllowTime' | 'endAllowTime'>

/**
 * Used for new devices, edits and batch settings alike, so an empty day and an unknown mode are
 * stored the same way everywhere: no last day, and the whole day.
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
 * Checks the company that was sent, not only the record being edited; otherwise an edit could move
 * a device into a company that the caller doesn't keep.
 */
function fieldsOf(sent: Sent<DeviceFields>, caller: Caller): Partial<KeptDevice> {
  const { id: tenantId, name: tenant } = tenants.get(sent.tenantId)
  if (!keeps(caller, tenantId)) throw new Refusal('只能授权本公司的设备')
  const { deviceCode, ip } = sent
  // The kind is stored as a number even if it was sent as text.
  return { tenantId, tenant, deviceType: Number(sent.deviceType) as DeviceType, deviceCode, ip, ...limitOf(sent) }
}

answerAccounts(
  deviceAdd,
  (sent, caller) => {
    const fields = fieldsOf(sent, caller)
    // Has to come before the adding: afterwards the search by company and code could meet the new
    // record itself.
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
    // Saving with company and code unchanged finds the row itself and skips makeRoom, which would
    // take it for a rival. With a changed pair, an open request there is removed and an
    // authorisation there stops the edit.
    if (recordOf(fields) !== row) makeRoom(fields)
    change(row, { ...fields, remark: sent.remark }, caller)
  },
  'deviceEdit',
)

// Company, code and remark stay as they are; the same limits go to all chosen devices.
answerAccounts(
  deviceSetAllowTime,
  (sent, caller) => chosen(sent.ids, caller).forEach((row) => change(row, limitOf(sent), caller)),
  'deviceSetting',
)

/** The company that the caller works for. */
const tenantOf = ({ member }: Caller) => tenants.get(member?.tenantId ?? 0)

answerAccounts(
  getSwitch,
  (_sent, caller) => {
    // Read from the caller's own company, so no company needs to be sent.
    const { deviceControl } = tenantOf(caller)
    return {
      pcStatus: deviceControl[deviceKind.pc] ? 1 : 0,
      mobileStatus: deviceControl[deviceKind.mobile] ? 1 : 0,
    }
  },
  byRecord,
)

answerAccounts(
  updateDeviceSwitch,
  ({ switchStatus, deviceType }, caller) => {
    // The same test chooses the right here and the switch below; the two must stay alike, or the
    // right for one kind would turn the other.
    demand(caller, isSameCode(deviceType, deviceKind.pc) ? 'pcDeviceSwitch' : 'mobileDeviceSwitch')
    tenantOf(caller).deviceControl[isSameCode(deviceType, deviceKind.pc) ? deviceKind.pc : deviceKind.mobile] =
      switchStatus === '1'
  },
  byRecord,
)
