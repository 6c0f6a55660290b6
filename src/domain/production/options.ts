import { optionRows } from '../options'

/** Where a production step is done, in the order of the work. */
export const stpeType = optionRows([
  { value: 0, title: '裁床' },
  { value: 1, title: '车间' },
  { value: 7, title: '车间工艺' },
  { value: 8, title: '车间明细' },
  { value: 2, title: '尾部' },
  { value: 3, title: '质检' },
])

export const craftTypes = optionRows([
  { value: 4, title: '面料工艺' },
  { value: 5, title: '裁片工艺' },
  { value: 6, title: '成品工艺' },
])

export const typeListFun = () => [...stpeType(), ...craftTypes()]

/** Which registration found a defect. */
export const sourceList2 = optionRows([
  { value: 1, title: '收尾登记' },
  { value: 2, title: '质检登记' },
])

/** How near a day of delivery is; the days follow, but for the day itself. */
export const expireStatusFun = optionRows([
  { value: 0, label: '剩余' },
  { value: 1, label: '今天到期' },
  { value: 2, label: '仅剩' },
  { value: 3, label: '超过' },
])

/** The same with the time for cutting taken off; the days always follow. */
export const expireSubCutStatusFun = optionRows([
  { value: 0, label: '剩余' },
  { value: 1, label: '剩余' },
  { value: 2, label: '仅剩' },
  { value: 3, label: '超过' },
])
