import { reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import { usePagedList } from '@/components/lists/usePagedList'
import type { Id } from '@/domain/id'
import { isOut, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { outLineStatuses, returnStatuses, type ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import type { LineOrder } from '@/domain/warehouse/outOrders/outRules'
import { isSameWish } from '@/domain/warehouse/outOrders/writtenLines'

/** A line as it is stored. One that only the phone knows has a name of its own for an id. */
export type WrittenRow = OutLineRow & { id: Id }

interface TypedLine extends OutLineRow {
  /** As it was before the typing. */
  former?: OutLineRow
  /** Taken off the list. */
  gone?: boolean
  /** Of a new line that was sent: the lines that the server had until then. */
  sentAfter?: Id[]
}

const isNew = ({ id }: WrittenRow) => String(id).startsWith('new ')
const newRow = (id: string): WrittenRow => ({ id, status: outLineStatuses.open, returnStatus: returnStatuses.open })

/** Lines that the keeper writes: what he has typed lies over what is stored, until it is saved. */
export function useWrittenLines(load: () => Promise<ListedOutLine[]>, order: Pick<LineOrder, 'id' | 'type'>) {
  const typed = reactive<Record<string, TypedLine>>({})
  useDraft(typed, order.id)

  let known: Id[] = []

  /** Drops what was typed on lines that have left or were deleted, and new lines that came through without an answer. */
  function dropSettled(stored: ListedOutLine[]) {
    for (const [id, { sentAfter, ...line }] of Object.entries(typed)) {
      const isOpen = id.startsWith('new')
        ? !sentAfter || !stored.some((each) => !sentAfter.includes(each.id) && isSameWish(order.type, each, line))
        : stored.some((each) => String(each.id) === id && !isOut(each))
      if (!isOpen) delete typed[id]
    }
  }

  const added = () =>
    Object.keys(typed)
      .filter((id) => id.startsWith('new'))
      .map(newRow)

  const list = usePagedList<WrittenRow>(
    async () => {
      const stored = await load()
      dropSettled(stored)
      known = stored.map(({ id }) => id)
      return [...stored.filter(({ id }) => !typed[id]?.gone), ...added()]
    },
    { whole: true },
  )

  const lineOf = (row: WrittenRow): OutLineRow => ({
    ...row,
    id: isNew(row) ? undefined : row.id,
    ...typed[row.id],
  })
  const write = (row: WrittenRow, fields: OutLineRow) =>
    void (typed[row.id] = { former: { ...row }, ...typed[row.id], ...fields })
  const formerOf = ({ id }: WrittenRow) => typed[id]?.former
  /** What is typed on the line is meant for what it says now. */
  function markSeen(row: WrittenRow) {
    if (formerOf(row)) typed[row.id].former = { ...row }
  }

  function add(fields: OutLineRow = {}) {
    const id = `new ${Date.now()} ${list.rows.length}`
    typed[id] = fields
    list.rows.push(newRow(id))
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

  /** Without these lines the order would have none any more, though the server knows some. */
  const areAll = (rows: readonly WrittenRow[]) =>
    rows.length === list.rows.length && (!rows.every(isNew) || Object.values(typed).some(({ gone }) => gone))

  /** These lines are on their way. Answers the lines that the server has until then. */
  function markSent(rows: readonly WrittenRow[]) {
    rows.filter(isNew).forEach(({ id }) => (typed[id].sentAfter = known))
    return known
  }

  /** What was typed on these lines is stored now. */
  const forget = (rows: readonly WrittenRow[]) => rows.forEach(({ id }) => delete typed[id])
  const forgetAll = () => Object.keys(typed).forEach((id) => delete typed[id])

  const isTyped = ({ id }: WrittenRow) => id in typed

  return { list, lineOf, formerOf, markSeen, write, add, takeOff, areAll, markSent, forget, forgetAll, isTyped, isNew }
}
