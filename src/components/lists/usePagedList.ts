// A list that loads page by page: what is typed, what was searched, which rows have come.
import { getCurrentInstance, onScopeDispose, reactive, toRaw, watch } from 'vue'
import type { Paging } from '@/api/action'
import { onPageShow, usePage } from '@/platform/pages/page'
import { keepSame } from '@/utils/lists'
import { copyOf, filled } from '@/utils/records'

interface Options<Filter, Totals> {
  /** The field that becomes the rows' `id`, where they have none: by it they are known again. */
  id?: string
  /** The filter as the page opens with it; a function where it goes by the day: what the user hasn't changed follows. */
  filter?: Filter | (() => Filter)
  /** The filter after "重置", where that differs. */
  resetTo?: NoInfer<Filter>
  pageSize?: number
  /** When the first page comes: at once, at once and anew each time the page comes to the front, or not before a search. */
  starts?: 'atOnce' | 'onShow' | 'onDemand'
  /** What the page was opened for stands above the list until the user looks for something else. */
  opensFor?: Chip | Promise<Chip | undefined>
  /** What is empty in the filter is not sent. */
  omitEmpty?: boolean
  /** All rows come at once. */
  whole?: boolean
  /** Pages come short although others follow: only an empty one ends the list. */
  shortPages?: boolean
  /** Sums over all that the filter finds, asked for beside the first page. */
  totals?: (filter: NoInfer<Filter>) => Promise<Totals>
  /** The user turns pages: each takes the place of the one before. */
  pager?: boolean
}

/** A backend without rows may answer nothing at all. Sums may come with the rows. */
type Answer<Row, Totals> = Row[] | { data: Row[] | null; total: number; totals?: Totals } | null

/** False when they did not come. */
type Rows = Promise<boolean>

/** By what a list is narrowed beside its filter, and what the user reads of that. */
interface Chip {
  name: string
  fields: object
}

/** Pages that are asked for together. */
interface Part {
  /** The first of them. */
  page: number
  pages?: number
  keepsTicks?: boolean
}

export interface PagedList<Row, Filter = any, Totals = any> {
  /** What is typed. It counts from the next search on. */
  readonly filter: Filter
  /** Narrows the list from the next search on, until the user types something else. */
  chip?: Chip
  rows: (Row & { checked?: boolean })[]
  /** The rows that the user has ticked, by their `checked`, in the order of the list. */
  readonly ticked: Row[]
  /** A row as it is now; it may have left the list. */
  newest(row: Row): Row | undefined
  /** All rows that are there; set, it ticks or frees them. */
  allTicked: boolean
  /** The last page that has come. */
  page: number
  readonly pageSize: number
  readonly pager: boolean
  /** All that the filter finds, where the server tells. */
  total: number
  totals?: Totals
  status: 'idle' | 'loading' | 'more' | 'nomore' | 'failed'
  /** Starts again with what is typed. While the user types: after a pause, and only if that changed something. */
  search(pause?: number): Rows
  reset(): Rows
  /** Empties filter and list, and waits for the next search. */
  clear(): void
  /** Starts again with the same filter. */
  reload(pause?: number): Rows
  /** Asks for the rows that are there once more, so that the user stays where he is; with his ticks, if wished. */
  renew(pause?: number, keepsTicks?: boolean): Rows
  /** The next page, or the failed one again. */
  loadMore(): Rows
  turnTo(page: number): Rows
}

/** By what a row is known again: its id; without one, all that it says. */
export const keyOf = (row: object) => (row as { id?: unknown }).id || JSON.stringify({ ...row, checked: undefined })

