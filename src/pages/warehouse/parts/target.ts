import { depotConfigFind, getDepotDetail } from '@/api/warehouse/depotApi'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { faultInDepot } from '@/domain/warehouse/defects'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { foreignPosition, type PlacedStrip } from '@/domain/warehouse/positions'
import { toast } from '@/utils/messages'

/** Where goods go. */
export interface Target {
  depotId: Id
  depotDetailId: Id
  position: string
}

type Goods = Pick<PlacedStrip, 'depotType' | 'type'>

/** The scanned position, if it is one for these goods; else the user has been told. */
export async function targetFor(
  goods: readonly Goods[],
  { depotDetailId = '', position = '' }: ScannedCode,
): Promise<Target | undefined> {
  const [{ depotType: type }] = goods
  const found = await getDepotDetail({ id: depotDetailId, type })
  const fault = found ? await faultInTarget(goods, found.depotId) : foreignPosition[type]
  if (!fault) return { depotId: found!.depotId, depotDetailId, position }
  toast(fault)
}

/** Good pieces and defects keep to their depots. */
export async function faultInTarget(goods: readonly Goods[], depotId: Id) {
  const config = goods[0].depotType === goodsFamilies.garments ? await depotConfigFind() : null
  return config ? goods.map(({ type }) => faultInDepot(type, depotId, config)).find(Boolean) : undefined
}
