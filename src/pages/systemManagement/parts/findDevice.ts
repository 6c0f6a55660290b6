/*
 * Asks the allow list for a device again by its code, among allowed devices only and in one page
 * of up to 10,000 rows, and hands that query to findAgain.
 */
import { deviceAllowList } from '@/api/people/deviceApi'
import type { Choice } from '@/domain/options'
import { anyDevice, deviceCheck, type AllowedDevice } from '@/domain/people/device'
import { findAgain } from '@/utils/sending/findAgain'

const allowed = {
  ...anyDevice,
  checkStatus: deviceCheck.allowed,
  startReplyTime: '',
  endReplyTime: '',
  status: '' as Choice,
}

/** A device that may log in, as its record is now. */
export const findDevice = (device: AllowedDevice) =>
  findAgain(device, device.deviceCode, (deviceCode) =>
    deviceAllowList({ ...allowed, deviceCode, currentPage: 1, pageSize: 10_000 }),
  )
