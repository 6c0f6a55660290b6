import { zoneCode } from '../codes/linkCodes'
import type { CommonCode } from '../styles/commonCode'
import { labelJob } from './labelWriter'

/** What hangs in the zones of the receiving area. */
export const zoneLabelJob = (zones: readonly Pick<CommonCode, 'id' | 'value'>[]) =>
  labelJob(
    { width: 40, height: 82 },
    zones.map(({ id, value }) => (label) => {
      label.field('区域名称', value)
      label.code(zoneCode(id), { indent: 40 })
    }),
    { top: 0 },
  )
