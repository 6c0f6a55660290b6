// What the server tells the running app.
import type { CodeOf } from '../options'
import type { enabling } from '../states'

export const noticeType = { newRights: '0001', toDos: '0002', maintenance: '0005', forcedOut: '0006' } as const

export interface ServerNotice {
  type: CodeOf<typeof noticeType>
  /** Whether the maintenance is on. */
  status?: CodeOf<typeof enabling>
  apkVersion?: string
  upgradeType?: string
}
