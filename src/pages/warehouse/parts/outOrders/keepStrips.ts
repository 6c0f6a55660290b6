import { majorsStripRefBatchUpdate, outOrderDetail } from '@/api/production/productionApi'
import { isSameCode } from '@/domain/options'
import type { OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { stripChoices, type StripChange } from '@/domain/warehouse/outOrders/outStrips'
import { sendOnce } from '@/utils/sending/sendOnce'

/** The line as the server holds it now; nothing when it was deleted. */
export const newestLine = async ({ id, outOrderId }: OutLineRow) =>
  (await outOrderDetail({ outOrderId: outOrderId! })).find((line) => line.id === id)

/** Keeps strips for a line, or what is cut off them; and frees others. */
export const keepStrips = ({ id: refId, outOrderId }: OutLineRow, changes: readonly StripChange[]) =>
  sendOnce(majorsStripRefBatchUpdate, { strips: JSON.stringify(changes), refId: refId! }, async ({ strips }) => {
    const line = await newestLine({ id: refId, outOrderId })
    const stored = (JSON.parse(strips) as StripChange[]).map(({ id }): StripChange => {
      const own = line?.storageStrips?.find((strip) => isSameCode(strip.id, id))
      return { id, outStatus: own ? stripChoices.taken : stripChoices.freed, cutNum: own?.cutNum || undefined }
    })
    return [{ strips: JSON.stringify(stored), refId }]
  })
