import { optionRows } from '../options'
import { stepTypes } from './order'

/** Where the steps of a style are done, in the order of the work. */
export const stpeType = optionRows([
  { value: stepTypes.cutting, title: '裁床' },
  { value: stepTypes.workshop, title: '车间' },
  { value: stepTypes.workshopCraft, title: '车间工艺' },
  { value: stepTypes.workshopDetail, title: '车间明细' },
  { value: stepTypes.tail, title: '尾部' },
  { value: stepTypes.inspection, title: '质检' },
])

export const craftTypes = optionRows([
  { value: stepTypes.fabricCraft, title: '面料工艺' },
  { value: stepTypes.pieceCraft, title: '裁片工艺' },
  { value: stepTypes.garmentCraft, title: '成品工艺' },
])

export const typeListFun = () => [...stpeType(), ...craftTypes()]

/** Which registration found a defect; at the receipt there is none. */
export const defectSources = { receipt: 0, finishing: 1, inspection: 2 } as const

export const sourceList2 = optionRows([
  { value: defectSources.finishing, title: '收尾登记' },
  { value: defectSources.inspection, title: '质检登记' },
])

/** What came in time is `kept`: it has no label. */
export const dueStatuses = { later: 0, today: 1, soon: 2, over: 3, kept: 4 } as const

/** How near a day of delivery is; the days follow, but for the day itself. */
export const expireStatusFun = optionRows([
  { value: dueStatuses.later, label: '剩余' },
  { value: dueStatuses.today, label: '今天到期' },
  { value: dueStatuses.soon, label: '仅剩' },
  { value: dueStatuses.over, label: '超过' },
])

/** The same with the time for cutting taken off; the days always follow. */
export const expireSubCutStatusFun = optionRows([
  { value: dueStatuses.later, label: '剩余' },
  { value: dueStatuses.today, label: '剩余' },
  { value: dueStatuses.soon, label: '仅剩' },
  { value: dueStatuses.over, label: '超过' },
])
