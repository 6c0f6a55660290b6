// The only road to the backend. It knows neither pages nor the session store: what they must learn goes to `events`.
import { config } from '@/config'
import { numberCodes } from '@/domain/options'
import { postFile, requestBegins } from '@/platform/network'
import { isSecret } from '../changes/difference'
import { hearServerTime } from '../dates/serverClock'
import { nothingToTell } from '../nothingToTell'
import { isChange, pass, type Answer, type Change, type Whole } from './passage'

export interface Flags {
  /** Blocks the screen until the answer has come. */
  isShowLoading?: boolean
  /** The caller gets the whole answer, with what stands beside its data; "all": the transport's answer around it. */
  dataWarp?: boolean | 'all'
  /** The caller gets the whole answer whatever its code, and no message is shown. */
  jump?: boolean
  /** The same for these codes only. */
  wanted?: number[]
  /** Answers a list, though its path doesn't end with "list". */
  rows?: boolean
  /** Fields of its records that hold lists, though their names don't tell. */
  lists?: string[]
  /** Asks by POST and changes nothing, or can be repeated at will. */
  reads?: boolean
  /** The service, where it is not the main one. */
  type?: 'finance'
}

export interface Call extends Flags {
  url: string
  params?: object
  method?: 'GET' | 'POST'
}

/** `main` connects these to the screen and to the session. */
export const events = {
  message: (_text: string, _isLoading?: boolean) => {},
  loading: (): (() => void) => () => {},
  sessionEnded: () => {},
  /** The running session's own: the stored one may be another tab's. */
  token: () => '',
  /** While the phone logs itself in, everything else that is sent waits for it. */
  signingIn: undefined as Promise<unknown> | undefined,
}

export const fallbackMessage = '当前的网络不稳定，请稍后再试！'
const timeout = 30_000

/** The address of a service's action; the service is the last part of the base address. */
const addressOf = (url: string, type?: string) =>
  (type ? config.baseUrl.replace(/[^/]+\/$/, type + '/') : config.baseUrl) + url

export const uploadUrl = addressOf('file/upload')

/** A refusal has been shown to the user already: callers catch it only to put their own state back. */
export async function request<Data>(call: Call): Promise<Data> {
  const { url, params = {}, method = 'POST', isShowLoading, type } = call
  const fields = formFields(params)
  const hideLoading = isShowLoading ? events.loading() : undefined
  const query = method === 'GET' && String(fields) ? (url.includes('?') ? '&' : '?') + fields : ''
  try {
    return await send<Data>(addressOf(url + query, type), call, {
      method,
      body: method === 'GET' ? undefined : fields,
    })
  } finally {
    hideLoading?.()
  }
}

interface StoredFile {
  id: number
  path: string
  url: string
}

/** A file that is on its way can be followed and called back. */
interface OnItsWay {
  /** Hears how much is through, in percent. */
  moved?: (percent: number) => void
  signal?: AbortSignal
}

/** Stores a picked picture or file in one of the server's business folders. */
export const upload = (file: Blob, pathKey: string, way?: OnItsWay) =>
  sendFile<StoredFile>({ url: 'file/upload', reads: true }, file, { pathKey }, way)

export function sendFile<Data>(
  call: Call,
  file: Blob,
  fields: Record<string, string> = {},
  { moved = () => {}, signal }: OnItsWay = {},
) {
  const body = new FormData()
  body.append('file', file, (file as File).name ?? 'file')
  for (const [name, value] of Object.entries(fields)) body.append(name, value)
  return send<Data>(addressOf(call.url, call.type), call, { method: 'POST', body, signal }, moved)
}

async function send<Data>(address: string, call: Call, init: RequestInit, moved?: OnItsWay['moved']) {
  if (events.signingIn && call.url !== 'customer/login') await events.signingIn
  const token = events.token() // before somebody signs out
  const { status, body } = await deliver(call, address, { ...init, headers: { Authorization: token } }, moved)
  return read(call, token, status, body) as Data
}

/** Answers what the server does; the user is told when that does not come. */
export const deliver = (call: Change, ...sent: Parameters<typeof exchange>) =>
  pass(call, () => exchange(...sent)).catch((reason) => {
    if (reason) events.message(fallbackMessage, !isChange(call)) // else the user has kept it here, or called it back
    throw reason
  })

