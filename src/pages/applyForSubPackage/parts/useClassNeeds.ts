import { ref, watch } from 'vue'
import { answerable, type AssistItem } from '@/domain/assistItem'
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

/** Another class of expenses asks for other things: what was there for the former one goes. */
export function useClassNeeds(form: Form) {
  const status = ref<'loading' | 'failed' | 'idle'>('idle')

  async function load() {
    const id = form.reimbursementClassId
    const isMeant = () => isSameCode(id, form.reimbursementClassId)
    if (isSameCode(id, form.askedBy)) return void (status.value = 'idle')
    status.value = 'loading'
    try {
      const [proofs, items] = id
        ? await Promise.all([proofsKnown({ id }), itemsKnown({ type: 1, refId: id })])
        : [[], []]
      if (!isMeant()) return
      form.proofs = proofs.map((proof) => ({ ...proof, img: proof.img ?? [] }))
      form.items = items.map(answerable)
      form.askedBy = id
      void dropFiles(...Object.values(form.waiting).flat())
      form.waiting = {}
      status.value = 'idle'
    } catch {
      if (isMeant()) status.value = 'failed' // the request layer has told why
    }
  }
  watch(() => form.reimbursementClassId, load, { immediate: true })

  return { status, load }
}
