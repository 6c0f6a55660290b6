import { computed, inject, onScopeDispose, provide, type InjectionKey, type Ref } from 'vue'

/** Of each upload field in a form, the ids of the files that it still has to upload. */
export type WaitingFiles = Record<number, string[]>

const place: InjectionKey<() => Ref<string[]>> = Symbol('files of a draft')

/** The upload fields of a form keep their files with its draft: each finds its own again by its order. */
export function provideFiles(files: Ref<WaitingFiles>, changed: () => void) {
  const taken: boolean[] = []
  provide(place, () => {
    const free = taken.indexOf(false)
    const slot = free < 0 ? taken.length : free
    taken[slot] = true
    onScopeDispose(() => (taken[slot] = false))
    return computed({
      get: () => files.value[slot] ?? [],
      set(ids) {
        files.value[slot] = ids
        changed()
      },
    })
  })
}

/** For an upload field; nothing where its form has no draft. */
export const useDraftFiles = () => inject(place, undefined)?.()
