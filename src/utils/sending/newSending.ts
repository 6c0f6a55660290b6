// The road of one request that changes something at the server:
//
// 1. Something like it may have got lost before: then the user says what he means (`repeating.ts`).
// 2. It is noted on the phone (`requests.ts`) and leaves.
// 3. If no answer comes, the client looks for it. If the server holds it, the action goes on as if the answer had come.
import { isOnline } from '@/platform/network'
import { ask, sayIfSlow } from '../messages'
import { hasJustRead, type Answer, type Change, type Sender } from '../request/passage'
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
import { findHeld, isSearched, type Held } from './sendOnce'

/** An action as it is called now: see `posting`. */
interface Call extends Pick<Action, 'draft' | 'newest' | 'takeOut'> {
  page?: string
  /** The figures as they were read last. */
  books?: () => Bookings
  renew: () => Promise<boolean>
  /** Rejects where the first request may not leave. */
  mayBegin: () => Promise<unknown>
  ended: (outcome: Outcome) => void
}

/** What an action sends while it runs. */
export interface Sending extends Sender {
  /** What has come to an end, the latest last. */
  readonly ended: Request[]
  /** An answer got lost, and the server holds what was sent. */
  wasFound: boolean
  /** A dialog hands over to an action of its host. */
  goOnFor(next: Call): void
}

export function newSending(call: Call): Sending {
  const goOnFor = (next: Call) => void (call = { ...call, ...next })
  const sending: Sending = { ended: [], wasFound: false, goOnFor, pass }
  /** What this action has sent, and what the user was asked about. */
  const seen = new Set<string>()
  const heldOfFormer = sendsAgain(look)

  async function pass(change: Change, exchange: () => Promise<Answer>): Promise<Answer> {
    if (!seen.size) await call.mayBegin()
    const { draft, newest, page, books } = call
    /** It makes a record say what its form says. */
    const corrects = !seen.size && !!newest && !!draft?.typed && !books && !isSearched(change.url)
    const next = { url: change.url, content: contentOf(change), form: draft?.place, page, books: books?.() }
    // Without a network it can't leave, and what got lost before stays noted.
    const formers = isOnline() ? openRequests().filter((each) => !seen.has(each.id) && isAgain(each, next)) : []
    // Of corrections the latest counts; anything else may come on top of what got lost.
    if (corrects) forgetRequests(formers)
    else if (formers.length) {
      const answered = await arrivedBefore(formers[0], next.content)
      if (answered) return answered
    }

    const request = noteRequest({ ...next, books: books?.() }) // they may have been read again meanwhile
    seen.add(request.id)
    const [isFresh, wasOnline] = [hasJustRead(), isOnline()]
    const arrives = draft?.leaves()
    const endWait = sayIfSlow(noAnswerYet)
    const answer = exchange()
    const outcome = outcomeOf(await answer.catch(() => undefined), wasOnline)
    arrives?.()
    const held = outcome === 'lost' ? await look(request, corrects) : undefined
    endWait()
    if (!held) {
      end(request, outcome)
      return answer
    }
    if (held.byFigures && !isFresh && (await ask(mayBeDone, '提示', again))) {
      forgetRequests([request])
      return pass(change, exchange)
    }
    sending.wasFound = true
    return answerFor(request, held)
  }

  /** The answer to a former request, where the user wants no more than that. */
  async function arrivedBefore(former: Request, content: string) {
    seen.add(former.id)
    const held = await heldOfFormer(former, content, call.takeOut)
    return held && answerFor({ ...former, content }, held)
  }

  /** Nobody waits for long. */
  async function look(request: Request, corrects = false) {
    return Promise.race([find(request, corrects), pause(10_000)])
  }

  /** What the server holds of it; null where it never arrived, nothing where that can't be told. */
  async function find(request: Request, corrects: boolean): Promise<Held | null | undefined> {
    if (!isOnline()) return
    const { draft, newest, books, renew } = call
    const figures = request.books && books && (await renew()) && books()
    if (figures && hasMoved(request.books!, figures)) return { byFigures: true }
    if (corrects && (await draft!.isStored(newest!).catch(() => false))) return {}
    const held = await findHeld(request).catch(() => undefined)
    return held === undefined && figures && isUnmoved(request.books!, figures) ? null : held
  }

  function end(request: Request, outcome: Outcome) {
    endRequest(request, outcome)
    sending.ended.push(request)
    call.ended(outcome)
  }

  /** In the server's place. */
  function answerFor(request: Request, { data }: Held): Answer {
    end(request, 'accepted')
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

/** A gateway's error page tells nothing of the request itself. Without a network it has never left. */
function outcomeOf(answer: Answer | undefined, wasOnline: boolean): Outcome {
  if (!answer) return wasOnline ? 'lost' : 'refused'
  const { status, body } = answer
  if (!body && (status < 400 || status >= 500)) return 'lost'
  return Number(body?.code) === 200 ? 'accepted' : 'refused'
}
