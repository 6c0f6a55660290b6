// What factories have in hand, and how well they deliver.
import { accAdd, accDiv, accSub, Mul, sumBy, type Quantity } from '../arithmetic'
import { isAmong, isSameCode, type CodeOf } from '../options'
import { enabling } from '../states'
import type { StyleClass } from '../styles/styleClass'
import type { ClassCapacity } from './capacity'
import type { Factory } from './factory'

/** Pieces, and what the factory is paid for them. */
export interface Work {
  quantity: number
  amount: number
}

export type ClassWork = Work & { classId: number }

/** What a factory has delivered of its work in hand, and what was sent back to it. */
export interface Deliveries {
  handDeliveredQuantity: number
  handDeliveryAmount: number
  reworkQuantity: number
  reworkAmount: number
}

export type ClassDeliveries = Deliveries & { classId: number }

/** Its work in hand: put out, cut, delivered, sent back. */
export interface WorkInHand extends Deliveries {
  handQuantity: number
  handAmount: number
  cutNum: number
  cutNumAmount: number
}

export interface StyleInHand extends WorkInHand {
  categoryNum: string
  classId: number
  img: string
}

type Known<Figures> = { [Name in keyof Figures]?: Quantity }

export const allInHand = ({ handQuantity, handAmount }: Known<WorkInHand>): Work => ({
  quantity: Number(handQuantity) || 0,
  amount: Number(handAmount) || 0,
})

export const deliveredOf = (work: Known<Deliveries>): Work => ({
  quantity: accSub(work.handDeliveredQuantity, work.reworkQuantity),
  amount: accSub(work.handDeliveryAmount, work.reworkAmount),
})

export function undeliveredOf(work: Known<WorkInHand>): Work {
  const delivered = deliveredOf(work)
  return {
    quantity: accSub(work.cutNum, delivered.quantity),
    amount: accSub(work.cutNumAmount, delivered.amount),
  }
}

const usualRate = 50

/** How much of what a factory is paid counts as its output, in percent. */
export const outputRate = (rate: Quantity) => Number(rate) || usualRate

export const outputOf = (amount: Quantity, rate: Quantity) => accDiv(Mul(amount, rate), 100)

/** With the output in place of the pay. */
export const inOutput = ({ quantity, amount }: Work, rate: Quantity): Work => ({
  quantity,
  amount: outputOf(amount, rate),
})

export interface FactoryFigures extends Pick<
  Factory,
  'id' | 'factoryId' | 'name' | 'grade' | 'rate' | 'classId' | 'memo' | 'cooperationAmount'
> {
  /** Styles in hand. */
  categoryQuantity: number
  /** All amounts are output. */
  handQuantity: number
  handAmount: number
  handDeliveredQuantity: number
  handDeliveryAmount: number
  handNotQuantity: number
  handNotAmount: number
  /** Fractions. */
  accurateDeliveryRate: number
  reworkRate: number
  /** Delivered since the asked day. */
  deliveryQuantity: number
  deliveryQuantityAmount: number
  /** The styles that it got since the asked day; joined by ",". */
  outCategory: string
  /** Purchase orders that could be put out: of these styles, of their classes, and of those that it is good at. */
  outCategoryOrder: string
  outClassOrder: string
  adeptClassOrder: string
  /** Classes that it has too little work of. */
  warnList: { className: string; warnRate: number }[]
  detail: ClassCapacity[]
}

/** What a card tells of the work in hand; each figure opens its classes. */
export const handFigures = [
  { name: 'handQuantity', label: '在手件数', part: 'all', count: 'quantity' },
  { name: 'handDeliveredQuantity', label: '在手已交件数', part: 'delivered', count: 'quantity' },
  { name: 'handNotQuantity', label: '在手未交件数', part: 'undelivered', count: 'quantity' },
  { name: 'handAmount', label: '在手产值', part: 'all', count: 'amount' },
  { name: 'handDeliveryAmount', label: '在手已交产值', part: 'delivered', count: 'amount' },
  { name: 'handNotAmount', label: '在手未交产值', part: 'undelivered', count: 'amount' },
] as const
export type HandFigure = (typeof handFigures)[number]

