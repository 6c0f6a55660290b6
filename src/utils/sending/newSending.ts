// Retry after a lost answer: the road of each request that changes something at the server.
//
// 1. The same may have got lost before: the user is asked once, over the newest figures, the safe answer under his thumb.
// 2. It is noted on the phone (`requests.ts`) and leaves.
// 3. No answer comes: the client looks once whether the server holds it. If so, the action goes on as if the answer had come.
//    Else the user reads that he has to check it, what he typed stays, and so does the note.
import { isOnline } from '@/platform/network'
import { storage } from '@/platform/storage'
import { ask, sayIfSlow, toast } from '../messages'
import { nothingToTell } from '../nothingToTell'
import { watchFigures, type Answer, type Change } from '../request/passage'
import { hasMoved } from './bookings'
import type { Options } from './options'
import { isAgain, isRecent, newRequest, noteAccepted, noteRequest, openRequests, type Request } from './requests'
import { findHeld } from './sendOnce'

/** "begun": it was accepted, but what was to follow has failed. "lost": no answer came, and nobody knows whether it was done. */
export type Outcome = 'accepted' | 'refused' | 'begun' | 'lost'

/** An action as it is called now: its options know what it was given. */
interface Call extends Options {
  page?: string
  /** Answers false when the figures did not come. */
  renew: () => Promise<boolean>
  /** Rejects where the first request may not leave. */
  mayBegin: () => Promise<unknown>
  ended: (outcome: Outcome) => void
}

/** What an action sends while it runs. */
export function newSending({ draft, newest, page, books, isOver, renew, mayBegin, ended }: Call) {
  const sending = {
    pass,
    end,
    /** An answer got lost, and the server holds what was sent. */
    wasFound: false,
  }
  /** A form goes on from what was accepted before something else was refused. */
  const keepsAnswers = !!draft && !books
  /** The ids of its requests, and what became of them. */
  const own = new Set<string>()
  const outcomes = new Set<Outcome>()
  /** The user is asked once, however many requests there are. */
  let agrees: Promise<boolean> | undefined

  async function pass(change: Change, exchange: () => Promise<Answer>): Promise<Answer> {
    if (!own.size) await mayBegin()
    /** It makes a record say what its form says, however often it is sent. */
    const corrects = !own.size && !!newest && !!draft?.typed && !books
    const about = books ? Object.keys(books()) : draft && [draft.place]
    const request = newRequest(change, { about, form: draft?.place, page })
    const formers = openRequests().filter((each) => !own.has(each.id) && isAgain(each, request))
    const isDone = ({ answer, form, content, time }: Request) =>
      answer && form === request.form && content === request.content && isRecent(time)
    const done = formers.find(isDone)
    if (done) {
      own.add(done.id)
      outcomes.add('accepted')
      return done.answer!
    }
    // Without a network it can't leave, and what got lost before stays noted.
    if (formers.length && isOnline()) {
      if (!corrects && !(await (agrees ??= mayRepeat()))) throw nothingToTell
      storage.remove(...formers.map(({ id }) => id))
    }
    own.add(request.id)
    noteRequest(request)
    return send(request, exchange, corrects)
  }

  async function mayRepeat() {
    if (!(await renew())) return false // the user has been told
    const isMeant = await ask(sendAgain, '提示', { yes: '再次提交', no: '不用了', safe: true })
    if (!isMeant) toast('这次没有提交。上次提交可能已经成功，请先核对')
    return isMeant
  }

  async function send(request: Request, exchange: () => Promise<Answer>, corrects: boolean) {
    const look = looking(request, corrects)
    const wasOnline = isOnline()
    const arrives = draft?.leaves()
    const endWait = sayIfSlow(noAnswerYet)
    const exchanged = exchange()
    let answer = await exchanged.catch(() => undefined)
    arrives?.()
    let outcome = outcomeOf(answer, wasOnline)
    const held = outcome === 'lost' && (await Promise.race([look(), pause(10_000)]))
    endWait()
    if (held) {
      sending.wasFound = true
      outcome = 'accepted'
      answer = { status: 200, body: { code: 200, data: held.data } }
    }
    outcomes.add(outcome)
    if (outcome === 'refused') storage.remove(request.id)
    if (outcome === 'accepted') noteAccepted(request, keepsAnswers ? answer : undefined)
    ended(outcome)
    return answer ?? exchanged
  }

  /** For later: what the server holds of it, as far as that can be told. */
  function looking(request: Request, corrects: boolean) {
    const before = books?.()
    const renewFresh = watchFigures(renew)
    return async (): ReturnType<typeof findHeld> => {
      if ((before || isOver) && (await renewFresh()) && (before ? hasMoved(before, books!()) : isOver!())) return {}
      if (corrects && (await draft!.isStored(newest!).catch(() => false))) return {}
      return findHeld(request).catch(() => undefined)
    }
  }

  /** What became of it all; nothing where nothing was sent. */
  function end(isThrough: boolean): Outcome | undefined {
    const stands = outcomes.has('accepted')
    if (outcomes.has('lost') && !(stands && isThrough)) return 'lost'
    if (stands && !isThrough) return 'begun' // its notes stay: it would be done twice, too
    storage.remove(...own)
    return stands ? 'accepted' : [...outcomes][0]
  }

  return sending
}

export const sendAgain = '上次提交可能已经成功。确定再次提交吗?'

const pause = (time: number) => new Promise<undefined>((resolve) => setTimeout(resolve, time))

export const noAnswerYet = '服务器还没有回应，请稍候'

/** A gateway's error page tells nothing of the request itself. Without a network it has never left. */
function outcomeOf(answer: Answer | undefined, wasOnline: boolean): Outcome {
  if (!answer) return wasOnline ? 'lost' : 'refused'
  const { status, body } = answer
  if (!body && (status < 400 || status >= 500)) return 'lost'
  return Number(body?.code) === 200 ? 'accepted' : 'refused'
}
