/*
 * Checks when a device's authorisation counts, how a listed device turns into form values, and in
 * which order a new device's gaps are reported. The first two tables lay their changes over one
 * shared device that is in force, so a row shows the effect of just the fields it names. The last
 * test fills a single form step by step.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { deviceFormOf, isInForce, missingInDevice, newDevice, type AllowedDevice, type Device } from './device'

const device: Device = {
  id: 1,
  tenantId: 1,
  tenant: '锦云服饰有限公司',
  deviceType: 2,
  deviceCode: 'uuid1',
  ip: '203.0.113.7',
  remark: '',
  checkStatus: 1,
  applyTime: '',
  status: 1,
  allowDay: '永久授权',
  allowTimeStatus: 0,
  startAllowTime: '09:30:00',
  endAllowTime: '18:30:00',
  allowUser: '',
  updateUser: '',
  updateTime: '',
}

// Both ends of the hours count, and a start later than the end runs past midnight: 20:00:00 to
// 12:00:00 takes in noon because time <= end, while 20:00:00 to 06:00:00 fails both halves.
test.each<[Partial<Device>, boolean]>([
  [{}, true],
  [{ checkStatus: 0 }, false],
  [{ checkStatus: 2 }, false],
  [{ status: 0 }, false],
  [{ allowDay: '2024-05-01' }, true],
  [{ allowDay: '2024-04-30' }, false],
  [{ allowTimeStatus: 1 }, true],
  [{ allowTimeStatus: 1, endAllowTime: '11:59:59' }, false],
  [{ allowTimeStatus: 1, startAllowTime: '20:00:00', endAllowTime: '12:00:00' }, true],
  [{ allowTimeStatus: 1, startAllowTime: '12:00:00', endAllowTime: '06:00:00' }, true],
  [{ allowTimeStatus: 1, startAllowTime: '20:00:00', endAllowTime: '06:00:00' }, false],
])('on 1 May 2024 at noon an authorisation with %j counts: %s', (more, counts) => {
  expect(isInForce({ ...device, ...more }, '2024-05-01 12:00:00')).toBe(counts)
})

test.each<[Partial<AllowedDevice>, object]>([
  [{}, { deviceType: 2, forever: 1, allowDay: '', allowTimeStatus: 0 }],
  [{ deviceType: 'pc台式' }, { deviceType: 1 }],
  [{ deviceType: 'PC台式' }, { deviceType: 1 }],
  [{ deviceType: '1' }, { deviceType: 1 }],
  [
    { deviceType: '移动设备', allowDay: '2024-05-01' },
    { deviceType: 2, forever: 2, allowDay: '2024-05-01' },
  ],
])('a device with %j is edited as %j', (more, form) => {
  expect(deviceFormOf({ ...device, deviceType: '移动设备', ...more })).toMatchObject(form)
})

test('a new device is asked for one thing after the other', () => {
  // A copy, since the loop below writes into it.
  const form = { ...newDevice }
  // The hours come prefilled, so one row empties the end time to make the next fault appear.
  const steps: [string | undefined, Partial<typeof form>][] = [
    ['请选择租户', { tenantId: 1 }],
    ['请选择设备类型', { deviceType: 1 }],
    ['请输入设备号', { deviceCode: 'pc1' }],
    ['请输入ip地址', { ip: '203.0.113.7' }],
    ['请选择授权时限', { forever: 2 }],
    ['请选择日期', { allowDay: '2024-05-01' }],
    ['请选择使用状态', { allowTimeStatus: 1, endAllowTime: '' }],
    ['请选择时间段', { endAllowTime: '18:30:00' }],
    [undefined, {}],
  ]
  // Checking comes before filling: a row's text is what is missing after the rows above it.
  for (const [missing, given] of steps) {
    expect(firstFault(missingInDevice(form))).toBe(missing)
    Object.assign(form, given)
  }
})
