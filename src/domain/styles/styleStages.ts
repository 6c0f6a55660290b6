// Designs by where they stand on their way from the draft to the shop.
import type { PermissionCode } from '@/config/functions'
import type { Choice } from '../options'

/** Empty fields let everything through. */
export const anyStage = {
  num: '',
  startTime: '',
  endTime: '',
  orderStartTime: '',
  orderEndTime: '',
  finalExamineTimeStart: '',
  finalExamineTimeEnd: '',
  /** When it was entered in a term, and when it is photographed there. */
  shotCreateTimeStart: '',
  shotCreateTimeEnd: '',
  shotTimeStart: '',
  shotTimeEnd: '',
  classId: '' as number | '',
  brandId: '',
  /** "1" not ordered before, "0" ordered again. */
  isNew: '' as Choice,
  /** "1" samples of it are or were made, "2" not. */
  isProgress: '' as Choice,
  /** "1" ordered, "2" not, "0" both. */
  orderStatus: 0 as Choice,
  /** "2" final, "0" not yet. */
  status: '' as Choice,
}

export type StageFilter = typeof anyStage

/** "1" yes, "0" no. */
export interface StageFacts {
  /** It is entered in a term; some of it is photographed. */
  shotedStatus: Choice
  isShoted: Choice
  /** The day when it goes on sale is known; it has come. */
  isSetShelveTime: Choice
  isOnShelf: Choice
  haveStock: string
}

/** The same of its colours. */
export interface ColourFilter {
  /** "1" all, "3" those that are photographed. */
  colorType: Choice
  /** "3": only those that are not photographed. */
  colorLackType: Choice
  orderColorStatus: Choice
  colorHaveStock: string
  isColorOnShelf: Choice
}

/** A style in the lists by stages. */
export interface StageRow {
  id: number
  img: string
  num: string
  createTime: string
  /** Joined by ",". */
  colors: string
  brandId: number
  brandName: string
  /** How many samples were begun: only where these are asked for. */
  progressNum?: number
}

/** A style with one of the colours that lack something. */
export interface ColourRow extends Pick<StageRow, 'id' | 'img' | 'num' | 'createTime'> {
  color: string
}

export interface StageTab {
  title: string
  right: PermissionCode
  /** The older lists are told apart by a number, or an action of their own. */
  queryType?: 1 | 2 | 3 | 4 | ''
  byStyle?: Partial<StageFilter & StageFacts>
  /** Where it can list the colours, too; and what these lack. */
  byColour?: Partial<ColourFilter>
  lack?: string
}

export const stageTabs: readonly StageTab[] = [
  { title: '确定款', right: 'categoryCategoryConfirm', queryType: 2 },
  { title: '初稿款', right: 'categoryCategoryDraft', queryType: 1 },
  { title: '起版款', right: 'categoryCategoryProgress', queryType: 3 },
  { title: '下单款', right: 'orderedCategory', queryType: '' },
  {
    title: '已做上新表格未下单款',
    right: 'categoryOnNewAndUnOrderList',
    byStyle: { shotedStatus: 1, orderStatus: 2 },
    byColour: { colorType: 1 },
    lack: '未下单颜色',
  },
  {
    title: '已下单未做上新表格款',
    right: 'categoryUnNewAndOnOrderList',
    byStyle: { orderStatus: 1, shotedStatus: 0 },
  },
  {
    title: '未做上新表格未下单款',
    right: 'categoryUnNewAndUnOrderList',
    byStyle: { orderStatus: 2, shotedStatus: 0 },
  },
  { title: '未做上新表格款', right: 'categoryUnNewOrderList', byStyle: { shotedStatus: 0 } },
  {
    title: '已拍照未下单款',
    right: 'categoryOnNewShotedAndUnOrderList',
    byStyle: { orderStatus: 2, shotedStatus: 1, isShoted: 1 },
    byColour: { colorType: 3, orderColorStatus: 2 },
    lack: '未下单颜色',
  },
  {
    title: '已下单未拍照款',
    right: 'categoryOnNewUnShotAndOnOrderList',
    byStyle: { orderStatus: 1, shotedStatus: 1, isShoted: 0 },
    byColour: { colorType: 1, orderColorStatus: 1, colorLackType: 3 },
    lack: '未拍照颜色',
  },
  {
    title: '已拍照没库存款',
    right: 'categoryOnNewShotedAndNoStockList',
    byStyle: { shotedStatus: 1, haveStock: '0', isShoted: 1 },
    byColour: { colorType: 3, colorHaveStock: '0' },
    lack: '没库存颜色',
  },
  {
    title: '有库存未拍照款',
    right: 'categoryOnNewUnShotAndHaveStockList',
    byStyle: { shotedStatus: 1, haveStock: '1', isShoted: 0 },
    byColour: { colorType: 1, colorHaveStock: '1', colorLackType: 3 },
    lack: '未拍照颜色',
  },
  {
    title: '已拍照未上架款',
    right: 'categoryNewShotedAndUnShelfList',
    byStyle: { shotedStatus: 1, isOnShelf: 0, isShoted: 1 },
    byColour: { colorType: 3, isColorOnShelf: 0 },
    lack: '未上架颜色',
  },
  {
    title: '已下单未上架款',
    right: 'categoryNewOnOrderUnShelfList',
    byStyle: { isOnShelf: 0, orderStatus: 1 },
    byColour: { colorType: 1, isColorOnShelf: 0, orderColorStatus: 1 },
    lack: '未上架颜色',
  },
  { title: '全部款', right: 'categoryCategoryAll', queryType: 4 },
]

/** A style with all of its colours that lack something. */
export interface LackingStyle extends Omit<ColourRow, 'color'> {
  lacking: string[]
}

export function joinColours(rows: readonly ColourRow[]) {
  const styles = new Map<string, LackingStyle>()
  for (const { color, ...style } of rows) {
    const key = `${style.num} ${style.createTime}`
    const known = styles.get(key)
    if (known) known.lacking.push(color)
    else styles.set(key, { ...style, lacking: (color ?? '').split(',') })
  }
  return [...styles.values()]
}
