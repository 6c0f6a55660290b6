import { reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import { usePagedList } from '@/components/lists/usePagedList'
import type { Id } from '@/domain/codes/scannedCode'
import type { OutLineRow } from '@/domain/warehouse/issuing'
import type { ListedOutLine } from '@/domain/warehouse/outOrder'

/** A line as it is stored. One that only the phone knows has a name of its own for an id. */
export type WrittenRow = OutLineRow & { id: Id }

const isNew = ({ id }: WrittenRow) => typeof id === 'string'

/** Lines that the keeper writes: what he has typed lies over what is stored, until it is saved. */
export function useWrittenLines(load: () => Promise<ListedOutLine[]>, outOrderId: number) {
  const typed = reactive<Record<string, OutLineRow & { gone?: boolean }>>({})
  useDraft(typed, outOrderId)

  const added = () =>
    Object.keys(typed)
      .filter((id) => id.startsWith('new'))
      .map((id): WrittenRow => ({ id, status: '0', returnStatus: '0' }))

  const list = usePagedList<WrittenRow>(
    async () => [...(await load()).filter(({ id }) => !typed[id]?.gone), ...added()],
    { whole: true },
  )

  const lineOf = (row: WrittenRow): OutLineRow => ({
    ...row,
    id: isNew(row) ? undefined : row.id,
    ...typed[row.id],
  })
  const write = ({ id }: WrittenRow, fields: OutLineRow) => void (typed[id] = { ...typed[id], ...fields })

  function add(fields: OutLineRow = {}) {
    const id = `new ${Date.now()} ${list.rows.length}`
    typed[id] = fields
    list.rows.push({ id, status: '0', returnStatus: '0' })
  }

  /** Takes lines off the list; those that are stored go with the next save. */
  function takeOff(rows: readonly WrittenRow[]) {
    for (const row of rows) {
      if (isNew(row)) delete typed[row.id]
      else typed[row.id] = { gone: true }
    }
    const ids = rows.map(({ id }) => id)
    list.rows = list.rows.filter(({ id }) => !ids.includes(id))
  }

  /** What was typed on these lines is stored now. */
  const forget = (rows: readonly WrittenRow[]) => rows.forEach(({ id }) => delete typed[id])
  const forgetAll = () => Object.keys(typed).forEach((id) => delete typed[id])

  const isTyped = ({ id }: WrittenRow) => id in typed

  return { list, lineOf, write, add, takeOff, forget, forgetAll, isTyped, isNew }
}
