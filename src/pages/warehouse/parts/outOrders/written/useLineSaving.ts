import { faultInTicked, withPlaces, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import type { OfferedPlace } from '@/domain/warehouse/outOrders/outPlaces'
import { lineRules, type LineOrder } from '@/domain/warehouse/outOrders/outRules'
import type { StripChange } from '@/domain/warehouse/outOrders/outStrips'
import { faultInGoods, isSameWish } from '@/domain/warehouse/outOrders/writtenLines'
import { hasAnsweredSince, toast, toastSuccess } from '@/utils/messages'
import { nothingToTell } from '@/utils/nothingToTell'
import { posting } from '@/utils/sending/posting'
import { keepStrips } from '../keepStrips'
import type { lineCalls } from '../lineCalls'
import { mayReplace } from '../lines'
import type { useWrittenLines, WrittenRow } from './useWrittenLines'

/** Saves what the keeper has typed on lines; the rest of these lines stays as others have left it. */
export function useLineSaving(
  { type }: Pick<LineOrder, 'type'>,
  calls: ReturnType<typeof lineCalls>,
  { list, lineOf, formerOf, markSeen, markSent, forget, forgetAll, isNew }: ReturnType<typeof useWrittenLines>,
) {
  /** Where lines can't be deleted, all are sent: one that is missing goes, also one of somebody else. */
  const savesAll = !calls.remove

  /** What is ticked stays so, when places or strips were chosen for it: also a new line, which comes back with an id. */
  async function renew() {
    const known = list.rows.map(({ id }) => id)
    const ticked = list.ticked.filter(isNew)
    const hasCome = await list.renew(0, true)
    const made = list.rows.filter(({ id }) => !known.includes(id))
    if (made.length === ticked.length) made.forEach((row) => (row.checked = true))
    return hasCome
  }

  const faultIn = (rows: readonly WrittenRow[], check: (row: WrittenRow) => string | undefined) =>
    faultInTicked(list.rows, rows, check)
  const faultInLines = (rows: readonly WrittenRow[]) =>
    faultIn(rows, (row) => faultInGoods(type, lineOf(row)) ?? lineRules[type].faultInSave?.(lineOf(row)))

  /** The rows as the server holds them now; nothing when the user has been told why they can't be saved like that. */
  async function newest(
    seen: readonly WrittenRow[],
    lineNow: (row: WrittenRow) => OutLineRow = lineOf,
  ): Promise<WrittenRow[] | undefined> {
    if (!(await list.renew(0, true))) return
    const readAt = performance.now()
    const found = list.rows.filter(({ id }) => savesAll || seen.some((row) => row.id === id))
    if (!found.length && seen.length) return void toast('数据已被删除，请刷新后重试')
    for (const row of found) {
      const before = formerOf(row) ?? seen.find(({ id }) => id === row.id) ?? row
      if (!(await mayReplace(type, lineNow(row), before, row))) return void forget([row])
      markSeen(row)
    }
    return hasAnsweredSince(readAt) ? newest(found, lineNow) : found // colleagues have gone on during the question
  }

  function save(rows: readonly WrittenRow[], lines = rows.map(lineOf)) {
    return calls.save(lines, markSent(rows))
  }

  async function saveTicked(ticked: readonly WrittenRow[]) {
    const rows = await newest(ticked)
    if (!rows) throw nothingToTell
    await save(rows)
    forget(rows)
  }

  const saveAll = posting({ renew: list.renew }, async () => {
    const rows = await newest(list.rows)
    if (!rows) return
    const fault = rows.length ? faultInLines(rows) : '请勾选数据'
    if (fault) return toast(fault)
    await save(rows)
    forgetAll()
    toastSuccess('保存成功')
  })

  const savePlaces = posting({ renew }, async (row: WrittenRow, places: OfferedPlace[]) => {
    const lineNow = (each: WrittenRow) => (each.id === row.id ? withPlaces(lineOf(each), places) : lineOf(each))
    const rows = await newest([row], lineNow)
    if (!rows) return
    const fault = faultIn(rows, (each) => faultInGoods(type, lineOf(each)))
    if (fault) return void toast(fault)
    await save(rows, rows.map(lineNow))
    if (savesAll) forgetAll()
    else forget(rows)
    toastSuccess('保存成功')
    return true
  })

  /** The server has to know the line before strips can be kept for it. */
  async function addWithStrips(row: WrittenRow, changes: StripChange[], total: string) {
    const known = (await calls.load()).map(({ id }) => id)
    const line = { ...lineOf(row), refundNumber: Number(total), selectedTripNum: changes.length }
    await save([row], [line])
    forget([row])
    const made = (await calls.load()).find((each) => !known.includes(each.id) && isSameWish(type, each, line))
    if (!made || !changes.length) return
    await keepStrips(made, changes)
    toastSuccess('设置成功')
  }
  const saveStrips = (...given: Parameters<typeof addWithStrips>) => addWithStrips(...given).finally(renew)

  return { savesAll, faultIn, faultInLines, saveTicked, saveAll, savePlaces, saveStrips }
}
