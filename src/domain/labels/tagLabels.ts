// What hangs or sticks on a finished garment: the full tag that customers read, and a simple one.
import { tagCode } from '../codes/garmentCodes'
import type { Id } from '../id'
import type { Measure } from './jpPrinter'
import { labelJob, type LabelSize } from './labelWriter'

/** What a garment's sticker or hang tag tells. */
export interface TagRow {
  /** 0: its code names the SKU alone, not the delivery. */
  stickerType: number
  skuId: number
  orderId: string
  lineGoodsNum: string
  lineGoodsName: string
  lineSize: string
  lineColor: string
  classExeStandard: string
  exeStandard: string
  securityCategory: string
  producer: string
  productAddress: string
  createTime: string
  batchTime: string
  identifer: string
}

/** With the delivery that the garment belongs to. */
export interface Tag extends TagRow {
  flowId?: Id
  deliveryNum?: string
  categoryNum?: string
}

/** As it is found by its style, or by a code. */
export interface PrintedTag extends Tag {
  img: string[]
  categoryNum: string
}

export const standardOf = (tag: Tag) => tag.classExeStandard || tag.exeStandard

const madeOn = ({ createTime, batchTime }: Tag) => createTime || batchTime || ''

/** The month in one character and the day; with whom the garment was made for. */
export function checkCodeOf(tag: Tag) {
  const [, month, day] = madeOn(tag).split(/\D+/).map(Number)
  const date = month ? '1234567890JQ'[month - 1] + day : '01'
  return [date, tag.orderId, tag.identifer].filter(Boolean).join('-')
}

/** The delivery, and the last digit of the year. */
export const batchOf = (tag: Tag) => tag.deliveryNum && tag.deliveryNum + madeOn(tag).slice(3, 4)

const needed = [
  ['执行标准', standardOf],
  ['品名', (tag: Tag) => tag.lineGoodsName],
  ['编号', (tag: Tag) => tag.lineGoodsNum],
  ['尺码', (tag: Tag) => tag.lineSize],
  ['颜色', (tag: Tag) => tag.lineColor],
  ['安全类别', (tag: Tag) => tag.securityCategory],
] as const

/** What the tag must tell, and nobody has entered. */
export function missingOn(tag: Tag) {
  const missing = needed.find(([, valueOf]) => !valueOf(tag))
  return missing && `${missing[0]}信息未录入，请联系跟单人员沟通完善`
}

const copiesOf = <Label>(label: Label, copies: Measure) => Array.from({ length: Number(copies) }, () => label)

export const tagJob = (tag: Tag, { left, copies }: { left: Measure; copies: Measure }) =>
  labelJob(
    { width: 35, height: 90 },
    copiesOf((label) => {
      label.line(`执行标准:${standardOf(tag)}`, { length: 18 })
      label.field('品名', tag.lineGoodsName)
      label.field('编号', tag.lineGoodsNum)
      label.line('成分:见耐久性标签')
      label.beside(tagCode(tag), 140, () => {
        label.field('尺码', tag.lineSize)
        label.line(tag.lineColor)
        label.line('等级:合格品')
      })
      label.field('检验', checkCodeOf(tag))
      label.field('安全类别', tag.securityCategory)
      if (tag.producer) label.line(tag.producer, { length: 11 })
      if (tag.productAddress) label.field('地址', tag.productAddress.slice(0, 18))
      if (tag.deliveryNum) label.field('批次', batchOf(tag))
    }, copies),
    { left, top: 50, plain: true },
  )

interface SimpleTagForm extends LabelSize {
  left: Measure
  copies: Measure
}

export const simpleTagForm: SimpleTagForm = { left: 10, copies: 1, width: 60, height: 82 }

export const simpleTagJob = (tag: Tag, form: SimpleTagForm) =>
  labelJob(
    form,
    copiesOf((label) => {
      if (tag.lineGoodsName) label.centred(tag.lineGoodsName)
      label.skip(16)
      label.code(tagCode(tag), { indent: 40 })
      if (tag.orderId) label.centred(tag.orderId)
      label.line(`${tag.categoryNum ?? ''}   ${tag.lineColor} | ${tag.lineSize}`)
    }, form.copies),
    { left: form.left, top: 80, large: true },
  )