/** Rejects when there is no answer in time. */
async function exchange(address: string, init: RequestInit, moved?: OnItsWay['moved']): Promise<Answer> {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  const end = requestBegins()
  try {
    const response = await (moved ? postFile(address, init, moved) : fetch(address, { ...init, signal: abort.signal }))
    hearServerTime(response.headers.get('date'))
    return { status: response.status, body: parse(await response.text()) }
  } catch {
    if (init.signal?.aborted) throw nothingToTell
    throw { errMsg: abort.signal.aborted ? 'request:fail timeout' : 'request:fail' }
  } finally {
    end()
    clearTimeout(timer)
  }
}

function parse(text: string): Partial<Whole> | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

function read(
  { url, jump, dataWarp, rows, lists = [], wanted = [] }: Call,
  token: string,
  statusCode: number,
  body?: Partial<Whole>,
) {
  numberCodes(body ?? {})
  const code = Number(body?.code)
  const ended = code === 401 || code === 10001 || code === 10002
  if (url === 'organization/getOrganizationTree' && (Array.isArray(body) || (!body && statusCode === 200)))
    return body ?? [] // comes without an envelope
  if ((jump && body) || wanted.includes(code)) return body
  if (code === 200) {
    if (rows || /list$/i.test(url)) body!.data ||= [] // none may come as nothing
    if (!dataWarp) return withoutNulls(body!.data, undefined, lists)
    const whole = withoutNulls(body, '', lists)
    return dataWarp === 'all' ? { statusCode, data: whole } : whole
  }
  if (code === 10001 && url === 'reimbursement/review') return body // the approval page reads it
  if (ended && token !== events.token()) throw nothingToTell // the next session has begun meanwhile
  if (code === 10005 || code === 10006) throw body
  const reason = body?.msg || (statusCode === 413 ? '文件太大，请换一个小一点的' : fallbackMessage)
  const message = code === 10004 ? '提示：聚水潭网络异常，请过几分钟再试！' : reason
  events.message(message)
  if (ended) events.sessionEnded()
  throw code === 10004 || url === 'customer/login' ? body : body?.msg
}

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Fields that are not set stay out, empty ones go as an empty text, records as JSON, simple lists joined by ",". Blanks around
 * a text belong to it only in a password.
 */
function formFields(params: object) {
  const fields = new URLSearchParams()
  for (const [name, value] of Object.entries(params)) {
    if (value === undefined) continue
    if (Array.isArray(value) && value.some(isRecord)) throw new TypeError(`${name}: a list of records is sent as text`)
    const text = isRecord(value) ? JSON.stringify(value) : String(value ?? '')
    fields.append(name, isSecret(name) ? text : text.trim())
  }
  return fields
}

/** What the backend calls by these names is a list in all its records, like whatever ends in "List". */
const listNames = new Set(
  (
    'assetImgs attach attachments batchVos categoryMajors child childMajors children correctExamples craftSteps detailImg ' +
    'detailVos examinUsers examinedUser feiDetail images imgs incorrectExamples listMajors listMemo ' +
    'listOrderMajorVo majorsDetailVos nodeStepVos nowNodeLog paperAttachImg priceDetail problemCategory problemImg ' +
    'purchaseOrderVos replyImgs reviewVos sizeGroup step stepPirce steps storageStrips testImg workingProcedure'
  ).split(' '),
)

/** Of what the server has left empty, lists have no rows; all else is missing, or an empty text. */
function withoutNulls(value: unknown, instead: '' | undefined, lists: string[]): unknown {
  if (Array.isArray(value)) value.forEach((each) => withoutNulls(each, instead, lists))
  else if (isRecord(value)) {
    const record = value as Record<string, unknown>
    for (const [name, member] of Object.entries(record)) {
      const isNamed = lists.includes(name)
      if (member === null) record[name] = isNamed || name.endsWith('List') || listNames.has(name) ? [] : instead
      else withoutNulls(member, instead, isNamed ? lists.filter((other) => other !== name) : lists) // its rows may call something else so
    }
  }
  return value
}
