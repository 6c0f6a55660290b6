// An action that posts something: the one way to send it once and to tell the truth afterwards.
import { getCurrentInstance, reactive } from 'vue'
import { shownPage, type Page } from '@/platform/pages/navigation'
import { ask, toastNote, warn } from '../messages'
import { followChanges, type Change, type Outcome } from '../request/outcomes'
import { isBooked, type Bookings } from './bookings'
import { forgetDoubts, newAttempt } from './doubts'

/** What is typed into a form, kept outside of it: see `useDraft`. */
interface Draft {
  /** It is on its way to the server. */
  sending: boolean
  /** It leaves now; later, what became of it. */
  sent(outcome?: Outcome): void
}

export interface Options {
  /** What is typed: it is over as soon as the server has taken it. */
  draft?: Draft
  /** Reads the figures again, after all that was sent, refused or not. Answers false when they did not come. */
  renew?: () => unknown
  /**
   * For what can be booked in parts. It gets what `act` gets. After a lost answer the figures that `renew` has read tell
   * whether it was booked: then the same is sent again only on purpose.
   */
  books?: (...given: never[]) => Bookings
}

type Act<Given extends unknown[], Result> = (...given: Given) => Promise<Result>

/** Answers what `act` does; nothing when it was not done or refused. */
interface Posting<Given extends unknown[], Result> {
  (...given: Given): Promise<Result | undefined>
  state: { busy: boolean }
}

export const noAnswer = '没有收到服务器的回应，不确定是否已经成功，请先核对'
export const sendAgain = '上次提交没有收到服务器的回应，可能已经成功。确定再次提交吗?'
export const isThere = '从最新数据看，上次提交已经成功'
export const wasDone = `${isThere}。还要再提交一次吗?`

/**
 * A second tap does nothing until the first is through. When no answer came, nobody knows whether it was done: the user is
 * asked before the same goods or the same record are sent again, be it from another page or after a restart.
 */
export function posting<Given extends unknown[], Result>(act: Act<Given, Result>): Posting<Given, Result>
export function posting<Given extends unknown[], Result>(
  options: Options,
  act: Act<Given, Result>,
): Posting<Given, Result>
export function posting<Given extends unknown[], Result>(
  ...taken: [Act<Given, Result>] | [Options, Act<Given, Result>]
): Posting<Given, Result> {
  const act = taken.at(-1) as Act<Given, Result>
  const { draft, renew, books }: Options = taken.length > 1 ? (taken[0] as Options) : {}
  const state = reactive({ busy: false })
  const part = getCurrentInstance()
  const ways = new Set<string>()
  /** What was sent without an answer. */
  let unsure: Bookings[] = []
  /** Whether the figures have been read since. */
  let isRead = true

  async function run(...given: Given) {
    const page = shownPage.value
    if (state.busy || (page?.finished && !page.isTab)) return
    state.busy = true
    const sending = send(given, page).finally(() => (state.busy = false))
    page?.awaitSending(sending)
    return sending
  }

  async function send(given: Given, page?: Page) {
    if (!isRead) {
      isRead = await came(renew!)
      return void warn(noAnswer)
    }
    const attempt = newAttempt(page?.route.fullPath, ways)
    const outcomes: Outcome[] = []
    let agrees: Promise<boolean> | undefined
    let wantsMore: Promise<boolean> | undefined
    let sent: Bookings | undefined
    const booked = () => books!(...(given as unknown[] as never[]))
    const doneBefore = () => unsure.find((each) => isBooked(each, booked()))
    const stop = followChanges({
      async isDone(change) {
        if (!attempt.isRepeated(change) || !doneBefore()) return false
        if (!(await (wantsMore ??= ask(wasDone, '提示', { no: '不用了', yes: '再次提交' })))) return true
        asked.add(change)
        return false
      },
      async leaves(change, isDone) {
        const isUnclear = !isDone && !asked.has(change) && attempt.isRepeated(change)
        if (isUnclear && !(await (agrees ??= ask(sendAgain)))) throw undefined
        sent ??= books && booked()
        asked.add(change)
        attempt.note(change)
        draft?.sent()
        page?.tellBelow()
      },
      ends(outcome) {
        outcomes.push(outcome)
        page?.tellBelow()
        if (page && (part?.isUnmounted || outcome !== 'accepted')) page.changes++ // else `act` tells the host
      },
    })
    if (draft) draft.sending = true
    let result: Result | undefined
    let isThrough = false
    try {
      result = await act(...given)
      isThrough = true
    } catch (reason) {
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
    } finally {
      stop()
      if (draft) draft.sending = false
    }

    const last = outcomes.at(-1)
    // What was accepted before something else failed would be done twice, too.
    const isUnsure = outcomes.includes('lost') || (last === 'accepted' && !isThrough)
    if (isUnsure) {
      warn(noAnswer)
      if (page) page.unanswered++
    } else attempt.settle()
    if (last) draft?.sent(isUnsure ? 'lost' : last)
    const isRenewed = !renew || !(last || agrees) || part?.isUnmounted || (await came(renew))
    if (last) {
      unsure = unsure.filter((each) => !sent || !Object.keys(sent).some((thing) => thing in each))
      if (isUnsure && sent) unsure.push(sent)
      isRead = !isUnsure || isRenewed
      if (!isRead) warn(noAnswer) // over what was said about the figures
      return result
    }
    const done = doneBefore()
    if (done) {
      unsure = unsure.filter((each) => each !== done)
      toastNote(isThere) // over the refusal of what can't be done twice
    }
    return result
  }

  return Object.assign(run, { state })
}

/** For "重置": whoever empties the page has seen what became of what he sent from it. */
export function startAnew(clear: () => unknown) {
  clear()
  forgetDoubts(shownPage.value!.route.fullPath)
}

/** Changes that the user has been asked about: another action that runs hears of them, too. */
const asked = new WeakSet<Change>()

const came = (renew: () => unknown) =>
  Promise.resolve(renew()).then(
    (answer) => answer !== false,
    () => false,
  )
