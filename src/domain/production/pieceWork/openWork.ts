// The good pieces that a worker is about to register at a workbench: worked out until he types them himself.
import { accAdd, accSub, type Quantity } from '../../arithmetic'
import type { TypedWork } from './feiStep'

interface OpenWork extends TypedWork {
  /** The good pieces as typed last, else all that is open. */
  base: Quantity
}

export const openWork = (open: Quantity): OpenWork => ({
  base: open,
  quantity: open,
  inferiorQuantity: '',
  reworkQuantity: '',
})

/** Nothing is worked out: the user types all of it. */
export const noWork = (): OpenWork => ({ base: '', quantity: '', inferiorQuantity: '', reworkQuantity: '' })

/** What is typed as good stays while there is room for it beside the defective and reworked pieces. */
export function typeCount(work: OpenWork, open: Quantity, field: keyof TypedWork, typed: Quantity) {
  work[field] = typed
  if (field === 'quantity') return void (work.base = typed)
  const left = accSub(open, accAdd(work.inferiorQuantity, work.reworkQuantity))
  if (left >= 0) work.quantity = Number(work.base) > left ? left : work.base
}
