// An order notice tells colleagues to order a final style, and how many of each SKU.
import type { PermissionCode } from '@/config/functions'
import type { Choice, CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import { noticeStatuses, type NoticeStatus, type Sku } from '../style'
import { intentionStatuses, type IntentionStatus } from './orderIntention'

interface NoticeTab {
  title: string
  /** Without one it holds all. */
  status: NoticeStatus | ''
  /** Whoever holds it sees these styles, and may move others to them. */
  right: PermissionCode
}

export const noticeTabs: readonly NoticeTab[] = [
  { title: '未通知下单', status: noticeStatuses.waiting, right: 'categoryListOrderCategoryUnOrder' },
  { title: '已通知下单', status: noticeStatuses.notified, right: 'categoryListOrderCategoryOrdered' },
  { title: '暂不通知下单', status: noticeStatuses.postponed, right: 'categoryListOrderCategoryDelayOrder' },
  { title: '明年通知下单', status: noticeStatuses.nextYear, right: 'categoryTransferToNextYear' },
  { title: '取消通知下单', status: noticeStatuses.cancelled, right: 'categoryTransferToCancelOrder' },
  { title: '全部款', status: '', right: 'categoryListOrderWhole' },
]

/** By which final styles are found. */
export const noticeChoices = [
  ...noticeTabs.filter(({ status }) => status !== '').map(({ status, title }) => ({ value: status, label: title })),
  { value: noticeStatuses.needless, label: '无需通知下单' },
]

/** Styles that wait for no notice: they say why. */
const withoutNotice: Partial<Record<NoticeStatus, StateLabel>> = {
  [noticeStatuses.postponed]: stateLabel('暂不通知下单'),
  [noticeStatuses.needless]: stateLabel('无需通知下单'),
  [noticeStatuses.nextYear]: stateLabel('明年通知下单'),
  [noticeStatuses.cancelled]: stateLabel('取消通知下单'),
}

/** How near a style is to being ordered, wherever its card lies. */
export const orderStateOf = ({ refStatus, orderStatus }: { refStatus: IntentionStatus; orderStatus?: NoticeStatus }) =>
  withoutNotice[orderStatus!] ?? intentionStatuses[refStatus]

export const noticeTabOf = (status: Choice) => noticeTabs.find((tab) => tab.status === status)

export interface OrderNotice {
  id: number
  categoryId: number
  userId: number
  createTime: string
  /** Who has to order: ids, joined by ","; and the group that they were chosen by. */
  toUserIds: string
  toGroupId: number | ''
  lines: { skuId: number; quantity: number }[]
}

/** The codes of the two kinds of styles in the pool. */
export const poolKinds = { design: 6, purchased: 2 } as const

/** The fabric that decides how many garments are ordered. */
export interface OrderMaterial {
  unit: number
  /** How much there is in one strip. */
  stripQuality?: number | ''
  consumption?: number | ''
  outNumber?: number | ''
}

/** A final style as the pool of order notices shows it. */
export interface PoolStyle {
  id: number
  num: string
  img: string
  type: CodeOf<typeof poolKinds>
  brandId: number
  brandName: string
  /** Its materials, joined by ",". */
  templateIds: string
  /** 1: it is photographed in some term. */
  isShoted: 0 | 1
  /** Pieces in all its notices. */
  notifyOrderNum: number
  firstNotifyTime: string
  firstOrderTime: string
  refStatus: IntentionStatus
  /** A list need not tell it: it shows one status at a time. */
  orderStatus?: NoticeStatus
  remark: string
  /** Joined by ",", and a list of colours as it travels. */
  size: string
  ksxxKsys: string
  skuList: (Pick<Sku, 'id' | 'color' | 'size' | 'code'> & { quantity: number | '' })[]
  listOrderMajorVo: OrderMaterial[]
  /** Who got its last notice. */
  toGroupId: number | ''
  toUserIds: string
}

/** Empty fields let everything through. */
export const anyPoolStyle = {
  num: '',
  classIds: '',
  brandId: '',
  designer: '',
  tagName: '',
  startTime: '',
  endTime: '',
  notifyStartTime: '',
  notifyEndTime: '',
  /** Hours from the notice to the order: more than, fewer than. */
  hourConsumingGtThan: '',
  hourConsumingLsThan: '',
  orderMemo: '',
  /** Notified more than so many days ago, and not ordered. */
  unOrderOverDay: '',
  isPurchased: '' as Choice,
  shotedStatus: '' as Choice,
  isSetShelveTime: '' as Choice,
  isShoted: '' as Choice,
  haveStock: '' as Choice,
}

export type PoolFilter = typeof anyPoolStyle & { orderStatus: NoticeTab['status'] }
