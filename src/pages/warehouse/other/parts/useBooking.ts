import { reactive } from 'vue'
import type { addStock } from '@/api/warehouse/stockApi'
import { useDraft } from '@/components/forms/useDraft'
import type { Quantity } from '@/domain/arithmetic'
import { faultInAmount } from '@/domain/warehouse/goods'
import { without } from '@/utils/lists'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'
import { receiveOnce } from '../../parts/receipts/receiveOnce'

export interface BookedGoods {
  number: Quantity
  opeDesc: string
  check: boolean
}

export const noAmount = '勾选的数据缺少入库数量'

interface Goods<Row> {
  kind: Parameters<typeof receiveOnce>[2]
  /** What is sent of a row. */
  entryOf: (row: Row) => object
  faultIn?: (row: Row) => string | undefined
  /** Does what else belongs to booking them, before and after `receive`. */
  books?: (rows: Row[], receive: () => Promise<void>) => Promise<unknown>
  success: string
}

/** Goods that are to come into stock without a document. What is ticked is booked. */
export function useBooking<Row extends BookedGoods>({
  kind,
  entryOf,
  faultIn = ({ number }) => faultInAmount(number, noAmount),
  books = (_rows, receive) => receive(),
  success,
}: Goods<Row>) {
  const list = reactive({ rows: [] }) as { rows: Row[] }
  const draft = useDraft(list)
  const ticked = () => list.rows.filter(({ check }) => check)

  /** Answers the rows that are left. */
  const post = posting({ draft }, async (action: typeof addStock) => {
    const rows = ticked()
    const fault = rows.length ? rows.map(faultIn).find(Boolean) : '请勾选数据'
    if (fault) return void toast(fault)
    const sent = rows.map(entryOf)
    await books(rows, () => receiveOnce(action, { detail: JSON.stringify(sent) }, kind))
    // Another window may have put the same rows there anew meanwhile.
    const left = without(list.rows, sent, entryOf) ?? list.rows.filter((row) => !rows.includes(row))
    list.rows = []
    toastSuccess(success)
    return left
  })

  async function book(action: typeof addStock) {
    const left = await post(action)
    if (left) list.rows = left // typed still, when the draft of the others has ended
  }

  const removeTicked = () => (list.rows = list.rows.filter(({ check }) => !check))

  return { list, book, removeTicked }
}
