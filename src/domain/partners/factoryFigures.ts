// Factories side by side: what they have in hand, how well they deliver, and what could be put out to them.
import type { Choice, CodeOf } from '../options'
import { enabling } from '../states'
import type { ClassCapacity } from './capacity'
import type { Factory } from './factory'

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
  businessType: undefined as Choice | undefined,
  isEnable: enabling.on as Choice,
  classIds: '',
  grade: [] as string[],
  /** In percent. */
  accurateRateStart: '',
  accurateRateEnd: '',
  reworkRateStart: '',
  reworkRateEnd: '',
}

/** What is sent of it; several codes are joined by ",". */
export interface FiguresFilter extends Omit<typeof anyFigures, 'ids' | 'grade'> {
  ids: string
  grade: string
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

/** A purchase order that waits for a factory. */
export interface WaitingOrder {
  orderId: string
  /** "0" nothing of it is put out, "2" some is. */
  outOrderStatus: number
  isCanOut: CodeOf<typeof putOutStatuses>
}

/** Whether it has been released to be put out. */
export const putOutStatuses = { released: 1, held: 2 } as const
