import { isOnline } from '@/platform/network'
import { ask } from '../messages'
import { isFresh, type Answer, type Change, type Sender } from '../request/passage'
import { isRepeated, type Bookings } from './bookings'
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
import { findHeld, type Held } from './sendOnce'

interface Options {
  /** What is typed, by the name of its draft. */
  form?: string
  page?: string
  /** What the action moves, by the newest figures. */
  moves?: () => Bookings
  /** Reads the figures again. They may have moved by just what was sent, and perhaps it was a colleague. */
  hasMoved: (request: Request) => Promise<'yes' | 'no' | 'perhaps'>
  /** Rejects where the first request may not leave. */
  mayBegin: () => Promise<unknown>
  /** A request leaves. Answers what wants to hear that its answer has come. */
  leaves?: () => () => void
  ended: (outcome: Outcome) => void
  /** The dialog that waits for it. */
  host?: Sending
}

/** What an action sends while it runs, and what became of it. */
export interface Sending extends Sender {
  readonly form?: string
  readonly sent: Request[]
  readonly outcomes: Outcome[]
  /** An answer got lost, and the newest data hold what was sent. */
  wasFound: boolean
}

export function newSending({ form, page, moves, hasMoved, mayBegin, leaves, ended, host }: Options): Sending {
  const sending: Sending = { form: form ?? host?.form, sent: [], outcomes: [], wasFound: false, pass }
  const isOwn = ({ id }: Request) => sending.sent.some((each) => each.id === id)

  async function look(request: Request): Promise<(Held & { perhaps?: boolean }) | undefined> {
    if (!isOnline()) return
    const moved = await hasMoved(request)
    return moved === 'no' ? findHeld(request).catch(() => undefined) : { perhaps: moved === 'perhaps' }
  }
  const mayLeave = sendsAgain(look)

  async function pass(change: Change, exchange: () => Promise<Answer>): Promise<Answer> {
    if (!sending.sent.length) await mayBegin()
    const next = { url: change.url, content: contentOf(change), form: sending.form, page, books: moves?.() }
    const former = openRequests().find((each) => !isOwn(each) && isAgain(each, next))
    const before = former && (await mayLeave(former, next.content))
    if (before) return end('accepted', before)

    const request = noteRequest({ ...next, isFresh: isFresh() })
    sending.sent.push(request)
    host?.sent.push(request)
    const online = isOnline()
    const arrives = leaves?.()
    const answer = await exchange().catch((reason: object) => ({ reason, status: 0, body: undefined }))
    arrives?.()
    const outcome = 'reason' in answer && !online ? 'refused' : outcomeOf(answer)
    const held = outcome === 'lost' ? await look(request) : undefined
    if (held?.perhaps && (await ask(mayBeDone, '提示', again))) {
      forgetRequests([request])
      return pass(change, exchange)
    }
    sending.wasFound ||= !!held
    endRequest(request, held ? 'accepted' : outcome)
    if (held) return end('accepted', held)
    end(outcome)
    if ('reason' in answer) throw answer.reason
    return answer
  }

  function end(outcome: Outcome, held?: Held): Answer {
    sending.outcomes.push(outcome)
    host?.outcomes.push(outcome)
    ended(outcome)
    return { status: 200, body: { code: 200, data: held?.data } }
  }

  return sending
}

/** The same is sent once more, be it by another action; or the same form corrects what may have got lost. */
const isAgain = (former: Request, next: Omit<Request, 'id' | 'time'>) =>
  former.url === next.url
    ? former.content === next.content || (former.outcome !== 'accepted' && !!next.form && former.form === next.form)
    : !!former.books && !!next.books && isRepeated(former.books, next.books)

/** A gateway's error page tells nothing of the request itself. */
function outcomeOf({ status, body }: Answer): Outcome {
  if (!body && (status < 400 || status >= 500)) return 'lost'
  return Number(body?.code) === 200 ? 'accepted' : 'refused'
}
