import { watch } from 'vue'
import { withTyped, type Fields } from '@/utils/changes/merging'
import { picked } from '@/utils/records'

/**
 * Rows that the user has chosen bring figures of the server along: steps their prices, orders their pieces. In a form that comes back
 * days later they are the newest ones, but for what was typed over them. `offered` answers the rows among which each is found by its
 * `key`, as they were chosen from; nothing until they are known.
 */
export function useFigures<Row extends object>(
  draft: { seen: Record<string, Fields> },
  rows: () => readonly Row[],
  key: keyof Row,
  offered: (row: Row) => readonly Partial<Row>[] | undefined,
) {
  const now = (row: Row) => offered(row)?.find((each) => each[key] === row[key])

  function renew() {
    const seen = { ...draft.seen }
    for (const row of rows()) {
      const name = String(row[key])
      const [figures, before] = [now(row), draft.seen[name]]
      if (!figures) continue
      if (before) Object.assign(row, withTyped(picked(row, Object.keys(figures) as (keyof Row)[]), before, figures))
      seen[name] = figures as Fields
    }
    draft.seen = seen
  }
  watch(() => rows().map(now), renew, { immediate: true })
}
