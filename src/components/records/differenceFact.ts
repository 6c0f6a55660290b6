import { Mul, type Quantity } from '@/domain/arithmetic'
import type { Fact } from './factList.vue'

/** A difference without its sign, which "多" and "少" tell. What is missing lies above 0, or below. */
export function differenceFact(
  label: string,
  difference: Quantity,
  missing: 'above' | 'below',
  share?: Quantity,
): Fact {
  const quantity = Number(difference) || 0
  const percent = share === undefined ? '' : `(${Math.trunc(Mul(share, 100))}%)`
  const isMissing = missing === 'above' ? quantity > 0 : quantity < 0
  if (!quantity) return [label, `0${percent}`]
  return [label, `${Math.abs(quantity)}${percent} ${isMissing ? '少' : '多'}`, isMissing ? 'refused' : 'done']
}
