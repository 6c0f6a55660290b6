import { computed } from 'vue'
import { PatternCategoryClassList } from '@/api/processingFactoryApi'
import { sharedRows } from '@/components/choices/sharedRows'
import type { Code } from '@/domain/options'
import { classPaths } from '@/domain/styles/styleClass'

const classes = sharedRows(() => PatternCategoryClassList({ parentNum: '-1', useStatus: 4 }))

/** All classes of garments, also those that are switched off, and what each is called with those above it. */
export function useClassPaths() {
  classes.need()
  const paths = computed(() => classPaths(classes.rows.value ?? []))
  return { classes: classes.rows, pathOf: (id: Code) => paths.value.get(String(id)) ?? '' }
}
