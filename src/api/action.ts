// One line for each action of the backend: its method, path and flags, what it takes and what it answers.
// The stand-in backend serves the same lines, so the two cannot drift apart.
// The functions are marked as free of side effects: a page's bundle holds only the actions that it calls.
import type { Whole } from '@/utils/request/passage'
import { request, sendFile, type Flags } from '@/utils/request/req'

/** What both sides have to agree on. */
export interface Contract<Fields, Answer> {
  url: string
  method: 'GET' | 'POST'
  /** These two are never set: they carry the types. */
  takes?: Fields
  answers?: Answer
}

/** Lists of records are sent as text: `JSON.stringify(rows)`. */
type Sent<Fields> = {
  [Name in keyof Fields]: NonNullable<Fields[Name]> extends readonly object[] ? string : Fields[Name]
}

type Given<Fields> = object extends Fields ? [params?: Fields] : [params: Fields]

export interface Action<Fields extends object, Answer, Delivered = Answer> extends Contract<Fields, Answer>, Flags {
  (...given: Given<Fields>): Promise<Delivered>
}

/** What every list that comes in pages is asked with. */
export interface Paging {
  currentPage: number
  pageSize: number
}

/* @__NO_SIDE_EFFECTS__ */
export function get<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer>({ url, method: 'GET', ...flags })
}

/* @__NO_SIDE_EFFECTS__ */
export function post<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer>({ url, method: 'POST', ...flags })
}

/** Asks by POST and changes nothing. */
/* @__NO_SIDE_EFFECTS__ */
export function query<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer>({ url, method: 'POST', reads: true, ...flags })
}

/** The caller gets the whole answer, with what stands beside its data. */
/* @__NO_SIDE_EFFECTS__ */
export function getWhole<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer, Whole<Answer>>({ url, method: 'GET', dataWarp: true, ...flags })
}

/* @__NO_SIDE_EFFECTS__ */
export function postWhole<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer, Whole<Answer>>({ url, method: 'POST', dataWarp: true, ...flags })
}

/* @__NO_SIDE_EFFECTS__ */
export function queryWhole<Fields extends Sent<Fields> = never, Answer = unknown>(url: string, flags?: Flags) {
  return action<Fields, Answer, Whole<Answer>>({ url, method: 'POST', reads: true, dataWarp: true, ...flags })
}

/** Sends one picture or file, which is read and not kept. */
/* @__NO_SIDE_EFFECTS__ */
export function queryFile<Answer>(url: string, flags?: Flags) {
  const line = { url, method: 'POST' as const, reads: true, ...flags }
  const call = (file: Blob) => sendFile<Whole<Answer>>(line, file)
  return Object.assign(call, line as Contract<{ file: File }, Answer>)
}

type Line = { url: string; method: 'GET' | 'POST' } & Flags

/* @__NO_SIDE_EFFECTS__ */
function action<Fields extends object, Answer, Delivered = Answer>(line: Line): Action<Fields, Answer, Delivered> {
  return Object.assign((...[params]: Given<Fields>) => request<Delivered>({ ...line, params }), line)
}

/** The caller's second argument tells whether he wants the whole answer. */
/* @__NO_SIDE_EFFECTS__ */
export function wholeOnDemand<Fields extends object, Answer>({ ...line }: Action<Fields, Answer>) {
  interface Call extends Contract<Fields, Answer> {
    (params?: Fields, whole?: false): Promise<Answer>
    (params: Fields, whole: true): Promise<Whole<Answer>>
    (params: Fields, whole: 'all'): Promise<{ data: Whole<Answer> }>
  }
  const call = (params?: Fields, dataWarp: Flags['dataWarp'] = false) => request({ ...line, params, dataWarp })
  return Object.assign(call, line) as Call
}

/** A second argument that is set shows the loading overlay and asks for the whole answer. */
/* @__NO_SIDE_EFFECTS__ */
export function loadingWholeOnDemand<Fields extends object, Answer>({ ...line }: Action<Fields, Answer>) {
  interface Call extends Contract<Fields, Answer> {
    (params?: Fields): Promise<Answer>
    (params: Fields, whole: true | 1): Promise<Whole<Answer>>
  }
  const call = (params?: Fields, whole?: unknown) =>
    request({ ...line, params, isShowLoading: !!whole, dataWarp: !!whole })
  return Object.assign(call, line) as Call
}

/** The path ends with an id, the caller's second argument; the third tells whether he wants the whole answer. */
/* @__NO_SIDE_EFFECTS__ */
export function withId<Fields extends object, Answer>({ ...line }: Action<Fields, Answer>) {
  const call = (params: Fields, id: number | string, dataWarp: Flags['dataWarp'] = false): Promise<any> =>
    request({ ...line, url: line.url + encodeURIComponent(id), params, dataWarp })
  return Object.assign(call, line as Contract<Fields & { id: number | string }, Answer>)
}

/** Sends what the caller gives in another form. */
/* @__NO_SIDE_EFFECTS__ */
export function sending<Taken extends unknown[], Fields extends object, Answer, Delivered>(
  line: Action<Fields, Answer, Delivered>,
  shape: (...taken: Taken) => Fields,
) {
  const call = (...taken: Taken) => line(...([shape(...taken)] as Given<Fields>))
  return Object.assign(call, { ...line } as Contract<Fields, Answer>)
}
