// How forms send numbers, lists and pictures.
import type { Quantity } from '@/domain/arithmetic'
import { isSome, type NumberRule } from '@/domain/numberRules'
import type { Measure } from '@/domain/styles/materials/material'
import { uploadFolders, type Upload, type UploadFolder } from '@/domain/uploads'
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
