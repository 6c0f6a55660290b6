// The codes on garments, fei tickets and delivery papers: fields joined by the text's first character, "&", the SKU code.
import type { Id } from '../id'

export const garmentCodes = {
  received: 1,
  delivered: 2,
  distributed: 3,
  booked: 4,
  flow: 8,
  tag: 9,
  feiTicket: 11,
  sku: 12,
  packBatch: 13,
  detail: 14,
} as const

/** Codes on the goods of a delivery. */
export const deliveryCodes: unknown[] = [
  garmentCodes.received,
  garmentCodes.delivered,
  garmentCodes.distributed,
  garmentCodes.flow,
  garmentCodes.tag,
]

/** Brings a text to its length with a character behind it. */
export const prefixInteger = (text: string, length: number, fill: string) => text.padEnd(length, fill)

const fieldsLength = 24
const filled = (text: string) => prefixInteger(text, fieldsLength, '=')

interface SkuLine {
  num: Id
  type: Id
  skuId: Id
  orderId?: Id
  code?: string | null
}

/** A SKU on delivery labels and sheets. */
export function skuLineCode({ num, type, skuId, orderId, code }: SkuLine) {
  const fields = [num, type, skuId, orderId].filter((field) => field !== undefined)
  return '=' + filled(fields.join('=') + '&') + (code ?? '')
}

interface Tag {
  stickerType?: Id
  flowId?: Id
  skuId: Id
  orderId?: Id
  lineGoodsNum: string
}

/** Stickers and hang tags name the delivery flow, or the SKU alone. */
export function tagCode({ stickerType, flowId, skuId, orderId = '', lineGoodsNum }: Tag) {
  if (!Number(stickerType) || !flowId) return lineGoodsNum
  return `=${filled(`${flowId}=${garmentCodes.tag}=${skuId}&=${orderId}`)}#${lineGoodsNum}`
}

export const feiTicketCode = (num: Id) => `==${garmentCodes.feiTicket}=${num}&=`

// Printed by the office.
export const packBatchCode = (deliveryBatchId: Id) => `=${deliveryBatchId}=${garmentCodes.packBatch}&`
export const purchaseDetailCode = (detailId: Id) => `$${detailId}$${garmentCodes.detail}`

/** Pre-printed on a label of its own, for one strip of material. */
export const isSequenceCode = (text: string) => /^\d{12}$/.test(text)

/** Numbers and colours hold "#" and "&" too: only what a text begins with joins its fields. */
export const isGarmentCode = (text: string) => /^[#=$]/.test(text)

export function readGarmentCode(text: string) {
  const reg = text[0]
  const end = text.indexOf('&')
  const fields = (end < 0 ? text : text.slice(0, end)).split(reg).slice(1)
  const tail = end < 0 ? '' : text.slice(end + 1)
  if (reg === '$') {
    const [num, ...others] = fields
    return { reg, num, type: Number(num ? others[0] : others[1]), skuId: '', orderId: '', skuCode: tail }
  }
  const [num, type, skuId = '', orderId] = fields
  const tag = Number(type) === garmentCodes.tag && /^=([^=#]*)=*#/.exec(tail)
  const isPadded = tag && end + tag[0].length > fieldsLength
  return {
    reg,
    num,
    type: Number(type),
    skuId,
    orderId: orderId ?? (isPadded ? tag[1] : ''),
    skuCode: isPadded ? tail.slice(tag[0].length) : tail.replace(reg === '#' ? /^#+/ : /^=+/, ''),
  }
}
