import type { DOMPurify } from 'dompurify'
import { computed, shallowRef } from 'vue'

const cleaner = shallowRef<DOMPurify>()

/** Markup without whatever could act by itself or change the page around it; nothing until the cleaner has come. */
export function useCleanMarkup(html: () => string | null | undefined) {
  if (!cleaner.value) void import('dompurify').then((module) => (cleaner.value = module.default))
  return computed(() =>
    cleaner.value?.sanitize(html() ?? '', {
      USE_PROFILES: { html: true },
      FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
      FORBID_ATTR: ['id', 'class'],
    }),
  )
}
