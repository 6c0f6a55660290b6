import { computed, ref } from 'vue'
import { addProductionExtraFee } from '@/api/production/productionApi'
import type { PagedList } from '@/components/lists/usePagedList'
import { isOut, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { forgetRequests, openRequests } from '@/utils/sending/requests'
import type { lineCalls } from './lineCalls'

/** What a factory pays for material that it got once more. It is registered as soon as that has left. */
export function useFee(
  { charge, openIssues }: Pick<ReturnType<typeof lineCalls>, 'charge' | 'openIssues'>,
  list: Pick<PagedList<OutLineRow>, 'rows'>,
) {
  const isMissing = ref(false)

  /** Also after a lost answer, or when the app was closed between the two. */
  const isOwed = computed(() => !!charge && list.rows.some(isOut) && (isMissing.value || openIssues().length > 0))

  async function register(lines: readonly OutLineRow[]) {
    if (!charge) return
    isMissing.value = true
    forgetRequests(openRequests().filter(({ url }) => url === addProductionExtraFee.url)) // no line is charged twice
    await charge(lines)
    isMissing.value = false
    forgetRequests(openIssues())
  }

  return { isOwed, register }
}