export const unitOf = { quantity: '件', amount: '元' } as const

/** What the tab of all factories searches by, as it opens. */
export const anyFigures = {
  ids: [] as number[],
  businessType: undefined as string | undefined,
  isEnable: `${enabling.on}`,
  classIds: '',
  grade: [] as string[],
  accurateRateStart: '',
  accurateRateEnd: '',
  reworkRateStart: '',
  reworkRateEnd: '',
}

export interface FiguresFilter {
  /** Companies; joined by ",", as classes and grades are. */
  ids: string
  businessType?: string
  isEnable: string
  classIds: string
  grade: string
  /** In percent. */
  accurateRateStart: string
  accurateRateEnd: string
  reworkRateStart: string
  reworkRateEnd: string
  /** The first days of what is told of styles and of deliveries. */
  outCategoryTime: string
  deliveryTime: string
}

/** What the company says of a factory, to be changed. */
export type FactoryTerms = Pick<FactoryFigures, 'grade' | 'rate' | 'classId' | 'memo' | 'cooperationAmount'>

/** How far back styles and deliveries are told, in months. */
export const usualPeriods = { styles: 6, deliveries: 3 }

export const periodChoices = [
  { value: 3, label: '最近3个月' },
  { value: 6, label: '最近6个月' },
  { value: 9, label: '最近9个月' },
  { value: 12, label: '最近12个月' },
  { value: 24, label: '最近2年' },
]

export function undeliveredByClass(cut: readonly ClassWork[], delivered: readonly ClassDeliveries[]): ClassWork[] {
  const ids = [...new Set([...cut, ...delivered].map(({ classId }) => classId))]
  return ids.map((classId) => {
    const own = cut.find((each) => each.classId === classId)
    const back = delivered.find((each) => each.classId === classId)
    return { classId, ...undeliveredOf({ cutNum: own?.quantity, cutNumAmount: own?.amount, ...back }) }
  })
}

/** A class with what is in hand of it and of the classes below it. */
export interface ClassSum {
  id: number
  name: string
  sum: number
  child: ClassSum[]
}

/** The classes that have some. */
export const classSums = (
  classes: readonly StyleClass[] | null,
  work: readonly ClassWork[],
  count: keyof Work,
): ClassSum[] =>
  (classes ?? [])
    .map(({ id, name, child }) => {
      const below = classSums(child, work, count)
      const own = work.find(({ classId }) => isSameCode(classId, id))
      return { id, name, sum: child?.length ? sumBy(below, 'sum') : (own?.[count] ?? 0), child: below }
    })
    .filter(({ sum }) => sum)

interface ClassGroup {
  classId: number
  hand: Work
  undelivered: Work
}

const together = (one: Work, other: Work): Work => ({
  quantity: accAdd(one.quantity, other.quantity),
  amount: accAdd(one.amount, other.amount),
})

/** The styles in hand, added up by their classes. */
export function groupsOf(styles: readonly StyleInHand[], rate: Quantity): ClassGroup[] {
  const groups = new Map<number, ClassGroup>()
  for (const style of styles) {
    const { classId } = style
    const hand = inOutput(allInHand(style), rate)
    const undelivered = inOutput(undeliveredOf(style), rate)
    const group = groups.get(classId)
    groups.set(classId, {
      classId,
      hand: group ? together(group.hand, hand) : hand,
      undelivered: group ? together(group.undelivered, undelivered) : undelivered,
    })
  }
  return [...groups.values()]
}

/** Those of some classes, joined by ",", or all; whose number contains a text. */
export const stylesFound = (styles: readonly StyleInHand[], num: string, classIds: string) =>
  styles.filter(({ categoryNum, classId }) => categoryNum.includes(num) && isAmong(classIds, classId))

/** A purchase order that waits for a factory. */
export interface WaitingOrder {
  orderId: string
  /** "0" nothing of it is put out, "2" some is. */
  outOrderStatus: string
  isCanOut: CodeOf<typeof putOutStatuses>
}

/** Whether it has been released to be put out. */
export const putOutStatuses = { released: '1', held: '2' } as const
