// The bundles of an order in the workshop: those on which nobody has the chosen step yet, to be ticked and given out.
import { computed, ref } from 'vue'
import { carBatchDistributeDetail } from '@/api/production/productionApi'
import { useRecord, type LoadedRecord } from '@/components/records/useRecord'
import type { Id } from '@/domain/id'
import type { BundleAtWork } from '@/domain/production/feiTicket'
import { dropDuplicate } from '@/utils/lists'

const asRow = (bundle: BundleAtWork) => ({
  ...bundle,
  code: bundle.categoryNum + bundle.color + bundle.size,
  given: String(bundle.stepId || '').split(','),
  checked: false,
})

type FreeBundle = ReturnType<typeof asRow>

interface Work {
  steps: { id: number; name: string }[]
  step?: Work['steps'][number]
  bundles: FreeBundle[]
  chosenColors: string[]
}

/** Nothing is offered while there is nobody to give it to. */
export function useFreeBundles(worker: () => Id | undefined) {
  const order = ref<Id>('')

  /** What was chosen and ticked stays so when the same bundles are read again. */
  const record: LoadedRecord<Work> = useRecord(async (): Promise<Work> => {
    const userId = worker()
    const asked = order.value && userId
    const found = await (asked ? carBatchDistributeDetail({ productionOrderId: order.value, userId }) : null)
    const before = record.data
    const tickedBefore = new Set(before?.bundles.filter(({ checked }) => checked).map(({ id }) => id))
    const steps = dropDuplicate(found?.step || [], 'name')
    return {
      steps,
      step: steps.find(({ id }) => id === before?.step?.id) ?? steps[0],
      bundles: (found?.feiDetail || []).map((row) => ({ ...asRow(row), checked: tickedBefore.has(row.id) })),
      chosenColors: before?.chosenColors ?? [],
    }
  })

  const isFree = ({ given }: FreeBundle) => !!record.data?.step && !given.includes(String(record.data.step.id))
  const free = computed(() => record.data?.bundles.filter(isFree) ?? [])
  const ticked = computed(() => free.value.filter(({ checked }) => checked))
  const colors = computed(() => dropDuplicate(record.data?.bundles ?? [], 'color').map(({ color }) => color))

  /** What is there belongs to another order or worker. */
  function load() {
    record.data = undefined
    return record.renew()
  }

  function show(orderId: Id) {
    order.value = orderId
    return load()
  }

  function chooseStep(id: Id) {
    const data = record.data!
    data.step = data.steps.find((step) => step.id === id)!
    data.bundles.forEach((bundle) => (bundle.checked = false))
  }

  /** What was ticked has been given out. */
  function startAgain() {
    const data = record.data!
    chooseStep(data.steps[0].id)
    data.chosenColors = []
  }

  const isChosen = (color: string) => {
    const chosen = record.data!.chosenColors
    return color === '全部' ? chosen.length === colors.value.length : chosen.includes(color)
  }

  /** Ticks the bundles of the chosen colours, and no others. */
  function chooseColor(color: string) {
    const data = record.data!
    const others = data.chosenColors.filter((each) => each !== color)
    if (color === '全部') data.chosenColors = colors.value
    else data.chosenColors = isChosen(color) ? others : [...others, color]
    free.value.forEach((bundle) => (bundle.checked = data.chosenColors.includes(bundle.color)))
  }

  /** Ticks the bundle with this ticket; answers why it can't be given out. */
  function tick(num: string) {
    const bundle = record.data?.bundles.find((each) => each.num === num)
    if (!bundle) return '请先接收,后分配'
    if (!isFree(bundle)) return '该工序已分配'
    bundle.checked = true
  }

  const holds = (num: string) => !!record.data?.bundles.some((each) => each.num === num)

  return { order, record, free, ticked, colors, load, show, chooseStep, startAgain, isChosen, chooseColor, tick, holds }
}
