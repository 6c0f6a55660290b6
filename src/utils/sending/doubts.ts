// What was sent and has had no answer: it may have been done. It is noted before it leaves, and outlives a killed app.
import type { Upload } from '@/domain/uploads'
import { storage } from '@/platform/storage'
import type { Change } from '../request/outcomes'

/** The records that a change names, by the fields that hold their ids. */
type Named = Record<string, string[]>

interface Doubt {
  url: string
  named: Named
  /** Where it was sent from. */
  page: string
  attempt: string
  time: number
}

const place = 'unanswered'
const oneDay = 24 * 60 * 60 * 1000

const read = () => (storage.get<Doubt[]>(place) ?? []).filter(({ time }) => Date.now() - time < oneDay)
const write = (doubts: Doubt[]) => storage.set(place, doubts.length ? doubts : undefined)

/** Receipts and the like may be others when the figures are read anew. */
const holdsIds = (name: string) => /^(ids?|.+Ids?|skuCode|productionOrder)$/.test(name) && !/record|receipt/i.test(name)
const isOther = (name: string) =>
  /depot|user|customer|factory|tenant|brand|orga|class|type|node|account|bank|picture/i.test(name)
const isOrder = (name: string) =>
  !isOther(name) && /order|batch|flow|purchase|production|category|process|reimbursement|bill/i.test(name)
const isThing = (name: string) => !isOther(name) && !isOrder(name)

const isUpload = (value: unknown): value is Upload => typeof value === 'object' && !!value && 'path' in value

function namedIn(fields: unknown) {
  const named: Named = {}
  function collect(value: unknown, name = '') {
    if (typeof value === 'string' && /^[[{]/.test(value)) collect(parsed(value), name)
    else if (Array.isArray(value)) value.forEach((member) => collect(member, name))
    else if (isUpload(value)) collect(value.id, 'pictureId')
    else if (typeof value === 'object' && value) Object.entries(value).forEach(([key, member]) => collect(member, key))
    else if (value && holdsIds(name)) (named[name] ??= []).push(...String(value).split(','))
  }
  collect(fields)
  return named
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Amounts and places may differ: the same goods of the same order are the same. What names neither is told by the rest. */
function isSame(one: Named, other: Named) {
  const names = Object.keys(one).filter((name) => name in other)
  const meet = (name: string) => one[name].some((id) => other[name].includes(id))
  const things = names.filter(isThing)
  const orders = names.filter(isOrder)
  if (things.length || orders.length) return orders.every(meet) && (!things.length || things.some(meet))
  return !names.length || names.some(meet)
}

/** What is sent at one go from a page, and whether it may have been done before, by one of its `ways`. */
export function newAttempt(page = '', ways = new Set<string>()) {
  const attempt = `${Date.now()} ${Math.random()}`
  const sent: Change[] = []
  return {
    /** The same was sent earlier, and nobody knows what became of it. */
    isRepeated({ url, params }: Change) {
      const named = namedIn(params)
      const isWay = (doubt: Doubt) =>
        ways.has(doubt.url) && Object.keys(named).join() === Object.keys(doubt.named).join()
      return read().some(
        (doubt) => doubt.attempt !== attempt && (doubt.url === url || isWay(doubt)) && isSame(doubt.named, named),
      )
    },
    /** It is leaving. */
    note(change: Change) {
      sent.push(change)
      ways.add(change.url)
      write([...read(), { url: change.url, named: namedIn(change.params), page, attempt, time: Date.now() }])
    },
    /** What became of it is known. */
    settle: () => sent.forEach(settle),
  }
}

/** What became of it is known. Other goods that were sent along with these stay in doubt. */
export function settle({ url, params }: Change) {
  const known = namedIn(params)
  write(
    read().flatMap((doubt) => {
      if (doubt.url !== url || !isSame(doubt.named, known)) return doubt
      const named = Object.fromEntries(
        Object.entries(doubt.named).map(([name, ids]) => [
          name,
          isThing(name) ? ids.filter((id) => !known[name]?.includes(id)) : ids,
        ]),
      )
      return Object.keys(named).some((name) => isThing(name) && named[name].length) ? { ...doubt, named } : []
    }),
  )
}

/** When the same was sent, perhaps with other pictures, and has had no answer. */
export function unansweredSince({ url, params }: Change) {
  const { pictureId: _pictures, ...named } = namedIn(params)
  return read().find((doubt) => doubt.url === url && isSame(doubt.named, named))?.time
}

/** When something was sent from a page that has had no answer. */
export const isInDoubt = (page: string) => read().some((doubt) => doubt.page === page)

/** Whoever begins anew on a page has seen what became of it. */
export const forgetDoubts = (page?: string) => write(read().filter((doubt) => page && doubt.page !== page))
