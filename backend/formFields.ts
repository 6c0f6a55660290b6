// How forms send numbers, lists and pictures.
import type { Quantity } from '@/domain/arithmetic'
import { isSome, type NumberRule } from '@/domain/numberRules'
import { numberCodes, type Choice, type Code } from '@/domain/options'
import type { Measure } from '@/domain/styles/materials/material'
import { uploadFolders, type Upload, type UploadFolder } from '@/domain/uploads'
import type { Records } from './records'
import { Refusal } from './refusal'

/** A figure that has to be there: what is none is refused, before anything is booked. */
export function figureIn(sent: Quantity, message = isSome.message, rule: NumberRule = isSome) {
  if (!rule(sent)) throw new Refusal(message)
  return Number(sent)
}

/** A figure that may be missing. */
export const numberIn = (typed?: string): Measure => (typed ? Number(typed) : '')

/** The same; what breaks the rule is refused. */
export function numberBy(rule: NumberRule, typed: unknown, message = rule.message) {
  const text = String(typed ?? '')
  if (text && !rule(text)) throw new Refusal(message)
  return numberIn(text)
}

type CodeName = 'source' | 'status' | 'type' | `is${string}` | `${string}${'Status' | 'Type'}`

/** What was sent, with its codes as numbers, as records keep them. */
export const coded = <Fields extends object>(sent: Fields) =>
  numberCodes({ ...sent }) as { [Name in keyof Fields]: Name extends CodeName ? Choice : Fields[Name] }

/** The id of a record that has to be there, or none. */
export const idIn = <Row extends { id: number }>(records: Records<Row>, sent?: Code | null): Measure =>
  sent ? records.get(sent).id : ''

/** Called like one id, but texts: an order's number as people read it, or ids joined by ",". */
const texts = ['orderId', 'applyOrderId', 'banOrderId', 'toUserId', 'notifyUserId', 'linkCategoryId']

const isOneId = (name: string, value: unknown) =>
  /(^i|I)d$/.test(name) && !texts.includes(name) && typeof value === 'string' && /^0*[1-9]\d{0,14}$/.test(value)

/** Phones send the ids and codes in lists as numbers or as texts: here 7 and "7" are one. */
export function withPlainIds<Body extends Record<string, unknown>>(body: Body) {
  const plain = (field: unknown) => {
    if (typeof field !== 'string' || !/^[[{]/.test(field)) return field
    try {
      return JSON.stringify(
        numberCodes(JSON.parse(field, (name, value) => (isOneId(name, value) ? Number(value) : value))),
      )
    } catch {
      return field // a text that only begins like a list
    }
  }
  return Object.fromEntries(Object.entries(body).map(([name, field]) => [name, plain(field)])) as Body
}

/** A list travels as JSON text, an empty one as no text. */
export const listed = <Row>(json?: string): Row[] => JSON.parse(json || '[]')

/** The address of a picture. The demonstration draws its own, whose names are colours. */
export function pictureAt(path?: string) {
  if (!path) return ''
  const [, folder, name] = /^(\w+)\/([\w.]+)$/.exec(path) ?? []
  if (!uploadFolders.includes(folder as UploadFolder)) throw new Refusal('图片不存在')
  return `/${/^[0-9a-f]{6}$/.test(name) ? 'static' : 'files'}/${path}`
}

/** Shots and sampled styles send new uploads as paths, and pictures that they have by their address. */
export const shotAt = (img = '') => (img.startsWith('category/') ? pictureAt(img) : img)

export const picturesIn = (json?: string): Upload[] =>
  JSON.parse(json || '[]').map(({ id, path, name = '' }: Upload) => ({ id, path, name, url: pictureAt(path) }))
