// An action that changes something at the server: the one way to send it once and to tell the truth afterwards.
//
//   const save = posting({ draft }, async () => { … })                 a form
//   const save = posting({ draft, newest }, async () => { … })         a form that corrects a record
//   const book = posting({ renew: load, books }, async () => { … })    a part of what is open
//
// When no answer comes, the newest data are read at once. If they hold what was sent (see `sendOnce`), or the figures have
// moved by just that (`books`), the action goes on as after a success. Else the request stays noted: the same again asks
// first, and so does a correction from the same form; anything else leaves.
import { getCurrentInstance, nextTick } from 'vue'
import { shownPage, tellPages } from '@/platform/pages/navigation'
import { isAfterthought, touchDoes, touchedCard } from '@/platform/taps'
import { message, nameSubject, quietly, sayIfSlow, toastNote, toastSuccess, warn } from '../messages'
import { currentSender, sendInTurn, sendNow } from '../request/passage'
import type { Bookings } from './bookings'
import { newSending, noAnswerYet, type Sending } from './newSending'
import { onNewest } from './onNewest'
import { endRequest, forgetRequests, openRequests } from './requests'
import { single } from './single'

/** What is typed into a form, kept outside of it: see `useDraft`. */
export interface Draft {
  /** By what it is known again after a restart. */
  readonly place: string
  readonly typed: boolean
  /** It is on its way to the server. */
  sending: boolean
  /** It leaves as it is now. Answers what to call when the answer has come. */
  leaves(): () => void
  /** The server has it, but for what was typed between the two. */
  forget(): void
  join(read: Read): Promise<boolean | undefined>
  isStored(read: Read): Promise<boolean>
}

/** The fields of a record as the server holds them now. */
export type Read = () => Promise<object | null | undefined>

export interface Options {
  /** What is typed: it is over as soon as the server has taken it. */
  draft?: Draft
  /** The fields of the record as the server holds them now: what colleagues have changed meanwhile stays, see `useDraft`. */
  newest?: Read
  /** Reads the figures again, after all that was sent. Answers false when they did not come. */
  renew?: () => unknown
  /** For what can be booked in parts. It gets what `act` gets, and tells the figures as `renew` has read them last. */
  books?: (...given: any[]) => Bookings
  /** What moves is no quantity but a state: it does not matter by whom. */
  isState?: boolean
  /** For a list that goes on growing after a lost answer: takes out what has arrived, if it is there as it was sent. */
  takeOut?: (content: string) => boolean
  /** Whether nothing is left to do, by what `renew` has read after a lost answer. */
  isOver?: (...given: any[]) => boolean
}

type Act<Given extends unknown[], Result> = (...given: Given) => Promise<Result>

/** Answers what `act` does; nothing when it was not done or refused. */
interface Posting<Given extends unknown[], Result> {
  (...given: Given): Promise<Result | undefined>
  state: { busy: boolean }
}

export const noAnswer = '没有收到服务器的回应，不确定是否已经成功，请先核对'
const isUnread = '已经成功，但最新数据没有读到，页面上还是原来的数据'
const isUpdated = '没有收到服务器的回应。从最新数据看，状态已经更新'

