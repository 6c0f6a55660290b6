import { reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import type { Quantity } from '@/domain/arithmetic'
import { faultInAmount } from '@/domain/warehouse/goods'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'

export interface BookedGoods {
  number: Quantity
  opeDesc: string
  check: boolean
}

export const noAmount = '勾选的数据缺少入库数量'

/** Goods that are to come into stock without a document. What is ticked is booked. */
export function useBooking<Row extends BookedGoods>(
  success: string,
  faultIn: (row: Row) => string | undefined = ({ number }) => faultInAmount(number, noAmount),
) {
  const list = reactive({ rows: [] }) as { rows: Row[] }
  const draft = useDraft(list)
  const ticked = () => list.rows.filter(({ check }) => check)

  type Send = (rows: Row[]) => Promise<unknown>

  /** Answers the rows that are left. */
  const post = posting({ draft }, async (send: Send) => {
    const rows = ticked()
    const fault = rows.length ? rows.map(faultIn).find(Boolean) : '请勾选数据'
    if (fault) return void toast(fault)
    await send(rows)
    const left = list.rows.filter((row) => !rows.includes(row))
    list.rows = []
    toastSuccess(success)
    return left
  })

  async function book(send: Send) {
    const left = await post(send)
    if (left) list.rows = left // typed still, when the draft of the others has ended
  }

  const removeTicked = () => (list.rows = list.rows.filter(({ check }) => !check))

  return { list, book, removeTicked }
}
