/*
 * Turns a defect line into labelled facts for display, looking up the titles of its source and
 * section codes.
 */
import type { Fact } from '@/components/records/factList.vue'
import type { DefectLine } from '@/domain/deliveries/defects/defectRecord'
import { sourceList2, stpeType } from '@/domain/production/options'
import { idChangeStr } from '@/utils/lists'

/** Who found the defects of a line, and where. */
export function lineFacts(line: DefectLine): Fact[] {
  // Without a type this stays falsy, so the row below does not show a bare 工序.
  const section = line.type && idChangeStr(stpeType(), line.type, 'value', 'title')
  return [
    ['次品数量', line.inferiorQuantity, 'refused'],
    ['数据来源', line.source ? idChangeStr(sourceList2(), line.source, 'value', 'title') : ''],
    ['工序归属', section && `${section}工序`],
    ['工序名称', line.stepName],
    ['登记人', line.registerUserName],
    ['登记时间', line.createTime, 'long'],
  ]
}
