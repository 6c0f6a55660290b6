import { handoverAdd } from '@/api/productionApi'
import type { HandoverLine, HandoverRequest } from '@/domain/production/handover'
import { toast } from '@/utils/messages'

/** A bundle or SKU that can be handed over or received, with the quantity that the user may correct. */
export interface Tickable extends Omit<HandoverRequest, 'handover'> {
  id: number
  quantity: number | string
  checked?: boolean
}

export const ticked = <Row extends object>(row: Row) => ({ ...row, checked: true })

interface Way<Row> {
  /** What to say when nothing is ticked. */
  nothing: string
  /** What is wrong with a ticked row; one stops them all. */
  faultIn: (row: Row) => string | undefined | false
  lineOf: (row: Row) => HandoverLine
}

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
