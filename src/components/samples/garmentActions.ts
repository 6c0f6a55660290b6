// What people do with sample garments wherever they see them listed.
import { computed, shallowRef, watch } from 'vue'
import { sampleClothesRecordAdd, sampleClothesRecordBatchGet, sampleClothesSelfList } from '@/api/sampleApi'
import { sampleClothesDetail } from '@/api/styles/styleMaterialApi'
import type { RowAction } from '@/components/actions/actions'
import type { Id } from '@/domain/id'
import type { LabelledGarment } from '@/domain/labels/sampleLabels'
import { whereabouts, type SampleGarment } from '@/domain/samples/garment'
import { isAsSeen, taken, type SeenGarment } from '@/domain/samples/handingOn'
import { store } from '@/store'
import { ask, toast } from '@/utils/messages'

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

/** These have moved since the user has scanned them. */
export const tellMoved = (garments: readonly SampleGarment[]) =>
  void (garments.length && toast(`${garments.map(whereabouts).join('，')}，请重新扫描`))

/** For a list. Whoever was too late takes a garment from its new holder only when he says so. */
export function useTaking() {
  const tried = new Map<number, SeenGarment>()

  async function take(garments: SampleGarment[], call: () => Promise<unknown>) {
    garments.forEach((garment) => tried.set(garment.id, garment))
    await call()
    garments.forEach(({ id }) => tried.delete(id))
  }

  const taking: RowAction<SampleGarment> = {
    text: '领取',
    right: 'sampleClothesRecordAdd',
    fault: faultInTaking,
    async asks(garments) {
      const moved = garments.filter((garment) => tried.has(garment.id) && !isAsSeen(garment, tried.get(garment.id)))
      return !moved.length || ask(`${moved.map(whereabouts).join('，')}，确定领取吗?`)
    },
    calls: (garments) =>
      take(garments, () => {
        const [{ id, recordId }] = garments
        return sampleClothesRecordAdd({ sampleClothesId: id, id: recordId, status: 0 })
      }),
    says: '领取成功',
  }
  const takingTicked: RowAction<SampleGarment> = {
    ...taking,
    right: 'sampleClothesRecordBatchApply',
    calls: (garments) => take(garments, () => takeAll(garments)),
  }
  return { taking, takingTicked }
}

/** For `<hand-on-dialog>`: the garment that the user hands on. The dialog closes when somebody else was faster. */
export function useHandingOn(list: { rows: SampleGarment[]; renew(): unknown }) {
  const chosen = shallowRef<SeenGarment>()
  const handed = computed(() => list.rows.find((garment) => isAsSeen(garment, chosen.value)))
  const handOn = ([garment]: SampleGarment[]) => void (chosen.value = garment)
  const close = () => void (chosen.value = undefined)
  watch(handed, (garment) => garment || close())
  function done() {
    close()
    void list.renew()
  }
  return { handed, handOn, close, done }
}

/** For `<sample-labels>`: the garments whose labels are to be printed, and the action that puts them there. */
export function usePrinting() {
  const printed = shallowRef<LabelledGarment[]>([])
  const printing = {
    text: '打印',
    none: '请选择样衣',
    opens: (garments: LabelledGarment[]) => void (printed.value = garments),
  }
  return { printed, printing }
}
