// Rework that the workshop orders on one bundle: a line for each step that is to be done again.
import type { Quantity } from '../arithmetic'
import { isPositiveAmount, isPositiveWhole } from '../numberRules'
import type { GoodsInWork } from './stepProgress'

export interface ReworkLine {
  stepName: string
  price: number | string
  quantity: number | string
  /** The worker who does it again. */
  registerUser: number | ''
  memo: string
}

/** What can be ordered: each step goes back to the first worker who holds it. */
export const reworkLines = ({ step }: Pick<GoodsInWork, 'step'>): ReworkLine[] =>
  step.map(({ name, registerUser: [first] }) => ({
    stepName: name,
    price: 0,
    quantity: Number(first?.distributQuantity) || '',
    registerUser: first?.registerUser ?? '',
    memo: '',
  }))

const tooMuch = '请输入少于1000且最多保留两位的数'

const hint = (missing: string, isRight: (typed: Quantity) => boolean, wrong: string) => (typed: Quantity) => {
  if ((typed ?? '') === '') return missing
  if (Number(typed) >= 1000) return tooMuch
  if (Number(typed) <= -1000) return '请输入大于-1000且最多保留两位的数'
  return isRight(typed) ? undefined : wrong
}

/** What is said while a field is typed into. */
export const priceHint = hint(
  '请输入价格',
  (typed) => /^\d+(\.\d{1,2})?$/.test(String(typed)),
  '只能输入正整数和正小数，不为空格',
)
export const quantityHint = hint('请输入数量', isPositiveWhole, '只能输入正整数，且不为0，不为空格')

/** Why the lines can't be ordered. */
export function faultInRework(lines: readonly ReworkLine[]) {
  for (const { stepName, price, quantity, registerUser } of lines) {
    const step = `工序:(${stepName})，`
    if (!registerUser) return `${step}没有分配人`
    if (!isPositiveAmount(price)) return `${step}请输入最多保留两位小数的值`
    if (Number(price) >= 1000) return tooMuch
    if (!(Number(quantity) > 0)) return `${step}没有输入数量`
  }
}
