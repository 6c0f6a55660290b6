// What this phone has sent to change something at the server. Each request is noted before it leaves, so that a killed app
// finds it again. The note goes as soon as all of its action is through, or the user knows what became of it.
import type { LoginRecord } from '@/domain/people/login'
import { storage } from '@/platform/storage'
import { isSecret } from '../changes/difference'
import type { Change } from '../request/passage'
import type { Bookings } from './bookings'
import { forgetTaken, isRecent, noteTaken } from './equalRecords'

/** "lost": no answer came, and nobody knows whether it was done. */
export type Outcome = 'accepted' | 'refused' | 'lost'

export interface Request {
  id: string
  url: string
  /** All that was sent but secrets, as text. */
  content: string
  /** The form that has sent it: what comes next from there may be a correction. */
  form?: string
  page?: string
  /** What it moves: see `posting`. */
  books?: Bookings
  time: number
  /** None while it is on its way, and for good when the app was killed meanwhile. */
  outcome?: Outcome
}

const place = () => `unanswered ${storage.get<LoginRecord>('user')?.id} `
const note = (request: Request) => storage.set(place() + request.id, request)

/** The same content is the same text. */
export const contentOf = ({ params = {} }: Pick<Change, 'params'>) =>
  JSON.stringify(params, (name, value) => (isSecret(name) ? undefined : typeof value === 'number' ? `${value}` : value))

let made = 0

/** It is leaving. */
export function noteRequest(sent: Omit<Request, 'id' | 'time'>) {
  const request: Request = { ...sent, id: `${Date.now()} ${++made}`, time: Date.now() }
  note(request)
  return request
}

/** What was accepted stays noted, too: if the rest of its action is refused, the user goes on from there. */
export function endRequest(request: Request, outcome: Outcome) {
  request.outcome = outcome
  if (outcome === 'accepted') noteTaken(request)
  if (outcome === 'refused') forgetRequests([request])
  else note(request)
}

/** What is noted of the last day, the latest first. */
export function openRequests() {
  const noted = storage.names().filter((name) => name.startsWith(place()))
  return noted
    .flatMap((name) => storage.get<Request>(name) ?? [])
    .filter(({ time }) => isRecent(time))
    .sort((one, other) => other.time - one.time)
}

/** Whether an answer to what was sent from a form or a page got lost. */
export const isInDoubt = (isIts: (request: Request) => boolean) =>
  openRequests().some((request) => request.outcome !== 'accepted' && isIts(request))

/** The user knows what became of them. */
export const forgetRequests = (requests: readonly Request[]) =>
  storage.remove(...requests.map(({ id }) => place() + id))

/** He has heard that the server has taken them. */
export function settleRequests(requests: readonly Request[]) {
  requests.forEach(noteTaken)
  forgetRequests(requests)
}

/** Whoever signs out leaves nothing behind. */
export function forgetAll() {
  forgetRequests(openRequests())
  forgetTaken()
}
