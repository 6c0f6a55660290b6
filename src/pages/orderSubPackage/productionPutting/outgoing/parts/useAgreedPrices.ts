/*
 * Reads what the chosen factory gets for each colour and explains, when asked, why there is
 * nothing. `useRecord` is given `chosen` and does the loading; `prices` is what it holds, and
 * `fault` is meant to be asked before sending.
 */
import { computed } from 'vue'
import { categoryPriceList, isFirstOut } from '@/api/styles/styleMaterialApi'
import { useRecord } from '@/components/records/useRecord'
import { pricesOfColours } from '@/domain/production/puttingOut/outsourcedPutOut'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { priceStatuses, priceTypes } from '@/domain/styles/prices/factoryPrices'
import { toast } from '@/utils/messages'

/** What the chosen factory gets for each colour of the order's style. */
export function useAgreedPrices({ categoryId }: PurchaseToPutOut, colours: string[], chosen: () => number | '') {
  const load = async () => {
    const factoryId = chosen()
    if (!factoryId) return
    const [known, [style]] = await Promise.all([
      isFirstOut({ categoryId, factoryId, type: priceTypes.garment, color: colours.join() }),
      categoryPriceList({ categoryId, factoryId, currentPage: 1, pageSize: 10, isEnable: priceStatuses.inForce }),
    ])
    const prices = pricesOfColours(colours, style?.detail, known)
    // An answer for a factory that was left meanwhile must not complain about the one chosen now.
    if (!prices && factoryId === chosen()) toast('请联系相关负责人设置外发价格')
    return prices
  }
  const loaded = useRecord(load, { of: chosen })
  const prices = computed(() => loaded.data)

  /** Why there are none. */
  function fault() {
    // No text means no fault: the prices are there.
    if (prices.value) return
    // Asking for the reason also starts a failed reading again, which is why the user is then told
    // to wait.
    if (loaded.status === 'failed') void loaded.renew()
    return loaded.status === 'idle'
      ? '请在【款式价格】中的【外包生产价格】添加【价格】'
      : '正在读取外发价格，请稍候再试'
  }
  return { prices, fault }
}
