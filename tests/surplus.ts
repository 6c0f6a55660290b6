// A real backend's records carry more than this client knows. Here each of them has a field too many, and a foreign `id`,
// `refId` and `userId` where the stand-in has none. Whoever sends that on, unseen or in place of an own one, fails his test.
import { afterEach, beforeEach, expect } from 'vitest'

/** These get a record back as it came, so that nothing of it is lost. */
const whole = [
  'supplier/update.',
  'user/updateUser.info.',
  'user/manageRole.info.',
  'reimbursementDetail/saveCheck.detail.',
  'stockLoss/update.details.',
  'invoice/update.invoiceDetailList.',
  '.necessaryProof.',
  '.numberStr.',
]

const isForeign = /\b9000000\d{6}\b/
const known = new Map<string, number>()

/** A row has the same one when it is read again. */
function foreignId(record: object, place: number) {
  const ids = Object.entries(record).filter(([name]) => name.endsWith('Id'))
  const row = JSON.stringify(ids.length ? ids : place)
  if (!known.has(row)) known.set(row, 9_000_000_000_000 + known.size)
  return known.get(row)
}

/** What is keyed by sizes or colours is no record. */
const isRecord = (value: object | null) => Object.keys(value ?? {}).some((name) => /^[a-z]/.test(name))

export function addSurplus(value: any, place = 0) {
  if (Array.isArray(value)) value.forEach(addSurplus)
  else if (typeof value === 'object' && isRecord(value)) {
    Object.values(value).forEach((member) => addSurplus(member))
    const id = foreignId(value, place)
    for (const name of ['surplus', 'id', 'refId', 'userId']) if (!(name in value)) value[name] = id
  }
  return value
}

/** Where it stands in what is sent: "depot/outProductSave.details.refId". */
function foundIn(sent: unknown, place: string): string[] {
  if (sent && typeof sent === 'object')
    return Object.entries(sent).flatMap(([name, value]) =>
      foundIn(value, Array.isArray(sent) ? place : `${place}.${name}`),
    )
  const text = String(sent)
  if (!isForeign.test(text)) return []
  return /^[[{]/.test(text) ? foundIn(JSON.parse(text), place) : [place]
}

let sentOn: string[] = []

export function lookForSurplus(action: string, query: URLSearchParams, body: unknown) {
  const fields =
    body instanceof URLSearchParams ? Object.fromEntries(body) : typeof body === 'string' && JSON.parse(body)
  const found = foundIn({ ...Object.fromEntries(query), ...fields }, action)
  sentOn.push(...found.filter((place) => !whole.some((agreed) => place.includes(agreed))))
}

beforeEach(() => void (sentOn = []))
afterEach(() => expect([...new Set(sentOn)], 'fields of another record that were sent along').toEqual([]))
