import { ref, watch } from 'vue'
import { assistItemCommon, getDetail } from '@/api/styles/styleMaterialApi'
import { askedAnew, type AssistItem } from '@/domain/assistItem'
import { assetFieldsOf, type Asset } from '@/domain/office/asset'
import { isSameCode, type Code } from '@/domain/options'
import { copyOf } from '@/utils/records'

interface Form {
  classId: Code
  /** What the class wants to know, and which class that was. */
  items: AssistItem[]
  askedBy: Code
}

/** Another class of assets asks for other things: what was answered for the former one goes. */
export function useAssetItems(form: Form, draft: { refill(fill: () => void): void }, asset?: Asset) {
  const status = ref<'loading' | 'failed' | 'idle'>('idle')
  /** What was answered before, and comes back with its class. */
  let own: AssistItem[] | undefined

  async function itemsOf(classId: Code): Promise<AssistItem[]> {
    if (!classId) return []
    if (!asset || !isSameCode(classId, asset.classId)) return assistItemCommon({ type: 2, refId: classId })
    return own ?? getDetail({ classId, refId: asset.id, type: 2 })
  }

  async function load() {
    const { classId } = form
    const isAsked = isSameCode(classId, form.askedBy) // in a draft that came back
    status.value = isAsked ? 'idle' : 'loading'
    if (isAsked && (asset || !classId)) return
    const items = await itemsOf(classId).catch(() => undefined)
    if (!isSameCode(classId, form.classId)) return
    if (!isAsked) status.value = items ? 'idle' : 'failed' // the request layer has told why
    if (!items) return
    const asked = { items: askedAnew(copyOf(items), isAsked ? form.items : []), askedBy: classId }
    if (!asset || own || !isSameCode(classId, asset.classId)) return void Object.assign(form, asked)
    own = items
    draft.refill(() => Object.assign(form, assetFieldsOf(asset), asked))
  }
  watch(() => form.classId, load, { immediate: true })

  return { status, load }
}
