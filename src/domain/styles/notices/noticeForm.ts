// What a notice orders of a style: material becomes garments, and these are spread over the sizes.
import { joinLists, reminderWays, type NotifyChoice } from '../../approvals/notifyWays'
import { handling, toDoType } from '../../approvals/toDo'
import { accDiv, keepTwoDecimal, Mul, roundingFun, sumBy, type Quantity } from '../../arithmetic'
import { isWhole } from '../../numberRules'
import type { CodeOf } from '../../options'
import { units } from '../../warehouse/units'
import { orderNoticeDoNumber, orderNoticeTotalNum } from '../materials/materialNeed'
import { coloursIn } from '../style'
import { poolKinds, type OrderMaterial, type PoolStyle } from './orderNotice'

/** The material of one colour, and the garments that it makes. */
export interface OrderedColour extends Omit<OrderMaterial, 'stripQuality'> {
  /**
   * Links the colour to its SKUs, which carry the same name.
   */
  color: string
  /** In one strip; strips; in all. */
  stripQuality: Quantity
  stripNum: Quantity
  /**
   * In the material's unit, as is stripQuality: kilograms, metres, yards or pieces.
   */
  totalNum: Quantity
  doNumber: Quantity
  /** How the garments are shared among the sizes. */
  ratios: { size: string; value: Quantity }[]
}

/**
 * One colour in one size. Its quantity is filled in by spread and may then be typed over.
 */
export interface NoticeSku {
  /**
   * Sent as detailId.
   */
  id: number
  color: string
  size: string
  code: string
  quantity: Quantity
  /** It is part of the notice. */
  shown: boolean
}

/** Chosen one by one, or by their group. */
export const receiverKinds = { people: 1, group: 2 } as const

export interface Receivers {
  kind: CodeOf<typeof receiverKinds>
  /** Ids of people, joined by ","; or the id of the group. */
  ids: string | number
}

/**
 * Colours and SKUs are separate lists, joined by the colour's name. Spread and followStrip change
 * their entries in place.
 */
export interface NoticeFields {
  colours: OrderedColour[]
  skus: NoticeSku[]
  executors: Receivers
  /**
   * May stay empty: faultInNotices asks only for executors.
   */
  copied: Receivers
  memo: string
}

/** What a strip usually has. */
const usualStrip: Record<number, number> = {
  [units.kilograms]: 25,
  [units.kg]: 25,
  [units.metres]: 120,
  [units.yards]: 130,
}

/**
 * Proposes one strip of the style's first material for each colour and spreads the garments at
 * once. Without a material the unit is -1, which has no usual strip, so the total starts at 0.
 */
export function noticeFields(style: PoolStyle): NoticeFields {
  const [material] = style.listOrderMajorVo ?? []
  const unit = material?.unit ?? -1
  // `||` lets the usual strip also replace a stored 0 or empty text.
  const stripQuality = material?.stripQuality || (usualStrip[unit] ?? '')
  const totalNum = Number(stripQuality)
  const strip = { ...material, unit, stripQuality, stripNum: 1, totalNum }
  // Splitting an empty text gives one empty size, which the filter removes.
  const sizes = (style.size ?? '').split(',').filter(Boolean)
  // Each colour gets its own copy of the strip and its own ratios, so that editing one leaves the
  // others alone. The first two sizes get 2 parts and the rest 1.
  const fields: NoticeFields = {
    colours: coloursIn(style.ksxxKsys).map((color) => ({
      ...strip,
      color,
      doNumber: orderNoticeDoNumber(strip, unit),
      ratios: sizes.map((size, place) => ({ size, value: place < 2 ? 2 : 1 })),
    })),
    skus: (style.skuList ?? []).map((sku) => ({ ...sku, quantity: 0, shown: false })),
    executors: style.toGroupId
      ? { kind: receiverKinds.group, ids: style.toGroupId }
      : { kind: receiverKinds.people, ids: style.toUserIds ?? '' },
    copied: { kind: receiverKinds.people, ids: '' },
    memo: '',
  }
  // Runs once the SKUs exist, since it writes into them. SKUs of a colour that the style doesn't
  // list stay hidden with 0.
  for (const colour of fields.colours) spread(colour, skusOf(fields, colour))
  return fields
}

/**
 * The list is new but its entries are those of the notice, so what spread writes to them lands in
 * the notice.
 */
export const skusOf = ({ skus }: Pick<NoticeFields, 'skus'>, { color }: OrderedColour) =>
  skus.filter((sku) => sku.color === color)

/** Over the colour's own SKUs: it takes the place of what was typed for them. */
export function spread({ ratios, doNumber }: OrderedColour, skus: NoticeSku[]) {
  // Ratios below 0 count as 0, or they would enlarge the shares of the other sizes.
  const all = sumBy(ratios, ({ value }) => Math.max(Number(value), 0))
  for (const sku of skus) {
    const ratio = ratios.find(({ size }) => size === sku.size)
    // A size without a ratio gives NaN, which is not above 0, so it is hidden like one with 0.
    sku.shown = Number(ratio?.value) > 0
    // Each share is rounded down by itself, so the sum can be less than doNumber: 2, 2, 1 and 1
    // share 100 as 33, 33, 16 and 16, which is 98.
    if (ratio) sku.quantity = roundingFun(Mul(accDiv(ratio.value, all), doNumber))
  }
}

