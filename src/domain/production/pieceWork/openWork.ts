// The good pieces that a worker is about to register at a workbench: worked out until he types them himself.
import { accAdd, accSub, type Quantity } from '../../arithmetic'
import { openAt, type TypedWork, type WorkbenchStep } from './feiStep'

/** The typed counts, with what defective and reworked pieces are taken from. */
interface OpenWork extends TypedWork {
  base: Quantity
}

export function openWork(step: WorkbenchStep): OpenWork {
  const open = openAt(step)
  return { base: open, quantity: open, inferiorQuantity: '', reworkQuantity: '' }
}

/** Nothing is worked out: the user types all of it. */
export const noWork = (): OpenWork => ({ base: '', quantity: '', inferiorQuantity: '', reworkQuantity: '' })

export function typeCount(work: OpenWork, field: keyof TypedWork, typed: string) {
  work[field] = typed
  if (field === 'quantity') return void (work.base = typed)
  const good = accSub(work.base, accAdd(work.inferiorQuantity, work.reworkQuantity))
  if (good >= 0) work.quantity = good
}
