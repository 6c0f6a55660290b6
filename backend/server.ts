// The stand-in for the company's backend: a handler for each action, records in memory.
// It is plain web code, so it serves the running app from Node and the tests inside their browser.
import { Hono, type Context } from 'hono'
import type { Contract } from '@/api/action'
import type { PermissionCode } from '@/config/functions'
import type { Caller } from './people/sessions'
import { Page } from './records'
import { Refusal } from './refusal'

export const server = new Hono()

/** What the phone sent: on the wire every field is a text. */
export type Sent<Fields> = { [Name in keyof Fields]: string }

type Answered<Answer> = Answer | Page<Answer extends (infer Row)[] ? Row : never>

type Handler = (sent: any, caller: Caller, call: Context) => unknown

let callerOf = (_token: string): Caller | undefined => undefined

/** Who a session's token belongs to is known by the accounts. */
export const identifyBy = (rule: typeof callerOf) => void (callerOf = rule)

const handlers = new Map<string, { handle: Handler; open: boolean; right?: PermissionCode }>()

/** Serves an action to whoever is logged in and, where a right is named, holds it. */
export function answer<Fields, Answer>(
  action: Contract<Fields, Answer>,
  handle: (sent: Sent<Fields>, caller: Caller, call: Context) => Answered<Answer> | Promise<Answered<Answer>>,
  right?: PermissionCode,
) {
  handlers.set(nameOf(action), { handle, open: false, right })
}

/** Serves an action to everybody, logged in or not. */
export function answerAnyone<Fields, Answer>(
  action: Contract<Fields, Answer>,
  handle: (
    sent: Sent<Fields>,
    caller: Caller | undefined,
    call: Context,
  ) => Answered<Answer> | Promise<Answered<Answer>>,
) {
  handlers.set(nameOf(action), { handle: handle as Handler, open: true })
}

const nameOf = ({ method, url }: { method: string; url: string }) =>
  `${method} ${url.replace(/\?.*/, '').replace(/^\//, '')}`

/** These answer with their data alone, without the envelope. */
const bare = ['POST organization/getOrganizationTree']

server.on(['GET', 'POST'], ['/erp/*', '/finance/*'], async (call) => {
  const [, , ...path] = new URL(call.req.url).pathname.replace(/\/{2,}/g, '/').split('/')
  const name = nameOf({ method: call.req.method, url: path.join('/') })
  try {
    const action = handlers.get(name)
    if (!action) throw new Refusal(`演示后台尚未提供 ${name}`, 404)
    const caller = callerOf(call.req.header('Authorization') ?? '')
    if (!action.open) admit(caller, name, action.right)
    const body = call.req.method === 'POST' ? await call.req.parseBody() : {}
    const data = await action.handle({ ...call.req.query(), ...body }, caller!, call)
    if (bare.includes(name)) return call.json(data as object)
    const answer = data instanceof Page ? { data: data.rows, total: data.total } : { data: data ?? null }
    return call.json({ code: 200, msg: '', ...answer })
  } catch (reason) {
    if (!(reason instanceof Refusal)) throw reason
    return call.json({ code: reason.code, msg: reason.message, data: null })
  }
})

/** A cancelled account may only learn that it is one, and leave. */
const openToCancelled = ['GET user/getUserStatus', 'POST user/logout']

function admit(caller: Caller | undefined, name: string, right?: PermissionCode) {
  if (!caller) throw new Refusal('登录已失效，请重新登录', 401)
  if (caller.account.cancelled && !openToCancelled.includes(name)) throw new Refusal('该账户已被注销', 401)
  if (right) demand(caller, right)
}

/** Where the right depends on what is sent, the action itself asks for it. */
export function demand(caller: Caller, right: PermissionCode) {
  if (!caller.may(right)) throw new Refusal('您没有此操作的权限')
}

/** Serves an action to the company's people and to those of its factories: the handler shows each factory its own. */
export const answerPartners = answer