export type StripField = 'stripQuality' | 'stripNum' | 'totalNum' | 'doNumber'

/** The others follow the one that was typed. */
export function followStrip(colour: OrderedColour, typed: StripField) {
  // Typing either strip field sets the total and then the garments. Typing the total or the
  // garments works back to the number of strips, and stripQuality stays as it is. The SKUs aren't
  // touched: spread has to run afterwards.
  const isStrip = typed === 'stripQuality' || typed === 'stripNum'
  if (isStrip) colour.totalNum = Mul(colour.stripQuality, colour.stripNum)
  // The typed number of garments is kept, and the total is rounded up to suffice for it.
  if (typed === 'doNumber') colour.totalNum = orderNoticeTotalNum(colour, colour.unit)
  else colour.doNumber = orderNoticeDoNumber(colour, colour.unit)
  // Comes last because it needs the new total: 300 metres in strips of 120 are 2.5 strips.
  if (!isStrip) colour.stripNum = keepTwoDecimal(accDiv(colour.totalNum, colour.stripQuality))
}

/** What is bought ready has no strips. */
export const isBought = ({ type }: Pick<PoolStyle, 'type'>) => [1, poolKinds.purchased].includes(type)

/**
 * Without a colour it gives those of all colours.
 */
export const shownSkus = ({ skus }: NoticeFields, color?: string) =>
  skus.filter((sku) => sku.shown && (color === undefined || sku.color === color))

type Groups = readonly { id: number; groupUsers: string }[]

/** The members who get it, joined by ",". */
const peopleIn = ({ kind, ids }: Receivers, groups: Groups) =>
  kind === receiverKinds.people ? String(ids) : (groups.find(({ id }) => id === Number(ids))?.groupUsers ?? '')

/**
 * Returns the first fault, or undefined if there is none. All notices are checked for executors
 * before any is looked at more closely.
 */
export function faultInNotices(notices: readonly NoticeFields[], groups: Groups) {
  if (notices.some(({ executors }) => !executors.ids)) return '请选择处理人'
  for (const notice of notices) {
    // Executors chosen one by one have passed the check above, so this concerns a group that has
    // no members or isn't in the list.
    if (!peopleIn(notice.executors, groups)) return '请先为款式组分配人员'
    if (!shownSkus(notice).length) return '请选择下单颜色&尺码'
    // An empty quantity is let through; anything else must be whole.
    const wrong = shownSkus(notice).find(({ quantity }) => quantity !== '' && !isWhole(quantity))
    if (wrong) return `${wrong.code}下单数量${isWhole.message}`
  }
}

/** The text travels as markup. */
export const plain = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')

/**
 * Writes one line for each colour and one below it with its sizes. Quantities of 0 or empty are
 * left out, and a colour with none left keeps just its name, because spreading the empty text adds
 * no line.
 */
function noticeText(num: string, notice: NoticeFields) {
  const colours = notice.colours.flatMap(({ color }) => {
    const ordered = shownSkus(notice, color).filter(({ quantity }) => Number(quantity))
    const sizes = ordered.map(({ size, quantity }) => `${plain(size)}【${quantity}件】`).join('、')
    return [`<span style="color:#722ed1;">${plain(color)}</span>`, ...(sizes && [sizes])]
  })
  const memo = notice.memo && `\n下单说明：${plain(notice.memo)}`
  return `下单款号：${num}\n下单明细：\n${colours.join('\n')}${memo}`
}

/** 3月5号通知下单款式 */
export function noticeTitle(day: Date) {
  // getMonth counts from 0.
  return `${day.getMonth() + 1}月${day.getDate()}号通知下单款式`
}

interface Telling extends NotifyChoice {
  title: string
  /** The lines tell their sizes, too. */
  withSizes: boolean
}

/**
 * Builds what is sent from a notice that faultInNotices has passed. Receivers are resolved to
 * their members, so a group that isn't found would give an empty text. Only shown SKUs are listed.
 */
export function sentNotice(
  { id, num }: Pick<PoolStyle, 'id' | 'num'>,
  notice: NoticeFields,
  { title, notifyWay, dingDingGroupRobotIds, withSizes }: Telling,
  groups: Groups,
) {
  // Filtering the known ways by the chosen ones gives a fixed order and drops values that
  // reminderWays doesn't have.
  const ways = reminderWays.flatMap((row) => row.ways.map(({ value }) => value))
  return {
    type: toDoType.orderNotice,
    handleType: Number(handling.everybody),
    refId: id,
    title: `${title}(款号：${num})`,
    toUserId: peopleIn(notice.executors, groups),
    notifyUserId: peopleIn(notice.copied, groups),
    ...joinLists({
      notifyWay: ways.filter((way) => notifyWay.includes(way)),
      dingDingGroupRobotIds: dingDingGroupRobotIds ?? [],
    }),
    detailStr: shownSkus(notice).map(({ id: detailId, quantity, code, size }) => ({
      detailId,
      quantity,
      code,
      ...(withSizes && { size }),
    })),
    groupId: notice.executors.kind === receiverKinds.group ? notice.executors.ids : '',
    content1: noticeText(num, notice),
  }
}

export type SentNotice = ReturnType<typeof sentNotice>
