import type { GarmentFilter } from '@/api/scannedCodes'
import type { PagedList } from '@/components/lists/usePagedList'

type Searched = Pick<
  PagedList<object, GarmentFilter & { deliveryId?: GarmentFilter['flowId'] }>,
  'filter' | 'search' | 'reset'
>

/** For the head of a list that scans search, too: whoever types looks for something else than what was scanned last. */
export const typedSearch = <List extends Searched>(list: List) => ({
  filter: list.filter as List['filter'],
  search() {
    Object.assign(list.filter, { flowId: '', deliveryId: '' })
    return list.search()
  },
  reset: () => list.reset(),
})
