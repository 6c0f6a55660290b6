// What the user can do with a page or a record, as its bar, card or menu offers it.
import { ref } from 'vue'
import type { PermissionCode } from '@/config/functions'
import { isOver, type StateLabel } from '@/domain/states'
import { ask, deleting, hush, message, toast, toastSuccess, type Looks, type Subject } from '@/utils/messages'
import { existence } from '@/utils/permission'
import type { Bookings } from '@/utils/sending/bookings'
import { posting } from '@/utils/sending/posting'
import { agrees, agreesToChange } from './agrees'
import { standingIn, type List } from './standing'

export type { List }

interface Offer {
  /** Only who holds it is offered the action. */
  right?: PermissionCode
  /** False while the record's state does not allow it. */
  fits?: boolean
  /** Such an action looks like what it is, and is never the next step. What deletes stands last. */
  undoes?: 'deletes' | 'takesBack'
}

export interface Action extends Offer {
  text: string
  /** Where there is room for one: a glyph by the control kit's name. */
  icon?: string
  /** Stands there, but can't be used now. */
  disabled?: boolean
  /** Whether the record's state makes it the next step. Where no action tells that, the first one is. */
  due?: boolean
  /** The button shows that it runs until its promise is kept; a `posting` also when something else has started it. */
  run: (() => unknown) & { state?: { busy: boolean } }
}

/** What the user may do or see of all that is there: actions, tabs, tiles. */
export function offered<Each extends Offer>(all: readonly Each[]) {
  const mine = all.filter(({ right, fits = true }) => fits && (!right || existence(right)))
  const deletes = ({ undoes }: Each) => undoes === 'deletes'
  return [...mine.filter((each) => !deletes(each)), ...mine.filter(deletes)]
}

/** Who looks at a record, notes something on it, corrects or copies it does not bring it forward. */
const isAside = ({ text }: Action) => /^(编辑|修改|改$|查看|复制|备注)|(明细|详情)$/.test(text)

/** The next step on a record's card; none where all is done. */
export const nextOn = (state?: StateLabel) => (action: Action) => !isAside(action) && !isOver(state)

/** The next step stands first. Three buttons have room side by side; of more, two are buttons and the others lie in a menu. */
export function arranged(actions: readonly Action[], mayBeNext = (_action: Action) => true) {
  const all = offered(actions)
  const isTold = actions.some(({ due }) => due !== undefined)
  const first = all.find((action) => (isTold ? action.due : !action.disabled && !action.undoes))
  const next = first && (isTold || mayBeNext(first)) ? first : undefined
  if (next) all.unshift(...all.splice(all.indexOf(next), 1))
  const room = all.length > 3 ? 2 : 3
  return { next, buttons: all.slice(0, room), others: all.slice(room) }
}

/** Runs what has been chosen, and tells its text until it is through. */
export function useRun() {
  const running = ref('')
  async function run(action: Action) {
    running.value = action.text
    try {
      await action.run()
    } finally {
      running.value = ''
    }
  }
  return { running, run }
}

/** What can be done with rows of a list, as data: each step in the order in which the user meets it. */
export interface RowAction<Row> {
  text: string
  icon?: string
  /** Nobody deletes or takes back unseen what colleagues have done since the list was read. */
  undoes?: Action['undoes']
  right?: PermissionCode
  /** The rows that it is for. The card of another one does not offer it; of ticked ones, all must be such. */
  fits?: (row: Row) => boolean
  /** For the rows that it fits it is the next step: see `Action`. */
  due?: boolean
  /** Tells who has ticked others: mostly `onlyIn('未转')`. */
  misfit?: string
  /** What else speaks against it; a promise where the server has to tell. */
  fault?: (rows: Row[]) => string | undefined | Promise<string | undefined>
  /** The question before it: its text, or what `ask` takes; or what asks by itself and tells whether the user agrees. */
  asks?: string | Parameters<typeof ask> | ((rows: Row[]) => Promise<boolean>)
  /**
   * What the question shows beside its text: the goods and how much of them; else the card's title. Who agrees to it is asked
   * again where that has changed since the list was read.
   */
  about?: (rows: Row[]) => Looks['about']
  /** What somebody approves, issues or chooses by what his list shows: he is asked if that has changed since. */
  approves?: (row: Row) => Subject
  /** The server's action. Afterwards the list is read again, also when it was refused. */
  calls?: (rows: Row[]) => Promise<unknown>
  /** What it moves, where it can be done again with a part of the rest: see `posting`. */
  books?: (rows: Row[]) => Bookings
  /** What has worked: a text, or what shows it another way. */
  says?: string | (() => unknown)
  /** In place of a call: opens a dialog or page with the rows. */
  opens?: (rows: Row[]) => unknown
}

