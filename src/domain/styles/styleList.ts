// Styles as lists show and find them.
import type { Choice, CodeOf } from '../options'
import type { poolKinds } from './notices/orderNotice'
import type { Style, StyleStatus } from './style'

/** As lists show it to one user. */
export interface StyleRow {
  id: number
  num: string
  name: string
  /** Designed or bought, where a list holds both. */
  type?: CodeOf<typeof poolKinds>
  img: string
  size: string
  ksxxKsys: string
  brandId: number
  brandName: string
  /** Lists of drafts tell it. */
  isDraft?: Style['isDraft']
  status: Style['status']
  isEnable: Style['isEnable']
  designTransfer: Style['designTransfer']
  documentExamineStatus: 0 | 1
  materialExamineStatus: 0 | 1
  isTemplate: 0 | 1
  isCover: 0 | 1
  followStatus: 0 | 1
  collectStatus: 0 | 1
  /** 1: he made it. */
  isMine: 0 | 1
  /** His own tags on it. */
  tagNames: string
  /** Pieces ordered so far. */
  orderNum: number
  /** Its materials, joined by ",". */
  templateIds: string
  username: string
  remark: string
  createTime: string
  updateTime: string
}

/** Empty fields let everything through. */
export const anyStyle = {
  num: '',
  name: '',
  status: '' as StyleStatus | '',
  isEnable: '' as Choice,
  designer: '',
  designAssistant: '',
  typographer: '',
  designDocumenter: '',
  realCreateUser: '',
  finalExamineUser: '',
  classIds: '',
  brandId: '',
  tagName: '',
  /** Pieces ordered: more than, fewer than. */
  gtNum: '',
  ltNum: '',
  orderMemo: '',
  documentExamineStatus: '' as Choice,
  materialExamineStatus: '' as Choice,
  isProgress: '' as Choice,
  startTime: '',
  endTime: '',
  finalExamineTimeStart: '',
  finalExamineTimeEnd: '',
}

export type StyleFilter = typeof anyStyle

/** How a style sells: pieces sent, pieces that came back, and their share in percent. */
export interface StyleSales {
  categoryNum: string
  shipQuantity: number
  cancelQuantity: number
  cancelRate: number
}

/** A share of a few pieces tells little without them. */
export function returnsText(sales?: StyleSales) {
  if (!sales?.shipQuantity && !sales?.cancelQuantity) return
  const { shipQuantity, cancelQuantity, cancelRate } = sales
  return shipQuantity > 100
    ? `（退/发：${cancelRate}%）`
    : `（退${cancelQuantity || 0}发${shipQuantity}：${cancelRate}%）`
}
