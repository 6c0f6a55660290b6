// The second way to the backend, for pages that call it by a path: whole answers, and messages by its own table.
import { config } from '@/config'
import { system } from '@/platform/system'
import { nothingToTell } from '../nothingToTell'
import type { Whole } from './passage'
import { deliver, events, fallbackMessage } from './req'

interface Call {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  body?: object
}

const messages: Record<number, string> = {
  400: '错误的请求',
  405: '当前操作不被允许',
  429: '请求过多，先休息一下吧',
  500: '服务器打瞌睡了',
}

/**
 * Resolves only for code 200, with the whole envelope. Any other code rejects with the server's
 * msg, which is undefined where the answer has none.
 */
async function call<Data>({ url, method = 'GET', body }: Call): Promise<Whole<Data>> {
  if (events.signingIn) await events.signingIn
  const token = events.token() // before somebody signs out
  // An upload counts as a read, so it goes straight out instead of being handed to the current
  // sender.
  const change = { url, method, params: body, reads: body instanceof FormData }
  // The leading slash goes, so "/notice" and "notice" reach the same address. FormData gets no
  // Content-Type here, because fetch must write it together with the boundary.
  const { body: answer } = await deliver(change, config.baseUrl + url.replace(/^\//, ''), {
    method,
    body: !body || body instanceof FormData ? body : JSON.stringify(body),
    headers: {
      Authorization: token,
      'device-name': system.brand,
      width: String(system.screenWidth),
      height: String(system.screenHeight),
      os: system.platform,
      'os-version': system.version,
      ...(body && !(body instanceof FormData) && { 'Content-Type': 'application/json' }),
    },
  })
  // Without a JSON body this is NaN, which matches no case below and ends in the fallback message.
  const code = Number(answer?.code)
  if (code === 200) return answer as Whole<Data>
  const ended = code === 401
  if (ended && token !== events.token()) throw nothingToTell // the next session has begun meanwhile
  // The table wins over the server's text: 429 shows its own line, 418 shows msg.
  events.message(messages[code] ?? (answer?.msg || fallbackMessage))
  if (ended) events.sessionEnded()
  throw answer?.msg
}

export const http = {
  request: call,
  get: <Data>(url: string) => call<Data>({ url }),
  post: <Data>(url: string, body: object = {}) => call<Data>({ url, method: 'POST', body }),
  put: <Data>(url: string, body: object = {}) => call<Data>({ url, method: 'PUT', body }),
  delete: <Data>(url: string) => call<Data>({ url, method: 'DELETE' }),
  upload: <Data>(url: string, file: Blob) => {
    const body = new FormData()
    body.append('file', file)
    return call<Data>({ url, method: 'POST', body })
  },
}
