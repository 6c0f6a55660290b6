// Figures as they were typed: what is none is refused, before anything is booked.
import type { Quantity } from '@/domain/arithmetic'
import { isSome, type NumberRule } from '@/domain/numberRules'
import { Refusal } from './refusal'

export function figureIn(sent: Quantity, message = isSome.message, rule: NumberRule = isSome) {
  if (!rule(sent)) throw new Refusal(message)
  return Number(sent)
}
