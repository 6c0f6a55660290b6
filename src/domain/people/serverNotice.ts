// What the server tells the running app.
import type { Code, CodeOf } from '../options'

export const noticeType = { newRights: '0001', toDos: '0002', maintenance: '0005', forcedOut: '0006' } as const

export interface ServerNotice {
  type: CodeOf<typeof noticeType>
  /** Whether the maintenance is on: one of `enabling`. */
  status?: Code
  apkVersion?: string
  upgradeType?: string
}
