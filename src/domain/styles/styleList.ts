// Styles as lists show and find them.
import type { Style, StyleStatus } from './style'

/** As lists show it to one user. */
export interface StyleRow {
  id: number
  num: string
  name: string
  img: string
  size: string
  ksxxKsys: string
  brandId: number
  brandName: string
  isDraft: Style['isDraft']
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
  isEnable: '' as '0' | '1' | '',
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
  documentExamineStatus: '',
  materialExamineStatus: '',
  isProgress: '',
  startTime: '',
  endTime: '',
  finalExamineTimeStart: '',
  finalExamineTimeEnd: '',
}

export type StyleFilter = typeof anyStyle

/** Empty fields let everything through. */
const anyStage = {
  num: '',
  startTime: '',
  endTime: '',
  orderStartTime: '',
  orderEndTime: '',
  finalExamineTimeStart: '',
  finalExamineTimeEnd: '',
  classId: '' as number | '',
  brandId: '',
  /** "1" ordered, "2" not. */
  orderStatus: '',
  /** "2" final, "0" not yet. */
  status: '',
}

export type StageFilter = typeof anyStage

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
}

/** How a style sells: pieces sent, pieces that came back, and their share in percent. */
export interface StyleSales {
  categoryNum: string
  shipQuantity: number
  cancelQuantity: number
  cancelRate: number
}
