import { productionSpotCheckAdd, productionSpotCheckList } from '@/api/production/productionOrderApi'
import type { SpotCheckFields } from '@/domain/deliveries/inspection/spotCheck'
import { store } from '@/store'
import { existence } from '@/utils/permission'
import { makeOnce } from '@/utils/sending/madeBefore'

const typed = ['type', 'quantity', 'resultType', 'problemQuantity', 'problemDetail'] as const

/** Tells of a spot check once, also when the answer to the first try got lost. */
export async function reportCheck(check: SpotCheckFields) {
  async function ownChecks() {
    if (!existence('spotCheckList')) return null
    const { data } = await productionSpotCheckList({ orderId: check.orderId, currentPage: 1, pageSize: 100 })
    return data.filter(({ username }) => username === store.user!.username)
  }
  await makeOnce(productionSpotCheckAdd, check, [...typed], ownChecks)
}
