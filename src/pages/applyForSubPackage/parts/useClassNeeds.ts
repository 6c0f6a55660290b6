import { ref, watch } from 'vue'
import { askedAnew, type AssistItem } from '@/domain/assistItem'
import type { ProofItem } from '@/domain/finance/bookkeeping'
import { isSameCode, type Code } from '@/domain/options'
import { dropFiles } from '@/platform/files/waitingFiles'
import { itemsKnown, proofsKnown } from './lastKnown'

interface Form {
  reimbursementClassId: Code
  /** What the class wants to see and to know, and which class that was. */
  proofs: ProofItem[]
  items: AssistItem[]
  askedBy: Code
  /** Pictures on their way. */
  waiting: Record<string, string[]>
}

/**
 * Another class of expenses asks for other things: what was there for the former one goes. Those of the class that the entry was
 * stored with (`known`) came with it; those that a draft brings back are asked for again.
 */
export function useClassNeeds(form: Form, known: Code = '') {
  const status = ref<'loading' | 'failed' | 'idle'>('idle')

  async function load() {
    const id = form.reimbursementClassId
    const isMeant = () => isSameCode(id, form.reimbursementClassId)
    const isAsked = isSameCode(id, form.askedBy)
    status.value = isAsked ? 'idle' : 'loading'
    if (isAsked && isSameCode(id, known)) return
    try {
      const [proofs, items] = id
        ? await Promise.all([proofsKnown({ id }), itemsKnown({ type: 1, refId: id })])
        : [[], []]
      if (!isMeant()) return
      const { proofs: shown, items: answered } = isAsked ? form : { proofs: [], items: [] }
      form.proofs = proofs.map((proof) => ({
        ...proof,
        img: shown.find(({ name }) => name === proof.name)?.img ?? proof.img ?? [],
      }))
      form.items = askedAnew(items, answered)
      status.value = 'idle'
      if (isAsked) return
      form.askedBy = id
      void dropFiles(...Object.values(form.waiting).flat())
      form.waiting = {}
    } catch {
      if (isMeant() && !isAsked) status.value = 'failed' // the request layer has told why
    }
  }
  watch(() => form.reimbursementClassId, load, { immediate: true })

  return { status, load }
}
