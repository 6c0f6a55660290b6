// Retry: the road of one request that changes something at the server.
//
// 1. Something like it may have got lost before: the user is asked once, for all that his action sends.
// 2. It is noted on the phone (`requests.ts`) and leaves.
// 3. If no answer comes, the client looks once whether the server holds it. If so, the action goes on as if it had come.
import { isOnline } from '@/platform/network'
import { ask, sayIfSlow, toast } from '../messages'
import { hasJustRead, type Answer, type Change, type Sender } from '../request/passage'
import { hasMoved, type Bookings } from './bookings'
import { noteTaken } from './equalRecords'
import type { Options } from './posting'
import { forgetRequests, newRequest, noteAnswer, noteRequest, openRequests, type Request } from './requests'
import { findHeld, type Held } from './sendOnce'

/** "lost": no answer came, and nobody knows whether it was done. */
export type Outcome = 'accepted' | 'refused' | 'lost'

/** An action as it is called now. */
interface Call extends Pick<Options, 'draft' | 'newest'> {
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
  /** Its requests. */
  readonly own: ReadonlySet<string>
  /** What became of the latest one. */
  last?: Outcome
  isLost: boolean
  /** An answer got lost, and the server holds what was sent. */
  wasFound: boolean
  /** A dialog hands over to an action of its host. */
  goOnFor(next: Call): void
}

export function newSending(call: Call): Sending {
  const own = new Set<string>()
  const goOnFor = (next: Call) => void (call = { ...call, ...next })
  const sending: Sending = { own, pass, goOnFor, isLost: false, wasFound: false }
  let agrees: Promise<boolean> | undefined

  async function pass(change: Change, exchange: () => Promise<Answer>): Promise<Answer> {
    if (!own.size) await call.mayBegin()
    const { draft, newest, page, books, ended } = call
    const request = newRequest(change, { form: draft?.place, page })
    /** It makes a record say what its form says, however often it is sent. */
    const corrects = !own.size && !!newest && !!draft?.typed && !books

    const isFormer = (each: Request) => !own.has(each.id) && isAgain(each, request)
    const formers = openRequests().filter(isFormer)
    const taken = formers.find(
      ({ form, content, answer }) => answer && form === request.form && content === request.content,
    )
    if (taken) {
      own.add(taken.id)
      sending.last = 'accepted'
      return taken.answer!
    }
    // Without a network it can't leave, and what got lost before stays noted.
    if (formers.length && isOnline()) {
      if (!corrects && !(await (agrees ??= mayRepeat()))) throw undefined
      forgetRequests(isFormer)
    }

    own.add(request.id)
    noteRequest(request)
    const before = hasJustRead() ? books?.() : undefined
    const wasOnline = isOnline()
    const arrives = draft?.leaves()
    const endWait = sayIfSlow(noAnswerYet)
    const exchanged = exchange()
    let answer = await exchanged.catch(() => undefined)
    let outcome = outcomeOf(answer, wasOnline)
    arrives?.()
    const held = outcome === 'lost' && (await Promise.race([find(request, corrects, before), pause(10_000)]))
    endWait()
    if (held) {
      sending.wasFound = true
      outcome = 'accepted'
      answer = { status: 200, body: { code: 200, data: held.data } }
    }

    sending.last = outcome
    sending.isLost ||= outcome === 'lost'
    if (outcome === 'refused') forgetRequests(({ id }) => id === request.id)
    if (outcome === 'accepted') {
      noteTaken(request)
      if (draft && !books) noteAnswer(request, answer!)
    }
    ended(outcome)
    return outcome === 'accepted' ? answer! : exchanged
  }

  /** What the server holds of it, as far as that can be told. */
  async function find(request: Request, corrects: boolean, before?: Bookings): Promise<Held | undefined> {
    const { draft, newest, books, renew } = call
    if (before && (await renew()) && hasMoved(before, books!())) return {}
    if (corrects && (await draft!.isStored(newest!).catch(() => false))) return {}
    return findHeld(request).catch(() => undefined)
  }

  return sending
}

/** By the same action, or from the same form. */
const isAgain = (former: Request, next: Request) =>
  former.url === next.url || (!!next.form && former.form === next.form && !former.answer)

export const sendAgain = '上次提交没有收到服务器的回应，可能已经成功。确定再次提交吗?'
const notSent = '这次没有提交。上次提交可能已经成功，请先核对'

async function mayRepeat() {
  const agrees = await ask(sendAgain, '提示', { yes: '再次提交', no: '不用了', safe: true })
  if (!agrees) toast(notSent)
  return agrees
}

const pause = (time: number) => new Promise<undefined>((resolve) => setTimeout(resolve, time))

export const noAnswerYet = '服务器还没有回应，请稍候'

/** A gateway's error page tells nothing of the request itself. Without a network it has never left. */
function outcomeOf(answer: Answer | undefined, wasOnline: boolean): Outcome {
  if (!answer) return wasOnline ? 'lost' : 'refused'
  const { status, body } = answer
  if (!body && (status < 400 || status >= 500)) return 'lost'
  return Number(body?.code) === 200 ? 'accepted' : 'refused'
}
