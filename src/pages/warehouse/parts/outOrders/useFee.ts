import { computed, ref } from 'vue'
import { addProductionExtraFee } from '@/api/production/productionApi'
import type { PagedList } from '@/components/lists/usePagedList'
import { isOut, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { forgetRequests, isInDoubt } from '@/utils/sending/requests'
import type { lineCalls } from './lineCalls'

/** What a factory pays for material that it got once more. It is registered as soon as that has left. */
export function useFee(
  { charge, isIssue }: Pick<ReturnType<typeof lineCalls>, 'charge' | 'isIssue'>,
  list: Pick<PagedList<OutLineRow>, 'rows'>,
) {
  const isMissing = ref(false)

  /** Also after a lost answer, or when the app was closed between the two. */
  const isOwed = computed(() => !!charge && list.rows.some(isOut) && (isMissing.value || isInDoubt(isIssue)))

  async function register(lines: readonly OutLineRow[]) {
    if (!charge) return
    isMissing.value = true
    forgetRequests(({ url }) => url === addProductionExtraFee.url) // no line is charged twice
    await charge(lines)
    isMissing.value = false
    forgetRequests(isIssue)
  }

  return { isOwed, register }
}
