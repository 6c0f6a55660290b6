import { depotConfigFind } from '@/api/warehouse/depotApi'
import type { DepotConfig } from '@/domain/warehouse/positions'
import { toast } from '@/utils/messages'

/** The depot that is set for some kind of stock-in. Without one the user learns it at once, and when he books. */
export function useDefaultDepot(kind: keyof DepotConfig, missing: string) {
  async function find() {
    const depot = (await depotConfigFind())?.[kind]
    if (!depot) toast(missing)
    return depot
  }
  void find()
  return find
}
