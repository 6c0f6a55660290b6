import { reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import type { Quantity } from '@/domain/arithmetic'
import { isSome } from '@/domain/numberRules'

import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/posting'

export interface BookedGoods {
  number: Quantity
  opeDesc: string
  check: boolean
}

/** Goods that are to come into stock without a document. What is ticked is booked. */
export function useBooking<Row extends BookedGoods>(success: string, isCounted = ({ number }: Row) => isSome(number)) {
  const list = reactive({ rows: [] }) as { rows: Row[] }
  const draft = useDraft(list)
  const ticked = () => list.rows.filter(({ check }) => check)

  const book = posting({ draft }, async (send: (rows: Row[]) => Promise<unknown>) => {
    const rows = ticked()
    if (!rows.length) return toast('请勾选数据')
    if (!rows.every(isCounted)) return toast('勾选的数据缺少入库数量')
    await send(rows)
    list.rows = []
    toastSuccess(success)
  })

  const removeTicked = () => (list.rows = list.rows.filter(({ check }) => !check))

  return { list, book, removeTicked }
}
