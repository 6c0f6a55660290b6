// What changes in one of a delivery's lists of strips, and concerns the other.
import { storageDelete, storageUpdateAveOutMeter } from '@/api/warehouse/depotApi'
import { averageMetres, type ConfirmedStrip, type MeasuredStrip } from '@/domain/warehouse/purchases/strip'
import { isKilograms } from '@/domain/warehouse/units'
import { toastSuccess } from '@/utils/messages'

export type ConfirmedRow = ConfirmedStrip &
  MeasuredStrip & {
    /** What had been measured when its change began. */
    edited?: MeasuredStrip
  }

/** Each confirmed strip keeps the average of all. What was done before holds without it, too. */
export const storeAverage = (strips: readonly ConfirmedRow[], aveOutMeter = averageMetres(strips)) =>
  storageUpdateAveOutMeter({ ids: strips.map(({ refId }) => refId).join(), aveOutMeter }).catch(() => undefined)

export async function removeStrip(id: number, confirmed: readonly ConfirmedRow[], unit: number) {
  await storageDelete({ id })
  toastSuccess('删除成功!')
  const left = confirmed.filter((each) => each.id !== id)
  if (isKilograms(unit) && left.length) await storeAverage(left)
}
