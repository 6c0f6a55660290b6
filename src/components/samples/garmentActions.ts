// What people do with sample garments wherever they see them listed.
import { shallowRef } from 'vue'
import { sampleClothesRecordAdd, sampleClothesRecordBatchGet, sampleClothesSelfList } from '@/api/sampleApi'
import { sampleClothesDetail } from '@/api/styleMaterialApi'
import type { RowAction } from '@/components/actions/actions'
import type { Id } from '@/domain/codes/scannedCode'
import { taken, type SampleGarment } from '@/domain/samples/garment'
import { store } from '@/store'

/** The ids of the garments that the user has. */
export async function ownGarments() {
  const held = await sampleClothesSelfList({ currentPage: 1, pageSize: 1000, userId: store.user!.userId })
  return new Set(held.map(({ id }) => id))
}

/** Nobody takes what he has already. */
export async function faultInTaking(garments: readonly Pick<SampleGarment, 'id'>[]) {
  const own = await ownGarments()
  return garments.some(({ id }) => own.has(id)) ? '不能领取自己的样衣' : undefined
}

/** A garment by its label, as it is now. */
export async function findGarment(id: Id) {
  const { data } = await sampleClothesDetail({ id })
  return data || undefined
}

export const takeAll = (garments: readonly SampleGarment[]) =>
  sampleClothesRecordBatchGet({
    jsonStr: JSON.stringify(garments.map((garment) => taken(garment, store.user!.userId))),
  })

export const taking: RowAction<SampleGarment> = {
  text: '领取',
  right: 'sampleClothesRecordAdd',
  fault: faultInTaking,
  calls: ([{ id, recordId }]) => sampleClothesRecordAdd({ sampleClothesId: id, id: recordId, status: 0 }),
  says: '领取成功',
}

export const takingTicked: RowAction<SampleGarment> = {
  ...taking,
  right: 'sampleClothesRecordBatchApply',
  calls: takeAll,
}

/** For `<sample-labels>`: the garments whose labels are to be printed, and the action that puts them there. */
export function usePrinting() {
  const printed = shallowRef<SampleGarment[]>([])
  const printing = {
    text: '打印',
    none: '请选择样衣',
    opens: (garments: SampleGarment[]) => void (printed.value = garments),
  }
  return { printed, printing }
}
