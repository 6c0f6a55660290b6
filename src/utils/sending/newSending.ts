// The requests of one action on their way. Each that changes something at the server
//
// 1. asks first, if it or what it corrects may have got lost before (`repeating.ts`),
// 2. is noted on the phone (`requests.ts`) and leaves,
// 3. looks at once for what it has sent, if no answer comes: the action goes on if that is there.
import { isOnline } from '@/platform/network'
import { ask, sayIfSlow } from '../messages'
import { isFresh, type Answer, type Change, type Sender } from '../request/passage'
import { areSameThings, hasMoved, isRepeated, isUnmoved, type Bookings } from './bookings'
import type { Options as Action } from './posting'
import { again, mayBeDone, sendsAgain } from './repeating'
import {
  contentOf,
  endRequest,
  forgetRequests,
  noteRequest,
  openRequests,
  type Outcome,
  type Request,
} from './requests'
import { dropSearch, findHeld, isSearched, keepSearch, type Held } from './sendOnce'

/** An action as it is called now: see `posting`. */
interface Options extends Pick<Action, 'draft' | 'newest' | 'isState' | 'takeOut'> {
  page?: string
  /** What it moves, by the figures as they were read last. */
  moves?: () => Bookings
  /** Reads the figures again. Answers false when they did not come. */
  renew: () => Promise<boolean>
  /** Rejects where the first request may not leave. */
  mayBegin: () => Promise<unknown>
  ended: (outcome: Outcome) => void
  /** The dialog that waits for it. */
  host?: Sending
}

/** What an action sends while it runs, and what became of it; a dialog and its host's action share that. */
export interface Sending extends Sender, Pick<Action, 'draft' | 'newest'> {
  readonly sent: Request[]
  readonly outcomes: Outcome[]
  /** An answer got lost, and the newest data hold what was sent. */
  wasFound: boolean
}

export function newSending(options: Options): Sending {
  const { page, moves, renew, isState, takeOut, mayBegin, ended, host } = options
  const { draft, newest }: Partial<Sending> = options.draft ? options : (host ?? {})
  const { sent, outcomes }: Pick<Sending, 'sent' | 'outcomes'> = host ?? { sent: [], outcomes: [] }
  const sending: Sending = { draft, newest, sent, outcomes, wasFound: false, pass }
  const isOwn = ({ id }: Request) => sent.some((each) => each.id === id)

  /** What the server holds of it. Perhaps it was a colleague who has moved the figures by as much. */
  async function search(request: Request): Promise<(Held & { perhaps?: boolean }) | null | undefined> {
    if (!isOnline()) return
    const { books, corrects, isFresh: wasFresh } = request
    const figures = books && moves && (await renew()) && moves()
    if (figures && hasMoved(books, figures)) return { perhaps: !isState && !wasFresh }
    if (corrects && newest && (await draft?.isStored(newest).catch(() => false))) return {}
    const held = await findHeld(request).catch(() => undefined)
    return held === undefined && figures && isUnmoved(books, figures) ? null : held
  }
  /** Nobody waits for long. */
  const look = async (request: Request) => Promise.race([search(request), pause(10_000)])
  const mayLeave = sendsAgain(look, takeOut)

  async function pass(change: Change, exchange: () => Promise<Answer>): Promise<Answer> {
    if (!sent.length) await mayBegin()
    const corrects = !sent.length && !!newest && !!draft?.typed && !moves && !isSearched(change.url)
    const next = { url: change.url, content: contentOf(change), form: draft?.place, page, books: moves?.(), corrects }
    if (corrects) forgetRequests(openRequests().filter((each) => each.corrects && each.form === next.form)) // this one counts
    const former = openRequests().find((each) => !isOwn(each) && isAgain(each, next))
    const before = former && (await mayLeave(former, next.content))
    if (before) return answerOf(before)

    const request = noteRequest({ ...next, books: moves?.(), isFresh: isFresh() })
    sent.push(request)
    keepSearch(request)
    const online = isOnline()
    const arrives = draft?.leaves()
    const endWait = sayIfSlow(noAnswerYet)
    const answer = await exchange().catch((reason: object) => ({ reason, status: 0, body: undefined }))
    arrives?.()
    const outcome = 'reason' in answer && !online ? 'refused' : outcomeOf(answer)
    const held = outcome === 'lost' ? await look(request) : undefined
    endWait()
    if (outcome !== 'lost' || held) dropSearch(request)
    if (held?.perhaps && (await ask(mayBeDone, '提示', again))) {
      forgetRequests([request])
      return pass(change, exchange)
    }
    endRequest(request, held ? 'accepted' : outcome)
    if (held) {
      sending.wasFound = true
      return answerOf(held)
    }
    end(outcome)
    if ('reason' in answer) throw answer.reason
    return answer
  }

  function end(outcome: Outcome) {
    outcomes.push(outcome)
    ended(outcome)
  }

  /** In the server's place. */
  function answerOf({ data }: Held): Answer {
    end('accepted')
    return { status: 200, body: { code: 200, data } }
  }

  return sending
}

/** The same is sent once more, be it by another action; or it corrects what may have got lost. */
function isAgain(former: Request, next: Omit<Request, 'id' | 'time'>) {
  if (former.url !== next.url) return !!former.books && !!next.books && isRepeated(former.books, next.books)
  const isFromThere = next.form ? former.form === next.form : areSameThings(former.books, next.books)
  return former.content === next.content || (former.outcome !== 'accepted' && isFromThere)
}

export const noAnswerYet = '服务器还没有回应，请稍候'
const pause = (time: number) => new Promise<undefined>((resolve) => setTimeout(resolve, time))

/** A gateway's error page tells nothing of the request itself. */
function outcomeOf({ status, body }: Answer): Outcome {
  if (!body && (status < 400 || status >= 500)) return 'lost'
  return Number(body?.code) === 200 ? 'accepted' : 'refused'
}
