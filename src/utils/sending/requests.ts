// Retry: what this phone has sent to change something at the server. Each request is noted before it leaves, so that a killed
// app still knows it. The note goes when all of its action is through. Without an answer it stands for a day.
import type { LoginRecord } from '@/domain/people/login'
import { storage } from '@/platform/storage'
import { isSecret } from '../changes/difference'
import type { Answer, Change } from '../request/passage'

export interface Request {
  /** The name of its note. */
  id: string
  url: string
  /** All that was sent but secrets, as text. */
  content: string
  /** The form that has sent it. */
  form?: string
  page?: string
  time: number
  /** The server has taken it. If the rest of its action is refused, the form goes on from there. */
  answer?: Answer
}

const oneDay = 24 * 60 * 60 * 1000
const place = () => `unanswered ${storage.get<LoginRecord>('user')?.id} `

/** The same content is the same text. */
const contentOf = ({ params = {} }: Change) =>
  JSON.stringify(params, (name, value) => (isSecret(name) ? undefined : typeof value === 'number' ? `${value}` : value))

let made = 0

export const newRequest = (change: Change, from: Pick<Request, 'form' | 'page'>): Request => ({
  ...from,
  id: `${place()}${Date.now()} ${++made}`,
  url: change.url,
  content: contentOf(change),
  time: Date.now(),
})

/** It is leaving. */
export const noteRequest = (request: Request) => storage.set(request.id, request)

/** Its action may be through by then, and the note gone. */
export function noteAnswer(request: Request, answer: Answer) {
  if (storage.get(request.id)) storage.set(request.id, { ...request, answer })
}

const noted = () =>
  storage.names().flatMap((name) => (name.startsWith(place()) ? (storage.get<Request>(name) ?? []) : []))

/** Those whose end nobody has seen. */
export const openRequests = () => noted().filter(({ time }) => Date.now() - time < oneDay)

/** The user knows what became of them. */
export const forgetRequests = (isIts: (request: Request) => boolean = () => true) =>
  storage.remove(...noted().flatMap((request) => (isIts(request) ? request.id : [])))

/** Whether an answer to what was sent from a form or a page got lost. */
export const isInDoubt = (isIts: (request: Request) => boolean) =>
  openRequests().some((request) => !request.answer && isIts(request))
