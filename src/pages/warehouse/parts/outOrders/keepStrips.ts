import { majorsStripRefBatchUpdate, outOrderDetail } from '@/api/production/productionApi'
import { isSameCode } from '@/domain/options'
import type { OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { stripChoices, type StripChange } from '@/domain/warehouse/outOrders/outStrips'
import { sendOnce } from '@/utils/sending/sendOnce'

/** Keeps strips for a line, or what is cut off them; and frees others. */
export const keepStrips = ({ id: refId, outOrderId }: OutLineRow, changes: readonly StripChange[]) =>
  sendOnce(majorsStripRefBatchUpdate, { strips: JSON.stringify(changes), refId: refId! }, async ({ strips }) => {
    const line = (await outOrderDetail({ outOrderId: outOrderId! })).find(({ id }) => id === refId)
    const stored = (JSON.parse(strips) as StripChange[]).map(({ id }): StripChange => {
      const own = line?.storageStrips?.find((strip) => isSameCode(strip.id, id))
      return { id, outStatus: own ? stripChoices.taken : stripChoices.freed, cutNum: own?.cutNum || 0 }
    })
    return [{ strips: JSON.stringify(stored), refId }]
  })
