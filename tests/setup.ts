// Every test runs the real app in a real browser, with the stand-in backend in place of the network.
import { codeName, idName } from '@/domain/options'
import './freshPhone'
import 'vant/lib/index.css'
import { beforeEach, vi } from 'vitest'
import { forgetDrafts, unsentNames } from '@/components/forms/keptDrafts'
import { storage } from '@/platform/storage'
import { hush } from '@/utils/messages'
import { refuseBlindChanges } from '../backend/blindChanges'
import { greet, hangUp } from '../backend/notices'
import { startAfresh } from '../backend/records'
import { leaveOut } from './leftOut'
import { onTheirWay } from './screen'
import { addSurplus, lookForSurplus } from './surplus'

const network = globalThis.fetch
let refusals: string[] = []
globalThis.fetch = (input, init) => {
  const answer = answerTo(input, init)
  onTheirWay.add(answer)
  const comes = () => void onTheirWay.delete(answer)
  answer.then(comes, comes)
  return answer
}

async function answerTo(input: RequestInfo | URL, init?: RequestInit) {
  const { pathname: path, searchParams } = new URL(String(input), location.href)
  if (!/^\/(erp|finance|files|address|outside|static)\b/.test(path)) return network(input, init)
  const action = path.replace(/^\/\w+\//, '')
  lookForSurplus(action, searchParams, init?.body)
  const { server } = await import('../backend/all') // large, and most widgets never ask it
  const answer = await server.request(String(input), init)
  const body = await answer
    .clone()
    .json()
    .catch(() => undefined)
  if (!body) return answer
  const { code = 200, msg } = body
  if (Number(code) !== 200) refusals.push(`${path}: ${code} ${msg}`)
  leaveOut(action, addSurplus(body.data))
  return Response.json(Array.isArray(body) ? foreign(body) : { ...foreign(body), msg }, answer)
}

/** A real backend may say null for whatever is empty, and codes as numbers where the stand-in has texts, or the reverse. */
function foreign(value: any, name = ''): any {
  if (value === '' || (Array.isArray(value) && !value.length)) return null
  if (Array.isArray(value)) return value.map((each) => foreign(each))
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, foreign(member, key)]))
  if (idName.test(name)) return typeof value === 'number' ? String(value) : value
  if (!codeName.test(name)) return value
  if (typeof value === 'number') return String(value)
  return /^-?(0|[1-9]\d?)$/.test(value) ? Number(value) : value
}

class NoticeSocket {
  onopen?: () => void
  onclose?: () => void
  onmessage?: (event: { data: string }) => void
  private line = { send: (data: string) => this.onmessage?.({ data }) }

  constructor() {
    queueMicrotask(() => this.onopen?.())
  }
  send(greeting: string) {
    greet(this.line, greeting)
  }
  close() {
    hangUp(this.line)
    this.onclose?.()
  }
}

globalThis.WebSocket = new Proxy(WebSocket, {
  construct: (Socket, [url, ...more]) =>
    String(url).endsWith('/notices') ? new NoticeSocket() : new Socket(url, ...more),
})

beforeEach(({ onTestFailed }) => {
  startAfresh()
  onTheirWay.clear()
  forgetDrafts() // of the form that the test before has left open
  storage.remove(...unsentNames())
  hush()
  refusals = []
  onTestFailed(() => console.error(['The stand-in refused:', ...refusals].join('\n')))
})

refuseBlindChanges()

// Files leave by another way than `fetch`, but for the same backend.
vi.mock(import('@/platform/network'), async (load) => ({
  ...(await load()),
  postFile: (address, init) => fetch(address, init),
}))

const { waitFor } = vi
vi.waitFor = (check, limit = Number(import.meta.env.PATIENCE)) => waitFor(check, limit)

// Nothing waits for an animation.
for (const duration of ['base', 'fast']) document.documentElement.style.setProperty(`--van-duration-${duration}`, '0s')
