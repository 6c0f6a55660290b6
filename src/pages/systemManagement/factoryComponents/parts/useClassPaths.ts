import { computed } from 'vue'
import { allStyleClassRows } from '@/components/selects/sharedRows'
import type { Code } from '@/domain/options'
import { classPaths } from '@/domain/styles/styleClass'

/** What a class of garments is called with those above it. */
export function useClassPaths() {
  allStyleClassRows.need()
  const paths = computed(() => classPaths(allStyleClassRows.rows.value ?? []))
  return (id: Code) => paths.value.get(String(id)) ?? ''
}
