import { computed, nextTick, reactive } from 'vue'
import { sampleProductionCategoryUpdate } from '@/api/styles/styleMaterialApi'
import { useDraft } from '@/components/forms/useDraft'
import {
  sampledStyleFields,
  sentStyle,
  type SampledStyle,
  type SampledStyleFields,
} from '@/domain/samples/factorySampling'
import { joinChanges } from '@/utils/changes/joinChanges'
import { merged, written } from '@/utils/changes/merging'
import { toastSuccess } from '@/utils/messages'
import { copyOf } from '@/utils/records'
import { posting } from '@/utils/sending/posting'
import { forgetRequests } from '@/utils/sending/requests'

const isSame = (one?: SampledStyleFields, other?: SampledStyleFields) =>
  written(sampledStyleFields(one)) === written(sampledStyleFields(other))

/**
 * What is changed of a style on its card is saved at once, on top of what colleagues have changed meanwhile. What comes
 * while that runs, like the next picture, is saved after it. What is not saved yet outlives a reload.
 */
export function useSavedStyle(style: () => SampledStyle, periodId: string, renew: () => Promise<boolean>) {
  const stored = () => copyOf(sampledStyleFields(style()))
  const open = reactive<{ mine?: SampledStyleFields; before?: SampledStyleFields }>({})
  const draft = useDraft(open, `sampled ${style().id}`)

  /** Answers what the server has taken. */
  const send = posting({ renew }, async () => {
    if (!(await renew())) return
    await nextTick() // the card has its style
    const [mine, now] = [copyOf(open.mine!), stored()]
    const joined = await joinChanges(mine, open.before!, now)
    open.mine = merged(open.mine, mine, joined.fields, (newer) => newer) as SampledStyleFields
    open.before = now
    const sent = copyOf(open.mine)
    if (isSame(sent, now)) return sent
    await sampleProductionCategoryUpdate(sentStyle(sent, periodId, style().id))
    toastSuccess('编辑成功')
    return sent
  })

  async function save(): Promise<void> {
    if (send.state.busy) return
    draft.sending = true
    const taken = await send().finally(() => (draft.sending = false))
    await nextTick()
    const isAll = isSame(open.mine, taken ?? stored()) // it may have arrived without an answer
    if (isAll) {
      forgetRequests(({ url }) => url === sampleProductionCategoryUpdate.url)
      Object.assign(open, { mine: undefined, before: undefined })
    } else if (taken) open.before = taken
    draft.refill(() => {}) // what was kept for a reload goes, too, even if the page has been left
    if (taken && !isAll) await save()
  }

  function change(changes: Partial<SampledStyleFields>) {
    open.before ??= stored()
    open.mine = { ...(open.mine ?? stored()), ...changes }
    void save()
  }

  if (open.mine) void save()
  return {
    fields: computed(() => open.mine ?? stored()),
    unsaved: computed(() => !!open.mine && !send.state.busy),
    change,
    save,
  }
}
