// Whatever changes something at the server is sent by an action that is made here. Somebody adds a supplier:
//
//   const save = posting({ draft }, async () => {
//     await sendOnce(addSupplier, { ...fields }, ({ name }) => supplierList({ name }))
//     toastSuccess('新增供应商成功')
//   })
//
// - He taps twice: the second tap does nothing.
// - Another action is still sending: this one waits until that is through.
// - The server has taken it: what was typed is over, and `renew` reads the figures again.
// - The server refuses it: he has read why, and what was typed stays.
// - No answer comes: the client looks for the supplier (`sendOnce.ts`). If he is there, the action goes on and says so. Else the
//   user reads that he has to check it, and what was typed stays. The request stays noted on the phone for a day
//   (`requests.ts`): before anything leaves from the same form, or by the same action, he is asked once.
import { getCurrentInstance, nextTick } from 'vue'
import { shownPage, tellPages } from '@/platform/pages/navigation'
import { isAfterthought, touchDoes } from '@/platform/taps'
import { looking, quietly, sayIfSlow, toastNote } from '../messages'
import { currentSender, sendInTurn } from '../request/passage'
import type { Bookings } from './bookings'
import { newSending, noAnswerYet, type Outcome, type Sending } from './newSending'
import { onNewest } from './onNewest'
import { forgetRequests } from './requests'
import { single, type Act } from './single'
import { teller } from './telling'

/** What is typed into a form: see `useDraft`. */
export interface Draft {
  /** By what it is known again after a restart. */
  readonly place: string
  readonly typed: boolean
  sending: boolean
  leaves(): () => void
  forget(): void
  join(read: Read): Promise<boolean | undefined>
  isStored(read: Read): Promise<boolean>
}

/** The fields of a record as the server holds them now. */
export type Read = () => Promise<object | null | undefined>

export interface Options {
  /** What is typed: it is over as soon as the server has taken it. */
  draft?: Draft
  /** For a form that corrects a record. What colleagues have changed meanwhile stays, see `useDraft`. */
  newest?: Read
  /** Reads the figures again, after all that was sent. Answers false when they did not come. */
  renew?: () => unknown
  /**
   * For what can be booked in parts: the figures as `renew` has read them last, and by how much they will change. If they
   * have done so after a lost answer, it was booked. It gets what `act` gets, and so does `isOver`.
   */
  books?: (...given: any[]) => Bookings
  /** Whether nothing is left to do, by what `renew` has read after a lost answer. */
  isOver?: (...given: any[]) => boolean
}

/** The action answers what `act` does; nothing when it was not done or refused. */
export function posting<Given extends unknown[], Result>(
  ...taken: [Act<Given, Result>] | [Options, Act<Given, Result>]
) {
  const [options, act] = taken.length === 2 ? taken : [{}, taken[0]]
  const { draft, newest, renew, books, isOver }: Options = options
  const part = getCurrentInstance()
  let wasAccepted = false
  /** It was done, but the screen still shows what was there before. */
  let isOld = false

  return single(async (...given: Given) => {
    const page = shownPage.value
    if (page?.finished && !page.isTab) return
    if (wasAccepted && taken.length === 1 && isAfterthought(100)) return // a second tap: nothing is typed or read for another one
    const sending = isOld ? readAgain() : send(given)
    page?.awaitSending(sending)
    return sending
  })

  async function readAgain() {
    isOld = !(await came(renew!))
    if (!isOld) toastNote('数据已更新，请核对后再操作')
    return undefined
  }

  async function send(given: Given) {
    const page = shownPage.value
    const tell = teller()
    const hasLooked = looking()
    const { run, mayBegin } = onNewest(() => act(...given), newest, draft?.join)
    let touchDone = () => {}
    const call = {
      ...options,
      page: page?.name,
      books: books && (() => books(...given)),
      renew: () => came(renew!),
      async mayBegin() {
        if (!(await hasLooked())) throw undefined
        await mayBegin()
        touchDone = touchDoes()
      },
      // Where it was accepted, `act` tells the page itself.
      ended: (outcome: Outcome) => tellPages(part?.isUnmounted || outcome !== 'accepted' ? undefined : page),
    }
    const sending = dialog ?? newSending(call)
    dialog?.goOnFor(call)
    const { isThrough, result } = await runIn(sending, run)

    const outcome = settle(sending, isThrough, !!draft && !books)
    wasAccepted = outcome === 'accepted'
    if (wasAccepted) draft?.forget()
    if (outcome === 'lost') tell.lost()
    else if (sending.wasFound) tell.found()
    if (!outcome) return result

    const isRead = !renew || !!part?.isUnmounted || (await quietly(() => came(renew)))
    isOld = wasAccepted && !isRead
    if (isOld) tell.unread()
    if (outcome === 'lost' && isRead && isOver?.(...given)) {
      forgetRequests(({ id }) => sending.own.has(id))
      tell.updated()
    }
    touchDone()
    return result
  }

  async function runIn(sending: Sending, run: () => Promise<Result | undefined>) {
    const endWait = sayIfSlow(noAnswerYet) // to another action
    const begin = () => (endWait(), run())
    if (draft) draft.sending = true
    try {
      return { isThrough: true, result: await (sending === dialog ? begin() : sendInTurn(sending, begin)) }
    } catch (reason) {
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
      return { isThrough: false }
    } finally {
      if (draft) draft.sending = false
    }
  }
}

/** What became of an action; nothing where it has sent nothing. */
function settle({ own, last, isLost }: Sending, isThrough: boolean, isForm: boolean): Outcome | undefined {
  if (isLost || (last === 'accepted' && !isThrough)) return 'lost' // what was accepted before would be done twice, too
  if (isThrough || !isForm) forgetRequests(({ id }) => own.has(id)) // a form goes on from what was accepted
  return last
}

let dialog: Sending | undefined

/**
 * For a dialog that gives what was typed to an action of its host, inside its own `posting`:
 * `await handOver(() => onSave(fields.memo))`. Else the two would wait for each other's turn. Both hear what becomes of it.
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
  forgetRequests(({ page }) => page === shownPage.value!.name)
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
