import { reactive, watch } from 'vue'
import { posting } from '@/utils/sending/posting'
import { useDraft } from './useDraft'

interface Options<Value> {
  /** What its record says. */
  known: () => Value
  /** What the server holds by now; nothing when the record is gone. */
  newest: () => Promise<Value | undefined>
  send: (value: Value) => Promise<unknown>
  renew?: () => unknown
}

/** A field on a card that is saved as soon as it is left. If it is left again meanwhile, that is sent next. */
export function useSavedField<Value>(name: string, { known, newest, send, renew }: Options<Value>) {
  const field = reactive({ value: known() }) as { value: Value }
  const draft = useDraft(field, name)
  watch(known, (value) => draft.typed || draft.refill(() => (field.value = value))) // else it is joined when it is saved

  async function fields() {
    const value = await newest()
    return value === undefined ? undefined : { value }
  }
  const post = posting({ draft, newest: fields, renew }, () => send(field.value))
  let last: Promise<unknown> = Promise.resolve()
  const save = () => (last = last.catch(() => undefined).then(() => draft.typed && post()))

  return {
    field,
    save,
    choose(value: Value) {
      field.value = value
      return save()
    },
  }
}