export function posting<Given extends unknown[], Result>(act: Act<Given, Result>): Posting<Given, Result>
export function posting<Given extends unknown[], Result>(
  options: Options,
  act: Act<Given, Result>,
): Posting<Given, Result>
export function posting<Given extends unknown[], Result>(
  ...taken: [Act<Given, Result>] | [Options, Act<Given, Result>]
): Posting<Given, Result> {
  const [options, act] = taken.length === 2 ? taken : [{}, taken[0]]
  const { draft, newest, renew, books, isOver }: Options = options
  const part = getCurrentInstance()
  let wasAccepted = false
  let isOld = false
  const run = single(async (...given: Given) => {
    const page = shownPage.value
    if (page?.finished && !page.isTab) return
    if (wasAccepted && taken.length === 1 && isAfterthought(100)) return // a second tap: nothing is typed or read for another one
    const sending = send(given)
    page?.awaitSending(sending)
    return sending
  })

  async function send(given: Given) {
    if (isOld) {
      isOld = !(await came(renew!))
      return isOld ? undefined : void toastNote('数据已更新，请核对后再操作')
    }
    const page = shownPage.value
    const card = touchedCard()?.querySelector('h3')?.textContent
    const title = document.querySelector('main:last-of-type .van-nav-bar__title')?.textContent
    const host = dialog
    const { run: actOnNewest, mayBegin } = onNewest(() => act(...given), newest, draft?.join)
    const before = message.value
    const begins = sayIfSlow(noAnswerYet) // to another action
    let touchDone = () => {}
    const sending = newSending({
      ...options,
      page: page?.name,
      moves: books && (() => books(...given)),
      renew: () => came(renew!),
      async mayBegin() {
        await mayBegin()
        touchDone = touchDoes()
      },
      // Where it was accepted, `act` tells the page itself.
      ended: (outcome) => tellPages(part?.isUnmounted || outcome !== 'accepted' ? undefined : page),
      host,
    })
    if (draft) draft.sending = true
    let result: Result | undefined
    let isThrough = false
    try {
      result = await (host ? sendNow : sendInTurn)(sending, () => (begins(), actOnNewest()))
      isThrough = true
    } catch (reason) {
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
    } finally {
      if (draft) draft.sending = false
    }

    const { sent, outcomes, wasFound } = sending
    const last = outcomes.at(-1)
    // What was accepted before something else failed would be done twice, too.
    const isUnsure = outcomes.includes('lost') || (last === 'accepted' && !isThrough)
    if (isUnsure) sent.forEach((request) => request.outcome === 'accepted' && endRequest(request, 'lost'))
    else if (isThrough || !draft || books) forgetRequests(sent) // else the user puts the form right and goes on from there
    wasAccepted = last === 'accepted' && !isUnsure
    if (wasAccepted) draft?.forget()

    const subject = card ?? (page === shownPage.value ? '' : title)
    const named = (text: string) => (subject ? `${subject}：${text}` : text)
    if (isUnsure) warn(named(noAnswer))
    else if (wasFound && card) {
      if (message.value && message.value !== before) nameSubject(card)
      else toastSuccess(named('操作成功'))
    }
    if (!last) return result
    const isRead = !renew || !!part?.isUnmounted || (await quietly(() => came(renew)))
    isOld = wasAccepted && !isRead
    if (isOld) toastNote(named(isUnread))
    if (isUnsure && isRead && isOver?.(...given)) {
      forgetRequests(sent)
      toastNote(named(isUpdated))
    }
    touchDone()
    return result
  }

  return run
}

let dialog: Sending | undefined

/**
 * For a dialog that gives what was typed to an action of its host, inside its own `posting`: both hear what becomes of it.
 * `await handOver(() => onSave(fields.memo))`
 */
export function handOver<Result>(call: () => Result) {
  dialog = currentSender() as Sending
  try {
    return call()
  } finally {
    dialog = undefined
  }
}

/** For `newest` in a dialog whose record comes from its host: that reads it again first. */
export const reread =
  <Fields>(renew: () => unknown, fieldsOf: () => Fields) =>
  async () => {
    if (!(await came(renew))) throw undefined // the user has been told
    return fieldsOf()
  }

/** For "重置": whoever empties the page has seen what became of what he sent from it. */
export function startAnew(clear: () => unknown) {
  clear()
  forgetRequests(openRequests().filter(({ page }) => page === shownPage.value!.name))
}

async function came(renew: () => unknown) {
  try {
    const isThere = (await renew()) !== false
    await nextTick() // dialogs and cards have their records
    return isThere
  } catch {
    return false
  }
}
