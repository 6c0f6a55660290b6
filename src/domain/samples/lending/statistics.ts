// What is lent to whom, what will not come back, and how a borrower is reminded.
import { groupChatWay, faultInWays, toDoWays, type NotifyChoice } from '../../approvals/notifyWays'
import { toDoType } from '../../approvals/toDo'
import { overdueReminder } from '../../approvals/toDoCard'
import type { Id } from '../../id'
import type { Choice } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { Upload } from '../../uploads'

export const borrowStatuses = { asked: 1, lent: 2, back: 3 } as const
export const borrowStates: Record<string, StateLabel> = {
  [borrowStatuses.asked]: stateLabel('申请中'),
  [borrowStatuses.lent]: stateLabel('借用中'),
  [borrowStatuses.back]: stateLabel('已归还'),
}

interface BorrowedSku {
  categoryNum: string
  skuCode: string
  applyNumber: number
  /** Handed out, came back, will not come back; still out. */
  outStockNumber: number
  inStockNumber: number
  notReturnQuantity: number
  diff: number
  image: string
}

export interface BorrowingStatistic {
  /** The borrowing. */
  id: number
  processId: number
  userId: number
  username: string
  organ: string
  brand: string
  returnDate: string
  applyReason: string
  borrowStatus: number
  borrowSampleClothesDetailVoList: BorrowedSku[]
  imageList: Upload[]
  totalDiff: number
  createTime: string
}

export const anyBorrowing = {
  userId: '' as Id,
  organId: '' as Id,
  brandId: '' as Id,
  categoryNum: '',
  borrowStatus: [borrowStatuses.asked, borrowStatuses.lent] as number[],
  createTimeStart: '',
  createTimeEnd: '',
  returnDateStart: '',
  returnDateEnd: '',
  lastReturnTimeStart: '',
  lastReturnTimeEnd: '',
  borrowDiffMin: '',
  borrowDiffMax: '',
  /** "1": everybody's. */
  isQueryAll: 0 as Choice,
  /** "1": only where something is still out, or will not come back. */
  isDiff: 0 as Choice,
  isNotBack: 0 as Choice,
}

export const isOverdue = ({ returnDate, totalDiff }: BorrowingStatistic, today: string) =>
  !!returnDate && returnDate < today && totalDiff > 0

/** One SKU of a borrowing, of which some pieces will not come back. */
export interface KeptStatistic {
  /** The borrowing. */
  id: number
  createUserName: string
  createUserOrgan: string
  brand: string
  applyReason: string
  createTime: string
  applyCategoryNum: string
  img: { url: string }[]
  skuCode: string
  outStockQuantity: number
  notReturnQuantity: number
}

export const anyKept = {
  userId: '' as Id,
  brandId: '' as Id,
  applyCategoryNum: '',
  notReturnQuantityMin: '',
  notReturnQuantityMax: '',
  createTimeStart: '',
  createTimeEnd: '',
  isQueryAll: 0 as Choice,
}

/** A single garment that will not come back. */
export interface KeptSample {
  sampleClothesCode: string
  img: { url: string }[]
  categoryNum: string
  color: string
  size: string
  reason: string
  notBackImgList?: Upload[]
}

export interface KeptFilter {
  categoryNum: string
  sampleClothesCode: string
  /** "1": of this SKU in all borrowings. */
  isQueryAll: Choice
}

interface OverdueReminder {
  /** The process of the borrowing. */
  refId: number
  toUserId: string
  content1: string
  /** What is still out. */
  images: string[]
}

/** `day`: when it was borrowed, as the borrower reads it. */
export function overdueReminderFor(borrowing: BorrowingStatistic, day: string): OverdueReminder {
  const lines = borrowing.borrowSampleClothesDetailVoList.map((line, place) => ({ ...line, place: place + 1 }))
  const out = lines.filter(({ diff }) => diff > 0)
  const text = `您好,您${day}借用的仓库样衣已超过申请归还期限，请尽快归还仓库，谢谢!未归还明细如下:\n`
  return {
    refId: borrowing.processId,
    toUserId: String(borrowing.userId),
    content1: text + out.map(({ place, categoryNum, diff }) => `${place}.${categoryNum}(${diff}件)\n`).join(''),
    images: out.map(({ image }) => image).filter(Boolean),
  }
}

export const faultInOverdueReminder = ({ content1, toUserId }: OverdueReminder, ways: NotifyChoice) =>
  (!content1 && '请输入消息内容') ||
  (!toUserId && '请选择消息接收人') ||
  faultInWays(ways, '请选择通知方式', '群聊消息必须选择群组')

const allWays = toDoWays.flatMap(({ ways }) => ways.map(({ value }) => value))

export const sentOverdueReminder = (
  { refId, toUserId, content1, images }: OverdueReminder,
  { notifyWay, dingDingGroupRobotIds = [] }: NotifyChoice,
) => ({
  type: String(toDoType.borrowing),
  refId,
  title: '仓库借样衣统计',
  toUserId,
  notifyUserId: toUserId,
  notifyWay: allWays.filter((way) => notifyWay.includes(way)).join(),
  dingDingGroupRobotIds: notifyWay.includes(groupChatWay) ? dingDingGroupRobotIds.join() : '',
  content1: images.length ? content1.replaceAll('\n', '\r\r') : content1,
  content2: overdueReminder,
  content3: images.join(),
})
