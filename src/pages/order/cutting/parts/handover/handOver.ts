import { computed, ref, type Ref } from 'vue'
import { handoverAdd } from '@/api/production/productionApi'
import type { Quantity } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import type { HandoverLine, HandoverRequest, WaitingBundle } from '@/domain/production/handover'
import { toast } from '@/utils/messages'
import type { Bookings } from '@/utils/sending/bookings'

/** A bundle or SKU that can be handed over or received, with the quantity that the user may correct. */
interface Tickable extends Omit<HandoverRequest, 'handover'> {
  id: number
  quantity: number | string
  checked?: boolean
}

export const ticked = <Row extends object>(row: Row) => ({ ...row, checked: true })

/**
 * What waits for a hand-over. Read again, a row that is still the same keeps what was ticked and typed. The rest of another
 * one waits until it is typed: a second tap must not book it.
 */
export function useWaiting<Row extends Tickable>(
  read: () => Promise<Row[]>,
  giveUp: () => void,
  /** Bundles go as a whole, even if fewer pieces came. */
  areBundles = false,
) {
  const rows = ref() as Ref<Row[] | undefined>
  let told = new Set<string>()
  let waiting = new Map<number, Quantity>()

  async function load() {
    const found = await read()
    const isSame = (row: Row) => told.has(JSON.stringify(row))
    const shown = found.map((row) => {
      const before = rows.value?.find(({ id }) => id === row.id)
      return before ? (isSame(row) ? before : { ...row, checked: before.checked, quantity: '' }) : row
    })
    waiting = new Map(found.map(({ id, quantity }) => [id, quantity]))
    told = new Set(found.map((row) => JSON.stringify(row)))
    rows.value = shown
  }

  const books = (): Bookings => {
    const ticked = rows.value?.filter(({ checked }) => checked) ?? []
    return Object.fromEntries(
      ticked.map(({ id, quantity }) => [id, [waiting.get(id), -Number(areBundles ? waiting.get(id) : quantity)]]),
    )
  }

  /** Less is typed than a ticked row holds. */
  const isPart = computed(() =>
    rows.value?.some(({ id, checked, quantity }) => checked && quantity && Number(quantity) < Number(waiting.get(id))),
  )

  load().catch(giveUp)
  return { rows, load, books, isPart }
}

interface Way<Row> {
  /** What to say when nothing is ticked. */
  nothing: string
  /** What is wrong with a ticked row; one stops them all. */
  faultIn: (row: Row) => string | undefined | false
  lineOf: (row: Row) => HandoverLine
}

/** A bundle goes with its fei ticket. */
export const asBundles = (act: Pick<HandoverLine, 'type' | 'businessType'>): Way<WaitingBundle> => ({
  nothing: '请选择交货菲票',
  faultIn: ({ quantity, number }) => !isPositiveWhole(quantity) && `请输入扎号${number}的交货数量(正整数)`,
  lineOf: ({ id, quantity }) => ({ ...act, refId: id, number: quantity }),
})

/** Posts the ticked rows together. True when it is done. */
export async function handOver<Row extends Tickable>(rows: readonly Row[], { nothing, faultIn, lineOf }: Way<Row>) {
  const ticked = rows.filter(({ checked }) => checked)
  const fault = ticked.length ? ticked.map(faultIn).find(Boolean) : nothing
  if (fault) {
    toast(fault)
    return false
  }
  const { outBatchId, productionOrderId, purchaseOrderId } = ticked[0]
  const handover = JSON.stringify(ticked.map(lineOf))
  await handoverAdd({ handover, outBatchId, productionOrderId, purchaseOrderId })
  return true
}
