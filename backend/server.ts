// The stand-in for the company's backend: a handler for each action, records in memory.
// It is plain web code, so it serves the running app from Node and the tests inside their browser.
import { Hono, type Context } from 'hono'
import type { Contract } from '@/api/action'
import type { PermissionCode } from '@/config/functions'
import { readFor } from './blindChanges'
import { withPlainIds } from './formFields'
import { company, factories, factoryOf } from './partners/factories'
import type { Caller } from './people/sessions'
import { allOrNothing, Page } from './records'
import { Refusal } from './refusal'

export const server = new Hono()

/** What the phone sent: on the wire every field is a text. */
export type Sent<Fields> = { [Name in keyof Fields]: string }

/** Where an action answers null, its handler needn't return anything. */
type Answered<Answer> = Answer | Page<Answer extends (infer Row)[] ? Row : never> | (null extends Answer ? void : never)

type Handler = (sent: any, caller: Caller, call: Context) => unknown

let callerOf = (_token: string): Caller | undefined => undefined

/** Who a session's token belongs to is known by the accounts. */
export const identifyBy = (rule: typeof callerOf) => void (callerOf = rule)

/** Whom an action is served to, from everybody down to the company's own people. */
type Audience = 'anyone' | 'accounts' | 'partners' | 'company'

/** In a right's place: who may depends on the record, and the handler asks; or it keeps to what is the caller's own. */
export const byRecord = Symbol('by record')

/** In a right's place: names to choose from, what a scanned code means, messages to colleagues. */
export const toAll = Symbol('to all')

/** Of several rights any one will do. */
type Right = PermissionCode | readonly PermissionCode[] | typeof byRecord | typeof toAll

interface Served {
  handle: Handler
  audience: Audience
  right?: Right
  /** It only tells. */
  reads: boolean
}

export const served = new Map<string, Served>()

const serving =
  <Who, Named extends [right?: Right] = [right: Right]>(audience: Audience) =>
  <Fields, Answer>(
    action: Contract<Fields, Answer>,
    handle: (sent: Sent<Fields>, caller: Who, call: Context) => Answered<Answer> | Promise<Answered<Answer>>,
    ...[right]: Named
  ) => {
    const reads = action.method === 'GET' || ('reads' in action && !!action.reads)
    served.set(nameOf(action), { handle: handle as Handler, audience, right, reads })
  }

/** Serves an action to the company's own people who hold the right. */
export const answer = serving<Caller>('company')

/** Serves an action to the people of the company's factories, too: the handler shows each factory its own. */
export const answerPartners = serving<Caller>('partners')

/** Serves an action to every account, of whatever company: the handler keeps to what is the caller's or his company's. */
export const answerAccounts = serving<Caller>('accounts')

/** Serves an action to everybody, logged in or not. */
export const answerAnyone = serving<Caller | undefined, []>('anyone')

const nameOf = ({ method, url }: { method: string; url: string }) =>
  `${method} ${url.replace(/\?.*/, '').replace(/^\//, '')}`

/** These answer with their data alone, without the envelope. */
const bare = ['POST organization/getOrganizationTree']

server.on(['GET', 'POST'], ['/erp/*', '/finance/*'], async (call) => {
  const [, , ...path] = new URL(call.req.url).pathname.replace(/\/{2,}/g, '/').split('/')
  const name = nameOf({ method: call.req.method, url: path.join('/') })
  try {
    const action = served.get(name)
    if (!action) throw new Refusal(`演示后台尚未提供 ${name}`, 404)
    const caller = callerOf(call.req.header('Authorization') ?? '')
    admit(caller, name, action.audience)
    if (action.right && typeof action.right !== 'symbol') demand(caller!, ...[action.right].flat())
    const isJson = call.req.header('Content-Type')?.startsWith('application/json')
    const sent = call.req.method === 'POST' && (isJson ? await call.req.json() : await call.req.parseBody())
    const body = sent ? withPlainIds(sent) : {}
    const handle = () => action.handle({ ...call.req.query(), ...body }, caller!, call)
    const who = String(caller?.account.id ?? '')
    const data = await (action.reads ? readFor(who, handle) : allOrNothing(handle, who, JSON.stringify(body)))
    if (bare.includes(name)) return call.json(data as object)
    const answer = data instanceof Page ? { data: data.rows, total: data.total } : { data: data ?? null }
    return call.json({ code: 200, msg: '', ...answer })
  } catch (reason) {
    if (!(reason instanceof Refusal)) throw reason
    const isPlain = !!call.req.header('width') // the plain pages tell of their phone, and have words of their own for 500
    const code = isPlain && reason.code === 500 ? 300 : reason.code
    return call.json({ code, msg: reason.message, data: null })
  }
})

/** A cancelled account may only learn that it is one, and leave. */
const openToCancelled = ['GET user/getUserStatus', 'POST user/logout']

function admit(caller: Caller | undefined, name: string, audience: Audience) {
  if (audience === 'anyone') return
  if (!caller) throw new Refusal('登录已失效，请重新登录', 401)
  if (caller.account.cancelled && !openToCancelled.includes(name)) throw new Refusal('该账户已被注销', 401)
  if (audience === 'accounts') return
  if (!caller.member) throw new Refusal('您还没有加入公司')
  const factory = factoryOf(caller)
  const isPartner = audience === 'partners' && factories.find(({ factoryId }) => factoryId === factory)
  if (factory !== company && !isPartner) throw new Refusal('您没有此操作的权限')
}

/** Asks for a right, or for one of several. */
export function demand(caller: Caller, ...rights: PermissionCode[]) {
  if (!rights.some((right) => caller.may(right))) throw new Refusal('您没有此操作的权限')
}
