// Retry: what this phone has sent to change something at the server. Each request is noted before it leaves, so that a killed
// app still knows it. The note goes when all of its action is through, or after a month: what was typed may come back as late.
import type { LoginRecord } from '@/domain/people/login'
import { storage } from '@/platform/storage'
import { isSecret } from '../changes/difference'
import { now } from '../dates/serverClock'
import type { Answer, Change } from '../request/passage'

export interface Request {
  /** The name of its note. */
  id: string
  url: string
  /** All that was sent but secrets, as text. */
  content: string
  /** Equal requests have the same number. */
  print: number
  /** The goods or records that it books, by name; else its form. */
  about?: readonly string[]
  /** The form that has sent it. */
  form?: string
  page?: string
  time: number
  /** The server has taken it. If the rest of its action is refused, the form goes on from there for a day. */
  answer?: Answer
}

/** Not older than a day, or so many. */
export const isRecent = (time: number, days = 1) => now() - time < days * 24 * 60 * 60 * 1000
const user = () => storage.get<LoginRecord>('user')?.id
const prefix = () => `unanswered ${user()} `

/** The same content is the same text. */
const contentOf = ({ params = {} }: Change) =>
  JSON.stringify(params, (name, value) => (isSecret(name) ? undefined : typeof value === 'number' ? `${value}` : value))

const printOf = (text: string) =>
  [...text].reduce((print, letter) => (Math.imul(print, 31) + letter.codePointAt(0)!) | 0, 0)

export function newRequest(change: Change, from: Pick<Request, 'about' | 'form' | 'page'>): Request {
  const { url } = change
  const content = contentOf(change)
  return { ...from, id: `${prefix()}${Math.random()}`, url, content, print: printOf(url + content), time: now() }
}

export const noteRequest = (request: Request) => storage.set(request.id, request)

export const openRequests = () =>
  storage.names().flatMap((id) => {
    const request = id.startsWith(prefix()) ? storage.get<Request>(id) : undefined
    return request && isRecent(request.time, 30) ? { ...request, id } : []
  })

/** The user knows what became of them. */
export const forgetRequests = (isIts: (request: Request) => boolean) =>
  storage.remove(...openRequests().flatMap((request) => (isIts(request) ? request.id : [])))

/** Whether an answer to what was sent from a form or a page got lost. */
export const isInDoubt = (isIts: (request: Request) => boolean) =>
  openRequests().some((request) => !request.answer && isIts(request))

/** It may do the same once more: it says the same, or is about the same thing. */
export function isAgain(former: Request, next: Request) {
  if (former.print === next.print) return true
  const isAboutSame = !!former.about?.some((thing) => next.about?.includes(thing))
  return isAboutSame && (former.url === next.url || (former.page === next.page && !former.answer))
}

const accepted = () =>
  (storage.get<[print: number, time: number][]>(`accepted ${user()}`) ?? []).filter(([, time]) => isRecent(time))

/** The server has taken it. Its action may be through by then, and the note gone. */
export function noteAccepted(request: Request, answer?: Answer) {
  storage.set(`accepted ${user()}`, [...accepted(), [request.print, request.time]])
  if (answer && storage.get(request.id)) noteRequest({ ...request, answer })
}

/** When equal ones have left that the server has taken: see `equalRecords.ts`. */
export const acceptedLike = (request: Request) =>
  accepted().flatMap(([print, time]) => (print === request.print ? time : []))

/** Whoever signs out leaves nothing that can be read: a number is enough to ask before the same leaves again. */
export const forgetContents = () =>
  openRequests().forEach(({ id, print, time }) => storage.set(id, { id, print, time }))
