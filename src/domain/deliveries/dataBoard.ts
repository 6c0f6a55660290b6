// What has passed through the company's stages in some days, and the styles behind each figure.
import { allOr, type Choice } from '../options'

const boardCounters = [
  'finalCategory',
  'modelQuantity',
  'modelCategoryQuantity',
  'purchaseOrderQuantity',
  'purchaseOrderCategory',
  'outNumber',
  'outCategory',
  'confirmedTotal',
  'lastStepQualifiedQuantity',
  'registerRework',
  'registerInferior',
] as const

type Counter = (typeof boardCounters)[number]

export type WorkingData = Record<Counter, number>

interface Tile {
  name: string
  number: Counter
  numberUnit: string
  /** The styles among them. */
  quantity?: Counter
}

/** The place of a tile is the `type` of its list. */
const boardTiles: readonly Tile[] = [
  { name: '终审款式', number: 'finalCategory', numberUnit: '个' },
  { name: '车板完工版/款', number: 'modelQuantity', numberUnit: '个', quantity: 'modelCategoryQuantity' },
  { name: '采购下单件/款', number: 'purchaseOrderQuantity', numberUnit: '件', quantity: 'purchaseOrderCategory' },
  { name: '外发订单件/款', number: 'outNumber', numberUnit: '件', quantity: 'outCategory' },
  { name: '确认收货件数', number: 'confirmedTotal', numberUnit: '件' },
  { name: '质检合格件数', number: 'lastStepQualifiedQuantity', numberUnit: '件' },
  { name: '登记返工件数', number: 'registerRework', numberUnit: '件' },
  { name: '登记次品件数', number: 'registerInferior', numberUnit: '件' },
]

export const boardKinds = { finalStyles: 0, runs: 1 } as const

/** A tapped tile. */
export interface ShownTile {
  name: string
  number: number
  numberUnit: string
  quantity: number
  quantityUnit?: string
  showQuantity?: boolean
}

export const shownTiles = (data: Partial<WorkingData>): ShownTile[] =>
  boardTiles.map(({ name, number, numberUnit, quantity }) => ({
    name,
    number: Number(data[number]) || 0,
    numberUnit,
    quantity: quantity ? Number(data[quantity]) || 0 : 0,
    ...(quantity && { quantityUnit: '个', showQuantity: true }),
  }))

/** Days of the board, the last one excluded. */
export interface BoardDays {
  startTime: string
  endTime: string
}

export interface BoardQuery extends BoardDays {
  categoryNum: string
}

/** A style behind a figure. */
export interface BoardStyle {
  img: string
  categoryNum: string
  quantity: number
  /** Of final styles only. */
  designer?: string
}

export interface BoardTotals {
  quantity: number
  categoryQuantity: number
}

/** Final styles: where they come from. */
export const styleOrigins = { design: 6, purchased: 2 } as const

export const anyFinalStyle = {
  brandIds: '' as number | '',
  classIds: '',
  type: '' as number | '',
  notifyOrderStatus: '' as Choice,
  orderStatus: 0 as Choice,
  isProgress: '' as Choice,
}

export const anyBoardRun = {
  brandIds: '' as number | '',
  classIds: '',
  progressType: '' as number | '',
  categoryExamineStatus: 0 as Choice,
  statusNodeCombine: '',
  isPurchased: '' as Choice,
}

export const orderedChoices = [
  { value: 0, label: '全部' },
  { value: 1, label: '已下单' },
  { value: 2, label: '未下单' },
]
export const startedChoices = allOr([1, '已起版'], [0, '未起版'])
export const reviewedChoices = [
  { value: 0, label: '全部' },
  { value: 2, label: '已终审' },
  { value: 1, label: '未终审' },
]
export const boughtChoices = allOr([1, '已下单'], [0, '未下单'])

const suspended = '99'

/** State and node of a run, as two characters; "%" is any. */
export const runStateChoices = allOr(
  ['06', '待初审'],
  ['08', '待终审'],
  ['28', '已终审'],
  ['4%', '已作废'],
  [suspended, '已挂起'],
)

/** Suspended runs are asked for in a field of their own. */
export const sentRunState = (code: string) =>
  code === suspended ? { statusNodeCombine: '', suspendStatus: 2 } : { statusNodeCombine: code }

/** What customers want and the stock lacks, by style. */
export interface Shortage {
  img: string
  categoryNum: string
  osQty: number
}

export interface ShortageTotals {
  osQty: number
  osCategory: number
  osSku: number
}

export interface ReturnRate {
  img: string
  categoryNum: string
  /** A fraction. */
  returnRate: number
}

interface Picture {
  img: string
  categoryNum: string
}

export interface ProblemPicture extends Picture {
  problemNum: string
}

export interface CheckPicture extends Picture {
  orderId: string
}

export const anyProblemPicture = {
  categoryNum: '',
  bizType: '' as Choice,
  /** Classes of problems, joined by ",". */
  ids: '',
  factoryId: '' as number | '',
  classIds: '',
}

export const anyCheckPicture = {
  categoryNum: '',
  orderId: '',
  resultIds: '',
  factoryId: '' as number | '',
  classId: '',
}
