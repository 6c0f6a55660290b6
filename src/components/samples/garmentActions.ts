// What people do with sample garments wherever they see them listed.
import { computed, shallowRef, watch } from 'vue'
import { sampleClothesCancelMain, sampleClothesSetMain } from '@/api/sampleApi'
import type { RowAction } from '@/components/actions/actions'
import type { LabelledGarment } from '@/domain/labels/sampleLabels'
import { whereabouts, type SampleGarment } from '@/domain/samples/garment'
import { isAsSeen, type SeenGarment } from '@/domain/samples/handingOn'
import { joinIds } from '@/utils/lists'
import { ask, toast } from '@/utils/messages'
import { ownGarments, takeAll, takeOne } from './garmentMoves'

/** Nobody takes what he has already: of several it is named. */
export async function faultInTaking(garments: readonly Pick<SampleGarment, 'id' | 'sampleNum'>[]) {
  const own = await ownGarments()
  const held = garments.filter(({ id }) => own.has(id)).map(({ sampleNum }) => sampleNum)
  return held.length ? `不能领取自己的样衣${garments.length > 1 ? held.join('、') : ''}` : undefined
}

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
    calls: (garments) => take(garments, () => takeOne(garments[0])),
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

/** A style's main samples are shown first. */
export const choosingMain: readonly RowAction<SampleGarment>[] = [
  {
    text: '设置主样衣',
    right: 'sampleClothesSetMain',
    calls: (garments) => sampleClothesSetMain({ ids: joinIds(garments) }),
    says: '设置主样衣成功',
  },
  {
    text: '取消主样衣',
    undoes: 'takesBack',
    right: 'sampleClothesCancelMain',
    calls: (garments) => sampleClothesCancelMain({ ids: joinIds(garments) }),
    says: '取消主样衣成功',
  },
]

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
