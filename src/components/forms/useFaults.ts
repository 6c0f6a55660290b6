// What is wrong with a form, told under its fields: `<van-field v-model="fields.name" :error-message="wrong.name" />`.
import { computed, nextTick, ref } from 'vue'
import { firstFault, type Faults } from '@/domain/faults'
import { toast } from '@/utils/messages'

/** `reveal` opens the part of the form where a field is, if it has several. */
export function useFaults<Field extends string>(faults: () => Faults<Field>, reveal?: (field: string) => void) {
  const isTried = ref(false)

  /** By field. Nothing before the first try to send it; from then on each goes as soon as it is mended. */
  const wrong = computed(() => {
    const told = isTried.value ? Object.entries<string | false | undefined>(faults()).filter(([, fault]) => fault) : []
    return Object.fromEntries(told) as Partial<Record<Field, string>>
  })

  /** False when something has to be mended first: the user sees what. */
  function isRight() {
    const fault = firstFault(faults())
    isTried.value = !!fault
    if (!fault) return true
    reveal?.(Object.keys(wrong.value)[0])
    void nextTick(() => show(fault))
    return false
  }

  return { wrong, isRight }
}

function show(fault: string) {
  const told = [...document.querySelectorAll<HTMLElement>('.van-field__error-message')]
  const place = told.find((each) => each.offsetParent && each.textContent === fault)
  if (place) place.scrollIntoView({ block: 'center' })
  else toast(fault) // no field of its own
}
