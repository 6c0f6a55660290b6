// What this phone has sent to change something at the server, and what became of it: one record for each request. It
// outlives a killed app until all of its action is through.
import type { LoginRecord } from '@/domain/people/login'
import { storage } from '@/platform/storage'
import type { Change } from '../request/passage'
import type { Bookings } from './bookings'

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
  /** It makes a record say what its form says. */
  corrects?: boolean
  /** The figures had just been read. */
  isFresh?: boolean
  time: number
  /** None while it is on its way, and for good when the app was killed meanwhile. */
  outcome?: Outcome
}

const oneDay = 24 * 60 * 60 * 1000
const place = () => `unanswered ${storage.get<LoginRecord>('user')?.id} `

const isSecret = (name: string) => /pass|pwd/i.test(name)

/** The same content is the same text. */
export const contentOf = ({ params = {} }: Change) =>
  JSON.stringify(params, (name, value) => (isSecret(name) ? undefined : typeof value === 'number' ? `${value}` : value))

let made = 0

/** It is leaving. */
export function noteRequest(sent: Omit<Request, 'id' | 'time'>) {
  const request: Request = { ...sent, id: `${Date.now()} ${++made}`, time: Date.now() }
  storage.set(place() + request.id, request)
  return request
}

export function endRequest(request: Request, outcome: Outcome) {
  if (outcome === 'accepted') noteTaken(request)
  request.outcome = outcome
  if (outcome === 'refused') forgetRequests([request])
  else storage.set(place() + request.id, request)
}

/** What the server has taken within a day: by whose id, what, and when. */
type Taken = [id: string, print: number, time: number]
const takenPlace = () => place().replace('unanswered', 'taken')
const taken = () => (storage.get<Taken[]>(takenPlace()) ?? []).filter(([, , time]) => Date.now() - time < oneDay)

const printOf = ({ url, content }: Request) =>
  [...(url + content)].reduce((print, letter) => (Math.imul(print, 31) + letter.codePointAt(0)!) | 0, 0)

function noteTaken(request: Request) {
  const others = taken().filter(([id]) => id !== request.id)
  storage.set(takenPlace(), [...others, [request.id, printOf(request), request.time]])
}

/** When the same was taken besides. */
export function timesTaken(request: Request) {
  const own = printOf(request)
  return taken().flatMap(([id, print, time]) => (id !== request.id && print === own ? time : []))
}

/** What nobody knows the end of, the latest first. */
export function openRequests() {
  const noted = storage.names().filter((name) => name.startsWith(place()))
  return noted
    .flatMap((name) => storage.get<Request>(name) ?? [])
    .filter(({ time }) => Date.now() - time < oneDay)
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
  storage.remove(takenPlace())
}