/** `load` is the backend's action, or a function that sends the filter in another form, or notes what is searched. */
export function usePagedList<Row extends object, Filter extends object = object, Totals = undefined>(
  load: (fields: NoInfer<Filter> & Paging) => Promise<Answer<Row, Totals>>,
  options: Options<Filter, Totals> = {},
) {
  const { id, filter = {} as Filter, pageSize = 10, starts = 'atOnce', opensFor, totals, pager = false } = options
  const usualNow = () => copyOf(typeof filter === 'function' ? filter() : filter)

  /** The filter that nobody has touched, of the day when the first page was last asked for. */
  let usual = usualNow()
  /** By what rows are asked for: `list.filter` and `list.chip` as they were at the last search. */
  let searched: { filter: Filter; chip?: Chip } = { filter: usualNow() }
  /** The newest request, and its end. Answers to older ones are dropped. */
  let asked: Part = { page: 1 }
  let running: Rows = Promise.resolve(true)
  /** The same for the totals. */
  let runningTotals: Promise<Totals | undefined> | undefined
  /** Grows with each start, so that one that waits for its pause knows of a newer one. */
  let start = 0

  const fresh: PagedList<Row, Filter, Totals> = {
    filter: usualNow(),
    chip: undefined,
    rows: [],
    page: 0,
    pageSize,
    pager,
    total: 0,
    totals: undefined,
    status: opensFor ? 'loading' : 'idle',
    get ticked(): Row[] {
      return list.rows.filter((row) => row.checked)
    },
    newest: (row) => list.rows.find((each) => keyOf(each) === keyOf(row)),
    get allTicked() {
      return list.rows.length > 0 && list.ticked.length === list.rows.length
    },
    set allTicked(on) {
      list.rows.forEach((row) => (row.checked = on))
    },
    search: (pause) =>
      startAgain(pause, () => {
        if (pause && !isTyped()) return running
        if (isTyped() && list.chip === searched.chip) list.chip = undefined
        takeTyped()
        Object.assign(list, { rows: [], totals: undefined })
        return ask({ page: 1 })
      }),
    reset() {
      list.clear()
      return list.search()
    },
    clear() {
      Object.keys(list.filter).forEach((name) => delete list.filter[name as keyof Filter])
      Object.assign(list.filter, copyOf(options.resetTo) ?? usualNow())
      list.chip = undefined
      takeTyped()
      start++
      asked = { page: 1 } // nobody waits for what was asked before
      running = Promise.resolve(true)
      runningTotals = undefined
      Object.assign(list, { rows: [], totals: undefined, page: 0, status: 'idle' })
    },
    reload: (pause) => startAgain(pause, () => (isTyped() ? list.search() : ask({ page: 1 }))),
    renew: (pause, keepsTicks) =>
      startAgain(pause, () => {
        const last = list.page || 1
        return ask(pager ? { page: last, keepsTicks } : { page: 1, pages: last, keepsTicks })
      }),
    loadMore() {
      if (list.status === 'failed') return ask(asked)
      return list.status === 'more' ? ask({ page: list.page + 1 }) : running
    },
    turnTo: (page) => ask({ page }),
  }
  const list = reactive(fresh) as typeof fresh

  /** Something else than what was searched. */
  const isTyped = () => JSON.stringify(searched.filter) !== JSON.stringify(list.filter)

  const takeTyped = () => void (searched = { filter: copyOf(list.filter), chip: list.chip })

  /** A new day may have begun. */
  function followDay() {
    const former = usual
    usual = usualNow()
    for (const fields of [list.filter, searched.filter])
      for (const name in usual) if (fields[name] === former[name]) fields[name] = usual[name]
  }

  /** A newer start takes the place of one that still waits. */
  async function startAgain(pause = 0, begin: () => Rows) {
    const mine = ++start
    if (pause) await new Promise((resolve) => setTimeout(resolve, pause))
    return mine === start ? begin() : running
  }

  function ask(part: Part) {
    asked = part
    running = fetchRows(part)
    return running
  }

  async function fetchRows(part: Part): Rows {
    const { page, pages = 1, keepsTicks } = part
    if (page === 1) followDay()
    if (!keepsTicks && (page === 1 || pager)) list.allTicked = false // what is ticked from now on stays
    const size = pages * pageSize
    const hadAll = list.status === 'nomore' && page === 1 && pages === list.page
    /** For short pages: the last one was empty, so that fewer rows than these are all that there are. */
    const room = hadAll && list.rows.length ? list.rows.length + pageSize : 0
    const fields = { ...searched.filter, ...searched.chip?.fields }
    const query = options.omitEmpty ? (filled(fields) as Filter) : fields
    list.status = 'loading'
    if (page === 1) void fetchTotals(query)
    try {
      const answer = await load({ ...query, currentPage: page, pageSize: size })
      if (part !== asked) return running
      const { data: rows, total } = answer && 'data' in answer ? answer : { data: answer, total: 0 }
      const data = (rows || []).map((row) => (id ? { ...row, id: row[id as keyof Row] } : row))
      if (pager && page > 1 && !data.length) {
        const last = total ? Math.ceil(total / pageSize) : page
        return ask({ page: Math.min(page - 1, last), keepsTicks }) // its rows are gone
      }
      const there = new Set(page > 1 ? toRaw(list.rows).map(keyOf) : [])
      const hasMoved = total !== list.total || data.some((row) => there.has(keyOf(row)))
      // Else rows would stand there twice, or be passed over.
      if (page > 1 && !pager && hasMoved) return ask({ page: 1, pages: page, keepsTicks: true })
      const ticked = new Set(list.ticked.map(keyOf))
      if (page === 1 || pager) list.rows = keepSame(toRaw(list.rows), data)
      else list.rows.push(...data)
      if (ticked.size) list.rows.forEach((row) => ticked.has(keyOf(row)) && (row.checked = true))
      list.page = page + pages - 1
      list.total = total
      if (answer && 'totals' in answer) list.totals = answer.totals
      const all =
        options.whole ||
        (options.shortPages ? data.length < room : total ? list.rows.length >= total : data.length < size)
      list.status = all || !data.length ? 'nomore' : 'more'
      return true
    } catch (reason) {
      if (part === asked) list.status = 'failed'
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
      return false
    }
  }

  async function fetchTotals(query: Filter) {
    if (!totals) return
    const mine = (runningTotals = totals(query).catch(() => undefined)) // what fails leaves no former sum
    const sums = await mine
    if (mine === runningTotals) list.totals = sums
  }

  async function open() {
    const found = await Promise.resolve(opensFor).catch(() => undefined)
    if (start) return // the user looks for something else
    list.chip = found
    void list.search()
  }
  if (starts !== 'onDemand' || opensFor) queueMicrotask(open)
  if (starts === 'onShow') onPageShow(() => start && list.renew())
  const page = getCurrentInstance() && usePage()
  // Nobody has asked for it then: the user may be ticking rows. Where the page reads anew by itself, that is enough.
  if (page) watch([() => page.changes], () => list.status !== 'idle' && list.renew(50, true))
  onScopeDispose(() => void start++, true)

  return list
}