export const onlyIn = (state: string) => `只有${state}状态的数据才能进行此操作，请检查所选数据。`

/** For cards: answers what can be done with a row. */
export function rowActions<Row extends object>(list: List<Row>, actions: readonly RowAction<Row>[]) {
  const all = actions.map((action) => ({ ...action, start: starter(list, action) }))
  return (row: Row): Action[] =>
    all.map(({ text, undoes, right, fits, due, start }) => ({
      text,
      undoes,
      right,
      due,
      fits: fits?.(row),
      run: () => start([row]),
    }))
}

/** For the bar or menu of a list: what can be done with all ticked rows at once. */
export const tickedActions = <Row extends object>(
  list: List<Row> & { ticked: Row[] },
  actions: readonly (RowAction<Row> & { /** Tells who has ticked nothing. */ none?: string })[],
) =>
  actions.map((action): Action => {
    const { text, icon, undoes, right, fits = () => true, misfit = '', none = '请选择数据' } = action
    const start = starter(list, action)
    const run = () => {
      const rows = [...list.ticked]
      if (!rows.length) return toast(none)
      return rows.every(fits) ? start(rows) : toast(misfit)
    }
    return { text, icon, undoes, right, run: Object.assign(run, { state: start.state }) }
  })

function starter<Row extends object>(list: List<Row>, action: RowAction<Row>) {
  const { calls, says, opens } = action
  const { look, reread, isOver } = standingIn(list, action)
  const agreed = agreement(action, reread)
  let isDone = false // else what was ticked can be tried again
  const options = { renew: () => list.renew(0, !isDone), books: action.books, isOver }
  return posting(options, async (given: Row[]) => {
    isDone = false
    await look()
    const rows = await agreed(given)
    if (!rows) return
    if (opens) return void opens(rows)
    const before = message.value
    await calls!(rows)
    isDone = true
    if (typeof says === 'function') says()
    else if (says) toastSuccess(says)
    else if (message.value === before) hush() // else a refusal would stand over what has worked
  })
}

/** Answers the rows to which the user has agreed, as the server holds them by then; nothing where it can't or shall not be. */
function agreement<Row extends object>(action: RowAction<Row>, reread: ReturnType<typeof standingIn<Row>>['reread']) {
  const { undoes, fault, approves, asks, about, calls } = action
  const [asked, title, others] = [asks].flat() as Parameters<typeof ask>

  return async (given: Row[]) => {
    let rows = given
    async function renew() {
      rows = (await reread(rows)) ?? []
      return rows.length > 0
    }

    const told = fault?.(rows)
    let wrong = await told
    if (wrong && undoes && !(told instanceof Promise)) {
      if (!(await renew())) return
      wrong = await fault!(rows) // a colleague may have cleared it up since the list was read
    }
    if (wrong) return toast(wrong)

    if (approves) {
      const shown = rows.map(approves)
      if (!(await renew())) return
      if (!(await agreesToChange(shown, rows.map(approves)))) return
    }

    const looks = (): Looks => ({ ...(undoes === 'deletes' && deleting), ...others, about: about?.(rows) })
    const isAgreed =
      typeof asks === 'function'
        ? asks(rows)
        : !asked || agrees(asked, { title, fault: () => fault?.(rows), looks, renew: about && renew })
    if (!(await isAgreed)) return
    // Nobody takes back unseen what colleagues have done since the list was read: the cards show it now.
    return undoes && calls && !about && !approves ? reread(rows, true) : rows
  }
}
