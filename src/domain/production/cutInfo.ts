// How the fabric of a putting-out is cut. Fei tickets are made only when all of it is known.
import type { Quantity } from '../arithmetic'
import { isBetween, isPositive } from '../numberRules'

export interface CutInfo {
  cutBreadth: number | string
  useRate: number | string
  markerLength: number | string
  usage: number | string
}

export const blankCutInfo: CutInfo = { cutBreadth: '', useRate: '', markerLength: '', usage: '' }

const between = (least: number, most: number) => (typed: Quantity) => isBetween(typed, least, most)

export const cutInfoFields: {
  name: keyof CutInfo
  label: string
  fits: (typed: Quantity) => boolean
  fault: string
}[] = [
  { name: 'cutBreadth', label: '裁货幅宽', fits: between(0.2, 2), fault: '裁货副宽不能大于2或小于0.2' },
  { name: 'useRate', label: '利用率', fits: between(50, 100), fault: '利用率不能大于100%或小于50%' },
  { name: 'markerLength', label: '唛架长度', fits: between(0.1, 14), fault: '唛架长度不能大于14或小于0.1' },
  {
    name: 'usage',
    label: '每件用量',
    fits: isPositive,
    fault: '每件用量，只能输入正整数和正小数，且不为0，不为空格',
  },
]

/** The first field that is out of bounds; empty ones may stay empty. */
export const wrongCutInfo = (info: CutInfo) =>
  cutInfoFields.find(({ name, fits }) => info[name] !== '' && !fits(info[name]))

export const missingCutInfo = (info: CutInfo) => cutInfoFields.find(({ name }) => !Number(info[name]))
