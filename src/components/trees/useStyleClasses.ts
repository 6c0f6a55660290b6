import { shallowRef } from 'vue'
import { categoryClassList } from '@/api/styleClassApi'
import { enabledClasses, type ClassChoice } from '@/domain/styles/styleClass'

/** The classes that styles can have, for a tree or cascade; nothing until they have come. */
export function useStyleClasses() {
  const classes = shallowRef<ClassChoice[]>()
  categoryClassList({}).then(
    (all) => (classes.value = enabledClasses(all)),
    () => (classes.value = []),
  )
  return classes
}
