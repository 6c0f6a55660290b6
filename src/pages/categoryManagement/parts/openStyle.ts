import { openPage } from '@/platform/pages/navigation'
import { existence } from '@/utils/permission'

/** Who may look at a style, by the list that it stands in: the `type` of its page. */
const rights = {
  1: 'categoryDetail',
  2: 'categoryDraftDetail',
  4: 'purchasedDraftCategoryGetDetail',
  5: 'purchasedCategoryGetDetail',
} as const

export function openStyle({ id }: { id: number }, type: keyof typeof rights) {
  if (existence(rights[type])) void openPage('pages/categoryManagement/categoryDetail', { ids: id, type })
}
